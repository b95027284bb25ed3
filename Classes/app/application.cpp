/*
 * Turns the platform's calls into work for the game. Launch settles which files count, then starts
 * graphics and the first page; after that each frame goes through GameManager, with the pad and
 * the statistics drawn over it. Keys are offered in turn to the pad, the makers' tools and the UI,
 * while touches go to GameManager's input. The exit takes things down in a fixed order, starting
 * with the downloads. The last methods answer questions about what is on the screen and whether
 * anything is being fetched.
 */
#include "Classes/app/application.h"

#include "Classes/app/maker_keys.h"
#include "Classes/data/client_defaults.h"
#include "Classes/kit/page_art.h"
#include "Classes/kit/taps.h"
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/login/download.h"
#include "Classes/session/voice/voice.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/http/http.h"
#include "ga/input/input.h"
#include "ga/language/language.h"
#include "ga/model/manager.h"
#include "ga/resource/resource.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "platform/shell.h"
#include "platform/sound.h"

namespace files = platform::files;
namespace settings = platform::settings;
using versionupdate::CVersionUpdatePage;

namespace {

constexpr const char* kConfiguration = "EngineConfig/engine_config.xml";
constexpr double kFrameSeconds = 1.0 / 30;

constexpr int kStatisticsKey = 0x79;  // F10

// What the keyboard's keys do on the pad; -1 for the others.
int padKey(int code)
{
    constexpr struct {
        int code;
        int padKey;
    } kKeys[] = {
        {'W', joypad::kUp},          {'S', joypad::kDown},       {'A', joypad::kLeft},
        {'D', joypad::kRight},       {'Y', joypad::kCursorMode}, {'H', joypad::kSkill1},
        {'J', joypad::kSkill1 + 1},  {'K', joypad::kSkill1 + 2}, {'L', joypad::kSkill1 + 3},
        {0xBA, joypad::kSkill1 + 4}, {' ', joypad::kSkill1 + 5},
    };
    // Six keypad codes in a row give the same six skills as the table: 0x62 becomes kSkill1 + 2,
    // as K does.
    constexpr int kKeypad0 = 0x60;
    if (code >= kKeypad0 && code <= kKeypad0 + 5)
        return joypad::kSkill1 + code - kKeypad0;
    const auto* key = std::ranges::find(kKeys, code, [](auto& key) { return key.code; });
    return key == std::end(kKeys) ? -1 : key->padKey;
}

// What an older version of the app had downloaded would hide the files of this one.
void dropOldDownloads(const std::string& folder)
{
    // The packaged settings must be loaded by now, or this is just the built-in number. A stored 0
    // counts as no version at all, so the folder is cleared then too. With 3 stored and 4 packaged
    // the folder is cleared and 4 is stored; the next launch finds 4 twice and leaves the
    // downloads alone.
    const int version = PublicDefineConfig::getInstance()->ClientVersion;
    const int lastVersion = settings::getInt("ClientVersion");
    if (lastVersion != 0 && lastVersion == version)
        return;
    platform::shell().call(platform::kClearFolder, folder);
    settings::setInt("ClientVersion", version);
    settings::setBool("IsPlayVideo", true);
}

// Downloaded files win over packaged ones.
void findDownloadsFirst(const std::string& folder)
{
    files::makeFolders(folder);
    std::vector<std::string> folders = files::searchPaths();
    // The old paths stay behind the new one, so a file that wasn't downloaded is still found in
    // the package. A second call would list the folder twice.
    folders.insert(folders.begin(), folder);
    files::setSearchPaths(folders);
}

const ga::ui::Dialog* findOpenScreen(std::string_view layout)
{
    // The first match in the manager's list wins; a hidden dialog with the same layout is passed
    // over.
    for (const ga::ui::Dialog* dialog : ga::ui::Manager::GetInstance()->GetDialogList()) {
        if (dialog->IsVisible() && ga::resource::SpliteName(dialog->GetTemplateName()) == layout)
            return dialog;
    }
    return nullptr;
}

}  // namespace

bool CGameApplication::launch()
{
    ga::console::EnableConsole(true);
    ga::console::OutputEx(10, "Console Init\n");

    ga::console::OutputEx(10, "resource Init\n");
    // Must come before the search paths change, or a downloaded client.xml could be taken for the
    // packaged one. The version it reads also decides whether the downloads are dropped.
    PublicDefineConfig::getInstance()->loadPackaged();
    const std::string downloads = files::downloadFolder();
    dropOldDownloads(downloads);
    findDownloadsFirst(downloads);

    ga::console::OutputEx(10, "graphics Init\n");
    ga::graphics::Init(kConfiguration);
    FitDesignToWindow();
    platform::setFrameInterval(kFrameSeconds);
    GameManager::GetInstance();
    CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_INTRO);
    return true;
}

void CGameApplication::exit()
{
    // No answer may reach what is gone.
    ga::http::GaHttpClient::destroyInstance();
    CDownLoadFile::destroyInstance();

    // The world is left while the UI, the models and the graphics still exist. Graphics go after
    // all of these.
    GameManager::GetInstance()->leaveWorld();
    CVersionUpdatePage::Destroy();
    ga::ui::Manager::GetInstance()->Destroy();
    ga::model::Manager::GetInstance()->Destroy();
    GameManager::DestroyManager();
    ga::language::Destroy();
    ga::graphics::Destroy();
    platform::sound().end();
}

void CGameApplication::frame()
{
    // While the version update page is up this returns early, but the pad and the statistics are
    // still drawn.
    GameManager::GetInstance()->visit();
    joypad::Render();
    m_statistics.Render();
}

void CGameApplication::pause()
{
    // A recording is given up, not paused: resume doesn't start it again.
    VoiceRecorder::CancelAny();
    platform::sound().pauseMusic();
    platform::sound().stopAllEffects();
}

void CGameApplication::resume()
{
    platform::sound().resumeMusic();
    platform::sound().resumeAllEffects();
}

void CGameApplication::touches(platform::TouchPhase phase, std::span<const platform::Touch> touches)
{
    GameManager::GetInstance()->m_input.touches(phase, touches);
}

void CGameApplication::backKey()
{
    GameManager::GetInstance()->m_input.keyBackClicked();
}

void CGameApplication::menuKey()
{
    GameManager::GetInstance()->m_input.keyMenuClicked();
}

void CGameApplication::keyDown(int code)
{
    // Noted before the check below, so the key's state is right even when nobody else hears of the
    // press.
    ga::input::Manager::GetInstance().SetKeyState(code, true);
    GameManager& manager = *GameManager::GetInstance();
    if (manager.GetGameState() == E_VERSIONUPDATE &&
        CVersionUpdatePage::GetInstance()->GetState() == versionupdate::E_VERSIONCHECK)
        return;
    // Keys without a place on the pad arrive as -1. No listener here uses a key up: one press can
    // reach the pad, the makers' keys, the console and the UI.
    joypad::OnKeyDown(padKey(code));
    if (code == kStatisticsKey)
        m_statistics.Toggle();
    OnMakerKey(code);
    m_console.OnKeyDown(code);
    ga::ui::Manager::GetInstance()->OnKeyDown(code);
}

void CGameApplication::keyUp(int code)
{
    ga::input::Manager::GetInstance().SetKeyState(code, false);
    // Releases aren't held back during the version check, so a key pressed before it doesn't stay
    // down on the pad.
    joypad::OnKeyUp(padKey(code));
    ga::ui::Manager::GetInstance()->OnKeyUp(code);
}

void CGameApplication::mouseWheel(int delta)
{
    GameManager::GetInstance()->m_pView->camera().OnMouseWheel(delta);
    ga::ui::Manager::GetInstance()->OnMouseWheel(delta);
}

bool CGameApplication::isScreenVisible(const char* layout)
{
    return findOpenScreen(layout) != nullptr;
}

// Gives the point where a tap would reach the control, or nothing if the screen isn't open or the
// control is hidden, disabled, off the screen or covered.
std::optional<platform::Point> CGameApplication::findControl(const char* layout, unsigned id)
{
    const ga::ui::Dialog* screen = findOpenScreen(layout);
    const ga::ui::Control* control = screen ? screen->GetControl(id) : nullptr;
    // The answer depends on the time of asking, so a place refused now may be given later. An
    // empty place passes through as it is.
    const auto ifHeard = [](std::optional<POINTF> place) {
        return place && IsBlindTap(0, *place, platform::gameClock().realMs()) ? std::nullopt : place;
    };
    // This page has icons that aren't controls, so an id without a control is looked up among
    // them. With no open screen the cast gives null and the next check returns nothing.
    if (const auto* bar = dynamic_cast<const CLuaActivityPage*>(screen); bar && !control)
        return ifHeard(bar->FindIcon(id));
    if (!control || !control->IsVisible() || !control->IsEnable())
        return {};
    const auto& rect = control->GetRect();
    const platform::Point middle{(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
    const RECTF picture = ScreenRect();
    // The middle stands for the whole control: with edges at 100 and 180 the tap is at 140. A
    // control whose middle is covered counts as out of reach, even if an edge shows.
    if (!PtInRectF(&picture, middle) || !ga::ui::Manager::GetInstance()->WouldTouch(*control, middle))
        return {};
    return ifHeard(middle);
}

bool CGameApplication::isFetching()
{
    return ga::http::GaHttpClient::isWorking() || CDownLoadFile::isWorking();
}
