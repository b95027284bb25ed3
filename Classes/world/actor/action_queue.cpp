/*
 * Plays a queue of named actions, of which the front one runs and is removed when its loops are
 * done. append() and replace() only prepare the queue and the animation state; advance() looks the
 * front action up in the model and moves it on by the given step. The blend runs by the clock
 * instead, from the moment of replace().
 */
#include "Classes/world/actor/action_queue.h"

#include "ga/model/model.h"
#include "ga/time/time.h"

void ActionQueue::append(std::string_view name, int times)
{
    m_queue.push_back({std::string(name), times});
}

void ActionQueue::replace(std::string_view name, int times, uint32_t blendMs)
{
    m_queue.clear();
    append(name, times);
    // The old pose is saved before its time is cleared below, or the blend would start from the
    // wrong place.
    m_anim.m_nPrevAnimIndex = m_anim.m_nAnimIndex;
    m_anim.m_nPrevAnimTime = m_anim.m_nAnimTime;
    m_anim.m_nPrevAnimDuration = m_anim.m_nAnimDuration;
    // advance() restarts only on a change of name, so playing the same action again needs this.
    m_anim.m_nAnimTime = 0;
    m_anim.m_nPlayCount = 0;
    m_anim.m_bBlending = blendMs != 0;
    m_anim.m_nBlendElapsed = 0;
    m_anim.m_nBlendDuration = blendMs;
    m_blendStart = ga::time::GetCurTime();
}

void ActionQueue::reset()
{
    m_current = "s000";
    m_anim.m_nAnimIndex = 0;
    replace("s000", kForEver);
}

bool ActionQueue::startsWith(std::string_view name, int times) const
{
    return !isEmpty() && m_queue.front().nLoopTimes == times && m_queue.front().strActionName == name;
}

void ActionQueue::advance(const ga::model::Model& model, uint32_t step)
{
    m_anim.m_nBlendElapsed = ga::time::GetCurTime() - m_blendStart;
    if (m_anim.m_nBlendElapsed > m_anim.m_nBlendDuration)
        m_anim.m_bBlending = false;

    if (isEmpty()) {
        m_anim.m_nAnimTime = m_anim.m_nAnimDuration;
        return;
    }
    const tagActionInfo& action = m_queue.front();
    if (action.strActionName != m_current) {
        m_current = action.strActionName;
        m_anim.m_nAnimTime = 0;
        m_anim.m_nPlayCount = 0;
    }
    const auto* description = model.FindAnimDesc(m_current);
    if (!description)
        return;
    m_anim.m_nAnimIndex = description->animIndex;
    m_anim.m_nAnimDuration = description->duration;

    const uint32_t loops = m_anim.m_nPlayCount;
    ga::model::AdvanceAnimation(m_anim, step);
    const bool hasLooped = m_anim.m_nPlayCount != loops;
    // Looked at only when a loop has just ended, so 0 times still plays once. With 2 times the
    // action ends as the count goes from 1 to 2.
    if (hasLooped && action.nLoopTimes != kForEver && action.nLoopTimes <= int64_t{m_anim.m_nPlayCount}) {
        // `action` refers to this element and is invalid from here on.
        m_queue.erase(m_queue.begin());
        m_anim.m_nAnimTime = m_anim.m_nAnimDuration;
    }
}
