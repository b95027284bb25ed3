// What the client asks the login server, and how it gets into the game server.
#pragma once

#include <cstdint>
#include <string>

// How far the way into the game has come, since the launch.
struct LoginProgress {
    // The links on which something was asked, by their numbers.
    uint32_t reportLink = 0;
    uint32_t loginLink = 0;   // until that login has ended
    uint32_t entryLink = 0;   // the only one on which the login server may lead the player on
    unsigned reportTime = 0;  // game time, ms
    bool isClientIdReported = false;
};

// --- Requests to the login server. Each but LoginGame and SelectGameLogic connects anew, for 5 seconds at
// most. False when it couldn't be sent. Who gives up on the answer disconnects.

// Asks whether this version of the game may go on.
bool CheckVersion();
// Tells what the game runs on; the zones come back. Ask again while it hasn't worked.
void CheckAndPostInfoToServer();
bool IsPostInfoToServer();
// Makes an account; CRegisterPage hears how it went.
bool RegAccount(const std::string& account, const std::string& password);
// Logs in to a zone. Its game server is entered at once.
bool FastLogin(const std::string& account, const std::string& password, int zone);
// With an account of somebody else, by its type (Cmd::kFacebookAccount...).
bool LoginByTypeAndUUID(int type, const std::string& uuid, int zone);
bool TokenLogin(const std::string& platform, const std::string& user, const std::string& token, int zone);
// With an account of the channel, to the zone that was stored last.
bool TokenLogin(const std::string& payChannel, const std::string& user, const std::string& token,
                const std::string& time, const std::string& sign);
// By the number of an account, for tests.
bool DebugLogin(const std::string& id, int number);
bool LoginGame(const std::string& account, const std::string& password);
bool SelectGameLogic(int zone);

// --- Its answers

// Whether the login server may lead the player on. Answers that nobody asked for would take the start-up past
// steps that it needs.
bool IsEntryAskedFor();
// The login has failed, or there is an account now: the player can do something else.
void OnLoginEnded();

// --- The game server

// Connects to the one that the login server named, for 5 seconds at most, and shows it the token.
bool EnterGameServer();
// Takes over the clock of the game server that lets the player in.
void OnEnteredGameServer(uint32_t serverTime);
// Tells it, once, what the app's Java side calls this device.
void ReportClientId();
