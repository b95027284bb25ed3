/*
 * Runs the HTTP client against a local server, or a bare socket where the raw bytes matter.
 * Requests are sent from the test thread, which the fixture makes the render thread, and answers
 * come back through tasks that await() runs there, one a frame. Callbacks put them into the
 * fixture's list, so the client must be gone before the fixture is. The cases cover order,
 * failures, posted data, an answer without end and stopping in the middle of a transfer.
 */
#include "ga/http/http.h"

#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "host/server/http_server.h"
#include "host/server/loopback.h"
#include "platform/tasks.h"
#include "tests/support/temp_folder.h"

using namespace ga::http;
using namespace std::literals;

namespace {

struct HttpTest : testing::Test {
    HttpTest() { platform::runPostedTasks(); }  // names the render thread
    // Callbacks hold a pointer to this fixture. The destructor body runs before the members are
    // destroyed, so the client ends while the answers and the server still exist.
    ~HttpTest() override { GaHttpClient::destroyInstance(); }

    void request(RequestType type, const std::string& path)
    {
        GaHttpRequest request;
        request.type = type;
        request.url = server.url(path);
        request.tag = path;
        request.callback = [this](const GaHttpResponse& response) { keep(response); };
        GaHttpClient::getInstance().send(std::move(request));
    }

    void keep(const GaHttpResponse& response)
    {
        EXPECT_TRUE(platform::isRenderThread());
        answers.push_back(response);
    }

    // Runs frames until so many answers have come; never more than one a frame.
    void await(size_t count)
    {
        // The limit keeps a lost answer from hanging the test run.
        const auto end = std::chrono::steady_clock::now() + 90s;
        while (answers.size() < count && std::chrono::steady_clock::now() < end) {
            const size_t before = answers.size();
            platform::runPostedTasks();
            EXPECT_LE(answers.size(), before + 1);
            std::this_thread::sleep_for(1ms);
        }
        // A failed ASSERT returns from await() alone; the calling test goes on with the answers
        // that came.
        ASSERT_EQ(answers.size(), count);
    }

    // The server is given this folder's path, so the folder is declared first and destroyed after
    // it.
    TempFolder folder;
    host::HttpServer server{folder.path()};
    std::vector<GaHttpResponse> answers;
};

TEST_F(HttpTest, AnswersEachRequestOnceAndInOrder)
{
    // The s suffix keeps the text beyond its zero byte, so a client that treats data as a C string
    // would fail here.
    const std::string text = "some text\0with a zero"s;
    folder.write("list.xml", text);
    server.setAnswer("silent", host::HttpAnswer::stalled("half a text"));
    server.setAnswer("cut", host::HttpAnswer::cutHalfWay("half a text"));
    server.setAnswer("noise", host::HttpAnswer::nonsense("\x01\x02 what?\r\n\r\n"));
    // A short timeout lets the stalled answer fail long before await() gives up.
    GaHttpClient::getInstance().setReadTimeout(1);

    RequestURL(server.url("list.xml?version=3"), [this](const GaHttpResponse& response) { keep(response); });
    for (const char* path : {"missing", "silent", "cut", "noise", "list.xml"})
        request(RequestType::Get, path);
    request(RequestType::None, "nothing");

    // An answer broken off after its headers keeps its code and the part that came: 5 of the 11
    // characters, "half ". Without a readable status the code is -1. A request of type None
    // succeeds without reaching the server, so it is missing from the server's list below.
    const struct {
        const char* tag;
        bool succeed;
        int code;
        std::string data;
    } expected[] = {
        {"WWWREQUEST", true, 200, text}, {"missing", false, 404, "not found"},
        {"silent", false, 200, "half "}, {"cut", false, 200, "half "},
        {"noise", false, -1, ""},        {"list.xml", true, 200, text},
        {"nothing", true, -1, ""},
    };
    await(std::size(expected));
    // The loop follows the answers rather than the table, since fewer may be there after a failed
    // await().
    for (size_t i = 0; i < answers.size(); ++i) {
        EXPECT_EQ(answers[i].request.tag, expected[i].tag);
        EXPECT_EQ(answers[i].succeed, expected[i].succeed) << expected[i].tag;
        EXPECT_EQ(answers[i].code, expected[i].code) << expected[i].tag;
        EXPECT_EQ(answers[i].data, expected[i].data) << expected[i].tag;
        EXPECT_EQ(answers[i].error.empty(), expected[i].succeed) << expected[i].tag;
    }
    EXPECT_THAT(server.requests(),
                testing::ElementsAre("list.xml?version=3", "missing", "silent", "cut", "noise", "list.xml"));
}

// The server here serves no POST, but what it got shows in a socket of our own.
TEST_F(HttpTest, PostsDataWithItsHeaders)
{
    const host::Listener listener;
    ASSERT_NE(listener.port(), 0);

    GaHttpRequest request;
    request.type = RequestType::Post;
    request.url = "http://127.0.0.1:" + std::to_string(listener.port()) + "/form";
    request.data = "a\0b"s;
    request.headers = {"X-First: 1", "X-Second: 2"};
    request.callback = [this](const GaHttpResponse& response) { keep(response); };
    // The request is copied, not moved, because its data marks the end of the body in the loop
    // below. This thread also plays the server, so send() must return without waiting for an
    // answer.
    GaHttpClient::getInstance().send(request);

    const int client = listener.accept();
    std::string got;
    char bytes[1024];
    // The request may arrive in pieces, so reading goes on until the body is there, or until the
    // connection ends or fails.
    for (ssize_t count; !got.ends_with(request.data) && (count = recv(client, bytes, sizeof bytes, 0)) > 0;)
        got.append(bytes, static_cast<size_t>(count));
    const std::string reply = host::HttpAnswer::status(200, "stored").bytes;
    send(client, reply.data(), reply.size(), 0);
    await(1);
    close(client);

    EXPECT_TRUE(got.starts_with("POST /form HTTP/1.1\r\n"));
    for (const char* line : {"X-First: 1\r\n", "X-Second: 2\r\n", "Content-Length: 3\r\n"})
        EXPECT_THAT(got, testing::HasSubstr(line));
    EXPECT_EQ(answers[0].data, "stored");
}

TEST_F(HttpTest, BreaksOffAnEndlessAnswer)
{
    const host::Listener listener;
    std::thread endless([&] {
        const int client = listener.accept();
        // Without a Content-Length only closing the connection would end this answer, and the
        // server never closes first. It has to be the client that gives up.
        std::string bytes = "HTTP/1.1 200 OK\r\n\r\n";
        // MSG_NOSIGNAL turns writing to a closed connection into an error instead of a signal that
        // would kill the test program. From the second round on, one mebibyte goes out at a time.
        while (send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0)
            bytes.resize(1 << 20);
        close(client);
    });
    RequestURL("http://127.0.0.1:" + std::to_string(listener.port()),
               [this](const auto& response) { keep(response); });
    await(1);
    // The thread stops when send() fails, so the client and its connection go before join() waits
    // for it.
    GaHttpClient::destroyInstance();
    endless.join();
    EXPECT_FALSE(answers.at(0).succeed);
    // Unlike an answer that was cut off, one that is broken off for its size keeps no data.
    EXPECT_TRUE(answers.at(0).data.empty());
}

TEST_F(HttpTest, EndsAtOnceWithATransferUnderWay)
{
    server.setAnswer("silent", host::HttpAnswer::stalled("half a text"));
    request(RequestType::Get, "silent");
    request(RequestType::Get, "waiting");
    // The first transfer must have reached the server, or the client might be ended before it had
    // anything to break off. The second request is still waiting then.
    while (server.requests().empty())
        std::this_thread::sleep_for(1ms);

    const auto start = std::chrono::steady_clock::now();
    GaHttpClient::destroyInstance();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
    // Were an answer posted by the ending client, it would arrive here; neither request may call
    // back.
    platform::runPostedTasks();
    EXPECT_TRUE(answers.empty());
}

}  // namespace
