// Random calls of all that scripts can call, in the middle of a scene's pass and before there is any.
//
// FUZZ_SEED has it tell each call before it is made.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <regex>
#include <set>

#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "tests/support/fuzzed_game.h"
#include "tests/support/source_path.h"

namespace {

// Learns from the errors what a function takes, and keeps what it gives for other calls.
constexpr const char* kCaller = R"(
    local numbers = {0, 1, -1, 2, 7, 54, 0.5, 1000, 1001, 9001, 70000, 1e30, -1e30, 0/0}
    local texts = {"", "ruby", "iron_sword", "s000", "skill", "shoppage.xml", "-1", "1:2@3", "iron_sword:2", "%s%n",
                   "{}", "[1,{}]", "../x", "a\0b", ("y"):rep(4000)}
    local known = {}  -- a few objects of each class, which may be gone
    local print = print
    local function any(list) return list[math.random(#list)] end

    local function keep(works, ...)
        for _, object in pairs({...}) do
            local class = type(object) == "userdata" and tolua.type(object)
            if class then
                known[class] = known[class] or {}
                table.insert(known[class], math.random(#known[class] + 1), object)
                known[class][9] = nil
            end
        end
        return works, ...
    end

    -- Of a class, now and then the wrong one.
    local function value(kind)
        if kind == "number" then return any(numbers) end
        if kind == "string" then return any(texts) end
        if kind == "boolean" then return math.random(2) == 1 end
        local fitting = {}
        for _, objects in pairs(known) do
            local object = any(objects)
            if tolua.cast(object, kind) or math.random(100) == 1 then fitting[#fitting + 1] = object end
        end
        return #fitting > 0 and any(fitting) or nil
    end

    local function attempt(name, call, self)
        local arguments, count = {self}, self and 1 or 0
        for _ = 1, 20 do
            if isTold then print('call', name, unpack(arguments, 1, count)) end
            local works, why = keep(pcall(call, unpack(arguments, 1, count)))
            local index, kind = tostring(why):match("argument #(%d+) is '.-'; '(.-)' expected")
            if works or not index then return works end
            index = tonumber(index)
            count = math.max(count, index)
            if kind == "[no object]" then count = index - 1 else arguments[index] = value(kind) end
        end
    end

    local function get(owner, name) return owner[name] end
    local function set(owner, name, value) owner[name] = value end

    -- 1 when it was taken.
    function Call(name)
        local me = GetMainPlayer()
        keep(true, GameManager:GetInstance():GetInterface(), control)
        if me then
            keep(true, GetCurrentScene(), me, foe, me:AddEffect(11, 5000, 0), me:AddBuffer(2), me:GetCurSkill())
        end
        local owners = {_G}
        for _, class in ipairs(classes) do
            owners[#owners + 1] = class
            if math.random(50) == 1 then keep(pcall(class.new, class)) end
        end
        for _, objects in pairs(known) do owners[#owners + 1] = any(objects) end
        local first = math.random(#owners)
        for i = first, first + #owners - 1 do
            local owner = owners[i % #owners + 1]
            local works, member = keep(pcall(get, owner, name))
            if works and type(member) == "function" then
                return attempt(name, member, owner ~= _G and owner or nil) and 1 or 0
            elseif works and member ~= nil then
                return type(owner) ~= "userdata" and 1 or
                       pcall(set, owner, name, value(tolua.type(member))) and 1 or 0
            end
        end
        return 0
    end)";

// Calls functions that wait, which only the run of a script can do, until an error ends it.
constexpr const char* kWaiter = R"(
    local values = {0, 1, 2, -1, 7, 50, 1001, 1e30, 0/0, "", "1", "mainscenepage.xml", "touch_activity", "%s%n",
                    {}, {name = 1, content = 2, yes = "1", no = 2}}
    while true do
        local arguments = {}
        for i = 1, math.random(0, 8) do arguments[i] = values[math.random(#values)] end
        _G[names[math.random(#names)]](unpack(arguments))
    end)";

// What the expression finds in the game's own code.
std::set<std::string> written(const char* place, const char* expression)
{
    std::set<std::string> found;
    // A single file is searched as it is, a directory file by file without going into its
    // subdirectories.
    std::vector<std::filesystem::path> files = {sourcePath(place)};
    if (std::filesystem::is_directory(files[0]))
        files = {std::filesystem::directory_iterator(files[0]), {}};
    for (const auto& file : files) {
        std::ifstream input(file);
        const std::string text(std::istreambuf_iterator<char>(input), {});
        // The regex and the text are named locals because the match iterator refers to both of
        // them throughout the loop.
        const std::regex regex(expression);
        // Keeps the first group of each match. The set folds duplicates, so a name with several
        // overloads counts once.
        for (std::sregex_iterator match(text.begin(), text.end(), regex), end; match != end; ++match)
            found.insert((*match)[1]);
    }
    return found;
}

// Writes a Lua assignment: names a and b with a quote mark give names = {"a", "b", }, where Lua
// accepts the last comma. With an empty quote the values are left as expressions, so a class name
// stands for the class table itself.
std::string luaList(const std::string& name, const std::set<std::string>& values, const std::string& quote)
{
    std::string list = name + " = {";
    for (const std::string& value : values)
        list += quote + value + quote + ", ";
    return list + "}";
}

// Finds the name at the start of a row: from {"GetHP", getter it takes GetHP. It relies on the
// rows being written with white space after the comma.
constexpr const char* kRow = R"re(\{"(\w+)",\s)re";

// Of all rows, but for those that lead out of the scene, or end the play.
std::vector<std::string> boundNames()
{
    std::set<std::string> names = written("Classes/script", kRow);
    // Each name must really be among the rows. If one is renamed, the check fails instead of
    // letting the new name slip into the random calls.
    for (const char* name : {"EditBlock", "EditMode", "SetGameState", "TimeRadioEffect", "initResource"})
        EXPECT_EQ(names.erase(name), 1u) << name;
    return {names.begin(), names.end()};
}

// Its pass makes the calls that are due.
struct Caller : CMonster {
    void AI(CMainCamera*, ga::math::Frustum*) override
    {
        // Takes the list out before the loop, so that a call which leads to another pass finds it
        // empty and does not disturb the iteration. The empty list also tells the test that the
        // pass has come.
        for (const std::string& name : std::exchange(due, {})) {
            if (GetCommonPageScript()->call("Call", name.c_str()))
                ++taken[name];
        }
    }

    // Static, since the test fills the list before the object's pass and reads the counts after
    // the object is gone.
    static inline std::vector<std::string> due;
    static inline std::map<std::string, int> taken;
};

struct Waiter {
    // The state is shared, so dropping this pointer need not end it; abandon is called explicitly
    // first.
    ~Waiter() { state->abandon(); }
    const std::shared_ptr<ScriptState> state = std::make_shared<ScriptState>(tolua_LuaScene_open);
};

// Adds two sources of calls to the fuzzed game: the Lua function Call, loaded by giveCaller and
// driven by name, and up to four scripts of their own that sit in waiting functions. Whoever
// restarts the game has to call giveCaller again before the next Call.
class CallFuzz : public FuzzedGame {
protected:
    // Into the town, with a script that makes calls.
    void begin();
    void giveCaller();
    // Lets some scripts wait for whatever there is to wait for.
    void wait();
    void restart() override
    {
        // The waiting scripts are abandoned before the game restarts, so that none of them waits
        // across it.
        for (auto& waiter : waiters_)
            waiter.reset();
        FuzzedGame::restart();
    }

private:
    std::array<std::optional<Waiter>, 4> waiters_;
};

void CallFuzz::wait()
{
    // The list of names precedes the loop that picks from it. It is read from the sources once and
    // kept for later calls.
    static const std::string text =
        luaList("names", written("Classes/script/suspending_rows.cpp", kRow), "\"") + kWaiter;
    for (std::optional<Waiter>& waiter : waiters_) {
        // Fills an empty place, and now and then replaces a script that may still be waiting;
        // emplace destroys the old Waiter first, which abandons it.
        if (!waiter || chance(100))
            waiter.emplace();
        // A state that is not suspended is either new or was ended by an error in its endless
        // loop, so it is started afresh.
        if (!waiter->state->isSuspended())
            waiter->state->start("waits", text);
    }
}

void CallFuzz::begin()
{
    goTo(kLanternMarket);
    // Names left over from the former scene are dropped, so the new one starts with a fresh
    // choice.
    Caller::due.clear();
    giveCaller();
}

void CallFuzz::giveCaller()
{
    // Collects the class and module names from the addClass and addModule calls in the sources.
    // They are written without quotes, so the script gets a list of the tables themselves.
    GetCommonPageScript()->ExecuteString(
        luaList("classes", written("Classes/script", R"re(add(?:Class<.+>|Module)\("([\w.]+)")re"), ""));
    // Defines Call, which looks a name up on the globals, the classes and the kept objects,
    // starting at a random one. A function is tried up to 20 times: an error such as "argument #2
    // is 'nil'; 'number' expected" gives the place and the kind to fill in for the next try, and
    // "[no object]" shortens the list instead. The wording of those errors is therefore something
    // this test depends on.
    GetCommonPageScript()->ExecuteString(kCaller);
    // Lua's random choices follow from a number drawn by the fuzzed game, not from a seed of their
    // own.
    GetCommonPageScript()->ExecuteString("math.randomseed(" + std::to_string(below(1'000'000)) + ")");
    if (std::getenv("FUZZ_SEED")) {
        platform::setLogSink([](std::string_view line) {
            // Lua's print puts tabs between its values, so the lines printed by the caller script
            // begin with "call" and a tab; other log lines are dropped.
            if (line.starts_with("call\t"))
                std::cout << line << std::endl;  // it may be the last
        });
        GetCommonPageScript()->ExecuteString("isTold = true");
    }
}

TEST_F(CallFuzz, NoCallOfAScriptBreaksTheGame)
{
    const std::vector<std::string> names = boundNames();
    begin();
    int idle = 0;
    while (goesOn(3)) {
        // A call may lose the link, or keep the next scene from loading.
        CScene* const scene = GetCurrentScene();
        // Starts over when the scene or the player is gone, or when 300 rounds have passed without
        // the caller's pass being seen.
        if (!scene || !GetMainPlayer() || ++idle > 300) {
            begin();
            idle = 0;
            continue;
        }
        for (CMonster* monster : scene->Monsters())
            GetCommonPageScript()->SetVar("foe", monster);
        // Of all controls, since only the scripts of real layouts know their numbers.
        const ga::ui::Dialog& screen = *oneOf(ga::ui::Manager::GetInstance()->GetDialogList());
        if (!screen.GetControls().empty())
            GetCommonPageScript()->SetVar("control", &*oneOf(screen.GetControls()));
        // An empty list means that the Caller had its pass in the last frame, so the scene is
        // still running.
        if (Caller::due.empty())
            idle = 0;
        // Tops the list up to 20. Names whose pass has not come stay due and are not replaced.
        while (Caller::due.size() < 20)
            Caller::due.push_back(oneOf(names));
        // Keeps type and id, not a pointer, because a call made during the frame may remove the
        // object or the whole scene.
        const ShapeRef caller(scene->AddObject(std::make_unique<Caller>()));
        wait();
        playFrames(1);
        // The scene is touched again only if it is still the current one; otherwise the pointer
        // may be stale.
        if (GetCurrentScene() == scene)
            scene->DeleteChildObject(caller.type, caller.id);
    }
    int calls = 0;
    for (const auto& [name, count] : Caller::taken)
        calls += count;
    std::printf("%d calls, of %zu out of %zu names\n", calls, Caller::taken.size(), names.size());
    // Without this the test would also pass if no call had ever been taken.
    EXPECT_GT(calls, 0);
}

// At the login and the choice of a role there is neither a player nor a scene.
TEST_F(CallFuzz, NorDoesOneThatComesTooEarly)
{
    const std::vector<std::string> names = boundNames();
    int taken = 0;
    playFile("login.track");
    giveCaller();
    while (goesOn(3)) {
        // A call may lead on into the game.
        if (GetMainPlayer() || GetCurrentScene() || chance(300)) {
            // The game has gone past the login, or a fresh start is due. The restart comes first,
            // then the login is played again and the caller script loaded anew.
            restart();
            platform::settings::open("");
            playFile("login.track");
            giveCaller();
        }
        // With no scene there is no pass to wait for, so the calls are made directly, ten before
        // each frame.
        for (int i = 0; i < 10; ++i)
            taken += GetCommonPageScript()->call("Call", oneOf(names).c_str());
        runner_.frame(nullptr);
    }
    std::printf("%d calls\n", taken);
    EXPECT_GT(taken, 0);
}

}  // namespace
