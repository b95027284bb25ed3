// The login with account and password, for clients without a channel's account.
#pragma once

#include <string>

#include "Classes/kit/hinted_box.h"
#include "Classes/screens/startup/login_dialog.h"

namespace versionupdate {
struct tagGameServerInfo;
}

class CLoginPage : public LoginDialog {
public:
    CLoginPage();

    // Picks the zone that the login enters: the last one, or a good one.
    void InitData();
    // The zone that the player has picked himself.
    void SetCurZoneID(int zone);
    int GetCurZoneID() const { return m_zone; }

    void SetName(const std::string& name) { m_account.SetText(name); }
    void SetPWD(const std::string& password) { m_password.SetText(password); }
    std::string GetName() const { return m_account.GetText(); }
    std::string GetPWD() const { return m_password.GetText(); }
    // Whether the password is kept for the next time.
    bool IsRemembered() const { return m_isRemembered; }

    // The view of a login under way, and back.
    void HideAll() { SetConnecting(true); }
    void ReShow() { SetConnecting(false); }

protected:
    void Build() override;
    void Update() override;
    void Draw() override;
    void ShowForm(bool show) override;
    void DrawForm() override;

private:
    void showZone(int label, const versionupdate::tagGameServerInfo& zone);
    void logIn();
    void openRegistration();

    HintedBox m_account;
    HintedBox m_password;
    std::string m_version;
    int m_zone = 0;
    bool m_isRemembered = true;
    SeqAnim m_glow;
};
