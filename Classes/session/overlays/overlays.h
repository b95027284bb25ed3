// All that is drawn over the screens for a while, and in which states of the game. Each piece has a header
// with the functions that start it; its Draw also has it go on by one frame. All go when the role leaves.
#pragma once

#include "Classes/session/guide/goods_arrow.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/session/overlays/cell_marks.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/session/overlays/fade.h"
#include "Classes/session/overlays/flights.h"
#include "Classes/session/overlays/full_screen.h"
#include "Classes/session/overlays/gains.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/session/overlays/pointers.h"
#include "Classes/session/overlays/tips.h"

class Overlays {
public:
    // Steps of the frame, in their order: each covers those before it.
    void DrawGuides();
    void DrawRewards();
    void DrawCelebrations();
    void DrawTips();
    void DrawFullScreen();

    TouchGuide touchGuide;
    std::optional<PictureGuide> pictureGuide;
    GoodsArrow goodsArrow;
    std::optional<PageArrow> pageArrow;
    std::optional<ButtonAnimation> buttonAnimation;
    FingerGuide finger;
    PlacedEffect controlParticles;
    PlacedEffect controlParticles2;

    GoodsDrop goodsDrop;
    Flights flights;
    CellMarks cellMarks;
    TaskReward taskReward;
    FightPowerGain fightPower;

    ReadyCountdown readyGo;
    ReadyCountdown ready;
    CountingSentence countingSentence;
    WaitingText waitingText;
    MonsterRefresh monsterRefresh;

    Celebration celebration;
    TitleStamp titleStamp;
    SkillUnlock skillUnlock;

    PropertyChanges propertyChanges;
    SkillNotices skillNotices;
    FloatingTips tips;

    RedScreen redScreen;
    ZoomingIcon zoomingIcon;
    ScreenParticles screenParticles;
    ScreenFade fade;
    AnimNotice animNotice;
};

// Don't keep them beyond the frame.
Overlays& GetOverlays();
