// What the app's Java side does on a phone, for a computer. It has no channel accounts and records no voice.
#pragma once

#include "platform/shell.h"

namespace host {

class DesktopShell : public platform::Shell {
public:
    std::string call(int code, const std::string& text) override;
    platform::DeviceInfo deviceInfo() override;
    std::string externalStoragePath() override;
};

}  // namespace host
