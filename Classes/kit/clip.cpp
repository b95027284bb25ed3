/*
 * Keeps the clips that hold as a chain: g_clip is the innermost, and each knows the one around it.
 * Building a clip suspends the outer one and destroying it resumes that, so clips must end in the
 * reverse order of their making.
 */
#include "Classes/kit/clip.h"

#include "Classes/kit/rects.h"
#include "ga/graphics/quad.h"
#include "ga/model/model_to_ui.h"
#include "platform/gl/matrix_stack.h"

namespace gl = platform::gl;

namespace {

const Clip* g_clip = nullptr;

}  // namespace

// Seen still reads the outer clip here, as g_clip changes only in begin. Thus the area is cut to
// the outer one, and shifts add up.
Clip::Clip(const RECTF& area, POINTF shift, int world)
    : m_outer(g_clip), m_area(Seen(area)), m_world(world), m_shift(shift)
{
    if (m_outer) {
        m_shift = {shift.x + m_outer->m_shift.x, shift.y + m_outer->m_shift.y};
        ga::graphics::EndClipRectRender();
    }
    begin();
}

Clip::~Clip()
{
    ga::graphics::EndClipRectRender();
    g_clip = nullptr;
    if (m_outer)
        m_outer->begin();
}

void Clip::begin() const
{
    g_clip = this;
    ga::graphics::BeginClipRectRender(&m_area, m_world);
    // Equal edges would make the projection divide by 0.
    const RECTF view = IsEmpty(m_area) ? Grow(m_area, 1) : m_area;
    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::loadMatrix(gl::orthographic(view.left, view.right, view.top, view.bottom, -1024, 1024));
    gl::selectMatrix(gl::MatrixMode::ModelView);
}

RECTF Clip::Seen(const RECTF& rect)
{
    return g_clip ? Overlap(rect, g_clip->m_area) : rect;
}

RECTF Clip::AtRest(const RECTF& rect)
{
    return g_clip ? Moved(rect, -g_clip->m_shift.x, -g_clip->m_shift.y) : rect;
}

void Clip::Render(ga::model::RenderModelToUI& model, const RECTF& rect)
{
    if (!g_clip)
        return model.Render(&rect);
    // Within a clip the place counts from the area's corner: left 130 in an area from 100 becomes
    // 30.
    const RECTF place = Moved(rect, -g_clip->m_area.left, -g_clip->m_area.top);
    model.Render(&place, &g_clip->m_area);
}
