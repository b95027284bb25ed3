/*
 * Runs HTTP requests one after another on a worker thread and hands the answers to their callbacks
 * through platform::post. send queues a request, work takes the oldest, perform carries it out
 * with a curl handle of its own, and dispatchResponseCallbacks delivers one answer per posted
 * call. The mutex guards both queues and the count of unanswered requests, and is free during a
 * transfer. Destroying the client breaks off the running transfer and drops what is queued or
 * undelivered.
 */
#include "ga/http/http.h"

#include <memory>
#include <utility>

#include "ga/http/transfer.h"
#include "platform/files.h"
#include "platform/tasks.h"

namespace ga::http {

namespace {

std::unique_ptr<GaHttpClient> g_client;

struct FreeList {
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
using HeaderList = std::unique_ptr<curl_slist, FreeList>;

// Taking less than what came breaks the transfer off.
size_t writeData(char* bytes, size_t size, size_t count, void* target)
{
    std::string& body = *static_cast<std::string*>(target);
    if (body.size() + size * count > platform::files::kLargestFile) {
        // Swapping with an empty string gives the memory back at once, where clear() could keep
        // it.
        std::string().swap(body);
        return 0;
    }
    body.append(bytes, size * count);
    return size * count;
}

int isQuitting(void* quit, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    // Anything but 0 makes curl break the transfer off, so the destructor's join need not wait for
    // its end.
    return static_cast<std::atomic<bool>*>(quit)->load();
}

// curl_easy_setopt is variadic and reads the value as the type the option expects, so callers must
// pass exactly that type; hence 0L and long{readTimeout_}.
template <typename Value>
bool set(CURL* curl, CURLoption option, Value value)
{
    return curl_easy_setopt(curl, option, value) == CURLE_OK;
}

HeaderList headerList(const std::vector<std::string>& lines)
{
    HeaderList list;
    for (const std::string& line : lines) {
        // The new list includes the old one, whose pointer must be released, not freed. When
        // append fails it returns null, and that line is left out.
        if (curl_slist* longer = curl_slist_append(list.get(), line.c_str())) {
            (void)list.release();
            list.reset(longer);
        }
    }
    return list;
}

// The body isn't copied: the request must outlive the transfer.
bool setRequest(CURL* curl, const GaHttpRequest& request)
{
    if (request.type == RequestType::Get)
        return true;
    // Has to run after configureCURL, whose redirect setting it undoes: a POST answered with 302
    // ends there and counts as failed. The explicit size lets the body contain zero bytes.
    return set(curl, CURLOPT_FOLLOWLOCATION, 0L) && set(curl, CURLOPT_POST, 1L) &&
           set(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.data.size())) &&
           set(curl, CURLOPT_POSTFIELDS, request.data.c_str());
}

}  // namespace

bool configureCURL(CURL* curl, const std::string& url, long connectSeconds, curl_xferinfo_callback progress,
                   void* listener)
{
    constexpr long kMostRedirects = 10;
    // Stops at a null handle or the first option that curl refuses. NOSIGNAL keeps timeouts from
    // using signals, which don't suit a threaded program; without NOPROGRESS at 0 curl would not
    // call progress.
    return curl && set(curl, CURLOPT_URL, url.c_str()) && set(curl, CURLOPT_FOLLOWLOCATION, 1L) &&
           set(curl, CURLOPT_MAXREDIRS, kMostRedirects) &&
           set(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https") && set(curl, CURLOPT_NOSIGNAL, 1L) &&
           set(curl, CURLOPT_CONNECTTIMEOUT, connectSeconds) && set(curl, CURLOPT_NOPROGRESS, 0L) &&
           set(curl, CURLOPT_XFERINFOFUNCTION, progress) && set(curl, CURLOPT_XFERINFODATA, listener);
}

GaHttpClient& GaHttpClient::getInstance()
{
    if (!g_client)
        g_client.reset(new GaHttpClient);
    return *g_client;
}

void GaHttpClient::destroyInstance()
{
    g_client.reset();
}

bool GaHttpClient::isWorking()
{
    if (!g_client)
        return false;
    const std::lock_guard lock(g_client->mutex_);
    // Falls as soon as the worker has an answer, so this can be false while callbacks still wait.
    return g_client->unanswered_ > 0;
}

GaHttpClient::GaHttpClient()
{
    curl_global_init(CURL_GLOBAL_DEFAULT);
    worker_ = std::thread([this] { work(); });
}

GaHttpClient::~GaHttpClient()
{
    {
        const std::lock_guard lock(mutex_);
        // Set under the lock, or the worker could check just before it and fall asleep just after
        // the notification.
        quit_ = true;
    }
    wake_.notify_one();
    worker_.join();
    curl_global_cleanup();
}

void GaHttpClient::send(GaHttpRequest request)
{
    {
        const std::lock_guard lock(mutex_);
        ++unanswered_;
        requests_.push_back(std::move(request));
    }
    wake_.notify_one();
}

void GaHttpClient::dispatchResponseCallbacks()
{
    if (!g_client)
        return;
    GaHttpResponse response;
    {
        const std::lock_guard lock(g_client->mutex_);
        auto& responses = g_client->responses_;
        if (responses.empty())
            return;
        response = std::move(responses.front());
        responses.pop_front();
        // Together with work, which posts when an answer enters an empty queue, this keeps a call
        // posted while answers wait.
        if (!responses.empty())
            platform::post(dispatchResponseCallbacks);  // one a frame
    }
    if (response.request.callback)
        response.request.callback(response);  // last: it may send again, or destroy the client
}

void GaHttpClient::work()
{
    std::unique_lock lock(mutex_);
    while (true) {
        wake_.wait(lock, [this] { return quit_ || !requests_.empty(); });
        if (quit_)
            return;
        GaHttpResponse response;
        response.request = std::move(requests_.front());
        requests_.pop_front();
        // Unlocked during the transfer, so send and isWorking don't wait for the network.
        lock.unlock();
        if (response.request.type == RequestType::None)
            response.succeed = true;
        else
            perform(response);
        lock.lock();
        --unanswered_;
        responses_.push_back(std::move(response));
        if (responses_.size() == 1)
            platform::post(dispatchResponseCallbacks);
    }
}

void GaHttpClient::perform(GaHttpResponse& response)
{
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    const HeaderList headers = headerList(response.request.headers);
    char error[CURL_ERROR_SIZE] = "";
    const bool ready =
        configureCURL(curl.get(), response.request.url, connectTimeout_, isQuitting, &quit_) &&
        set(curl.get(), CURLOPT_TIMEOUT, long{readTimeout_}) && set(curl.get(), CURLOPT_ERRORBUFFER, error) &&
        set(curl.get(), CURLOPT_HTTPHEADER, headers.get()) && setRequest(curl.get(), response.request) &&
        set(curl.get(), CURLOPT_WRITEFUNCTION, writeData) &&
        set(curl.get(), CURLOPT_WRITEDATA, &response.data);
    const CURLcode result = ready ? curl_easy_perform(curl.get()) : CURLE_FAILED_INIT;

    long status = 0;
    // Kept even if the transfer failed later on, so code may be 200 while succeed is false.
    if (ready && curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status) == CURLE_OK && status != 0)
        response.code = static_cast<int>(status);
    // Only 200 will do: 204 gives code 204, succeed false and the error "HTTP status 204".
    response.succeed = result == CURLE_OK && status == 200;
    if (result != CURLE_OK)
        response.error = *error ? error : curl_easy_strerror(result);
    else if (!response.succeed)
        response.error = "HTTP status " + std::to_string(status);
}

void RequestURL(const std::string& url, std::function<void(const GaHttpResponse&)> callback)
{
    GaHttpClient& client = GaHttpClient::getInstance();
    client.setConnectTimeout(8);
    GaHttpRequest request;
    request.type = RequestType::Get;
    request.url = url;
    request.tag = "WWWREQUEST";
    request.callback = std::move(callback);
    client.send(std::move(request));
}

}  // namespace ga::http
