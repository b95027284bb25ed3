// A spirit in the scene and in the windows of screens.
#include <numbers>

#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/spirit/spirit_figures.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/quad_merge.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "platform/gl/state.h"

using ga::model::Model;
using ga::model::tagAnimInfo;

namespace {

using Queue = std::vector<tagActionInfo>;

constexpr float kWorldScale = 0.5f;
constexpr float kWindowEffectScale = 0.7f;
constexpr float kWindowEffectTurn = -1.7076924f;
constexpr float kCopyEffectTurn = -1.2076924f;  // against the body

// The count goes back too, because advance compares it with the loops a queue entry asks for.
void restart(tagAnimInfo& anim)
{
    anim.m_nAnimTime = anim.m_nPlayCount = 0;
}

// Asking again for what is already in front changes nothing, so a caller may repeat the request
// every frame without freezing the figure at its start. With force the body restarts here, since
// advance restarts it only when the name changes.
void replace(Queue& queue, tagAnimInfo& body, std::string_view name, int count, bool force)
{
    if (!force && !queue.empty() && queue.front().strActionName == name && queue.front().nLoopTimes == count)
        return;
    restart(body);
    queue.clear();
    queue.push_back({std::string(name), count});
}

// Plays the front of the queue, or without one goes on with the figure's action. Whether a figure stays in
// its last pose is up to the world's queue, also in windows.
void advance(SpiritFigure& figure, const Model& model, Queue& queue, const Queue& worldQueue)
{
    tagAnimInfo& body = figure.body;
    if (!queue.empty() && queue.front().strActionName != figure.action) {
        restart(body);
        figure.action = queue.front().strActionName;
    }
    // An action the model doesn't have leaves the body and the queue as they are.
    const Model::tagAnimDesc* action = model.FindAnimDesc(figure.action);
    if (!action)
        return;
    const uint32_t playedBefore = body.m_nPlayCount;
    LoopAction(body, action, ga::time::GetTimeElapse());
    // An entry ends on the call in which its last loop completes. With nLoopTimes 2, the first
    // loop brings the count to 1 and the entry stays; the second removes it. One marked kForEver
    // stays until the queue is replaced.
    const bool isDone = body.m_nPlayCount != playedBefore && !queue.empty() &&
                        queue.front().nLoopTimes != kForEver &&
                        std::cmp_greater_equal(body.m_nPlayCount, queue.front().nLoopTimes);
    if (isDone)
        queue.erase(queue.begin());
    // Setting the time to the full duration shows the last pose.
    if (isDone || worldQueue.empty())
        body.m_nAnimTime = body.m_nAnimDuration;
}

// Puts the effect on the chest of a body that stands at `base`, and moves it on. Null when there is none.
Model* wearEffect(SpiritFigure& figure, Model& body, int effectId, const kmMat4& base)
{
    // The body must have been advanced first, as the chest's place depends on its current pose.
    // That place is relative to the body, and `base` then carries it to where the body stands.
    constexpr int kChest = ga::model::attach_point_chest;
    Model* effect = effectId > 0 && HasAttachPoint(body, kChest) ? FindModel(effectId) : nullptr;
    if (!effect)
        return nullptr;
    const kmMat4 chest = AttachPointMatrix(body, kChest, figure.body);
    ga::math::MathMatrixMultiply(&figure.effect.m_matWorld, &chest, &base);
    LoopAction(figure.effect, effect->FindAnimDesc("s000"), ga::time::GetTimeElapse());
    return effect;
}

// The address of `anim` goes along as a number that differs between figures, even where they share
// a model.
void build(Model& model, int group, uint32_t colour, tagAnimInfo& anim)
{
    FaceCamera(anim, &GetGameView().camera());
    model.ShowGroup(true, 0, group);
    model.Calculate(0, colour, &anim, reinterpret_cast<uintptr_t>(&anim));
}

// Windows need this: their matrices are set just for the duration of drawInWindow, so the model
// must be rendered before it returns.
void drawAtOnce(Model& model, int group, uint32_t colour, tagAnimInfo& anim)
{
    build(model, group, colour, anim);
    model.Render(&anim.m_matBillboardZ, &anim.m_matBillboardY);
}

}  // namespace

// Waits for all entries before it; behind one that plays for ever it doesn't get its turn.
void CSpirit::PlayAction(std::string_view name, int count)
{
    m_figures->worldQueue.push_back({std::string(name), count});
}

void CSpirit::PlayActionImmediately(std::string_view name, int count, bool force)
{
    replace(m_figures->worldQueue, m_figures->world.body, name, count, force);
}

void CSpirit::PlayAction_Windows(std::string_view name, int count)
{
    m_figures->windowQueue.push_back({std::string(name), count});
}

// The copy plays from this queue too, but only the window's body is restarted.
void CSpirit::PlayActionImmediately_Windows(std::string_view name, int count, bool force)
{
    replace(m_figures->windowQueue, m_figures->window.body, name, count, force);
}

void CSpirit::Render()
{
    Model* model = FindModel(GetModelID());
    if (!model)
        return;
    SpiritFigure& figure = m_figures->world;
    advance(figure, *model, m_figures->worldQueue, m_figures->worldQueue);

    // Only the sign of m_dir counts, and 0 faces the negative side. It is set back to a quarter
    // turn either way, and the width is mirrored to match.
    const float side = m_dir > 0 ? 1 : -1;
    m_dir = side * std::numbers::pi_v<float> / 2;
    const kmMat4& world = figure.body.m_matWorld =
        Placed({side * kWorldScale, kWorldScale, kWorldScale}, m_dir, m_pos);

    const ga::math::BoundingBox* box =
        ga::model::Manager::GetInstance()->GetModelMaxBoundingBox(GetModelID());
    // A model without a box counts as seen, so it is drawn rather than lost.
    const bool isSeen = !box || GetGameView().frustum().TestBoundingBoxIntersected(&world, box);
    if (isSeen)
        build(*model, GetModelGroup(), kPlainModel, figure.body);
    // Runs for an unseen spirit as well, so that the effect's time goes on and it doesn't lag when
    // it comes into view.
    Model* effect = wearEffect(figure, *model, m_base.effect, world);
    if (effect && isSeen)
        build(*effect, m_effectGroup, kPlainModel, figure.effect);
}

// The effect has a fixed turn here, whatever the body's angle; in the copy it turns along with the
// body.
void CSpirit::DisplayForWindows(RECTF rect, float x, float y, float z, float scale, float angle,
                                std::string_view action, bool black, bool withEffect)
{
    drawInWindow(m_figures->window, {rect, {x, y, z}, scale, angle, action, black},
                 withEffect ? std::optional(kWindowEffectTurn) : std::nullopt);
}

void CSpirit::DisplayForWindowsCopy(RECTF rect, float x, float y, float z, float scale, float angle,
                                    std::string_view action, bool black)
{
    drawInWindow(m_figures->copy, {rect, {x, y, z}, scale, angle, action, black}, angle + kCopyEffectTurn);
}

void CSpirit::drawInWindow(SpiritFigure& figure, const Window& window, std::optional<float> effectTurn)
{
    Model* model = FindModel(GetModelID());
    // An empty rectangle would also divide by zero in the projection below.
    if (!model || window.rect.Width() == 0 || window.rect.Height() == 0)
        return;
    // The requested action applies only while nothing is queued. Set directly, it doesn't restart
    // the body's time.
    if (m_figures->windowQueue.empty())
        figure.action = window.action;
    advance(figure, *model, m_figures->windowQueue, m_figures->worldQueue);

    constexpr kmVec3 kEye{0, 1, 4};
    constexpr kmVec3 kTarget{0, 1.8f, 0};
    constexpr kmVec3 kUp{0, 1, 0};
    kmMat4 projection;
    kmMat4 view;
    // The window is always 2 units wide, and its height follows the rectangle: 200 by 300 shows 3
    // units.
    ga::math::MathMatrixOrthoLH(&projection, 2, 2 * window.rect.Height() / window.rect.Width(), 1, 256);
    ga::math::MathMatrixLookAtLH(&view, &kEye, &kTarget, &kUp);
    // Quads gathered so far belong to the old matrices and must be drawn before these change.
    ga::graphics::FlushQuads();
    const ga::graphics::UseMatrices matrices(projection, view);
    platform::gl::setDepthTest(true);

    const kmVec3 scale = kmVec3{1, 1, 1} * window.scale;
    figure.body.m_matWorld = Placed(scale, window.angle, window.position);
    drawAtOnce(*model, GetModelGroup(), window.black ? kBlackModel : kPlainModel, figure.body);
    if (effectTurn && !window.black) {
        // The effect is smaller than the body: at a scale of 2 it is drawn at 1.4.
        const kmMat4 base = Placed(scale * kWindowEffectScale, *effectTurn, window.position);
        if (Model* effect = wearEffect(figure, *model, m_base.effect, base))
            drawAtOnce(*effect, m_effectGroup, kPlainModel, figure.effect);
    }
    platform::gl::setDepthTest(false);
}
