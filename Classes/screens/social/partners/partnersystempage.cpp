/*
 * Lets the player pick one union member to take into a stage, or to call into a fight that is
 * already running. Open notes the time and sends a request; the answer comes through TakePartners
 * to SetPartners, which fills the list and brings up the window. A tap selects a row, and confirm
 * acts on it: outside a fight the scene is entered with the choice, inside one the server gets a
 * notice and the page closes. m_stage remembers where the page was opened from, and so decides
 * both that branch and whether Close goes back to the scene page.
 */
#include "Classes/screens/social/partners/partnersystempage.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    WINDOW = 1000,
    PANEL = 1001,
    TITLE = 1002,
    CLOSE = 1003,
    EMPTY_BAR = 1004,
    SCROLLBAR = 1005,
    UNION_FRAME = 1006,
    UNION = 1007,
    MORE = 1008,
    CONFIRM = 1009,
    LIST = 2000,
    ROW = 2001,
    FRAME = 2002,
    PORTRAIT = 2003,
    ORNAMENT = 2004,
    BADGE = 2005,
    NAME = 2006,
    LEVEL = 2007,
    MEDAL = 2008,
    POWER = 2009,
    FREE = 2010,
    COST = 2011,
    TIME = 2012,
};

enum Text {
    kLevel = 10079,
    kTake = 10342,
    kBack = 10646,
    kTitle = 11322,
    kFree = 11323,
    kReallyAlone = 11324,
    kAlone = 11325,
    kChoose = 11326,
    kNobodyInTraining = 11334,
    kNobody = 11335,
    kInTraining = 11339,
    kUnion = 11340,
    kIsHere = 30413,
};

constexpr Dress kDress[] = {
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal8"),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = 0xFFF1CB9D, .scale = 1.5f, .outline = kBlack, .foot = 0xFFA02318}),
    dress::Frame(UNION_FRAME, "StaticNormal7"),
};

constexpr float kPitch = 108;
constexpr int kRowsInSight = 4;
constexpr unsigned kRows = 11;  // the image set of the rows; the first three differ
constexpr std::array kRowIcons = {1, 2, 3, 4};
constexpr std::array kFrameIcons = {6, 7, 9, 8};
constexpr int kChosenFrame = 11;
constexpr TextStyle kBrownText = {.colour = 0xFF89592A, .scale = 0.8f};

constexpr unsigned kPatience = 10'000;  // ms, for the server's answer

// Ranks past the end of the table share its last icon: with four icons, rank 2 takes icons[2] and
// rank 9 takes icons[3]. The rank must not be negative.
template <class Icons>
int byRank(const Icons& icons, int rank)
{
    return icons[std::min(rank, static_cast<int>(icons.size()) - 1)];
}

bool isInTraining()
{
    return GetOwnUnionType() == kTrainingUnion;
}

// 0 for nobody.
void tellChoice(int id)
{
    CPlayer* player = GetMainPlayer();
    // Telling nobody is skipped when HIRED_ID is 0 already. A real id is passed on each time.
    if (player && (id != 0 || player->GetVarInt("HIRED_ID") != 0))
        player->ExcuteScriptFunction("s_setchoosemercenary", id);
}

// Whom the server knows of comes along, and is paid, wherever the player goes next.
void setOut(int sceneId, int partner)
{
    // When this holds him back, nothing has been told or entered yet. The callback has its own
    // copies of both values and starts again from this check.
    if (IsKeptFrom(sceneId, 0, [=] { setOut(sceneId, partner); }))
        return;
    // The choice has to be told before the scene is entered. A partner of 0 wipes out an earlier
    // choice, so that he really goes alone.
    tellChoice(partner);
    EnterSceneUnasked(sceneId);
}

}  // namespace

bool CPartnerSystemPage::TakePartners(std::span<const Cmd::UnionMember> members)
{
    const CPlayer* player = GetMainPlayer();
    // An answer nobody waits for is refused here, before the partners on the page are touched.
    if (!player || !FromPartnerOpen())
        return false;
    std::vector<Partner> partners;
    for (const Cmd::UnionMember& member : members) {
        // The list may hold the player himself, who can't be his own partner.
        if (member.id != player->GetID())
            partners.push_back(DescribePartner(member, *player));
    }
    SetPartners(std::move(partners));
    return true;
}

void CPartnerSystemPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({TITLE});
    m_list.Place(LIST, ROW, {.pitch = kPitch, .rowsInSight = kRowsInSight});
    m_list.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    m_list.OnTap(kButtonSound, [this](int row) { select(row); });
    OnClose(CLOSE, kCloseSound);
    OnClick(CONFIRM, [this] { confirm(); });
}

// Opening and leaving

void CPartnerSystemPage::Open(int sceneId, int state, int chapter, CSceneSelectPage::PAGEOPENFROM from)
{
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // This has to be set before isInFight is asked in the next step, since that reads
    // m_stage.from.
    m_stage = {sceneId, state, chapter, from};
    const bool isGuided = isInFight() && player->GetVarInt("fightscene_chosehelper_guide") > 0;
    GetInterface()->SetHold(*this, isGuided ? Hold::Fight : Hold::Nothing);
    // Until the answer is here, GetPartners and the guide functions find nobody, instead of the
    // people of the last time.
    m_partners.clear();
    m_title = GetStringByID(isInTraining() ? kInTraining : kUnion) +
              std::string(Cmd::text(player->m_union.m_szUnionName));
    // FromPartnerOpen judges the answer by these two, so they are set before the request leaves.
    // Opening the page again starts the ten seconds anew.
    m_isAsking = true;
    m_askedAt = ga::time::GetCurTime();
    Want(*this);
    tellChoice(0);
    Cmd::tagUnionMembers request{};
    request.asksForPartners = 1;
    SendRequest(Repeatable(request));
}

bool CPartnerSystemPage::FromPartnerOpen() const
{
    // The limit itself is too late: an answer after 9,999 ms counts, one after 10,000 doesn't,
    // even though m_isAsking may still be set.
    return m_isAsking && ga::time::GetCurTime() - m_askedAt < kPatience;
}

void CPartnerSystemPage::SetPartners(std::vector<Partner> partners)
{
    // Cleared before the page can give up below, so that a second answer to the same request is
    // refused in either case.
    m_isAsking = false;
    if (!IsStillWanted(*this))
        return;
    m_partners = std::move(partners);
    SortPartners(m_partners);
    // The selection is an index into the sorted partners. One kept from an earlier list could mean
    // somebody else or lie past the end, and confirm uses it without a range check.
    m_selected = KineticList::kNone;
    // Places without anybody are shown, too.
    m_list.Refill(std::max<size_t>(m_partners.size(), kRowsInSight));
    m_list.Reset();
    // DrawUnder makes the same test, and the two must agree: four partners still get the empty
    // bar, five don't.
    Show(EMPTY_BAR, m_partners.size() <= kRowsInSight);
    // With nobody to take, the button only leads back, as confirm then does nothing but close.
    SetText(CONFIRM, GetStringByID(m_partners.empty() ? kBack : kTake));
    BeginPopup();
    if (m_partners.empty())
        TNoastL(isInTraining() ? kNobodyInTraining : kNobody);
}

void CPartnerSystemPage::ShowWindow(bool show)
{
    // Hiding ends the wait, while showing can't start one. TakePartners then refuses whatever
    // still arrives.
    m_isAsking = m_isAsking && show;
    Page::ShowWindow(show);
}

void CPartnerSystemPage::spare(bool isSpared)
{
    if (CPlayer* player = GetMainPlayer())
        player->EnableCanBeAttack(!isSpared);
}

void CPartnerSystemPage::Close()
{
    // A second call must not get further: m_stage has been reset by then, and the scene page would
    // open with a scene id of -1.
    if (!IsVisible())
        return;
    ShowWindow(false);
    // Asked before m_stage is emptied below, because isInFight would be false afterwards. In a
    // fight the choice is kept, as takeAlong may just have told it.
    if (!isInFight())
        tellChoice(0);  // he has not set out
    const Stage stage = std::exchange(m_stage, {});
    CSceneSelectPage* page = GetPage<CSceneSelectPage>();
    if (page && stage.from != CSceneSelectPage::kFromFight)
        page->Open(stage.sceneId, stage.state, stage.chapter, stage.from);
}

// Choosing

void CPartnerSystemPage::select(int row)
{
    // A second tap on the same row takes the selection back. With two partners, rows 2 and 3 are
    // only filling and can't be selected.
    if (row < std::ssize(m_partners))
        m_selected = m_selected == row ? KineticList::kNone : row;
}

void CPartnerSystemPage::confirm()
{
    if (m_partners.empty())
        return Close();
    if (m_selected != KineticList::kNone)
        return takeAlong(m_partners[m_selected]);
    // Nobody is selected here. A fight simply goes on without a helper; before a stage he is asked
    // first, and the callback holds a copy of the scene id, so it doesn't need m_stage later.
    if (isInFight())
        return Close();
    // Closing the question leaves him here.
    OpenPage<CMsgBoxPage>(
        GetStringByID(kReallyAlone), EMSG_YESNO, nullptr, [scene = m_stage.sceneId] { setOut(scene, 0); },
        kChoose, kAlone);
}

void CPartnerSystemPage::takeAlong(const Partner& partner)
{
    // Somebody may have come since he asked for the list.
    const CMercenaryNameBarPage* companion = GetPage<CMercenaryNameBarPage>();
    if (isInFight() && companion && companion->GetMercenaryID1() != 0)
        return TNotify(kIsHere);
    // Whoever is free skips the question of gold. A refusal ends here, before the choice is told.
    if (!partner.isFree && !MayPayGold(partner.cost))
        return;
    if (!isInFight())
        return setOut(m_stage.sceneId, partner.id);
    // The notice below is sent without naming a partner, so the choice has to go first.
    tellChoice(partner.id);
    Cmd::tagPartnerChosen notice;
    SendMsgToServer(notice);
    Close();
}

// Guides

RECTF CPartnerSystemPage::GetFreePlayerRectf()
{
    const auto free = std::ranges::find(m_partners, true, &Partner::isFree);
    if (free == m_partners.end())
        return {};
    const auto row = static_cast<int>(free - m_partners.begin());
    // Puts the row last of the four in sight: row 6 scrolls to 3, which shows rows 3 to 6, and row
    // 2 would give -1, so it stays at 0. The cell is asked for afterwards because its place
    // depends on the scrolling.
    m_list.ScrollTo(std::max(row - (kRowsInSight - 1), 0));
    return m_list.GetCell(row).rect;
}

// Drawing

void CPartnerSystemPage::Update()
{
    // A partner turns free once the clock reaches his freeTime, without a new answer from the
    // server, and never turns back here. The list isn't sorted again, so m_selected still means
    // the same person.
    const uint32_t now = GetServerClock().calendar();
    for (Partner& partner : m_partners)
        partner.isFree |= partner.freeTime <= now;
}

void CPartnerSystemPage::DrawUnder()
{
    if (m_partners.size() <= kRowsInSight)
        DrawPanel(RectOf(EMPTY_BAR), "ScrollbarNormal");
    DrawText(m_title, RectOf(UNION), {.colour = kWhite, .scale = 1.1f, .outline = kBlack});
}

void CPartnerSystemPage::DrawOver()
{
    m_list.Draw([this](const ListCell& row) { drawRow(row); });
    if (m_list.CanGoOn()) {
        const POINTF place = Centre(RectOf(MORE));
        m_moreRows.Draw(place.x - 27.65f, place.y + 25.2f, 0.7f);
    }
}

void CPartnerSystemPage::drawRow(const ListCell& row)
{
    // Drawn before the check below, so that places without a partner still show an empty row.
    DrawIcon(row.rect, kRows, byRank(kRowIcons, row.index));
    if (row.index >= std::ssize(m_partners))
        return;
    DrawIcon(row[FRAME], kRows, byRank(kFrameIcons, row.index));
    drawPartner(row, m_partners[row.index]);
    // A pressed row lights up only while none is selected; otherwise two rows would look chosen at
    // once.
    if (row.index == m_selected || (row.isPressed && m_selected == KineticList::kNone)) {
        m_flash.Draw(row.rect);
        DrawIcon(row[FRAME], kRows, kChosenFrame);
    }
}

void CPartnerSystemPage::drawPartner(const ListCell& row, const Partner& partner)
{
    // Occupations count from 1, so occupation 2 takes the second pair, portrait 14 and badge 36.
    // One outside 1 to 4 gets neither.
    static constexpr struct {
        int portrait, badge;
    } kOccupations[] = {{13, 193}, {14, 36}, {2, 125}, {3, 6}};
    constexpr TextStyle kLevelStyle = {.colour = 0xFFD47C25, .align = Align::Left};
    constexpr int kMedals = 3, kFirstMedal = 4;
    if (partner.occupation >= 1 && partner.occupation <= std::ssize(kOccupations)) {
        const auto& icons = kOccupations[partner.occupation - 1];
        DrawIcon(row[PORTRAIT], 3, icons.portrait);
        DrawIcon(row[BADGE], 0, icons.badge);
    }
    DrawIcon(row[ORNAMENT], 5, 26);
    // Rows 0, 1 and 2 get icons 4, 5 and 6; later rows get no medal.
    if (row.index < kMedals)
        DrawIcon(IconIn(row[MEDAL], 5, kFirstMedal, 2), 5, kFirstMedal + row.index);
    DrawText(MakePlain(partner.name), row[NAME],
             {.colour = kGoldText, .align = Align::Left, .outline = kBlack});
    DrawText(formatText(kLevel, partner.level), row[LEVEL], kLevelStyle);
    DrawRun({{.imageSet = kRows, .icon = 5}, {.text = std::to_string(partner.power)}}, row[POWER],
            kLevelStyle.Scaled(0.9f));
    drawPrice(row, partner);
}

void CPartnerSystemPage::drawPrice(const ListCell& row, const Partner& partner)
{
    if (partner.isFree) {
        DrawPanel(row[FREE], "StaticNormal3");
        return DrawText(kFree, row[FREE], kBrownText);
    }
    DrawRun({{.icon = 29}, {.text = std::to_string(partner.cost)}}, row[COST], {.colour = kGoldText});
    std::string time;
    // What is left until he is free: a freeTime of 1,000 against a clock of 940 gives 60.
    ChangeUint2TimeStr(static_cast<int>(partner.freeTime - GetServerClock().calendar()), time);
    DrawText(time, row[TIME], kBrownText);
}
