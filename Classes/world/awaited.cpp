#include "Classes/world/awaited.h"

#include <algorithm>
#include <cstddef>
#include <string_view>
#include <utility>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/activities.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/escort.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/growth.h"
#include "Classes/net/records/invites.h"
#include "Classes/net/records/mail.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/offers.h"
#include "Classes/net/records/overlord.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/salary.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/union_battle.h"
#include "Classes/net/records/unions.h"
#include "Classes/world/game.h"
#include "Classes/world/request_log.h"
#include "Classes/world/server_clock.h"
#include "platform/clock.h"

namespace {

// Extended messages have a number of their own behind the one that they share.
template <uint8_t Param>
constexpr int numberOf(const Cmd::GameMsg<Param>*)
{
    return Param;
}
template <int32_t SubCode>
constexpr int numberOf(const Cmd::GameMsgEx<SubCode>*)
{
    return SubCode << 8 | Cmd::kExtendedMessage;
}
template <class Record>
constexpr int kNumber = numberOf(static_cast<const Record*>(nullptr));

int numberOf(const RecordReader& record)
{
    const auto header = record.as<Cmd::tagGameMsgEx>();
    return header.byParam == Cmd::kExtendedMessage ? header.subCode << 8 | header.byParam : header.byParam;
}

// Beside the answers' numbers: it is over as soon as the server has heard it; or it isn't to be asked twice.
constexpr int kHeard = 0, kNever = -1;

template <class... Records>
int untilHeard(int number)
{
    return ((number == kNumber<Records>) || ...) ? kHeard : kNever;
}

// What ends a call of the server's or the player's script that can be made twice, and nothing else happens.
int answerTo(std::string_view call)
{
    constexpr std::string_view kForCards[] = {"s_bosschoujiang", "s_finishzzd", "s_openkilloverlottery"};
    constexpr std::string_view kQuestions[] = {"daoshimonsterdata",
                                               "notify_BossState",
                                               "notify_requestelitebossdata",
                                               "notify_requestonlinepkdata",
                                               "notify_requestpkoverdata",
                                               "notify_requestsummonbossdata",
                                               "s_bzzch",
                                               "s_bzzchBossTime",
                                               "s_getunionbattledata",
                                               "s_getunionbattleisopen",
                                               "s_requestconvertshopinfo",
                                               "s_requestscoreshoppinginfo",
                                               "s_requestshoppinginfo",
                                               "s_requestunionshoppinginfo"};
    if (std::ranges::count(kForCards, call) > 0)
        return kNumber<Cmd::tagUpdateLottery>;
    return std::ranges::count(kQuestions, call) > 0 ? kHeard : kNever;
}

// The same for records.
int answerTo(const RecordReader& request)
{
    switch (const int number = numberOf(request)) {
        case kNumber<Cmd::tagRelay>:
            return answerTo(RecordReader(request.bytes(sizeof(Cmd::tagRelay), INT64_MAX)));
        case kNumber<Cmd::tagCmdToMe>:
            return answerTo(RecordReader(request.bytes(sizeof(Cmd::tagCmdToMe), INT64_MAX)));
        case kNumber<Cmd::tagParamNotify>:
            return answerTo(request.text(offsetof(Cmd::tagParamNotify, function)));
        case kNumber<Cmd::tagPickCard>:  // the first row is free
            return request.as<Cmd::tagPickCard>().row == Cmd::tagPickCard::kFirstRow ? kHeard : kNever;
        case kNumber<Cmd::tagClientSceneOver>:
            return kNumber<Cmd::tagSceneCalculate>;
        case kNumber<Cmd::tagDuelSearch>:
            return kNumber<Cmd::tagArenaFighter>;
        case kNumber<Cmd::tagMsgUnionFightRankFighter>:
        case kNumber<Cmd::tagNextFloor>:
            return number;
        default:
            // What screens show, and what holds anyway.
            return untilHeard<
                Cmd::tag1v1Ranks, Cmd::tagBaWangRooms, Cmd::tagFriendUpdateMsg, Cmd::tagGameNotice,
                Cmd::tagGetDartVehicles, Cmd::tagGetLadderList, Cmd::tagGetRobberList, Cmd::tagHirablePlayers,
                Cmd::tagHiredPlayerInterface, Cmd::tagHireHistory, Cmd::tagHorcruxInfo, Cmd::tagInviteCode,
                Cmd::tagLadderFightRecord, Cmd::tagLadderRanks, Cmd::tagLineList, Cmd::tagMsgQueryShareInfo,
                Cmd::tagMsgSalaryGetInfo, Cmd::tagMsgSalaryRecords, Cmd::tagOfflineOpponents,
                Cmd::tagQuestLogicRank, Cmd::tagQuestMail, Cmd::tagQuestNearby, Cmd::tagQustHistoryArenaRank,
                Cmd::tagQustHistoryLadderRank, Cmd::tagReadMail, Cmd::tagSearchPlayer, Cmd::tagSevenDaysGifts,
                Cmd::tagStarPlayers, Cmd::tagThousandKillRanks, Cmd::tagUnionFighterRanks, Cmd::tagUnionList,
                Cmd::tagUnionMembers, Cmd::tagUnionQuestInfo, Cmd::tagUnionRanks, Cmd::tagUpdateGameActivity,
                Cmd::tagVisibleTeamList, Cmd::tagWingAdvances, Cmd::tagBattleCheck, Cmd::tagDelMail,
                Cmd::tagEnteredScene, Cmd::tagMsgQuitTeam, Cmd::tagPlayerLoadingFinished,
                Cmd::tagSingleSceneRequest>(number);
    }
}

}  // namespace

void Awaited::noteRequest(std::span<const uint8_t> record)
{
    std::erase_if(m_entries, isOver);
    const RecordReader request(record);
    const int called = answerTo(ScriptState::called()),
              answer = called != kNever ? called : answerTo(request);
    if (answer != kNever) {
        std::erase_if(m_entries,
                      [&](const Entry& entry) { return std::ranges::equal(entry.question, record); });
        return add({.answer = answer, .question = {record.begin(), record.end()}});
    }
    const int number = numberOf(request);
    if (number == kNumber<Cmd::tagRemoteCall>)
        add({.answer = number});
    else if (number == kNumber<Cmd::tagRemoteCallNoBlock>)
        add({.answer = kHeard});
    else if (number == kNumber<Cmd::tagGetBossFightCall>)  // if he has paid, he finds the boss there
        add({.answer = number, .act = [](bool) { SendNotifyToServer("notify_requestsummonbossdata", ""); }});
}

void Awaited::noteAnswer(std::span<const uint8_t> record)
{
    const int number = numberOf(RecordReader(record));
    std::erase_if(m_entries, [number](const Entry& entry) { return entry.answer == number; });
}

void Awaited::add(Matter matter, Act act)
{
    std::erase_if(m_entries, [matter](const Entry& entry) { return entry.matter == matter; });
    add({.matter = matter, .act = std::move(act)});
}

void Awaited::add(Entry entry)
{
    entry.since = platform::gameClock().realMs();
    m_entries.push_back(std::move(entry));
}

void Awaited::takeBack(Matter matter)
{
    const auto found = std::ranges::find(m_entries, matter, &Entry::matter);
    if (found == m_entries.end())
        return;
    const Act act = std::move(found->act);
    m_entries.erase(found);
    act(false);
}

bool Awaited::isAwaited(Matter matter, uint32_t limit) const
{
    const auto found = std::ranges::find(m_entries, matter, &Entry::matter);
    return found != m_entries.end() && platform::gameClock().realMs() - found->since < limit;
}

bool Awaited::isEmpty() const
{
    return std::ranges::all_of(m_entries, isOver);
}

void Awaited::onNextLink()
{
    for (Entry& entry : std::exchange(m_entries, {})) {
        if (isOver(entry))
            continue;
        if (!entry.question.empty())
            SendRequest(std::span(entry.question));
        if (entry.act)
            entry.act(true);
    }
}

bool Awaited::isOver(const Entry& entry)
{
    return entry.answer == kHeard && GetServerClock().hasHeard(entry.since);
}
