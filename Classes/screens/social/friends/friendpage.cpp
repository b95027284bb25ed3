/*
 * Shows a role's friends or the names it has blocked, ten rows at a time, and answers invitations
 * to become friends. UpDateFriend copies the friends out of the main player's contacts and sorts
 * them; refill turns that copy, or the blocked names, into rows of ready texts, which DrawOver
 * paints. Whatever changes the side or the data has to end in refill, because drawing reads the
 * rows and not the source. A tap on a row goes through choose to a popup menu at the finger.
 */
#include "Classes/screens/social/friends/friendpage.h"

#include <algorithm>
#include <array>

#include "Classes/data/occupations.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/social.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/social.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/friends/popuppage.h"
#include "Classes/screens/social/friends/whereabouts.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1000,
    PANEL = 1001,
    TITLE = 2000,
    EMBLEM = 2001,
    HELP = 2002,
    FRAME = 2003,
    NAME = 3001,
    OCCUPATION = 3002,
    LEVEL = 3003,
    STATE = 3004,
    POWER = 3005,
    LIST = 4000,
    FIRST_ROW = 4100,
    ADD = 5000,
    DOTS = 5100,
    FRIENDS = 5101,
    BLOCKED = 5102,
    PURSE = 6000,
};

enum Text {
    kFriendsTab = 30079,
    kWantsToBeFriends = 30174,
    kFriendsTitle = 30874,
    kBlockedTitle,
    kBlockedTab = 39928,
    kHoursAway = 40043,  // then days and months
    kYearsAway = 40046,
    kYouRefused = 100012,
    kHelp = 160012,
    kOffline = 180491,
};

constexpr Captions kAcceptOrRefuse = {30138, 30139};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(DOTS, "StaticNormal5"),
};

// Has to equal the size given to m_rows in the header: the rows take the ids 4100 to 4109, and the
// pager's places count from 0 to 9.
constexpr int kRows = 10;
// From the left; each is as wide as its heading.
constexpr std::array kColumns = {NAME, POWER, OCCUPATION, LEVEL, STATE};

constexpr unsigned kOnlineColour = 0xFF10E600, kOfflineColour = 0xFFCCC3BA;

// The key goes back to the server as it came with the invitation, for a refusal as well as for a
// consent.
void respond(unsigned key, unsigned inviterId, bool accepts)
{
    using Respond = Cmd::tagMsgRespondAddFriend;
    Respond answer{};
    answer.inviterId = inviterId;
    answer.key = key;
    answer.respond = accepts ? Respond::kAccepted : Respond::kRefused;
    SendRequest(Repeatable(answer), " ,key:%d ,inviterid:%d ,respond:%d", static_cast<int>(key),
                static_cast<int>(inviterId), static_cast<int>(answer.respond));
}

}  // namespace

// What others ask of it

bool IsMyFrined(unsigned playerId)
{
    // Without a main player nobody is a friend, and neither is id 0, which rows of blocked names
    // carry.
    CPlayer* player = GetMainPlayer();
    return player && playerId != 0 && player->GetFriend(static_cast<int>(playerId));
}

void IsAgreeAddFriend(unsigned key, unsigned playerId, const std::string& /*text*/, const std::string& name)
{
    // Copies the name and both ids, so the answer doesn't depend on the references that were
    // passed in.
    const auto refuse = [=] {
        respond(key, playerId, false);
        TNotify3(formatText(kYouRefused, MakePlain(name)).c_str());
    };
    Ask(
        formatText(kWantsToBeFriends, MakePlain(name)), [=] { respond(key, playerId, true); },
        kAcceptOrRefuse, refuse);
}

// The page

void CFriendPage::Build()
{
    Furnish({.emblem = EMBLEM, .close = CLOSE, .help = HELP, .helpText = kHelp, .purse = PurseFields(PURSE)});
    Wear(kDress);
    MakeInert({FRAME});
    m_rows.Place(LIST);
    // The handler keeps the place on the page, not a friend. Who stands there is looked up at the
    // tap, so sorting and paging need no new handlers.
    for (int row = 0; row < kRows; ++row)
        OnClick(FIRST_ROW + row, kNoSound, [this, row] { choose(row); });
    OnClick(ADD, [this] { OpenPage<CAddfriendPage>(this); });
}

void CFriendPage::Open()
{
    // Without a main player the page doesn't open and nothing is sent.
    if (!GetMainPlayer())
        return;
    AskServer<Cmd::tagFriendUpdateMsg>();
    // GetStateData measures absences against the server's clock.
    SendSynServerTime();
    m_friends.clear();
    // Comes after the clearing, since it rebuilds the rows from m_friends. The side chosen last
    // stays; blocked names can appear at once, as they come from the contacts.
    show(m_showsBlocked);
    BeginPopup();
}

void CFriendPage::UpDateFriend()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_friends.clear();
    for (const auto& [id, known] : player->m_contacts.friends)
        m_friends.push_back(known);
    // Friends of equal state and level keep the order of the contacts. An offline 50, an online 10
    // and an online 30 become 30, 10, 50.
    std::ranges::stable_sort(m_friends, [](const s_friend& a, const s_friend& b) {
        return a.online != b.online ? a.online : a.level > b.level;
    });
    // While blocked names are shown the rows stay as they are; show(false) builds them from the
    // new m_friends later. The selection is an id, so the highlight follows a friend to his new
    // place.
    if (!m_showsBlocked) {
        m_rows.TurnTo(0);
        refill();
    }
}

void CFriendPage::show(bool blocked)
{
    m_showsBlocked = blocked;
    m_selected = kNobody;
    Show(ADD, !blocked);
    m_rows.TurnTo(0);
    refill();
}

CFriendPage::Row CFriendPage::rowOf(const s_friend& known)
{
    // The first text stays empty until refill cuts the name to its column. The whole name is kept
    // beside it for the menu and for the comparison in Update.
    return {
        .id = known.roleId,
        .name = std::string(Cmd::text(known.name)),
        .isOnline = known.online,
        .texts = {"", std::to_string(known.power), GetRoleOccName(GetModelInfo(known.occ), known.occLevel),
                  std::to_string(known.level), GetStateData(known)}};
}

void CFriendPage::refill()
{
    LetGo();  // the finger meant who stood there before
    std::vector<Row> rows;
    if (!m_showsBlocked) {
        for (const s_friend& known : m_friends)
            rows.push_back(rowOf(known));
    } else {
        // Id and isOnline keep their defaults, 0 and true, so blocked names are drawn in the
        // online colour.
        for (const std::string& name : Me().m_contacts.blockedNames)
            rows.push_back({.name = name, .texts = {"", "-", "-", "-", "-"}});
    }
    for (Row& row : rows)
        row.texts[0] = CutToWidth(MakeReadable(row.name), RectOf(NAME).Width());
    m_rows.Set(std::move(rows));
}

void CFriendPage::Update()
{
    // Compares whole names in their order, so a name added, removed or moved rebuilds the rows.
    // The cut texts would not do for this.
    if (m_showsBlocked && !std::ranges::equal(m_rows, Me().m_contacts.blockedNames, {}, &Row::name))
        refill();
}

void CFriendPage::choose(int place)
{
    CPopUpPage* menu = GetPage<CPopUpPage>();
    const Row* row = m_rows.GetShown(place);
    if (!menu || !row)
        return;
    // Blocked rows share id 0; selecting it would highlight them all, so nobody is selected on
    // that side.
    m_selected = m_showsBlocked ? kNobody : row->id;
    menu->Open(row->name, row->id, m_showsBlocked ? CPopUpPage::kFromBlocked : CPopUpPage::kFromFriends);
    const POINTF finger = Get<ga::ui::Control>(FIRST_ROW + place).GetTouchPoint();
    menu->MoveTo(static_cast<int>(finger.x), static_cast<int>(finger.y));
}

std::string CFriendPage::GetStateData(const s_friend& known)
{
    if (known.online)
        return GetSceneName(known.sceneId);
    // Without a time of leaving there is nothing to measure, and the plain word for offline has to
    // do.
    if (!known.offlineTime)
        return GetStringByID(kOffline);
    // A clock behind the stored time would give a negative absence: 990 against 1000 counts as 0,
    // not -10.
    const int64_t away = std::max<int64_t>(int64_t{GetServerClock().calendar()} - known.offlineTime, 0);
    const std::string text = DescribeAbsence(away, kHoursAway);
    // An absence that DescribeAbsence has no words for is told as one year; the number is fixed,
    // not computed.
    return text.empty() ? formatText(kYearsAway, 1) : text;
}

// Drawing

void CFriendPage::DrawOver()
{
    m_rows.Draw([this](const Row& row, int place, float dx) { drawRow(row, RectOf(FIRST_ROW + place), dx); });
    Get<ga::ui::Control>(LIST).Render();
    m_rows.DrawDots(RectOf(DOTS));
    drawTab(FRIENDS, 17, false, {.colour = 0xFFFAB810});
    drawTab(BLOCKED, 18, true, {.colour = kBlueText});
    DrawText(m_showsBlocked ? kBlockedTitle : kFriendsTitle, RectOf(TITLE), kPageTitle);
}

void CFriendPage::drawRow(const Row& row, const RECTF& place, float dx)
{
    float left = RectOf(LIST).left + dx;
    if (row.id == m_selected)
        DrawPanel(RectAt(left, place.top, place.Width(), place.Height()), "StaticNormal10");
    // Columns and texts share one index, so kColumns and the texts in rowOf must keep the same
    // order. With widths of 100 and 60 the third column starts 160 from the left edge of the list.
    for (size_t column = 0; column < kColumns.size(); ++column) {
        const float width = RectOf(kColumns[column]).Width();
        DrawText(row.texts[column], RectAt(left, place.top, width, place.Height()),
                 {.colour = row.isOnline ? kOnlineColour : kOfflineColour});
        left += width;
    }
}

void CFriendPage::drawTab(unsigned tab, unsigned icon, bool blocked, const TextStyle& style)
{
    const RECTF& place = RectOf(tab);
    // The label stands directly above the icon, and the touch area below spans both.
    const RECTF words = RectAt(place.left, place.top - TextHeight(), place.Width(), TextHeight());
    Touchable({place.left, place.right, words.top, place.bottom}, [this, blocked] { show(blocked); });
    DrawIcon(Grow(place, blocked == m_showsBlocked ? 5 : 0), 14, icon);
    const auto& contacts = Me().m_contacts;
    // Counts the contacts rather than m_friends, so the number doesn't drop to 0 when Open empties
    // the list.
    const size_t count = blocked ? contacts.blockedNames.size() : contacts.friends.size();
    DrawText(formatText("%s(%d/100)", GetStringByID(blocked ? kBlockedTab : kFriendsTab), count), words,
             style);
}
