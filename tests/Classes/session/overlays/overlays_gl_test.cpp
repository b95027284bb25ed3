/*
 * Starts overlays by Lua lines in a played town scene and checks what they show as time goes on.
 * Most tests use frames(), which steps the overlays alone on a hand clock, so that results can be
 * told to the millisecond. A probe turns the state of one overlay into a short text, and tables of
 * steps compare these texts. The last test instead lets the whole game run with play(), takes
 * pictures, and sees that the overlays vanish when the game state changes.
 */
#include <filesystem>

#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/page_classes.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/guide_arrow.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "tests/support/hand_clock.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

using ga::language::formatText;

namespace {

// The veteran in the market.
class OverlaysInTown : public PlayedTrack {
protected:
    void SetUp() override
    {
        // The layouts are offered before the track starts the game, so that the pages can find
        // them.
        offerLayout("mainbarpage.xml", 4001);
        offerLayout("packagepage.xml", 2000);
        ASSERT_TRUE(playFile("veteran.track"));
        play("wait 100");
        // A Lua global that the later lines of every test rely on.
        run("game = GameManager:GetInstance()");
    }

    static GameManager& game() { return *GameManager::GetInstance(); }
    static void run(const std::string& line)
    {
        // An error halfway through the line leaves done false, so the check below reports the line
        // instead of letting the test go on with half its effects.
        game().m_pCommonPageScript->ExecuteString(("done = false " + line + " done = true").c_str());
        EXPECT_EQ(value("done"), "true") << line;
    }
    static std::string value(const std::string& expression)
    {
        CToLuaScript& script = *game().m_pCommonPageScript;
        // The expression becomes the body of a Lua function, because a call can give a result back
        // and ExecuteString isn't used for one here. Each use replaces the function, and tostring
        // turns nil into "nil".
        script.ExecuteString(("function value() return tostring(" + expression + ") end").c_str());
        return script.call<std::string>("value");
    }

    // From now on only the overlays go on, by a clock of their own.
    void frames(int count, int length)
    {
        // Made at the first call and then kept, so a test that never calls this stays on the
        // ordinary time.
        if (!m_clock)
            m_clock.emplace();
        for (int i = 0; i < count; ++i) {
            // The clock moves before the steps, so a frame of length 0 still steps every overlay
            // once, without time having passed.
            m_clock->pass(length);
            for (const auto step :
                 {&Overlays::DrawGuides, &Overlays::DrawRewards, &Overlays::DrawCelebrations,
                  &Overlays::DrawTips, &Overlays::DrawFullScreen})
                (GetOverlays().*step)();
        }
    }

    // Has the scene's script note what is called of it.
    static void listen()
    {
        // Calling this again empties what was heard. The arguments are joined without a separator,
        // so f('a', 'b') is noted as "f(ab)". The function brighten starts a new fade from inside
        // the callback of another.
        GetCurrentScene()->GetScript()->ExecuteString(R"lua(
            heard = ""
            function f(...) heard = heard .. "f(" .. table.concat({...}) .. ")" end
            function g(...) heard = heard .. "g(" .. table.concat({...}) .. ")" end
            function brighten() f("dark") BlackToBright(500, "g", "bright") end
            function listened() return heard end)lua");
    }
    static std::string heard() { return GetCurrentScene()->GetScript()->call<std::string>("listened"); }

    // A page of one control, unless the sample world has that page.
    void offerLayout(const std::string& name, int control)
    {
        // The sample's own page wins; otherwise a page with just the one control is written,
        // enough for an overlay that needs a place to point at.
        const std::string path = "worldlanguagefiles/commonfiles/interface/1136x640/" + name;
        if (!std::filesystem::exists(sourcePath("sample/" + path))) {
            folder_.write("morel/" + path, formatText(R"(<Dialog rect="1000,20,88,88"><Control>
                <Static id="%d" style="HWS_VISIBLE" rect="1000,20,88,88"/></Control></Dialog>)",
                                                      control));
        }
    }

    // Empty until frames() is first called.
    std::optional<HandClock> m_clock;
};

// What each overlay shows now; "" when it is off.
using Probe = std::string (*)(Overlays&);

std::string fade(Overlays& all)
{
    // The value is how black the screen is, from 0 for clear to 255 for full.
    return all.fade.m_bIsBeginScreenBlack ? formatText("%d", all.fade.m_unScreenVal) : "";
}
std::string zoom(Overlays& all)
{
    const ZoomingIcon& icon = all.zoomingIcon;
    return icon.IsOn() ? formatText("%d %.0f", icon.GetAlpha(), icon.GetWidth()) : "";
}
std::string particles(Overlays& all)
{
    // One star for each effect that is running, so "" means none.
    return std::string(all.screenParticles.GetCount(), '*');
}
std::string notice(Overlays& all)
{
    return all.animNotice.IsOn() ? "on" : "";
}
std::string drop(Overlays& all)
{
    std::string text;
    // Each item ends with a space, which the expected texts have to contain as well.
    for (const GoodsDrop::Item& item : all.goodsDrop.GetShown())
        text += formatText("%s*%d@%.0f,%.0f ", item.origname, item.count, item.corner.x, item.corner.y);
    return text;
}
std::string flight(Overlays& all)
{
    // Only the first flight is shown; after arriving it stays in the list for a while and reads
    // "there".
    if (all.flights.GetAll().empty())
        return "";
    const Flights::Flight& one = all.flights.GetAll().front();
    return one.arrivedAt ? "there"
                         : formatText("%.0f,%.0f", one.particles.GetPlace().x, one.particles.GetPlace().y);
}
std::string tip(Overlays& all)
{
    const auto& tips = all.tips.m_tips;
    // Only the oldest entry of the list is looked at, by its second colour, its alpha and its
    // rise.
    return tips.empty() ? "" : formatText("%x %d %.1f", tips[0].colour2, tips[0].alpha, tips[0].rise);
}
std::string skillNotice(Overlays& all)
{
    const auto& notices = all.skillNotices.m_notices;
    return notices.empty() ? "" : formatText("%d %.0f", notices[0].alpha, notices[0].rise);
}
std::string changes(Overlays& all)
{
    std::string text;
    for (const PropertyChanges::Change& change : all.propertyChanges.m_changes) {
        // A change without an amount reads -1, which can't be mistaken for a loss: a change of -20
        // is kept as 20 and differs by its icons.
        text += formatText("%d:%d:%d@%.0f ", change.labelIcon, change.zeroIcon, change.amount.value_or(-1),
                           change.rise);
    }
    return text;
}
// The member is a template argument, so each counter gets a plain function that fits Probe without
// a capture.
template <auto Member>
std::string number(Overlays& all)
{
    return (all.*Member).IsOn() ? formatText("%d", (all.*Member).GetNumber()) : "";
}
std::string waiting(Overlays& all)
{
    return all.waitingText.GetText();
}
std::string reward(Overlays& all)
{
    return all.taskReward.IsOn() ? formatText("%d %d", all.taskReward.m_money, all.taskReward.m_exp) : "";
}
std::string celebration(Overlays& all)
{
    // The effect is read only after the kind has shown that a celebration is running.
    const CEffect* effect = all.celebration.GetEffect();
    return all.celebration.GetKind() == Celebration::kKinds
               ? ""
               : formatText("%d/%d", effect->GetModelID(), effect->GetShowGroupLevel());
}
std::string skill(Overlays& all)
{
    // With the overlay off the player must be free again. "held" reveals a player who was left
    // unable to move, as could happen when the page named in RenderSkillEffect doesn't exist.
    if (!all.skillUnlock.IsOn())
        return GetMainPlayer()->IsInCannotMove() ? "held" : "";
    const RECTF icon = all.skillUnlock.GetIconRect();
    return formatText("%.0f,%.0f %.0f", icon.left, icon.top, icon.Width());
}
std::string finger(Overlays& all)
{
    return all.finger.IsOn() ? formatText("%.0f,%.0f", all.finger.GetPlace().x, all.finger.GetPlace().y) : "";
}

// Each case starts from fresh overlays, runs its script once and then goes through its steps
// without a break, so the times of the steps add up. Many limits are tested from both sides, with
// one step just before the change and one just after.
TEST_F(OverlaysInTown, GoOnByTheClock)
{
    struct Step {
        // The number of frames and the milliseconds of each: {9, 1000} passes nine seconds in nine
        // steps.
        int frames, length;
        std::string shown;
    };
    const Probe readyGo = number<&Overlays::readyGo>;
    const Probe sentence = number<&Overlays::countingSentence>;
    // The text that has to stand on the screen with this many seconds left.
    const auto waits = [](int seconds) { return formatText(40036, seconds); };
    // Fades move by 3 for every 20 ms. BlackToBright(1000) still shows 255 at 1020 ms, as the
    // frame that ends the delay only starts the fade; the next gives 252, 83 more give 3, and one
    // more ends it. With frames of 1000 ms the step is 150, so 255 becomes 105. BeginScreenBlack
    // needs no starting frame: 85 frames reach 255, one turns it round, and the next shows 252. A
    // value that the script raises by 100 goes on from there, hence 103.
    const struct {
        const char* script;
        // The zooming icon shrinks from the screen's 1136 to 136 within 200 ms, so at 100 ms it is
        // 636 wide. The finger needs one second for its way and then starts again: at 500 ms it is
        // halfway, at 1250 ms a quarter of the way along. A new skill's icon begins 180 wide in
        // the middle of the 1136x640 screen, at 568 - 90 and 320 - 90.
        Probe probe;
        // Equal goods are counted together and at most four kinds share a row, so the fifth waits
        // until the first row has gone. Rows are centred with 110 between corners: one item stands
        // at 528, two at 473 and 583. A flight covers one unit per millisecond after its starting
        // frame, so the 500 units to 300,400 have brought it to 60,80 after 200 ms. A tip loses 10
        // alpha and rises 3.5 per frame of 33 ms: after 25 frames that is 5 and 87.5.
        std::vector<Step> steps;
    } kCases[] = {
        {"RenderSkillEffect(61, 0, 'nopage', 1)", skill, {{1, 20, ""}}},
        {"BlackToBright(1000)", fade, {{51, 20, "255"}, {1, 20, "252"}, {83, 20, "3"}, {1, 20, ""}}},
        {"BlackToBright(0)", fade, {{2, 1000, "105"}, {1, 1000, ""}}},
        {"BrightToBlack(0)", fade, {{1, 20, "0"}, {84, 20, "252"}, {1, 20, ""}}},
        {"BeginScreenBlack()", fade, {{85, 20, "255"}, {2, 20, "252"}, {84, 20, "0"}, {1, 20, ""}}},
        {"game:BeginScreenBlack() game.m_unScreenVal = game.m_unScreenVal + 100", fade, {{1, 20, "103"}}},

        {"FullScreenPlayerIcon(10, 1, 0.5, 136, 60, 200, 1000, 1500)",
         zoom,
         {{1, 100, "127 636"}, {9, 100, "255 136"}, {1, 1, "84 138"}, {1, 500, ""}}},
        {"FullScreenPlayerIcon(10, 1, 0.5, 136, 60, 0, 0, 0)", zoom, {{1, 0, "255 136"}, {1, 1, ""}}},
        {"FullScreenPlayPlistFile('particles_effect/xing2.plist', 1, 0.5, 0.5, 500) "
         "FullScreenPlayPlistFile('', 1, 0, 0)",
         particles,
         {{13, 100, "*"}, {1, 100, ""}}},
        {"SpecialSceneIconNotify(80, 80)", notice, {{49, 100, "on"}, {1, 100, ""}}},
        {"SpecialSceneIconNotify(80, 80, 0)", notice, {{1, 20, ""}}},

        {"for _, goods in ipairs{'money', 'gold', 'money', 'exp', 'dew', 'plum_wine'} do "
         "GoodsDropKnapsackEx(goods) end",
         drop,
         {{4, 100, ""},
          {20, 100, "money*2@363,160 gold*1@473,160 exp*1@583,160 dew*1@693,160 "},
          {2, 110, ""},
          {5, 100, "plum_wine*1@528,160 "}}},
        {"T_TNotify2(0, 70) T_TNotify2(3, 1) T_TNotify2(1, 9)",
         drop,
         {{5, 100, "money*70@473,160 exp*9@583,160 "}}},
        {"Rect2RectTeXiao(rect(0, 0), rect(300, 400), false)",
         flight,
         {{2, 100, "60,80"}, {3, 100, "240,320"}, {1, 100, "there"}, {9, 100, "there"}, {1, 100, ""}}},
        {"Rect2RectTeXiao(rect(0, 0), rect(568, 320))", flight, {{1, 20, ""}}},
        {"Rect2RectTeXiao('msgbox', 3001, 'msgbox', 4000, '', 11, 0)", flight, {{1, 20, "there"}}},
        {"Rect2RectTeXiao('msgbox', 3001, 'msgbox', 99)", flight, {{1, 20, ""}}},

        {"AddTip('tip', 0xFFE5FF69, 0xFF6AF306, 1)", tip, {{25, 33, "ff6af306 5 87.5"}, {1, 33, ""}}},
        {"game:SkillUpAndLearn(11, 7)", skillNotice, {{39, 33, "255 195"}, {25, 33, "5 195"}, {1, 33, ""}}},
        {"game:SetFourPorpertyChange(1, 5)", changes, {{1, 100, ""}}},
        {"game:SetIsRenderProperty(true) game:SetFourPorpertyChange(3, -20) game:SetFourPorpertyChange(11, "
         "1)",
         changes,
         {{1, 250, "54:110:20@38 80:80:-1@0 "},
          {3, 100, "54:110:20@82 80:80:-1@0 "},
          {1, 100, "54:110:20@98 80:80:-1@15 "},
          {16, 100, ""}}},

        {"SetShowReadyGo(3, 4000)",
         readyGo,
         {{1, 0, "3"}, {1, 1000, "3"}, {1, 1, "2"}, {2, 1000, "0"}, {1, 999, "0"}, {1, 1, ""}}},
        {"SetShowReadyGo(3, 4000) SetShowReadyGo(3, 0)", readyGo, {{1, 20, ""}}},
        {"SetShowReadyGo(3, 3)", readyGo, {{1, 0, ""}}},
        {"SetShowReadyGo(-1, 500)", readyGo, {{1, 20, "0"}}},
        {"SetShowReady(3, 4000)", number<&Overlays::ready>, {{3, 1000, "1"}, {1, 1, ""}}},
        {"game:SetUpDaoShu(10000, 10) game:SetUpDaoShu(-1, 0)",
         sentence,
         {{1, 999, "10"}, {9, 1000, "1"}, {1, 1, ""}}},
        {"game:SetUpDaoShu(5, 10)", sentence, {{1, 0, ""}}},
        {"SetRenderWaitting(40036, 3, true, true)",
         waiting,
         {{1, 1000, waits(3)}, {3, 1001, waits(0)}, {1, 1001, ""}}},
        {"SetRenderWaitting('100%s', true)", waiting, {{9, 1000, "100%s"}}},

        {"game:SetRenderMission(1000) game:SetRenderMission(1001)",
         reward,
         {{127, 33, "100 100"}, {1, 33, ""}}},
        {"game:SetRenderMission(1001, false)", reward, {{1, 33, ""}}},
        {"game:SetIsRenderTaskOver(true) SetIsRenderLevelUp(true)",
         celebration,
         {{1, 2079, "6136/0"}, {1, 1, ""}}},
        {"SetIsRenderPopEffect(true, 2) SetIsRenderPassStage(true)",
         celebration,
         {{2, 1000, "6136/1"}, {3, 1000, "2804/2"}, {1, 500, ""}}},
        {"game:RenderFingerEffect(100, 100, 300, 200, 0.2)",
         finger,
         {{2, 250, "200,150"}, {3, 250, "150,125"}}},
        {"game:RenderFingerEffect(100, 300, 100, 100, 0.2)", finger, {{5, 250, "100,250"}}},
        {"game:RenderFingerEffect(100, 100, 300, 200, 0.2) game:CloseTouchMoveGuide()",
         finger,
         {{1, 20, ""}}},
        {"RenderSkillEffect(61, 0, 923, 75, 90, 90)",
         skill,
         {{1, 1750, "478,230 180"}, {1, 125, "723,175 90"}, {1, 1124, "923,75 90"}}},
    };
    // A rectangle without size, so that flights begin and end exactly at a point.
    run("function rect(x, y) return RECTF:new(x, y, x, y) end");
    // Brings in the hand clock before the first script runs; otherwise that script would take its
    // starting time from another clock than its steps.
    frames(1, 0);
    for (const auto& [script, probe, steps] : kCases) {
        // Nothing of the case before may run on into this one; the overlays are made again when
        // they are next needed.
        game().m_pOverlays.reset();
        run(script);
        for (const Step& step : steps) {
            frames(step.frames, step.length);
            // The difference of the addresses is the index of the step, counted from 0.
            EXPECT_EQ(probe(GetOverlays()), step.shown) << script << ", step " << &step - steps.data();
        }
    }
}

TEST_F(OverlaysInTown, FadesCallTheSceneInOrder)
{
    listen();
    run("BeginScreenBlack('f', 'black', 'g', '')");
    // The screen is fully black after these 85 frames, but the first callback comes only with the
    // frame that turns the fade round.
    frames(85, 20);
    EXPECT_EQ(heard(), "");
    // The turning frame and 85 steps back to 0 make 86. The second callback waits for one more
    // frame, in which the fade ends.
    frames(86, 20);
    EXPECT_EQ(heard(), "f(black)");
    frames(1, 20);
    EXPECT_EQ(heard(), "f(black)g()");
    run("BeginScreenBlack()");
    // More than the 172 frames of a whole fade, so callbacks left over from the one before would
    // be heard.
    frames(200, 20);
    EXPECT_EQ(heard(), "f(black)g()") << "each is called once";

    // The fade that a callback starts keeps its delay and its own callback.
    listen();
    run("BrightToBlack(0, 'brighten')");
    // The fade to black takes a starting frame and 85 steps. Then its callback starts the next
    // one, whose delay of 500 ms is over after 26 frames of 20 ms, still at full black.
    frames(86 + 26, 20);
    EXPECT_EQ(heard(), "f(dark)");
    // Value and callback name are joined into one text: 255, then g. The ending fade must not wipe
    // out the name that its own callback has just set.
    EXPECT_EQ(value("game.m_unScreenVal .. game.m_ScreenBlackRcall1"), "255g");
    frames(85, 20);
    EXPECT_EQ(heard(), "f(dark)g(bright)");

    // Of two at once the one to bright runs, and the other doesn't turn the next fade into its own kind.
    listen();
    run("BrightToBlack(0, 'g') BlackToBright(0, 'f')");
    frames(86, 20);
    // The name written straight into the field is called at the dark turn and g at the end, which
    // shows that a whole fade to black and back has run.
    run("game.m_ScreenBlackRcall1 = 'f' BeginScreenBlack('', '', 'g', 'x')");
    frames(172, 20);
    EXPECT_EQ(heard(), "f()f()g(x)");
}

TEST_F(OverlaysInTown, FightPowerChangesThatFollowCloselyAreOneGain)
{
    CPlayer& player = *GetMainPlayer();
    // Only the player's variable changes here and no overlay is told; the gain has to be noticed
    // while the frames run.
    const auto strengthen = [&player](int by) {
        player.SaveVarInt("PLAYER_POWER", player.GetVarInt("PLAYER_POWER") + by);
    };
    strengthen(120);
    frames(1, 600);
    EXPECT_EQ(GetOverlays().fightPower.GetGain(), 120);
    strengthen(30);
    // At exactly 500 ms the second change isn't counted yet.
    frames(1, 500);
    EXPECT_EQ(GetOverlays().fightPower.GetGain(), 120);
    // One more millisecond ends the pause, and the two changes become one gain, 120 + 30. It is
    // still there 1998 ms later and gone with the next millisecond.
    frames(1, 1);
    frames(1, 1998);
    EXPECT_EQ(GetOverlays().fightPower.GetGain(), 150);
    frames(1, 1);
    EXPECT_EQ(GetOverlays().fightPower.GetGain(), 0);
}

TEST_F(OverlaysInTown, MarksBlinkWhileTheBagIsOpen)
{
    // The first cell must hold something, or the marks below would have nothing to stand on.
    ASSERT_TRUE(GetMainPlayer()->GetGoodsInBagsByPos(0));
    const auto& marks = GetOverlays().cellMarks.m_inBag;
    const char* mark = "game:ObtainGoodsOnPackEffect('packagepage.xml', 0, 1, 2, 300)";
    // With the bag closed the mark is dropped, not kept until the bag opens.
    run(mark);
    frames(1, 100);
    EXPECT_TRUE(marks.empty());

    OpenPage<CPackagePage>();
    run(mark);
    // This cell gets no mark, so the list still holds just the one for cell 0.
    run("game:ObtainGoodsOnPackEffect('packagepage.xml', 17, 1, 2, 300)");
    frames(2, 100);
    ASSERT_EQ(marks.size(), 1u);
    EXPECT_EQ(marks[0].alpha, 30);
    frames(2, 100);
    EXPECT_EQ(marks[0].alpha, 240);
    // With the four frames above this makes 21, or 2100 ms; the mark goes in the 22nd.
    frames(17, 100);
    EXPECT_EQ(marks.size(), 1u);
    frames(1, 100);
    EXPECT_TRUE(marks.empty());
}

// Heights grow upwards on a screen of 1136x640. Above a target of 500 to 600 by 300 to 400, the
// arrow of 40x50 is centred at 550 - 20 = 530 and stands on 400, with its bubble from 450 to 510.
// With the top at 600, arrow and bubble would end at 710, so they go below. A target at the right
// edge has room above, but the centred bubble would reach 1186, so the left side is taken. If no
// side has room, the upper one is used.
TEST_F(OverlaysInTown, ArrowTakesTheFirstSideWithRoom)
{
    using enum ArrowSide;
    const POINTF bubble{200, 60};
    const struct {
        RECTF target;
        // Without a bubble only the arrow needs room: the target at the left edge that sends a
        // bubble to the right keeps a lone arrow above it.
        std::optional<POINTF> bubble;
        // A forced side is taken even when an earlier one would have room; Any leaves the choice
        // to the function.
        ArrowSide forced, side;
        POINTF arrow;
        RECTF bubbleAt;
    } kCases[] = {
        {{500, 600, 300, 400}, bubble, Any, Upper, {530, 400}, {450, 650, 450, 510}},
        {{500, 600, 500, 600}, bubble, Any, Lower, {530, 450}, {450, 650, 382, 442}},
        {{1036, 1136, 300, 400}, bubble, Any, Left, {986, 330}, {770, 978, 324, 376}},
        {{0, 100, 300, 400}, bubble, Any, Right, {100, 325}, {140, 356, 328, 372}},
        {{0, 1136, 0, 640}, bubble, Any, Upper, {548, 640}, {460, 676, 690, 734}},
        {{500, 600, 300, 400}, bubble, Left, Left, {460, 325}, {244, 452, 324, 376}},
        {{500, 600, 300, 400}, bubble, Right, Right, {600, 325}, {640, 848, 324, 376}},
        {{0, 100, 300, 400}, {}, Any, Upper, {30, 400}, {}},
        {{0, 100, 500, 583}, {}, Any, Lower, {30, 450}, {}},
    };
    for (const auto& expected : kCases) {
        SCOPED_TRACE(&expected - kCases);
        const GuideArrowPlace place =
            PlaceGuideArrow(expected.target, {40, 50}, expected.bubble, expected.forced);
        EXPECT_EQ(place.side, expected.side);
        EXPECT_EQ(std::pair(place.arrow.x, place.arrow.y), std::pair(expected.arrow.x, expected.arrow.y));
        // The bubble's place counts only when a bubble was asked for.
        EXPECT_TRUE(!expected.bubble || place.bubble == expected.bubbleAt);
    }
}

// The pictures are in build/tracks/overlays.
TEST_F(OverlaysInTown, AreDrawnOverTheGameAndGoWithTheRole)
{
    const auto shot = [this](int wait, const char* name) {
        play(formatText("wait %d\nshot build/tracks/overlays/%s.png", wait, name));
    };
    // Everything checked after the first picture is set off by what the server changes, not by a
    // script that calls an overlay.
    play(
        "server give exp 300000\nserver give plum_wine 3\nserver give moonlight 1\nserver set PLAYER_POWER "
        "19999");
    shot(700, "level");
    EXPECT_EQ(celebration(GetOverlays()), "6136/0");
    EXPECT_NE(changes(GetOverlays()), "");
    EXPECT_NE(drop(GetOverlays()), "");
    EXPECT_GT(GetOverlays().fightPower.GetGain(), 0);
    shot(1700, "flight");
    // Lets what is still running pass, so that the next pictures show only their own overlays.
    play("wait 3000");

    run("game:SetIsRenderTaskOver(true) game:SkillUpAndLearn(11, 7) game:SetUpDaoShu(1000, 2)");
    shot(600, "task");
    play("wait 2000");
    run("game:SetRenderMission(1) SetShowReadyGo(2, 3000) SetRenderWaitting(40036, 1, true, true)");
    shot(1000, "ready");
    run("AddTip('Tip', 0xFFE5FF69, 0xFF6AF306, 2) BgeinScreenChangeRed()");
    shot(200, "tip");
    shot(1450, "go");
    play("wait 2000");
    ShowTitleStamp(63, 1);
    run("StopScreenChangeRed() game:RenderFingerEffect(100, 100, 300, 200, 0.2, 2, 12) "
        "SpecialSceneIconNotify(79, 72, 53, 1, 1, 0.1)"
        "FullScreenPlayerIcon(10, 1, 0.4, 440, 68, 200, 700, 900)"
        "FullScreenPlayPlistFile('particles_effect/huoxing.plist', 1, 0.8, 0.2)"
        "local r = RECTF:new(1000, 500, 1100, 600) Rect2RectTeXiao(r, r)");
    shot(400, "title");
    play("wait 2000");
    run("game:CloseTouchMoveGuide() RenderSkillEffect(61, 3, 1000, 40, 90, 90)");
    shot(500, "skill");
    play("wait 3000");
    // The bag has to be open before its cell can be marked.
    OpenPage<CPackagePage>();
    run("game:ObtainGoodsOnPackEffect('packagepage.xml', 0, 1, 4, 300) game:RenderGoodsAndPinzhiBg('dew', "
        "nil)");
    run("game:MsgBox('Box', 0) game:ShowArrowInPage('msgbox', 1001, 'Press here')"
        "game:OpenTouchButtonEffect('msgbox', 1001, 16, 150, 52)"
        "PlayEffectOnPageControl('msgbox', 'particles_effect/feixing.plist', 4000)");
    shot(500, "pointers");
    // An arrow that points into a page counts as a guide still going on.
    EXPECT_EQ(value("game:GetIsGuideOver()"), "false");

    run("BlackToBright(9000) AddTip('Tip', 0)");
    // The delay of nine seconds holds the screen at full black, so its middle must be black; the
    // mask leaves out the top byte.
    EXPECT_EQ(pixel(568, 320) & 0xFFFFFF, 0u);
    // Leaves the game while the fade and the tip still have time to run, so they can only vanish
    // by being cleared.
    game().SetGameState(E_VERSIONUPDATE);
    play("wait 100");
    EXPECT_EQ(fade(GetOverlays()) + tip(GetOverlays()), "");
    EXPECT_FALSE(GetOverlays().pageArrow);
}

}  // namespace
