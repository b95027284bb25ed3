/*
 * Starts the server on a folder, sends it raw requests over a loopback socket and compares the
 * status and body of the replies. Writing the bytes by hand allows malformed requests that a
 * client library would refuse to send.
 */
#include "host/server/http_server.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "tests/support/temp_folder.h"

namespace {

// Sends the bytes as they are and gives all that comes back.
std::string exchange(uint16_t port, const std::string& request)
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int client = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    // MSG_NOSIGNAL keeps a server that closes early, perhaps during the 100000-byte request, from
    // ending the test by SIGPIPE.
    send(client, request.data(), request.size(), MSG_NOSIGNAL);
    std::string reply;
    char bytes[4096];
    // Reads until the connection ends, so the server has to close it after its reply or this would
    // wait on.
    for (ssize_t count; (count = recv(client, bytes, sizeof bytes, 0)) > 0;)
        reply.append(bytes, static_cast<size_t>(count));
    close(client);
    return reply;
}

TEST(HttpServer, ServesOnlyItsFolder)
{
    const TempFolder folder;
    // Lies beside www, not in it, so the cases can try to reach it by "..", by its escaped form
    // and by its absolute path.
    folder.write("secret", "hidden");
    folder.write("www/a/list b.xml", "listed");
    folder.write("www/empty", "");
    const host::HttpServer server(folder.path() + "www");
    ASSERT_NE(server.port(), 0);

    const struct {
        std::string request;
        const char* status;
        const char* body;
    } cases[] = {
        {"GET /a/list%20b.xml?version=1 HTTP/1.1\r\n\r\n", "200", "listed"},
        {"GET /empty HTTP/1.1\r\n\r\n", "200", ""},
        {"GET / HTTP/1.1\r\n\r\n", "404", "not found"},
        {"GET /a HTTP/1.1\r\n\r\n", "404", "not found"},
        {"GET /../secret HTTP/1.1\r\n\r\n", "404", "not found"},
        {"GET /%2e%2e/secret HTTP/1.1\r\n\r\n", "404", "not found"},
        {"GET /" + folder.path() + "secret HTTP/1.1\r\n\r\n", "404", "not found"},
        {"GET /%zz%4 HTTP/1.1\r\n\r\n", "404", "not found"},
        {"POST /empty HTTP/1.1\r\nContent-Length: 4\r\n\r\ndata", "405", "only GET"},
        {"hello\r\n\r\n", "400", "no HTTP request"},
        {std::string(100000, 'x'), "400", "no HTTP request"},
    };
    for (const auto& [request, status, body] : cases) {
        const std::string reply = exchange(server.port(), request);
        // "HTTP/1.1 200" is 12 characters long. Messages show at most 99 characters of the request
        // because one of them is huge.
        EXPECT_EQ(reply.substr(0, 12), std::string("HTTP/1.1 ") + status) << request.substr(0, 99);
        EXPECT_EQ(reply.substr(reply.find("\r\n\r\n") + 4), body) << request.substr(0, 99);
    }
}

}  // namespace
