// What others ask of skills, wings and sprites without including their screens.
#pragma once

// CMasterTestPage: the skills that a trial allows, in slots from 1 on.
struct TrialSlot {
    bool isOpen = false;
    int skill = -1;
    int imageSet = 0;
    int icon = 0;
};

TrialSlot GetTrialSlot(int slot);                                 // GetSkillByIndex
void SetTrialSkill(int slot, int skill, int imageSet, int icon);  // SetCurSelectSkill
void ReturnToTrial();                                             // BeginPopup
void OpenWingInfoPage(int wing);                                  // CWingInfo::Open
bool GetCanCollectSpriteFree();                                   // CSpriteCollectPage
void BuyAndFeedSprite();    // CSpriteMetrailBuyPage, when the server has sold what it takes
void BuyAndUpStarSprite();  // the same
