/*
 * Runs CDialogBase with a live Lua script and checks both directions: the dialog calls global
 * functions that carry its class name, and scripts call the dialog's methods with right and wrong
 * arguments. The fixture brings up graphics, language, the manager and the script in that order.
 * Tests define their Lua functions, get a dialog from open() and touch it with tap(). The manager
 * and the script belong to singletons, so the destructor clears both for the next test.
 */
#include "Classes/data/client_defaults.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/screens/dialog_base.h"
#include "Classes/session/game_manager.h"
#include "ga/graphics/graphics.h"
#include "ga/language/language.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"

namespace {

class DialogBaseTest : public GlTest {
protected:
    DialogBaseTest() : GlTest(1136, 640)
    {
        platform::files::setPackagedResources(sourcePath("sample/"));
        PublicDefineConfig::getInstance()->ResourceUpdate = 0;  // there is no file list
        ga::graphics::Init("EngineConfig/engine_config.xml");
        ga::language::Init(false);
        EXPECT_TRUE(ui_->Create("EngineConfig/engine_config.xml"));
        RestartScript(script_, tolua_LuaInterface_open, "interface/CommonPage.lua");
    }
    ~DialogBaseTest() override
    {
        // The dialogs go before the script, because a dialog that goes away calls its script once
        // more.
        ui_->Destroy();
        script_.reset();
        ga::graphics::Destroy();
    }

    // The manager takes ownership, so the returned pointer is good only until the dialog is
    // removed.
    CDialogBase* open(std::unique_ptr<CDialogBase> made)
    {
        auto* dialog = static_cast<CDialogBase*>(ui_->AddDialog(std::move(made)));
        EXPECT_TRUE(dialog->Create("galleryprompt.xml"));
        dialog->Open();
        return dialog;
    }
    // Touches the middle of the rectangle, then handles input once and renders once; a test that
    // lists events sees both.
    void tap(const RECTF& rect)
    {
        const platform::Point middle = {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
        const platform::Touch touch = {.id = 0, .start = middle, .previous = middle, .current = middle};
        ui_->TouchBegan(touch);
        ui_->TouchEnded(touch);
        ui_->HandleInput();
        ui_->Render();
    }

    ga::ui::Manager* ui_ = ga::ui::Manager::GetInstance();
    // A reference to the slot in GameManager, so resetting it here empties the shared one.
    std::unique_ptr<CToLuaScript>& script_ = GameManager::GetInstance()->m_pCommonPageScript;
};

TEST_F(DialogBaseTest, DrawsAndClosesAsItsScriptSays)
{
    script_->ExecuteString(R"(
        function Render_CDialogBase(dialog) dialog:ParentRender() end
        function HandleInput_CDialogBase(dialog)
            if tolua.cast(dialog:GetControl(4), "ga::ui::Button"):TestClick() then dialog:EndPopup() end
        end
    )");
    CDialogBase* dialog = open(std::make_unique<CDialogBase>());
    const RECTF rect = dialog->GetRect();
    const int x = static_cast<int>(rect.left + rect.right) / 2,
              y = static_cast<int>(rect.top + rect.bottom) / 2;
    // Nothing is drawn yet. The change after Render() shows that ParentRender, called from Lua,
    // has drawn the dialog.
    EXPECT_EQ(pixel(x, y), 0xFF000000);
    ui_->Render();
    EXPECT_NE(pixel(x, y), 0xFF000000);

    tap(dialog->GetControl(3)->GetRect());
    EXPECT_TRUE(dialog->IsVisible());
    tap(dialog->GetControl(4)->GetRect());
    EXPECT_FALSE(dialog->IsVisible());
}

TEST_F(DialogBaseTest, CallsTheScriptForAllItDoes)
{
    // Makes four functions such as Start_CBoard. Each adds its name only if its argument has a
    // ParentRender; otherwise joining the text fails and the event is missing from the list.
    script_->ExecuteString(R"(
        events = ""
        for _, event in ipairs{"Start", "Render", "HandleInput", "Destroy"} do
            _G[event .. "_CBoard"] = function(board) events = events .. (board.ParentRender and event) .. " " end
        end
        function getEvents() return events end
    )");
    struct Board : CDialogBase {
        // The string given here, not the C++ type, ends the names of the Lua functions.
        Board() : CDialogBase("CBoard") {}
    };
    CDialogBase* board = open(std::make_unique<Board>());
    ui_->Render();
    tap(board->GetRect());
    ui_->RemoveDialog(board);
    ui_->Render();
    // The second Render comes from tap(). None follows the removal, although the manager renders
    // once more.
    EXPECT_EQ(script_->call<std::string>("getEvents"), "Start Render HandleInput Render Destroy ");
}

TEST_F(DialogBaseTest, RefusesWrongArgumentsFromScripts)
{
    CDialogBase* dialog = open(std::make_unique<CDialogBase>());
    script_->SetVar("dialog", dialog);
    // Drops the success flag of pcall and keeps what follows it, so a result and an error message
    // both come back as text.
    script_->ExecuteString(R"(
        function try(text) return select(2, pcall(assert(loadstring("return " .. text)))) end
    )");
    const auto attempt = [this](const char* text) { return script_->call<std::string>("try", text); };
    EXPECT_EQ(attempt("dialog:GetControl(3):GetID()"), "3");
    EXPECT_EQ(attempt("dialog:GetControl('4'):GetID()"), "4");
    EXPECT_EQ(attempt("tostring(dialog:GetControl(1000))"), "nil");
    // Counts the returned values: Center gives back none at all, not a nil.
    EXPECT_EQ(attempt("select('#', dialog:Center(true))"), "0");
    const struct {
        // The dialog itself is argument 1, so the first one in the brackets is reported as #2.
        const char *text, *error;
    } cases[] = {
        {"dialog:GetControl({})", "error in function 'GetControl'.\n     argument #2 is 'table'; 'number'"},
        {"dialog:GetControl()", "argument #2 is '[no object]'; 'number' expected"},
        {"dialog:GetControl(1, 2)", "argument #3 is 'number'; '[no object]' expected"},
        {"dialog.GetControl(nil, 1)", "invalid 'self' in function 'GetControl'"},
        {"dialog.GetControl(dialog:GetControl(3), 1)", "'; 'ga::ui::Dialog' expected"}};
    for (const auto& [text, error] : cases)
        EXPECT_THAT(attempt(text), testing::HasSubstr(error));
}

}  // namespace
