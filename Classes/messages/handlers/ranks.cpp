// Who leads in what: the leaderboards, the ranks of the tower, and how the player stands in the arena.
#include "Classes/net/records/ranks.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/wanted.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/arena/jingjichangpage2.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/screens/modes/events/thousandkillpage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/modes/trials/endlesstrialrankpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"

class CEndlessTrialPage;

using ga::math::saturate;
using Update = Cmd::tagLogicRankUpdate;

namespace {

constexpr int kHighestGrade = 21;
constexpr int kNoOpponent = 10873;  // a text

// The list of the leaderboards that shows one of the server's.
int kindOf(uint32_t list)
{
    switch (list) {
        case Update::kMoney:
            return CTheChartsPage::kMoney;
        case Update::kPowers:
            return CTheChartsPage::kPowers;
        case Update::kOnlineTimes:
            return CTheChartsPage::kOnlineTimes;
        case Update::kTower:
            return CTheChartsPage::kFloors;
        default:
            return CTheChartsPage::kLevels;
    }
}

int valueOf(uint32_t list, const Update::Entry& entry)
{
    if (list == Update::kLevels)
        return saturate<int>(entry.level);
    return saturate<int>(list == Update::kOnlineTimes ? entry.value / 3600 : entry.value);
}

void showTower(const std::vector<Update::Entry>& entries)
{
    std::vector<TowerRank> ranks;
    for (const auto& entry : entries)
        ranks.push_back({.playerId = static_cast<int>(entry.playerId),
                         .rank = static_cast<int>(entry.rank),
                         .value = static_cast<int>(entry.value),
                         .occupation = static_cast<int>(entry.occupation),
                         .second = static_cast<int>(entry.second),
                         .name = std::string(Cmd::text(entry.name))});
    CallPage(&CEndlessTrialRankPage::SetRanks, std::move(ranks));
    if (!IsPageOpen<CTheChartsPage>() && IsPageOpen<CEndlessTrialPage>() &&
        IsStillWanted(*GetPage<CEndlessTrialRankPage>()))
        CallPage(&CEndlessTrialRankPage::Appear);
}

// All points that led to a grade, and those within it.
int scoreOf(int grade, int points)
{
    const int64_t perGrade = cellNumber(GetAdvanceTable(), 1, "advancepoint");
    return saturate<int>(points + (std::clamp(grade, 1, kHighestGrade) - 1) * perGrade);
}

void showArena(CTheChartsPage& charts)
{
    charts.TrueOpen();
    if (!charts.IsVisible() && IsStillWanted(charts))
        ClosePage<CTheArenaDirectPage>();
}

void HandleLogicRankUpdate(const Cmd::tagLogicRankUpdate& update, const RecordReader& msg,
                           CTheChartsPage& charts)
{
    auto entries = msg.entries<Update::Entry>(sizeof update, update.count);
    std::erase_if(entries, [](const Update::Entry& entry) { return !entry.name[0] || entry.playerId == 0; });
    if (!charts.IsVisible()) {
        if (update.list == Update::kTower)
            showTower(entries);
        return;
    }
    if (update.list == Update::kVips)
        return charts.TrueOpen();
    const int kind = kindOf(update.list);
    charts.SetShowSize(kind, saturate<int>(update.count));
    for (const auto& entry : entries)
        charts.AllPlayerRefresh({.kind = kind,
                                 .rank = saturate<int>(entry.rank),
                                 .id = entry.playerId,
                                 .name = std::string(Cmd::text(entry.name)),
                                 .occupation = saturate<int>(entry.occupation),
                                 .occupationLevel = saturate<int>(entry.occupationLevel),
                                 .value = valueOf(update.list, entry),
                                 .power = kind == CTheChartsPage::kFloors ? saturate<int>(entry.second) : 0});
    charts.PlayerOneselfRefresh(kind, saturate<int>(update.own.rank), valueOf(update.list, update.own));
    charts.TrueOpen();
}

void Handle1v1FightRank(const Cmd::tag1v1Ranks& ranks, const RecordReader& msg, CTheChartsPage& charts)
{
    if (ranks.list > ranks.kBefore) {
        charts.PlayerOneselfRefresh(CTheChartsPage::kArena, 0, 0);
        return showArena(charts);
    }
    const int kind = ranks.list == ranks.kBefore ? CTheChartsPage::kFormerArena : CTheChartsPage::kArena;
    charts.SetShowSize(kind, saturate<int>(ranks.count));
    for (const auto& entry : msg.entries<Cmd::tag1v1Ranks::Entry>(sizeof ranks, ranks.count))
        charts.AllPlayerRefresh({.kind = kind,
                                 .rank = entry.rank,
                                 .id = entry.playerId,
                                 .name = std::string(Cmd::text(entry.name)),
                                 .occupation = entry.occupation,
                                 .occupationLevel = entry.occupationLevel,
                                 .level = entry.level,
                                 .value = entry.score,
                                 .power = entry.power});
    charts.PlayerOneselfRefresh(kind, ranks.ownRank, ranks.ownScore);
    showArena(charts);
}

void HandleOffLineArenaRank(const Cmd::tagOfflineArenaRanks& ranks, const RecordReader& msg,
                            CTheChartsPage& charts)
{
    const int kind = ranks.list == ranks.kSecondList ? CTheChartsPage::kFormerArena : CTheChartsPage::kArena;
    charts.SetShowSize(kind, saturate<int>(ranks.count));
    for (const auto& entry : msg.entries<Cmd::tagOfflineArenaRanks::Entry>(sizeof ranks, ranks.count))
        charts.AllPlayerRefresh({.kind = kind,
                                 .rank = entry.rank,
                                 .id = entry.playerId,
                                 .name = std::string(Cmd::text(entry.name)),
                                 .level = entry.level,
                                 .value = scoreOf(entry.grade, entry.points),
                                 .power = entry.power});
    charts.PlayerOneselfRefresh(kind, ranks.ownRank, 0);
    showArena(charts);
}

void HandleLadderRankList(const Cmd::tagLadderRanks& ranks, const RecordReader& msg, CTheChartsPage& charts)
{
    for (const auto& entry : msg.entries<Cmd::tagLadderRanks::Entry>(sizeof ranks, ranks.count)) {
        if (entry.name[0])
            charts.AllPlayerRefresh({.kind = CTheChartsPage::kLadder,
                                     .rank = entry.rank,
                                     .id = entry.playerId,
                                     .name = std::string(Cmd::text(entry.name)),
                                     .occupation = entry.occupation,
                                     .occupationLevel = entry.occupationLevel,
                                     .level = entry.level,
                                     .value = entry.power});
    }
    charts.TrueOpen();
}

void HandleThousandKillRank(const Cmd::tagThousandKillRanks& ranks, const RecordReader& msg,
                            CThousandKillPage& page)
{
    CThousandKillPage::tagThousandKillRankList list = {
        .firstFigure = ranks.firstFigure, .secondFigure = ranks.secondFigure, .killers = {}};
    for (const auto& entry : msg.entries<Cmd::tagThousandKillRanks::Entry>(sizeof ranks, ranks.count))
        list.killers.push_back({.name = std::string(Cmd::text(entry.name)),
                                .id = entry.playerId,
                                .level = entry.level,
                                .occupation = entry.occupation,
                                .occupationLevel = entry.occupationLevel,
                                .score = entry.score,
                                .tieBreak = entry.tieBreak});
    page.SetRankListData(std::move(list));
    if (IsStillWanted(page))
        page.Open();
}

void HandleFightRecord(const Cmd::tagArenaRecords& records, const RecordReader& msg, CPlayer& player)
{
    PlayerArena& arena = player.m_arena;
    arena.fightLev = records.grade;
    arena.point = records.points;
    arena.rank = records.rank;
    arena.records = msg.entries<sArenaReocrd>(sizeof records, records.count);
}

// All but the main player himself.
std::vector<std::unique_ptr<CPlayer>> readFighters(const RecordReader& msg,
                                                   const Cmd::tagArenaFighter& answer, const CPlayer& me)
{
    std::vector<std::unique_ptr<CPlayer>> fighters;
    const auto text = answer.length > 0 ? msg.inflate(sizeof answer, answer.length) : std::nullopt;
    for (const Json& fighter : Json::parse(text.value_or("")).items()) {
        auto player = std::make_unique<CPlayer>();
        if (fighter.isText() && player->json_decode(fighter.text()) && player->GetID() != 0 &&
            player->GetID() != me.GetID())
            fighters.push_back(std::move(player));
    }
    return fighters;
}

// They wait in the scene, unseen, until the bout begins. Who has left the arena meanwhile fights nobody.
void HandleLogicArenaFighter(const Cmd::tagArenaFighter& answer, const RecordReader& msg,
                             const CPlayer& player, CScene& scene, CJingJiChangPage2& list,
                             CTheArenaFightPreparePage& page)
{
    if (list.IsVisible())
        return list.ShowOpponents(readFighters(msg, answer, player));
    if (answer.length == 0)
        return TNoastL(kNoOpponent);
    if (page.IsVisible() || GetCurrentSceneID() != scene_id::kArena)
        return;
    std::vector<std::unique_ptr<CPlayer>> fighters = readFighters(msg, answer, player);
    if (fighters.empty())
        return;
    fighters.front()->SetVisible(false);
    page.ClearVsPlayerInfo();
    page.AddVsPlayerInfo(*scene.AddObject(std::move(fighters.front())));
    CallPage(&CTheArenaDirectPage::SetPairing, false);
    ClosePage<CTheArenaDirectPage>();
    page.Open();
}

}  // namespace

void addRankMessages(MessageTables& tables)
{
    tables.on(HandleLogicRankUpdate, "MSG_CG_LOGIC_RANKUPDATE");
    tables.on(Handle1v1FightRank, "MSG_CG_1V1_RANK");
    tables.on(HandleOffLineArenaRank, "MSG_OFFLINE_ARENA_RANK");
    tables.on(HandleLadderRankList, "MSG_CG_GET_LADDER_RANKLIST");
    tables.on(HandleThousandKillRank, "MSG_CG_1V1_RANK");
    tables.on(HandleFightRecord, "MSG_FIGHT_RECORD");
    tables.on(HandleLogicArenaFighter, "MSG_GC_LOGIC_ARENA_FIGHTER");
}
