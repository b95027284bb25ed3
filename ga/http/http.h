// HTTP requests that run one after another in the background and answer on the render thread.
#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace ga::http {

struct GaHttpResponse;

enum class RequestType { Get, Post, None };

struct GaHttpRequest {
    RequestType type = RequestType::None;  // None answers without a transfer
    std::string url;
    std::string data;                  // what is posted
    std::string tag;                   // the caller's label
    std::vector<std::string> headers;  // "name: value"
    // Called once on the render thread, also after a failure. What it uses must live until then.
    std::function<void(const GaHttpResponse&)> callback;
};

struct GaHttpResponse {
    GaHttpRequest request;
    bool succeed = false;  // transferred whole, with status 200
    int code = -1;         // HTTP status; -1 when none came
    std::string data;      // the body, as far as it came
    std::string error;     // what went wrong, for people
};

// Answers come at most one a frame, in the order of the requests.
class GaHttpClient {
public:
    static GaHttpClient& getInstance();
    // Breaks off what runs and drops what waits; callbacks not yet called never are.
    static void destroyInstance();
    // Whether a request is still without its answer.
    static bool isWorking();
    ~GaHttpClient();

    void send(GaHttpRequest request);

    // Seconds, for requests that start from now on.
    void setConnectTimeout(int seconds) { connectTimeout_ = seconds; }
    void setReadTimeout(int seconds) { readTimeout_ = seconds; }

private:
    GaHttpClient();
    void work();
    void perform(GaHttpResponse& response);
    static void dispatchResponseCallbacks();

    std::atomic<int> connectTimeout_ = 30;
    std::atomic<int> readTimeout_ = 60;
    std::atomic<bool> quit_ = false;
    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<GaHttpRequest> requests_;
    std::deque<GaHttpResponse> responses_;
    int unanswered_ = 0;
    std::thread worker_;
};

// Fetches a page with the tag "WWWREQUEST"; connecting may take 8 seconds, from now on for every request.
void RequestURL(const std::string& url, std::function<void(const GaHttpResponse&)> callback);

}  // namespace ga::http
