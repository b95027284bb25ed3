/*
 * Draws the overlays of one shared object in five steps of a frame. The state of the game, asked
 * anew each time, decides which of the pieces bound to it are drawn, skipped, or emptied so that
 * they don't come back later.
 */
#include "Classes/session/overlays/overlays.h"

#include "Classes/openers/tasks.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"

namespace {

bool isInTown()
{
    return GetGameState() == E_MAINLOOP;
}

bool isInTownOrFight()
{
    return isInTown() || GetGameState() == E_FIGHTLOOP;
}

bool isInTownFightOrArena()
{
    return isInTownOrFight() || GetGameState() == E_JINGJICHANG;
}

}  // namespace

// Made at the first call and owned by the GameManager; once that lets go of it, the next call
// makes an empty set.
Overlays& GetOverlays()
{
    std::unique_ptr<Overlays>& overlays = GameManager::GetInstance()->m_pOverlays;
    if (!overlays)
        overlays = std::make_unique<Overlays>();
    return *overlays;
}

void Overlays::DrawGuides()
{
    if (pictureGuide)
        pictureGuide->Draw();
    if (pageArrow)
        pageArrow->Draw();
    touchGuide.Draw();
}

void Overlays::DrawRewards()
{
    // Called in every state, as it clears itself where goods may not show.
    goodsDrop.Draw(isInTownFightOrArena());
    if (isInTownFightOrArena()) {
        flights.DrawArrivals();
        controlParticles.Draw();
        fightPower.DrawParticles();
    }
    if (isInTownOrFight()) {
        flights.DrawParticles();
        controlParticles2.Draw();
    }
    if (GetGameState() == E_WAITINGENTERSCENE)
        readyGo = {};
    readyGo.Draw(true);
    ready.Draw(false);
    if (isInTown())
        cellMarks.Draw();
}

void Overlays::DrawCelebrations()
{
    if (isInTownFightOrArena()) {
        waitingText.Draw();
        fightPower.Draw();
        celebration.Draw();
        if (celebration.GetKind() >= Celebration::kPop)
            titleStamp.Draw();
        skillUnlock.Draw();
        finger.Draw();
        if (buttonAnimation)
            buttonAnimation->Draw();
    }
    // Elsewhere they are dropped, or old changes would appear on the way back into town.
    if (isInTown())
        propertyChanges.Draw();
    else
        propertyChanges.m_changes.clear();
}

void Overlays::DrawTips()
{
    countingSentence.Draw();
    taskReward.Draw();
    skillNotices.Draw();
    tips.Draw();
}

void Overlays::DrawFullScreen()
{
    redScreen.Draw();
    DrawAchievementPicture(isInTownOrFight());
    zoomingIcon.Draw();
    screenParticles.Draw();
    fade.Draw();
    if (!isInTownOrFight())
        animNotice = {};
    // Emptied only after their Draw, unlike animNotice, so these two still draw once in the frame
    // of the change.
    if (!isInTownFightOrArena()) {
        zoomingIcon = {};
        screenParticles = {};
    }
    animNotice.Draw();
}
