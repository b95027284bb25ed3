// Where a guest finds his number.
#pragma once

#include "Classes/kit/hinted_box.h"
#include "Classes/kit/page.h"

class CVisitorIDPage : public Page {
public:
    // Empties both boxes, as going back does, so that one role's input isn't left for the next.
    void ForgetRole() override { clear(); }

private:
    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    void clear();

    HintedBox m_id;
    HintedBox m_password;
};
