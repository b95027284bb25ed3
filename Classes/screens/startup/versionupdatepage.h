// The start-up screen: leads the player from the launch over the version check and the loading to the login.
// Until then nothing else of the game runs.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Classes/screens/startup/startup_art.h"
#include "Classes/screens/startup/update_files.h"

class CInterface;
enum class PatchStep;
namespace ga::http {
struct GaHttpResponse;
}

namespace versionupdate {

enum E_STARTUPSTATE {
    E_INTRO = 0,
    E_LOGINSERVERS = 1,  // fetches their list
    E_VERSIONCHECK = 2,
    E_FILELIST = 3,
    E_CONFIRM = 4,   // asks whether to download over a mobile network
    E_DOWNLOAD = 5,  // of changed files
    E_LOADING = 6,
    E_LOGIN = 7,
    E_REGISTER = 8,
    E_GAMESERVER = 9,  // enters the one that the login server named
    E_HALTED = 10,     // until the player tries again or gets a new version of the app
    E_ARCHIVE = 11,    // downloads one of all changed files
    E_UNPACKING = 12,  // it
};

// Lets something be tried at once, and then every 5 seconds. The time that it takes itself, blocking the
// frame, doesn't count.
class RetryTimer {
public:
    bool isDue();

private:
    std::optional<unsigned> m_since;
    bool m_hasTried = false;
};

// While it lives, each frame follows the last one at once.
class UnpacedFrames {
public:
    UnpacedFrames();
    ~UnpacedFrames();
    UnpacedFrames(const UnpacedFrames&) = delete;

private:
    const double m_interval;
};

class CVersionUpdatePage {
public:
    static CVersionUpdatePage* GetInstance();
    // Frees all of it with the registry of screens; the next GetInstance starts anew.
    static void Destroy();
    ~CVersionUpdatePage();

    void SetState(E_STARTUPSTATE state);
    E_STARTUPSTATE GetState() const { return m_state; }
    // Whether all is loaded and the player can log in, or is about to.
    bool IsAtLogin() const { return m_state >= E_LOGIN && m_state <= E_GAMESERVER; }
    // Halts until the player gets the new version of the app.
    void RequireNewPackage();

    // Once a frame: moves the start-up on and draws it.
    void Render();
    // The line that tells what happens.
    void SetTips(const std::string& tips) { m_tips = tips; }
    // Lets a line float over the screen.
    void AddPrompt(const std::string& text, unsigned colour, unsigned milliseconds);

private:
    struct State {
        E_STARTUPSTATE number;
        void (CVersionUpdatePage::*enter)();
        void (CVersionUpdatePage::*frame)();
    };
    static const State kStates[];
    const State& state() const;

    void loadArt();
    void playIntro();
    void startIntro();

    void requestLoginServers();
    void httpReqLoginFileListFinished(const ga::http::GaHttpResponse& response);

    void beginVersionCheck();
    void checkVersion();

    void checkFiles();
    void requestFileList();
    void httpReqFileListFinished(const ga::http::GaHttpResponse& response);
    void awaitConfirmation();
    void downloadFiles();
    void requestArchive();
    void followArchive(PatchStep step);

    void beginLoading() { m_unpaced.emplace(); }
    void loadNext();
    // Steps of the loading; true when the next one may follow.
    bool loadInterface();
    bool loadModels();
    bool loadGame();
    bool makeScreen();

    void openLogin();
    void reportDevice();
    void openRegistration();
    void enterGameServer();
    void keepAccount();

    // Tells what went wrong and lets the player try again.
    void halt(int textId);
    void awaitTouch();
    StartUpArt::Picture button() const;

    void draw() const;
    void drawProgress() const;

    E_STARTUPSTATE m_state = E_INTRO;
    std::unique_ptr<StartUpArt> m_art;
    std::string m_tips;
    FloatingPrompt m_prompt;

    std::optional<unsigned> m_introStart;
    bool m_isRequestingServers = false;
    RetryTimer m_versionTimer;
    bool m_isVersionAsked = false;  // and not answered yet
    RetryTimer m_reportTimer;
    bool m_needsPackage = false;

    UpdateFiles m_update;
    bool m_isRequestingFiles = false;
    bool m_isArchiveUnpacked = false;

    std::optional<UnpacedFrames> m_unpaced;  // while it is loading
    size_t m_loadingStep = 0;
    int m_progress = 0;
    std::unique_ptr<CInterface> m_screens;
};

}  // namespace versionupdate
