// The strip on which announcements scroll by from right to left, one behind the other.
#pragma once

#include <deque>
#include <string>

#include "Classes/kit/page.h"

class CPublicNotifyPage : public Page {
public:
    struct PublicNotify {
        std::string text;  // with colour tags
        float x;           // from the strip's left edge
        float width;
    };

    // It also goes into the chat.
    void AddNotify(const std::string& text);
    const std::deque<PublicNotify>& GetNotices() const { return m_notices; }

    // The frame draws it above all screens, be it shown or not.
    void RenderNotify();

private:
    void Draw() override {}

    std::deque<PublicNotify> m_notices;  // the oldest first
};
