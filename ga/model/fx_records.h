// The effects of a model: colours, texture coordinates and materials that change with time, particles, and
// ribbons behind moving joints. Each reads its own record of the model file; effects.cpp brings them to life.
//
// Times are milliseconds. Colours of the records are 0xAARRGGBB; what is drawn has R, G, B, A in memory.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "ga/math/km.h"
#include "ga/resource/byte_reader.h"

namespace ga::model {

class AnimJoint;
class Model;
struct tagAnimInfo;
struct tagShadeMaterial;
struct tagTriangleGroup;

// All effects: `CreateFromBIN` is false when the data ends too early.

class FxColor {
public:
    struct tagKeyframe {
        uint32_t time;
        uint32_t color;
    };

    bool CreateFromBIN(resource::ByteReader& reader);
    // Sets the current colour; the keys repeat for ever.
    void Calculate(uint32_t time);

    const std::string& GetName() const { return name_; }
    // Whether it follows the instance's animation rather than the game clock.
    bool FollowsAnimation() const { return followsAnimation_; }
    uint32_t GetColor() const { return color_; }

private:
    std::string name_;
    bool followsAnimation_ = true;
    std::vector<tagKeyframe> keys_;
    uint32_t color_ = 0xFFFFFFFF;
};

class FxTexcoord {
public:
    struct tagKeyframe {
        uint32_t time;
        kmVec2 offset;
        kmVec2 scale;
    };

    bool CreateFromBIN(resource::ByteReader& reader);
    // Sets the current offset and scale; the keys repeat for ever.
    void Calculate(uint32_t time);

    const std::string& GetName() const { return name_; }
    // Whether it follows the instance's animation rather than the game clock.
    bool FollowsAnimation() const { return followsAnimation_; }
    // A texture coordinate becomes scale * coordinate + offset.
    kmVec2 GetOffset() const { return offset_; }
    kmVec2 GetScale() const { return scale_; }

private:
    std::string name_;
    bool interpolates_ = false;
    bool followsAnimation_ = true;
    std::vector<tagKeyframe> keys_;
    kmVec2 offset_{0, 0};
    kmVec2 scale_{1, 1};
};

class FxMaterialAnim {
public:
    bool CreateFromBIN(resource::ByteReader& reader);
    // Sets the current material: from the first to the last, each for the frame time, and again.
    void Calculate(uint32_t time);

    uint32_t GetMaterialIndex() const { return current_; }

private:
    uint32_t frameTime_ = 0;
    uint32_t first_ = 0;
    uint32_t last_ = 0;
    uint32_t current_ = 0;
};

// Kept from the file; nothing is drawn for it.
struct FxLink {
    bool CreateFromBIN(resource::ByteReader& reader);

    std::string name;
    std::array<uint32_t, 12> values{};
};

class FxParticle {
public:
    static constexpr unsigned kMaxParticles = 1024;

    // As in the file. A "range" is how much is added at most, by chance.
    struct tagParameter {
        uint32_t shape = 0;  // 0 a rectangle on the emitter's XZ plane, else a cone from its origin
        uint32_t materialIndex = 0;
        uint32_t fromJoint = 1;  // else from the vertices of a mesh, and particles follow their vertex
        uint32_t meshIndex = 0;
        uint32_t jointIndex = 0;
        uint32_t emitStart = 0;  // of animation time, as the end
        uint32_t emitEnd = 100;
        float speed = 0.1f;
        float speedRange = 0;
        float acceleration = 0;  // along the direction of emission
        float accelerationRange = 0;
        float gravity = 0;  // an acceleration on y
        float gravityRange = 0;
        float accelerationX = 0;
        float accelerationXRange = 0;
        float accelerationZ = 0;
        float accelerationZRange = 0;
        uint32_t life = 300;
        uint32_t lifeRange = 0;
        uint32_t timeOffset = 0;  // added to the age for the motion only
        float width = 0.25f;
        float widthRange = 0;
        float height = 0.25f;
        float heightRange = 0;
        float rate = 5;          // particles a second
        float halfWidth = 0.1f;  // of the rectangle, on x
        float halfDepth = 0.1f;  // on z
        float coneAngle = 60;    // degrees from the y axis
        float coneAngleRange = 30;
        int32_t spinDirection = 0;  // 0 picks -1 or 1 by chance
        float spinSpeed = 0;        // degrees a millisecond
        float spinSpeedRange = 0;
        std::array<uint32_t, 3> colors{0xFFFF0000, 0xFFFF0000,
                                       0xFFFF0000};  // at birth, in the middle, at death
        float colorMiddle = 0.5f;                    // a fraction of the life
        std::array<float, 3> sizes{1, 1, 1};
        uint32_t textureColumns = 1;
        uint32_t textureRows = 1;
        uint32_t frameCycle = 400;
        uint32_t streak = 0;  // without effect
    };
    static_assert(sizeof(tagParameter) == 172);

    // Tells the particles of instances apart, and those of the vertices that they were born at.
    struct tagOwner {
        uint32_t instance = 0;
        uint16_t mesh = 0;
        uint16_t vertex = 0;
    };

    struct tagParticle {
        tagOwner owner;
        uint32_t world;
        uint32_t birthTime;
        uint32_t life;
        uint32_t frameCycleStart;
        uint32_t frame;
        uint32_t billboard;
        uint32_t color;
        int32_t spinDirection;
        float spinSpeed;
        float spinAngle;
        float size;
        float scale;
        float width;
        float height;
        kmVec3 offset;
        kmVec3 position;
        kmVec3 birthPosition;
        kmVec3 birthVelocity;
        kmVec3 acceleration;
        kmMat4 rotation;
    };

    // A point of an instance that emits.
    struct tagSource {
        tagOwner owner;
        uint32_t billboard;  // BILLBOARD
        float scale;
        kmMat4 placement;    // of the emitter
        kmMat4 directions;   // turns where particles fly
        kmMat4 orientation;  // each particle keeps its rotation
        // From a mesh: where the vertex is, and its normal.
        kmVec3 offset{0, 0, 0};
        const kmVec3* direction = nullptr;
    };

    // Also makes room for as many particles as can live at once.
    bool CreateFromBIN(resource::ByteReader& reader);

    // Emits what the frame's time brings, unless the frame was very long. `remainder` is the part of a
    // particle that the instance is still owed.
    void SpawnParticle(float& remainder, const tagSource& source);
    // Moves an instance's particles along with the vertices of the mesh that they come from.
    void UpdateOffset(uint32_t instance, uint32_t mesh, std::span<const kmVec3> vertices);
    // Moves, removes and draws particles of the current world. True when something is to draw.
    bool Update(const kmMat4* billboardZ, const kmMat4* billboardY, tagShadeMaterial* material);

    const std::string& GetName() const { return name_; }
    const tagParameter& GetParameter() const { return parameter_; }
    uint32_t GetMaterialIndex() const { return parameter_.materialIndex; }
    uint32_t GetJointIndex() const { return parameter_.jointIndex; }
    // Particles alive in all worlds, and how many can be.
    uint32_t GetParticleNum() const { return live_; }
    uint32_t GetMaxParticleNum() const { return static_cast<uint32_t>(particles_.size()); }

private:
    tagParticle NewParticle(const tagSource& source) const;
    // Sets where it starts and how it flies.
    void Launch(tagParticle& particle, const tagSource& source) const;
    // False when its life is over.
    bool Move(tagParticle& particle) const;
    void DrawQuad(const tagParticle& particle, const kmMat4* facing, tagTriangleGroup& group,
                  unsigned quad) const;

    std::string name_;
    tagParameter parameter_;
    std::vector<tagParticle> particles_;  // the live ones first
    uint32_t live_ = 0;
};

// The ribbon trails of one drawn instance.
class FxRibbonContainer {
public:
    static constexpr int kMaxTrails = 8;

    struct tagRibbonSegment {
        kmVec3 top;
        kmVec3 bottom;
        uint32_t birthTime;
        uint32_t life;
        uint32_t world;
    };

    // Drops what has outlived its life.
    void Update();
    void Clear();

    // The trail of a ribbon, oldest segment first; null for ribbons that have none.
    std::vector<tagRibbonSegment>* GetRibbonSegmentArray(int ribbon);

private:
    std::array<std::vector<tagRibbonSegment>, kMaxTrails> trails_;
};

class FxRibbon {
public:
    bool CreateFromBIN(resource::ByteReader& reader);

    uint32_t GetMaterialIndex() const { return materialIndex_; }
    uint32_t GetJointIndex() const { return jointIndex_; }
    // Whether it leaves a trail behind; else it is swept anew each frame from where the animation has been.
    bool IsTrail() const { return trail_; }

    // Adds a segment to the trail of ribbon number `index` where the joint is now.
    void SpawnRibbon(int index, FxRibbonContainer* trails, const kmMat4* joint) const;
    // Draws a trail.
    void ParticleCalculate(int index, FxRibbonContainer* trails, tagShadeMaterial* material) const;
    // Draws a swept ribbon.
    void Calculate(const tagAnimInfo* info, const AnimJoint* joint, tagShadeMaterial* material) const;

private:
    std::string name_;
    uint32_t materialIndex_ = 0;
    uint32_t jointIndex_ = 0;
    uint32_t life_ = 0;
    float top_ = 0;  // y of the edges in the joint's space
    float bottom_ = 0;
    std::array<uint32_t, 3> colors_{};  // at birth, in the middle, at the end of a segment's life
    uint32_t sampleInterval_ = 0;
    bool trail_ = false;
};

}  // namespace ga::model
