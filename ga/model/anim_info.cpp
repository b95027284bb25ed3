/*
 * Copies the state of one drawn model and moves its animation clock on.
 */
#include "ga/model/anim_info.h"

#include "ga/model/fx_records.h"

namespace ga::model {

tagAnimInfo::tagAnimInfo() : m_pRibbons(std::make_unique<FxRibbonContainer>()) {}

tagAnimInfo::~tagAnimInfo() = default;

// Delegating first creates the ribbon container, which the assignment leaves alone.
tagAnimInfo::tagAnimInfo(const tagAnimInfo& other) : tagAnimInfo()
{
    *this = other;
}

// The target keeps its own view matrix, ribbons and m_nReserved; a new field has to be added here
// by hand.
tagAnimInfo& tagAnimInfo::operator=(const tagAnimInfo& other)
{
    m_fFactor = other.m_fFactor;
    m_matWorld = other.m_matWorld;
    m_matBillboardY = other.m_matBillboardY;
    m_matBillboardZ = other.m_matBillboardZ;
    m_nAnimIndex = other.m_nAnimIndex;
    m_nAnimTime = other.m_nAnimTime;
    m_nPlayCount = other.m_nPlayCount;
    m_nAnimDuration = other.m_nAnimDuration;
    m_nPrevAnimIndex = other.m_nPrevAnimIndex;
    m_nPrevAnimTime = other.m_nPrevAnimTime;
    m_nPrevAnimDuration = other.m_nPrevAnimDuration;
    m_bBlending = other.m_bBlending;
    m_nBlendElapsed = other.m_nBlendElapsed;
    m_nBlendDuration = other.m_nBlendDuration;
    m_fColorScale = other.m_fColorScale;
    m_fEmitRemain = other.m_fEmitRemain;
    return *this;
}

// With duration 1000, time 990 and a step of 20, AfterEnd shows 1010 and starts anew on the next
// call, while AtEnd goes to 0 at once. The overshoot is dropped.
void AdvanceAnimation(tagAnimInfo& info, uint32_t elapsed, AnimRestart restart)
{
    const bool atEnd = restart == AnimRestart::AtEnd;
    const bool wasOver =
        atEnd ? info.m_nAnimTime >= info.m_nAnimDuration : info.m_nAnimTime > info.m_nAnimDuration;
    if (!wasOver)
        info.m_nAnimTime += elapsed;
    if (wasOver || (atEnd && info.m_nAnimTime >= info.m_nAnimDuration)) {
        info.m_nAnimTime = 0;
        ++info.m_nPlayCount;
    }
}

}  // namespace ga::model
