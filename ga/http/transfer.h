// What every transfer of libcurl in the game has in common.
#pragma once

#include <curl/curl.h>

#include <string>

namespace ga::http {

// Prepares a transfer that follows redirects on the web. libcurl tells `progress` about once a second, or
// more often while bytes come; anything but 0 breaks the transfer off. False without a handle, or when
// libcurl refuses.
bool configureCURL(CURL* curl, const std::string& url, long connectSeconds, curl_xferinfo_callback progress,
                   void* listener);

}  // namespace ga::http
