/*
 * Reads a model, its action, offset and scale from one table row, and draws it on a stage in a
 * window. Read has to come before Draw, which skips a model id of 0.
 */
#include "Classes/screens/wings/table_model.h"

#include <numbers>

#include "Classes/data/config_db.h"
#include "Classes/world/model_drawing.h"

namespace {

constexpr kmVec3 kMiddle = {0, 1, 0};  // where the camera looks

}  // namespace

void TableModel::Read(const zConfigTable* table, int row)
{
    // The former values stay then; in a fresh object that is model 0.
    if (!table)
        return;
    m_model = table->cellToUInt32(row, "MODELID");
    m_subset = table->cellToUInt32(row, "GROUPID");
    m_level = table->cellToUInt32(row, "GROUPLEVEL");
    m_action = table->cell(row, "ACTION");
    m_place = {table->cellToFloat(row, "XOFFSET"), table->cellToFloat(row, "YOFFSET"), 0};
    m_scale = table->cellToFloat(row, "SCALE");
}

void TableModel::Draw(const RECTF& window, const Look& look)
{
    if (m_model == 0)
        return;
    // Placed anew at each drawing, since the look may change between two of them. A turn of pi is
    // half a circle.
    m_pose.m_matWorld = Placed({m_scale, m_scale, m_scale}, look.isTurned ? std::numbers::pi_v<float> : 0,
                               {m_place.x, m_place.y, m_place.z});
    ModelStage(window, {.world = look.world})
        .Draw(m_model, m_pose, m_action.c_str(), m_subset, m_level, ModelStage::Groups::First, look.isBlack);
}

void DrawStandingModel(unsigned model, ga::model::tagAnimInfo& pose, const RECTF& window, float scale,
                       int world)
{
    // Overwrites the placing in the caller's pose; the pose must be kept by the caller between
    // drawings.
    pose.m_matWorld = Placed({scale, scale, scale}, 0, kMiddle);
    ModelStage(window, {.world = world}).Draw(model, pose, "s000");
}
