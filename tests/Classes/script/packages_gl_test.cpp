/*
 * Plays a login and then drives the game's two shared scripts, the public one and the one for
 * pages, with short lines of Lua whose results come back as text. The tests check what each script
 * can see, its traffic with the server, a dialog built wholly by script, rows that only forward to
 * a screen, odd or hostile arguments, and callbacks of message boxes. Globals set by one line stay
 * for the next ones in the same script, so the order of lines matters. The Ledger screen and its
 * GetPage specialization stand in for a real page.
 */
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/dialog_base.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "ga/ui/manager.h"
#include "platform/settings.h"
#include "tests/support/archives.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;

namespace {

// A screen that the server fills.
struct Ledger : ga::ui::Dialog {
    void InitData(const Json& data) { gold = data["gold"].number(); }

    int gold = 0;
};

// Borrowed: the manager owns the screen. While this is null, GetPage reports that there is no such
// screen.
Ledger* s_ledger = nullptr;

}  // namespace

// Must stand outside the unnamed namespace, as a specialization belongs to the namespace of its
// template, and ahead of the rows that use it.
template <>
Ledger* GetPage<Ledger>()
{
    return s_ledger;
}

namespace {

// After the login, with the shared scripts running.
class Scripts : public PlayedTrack {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(playFile("login.track"));
        // Runs after the login track; the tests use the scripts that exist once this and the
        // change of state are done.
        game().initResource();
        game().SetGameState(E_GAMESERVERLIST);
    }

    static GameManager& game() { return *GameManager::GetInstance(); }

    // The line's results, or its error.
    static std::string run(CToLuaScript& script, const std::string& line)
    {
        // Defines the helper on every call, because initResource replaces the scripts and a helper
        // loaded once would be gone. The first result of pcall is dropped, so results and error
        // take the same way back, and select("#") counts nils too, so they appear as "nil".
        script.ExecuteString(R"(
            local function joined(_, ...)
                local texts = {}
                for i = 1, select("#", ...) do texts[i] = tostring((select(i, ...))) end
                return table.concat(texts, " ")
            end
            function run(line) return joined(pcall(assert(loadstring(line, "=")))) end)");
        return script.call<std::string>("run", line);
    }
    static std::string inPublic(const std::string& line) { return run(*game().m_pPublicScript, line); }
    static std::string inPages(const std::string& line) { return run(*game().m_pCommonPageScript, line); }
};

TEST_F(Scripts, TalkToTheServerByName)
{
    std::string heard;
    // Stores what the script sent and also sends it back as the answer.
    server().setFunction("ring", [&](host::GameLink&, const std::string& text) { return heard = text; });
    server().setFunction("ask_zone", [](host::GameLink&, const std::string&) { return "77"; });
    // The third argument of rcall_NoBlock names the function that gets the answer: one of the
    // script, one that is bound, and one of Lua's own library, which must not be run. The last
    // call passes a name of 40 letters, longer than its field.
    inPublic(R"(
        function note(text) answer = text end
        function greet()
            playernotify("ring", GetUiSoundTable():cell(1, "FILE"))
            rcall_NoBlock("echo", '{"lamp":1}', "note")
            rcall_NoBlock("ask_zone", "", "StoreSerZoneId")
            rcall_NoBlock("echo", "stop", "collectgarbage")
            RequestPlayerInfoByIdAndType(9, string.rep("n", 40), 2)
        end)");
    game().m_pPublicScript->call("greet");
    play("wait 300");

    const auto requests = server().requests();
    EXPECT_EQ(heard, "sounds/ui/open.wav");
    // The text came back unchanged and was handed to note.
    EXPECT_EQ(inPublic("return answer"), R"({"lamp":1})");
    EXPECT_EQ(platform::settings::getInt("lastzoneid"), 77);
    // Had the answer "stop" reached collectgarbage, the collector would be off and 100,000 tables
    // would push the count, in kilobytes, well past 2000.
    EXPECT_EQ(inPublic("for i = 1, 1e5 do local t = {} end return collectgarbage('count') < 2000"), "true");

    // Looks for the request by its second byte, the number of the message.
    const auto search = std::ranges::find(requests, 101, [](const auto& request) { return request[1]; });
    ASSERT_NE(search, requests.end());
    const RecordReader record(*search);
    EXPECT_EQ(record.as<int32_t>(21), 9);
    EXPECT_EQ(record.as<int32_t>(25), 2);
    // Of the 40 letters 31 arrive, so the name is cut to fit and not written over what follows.
    EXPECT_EQ(record.text(33), std::string(31, 'n'));
}

TEST_F(Scripts, SeeWhatTheirPackageHas)
{
    // Lines that hold in both scripts. Many probe an edge: a point on the border of a rectangle is
    // inside, rectangles that merely touch intersect, and indexes such as -1 or names such as
    // 'none' give 0, nil or an empty text instead of an error. For the times, 360000 seconds are
    // 100 hours, and 3725 are 1:02:05, shown as 02:05 when the hours are left out.
    const std::pair<const char*, const char*> ofAll[] = {
        {"return MAX_PATH, ga.input.TET_TOUCHES_UNKNOWEN, EGP_EXTRA_VALUE_BUF4, TYPE_KNOWEN",
         "256 10 424 256"},
        {"local r = RECTF(1, 2, 3, 4) return r.left, r.top, r.right, r.bottom", "1 2 3 4"},
        {"return PtInRectF(RECTF(1, 2, 3, 4), POINTF(3, 2)), tolua.type(POINTF(0, 0))", "true POINTF"},
        {"return CheckRectIntersection(RECTF(0, 0, 1, 1), RECTF(1, 0, 2, 1))", "true"},
        {"return ga.input.tagTouchesEvent().eTouchEventType, tagPlayerBaseProperty().m_baoji", "10 1"},
        {"return celldb('uisound'):cell('001', 'FILE'), GetUiSoundTable():celln(1, 0)",
         "sounds/ui/open.wav nil"},
        {"return GetUiSoundTable():cellindex('ID', 2), zConfigTable():rowcount(), celldb('none')", "2 0 nil"},
        {"return QueryPropertyValue('uisound', 1, 'ID'), QueryPropertyValue('none', nil, nil)", "1 "},
        {"return GetPlayerBaseProperty(0) == GetPlayerBaseProperty(100), GetSkillUpgrageProperty(351, 1)",
         "true nil"},
        {"return GetFloorSatgeSize(2), GetFloorSatgeType(2, 2), GetFloorSatgeValue(2, 2)", "2 3 8000"},
        {"return GetFloorSatgeMonsterObjectID(2, 2, 1), GetFloorSatgeMonsterObjectID(2, 2, -1)", "1005 0"},
        {"return GetHuntSceneCellSize(-1), GetRoadCellIndex(-1, 0, 0), GetFightBeginScene(-1)", "2 0 1000"},
        {"return SetTimetoStr(360000, 'old'), SetTimetoStr(3725, '', false)", "100:00:00 02:05"},
        {"return GA_rand(5, 3), GA_ABSF(-2), GetVersionID(), GetDownFilePercent('none')", "5 2 2 0"},
        {"setStringForKey('lamp', 'lit') return getStringForKey('lamp'), getIntegerForKey('none')", "lit 0"},
        {"return CheckUIPageVisible('msgboxpage.xml'), GetPageControlRectf('msgboxpage.xml', 1002).right > 0",
         "false true"},
        {"return GetPageControlRectf('boxpage.xml', 1002).right", "0"},
    };
    for (const auto& [line, results] : ofAll) {
        EXPECT_EQ(inPublic(line), results) << line;
        EXPECT_EQ(inPages(line), results) << line;
    }
    // The classes and constants for screens are missing from the public script; their names are
    // simply nil there.
    EXPECT_EQ(inPublic("return ga.ui, ga.graphics, GameManager, CInterface, HWS_VISIBLE"),
              "nil nil nil nil nil");

    // These globals serve the lines below, which all run in the same script.
    inPages("game = GameManager:GetInstance() pages = game:GetInterface() ui = ga.ui.Manager:GetInstance()");
    // The popup lines form one sequence: the message box opens, a second popup begins and is
    // hidden, ending that one leaves the box visible, and the next line ends the box too.
    // GetCurViewPos gives a reference, so the 7 is still there on the next call. The character 65
    // is 'A', and a count of 1e9 must measure no more than that one character.
    const std::pair<const char*, const char*> ofScreens[] = {
        {"return HWS_TILE, ga.ui.CONTROL_TEXTEX, CONTROL_BUTTON", "524288 12 nil"},
        {"return tolua.type(pages:GetMsgBoxPage()), pages:GetWaittingPage():IsVisible()",
         "CMsgBoxPage false"},
        {"return tolua.type(pages:GetMiningRewardPage())", "CMiningRewardPage"},  // without a layout
        {"game:MsgBox('lamp', EMSG_OK) return ui:GetPopUpDialog() == pages:GetMsgBoxPage()", "true"},
        {"map = pages:GetMapAwardPage() map:BeginPopup() map:ShowWindow(false) EndPopup(map) "
         "return pages:GetMsgBoxPage():IsVisible()",
         "true"},
        {"EndPopup(pages:GetMsgBoxPage()) return pages:GetMsgBoxPage():IsVisible()", "false"},
        {"return game:CheckStrFiltrater('lamp', '')", "true lamp"},
        {"return game:GetIconSize(1, 1, 499, 0)", "false 0 0"},
        {"return game:ChangeNum2Simple(1234567, '', true), game:baseData(256 + 43)", "1,234,567 true"},
        {"game:GetCurViewPos().x = 7 return game:GetCurViewPos().x", "7"},
        {"return ui:GetTypeFont(8), ui:GetImageSet(500), ga.ui.Manager.tagSequecenAnim().dwTimes",
         "nil nil 0"},
        {"local font = ui:GetTypeFont(0) return font:GetWidthFromU16Array(65, 1e9) == "
         "font:GetWidthFromString('A')",
         "true"},
    };
    for (const auto& [line, results] : ofScreens)
        EXPECT_EQ(inPages(line), results) << line;
}

TEST_F(Scripts, MakeADialogOfTheirOwn)
{
    // The dialog calls script functions by a fixed prefix and its class name: Start_ builds the
    // controls, Render_ draws, HandleInput_ reacts. The bare button is made by the script and then
    // handed to the dialog, after which the variable is cleared and a collection forced, to show
    // that the dialog now owns it.
    inPages(R"(
        local ui = ga.ui.Manager:GetInstance()
        function Start_CDialogBase(dialog)
            dialog:GetControl(5):ShowWindow(false)
            add = dialog:AddControl("Button", "10", "372,360,110,44", "ButtonNormal", "0")
            add:SetWindowText("Add")
            list = dialog:AddControl("ListBox", "11", "600,300,164,104", "ListBoxNormal", "0", "", "", "0xffffffff")
            box = dialog:AddControl("EditBox", "12", "372,306,110,40", "EditBoxNormal", "0", "", "", "0xffffffff")
            box:SetNumberOnly(true)
            local bare = ga.ui.Button()
            bare:SetID(13)
            dialog:AddControl(bare)
            bare = nil
            collectgarbage()
            kept = dialog
        end
        function Render_CDialogBase(dialog)
            dialog:ParentRender()
            ga.graphics.RenderSolidQuad(RECTF(490, 310, 590, 340), 0xFF00FF00)
            ui:DrawIconBegin(1)
            ui:DrawIcon(510.9, 350, 56, 56, 0xFFFFFFFF, 181)
            ui:DrawIconEnd()
            local font = ui:GetTypeFont(0)
            font:BeginRenderText()
            font:RenderText(RECTF(490, 310, 590, 340), list:GetItemCount() .. " lamps", 0xFF000000)
            font:EndRenderText()
        end
        function HandleInput_CDialogBase(dialog)
            if tolua.cast(dialog:GetControl(10), "ga::ui::Button"):TestClick() then
                list:InsertItem("lamp " .. box:GetEditTextByInt(), box:GetEditTextByInt())
            end
        end)");
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    ui.HideAll();
    ga::ui::Dialog* dialog = ui.AddDialog(std::make_unique<CDialogBase>());
    ASSERT_TRUE(dialog->Create("galleryprompt.xml"));
    dialog->Open();

    // The first press comes while the box is empty and adds "lamp 0". Then the box is selected, 42
    // typed, and the second press adds "lamp 42".
    play(
        "press galleryprompt.xml 10\npress galleryprompt.xml 12\ntype 42\npress galleryprompt.xml 10\n"
        "shot build/tracks/scripts/dialog.png");
    // Rows count from 0, so the index 2 is past the end and gives an empty text.
    EXPECT_EQ(
        inPages("return list:GetItemCount(), list:GetItemText(0), list:GetItemData(1), list:GetItemText(2)"),
        "2 lamp 0 42 ");
    // The button survived the collection in Start_, and it comes back with its own class, not just
    // as a control.
    EXPECT_EQ(inPages("return tolua.type(kept:GetControl(13))"), "ga::ui::Button");
    // A point near the corner of the solid quad, which begins at 490, 310.
    EXPECT_EQ(pixel(492, 312), 0xFF00FF00);
    // The middle of the icon: it starts at 510, 350 and is 56 wide and high, so 28 is added to
    // each.
    const uint32_t icon = pixel(538, 378);
    // Replaces the drawing function by one that draws no icon; the same pixel must then change,
    // which proves that the icon had been drawn.
    inPages("function Render_CDialogBase(dialog) dialog:ParentRender() end");
    EXPECT_NE(pixel(538, 378), icon);

    inPages("rect = add:GetRect()");
    // Ends the dialog while the script still holds it, a button in it and that button's rectangle.
    // All three handles must turn invalid, the rectangle too, although it is just a part of the
    // button.
    ui.RemoveDialog(dialog);
    play("wait 100");
    for (const char* line : {"add:TestClick()", "kept:GetControl(10)", "return rect.left"})
        EXPECT_THAT(inPages(line), HasSubstr("invalid 'self'")) << line;
}

// Each row is made from a template alone: open a page, close it, call a method on it, or fill it
// from JSON and then open it.
constexpr lua::Row kForwards[] = {
    {"OpenBox", lua::openPage<CMsgBoxPage>},
    {"CloseBox", lua::closePage<CMsgBoxPage>},
    {"GetMessageNumber", lua::onPage<&CMsgBoxPage::GetMessageNumber>},
    {"InitLedger", lua::fillAndOpen<Ledger>},
};

int openForwards(lua_State* L)
{
    static lua::Package package;
    // The comma operator gives the static a value to hold, so the rows are added once however many
    // scripts open the package.
    [[maybe_unused]] static const bool isBuilt = (package.addGlobals(kForwards), true);
    package.open(L);
    return 1;
}

TEST_F(Scripts, ReachScreensByRowsThatOnlyForward)
{
    // A script with nothing but the forwarding rows. It acts on the same screens as the page
    // script, so one can open the box and the other close it.
    CToLuaScript script(openForwards);
    const CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    inPages("GameManager:GetInstance():MsgBox('lamp', EMSG_OK)");
    EXPECT_TRUE(box.IsVisible());
    EXPECT_EQ(run(script, "return GetMessageNumber()"), std::to_string(box.GetMessageNumber()));
    run(script, "CloseBox()");
    EXPECT_FALSE(box.IsVisible());
    run(script, "OpenBox()");
    EXPECT_TRUE(box.IsVisible());

    // No ledger exists yet, so the row does nothing and the line carries on to its return.
    EXPECT_EQ(run(script, "InitLedger('{}') return 'no screen'"), "no screen");
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    // The manager takes ownership; s_ledger just makes the screen known to GetPage.
    s_ledger = static_cast<Ledger*>(ui.AddDialog(std::make_unique<Ledger>()));
    ASSERT_TRUE(s_ledger->Create("galleryprompt.xml"));
    s_ledger->ShowWindow(false);
    // Broken JSON and nil must neither fill the screen nor show it.
    run(script, "InitLedger('{') InitLedger(nil)");
    EXPECT_FALSE(s_ledger->IsVisible());
    script.call("InitLedger", R"({"gold":7})");
    EXPECT_TRUE(s_ledger->IsVisible());
    EXPECT_EQ(s_ledger->gold, 7);
    // The manager keeps the dialog, so the borrowed pointer is cleared before it can outlive it.
    s_ledger = nullptr;

    // What lies in a screen ends with it, also when its class has no rows.
    inPages("rect = GameManager:GetInstance():GetInterface():GetMsgBoxPage():GetRect()");
    // Ends the handles without destroying the screen, so the failure below comes from the
    // forgetting itself and not from freed memory.
    lua::forget(&box);
    EXPECT_THAT(inPages("return rect.left"), HasSubstr("invalid 'self'"));
}

TEST_F(Scripts, HarmNobodyWhateverTheyTry)
{
    writeZip(folder_.path() + "lamp.zip", {{"lamp.txt", "lit"}});
    game().m_pCommonPageScript->SetVar("archive", folder_.path() + "lamp.zip");
    // The names are kept for all lines below. Calling ga.ui.Manager() is expected to give the one
    // manager, as a later line checks for GameManager.
    inPages(
        "game = GameManager:GetInstance() box = game:GetInterface():GetMsgBoxPage() ui = ga.ui.Manager()");
    // The outcome need only be part of the result, so errors are matched without their position.
    // The first lines must fail with the given error: loading native libraries, binary chunks,
    // casts between unrelated types, missing objects, paths that leave the writable folder. The
    // rest must do no harm: controls and tables owned by the game outlive delete and the
    // collector, and counts such as 1e6 are not taken at their word when less data is given.
    const std::pair<const char*, const char*> cases[] = {
        {"package.loadlib('libc.so.6', 'abort')()", "attempt to call field 'loadlib'"},
        {"package.cpath = '/usr/lib/*/?.so.6' require 'libc'", "module 'libc' not found"},
        {"assert(loadstring(string.dump(function() end)))", "binary chunks are refused"},
        {"local code = string.dump(function() end) assert(load(function() local c = code code = nil return c "
         "end))",
         "binary chunks are refused"},
        {"tolua.cast(kmVec2(0, 0), 'tagPlayerBaseProperty').m_HardStraight = 1",
         "attempt to index a nil value"},
        {"game:SendMsgToServer(kmVec2(0, 0), 60000)", "error in function 'SendMsgToServer'"},
        {"game:decodeData('')", "error in function 'decodeData'"},
        {"getmetatable(box).__gc(box)", "attempt to call"},
        {"setmetatable(box, {})", "table expected"},
        {"ga.ui.Dialog.GetControl(box:GetControl(1002), 1)", "error in function 'GetControl'"},
        {"local b = ga.ui.Button:new() b:delete() b:TestClick()", "invalid 'self'"},
        {"ui:DrawSequenceAnim(0, 0, nil)", "error in function 'DrawSequenceAnim'"},
        {"ga.graphics.RenderSolidQuad(nil, 0)", "error in function 'RenderSolidQuad'"},
        {"assert(UnCompressZip(archive, GetWriteAblePath() .. '../out/'), 'refused')", "refused"},
        {"assert(UnCompressZip(archive, '/tmp/'), 'refused')", "refused"},
        // These do nothing, or no more than they may.
        {"return UnCompressZip(archive, GetWriteAblePath()), UnCompressZip(archive, GetWriteAblePath() .. "
         "'a/')",
         "true true"},
        {"tolua.takeownership(box:GetControl(1002)) collectgarbage() return box:GetControl(1002):GetID()",
         "1002"},
        {"local b = box:GetControl(1002) b:delete() box:AddControl(b) box:AddControl(nil) return b:GetID()",
         "1002"},
        {"GetUiSoundTable():delete() return GetUiSoundTable():cell(1, 'ID')", "1"},
        {"ui:delete() game:delete() game:onExit() game:visit() return GameManager() == game", "true"},
        {"ga.graphics.RenderPointArray(kmVec3(0, 0, 0), 1e6, 0, 1) ga.graphics.RenderLineArray(kmVec3(0, 0, "
         "0), 9, 0) return 'drawn'",
         "drawn"},
        {"game:SaveVoiceRecord('a', 'ab', 1e6, '') return 'saved'", "saved"},
        {"function again() turns = (turns or 0) + 1 g_wait(0, 'again') end again() return turns", "1"},
    };
    for (const auto& [line, outcome] : cases)
        EXPECT_THAT(inPages(line), HasSubstr(outcome)) << line;
    play("wait 100");
    // The function asks to be called again after a wait of 0. The count shows that it does run
    // again, yet fewer than ten times, so such a wait cannot hold up the game in an endless loop.
    EXPECT_EQ(inPages("return turns > 1 and turns < 10"), "true");

    // The script that asks for the reload must be able to finish its line, so turns is still
    // there; after the wait a new script has taken its place and knows nothing of it.
    EXPECT_EQ(inPages("game:initResource() return turns ~= nil"), "true");
    play("wait 100");
    EXPECT_EQ(inPages("return turns"), "nil");
}

TEST_F(Scripts, HearOnlyTheirOwnMessage)
{
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    // Shows a box with a callback by name: buy is to run when yes is pressed.
    const auto ask = [] {
        inPages("function buy() bought = true end g_waitmsgboxtouchback('Buy?', -1, 'buy', '', 'pass', '')");
    };
    const char* const yes = "press msgboxpage.xml 1002\nwait 100";
    // The box that asked is taken over by another message, once while it is still open and once
    // after it was closed.
    for (const bool isClosed : {false, true}) {
        ask();
        if (isClosed)
            box.Close();
        // Has the same yes button but no callbacks, so pressing it must not run the function left
        // from the earlier question.
        box.Open("Leave?", EMSG_YESNO, nullptr, nullptr);
        play(yes);
        EXPECT_EQ(inPages("return bought"), "nil");
    }
    // Asked again and answered directly, the callback does run, which shows that the nil above was
    // not due to a press that missed.
    ask();
    play(yes);
    EXPECT_EQ(inPages("return bought"), "true");
}

}  // namespace
