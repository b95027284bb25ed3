// The openers whose screens aren't written yet: they do nothing. Each moves to its screen when that comes.
#include "Classes/screens/openers.h"

// clang-format off

// --- Start-up and roles
void ReShowSelectRolePage() {}
void ReShowCreateRolePage() {}
void SetRandNameFromSer(bool, const std::string&) {}
void OpenSystemPageToExit() {}

// --- HUD
void ResetMainBarPage() {}
void ResetNameBarPage() {}
void TouchExistScene() {}
void TouchAddHPBt(bool) {}
bool HasGameNotify() { return false; }
void ShowPublicNotify(const std::string&) {}

// --- Bag and equipment

// --- Skills and sprites

// --- Stages
void OpenExerciseBrowsePage(bool) {}
void OpenBasicExercisePage(int, bool) {}

// --- Modes
bool HasEnteredPlunderScene() { return false; }
bool HasEnteredEscortScene() { return false; }
void SetForeverGuardReset(bool) {}

// --- Tasks and rewards
void OpenBountyMissionPage(bool) {}
bool HasLiBaoGoods() { return false; }

// --- Chat, teams and unions
void AddNoticeToChat(const std::string&) {}
void OpenMyTeamMiniPage(int) {}
void ResetMercenaryNameBarPage() {}

// --- Shops
void OpenQIFUPage() {}
