// What every script may ask and do in a fight.
#include "Classes/messages/handlers/lookup.h"
#include "Classes/openers/social.h"
#include "Classes/script/binding.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/requests.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/fight_effects.h"

using namespace lua;

namespace {

// Answers scripts' questions about a running fight and lets them act on it: counting monsters,
// placing waves, sending requests, playing screen effects and testing reach. The two helpers fetch
// the current scene on each call and cope with there being none. The other rows lead to functions
// of the game, and bindFights adds all four tables as globals.
int livingMonsters()
{
    // Each monster adds 1 or 0, so hit points of 120, 0 and 35 count as 2. The test is for a value
    // other than 0, not for one above it.
    int count = 0;
    if (const CScene* scene = GetCurrentScene()) {
        for (const CMonster* monster : scene->Monsters())
            count += monster->GetHP() != 0;
    }
    // No scene gives 0, the same answer as a scene whose monsters are all dead, so a script cannot
    // tell these apart.
    return count;
}

void placeWave()
{
    if (CScene* scene = GetCurrentScene())
        scene->CreateMonsterByStage();
}

constexpr Row kCourse[] = {
    {"GetCurSceneMonsterNum", call<livingMonsters>},
    {"CreateMonsterByStage", call<placeWave>},
    {"OpenFightResultPage", call<OpenFightResultPage>},
    {"StAAI", call<[](CShape& shape) { shape.StartAAI(); }>},
    {"AllShapeCanBeAttack", call<AllShapeCanBeAttack>},
    {"NotifyProtecterEscape", call<NotifyProtecterEscape>},
    {"ReLiveMercenary", call<ReLiveMercenary>},
    {"IsTouchEnd", call<IsTouchEnd>},
    {"EnableQTESkill", call<EnableQTESkill>},
    {"FinishQTESkill", call<FinishQTESkill>},
    {"IsQTEIsEnable", call<IsQTEIsEnable>},
    {"GetQTEDestShape", call<GetQTEDestShape>},
};

constexpr Row kRequests[] = {
    {"RequestEnterHuntScene", call<RequestEnterHuntScene>},
    {"RequestEnterWorldBoss", call<RequestEnterWorldBoss>},
    {"Enter5V1PVPScene", call<Enter5V1PVPScene>},
    {"RequestGuaJi", call<RequestGuaJi>},
    {"HireNow", call<HireNow>},
    {"PlayInheritSuccEffect", call<PlayInheritSuccEffect>, {true, ""}},
};

// Scripts can only tell it from nil.
struct Moment {};

// The lambda reduces the time to a yes or no: a value other than zero becomes an empty Moment and
// zero becomes nullopt. Scripts therefore cannot calculate with the result.
constexpr Row kEffects[] = {
    {"TimeRadioEffect", call<TimeRadioEffect>, {1000}},
    {"BlackEffect", call<BlackEffect>, {1000}},
    {"GetBlackEffectTime",
     call<[] { return GetBlackEffectTime() ? std::optional(Moment{}) : std::nullopt; }>},
    {"GetBlackEffectAliveTime", call<GetBlackEffectAliveTime>},
};

using Shape = const CShape*;
using Point = const kmVec3*;

// CheckCanAttack has six overloads here, starting from a shape or from a point with a float, and
// ending in a uint32_t, a CSkill or an int with five floats. pick names the exact parameter types,
// since the bare name would be ambiguous. IsCanHurt is bound without pick, so giving it a second
// overload would stop its row from compiling.
constexpr Row kReach[] = {
    {"IsCanHurt", call<IsCanHurt>},
    {"IsCanHurtEx", call<IsCanHurtEx>},
    {"CheckCanAttack", call<pick<Shape, Shape, uint32_t>(CheckCanAttack)>},
    {"CheckCanAttack", call<pick<Shape, Shape, CSkill*>(CheckCanAttack)>},
    {"CheckCanAttack", call<pick<Point, float, Shape, uint32_t>(CheckCanAttack)>},
    {"CheckCanAttack", call<pick<Point, float, Shape, CSkill*>(CheckCanAttack)>},
    {"CheckCanAttack", call<pick<Shape, Shape, int, float, float, float, float, float>(CheckCanAttack)>},
    {"CheckCanAttack",
     call<pick<Point, float, Shape, int, float, float, float, float, float>(CheckCanAttack)>},
    {"CheckCanAttackEx", call<pick<Shape, Shape, uint32_t>(CheckCanAttackEx)>},
};

}  // namespace

void bindFights(Package& package)
{
    package.addGlobals(kCourse);
    package.addGlobals(kRequests);
    package.addGlobals(kEffects);
    package.addGlobals(kReach);
}
