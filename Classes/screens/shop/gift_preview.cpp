/*
 * Draws the turning models of the gifts, alone or on the main player. SetWorn picks the mode and
 * the starting angle, Turn advances the angle once a frame, and the Draw methods read both. Each
 * model has its own pose, kept from frame to frame. When a wing is worn, the player is drawn
 * first, because the wing takes its place from the pose in m_body.
 */
#include "Classes/screens/shop/gift_preview.h"

#include <cmath>
#include <numbers>

#include "Classes/kit/motion.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/player.h"
#include "ga/math/transform.h"
#include "ga/time/time.h"

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kDegrees = kPi / 180;
// That makes 45 degrees a second, so a full turn takes 8 seconds.
constexpr float kTurn = -1.5f;  // degrees in each thirtieth of a second

constexpr unsigned kWing = 17;
constexpr unsigned kWingLevel = 4;
constexpr unsigned kWeaponPart = 4, kWeaponLevel = 3;
constexpr int kTurnedOccupation = 4;

constexpr StageCamera kWeaponCamera = {.zNear = 1, .eye = {0, 0, 4}, .target = {0, 0, 0}, .world = 82};
constexpr StageCamera kPlayerCamera = {.zNear = 2, .eye = {0, 0, 4}, .target = {0, 0, 0}, .world = 82};
constexpr StageCamera kWornWingCamera = {.zNear = 2, .eye = {0, 0, 4}, .target = {0, 0, 0}, .world = 113};
constexpr StageCamera kWingCamera = {.zNear = 0.1f, .eye = {0, 0, 1}, .target = {0, 0, 0}, .world = 112};
constexpr StageCamera kPortraitCamera = {
    .width = 3, .zNear = 0.1f, .eye = {0, 0.7f, 1}, .target = {0, 0.7f, 0}, .world = 113};

// The yaw comes in degrees and is turned into radians here.
void drawPlayer(CPlayer& player, ga::model::tagAnimInfo& pose, float y, float scale, float yaw,
                const char* action, bool hasWeapon)
{
    player.DisplayForRoleWindowWeapon(pose, 0, y, 0, scale, yaw * kDegrees, action, hasWeapon, 0, kWeaponPart,
                                      kWeaponLevel, 1);
}

}  // namespace

const OccupationGift& GetOccupationGift()
{
    // The index is the occupation, 1 to 4. Row 0 stands in for any other number, with no weapon,
    // no tint and no suffix, so callers must test these. The table is static, so the returned
    // reference stays valid.
    static constexpr OccupationGift kGifts[] = {
        {0, 0, 1, 0, 0, 0, nullptr},
        {80, 0xFF009900, 0.6f, 0, -0.5f, -0.8f, "r"},
        {90, 0xFF990099, 1.3f, -0.4f, 0, 0, "lz"},
        {400, 0xFF993300, 0.7f, 0, -0.2f, 0.7f, "l"},
        {83, 0xFF669900, 0.6f, 0.1f, 0, 0.8f, "j"},
    };
    const int occupation = Me().GetOcupation();
    return kGifts[occupation >= 1 && occupation < std::ssize(kGifts) ? occupation : 0];
}

void GiftPreview::SetWorn(bool isWorn, float yaw)
{
    m_isWorn = isWorn;
    m_yaw = yaw;
}

void GiftPreview::Turn()
{
    // The remainder keeps the sign of the angle: -359 - 1.5 = -360.5 becomes -0.5. So the angle
    // stays within one turn either way, and its float does not lose precision over time.
    m_yaw = std::fmod(m_yaw + Travelled(ga::time::GetTimeElapse(), kTurn), 360.0f);
}

void GiftPreview::DrawWeapon(const RECTF& rect)
{
    if (m_isWorn) {
        const ModelStage stage(rect, kPlayerCamera);
        return drawPlayer(Me(), m_body, -0.5f, 0.5f, m_yaw, "fs000", true);
    }
    const OccupationGift& gift = GetOccupationGift();
    // An unknown occupation has weapon 0, and the place stays empty.
    if (!gift.weapon)
        return;
    kmMat4 moved, pitched, raised;
    // Read from right to left: the weapon is scaled, shifted by its grip so that it turns about
    // the right point, pitched, turned by the yaw and at last raised. Swapping the shift and the
    // turns would make it circle around instead of spinning in place. A pitch of -0.8 is -144
    // degrees.
    m_weapon.m_matWorld = *ga::math::MathMatrixTranslation(&raised, 0, gift.height, 0) *
                          Placed({1, 1, 1}, m_yaw * kDegrees, {}) *
                          *ga::math::MathMatrixRotationX(&pitched, gift.pitch * kPi) *
                          *ga::math::MathMatrixTranslation(&moved, 0, gift.grip, 0) *
                          Placed({gift.scale, gift.scale, gift.scale}, 0, {});
    ModelStage(rect, kWeaponCamera)
        .Draw(gift.weapon, m_weapon, "", kWeaponPart, kWeaponLevel, ModelStage::Groups::First);
}

void GiftPreview::drawWingAlone(const RECTF& rect)
{
    m_wing.m_matWorld = Placed({0.6f, 0.6f, 0.6f}, m_yaw * kDegrees, {});
    ModelStage(rect, kWingCamera).Draw(kWing, m_wing, "s000", 0, kWingLevel);
}

// Needs drawPlayer to have run on m_body in the same stage, or the wing would hang on an outdated
// pose. A body without the attach point is left without a wing.
void GiftPreview::drawWingOn(CPlayer& player, ModelStage& stage, bool turnsWithOccupation)
{
    constexpr int kBack = 4;
    ga::model::Model* body = FindModel(player.GetModelID());
    if (!body || !HasAttachPoint(*body, kBack))
        return;
    // For occupation 4 the wing is turned by half a turn about its own axis before it is attached,
    // if the caller wants that.
    const bool isTurned = turnsWithOccupation && player.GetOcupation() == kTurnedOccupation;
    m_wornWing.m_matWorld = m_body.m_matWorld * AttachPointMatrix(*body, kBack, m_body) *
                            Placed({1, 1, 1}, isTurned ? kPi : 0, {});
    stage.Draw(kWing, m_wornWing, "s000", 0, kWingLevel);
}

void GiftPreview::DrawWing(const RECTF& rect)
{
    if (!m_isWorn)
        return drawWingAlone(rect);
    ModelStage stage(rect, kWornWingCamera);
    drawPlayer(Me(), m_body, -0.5f, 0.5f, m_yaw, "fs000", true);
    drawWingOn(Me(), stage, true);
}

// The camera looks at a height of 0.7, the player is drawn without his weapon, and the wing gets
// no extra turn for occupation 4.
void GiftPreview::DrawWingInPortrait(const RECTF& rect)
{
    if (!m_isWorn)
        return drawWingAlone(rect);
    ModelStage stage(rect, kPortraitCamera);
    drawPlayer(Me(), m_body, 0, 0.6f, m_yaw, "s000", false);
    drawWingOn(Me(), stage, false);
}
