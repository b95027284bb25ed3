// The session: the one object that holds the link to the servers and what the game keeps for its whole run.
//
// Most of the game needs only game.h. Screens, scenes and scripts are forward-declared here.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "Classes/net/client_connect.h"
#include "Classes/session/battle_music.h"
#include "Classes/session/input/touch_input.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/world/game_types.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"

class CInterface;
class CPlayer;
class CScene;
class CToLuaScript;
class GameView;
class Overlays;
namespace ga::ui {
class Dialog;
}

// What the app's Java side told at the start.
extern std::string g_channelCode;
extern bool g_hasAccountCenter;

class GameManager {
public:
    // Made when it is first asked for.
    static GameManager* GetInstance();
    // While the GL surface still stands.
    static void DestroyManager();
    ~GameManager();
    GameManager(const GameManager&) = delete;

    // The whole frame of the game (app/frame.cpp).
    void visit();

    // Changes what the player is doing, and with it the screens.
    void SetGameState(E_GAMESTATE state);
    E_GAMESTATE GetGameState() const { return m_eGameState; }
    // Loads what all scenes and screens share: data tables and scripts. Again when it was loaded.
    void initResource();
    // Starts the scripts that skills and monsters share anew.
    void ReLoadSkillLuaScript();
    // Replaces the scene and starts to load the new one, as soon as the message or the frame in hand is over:
    // scripts may be at work in the old one. `whenBuilt` is called in the new one.
    void SwitchScene(int sceneId, int level, std::function<void()> whenBuilt = {});
    // Ends scene, player and all that was kept about the role.
    void leaveWorld();
    // Opens a dialog as soon as the player is in a scene and no other pops up. It must live until then.
    void AddPopDialog(ga::ui::Dialog* dialog);
    // Once a frame, in scenes.
    void OpenPopDialog();

    // Takes a record as it came from the server (messages/dispatch.cpp).
    void msgParse(std::span<const uint8_t> record);

    // Whether guides and scripts can't wait for the player now: without a link to the server, if that counts.
    bool IsGameInNeedCloseGuideState(bool needsLink) const;

    // The server's calendar, for screens and scripts.
    void FreshServiceTime(unsigned seconds) { m_serverClock.setCalendar(seconds); }
    unsigned GetServiceTimeUN() const { return m_serverClock.calendar(); }
    const tm* GetServiceTime() const { return m_serverClock.localTime(); }
    std::string GetServiceTimeString() const { return m_serverClock.timeOfDay(); }
    std::string GetServiceLastTimeString() const { return m_serverClock.timeToMidnight(); }

    std::unique_ptr<ga::net::ClientConnect> m_pClientConnect;
    ServerClock m_serverClock;
    std::unique_ptr<GameView> m_pView;
    TouchInput m_input;
    BattleMusic m_battleMusic;
    LoginProgress m_login;
    RoleState m_role;
    std::unique_ptr<Overlays> m_pOverlays;               // see GetOverlays
    std::unique_ptr<CToLuaScript> m_pPublicScript;       // what the server and other scripts may call
    std::unique_ptr<CToLuaScript> m_pCommonPageScript;   // the behaviour of scripted screens
    std::unique_ptr<CToLuaScript> m_pCommonSkillScript;  // what skills without a script of their own do
    std::unique_ptr<CToLuaScript> m_pMonsterAIScript;    // the same for monsters and NPCs
    CInterface* m_pInterface = nullptr;                  // the screens
    std::unique_ptr<CScene> m_pCurScene;
    std::unique_ptr<CPlayer> m_pMainPlayer;  // the scene only borrows him
    // Where screens show models; the second is that of the change of career.
    std::unique_ptr<CScene> m_pPageScene;
    std::unique_ptr<CScene> m_pPageScene2;
    uint32_t m_unAccountID = 0;             // whose roles these are
    bool m_bIsDoingWaitTouchGuide = false;  // a script shows the player what to touch; announcements wait

private:
    GameManager();
    void init();
    void onExit();

    void enterNextScene();
    void buildScene(int sceneId, int level);

    E_GAMESTATE m_eGameState = E_VERSIONUPDATE;
    std::vector<ga::ui::Dialog*> m_listPopDialog;
    std::function<void()> m_nextScene;  // enters it
};
