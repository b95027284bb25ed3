// A channel for a computer: whoever plays is logged in at once, as a guest, and can buy nothing.
#pragma once

#include "platform/channel_sdk.h"

namespace host {

class DesktopChannel : public platform::UBVexilProxy {
public:
    void setUserActionListener(platform::UBUserActionListener* listener) override { listener_ = listener; }
    void login() override;
    void logout() override;
    void pay(const platform::Purchase& purchase, platform::UBPayListener* listener) override;
    // The game asks the player itself.
    void exit(platform::UBExitListener* listener) override;
    std::string getPayChannel() override { return "desktop"; }

private:
    platform::UBUserActionListener* listener_ = nullptr;
};

}  // namespace host
