/*
 * Sets camps, buffs and strength for the overlord's fight, and tells from a timetable whether it
 * can be entered. Setting and clearing the state both look up the activity's scene first and do
 * nothing outside it; then they walk through all players there. The gate needs no scene: it
 * compares a second of the day with the two periods of the table.
 */
#include "Classes/world/rules/modes/overlord.h"

#include <array>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/combat.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"

namespace {

enum Camp { kOthers = 1, kOverlord = 3 };
enum Buff { kAttack = 7, kGiant = 8, kCurve = 13, kGhost = 30 };

constexpr unsigned kAnger = 75;

void crown(CPlayer& player, float attack, float size, unsigned duration, int ghost)
{
    const int length = ga::math::saturate<int>(duration);
    player.SetCamp(kOverlord);
    player.SetGhostModelId(ga::math::saturate<unsigned>(ghost));  // the last buff asks for it
    player.AddBufferEx(kCurve, 1, length);
    player.AddBufferEx(kAttack, attack, length);
    player.AddBufferEx(kGiant, size, length);
    player.AddBufferEx(kGhost, 1, length);
}

void refresh(CPlayer& player)
{
    player.SetHP(player.GetMaxHP());
    player.SetMP(player.GetMaxMP());
    player.SetNq(kAnger);
    player.ResetSkillCoolDownTime();
    // Everybody's values are refilled here, but only the main player's own reset is reported to
    // the server.
    if (!player.IsMainPlayer())
        return;
    auto report = player.StateReport(Cmd::tagPlayerStateReport::kReset);
    SendMsgToServer(report);
}

}  // namespace

CScene* GetOverlordScene()
{
    // Without a main player there is no scene either, so the test for the activity is never
    // reached.
    CScene* scene = GetMainPlayer() ? GetCurrentScene() : nullptr;
    return scene && IsMeInActivityScene(kOverlordActivity, scene->GetSceneID()) ? scene : nullptr;
}

void SetBaWangState(unsigned overlordId, bool beginsAnew, float attack, float size, unsigned duration,
                    int ghost)
{
    const CScene* scene = GetOverlordScene();
    if (!scene)
        return;
    for (CPlayer* player : scene->Players()) {
        // If nobody in the scene has this id, all land in the same camp and none is crowned.
        if (player->GetID() == overlordId)
            crown(*player, attack, size, duration, ghost);
        else
            player->SetCamp(kOthers);
        if (beginsAnew)
            refresh(*player);
    }
}

void ClearBawangState()
{
    CScene* scene = GetOverlordScene();
    if (!scene)
        return;
    for (CPlayer* player : scene->Players()) {
        player->SetCamp(kOthers);
        player->DeleteAllBuffer();
    }
    scene->KillAllMonster(false, true);
}

OverlordGate GetOverlordGate(int second)
{
    const zConfigTable* table = GetSiLinGeDouTimeTable();
    if (!table)
        return {OverlordGate::kIsOver};
    const auto read = [table](int period, const char* hour, const char* minute) {
        // In seconds of the day: 20 and 30 give 73800. Widened before multiplying, so that odd
        // cells can't overflow.
        return int64_t{table->cellToInt32(period, hour)} * 3600 +
               int64_t{table->cellToInt32(period, minute)} * 60;
    };
    constexpr std::array kPeriods = {1, 2};
    for (const int period : kPeriods) {
        // The opening second belongs to the period, the closing one doesn't. Both periods are
        // tested before any notice, so an open one wins over one that is near.
        if (second >= read(period, "OPENTIMEHOUR", "OPENTIMEMIN") &&
            second < read(period, "CLOSETIMEHOUR", "CLOSETIMEMIN"))
            return {OverlordGate::kOpen};
    }
    // The first row's notice holds for both periods. With 5 minutes, 200 seconds before an opening
    // gives kOpensSoon with 200 left, while 301 seconds before it is too early.
    const int64_t notice = int64_t{table->cellToInt32(1, "NOTIFYESCAPEMIN")} * 60;
    for (const int period : kPeriods) {
        const int64_t left = read(period, "OPENTIMEHOUR", "OPENTIMEMIN") - second;
        if (left > 0 && left <= notice)
            return {OverlordGate::kOpensSoon, static_cast<int>(left)};
    }
    // Reached when no period is open or near. For a first opening at 20:00, second 64800 is hour
    // 18 and gives kNotYet.
    return {second / 3600 < table->cellToInt32(1, "OPENTIMEHOUR") ? OverlordGate::kNotYet
                                                                  : OverlordGate::kIsOver};
}
