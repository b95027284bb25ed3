// The salary's box: tells how an exchange has ended, or asks where to send what the player gets.
#pragma once

#include <string>

#include "Classes/kit/page.h"

// Scripts know the numbers.
enum class SalaryMsgStyle { Form = 1, Notice, LeadsToRecords, LeadsToTasks };

class CSalaryMsg : public Page {
public:
    using Page::Open;
    // The form is for a commodity.
    void Open(SalaryMsgStyle style, const std::string& title, const std::string& text, int commodity = 0);
    // What the player has typed is nobody else's business.
    void ForgetRole() override { forgetForm(); }

private:
    void Build() override;
    void DrawGround() override;
    void DrawUnder() override;

    void confirm();
    void send();
    void forgetForm();
    void openTasks();

    SalaryMsgStyle m_style = SalaryMsgStyle::Notice;
    int m_commodity = 0;
    int m_option = -1;
    PagePicture m_picture{*this, "interfacetexture/fanlibj2.jpg"};
};
