// Tells of red packets that other players hand out, one after the other, with a button that grabs them.
#pragma once

#include <deque>
#include <optional>

#include "Classes/kit/page.h"
#include "Classes/screens/social/chat/chat_history.h"

class CRedPacketNotifyPage : public Page {
public:
    // The player knows of it from now on.
    void AddInfo(const tagRedPacketInfo& packet);
    using Page::Open;
    // Only while there is one.
    void Open() override;
    void Close() override { ShowWindow(false); }
    void ForgetRole() override { Reset(); }
    // Null without one.
    const tagRedPacketInfo* GetCurInfo() const { return m_packet ? &*m_packet : nullptr; }
    void ClearCurInfo() { m_packet.reset(); }
    void Reset();

private:
    void Update() override;
    void DrawOver() override;

    std::deque<tagRedPacketInfo> m_queue;
    std::optional<tagRedPacketInfo> m_packet;  // the one that is shown
    unsigned m_shownAt = 0;                    // ms
    bool m_canGrab = false;
};
