/*
 * Lists the server's unions and lets the player join one or go on to found his own. Open empties
 * the list and asks the server; SetUnionListInfo then sorts, trims and stores what it is given,
 * and selects the first entry. The selection is kept as an id, which join() looks up again before
 * it checks strength and room. ChangeIsCanCreateUnion is static, because the founding page repeats
 * the same test before it asks for the money.
 */
#include "Classes/screens/social/unions/gameunionlistpage.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/columns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

// Declared by name alone, which is enough for OpenPage here and saves including the headers of
// those pages.
class CCreateGameUnionPage;
class CMyGameUnionInfoPage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1000,
    HELP = 1008,
    PURSE = 1009,
    TITLE = 1015,
    EMBLEM = 2000,
    FRAME = 3000,
    PANEL = 4000,
    LIST = 4100,
    ORDER,
    NAME,
    MEMBERS,
    POWER,
    FIRST_ROW = 4200,
    PREVIOUS = 4300,
    PAGE,
    NEXT,
    CHOSEN_NAME = 5000,
    CHOSEN_PANEL = 5100,
    CHOSEN_LEVEL = 5201,
    CHOSEN_JOIN_POWER = 5211,
    CHOSEN_DECLARATION = 5221,
    JOIN = 7000,
    CREATE = 7001,
};

enum Text {
    kIsTooWeak = 30541,
    kIsFull,
    kNoneChosen,
    kCreateTakes,
    kCreateLevel,
    kCreatePower,
    kCreateMoney,
    kIsMet,
    kIsNotMet,
    kReallyJoin = 30601,
    kIsTooYoung = 39800,
    kTitle = 41032,
    kHelp = 160030,
};

constexpr int kRows = 8;
constexpr unsigned kOpenColour = 0xFF00A600, kClosedColour = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"), dress::Frame(CHOSEN_PANEL, "StaticNormal10"),
    dress::Frame(PANEL, "StaticNormal3"),  dress::Frame(LIST, "StaticNormal6"),
    dress::Icon(CHOSEN_NAME, 12, 0),
};

bool isFull(const CGameUnionListPage::tagUnionDetelInfo& info)
{
    // A union whose limit is 0 counts as full too.
    return info.members >= info.mostMembers;
}

bool isStrongEnough(const CGameUnionListPage::tagUnionDetelInfo& info)
{
    return Me().GetFightPowerValue() >= info.joinPower;
}

void sendJoin(uint32_t id)
{
    // Looked up again, since this runs after the question is answered and the player may be gone
    // by then.
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    Cmd::tagJoinUnion request{};
    request.unionId = id;
    request.playerId = static_cast<uint32_t>(player->GetID());
    SendRequest(request, " ,unid:%d ,roleid:%d", request.unionId, request.playerId);
    // The pages change as soon as the request is handed over; nothing here waits for the server to
    // agree.
    OpenPage<CMyGameUnionInfoPage>();
    ClosePage<CGameUnionListPage>();
}

}  // namespace

void CGameUnionListPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(PURSE),
             .emblemLayer = Dress::Layer::Ground,
             .titleLayer = Dress::Layer::Ground,
             .purseLayer = Dress::Layer::Ground});
    Wear(kDress, Dress::Layer::Ground);
    m_unions.PlaceButtons(PREVIOUS, NEXT);
    OnClick(JOIN, [this] { join(); });
    OnClick(CREATE, [this] {
        if (!ChangeIsCanCreateUnion())
            return;
        Close();
        OpenPage<CCreateGameUnionPage>();
    });
    for (int row = 0; row < kRows; ++row)
        OnClick(FIRST_ROW + row, kNoSound, [this, row] {
            if (const tagUnionDetelInfo* info = m_unions.GetShown(row))
                select(info);
        });
}

void CGameUnionListPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return;
    // Clears rows, details and selection, so that nothing old can be joined while the answer is
    // under way.
    SetUnionListInfo({});
    m_unions.TurnTo(0);
    AskServer<Cmd::tagUnionList>();
    BeginPopup();
}

void CGameUnionListPage::Close()
{
    FullPage::Close();
    SetUnionListInfo({});
}

void CGameUnionListPage::SetUnionListInfo(std::vector<tagUnionDetelInfo> unions)
{
    const auto rank = [](const tagUnionDetelInfo& info) {
        // The complement turns the order of the times round: of 100 and 200, ~100 is the greater,
        // so the older union ranks higher when power, members and level are equal. The name is
        // taken by reference to spare a copy in each comparison.
        return std::make_tuple(info.power, info.members, info.level, ~info.createTime, std::cref(info.name));
    };
    // The arguments are swapped, which puts the highest rank first.
    std::ranges::stable_sort(unions, [&](const auto& a, const auto& b) { return rank(b) < rank(a); });
    std::map<uint32_t, tagUnionDetelInfo> byOrder;
    // Without the table the map stays empty, and so does the list.
    if (GetUnionInfoTable()) {
        // Later entries overwrite earlier ones, and the weaker come later: if unions of power 500
        // and 300 both claim place 3, the one with 300 stays. The map also brings the rest into
        // the server's order.
        for (tagUnionDetelInfo& info : unions)
            byOrder[info.order] = std::move(info);
    }
    std::vector<tagUnionDetelInfo> shown;
    const float room = RoomUnder(*this, NAME, {ORDER, MEMBERS, POWER});
    for (auto& [order, info] : byOrder) {
        // Just the copy for the list is cut; the full name stays for the details and the question
        // before joining.
        info.nameText = CutToWidth(MakeReadable(info.name), room);
        info.mostMembers = GetMostMembers(static_cast<int>(info.hallLevel));
        shown.push_back(std::move(info));
    }
    // Stored before the selection is made, because select() gets a pointer into the stored list.
    m_unions.Set(std::move(shown));
    Show({PREVIOUS, PAGE, NEXT}, !m_unions.empty());
    select(m_unions.empty() ? nullptr : &m_unions[0]);
}

// Null empties the details and sets the selection to 0. The pointer is read during the call and
// not kept.
void CGameUnionListPage::select(const tagUnionDetelInfo* info)
{
    m_selected = info ? info->id : 0;
    SetText(CHOSEN_NAME,
            info ? MakePlain(CutToWidth(MakeReadable(info->name), RectOf(CHOSEN_NAME).Width())) : "");
    SetText(CHOSEN_LEVEL, info ? std::to_string(info->level) : "");
    SetText(CHOSEN_JOIN_POWER, info ? std::to_string(info->joinPower) : "");
    SetText(CHOSEN_DECLARATION, info ? MakePlain(info->declaration) : "");
}

// What its buttons do

void CGameUnionListPage::join()
{
    // The refusals go from the player to the union: his level, whether a union is chosen, his
    // strength, and last whether there is room.
    const int level = cellNumber(GetUnionInfoTable(), 1, "join_level_limit");
    if (Me().GetRoleLevel() < level)
        return TNotify3(formatText(kIsTooYoung, level).c_str());
    // Searched by id over all pages, so it works when the chosen row is out of view and ends in a
    // notice when the id is no longer listed.
    const auto info = std::ranges::find(m_unions, m_selected, &tagUnionDetelInfo::id);
    if (info == m_unions.end())
        return TNotify(kNoneChosen);
    if (!isStrongEnough(*info))
        return Tell(kIsTooWeak);
    if (isFull(*info))
        return Tell(kIsFull);
    // The id alone is captured; a reference to the entry could dangle if a new list came before
    // the answer.
    Ask(formatText(kReallyJoin, MakePlain(info->name)), [id = info->id] { sendJoin(id); });
}

bool CGameUnionListPage::ChangeIsCanCreateUnion()
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* rules = GetUnionInfoTable();
    // Here the refusal is silent, since without the table there are no conditions to name.
    if (!player || !rules)
        return false;
    std::string money;
    // This short form is for the text; the condition below compares the full number.
    ChangeNum2Simple(rules->cellToUInt32(1, "create_money"), money, true);
    const struct {
        int text;
        std::string needed;
        bool isMet;
    } conditions[] = {
        {kCreateLevel, rules->cell(1, "create_level"),
         player->GetRoleLevel() >= rules->cellToInt32(1, "create_level")},
        {kCreatePower, rules->cell(1, "create_power"),
         player->GetFightPowerValue() >= rules->cellToUInt32(1, "create_power")},
        {kCreateMoney, money, player->GetMoney() >= rules->cellToUInt32(1, "create_money")},
    };
    if (std::ranges::all_of(conditions, [](const auto& condition) { return condition.isMet; }))
        return true;
    std::string text = GetStringByID(kCreateTakes);
    // All three conditions are listed, the met ones too, each with its own mark, so the player
    // sees which of them he lacks.
    for (const auto& condition : conditions)
        text += "<BR>" + formatText(condition.text, condition.needed) +
                GetStringByID(condition.isMet ? kIsMet : kIsNotMet);
    Tell(text);
    return false;
}

// Drawing

void CGameUnionListPage::Update()
{
    SetText(PAGE, m_unions.GetLabel());
}

void CGameUnionListPage::DrawGround()
{
    if (!m_unions.empty())
        DrawPanel(RectOf(PAGE), "StaticNormal10");
    // Rows 0, 2, 4 and 6 get a strip, whether a union stands there or not.
    for (unsigned row = 0; row < kRows; row += 2)
        DrawIcon(RectOf(FIRST_ROW + row), 0, 68);
}

void CGameUnionListPage::DrawOver()
{
    m_unions.DrawPage(
        [this](const tagUnionDetelInfo& info, int row) { drawRow(info, RectOf(FIRST_ROW + row)); });
}

void CGameUnionListPage::drawRow(const tagUnionDetelInfo& info, const RECTF& row)
{
    if (info.id == m_selected)
        m_flash.Draw(row, 0, "StaticNormal12");
    // Uses the same two tests as join(), so a union in the open colour won't refuse him for
    // strength or room. The level limit isn't reflected here, as it is the same for every union.
    const TextStyle style{.colour = isStrongEnough(info) && !isFull(info) ? kOpenColour : kClosedColour};
    const auto write = [&](std::string_view text, float left, float right) {
        DrawText(text, {left, right, row.top, row.bottom}, style);
    };
    const RECTF &order = RectOf(ORDER), &name = RectOf(NAME), &members = RectOf(MEMBERS);
    write(std::to_string(info.order), order.left, order.right);
    write(info.nameText, name.left, name.right);
    write(formatText("%d/%d", info.members, info.mostMembers), members.left, members.right);
    // The box starts at the left edge of POWER but takes the width of ORDER: from 600 with a width
    // of 80 it reaches 680.
    write(std::to_string(info.power), RectOf(POWER).left, RectOf(POWER).left + order.Width());
}
