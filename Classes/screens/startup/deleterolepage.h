// Has the player type "ok" before a role is deleted.
#pragma once

#include "Classes/kit/page.h"

class CDeleteRolePage : public Page {
public:
    using Dialog::Open;
    void Open() override;

private:
    void Build() override;
    void Draw() override;

    void confirm();
    void cancel();
};
