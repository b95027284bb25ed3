// The app's Java side as the game sees it: through JNI on the phone, plain C++ on the desktop.
#pragma once

#include <string>

namespace platform {

// Texts about the device, in the order the login records list them.
struct DeviceInfo {
    std::string localMacAddress;  // names the device in login requests
    std::string model;
    std::string osVersion;
    std::string imei;
    std::string macAddress;
    std::string channelCode;
    std::string providerName;
    std::string cpuInfo;
    std::string totalMemory;
    std::string screenSize;
};

// Commands of the game to the shell. The numbers are a contract with the app's Java side.
enum ShellCommand {
    kFirstChannelButton = 0,  // beside the roles; the text is {"userId":7}
    kSecondChannelButton = 1,
    kOpenAccountCentre = 3,
    kPlayIntroVideo = 7,
    kLogInAtFirstService = 9,  // outside services that vouch for players
    kLogInAtSecondService = 10,
    kClearFolder = 12,             // the text is its path
    kAskAccountCentre = 13,        // "1" when there is one
    kAskSecondChannelButton = 17,  // "1" when there is one
    kAskDeviceText = 20,
    kTellInviteCode = 24,  // the text holds the player's code and a link
    kOpenAddress = 28,
    kTellAccount = 30,  // the text is its number
    kAskClientId = 31,
    kTellRoleLevel = 35,  // the text is {"RoleLevel":"7"}
    kSharePost = 36,  // the text is {"Name":"…","Caption":"…","Link":"…","Description":"…","Picture":"…"}
};

// Render thread only. What the shell doesn't know is "" or 0.
class Shell {
public:
    virtual ~Shell() = default;
    // Runs a command, and may answer it.
    virtual std::string call(int /*command*/, const std::string& /*text*/) { return {}; }
    // All of it: a phone asks for numbers that identify it. Who needs one text takes one of the next two.
    virtual DeviceInfo deviceInfo() { return {}; }
    virtual std::string channelCode() { return deviceInfo().channelCode; }
    virtual std::string localMacAddress() { return deviceInfo().localMacAddress; }
    // Where voice records lie; no trailing "/".
    virtual std::string externalStoragePath() { return {}; }
    // Not 0 on a mobile data network.
    virtual int networkType() { return 0; }

    // What the value means is the shell's affair.
    virtual void vibrate(int /*value*/) {}
    // Shows a page in the browser.
    virtual void openUrl(const std::string& /*url*/) {}

    virtual void startRecording() {}
    virtual void stopRecording() {}
    virtual void playVoice(const std::string& /*path*/) {}
};

// A shell that knows nothing until a real one is set; null brings it back.
void setShell(Shell* shell);
Shell& shell();

}  // namespace platform
