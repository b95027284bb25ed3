/*
 * Shows one fixed boss with his hours and rewards, and a button that leads to his scene. Each
 * opening reads him afresh through InitData(), and if a table is missing the page doesn't open.
 * Drawing and the level check on entering use the copy stored then.
 */
#include "Classes/screens/modes/bosses/worldbosspage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/mode_page.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

enum Id {
    HELP = 1008,
    BOSS_TITLE = 1016,
    GROUND = 1017,
    MODEL = 2000,
    PANEL = 2001,
    HOURS = 2003,
    REWARD_PANEL = 2004,
    REWARD = 2005,
    ENTER = 2006,
    ORNAMENT = 2007,
};

enum Text { kTitle = 41067, kIsTooYoung = 180170 };

constexpr Dress kDress[] = {
    dress::Picture(GROUND, "interfacetexture/bj_10.png"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(REWARD_PANEL, "StaticNormal7", 16),
    dress::Icon(ORNAMENT, 37, 10),
};

// Both keys of the lookup are fixed, so the player's level has no say in which boss or rewards
// appear.
constexpr int kBossOfTheWorld = 1000, kOnlyBand = 1;
constexpr unsigned kModel = 100;

}  // namespace

void CWorldBossPage::Build()
{
    Furnish(ModeFurniture(kTitle));
    KeepTapReach();
    Wear(kDress);
    OnClick(HELP, kNoSound, [] { ShowHelp(GetBossHelp(BossMode::kWorld)); });
    OnClick(ENTER, kCloseSound, [this] { enter(); });
}

bool CWorldBossPage::InitData()
{
    // Tested before the lookup; on failure m_boss keeps what it held.
    if (!GetWorldBossListTable() || !GetFightBossListTable() || !GetGoodsTable())
        return false;
    m_boss = GetCalledBoss(kBossOfTheWorld, kOnlyBand);
    return true;
}

void CWorldBossPage::Open()
{
    if (!InitData())
        return;
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CWorldBossPage::enter()
{
    // The needed level itself suffices: for a boss of level 40, 39 gets the notice and 40 enters.
    if (Me().GetRoleLevel() >= m_boss.level)
        EnterScene(m_boss.sceneId);
    else
        TNotify(kIsTooYoung);
}

void CWorldBossPage::DrawUnder()
{
    DrawText(m_boss.title, RectOf(BOSS_TITLE),
             {.colour = m_boss.titleColour, .align = Align::Left, .level = Level::Lower});
}

void CWorldBossPage::DrawOver()
{
    DrawBossHours(m_boss.hours, RectOf(HOURS), 0.9f);
    DrawGoodsRow(*this, m_boss.rewards, RectOf(REWARD),
                 {.flow = Flow::Left, .gap = 10, .cell = {.count = CountStyle::None}});
    // Drawn last, so that the model lies over the hours and the rewards where they meet.
    m_view.Draw(kModel, RectOf(MODEL));
}
