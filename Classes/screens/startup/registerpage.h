// Makes a new account.
#pragma once

#include <string>

#include "Classes/kit/hinted_box.h"
#include "Classes/kit/page.h"

class CRegisterPage : public Page {
public:
    void ClearEditData();
    // What the login server says: 1 when the account is made.
    void OnRegAccountResult(int result, const std::string& account, const std::string& password);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void registerAccount();
    void stopWaiting();
    void drawPointer();

    HintedBox m_account;
    HintedBox m_password;
    PagePicture m_pointer{*this, "interfacetexture/qingdianji.png"};
    unsigned m_pointingTime = 0;  // ms
    bool m_isWaiting = false;     // for the login server
    unsigned m_waited = 0;        // ms
};
