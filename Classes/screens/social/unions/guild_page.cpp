/*
 * Runs the tabs that the pages of a union share: information, members, records, activities and
 * help. A page hands its differences to Furnish as a Look, which the other methods read, so
 * Furnish has to come first. Open asks the server, and TrueOpen later brings the page up if it is
 * still wanted. Choose is the one place that changes the tab and shows or hides controls; the
 * drawing methods go by m_tab. Members are replaced as a whole, while records are added one by
 * one.
 */
#include "Classes/screens/social/unions/guild_page.h"

#include <algorithm>
#include <tuple>

#include "Classes/data/text_tools.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/columns.h"
#include "Classes/screens/social/friends/popup3page.h"
#include "Classes/screens/social/friends/whereabouts.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/language/language.h"

class CMyGameUnionInfoPage;

using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1000,
    HELP = 1008,
    PURSE = 1009,
    TITLE = 1015,
    EMBLEM = 2000,
    PANEL = 3001,
    TEXT_PANEL = 3003,
    TEXT = 3100,
    FIRST_TAB = 4000,
    LIST = 6000,
    NAME = 6100,
    POWER,
    LEVEL,
    OFFICE,
    PLACE,
    CONTRIBUTION,
    FIRST_ROW = 6200,
    PREVIOUS = 6300,
    PAGE,
    NEXT,
    DATE = 7000,
    EVENT = 7001,
};

enum Text { kName = 30528, kDate = 30534, kEvent = 30535, kTitle = 41031 };

constexpr int kTabs = 3, kRows = 8;
constexpr size_t kMostRecords = 100;

constexpr unsigned kHeadingColour = 0xFFC0EFFF, kOwnColour = 0xFFD47C25, kOfflineColour = 0xFF4A4A46,
                   kRecordColour = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3").IfShown(),
    dress::Frame(TEXT_PANEL, "StaticNormal3").IfShown(),
    dress::Frame(LIST, "StaticNormal6").IfShown(),
};

}  // namespace

void GuildPage::Furnish(const Look& look)
{
    m_look = look;
    FullPage::Furnish({.emblem = EMBLEM, .title = TITLE, .titleText = kTitle, .purse = PurseBoxes(PURSE)});
    Wear(kDress);
    OnClose(CLOSE, kNoSound, [this] { leave(); });
    OnClick(HELP, [this] { Choose(kHelp); });
    // The cast relies on the first kTabs values of Tab standing in the order of the controls from
    // FIRST_TAB; a change to either order must be made in both.
    for (int tab = 0; tab < kTabs; ++tab) {
        OnClick(FIRST_TAB + tab, [this, tab] { Choose(static_cast<Tab>(tab)); });
        Get<ga::ui::Control>(FIRST_TAB + tab).SetTextColor(kBlueText, kBlueText, kBlack);
    }
    // The pager is asked for at each click and not captured, so the buttons follow a change of
    // tab.
    OnClick(PREVIOUS, [this] { pager().Turn(-1); });
    OnClick(NEXT, [this] { pager().Turn(1); });
    for (int row = 0; row < kRows; ++row)
        OnClick(FIRST_ROW + row, kNoSound, [this, row] { select(row); });
}

void GuildPage::Open()
{
    if (!GetMainPlayer())
        return;
    Choose(kInfo);
    // The window isn't begun here. The page is noted as wanted and the requests go out; TrueOpen
    // does the rest.
    Want(*this);
    AskServer<Cmd::tagUnionQuestInfo>();
    AskServer<Cmd::tagUnionMembers>();
}

void GuildPage::TrueOpen()
{
    // Whoever asks for it doesn't know yet which of the two he gets.
    if (!IsStillWanted(*GetPageDialog<CMyGameUnionInfoPage>()))
        return;
    // Away from the main loop the page is given up, which also clears the members.
    if (GetGameState() != E_MAINLOOP)
        return Close();
    Choose(kInfo);
    BeginPopup();
}

void GuildPage::Close()
{
    FullPage::Close();
    // Members go with the page, as Open asks for them again; the records are kept until
    // ForgetRole.
    ClearMemberList();
}

void GuildPage::ForgetRole()
{
    ClearMemberList();
    ClearUnionRecord();
}

void GuildPage::leave()
{
    // From the activities and the help the close button leads back to the information; from the
    // other tabs it closes the page.
    const bool isAside = m_tab == kActivities || m_tab == kHelp;
    PlayUiSoundEffect(isAside ? kButtonSound : kCloseSound);
    if (isAside)
        Choose(kInfo);
    else
        Close();
}

void GuildPage::Choose(Tab tab)
{
    // Each mask has one bit per tab, and a part is a range of controls with the mask of the tabs
    // that show it. A new tab needs its bit in every part that it is to show.
    constexpr unsigned kMain = 1 << kInfo | 1 << kMembers | 1 << kRecords;
    constexpr unsigned kLists = 1 << kMembers | 1 << kRecords;
    constexpr Part kParts[] = {
        {PANEL, PANEL, kMain},
        {FIRST_TAB, FIRST_TAB + kTabs - 1, kMain},
        {TEXT_PANEL, TEXT_PANEL, 1 << kActivities | 1 << kHelp},
        {TEXT, TEXT, 1 << kHelp},
        {LIST, LIST, kLists},
        {NAME, CONTRIBUTION, 1 << kMembers},
        {FIRST_ROW, FIRST_ROW + kRows - 1, kLists},
        {PREVIOUS, NEXT, kLists},
        {DATE, EVENT, 1 << kRecords},
    };
    // Set before the calls below, so that they work with the new tab. The selection and the page
    // number don't carry over from the old one.
    m_tab = tab;
    m_selected = 0;
    pager().TurnTo(0);
    // The parts of the Look come second, so for a control named in both lists they have the last
    // word.
    for (const std::span<const Part> parts : {std::span<const Part>(kParts), m_look.parts}) {
        for (const Part& part : parts) {
            for (unsigned id = part.first; id <= part.last; ++id) {
                // Ids without a control are skipped, so a range may have gaps. With mask 6, tab 2
                // gives 6 >> 2 & 1 = 1 and is shown, while tab 0 gives 0 and is hidden.
                if (GetControl(id))
                    Show(id, part.tabs >> tab & 1);
            }
        }
    }
    SetText(TEXT, tab == kHelp ? GetStringByID(m_look.helpText) : "");
    OnTab();
}

// Members

// Who is there comes first, then who stands higher. Of two with the same id the later one holds.
void GuildPage::SetUnionMemberInfo(std::vector<tagUnionMemberInfo> members)
{
    std::vector<tagUnionMemberInfo> shown;
    for (tagUnionMemberInfo& member : members) {
        describe(member);
        // A member who is already there is overwritten in his place, so nobody stands in the list
        // twice.
        const auto known = std::ranges::find(shown, member.id, &tagUnionMemberInfo::id);
        if (known == shown.end())
            shown.push_back(std::move(member));
        else
            *known = std::move(member);
    }
    // Compared from left to right and sorted downwards: someone online with office 1 comes before
    // someone offline with office 5. Names decide last, and in falling order too, so B stands
    // before A.
    const auto rank = [](const tagUnionMemberInfo& member) {
        return std::tie(member.online, member.office, member.level, member.contribution, member.name);
    };
    std::ranges::stable_sort(shown, std::greater(), rank);
    m_members.Set(std::move(shown));
}

void GuildPage::describe(tagUnionMemberInfo& member)
{
    // For the player himself the scene known here replaces the one that was sent, unless it is 0.
    if (const CPlayer* player = GetMainPlayer();
        player && member.id == static_cast<uint32_t>(player->GetID()))
        if (const int scene = GetCurrentSceneID())
            member.sceneId = static_cast<uint32_t>(scene);
    // The name is cut to its column once, when the list arrives, and not at each drawing. OFFICE
    // bounds it just where that column is shown, so m_look must be set by then.
    member.nameText = CutToWidth(
        MakeReadable(member.name),
        RoomUnder(*this, NAME, {m_look.showsOffices ? OFFICE : LEVEL, POWER, LEVEL, PLACE, CONTRIBUTION}));
    member.placeText = member.online ? GetSceneName(member.sceneId) : DescribeAway(member);
}

void GuildPage::select(int row)
{
    const tagUnionMemberInfo* member = m_members.GetShown(row);
    // The member list and the records share these rows, so a click counts on the members' tab
    // alone, and there on a filled row.
    if (m_tab != kMembers || !member)
        return;
    PlayUiSoundEffect(kButtonSound);
    m_selected = member->id;
    OpenPage<CPopUp3Page>(CPopUp3Page::kMember, member->id, member->name);
}

// What has happened

void GuildPage::SetUnionRecord(uint32_t time, const std::string& text)
{
    if (text.empty())
        return;
    std::vector<tagRecord> records(m_records.begin(), m_records.end());
    // Sorted records run from new to old, and a new one goes behind those of the same time: 40 put
    // into 50, 40, 30 lands before 30. Without sorting it goes to the front, whatever its time.
    const auto place = m_look.sortsRecords
                           ? std::ranges::upper_bound(records, time, std::ranges::greater(), &tagRecord::time)
                           : records.begin();
    records.insert(place, {time, DateText(time), text});
    // Drops what falls off the end. In a full sorted list that can be the new record itself, if it
    // is the oldest. The minimum keeps a shorter list from being filled up with blank records.
    records.resize(std::min(records.size(), kMostRecords));
    m_records.Set(std::move(records));
}

// Drawing

void GuildPage::Update()
{
    SetText(PAGE, pager().GetLabel());
}

void GuildPage::DrawUnder()
{
    // On the activities and the help, which lie beyond kTabs, no tab icons are drawn.
    for (int tab = 0; tab < kTabs && m_tab < kTabs; ++tab)
        DrawIcon(RectOf(FIRST_TAB + tab), 0, tab == m_tab ? 130 : 131);
    // The strips of the records wait for the member list, by the same test as in drawRecords, so
    // strips and text appear together.
    if (m_tab != kMembers && (m_tab != kRecords || m_members.empty()))
        return;
    for (unsigned row = 0; row < kRows; row += 2)
        DrawIcon(RectOf(FIRST_ROW + row), 0, 68);
}

void GuildPage::DrawOver()
{
    if (m_tab == kMembers)
        drawMembers();
    else if (m_tab == kRecords)
        drawRecords();
}

void GuildPage::drawMembers()
{
    for (unsigned column = NAME; column <= CONTRIBUTION; ++column) {
        // Texts and columns count in step: LEVEL is 2 after NAME and gets text 30530. Skipping
        // OFFICE therefore leaves the other headings right.
        if (column != OFFICE || m_look.showsOffices)
            DrawText(static_cast<int>(kName + column - NAME), RectOf(column), {.colour = kHeadingColour});
    }
    m_members.DrawPage(
        [this](const tagUnionMemberInfo& member, int row) { drawMember(member, RectOf(FIRST_ROW + row)); });
}

void GuildPage::drawMember(const tagUnionMemberInfo& member, const RECTF& row)
{
    const bool isMe = member.id == static_cast<uint32_t>(Me().GetID());
    // His own colour comes before the test for being online.
    const unsigned colour = isMe ? kOwnColour : member.online ? m_look.onlineColour : kOfflineColour;
    const auto write = [&](unsigned column, std::string_view text) {
        const RECTF& heading = RectOf(column);
        DrawText(text, {heading.left, heading.right, row.top, row.bottom}, {.colour = colour});
    };
    // Drawn first, so that the texts lie over it.
    if (member.id == m_selected)
        m_flash.Draw(row, 0, "StaticNormal12");
    write(NAME, member.nameText);
    write(POWER, std::to_string(member.power));
    write(LEVEL, std::to_string(member.level));
    if (m_look.showsOffices)
        write(OFFICE, GetStringByID(GetUnionOfficeText(member.office)));
    write(PLACE, member.placeText);
    // His own contribution is read from his variables at each drawing, so it can change without a
    // new member list; for the others the number that was sent is shown.
    write(CONTRIBUTION, isMe ? std::to_string(Me().GetVarInt("UNION_CONTRIBUTE_VAL"))
                             : std::to_string(member.contribution));
}

void GuildPage::drawRecords()
{
    if (m_members.empty())
        return;
    DrawText(kDate, RectOf(DATE), {.colour = kHeadingColour});
    DrawText(kEvent, RectOf(EVENT), {.colour = kHeadingColour});
    const TextStyle style{.colour = kRecordColour, .scale = m_look.recordScale};
    // Each text takes its left and right from the heading and its top and bottom from the row, so
    // moving a heading moves its column.
    m_records.DrawPage([&](const tagRecord& record, int slot) {
        const RECTF& row = RectOf(FIRST_ROW + slot);
        const auto write = [&](unsigned column, std::string_view text) {
            DrawText(text, {RectOf(column).left, RectOf(column).right, row.top, row.bottom}, style);
        };
        write(DATE, record.date);
        write(EVENT, record.text);
    });
}
