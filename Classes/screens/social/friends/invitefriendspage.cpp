/*
 * Runs a page with two sides: one shows the player's own code and the rewards for friends it
 * brought, the other takes somebody else's code and offers a reward for it. Open loads the goods
 * from a table, then asks the server for the post to share and for the progress. The answers enter
 * through the public setters, and drawing reads the members anew, so a setter needs no refresh.
 * Buttons that claim or use something just send a request; m_progress stays as it is until a
 * setter changes it.
 */
#include "Classes/screens/social/friends/invitefriendspage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/net/records/invites.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_box.h"
#include "platform/shell.h"

using ga::language::cutText;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1,
    TITLE = 100,
    FIRST_PANEL = 101,
    SECOND_PANEL,
    THIRD_PANEL,
    CAPTION = 1000,
    MY_CODE,
    TYPED_CODE,
    TELL_CODE,
    CODE_LINE,
    SHARE,
    USE_CODE,
    INVITES_HEADER = 1011,
    INVITES_FIRST_TEXT = 1020,
    INVITES_SECOND_TEXT,
    CODE_HEADER = 2010,
    CODE_FIRST_TEXT = 2020,
    CODE_SECOND_TEXT,
    INVITES_TAB = 10000,
    INVITES_LABEL,
    MILESTONE,
    PROGRESS_LABEL,
    MILESTONE_GOODS = 10010,
    FIRST_STEP,
    MILESTONE_LABEL,
    MILESTONE_CLAIM,
    INVITED = 10020,
    SECOND_STEP = 10030,
    CODE_TAB = 20000,
    CODE_LABEL,
    REWARD_LABEL = 20010,
    REWARD_GOODS,
    REWARD_CLAIM,
};

enum Text {
    kPost = 18008,
    kInvitesTab = 100300,
    kReward = 100305,
    kTakeIt,
    kTooEarly,
    kUseCode,
    kMilestone,
    kProgress,
    kCodeTab = 100312,
    kTitle,
    kInvited = 100323,
    kMyCodeAndLink,
    kWasTaken = 100350,
};

// The texts of the two sides.
constexpr struct {
    int caption;
    int codeLine;
    int firstText;
    int header;
    int secondText;
} kTexts[] = {{100302, 100320, 100330, 100321, 100331}, {100301, 100322, 100340, 100321, 100341}};

constexpr std::initializer_list<unsigned> kOfInvites = {
    MY_CODE,   TELL_CODE,      SHARE,      INVITES_HEADER,  INVITES_FIRST_TEXT, INVITES_SECOND_TEXT,
    MILESTONE, PROGRESS_LABEL, FIRST_STEP, MILESTONE_GOODS, MILESTONE_LABEL,    MILESTONE_CLAIM,
    INVITED,   SECOND_STEP};
// ShowElement goes through this list last, so a control named in both would follow the code side.
// One named in neither, such as CAPTION or CODE_LINE, serves both sides.
constexpr std::initializer_list<unsigned> kOfCode = {TYPED_CODE,      USE_CODE,         CODE_HEADER,
                                                     CODE_FIRST_TEXT, CODE_SECOND_TEXT, REWARD_LABEL,
                                                     REWARD_GOODS,    REWARD_CLAIM};

constexpr Dress kDress[] = {
    dress::Frame(FIRST_PANEL, "StaticNormal3"),
    dress::Frame(SECOND_PANEL, "StaticNormal3"),
    dress::Frame(THIRD_PANEL, "StaticNormal3"),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = 0xFFFFF5EB, .scale = 1.5f}),
    dress::Frame(CODE_LINE, "StaticNormal5"),
};

constexpr TextStyle kPlain = {.colour = kWhite};
constexpr unsigned kButtonText = 0xFFFFFEF0;

// How many friends each reward takes.
constexpr int kMilestones[] = {1, 3, 5, 7, 10};
// One step for each friend up to the last milestone, 10.
constexpr int kSteps = 10;
constexpr size_t kCodeLength = 7;
constexpr size_t kLongestPost = 2047, kLongestLine = 1023;
constexpr float kGoodsPitch = 75;

// Those without a count aren't shown, but keep their places.
std::array<Goods, 3> goodsOf(const zConfigTable& table, int row, const std::string& prefix)
{
    // Builds the column names from the prefix and the place: with "u" and "2" it reads
    // "ugoodsname2" and "ugoodsnum2", with an empty prefix "goodsname2" and "goodsnum2".
    const auto goods = [&](const char* place) {
        return Goods(table.cell(row, prefix + "goodsname" + place),
                     table.cellToInt32(row, prefix + "goodsnum" + place));
    };
    return {goods("1"), goods("2"), goods("3")};
}

void drawGoods(Page& page, const Goods& goods, const RECTF& rect)
{
    if (goods.count == 0)
        return;
    // The cell's own count is switched off because the shortened one with an X is drawn over it
    // below.
    DrawGoodsWithTip(page, goods, rect, {.frame = Framed::Always, .count = CountStyle::None});
    std::string count;
    ChangeNum2Simple(goods.count, count);
    DrawCount("X" + count, rect, {.countScale = 0.7f, .countColour = 0xFFCCC3BA});
}

// Milestones are numbered from 1, as in Progress::taken; the reward for a code is sent with index
// 0. Nothing is marked as taken at this point.
void takeReward(uint32_t kind, int index)
{
    Cmd::tagInviteReward request{};
    request.kind = kind;
    request.index = static_cast<uint32_t>(index);
    SendMsgToServer(request);
}

}  // namespace

void CInviteFriendsPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    for (const unsigned id : {INVITES_LABEL, CODE_LABEL})
        Get<ga::ui::Control>(id).SetTextColor(kBlueText, kBlueText, kBlack);
    // The order of the tabs is that of Side and of kTexts, since the chosen number is compared
    // with the one and indexes the other.
    m_sides.Place({{INVITES_TAB, 0}, {CODE_TAB, 0}}, [this](int) { ShowElement(); },
                  {.chosenIcon = 46, .icon = 47});
}

void CInviteFriendsPage::Open()
{
    // Without a player or the tables the page stays closed and no request goes out.
    if (!DataLoading())
        return;
    // The old post goes before the new one is asked for, so a link from an earlier opening can't
    // be shared meanwhile.
    m_post = {};
    Cmd::tagMsgQueryShareInfo post{};
    SendMsgToServer(Repeatable(post));
    Cmd::tagInviteCode progress{};
    SendMsgToServer(Repeatable(progress));
    m_sides.SetChosen(kInvites);
    // Follows SetChosen because it reads the chosen side to decide which controls to show.
    ShowElement();
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

bool CInviteFriendsPage::DataLoading()
{
    CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetInviteCodeTable();
    if (!player || !table || !GetGoodsTable())
        return false;
    // Reset after the checks, so a failed loading leaves the former progress and goods untouched.
    m_progress = {};
    SetMyCode(Cmd::text(player->GetInviteFriendsInfo()->myCode));
    m_milestones.clear();
    m_codeRewards.clear();
    // Table rows count from 1 and end at the first that is missing, while the vectors count from
    // 0: row 3 becomes element 2, the goods for five friends. Both vectors are filled from the
    // same rows and so have the same length.
    for (int row = 1; table->row(row); ++row) {
        m_milestones.push_back(goodsOf(*table, row, ""));
        m_codeRewards.push_back(goodsOf(*table, row, "u"));
    }
    return true;
}

void CInviteFriendsPage::ForgetRole()
{
    // Code and progress belong to the role. The post and the goods can stay, because Open replaces
    // them before they are shown again.
    m_code.clear();
    m_progress = {};
}

void CInviteFriendsPage::SetMyCode(std::string_view code)
{
    m_code = cutText(code, kCodeLength);
}

void CInviteFriendsPage::SetFaekBookString(std::string caption, std::string description, std::string link,
                                           std::string picture)
{
    // Filled by position: four strings in the order of Post's fields. A swap would compile without
    // a word.
    m_post = {std::move(caption), std::move(description), std::move(link), std::move(picture)};
}

void CInviteFriendsPage::ShowElement()
{
    const bool isInvites = m_sides.GetChosen() == kInvites;
    for (const unsigned id : kOfInvites)
        Show(id, isInvites);
    for (const unsigned id : kOfCode)
        Show(id, !isInvites);
    // Side kInvites is 0 and takes the first entry of kTexts, kCode is 1 and takes the second.
    const auto& texts = kTexts[m_sides.GetChosen()];
    SetText(INVITES_LABEL, GetStringByID(kInvitesTab));
    SetText(CODE_LABEL, GetStringByID(kCodeTab));
    // Fills the text controls of the chosen side alone; the hidden ones get theirs when their tab
    // is chosen.
    SetText(isInvites ? INVITES_FIRST_TEXT : CODE_FIRST_TEXT, GetStringByID(texts.firstText));
    SetText(isInvites ? INVITES_SECOND_TEXT : CODE_SECOND_TEXT, GetStringByID(texts.secondText));
}

// What its buttons do

void CInviteFriendsPage::tellCode()
{
    PlayUiSoundEffect(kOpenSound);
    // Until SetFaekBookString has been called the link is empty, and the line carries just the
    // code.
    const std::string line = formatText(kMyCodeAndLink, m_code, m_post.link);
    platform::shell().call(platform::kTellInviteCode, std::string(cutText(line, kLongestLine)));
}

void CInviteFriendsPage::share()
{
    PlayUiSoundEffect(kOpenSound);
    // The link goes into the description as well as into a field of its own. The cut is made after
    // formatting, so it limits the finished text with code and link, not the description that the
    // server sent.
    const std::string description = formatText(kPost, m_post.description, m_code, m_post.link);
    platform::shell().call(platform::kSharePost,
                           Json::object({{"Name", Me().GetName()},
                                         {"Caption", m_post.caption},
                                         {"Link", m_post.link},
                                         {"Description", cutText(description, kLongestPost)},
                                         {"Picture", m_post.picture}})
                               .dumpCompact());
}

void CInviteFriendsPage::useCode()
{
    // Sends what was typed and leaves the state alone. The reward turns ready when MarkCodeAsUsed
    // or SetProgress is called.
    Cmd::tagInviteCodeUse request{};
    Cmd::setText(request.code, Get<ga::ui::EditBox>(TYPED_CODE).GetEditTextUTF8());
    SendMsgToServer(request);
}

// Drawing

void CInviteFriendsPage::DrawUnder()
{
    m_sides.Draw();
    const auto& texts = kTexts[m_sides.GetChosen()];
    DrawText(texts.caption, RectOf(CAPTION), {.colour = kBlueText, .scale = 1.5f});
    DrawText(texts.codeLine, RectOf(CODE_LINE), kPlain);
    // These buttons are painted by hand, so ShowElement's hiding doesn't reach them; the side has
    // to be asked again.
    if (m_sides.GetChosen() == kInvites) {
        drawButton(TELL_CODE, {.imageSet = 15, .icon = 15}, &CInviteFriendsPage::tellCode);
        drawButton(SHARE, {.imageSet = 7, .icon = 19}, &CInviteFriendsPage::share);
    } else {
        drawButton(USE_CODE, {.icon = 109, .text = {.colour = kButtonText, .scale = 1.2f}},
                   &CInviteFriendsPage::useCode);
    }
}

void CInviteFriendsPage::DrawOver()
{
    const unsigned header = m_sides.GetChosen() == kInvites ? INVITES_HEADER : CODE_HEADER;
    DrawPanel(RectOf(header), "StaticNormal5");
    DrawText(kTexts[m_sides.GetChosen()].header, RectOf(header), kPlain);
    if (m_sides.GetChosen() == kInvites)
        drawInvites();
    else
        drawCode();
}

void CInviteFriendsPage::drawButton(unsigned id, const ButtonLook& look, void (CInviteFriendsPage::*act)())
{
    // The touch area is registered while the button is drawn, so a button of the other side can't
    // be pressed. The result also picks the look.
    const bool isHeld = Touchable(RectOf(id), [this, act] { (this->*act)(); });
    DrawButton(RectOf(id), look, isHeld ? ButtonState::Held : ButtonState::Normal,
               id == USE_CODE ? GetStringByID(kUseCode) : "");
}

void CInviteFriendsPage::drawInvites()
{
    DrawText(m_code, RectOf(MY_CODE), {.colour = 0xFFCCC3BA});
    DrawText(kProgress, RectOf(PROGRESS_LABEL), {.colour = kWhite, .scale = 0.8f, .align = Align::Left});
    DrawText(formatText(kInvited, m_progress.invited), RectOf(INVITED), {.scale = 0.8f});

    const RECTF& first = RectOf(FIRST_STEP);
    // The steps climb, so the second lies above the first and the pitch is positive. With tops at
    // 500 and 460 it is 40, and step 3 is drawn at 500 - 120 = 380.
    const float pitch = first.top - RectOf(SECOND_STEP).top;
    // With three friends invited, steps 0 to 2 get icon 18 and the other seven icon 19. More than
    // ten friends change nothing further.
    for (int step = 0; step < kSteps; ++step)
        DrawIcon(Moved(first, 0, -pitch * static_cast<float>(step)), 15, step < m_progress.invited ? 18 : 19);
    // Crowns the column, 24 above the last step: with the pitch of 40 and the first top at 500 it
    // stands at 500 - 360 - 24 = 116.
    DrawIcon(POINTF{first.left, first.top - pitch * (kSteps - 1) - 24}, 15, 17, {});
    // Milestones lie two steps apart; with a pitch of 40 they are moved by 0, -80, -160, -240 and
    // -320.
    for (int i = 0; i < static_cast<int>(std::size(kMilestones)); ++i)
        drawMilestone(i, -pitch * static_cast<float>(2 * i));
}

void CInviteFriendsPage::drawMilestone(int index, float dy)
{
    // The layout describes the first milestone, and the others are the same rectangles moved up by
    // dy.
    const auto place = [&](unsigned id) { return Moved(RectOf(id), 0, dy); };
    DrawPanel(place(MILESTONE), "StaticNormal3");
    DrawText(formatText(kMilestone, kMilestones[index]), place(MILESTONE_LABEL), {.colour = kBlueText});
    // The table may have fewer rows than there are milestones; such a milestone is drawn without
    // goods.
    if (index < std::ssize(m_milestones)) {
        RECTF cell = place(MILESTONE_GOODS);
        for (const Goods& goods : m_milestones[index]) {
            drawGoods(*this, goods, cell);
            // Moves on even when the goods had no count and weren't drawn, which keeps the later
            // ones in their places.
            cell = Moved(cell, kGoodsPitch, 0);
        }
    }

    // The server counts rewards from 1, the page from 0. With four friends and reward 1 taken,
    // index 0 is taken, index 1 (three friends) is ready and index 2 (five friends) is not yet.
    const bool isTaken = std::ranges::count(m_progress.taken, index + 1) > 0;
    const bool isReached = m_progress.invited >= kMilestones[index];
    const RECTF claim = place(MILESTONE_CLAIM);
    // A milestone that isn't ready gets no touch area, so pressing it sends nothing.
    if (isReached && !isTaken)
        Touchable(
            claim, [index] { takeReward(Cmd::tagInviteReward::kForInvited, index + 1); }, Fires::OnPress);
    drawClaim(claim, isTaken ? kTaken : isReached ? kReady : kNotYet, isTaken ? 0xFF535456 : 0xFFCACACA);
}

void CInviteFriendsPage::drawCode()
{
    DrawIcon(RectOf(REWARD_LABEL), 10, 36);
    DrawText(kReward, RectOf(REWARD_LABEL), {.colour = kBlueText, .scale = 1.2f});

    // The first of three stands in the middle.
    static constexpr float kPlaces[][3] = {{0}, {-37, 37}, {0, kGoodsPitch, -kGoodsPitch}};
    // Rows without a first good are passed over. The rest share the one place REWARD_GOODS, so the
    // picture relies on a single row having goods for the code.
    for (const auto& goods : m_codeRewards) {
        if (goods[0].count == 0)
            continue;
        // The last filled place chooses the line of kPlaces. Three goods stand at 0, 75 and -75
        // from the middle, two at -37 and 37, and a single one at 0.
        const int last = goods[2].count ? 2 : goods[1].count ? 1 : 0;
        for (int i = 0; i <= last; ++i)
            drawGoods(*this, goods[i], Moved(RectOf(REWARD_GOODS), kPlaces[last][i], 0));
    }

    // The server decides whether he may have it.
    const RECTF& claim = RectOf(REWARD_CLAIM);
    // Unlike a milestone this can be pressed in any state, and each press sends a request.
    const bool isHeld = Touchable(
        claim, [] { takeReward(Cmd::tagInviteReward::kForCode, 0); }, Fires::OnPress);
    // The button swells under the finger just when the reward is ready, so a press in another
    // state shows no effect.
    drawClaim(Grow(claim, isHeld && m_progress.state == kReady ? 5 : 0), m_progress.state, kButtonText);
}

void CInviteFriendsPage::drawClaim(const RECTF& rect, int state, unsigned dimColour)
{
    DrawIcon(rect, 0, state == kReady ? 108 : 85);
    if (state == kReady)
        m_shine.Draw(rect);
    // The state comes from the server as a plain number; one outside 0 to 2 gets the dim icon and
    // no words.
    if (state >= kNotYet && state <= kTaken)
        DrawText(state == kReady   ? kTakeIt
                 : state == kTaken ? kWasTaken
                                   : kTooEarly,
                 rect, {.colour = state == kReady ? kButtonText : dimColour});
}
