// The session: the one object that holds the link to the servers and what the game keeps for its whole run.
//
// Everybody includes this header, so it only forward-declares screens, scenes and scripts.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "Classes/net/client_connect.h"
#include "Classes/net/fragments.h"
#include "Classes/net/record.h"
#include "Classes/session/battle_music.h"
#include "Classes/session/game_types.h"
#include "Classes/session/server_clock.h"
#include "Classes/session/touch_input.h"

class CInterface;
class CPlayer;
class CScene;
class CToLuaScript;
class GameManager;
class GameView;
class ScriptCalls;
namespace ga::ui {
class Dialog;
}

// How a message reaches its handler.
struct MessageHandler {
    void (*handle)(GameManager&, const RecordReader& msg);
    const char* loggedName;
    unsigned needs;
    size_t leastLength;
};

struct MessageTables {
    using Table = std::unordered_map<int, MessageHandler>;
    Table game;      // by byParam
    Table extended;  // those with byParam 247, by sub-code
    Table login;     // from the login server, by byParam
};

class GameManager {
public:
    // Made when it is first asked for.
    static GameManager* GetInstance();
    // While the GL surface still stands.
    static void DestroyManager();
    ~GameManager();

    // The whole frame of the game.
    void visit();

    // Changes what the player is doing, and with it the screens.
    void SetGameState(E_GAMESTATE state);
    E_GAMESTATE GetGameState() const { return m_eGameState; }
    // Loads what all scenes and screens share: data tables and scripts. Again when it was loaded.
    void initResource();
    // Opens a dialog as soon as the player is in a scene and no other pops up. It must live until then.
    void AddPopDialog(ga::ui::Dialog* dialog);

    // Messages. A request goes out with the next frame; false means that it was dropped.
    bool SendMsgToServer(std::span<uint8_t> record);
    template <Cmd::Packed Record>
    bool SendMsgToServer(Record& record)
    {
        return SendMsgToServer({reinterpret_cast<uint8_t*>(&record), sizeof record});
    }
    // Has the server pass a record to everybody else in the scene.
    bool sendMsgAround(std::span<const uint8_t> record);
    // Takes a record as it came from the server.
    void msgParse(std::span<const uint8_t> record);

    // Requests to the login server. Each connects anew, for 5 seconds at most.

    // Asks whether this version of the game may go on. False when the server can't be reached.
    bool CheckVersion();
    // Tells what the game runs on, once a run; the zones come back. Ask again when it didn't work.
    void CheckAndPostInfoToServer();
    bool IsPostInfoToServer() const { return m_bPostClientInfoToServer; }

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
    MessageTables m_messages;
    ScriptCalls* m_pScriptCalls = nullptr;
    std::unique_ptr<CToLuaScript> m_pPublicScript;      // what the server and other scripts may call
    std::unique_ptr<CToLuaScript> m_pCommonPageScript;  // the behaviour of scripted screens
    CInterface* m_pInterface = nullptr;                 // the screens
    CScene* m_pCurScene = nullptr;
    uint32_t m_unCurSceneID = 0;
    CPlayer* m_pMainPlayer = nullptr;
    bool m_bIsDoingWaitTouchGuide = false;  // a script shows the player what to touch; announcements wait

private:
    GameManager();

    // Steps of the frame.
    bool isInScene() const;
    void openQueuedDialog();
    void showPrompts();
    void reportDevice();
    void pingServer();

    bool connectLogin();

    void InitMsgExHandleFun();
    void handle(const MessageTables::Table& table, int number, const RecordReader& msg);
    unsigned present() const;
    void joinFragment(const RecordReader& fragment);

#define MESSAGE(table, number, handler, name, needs, length) void handler(const RecordReader& msg);
#include "Classes/session/message_list.inc"

    E_GAMESTATE m_eGameState = E_VERSIONUPDATE;
    std::vector<ga::ui::Dialog*> m_listPopDialog;
    bool m_bDeviceReported = false;
    bool m_bPostClientInfoToServer = false;
    FragmentJoiner m_fragments;
    uint32_t m_unFragmentsLink = 0;
};
