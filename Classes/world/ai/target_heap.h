// Picks the automatic fighter's enemy among candidates: the nearest, and a preferred one before all others.
#pragma once

#include <cstdint>

class CShape;

// Whether `a` is nearer to the centre than `b`. False when one is null.
bool CompareShapes(const CShape* center, const CShape* a, const CShape* b);

// Only the top is ever asked for, so only the best of each kind is kept. Of equals it is the first.
class AIHeap {
public:
    // Without a centre nothing is taken.
    explicit AIHeap(const CShape* center) : m_center(center) {}

    void Push(CShape* shape);
    // A preferred one.
    void PushFA(CShape* shape);
    CShape* Top() const { return m_preferred ? m_preferred : m_nearest; }
    // Without the preferred ones.
    uint32_t Size() const { return m_size; }

private:
    const CShape* m_center;
    CShape* m_nearest = nullptr;
    CShape* m_preferred = nullptr;
    uint32_t m_size = 0;
};
