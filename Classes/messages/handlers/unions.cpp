// Unions: the player's own, with its members, buildings and events, and those that he can join.
#include "Classes/net/records/unions.h"

#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/screens/social/unions/gameunionlistpage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/screens/social/unions/unionbuildingpage.h"
#include "Classes/screens/social/unions/unionhallpage.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

// Only named as the argument of ClosePage below, so a declaration is enough here.
class CPopUp3Page;

using ga::language::formatText;
using ga::math::saturate;

namespace {

// Takes the array by reference, so Cmd::text still sees its width. As a plain pointer the field
// would lose it.
template <size_t Width>
std::string textOf(const char (&field)[Width])
{
    return std::string(Cmd::text(field));
}

// Turns one event into a line for the page of the player's own union. The server picks the text by
// its id, and the kind decides what is filled into it: the name alone, the name and an office, or
// the name and a number.
void HandleUnionInfo(const Cmd::tagUnionEvent& event, CMyGameUnionInfoPage& formal,
                     CMyTrainUnionInfoPage& training)
{
    const auto textId = static_cast<int>(event.textId);
    const std::string name = MakeReadable(Cmd::text(event.name));
    // The same value is an office for kAppointed and a plain number for kCounted. It is looked up
    // as an office for every kind, but only kAppointed uses the result.
    const std::string office = ga::language::GetStringByID(GetUnionOfficeTextInEvents(event.value));
    std::string text;
    // Other kinds, and an appointment to an office without a text, match no branch. Their line
    // stays empty and is still passed on with its time.
    if (event.kind == event.kNamed || event.kind == event.kNamedToo)
        text = formatText(textId, name);
    else if (event.kind == event.kAppointed && !office.empty())
        text = formatText(textId, name, office);
    else if (event.kind == event.kCounted)
        text = formatText(textId, name, event.value);

    // The event doesn't say which union it belongs to, so the player's union type chooses the
    // page. With neither type the event is dropped.
    if (GetOwnUnionType() == kTrainingUnion)
        training.SetUnionRecord(event.time, text);
    else if (GetOwnUnionType() == kFormalUnion)
        formal.SetUnionRecord(event.time, text);
}

// What can grow flies to the player, too.
void showChange(CUnionHallPage& hall, uint32_t before, uint32_t now, CUnionHallPage::Gain gain,
                const char* goods)
{
    if (before == now || !hall.IsVisible())
        return;
    // The effect plays for a loss as well as for a gain. Only the goods below need growth.
    hall.StartPartSystem(gain);
    // Growth is certain here, so the unsigned difference can't wrap: from 100 to 250 it is 150.
    // The cap keeps a huge one within int, so from 0 to 3000000000 it is 2147483647.
    if (now > before)
        GoodsDropKnapsack(goods, static_cast<int>(std::min<uint32_t>(now - before, INT32_MAX)));
}

void HandleUpdatePlayerUnion(const Cmd::tagUpdatePlayerUnion& update, CPlayer& player,
                             CMyGameUnionInfoPage& page, CInputNumOrTextPage& input)
{
    // The new info goes in before the union's id is tested, since the test decides whether the
    // player still has a union after this update.
    player.SetUnionMyInfo(update.info);
    player.syscUnion();
    if (player.m_union.m_nUnionID > 0)
        return;
    // From here on the player has no union. Members and events are cleared as well as the page
    // closed, so that nothing of the old union is left for the next one.
    page.ClearMemberList();
    page.ClearUnionRecord();
    ClosePage<CMyGameUnionInfoPage>();
    // The input page asks for other things too, so it is closed only when its question was about
    // the union.
    const EINPUTNUMORTEXT_TYPE asked = input.GetInputType();
    if (asked == EINPUT_UNION_POWER_LIMIT || asked == EINPUT_UNION_DECLARATION)
        ClosePage<CInputNumOrTextPage>();
    ClosePage<CPopUp3Page>();
}

void HandleUnionInfoArray(const Cmd::tagUnionEvents& events, const RecordReader& msg,
                          CMyGameUnionInfoPage& formal, CMyTrainUnionInfoPage& training)
{
    // Each entry takes the path of a single event, in the order of the list.
    for (const auto& event : msg.entries<Cmd::tagUnionEvent>(sizeof events, events.count))
        HandleUnionInfo(event, formal, training);
}

// One record serves both sorts of union, and some of its fields change their meaning with the
// sort. The player's data is updated first, then the info is built for the page that fits.
void HandleUnionQuestInfo(const Cmd::tagUnionQuestInfo& answer, CMyGameUnionInfoPage& formal,
                          CMyTrainUnionInfoPage& training, CUnionBuildingPage& building)
{
    constexpr int kTrainingName = 100181;
    const bool isTraining = answer.kind > 0;
    ga::console::OutputEx(10, isTraining ? "训练营公会信息\n" : "正式公会信息\n");
    GuildPage::tagMyGameUnionInfo info;
    info.name = textOf(answer.name);
    // Without a main player the pages still get their info. Degree and class are kept for a formal
    // union only, because a training union uses the degree for its stage.
    if (CPlayer* player = GetMainPlayer()) {
        player->m_union.m_nUnionPosition = static_cast<int>(answer.me.office);
        if (!isTraining) {
            player->m_union.m_nUnionDegree = static_cast<int>(answer.degree);
            player->m_union.m_nUnionClass = static_cast<int>(answer.level);
        }
    }
    if (isTraining) {
        // A training union is named after its stage and class. If that text comes out empty, the
        // name from the record stays.
        if (const std::string name = formatText(kTrainingName, answer.degree, answer.trainingClass);
            !name.empty())
            info.name = name;
        info.trainingStage = answer.degree;
        // For a training union this field of the player's own entry holds the end of the training,
        // not a time of leaving.
        info.trainingEnd = answer.me.offlineSince;
        training.SetMyUnionInfo(info);
    } else {
        info.badge = answer.badge;
        info.roleName = textOf(answer.roleName);
        info.level = answer.level;
        info.exp = answer.exp;
        info.funds = answer.funds;
        info.memberCount = answer.memberCount;
        info.cardValue1 = answer.cardValue1;
        info.cardValue2 = answer.cardValue2;
        info.declaration = textOf(answer.declaration);
        // The levels of hall and shop come only with a formal union's info, so the building page
        // is filled from here.
        building.SetBuildingLevel({answer.hallLevel, answer.shopLevel});
        formal.SetMyUnionInfo(info);
    }
}

// The same list answers several pages. The partner page is offered it first, then an open team
// invitation list, and only when neither takes it do the union pages get it.
void HandleUnionMember(const Cmd::tagUnionMembers& list, const RecordReader& msg, CPlayer& player,
                       CMyGameUnionInfoPage& formal, CMyTrainUnionInfoPage& training)
{
    const auto members = msg.entries<Cmd::UnionMember>(sizeof list, list.count);
    // True means that the partner page took the members, and then nothing else may use them.
    if (CallPage(&CPartnerSystemPage::TakePartners, members))
        return;
    const auto isMe = [&](const Cmd::UnionMember& member) {
        // The record's id is unsigned and the player's is not, so one is cast to compare like with
        // like.
        return member.id == static_cast<uint32_t>(player.GetID());
    };
    if (IsPageOpen<CTeamInvitationListPage>()) {
        // The old names go first, since addplayer is called once for each member and would
        // otherwise add to them. Members who are offline and the player himself can't be invited.
        // If nobody else is online, the list ends up empty.
        CallPage(&CTeamInvitationListPage::clearplayer);
        for (const Cmd::UnionMember& member : members)
            if (member.isOnline && !isMe(member))
                CallPage(&CTeamInvitationListPage::addplayer, static_cast<int>(member.occupation),
                         textOf(member.name), static_cast<int>(member.level), static_cast<int>(member.id));
        return;
    }
    // The kind of the list picks the page at the end, not the player's own union type. The cast to
    // GuildPage gives both choices one type.
    std::vector<GuildPage::tagUnionMemberInfo> infos;
    for (const Cmd::UnionMember& member : members) {
        // The player's own entry also brings his office up to date, but only on this path. The two
        // early returns above leave it alone.
        if (isMe(member))
            player.m_union.m_nUnionPosition = static_cast<int>(member.office);
        infos.push_back({.id = member.id,
                         .name = textOf(member.name),
                         .power = static_cast<int>(member.power),
                         .level = member.level,
                         .office = member.office,
                         .sceneId = member.sceneId,
                         .contribution = member.contribution,
                         .online = member.isOnline != 0,
                         .offlineSince = member.offlineSince});
    }
    (list.kind > 0 ? static_cast<GuildPage&>(training) : formal).SetUnionMemberInfo(std::move(infos));
}

// Fills the union list always and the charts only while they are visible, from the same entries.
void HandleUnionList(const Cmd::tagUnionList& list, const RecordReader& msg, CPlayer& player,
                     CGameUnionListPage& page, CTheChartsPage& charts)
{
    const auto unions = msg.entries<Cmd::tagUnionList::Union>(sizeof list, list.count);
    std::vector<CGameUnionListPage::tagUnionDetelInfo> infos;
    for (const auto& entry : unions)
        infos.push_back({.id = entry.id,
                         .order = entry.order,
                         .members = entry.members,
                         .power = entry.power,
                         .name = textOf(entry.name),
                         .level = entry.level,
                         .joinPower = entry.joinPower,
                         .declaration = textOf(entry.declaration),
                         .createTime = entry.createTime,
                         .hallLevel = entry.hallLevel});
    page.SetUnionListInfo(std::move(infos));
    if (!charts.IsVisible())
        return;
    // An entry's order is its union's degree, so the player's own degree is refreshed here before
    // the charts get their rows. If his union isn't in this list, the old degree stays.
    stUnionPlayerInfo& own = player.m_union;
    for (const auto& entry : unions)
        if (static_cast<int>(entry.id) == own.m_nUnionID)
            own.m_nUnionDegree = static_cast<int>(entry.order);
    std::vector<CTheChartsPage::UNIONS> rows;
    // The charts keep plain ints, so numbers beyond the range of int are cut to its limit.
    for (const auto& entry : unions)
        rows.push_back({.rank = saturate<int>(entry.order),
                        .name = textOf(entry.name),
                        .leader = textOf(entry.leader),
                        .level = saturate<int>(entry.level),
                        .power = saturate<int>(entry.power)});
    charts.SetUnionListInfo(std::move(rows));
}

// Each message changes one thing, named by op, and an unknown op changes nothing.
void HandleUnionBuildingMsg(const Cmd::tagUnionBuilding& change, CPlayer& player, CMyGameUnionInfoPage& page,
                            CUnionHallPage& hall, CUnionBuildingPage& building)
{
    // A reference into the page, so the assignments below change the info that the page itself
    // holds.
    GuildPage::tagMyGameUnionInfo& info = page.GetGameUnionInfo();
    if (change.op == change.kContribution) {
        // Has to be read before the next line overwrites it, or showChange would find no
        // difference.
        const auto before = static_cast<uint32_t>(player.GetUnionContribute());
        player.SetUnionContribute(static_cast<int>(change.value));
        showChange(hall, before, change.value, CUnionHallPage::kContribution, "gonghuigongxian");
    } else if (change.op == change.kLevel) {
        // The level is kept twice, in the page's info and in the player's data, and both must
        // change together.
        info.level = change.value;
        player.m_union.m_nUnionClass = static_cast<int>(change.value);
    } else if (change.op == change.kExp) {
        info.exp = change.value;
    } else if (change.op == change.kFunds) {
        // Stores the new funds and hands back the old ones in one step, for showChange to compare.
        const uint32_t before = std::exchange(info.funds, change.value);
        showChange(hall, before, change.value, CUnionHallPage::kFunds, "gonghuizijin");
    } else if (change.op == change.kBuildingLevel) {
        // The only op that reads the level as well as the value.
        building.SetBuildLevel(static_cast<int>(change.value), static_cast<int>(change.level));
    }
}

}  // namespace

void addUnionMessages(MessageTables& tables)
{
    tables.on(HandleUpdatePlayerUnion, "UPDATE_PLAYER_UNION");
    tables.on(HandleUnionInfo, "MSG_UNION_INFO");
    tables.on(HandleUnionInfoArray, "MSG_UNION_INFO_ARRAY");
    tables.on(HandleUnionQuestInfo, "MSG_CG_UINON_QUEST_INFO");
    tables.on(HandleUnionMember, "MSG_UNION_MEMBER");
    tables.on(HandleUnionList, "MSG_CG_UNION_LIST");
    tables.on(HandleUnionBuildingMsg, "MSG_CG_UINON_BUILDING_MSG");
}
