// What the pages share in which the player types a code. They lead back to the settings.
#pragma once

#include <string>

#include "Classes/kit/page.h"

class CodeDialog : public Page {
public:
    using Page::Open;
    void Open() override;
    void EmplyInputBox();

protected:
    enum Id { FRAME = 1002, BOX = 1003, SEND = 2000, CLOSE = 2001 };

    void Build() override;
    // What was typed, which may be nothing.
    virtual void Send(const std::string& code) = 0;
};
