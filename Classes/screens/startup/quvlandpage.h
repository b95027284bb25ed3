// The login with an account of the channel that sold the app, or of somebody else.
#pragma once

#include <string>

#include "Classes/screens/startup/login_dialog.h"

class CQuvLandPage : public LoginDialog {
public:
    CQuvLandPage();
    ~CQuvLandPage() override;

    // Picks the zone that the login enters: the last one, or a good one.
    void ServerDetected();
    // The zone that the player picks himself.
    void SetCurInfo(int zone, const char* name);
    int GetCurZoneID() const { return m_zone; }
    const char* GetCurZoneName() const;

    // Shows what a player can log in with, or the view of a login under way.
    void ShowDrox(bool controls);
    void ControlsShow();
    void ControlsHideAll();
    // Whether the player can cancel the login.
    void SetChangeServerEnble(bool enable);

    // What outside accounts answer.
    void OnThreePartyReturnToken(const char* platform, const char* token);
    void OnFaceBookLoginReturn(const char* id);
    void OnGoogleLoginReturn(const char* id);
    void OnTaiWanLoginReturn(const char* id);
};
