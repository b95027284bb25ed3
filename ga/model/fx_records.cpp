/*
 * Fills the effects from their records in the model file. The order of the reads is the layout of
 * the record, so moving one would shift all that follow. Each CreateFromBIN reads to its end and
 * then reports reader.ok() once; FxParticle also asks it before sizing its buffer from the
 * parameters.
 */
#include "ga/model/fx_records.h"

#include <algorithm>

namespace ga::model {

namespace {

template <class Key>
void ReadKeys(resource::ByteReader& reader, std::vector<Key>& keys)
{
    const uint32_t count = reader.u32();
    // Checked before the resize, so that a damaged count can't ask for a huge allocation.
    if (!reader.holds(count, sizeof(Key)))
        return;
    keys.resize(count);
    reader.fill(std::span(keys));
}

// How many particles can be alive at once, with some to spare.
size_t CapacityFor(const FxParticle::tagParameter& parameter)
{
    // Adding as double keeps life plus range from wrapping. Life 300 at rate 5 gives 1.5, cut to
    // 1, so room for 4; the clamp stops at 256, so 1024.
    const double alive = (static_cast<double>(parameter.life) + parameter.lifeRange) * 0.001 * parameter.rate;
    // Written as a negation so that NaN is caught too.
    if (!(alive > -1))
        return 4;
    return 4 * static_cast<size_t>(std::clamp(alive, 0.0, FxParticle::kMaxParticles / 4.0));
}

}  // namespace

bool FxColor::CreateFromBIN(resource::ByteReader& reader)
{
    name_ = reader.text32();
    followsAnimation_ = reader.u32() != 0;
    ReadKeys(reader, keys_);
    return reader.ok();
}

bool FxTexcoord::CreateFromBIN(resource::ByteReader& reader)
{
    name_ = reader.text32();
    interpolates_ = reader.u32() != 0;
    followsAnimation_ = reader.u32() != 0;
    ReadKeys(reader, keys_);
    return reader.ok();
}

bool FxMaterialAnim::CreateFromBIN(resource::ByteReader& reader)
{
    frameTime_ = reader.u32();
    first_ = reader.u32();
    last_ = reader.u32();
    return reader.ok();
}

bool FxLink::CreateFromBIN(resource::ByteReader& reader)
{
    name = reader.text32();
    values = reader.value<std::array<uint32_t, 12>>();
    return reader.ok();
}

bool FxParticle::CreateFromBIN(resource::ByteReader& reader)
{
    name_ = reader.text32();
    parameter_ = reader.value<tagParameter>();
    if (reader.ok())
        particles_.resize(CapacityFor(parameter_));
    return reader.ok();
}

bool FxRibbon::CreateFromBIN(resource::ByteReader& reader)
{
    name_ = reader.text32();
    materialIndex_ = reader.u32();
    jointIndex_ = reader.u32();
    life_ = reader.u32();
    top_ = reader.f32();
    bottom_ = reader.f32();
    colors_ = reader.value<std::array<uint32_t, 3>>();
    sampleInterval_ = reader.u32();
    trail_ = reader.u32() != 0;
    return reader.ok();
}

}  // namespace ga::model
