/*
 * Shows the player's anger as a picture filling up from below and offers the missing rest for
 * gold. Open takes the present state without animation; Update then compares the player with the
 * last value seen, moves the drawn fill towards its target and sets m_price, on which Buy and Draw
 * rely.
 */
#include "Classes/screens/hud/fight/anger_gauge.h"

#include <cmath>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/kit/page.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/math/saturate.h"

namespace {

constexpr unsigned kPriceBox = 1000;
constexpr float kFullFill = 85, kStep = 1.5f;
constexpr int kVipRight = 18, kMostBought = 2, kPriceStep = 5;
constexpr int kLacksGold = 10395;

float fillOf(const CPlayer& player)
{
    return Ratio(player.GetNq(), player.GetMaxNq(), 0) * kFullFill;
}

// The price rises with each purchase: 5, 10, then 15 after two. After three, with full anger, too
// low a VIP level or no table, there is none.
std::optional<int> priceFor(const CPlayer& player)
{
    const zConfigTable* rights = GetVipFunctionTable();
    const int bought = player.GetVarInt("PAY_SKILL_COUNT");
    if (!rights || player.GetVipLevel() < rights->cellToInt32(kVipRight, "vip_level") ||
        player.GetNq() == player.GetMaxNq() || bought > kMostBought)
        return std::nullopt;
    return ga::math::saturate<int>((int64_t{bought} + 1) * kPriceStep);
}

}  // namespace

AngerGauge::AngerGauge(Page& page, const RECTF& button)
    : m_priceBox(page.Get<ga::ui::Control>(kPriceBox)), m_sparksPlace{Centre(button).x, button.top + 30}
{
}

void AngerGauge::Open(const CPlayer& player)
{
    Settle(player);
    m_bAngerFillAnimating = false;
    m_bAngerFull = m_wasFullAtOpen = player.GetNq() == player.GetMaxNq();
    const CScene* scene = GetCurrentScene();
    const SceneConfig* config =
        scene ? SceneConfigMgr::GetInstance()->getSceneConfig(scene->GetSceneID(), scene->GetSceneLevel())
              : nullptr;
    // A scene without a configuration allows buying.
    m_bAngerPayAllowed = !config || config->AngerCooling;
}

void AngerGauge::Settle(const CPlayer& player)
{
    m_nLastAnger = player.GetNq();
    m_fAngerFill = m_target = fillOf(player);
}

void AngerGauge::Spend()
{
    m_bAngerFull = m_wasFullAtOpen = false;
    m_glow.Restart();
}

void AngerGauge::Update(const CPlayer& player, bool isPressed)
{
    const bool isFull = player.GetNq() == player.GetMaxNq();
    // The second condition catches anger that is full but not yet marked so, as after Spend with
    // the value unchanged.
    if (player.GetNq() != m_nLastAnger || (isFull && !m_bAngerFull)) {
        m_nLastAnger = player.GetNq();
        m_target = fillOf(player);
        m_bAngerFillAnimating = true;
    }
    // From 0 to 85, 56 steps reach 84; the rest is smaller than a step, so the next update sets
    // the target exactly. The exchange lets that closing part run once per animation.
    if (m_bAngerFillAnimating && std::abs(m_fAngerFill - m_target) >= kStep) {
        m_fAngerFill += std::copysign(kStep, m_target - m_fAngerFill);
    } else if (std::exchange(m_bAngerFillAnimating, false)) {
        m_fAngerFill = m_target;
        if (isFull) {
            // Called to restart the glow and clear m_wasFullAtOpen. It also clears m_bAngerFull,
            // which is therefore set afterwards.
            Spend();
            m_bAngerFull = true;
            if (isPressed)
                m_priceBox.ShowWindow(false);
        }
    }
    if (!isFull) {
        m_bAngerFull = false;
        if (!isPressed)
            m_priceBox.ShowWindow(true);
    }
    m_price = m_bAngerPayAllowed ? priceFor(player) : std::nullopt;
}

void AngerGauge::Buy(CPlayer& player)
{
    // A purchase still awaiting its answer blocks another. MayPay stands last in the test, so its
    // notice about gold appears only when nothing else prevents buying.
    const bool isAnswerDue = m_answer && !m_answer->isSurelyOver();
    if (!m_price || isAnswerDue || !MayPay(player.GetGold(), *m_price, [] { TNoastL(kLacksGold); }))
        return;
    player.AngerEliminateCooling();
    m_answer = AwaitAnswers();
}

void AngerGauge::Draw(const CPlayer& player, RECTF face, unsigned imageSet, unsigned icon, bool isPressed)
{
    if (isPressed)
        face = PressedFace(face);
    DrawIcon(face, imageSet, icon, kWhite, true);
    if (const RECTF size = IconIn(face, imageSet, icon); !IsEmpty(size)) {
        // A fill of 42.5 starts the bright part at half the height; 85 starts it at 0 and covers
        // the whole picture.
        const RECTF lower{0, size.Width(), size.Height() * (1 - m_fAngerFill / kFullFill), size.Height()};
        DrawIcon(POINTF{face.left, face.top}, imageSet, icon, {.part = lower}, face.Width() / size.Width());
    }
    if (m_price)
        drawPrice();
    if (m_bAngerFull && !isPressed && player.GetHP() != 0) {
        // The glow plays once at double size when anger fills up, then goes on at 1.2; if it was
        // full at opening, it starts at 1.2.
        const float scale = m_wasFullAtOpen || m_glow.HasPlayed() ? 1.2f : 2;
        m_glow.Draw(Centre(face).x - 64 * scale, Centre(face).y - 64 * scale, scale);
    } else if (!m_bAngerFull && player.GetNq() != 0) {
        m_sparks.DrawAt(m_sparksPlace);
    }
}

void AngerGauge::drawPrice() const
{
    const std::string price = std::to_string(*m_price);
    DrawIcon(m_priceBox.GetRect(), 10, 1, kBlack);
    DrawRun({{.text = price}, {.icon = 29, .scale = 0.8f}}, m_priceBox.GetRect(),
            {.colour = 0xFF46C4EF, .scale = 0.9f, .outline = kBlack});
}
