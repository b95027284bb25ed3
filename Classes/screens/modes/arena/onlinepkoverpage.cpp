/*
 * Tells the end of a bout as a sequence timed from Open. InitData takes in both fighters, the
 * result and the rewards, and passes a known result on to the arena page's log; Open then sets the
 * clock. DrawGround works out from the page's age how far the sides still have to slide and, once
 * they stand, how large the banner is, while Update starts the rewards when both movements are
 * over. The two have to agree on these times, so both go by kSpeed and timeFor. The button back to
 * the arena appears last.
 */
#include "Classes/screens/modes/arena/onlinepkoverpage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;

namespace {

enum Id {
    FLASH = 1000,
    LIGHT = 1001,
    SHADOW = 1002,
    BANNER = 1003,
    OWN_SIDE = 2000,
    OTHER_SIDE = 3000,
    REWARD_GAP = 4000,
    REWARD = 4001,
    GO_ON = 4002,
};
// Of a side, from its first control on.
enum Part { PORTRAIT, LEVEL, NAME, POWER_LABEL, POWER, VIP_LABEL, VIP };

enum Text { kOwnLevel = 180756, kOtherLevel = 180757 };

// Results from this one on are wins: 4 is a loss with banner icon 2, 5 is a win with banner icon
// 6.
constexpr int kFirstWin = 5;
constexpr unsigned kBanners[] = {0, 8, 5, 7, 2, 6, 4, 1, 3, 9};  // of image set 34, by the result
constexpr float kSpeed = 65;                                     // units a frame
constexpr float kBannerHeight = 200;

bool isResult(int result)
{
    // Keeps kBanners from being read outside its ten entries. kNone is -1 and so is no result
    // either.
    return result >= 0 && result < std::ssize(kBanners);
}

std::string portraitOf(int occupation)
{
    return occupation >= 1 && occupation <= 4 ? formatText("interfacetexture/0%d.png", occupation) : "";
}

// How long something takes that comes so far.
unsigned timeFor(float way)
{
    // Travelled gives the way covered in one second, so the quotient is in seconds. If that were
    // 2000 units, a way of 1000 would take 500 ms.
    return static_cast<unsigned>(way / Travelled(1000, kSpeed) * 1000);
}

}  // namespace

void COnlinePkOverPage::Build()
{
    Center();
    constexpr Dress kDress[] = {dress::Shade(0xD0000000)};
    Wear(kDress);
    OnClick(GO_ON, kNoSound, [this] {
        OpenJJCPage();
        Close();
    });
}

bool COnlinePkOverPage::InitData(const Json& data)
{
    const CPlayer* player = GetMainPlayer();
    // Leaves before anything is changed, so after a failure the page still holds the previous
    // bout.
    if (!GetGoodsTable() || !player)
        return false;
    m_result = data ? data["winstate"].number() : kNone;
    m_other.portrait.Set(portraitOf(data["hisocc"].number(1)));
    m_other.level = data["hislev"].number();
    m_other.name = data["hisname"].text();
    m_other.power = data["hispower"].number();
    m_other.vipLevel = data["hisviplev"].number();
    m_rewards.clear();
    for (const Json& reward : data["rewards"].items()) {
        // An entry without a text for its name or a number for its count is skipped; the rest are
        // still taken.
        if (reward["origname"].isText() && reward["number"].isNumber())
            m_rewards.emplace_back(reward["origname"].text(), reward["number"].number());
    }
    m_own.portrait.Set(portraitOf(player->GetOcupation()));
    m_own.level = player->GetLevel();
    m_own.name = player->GetName();
    m_own.power = ga::math::saturate<int>(player->GetFightPowerValue());
    m_own.vipLevel = player->GetVipLevel();
    const bool isWon = m_result >= kFirstWin;
    m_light.Set(!isResult(m_result) ? "" : isWon ? "interfacetexture/1.png" : "interfacetexture/2.png");
    if (isResult(m_result))
        CallPage(&CTheArenaDirectPage::AddFightInfo, isWon, m_other.name);
    return true;
}

void COnlinePkOverPage::Open()
{
    m_openedAt = ga::time::GetCurTime();
    // Were this still true from the last showing, Update would not start the landing again and
    // DrawGround would draw the rewards from the first frame.
    m_isSettled = false;
    Show(GO_ON, false);
    BeginPopup();
}

void COnlinePkOverPage::Update()
{
    const unsigned age = ga::time::GetCurTime() - m_openedAt;
    // The sides need the first time and the banner the second. m_isSettled lets Start run once for
    // each Open.
    if (!m_isSettled && age >= timeFor(RectOf(LIGHT).Width()) + timeFor(kBannerHeight)) {
        m_isSettled = true;
        m_landing.Start(m_rewards, 500, 70);
    }
    Show(GO_ON, m_isSettled && m_landing.HaveLanded());
}

// Drawing

void COnlinePkOverPage::DrawGround()
{
    const unsigned age = ga::time::GetCurTime() - m_openedAt;
    const float slide = std::max(RectOf(LIGHT).Width() - Travelled(age, kSpeed), 0.0f);
    DrawPicture(Moved(RectOf(LIGHT), -slide, 0), m_light.Get());
    DrawPicture(Moved(RectOf(SHADOW), slide, 0), m_shadow.Get());
    // The opposite signs bring the player in from the left and the opponent from the right.
    drawFighter(m_own, OWN_SIDE, -slide, true);
    drawFighter(m_other, OTHER_SIDE, slide, false);
    // std::max ends the slide at exactly 0, so the comparison holds. The banner's age is counted
    // from the moment the sides have arrived.
    if (slide == 0)
        drawResult(age - timeFor(RectOf(LIGHT).Width()));
    if (!m_isSettled)
        return;
    const RECTF& cell = RectOf(REWARD);
    m_landing.Draw(CentredIn(cell, cell.Width(), cell.Width()),
                   {.gap = RectOf(REWARD_GAP).Width(),
                    .cell = {.countScale = 0.7f, .countColour = kGoldText, .nameScale = 0.8f}});
}

void COnlinePkOverPage::drawResult(unsigned age)
{
    if (!isResult(m_result))
        return;
    DrawIcon(RectOf(FLASH), 34, 10);
    // The height falls from 200 to 0, so the banner begins grown by 360 and 200 units and shrinks
    // into its place.
    const float height = std::max(kBannerHeight - Travelled(age, kSpeed), 0.0f);
    DrawIcon(Grow(RectOf(BANNER), 1.8f * height, height), 34, kBanners[m_result]);
}

void COnlinePkOverPage::drawFighter(Fighter& fighter, unsigned first, float slide, bool isOwn)
{
    // The parts are counted from the side's first control: POWER is 4, so the opponent's stands at
    // 3004.
    const auto place = [&](Part part) { return Moved(RectOf(first + part), slide, 0); };
    const RECTF portrait = place(PORTRAIT);
    ga::graphics::RenderTexture(portrait.left, portrait.top, portrait.Width(), portrait.Height(), kWhite,
                                fighter.portrait.Get(), !isOwn, false);
    DrawText(formatText(isOwn ? kOwnLevel : kOtherLevel, fighter.level), place(LEVEL),
             {.colour = isOwn ? 0xFFD4A525 : 0xFF7C7C7C, .scale = 0.8f});
    DrawText(fighter.name, place(NAME), {.colour = isOwn ? 0xFFFFD8BC : 0xFFDDDCDB});

    DrawIcon(place(POWER_LABEL), 25, 69, kWhite, !isOwn);
    RECTF digit = place(POWER);
    // A negative power is drawn as 0, because a minus sign would give a number below 50 that is no
    // digit. A 7 takes icon 57.
    for (const char letter : std::to_string(std::max(fighter.power, 0))) {
        DrawIcon(digit, 5, 50 + static_cast<unsigned>(letter - '0'), kWhite, !isOwn);
        digit = Moved(digit, 0.85f * digit.Width(), 0);
    }
    const int set = GetVipImagesetId(fighter.vipLevel), icon = GetVipIconId(fighter.vipLevel);
    if (fighter.vipLevel < 1)
        return;
    DrawIcon(place(VIP_LABEL), 25, 85);
    // A negative number would turn into a huge one in the casts, so without a known badge just the
    // label is drawn.
    if (set >= 0 && icon >= 0)
        DrawIcon(place(VIP), static_cast<unsigned>(set), static_cast<unsigned>(icon));
}
