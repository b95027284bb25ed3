/*
 * Runs short Lua lines against a handful of bound C++ types and compares the text that comes back.
 * The row tables pair Lua names with functions, fields and constants; openZoo gathers them in one
 * package, and the fixture opens that package in a fresh script for each test. A line travels
 * through the Lua helper run, which joins its results, or its error, into one string. The tests
 * share s_kept, the object behind the Lua global beast, and the counter Wolf::alive, so the
 * fixture makes and drops s_kept around each test.
 */
#include "Classes/script/binding.h"

#include <gmock/gmock.h>

#include <set>

#include "Classes/lua/lua_script.h"

using namespace lua;
using testing::HasSubstr;

namespace {

struct Spot {
    float x = 0;
    float y = 0;
};

struct Beast {
    // Tells the binding that the object ends, so that handles a script still holds turn invalid
    // instead of pointing at freed memory.
    virtual ~Beast() { forget(this); }

    int hurt(int loss, bool isDoubled, const char* by)
    {
        // The comma sets the name first and then yields the new hp. With hp 99, a loss of 2 that
        // is doubled takes 4 and gives 95.
        return (name = by, hp -= isDoubled ? 2 * loss : loss);
    }
    std::string move(float) { return "one"; }
    std::string move(float, float) { return "two"; }
    const Spot& where() const { return home; }
    float distance(const Spot& spot) const { return spot.x - home.x; }
    bool isSame(Beast* other) const { return other == this; }
    Spot* den() { return &dens.front(); }

    unsigned hp = 100;
    bool isTame = false;
    std::string name;
    char code[8] = "";
    Spot home;
    Spot path[3];
    std::vector<Spot> dens{{1, 2}};
    std::set<int> marks;
};

struct Wolf : Beast {
    Wolf() { ++alive; }
    ~Wolf() override { --alive; }
    static inline int alive = 0;
};

std::unique_ptr<Beast> s_kept;
int s_level = 0;

// Has both kinds of parameter that need special care: the references come back as further results
// after the return value, and the optional tells nil from an empty text. Split(1, 'a', nil)
// appends "1" and "none" and so returns true, 2, "a1none".
bool split(int& number, std::string& text, std::optional<std::string> end)
{
    text += std::to_string(number++) + end.value_or("none");
    return true;
}

constexpr Row kSpot[] = {{"new", constructor<Spot, float, float>}, {"x", field<&Spot::x>}};
// The braces after a function hold defaults for its last arguments, so Hurt() runs as Hurt(1,
// false, "nobody"). Two rows with one name are overloads, told apart by the arguments; pick names
// the C++ overload that each row means. Den uses part, not call, because its pointer leads into
// the beast and must end with it.
constexpr Row kBeast[] = {
    {"Hurt", call<&Beast::hurt>, {1, false, "nobody"}},
    {"Move", call<pick<float>(&Beast::move)>},
    {"Move", call<pick<float, float>(&Beast::move)>},
    {"Where", call<&Beast::where>},
    {"Distance", call<&Beast::distance>},
    {"IsSame", call<&Beast::isSame>, {nullptr}},
    {"Den", part<&Beast::den>},
    {"GetHP", getter<&Beast::hp>},
    {"SetHP", setter<&Beast::hp>},
    {"Kept", staticCall<[] { return s_kept.get(); }>},
    {"hp", field<&Beast::hp>},
    {"isTame", field<&Beast::isTame>},
    {"name", field<&Beast::name>},
    {"code", field<&Beast::code>},
    {"home", field<&Beast::home>},
    {"path", field<&Beast::path>},
    {"marks", field<&Beast::marks>},
};
// Move adds an overload to those of the base: beast:Move(true) reaches this one, while
// beast:Move(1) still finds Beast's.
constexpr Row kWolf[] = {
    {"new", constructor<Wolf>},
    {"delete", destructor<Wolf>},
    {"Move", call<[](Wolf&, bool) { return "wolf"; }>},
};
constexpr Row kGlobals[] = {
    {"Split", call<split>},
    {"Keep", call<[](Beast* beast) { s_kept = takeFromScript(beast); }>},
    {"SetLevel", setter<&s_level>},
    {"Low", call<[](uint8_t number) { return number; }>},
    {"Idle", nothing<int>, {1}},
    {"WILD", 7},
    {"Say", call<[](const char*) { return "text"; }>},
    {"Say", call<[](TextId text) { return text.id; }>},
};

// The package is static and filled once, at the first call, by the initializer of isBuilt; later
// calls just open it in another Lua state. Wolf is added ahead of its base Beast, and kGlobals
// serves both as the globals and as the module zoo.
int openZoo(lua_State* L)
{
    static Package package;
    [[maybe_unused]] static const bool isBuilt = [] {
        package.addGlobals(kGlobals);
        package.addClass<Spot>("Spot", kSpot);
        package.addClass<Spot[3]>("", kArray<Spot[3]>);
        package.addClass<Wolf, Beast>("zoo.wild.Wolf", kWolf);
        package.addClass<Beast>("Beast", kBeast);
        package.addModule("zoo", kGlobals);
        return true;
    }();
    package.open(L);
    return 1;
}

struct BindingTest : testing::Test {
    BindingTest()
    {
        // A Wolf held as a Beast: SetVar sees just the static type Beast, yet the script is
        // expected to get a handle with Wolf's metatable.
        s_kept = std::make_unique<Wolf>();
        script.SetVar("beast", s_kept.get());
        script.ExecuteString(R"(
            local function joined(_, ...)
                local texts = {}
                for i = 1, select("#", ...) do texts[i] = tostring((select(i, ...))) end
                return table.concat(texts, " ")
            end
            function run(line) return joined(pcall(assert(loadstring(line, "=")))) end)");
    }
    // Frees the beast while the script member still exists, since members are destroyed after this
    // body; the forget in ~Beast thus runs with the Lua state still open.
    ~BindingTest() override { s_kept.reset(); }

    // The results, or the error.
    std::string run(const char* line) { return script.call<std::string>("run", line); }

    CToLuaScript script{openZoo};
};

TEST_F(BindingTest, ConvertsArgumentsAndResults)
{
    // The lines run in order on one beast, so later results build on earlier ones: hp goes 100,
    // 99, 95, and home.x stays 3 from the line that sets it, which makes Distance 5 - 3 = 2 and
    // Twice 6. Numbers are fitted to their type: -5 becomes 0 and 2^40 the largest unsigned, while
    // Low(258) keeps the low byte, 2. The char[8] takes seven characters and its end mark. Where()
    // hands out a copy, so writing 9 to it leaves home alone.
    const std::pair<const char*, const char*> cases[] = {
        {"return beast:Hurt(), beast.name", "99 nobody"},
        {"return beast:Hurt('2.9', true, 5), beast.name", "95 5"},
        {"return beast:Hurt(0, nil, nil), beast.name", "95 "},
        {"beast:SetHP(-5) return beast:GetHP()", "0"},
        {"beast.hp = 2^40 return beast.hp", "4294967295"},
        {"return Low(258), Low(-1), Low(0/0), Idle()", "2 0 0"},
        {"return beast:Move(true), beast:Move(1), beast:Move(1, 2)", "wolf one two"},
        {"return Say('7'), Say(7), Say(nil)", "text 7 text"},
        {"return Split(1, 'a', nil)", "true 2 a1none"},
        {"return zoo.Split(1, nil, '')", "true 2 1"},
        {"beast.code = '0123456789' return beast.code", "0123456"},
        {"beast.home = Spot(3, 4) beast:Where().x = 9 return beast.home.x, beast.home == beast.home",
         "3 true"},
        {"beast.path[2] = Spot:new(5, 0) return beast:Distance(beast.path[2])", "2"},
        {"return beast:IsSame(Beast:Kept()), beast:IsSame(), Beast:Kept() == beast", "true false true"},
        {"return WILD, zoo.WILD, zoo.wild.WILD, beast.wings", "7 7 nil nil"},
        {"beast.wings = 2 return Beast:Kept().wings", "2"},
        {"function Beast:Twice() return 2 * self.home.x end return beast:Twice()", "6"},
        {"return tolua.cast(beast, tolua.type(beast)) == beast, tolua.cast(beast, tolua.type(beast.home))",
         "true nil"},
        {"setmetatable(_G, {__index = error}) return type(SetLevel)", "function"},
    };
    for (const auto& [line, results] : cases)
        EXPECT_EQ(run(line), results) << line;
}

TEST_F(BindingTest, LetsScriptsBuildOnClassesAndGlobals)
{
    // Globals set by one line, such as Wolf and own, are used by later ones, so the order matters.
    // The GetHP cases go from a wrapper that gives 100 + 1, back to the original, and then to a
    // plain 7 that a new Wolf sees too, which shows that a replaced base method also reaches
    // derived classes that have used the old one.
    const std::pair<const char*, const char*> cases[] = {
        {"Wolf = zoo.wild.Wolf return getmetatable(beast) == Wolf, Wolf.GetHP == Beast.GetHP", "true true"},
        {"return Beast.GetHP(beast), Wolf.GetHP(beast), Beast.Move(beast, 1), tostring(beast):sub(1, 9)",
         "100 100 one userdata:"},
        // Also a method that has been called already can be replaced in a base, time and again.
        {"own = Beast.GetHP beast:GetHP() function Beast:GetHP() return own(self) + 1 end "
         "return beast:GetHP()",
         "101"},
        {"Beast.GetHP = own return beast:GetHP()", "100"},
        {"function Beast:GetHP() return 7 end return beast:GetHP(), Wolf():GetHP()", "7 7"},
        {"function Beast:Move() return 'own' end return beast:Move(true)", "wolf"},
        {"local Pet = setmetatable({}, {__index = Wolf}) function Pet:Sit() return self.hp end "
         "tolua.setpeer(beast, setmetatable({}, {__index = Pet})) beast[1] = 'bone' "
         "return beast:Sit(), tolua.getpeer(beast)[1], ({[beast] = 'key'})[Beast:Kept()]",
         "100 bone key"},
        {"return type(rawget(_G, 'Low')), rawget(_G, 'High'), rawget({5}, 1)", "function nil 5"},
        {"module('farm', package.seeall) return WILD", "7"},
        {"local strict = getmetatable(_G) or {} strict.__index = error setmetatable(_G, strict) "
         "return type(Idle), rawget(_G, 'High'), getmetatable(_G) == strict",
         "function nil true"},
    };
    for (const auto& [line, results] : cases)
        EXPECT_EQ(run(line), results) << line;
}

TEST_F(BindingTest, RefusesWhatDoesNotFit)
{
    // With a colon call self is argument #1, so the first written argument is reported as #2. The
    // path has three places, 0 to 2, hence 3 and -1 are both out of range.
    const std::pair<const char*, const char*> cases[] = {
        {"beast:Hurt(nil)", "error in function 'Hurt'.\n     argument #2 is 'nil'; 'number' expected."},
        {"beast:GetHP(1)", "argument #2 is 'number'; '[no object]' expected."},
        {"beast:Move({})", "error in function 'Move'."},
        {"beast:Distance(nil)", "error in function 'Distance'."},
        {"beast:IsSame(beast.marks)", "error in function 'IsSame'."},
        {"Beast.GetHP(newproxy())", "error in function 'GetHP'."},
        {"Beast.GetHP(nil)", "invalid 'self' in function 'GetHP'"},
        {"Spot(1)", "error in function 'new'."},
        {"beast.isTame = 1",
         "invalid type in variable assignment.\n     value is 'number'; 'boolean' expected."},
        {"beast.home = nil", "invalid type in variable assignment."},
        {"return beast.path[3]", "array indexing out of range."},
        {"beast.path[-1] = beast.home", "array indexing out of range."},
        {"return beast.path.x", "invalid type in array indexing."},
        {"getmetatable(beast).__gc(beast)", "attempt to call"},
    };
    for (const auto& [line, error] : cases)
        EXPECT_THAT(run(line), HasSubstr(error)) << line;
}

TEST_F(BindingTest, HandlesAndTheirPartsEndWithTheObject)
{
    // Takes three parts that point into the beast and one copy, to tell them apart once the beast
    // is forgotten.
    run("beast.wings = 2 parts = {beast.home, beast.path[1], beast:Den()} copy = beast:Where()");
    forget(s_kept.get());  // as a pool does

    EXPECT_THAT(run("return beast:GetHP()"), HasSubstr("invalid 'self' in function 'GetHP'"));
    for (const char* line : {"return parts[1].x", "parts[2].x = 1", "return parts[3].x"})
        EXPECT_THAT(run(line), HasSubstr("invalid 'self' in accessing variable 'x'")) << line;
    EXPECT_THAT(run("Beast:Kept():Distance(parts[1])"), HasSubstr("error in function 'Distance'"));
    // The object itself still lives, so Kept() can hand it out again, but as a new handle: it
    // differs from the old one and has lost the wings stored by the script. The copy still reads
    // 0, as it does not depend on the beast.
    EXPECT_EQ(run("local new = Beast:Kept() return new == beast, new.wings, new:IsSame(beast), copy.x"),
              "false nil false 0");
}

TEST_F(BindingTest, ScriptsOwnOnlyWhatTheyMade)
{
    // The beast belongs to C++, so neither delete nor takeownership followed by a collection may
    // free it.
    run("beast:delete() tolua.takeownership(beast) beast = nil collectgarbage()");
    EXPECT_EQ(Wolf::alive, 1);

    // The home of a temporary wolf keeps the whole wolf alive through a collection, so the count
    // is 2 until home is dropped as well.
    EXPECT_EQ(run("home = zoo.wild.Wolf().home collectgarbage() return home.x"), "0");
    EXPECT_EQ(Wolf::alive, 2);
    run("home = nil collectgarbage()");
    EXPECT_EQ(Wolf::alive, 1);

    EXPECT_THAT(run("local wolf = zoo.wild.Wolf:new() wolf:delete() wolf:delete()"),
                HasSubstr("invalid 'self'"));
    // Keep moves the wolf from the script to s_kept, which frees the earlier one. After that
    // neither delete nor the collector may end it, and its hp of 5 can still be read from C++.
    run("local wolf = zoo.wild.Wolf:new_local() wolf.hp = 5 Keep(wolf) wolf:delete()");
    run("collectgarbage()");
    EXPECT_EQ(s_kept->hp, 5u);
}

TEST_F(BindingTest, CallsByNameFindTheRowsButNotTheLibrary)
{
    // The text "12" is converted to the int that the setter takes, just as for a call made within
    // Lua.
    script.call("SetLevel", "12");
    EXPECT_EQ(s_level, 12);
    // A Lua library function is not reached by a call by name from C++; the result is the empty
    // default, not "text".
    EXPECT_EQ(script.call<std::string>("tostring", "text"), "");
}

}  // namespace
