// Particle effects in screen space: sparkles, glows and bursts, described by particle files.
//
//     particles->setPosition({x, y});
//     particles->update(seconds);
//     particles->draw();
//
// Screens keep an Effect (ga/ui/effect.h), which does this for them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ga/graphics/quad.h"
#include "ga/math/km.h"
#include "ga/math/util.h"

namespace ga::ui {

// What becomes of flying particles while their emitter moves.
enum E_PositionType {
    kPositionFree,      // they stay on their way
    kPositionRelative,  // they move against it
    kPositionGrouped    // they move with it
};

// How an emitter and its particles behave. A value with a "Var" beside it differs by up to that much, up or
// down, from particle to particle. Seconds, pixels and degrees; colours from 0 to 1.
struct ParticleSettings {
    static constexpr float kKeepStart = -1;  // as an end size or radius: the one at the start

    int maxParticles = 0;
    float emissionRate = 0;  // particles a second
    float duration = 0;      // of the emission; -1: for ever
    float life = 0, lifeVar = 0;
    E_PositionType positionType = kPositionFree;
    // Where particles are born, from the emitter's position.
    kmVec2 sourcePosition = {0, 0}, posVar = {0, 0};
    float angle = 0, angleVar = 0;  // of the way that they take
    float startSize = 0, startSizeVar = 0, endSize = 0, endSizeVar = 0;
    float startSpin = 0, startSpinVar = 0, endSpin = 0, endSpinVar = 0;  // clockwise
    math::FourFloatColor startColor, startColorVar, endColor, endColorVar;
    // GL blend factors.
    int blendSource = 770, blendDestination = 771;

    // Particles fly, unless the mode is another than 0: then they circle.
    int emitterMode = 0;
    struct Flight {
        kmVec2 gravity = {0, 0};
        float speed = 0, speedVar = 0;
        float radialAccel = 0, radialAccelVar = 0;  // away from where the emitter was
        float tangentialAccel = 0, tangentialAccelVar = 0;
        bool rotationIsDir = false;  // they are turned to the way that they take
    } flight;
    struct Circle {
        float startRadius = 0, startRadiusVar = 0, endRadius = 0, endRadiusVar = 0;
        float rotatePerSecond = 0, rotatePerSecondVar = 0;
    } circle;
};

struct tagParticle {
    kmVec2 position;            // from the start position
    kmVec2 startPosition;       // where the emitter was; 0 when it takes its particles along
    kmVec4 color, colorChange;  // red, green, blue, alpha; changes are per second
    float size, sizeChange;
    float rotation, rotationChange;
    float timeToLive;
    // In flight.
    kmVec2 direction;
    float radialAccel, tangentialAccel;
    // On a circle, in radians.
    float angle, angularSpeed;
    float radius, radiusChange;
};

// The emitter and its particles, not drawn.
class ParticleSystem {
public:
    static constexpr int kMaxParticles = 16384;

    // Null when the file can't be used.
    static std::unique_ptr<ParticleSystem> create(const char* file);
    ParticleSystem() = default;
    virtual ~ParticleSystem();
    ParticleSystem(const ParticleSystem&) = delete;
    ParticleSystem& operator=(const ParticleSystem&) = delete;

    // False, with a line in the log, when the file can't be used.
    bool initWithFile(const char* file);
    // The same kind of file; it lacks `rotationIsDir`.
    bool SaveToFile(const char* file) const;

    // Emits from the beginning, without the particles that live.
    void resetSystem();
    // Emits no more; particles live on.
    void stopSystem();
    // Whether it emits.
    bool isActive() const { return active_; }
    // Steps of 0.1 s and more, as after a pause, are left out.
    void update(float seconds);

    kmVec2 getPosition() const { return position_; }
    void setPosition(kmVec2 position) { position_ = position; }
    // Of new particles, seconds.
    float getLife() const { return settings_.life; }
    void setLife(float seconds) { settings_.life = seconds; }
    ParticleSettings& settings() { return settings_; }
    const ParticleSettings& settings() const { return settings_; }
    // Starts anew with room for this many.
    void setTotalParticles(int count);

    const std::vector<tagParticle>& getParticles() const { return particles_; }
    unsigned getTexture() const { return texture_; }

protected:
    // Takes over one use of it.
    void setTexture(unsigned texture);
    // After each update.
    virtual void postStep() {}
    // From where a particle is, by its own account, to where it is on the screen.
    kmVec2 getOffset() const;

private:
    bool isFull() const { return static_cast<int>(particles_.size()) >= settings_.maxParticles; }
    void emit(float seconds);
    void addParticle();
    void removeDead(float seconds);
    void move(float seconds);

    ParticleSettings settings_;
    std::vector<tagParticle> particles_;  // its room is made once
    kmVec2 position_ = {0, 0};
    bool active_ = true;
    float elapsed_ = 0;      // seconds since the start
    float emitCounter_ = 0;  // seconds of emission that are owed
    unsigned texture_ = 0;
    std::string textureName_;
};

// The one that is drawn, all particles in one GL call.
class ParticleSystemQuad final : public ParticleSystem {
public:
    static std::unique_ptr<ParticleSystemQuad> create(const char* file);

    // What the last update made, at once: end a batch of icons first. Nothing without a texture.
    void draw() const;
    // Shows another texture, or a part of it in its pixels. Takes over one use of it.
    void setTexture(unsigned texture, const RECTF* part = nullptr);

private:
    void postStep() override;

    std::vector<graphics::tagRenderQuad> quads_;
    RECTF textureCoordinates_ = {0, 1, 0, 1};
};

}  // namespace ga::ui
