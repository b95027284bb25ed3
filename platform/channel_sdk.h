// The SDK of the channel that sold the app: players log in, pay and leave through it. It lives on the app's
// Java side and calls its own things UB. Render thread only; its answers come at the start of a later frame.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace platform {

// Who logged in. A text that the SDK doesn't give is "".
struct UBUser {
    std::string payChannel;
    std::string channelUserId;
    std::string channelUserName;
    std::string token;
    std::string time;
    std::string sign;
};

struct UBPayResult {
    std::string channelUserId;
    std::string channelUserName;
    std::string payOrderId;
};

// Values by name that go to the SDK and come back from it.
class Intent {
public:
    virtual ~Intent() = default;
    virtual void putText(const std::string& key, const std::string& value) = 0;
    virtual void putInt(const std::string& key, int32_t value) = 0;
    virtual void putLong(const std::string& key, int64_t value) = 0;
    virtual void putBool(const std::string& key, bool value) = 0;
    // "", 0 and false for what isn't there.
    virtual std::string getText(const std::string& key) const = 0;
    virtual int32_t getInt(const std::string& key) const = 0;
    virtual int64_t getLong(const std::string& key) const = 0;
    virtual bool getBool(const std::string& key) const = 0;
};

// What is bought. The price is in hundredths of the currency unit, `extra` a JSON text for the channel's
// server.
struct Purchase {
    std::string productId;
    std::string productName;
    int order = 0;
    int price = 0;
    std::string extra;
    Intent* intent = nullptr;
};

// Listeners must live until another one takes their place.

class UBUserActionListener {
public:
    virtual ~UBUserActionListener() = default;
    virtual void onLoginSuccess(const UBUser& user) = 0;
    // Null when the SDK gives no reason.
    virtual void onLoginFailed(const char* reason) = 0;
    virtual void onLogout() = 0;
};

class UBPayListener {
public:
    virtual ~UBPayListener() = default;
    virtual void onPaySuccess(const UBPayResult& result) = 0;
    virtual void onPayPending(const UBPayResult& result) = 0;
    virtual void onPayFail(const char* reason) = 0;
};

class UBExitListener {
public:
    virtual ~UBExitListener() = default;
    // 0: the player wants to leave. Else the SDK has no such question of its own, and the game has to ask.
    virtual void onExit(uint8_t flag) = 0;
};

class UBExtFuncListener {
public:
    virtual ~UBExtFuncListener() = default;
    // The intent may be null.
    virtual void onExtFunc(int event, const Intent* intent) = 0;
};

// This one stands for no SDK at all: nothing happens, and nobody answers.
class UBVexilProxy {
public:
    virtual ~UBVexilProxy() = default;

    virtual void setUserActionListener(UBUserActionListener* /*listener*/) {}
    virtual void login() {}
    virtual void logout() {}
    virtual void pay(const Purchase& /*purchase*/, UBPayListener* /*listener*/) {}
    // Has the player asked whether he wants to leave the game.
    virtual void exit(UBExitListener* /*listener*/) {}
    // Releases the SDK, at the end of the game.
    virtual void destroy() {}

    // "" and -1 for unknown ones.
    virtual std::string getPayChannel() { return {}; }
    virtual int getOperatorCode() { return -1; }

    // Null without an SDK.
    virtual std::unique_ptr<Intent> newIntent() { return nullptr; }
    // Whatever else the channel offers, by event number. The listener may be null.
    virtual void extFunc(UBExtFuncListener* /*listener*/, int /*event*/, const Intent& /*intent*/) {}
};

// No SDK until a real one is set; null brings that back.
void setChannelSdk(UBVexilProxy* sdk);
UBVexilProxy& channelSdk();

}  // namespace platform
