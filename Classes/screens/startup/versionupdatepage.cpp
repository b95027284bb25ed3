/*
 * Runs the start-up as a table of states, from the intro through version check, update and loading
 * to the login. Render calls the frame method of the current state and then draws; SetState
 * switches the state and runs the enter method of the new one. Some steps end in a callback from
 * HTTP or the downloader, which calls SetState itself. m_art draws the background, and the loaded
 * screens are laid over it. Failures that wait for the player end in E_HALTED, where a touch leads
 * back to the version check or to the new package.
 */
#include "Classes/screens/startup/versionupdatepage.h"

#include <tinyxml2.h>

#include "Classes/data/client_defaults.h"
#include "Classes/lua/script_texts.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/download.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/http/http.h"
#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/model/manager.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/xml_attr.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "platform/shell.h"

// Enough for openRegistration, which uses the page as a plain ga::ui::Dialog.
class CRegisterPage;

void RestartStartUp()
{
    // Begins at the version check, so neither the intro nor the request for the login servers runs
    // again.
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_VERSIONCHECK);
}

void ShowLogin()
{
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_LOGIN);
}

bool IsStartUpAtLogin()
{
    return versionupdate::CVersionUpdatePage::GetInstance()->IsAtLogin();
}

namespace versionupdate {

namespace {

constexpr const char* kConfiguration = "EngineConfig/engine_config.xml";

// Ids of texts in the language files. kConfirmDownload is a format that takes the size in
// megabytes.
enum Text {
    kNoNetwork = 190008,
    kBadFileList = 190013,
    kUpToDate = 190014,
    kDownloading = 190016,
    kNotDownloaded = 190018,
    kCheckingVersion = 190022,
    kNotEntered = 190023,
    kCheckingFiles = 190024,
    kLoadingGame = 190026,
    kNewVersion = 190030,
    kConfirmDownload = 190031,
    kDownloadingArchive = 190032,
    kUnpacking = 190033,
    kUpdated = 191029,
};

constexpr unsigned kIntroMs = 200;
// Shared by the timers of the version check and of the device report.
constexpr unsigned kRetryMs = 5000;
// What counts as a full bar in loadNext. The first three steps give 5 + 10 + 10 = 25 and
// makeScreen adds 1 a call, so 135 calls of it fill the bar.
constexpr int kFullProgress = 160;

constexpr unsigned kTipColour = 0xFFF3CE9F;
constexpr unsigned kAlarmColour = 0xFFFF0000;
constexpr unsigned kPromptColour = 0xFF00FF00;
constexpr unsigned kPromptMs = 2000;

// The login modes of the client's settings.
enum LoginMode { kByAccount = 0, kByChannelPopup = 2 };

std::unique_ptr<CVersionUpdatePage> g_page;

void addLoginServers(const std::string& list)
{
    tinyxml2::XMLDocument document;
    // A text that can't be parsed adds no servers, and the caller goes on to the version check all
    // the same.
    if (!ga::resource::OpenXMLDocumentFromText(list.c_str(), &document) || !document.RootElement())
        return;
    for (const auto* server = document.RootElement()->FirstChildElement(); server;
         server = server->NextSiblingElement())
        GetLoginServerList().push_back({ga::ui::Attr(server, "address"), server->IntAttribute("port")});
}

}  // namespace

// When the last call said yes, the wait starts at this call, so a try that held up the frame
// doesn't use up its own pause. If a try at 1000 lasts until 4000, the call at 4000 sets m_since,
// and the next yes comes after 9000.
bool RetryTimer::isDue()
{
    const unsigned now = ga::time::GetCurTime();
    if (m_hasTried)
        m_since = now;
    m_hasTried = !m_since || now - *m_since > kRetryMs;
    return m_hasTried;
}

// The interval is read before 0 replaces it, and the destructor puts it back. SetState resets
// m_unpaced, so a change of state ends the unpaced frames.
UnpacedFrames::UnpacedFrames() : m_interval(platform::frameInterval())
{
    platform::setFrameInterval(0);
}

UnpacedFrames::~UnpacedFrames()
{
    platform::setFrameInterval(m_interval);
}

CVersionUpdatePage* CVersionUpdatePage::GetInstance()
{
    // Made on first use. After Destroy the next call makes a new page, so pointers must not be
    // kept across it.
    if (!g_page)
        g_page = std::make_unique<CVersionUpdatePage>();
    return g_page.get();
}

void CVersionUpdatePage::Destroy()
{
    g_page.reset();
}

CVersionUpdatePage::~CVersionUpdatePage() = default;

// States

const CVersionUpdatePage::State CVersionUpdatePage::kStates[] = {
    {E_INTRO, &CVersionUpdatePage::loadArt, &CVersionUpdatePage::playIntro},
    {E_LOGINSERVERS, nullptr, &CVersionUpdatePage::requestLoginServers},
    {E_VERSIONCHECK, &CVersionUpdatePage::beginVersionCheck, &CVersionUpdatePage::checkVersion},
    {E_FILELIST, &CVersionUpdatePage::checkFiles, &CVersionUpdatePage::requestFileList},
    {E_CONFIRM, nullptr, &CVersionUpdatePage::awaitConfirmation},
    {E_DOWNLOAD, nullptr, &CVersionUpdatePage::downloadFiles},
    {E_LOADING, &CVersionUpdatePage::beginLoading, &CVersionUpdatePage::loadNext},
    {E_LOGIN, &CVersionUpdatePage::openLogin, &CVersionUpdatePage::reportDevice},
    {E_REGISTER, &CVersionUpdatePage::openRegistration, nullptr},
    {E_GAMESERVER, nullptr, &CVersionUpdatePage::enterGameServer},
    {E_HALTED, nullptr, &CVersionUpdatePage::awaitTouch},
    {E_ARCHIVE, &CVersionUpdatePage::requestArchive, nullptr},
    {E_UNPACKING, nullptr, nullptr},
};

const CVersionUpdatePage::State& CVersionUpdatePage::state() const
{
    // A new state needs a row in kStates, even with both methods null: the row found is used as it
    // is.
    return *std::ranges::find(kStates, m_state, &State::number);
}

void CVersionUpdatePage::SetState(E_STARTUPSTATE next)
{
    // Belongs to a single halt; the next one, for another reason, must offer a retry and not the
    // package.
    m_needsPackage = false;
    m_unpaced.reset();
    // Set before enter runs, because enter may call SetState itself: checkFiles can go straight on
    // to E_ARCHIVE or E_LOADING, and that later state must be the one that stays.
    m_state = next;
    if (const auto enter = state().enter)
        (this->*enter)();
}

void CVersionUpdatePage::Render()
{
    m_prompt.move();
    // The frame method may change the state; draw then shows the new one in the same frame.
    if (const auto frame = state().frame)
        (this->*frame)();
    ga::ui::Manager::GetInstance()->HandleInput();  // also of a screen that has just opened
    draw();
}

// Intro

void CVersionUpdatePage::loadArt()
{
    ga::language::Init(true);
    // Frees the old textures before the new ones are made; with the assignment alone both sets
    // would exist for a moment.
    m_art.reset();
    m_art = std::make_unique<StartUpArt>();
}

void CVersionUpdatePage::playIntro()
{
    // The intro's time counts from its first frame, not from entering the state, which also loads
    // the art.
    if (!m_introStart)
        startIntro();
    if (ga::time::GetCurTime() - *m_introStart > kIntroMs)
        SetState(PublicDefineConfig::getInstance()->loginServerListURL.empty() ? E_VERSIONCHECK
                                                                               : E_LOGINSERVERS);
}

void CVersionUpdatePage::startIntro()
{
    m_introStart = ga::time::GetCurTime();
    CDownLoadFile::RemoveLeftovers();
    PlayLoginMusic();
    RecoverPlayMusic();
    // The video is started once: the setting counts as true until then and is stored as false
    // afterwards. Leftovers and music are seen to at each start.
    if (!platform::settings::getBool("IsPlayVideo", true))
        return;
    platform::shell().call(platform::kPlayIntroVideo, "");
    platform::settings::setBool("IsPlayVideo", false);
}

// List of login servers

void CVersionUpdatePage::requestLoginServers()
{
    // Called every frame, but only one request is under way at a time. A failed answer clears the
    // flag and leaves the state as it is, so the next frame asks again.
    if (std::exchange(m_isRequestingServers, true))
        return;
    // The callback holds this, so the page has to outlive the request.
    ga::http::RequestURL(PublicDefineConfig::getInstance()->loginServerListURL,
                         [this](const auto& response) { httpReqLoginFileListFinished(response); });
}

void CVersionUpdatePage::httpReqLoginFileListFinished(const ga::http::GaHttpResponse& response)
{
    m_isRequestingServers = false;
    if (response.succeed) {
        addLoginServers(response.data);
        SetState(E_VERSIONCHECK);
        return;
    }
    SetTips(ga::language::GetStringByID(kNoNetwork));
    ga::console::OutputEx(12, "HttpRequest Receive Error! %s\n", response.error.c_str());
}

// Version check: the answer comes to GameManager, which moves the start-up on.

void CVersionUpdatePage::beginVersionCheck()
{
    loadArt();
    SetTips(ga::language::GetStringByID(kCheckingVersion));
    // Otherwise the first try after a restart would take the server for silent and forget it.
    m_isVersionAsked = false;
}

void CVersionUpdatePage::checkVersion()
{
    if (!m_versionTimer.isDue())
        return;
    // Still being in this state with a question sent means that no answer has come since the last
    // try, over five seconds ago. That server is forgotten before CheckVersion asks again. The
    // player is told then, and also when the question couldn't be sent.
    const bool isIgnored = m_isVersionAsked;
    if (isIgnored) {
        ga::console::OutputEx(12, "The login server doesn't answer.\n");
        ForgetLoginServer();
    }
    m_isVersionAsked = CheckVersion();
    if (isIgnored || !m_isVersionAsked)
        AddPrompt(ga::language::GetStringByID(kNoNetwork), kPromptColour, kPromptMs);
}

// Update; the art is loaded anew after it, since it may have changed, too.

void CVersionUpdatePage::checkFiles()
{
    // m_isArchiveUnpacked keeps the return to E_FILELIST after unpacking from fetching the archive
    // again. When neither branch below is taken the state stays, and requestFileList runs with its
    // next frame.
    SetTips(ga::language::GetStringByID(kCheckingFiles));
    // An app that came without some of its files needs them even when nothing else is updated.
    if (!m_isArchiveUnpacked && !GetUpdateURL().empty() && UpdateFiles::isArchiveWanted())
        SetState(E_ARCHIVE);
    else if (!PublicDefineConfig::getInstance()->ResourceUpdate)
        SetState(E_LOADING);
}

void CVersionUpdatePage::requestFileList()
{
    if (std::exchange(m_isRequestingFiles, true))
        return;
    ga::http::RequestURL(GetUpdateURL() + "filelist.xml.gazpk?version=" + GetCdnVersion(),
                         [this](const auto& response) { httpReqFileListFinished(response); });
}

void CVersionUpdatePage::httpReqFileListFinished(const ga::http::GaHttpResponse& response)
{
    m_isRequestingFiles = false;
    if (!response.succeed || !m_update.receiveList(response.data)) {
        ga::console::OutputEx(12, "HttpRequest Receive Error! %s\n", response.error.c_str());
        return halt(kNoNetwork);
    }
    // Fills count and bytes, which decide what follows: with nothing to fetch it goes on to
    // loading, a network type other than 0 asks the player first, and type 0 downloads at once.
    // bytes is a double, so 1572864 goes into the question as 1.5.
    if (!m_update.compare())
        return halt(kBadFileList);
    if (m_update.count() == 0) {
        SetState(E_LOADING);
        // Comes after SetState, so that this text replaces whatever entering the state has set.
        SetTips(ga::language::GetStringByID(kUpToDate));
    } else if (platform::shell().networkType() != 0) {
        SetState(E_CONFIRM);
        SetTips(ga::language::formatText(kConfirmDownload, m_update.bytes() / 1024 / 1024));
    } else {
        SetState(E_DOWNLOAD);
    }
}

void CVersionUpdatePage::awaitConfirmation()
{
    if (m_art->isPressed(button()))
        SetState(E_DOWNLOAD);
}

void CVersionUpdatePage::downloadFiles()
{
    switch (m_update.fetch()) {
        case UpdateFiles::Progress::Running:
            return SetTips(ga::language::formatText("%s [%.2fK/%.2fK]",
                                                    ga::language::GetStringByID(kDownloading),
                                                    m_update.received() / 1024, m_update.total() / 1024));
        case UpdateFiles::Progress::Failed:
            // Nothing is undone here: the touch after the halt leads through the version check
            // back to compare, which starts the row afresh.
            return halt(kNotDownloaded);
        case UpdateFiles::Progress::Done:
            loadArt();
            SetState(E_LOADING);
            SetTips(ga::language::GetStringByID(kUpdated));
    }
}

void CVersionUpdatePage::requestArchive()
{
    SetTips(ga::language::GetStringByID(kDownloadingArchive));
    // E_ARCHIVE has no frame method: from here on followArchive moves the state, while
    // drawProgress reads the downloader.
    CDownLoadFile::getInstance()->RequestDownLoadPatch(
        GetUpdateURL() + "slaybeastupdate.patch?version=" + GetCdnVersion(),
        [this](PatchStep step) { followArchive(step); });
}

void CVersionUpdatePage::followArchive(PatchStep step)
{
    switch (step) {
        case PatchStep::Unpacking:
            SetState(E_UNPACKING);
            return SetTips(ga::language::GetStringByID(kUnpacking));
        case PatchStep::Failed:
            return halt(kNotDownloaded);
        case PatchStep::Done:
            // Set before the return to E_FILELIST, where checkFiles reads it. The usual comparison
            // can then follow for whatever the archive didn't bring.
            m_isArchiveUnpacked = true;
            loadArt();
            SetState(E_FILELIST);
    }
}

// Loading, a step a frame

void CVersionUpdatePage::loadNext()
{
    static constexpr struct {
        bool (CVersionUpdatePage::*load)();
        int progress;
    } kSteps[] = {
        {&CVersionUpdatePage::loadInterface, 5},
        {&CVersionUpdatePage::loadModels, 10},
        {&CVersionUpdatePage::loadGame, 10},
        {&CVersionUpdatePage::makeScreen, 1},
    };
    // Reached one frame after the last step has finished. Both counters go back to 0, so that
    // another loading starts from the first step.
    if (m_loadingStep == std::size(kSteps)) {
        m_loadingStep = 0;
        m_progress = 0;
        SetState(E_LOGIN);
        return;
    }
    const auto& [load, progress] = kSteps[m_loadingStep];
    // Grows with each call, also when the step isn't finished and is called again in the next
    // frame; so makeScreen, which may take many frames, moves the bar by 1 each time.
    m_progress += progress;
    if ((this->*load)())
        ++m_loadingStep;
}

bool CVersionUpdatePage::loadInterface()
{
    // The old screens are hidden and destroyed first, but their object is freed only after
    // SetGameState, so that none of them is still waiting to open when it goes.
    ga::ui::Manager::GetInstance()->HideAll();
    if (m_screens)
        m_screens->Destroy();
    GameManager::GetInstance()->SetGameState(E_VERSIONUPDATE);  // which forgets those that wait to open
    m_screens.reset();

    ga::language::Init(false);
    ga::graphics::LoadDesignResolutionSet(kConfiguration);
    ga::ui::Manager::GetInstance()->Create(kConfiguration);
    FitDesignToWindow();
    return true;
}

bool CVersionUpdatePage::loadModels()
{
    ga::model::Manager::GetInstance()->Create();
    SetTips(ga::language::GetStringByID(kLoadingGame));
    return true;
}

bool CVersionUpdatePage::loadGame()
{
    ClearScriptTexts();  // an update may have brought others
    GameManager::GetInstance()->initResource();
    return true;
}

bool CVersionUpdatePage::makeScreen()
{
    // init is called again each frame until it returns true, so the object is made on the first
    // call only. Another loading makes a new one, because loadInterface has freed the old.
    if (!m_screens)
        m_screens = std::make_unique<CInterface>();
    ga::ui::Dialog* made = nullptr;
    return m_screens->init(made);
}

// Login

void CVersionUpdatePage::openLogin()
{
    // There are no screens before the loading; a call of ShowLogin until then changes the state
    // but opens nothing.
    if (!m_screens)
        return;
    CallPage(&CPromptPage::Addpromptclear);
    m_screens->HideAll();
    const int mode = PublicDefineConfig::getInstance()->LastGameLandType;
    if (CLoginPage* page = GetPage<CLoginPage>()) {
        // Filled in whatever the mode, since keepAccount reads the name and password from this
        // page even after a channel login.
        page->SetName(GetAccount());
        page->SetPWD(GetPassword());
        if (mode == kByAccount) {
            page->InitData();
            page->Open();
        }
    }
    // Any mode but 0 opens this page, and mode 2 passes true to Open; mode 1, for instance, passes
    // false.
    if (CQuvLandPage* page = GetPage<CQuvLandPage>(); page && mode != kByAccount) {
        page->ServerDetected();
        page->Open(mode == kByChannelPopup);
    }
}

void CVersionUpdatePage::reportDevice()
{
    // Tried again at the timer's pace until IsPostInfoToServer is true.
    if (!IsPostInfoToServer() && m_reportTimer.isDue())
        CheckAndPostInfoToServer();
}

void CVersionUpdatePage::openRegistration()
{
    // Uses m_screens unasked, so E_REGISTER may be set only after the loading.
    m_screens->HideAll();
    if (ga::ui::Dialog* page = m_screens->GetDialog<CRegisterPage>())
        page->BeginPopup();
}

void CVersionUpdatePage::enterGameServer()
{
    const bool isEntered = EnterGameServer();
    // Has to come before SetState: openLogin fills the page with the stored name and password,
    // which would replace what the player has typed.
    if (isEntered)
        keepAccount();
    SetState(E_LOGIN);
    if (isEntered)
        return;
    // Comes after SetState, because openLogin clears the prompts and hides the screens.
    TNotify(kNotEntered);
    ShowLoginControls();
}

void CVersionUpdatePage::keepAccount()
{
    const CLoginPage* login = GetPage<CLoginPage>();
    const CQuvLandPage* channelLogin = GetPage<CQuvLandPage>();
    if (!login || !channelLogin)
        return;
    const bool isByAccount = PublicDefineConfig::getInstance()->LastGameLandType == kByAccount;
    // The zone comes from the page of the current mode, but the name, the password and the choice
    // to remember come from the account page in both cases.
    StoreEnteredZone(isByAccount ? login->GetCurZoneID() : channelLogin->GetCurZoneID());

    platform::settings::setInt("ischeck", login->IsRemembered());
    // Without the choice to remember, an empty password takes the place of one kept earlier.
    SetAccAndPassward(login->GetName(), login->IsRemembered() ? login->GetPWD() : "");
    SaveLocalInfo();
}

// Halt

void CVersionUpdatePage::RequireNewPackage()
{
    SetState(E_HALTED);
    // Only after SetState, which clears the flag.
    m_needsPackage = true;
    SetTips(ga::language::GetStringByID(kNewVersion));
}

// Shows the text with the retry button, as SetState has cleared m_needsPackage.
void CVersionUpdatePage::halt(int textId)
{
    SetState(E_HALTED);
    SetTips(ga::language::GetStringByID(textId));
}

StartUpArt::Picture CVersionUpdatePage::button() const
{
    // Asked for drawing as well as for the touch test, so the picture on the screen is the one
    // that reacts.
    if (m_state == E_CONFIRM)
        return StartUpArt::kConfirm;
    return m_needsPackage ? StartUpArt::kNewPackage : StartUpArt::kRetry;
}

void CVersionUpdatePage::awaitTouch()
{
    if (!m_art->isPressed(button()))
        return;
    // After the address is opened the state stays halted, so the button can be pressed again. A
    // retry starts over from the version check, whatever has failed.
    if (m_needsPackage)
        platform::shell().call(platform::kOpenAddress, GetUpdatePackURL());
    else
        SetState(E_VERSIONCHECK);
}

// Drawing

void CVersionUpdatePage::AddPrompt(const std::string& text, unsigned colour, unsigned milliseconds)
{
    m_prompt.start(text, colour, milliseconds);
}

void CVersionUpdatePage::draw() const
{
    // During the intro neither the art nor the screens are drawn.
    if (m_state == E_INTRO)
        return;
    if (m_state == E_LOGIN)
        m_art->drawBackground(StartUpArt::kLoginLeft, StartUpArt::kLoginRight);
    else
        m_art->drawBackground(StartUpArt::kLeft, StartUpArt::kRight);
    if (m_state == E_HALTED || m_state == E_CONFIRM)
        m_art->drawButton(button());
    drawProgress();
    if (!IsAtLogin())
        m_art->drawTips(m_tips, m_state == E_LOGINSERVERS || m_state == E_HALTED ? kAlarmColour : kTipColour);

    ga::ui::Manager& screens = *ga::ui::Manager::GetInstance();
    // Comes after the art, so that open pages cover it, and before the prompt, which stays on top
    // of them.
    screens.Render();
    ga::ui::TypeFont* font = screens.GetTypeFont(0);
    // While the manager has no font yet, the prompt uses the one that came with the art.
    m_prompt.draw(font ? *font : m_art->font());
    if (IsAtLogin())
        CallPage(&CPromptPage::DrawPrompt);
}

void CVersionUpdatePage::drawProgress() const
{
    switch (m_state) {
        case E_DOWNLOAD:
            // The total can be 0 while the size isn't known; the bar then stays empty instead of
            // dividing by it.
            m_art->RenderProgress(m_update.total() > 0 ? m_update.received() / m_update.total() : 0);
            // current counts from 0, the player from 1: the first of 12 files shows 1/12.
            return m_art->drawCounter(m_update.current() + 1, m_update.count());
        case E_LOADING:
            // After the first three steps the bar stands at 25 / 160, about 0.16. makeScreen may
            // take more calls than there is room for, hence the cap at 1.
            return m_art->RenderProgress(std::min(static_cast<float>(m_progress) / kFullProgress, 1.0f));
        case E_ARCHIVE:
            return m_art->RenderProgress(CDownLoadFile::getInstance()->GetPatchDownloadPrecent());
        case E_UNPACKING:
            return m_art->RenderProgress(CDownLoadFile::getInstance()->GetUnCompressPrecent());
        default:
            return;
    }
}

}  // namespace versionupdate
