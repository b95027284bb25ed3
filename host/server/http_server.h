// A small HTTP/1.1 server on loopback, in a thread of its own: serves the files of a folder, and answers that
// were set, good and bad ones. It serves one request after another.
#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "host/server/loopback.h"

namespace host {

// What goes over the wire for one path.
struct HttpAnswer {
    std::string bytes;
    bool stall = false;  // then keep the connection open and send nothing more

    static HttpAnswer status(int code, std::string_view body);
    // Announces the whole body and sends half of it, then closes or falls silent.
    static HttpAnswer cutHalfWay(std::string_view body);
    static HttpAnswer stalled(std::string_view body);
    static HttpAnswer nonsense(std::string_view bytes) { return {std::string(bytes)}; }
};

class HttpServer {
public:
    explicit HttpServer(std::string folder);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;

    // 0 when it couldn't listen.
    uint16_t port() const { return listener_.port(); }
    // The address of a path: "http://127.0.0.1:PORT/list.xml".
    std::string url(std::string_view path = {}) const;

    // Answers a path such as "list.xml" so from now on, whether a file stands there or not.
    void setAnswer(const std::string& path, HttpAnswer answer);
    // The paths asked for so far, each with its query.
    std::vector<std::string> requests() const;

private:
    void run();
    void serve(int client);
    // Waits until the socket is ready; false when the server ends or the other side took too long.
    bool await(int socket, short events, int milliseconds) const;
    // Up to the blank line that ends it; "" when that doesn't come.
    std::string readRequest(int client) const;
    HttpAnswer answer(std::string_view request);

    const std::string folder_;
    const Listener listener_;
    int quitPipe_[2] = {-1, -1};  // readable once the server ends
    std::vector<int> stalled_;
    std::thread thread_;

    mutable std::mutex mutex_;
    std::map<std::string, HttpAnswer> answers_;
    std::vector<std::string> requests_;
};

}  // namespace host
