// The openers whose screens aren't written yet: they do nothing. Each moves to its screen when that comes.
#include "Classes/screens/openers/common.h"
#include "Classes/screens/openers/duels.h"
#include "Classes/screens/openers/equipment.h"
#include "Classes/screens/openers/hud.h"
#include "Classes/screens/openers/modes.h"
#include "Classes/screens/openers/shops.h"
#include "Classes/screens/openers/social.h"
#include "Classes/screens/openers/stages.h"
#include "Classes/screens/openers/tasks.h"
#include "Classes/screens/openers/unions.h"

// clang-format off

// --- Bag and equipment

// --- Skills and sprites

// --- Stages

// --- Modes
void RemoveStarOpponent() {}
void ForgetStarOpponent() {}

// --- Tasks and rewards

// --- Chat, teams and unions
void SetMercenaryId(const CPlayer&) {}
bool HasStarOpponent() { return false; }
CPlayer* AddStarOpponent(CScene&) { return {}; }
bool TakePartners(std::span<const Cmd::UnionMember>) { return false; }
void OpenPartnerSystemPage(int, int, int, int) {}
void ResetMercenaryNameBarPage() {}
void PlayReLiveSuccEffect(unsigned) {}
