// A banner over a fight that counts the seconds down: to something that begins, or to the settlement.
#pragma once

#include <string>

#include "Classes/kit/page.h"

class CDaojishiPage : public Page {
public:
    using Page::Open;
    // A text that takes the seconds left.
    void Open(int textId, int seconds = 5);
    // A fixed text. The same one goes on while it is shown.
    void Open(const std::string& caption, int seconds);
    void Close() override;

    // Whether the settlement opens when the count ends. One that ends without it lets the next one do so.
    void SetEndsFight(bool ends) { m_endsFight = ends; }
    bool EndsFight() const { return m_endsFight; }
    int GetSeconds() const { return m_secondsLeft; }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void start(int seconds);

    int m_secondsLeft = 0;
    int m_textId = 0;  // while there is no caption
    std::string m_caption;
    bool m_endsFight = true;
    unsigned m_openedAt = 0;   // ms
    unsigned m_countedAt = 0;  // ms
};

// For scripts. While the player lies dead the end of the fight waits until he rises or gives up.
void OpenDaoshu(const std::string& caption, int seconds, bool endsFight);
void OpenDaoshuOver(int seconds, int textId, bool endsFight);
void CloseDaoshu();
