// What others ask of skills and wings without including their screens.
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
