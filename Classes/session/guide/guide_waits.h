// What scripts wait for while they lead the player, whether they are suspended for it or have a function
// called.
#pragma once

// Follows the guide that was just opened.
class GuideWatch {
public:
    // The player has touched its control, or cancelled it.
    void OnTouch();
    bool IsTouched() const { return m_isTouched; }
    // Nobody can touch it anymore: a script has cleared it, or hidden its page.
    bool IsGone() const;
    bool WasObeyed() const { return m_wasObeyed; }

    // Takes the guide down and lets the player go, unless somebody waits for a later one by now.
    void End() const;

private:
    static inline unsigned s_latest = 0;

    const unsigned m_number = ++s_latest;
    bool m_isTouched = false;
    bool m_wasObeyed = false;
};

// Once a frame, after the screens have done what a tap asks for: whoever has waited long enough goes on. All
// ends when the game enters a scene or has lost the server. While roles are chosen or made no function is
// called.
void ContinueScripts();
