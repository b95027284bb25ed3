// The login with an account of the channel that sold the app, or of an outside service.
#pragma once

#include <functional>
#include <string>

#include "Classes/screens/startup/login_dialog.h"
#include "platform/channel_sdk.h"

// Hears of the channel's account.
class UBUserActionListenerImpl : public platform::UBUserActionListener {
public:
    void onLoginSuccess(const platform::UBUser& user) override;
    void onLoginFailed(const char* reason) override;
    void onLogout() override;
};

class CQuvLandPage : public LoginDialog {
public:
    CQuvLandPage();
    ~CQuvLandPage() override;

    // Picks the zone that the login enters: the last one, or a good one.
    void ServerDetected();
    // The zone that the player has picked himself.
    void SetCurInfo(int zone, const char* name);
    int GetCurZoneID() const { return m_zone; }
    const char* GetCurZoneName();

    // The controls of the login mode, or the view of a login under way.
    void ShowDrox(bool controls) { SetConnecting(!controls); }
    void ControlsShow() { SetConnecting(false); }
    void ControlsHideAll() { SetConnecting(true); }
    // Whether the player can cancel the login.
    void SetChangeServerEnble(bool enable);

    // Logs in to the chosen zone with the channel's account, or with what an outside service answered.
    void LogInWith(const platform::UBUser& user);
    void OnThreePartyReturnToken(const char* platform, const char* token);
    void OnFaceBookLoginReturn(const char* id);
    void OnGoogleLoginReturn(const char* id);
    void OnTaiWanLoginReturn(const char* id);

protected:
    void Build() override;
    void Update() override;
    void ShowForm(bool show) override;
    void Draw() override;
    void DrawForm() override;

private:
    void logInToChannel();
    void logInByType(int type, const char* id);

    int m_zone = 0;
    PagePicture m_card{*this, "interfacetexture/yuan_dl.png"};
    UBUserActionListenerImpl m_listener;
};
