/*
 * Runs Lua scripts against a host server and checks that one script can stop for a touch, go on,
 * stop again for a remote call and take up its answer. A script is written to a temporary folder
 * and entered in the list of file codes before it is run. After that nothing moves by itself: each
 * frame passes time on the hand clock, updates the link and then lets the waiting scripts go on.
 * The script under test sits in a global, while the manager and its link are singletons, so the
 * fixture has to put them back after each test.
 */
#include "Classes/session/lua_script.h"

#include <chrono>
#include <thread>

#include "Classes/net/session_records.h"
#include "Classes/session/clientdefaults.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login_info.h"
#include "Classes/session/lua_waits.h"
#include "Classes/session/script_calls.h"
#include "Classes/session/script_texts.h"
#include "ga/console/console.h"
#include "ga/resource/md5.h"
#include "host/game_server.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/hand_clock.h"
#include "tests/support/temp_folder.h"

using namespace std::literals;

namespace {

// The script that a test is about; scripts can destroy it with close().
std::unique_ptr<CToLuaScript> s_script;

int openClose(lua_State* L)
{
    // A lambda passed as a Lua function can't capture anything, which is why the script is held in
    // a global.
    lua_register(L, "close", [](lua_State*) {
        s_script.reset();
        return 0;
    });
    return 1;
}

struct LuaScriptTest : testing::Test {
    LuaScriptTest()
    {
        // The folder, the log and the script calls are in place before the script is made, so it
        // finds them from its start.
        platform::files::setPackagedResources(folder.path(), "");
        platform::setLogSink([this](std::string_view line) { log.emplace_back(line); });
        ga::console::EnableConsole(true);
        manager->m_pScriptCalls = &calls;
        s_script = std::make_unique<CToLuaScript>(openClose);
    }
    ~LuaScriptTest() override
    {
        // The script is global and would outlive the fixture, so it goes first, while the calls,
        // the folder and the log sink still exist. The link belongs to a singleton and would stay
        // open for the next test.
        s_script.reset();
        manager->m_pPublicScript.reset();
        manager->m_pClientConnect->Disconnect();
        platform::setLogSink({});
    }

    // A script that the file list names.
    void write(const std::string& file, const std::string& text)
    {
        folder.write(file, text);
        // The list keeps the MD5 of the text under the file's name with .gazpk added. The whole
        // map is handed over again each time, so files written earlier stay listed.
        codes[file + ".gazpk"] = ga::resource::Md5(text);
        versionupdate::SetFileCodes(codes);
    }
    int run(const std::string& text)
    {
        // Each new file makes the map larger, so the names don't repeat: after talk/words.lua
        // alone the script becomes script1.lua.
        const std::string file = "script" + std::to_string(codes.size()) + ".lua";
        write(file, text);
        return s_script->ExecuteScriptFile(file);
    }

    void connect()
    {
        auto& link = *manager->m_pClientConnect;
        link.SetServerAddr("127.0.0.1", server.gamePort(), false);
        // A failed assertion leaves only this function, not the test that called it.
        ASSERT_TRUE(link.ConnectServerBlock());
    }
    void frame(int milliseconds = 16)
    {
        // Time passes first, so that the link and the waits both see the new time, and the link is
        // updated before the waits are looked at.
        clock.pass(milliseconds);
        manager->m_pClientConnect->Update();
        waits->Loop();
    }
    template <class Condition>
    void playUntil(Condition condition)
    {
        // At most 5000 frames, which is 80 seconds on the hand clock. The sleep gives the real
        // link time to carry its data.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            frame();
            std::this_thread::sleep_for(1ms);
        }
        // Asked once more, so that running out of frames counts as a failure.
        EXPECT_TRUE(condition());
    }
    std::string value(const char* name)
    {
        // The script must have defined get by now; tostring lets a value of another type be
        // compared as text too.
        return s_script->call<std::string>("tostring", s_script->call<std::string>("get", name));
    }

    GameManager* manager = GameManager::GetInstance();
    CToLuaScriptMgr* waits = CToLuaScriptMgr::GetInstance();
    // The script is looked up at each use, so the calls follow s_script when it is replaced or
    // destroyed.
    LuaScriptCalls calls{[] { return s_script.get(); }};
    host::GameServer server{"sixteen letters!"};
    HandClock clock;
    TempFolder folder;
    std::unordered_map<std::string, std::string> codes;
    std::vector<std::string> log;
};

// Answers remote calls with their text in brackets.
void echo(host::GameLink& link, const RecordReader& request)
{
    auto call = request.as<Cmd::tagRemoteCall>();
    const std::string answer = "[" + request.text(sizeof call) + "]";
    // The length must be that of the new text before the record is built: "hello" comes back as
    // "[hello]", 7 bytes. The other fields return as they came, the call's number among them.
    call.length = static_cast<int32_t>(answer.size());
    RecordWriter record(call);
    link.send(record.addBytes(answer));
}

TEST_F(LuaScriptTest, WaitsForATouchAndForTheServer)
{
    server.setAnswer(host::Request::Game, 2, echo);
    connect();
    write("talk/words.lua", "return {greeting = 'hello'}");
    EXPECT_EQ(run(R"(
        local words = require("talk/words")
        waittouch()
        answer = rcall("a_function_whose_name_is_far_too_long", words.greeting)
        function get(name) return _G[name] end
    )"), 1);

    // A frame without a touch must not wake the script.
    frame();
    EXPECT_TRUE(s_script->IsYed());
    // The script defines get after both waits, so at the first one there is nothing to call yet
    // and the result is -1.
    EXPECT_EQ(s_script->call("get", "answer"), -1);
    // True while a script waits for a touch; the same call gives false below, when none is waiting
    // any more.
    EXPECT_TRUE(waits->OnTouScreen());
    playUntil([] { return !s_script->IsYed(); });
    EXPECT_EQ(value("answer"), "[hello]");
    EXPECT_FALSE(waits->OnTouScreen());

    const auto request = server.requests().back();
    EXPECT_EQ(request.size(), 57u + 6);
    const auto call = RecordReader(request).as<Cmd::tagRemoteCall>();
    // The name is cut to its first 31 characters of 37.
    EXPECT_EQ(Cmd::text(call.function), "a_function_whose_name_is_far_to");
    EXPECT_EQ(call.callId, 10000);
    EXPECT_EQ(call.length, 6);
}

}  // namespace
