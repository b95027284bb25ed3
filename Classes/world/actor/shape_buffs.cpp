// An actor's buffs. One that is flagged for deletion has ended, though it is still a child.
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/objects/object_pool.h"
#include "ga/math/saturate.h"

namespace {

// Starts, renews and ends the buffs an actor holds as children, and combines the modifiers of
// those still running. Both ways of adding go through applyBuff, which renews the buff FindBuffer
// returns and makes a new one if there is none. Since lookups and totals skip buffs flagged for
// deletion, an ended buff stops counting at once and isn't revived by adding the same id again.
template <class Sum, class Value>
Sum sumOf(const CShape& shape, Value (CBuffer::*modifier)() const)
{
    Sum sum = 0;
    for (const CBuffer* buff : shape.Children<CBuffer>(kTypeBuffer)) {
        if (!buff->IsDelete())
            sum += (buff->*modifier)();
    }
    return sum;
}

template <class Value>
int amountOf(const CShape& shape, Value (CBuffer::*modifier)() const)
{
    // Added up in 64 bits and then clamped: two buffs of 2,000,000,000 give the largest int
    // instead of wrapping to a negative number.
    return ga::math::saturate<int>(sumOf<int64_t>(shape, modifier));
}

// Renews the shape's buff of that kind or starts a new one; `adjust` comes before either.
template <class Adjust>
CBuffer* applyBuff(CShape& shape, int buffId, ShapeRef caster, Adjust adjust)
{
    // Runs on renewal as well, so a renewed buff passes to its latest caster.
    const auto prepare = [&](CBuffer& buff) {
        buff.SetShiFangType(caster.type);
        buff.SetShiFangID(caster.id);
        adjust(buff);
    };
    if (CBuffer* running = shape.FindBuffer(buffId)) {
        running->UpdateBufferAddTime();
        // Comes before ReDoBuffer so that the buff runs again with the new caster and figures.
        prepare(*running);
        running->ReDoBuffer();
        return running;
    }
    std::unique_ptr<CBuffer> made = ReuseOrMake<CBuffer>(kTypeBuffer);
    made->InitByBufferID(buffId);
    // After InitByBufferID, so the caller's values are the last ones set before the start.
    prepare(*made);
    // The shape takes ownership here and `made` is empty afterwards; the returned pointer is the
    // one to use. The buff is started once it is a child.
    CBuffer* buff = shape.AddObject(std::move(made));
    buff->StartBuffer();
    return buff;
}

}  // namespace

CBuffer* CShape::AddBuffer(int buffId, uint32_t casterType, uint32_t casterId)
{
    return applyBuff(*this, buffId, {casterType, casterId}, [](CBuffer&) {});
}

CBuffer* CShape::AddBufferEx(int buffId, float hurtScale, int duration, uint32_t casterType,
                             uint32_t casterId, uint32_t interval, uint32_t value, uint32_t hurtOnce)
{
    return applyBuff(*this, buffId, {casterType, casterId}, [&](CBuffer& buff) {
        // Applied as given, even 0, while a 0 in the other figures leaves what the buff already
        // has.
        buff.SetHurtScale(hurtScale);
        if (duration != 0)
            buff.SetBufferLastTime(duration);
        if (interval != 0)
            buff.SetBufferElapse(interval);
        if (value != 0)
            buff.SetFixNum(value);
        if (hurtOnce != 0)
            buff.FixHurtOneTime(hurtOnce);
    });
}

CBuffer* CShape::FindBuffer(int buffId) const
{
    for (CBuffer* buff : Children<CBuffer>(kTypeBuffer)) {
        if (buff->GetBufferID() == buffId && !buff->IsDelete())
            return buff;
    }
    return nullptr;
}

void CShape::DelBuffer(int buffId)
{
    // A buff already flagged isn't found, so a second call doesn't run OnBufferDel on it again.
    if (CBuffer* buff = FindBuffer(buffId)) {
        buff->OnBufferDel();
        buff->Delete();
    }
}

void CShape::DeleteAllBuffer()
{
    // Flags children of every type, not just buffs. Buffs that still run are told first.
    for (CGameObject* child : Children()) {
        if (child->GetType() == kTypeBuffer && !child->IsDelete())
            static_cast<CBuffer*>(child)->OnBufferDel();
        child->Delete();
    }
}

bool CShape::IsBufferNeedCompareHardStraight(int buffId) const
{
    return CBuffer::IsNeedCompareHardStraight(buffId);
}

float CShape::GetSpeedAdd() const
{
    // Scales multiply, so two buffs of 0.5 leave a quarter of the speed, and no buffs leave it at
    // 1.
    float factor = 1;
    for (const CBuffer* buff : Children<CBuffer>(kTypeBuffer)) {
        if (!buff->IsDelete())
            factor *= buff->GetSpeedScale();
    }
    return factor;
}

int CShape::GetBufferHPAdd() const
{
    return amountOf(*this, &CBuffer::GetHPAdd);
}

int CShape::GetBufferMPAdd() const
{
    return amountOf(*this, &CBuffer::GetMPAdd);
}

int CShape::GetBufferAttackAddNum() const
{
    return amountOf(*this, &CBuffer::GetAttackAddNum);
}

int CShape::GetBufferDefenseAddNum() const
{
    return amountOf(*this, &CBuffer::GetDefenseAddNum);
}

int CShape::GetBufferPosionAttackAdd() const
{
    return amountOf(*this, &CBuffer::GetPoisonAttackAdd);
}

// Rates are added as floats without a clamp: 0.1 and 0.2 give about 0.3, and no buffs give 0.
float CShape::GetBufferAttackAdd() const
{
    return sumOf<float>(*this, &CBuffer::GetAttackAdd);
}

float CShape::GetBufferDefenseAdd() const
{
    return sumOf<float>(*this, &CBuffer::GetDefenseAdd);
}

float CShape::GetBufferBaojiAdd() const
{
    return sumOf<float>(*this, &CBuffer::GetBaojiAdd);
}

// A total of its own, not taken off GetBufferAttackAdd here.
float CShape::GetBufferAttackSub() const
{
    return sumOf<float>(*this, &CBuffer::GetAttackSub);
}

float CShape::GetBufferDefenseSub() const
{
    return sumOf<float>(*this, &CBuffer::GetDefenseSub);
}

float CShape::GetBufferAddReboundRate() const
{
    return sumOf<float>(*this, &CBuffer::GetRebountRate);
}
