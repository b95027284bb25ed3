/*
 * Runs a thread that accepts a client, reads its request up to the blank line, picks an answer,
 * sends it and closes, before it turns to the next. Answers that were set for a path go before the
 * files of the folder. The mutex guards those answers and the list of requests, which other
 * threads use too; the stalled connections belong to the thread until it has been joined. Each
 * wait also watches a pipe, so that the destructor can end it by closing the other end.
 */
#include "host/server/http_server.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <charconv>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <utility>

#include "platform/files.h"

namespace host {

namespace {

constexpr size_t kMaxRequest = 8192;
constexpr int kPatience = 5000;  // milliseconds for a client that neither sends nor reads

std::string head(int status, size_t length)
{
    return "HTTP/1.1 " + std::to_string(status) + (status == 200 ? " OK" : " Error") +
           "\r\nContent-Length: " + std::to_string(length) + "\r\nConnection: close\r\n\r\n";
}

// "a%20b" to "a b"; a damaged code stays as it is.
std::string decodeUrl(std::string_view text)
{
    std::string plain;
    while (!text.empty()) {
        unsigned char code = 0;
        // Both digits must be read for a code to count: "%4G" stops after one and stays as it is,
        // and so does a "%2" at the end.
        const bool coded = text.size() > 2 && text[0] == '%' &&
                           std::from_chars(&text[1], &text[1] + 2, code, 16).ptr == &text[1] + 2;
        plain += coded ? static_cast<char>(code) : text[0];
        text.remove_prefix(coded ? 3 : 1);
    }
    return plain;
}

std::optional<std::string> readFile(const std::string& path)
{
    std::error_code error;
    // A folder can be opened as a stream on some systems, so it is ruled out first. With the error
    // code a bad path gives false and doesn't throw.
    if (!std::filesystem::is_regular_file(path, error))
        return {};
    std::ifstream file(path, std::ios::binary);
    if (!file)
        return {};
    return std::string(std::istreambuf_iterator(file), {});
}

}  // namespace

HttpAnswer HttpAnswer::status(int code, std::string_view body)
{
    return {head(code, body.size()).append(body)};
}

HttpAnswer HttpAnswer::cutHalfWay(std::string_view body)
{
    // The length is that of the whole body: for 10 bytes it announces 10 and sends 5.
    return {head(200, body.size()).append(body.substr(0, body.size() / 2))};
}

HttpAnswer HttpAnswer::stalled(std::string_view body)
{
    return {cutHalfWay(body).bytes, true};
}

HttpServer::HttpServer(std::string folder) : folder_(std::move(folder) + "/")
{
    // Without a port or a pipe no thread starts, and the destructor has none to join. O_CLOEXEC
    // keeps the write end out of programs started meanwhile; a copy there would hold the pipe open
    // and hide its closing.
    if (listener_.port() != 0 && pipe2(quitPipe_, O_CLOEXEC) == 0)
        thread_ = std::thread([this] { run(); });
}

HttpServer::~HttpServer()
{
    // This wakes the thread from any wait. The read end and the stalled clients must wait for the
    // join, as the thread uses them until then.
    close(quitPipe_[1]);
    if (thread_.joinable())
        thread_.join();
    close(quitPipe_[0]);
    for (const int client : stalled_)
        close(client);
}

std::string HttpServer::url(std::string_view path) const
{
    return ("http://127.0.0.1:" + std::to_string(port()) + "/").append(path);
}

void HttpServer::setAnswer(const std::string& path, HttpAnswer answer)
{
    const std::lock_guard lock(mutex_);
    answers_[path] = std::move(answer);
}

std::vector<std::string> HttpServer::requests() const
{
    const std::lock_guard lock(mutex_);
    return requests_;
}

void HttpServer::run()
{
    while (await(listener_.socket(), POLLIN, -1)) {
        const int client = listener_.accept();
        if (client >= 0)
            serve(client);
    }
}

bool HttpServer::await(int socket, short events, int milliseconds) const
{
    pollfd waits[] = {{quitPipe_[0], 0, 0}, {socket, events, 0}};  // a closed pipe always reports
    // The end of the server wins even when the socket is ready as well.
    return poll(waits, 2, milliseconds) > 0 && !waits[0].revents;
}

void HttpServer::serve(int client)
{
    const HttpAnswer reply = answer(readRequest(client));
    std::string_view left = reply.bytes;
    while (!left.empty() && await(client, POLLOUT, kPatience)) {
        // A client that has gone gives an error here instead of a signal that ends the process.
        // The call doesn't block, so the waiting is left to await and its limit.
        const ssize_t sent = send(client, left.data(), left.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent <= 0)
            break;
        left.remove_prefix(static_cast<size_t>(sent));
    }
    if (reply.stall) {
        stalled_.push_back(client);
        return;
    }
    // Closing while something is unread would take the answer back from the client.
    shutdown(client, SHUT_WR);
    char unread[kMaxRequest];
    while (await(client, POLLIN, kPatience) && recv(client, unread, sizeof unread, 0) > 0) {
    }
    close(client);
}

std::string HttpServer::readRequest(int client) const
{
    std::string request;
    char bytes[1024];
    while (request.size() < kMaxRequest && await(client, POLLIN, kPatience)) {
        const ssize_t count = recv(client, bytes, sizeof bytes, 0);
        if (count <= 0)
            break;
        request.append(bytes, static_cast<size_t>(count));
        // The whole request is searched, since the blank line may be split between two reads.
        if (request.find("\r\n\r\n") != request.npos)
            return request;
    }
    return {};
}

HttpAnswer HttpServer::answer(std::string_view request)
{
    constexpr std::string_view kGet = "GET /";
    const size_t end = request.find(" HTTP/1.");
    // The version must stand in the first line, not in some header after it.
    if (end == request.npos || end > request.find("\r\n"))
        return HttpAnswer::status(400, "no HTTP request");
    if (!request.starts_with(kGet))
        return HttpAnswer::status(405, "only GET");
    const std::string_view target = request.substr(kGet.size(), end - kGet.size());
    // "GET /list.xml?v=2 HTTP/1.1" is noted as "list.xml?v=2" and looked up as "list.xml". The
    // query is cut off before decoding, so a coded question mark stays in the path.
    const std::string path = decodeUrl(target.substr(0, target.find('?')));

    const std::lock_guard lock(mutex_);
    requests_.emplace_back(target);
    if (const auto set = answers_.find(path); set != answers_.end())
        return set->second;
    const auto file = platform::files::pathBelow(folder_, path);
    const auto content = file ? readFile(*file) : std::nullopt;
    return content ? HttpAnswer::status(200, *content) : HttpAnswer::status(404, "not found");
}

}  // namespace host
