/*
 * Keeps at most one blow on offer, as a target and a time held here for the whole program; an
 * offer or a finished blow starts a pause of 3 seconds.
 */
#include "Classes/world/combat/qte.h"

#include "Classes/world/world_types.h"
#include "Classes/world/world_ui.h"
#include "ga/time/time.h"

namespace {

constexpr uint32_t kPause = 3000;
constexpr ShapeRef kNobody{kTypeNone, 0};

uint32_t g_lastQteTime = 0;
ShapeRef g_qteDest = kNobody;

}  // namespace

void EnableQTESkill(uint32_t destType, uint32_t destId)
{
    if (ga::time::GetCurTime() - g_lastQteTime <= kPause)
        return;
    if (!IsQTEIsEnable()) {
        g_qteDest = {destType, destId};
        GetWorldUi().OnBlowOffered();
    }
    // Reached also while a blow is on offer: the target stays, but the pause starts anew.
    g_lastQteTime = ga::time::GetCurTime();
}

void FinishQTESkill()
{
    ForgetQTE();
    g_lastQteTime = ga::time::GetCurTime();
}

void ForgetQTE()
{
    g_qteDest = kNobody;
}

bool IsQTEIsEnable()
{
    return g_qteDest.type != kTypeNone;
}

CShape* GetQTEDestShape()
{
    return g_qteDest.find();
}
