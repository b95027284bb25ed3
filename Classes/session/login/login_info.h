// What the way into the game learns and hands on: login servers, zones, the chosen game server, update
// addresses and the digests of the updated files. Render thread only.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

namespace versionupdate {

// --- Login servers

struct tagDownLoginServerInfo {
    std::string address;  // a name or a dotted address: connect by name
    int port = 0;
};

// The downloaded list; empty when the client knows only its built-in server.
std::vector<tagDownLoginServerInfo>& GetLoginServerList();
// The server for the next login request, which also has the connection enciphered with the login key: call it
// between Disconnect and the connect. Picks one at random and stays with it.
tagDownLoginServerInfo GetRandLoginServerInfo();
// Has the next request pick anew, after a failed connect.
void ForgetLoginServer();

// --- Game server and zones

// The game server that the login server named, and what the player shows there to get in.
struct tagLogicServerInfo {
    std::string address;  // dotted
    int port = 0;
    std::string token;
    std::string account;
    int userId = 0;
};
tagLogicServerInfo& GetLogicServerInfo();

struct tagGameServerInfo {
    int id = 0;
    std::string name;
    std::string group;
    int state = 0;  // 0 closed; 1 to 3 open, by how full it is
};
std::vector<tagGameServerInfo>& GetServerListInfo();
std::vector<tagGameServerInfo>& GetRecommendServerListInfo();

// What the login server has to say to everybody.
std::string& GetLoginNotice();

// --- Updates

// The folder of the update files, with its last "/".
void SetUpdateURL(const std::string& url);
const std::string& GetUpdateURL();
// Where players get a whole new version of the app.
void SetUpdatePackURL(const std::string& url);
const std::string& GetUpdatePackURL();
// The version of the update files.
void SetCdnVersion(const std::string& version);
const std::string& GetCdnVersion();

// MD5 texts by path, as the downloaded file list names both: "script/common.lua.gazpk".
void SetFileCodes(std::unordered_map<std::string, std::string> codes);
// The MD5 text of a file by its plain name; "" when the list lacks it, and before there is a list.
std::string GetMd5CodeByFileName(const std::string& name);
// What the list has for a script of this content: the MD5 text of all before its first zero byte. Any thread.
std::string GetScriptDigest(std::span<const uint8_t> content);

}  // namespace versionupdate
