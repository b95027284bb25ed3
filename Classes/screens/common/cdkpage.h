// Asks for the code without which some servers make no role.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/screens/common/code_dialog.h"

class CdkPage : public CodeDialog {
private:
    void Build() override;
    void DrawOver() override;
    void Send(const std::string& code) override;

    SeqAnim m_shine{16};
};
