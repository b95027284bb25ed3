// Asks a guest whether he wants an account, or only to see his number.
#pragma once

#include "Classes/kit/page.h"

class CAccountBindingPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void Draw() override;
    void DrawUnder() override;
};
