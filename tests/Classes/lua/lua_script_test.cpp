/*
 * Runs Lua scripts in a CToLuaScript against a game server that the fixture starts, and checks
 * their results, log lines, waits and the records they send. Most tests write a script into a
 * temporary folder, enter its digest in the file list and execute it by name. A script that waits
 * goes on after a touch, an answer to its remote call, or a frame in which its time is over. Tests
 * play those frames themselves and move the clock by hand. Scripts, connection, log sink and
 * script texts outlive a single test, so the fixture's destructor has to put them back.
 */
#include "Classes/lua/lua_script.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "Classes/data/client_defaults.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/lua/packages.h"
#include "Classes/lua/script_texts.h"
#include "Classes/lua/written_call.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/guide_waits.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/role_state.h"
#include "ga/console/console.h"
#include "ga/resource/md5.h"
#include "host/server/game_server.h"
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
    // The close function destroys whatever s_script holds, not the script that calls it. A script
    // held by s_script thus destroys itself while it runs, and one held elsewhere destroys
    // another.
    lua_register(L, "close", [](lua_State*) {
        s_script.reset();
        return 0;
    });
    return 1;
}

struct LuaScriptTest : testing::Test {
    LuaScriptTest()
    {
        platform::files::setPackagedResources(folder.path(), "");
        // The sink captures this fixture, so it must be taken away again before the fixture's
        // members are gone.
        platform::setLogSink([this](std::string_view line) { log.emplace_back(line); });
        ga::console::EnableConsole(true);
        restart();
    }
    ~LuaScriptTest() override
    {
        // The scripts go first, while the log sink still works, because their destruction writes
        // to the log. Being static, s_script would otherwise live on into the next test.
        s_script.reset();
        manager->m_pPublicScript.reset();
        ClearScriptTexts();
        manager->m_pClientConnect->Disconnect();
        ga::console::EnableConsole(false);
        platform::setLogSink({});
    }

    void restart()
    {
        // The new script is built before the assignment destroys the old one, so for a moment both
        // exist.
        s_script = std::make_unique<CToLuaScript>(openClose);
        // The lookup goes through _G[name] at the time of the call, so a metatable on _G takes
        // part in it.
        s_script->ExecuteString("function get(name) return _G[name] end");
        // Comes last, since destroying the former script has just logged a line.
        log.clear();
    }
    // Runs a file that the file list names.
    int run(const std::string& file, const std::string& text)
    {
        write(file, text);
        return s_script->ExecuteScriptFile(file);
    }
    // Each run adds an entry to codes, so the names count up from script0.lua. A fresh name
    // matters: a file whose text is already known isn't read again.
    int run(const std::string& text) { return run("script" + std::to_string(codes.size()) + ".lua", text); }
    // Keeps file and digest in step. A test that wants them to differ writes through the folder
    // directly and leaves the list as it is.
    void write(const std::string& file, const std::string& text)
    {
        folder.write(file, text);
        codes[file + ".gazpk"] = ga::resource::Md5(text);
        versionupdate::SetFileCodes(codes);
    }
    std::string global(const char* name) { return s_script->call<std::string>("get", name); }

    void connect()
    {
        auto& link = *manager->m_pClientConnect;
        link.SetServerAddr("127.0.0.1", server.gamePort(), false);
        // A failed ASSERT leaves only this helper; the test that called it continues.
        ASSERT_TRUE(link.ConnectServerBlock());
    }
    // The clock moves first, then incoming records are handled, and only then do scripts continue,
    // so one frame sees both the new time and the new answers.
    void frame(int milliseconds = 0)
    {
        clock.pass(milliseconds);
        manager->m_pClientConnect->Update();
        ContinueScripts();
    }
    template <class Condition>
    void playUntil(Condition condition)
    {
        // Gives the server up to 5000 rounds of at least a millisecond of real time. The hand
        // clock stands still meanwhile, so no timed wait runs out here.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            frame();
            std::this_thread::sleep_for(1ms);
        }
        EXPECT_TRUE(condition());
    }

    GameManager* manager = GameManager::GetInstance();
    CToLuaScriptMgr* waits = CToLuaScriptMgr::GetInstance();
    host::GameServer server{"sixteen letters!"};
    HandClock clock;
    TempFolder folder;
    std::unordered_map<std::string, std::string> codes;
    std::vector<std::string> log;
};

// The server's answer to a remote call: its text in brackets.
void echo(host::GameLink& link, const RecordReader& request)
{
    auto call = request.as<Cmd::tagRemoteCall>();
    const std::string answer = "[" + request.text(sizeof call) + "]";
    // The answer goes out without a closing zero and its length says so: 7 for "[hello]", whereas
    // the request counted the zero and said 6 for "hello".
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
    )"),
              1);

    // A frame alone must not end a wait for a touch.
    frame();
    EXPECT_TRUE(s_script->IsYed());
    // A waiting script can't be called; with a text as argument the result is then -1.
    EXPECT_EQ(s_script->call("get", "answer"), -1);
    // Returns true only if some script waited for the touch, which is why the same call gives
    // false once the script has ended.
    EXPECT_TRUE(waits->OnTouScreen());
    playUntil([] { return !s_script->IsYed(); });
    EXPECT_EQ(global("answer"), "[hello]");
    EXPECT_FALSE(waits->OnTouScreen());

    const auto request = server.requests().back();
    // A header of 57 bytes, then "hello" with its closing zero.
    EXPECT_EQ(request.size(), 57u + 6);
    const auto call = RecordReader(request).as<Cmd::tagRemoteCall>();
    // The record keeps 31 characters of the function's name and drops the rest.
    EXPECT_EQ(Cmd::text(call.function), "a_function_whose_name_is_far_to");
    EXPECT_EQ(call.callId, 10000);
    EXPECT_EQ(call.length, 6);
}

TEST_F(LuaScriptTest, WorksOnAfterACancelledWait)
{
    const char* count =
        "function add(n) total = (total or 0) + n; if total % 10 == 0 then waittouch() end end";
    // Without a connection waittouch() doesn't suspend the file but ends its run quietly: the
    // status is 0 and the second assignment is never reached.
    EXPECT_EQ(run(std::string(count) + " reached = 'the wait' waittouch() reached = 'the end'"), 0);
    EXPECT_EQ(global("reached"), "the wait");

    // Lua counts in kilobytes and the call returns an int, so the comparison below is exact to a
    // whole kilobyte.
    const auto memory = [] { return s_script->call("collectgarbage", "count"); };
    int before = 0;
    for (int i = 0; i < 100'000; ++i) {
        // Every tenth addition runs into a cancelled wait, 10,000 times in all. Anything such a
        // wait left behind would show in the memory or in the total.
        s_script->call("add", 1);
        // The baseline is taken after 1001 calls, when the state has settled, and after a full
        // collection, so that garbage doesn't count.
        if (i == 1000)
            s_script->call("collectgarbage"), before = memory();
    }
    s_script->call("collectgarbage");
    EXPECT_EQ(memory(), before);
    EXPECT_EQ(global("total"), "100000");
    EXPECT_TRUE(s_script->hasLastCallWorked());
    // Covers all the calls of the loop, since a failed one logs a line with this module name.
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::HasSubstr("LuaScriptModule"))));

    connect();
    EXPECT_EQ(run("second = wait(100)"), 1);
    // A wait of 100 ends only when more than 100 milliseconds have passed, hence 101.
    frame(101);
    EXPECT_EQ(global("second"), "0");
}

TEST_F(LuaScriptTest, IsCalledByNamesThatItsMetatableFinds)
{
    run("Base = {late = function() return 5 end}");
    // Lua treats a table and a function as __index differently, so both ways to a function that _G
    // itself lacks are tried.
    for (const char* index : {"Base", "function(_, name) return Base[name] end"}) {
        run(("setmetatable(_G, {__index = "s + index + "})").c_str());
        EXPECT_EQ(s_script->call("late"), 5);
        EXPECT_EQ(s_script->call("missing"), 0);
    }
}

TEST_F(LuaScriptTest, HarmsNobodyWhateverItDoes)
{
    // The link must stand, or the waits below would be cancelled instead of reaching the states
    // they are meant to test.
    connect();
    // Holds the script, the status that running it returns, and a part of a line it must log, or
    // null where the log isn't checked.
    const struct {
        const char* text;
        int status;
        const char* logged;
    } cases[] = {
        {"error('oops')", LUA_ERRRUN, "oops"},
        {"error()", LUA_ERRRUN, "[LuaScriptModule]"},
        {"this is no Lua", LUA_ERRSYNTAX, "'=' expected"},
        {"require('nowhere')", LUA_ERRRUN, "module 'nowhere' not found"},
        {"function f() return f() + 1 end f()", LUA_ERRRUN, "stack overflow"},
        {"assert(coroutine.resume(coroutine.running()))", LUA_ERRRUN, "cannot resume running coroutine"},
        {"coroutine.wrap(function() waittouch() end)()", LUA_ERRRUN, "only the file's own run can wait"},
        {"assert(pcall(waittouch))", LUA_ERRRUN, "attempt to yield"},
        {"setmetatable(_G, {__index = error, __newindex = error})", 0, nullptr},
        {"close()", 0, "Script DeConstruct"},
        {"close() error('after all')", LUA_ERRRUN, "after all"},
        {"close() waittouch()", LUA_YIELD, "[LuaScriptModule]"},
        {"function f() close() return 5 end", 0, nullptr},
    };
    for (const auto& [text, status, logged] : cases) {
        SCOPED_TRACE(text);
        // Earlier cases may have destroyed the script or spoilt its globals, so each one starts
        // with a new script and an empty log.
        restart();
        EXPECT_EQ(run(text), status);
        if (logged) {
            EXPECT_THAT(log, testing::Contains(testing::HasSubstr(logged)));
        }
        // No case may leave a wait behind, not even the one that destroys its script and then
        // waits.
        EXPECT_FALSE(waits->OnTouScreen());
        if (s_script) {
            EXPECT_EQ(s_script->call("missing"), 0);
            // SetVar must create the name even where __newindex is error. Lua asks __newindex only
            // for absent names, so the assignment in the next file succeeds just because the name
            // exists by then.
            s_script->SetVar("alive", "no");
            EXPECT_EQ(run("alive = 'yes'"), 0);
            EXPECT_EQ(global("alive"), "yes");
        }
    }
    // Needs the last case to stay last, as it defines f. The call destroys the script it runs in
    // and must still bring back the 5.
    EXPECT_EQ(s_script->call("f"), 5);
    EXPECT_EQ(s_script, nullptr);
}

TEST_F(LuaScriptTest, MayDestroyAnotherThatWaits)
{
    connect();
    write("waits.lua", "waittouch() close()");
    // Not held by s_script, so its close() destroys the other script and leaves this one alive to
    // finish.
    CToLuaScript destroyer(openClose);
    EXPECT_EQ(destroyer.ExecuteScriptFile("waits.lua"), 1);
    EXPECT_EQ(s_script->ExecuteScriptFile("waits.lua"), 1);
    EXPECT_TRUE(waits->OnTouScreen());
    frame();
    EXPECT_EQ(s_script, nullptr);
    EXPECT_FALSE(destroyer.IsYed());
    // One more frame, in which a wait left over from the destroyed script would show itself.
    frame();
    EXPECT_FALSE(waits->OnTouScreen());
}

TEST_F(LuaScriptTest, GoesOnWhenItsTimeHasComeOneAFrame)
{
    connect();
    // Both waits start from zero: this one is first in line, and the timeout of the other script
    // falls due at the same moment.
    EXPECT_EQ(run("first = wait(100) second = wait(100)"), 1);
    CToLuaScript other(openClose);
    write("other.lua", "function late() rcall('f', '') playernotify('f', '') end settimeout(100, 'late')");
    EXPECT_EQ(other.ExecuteScriptFile("other.lua"), 1);

    // At 100 nothing is due yet. At 101 both are, but only the first script goes on, and its
    // second wait starts there.
    frame(100);
    frame(1);
    EXPECT_TRUE(s_script->IsYed());
    log.clear();
    // The clock stands still, yet the other script now gets its turn. Its late() makes two calls
    // to the server, and the log gets exactly two lines.
    frame();
    EXPECT_THAT(log, testing::ElementsAre(testing::StartsWith("lua state is running"), testing::_));
    EXPECT_TRUE(other.IsYed());  // for good
    // Brings the clock to 202, which is 101 after the second wait began. Each wait returns 0, so
    // the joined texts are "00".
    frame(101);
    EXPECT_EQ(global("first") + global("second"), "00");
}

TEST_F(LuaScriptTest, RunsOnlyWhatTheFileListNames)
{
    connect();
    run("good.lua", "module = 'good'");
    // Changes the file but not its digest, so the file no longer matches the list.
    folder.write("good.lua", "module = 'replaced'");
    EXPECT_EQ(s_script->ExecuteScriptFile("good.lua"), 0);  // known already
    ClearScriptTexts();
    // Status 0 doesn't mean that the file ran: with the known text forgotten, the changed file is
    // refused, and module stays 'good' up to the check below.
    EXPECT_EQ(s_script->ExecuteScriptFile("good.lua"), 0);
    EXPECT_EQ(run("require('good')"), LUA_ERRRUN);
    EXPECT_THAT(log, testing::Contains(testing::StartsWith("good.lua isn't the one of the update list")));
    EXPECT_EQ(s_script->ExecuteScriptFile("missing.lua"), 0);
    // Giving Lua's own dofile the full path must not get round the list either.
    s_script->call("dofile", folder.path() + "good.lua");
    EXPECT_EQ(global("module"), "good");

    playUntil([this] { return server.requests().size() == 3; });
    for (const auto& request : server.requests()) {
        const RecordReader report(request);
        // A header of 21 bytes and two words of four, read at 21 and 25.
        EXPECT_EQ(report.size(), 29u);
        EXPECT_EQ(report.as<Cmd::tagGameMsgEx>().subCode, 93);
        EXPECT_EQ(report.as<uint32_t>(21), 0u);
        EXPECT_EQ(report.as<uint32_t>(25), 1u);
    }

    // Without a file list everything runs, and a missing file is just missing.
    PublicDefineConfig::getInstance()->ResourceUpdate = 0;
    EXPECT_EQ(s_script->ExecuteScriptFile("good.lua"), 0);
    EXPECT_EQ(global("module"), "replaced");
    log.clear();
    EXPECT_EQ(s_script->ExecuteScriptFile("missing.lua"), 0);
    EXPECT_THAT(log, testing::Contains("not found ScriptFile: missing.lua"));
    // The changed setting sits in a singleton, so it is destroyed here to keep it from the tests
    // that follow.
    PublicDefineConfig::destroy();
}

TEST_F(LuaScriptTest, RunsWhatItsMakerHasJustEditedButNoChangedDownload)
{
    const TempFolder downloads;
    // The download folder is searched first, so a file there hides the packaged one of the same
    // name.
    platform::files::setSearchPaths({downloads.path(), platform::files::packagedRoot()});
    write("own.lua", "module = 'listed'");
    downloads.write("own.lua", "module = 'listed'");
    const auto age = [](const std::string& file, std::chrono::hours hours) {
        std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - hours);
    };
    const auto runAnew = [&](auto forget) {
        forget();
        // Marks the start, so that 'none' afterwards means the file was refused.
        s_script->ExecuteString("module = 'none'");
        s_script->ExecuteScriptFile("own.lua");
        return global("module");
    };

    // Only the packaged file changes, without its digest, and the download is then dated an hour
    // back, which makes the packaged one the newer.
    folder.write("own.lua", "module = 'edited'");
    age(downloads.path() + "own.lua", 1h);
    EXPECT_EQ(runAnew(ClearScriptTexts), "listed");
    // ReadEditedScripts prefers the newer packaged file though its digest doesn't fit. The choice
    // outlasts the ClearScriptTexts that follows.
    EXPECT_EQ(runAnew(ReadEditedScripts), "edited");
    EXPECT_EQ(runAnew(ClearScriptTexts), "edited");

    // Now the packaged file is two hours old and the download one, so the download counts again
    // and has to match the list.
    age(folder.path() + "own.lua", 2h);
    EXPECT_EQ(runAnew(ReadEditedScripts), "listed");
    // Newest of all, but the exemption for edited files doesn't extend to downloads, so nothing
    // runs.
    downloads.write("own.lua", "module = 'forged'");
    EXPECT_EQ(runAnew(ReadEditedScripts), "none");
}

TEST_F(LuaScriptTest, PrintsIntoTheLog)
{
    // The %s must come out as it is, which fails if the text is ever used as a format. An empty
    // print() still logs an empty line.
    run("print('a', 1, nil, setmetatable({}, {__tostring = function() return '100%s' end})) print()");
    EXPECT_THAT(log, testing::IsSupersetOf({"a\t1\tnil\t100%s", ""}));
}

TEST_F(LuaScriptTest, RunsExactlyTheBytesThatTheDigestCovers)
{
    const std::string text = "module = 'checked'";
    write("zero.lua", text);
    // The digest in the list belongs to the part before the zero byte. The file is accepted on
    // that basis, so nothing behind the zero may reach Lua.
    folder.write("zero.lua", text + '\0' + "\nmodule = 'hidden'");
    EXPECT_EQ(s_script->ExecuteScriptFile("zero.lua"), 0);
    EXPECT_EQ(global("module"), "checked");
}

TEST_F(LuaScriptTest, StopsWaitingForThePlayerWithoutTheServer)
{
    connect();
    write("touch.lua", "waittouch() ended = 'touch'");
    write("call.lua", "ended = rcall('f', '')");
    write("time.lua", "wait(100) ended = 'time'");
    write("late.lua", "function late() ended = 'late' end settimeout(1000, 'late')");
    const struct {
        const char* file;
        // What the script has set once the link is gone; empty means that it must still be
        // waiting.
        const char* ended;
    } cases[] = {{"touch.lua", "touch"}, {"call.lua", "{\"ret\":-1}"}, {"late.lua", ""}, {"time.lua", ""}};
    for (const auto& [file, ended] : cases) {
        SCOPED_TRACE(file);
        restart();
        if (!manager->m_pClientConnect->isConnected())
            connect();
        EXPECT_EQ(s_script->ExecuteScriptFile(file), 1);
        manager->m_pClientConnect->Disconnect();
        // 200 milliseconds exceed the wait of 100, yet time.lua stays suspended: timed waits don't
        // end while there is no connection.
        frame(200);
        EXPECT_EQ(s_script->IsYed(), *ended == '\0');
        if (*ended) {
            EXPECT_EQ(global("ended"), ended);
        }
    }
    // The script of the last case, time.lua, still waits. Its time is long over, so the first
    // frame with a link lets it go on.
    connect();
    frame();
    EXPECT_EQ(global("ended"), "time");
}

TEST_F(LuaScriptTest, GetsAnswersToItsOwnCallsOnly)
{
    connect();
    const int firstId = 10000;
    EXPECT_EQ(run("one = rcall('f', '') two = rcall('f', '')"), 1);
    // The script awaits 10000, so an answer for 10001 is dropped and not kept for the later call.
    waits->onremoatecallreturn(firstId + 1, "not asked yet");
    EXPECT_TRUE(s_script->IsYed());
    waits->onremoatecallreturn(firstId, "");
    // By now the script awaits 10001; a second answer to 10000 must not be taken for it.
    waits->onremoatecallreturn(firstId, "again");
    waits->onremoatecallreturn(firstId + 1, "answer");
    // An empty answer reaches the script as this text, the same one that a lost connection
    // produces.
    EXPECT_EQ(global("one"), "{\"ret\":-1}");
    EXPECT_EQ(global("two"), "answer");

    Awaited& awaited = GetRoleState().m_awaited;
    awaited.clear();
    EXPECT_EQ(run("three = rcall('f', '')"), 1);
    EXPECT_FALSE(awaited.isEmpty());
    Cmd::tagRemoteCall longAnswer{};
    longAnswer.callId = firstId + 2;
    longAnswer.length = 300;
    manager->msgParse(RecordWriter(longAnswer).addBytes(std::string(300, 'a')).bytes());
    // Of the 300 bytes sent the script gets the first 255.
    EXPECT_EQ(global("three"), std::string(255, 'a'));

    // With the header and the closing zero this would make a record of 57 + 59943 + 1 = 60001
    // bytes. The script gets the failure text in the next frame.
    EXPECT_EQ(run("long = rcall('f', string.rep('x', 59943))"), 1);
    frame();
    EXPECT_EQ(global("long"), "{\"ret\":-1}");
}

TEST_F(LuaScriptTest, NotifiesTheServer)
{
    connect();
    run("playernotify('a_function_whose_name_is_far_too_long', 'text') scenenotify('f', '')");
    playUntil([this] { return server.requests().size() == 2; });
    const auto requests = server.requests();
    const auto toPlayer = RecordReader(requests[0]).as<Cmd::tagParamNotify>();
    // Unlike a remote call's record, this one holds the whole name of 37 characters.
    EXPECT_EQ(Cmd::text(toPlayer.function), "a_function_whose_name_is_far_too_long");
    EXPECT_EQ(toPlayer.target, 1u);
    EXPECT_EQ(toPlayer.length, 5);
    EXPECT_EQ(RecordReader(requests[0]).text(153), "text");
    EXPECT_EQ(RecordReader(requests[1]).as<Cmd::tagParamNotify>().target, 0u);
    // The text begins at 153, so an empty one leaves just its closing zero.
    EXPECT_EQ(requests[1].size(), 154u);
}

TEST_F(LuaScriptTest, IsCalledByTheServer)
{
    server.setAnswer(host::Request::Game, 251, [](host::GameLink& link, const RecordReader& request) {
        auto call = request.as<Cmd::tagRemoteCallNoBlock>();
        // The request's length includes the closing zero, which is left out before packing; the
        // answer's length is that of the packed bytes.
        const auto text = host::packZlib(request.bytes(sizeof call, call.length - 1));
        call.length = static_cast<int32_t>(text.size());
        RecordWriter record(call);
        link.send(record.addBytes(text));
    });
    connect();
    // Calls from the server arrive in the public script, not in s_script, so onNews must be
    // defined there.
    manager->m_pPublicScript = std::make_unique<CToLuaScript>(tolua_LuaScene_open);
    manager->m_pPublicScript->ExecuteString(R"(
        function onNews(text) news = text end
        function getNews() return news end
        rcall_NoBlock("news", "a lantern festival", "onNews")
    )");
    const auto news = [this] { return manager->m_pPublicScript->call<std::string>("getNews"); };
    // rcall_NoBlock doesn't suspend the script, so getNews can be called all along and gives an
    // empty text until onNews has run.
    playUntil([&] { return news() != ""; });
    EXPECT_EQ(news(), "a lantern festival");
    Cmd::tagRemoteCallNoBlock damaged{};
    Cmd::setText(damaged.callback, "onNews");
    damaged.length = 14;
    manager->msgParse(RecordWriter(damaged).addBytes("no zlib stream").bytes());
    // The callback still runs when the text can't be unpacked, but with an empty one, which
    // replaces the earlier news.
    EXPECT_EQ(news(), "");
}

// Nothing here binds it to Lua, yet a pointer to it must arrive as userdata that carries its type
// name.
struct Wolf {};

TEST_F(LuaScriptTest, IsCalledWithNumbersTextsAndObjects)
{
    run(R"(
        function show(...)
            local texts = {...}
            for i, value in ipairs(texts) do
                texts[i] = type(value) == "userdata" and tolua.type(value) or tostring(value)
            end
            return table.concat(texts, " ")
        end
        function half(n) return n / 2 end
        function fail() error("failed") end
    )");
    Wolf wolf;
    const Wolf* none = nullptr;
    const auto shown = [](const auto&... arguments) {
        return s_script->call<std::string>("show", arguments...);
    };
    EXPECT_EQ(shown(1, -2.5f, 0xFFFFFFFFu, true, "text", std::string("more")),
              "1 -2.5 4294967295 true text more");
    EXPECT_THAT(shown(&wolf), testing::EndsWith("Wolf"));
    // A null pointer arrives as nil, and ipairs stops at the first nil, so the text behind it
    // isn't shown.
    EXPECT_EQ(shown(none, "unseen"), "");
    // The result 2.5 is cut to 2 for an int, and one too large for an int becomes the greatest int
    // instead of overflowing.
    EXPECT_EQ(s_script->call("half", 5), 2);
    EXPECT_EQ(s_script->call<float>("half", 5), 2.5f);
    EXPECT_EQ(s_script->call("half", 1e300), std::numeric_limits<int>::max());
    EXPECT_EQ(s_script->call("show", "no number"), 0);

    // A function that doesn't exist counts as a call that worked; only an error inside one makes
    // it fail.
    EXPECT_EQ(s_script->call("missing"), 0);
    EXPECT_TRUE(s_script->hasLastCallWorked());
    log.clear();
    EXPECT_EQ(s_script->call("fail"), 0);
    EXPECT_FALSE(s_script->hasLastCallWorked());
    EXPECT_THAT(
        log, testing::ElementsAre(testing::StartsWith("[FunctionName:fail][LuaScriptModule]:script0.lua")));

    connect();
    run("waittouch()");
    // During a wait the failed call gives 0 after a number argument but -1 after a text, so ask
    // hasLastCallWorked() rather than the result.
    EXPECT_EQ(s_script->call("half", 5), 0);
    EXPECT_EQ(s_script->call("show", "text"), -1);
    EXPECT_FALSE(s_script->hasLastCallWorked());
    EXPECT_EQ(run("never = 1"), 0);
    EXPECT_EQ(s_script->ExecuteString("never = 1"), 0);
}

// Servers may write calls, but no script.
TEST_F(LuaScriptTest, IsCalledAsWritten)
{
    CToLuaScript script(tolua_LuaInterface_open);
    // Notes the number of arguments and the first one for each call, so that the final check shows
    // which texts were really carried out.
    script.ExecuteString("calls = '' function go(...) calls = calls .. #{...} .. tostring((...)) .. ';' end");
    for (const char* call : {"go", "go()", " go ( -1.5 , \"a b\", true, nil, 2)", "go(\"\")"})
        EXPECT_TRUE(CallAsWritten(script, call)) << call;
    for (const char* text :
         {"", "go go", "go()()", "go(1", "go(1,)", "go(x)", "go(1+1)", "go(\"a\\\"b\")", "go();go()",
          "absent", "os.exit", "os.exit()", "1go", "go(0x10)", "go(1e5)", "go(--1)"})
        EXPECT_FALSE(CallAsWritten(script, text)) << text;
    // The four accepted calls leave 0nil, 0nil, 5-1.5 and 1 with an empty text. Any refused text
    // that ran go after all would add to this.
    EXPECT_EQ(script.ExecuteString("assert(calls == '0nil;0nil;5-1.5;1;', calls)"), 0);
}

TEST_F(LuaScriptTest, IsKeptForTheNextOwner)
{
    connect();
    write("wolf.lua", "hunger = (hunger or 0) + 1 function get() return hunger end");
    write("waits.lua", "waittouch()");
    const auto keep = [](const char* file) {
        auto script = std::make_unique<CToLuaScript>(openClose);
        script->ExecuteScriptFile(file);
        // Sets hunger to 7 after the file has made it 1, to tell a kept state from a fresh one.
        script->SetVar("hunger", 7);
        AddScriptObjToGarbage(std::move(script));
    };
    keep("wolf.lua");
    keep("wolf.lua");
    keep("waits.lua");
    // A script that still waits isn't kept, and its wait goes with it.
    EXPECT_FALSE(waits->OnTouScreen());
    EXPECT_EQ(FindScriptObjFromGarbage("waits.lua"), nullptr);
    EXPECT_EQ(FindScriptObjFromGarbage("wolf.lua")->call("get"), 7);
    ReLoadGarbageScript();
    // A reloaded script starts anew: hunger is 1, where running the file again in the old state
    // would give 8. This was the second of the two kept, and finding one takes it out, so the next
    // search finds none.
    EXPECT_EQ(FindScriptObjFromGarbage("wolf.lua")->call("get"), 1);
    EXPECT_EQ(FindScriptObjFromGarbage("wolf.lua"), nullptr);
}

}  // namespace
