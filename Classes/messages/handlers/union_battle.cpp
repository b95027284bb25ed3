// The battle of the unions: its ranks, its reports, and the matches that the player asks for.
#include "Classes/net/records/union_battle.h"

#include "Classes/kit/questions.h"
#include "Classes/messages/dispatch.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

// Each in the place of its rank. A rank beyond their number has none.
template <class Entry, class List, class Describe>
CUnionBattlePage::tagRankDataList readRanks(const List& list, const RecordReader& msg, Describe describe)
{
    // The entries start right behind the fixed part of the record, hence the offset of sizeof
    // list.
    const auto entries = msg.entries<Entry>(sizeof list, list.count);
    CUnionBattlePage::tagRankDataList ranks{.myRank = list.ownRank, .myPoints = list.ownPoints, .rows = {}};
    ranks.rows.resize(entries.size());
    // Ranks count from one and rows from zero. With three entries, rank 3 fills rows[2], while
    // ranks 0 and 4 are skipped because they would write outside the vector. A place that no entry
    // claims keeps its default row, and of two entries with the same rank the later one stays.
    for (const Entry& entry : entries)
        if (entry.rank >= 1 && entry.rank <= entries.size())
            ranks.rows[entry.rank - 1] = describe(entry);
    return ranks;
}

void HandleUnionFighterRankData(const Cmd::tagUnionFighterRanks& list, const RecordReader& msg,
                                CUnionBattlePage& page)
{
    using Fighter = Cmd::tagUnionFighterRanks::Fighter;
    page.SetFighterRankDataList(readRanks<Fighter>(list, msg, [](const Fighter& fighter) {
        // The page counts points in an int, so a greater number stops at the largest int and
        // doesn't turn negative.
        return CUnionBattlePage::tagRankData{static_cast<int>(fighter.id),
                                             std::string(Cmd::text(fighter.name)),
                                             saturate<int>(fighter.points)};
    }));
}

void HandleUnionFightRankData(const Cmd::tagUnionRanks& list, const RecordReader& msg, CUnionBattlePage& page)
{
    using Union = Cmd::tagUnionRanks::Union;
    page.SetUnionRankDataList(readRanks<Union>(list, msg, [](const Union& other) {
        // These entries give no id to the row, so it gets 0.
        return CUnionBattlePage::tagRankData{0, std::string(Cmd::text(other.name)),
                                             saturate<int>(other.points)};
    }));
}

void HandleUnionFightRankFighter(const Cmd::tagMsgUnionFightRankFighter& answer, CUnionBattlePage& page)
{
    constexpr int kRefused = 160099;
    // Refusal is tested before op, so a refused answer can't start a match even if its op says
    // accepted. An answer that is neither refused nor accepted changes nothing.
    if (answer.result == answer.kIsRefused || answer.result == answer.kIsRefusedToo) {
        page.RefuseMatch();
        Tell(kRefused);
    } else if (answer.op == answer.kAccepted) {
        page.AcceptMatch(answer.value);
    }
}

void HandleUnionFightReport(const Cmd::tagUnionFightReport& report, const RecordReader& msg,
                            CUnionBattlePage& page)
{
    // Such a report only says that there are ranks to fetch. The request is an empty record of the
    // same type that HandleUnionFighterRankData takes, and that handler fills the page when the
    // ranks arrive.
    if (report.kind == report.kRanks || report.kind == report.kRanksToo) {
        Cmd::tagUnionFighterRanks request{};
        SendMsgToServer(Repeatable(request));
    } else if (report.kind == report.kValue) {
        page.SetReportValue(report.value);
    } else {
        // Every other kind is a line of text that follows the fixed part, and its kind goes along
        // with it.
        page.AddBatteleInfo(msg.text(sizeof report), report.kind);
    }
}

}  // namespace

void addUnionBattleMessages(MessageTables& tables)
{
    tables.on(HandleUnionFighterRankData, "");
    tables.on(HandleUnionFightRankData, "");
    tables.on(HandleUnionFightRankFighter, "");
    tables.on(HandleUnionFightReport, "");
}
