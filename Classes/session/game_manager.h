// The session: the one object that holds the link to the servers and what the game keeps for its whole run.
//
// Everybody includes this header, so it only forward-declares screens, scenes and scripts.
#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>

#include "Classes/net/client_connect.h"
#include "Classes/net/fragments.h"
#include "Classes/net/record.h"
#include "Classes/session/game_types.h"
#include "Classes/session/server_clock.h"

class CInterface;
class CPlayer;
class CScene;
class CToLuaScript;
class GameManager;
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
    static GameManager* GetInstance();

    // Changes what the player is doing, and with it the screens.
    void SetGameState(E_GAMESTATE state);
    E_GAMESTATE GetGameState() const { return m_eGameState; }
    // Loads what all scenes and screens share: data tables and scripts. Again when it was loaded.
    void initResource();
    // Opens a dialog when no other pops up and no scene is being entered. It must live until then.
    void AddPopDialog(ga::ui::Dialog* dialog);

    // While input is off no touch reaches the game or its screens.
    void SetCanInput(bool can) { m_bCannotInput = !can; }
    // Whether a touch can start to move the main player.
    void EnableOperation(bool enable) { m_bEnableOperation = enable; }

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
    MessageTables m_messages;
    ScriptCalls* m_pScriptCalls = nullptr;
    std::unique_ptr<CToLuaScript> m_pPublicScript;      // what the server and other scripts may call
    std::unique_ptr<CToLuaScript> m_pCommonPageScript;  // the behaviour of scripted screens
    CInterface* m_pInterface = nullptr;  // the screens
    CScene* m_pCurScene = nullptr;
    uint32_t m_unCurSceneID = 0;
    CPlayer* m_pMainPlayer = nullptr;

private:
    GameManager();

    E_GAMESTATE m_eGameState = E_VERSIONUPDATE;
    std::list<ga::ui::Dialog*> m_listPopDialog;
    bool m_bCannotInput = false;
    bool m_bEnableOperation = true;

    void InitMsgExHandleFun();
    void handle(const MessageTables::Table& table, int number, const RecordReader& msg);
    unsigned present() const;
    void joinFragment(const RecordReader& fragment);

#define MESSAGE(table, number, handler, name, needs, length) void handler(const RecordReader& msg);
#include "Classes/session/message_list.inc"

    FragmentJoiner m_fragments;
    uint32_t m_unFragmentsLink = 0;
};
