/*
 * Gives the skill page its rage form, which is either open or closed for a player. Prepare settles
 * this from the career and adds up the spirits' power for the prices; OnOpening then shows the
 * controls that fit and counts the open slots from the list just read. ShowsSkills hands the same
 * flag to the base, which leaves out list, slots and show while it is false, and Draw and DrawOver
 * follow it too. These values are read at opening, so a later change of the player counts from the
 * next one.
 */
#include "Classes/screens/skills/skillangerpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/fight/anger_entry.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/language.h"

// Both pages are named only as template arguments here, so a declaration is enough.
class CSkillOrdinaryPage;
class CSkillTalentPage;

namespace {

enum Id { SPIRIT_PRICE = 2005, CLOSED_TEXT = 6001, TO_MENTOR = 6002 };
enum Text { kSpiritPrice = 11637, kClosed = 11673, kClosedTitle = 11687 };

constexpr int kFirstRageSlot = 100;
constexpr int kMentor = -1;

int powerOfSpirits(const CPlayer& player)
{
    // Without spirits the result is 0, which differs from the empty m_spiritPower of a page where
    // spirits don't count.
    int power = 0;
    for (const auto& spirit : player.m_spirits)
        power += static_cast<int>(spirit->GetFightPower(0, SPRITE_POS_OWN));
    return power;
}

}  // namespace

// The values go by position and must keep the order of Kind's fields. The 0 means that no blank
// rows follow the skills.
CSkillAngerPage::CSkillAngerPage()
    : SkillTabPage({SkillType::Rage,
                    SkillTime::OfRage,
                    7,
                    0,
                    kBlueText,
                    {.colour = 0xFFD47C25, .scale = 1.1f},
                    {.scale = 0.8f, .outline = kBlack}})
{
}

void CSkillAngerPage::Build()
{
    SkillTabPage::Build();
    GetTabs().SetChosen(1);
    // The other page closes this one from its OnOpening. False keeps this page's own row on the
    // rage tab for the next visit.
    GetTabs().SetGate([](int) {
        PlayUiSoundEffect(kButtonSound);
        OpenPage<CSkillOrdinaryPage>();
        return false;  // it has tabs of its own
    });
    OnClick(TO_MENTOR, [this] {
        Me().AutoGotoNpcByID(kMentor);
        Close();
    });
}

bool CSkillAngerPage::Prepare(const CPlayer& player)
{
    if (!GetAngerContinuousTimeTable())
        return false;
    m_isRageOpen = player.GetProQuealif() != 0;
    // Must be set before anything is drawn, since DrawPrice reads the value without asking whether
    // there is one.
    m_spiritPower = powerOfSpirits(player);
    m_burst.Restart();
    return true;
}

void CSkillAngerPage::OnOpening()
{
    // The talent page is tried only when the first call returns false.
    if (!ClosePage<CSkillOrdinaryPage>())
        ClosePage<CSkillTalentPage>();
    SetClotrolsState();
    // The career's own anger skill takes no slot, so it is not counted: 4 skills with it among
    // them give 3 slots, and 7 give 4, the most there are.
    const int transform = GetAngerTraits(Me().GetOcupation()).skill;
    const auto others = std::ranges::count_if(
        GetSkills(), [transform](const SkillEntry& skill) { return skill.id != transform; });
    // The base has already turned an empty list away, so there is a first skill. While that one is
    // locked all slots stay closed.
    const bool isFirstOpen = GetSkills().front().state != SkillState::Locked;
    m_openSlots = isFirstOpen ? std::min(static_cast<int>(others), kSlots) : 0;
}

void CSkillAngerPage::SetClotrolsState()
{
    constexpr std::pair<int, int> kOpenParts[] = {{2000, 2010}, {3000, 3006}, {4000, 4015}, {5000, 5001}};
    for (const auto& [first, last] : kOpenParts) {
        for (int id = first; id <= last; ++id) {
            // The ranges are wider than the layout, so numbers without a control are passed over.
            if (GetControl(id))
                Show(id, m_isRageOpen);
        }
    }
    Show({CLOSED_TEXT, TO_MENTOR}, !m_isRageOpen);
}

void CSkillAngerPage::ReadyHero(CPlayer& player, const SkillEntry& skill)
{
    const AngerTraits& anger = GetAngerTraits(player.GetOcupation());
    // The base calls UseSkill right after this, so the buff is there in time. The anger skill
    // itself is shown without it.
    if (skill.id != anger.skill)
        player.AddBuffer(anger.buff, 0, 0);
}

int CSkillAngerPage::SkillInSlot(const CPlayer& player, int slot) const
{
    // The player keeps rage skills from place 100 on: slot 1 reads 100 and slot 4 reads 103. Slot
    // 0 is the attack that belongs to the career.
    return slot == 0 ? GetAngerTraits(player.GetOcupation()).attack
                     : player.GetSkillID(kFirstRageSlot + slot - 1);
}

// Drawing

void CSkillAngerPage::DrawCelebration(const RECTF& icon)
{
    // Called for as long as the row is marked as celebrated, so this test ends the effect after
    // one run. Celebrate starts it again.
    if (!m_burst.HasPlayed())
        m_burst.DrawAround(icon, 0.65f);
}

void CSkillAngerPage::DrawPrice(const CPlayer& player, const SkillEntry& skill)
{
    const SkillPrice& price = skill.next;
    // Money and gold share one box: a price in money hides the gold, and without money the gold is
    // shown even when it is 0.
    if (price.money != 0)
        DrawAmount(RectOf(MONEY_PRICE), 30, price.money, player.GetMoney() >= price.money);
    else
        DrawAmount(RectOf(MONEY_PRICE), 29, price.gold, player.GetGold() >= price.gold);
    if (price.critters > 0)
        DrawAmount(RectOf(CRITTERS_PRICE), 134, price.critters, player.GetCritters() >= price.critters);
    if (price.spiritPower <= 0)
        return;
    const std::string amount = std::to_string(price.spiritPower);
    // Having just as much is enough: for a price of 500, a power of 499 is red and 500 is not.
    DrawRun({{ga::language::GetStringByID(kSpiritPrice)},
             {.text = amount, .colour = *m_spiritPower < price.spiritPower ? 0xFFDF0000 : kBlueText}},
            RectOf(SPIRIT_PRICE), {.scale = 0.8f, .align = Align::Left});
}

void CSkillAngerPage::Draw()
{
    if (m_isRageOpen)
        return SkillTabPage::Draw();
    // Without the panels that the layout has for the skills.
    using enum Dress::Layer;
    for (const Dress::Layer layer : {Behind, Ground, Under})
        DrawLayer(layer);
    // The tabs are drawn in here, so the player can still change to the ordinary skills while rage
    // is closed.
    DrawUnder();
    DrawControl();
    DrawForeground();
    DrawOver();
}

void CSkillAngerPage::DrawOver()
{
    if (m_isRageOpen)
        return SkillTabPage::DrawOver();
    const TextStyle style = {.colour = kWhite, .scale = 1.5f, .outline = kBlack};
    const RECTF& rect = RectOf(CLOSED_TEXT);
    DrawText(kClosed, rect, style);
    DrawText(kClosedTitle, Moved(rect, 0, TextHeight(style)), style);
}
