/*
 * Shows one stage before it is entered and leads on to the fight, the teams, the partners or the
 * sweep. Open stores which stage it is and where the player came from, then reads the tables into
 * fields that the drawing methods use from frame to frame. An elite stage is requested and can be
 * joined through teams; another is entered directly if its state allows. Leave forgets the stage,
 * so code that still needs its number or the origin must take them before that call.
 */
#include "Classes/screens/stages/map/sceneselectpage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/common/seekgoodslockpage.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/teams/teamlistpage.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The two numbers after FIRST_DROP are the other cells of the row, reached by adding to it, so
// 2011 and 2012 can't go to anything else.
enum Id {
    PANEL = 1001,
    PICTURE_PANEL = 1002,
    CLOSE = 1003,
    PICTURE = 1004,
    NOTICE = 1005,
    DROP_PANEL = 1006,
    KIND_CAPTION = 1007,
    TITLE = 2000,
    TEXT_BOX = 2001,
    COST_CAPTION = 2002,
    COST = 2003,
    EXP = 2005,
    MORE_DROPS = 2008,
    DROPS = 2009,
    FIRST_DROP = 2010,
    DROP_ROW = 2013,
    BOSS = 2014,
    BOSS_FRAME = 2015,
    BOSS_NAME = 2016,
    CONDITIONS = 2019,
    POWER_ICON = 2020,
    POWER_DIGIT = 2021,
    TEAMS = 3000,
    ENTER = 3001,
    PARTNERS = 3002,
    KIND = 3003,
    STAMINA_BUTTON = 3004,
    SWEEP = 4000,
    SWEEP_NOTE = 4001,
};

// kFirstKind heads a run of four, 10882 to 10885, from which drawKind picks by adding 0 to 3.
enum Text {
    kLabel = 10298,
    kEnterElite = 10323,
    kEnter = 10324,
    kMoneyTip = 10364,
    kExpTip = 10365,
    kIsLocked = 10626,
    kFirstKind = 10882,
    kExp = 10952,
    kCost = 11004,
    kFirstWin = 11596,
    kTeams = 30603,
    kSweepNeedsStars = 180637,
    kSweepNeedsLevel = 180641,
};

constexpr unsigned kPale = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(PICTURE_PANEL, "StaticNormal8"),
    dress::Frame(DROP_PANEL, "StaticNormal5"),
    dress::Icon(TITLE, 10, 36),
    dress::Text(COST_CAPTION, kCost, {.colour = kBlueText}).Over(),
    dress::Icon(POWER_ICON, 25, 0).Over(),
};

constexpr int kDropsInRow = 3, kDropRowsInSight = 3;
constexpr int kSweepLevel = 20;
constexpr TextStyle kNotice = {.colour = kWhite, .scale = 1.2f, .align = Align::Left};
constexpr TextStyle kCondition = {.colour = 0xFFDE7A06, .scale = 0.9f};

// Tells a range where the bounds differ: exp from 100 to 200 gets the text with both numbers,
// while exp from 100 to 100 falls through to the plain tip, as does a drop with another key.
void showTip(const std::string& key, const StageRewards& rewards)
{
    CSeekGoodsLockPage* tip = GetPage<CSeekGoodsLockPage>();
    if (!tip)
        return;
    const auto& [exp, money] = std::pair(rewards.exp, rewards.money);
    if (key == "exp" && exp.least < exp.most)
        tip->LookUp(key, kExpTip, exp.least, exp.most);
    else if (key == "money" && money.least < money.most)
        tip->LookUp(key, kMoneyTip, money.least, money.most);
    else
        tip->LookUp(key, CSeekGoodsLockPage::kPlain);
    tip->Open();
}

}  // namespace

// Takes the state from the player's score for that stage, so nothing opens without a player.
void OpenSceneSelectPageBySceneID(int chapter, int sceneId)
{
    CSceneSelectPage* page = GetPage<CSceneSelectPage>();
    if (const CPlayer* player = GetMainPlayer(); page && player)
        page->Open(sceneId, player->GetMapScrore(chapter, sceneId), chapter, CSceneSelectPage::kFromScript);
}

void CSceneSelectPage::Build()
{
    Center();
    Wear(kDress);
    Show(TEXT_BOX, false);
    // These serve as places: the drawing methods draw there and set up the touches themselves in
    // each frame.
    MakeInert({KIND, STAMINA_BUTTON, DROPS, FIRST_DROP, FIRST_DROP + 1, FIRST_DROP + 2});
    m_drops.Place(DROPS, FIRST_DROP, {.pitch = RectOf(DROP_ROW).Height(), .rowsInSight = kDropRowsInSight});
    m_kindSparks.Load("particles_effect/guankamoshi.plist");
    m_kindSparks.Stop();
    // Goes through goBack, since where closing leads depends on m_from.
    OnClose(CLOSE, kCloseSound, [this] { goBack(); });
    OnClick(ENTER, [this] { enter(); });
    OnClick(TEAMS, [this] { showTeams(); });
    OnClick(PARTNERS, [this] { showPartners(); });
    OnClick(SWEEP, kNoSound, [this] { OpenSweepPage(m_sceneId, 0); });
}

// Opening

void CSceneSelectPage::Open(int sceneId, int state, int chapter, PAGEOPENFROM from)
{
    PlayUiSoundEffect(kOpenSound);
    // Refused before a field changes, so the page keeps the stage it had. readStage and readSweep
    // rely on the stage table and the player without asking again.
    if (!GetMainPlayer() || !GetCustomsPassInformationTable() || !GetSceneRewrdTable() || sceneId <= 1000)
        return;
    // Set before the two readers run, as they take the stage and chapter from these fields and not
    // from arguments.
    m_sceneId = sceneId;
    m_state = state;
    // The bound keeps 1000 * m_chapter in readStage within an int: at most 1,000,000,000.
    m_chapter = std::clamp(chapter, 0, 1'000'000);
    m_from = from;
    readStage();
    readSweep();
    m_noticeX = 0;
    m_openedAt = ga::time::GetCurTime();
    m_firstWin.Restart();
    m_kindSparks.Restart();
    BeginPopup();
}

void CSceneSelectPage::readStage()
{
    const zConfigTable& table = *GetCustomsPassInformationTable();
    const auto number = [&](const char* column) { return table.cellToInt32(m_sceneId, column); };
    // Another value than 0 or 1 leaves the flag as the last stage set it.
    if (const int difficulty = number("SCENEDIFFICULTY"); difficulty == 0 || difficulty == 1)
        m_isElite = difficulty == 1;
    // The number within the chapter is what remains of the id: scene 3105 in chapter 3 with
    // DIFFICULTY 1 gives 3105 - 3000 - 100 = 5.
    m_label = formatText(kLabel, m_chapter, m_sceneId - 1000 * m_chapter - 100 * number("DIFFICULTY"),
                         GetStringByID(number("SCENENAMEID")));
    const int notice = number("SCENEDROPESCRIPTIONID");
    m_notice = notice != 0 ? GetStringByID(notice) : "";
    // Cleared first, so a stage whose CONDITIONS is 0 doesn't keep the lines of the one before.
    // The lines are wrapped 20 narrower than the box that drawConditions puts around them.
    m_conditions.clear();
    if (const int conditions = number("CONDITIONS"))
        WrapText(GetStringByID(conditions), RectOf(CONDITIONS).Width() - 20, kCondition, m_conditions);
    m_cost = number("SCENECONSUMPTION");
    m_power = number("RECOMMENDEDFORCE");
    m_kind = number("SCENETYPE");
    m_picture.Set(table.cell(m_sceneId, "PICTUREPATH"));
    m_boss.Set(table.cell(m_sceneId, "BOSSPICPATH"));
    m_bossName = number("BOSSNAME");
    // Needs m_isElite, so it must come after the difficulty has been read.
    m_rewards = GetStageRewards(m_sceneId, m_isElite);
    // Rounds up to whole rows: 7 goods make (7 + 2) / 3 = 3 rows, none make 0.
    m_drops.Refill((m_rewards.goods.size() + kDropsInRow - 1) / kDropsInRow);
    m_drops.Reset();

    Show(TEAMS, m_isElite);
    SetText(TEAMS, GetStringByID(kTeams));
    SetText(ENTER, GetStringByID(m_isElite ? kEnterElite : kEnter));
    Show(PARTNERS, !m_isElite && Me().m_union.m_nUnionID > 0);
}

void CSceneSelectPage::readSweep()
{
    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(m_sceneId, kLevelEasy);
    // Each condition includes the one before, so the note can name the first that fails: the level
    // before the stars. A stage that isn't of the main type gets neither button nor note.
    const bool isMain = config && config->SceneType == 0;
    const bool isOldEnough = isMain && Me().GetRoleLevel() >= kSweepLevel;
    const bool canSweep = isOldEnough && Me().GetMapScrore(m_chapter, m_sceneId) == Stage::kBestScore;
    Show(SWEEP, canSweep);
    SetText(SWEEP_NOTE,
            !isMain || canSweep ? "" : GetStringByID(isOldEnough ? kSweepNeedsStars : kSweepNeedsLevel));
}

// Leaving

void CSceneSelectPage::Leave(bool toMap)
{
    Close();
    // The fields are reset in the same step that reads them, and the map is opened from the
    // copies.
    const int sceneId = std::exchange(m_sceneId, -1), chapter = std::exchange(m_chapter, 0);
    m_state = Stage::kLocked;
    m_from = kFromMap;
    if (CCustomsSelectPage* map = toMap ? GetPage<CCustomsSelectPage>() : nullptr)
        map->OpenLittleMap(chapter, sceneId, false);
}

void CSceneSelectPage::goBack()
{
    // Copied because Leave sets m_from back to kFromMap, which would make the test for the team
    // rooms fail.
    const PAGEOPENFROM from = m_from;
    Leave(from == kFromMap || from == kFromFight);
    if (from == kFromTeamRooms)
        OpenEliteCheckpointPage();
}

void CSceneSelectPage::enter()
{
    const int sceneId = m_sceneId;
    if (m_isElite) {
        // With a team of his own the page stays as it is, and no entry is requested.
        if (ShowOwnTeam())
            return;
        RequestSceneEntry(sceneId, 1);
    } else if (m_state < Stage::kOpen) {
        // Returns ahead of Leave, so the page stays open on a locked stage.
        return TNoastL(kIsLocked);
    } else {
        EnterScene(sceneId, 0);
    }
    Leave(false);
}

void CSceneSelectPage::showTeams()
{
    if (!m_isElite || ShowOwnTeam())
        return;
    // This page isn't left here, so m_sceneId is still valid for the call below.
    RequestTeams(m_sceneId);
    CallPage(&CTeamListPage::SetScene, m_sceneId, m_isElite);
}

void CSceneSelectPage::showPartners()
{
    // Comes before Leave, which resets all four of these values.
    OpenPage<CPartnerSystemPage>(m_sceneId, m_state, m_chapter, m_from);
    Leave(false);
}

// Drawing

void CSceneSelectPage::Update()
{
    constexpr float kCrossing = 5000;  // ms
    // The notice stands still for the first second, so that its beginning can be read.
    if (m_notice.empty() || ga::time::GetCurTime() - m_openedAt < 1000)
        return;
    const float width = RectOf(NOTICE).Width();
    // One width of the window in 5 seconds, whatever the frame rate: at a width of 400, a frame of
    // 16 ms moves it by 1.28. Once its end has passed the left edge, it starts again from the
    // right one.
    m_noticeX -= width * static_cast<float>(ga::time::GetTimeElapse()) / kCrossing;
    if (m_noticeX < -TextWidth(m_notice, kNotice))
        m_noticeX = width;
}

void CSceneSelectPage::DrawUnder()
{
    DrawText(m_label, RectOf(TITLE), {.colour = kBlueText});
    DrawPicture(RectOf(PICTURE), m_picture.Get());
    // A stage without a picture of its boss shows neither frame nor name.
    if (!m_boss.Get())
        return;
    const RECTF& boss = RectOf(BOSS);
    DrawPicture({boss.right, boss.left, boss.top, boss.bottom}, m_boss.Get());  // mirrored
    DrawPanel(RectOf(BOSS_FRAME), "StaticNormal7");
    DrawText(m_bossName, RectOf(BOSS_NAME), {.colour = 0xFFFF0000, .outline = kBlack});
}

void CSceneSelectPage::DrawOver()
{
    constexpr TextStyle kAmount = {.colour = kPale, .align = Align::Left};
    DrawRun({{.icon = 31, .scale = 0.9f}, {.text = std::to_string(m_cost)}}, RectOf(COST), kAmount);
    if (const auto& [least, most] = m_rewards.exp; least != 0 || most != 0)
        DrawRun({{.icon = 98}, {.text = formatText(kExp, least, most)}}, RectOf(EXP), kAmount);
    DrawDigits(m_power, RectOf(POWER_DIGIT), {.step = 0.9f});
    Button(RectOf(STAMINA_BUTTON), {.icon = 48}, "", TouchGouMaiTiLi);
    drawNotice();
    drawDrops();
    drawKind();
}

void CSceneSelectPage::drawNotice()
{
    if (m_notice.empty())
        return;
    const RECTF& window = RectOf(NOTICE);
    // Cuts off what has moved out of the window, and lasts until the method returns.
    const Clip clip(window);
    DrawText(m_notice, Moved(window, m_noticeX, 0), kNotice);
}

void CSceneSelectPage::drawDrops()
{
    const std::vector<Goods>& goods = m_rewards.goods;
    m_drops.Draw([&](const ListCell& row) {
        // The second test ends a row that isn't full: of 7 goods, the row with index 2 shows
        // number 6 and stops at 7.
        for (size_t i = 0; i < kDropsInRow && row.index * kDropsInRow + i < goods.size(); ++i) {
            const Goods& drop = goods[row.index * kDropsInRow + i];
            const RECTF cell = row[static_cast<unsigned>(FIRST_DROP + i)];
            // The key is copied into the closure, so it doesn't hang on the list of goods; the
            // rewards are read when the tap comes.
            Touchable(
                cell, [this, key = std::string(drop.key)] { showTip(key, m_rewards); }, Fires::OnTap,
                kButtonSound);
            DrawGoods(drop, cell, {.frame = Framed::ByType, .count = CountStyle::None});
            // Marked while the stage is open but not yet won; a locked one or one with a score
            // shows the goods unmarked.
            if (m_state != Stage::kOpen || !IsForFirstWin(drop))
                continue;
            DrawText(kFirstWin, cell,
                     {.colour = 0xFF31FF00, .scale = 0.8f, .level = Level::Lower, .outline = kBlack});
            m_firstWin.Draw(Centre(cell).x - 64, Centre(cell).y - 64);
        }
    });
    m_drops.DrawArrows(0, MORE_DROPS);
}

void CSceneSelectPage::drawKind()
{
    if (m_kind == 0)
        return;
    constexpr unsigned kBadges[] = {36, 37, 38, 40};
    // Kinds 2, 3 and 4 become 1, 2 and 3, and any other falls back to 0, which keeps the index
    // inside kBadges. Kind 3 thus gets 2: icon 38 and text 10884.
    const int kind = m_kind >= 2 && m_kind <= 4 ? m_kind - 1 : 0;
    const RECTF& badge = RectOf(KIND);
    DrawIcon(badge, 25, kBadges[kind]);
    m_kindSparks.DrawAt({Centre(badge).x, badge.bottom - 10});
    DrawText(kFirstKind + kind, RectOf(KIND_CAPTION), {.colour = kPale});
    // The touch does nothing by itself; its result decides in each frame whether the conditions
    // are drawn.
    if (Touchable(badge, [] {}))
        drawConditions();
}

void CSceneSelectPage::drawConditions()
{
    if (m_conditions.empty())
        return;
    const RECTF& place = RectOf(CONDITIONS);
    // The box grows with the text: three lines of 20 make it 90 high.
    const float height = TextHeight(kCondition) * static_cast<float>(m_conditions.size()) + 30;
    const RECTF box = RectAt(place.left, place.top, place.Width(), height);
    DrawPanel(box, "Talk2");
    DrawLines(m_conditions, box, kCondition);
}
