// What both login pages share: the living scene behind them, the notice of the login server, and the view
// that shows while a login is under way.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/kit/scroll_text.h"
#include "ga/model/model_to_ui.h"
#include "ga/ui/effect.h"

class LoginDialog : public Page {
public:
    // The player's place in the queue, -1 for none. The wait for an answer begins anew.
    void SetQueuePosition(int position);
    bool IsConnecting() const { return m_isConnecting; }

    void Open() override;
    void Open(bool popup) override;
    void Close() override;

protected:
    // What differs between the layouts.
    struct Places {
        unsigned effects;  // where the first effect plays, and the others after it
        std::vector<const char*> effectFiles;
        unsigned waitingText;
        unsigned scrollbar;           // of the notice
        const char* noticeFrame;      // a style of image set 0
        unsigned patience = 0;        // ms that it waits for an answer; 0 for as long as the link lasts
        bool isSceneInFront = false;  // of the layout's panels, and the notice of its controls
    };
    explicit LoginDialog(Places places);

    void Build() override;
    void Update() override;
    void Draw() override;

    static constexpr int kLoginSound = 10;
    static constexpr int kZoneSound = 13;
    // What a control does while no login is under way.
    void OnFormClick(unsigned id, Action action, int sound);

    // Shows the view of a login under way, or the controls of the page.
    void SetConnecting(bool connecting);
    // The same for what the page has of its own.
    virtual void ShowForm(bool show) = 0;
    // Draws what lies behind its controls.
    virtual void DrawForm() = 0;

    // Has the player wait for a login. The request, which may block, is made once he sees that; it gives
    // false when it could not be sent.
    void LogIn(std::function<bool()> request);
    void OpenZoneList();
    static void PlayIntroVideo();

private:
    void requestLogin();
    bool isAnswerLost() const;
    void giveUp(int notice);
    void cancelLogin();

    void drawScene();
    void drawNotice();
    void breakNotice(std::string_view notice);
    void drawWait();
    void drawClouds(const RECTF& area);

    const Places m_places;

    std::vector<ga::ui::Effect> m_effects;
    ga::model::RenderModelToUI m_title;
    ga::model::RenderModelToUI m_lanterns;

    std::string m_notice;
    ScrollText m_noticeText{*this};

    bool m_isConnecting = false;
    bool m_isWaitSeen = false;
    std::function<bool()> m_request;
    bool m_hasRequested = false;  // and waits for the server, not for the channel
    int m_queuePosition = -1;
    unsigned m_waited = 0;  // ms
    float m_cloudOffset = 0;
    SeqAnim m_wheel;
};
