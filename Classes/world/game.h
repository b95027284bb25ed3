// What the world needs of the session, which defines it: what runs, what to tell the server, the ways to
// other scenes, sounds, and the end.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "Classes/net/record.h"
#include "Classes/world/game_types.h"

class CPlayer;
class CScene;
class CToLuaScript;
class GameView;
class ServerClock;

// Null until a role has entered the game.
CPlayer* GetMainPlayer();
// He, where he must be there.
inline CPlayer& Me()
{
    return *GetMainPlayer();
}
// Null outside of scenes. While a screen draws models it is that screen's own.
CScene* GetCurrentScene();
// 0 outside of scenes, and until one has started.
int GetCurrentSceneID();
E_GAMESTATE GetGameState();
void SetGameState(E_GAMESTATE state);
// The camera, and how world and screen map to each other (view/view.h).
GameView& GetGameView();
// The server's clocks (world/server_clock.h).
ServerClock& GetServerClock();
bool IsConnected();
// False also while the server examines a reconnection: every request is dropped then.
bool IsLinkUp();
// Whether a touch can take hold of the joystick.
void EnableOperation(bool enable);
// Stands for the finger of a skill that a key has started.
inline constexpr int kSkillKeyTouch = -1;
// Whether this finger leaves the screen in this frame, or is taken from it.
bool IsTouchEnd(int touchId);

// --- The scripts that everybody shares. Null while the game starts up; don't keep them.

CToLuaScript* GetPublicScript();
CToLuaScript* GetCommonSkillScript();
CToLuaScript* GetCommonPageScript();
CToLuaScript* GetMonsterAIScript();

// --- Requests. They go out with the next frame; false means that it was dropped.

// The bytes of a request, or the record that it consists of.
class RequestBytes : public std::span<uint8_t> {
public:
    RequestBytes(std::span<uint8_t> bytes) : span(bytes) {}
    template <Cmd::Packed Record>
    RequestBytes(Record& record) : span(reinterpret_cast<uint8_t*>(&record), sizeof record)
    {
    }
};

// SendRequest (send_request.h) tells the log, too.
bool SendMsgToServer(RequestBytes request);
// Has the server pass a record to everybody else in the scene.
bool sendMsgAround(std::span<const uint8_t> record);
template <Cmd::Packed Record>
bool sendMsgAround(const Record& record)
{
    return sendMsgAround({reinterpret_cast<const uint8_t*>(&record), sizeof record});
}
// Calls a function of the server's scripts, mostly with a JSON text. Nobody answers.
void SendNotifyToServer(const std::string& function, const std::string& data, unsigned target = 1);
// Asks for the server's calendar.
void SendSynServerTime();

// --- Other scenes. The main player asks for them; he is there once the server agrees.

// If level, team and stamina allow it; at the next difficulty that the scene has.
void EnterScene(int sceneId, int level = 0);
// On another line, whatever level, team and stamina say.
void EnterLine(int sceneId, int level = 0, int lineId = 1);
// A trial, or an elite stage at level 1. False when the link has dropped it.
bool RequestSceneEntry(int sceneId, int level);
// Back to the town from which the player came.
void ReturnToMainLoopGame();
// Once in 10 seconds while the server doesn't answer. Before a fight it warns of a full bag.
void RequestEnterScene(int sceneId, int level, int sceneObjectId, int lineId);

// --- Sounds

// By its row in the table of interface sounds: 1 a dialog opens, 2 it closes, 3 a button.
void PlayUiSoundEffect(int id);
// A ".wav" file of the world; the music of a fight steps back for it. Gives a number that stops it, 0 when it
// doesn't play.
int PlaySoundEffect(const std::string& file);
// One of the game's nine own sounds, by its place from 0 on.
int PlaySoundEffect(int index);
// Any file, and the music stays as it is.
void PlaySoundEffectLoop(const std::string& file, bool loop = false);
void StopSoundEffect(unsigned id);
// Spares the first playing the wait.
void PreLoadSound(const std::string& file);
void UnLoadSound(const std::string& file);
// The music from the launch to the login, unless the player has switched music off.
void PlayLoginMusic();
// Has effects heard again after they were silenced.
void RecoverPlayMusic();

// --- The channel that sold the game, and the end

namespace UBUserGameDateImpl {

enum RoleEvent { kRoleCreated = 1001, kLevelUp = 1002, kEnteredGame = 1003, kExitsGame = 1004 };

// Reports the main player's role to the channel's SDK; nothing happens without one.
void SetRoleDate(RoleEvent event);

}  // namespace UBUserGameDateImpl

// Has the SDK ask whether the player wants to leave the game, when he is in a scene.
void AskToExit();
// Ends the game.
void OnUcExitAppSuc();
