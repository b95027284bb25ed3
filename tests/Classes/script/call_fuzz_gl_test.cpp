// Random calls of all that scripts can call, in the middle of a scene's pass and before there is any.
//
// FUZZ_SEED has it tell each call before it is made.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "Classes/session/game.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/realm.h"
#include "platform/settings.h"
#include "tests/support/fuzzed_game.h"
#include "tests/support/source_path.h"

namespace {

// Learns from the errors what a function takes.
constexpr const char* kCaller = R"(
    local numbers = {0, 1, -1, 2, 7, 54, 0.5, 1000, 1001, 9001, 70000, 1e30, -1e30, 0/0}
    local texts = {"", "ruby", "iron_sword", "s000", "skill", "shoppage.xml", "-1", "1:2@3", "iron_sword:2", "%s%n",
                   "{}", "[1,{}]", "../x", "a\0b", ("y"):rep(4000)}
    local old = {}  -- objects of earlier frames, which may be gone
    local pages = GameManager:GetInstance():GetInterface()
    local pageGetters = {
)"
#define PAGE(slot, Class, layout, holdsPlayer, getter) "\"" #getter "\", "
#include "Classes/screens/pages.def"
                                R"(}
    local print = print
    local function any(list) return list[math.random(#list)] end

    local function objects()
        local me, found = GetMainPlayer(), {pages, pages[any(pageGetters)](pages)}
        for _, object in pairs(me and {GetCurrentScene(), me, foe, me:AddEffect(11, 5000, 0), me:AddBuffer(2),
                                       me:GetCurSkill(), me:GetWeapon(), me:GetSpriteByPos(1),
                                       me:GetGoodsByOriName("treasure_map")} or {}) do
            found[#found + 1] = object
        end
        old[math.random(50)] = any(found)
        for _, object in pairs(old) do
            if math.random(20) == 1 then found[#found + 1] = object end
        end
        return found
    end

    local function value(kind)
        if kind == "number" then return any(numbers) end
        if kind == "string" then return any(texts) end
        if kind == "boolean" then return math.random(2) == 1 end
        local isMade, made = pcall(function() return _G[kind]:new() end)
        return isMade and made or any(objects())
    end

    local function attempt(name, call, self)
        local arguments, count = {self}, self and 1 or 0
        for _ = 1, 20 do
            if isTold then print(name, unpack(arguments, 1, count)) end
            local works, why = pcall(call, unpack(arguments, 1, count))
            local index, kind = tostring(why):match("argument #(%d+) is '.-'; '(.-)' expected")
            if works or not index then return works end
            index = tonumber(index)
            count = math.max(count, index)
            if kind == "[no object]" then count = index - 1 else arguments[index] = value(kind) end
        end
    end

    -- 1 when it was taken.
    function Call(name)
        local owners = objects()
        owners[#owners + 1] = GameManager:GetInstance()
        local first = math.random(#owners)
        for i = first, first + #owners - 1 do
            local owner = owners[i % #owners + 1]
            if type(owner[name]) == "function" then return attempt(name, owner[name], owner) and 1 or 0 end
        end
        return type(_G[name]) == "function" and attempt(name, _G[name]) and 1 or 0
    end)";

// Of all rows, but for those that lead out of the scene.
std::vector<std::string> boundNames()
{
    std::set<std::string> names;
    const std::regex row(R"re(\{"(\w+)",\s)re");
    for (const auto& file : std::filesystem::directory_iterator(sourcePath("Classes/script"))) {
        std::ifstream input(file.path());
        const std::string text(std::istreambuf_iterator<char>(input), {});
        for (std::sregex_iterator match(text.begin(), text.end(), row), end; match != end; ++match)
            names.insert((*match)[1]);
    }
    for (const char* name : {"EditBlock", "SetGameState", "TimeRadioEffect", "initResource"})
        EXPECT_EQ(names.erase(name), 1u) << name;
    return {names.begin(), names.end()};
}

// Its pass makes the calls that are due.
struct Caller : CMonster {
    void AI(CMainCamera*, ga::math::Frustum*) override
    {
        for (const std::string& name : std::exchange(due, {}))
            taken += GetCommonPageScript()->call("Call", name.c_str());
    }

    static inline std::vector<std::string> due;
    static inline int taken = 0;
};

class CallFuzz : public FuzzedGame {
protected:
    // Into the town, with a script that makes calls.
    void begin();
    void giveCaller();
};

void CallFuzz::begin()
{
    goTo(host::kLanternMarket);
    Caller::due.clear();
    giveCaller();
}

void CallFuzz::giveCaller()
{
    GetCommonPageScript()->ExecuteString(kCaller);
    GetCommonPageScript()->ExecuteString("math.randomseed(" + std::to_string(below(1'000'000)) + ")");
    if (std::getenv("FUZZ_SEED")) {
        std::setvbuf(stdout, nullptr, _IOLBF, 0);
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
        if (!scene || !GetMainPlayer() || ++idle > 300) {
            begin();
            idle = 0;
            continue;
        }
        for (CMonster* monster : scene->Monsters())
            GetCommonPageScript()->SetVar("foe", monster);
        if (Caller::due.empty())
            idle = 0;
        while (Caller::due.size() < 10)
            Caller::due.push_back(oneOf(names));
        const ShapeRef caller(scene->AddObject(std::make_unique<Caller>()));
        runner_.frame(nullptr);
        if (GetCurrentScene() == scene)
            scene->DeleteChildObject(caller.type, caller.id);
    }
    std::printf("%d calls\n", Caller::taken);
    EXPECT_GT(Caller::taken, 0);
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
            restart();
            platform::settings::open("");
            playFile("login.track");
            giveCaller();
        }
        for (int i = 0; i < 10; ++i)
            taken += GetCommonPageScript()->call("Call", oneOf(names).c_str());
        runner_.frame(nullptr);
    }
    std::printf("%d calls\n", taken);
    EXPECT_GT(taken, 0);
}

}  // namespace
