/*
 * Begins a fight between the main player and a copy of another, and shows how it ended. StartBout
 * runs the scene's Ready script first, then sets camps, enemy and fight state, and last gives both
 * health bars the opponent's id. Settlement works from the records kept on the player and replaces
 * the health bars with the tally.
 */
#include "Classes/screens/modes/arena/bout.h"

#include <string_view>

#include "Classes/net/record.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/arena_rewards.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/language.h"
#include "ga/math/util.h"

namespace {

// Settlement draws one of these at random for a lost bout.
constexpr int kFirstComfort = 28200, kLastComfort = 28203;  // texts

void showGains(const sArenaReocrd& record)
{
    const std::pair<std::string_view, int> gains[] = {
        {"jingjijifen", record.points},
        {"money", record.money},
        {"rongyuzhi", record.honour},
        {Cmd::text(record.firstGoods), record.firstCount},
        {Cmd::text(record.secondGoods), record.secondCount},
    };
    for (const auto& [key, count] : gains)
        RewardObtain(std::string(key), count);
}

}  // namespace

// Without a scene or a main player nothing is changed, the opponent included.
void StartBout(CPlayer& opponent, FIGHTSCENESTATE state)
{
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    if (!scene || !player)
        return;
    const unsigned id = opponent.GetID();
    scene->ExcuteScriptFunction("Ready", static_cast<int>(id), 0, 0);
    opponent.PreLoadAllSkill();
    // The two need different camps. The ladder page puts the player back into camp 1 when he
    // leaves.
    opponent.SetCamp(3);
    player->SetCamp(2);
    player->ResetSkillCoolDownTime();
    // The flag stays on the player from bout to bout, so it is cleared at each start.
    player->m_arena.isResultSent = false;
    opponent.m_nEnemyID = static_cast<int>(player->GetID());
    GetRoleState().m_eFightSceneState = state;
    // A star's scene has begun with its pages, and with those that Ready has opened.
    if (state != FIGHTSCENESTATE_STAR)
        SetGameState(E_JINGJICHANG);
    CallPage(&CJingJiChangeMyHpPage::SetEnemyPlayerId, id);
    CallPage(&CJingJiChangeEnemyHpPage::SetEnemyPlayerId, id);
}

void RestoreFighter(CPlayer& player)
{
    player.SetHP(player.GetMaxHP());
    player.SetMP(player.GetMaxMP());
    player.ResetSkillCoolDownTime();
}

void Settlement(const char* result, int value)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Gains are shown before the verdict is known, so even an unknown result brings them up.
    if (!player->m_arena.records.empty())
        showGains(player->m_arena.records.back());
    // Must not be null, since the view measures the string.
    const std::string_view end = result;
    std::string verdict;
    if (end == "victory")
        verdict = DescribeStanding(*player);
    else if (end == "failure")
        verdict = ga::language::GetStringByID(ga::math::MathRandNumber(kFirstComfort, kLastComfort));
    // Any word but the two leaves the verdict empty; then the health bars stay and no tally opens.
    if (verdict.empty())
        return;
    ShowJingJiChangHpPage(0);
    OpenTally(CCopyActivityTallyPage::kOfArena, value, 0, verdict, "");
}
