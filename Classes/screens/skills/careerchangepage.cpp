/*
 * Runs the page on which a player changes career: it lists the conditions, shows three-dimensional
 * demonstrations of the new skills, and has a second face for success. Open prepares the skills,
 * the stage and the figure; Update then moves the controls and the demonstration on, and the draw
 * methods paint the result. A tapped skill takes m_show from None through Hiding, Awakening and
 * Skill back to None, and meanwhile the controls slide off the screen. m_isSuccess switches both
 * updating and drawing to the success face. The figure is handled inside an InPageScene of the
 * stage's scene throughout.
 */
#include "Classes/screens/skills/careerchangepage.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/hud/fight/anger_entry.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/model/manager.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id {
    HEADER = 1000,
    CLOSE = 1001,
    EMBLEM = 2000,
    CAPTION = 2001,
    HINT = 2002,
    SKILL_ICON = 2003,
    SKILL_FRAME = 2006,
    SKILL_NAME = 2009,
    SKILL_STATE = 2012,
    ORNAMENT = 2015,
    SKILL_AREA = 2017,
    DESCRIPTION = 3000,
    CHANGE = 4000,
    CONDITIONS_FRAME = 4001,
    BENEFITS_FRAME = 4002,
    CONDITIONS_LABEL = 4005,
    BENEFITS_LABEL = 4006,
    CONDITION = 4007,
    CONDITION_MARK = 4008,
    CONDITION_PITCH = 4009,
    BENEFIT = 4010,
    BENEFIT_PITCH = 4011,
    SUCCESS_BACKDROP = 5000,
    SUCCESS_TEXT = 5001,
    SUCCESS_FIGURE = 5002,
};

enum Text {
    kCaption = 11645,
    kConditionsLabel = 11646,
    kBenefitsLabel = 11647,
    kIsOpen = 11648,
    kOpensAt = 11649,
    kNeedsCareer = 11650,
    kHint = 11655,
    kFirstCondition = 11656,
    kFirstBenefit = 11661,
    // The limits are kept in texts, from which conditions() and hasGoods() read them.
    kPower = 11666,  // data: the fight power, the level, and "goods@count"
    kLevel = 11667,
    kGoods = 11668,
    kNotYet = 11669,
    kSuccess = 11682,
    kSkillName = 160065,
    kSkillText = 160066,
};

constexpr unsigned kCaptionColour = 0xFF8EC4E8, kPlain = 0xFFCCC3BA, kMet = 0xFF00A600, kUnmet = 0xFFDF0000;
constexpr TextStyle kTagged = {.hasTags = true};
constexpr int kTrialScene = 1132;
constexpr const char* kTrialWon = "scenewin_1132";
constexpr unsigned kPedestal = 2001;
// The view rests at kNear and widens to kFar during a demonstration.
constexpr float kNear = 5, kFar = 7;  // scales of the view
constexpr unsigned kDummy = 729;
constexpr int kDummies = 2, kWing = 2;
constexpr float kHeroX = 12, kHiddenX = 50, kRow = -2, kDepth = -1.5f;
constexpr StageCamera kFigureLook = {.width = 2, .eye = {0, 0, 4}, .target = {0, 0, 0}};

void drawOutline(const RECTF& rect, unsigned colour)
{
    DrawFill({rect.left, rect.right, rect.top, rect.top + 1}, colour);
    DrawFill({rect.left, rect.right, rect.bottom - 1, rect.bottom}, colour);
    DrawFill({rect.left, rect.left + 1, rect.top, rect.bottom}, colour);
    DrawFill({rect.right - 1, rect.right, rect.top, rect.bottom}, colour);
}

// The text names the goods and the least count, as in "name@3", for which 3 or more will do. A
// text without both parts counts as not met.
bool hasGoods(const CPlayer& player)
{
    std::vector<std::string> parts;
    ga::resource::stringtok(parts, GetStringByID(kGoods), "@");
    return parts.size() >= 2 && player.GetBackPackGoodsNum(parts[0]) >= std::atoi(parts[1].c_str());
}

unsigned figureOf(int occupation)
{
    // Ordered by occupation, not by number: 3 gets 488 and 4 gets 487. An occupation outside 1 to
    // 4 falls back to 485.
    constexpr unsigned kFigures[] = {485, 486, 488, 487};
    return kFigures[occupation >= 1 && occupation <= 4 ? occupation - 1 : 0];
}

}  // namespace

CCareerChangePage::CCareerChangePage() = default;
// Defined here, where CMonster is complete, as deleting the figure needs.
CCareerChangePage::~CCareerChangePage() = default;

void CCareerChangePage::Build()
{
    Center();
    constexpr struct {
        int first, last;
        Side side;
    } kGroups[] = {{HEADER, CLOSE, Side::Up},
                   {EMBLEM, SKILL_AREA + kSkills - 1, Side::Left},
                   {DESCRIPTION, DESCRIPTION, Side::Down},
                   {CHANGE, BENEFIT_PITCH, Side::Right}};
    for (const auto& group : kGroups) {
        for (int id = group.first; id <= group.last; ++id) {
            // Makes the controls on the left drift apart: per update the emblem goes 2 further
            // than the common step, and the first skill area, 18th in its run, 36 further.
            const float extra =
                group.side == Side::Left ? 2.0f * static_cast<float>(id - group.first + 1) : 0;
            // The place at this moment becomes the control's home, to which slide() returns it, so
            // it is taken after centring.
            m_sliding.push_back({&Get<ga::ui::Control>(id), RectOf(id), group.side, extra});
        }
    }
    // While a demonstration runs the tap is ignored. The sound is played by hand, so that an
    // ignored tap stays silent.
    OnClose(CLOSE, kNoSound, [this] {
        if (m_show != Show::None)
            return;
        PlayUiSoundEffect(kCloseSound);
        Close();
    });
    m_embers.Load("particles_effect/nuqi.plist");
}

// Opening and closing

void CCareerChangePage::Open()
{
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player || !GetSkillTable())
        return;
    // No skill is chosen yet, so DrawOver leaves out the description until one is tapped.
    m_chosen = -1;
    m_show = Show::None;
    // Starting from the far view lets stepShow move in to the near one as the page opens.
    m_scale = kFar;
    m_veil = 1;
    m_met = conditions();
    if (metCount() == kConditions)
        CGamePromptPage::DoGamePromptGuide("guide_zhuanzhi", "");
    // Relies on the skill table, which has been checked above.
    ReadTransformationSkill();
    // Brings back controls that were still away when the page was last closed.
    ClntrolsReset();
    SetPlayIsAnimation(false);
    BeginPopup();
    setStage();
    dismissFigure();
    const InPageScene inPage(m_stage.scene());
    m_figure = std::make_unique<CMonster>();
    m_figure->CreateByID(figureOf(player->GetOcupation()), true);
    m_figure->EnableAutoResetAction(false);
    m_figure->ShowShadow(false);
}

void CCareerChangePage::Close()
{
    // The figure goes first, as its script still runs in the stage's scene, which is cleared
    // below.
    dismissFigure();
    m_stage.KillSummoned();
    m_stage.Clear();
    Page::Close();
    // Open doesn't touch this number, so it has to be reset here, or the arrow would return at the
    // next opening.
    m_guided = -1;
}

void CCareerChangePage::dismissFigure()
{
    const InPageScene inPage(m_stage.scene());
    if (m_figure)
        m_figure->ExcuteScriptFunction("UnLoad");
    m_figure.reset();
}

void CCareerChangePage::setStage()
{
    // The player and dummies are cast first; endShow then puts them in their resting places.
    m_stage.Cast();
    for (int i = 0; i < kDummies; ++i)
        m_stage.SetDummy(i, kDummy);
    m_stage.Direct([](CPlayer& player) { player.SetWingID(kWing); });
    endShow();
}

void CCareerChangePage::SetPlayIsAnimation(bool plays)
{
    m_isSuccess = plays;
    SetClotrolsShow();
}

void CCareerChangePage::SetClotrolsShow()
{
    // Covers the three success controls as well, which is why they are set to the opposite
    // afterwards.
    for (const auto& control : GetControls())
        control->ShowWindow(!m_isSuccess);
    Page::Show({SUCCESS_BACKDROP, SUCCESS_TEXT, SUCCESS_FIGURE}, m_isSuccess);
}

void CCareerChangePage::PlayModelAction()
{
    const InPageScene inPage(m_stage.scene());
    if (m_figure)
        m_figure->ExcuteScriptFunction("OnClick");
}

// The conditions

std::array<bool, CCareerChangePage::kConditions> CCareerChangePage::conditions() const
{
    const CPlayer& player = Me();
    return {static_cast<int64_t>(player.GetFightPowerValue()) >= NumberInText(kPower),
            player.GetLevel() >= NumberInText(kLevel), hasGoods(player), player.GetVarInt(kTrialWon) > 0};
}

int CCareerChangePage::metCount() const
{
    return static_cast<int>(std::ranges::count(m_met, true));
}

void CCareerChangePage::guideTo(int condition)
{
    // Scripts count from 1, so condition 0 starts guide_zhuanzhipage_show1.
    CGamePromptPage::DoGamePromptGuide(formatText("guide_zhuanzhipage_show%d", condition + 1).c_str(), "");
}

// The button takes taps when at most one condition is lacking. If that is the trial, the player is
// sent to its scene; if it is another, he gets a notice.
void CCareerChangePage::changeCareer()
{
    CPlayer& player = Me();
    if (metCount() == kConditions)
        player.CareerChangeOcc(1);
    else if (player.GetVarInt(kTrialWon) > 0)
        TNoastL(kNotYet);
    else
        EnterScene(kTrialScene, 0);
}

void CCareerChangePage::ReadTransformationSkill()
{
    const zConfigTable& table = *GetSkillTable();
    const auto& ids = GetOccupationTraits(Me().GetOcupation()).trialSkills;
    for (int i = 0; i < kSkills; ++i) {
        const auto cell = [&](const char* column) { return table.cellToInt32(ids[i], column); };
        CareerSkill& skill = m_skills[i];
        // Replaces the whole entry, and the empty description at the end drops the lines of an
        // earlier reading.
        skill = {ids[i],
                 cell("SKILLNAME"),
                 static_cast<unsigned>(cell("IMAGESETID")),
                 static_cast<unsigned>(cell("SKILLNORMALICON")),
                 cell("UNLOCKLEV"),
                 {}};
        const std::string text = formatText(kSkillName, GetStringByID(skill.name)) +
                                 formatText(kSkillText, GetStringByID(cell("SKILLDESC")));
        std::vector<std::string> paragraphs;
        StrChangeToStr(text, paragraphs, kUsualNoticeTag);
        // The paragraphs are wrapped one after another into the same list, 30 narrower than the
        // frame.
        for (const std::string& paragraph : paragraphs)
            WrapText(paragraph, RectOf(DESCRIPTION).Width() - 30, kTagged, skill.description);
    }
}

// Showing a skill

void CCareerChangePage::showSkill(int index)
{
    // Only notes the wish; stepShow starts the skill once the veil is gone.
    m_chosen = index;
    m_show = Show::Hiding;
}

void CCareerChangePage::useSkill(int skill, bool withDummies)
{
    if (withDummies) {
        m_stage.DirectDummies([](CMonster& dummy, int index) {
            DemoStage::Fill(dummy);
            dummy.SetDirAngle(-90);
            // The dummies stand at 14 and 15.5 and face the hero, who is at 12 and looks towards
            // them.
            dummy.SetPosXYZ(14 + 1.5f * static_cast<float>(index), kRow, kDepth);
        });
    }
    m_stage.Direct([skill](CPlayer& player) {
        player.StudySkillID(0, skill);
        // Stops whatever still runs, so that the new skill can start.
        player.StopSkill();
        DemoStage::Fill(player);
        player.UseSkill(skill);
    });
}

void CCareerChangePage::stepShow()
{
    const auto elapsed = static_cast<float>(ga::time::GetTimeElapse());
    const bool isShown = m_show != Show::None;
    // The way between 5 and 7 takes 1200 units of elapsed time and the veil 800; both stop at
    // their limits.
    m_scale = isShown ? std::min(m_scale + elapsed / 600, kFar) : std::max(m_scale - elapsed / 600, kNear);
    m_veil = isShown ? std::max(m_veil - elapsed / 800, 0.0f) : std::min(m_veil + elapsed / 800, 1.0f);

    const auto isBusy = [this] {
        bool isRunning = false;
        m_stage.Direct([&](const CPlayer& player) { isRunning = player.IsSkillRunning(); });
        return isRunning;
    };
    const int occupation = Me().GetOcupation();
    // One change of state at most per update. As the next check comes an update later, a skill
    // just started has had a step of the stage before it is asked whether it still runs.
    if (m_show == Show::Hiding && m_veil <= 0) {
        m_show = Show::Awakening;
        useSkill(GetOccupationTraits(occupation).angerSkill, false);
    } else if (m_show == Show::Awakening && !isBusy()) {
        m_show = Show::Skill;
        m_shownAt = GetCurTime();
        m_length = GetSkillTable()->cellToUInt32(m_skills[m_chosen].id, "CAREERCHANGETIME");
        useSkill(m_skills[m_chosen].id, true);
    } else if (m_show == Show::Skill && !isBusy() && GetCurTime() - m_shownAt > m_length) {
        m_show = Show::None;
        endShow();
    }
}

// Serves as the starting position, too: setStage calls it before any skill was shown. It clears
// what a skill may leave behind, including the buff of the anger skill, and sends the dummies to x
// = 50, far outside the view around 12.
void CCareerChangePage::endShow()
{
    m_stage.KillSummoned();
    m_stage.Direct([](CPlayer& player) {
        player.StopSkill();
        player.DelAllEffect();
        player.DelBuffer(GetAngerTraits(player.GetOcupation()).buff);
        player.SetDirAngle(90);
        player.SetPosXYZ(kHeroX, kRow, kDepth);
    });
    m_stage.DirectDummies([](CMonster& dummy, int) { dummy.SetPosXYZ(kHiddenX, kRow, kDepth); });
}

// Moves each control by its way from home, outwards during a demonstration and back afterwards.
// Going back is stopped at 0, so that the control lands exactly on its home.
void CCareerChangePage::slide()
{
    const float step = static_cast<float>(ga::time::GetTimeElapse()) * 1.5f;
    const RECTF screen = Grow(ScreenRect(), 10);
    // One control leads each side: all others of it have moved as often.
    const bool isOut[] = {RectOf(CLOSE).top >= screen.bottom, RectOf(EMBLEM).right <= screen.left,
                          RectOf(DESCRIPTION).bottom <= screen.top, RectOf(CHANGE).left >= screen.right};
    for (Sliding& sliding : m_sliding) {
        if (m_show != Show::None && !isOut[static_cast<int>(sliding.side)])
            sliding.way += step + sliding.extra;
        else if (m_show == Show::None && sliding.way > 0)
            sliding.way = std::max(sliding.way - step - sliding.extra, 0.0f);
        const float x = sliding.side == Side::Left ? -1 : sliding.side == Side::Right ? 1 : 0;
        const float y = sliding.side == Side::Down ? -1 : sliding.side == Side::Up ? 1 : 0;
        sliding.control->MoveTo(static_cast<int>(sliding.home.left + x * sliding.way),
                                static_cast<int>(sliding.home.top + y * sliding.way));
    }
}

void CCareerChangePage::ClntrolsReset()
{
    for (Sliding& sliding : m_sliding)
        sliding.way = 0;
    // With m_show at None and no way left, this just puts the controls home.
    slide();
}

void CCareerChangePage::Update()
{
    if (!GetSkillTable())
        return;
    // On the success face only the figure lives on; conditions, sliding and stage stand still.
    if (m_isSuccess) {
        const InPageScene inPage(m_stage.scene());
        if (m_figure)
            m_figure->AI(&m_camera, nullptr);
        return;
    }
    // Read again at each update, so the list and the button follow what the player gains while the
    // page is open.
    m_met = conditions();
    slide();
    stepShow();
    m_stage.Step(look());
}

// Drawing

StageCamera CCareerChangePage::look() const
{
    const RECTF screen = ScreenRect();
    // The width follows the screen's shape, which keeps the height in view the same: at scale 5 a
    // screen of 1600 by 900 sees 8.9 across. Looking at x = 12 keeps the hero in the middle.
    return {
        .width = m_scale * screen.Width() / screen.Height(), .eye = {12, 0.2f, -20}, .target = {12, 0, 0}};
}

void CCareerChangePage::DrawUnder()
{
    if (m_isSuccess)
        return drawSuccess();
    m_stage.Draw(ScreenRect(), look());
    // The veil covers the stage fully at 1 and is gone at 0; half way the alpha is 127.
    DrawPicture(ScreenRect(), m_veilPicture.Get(), WithAlpha(kWhite, static_cast<unsigned>(m_veil * 255)));
    DrawTitleBand(RectOf(HEADER));
    const int occupation = Me().GetOcupation();
    if (occupation >= 1 && occupation <= 4)
        DrawIcon(RectOf(EMBLEM), 110, static_cast<unsigned>(16 + occupation));
}

void CCareerChangePage::DrawOver()
{
    if (m_isSuccess)
        return;
    if (m_chosen >= 0) {
        DrawPanel(RectOf(DESCRIPTION), "StaticNormal5");
        DrawLines(m_skills[m_chosen].description, RectOf(DESCRIPTION), kTagged);
    }
    drawSkills();
    // At 0 the career has not been changed yet; afterwards there is nothing left to fulfil or
    // press.
    if (Me().GetProQuealif() == 0) {
        drawButton();
        drawConditions();
    }
    if (m_guided >= 1 && m_guided <= kConditions)
        drawArrow();
}

void CCareerChangePage::drawSkills()
{
    const CPlayer& player = Me();
    DrawText(kCaption, RectOf(CAPTION), {.colour = kCaptionColour});
    DrawText(kHint, RectOf(HINT), {.colour = kPlain, .scale = 0.7f});
    for (int i = 0; i < 2; ++i)
        DrawIcon(RectOf(ORNAMENT + i), 16, 6, {.angle = 90});
    for (int i = 0; i < kSkills; ++i) {
        const CareerSkill& skill = m_skills[i];
        DrawPanel(RectOf(SKILL_FRAME + i), "StaticNormal7", 16);
        DrawIcon(RectOf(SKILL_ICON + i), skill.imageSet, skill.icon);
        DrawText(skill.name, RectOf(SKILL_NAME + i), {.colour = kPlain});
        const TextStyle state = {.colour = kUnmet, .scale = 0.9f};
        // The missing career comes before the level, so a high enough level alone doesn't show a
        // skill as open. A level equal to the needed one is enough.
        if (player.GetProQuealif() == 0)
            DrawText(formatText(kNeedsCareer, skill.unlockLevel), RectOf(SKILL_STATE + i), state);
        else if (player.GetLevel() < skill.unlockLevel)
            DrawText(formatText(kOpensAt, skill.unlockLevel), RectOf(SKILL_STATE + i), state);
        else
            DrawText(kIsOpen, RectOf(SKILL_STATE + i), state.Coloured(kMet));
        const RECTF& area = RectOf(SKILL_AREA + i);
        if (i == m_chosen) {
            constexpr Pulse kBreath = {0, 5, 500};
            // Rounded down, so the frame shrinks in steps: a pulse of 3 gives 0.012, which is 2.4
            // on a width of 200.
            const float shrink = 0.004f * std::floor(kBreath.Get());
            DrawPanel(Grow(area, -area.Width() * shrink, -area.Height() * shrink), "StaticNormal5", 16);
        }
        // No taps during a demonstration, so m_chosen stays the skill that stepShow is working on.
        if (m_show == Show::None)
            Touchable(
                area, [this, i] { showSkill(i); }, Fires::OnTap, kButtonSound);
    }
}

void CCareerChangePage::drawButton()
{
    const RECTF& place = RectOf(CHANGE);
    const int met = metCount();
    // Near means that at most one condition is lacking, and then the button blinks and can be
    // pressed.
    const bool isReady = met == kConditions, isNear = met >= kConditions - 1;
    const RECTF rect = isNear && Blinks(125) ? Grow(place, -5) : place;
    const unsigned imageSet = isReady ? 5 : 13, icon = isReady ? 14 : 5;
    DrawIcon(rect, imageSet, icon, kWhite, true);
    {
        const float filled = rect.Height() * static_cast<float>(met) / kConditions;
        // The second drawing covers the first from the lower edge up, as far as conditions are
        // met: 3 of 4 fill three quarters.
        const Clip clip({rect.left, rect.right, rect.top, rect.top + filled});
        DrawIcon(rect, imageSet, icon);
    }
    if (isReady)
        m_burst.DrawAround(place, place.Width() / 128);
    else if (met > 0)
        m_embers.DrawAt({Centre(place).x, place.top + 30});
    if (isNear && m_show == Show::None)
        Touchable(
            place, [this] { changeCareer(); }, Fires::OnTap, kButtonSound);
}

void CCareerChangePage::drawConditions()
{
    DrawPanel(RectOf(CONDITIONS_FRAME), "StaticNormal3");
    DrawPanel(RectOf(BENEFITS_FRAME), "StaticNormal3");
    DrawText(kConditionsLabel, RectOf(CONDITIONS_LABEL), {.colour = kCaptionColour});
    DrawText(kBenefitsLabel, RectOf(BENEFITS_LABEL), {.colour = kCaptionColour});
    const TextStyle style = {.colour = kPlain, .scale = 0.9f, .align = Align::Left};
    for (int i = 0; i < kConditions; ++i) {
        const float down = -static_cast<float>(i) * RectOf(CONDITION_PITCH).Height();
        const RECTF row = Moved(RectOf(CONDITION), 0, down);
        DrawText(kFirstCondition + i, row, m_met[i] ? style.Coloured(kMet) : style);
        // A met condition gets a mark; an unmet one leads to its guide when tapped, except during
        // a demonstration.
        if (m_met[i])
            DrawIcon(Moved(RectOf(CONDITION_MARK), 0, down), 3, 11);
        else if (m_show == Show::None)
            Touchable(row, [this, i] { guideTo(i); });
    }
    for (int i = 0; i < 3; ++i)
        DrawText(kFirstBenefit + i,
                 Moved(RectOf(BENEFIT), 0, -static_cast<float>(i) * RectOf(BENEFIT_PITCH).Height()), style);
}

void CCareerChangePage::drawArrow()
{
    const TextStyle style = {.scale = 0.9f};
    // The frame is as wide as the longer of the first two texts, measured at the scale in which
    // drawConditions writes them.
    const float width = std::max(TextWidth(GetStringByID(kFirstCondition), style),
                                 TextWidth(GetStringByID(kFirstCondition + 1), style));
    // m_guided counts from 1, so 1 frames the first row.
    RECTF row =
        Moved(RectOf(CONDITION), 0, -static_cast<float>(m_guided - 1) * RectOf(CONDITION_PITCH).Height());
    row.right = row.left + width;
    for (int i = 0; i < 3; ++i)
        drawOutline(Grow(row, static_cast<float>(i)), 0xFFFF0000);
    // Stands below the row and jumps 8 lower with each blink.
    DrawIcon(POINTF{Centre(row).x - 51, row.top - 99 - (Blinks(400) ? 8 : 0)}, 0, 77, {.angle = 180});
}

void CCareerChangePage::drawSuccess()
{
    DrawShade(kBlack);
    DrawPicture(RectOf(SUCCESS_BACKDROP), m_backdrop.Get(), 0xFF790B09);
    DrawText(kSuccess, RectOf(SUCCESS_TEXT), {.colour = kGoldText, .scale = 2, .foot = 0xFFBF6427});
    if (!m_figure)
        return;
    const InPageScene inPage(m_stage.scene());
    // Update hands this same camera to the figure's AI.
    m_camera.SetPosition(&kFigureLook.eye);
    m_camera.SetLookAt(&kFigureLook.target);
    ModelStage stage(RectOf(SUCCESS_FIGURE), kFigureLook);
    m_figure->Display(&m_camera, nullptr);
    ga::model::Manager::GetInstance()->RenderPass0();
    ga::model::Manager::GetInstance()->RenderPass1();
    // The pedestal takes its height from the figure, so it stays level with it if the figure's
    // position changes.
    m_pedestal.m_matWorld = Placed({0.2f, 0.2f, 0.2f}, 0, {0, m_figure->GetPosY(), 6});
    const ga::model::Model* pedestal = FindModel(kPedestal);
    const auto* first = pedestal ? pedestal->FindAnimDescByID(0) : nullptr;
    // Plays the model's first animation; if the model or the animation isn't found, the name is
    // empty.
    stage.Draw(kPedestal, m_pedestal, first ? first->name.c_str() : "");
}
