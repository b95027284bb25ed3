/*
 * Shows an achievement for a short time, as a popup in the main loop or as a bare picture in
 * fights. OpenAchGuidePage chooses by the game state. In a fight nothing opens the popup, so
 * DrawAchievementPicture has to be called for each frame, and it goes on until RenderPic reports
 * that the time is over. Both ways draw what Open has stored.
 */
#include "Classes/screens/tasks/achievementguidepage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"

namespace {

enum Id : unsigned {
    GO = 1000,
    HALO = 2000,
    ICON = 3000,
    FRAME = 3001,
    NAME = 3002,
    STARS = 3003,
    SPARKLES = 3004,
};

constexpr unsigned kLength = 2500;  // ms
constexpr TextStyle kNameStyle = {.colour = 0xFFFFF2D3, .scale = 1.5f, .outline = kBlack, .foot = 0xFFFFE88F};

// Whether the picture lies over a fight.
bool isPicturePending = false;

}  // namespace

void OpenAchGuidePage(int achievement)
{
    CAchievementGuidePage* page = GetPage<CAchievementGuidePage>();
    if (!page)
        return;
    const E_GAMESTATE state = GetGameState();
    // In other states nothing is announced. In fights, |= keeps a picture that is already pending
    // when Open refuses the new one.
    if (state == E_MAINLOOP)
        page->Open(achievement, true);
    else if (state == E_FIGHTLOOP || state == E_JINGJICHANG || state == E_SPIDERCAVE)
        isPicturePending |= page->Open(achievement, false);
}

void DrawAchievementPicture(bool isShown)
{
    if (!isPicturePending)
        return;
    CAchievementGuidePage* page = GetPage<CAchievementGuidePage>();
    // A call with isShown false ends the picture for good instead of pausing it.
    isPicturePending = isShown && page && page->RenderPic();
}

void CAchievementGuidePage::Build()
{
    Center();
    MakeInert({ICON, FRAME});
    OnClick(GO, kNoSound, [this] { goToAchievement(); });
    m_stars.Load("particles_effect/xing2.plist");
    m_sparkles.Load("particles_effect/renwushanyixia.plist.plist");
}

bool CAchievementGuidePage::Open(int achievement, bool shows)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetAchimentTable();
    // Every refusal comes before the first member is written, so an announcement under way goes on
    // unchanged.
    if (achievement < 0 || !player || !table || GetTouchGuide().m_bGuideState ||
        player->GetVarInt("mainbar_hicon_1") <= 0 || table->cellToInt32(achievement, "hidetype") >= 1)
        return false;
    m_achievement = achievement;
    m_chapter = table->cellToInt32(achievement, "showtype");
    const std::string_view name = ga::language::GetStringByID(table->cellToInt32(achievement, "achnameid"));
    m_name.clear();
    WrapText(name, RectOf(NAME).Width(), kNameStyle, m_name);
    if (m_name.empty())  // its place has no room for a character
        m_name.emplace_back(name);
    m_imageSet = table->cellToUInt32(achievement, "imagesetid");
    m_icon = table->cellToUInt32(achievement, "iconid");
    m_openedAt = ga::time::GetCurTime();
    m_stars.Restart();
    m_sparkles.Restart();
    // The picture needs no popup and makes no sound; the caller must see to it that RenderPic
    // runs.
    if (!shows)
        return true;
    PlayUiSoundEffect(11);
    BeginPopup();
    return true;
}

void CAchievementGuidePage::goToAchievement()
{
    if (GetGameState() != E_MAINLOOP)
        return;
    Close();
    // The chapter goes along so that the page opens on the tab that lists this achievement.
    OpneAchievementPage(false, m_chapter, 0, m_achievement);
}

// It comes by itself, and so keeps nobody from what lies below.
bool CAchievementGuidePage::TouchBegan(const platform::Touch& touch)
{
    if (IsEditMode() || PtInRectF(&RectOf(GO), touch.current))
        return Page::TouchBegan(touch);
    // Closing comes before the touch is handed on, or this page could receive it again.
    Close();
    NoteTapThrough();
    return ga::ui::Manager::GetInstance()->TouchBegan(touch);
}

bool CAchievementGuidePage::isOver() const
{
    // Opened at 10000, it is over from 12500 on.
    return ga::time::GetCurTime() - m_openedAt >= kLength;
}

// Drawing

void CAchievementGuidePage::Update()
{
    if (isOver())
        Close();
}

void CAchievementGuidePage::DrawOver()
{
    // The result can be ignored here, because Update closes the popup when the time is over.
    RenderPic();
}

bool CAchievementGuidePage::RenderPic()
{
    DrawHalo(RectOf(HALO), m_halo.Get(), 30);
    DrawIcon(RectOf(ICON), m_imageSet, m_icon);
    DrawIcon(RectOf(FRAME), 24, 28);
    DrawLines(m_name, RectOf(NAME), kNameStyle);
    m_stars.DrawAt(Centre(RectOf(STARS)));
    m_sparkles.DrawAt(Centre(RectOf(SPARKLES)));
    // The frame has been drawn even when this is false, so the caller stops only with the next
    // one.
    return !isOver();
}
