// The login with account and password, for clients without a channel's account.
#pragma once

#include <string>

#include "Classes/screens/common/hinted_box.h"
#include "Classes/screens/startup/login_dialog.h"

class CLoginPage : public LoginDialog {
public:
    CLoginPage();

    // Picks the zone that the login enters: the last one, or a good one.
    void InitData();
    // The zone that the player picks himself.
    void SetCurZoneID(int zone);
    int GetCurZoneID() const { return m_zone; }

    void SetName(const char* name);
    void SetPWD(const char* password);
    std::string GetName() const;
    std::string GetPWD() const;
    // Whether the password is to be kept.
    bool IsRemembered() const { return m_isRemembered; }

    // The view of a login under way, and back.
    void HideAll();
    void ReShow();

    bool Create(const char* file) override;
    void HandleInput() override;
    void Render() override;
    void OnImeClose() override;
    void keyBackClicked() override;

protected:
    void ShowConnecting(bool connecting) override;
    void DrawForm() override;

private:
    void logIn();

    HintedBox m_account;
    HintedBox m_password;
    int m_zone = 0;
    bool m_isRemembered = true;
    ga::ui::Manager::tagSequecenAnim m_glow;
};
