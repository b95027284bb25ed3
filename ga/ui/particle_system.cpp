/*
 * Loads particle effects from property lists, moves their particles step by step and draws them as
 * textured quads. Loading copies the numbers of a PropertyList into settings_ and position_ and
 * derives the emission rate. After that update works in a fixed order: emit adds particles,
 * removeDead drops the expired, move advances the rest, and postStep turns them into the quads
 * that draw sends. visitNumbers names the numeric keys for both loading and SaveToFile, so one
 * added there is read and written alike.
 */
#include "ga/ui/particle_system.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string_view>

#include "ga/console/console.h"
#include "ga/graphics/quad_merge.h"
#include "ga/graphics/texture.h"
#include "ga/resource/resource.h"
#include "platform/files.h"

namespace ga::ui {

namespace {

constexpr unsigned kLogLevel = 12;
// Longer steps are dropped whole rather than shortened, so after a pause the effect goes on where
// it stood. The comparison is made in double, where 0.1f is slightly more than 0.1 and is dropped
// too.
constexpr double kLongestStep = 0.1;  // seconds

// Calls `visit` for every number of a particle file, in the order in which they are written: key, value, and
// how it is written where that isn't usual.
template <class Settings, class Position, class Visit>
void visitNumbers(Settings& s, Position& position, Visit visit)
{
    const auto visitColor = [&visit](const char* const(&keys)[4], auto& color) {
        visit(keys[0], color.a);
        visit(keys[1], color.b);
        visit(keys[2], color.g);
        visit(keys[3], color.r);
    };
    visit("angle", s.angle, "%.4f");
    visit("angleVariance", s.angleVar, "%.4f");
    visit("blendFuncDestination", s.blendDestination);
    visit("blendFuncSource", s.blendSource);
    // The extra arguments are the printf format and the element's name; reading ignores both. The
    // format must suit the type of the field, whatever the element is called.
    visit("duration", s.duration, "%.4f", "integer");
    visit("emitterType", s.emitterMode);
    visitColor({"finishColorAlpha", "finishColorBlue", "finishColorGreen", "finishColorRed"}, s.endColor);
    visitColor({"finishColorVarianceAlpha", "finishColorVarianceBlue", "finishColorVarianceGreen",
                "finishColorVarianceRed"},
               s.endColorVar);
    visit("finishParticleSize", s.endSize);
    visit("finishParticleSizeVariance", s.endSizeVar);
    visit("gravityx", s.flight.gravity.x);
    visit("gravityy", s.flight.gravity.y);
    visit("maxParticles", s.maxParticles, "%d", "real");
    // The radius runs from max to min: maxRadius is where a particle starts and minRadius where it
    // ends.
    visit("maxRadius", s.circle.startRadius);
    visit("maxRadiusVariance", s.circle.startRadiusVar);
    visit("minRadius", s.circle.endRadius);
    visit("particleLifespan", s.life);
    visit("particleLifespanVariance", s.lifeVar);
    visit("radialAccelVariance", s.flight.radialAccelVar);
    visit("radialAcceleration", s.flight.radialAccel);
    visit("rotatePerSecond", s.circle.rotatePerSecond);
    visit("rotatePerSecondVariance", s.circle.rotatePerSecondVar);
    visit("rotationEnd", s.endSpin);
    visit("rotationEndVariance", s.endSpinVar);
    visit("rotationStart", s.startSpin);
    visit("rotationStartVariance", s.startSpinVar);
    visit("sourcePositionVariancex", s.posVar.x);
    visit("sourcePositionVariancey", s.posVar.y);
    visit("sourcePositionx", position.x);
    visit("sourcePositiony", position.y);
    visit("speed", s.flight.speed);
    visit("speedVariance", s.flight.speedVar);
    visitColor({"startColorAlpha", "startColorBlue", "startColorGreen", "startColorRed"}, s.startColor);
    visitColor({"startColorVarianceAlpha", "startColorVarianceBlue", "startColorVarianceGreen",
                "startColorVarianceRed"},
               s.startColorVar);
    visit("startParticleSize", s.startSize);
    visit("startParticleSizeVariance", s.startSizeVar);
    visit("tangentialAccelVariance", s.flight.tangentialAccelVar);
    visit("tangentialAcceleration", s.flight.tangentialAccel);
}

// A property list: elements "key", each followed by one with the value. The last of equal keys counts.
class PropertyList {
public:
    explicit PropertyList(const std::string& file)
    {
        if (!resource::OpenXMLDocument(file, &document_) || !document_.RootElement())
            return;
        const tinyxml2::XMLElement* dictionary = document_.RootElement()->FirstChildElement();
        if (!dictionary)
            return;
        // A root with a child element is enough, so an empty dictionary is valid and merely lacks
        // the keys. A last key with no element behind it is dropped.
        valid_ = true;
        const tinyxml2::XMLElement* key = dictionary->FirstChildElement("key");
        while (key) {
            const tinyxml2::XMLElement* value = key->NextSiblingElement();
            if (!value)
                return;
            values_[textOf(key)] = textOf(value);
            key = value->NextSiblingElement();
        }
    }

    bool isValid() const { return valid_; }
    // Null for a key that it lacks.
    const char* find(std::string_view key) const
    {
        const auto found = values_.find(key);
        return found == values_.end() ? nullptr : found->second;
    }
    // Leave the value as it is when the key is missing.
    void read(const char* key, float& value) const
    {
        if (const char* text = find(key))
            value = math::str2float(text);
    }
    void read(const char* key, int& value) const
    {
        if (const char* text = find(key))
            value = math::str2int32(text);
    }

private:
    static const char* textOf(const tinyxml2::XMLElement* element)
    {
        // GetText gives null for an empty element. The empty string keeps find's null for missing
        // keys alone.
        const char* text = element->GetText();
        return text ? text : "";
    }

    tinyxml2::XMLDocument document_;
    // Keys and values point into document_ and are good for as long as it lives.
    std::map<std::string_view, const char*> values_;
    bool valid_ = false;
};

ParticleSettings readSettings(const PropertyList& list, kmVec2& position)
{
    ParticleSettings settings;
    // The type of the field picks the overload of read, and a missing key leaves the default of
    // ParticleSettings in place.
    visitNumbers(settings, position,
                 [&list](const char* key, auto& value, auto...) { list.read(key, value); });
    int rotationIsDir = 0;
    list.read("rotationIsDir", rotationIsDir);
    settings.flight.rotationIsDir = rotationIsDir != 0;

    // Files may hold what belongs to the other mode.
    if (settings.emitterMode == 0)
        settings.circle = {};
    else
        settings.flight = {};
    return settings;
}

// Every call draws one random number, so the order of calls decides how an effect looks.
float vary(float value, float variance)
{
    // lrand48 gives 0 to 2^31 - 1, so the factor runs from -1 to 1. With value 10 and variance 4,
    // a draw of 0 gives 6 and one of 2^30 gives 10.
    return value + variance * (static_cast<float>(lrand48()) * 0x1p-31f * 2 - 1);
}

kmVec4 vary(const math::FourFloatColor& color, const math::FourFloatColor& variance)
{
    const auto channel = [](float value, float var) { return std::clamp(vary(value, var), 0.0f, 1.0f); };
    // Braces evaluate from left to right, so the random numbers go to red, green, blue and alpha
    // in that order; a call with parentheses would leave the order open.
    return kmVec4{channel(color.r, variance.r), channel(color.g, variance.g), channel(color.b, variance.b),
                  channel(color.a, variance.a)};
}

void fly(tagParticle& particle, kmVec2 gravity, float seconds)
{
    // The position is measured from startPosition, so outward points away from there. At (3, 4)
    // the distance is 5, outward (0.6, 0.8) and across (-0.8, 0.6). At the centre itself there is
    // no direction, and 0 avoids the division.
    const float distance = kmVec2Length(&particle.position);
    const kmVec2 outward = distance > 0 ? particle.position / distance : kmVec2(0, 0);
    const kmVec2 across = {-outward.y, outward.x};
    particle.direction +=
        (outward * particle.radialAccel + across * particle.tangentialAccel + gravity) * seconds;
    particle.position += particle.direction * seconds;
}

void circle(tagParticle& particle, float seconds)
{
    particle.angle += particle.angularSpeed * seconds;
    particle.radius += particle.radiusChange * seconds;
    // The position is made anew from angle and radius, so what addParticle put there is
    // overwritten. The minus puts angle 0 on the left: radius 10 gives (-10, 0).
    particle.position = kmVec2(std::cos(particle.angle), std::sin(particle.angle)) * -particle.radius;
}

// Red, green, blue and alpha in memory.
uint32_t pack(const kmVec4& color)
{
    const auto byte = [](float part) {
        // 0.0f stands first so that NaN, which fails the comparison, becomes 0. The fraction is
        // dropped: 0.5 gives 127.
        return static_cast<int>(std::min(std::max(0.0f, part * 255), 255.0f));
    };
    const int packed = byte(color.x) | byte(color.y) << 8 | byte(color.z) << 16;
    // Alpha is shifted as unsigned because 255 << 24 doesn't fit a signed int.
    return static_cast<uint32_t>(packed) | static_cast<uint32_t>(byte(color.w)) << 24;
}

graphics::tagRenderQuad makeQuad(const tagParticle& particle, kmVec2 offset, const RECTF& texture)
{
    const kmVec2 centre = particle.position + particle.startPosition + offset;
    // The upper right corner from the centre; the others are this one turned by quarters.
    float x = particle.size * 0.5f, y = x;
    if (particle.rotation != 0) {
        const float angle = kmDegreesToRadians(-particle.rotation);
        // x and y are equal here, so one half size serves both products. With size 10 and rotation
        // 90 the corner (5, 5) moves to (5, -5): a positive rotation turns clockwise with y
        // upward.
        const float c = std::cos(angle) * x, s = std::sin(angle) * x;
        x = c - s;
        y = c + s;
    }
    const uint32_t color = pack(particle.color);
    const graphics::tagRenderVertex upperRight = {centre.x + x, centre.y + y, texture.right, texture.top,
                                                  color};
    const graphics::tagRenderVertex upperLeft = {centre.x - y, centre.y + x, texture.left, texture.top,
                                                 color};
    const graphics::tagRenderVertex lowerLeft = {centre.x - x, centre.y - y, texture.left, texture.bottom,
                                                 color};
    const graphics::tagRenderVertex lowerRight = {centre.x + y, centre.y - x, texture.right, texture.bottom,
                                                  color};
    return {{upperLeft, lowerRight, upperRight, upperLeft, lowerLeft, lowerRight}};
}

template <class System>
std::unique_ptr<System> load(const char* file)
{
    auto system = std::make_unique<System>();
    return system->initWithFile(file) ? std::move(system) : nullptr;
}

}  // namespace

std::unique_ptr<ParticleSystem> ParticleSystem::create(const char* file)
{
    return load<ParticleSystem>(file);
}

ParticleSystem::~ParticleSystem()
{
    graphics::DeleteTexture(texture_);
}

bool ParticleSystem::initWithFile(const char* file)
{
    const PropertyList list(file);
    if (!list.isValid()) {
        console::OutputEx(kLogLevel, "%s is no particle file\n", file);
        return false;
    }
    if (!list.find("maxParticles")) {
        console::OutputEx(kLogLevel, "%s lacks maxParticles and shows nothing\n", file);
        return true;
    }
    settings_ = readSettings(list, position_);
    const int count = settings_.maxParticles;
    // Too many is merely logged, as setTotalParticles clamps the number; a negative count fails
    // the load.
    if (count < 0 || count > kMaxParticles)
        console::OutputEx(kLogLevel, "%s can't have %d particles\n", file, count);
    if (count < 0)
        return false;
    setTotalParticles(count);
    // Follows setTotalParticles because that clamps the count. 100 particles that live 2 seconds
    // give 50 a second, enough to replace those that expire.
    settings_.emissionRate = static_cast<float>(settings_.maxParticles) / settings_.life;
    // Replaces the counter that resetSystem took from the earlier rate. The extra 0.01 puts it
    // beyond the interval, 0.03 against 0.02 at 50 a second, so the first update emits at once.
    emitCounter_ = static_cast<float>(1 / static_cast<double>(settings_.emissionRate) + 0.01);

    const char* textureName = list.find("textureFileName");
    textureName_ = textureName ? textureName : "";
    setTexture(graphics::CreateTexture(textureName_.c_str()));
    if (texture_ != 0)
        return true;
    if (list.find("textureImageData"))
        console::OutputEx(kLogLevel, "%s 不支持base64纹理数据\n", file);
    else
        console::OutputEx(kLogLevel, "%s has no texture \"%s\"\n", file, textureName_.c_str());
    return true;
}

bool ParticleSystem::SaveToFile(const char* file) const
{
    tinyxml2::XMLPrinter printer;
    const auto write = [&printer](const char* element, const char* text) {
        printer.OpenElement(element);
        printer.PushText(text);
        printer.CloseElement();
    };
    const auto writeNumber = [&write](const char* key, auto value, const char* format = nullptr,
                                      const char* element = nullptr) {
        constexpr bool isFloat = std::is_same_v<decltype(value), float>;
        char text[64];
        std::snprintf(text, sizeof text, format ? format : isFloat ? "%.2f" : "%d", value);
        write("key", key);
        write(element ? element : isFloat ? "real" : "integer", text);
    };
    printer.OpenElement("plist");
    printer.PushAttribute("version", "1.0");
    printer.OpenElement("dict");
    visitNumbers(settings_, position_, writeNumber);
    write("key", "textureFileName");
    write("string", textureName_.c_str());
    printer.CloseElement();
    printer.CloseElement();
    return platform::files::write(file, std::string_view(printer.CStr()));
}

void ParticleSystem::setTotalParticles(int count)
{
    settings_.maxParticles = std::clamp(count, 0, kMaxParticles);
    // Room for the full count up front keeps emplace_back from moving the particles while the
    // effect runs.
    particles_.reserve(static_cast<size_t>(settings_.maxParticles));
    resetSystem();
}

void ParticleSystem::setTexture(unsigned texture)
{
    // The system takes over the texture it is given: the previous one is released here, the last
    // one in the destructor.
    graphics::DeleteTexture(texture_);
    texture_ = texture;
}

void ParticleSystem::resetSystem()
{
    particles_.clear();
    active_ = true;
    elapsed_ = 0;
    // One whole interval, so the next update with a positive step emits a particle right away.
    emitCounter_ = 1 / settings_.emissionRate;
}

void ParticleSystem::stopSystem()
{
    // Ends the emission alone; living particles go on until their time is up, as update still
    // removes and moves them.
    active_ = false;
    elapsed_ = settings_.duration;
    emitCounter_ = 0;
}

void ParticleSystem::update(float seconds)
{
    if (static_cast<double>(seconds) > kLongestStep)
        return;
    if (active_ && settings_.emissionRate != 0)
        emit(seconds);
    // Comes before move, so a particle born with no life left, whose changes addParticle divided
    // by 0, is gone before they are used.
    removeDead(seconds);
    move(seconds);
    postStep();
}

void ParticleSystem::emit(float seconds)
{
    const float interval = 1 / settings_.emissionRate;
    // A full system gathers no time, so room that becomes free doesn't release a burst of delayed
    // particles.
    if (!isFull())
        emitCounter_ += seconds;
    // With an interval of 0.02 and a counter of 0.05, two particles appear and 0.01 is kept for
    // the next update, so the rate doesn't depend on the length of the steps.
    for (; !isFull() && emitCounter_ > interval; emitCounter_ -= interval)
        addParticle();
    elapsed_ += seconds;
    // A duration of -1 emits until stopSystem is called from elsewhere.
    if (settings_.duration != -1 && elapsed_ > settings_.duration)
        stopSystem();
}

void ParticleSystem::addParticle()
{
    const ParticleSettings& s = settings_;
    tagParticle& p = particles_.emplace_back();
    // Drawn first because the changes per second below divide by it: a rotation from 10 to 70
    // degrees in 2 seconds gets 30.
    p.timeToLive = std::max(vary(s.life, s.lifeVar), 0.0f);
    p.position.x = vary(s.sourcePosition.x, s.posVar.x);
    p.position.y = vary(s.sourcePosition.y, s.posVar.y);
    // Free and relative particles remember where the system stood at their birth; others keep 0
    // and get its current place from getOffset. The comparison relies on the order of the
    // enumerators.
    p.startPosition = s.positionType <= kPositionRelative ? position_ : kmVec2(0, 0);

    p.color = vary(s.startColor, s.startColorVar);
    p.colorChange = (vary(s.endColor, s.endColorVar) - p.color) / p.timeToLive;
    p.size = std::max(vary(s.startSize, s.startSizeVar), 0.0f);
    if (s.endSize != ParticleSettings::kKeepStart)
        p.sizeChange = (std::max(vary(s.endSize, s.endSizeVar), 0.0f) - p.size) / p.timeToLive;
    p.rotation = vary(s.startSpin, s.startSpinVar);
    p.rotationChange = (vary(s.endSpin, s.endSpinVar) - p.rotation) / p.timeToLive;

    const float angle = kmDegreesToRadians(vary(s.angle, s.angleVar));
    if (s.emitterMode != 0) {
        const ParticleSettings::Circle& c = s.circle;
        p.angle = angle;
        p.radius = vary(c.startRadius, c.startRadiusVar);
        // Drawn even when kKeepStart leaves it unused, unlike the end size above. Moving it into
        // the condition would shift the random numbers that follow.
        const float endRadius = vary(c.endRadius, c.endRadiusVar);
        if (c.endRadius != ParticleSettings::kKeepStart)
            p.radiusChange = (endRadius - p.radius) / p.timeToLive;
        p.angularSpeed = kmDegreesToRadians(vary(c.rotatePerSecond, c.rotatePerSecondVar));
        return;
    }
    const ParticleSettings::Flight& f = s.flight;
    p.direction = kmVec2(std::cos(angle), std::sin(angle)) * vary(f.speed, f.speedVar);
    p.radialAccel = vary(f.radialAccel, f.radialAccelVar);
    p.tangentialAccel = vary(f.tangentialAccel, f.tangentialAccelVar);
    // Replaces the start rotation now that the direction is known. The minus matches makeQuad,
    // which turns clockwise for positive values: a direction of (0, 1) gives -90, and the
    // picture's right side points up.
    if (f.rotationIsDir)
        p.rotation = -std::atan2(p.direction.y, p.direction.x) * 57.29578f;
}

// The last one takes a dead one's place.
void ParticleSystem::removeDead(float seconds)
{
    for (size_t i = 0; i < particles_.size();) {
        tagParticle& particle = particles_[i];
        particle.timeToLive -= seconds;
        if (particle.timeToLive > 0) {
            ++i;
            continue;
        }
        // i stays where it is, because the particle moved here hasn't been checked yet. The order
        // of particles isn't kept.
        particle = particles_.back();
        particles_.pop_back();
    }
}

void ParticleSystem::move(float seconds)
{
    if (settings_.emitterMode == 0) {
        for (tagParticle& particle : particles_)
            fly(particle, settings_.flight.gravity, seconds);
    } else {
        for (tagParticle& particle : particles_)
            circle(particle, seconds);
    }
    for (tagParticle& particle : particles_) {
        // Colour may leave the range from 0 to 1 here; pack clamps it when the quad is made.
        particle.color += particle.colorChange * seconds;
        particle.size = std::max(particle.size + particle.sizeChange * seconds, 0.0f);
        particle.rotation += particle.rotationChange * seconds;
    }
}

kmVec2 ParticleSystem::getOffset() const
{
    // makeQuad adds this to the particle's position and startPosition. With a birth at 100 and the
    // system now at 130, those two sum to 100 for a free particle, -30 for a relative one and 130
    // otherwise.
    switch (settings_.positionType) {
        case kPositionFree:
            return {0, 0};
        case kPositionRelative:
            return -position_;
        default:
            return position_;
    }
}

std::unique_ptr<ParticleSystemQuad> ParticleSystemQuad::create(const char* file)
{
    return load<ParticleSystemQuad>(file);
}

void ParticleSystemQuad::setTexture(unsigned texture, const RECTF* part)
{
    ParticleSystem::setTexture(texture);
    // The whole texture, as left, right, top and bottom, unless a part of a known texture is
    // given. A part from 64 to 128 in a texture 256 wide gives 0.25 to 0.5.
    textureCoordinates_ = {0, 1, 0, 1};
    const platform::gl::Texture* found = graphics::GetTexture(texture);
    if (!found || !part)
        return;
    const auto width = static_cast<float>(found->width()), height = static_cast<float>(found->height());
    textureCoordinates_ = {part->left / width, part->right / width, part->top / height,
                           part->bottom / height};
}

// The quads are built here and not in draw, so a changed position or texture part shows after the
// next step that update carries out.
void ParticleSystemQuad::postStep()
{
    const kmVec2 offset = getOffset();
    const std::vector<tagParticle>& particles = getParticles();
    quads_.reserve(particles.capacity());  // once
    quads_.resize(particles.size());
    for (size_t i = 0; i < particles.size(); ++i)
        quads_[i] = makeQuad(particles[i], offset, textureCoordinates_);
}

void ParticleSystemQuad::draw() const
{
    const platform::gl::Texture* texture = graphics::GetTexture(getTexture());
    if (!texture)
        return;
    graphics::DrawQuads({.texture = texture->name(),
                         .sourceBlend = static_cast<GLenum>(settings().blendSource),
                         .destinationBlend = static_cast<GLenum>(settings().blendDestination)},
                        quads_.data(), static_cast<unsigned>(quads_.size()));
}

}  // namespace ga::ui
