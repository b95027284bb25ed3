// Exchanges a code for gifts.
#pragma once

#include "Classes/screens/common/code_dialog.h"

class CConversionCodePage : public CodeDialog {
private:
    void Build() override;
    void Send(const std::string& code) override;
};
