// The strip of the town that shows the newest line of the chat for a while, counts unread private ones, and
// opens the chat room. It has two looks: beside the folded main bar it is long, else it is short.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/page.h"
#include "Classes/screens/social/chat/chat_art.h"
#include "Classes/screens/social/chat/chat_history.h"

class CChatPage : public Page {
public:
    using Page::Open;
    void Open() override { ShowWindow(true); }
    // The long look.
    void ShowText(bool show) { m_isLong = show; }

    void AddChatContent(ChatHistory::Line line);
    // Those of others that came while the chat room was closed.
    int GetUnread() const { return m_unread; }
    void ForgetUnread() { m_unread = 0; }
    void Clear();

private:
    // The controls of a look.
    struct Look {
        unsigned button;
        unsigned text;
        unsigned badge;
        float reach;  // of the text, in widths of its control
        BubbleSize bubble;
    };
    static const Look kLong, kShort;

    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    const Look& look() const { return m_isLong ? kLong : kShort; }
    std::string cutFor(const Look& look);
    bool showsLine() const;
    void openRoom();
    void drawLine();

    bool m_isLong = true;
    ChatHistory::Line m_line;
    std::string m_longText;
    std::string m_shortText;
    unsigned m_lineTime = 0;  // ms
    int m_unread = 0;
};
