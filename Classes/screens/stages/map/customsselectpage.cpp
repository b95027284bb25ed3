/*
 * Runs the stage map. An opening builds the chapters anew from the player's standing, settles
 * chapter, target and difficulty, and only then changes the page: first the chapter with its
 * places and picture, then the difficulty with its spots, counts and marked task. A tap on a tab
 * repeats just the last part. Drawing reads these stored values and sets up the touch areas of
 * stages and tabs as it goes. A tap on a stage leads to its details or to an offer to go where he
 * must win first. The mark is read while the difficulty is set up, so it must be set before.
 */
#include "Classes/screens/stages/map/customsselectpage.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Control;

namespace {

enum Id {
    PICTURE = 1000,
    CLOSE = 1001,
    EMBLEM = 1002,
    FIRST_OPEN_PANEL = 1004,
    STAMINA_ICON = 1005,
    STAMINA = 1006,
    STAMINA_BUTTON = 1007,
    SECOND_OPEN_PANEL = 1008,
    STAR_COUNT = 1011,
    FIRST_STAGE = 2000,
    FIRST_PATH = 3000,
    EASY_TAB = 4000,
    HARD_TAB = 4001,
    PLATE = 4002,
    LOCK_TITLE = 4003,
    LOCK_LEVEL = 4004,
    LOCK_BEFORE = 4005,
    LOCK_CHAPTER = 4006,
};

enum Text {
    kStamina = 10094,
    kLabel = 10298,
    kStars = 11129,
    kNothingBefore = 11254,
    kFirstDifficulty = 11553,
    kLockTitle = 11556,
    kLockLevel = 11557,
    kLockBefore = 11558,
    kLockChapter = 11559,
    kWinFirst = 30681,
    kWinCounterpart = 39921,
};

constexpr int kHardLevel = 20;
constexpr int kLessonTask = 200012;  // it begins with the first difficulty
constexpr TextStyle kLockText = {.colour = kWhite, .outline = kBlack};

// Places count from 0 but are shown from 1: place 0 of chapter 3 is labelled with 3 and 1.
std::string labelOf(const Chapter& chapter, int place, const Stage& stage)
{
    return formatText(kLabel, chapter.id, place + 1, GetStringByID(stage.name));
}

const char* difficultyName(int difficulty)
{
    return GetStringByID(kFirstDifficulty + difficulty);
}

bool isOldEnoughForHard()
{
    return Me().GetRoleLevel() >= kHardLevel;
}

// A count, so a difficulty is open when its number is below it. The hard one needs role level 20
// and a first hard stage that exists and isn't locked; otherwise the result is 1, which leaves
// difficulty 0 open.
int openDifficulties(const Chapter& chapter)
{
    const Stage* firstHard = chapter.find(1, 0);
    return isOldEnoughForHard() && firstHard && firstHard->state != Stage::kLocked ? 2 : 1;
}

const Chapter* findChapter(const std::vector<Chapter>& chapters, int id)
{
    const auto found = std::ranges::find(chapters, id, &Chapter::id);
    return found == chapters.end() ? nullptr : &*found;
}

int chapterOf(int sceneId)
{
    return GetCustomsPassInformationTable()->cellToInt32(sceneId, "INCHAPTER");
}

int difficultyOf(int sceneId)
{
    const int difficulty = GetCustomsPassInformationTable()->cellToInt32(sceneId, "DIFFICULTY");
    return std::clamp(difficulty, 0, Chapter::kDifficulties - 1);
}

// In place of an easy target: the first stage of its chapter that he hasn't won.
int nextTarget(const std::vector<Chapter>& chapters, int target)
{
    const Chapter* chapter = findChapter(chapters, chapterOf(target));
    if (!chapter || difficultyOf(target) != 0)
        return target;
    // A stage that awaits another is in neither state and is passed over. If nothing matches, the
    // old target stays.
    const auto next = std::ranges::find_if(chapter->stages, [](const Stage& stage) {
        return stage.state == Stage::kOpen || stage.state == Stage::kLocked;
    });
    return next == chapter->stages.end() ? target : next->sceneId;
}

void goToGate(const std::string& gate, int chapter, int sceneId)
{
    if (gate.empty())
        return;
    ClosePage<CCustomsSelectPage>();
    if (CPlayer* player = GetMainPlayer())
        player->AutoGotoNpc(gate, chapter, sceneId);
}

constexpr float kBoxRoom = 17;

// Around the text below a stage's icon, at rest.
RECTF labelRect(const RECTF& icon, const std::string& text, bool hasBox)
{
    // The text is centred on the icon at its resting scale of 0.9, then the margin is added. For a
    // text 100 wide and an icon at 200 that is 80 wide, left is 200 + (80 - 90) / 2 - 15 = 180,
    // and the width is 115, or 132 with room for a box.
    constexpr float kMargin = 15;
    const float width = TextWidth(text), height = TextHeight();
    const float left = icon.left + (icon.Width() - 0.9f * width) / 2 - kMargin;
    return RectAt(left, icon.top + 6 - 1.3f * height - 5, width + kMargin + (hasBox ? kBoxRoom : 0),
                  height + 10);
}

}  // namespace

bool OpenMapPartGuide(int chapter, int sceneId)
{
    CCustomsSelectPage* page = GetPage<CCustomsSelectPage>();
    return page && page->OpenLittleMap(chapter, sceneId);
}

void OpenLittleMap(int chapter)
{
    OpenMapPartGuide(chapter, 0);
}

void CCustomsSelectPage::Build()
{
    Center();
    Wear(std::array{dress::Backdrop()});
    // The tabs and the stamina button only lend their places: drawTabs and drawAmounts handle the
    // taps there.
    MakeInert({PICTURE, STAMINA_BUTTON, EASY_TAB, HARD_TAB});
    const auto take = [this](unsigned id) {
        MakeInert({id});
        return RectOf(id);
    };
    // The layout's own places are noted before showChapter moves the controls, as it falls back on
    // them for chapters that bring fewer places.
    for (int i = 0; i < kMostStages; ++i)
        m_ownStagePlaces[i] = take(FIRST_STAGE + i);
    for (int i = 0; i < kMostPaths; ++i)
        m_ownPathPlaces[i] = take(FIRST_PATH + i);
    m_stagePlaces = LoadStagePlaces("data/customspassiconrects.xml");
    m_pathPlaces = LoadStagePlaces("data/customspasspath.xml");
    m_sparks.Load("particles_effect/zhuxianguanka.plist");
    OnClose(CLOSE, kCloseSound, [this] {
        m_mark = StageMark::None;
        Close();
    });
}

// Opening

void CCustomsSelectPage::reset()
{
    LetGo();
    m_selected = -1;
    m_pointer.Restart();
    m_taskMark.Restart();
    // drawMarks drops the pending unlock as soon as this has played, so it has to start over here.
    m_unlock.Restart();
}

bool CCustomsSelectPage::OpenLittleMap(int chapterId, int target, bool keepsTarget)
{
    if (!IsVisible())
        PlayUiSoundEffect(kOpenSound);
    const int offered = CallPage(&CGiftBagListPage::TakeDifficulty);
    const CPlayer* player = GetMainPlayer();
    // Nothing the page holds is changed until reset is called below, so a refused opening leaves
    // what was shown.
    if (!player || !GetCustomsPassSelectDeployTable() || !GetPassRewardTable() ||
        !GetCustomsPassInformationTable())
        return false;
    std::vector<Chapter> chapters = BuildChapters(*player);
    const Chapter* chapter = findChapter(chapters, chapterId);
    // The asked chapter has to exist even when the target then leads to another one.
    if (!chapter)
        return false;

    // A pending help scene outranks the caller's target; -1 means that there is none.
    if (const int pending = TakeHelpScene(); pending != -1)
        target = pending;
    if (target != 0)
        target = nextTarget(chapters, target);
    const Chapter* targetChapter = target != 0 ? findChapter(chapters, chapterOf(target)) : nullptr;
    // A target counts only if its difficulty is open in its chapter. A hard target (1) where one
    // difficulty is open fails 1 < 1, and the asked chapter is shown without a target.
    if (targetChapter && difficultyOf(target) < openDifficulties(*targetChapter))
        chapter = targetChapter;
    else
        target = 0;

    reset();
    m_chapter = *chapter;
    m_chapters = std::move(chapters);
    m_openDifficulties = openDifficulties(m_chapter);
    const int difficulty = target != 0 ? difficultyOf(target) : m_openDifficulties - 1;
    // Set before difficultyToShow and showDifficulty run, as both depend on it.
    m_target = keepsTarget ? target : 0;
    showChapter();
    // An offered difficulty outranks the rest if it is in range. It may be one that is still
    // closed, and then the lock is shown.
    const bool isOffered = offered >= 0 && offered < Chapter::kDifficulties;
    showDifficulty(isOffered ? offered : difficultyToShow(difficulty));
    m_sparks.Restart();
    BeginPopup();
    return true;
}

// The lesson comes before even a kept target: while its task is accepted and its guide variable
// isn't above 0, the first difficulty is shown. Next comes the target's difficulty, then that of
// the first week's task. The proposal passed in returns unchanged when there is no such task.
int CCustomsSelectPage::difficultyToShow(int difficulty) const
{
    const CPlayer& player = Me();
    if (player.GetVarInt("guide_diff_copyroom") <= 0 &&
        player.GetTaskState(kLessonTask) == taskItem::kAccepted)
        return 0;
    if (m_target != 0)
        return difficulty;
    if (m_mark != StageMark::FirstWeekTask)
        return 0;
    const int task = CallPage(&CSevenDaysGiftPage::GetCurTask);
    return task > 0 ? difficultyOf(TaskRow{task}.number("TDESTREGIONID")) : difficulty;
}

void CCustomsSelectPage::showChapter()
{
    const auto place = [this](unsigned first, const auto& own, const std::vector<StagePlace>& places) {
        // Controls beyond the chapter's own places go back to those of the layout; otherwise they
        // would stay where the last chapter put them.
        for (size_t i = 0; i < own.size(); ++i)
            Get<Control>(first + i).SetRect(i < places.size() ? &places[i].rect : &own[i]);
    };
    m_paths = m_pathPlaces[m_chapter.id];
    place(FIRST_PATH, m_ownPathPlaces, m_paths);
    place(FIRST_STAGE, m_ownStagePlaces, m_stagePlaces[m_chapter.id]);

    const zConfigTable& looks = *GetCustomsPassSelectDeployTable();
    m_picture.Set(looks.cell(m_chapter.id, "BACKGROUNDPATH"));
    m_emblemSet = looks.cellToUInt32(m_chapter.id, "CHECKPOINTIMAGESETID");
    m_emblem = looks.cellToUInt32(m_chapter.id, "CHECKPOINTICONID");
    m_starGoal = GetPassRewardTable()->cellToInt32(m_chapter.id, "scount");
}

void CCustomsSelectPage::showDifficulty(int difficulty)
{
    // A tap on a tab comes here without OpenLittleMap, so the selection and the animations are
    // reset here too.
    reset();
    m_difficulty = difficulty;
    for (const unsigned id : {FIRST_OPEN_PANEL, SECOND_OPEN_PANEL})
        Show(id, isOpen());
    for (const unsigned id : {LOCK_TITLE, LOCK_LEVEL, LOCK_BEFORE, LOCK_CHAPTER})
        Show(id, !isOpen());

    m_spots.clear();
    for (int place = 0; place < std::min(m_chapter.size(), kMostStages); ++place) {
        const Stage& stage = *m_chapter.find(difficulty, place);
        m_spots.push_back({stage, labelOf(m_chapter, place, stage),
                           GetCustomsPassInformationTable()->cellToInt32(stage.sceneId, "ISSHOWBOX") != 0});
    }
    const auto count = [this](auto fits) {
        return static_cast<int>(
            std::ranges::count_if(m_spots, [&](const Spot& spot) { return fits(spot.stage.state); }));
    };
    m_openCount = count([](int state) { return state >= Stage::kOpen; });
    m_bestCount = count([](int state) { return state == Stage::kBestScore; });
    markTaskStage();
}

void CCustomsSelectPage::markTaskStage()
{
    CPlayer& player = Me();
    int task = 0;
    if (m_mark == StageMark::TrackedTask) {
        const taskItem& main = player.m_tasks.main;
        task = main.state == taskItem::kAccepted ? main.id : GetTrackedTask().id;
    } else if (m_mark == StageMark::HuntTask) {
        const taskItem* hunt = player.GetVisalbeHuntTask();
        const int icon = hunt ? TaskRow{hunt->id}.number("ICONTYPE") : 0;
        // The hunt counts only when it is accepted and its icon type is 1 to 3.
        task = hunt && hunt->state == taskItem::kAccepted && icon >= 1 && icon <= 3 ? hunt->id : 0;
    } else if (m_mark == StageMark::FirstWeekTask) {
        task = CallPage(&CSevenDaysGiftPage::GetCurTask);
        if (task > 0 && player.GetTaskState(task) != taskItem::kAccepted)
            task = 0;
    }
    // A target suppresses the task's mark, and 0 marks nothing.
    m_taskStage = m_target == 0 && task > 0 ? TaskRow{task}.number("TDESTREGIONID") : 0;
}

void CCustomsSelectPage::ForgetRole()
{
    m_chapters.clear();
    m_opening = {};
    m_mark = StageMark::None;
}

bool CCustomsSelectPage::UnbindLockData(int chapter, int stage, int score)
{
    // Computed in 64 bits so that a huge chapter can't overflow. Chapter 3 with stage 3012 gives
    // 12 and passes; 3010 gives 10 and is refused. A refusal leaves an earlier pending unlock as
    // it was.
    const int64_t number = stage - int64_t{chapter} * 1000;
    if (chapter < 1 || chapter > 9 || number < 11 || number > 14 || score != 0)
        return false;
    m_opening = {chapter, stage};
    return true;
}

void CCustomsSelectPage::SetSeqAnimShowType(StageMark mark)
{
    m_mark = mark;
}

void CCustomsSelectPage::Update()
{
    if (ga::ui::Manager::GetInstance()->GetPopUpDialog() == this)
        m_selected = -1;  // what it has led to is gone
}

// Drawing

void CCustomsSelectPage::DrawGround()
{
    DrawPicture(RectOf(PICTURE), m_picture.Get());
}

void CCustomsSelectPage::DrawUnder()
{
    DrawIcon(RectOf(EMBLEM), m_emblemSet, m_emblem);
    DrawIcon(RectOf(PLATE), 24, 3);
}

void CCustomsSelectPage::DrawOver()
{
    drawPaths();
    // The first difficulty is always open, so drawLock only runs for one above it and can name the
    // one before.
    if (isOpen()) {
        for (int place = 0; place < std::ssize(m_spots); ++place)
            drawStage(place);
        drawAmounts();
    } else if (m_difficulty != 0) {
        drawLock();
    }
    drawTabs();
}

void CCustomsSelectPage::drawPaths() const
{
    // One path fewer than open stages: 5 open stages allow 4 paths, and none gives -1, for which
    // the loop doesn't run.
    const int count = std::min({m_openCount - 1, kMostPaths, static_cast<int>(m_paths.size())});
    for (int i = 0; i < count; ++i)
        DrawIcon(m_paths[i].rect, m_paths[i].imageSet, m_paths[i].icon);
}

void CCustomsSelectPage::drawLock()
{
    const char* name = difficultyName(m_difficulty);
    DrawText(formatText(kLockTitle, name), RectOf(LOCK_TITLE), kLockText);
    DrawText(formatText(kLockLevel, kHardLevel), RectOf(LOCK_LEVEL), kLockText);
    DrawText(formatText(kLockBefore, GetStringByID(m_chapter.name), difficultyName(m_difficulty - 1)),
             RectOf(LOCK_BEFORE), kLockText);
    // A chapter with none before it goes without this line.
    if (const Chapter* before = findChapter(m_chapters, m_chapter.id - 1))
        DrawText(formatText(kLockChapter, GetStringByID(before->name), name), RectOf(LOCK_CHAPTER),
                 kLockText);
}

void CCustomsSelectPage::drawStage(int place)
{
    const auto& [stage, text, hasBox] = m_spots[place];
    // A locked stage isn't drawn and gets no touch area, so choose isn't called for it.
    if (stage.state == Stage::kLocked)
        return;
    const RECTF& icon = RectOf(FIRST_STAGE + place);
    const RECTF label = labelRect(icon, text, hasBox);
    const auto act = [this, place] { choose(place); };
    bool isHeld = Touchable(icon, act, Fires::OnTap, kButtonSound);
    // Joined with |= and not ||, which would skip the label's touch area while the icon is held.
    isHeld |= Touchable(label, act, Fires::OnTap, kButtonSound);

    const bool isLit = isHeld || place == m_selected;
    const unsigned picture = stage.isSpecial ? (isLit ? 6 : 5) : (isLit ? 1 : 2);
    DrawIcon(Grow(icon, isHeld ? 10 : 0), stage.imageSet, picture);
    const float scale = isHeld ? 1 : 0.9f;
    DrawIcon(label, 24, 13);
    DrawText(text, {label.left + (hasBox ? kBoxRoom : 0), label.right, label.top, label.bottom},
             {.colour = kBlack, .scale = scale});
    drawStars(stage, icon, label, scale);
    drawMarks(stage, icon, isHeld);
}

void CCustomsSelectPage::drawStars(const Stage& stage, const RECTF& icon, const RECTF& label,
                                   float scale) const
{
    constexpr unsigned kStar = 37;
    // From 1 to kBestScore the state is the number of stars; other states show none.
    if (stage.state < 1 || stage.state > Stage::kBestScore)
        return;
    const RECTF star = IconIn(icon, 0, kStar, scale), middle = Moved(star, 0, label.bottom - star.top);
    for (int i = 0; i < stage.state; ++i)
        DrawIcon(InCentredRow(middle, 5, i, stage.state), 0, kStar);
}

void CCustomsSelectPage::drawMarks(const Stage& stage, const RECTF& icon, bool isHeld)
{
    constexpr float kPointerSize = 67, kHalfAnim = 64;
    const auto [x, y] = Centre(icon);
    const bool isTasks = stage.sceneId == m_taskStage;
    // A target and the other tasks get the pointer and the sparks; a hunt has an animation of its
    // own.
    if (stage.sceneId == m_target || (isTasks && m_mark != StageMark::HuntTask)) {
        m_pointer.Draw(RectAt(x - kPointerSize / 2, icon.bottom, kPointerSize, kPointerSize));
        m_sparks.DrawAt({x, y});
    } else if (isTasks) {
        // Half the size grows with the scale, 64 at 2 and 80 at 2.5, so the animation stays
        // centred on the icon.
        const float half = isHeld ? 80 : kHalfAnim;
        m_taskMark.Draw(x - half, y - half, isHeld ? 2.5f : 2);
    }
    if (stage.sceneId == m_opening.stage && m_chapter.id == m_opening.chapter) {
        m_unlock.Draw(x - kHalfAnim, y - kHalfAnim);
        // Dropped once it has run to its end, so the next showing doesn't play it again. Changing
        // the tab before that starts it over.
        if (m_unlock.HasPlayed())
            m_opening = {};
    }
}

void CCustomsSelectPage::drawTabs()
{
    const auto draw = [this](unsigned id, int difficulty, unsigned firstIcon) {
        Touchable(
            RectOf(id),
            [this, difficulty] {
                // A tap on the shown tab must not reset the selection and the animations.
                if (difficulty != m_difficulty)
                    showDifficulty(difficulty);
            },
            Fires::OnTap, kButtonSound);
        DrawIcon(RectOf(id), 7, difficulty == m_difficulty ? firstIcon : firstIcon + 1);
    };
    draw(EASY_TAB, 0, 13);
    // The tab comes with the level, even if the chapter's hard stages are still locked; drawLock
    // then tells what they need.
    if (isOldEnoughForHard())
        draw(HARD_TAB, 1, 16);
}

void CCustomsSelectPage::drawAmounts()
{
    if (const int cap = GetStaminaCap(); cap != 0)
        DrawText(formatText(kStamina, GetStamina(), cap), RectOf(STAMINA), {.colour = 0xFFFFFEF0});
    // Capped, so 12 stages at the best score with a goal of 10 show 10 of 10.
    DrawText(formatText(kStars, std::min(m_bestCount, m_starGoal), m_starGoal), RectOf(STAR_COUNT),
             {.colour = kWhite});
    DrawIcon(RectOf(STAMINA_ICON), 0, 31);
    Button(RectOf(STAMINA_BUTTON), {.icon = 48}, "", TouchGouMaiTiLi);
}

// Choosing a stage

void CCustomsSelectPage::choose(int place)
{
    m_selected = place;
    const Stage& stage = m_spots[place].stage;
    if (stage.state == Stage::kAwaitsAnother)
        explainLock(place);
    else
        OpenPage<CSceneSelectPage>(stage.sceneId, stage.state, m_chapter.id, CSceneSelectPage::kFromMap);
}

void CCustomsSelectPage::explainLock(int place)
{
    const Stage& stage = m_spots[place].stage;
    const int counterpart = GetCustomsPassInformationTable()->cellToInt32(stage.sceneId, "OPENCORRESPONDING");
    const int chapterId = chapterOf(stage.sceneId);
    // A counterpart he has no score in comes first: he is offered the way to it, through the gate
    // of this stage.
    if (counterpart != 0 && Me().GetMapScrore(chapterId, counterpart) <= 0)
        return Ask(kWinCounterpart, [=, gate = stage.gate] { goToGate(gate, chapterId, counterpart); });

    // The nearest one before it that can be played.
    for (const Chapter& chapter : m_chapters | std::views::reverse) {
        // Goes backwards from the shown chapter: for place 4 of chapter 3 it tries places 4 to 0
        // there, then chapter 2 from its last stage. The chapters have to be in order of id for
        // this to find the nearest.
        if (chapter.id > m_chapter.id)
            continue;
        for (int i = chapter.id == m_chapter.id ? place : chapter.size() - 1; i >= 0; --i) {
            const Stage& before = *chapter.find(m_difficulty, i);
            if (!before.canBePlayed())
                continue;
            // The answer comes later, when the lists may have been rebuilt, so it keeps copies and
            // no reference to the stage.
            return Ask(formatText(kWinFirst, labelOf(chapter, i, before)),
                       [gate = before.gate, chapterId = chapter.id, sceneId = before.sceneId] {
                           goToGate(gate, chapterId, sceneId);
                       });
        }
    }
    Tell(kNothingBefore);
}
