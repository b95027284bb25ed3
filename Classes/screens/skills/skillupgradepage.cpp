/*
 * Lists the skills of the main player's occupation, learns or raises the chosen one for its price
 * and lays known ones on buttons. Open builds the entries and copies the player's slots into
 * m_places, which from then on is the page's own picture of the buttons; place changes it together
 * with the player. Update sets captions and prices from the chosen entry, and the Draw methods
 * read the same entries. Handlers from Build and calls of OnTouchBt end in the same two methods.
 */
#include "Classes/screens/skills/skillupgradepage.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/skills/raise_skill.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

namespace {

enum Id {
    SCROLLBAR = 1004,
    PRICE_LABEL = 3001,
    FIRST_PRICE = 3004,
    SECOND_PRICE = 3005,
    SPARE_PRICE = 3006,
    FIRST_COIN = 3007,
    SECOND_COIN = 3008,
    MONEY = 3015,
    CRITTERS = 3016,
};

enum Text { kPlaced = 10194, kPriceLabel = 10450, kOnlyRage = 10513, kRagePlaced = 10514 };

constexpr unsigned kMoneyIcon = 30, kCrittersIcon = 134;
constexpr unsigned kAmount = 0xFFD47C25, kLacking = 0xFFFF0000;
constexpr int kActSound = 27;

constexpr Dress kDress[] = {
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Icon(1002, 13, 1),
    dress::Icon(1005, 0, 189),
    dress::Icon(1006, 12, 4),
    dress::Frame(1003, "ScrollbarNormal").IfShown(),
    dress::Frame(3002, "StaticNormal8"),
    dress::Frame(3012, "StaticNormal8"),
    dress::Frame(3013, "StaticNormal8"),
    dress::Frame(3014, "StaticNormal6"),
    dress::Frame(4000, "StaticNormal3").Grown(5),
    dress::Frame(4002, "StaticNormal4", 16),
    dress::Icon(3017, 0, kMoneyIcon),
    dress::Icon(3018, 0, kCrittersIcon),
};

}  // namespace

CSkillUpgradePage::CSkillUpgradePage()
    : SkillListPage({.time = SkillTime::Seconds,
                     .stageNeeds = 40056,
                     .row = "StaticNormal2",
                     .chosenRow = "StaticNormal3",
                     .imageSet = 16,
                     .name = kAmount,
                     .learnable = 0xFF398A19,
                     .known = 0xFF977C64,
                     .locked = 0xFF98120D,
                     .stateScale = 0.9f,
                     .tapSound = kButtonSound,
                     .descriptionScale = 1})
{
}

void CSkillUpgradePage::Build()
{
    SkillListPage::Build();
    Wear(kDress);
    GetList().Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    OnClose(CLOSE, kCloseSound);
    OnClick(ACT, kActSound, [this] { OntouchStudyOrUpSkill(); });
    // The handler outlives the loop, so it takes its slot by value.
    for (int slot = 0; slot < kSlots; ++slot)
        OnClick(FIRST_SLOT + slot, kNoSound, [this, slot] { OnTouchEquipPos(slot); });
}

// Opening and closing

void CSkillUpgradePage::Open()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Occupations other than 2, 3 and 4 are listed as 1.
    const int occupation = player->GetOcupation();
    std::vector<SkillEntry> skills = ListSkills(
        *player, {.keepsGaps = true, .occupation = occupation >= 2 && occupation <= 4 ? occupation : 1});
    for (SkillEntry& skill : skills)
        skill.next.gold = 0;  // no skill costs gold here
    m_places.clear();
    // The player's slots count from 1, m_places from 0: slot 5 becomes index 4, the one for rage.
    // Slots outside 1 to 5 and skills that are not in the list are left out, so each place has an
    // entry to take its icon from.
    for (const auto& [slot, id] : player->m_skills.slots) {
        if (slot >= 1 && slot <= kRageSlot + 1 && std::ranges::count(skills, id, &SkillEntry::id) > 0)
            m_places[id] = slot - 1;
    }
    // Otherwise the skill raised during the last visit could still be marked for the burst.
    m_celebrated = -1;
    if (!Fill(std::move(skills)))
        return;
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CSkillUpgradePage::Close()
{
    CallPage(&CMainBarPage::RefreshSkillPrompt);
    SkillListPage::Close();
}

// What it does

bool CSkillUpgradePage::ShowsNextLevel(const SkillEntry& skill) const
{
    return skill.state == SkillState::Learned;
}

// Shared by the button and OnTouchBt. The page must be visible and MayRaiseSkill must agree before
// anything is changed or requested.
void CSkillUpgradePage::OntouchStudyOrUpSkill()
{
    SkillEntry* skill = GetChosen();
    if (!IsVisible() || !skill || !MayRaiseSkill(*skill))
        return;
    m_celebrated = skill->id;
    m_burst.Restart();
    if (RequestSkillLevel(*skill))
        SkillUpAndLearn(skill->id, skill->level, true);
    // A first learning changes the entry right here and gives the skill a free button without a
    // tap. Raising a known skill leaves the buttons as they are.
    if (!skill->IsKnown()) {
        skill->state = SkillState::Learned;
        HintAtSlots();
        placeByItself(*skill);
    }
    ShowTexts(1);
}

// Turns a control into an index: FIRST_SLOT + 2 lays the chosen skill on button 2. Other controls
// do nothing.
void CSkillUpgradePage::OnTouchBt(int control)
{
    if (control == ACT)
        OntouchStudyOrUpSkill();
    else if (control >= FIRST_SLOT && control < FIRST_SLOT + kSlots)
        OnTouchEquipPos(control - FIRST_SLOT);
}

void CSkillUpgradePage::OnTouchEquipPos(int index)
{
    const SkillEntry* skill = GetChosen();
    if (!IsVisible() || !skill || !skill->IsKnown() || index < 0 || index > kRageSlot)
        return;
    // Rage and the last button belong together. The two flags are equal for a rage skill on 4 and
    // for another skill on 0 to 3; a mixed pair shows its notice and places nothing.
    const bool isRage = skill->type == SkillType::Rage, isRageSlot = index == kRageSlot;
    TNoastL(isRage ? kRagePlaced : isRageSlot ? kOnlyRage : kPlaced);
    if (isRage == isRageSlot)
        place(*skill, index);
}

// Keeps one skill to a button and one button to a skill. With skill 7 on 0 and skill 9 on 2,
// placing 7 on 2 first drops 9; the map then moves 7, as its id is the key, and button 0 is left
// empty. The player is told slot 3, since his slots count from 1.
void CSkillUpgradePage::place(const SkillEntry& skill, int index)
{
    std::erase_if(m_places, [index](const auto& place) { return place.second == index; });
    m_places[skill.id] = index;
    if (CPlayer* player = GetMainPlayer())
        player->ClientSetSkillpos(index + 1, skill.id);
}

// Into the first free place; rage has its own.
void CSkillUpgradePage::placeByItself(const SkillEntry& skill)
{
    const bool isRage = skill.type == SkillType::Rage;
    // For rage the range is index 4 alone; other skills try from 0 up to kSlots. When all of these
    // are taken, the skill stays without a button and nobody is displaced.
    for (int index = isRage ? kRageSlot : 0; index < (isRage ? kRageSlot + 1 : kSlots); ++index) {
        if (std::ranges::count(m_places, index, &std::pair<const int, int>::second) == 0)
            return place(skill, index);
    }
}

void CSkillUpgradePage::Update()
{
    const SkillEntry* skill = GetChosen();
    Show(TRACK, GetList().GetMaxOffset() <= 0);
    Show(ACT, skill && skill->CanBeRaised());
    // Without a chosen skill the button is hidden by the line above, so its old caption may stay.
    if (skill)
        SetText(ACT, ga::language::GetStringByID(CaptionOf(*skill)));
    showAmounts(skill);
}

void CSkillUpgradePage::showAmounts(const SkillEntry* skill)
{
    const auto show = [this](unsigned label, unsigned amount, bool isEnough) {
        const unsigned colour = isEnough ? kAmount : kLacking;
        Get<ga::ui::Control>(label).SetTextColor(colour, colour, kBlack);
        SetText(label, std::to_string(amount));
    };
    const bool hasPrice = skill && skill->CanBeRaised();
    SetText(PRICE_LABEL, hasPrice ? ga::language::GetStringByID(kPriceLabel) : "");
    // Emptied first, as only the labels that apply are filled below; an amount of the skill chosen
    // before would otherwise remain.
    for (const unsigned label : {FIRST_PRICE, SECOND_PRICE, SPARE_PRICE})
        SetText(label, "");
    show(MONEY, Me().GetMoney(), true);
    show(CRITTERS, Me().GetCritters(), true);
    if (!hasPrice)
        return;
    const unsigned money = skill->next.money, critters = skill->next.critters;
    // A currency that costs nothing is left out unless both are 0. Money 100 and critters 0 fill
    // the first label, 0 and 50 the second, 100 and 50 both, and 0 and 0 show two zeros. An amount
    // the player cannot pay turns red.
    if (money > 0 || critters == 0)
        show(FIRST_PRICE, money, Me().GetMoney() >= money);
    if (critters > 0 || money == 0)
        show(SECOND_PRICE, critters, Me().GetCritters() >= critters);
}

// Drawing

void CSkillUpgradePage::DrawUnder()
{
    const SkillEntry* skill = GetChosen();
    if (!skill)
        return;
    if (skill->CanBeRaised())
        drawCoins(*skill);
    if (skill->state != SkillState::Learned)
        return;
    // At the last level of a stage both panels flash and an animated mark takes the place of the
    // plain icon between them.
    if (EndsSkillStage(skill->level)) {
        m_stageFlash[0].Draw(Grow(RectOf(TEXT_PANEL), 5));
        m_stageFlash[1].Draw(Grow(RectOf(NEXT_PANEL), 5));
        const POINTF middle = Centre(RectOf(NEXT_MARK));
        m_stageMark.Draw(middle.x - 27.65f, middle.y - 25.2f, 0.7f);
    } else {
        DrawIcon(RectOf(NEXT_MARK), 8, 10, kWhite, true);
    }
}

// Two coins appear when both currencies are asked for or neither is; a single currency has one
// coin, in the first place.
void CSkillUpgradePage::drawCoins(const SkillEntry& skill)
{
    const unsigned money = skill.next.money, critters = skill.next.critters;
    const bool isCrittersAlone = money == 0 && critters > 0;
    DrawIcon(RectOf(FIRST_COIN), 0, isCrittersAlone ? kCrittersIcon : kMoneyIcon);
    if ((money > 0) == (critters > 0))
        DrawIcon(RectOf(SECOND_COIN), 0, kCrittersIcon);
}

void CSkillUpgradePage::DrawOver()
{
    for (int slot = 0; slot < kSlots; ++slot) {
        // m_places is keyed by skill, so the skill of a button is searched by value, and its icon
        // then by id in the list. An empty button ends the first search at end(), which must not
        // be dereferenced.
        const auto place = std::ranges::find(m_places, slot, &std::pair<const int, int>::second);
        const auto skill = place == m_places.end()
                               ? GetList().end()
                               : std::ranges::find(GetList(), place->first, &SkillEntry::id);
        const bool hasSkill = skill != GetList().end();
        DrawSlot(slot, hasSkill ? skill->imageSet : 0, hasSkill ? skill->icon : 0, hasSkill, true);
    }
    SkillListPage::DrawOver();
}

void CSkillUpgradePage::DrawRowMark(const SkillEntry& skill, const RECTF& icon)
{
    if (IsSkillWithinReach(skill))
        DrawIcon(POINTF{icon.right - 23, icon.bottom - 28}, 0, 191, {});
    // The burst follows the skill by id and is drawn around its icon until it has played once.
    if (skill.id == m_celebrated && !m_burst.HasPlayed())
        m_burst.DrawAround(icon, 0.65f);
}
