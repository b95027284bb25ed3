/*
 * Runs a skill page on its own copy of the player's skill list, m_skills, with m_chosen as the
 * index of the entry that texts, button, show fight and drawing read. Open fills the copy and sets
 * up the stage; ReadPlayerOrdinarySkill later replaces it and finds what has risen by comparing it
 * with the former copy. Asking for a higher level changes nothing here until such a re-read.
 * Update moves the show along and refreshes the slots that the drawing methods then use. Derived
 * pages fill in the rest: Prepare runs before the list is read, OnOpening once it is there.
 */
#include "Classes/screens/skills/skill_tab_page.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/skills/raise_skill.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/text_ex.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Text {
    kLocked = 10355,
    kAfterStars = 11449,
    kOrdinary = 11627,
    kRage = 11628,
    kCanBeLearned = 11630,
    kUnlockLevel = 11631,
    kStars = 11633,
    kStageOfRow = 11634,
    kPrice = 11635,
    kLearn = 11638,
    kRaise = 11639,
    kNextStage = 11640,
    kSlot = 11641,
    kMastered = 11643,
    kTitle = 11688,
    kNextLevel = 40048,
    kStage = 40049,
    kHelp = 160017,
};

constexpr unsigned kUnmet = 0xFFDF0000, kLackingMoney = 0xFFEE000B;
constexpr StageCamera kLook = {.width = 12, .eye = {8, 0, -10}, .target = {8, 0, 0}};
constexpr unsigned kUsualDummy = 410;
constexpr float kRowOnStage = -1;
constexpr unsigned kPause = 801;  // ms between two shows
constexpr int kRows = 16;         // the image set of rows

constexpr Dress kDress[] = {
    dress::Frame(1016, "DialogNormal3"),
    dress::Frame(1007, "StaticNormal3"),
    dress::Frame(3001, "ScrollbarNormal").IfShown(),
};

}  // namespace

void SkillTabPage::Build()
{
    Furnish({.emblem = CLOSE_MARK,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(PURSE, Coin::Critters)});
    Wear(kDress, Dress::Layer::Ground);
    m_tabs.Place({{ORDINARY_TAB, kOrdinary}, {RAGE_TAB, kRage}}, nullptr);
    m_list.Place(LIST, ROW, {.rowsInSight = m_kind.rowsInSight});
    m_list.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    m_list.OnTap(kButtonSound, [this](int index) { choose(index); });
    OnClick(RAISE, [this] { OntouchStudyOrUpSkill(); });
    for (const unsigned text : {NOW_STAGE, NOW_TEXT, NEXT_STAGE, NEXT_TEXT})
        SetText(text, "");
}

// Opening and closing

void SkillTabPage::Open()
{
    // Opening an open page must change nothing, or the choice and the show would start over.
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    // Checked once for the whole page: showTexts and setDummy use the skill table without asking
    // again. Prepare stands last because it alters the derived page, so it runs only when the
    // player and the table are there.
    if (!player || !GetSkillTable() || !Prepare(*player))
        return;
    m_chosen = 0;
    // No row has index -1, so a celebration from the last visit is not drawn again.
    m_celebrated = -1;
    m_skills = ListSkills(*player, {.type = m_kind.type});
    // Without an entry the page stays closed, since showTexts would throw on index 0 and setDummy
    // would read through a null pointer.
    if (m_skills.empty())
        return;
    OnOpening();
    // While a page hides its skills the list has no rows, yet m_skills stays filled, so the calls
    // below still find a chosen entry.
    m_list.Refill(ShowsSkills() ? m_skills.size() : 0);
    m_list.Reset();
    showTexts();
    showButton();
    m_stage.Cast();
    setDummy();
    ResetDemoSkillState();
    BeginPopup();
}

void SkillTabPage::Close()
{
    FullPage::Close();
    m_stage.Clear();
    CallPage(&CMainBarPage::RefreshSkillPrompt);
}

// The skills

const SkillEntry* SkillTabPage::GetChosen() const
{
    // Only the upper bound is tested, since m_chosen is 0 or the index of a tapped row. It can
    // fail after a re-read that gives a shorter list. The pointer leads into m_skills, so it must
    // not be kept across a re-read.
    return m_chosen < std::ssize(m_skills) ? &m_skills[m_chosen] : nullptr;
}

void SkillTabPage::ReadPlayerOrdinarySkill(bool refresh)
{
    const CPlayer* player = GetMainPlayer();
    // A refresh is dropped while the page is hidden; Open reads the list anew anyway. Without
    // `refresh` the list is read even then.
    if (!player || (refresh && !IsVisible()))
        return;
    // The new list is built before the old one is moved out, and the old one is kept just long
    // enough to compare levels. The choice stays on the same index, unlike in Open.
    const std::vector<SkillEntry> former =
        std::exchange(m_skills, ListSkills(*player, {.type = m_kind.type}));
    m_list.SetCount(ShowsSkills() ? m_skills.size() : 0);
    if (!GetChosen())
        return;
    showTexts();
    showButton();
    if (refresh)
        celebrateRisen(former);
}

// By now he may have chosen another one than he has asked for.
void SkillTabPage::celebrateRisen(const std::vector<SkillEntry>& former)
{
    // Entries are matched by id, so a changed order does no harm. An id that the former list lacks
    // does not count as risen.
    const auto hasRisen = [&](const SkillEntry& skill) {
        const auto before = std::ranges::find(former, skill.id, &SkillEntry::id);
        return before != former.end() && before->level < skill.level;
    };
    // The first risen entry is the only one celebrated, even if several have gained levels.
    const auto risen = std::ranges::find_if(m_skills, hasRisen);
    if (risen == m_skills.end())
        return;
    m_celebrated = static_cast<int>(risen - m_skills.begin());
    Celebrate();
    // The level before is taken to be one less: level 4 passes 3 and true for a raise, while level
    // 1 passes 0 and false for a skill just learned.
    SkillUpAndLearn(risen->id, risen->level - 1, risen->level > 1);
}

void SkillTabPage::choose(int index)
{
    // A second tap on the chosen row would otherwise cut its show short.
    if (index == m_chosen)
        return;
    m_chosen = index;
    // Both this and the reset read the skill through m_chosen, so the index has to be set first.
    // The reset drops the running show, and the next Update starts one with the new skill.
    setDummy();
    ResetDemoSkillState();
    showButton();
    showTexts();
    OnChosen();
}

void SkillTabPage::showButton()
{
    Show(RAISE, ShowsSkills() && GetChosen() && GetChosen()->CanBeRaised());
}

void SkillTabPage::showTexts()
{
    // Throws on an index outside the list, so callers make sure that an entry is chosen.
    const SkillEntry& skill = m_skills.at(m_chosen);
    m_description.clear();
    // Wrapped once for each choice or re-read, while drawChosen draws the finished lines. Both use
    // the same style, or the breaks would not fit the drawn text. A box 300 wide breaks its lines
    // at 270.
    WrapText(GetStringByID(skill.description), RectOf(DESCRIPTION).Width() - 30, m_kind.description,
             m_description);
    // Bounds what drawStars has to fit in: -2 in the table becomes 0, which hides the stars, and
    // 25 becomes 20.
    m_stars = std::clamp(GetSkillTable()->cellToInt32(skill.id, "HARDSTRAIGHTSTAR"), 0, 20);
    const SkillStage now(skill.level);
    SetText(NOW_STAGE, formatText(kStage, now.stage, now.step));
    SetText(NOW_TEXT, DescribeSkill(skill, m_kind.time));
    // Cleared first because a skill that is locked, learnable or mastered returns early below, and
    // would keep the next level of the one chosen before.
    SetText(NEXT_STAGE, "");
    SetText(NEXT_TEXT, "");
    if (skill.state != SkillState::Learned)
        return;
    const SkillStage next(skill.level + 1);
    // The limit itself is enough: with a limit of 30, level 29 gets the colour for unmet needs and
    // level 30 the page's own.
    const bool isOldEnough = Me().GetLevel() >= skill.next.levelLimit;
    const unsigned colour = isOldEnough ? m_kind.nextColour : kUnmet;
    Get<ga::ui::Control>(NEXT_STAGE).SetTextColor(colour, colour, kBlack);
    SetText(NEXT_STAGE, formatText(kNextLevel, next.stage, next.step, skill.next.levelLimit));
    SetText(NEXT_TEXT, DescribeNextSkillLevel(skill, m_kind.time));
}

void SkillTabPage::OntouchStudyOrUpSkill()
{
    // Guides come here through OnTouchBt without the button being pressed, so a hidden button does
    // not stop them and the conditions are tested again. m_spiritPower is empty on pages where it
    // plays no part.
    const SkillEntry* skill = GetChosen();
    if (IsVisible() && skill && MayRaiseSkill(*skill, m_spiritPower))
        RequestSkillLevel(*skill);
}

void SkillTabPage::OnTouchBt(int control)
{
    if (control == RAISE)
        OntouchStudyOrUpSkill();
}

RECTF SkillTabPage::GetSkillRectfByRenderIndex(int number)
{
    if (m_skills.empty())
        return {};
    // The divisor is at least 1, so a row without height can't divide by zero. With rows 50 high
    // and an offset of 100, first is 2: number 3 gives cell 2, while number 2 lies above and gets
    // the cell of `last`.
    const int first = static_cast<int>(m_list.GetOffset() / std::max(RectOf(ROW).Height(), 1.0f));
    const int last = std::min(first + m_kind.rowsInSight, static_cast<int>(m_skills.size()) - 1);
    return m_list.GetCell(number > first && number - 1 <= last ? number - 1 : last).rect;
}

void SkillTabPage::readSlots()
{
    const zConfigTable* table = GetSkillTable();
    // Runs with each Update, so the table is asked only for slots whose skill has changed. The
    // bound is inclusive because slot 0, the plain attack, comes on top of the kSlots buttons.
    for (int i = 0; table && i <= kSlots; ++i) {
        if (const int skill = SkillInSlot(Me(), i); skill != m_slots[i].skill)
            m_slots[i] = {skill, table->cellToUInt32(skill, "IMAGESETID"),
                          table->cellToUInt32(skill, "SKILLNORMALICON")};
    }
}

// The fight for show

void SkillTabPage::setDummy()
{
    // A skill without a dummy of its own has 0 here and gets the usual one.
    const unsigned own = GetSkillTable()->cellToUInt32(GetChosen()->id, "DEMOMONSTERID");
    m_stage.SetDummy(0, own ? own : kUsualDummy);
}

void SkillTabPage::ResetDemoSkillState()
{
    const zConfigTable* table = GetSkillTable();
    // The whole record is replaced, so isStarted and time fall back to false and 0.
    if (table && GetChosen())
        m_demo = {.isRunning = true, .wait = table->cellToUInt32(GetChosen()->id, "WAITTIME")};
}

void SkillTabPage::stepDemo()
{
    // The show goes round in three states: a rest of kPause, then tries to start the skill, then
    // the skill at work until it has ended. Update has made sure that a skill is chosen.
    if (!m_demo.isRunning) {
        if (GetCurTime() - m_demo.time >= kPause)
            ResetDemoSkillState();
    } else if (!m_demo.isStarted) {
        startDemo(*GetChosen());
    } else if (GetCurTime() - m_demo.time > m_demo.wait) {
        // The skill's wait is the least length of a show; after it the show still lasts until the
        // player's skill has stopped. With a wait of 1200 the first look comes after 1201 ms.
        m_stage.Direct([this](const CPlayer& player) {
            // Naming only the time turns isRunning off, which begins the rest.
            if (!player.IsSkillRunning())
                m_demo = {.time = GetCurTime()};
        });
    }
    // The stage moves on in all three states, during the rest too.
    m_stage.Step(kLook);
}

void SkillTabPage::startDemo(const SkillEntry& skill)
{
    const zConfigTable* table = GetSkillTable();
    if (!table)
        return;
    // Each try starts from the same scene: what was summoned goes, and dummy and player return to
    // the places the table gives for this skill.
    m_stage.KillSummoned();
    m_stage.DirectDummies([&](CMonster& dummy, int) {
        DemoStage::Free(dummy);
        DemoStage::Fill(dummy);
        dummy.SetPosXYZ(table->cellToFloat(skill.id, "MONSTERDEMOX"), kRowOnStage, 0);
        dummy.SetDirAngle(-90);
    });
    m_stage.Direct([&](CPlayer& player) {
        DemoStage::Free(player);
        DemoStage::Fill(player);
        player.SetPosXYZ(table->cellToFloat(skill.id, "PLAYERDEMEX"), kRowOnStage, 0);
        player.SetDirAngle(90);
        // Has to come before UseSkill, as the rage page gives the player a buff here that the
        // skill is to be used with. UseSkill must stay on the left of the condition below, or a
        // rage skill would never be used.
        ReadyHero(player, skill);
        // An ordinary skill is tried until it starts; one of rage again with the next show.
        if (player.UseSkill(skill.id) || m_kind.type == SkillType::Rage) {
            // If this is not reached, isStarted stays false and the next Update sets the scene and
            // tries again.
            m_demo.isStarted = true;
            m_demo.time = GetCurTime();
        }
    });
}

void SkillTabPage::Update()
{
    if (!ShowsSkills() || !GetChosen())
        return;
    readSlots();
    stepDemo();
}

// Drawing

void SkillTabPage::DrawGround()
{
    if (!ShowsSkills())
        return;
    for (const unsigned frame : {NOW_FRAME, NEXT_FRAME, PRICE_FRAME})
        DrawPanel(RectOf(frame), "StaticNormal8");
}

void SkillTabPage::DrawUnder()
{
    m_tabs.Draw();
    // The empty track stands in when all rows fit and there is nothing to scroll.
    Show(TRACK, ShowsSkills() && m_list.GetMaxOffset() <= 0);
    if (ShowsSkills())
        m_stage.Draw(RectOf(WINDOW), kLook);
}

void SkillTabPage::DrawOver()
{
    const SkillEntry* skill = GetChosen();
    if (!skill || !ShowsSkills())
        return;
    DrawPanel(RectOf(DESCRIPTION), "StaticNormal7");
    drawChosen(Me(), *skill);
    drawSlots();
    m_list.Draw([this](const ListCell& row) { drawRow(row); });
    // Fills the list up with blank rows: 4 skills and 6 emptyRows give blanks in cells 4 and 5.
    // With emptyRows at 0 there are none.
    for (int row = m_list.GetCount(); row < m_kind.emptyRows; ++row)
        DrawIcon(m_list.GetCell(row).rect, 11, 15);
    m_list.DrawArrows(0, MORE);
}

void SkillTabPage::drawRow(const ListCell& row)
{
    const SkillEntry& skill = m_skills[row.index];
    const RECTF icon = row[ROW_ICON];
    DrawPanel(row.rect, row.index == m_chosen ? "StaticNormal7" : "StaticNormal6", kRows);
    DrawIcon(icon, skill.imageSet, skill.icon, kWhite, !skill.IsKnown());
    DrawText(skill.name, row[ROW_NAME], {.colour = kBlueText, .align = Align::Left});
    TextStyle style = {.align = Align::Right};
    if (skill.state == SkillState::Learnable) {
        DrawText(kCanBeLearned, row[ROW_STATE], style.Coloured(0xFF00A600));
    } else if (skill.IsKnown()) {
        const SkillStage stage(skill.level);
        DrawText(formatText(kStageOfRow, stage.stage, stage.step), row[ROW_STATE],
                 style.Coloured(0xFFCCC3BA));
    } else {
        DrawText(formatText(kUnlockLevel, skill.unlockLevel), row[ROW_STATE], style.Coloured(kUnmet));
    }
    if (IsSkillWithinReach(skill, m_spiritPower))
        DrawIcon(POINTF{icon.left - 5, icon.bottom - 28}, 0, 191, {});
    // m_celebrated stays set after the effect is over, so the derived page must decide when to
    // stop drawing it.
    if (row.index == m_celebrated)
        DrawCelebration(icon);
}

void SkillTabPage::drawChosen(const CPlayer& player, const SkillEntry& skill)
{
    // At the last step of a stage the next raise leads into another stage, which makes both frames
    // flash and changes the button's text.
    const bool isRising = skill.state == SkillState::Learned, endsStage = EndsSkillStage(skill.level);
    if (isRising && endsStage) {
        m_stageFlash[0].Draw(Grow(RectOf(NOW_FRAME), 5));
        m_stageFlash[1].Draw(Grow(RectOf(NEXT_FRAME), 5));
    }
    if (isRising) {
        const bool isShort = player.GetMoney() < skill.next.money ||
                             player.GetCritters() < skill.next.critters ||
                             player.GetLevel() < skill.next.levelLimit;
        DrawIcon(RectOf(ARROW), kRows, 6, kWhite, isShort);
    } else if (skill.state == SkillState::Mastered) {
        DrawText(kMastered, RectOf(NEXT_FRAME), {.colour = 0xFFD47C25, .scale = 1.2f});
    } else {
        // Locked and learnable skills share this text and differ by colour alone.
        DrawText(kLocked, RectOf(NEXT_FRAME),
                 {.colour = skill.state == SkillState::Locked ? 0xFF98120B : 0xFF398A19, .scale = 1.2f});
    }
    if (skill.CanBeRaised()) {
        // A skill that can be raised but is not yet known is being learned, so that case comes
        // before the question of stages.
        DrawText(!isRising   ? kLearn
                 : endsStage ? kNextStage
                             : kRaise,
                 RectOf(RAISE), {.colour = kGoldText, .scale = 1.5f});
        DrawText(kPrice, RectOf(PRICE_LABEL));
        DrawPrice(player, skill);
    }
    DrawLines(m_description, RectOf(DESCRIPTION), m_kind.description);
    drawStars();
}

void SkillTabPage::drawStars()
{
    const RECTF& area = RectOf(STARS);
    float x = area.left;
    if (m_stars > 0) {
        DrawText(kStars, RectOf(STAR_LABEL), m_kind.stars);
        // Only the star's size is taken from here; it is then moved to the left edge of the area.
        const RECTF star = IconIn(area, 0, 43, 0.8f);
        const float pitch = star.Width() - 1;
        DrawStars(Moved(star, area.left - star.left, 0), pitch, m_stars, m_stars);
        // The closing text follows the last star: with a star 21 wide the pitch is 20, so three
        // stars put it 60 to the right. Without stars it starts at the edge.
        x += pitch * static_cast<float>(m_stars);
    }
    DrawText(kAfterStars, {x, area.right, area.top, area.bottom}, {.align = Align::Left});
}

void SkillTabPage::DrawAmount(const RECTF& rect, unsigned icon, unsigned amount, bool isEnough)
{
    DrawRun({{.icon = static_cast<int>(icon), .scale = 0.8f}, {std::to_string(amount)}}, rect,
            {.colour = isEnough ? kPlainText : kLackingMoney, .align = Align::Left});
}

void SkillTabPage::DrawPrice(const CPlayer& player, const SkillEntry& skill)
{
    const SkillPrice& price = skill.next;
    DrawAmount(RectOf(MONEY_PRICE), 30, price.money, player.GetMoney() >= price.money);
    if (price.critters > 0)
        DrawAmount(RectOf(CRITTERS_PRICE), 134, price.critters, player.GetCritters() >= price.critters);
}

void SkillTabPage::drawSlots()
{
    constexpr unsigned kSet = 5, kClosed = 0, kOpen = 16;
    // A slot with neither an image set nor an icon counts as empty, and the caller learns this
    // from the result.
    const auto draw = [](const Slot& slot, const RECTF& rect) {
        if (slot.imageSet == 0 && slot.icon == 0)
            return false;
        DrawIcon(rect, slot.imageSet, slot.icon);
        return true;
    };
    draw(m_slots[0], RectOf(ATTACK));
    for (int slot = 1; slot <= kSlots; ++slot) {
        // The controls are numbered on from ATTACK, so slot 1 is FIRST_SLOT.
        const RECTF& rect = RectOf(ATTACK + slot);
        // With 3 open slots, slot 4 gets the closed picture and nothing over it. An open slot
        // without a skill shows its number.
        const bool isOpen = slot <= CountOpenSlots();
        DrawIcon(rect, kSet, isOpen ? kOpen : kClosed);
        if (!isOpen)
            continue;
        if (!draw(m_slots[slot], rect))
            DrawText(formatText(kSlot, slot), rect, {.scale = 0.8f});
        DrawOverSlot(rect);
    }
}
