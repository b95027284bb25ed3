// Makes a new account.
#pragma once

#include <string>

#include "Classes/kit/hinted_box.h"
#include "ga/ui/dialog.h"

class CRegisterPage : public ga::ui::Dialog {
public:
    ~CRegisterPage() override;

    void ClearEditData();
    // What the login server says: 1 when the account is made.
    void OnRegAccountResult(int result, const std::string& account, const std::string& password);

    bool Create(const char* file) override;
    void HandleInput() override;
    void Render() override;

private:
    void registerAccount();
    void stopWaiting();
    void drawPointer();

    HintedBox m_account;
    HintedBox m_password;
    unsigned m_pointer = 0;       // a texture
    unsigned m_pointingTime = 0;  // ms
    bool m_isWaiting = false;     // for the login server
    unsigned m_waited = 0;        // ms
};
