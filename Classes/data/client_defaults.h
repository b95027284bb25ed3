// What a client knows before it has talked to any server, and which parts of the fight power are shown.
#pragma once

#include <string>

// The settings with their built-in values, named as in the files that change them.
struct PublicDefine {
    int ClientVersion = 1;
    int ResourceUpdate = 1;    // 0: no file list, and scripts aren't checked against it
    int LastGameLandType = 3;  // 0: log in with account and password, 1 to 3: with the channel's account
    int InternalVersion = 1;   // 0: the account page logs in by number, for tests
    std::string loginServerListURL;  // "": the login server below is the only one
    std::string DefineIP = "127.0.0.1";
    int LoginPort = 50002;
    std::string LoginKey = "0123456789abcdef";  // enciphers the talk with the login server

    // For the channels' own tools; the game doesn't read these.
    std::string mixServer;
    std::string ppServer;
    std::string outServer;
    std::string yueyuServer;
    std::string androidCB2Server;
    int IP_IS_DOMAIN = 1;
    bool VideoRecord = false;
    std::string AppID = "100000001";

    // Set by the login server while a shop reviews this version: some pages hide features then.
    bool submitVersion = false;
};

class PublicDefineConfig : public PublicDefine {
public:
    static PublicDefineConfig* getInstance();
    // The next getInstance starts from the built-in values.
    static void destroy();

    // Takes the settings that came with the app, if there are any. Downloaded files don't count: an old one
    // would hide the version of a new app.
    void loadPackaged();
    // 0 when the file is missing or lacks one of the first four settings.
    int loadXmlFile(const std::string& file);
};

bool IsSubmitVersion();

// Reads "data/totalpowershow.xml"; 0 when it doesn't name every part.
int LoadTotalPowerShowConfig();
// Of "StoneShow", "WingShow", "HorcuxShow" and "EquipShow".
bool getTotalPowerShown(const char* part);
