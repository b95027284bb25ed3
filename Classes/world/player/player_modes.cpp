// A player in the modes of play: stages, the endless tower, caves, mines, idle hunting and the ladder.
#include "Classes/data/data_tables.h"
#include "Classes/net/records/player.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/ladder.h"
#include "Classes/world/send_request.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

namespace {

// Applies each play mode to the player, with its state kept outside these functions: best scores
// in a map by stage, the tower floor in a script variable, mining as a buffer, idle hunting as a
// flag, a start time and an AI. NextFloor prepares the player and the view first and asks the
// server last.
constexpr int kMiningBuff = 6;
constexpr uint32_t kIdleHuntingAi = 88;
constexpr int kTopFloor = 60;
constexpr int kTopFloorText = 11258;

}  // namespace

bool CPlayer::SaveMapScore(int map, int stage, int score)
{
    // The key is map times 1000 plus stage, so map 3, stage 12 gives 3012; stages have to stay
    // below 1000 to keep keys apart.
    const tagMapFinishItem result{map, stage, score};
    int& best = m_mapScores.try_emplace(result.key(), result).first->second.score;
    best = std::max(best, score);
    return true;
}

int CPlayer::GetMapScrore(int map, int stage) const
{
    const auto found = m_mapScores.find(tagMapFinishItem{map, stage}.key());
    return found == m_mapScores.end() ? -1 : found->second.score;
}

bool CPlayer::NextFloor(bool showReward)
{
    const CPlayer* main = GetMainPlayer();
    if (!GetScript() || !main)
        return false;
    const int floor = main->GetVarInt("T_SHOWFLOOR");
    // At floor 60 the player is refused and sent back, yet the result is still true: false only
    // means that the script or the main player is missing.
    if (floor >= kTopFloor) {
        GetWorldUi().OnRefused(kTopFloorText);
        ReturnToMainLoopGame();
        return true;
    }

    SetPosXY(4, -1);
    DeleteAllBuffer();
    SetHP(GetMaxHP());
    SetMP(GetMaxMP());
    ResetSkillCoolDownTime();
    GetWorldUi().OnTowerFloor(floor + 1, showReward);
    SetIsArrive(true);
    GetGameView().SetCurViewPos(GetPosX(), GetPosY());
    BeginCannotMove(0);
    Cmd::tagNextFloor request;
    SendMsgToServer(Repeatable(request));
    return true;
}

int CPlayer::GetzzdID() const
{
    // The first row that his level opens wins, not the highest, so the order of the rows decides.
    if (const zConfigTable* caves = GetSpiderCavesTable())
        for (const zConfigTable::Row row : caves->rows())
            if (caves->cellToInt32(row.key(), "OpenLevel") <= GetLevel())
                return ga::math::str2int32(row.key());
    return 0;
}

void CPlayer::BeginMining()
{
    SetAnimScale(1);
    AddBuffer(kMiningBuff);
}

void CPlayer::StopMining()
{
    DelBuffer(kMiningBuff);
}

void CPlayer::BeginGuaJi()
{
    m_bGuaJi = true;
    m_dwGuaJiLastTime = ga::time::GetCurTime();
    StartAAI(kIdleHuntingAi);
}

void CPlayer::StopGuaJi()
{
    m_bGuaJi = false;
    GetAAI().UnLock();
    StopAAI();
}

bool CPlayer::GetIsCanChallengeLadder() const
{
    return GetCurHaveFightTime(*this) > 0;
}

bool CPlayer::GetIsNewEnterIn()
{
    // Reading clears the mark, so a second call gives false until it is set again.
    return std::exchange(m_bIsNewEnterIn, false);
}
