// An item in a scene: it drops, lies under its label, and is picked up.
#include <cmath>

#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

using ga::math::str2int32;
using ga::time::GetCurTime;

namespace {

// Played at each bounce and once more when the item is picked up.
constexpr const char* kDropSound = "sounds/ui/u7.wav";
constexpr uint32_t kSettleTime = 1000;  // ms in which it can't be picked up
// Compared strictly: at a distance of exactly 1.5 the item isn't offered yet.
constexpr float kReach = 1.5f;
constexpr int kHandsFullText = 80029;
constexpr int kPotionBuff = 2019;

// Units a second, of one that flies to the player.
constexpr float kFlySpeed = 8;
constexpr float kMaxClimb = 2;

// The step isn't limited by the distance, only given its sign: towards(-3, 0.1) gives -0.1. Zero
// is tested apart, because copysign would return a full step for it too.
float towards(float distance, float step)
{
    return distance == 0 ? 0 : std::copysign(step, distance);
}

// Qualities 0 to 4 have their own colour. A higher one takes the entry of 0, so a number from
// outside can't read past the table.
unsigned labelColour(unsigned quality)
{
    constexpr unsigned kByQuality[] = {0xFFFFFFFF, 0xFF038CF2, 0xFFA020F0, 0xFFFF6100, 0xFFFF0000};
    return kByQuality[quality < std::size(kByQuality) ? quality : 0];
}

// "" for items that have no grade.
std::string_view gradeOf(const CGoods& goods)
{
    // Grade 1 reads text 30204 and grade 5 text 30208. The range is tested before the ID is built,
    // so grade 0 never asks for 30203.
    const unsigned grade = goods.getEGP(EGP_QUALITY);
    const bool isGraded = IsEquipment(goods.GetGoodsType()) && grade >= 1 && grade <= 5;
    return isGraded ? ga::language::GetStringByID(30203 + static_cast<int>(grade)) : "";
}

}  // namespace

void CGoods::SetPropery(float x, float y, const char* origname, int count)
{
    std::string kind = origname ? origname : "";  // it may be its own
    ResetProperty();
    m_origname = std::move(kind);
    setEGP(EGP_CURRENTACCOUNT, count);
    setEGP(EGP_PINZHI, str2int32(cell("pinzhi")));
    layDown(x, y, str2int32(cell("dropbox")));
}

// Unlike SetPropery it keeps the item's properties and count. Only the place, the object ID and
// the lying state are new, and the model comes from a property instead of the table.
void CGoods::Drop(float x, float y)
{
    layDown(x, y, getEGP(EGP_DROPBOXID));
}

void CGoods::layDown(float x, float y, unsigned model)
{
    SetID(AutoGetObjectID());
    SetName(GetShowName());
    SetPosXYZ(x, y, 0);
    SetModelID(model);
    ShowGroup(0, str2int32(cell("dropgrouplevel")));
    ShowHpBar(false);
    EnableCanBeAttack(false);
    // Forgets an earlier stay in a scene. If picked stayed set, Display would delete the item
    // instead of offering it.
    m_lying = {};
    bounce();
}

// Plays the fall once and then the resting animation without end. UpdateAddTime restarts the age
// that Display reads, so a refused item bounces and can't be offered again for another
// kSettleTime.
void CGoods::bounce()
{
    PlayActionImmediately("b000", 1, true);
    PlayAction("s000", kForEver);
    UpdateAddTime();
    PlaySoundEffect(kDropSound);
}

void CGoods::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    CShape::AI(camera, frustum);
    const CPlayer* player = GetMainPlayer();
    // A picked item stops where it is and fades there, even if it was flying.
    if (!m_lying.flying || m_lying.picked || !player)
        return;
    const float dx = player->GetPosX() - GetPosX();
    // Aims one unit above the player's own position.
    const float dy = player->GetPosY() + 1 - GetPosY();
    // Scaled by the slope, so that both axes would arrive together: dx 4 and dy 1 give 0.25 * 8 =
    // 2 units a second. With dy 3 it would be 6 and is cut to 2. A dx of 0 can't be divided by and
    // takes the limit.
    const float climb = dx == 0 ? kMaxClimb : std::min(std::abs(dy / dx) * kFlySpeed, kMaxClimb);
    const float seconds = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    SetPosXY(GetPosX() + towards(dx, kFlySpeed * seconds), GetPosY() + towards(dy, climb * seconds));
}

// Draws the item and also drives its picking up and its end. An item that is invisible or outside
// the frustum returns early, so it is neither offered nor deleted until it is seen again.
void CGoods::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    if (!CheckVisible())
        return;
    SetDir(0);
    ga::model::Model* model = FindModel(GetModelID());
    const ga::math::BoundingBox* box = model ? model->GetBoundingBoxMax() : nullptr;
    if (box && frustum && !frustum->TestBoundingBoxIntersected(&GetWorldMatrix(), box))
        return;
    CShape::Display(camera, frustum);
    if (model)
        buildModel(*model, GetModelColor());

    // Counted from the last bounce, or from the picking up once picked is set, since both call
    // UpdateAddTime.
    const uint32_t age = GetCurTime() - GetAddTime();
    CPlayer* player = GetMainPlayer();
    if (m_lying.picked) {
        if (age > m_lying.fadeTime)
            Delete();
    } else if (age > kSettleTime && player && Distance(*player) < kReach) {
        offerTo(*player);
    }
}

void CGoods::offerTo(CPlayer& player)
{
    // With a limit of 3 the third item is still taken and the fourth is refused.
    if (player.GetPickUPGoodsNumber() >= player.GetVarInt("p_pickupnumber")) {
        bounce();
        GetWorldUi().OnRefused(kHandsFullText);
        return;
    }
    // From here on Display takes the fading branch, so the request below goes out once and not
    // every frame.
    m_lying.picked = true;
    m_lying.fadeTime = GetAnimTimeLength("d000");
    PlayActionImmediately("d000", 1, true);
    // Without this the age would still count from the drop, and the item could vanish before its
    // last animation has played.
    UpdateAddTime();
    if (m_origname == "hongping" || m_origname == "lanping")
        player.AddBuffer(kPotionBuff, 1000, 22);
    player.ReQuest2PickUpGoods(*this);
    GetWorldUi().OnGain(static_cast<int>(getEGP(EGP_CURRENTACCOUNT)), GetGoodsPickupImageID(),
                        GetGoodsPickupIconID());
    PlaySoundEffect(kDropSound);
}

void CGoods::Display2DContent()
{
    constexpr float kMargin = 5;
    ga::ui::TypeFont* font = overlay::Font();
    if (!font)
        return;
    const Render2D flat;
    // The label hangs 0.2 above the top of the shape, measured in the world before the projection,
    // so the gap on the screen changes with the view.
    const POINTF anchor =
        GetGameView().Coordinate3DTo2D({GetPosX(), GetPosY() + GetShapeBigRect().Height() + 0.2f, GetPosZ()});

    const bool isMoney = m_origname == "money";
    const unsigned colour = isMoney ? overlay::kGold : labelColour(getEGP(EGP_PINZHI));
    const std::string_view grade = isMoney ? "" : gradeOf(*this);
    const float nameWidth = font->GetWidthFromString(GetName());
    const float room = ga::ui::TypeFont::kLineGap + kMargin;
    // Name and grade are two texts centred as one. With widths 60 and 20 the name begins 40 left
    // of the anchor and the grade 20 right of it.
    const POINTF pen{anchor.x - (nameWidth + font->GetWidthFromString(grade)) / 2, anchor.y + room / 2};
    overlay::DrawText(*font, pen, GetName(), colour);
    overlay::DrawText(*font, {pen.x + nameWidth, pen.y}, grade, colour);
    overlay::DrawPickUpHint({anchor.x, anchor.y + font->GetFontSize() + room}, GetOrigName());
}
