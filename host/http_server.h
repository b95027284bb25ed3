// A small HTTP/1.1 server on loopback, in a thread of its own: serves the files of a folder, and answers that
// a test has set, good and bad ones.
#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace host {

// What goes over the wire for one path.
struct HttpAnswer {
    std::string bytes;
    bool stall = false;  // keep the connection open afterwards and send nothing more

    static HttpAnswer status(int code, std::string_view body);
    // Announces the whole body and closes after half of it.
    static HttpAnswer cutHalfWay(std::string_view body);
    // Announces the whole body and falls silent after half of it.
    static HttpAnswer stalled(std::string_view body);
    static HttpAnswer nonsense(std::string_view bytes) { return {std::string(bytes)}; }
};

class HttpServer {
public:
    // Port 0 picks a free one.
    explicit HttpServer(std::string folder, uint16_t port = 0);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;

    // 0 when it couldn't listen.
    uint16_t port() const { return port_; }
    // "http://127.0.0.1:PORT/" and the path.
    std::string url(std::string_view path = {}) const;

    // Answers this path so from now on, whether a file stands there or not. "list.xml", without the first
    // "/".
    void setAnswer(std::string path, HttpAnswer answer);
    // What was asked for so far, in order, with the query.
    std::vector<std::string> requests() const;

private:
    struct Connection;
    void run();
    HttpAnswer answer(const std::string& request);

    std::string folder_;
    uint16_t port_ = 0;
    int listener_ = -1;
    int wakePipe_[2] = {-1, -1};
    mutable std::mutex mutex_;
    std::map<std::string, HttpAnswer> answers_;
    std::vector<std::string> requests_;
    std::thread thread_;
};

}  // namespace host
