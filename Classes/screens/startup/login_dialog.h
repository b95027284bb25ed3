// What both login pages share: the living scene behind them, the notice of the login server, and the view
// that shows while a login is under way.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/screens/common/kinetic_list.h"
#include "ga/model/model_to_ui.h"
#include "ga/ui/dialog.h"
#include "ga/ui/effect.h"
#include "ga/ui/label.h"
#include "ga/ui/manager.h"

namespace ga::ui {
class Scrollbar;
}

class LoginDialog : public ga::ui::Dialog {
public:
    // The player's place in the queue, -1 for none. The wait begins anew.
    void SetQueuePosition(int position);
    bool IsConnecting() const { return m_isConnecting; }

    bool Create(const char* file) override;
    using Dialog::Open;
    void Open() override;
    void Close() override;
    void HandleInput() override;
    void Render() override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

protected:
    // What differs between the layouts.
    struct Places {
        unsigned effects;  // the first of the places of `effectFiles`
        std::vector<const char*> effectFiles;
        unsigned scrollbar;
        unsigned waitingText;
        const char* noticeFrame;  // a style of image set 0
    };
    explicit LoginDialog(Places places);

    // Shows the controls of the page, or the view of a login under way.
    virtual void ShowConnecting(bool connecting) = 0;
    // What lies between the scene and the controls while nothing is under way.
    virtual void DrawForm() = 0;

    // Has the player wait for a login, which begins once he sees that.
    void Connect(void (*login)());
    void OpenZoneList();

private:
    void giveUp();

    void drawScene();
    void drawNotice();
    void breakNotice();
    void drawWait();

    const Places m_places;

    std::vector<ga::ui::Effect> m_effects;
    ga::model::RenderModelToUI m_title;
    ga::model::RenderModelToUI m_lanterns;

    std::string m_notice;  // as it was broken into lines
    std::vector<std::string> m_lines;
    KineticList m_noticeList;
    ga::ui::Scrollbar* m_scrollbar = nullptr;
    FirstFinger m_finger;

    bool m_isConnecting = false;
    int m_queuePosition = -1;
    unsigned m_waited = 0;  // ms
    ga::ui::Manager::tagSequecenAnim m_wheel;
    float m_cloudOffset = 0;
};
