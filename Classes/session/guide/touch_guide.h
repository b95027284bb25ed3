// The place that a script leads the player to. A touch there completes the guide. One elsewhere is refused by
// a forced guide, and cancels a free one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Classes/session/guide/guide_arrow.h"
#include "ga/types.h"

struct TouchGuide {
    static constexpr unsigned kHalfDark = 0x80000000;

    bool Contains(POINTF point) const { return PtInRectF(&m_rcGuideTouch, point); }
    // Whether a finger may touch anything there.
    bool Allows(POINTF point) const { return !m_bGuideState || !m_bGuideForce || Contains(point); }
    bool HoldsPlayer() const { return m_bGuideState && m_holdsPlayer; }
    // Each ends it and has the scripts go on that wait for it. After Cancel no waiting function is called.
    void Complete();
    void Cancel();

    void Draw();

    bool m_bGuideState = false;  // whether it is up
    bool m_bGuideForce = true;
    bool m_holdsPlayer = false;
    bool m_bGuideBeginInRect = false;    // a touch counts only when it has begun there, too
    bool m_bGuideTouchInControl = true;  // until it is cancelled
    RECTF m_rcGuideTouch;

    bool m_bGuideShowFrame = false;
    ArrowSide m_nGuideArrowTo = ArrowSide::Any;
    std::vector<std::string> m_lines;  // of the bubble
    // Whether all else is darkened, and in which colour.
    bool m_bBlackScreenGuide = false;
    unsigned m_unBlackScreenGuideParam = kHalfDark;

    // Scripts keep these here.
    bool m_bIsGuideOver = false;
    bool m_bGuideMonster = false;
};

TouchGuide& GetTouchGuide();

// A forced one holds the main player. The second brings the page to the front, which is known by a part of
// its layout's name; false when that is hidden or lacks the control.
bool OpenGuideNow(int left, int top, int right, int bottom, int textId, bool force, bool frame);
bool OpenGuideNow(std::string_view page, int control, int textId, bool force, bool frame);
// The same, but the player stays free.
void SetGuideParameter(bool frame, bool force, int textId, RECTF page, RECTF touch);
// Shows the last one again, or hides it. It forgets the next two settings.
void SetGuideState(bool on);
void SetGuideArrowTo(int side);
void SetBlackScreenGuide(bool on, unsigned colour);
// While a script leads the player, announcements wait. False also lets him move again.
void SetIsDoingWaitTouchGuide(bool isWaiting);

// Whether a guide leads the player, or waits for him.
bool IsGuideRunning();

// Ends all that a script may have left on the screen to lead the player, and lets him touch it again.
void ClearAllSceneGuide();

// An icon in the middle of the darkened screen.
struct PictureGuide {
    void Draw() const;

    unsigned m_nPictureGuideImageSet;
    unsigned m_nPictureGuideIcon;
};

void OpenPictureGuideNow(int imageSet, int icon);
void ClosePictureGuideNow();
