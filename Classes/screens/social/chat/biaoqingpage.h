// The faces that can be put into a line of the chat. They travel as their codes.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CBiaoqingPage : public Page {
public:
    using Page::Open;
    void Open() override { Page::Open(false); }

private:
    void Build() override;
    void DrawOver() override;

    std::vector<SeqAnim> m_faces;
};
