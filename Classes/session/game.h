// The session for whoever needs little of it: what runs, what to tell the server, sounds, and the ways out.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "Classes/net/record.h"
#include "Classes/session/game_types.h"

class CPlayer;
class CScene;

// Null until a role has entered the game.
CPlayer* GetMainPlayer();
// Null outside of scenes.
CScene* GetCurrentScene();
E_GAMESTATE GetGameState();

// --- Requests. They go out with the next frame; false means that it was dropped.

bool SendMsgToServer(std::span<uint8_t> record);
template <Cmd::Packed Record>
bool SendMsgToServer(Record& record)
{
    return SendMsgToServer({reinterpret_cast<uint8_t*>(&record), sizeof record});
}
// Calls a function of the server's scripts, mostly with a JSON text.
void SendNotifyToServer(const std::string& function, const std::string& data, unsigned target = 1);
void SendSynServerTime();

// --- Sounds

// By its row in the table of interface sounds: 1 a dialog opens, 2 it closes, 3 a button.
void PlayUiSoundEffect(int id);
// Ends the silence around a final blow.
void RecoverPlayMusic();

// --- Ways out, as answers of message boxes

// Back to the login.
void QuitLogS(void*);
// Back to the version check.
void SERVERUPKEEP(void*);
// Ends the game.
void OnUcExitAppSuc();
