/*
 * Shows the union of the player together with what his office allows. Build hands the layout to
 * GuildPage and ties the buttons to their actions, and OnTab offers those buttons by the rights of
 * his office. An answer from the server is kept in m_info, written on the card and only then
 * shown. Figures that other messages may change through GetGameUnionInfo are written anew in
 * Update. Leaving and dissolving go through a question, a request and then Close.
 */
#include "Classes/screens/social/unions/mygameunioninfopage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/whereabouts.h"
#include "Classes/screens/social/unions/creategameunionpage.h"
#include "Classes/screens/social/unions/unionbuildingpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_control.h"

using ga::language::formatText;
using ga::language::GetStringByID;

// The declaration is enough, as the page is only named as a template argument of Want.
class CMyUnionActivitiesPage;

namespace {

// Build gives a label and its value as one range, such as 5000 to 5001, so a label's number has to
// come before that of its value.
enum Id {
    CARD = 2001,
    BADGE_FRAME = 3000,
    BATTLE = 4100,
    ROLE_LABEL = 5000,
    ROLE = 5001,
    LEVEL_LABEL = 5100,
    LEVEL = 5101,
    EXP_LABEL = 5200,
    EXP = 5201,
    FUNDS_LABEL = 5210,
    FUNDS = 5211,
    MEMBERS_LABEL = 5300,
    MEMBERS = 5301,
    PAIR_LABEL = 5400,
    PAIR = 5401,
    VALUE1_LABEL = 5500,
    VALUE1 = 5501,
    VALUE2_LABEL = 5600,
    VALUE2 = 5601,
    CONTRIBUTION_LABEL = 5700,
    CONTRIBUTION = 5701,
    DECLARATION_LABEL = 5800,
    DECLARATION = 5801,
    BADGE = 5850,
    NAME = 5851,
    SET_POWER_LIMIT = 5900,
    SET_DECLARATION = 5901,
    LEAVE = 5902,
    DISSOLVE = 5903,
    RAISE = 10001,
    BUILDINGS = 20000,
};

enum Text {
    kHoursAway = 30555,  // then days and months
    kPowerLimit = 30558,
    kDeclaration = 30559,
    kReallyDissolve = 30566,
    kReallyLeave = 30567,
    kHelpText = 30758,
    kLongAway = 40046,
    kYearsAway = 40047,
};

// The higher one is the most that the question about the power limit takes, the lower one is what
// it starts with.
constexpr unsigned kLowestLimit = 100, kHighestLimit = 10'000'000;

constexpr Dress kDress[] = {
    dress::Frame(CARD, "StaticNormal5").IfShown(),
    dress::Icon(BADGE_FRAME, 12, 4).IfShown(),
};

// While the page of buildings doesn't exist the hall counts as level 1, so the limits on members
// and offices are then those of level 1.
int hallLevel()
{
    const CUnionBuildingPage* buildings = GetPage<CUnionBuildingPage>();
    return buildings ? buildings->GetBuildingLevel(CUnionBuildingPage::kHall) : 1;
}

// The type tells the input page what is being asked. No callback goes with it, so the answer
// doesn't come back through this function.
void ask(EINPUTNUMORTEXT_TYPE type, int title, unsigned most, unsigned start)
{
    OpenPage<CInputNumOrTextPage>(type, GetStringByID(title), most, start);
}

}  // namespace

void CMyGameUnionInfoPage::Build()
{
    // One bit for each tab: kInfo is 0, kMembers 1 and kRecords 2, so kCard is 1 and kMain is 1 +
    // 2 + 4 = 7.
    constexpr unsigned kCard = 1 << kInfo, kMain = 1 << kInfo | 1 << kMembers | 1 << kRecords;
    // Static, because Look holds only a span of it, which mustn't outlive the array. The buttons
    // that depend on his office are left out, as OnTab shows and hides them.
    static constexpr Part kParts[] = {
        {CARD, CARD, kCard},
        {BADGE_FRAME, BADGE_FRAME, kCard},
        {BATTLE, BATTLE, kMain},
        {BUILDINGS, BUILDINGS, kMain},
        {ROLE_LABEL, ROLE, kCard},
        {LEVEL_LABEL, LEVEL, kCard},
        {EXP_LABEL, EXP, kMain},
        {FUNDS_LABEL, FUNDS, kMain},
        {MEMBERS_LABEL, MEMBERS, kCard},
        {PAIR_LABEL, PAIR, kCard},
        {VALUE1_LABEL, VALUE1, kCard},
        {VALUE2_LABEL, VALUE2, kCard},
        {CONTRIBUTION_LABEL, CONTRIBUTION, kMain},
        {DECLARATION_LABEL, DECLARATION, kCard},
        {BADGE, NAME, kCard},
    };
    Furnish({.parts = kParts,
             .helpText = kHelpText,
             .showsOffices = true,
             .onlineColour = 0xFF10E600,
             .recordScale = 0.9f,
             .sortsRecords = true});
    Wear(kDress);
    OnClick(RAISE, [] { CallPage(&CUnionBuildingPage::_HandleUpgradeUnionButton); });
    // The right is looked up again at the click, since his office may have changed after OnTab
    // showed the button.
    OnClick(SET_POWER_LIMIT, [this] {
        if (HasUnionRight(GetOwnUnionOffice(), "power_setenjoypower"))
            ask(EINPUT_UNION_POWER_LIMIT, kPowerLimit, kHighestLimit, kLowestLimit);
    });
    OnClick(SET_DECLARATION, [this] {
        if (HasUnionRight(GetOwnUnionOffice(), "power_changgexuanyan"))
            ask(EINPUT_UNION_DECLARATION, kDeclaration, 1, 1);
    });
    OnClick(LEAVE, [this] { askToLeave(); });
    OnClick(DISSOLVE, [this] { askToDissolve(); });
    // Opens no page itself: it names the activities to Want, calls the script and closes.
    OnClick(BATTLE, [this] {
        Want<CMyUnionActivitiesPage>();
        AskAsPlayer([](CPlayer&) { callIn(GetPublicScript(), "s_getunionbattleisopen"); });
        Close();
    });
    OnClick(BUILDINGS, [this] {
        OpenPage<CUnionBuildingPage>();
        Close();
    });
}

// What his office allows

void CMyGameUnionInfoPage::OnTab()
{
    // Needs both the right and the card's tab. It is called for every one of these buttons
    // whatever the tab, so that they also vanish when he goes to another one.
    const auto offer = [this](unsigned button, bool may) { Show(button, may && GetTab() == kInfo); };
    const uint32_t office = GetOwnUnionOffice();
    const bool mayDissolve = HasUnionRight(office, "power_fireunion");
    offer(SET_POWER_LIMIT, HasUnionRight(office, "power_setenjoypower"));
    offer(SET_DECLARATION, HasUnionRight(office, "power_changgexuanyan"));
    offer(RAISE, HasUnionRight(office, "upgradeunion"));
    offer(DISSOLVE, mayDissolve);
    // Who may dissolve the union isn't offered to leave it, so the card has exactly one of the two
    // buttons.
    offer(LEAVE, !mayDissolve);
}

void CMyGameUnionInfoPage::askToLeave()
{
    // The table has seconds and the question speaks of minutes: 86400 becomes 1440.
    const int64_t seconds = cellNumber(GetUnionInfoTable(), 1, "re_in_time");
    Ask(formatText(kReallyLeave, CountBegun(seconds, 60)), [this] {
        // Fetched when he has agreed, not when he was asked, as the player may be gone by then.
        const CPlayer* player = GetMainPlayer();
        if (!player)
            return;
        Cmd::tagLeaveUnion request{};
        request.ownId = static_cast<uint32_t>(player->GetID());
        SendRequest(request, " ,roleid:%d", request.ownId);
        Close();
    });
}

void CMyGameUnionInfoPage::askToDissolve()
{
    Ask(kReallyDissolve, [this] {
        Cmd::tagDissolveUnion request;
        SendMsgToServer(request);
        Close();
    });
}

// What the server tells

void CMyGameUnionInfoPage::SetMyUnionInfo(const tagMyGameUnionInfo& info)
{
    // Kept before the table is checked, so GetGameUnionInfo has the new answer even if the page
    // can't be shown.
    m_info = info;
    if (!GetUnionInfoTable())
        return;
    fillCard();
    TrueOpen();
}

// Writes what changes only with a new answer. Level, experience and funds are left to Update.
void CMyGameUnionInfoPage::fillCard()
{
    const auto writeName = [this](unsigned place, std::string_view name) {
        SetText(place, MakePlain(CutToWidth(MakeReadable(name), RectOf(place).Width())));
    };
    writeName(ROLE, m_info.roleName);
    writeName(NAME, m_info.name);
    // The answer brings only the count. The limit follows from the level of the hall at this
    // moment, and isn't written again until the next answer.
    SetText(MEMBERS, formatText("%d/%d", m_info.memberCount, GetMostMembers(hallLevel())));
    SetText(VALUE1, std::to_string(m_info.cardValue1));
    SetText(VALUE2, std::to_string(m_info.cardValue2));
    // Some layouts have a box for it, as it is typed in one.
    if (auto* box = dynamic_cast<ga::ui::EditControl*>(GetControl(DECLARATION))) {
        // Emptied first, so that a second answer doesn't add its text to the first.
        box->Clear();
        box->InsertText(m_info.declaration);
        box->Begin();
    } else {
        SetText(DECLARATION, MakePlain(m_info.declaration));
    }
}

// Counts in the member list, so it gives 0 for every office while that list is empty.
uint32_t CMyGameUnionInfoPage::GetZhiWeiNumByZhiWei(uint32_t office) const
{
    return static_cast<uint32_t>(std::ranges::count(GetMembers(), office, &tagUnionMemberInfo::office));
}

uint32_t CMyGameUnionInfoPage::GetZhiWeiMaxNumByZhiWei(uint32_t office) const
{
    return GetMostInOffice(office, hallLevel());
}

int CMyGameUnionInfoPage::GetMemZhiWeiById(uint32_t id) const
{
    const auto member = std::ranges::find(GetMembers(), id, &tagUnionMemberInfo::id);
    return member == GetMembers().end() ? -1 : static_cast<int>(member->office);
}

std::string CMyGameUnionInfoPage::DescribeAway(const tagUnionMemberInfo& member) const
{
    const int64_t now = GetServerClock().calendar();
    // A time of 0 counts as not away at all, and a time ahead of the server's clock is raised to 0
    // instead of going negative.
    const int64_t away = member.offlineSince ? std::max<int64_t>(now - member.offlineSince, 0) : 0;
    const std::string text = DescribeAbsence(away, kHoursAway);
    // An empty text means that the absence is too long for hours, days or months, and is told in
    // years below.
    if (!text.empty())
        return text;
    constexpr int64_t kLong = 48;
    const int64_t months = CountBegun(away, kMonth);
    // Whole years: 30 months give 2 and 47 give 3. From 48 on it is another text, with a fixed 3.
    return months < kLong ? formatText(kYearsAway, months / 12) : formatText(kLongAway, 3);
}

// Drawing

void CMyGameUnionInfoPage::Update()
{
    GuildPage::Update();
    // Written each time because GetGameUnionInfo hands out m_info itself, and whoever changes it
    // there doesn't tell the page.
    SetText(LEVEL, std::to_string(m_info.level));
    SetText(EXP, std::to_string(m_info.exp));
    SetText(FUNDS, std::to_string(m_info.funds));
    // His own contribution is a variable of the player, not a part of the union's answer.
    SetText(CONTRIBUTION, std::to_string(Me().GetVarInt("UNION_CONTRIBUTE_VAL")));
}

void CMyGameUnionInfoPage::DrawUnder()
{
    GuildPage::DrawUnder();
    // The pictures of the badges are known to the page where unions are founded. Without that page
    // no badge is drawn.
    const CCreateGameUnionPage* badges = GetPage<CCreateGameUnionPage>();
    unsigned imageSet = 0, icon = 0;
    if (GetTab() == kInfo && badges && badges->GetGameUnionIconInfoBig(m_info.badge, imageSet, icon))
        DrawIcon(RectOf(BADGE), imageSet, icon);
}

void CMyGameUnionInfoPage::DrawOver()
{
    GuildPage::DrawOver();
    if (GetTab() != kInfo)
        return;
    constexpr struct {
        unsigned amount;
        unsigned icon;
    } kAmounts[] = {{CONTRIBUTION, 45}, {EXP, 47}, {FUNDS, 48}};
    for (const auto& [amount, icon] : kAmounts) {
        const RECTF& rect = RectOf(amount);
        // The icon follows the text as it is now: with the control at 100 and a text 40 wide it
        // starts at 142. It is as wide as the control is high.
        const float left = rect.left + TextWidth(Get<ga::ui::Control>(amount).GetWindowText()) + 2;
        DrawIcon(RectAt(left, rect.top, rect.Height(), rect.Height()), 5, icon);
    }
}
