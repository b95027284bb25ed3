/*
 * Draws the player's fight bar from his current values. Update feeds health and mana to the
 * trails, writes the numbers and works out how far the escorted cart has come; Draw then paints
 * from these and from the player himself. Rest sets the trails to his present values and forgets
 * the cart.
 */
#include "Classes/screens/hud/namebarpage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/occupations.h"
#include "Classes/kit/buff_icons.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::ui::Control;

class CDaojishiPage;

namespace {

enum Id {
    HEALTH = 1000,
    MANA = 1001,
    ANGER = 1002,
    HEAD = 1003,
    NAME = 1004,
    LEVEL = 1005,
    BUFFS = 1006,
    EXIT = 2000,
    ROAD = 4000,
    ROAD_HEAD = 4001,
    ROAD_MARK = 4002,
    ROAD_BAR = 4003,
    AUTO_FIGHT = 4004,
    POWER = 5000,
    POWER_ICON = 5001,
};

constexpr int kEscortKind = 8;
constexpr int kBuffsInRow = 5;
// A pitch of 38 leaves a gap of 6 between icons.
constexpr float kBuffSize = 32, kBuffPitch = 38;

// Asked both when drawing the exit and when it is clicked, so the icon and the action agree even
// while the control itself stays visible.
bool isExitBarred()
{
    return IsBeginning(GetCurrentSceneID()) || IsPageOpen<CDaojishiPage>();
}

float healthOf(const CPlayer& player)
{
    return Ratio(player.GetHP(), player.GetMaxHP(), 0);
}

float manaOf(const CPlayer& player)
{
    return Ratio(player.GetMP(), player.GetMaxMP(), 0);
}

void drawHead(const RECTF& rect, const CPlayer& player)
{
    const auto head = GetModelInfo(player.GetOcupation()).circleHead;
    DrawMirroredIcon(rect, head.imageSet, head.icon);
}

}  // namespace

void CNameBarPage::Build()
{
    Get<Control>(NAME).SetTextAlign(ga::ui::ALIGN_HORI_CENTER, ga::ui::ALIGN_VERT_CENTER);
    MakeInert({POWER});
    // Draw paints the fighting power as digits into this control's rectangle, so its own text
    // stays empty.
    SetText(POWER, "");
    OnClick(EXIT, kNoSound, [] {
        if (!isExitBarred())
            AskToLeaveFight();
    });
}

void CNameBarPage::Close()
{
    ShowWindow(false);
    m_fightPowerOverride = 0;
}

void CNameBarPage::Rest()
{
    LetGo();
    const CPlayer* player = GetMainPlayer();
    // Without a main player both bars start at zero.
    m_health.Reset(player ? healthOf(*player) : 0);
    m_mana.Reset(player ? manaOf(*player) : 0);
    // Makes followCart look the cart up again from the script variable.
    m_cartId = 0;
    m_escortProgress.reset();
}

void CNameBarPage::SetEscapeState(bool show)
{
    Show(EXIT, show);
}

void CNameBarPage::Update()
{
    const CPlayer& player = Me();
    m_health.Follow(healthOf(player));
    m_mana.Follow(manaOf(player));
    followCart(player);

    const auto tell = [this](unsigned id, uint32_t has, uint32_t most) {
        // The left number is capped: 1200 of 1000 reads "1000|1000".
        SetText(id, formatText("%d|%d", std::min(has, most), most));
    };
    tell(HEALTH, player.GetHP(), player.GetMaxHP());
    tell(MANA, player.GetMP(), player.GetMaxMP());
    tell(ANGER, player.GetNq(), player.GetMaxNq());
    SetText(NAME, player.GetName());
    SetText(LEVEL, formatText("Lv.%d", player.GetLevel()));
}

void CNameBarPage::followCart(const CPlayer& player)
{
    // Cleared first, so that each early return below leaves no escort bar to draw.
    m_escortProgress.reset();
    const CScene* scene = GetCurrentScene();
    if (!scene || scene->GetSceneType() != kEscortKind)
        return;
    // The id is kept as long as its monster is in the scene. Once that is gone, the script
    // variable is read again, which may name another cart.
    if (m_cartId < 1 || !scene->GetMonsterByID(m_cartId))
        m_cartId = player.GetVarInt("zp_biaoCheObjId");
    const CMonster* cart = scene->GetMonsterByID(m_cartId);
    // A cart of another camp isn't his to escort and gets no bar.
    if (!cart || cart->GetCamp() != player.GetCamp())
        return;
    // The way runs from 0.5 to 5 short of the scene's end. With a maximum of 105.5 it is 100 long,
    // and a cart at 50.5 is halfway, 0.5. Carts beyond either end are clamped, and a scene too
    // short for any way gives 0 instead of a division by zero.
    const float way = scene->GetMaxPosX() - 5.5f;
    m_escortProgress = way > 0 ? std::clamp((cart->GetPosX() - 0.5f) / way, 0.0f, 1.0f) : 0;
}

void CNameBarPage::Draw()
{
    const CPlayer& player = Me();
    if (const Control& exit = Get<Control>(EXIT); exit.IsVisible() && !isExitBarred())
        DrawIcon(Grow(exit.GetRect(), exit.GetStatus() == ga::ui::STATUS_PUSHED ? 10 : 0), 0, 89);
    if (m_escortProgress)
        drawEscort(player);
    if (const POINTF centre = Centre(RectOf(AUTO_FIGHT)); IsAutoFight())
        m_autoFight.Draw(centre.x - 128, centre.y - 19.5f);

    const RECTF& own = GetRect();
    // Rounds the edges to whole numbers. The order here is left, right, top, bottom.
    DrawIcon({std::round(own.left), std::round(own.right), std::round(own.top), std::round(own.bottom)}, 0,
             20);
    drawHead(RectOf(HEAD), player);
    drawBars(player);
    DrawIcon(RectOf(POWER_ICON), 25, 69);
    const RECTF& buffs = RectOf(BUFFS);
    // The first icon sits in the lower left corner of the buff area.
    DrawBuffs(player, RectAt(buffs.left, buffs.bottom - kBuffSize, kBuffSize, kBuffSize), kBuffPitch,
              kBuffsInRow);
    // An override of 0 means none, so his own value is shown.
    DrawDigits(m_fightPowerOverride ? m_fightPowerOverride : int64_t{player.GetFightPowerValue()},
               RectOf(POWER));
    Page::Draw();
}

// Needs m_escortProgress to hold a value, which Draw checks before the call.
void CNameBarPage::drawEscort(const CPlayer& player)
{
    const RECTF& bar = RectOf(ROAD_BAR);
    const float x = bar.left + bar.Width() * *m_escortProgress;
    // Moves a control sideways until its centre is at the cart. With a bar from 100, 200 wide, and
    // progress 0.25, x is 150, and a mark centred at 120 moves by 30.
    const auto atCart = [&](unsigned id) { return Moved(RectOf(id), x - Centre(RectOf(id)).x, 0); };
    DrawTitleBand(RectOf(ROAD), 25, 22);
    DrawBar(bar, *m_escortProgress, 25, 23);
    DrawIcon(atCart(ROAD_MARK), 13, 7);
    drawHead(atCart(ROAD_HEAD), player);
}

void CNameBarPage::drawBars(const CPlayer& player)
{
    DrawBar(RectOf(HEALTH), healthOf(player), 0, 127);
    if (m_health.IsRunning()) {
        // The flash and the alarm picture share this alpha, so they fade together.
        const unsigned fading = WithAlpha(kWhite, m_health.GetAlpha());
        DrawBar(RectOf(HEALTH), m_health.GetFlash(), 0, 5, Align::Left, fading);
        // Drawn after the flash, so that it covers the flash as far as the trail reaches.
        DrawBar(RectOf(HEALTH), m_health.GetTrail(), 0, 127);
        // The alarm needs both a running trail and a tenth or less of his health: with 1000 at
        // most, it shows from 100 down. Low health alone, without a recent change, doesn't bring
        // it up.
        if (player.GetHP() <= player.GetMaxHP() / 10)
            DrawPicture(ScreenRect(), m_alarm.Get(), fading);
    }
    // Mana shows its trail in place of the exact value, without flash or alarm.
    DrawBar(RectOf(MANA), m_mana.GetTrail(), 0, 23);
    RECTF anger = RectOf(ANGER);
    anger.bottom += 2;
    DrawBar(anger, Ratio(player.GetNq(), player.GetMaxNq(), 0), 0, 24);
}
