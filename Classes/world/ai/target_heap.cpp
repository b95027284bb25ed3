/*
 * Finds the nearest shape by comparing each pushed one with the best so far, separately for the
 * preferred ones.
 */
#include "Classes/world/ai/target_heap.h"

#include <cmath>

#include "Classes/world/actor/shape.h"

bool CompareShapes(const CShape* center, const CShape* a, const CShape* b)
{
    const auto distanceTo = [&](const CShape* shape) {
        const float dx = shape->GetPosX() - center->GetPosX();
        const float dy = shape->GetPosY() - center->GetPosY();
        return std::sqrt(dx * dx + dy * dy);
    };
    return center && a && b && distanceTo(a) < distanceTo(b);
}

void AIHeap::Push(CShape* shape)
{
    // Counting comes first, so every push counts and the first is taken uncompared: against a null
    // m_nearest CompareShapes gives false.
    if (m_center && (m_size++ == 0 || CompareShapes(m_center, shape, m_nearest)))
        m_nearest = shape;
}

void AIHeap::PushFA(CShape* shape)
{
    if (m_center && (!m_preferred || CompareShapes(m_center, shape, m_preferred)))
        m_preferred = shape;
}
