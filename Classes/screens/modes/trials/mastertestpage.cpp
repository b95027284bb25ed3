/*
 * Leads through a ladder of stages that are fought one after another. Open reads how many are
 * cleared, and choose brings slots, rewards, description and button in line with the stage picked.
 * The button leads to challenge, which checks the day's try and the skill slots and asks for the
 * master's figures; SetMonsterData keeps them and enters the scene. When the page opens after a
 * win, it shows the win for a while, until Update calls openNextStage to move the choice on.
 */
#include "Classes/screens/modes/trials/mastertestpage.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/skills/chooseskilltofightpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1000,
    TITLE = 1001,
    FRAME = 1002,
    STAGE_FRAME = 1003,
    STAGES = 1004,
    REWARDS = 1005,
    TRIES = 1007,
    PORTRAIT = 1008,
    CHALLENGE = 1009,
    FIRST_SKILL_MARK = 1010,  // of two
    PORTRAIT_MARK = 1012,
    CHOICE_FRAME = 1014,
    CARD = 2000,
    DESCRIPTION_MARK = 2001,
    HEAD = 2002,
    NUMBER_PLATE = 2003,
    LINES = 2004,
    CARD_STEP = 2005,
    CLEARED = 2006,
    CHOSEN = 3000,
    REWARD = 3002,
    REWARD_COUNT = 3003,
    REWARD_STEP = 3004,
    NUMBER = 4000,
    FIRST_SKILL = 4002,
    GOLD = 4009,
    MONEY = 4010,
    STAMINA = 4011,
    CARD_NUMBER = 4015,
};

enum Text {
    kFirstNumber = 27300,
    kCount = 41054,
    kFirstDescription = 180220,
    kIsOwnSkill = 180231,
    kLacksSkill = 180232,
    kTriesLeft = 180233,
    kTriedToday = 180240,
    // These three hold numbers.
    kExpLevel = 185001,
    kExpOfLevel = 185002,
    kLeastExp = 185003,
};

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::TitleBand(TITLE),
    dress::Icon(4008, 16, 22),
};

constexpr unsigned kPale = 0xFFCCC3BA;
constexpr TextStyle kDescription = {.colour = kPale, .scale = 0.9f, .align = Align::Left};
constexpr unsigned kHeadIcon = 17, kOpenIcon = 1, kClearedIcon = 6;  // of image set 4
constexpr int kTapSound = 8;
constexpr unsigned kTimeOfWin = 2000;  // ms
constexpr int kMostRewards = 16;
// Slot 0 holds the plain attack, slots 1 to 4 the player's own choice and slot 5 the skill in
// anger.
constexpr int kFirstChoice = 1, kLastChoice = 4, kAngerSlot = 5;

// The plain attack of each calling and its skill in anger.
constexpr struct {
    int attack, anger;
} kOwnSkills[] = {{100, 5}, {20, 28}, {40, 45}, {60, 65}};

auto ownSkills()
{
    const CPlayer* player = GetMainPlayer();
    // The clamp keeps the index within the four pairs; without a player the first calling's skills
    // are taken.
    const int occupation = player ? std::clamp(player->GetOcupation(), 1, 4) : 1;
    return kOwnSkills[occupation - 1];
}

// The base grows with the role's level and is then multiplied by the share. With a starting level
// of 30, 100 for each level and a least value of 5000, a role of level 40 and a share of 0.5 get
// (5000 + 100 * 10) * 0.5 = 3000.
int experience(double share)
{
    const auto number = [](int textId) { return double(std::atoi(GetStringByID(textId))); };
    const double levels = Me().GetRoleLevel() - number(kExpLevel);
    return ga::math::saturate<int>((number(kLeastExp) + number(kExpOfLevel) * levels) * share);
}

}  // namespace

void CMasterTestPage::Build()
{
    Center();
    Wear(kDress);
    m_purse.Place({.cells = {{{Coin::Gold, GOLD}, {Coin::Money, MONEY}, {Coin::Stamina, STAMINA}}}});
    m_list.Place(
        STAGES, CARD,
        {.axis = Axis::Right, .pitch = RectOf(CARD_STEP).Width(), .rowsInSight = ListShape::kToTheEdge});
    // The list holds only a number of cells; drawCard works out each card's state from its index.
    m_list.Refill(kStages);
    SetTapReach(50);
    OnClose(CLOSE, kNoSound);
    OnClick(CHALLENGE, kNoSound, [this] { challenge(); });
    for (unsigned i = 0; i < 4; ++i) {
        OnClick(FIRST_SKILL + i, kNoSound, [this] { chooseSkill(); });
    }
}

// Opening

void CMasterTestPage::ForgetRole()
{
    // Chosen skills and a win both outlast Close, so without this they would pass to the next
    // role.
    ClearSelectSkill();
    SetWon(false);
}

void CMasterTestPage::Open()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_portrait.Set(formatText("interfacetexture/n_%d.png", 59 + player->GetOcupation()));
    // Close drops both effects, so they are loaded again here, before a win restarts one of them.
    if (!m_clearedSparks.Get())
        m_clearedSparks.Load("particles_effect/zuduifubenwancheng.plist");
    if (!m_openedSparks.Get())
        m_openedSparks.Load("particles_effect/zuduifubenkaiqi.plist");
    m_cleared = std::clamp(GetMyVarInt("DAOSHI_SHILIAN_STAGE"), 0, kStages);
    m_hasOpened = false;
    m_wonAt.reset();
    // The win's time starts with this opening, not with the end of the fight, so the player sees
    // all of it.
    if (m_hasWon) {
        m_wonAt = ga::time::GetCurTime();
        m_clearedSparks.Restart();
    }
    // From the fifth stage on the open card is found by scrolling to the end.
    m_list.SetOffset(openStage() > 4 ? m_list.GetMaxOffset() : 0);
    // After a win the choice stays on the stage just fought. Otherwise it is the first uncleared
    // one: 3 cleared stages give place 3, the fourth card. With all cleared it is the last.
    choose(m_hasWon ? m_selected : std::min(m_cleared, kStages - 1));
    BeginPopup();
}

void CMasterTestPage::Close()
{
    ShowWindow(false);
    m_clearedSparks = {};
    m_openedSparks = {};
}

int CMasterTestPage::openStage() const
{
    // Stages count from 1 here, but from 0 in m_selected. With all cleared this stays at the last
    // stage.
    return std::min(m_cleared + 1, kStages);
}

bool CMasterTestPage::canChallenge() const
{
    // The check against kStages is needed because openStage still names the last stage when all
    // are cleared.
    return !m_hasWon && m_cleared < kStages && m_selected + 1 == openStage();
}

void CMasterTestPage::choose(int stage)
{
    // Set first, since the rewards, the slots and canChallenge all read it.
    m_selected = stage;
    InitSkill();
    InitReward();
    Show(CHALLENGE, canChallenge());
    m_description.clear();
    WrapText(GetStringByID(kFirstDescription + stage), RectOf(LINES).Width(), kDescription, m_description);
}

void CMasterTestPage::InitReward()
{
    m_rewards.clear();
    const zConfigTable* table = GetMasterTestRewardTable();
    if (!table)
        return;
    const int stage = m_selected + 1;
    const int count = std::min(table->cellToInt32(stage, "SR_TYPE_NUM"), kMostRewards);
    for (int i = 1; i <= count; ++i) {
        Goods reward(table->cell(stage, formatText("SR_GOODS%d", i)));
        const std::string column = formatText("SR_GOODSNUM%d", i);
        // For experience the column holds a share of the level's amount, which may be a fraction;
        // for other goods it holds the count itself.
        reward.count = std::string_view(reward.key) == "exp" ? experience(table->cellToFloat(stage, column))
                                                             : table->cellToInt32(stage, column);
        m_rewards.push_back(reward);
    }
}

void CMasterTestPage::Update()
{
    if (m_wonAt && ga::time::GetCurTime() - *m_wonAt >= kTimeOfWin)
        openNextStage();
}

void CMasterTestPage::openNextStage()
{
    m_wonAt.reset();
    // The win must be over before choose, or canChallenge would keep the button hidden.
    m_hasWon = false;
    if (m_cleared >= kStages)
        return;
    Me().SaveRandOcc(GetRandOccInStage());
    // The number of cleared stages is also the place of the next one, since places count from 0.
    choose(m_cleared);
    m_openedSparks.Restart();
    m_hasOpened = true;
}

int CMasterTestPage::GetRandOccInStage() const
{
    const int own = Me().GetOcupation();
    if (openStage() == 1)
        return own;
    // Draws one of the three other callings by stepping over his own. For calling 2 the draws 1, 2
    // and 3 give 1, 3 and 4.
    const int drawn = ga::math::MathRandNumber(1, 3);
    return drawn < own ? drawn : drawn + 1;
}

// Skills

void CMasterTestPage::InitSkill()
{
    for (TrialSlot& slot : m_slots)
        slot.isOpen = true;
    m_slots[0].skill = ownSkills().attack;
    if (m_selected <= 1)
        m_slots[kAngerSlot].skill = ownSkills().anger;
    const zConfigTable* skills = GetSkillTable();
    for (TrialSlot& slot : m_slots) {
        // A skill of -1 marks an empty slot, which has no picture to look up.
        if (!skills || slot.skill == -1)
            continue;
        slot.imageSet = skills->cellToInt32(slot.skill, "IMAGESETID");
        slot.icon = skills->cellToInt32(slot.skill, "SKILLNORMALICON");
    }
}

TrialSlot CMasterTestPage::GetSkillByIndex(int index) const
{
    // The slot for anger isn't handed out; for it and for indexes out of range the caller gets a
    // default slot.
    return index >= 0 && index < kAngerSlot ? m_slots[index] : TrialSlot();
}

bool CMasterTestPage::IsHaveSelectSkill(int skill) const
{
    return std::ranges::find(m_slots, skill, &TrialSlot::skill) != m_slots.end();
}

void CMasterTestPage::SetCurSelectSkill(int slot, int skill, int imageSet, int icon)
{
    if (slot < kFirstChoice || slot > kLastChoice)
        return;
    if (skill == ownSkills().attack || skill == ownSkills().anger)
        return TNotify(kIsOwnSkill);
    // A skill stands in one chosen slot at most. If slot 1 has it and it is now put into slot 3,
    // slot 1 is reset and keeps only whether it is open.
    for (int other = kFirstChoice; other <= kLastChoice; ++other) {
        if (other != slot && m_slots[other].skill == skill)
            m_slots[other] = {.isOpen = m_slots[other].isOpen};
    }
    m_slots[slot] = {m_slots[slot].isOpen, skill, imageSet, icon};
}

void CMasterTestPage::chooseSkill()
{
    OpenPage<CChooseSkillToFightPage>(true);
    Close();
}

// The fight

void CMasterTestPage::challenge()
{
    if (GetMyVarInt("DAOSHI_SHILIAN_NUM") > 0)
        return TNotify(kTriedToday);
    const auto isEmpty = [](const TrialSlot& slot) { return slot.isOpen && slot.skill == -1; };
    // The end is one past slot 4, so the slot for anger isn't checked. An open slot without a
    // skill sends the player to the choice instead of the fight.
    if (std::any_of(&m_slots[kFirstChoice], &m_slots[kLastChoice] + 1, isEmpty)) {
        TNotify(kLacksSkill);
        return chooseSkill();
    }
    RequestMonsterData();
    Close();
}

void CMasterTestPage::SetMonsterData(const MasterFigures& master)
{
    // Kept before the scene is entered, so that the figures are there when it starts.
    m_master = master;
    EnterScene(scene_id::kMasterTest, 0);
}

// Drawing

void CMasterTestPage::DrawUnder()
{
    m_purse.Draw();
    DrawPicture(RectOf(PORTRAIT), m_portrait.Get());
    DrawPanel(RectOf(FRAME), "GroupBoxNormal");
    DrawPanel(RectOf(STAGE_FRAME), "StaticNormal3");
    DrawPanel(RectOf(CHOICE_FRAME), "StaticNormal5");
    DrawIcon(RectOf(PORTRAIT_MARK), 36, 1);
    const RECTF& first = RectOf(LINES);
    float down = 0;
    for (const std::string& line : m_description) {
        // Each line is moved down by the height of the first line's box; down is negative here.
        DrawText(line, Moved(first, 0, -down), kDescription);
        down += first.Height();
    }
    DrawIcon(RectOf(DESCRIPTION_MARK), 14, 14);
    DrawIcon(RectOf(NUMBER_PLATE), 25, 0);
    DrawDigits(GetStringByID(kFirstNumber + m_selected), RectOf(NUMBER), {.step = 1});
}

void CMasterTestPage::DrawOver()
{
    m_list.Draw([this](const ListCell& card) { drawCard(card); });
    drawRewards();
    drawSlots();
    // The stage just won is the last cleared one, at place m_cleared - 1; the check for 0 keeps
    // that index from becoming -1.
    if (m_hasWon && m_cleared > 0)
        m_clearedSparks.DrawAt(Centre(m_list.GetCell(m_cleared - 1)[HEAD]));
    DrawIcon(RectOf(FIRST_SKILL_MARK), 4, 21);
    DrawIcon(RectOf(FIRST_SKILL_MARK + 1), 4, 22);
    DrawText(formatText(kTriesLeft, GetMyVarInt("DAOSHI_SHILIAN_NUM") < 1 ? 1 : 0), RectOf(TRIES),
             {.colour = kWhite});
}

void CMasterTestPage::drawCard(const ListCell& card)
{
    const bool isCleared = card.index < m_cleared;
    // While a win is shown the next stage still looks closed. With 3 cleared stages, place 3 opens
    // only when openNextStage has dropped the win.
    const bool isOpen = isCleared || (card.index == m_cleared && !m_hasWon);
    const RECTF head = card[HEAD];
    DrawIcon(head, 4, kHeadIcon, kWhite, !isOpen);
    if (isCleared) {
        DrawIcon(card[CLEARED], 4, kClearedIcon);
        DrawIcon(head, 4, kOpenIcon);
    }
    if (card.index == m_selected)
        m_chosen.Draw(card[CHOSEN]);
    if (m_hasOpened && card.index == m_cleared)
        m_openedSparks.DrawAt(Centre(card[CHOSEN]));
    DrawText(std::to_string(card.index + 1), card[CARD_NUMBER],
             {.colour = 0xFFF8F5DF, .outline = kBlack, .foot = 0xFF1A728B});
    // Closed stages can be tapped too, to look at their rewards; only the button stays hidden for
    // them. A tap on the chosen stage changes nothing.
    Touchable(
        head,
        [this, stage = card.index] {
            if (stage != m_selected)
                choose(stage);
        },
        Fires::OnTap, kTapSound);
}

void CMasterTestPage::drawRewards()
{
    // Lives to the end of the method, so rewards that run past the box on the right are cut off
    // there.
    const Clip clip(RectOf(REWARDS));
    float right = 0;
    for (const Goods& reward : m_rewards) {
        DrawGoods(reward, Moved(RectOf(REWARD), right, 0),
                  {.frame = Framed::Never, .count = CountStyle::None});
        DrawText(formatText(kCount, reward.count), Moved(RectOf(REWARD_COUNT), right, 0),
                 {.colour = kPale, .scale = 0.8f});
        right += RectOf(REWARD_STEP).Width();
    }
}

void CMasterTestPage::drawSlots()
{
    bool isHinted = false;
    for (int i = kFirstChoice; i <= kLastChoice; ++i) {
        const TrialSlot& slot = m_slots[i];
        const RECTF& place = RectOf(static_cast<unsigned>(FIRST_SKILL + i - kFirstChoice));
        DrawIcon(place, 5, 16);
        if (slot.skill != -1) {
            DrawIcon(place, static_cast<unsigned>(slot.imageSet), static_cast<unsigned>(slot.icon));
            continue;
        }
        DrawIcon(place, 5, 17);
        // The exchange returns the old value, so only the first empty slot gets the hint.
        if (!std::exchange(isHinted, true))
            m_hint.Draw(Centre(place).x - 35, place.bottom - 10);
    }
}
