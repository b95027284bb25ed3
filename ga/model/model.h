// A 3D model: meshes, skeleton, materials and effects as its file has them, and which of its parts are shown.
// All that draw the same model share one of these, so set the shown groups each time before building a frame:
//
//     Model* model = manager.GetModel(id);  // anew each frame: unused models are purged
//     model->ShowGroup(true, 0, 0);
//     AdvanceAnimation(info, ga::time::GetTimeElapse());
//     model->Calculate(0, 0xFFFFFFFF, &info, owner);
//
// The files: one for the model; beside it one for each mesh, named like the model file plus ".", the mesh's
// name and ".mesh", and likewise one ".anim" for each animation.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "ga/math/bounds.h"
#include "ga/math/km.h"
#include "ga/model/anim_info.h"
#include "ga/model/frame_pool.h"
#include "ga/model/fx_records.h"
#include "ga/model/joint.h"
#include "ga/model/mesh.h"

namespace ga::model {

// Opaque and transparent (cut out by alpha) materials are drawn first, the others over them.
enum BLENDMODE : uint32_t {
    BLEND_OPAQUE,
    BLEND_TRANSPARENT,
    BLEND_ALPHA_BLEND,
    BLEND_ADDITIVE_COLOR,
    BLEND_ADDITIVE_ALPHA,
    BLEND_MODULATESRC_DEST,
    BLEND_MODULATEDEST_SRC,
    BLEND_COLORADD,
    BLEND_NUMS,
};

enum BILLBOARD : uint32_t {
    BILLBOARD_NONE,
    BILLBOARD_Y,  // turns to the camera about the vertical axis
    BILLBOARD_Z,  // faces the camera
};

struct tagShadeTexture {
    std::string name;
    std::string file;
    unsigned texture = 0;             // 0 until it is needed
    bool isMissed = false;            // it was needed and couldn't be had
    std::vector<uint32_t> materials;  // those that draw with it
};

struct tagShadeMaterial {
    std::string name;
    std::string texture;
    uint32_t blendMode = BLEND_OPAQUE;
    uint32_t billboard = BILLBOARD_NONE;
    bool twoSided = false;
    float colorScale = 1;
    TriangleGroupList groups;  // what it draws in this frame

    unsigned GetCurrentVertexNum() const;
    // Whether so many vertices are too many for one piece.
    static bool CheckGroupIsMaxVertex(int vertices) { return vertices > 65535; }
};

// Null outside the list.
template <class List>
auto At(List& list, size_t index) -> decltype(list.data())
{
    return index < list.size() ? &list[index] : nullptr;
}

// Makes the texture if it has none yet: from the current language's folder, else from the common one.
void SafeCreateModelTexture(tagShadeTexture* texture);

class Model {
public:
    // Indices are -1 for none.
    struct tagGeoElement {
        std::string mesh;
        std::string material;
        int16_t colorEffect;
        int16_t texcoordEffect;
        int16_t particleEffect;
        int16_t materialAnim;
        int meshIndex;
        int materialIndex;
    };
    struct tagGeoLevel {
        std::string name;
        std::vector<tagGeoElement> elements;
    };
    struct tagGeoSubSet {
        std::string name;
        std::vector<tagGeoLevel> levels;
    };
    // A part that can be switched: subsets are versions of it, such as costumes, levels their states.
    struct tagGeoGroup {
        std::string name;
        std::vector<tagGeoSubSet> subsets;
    };

    struct tagAnimDesc {
        std::string name;
        uint32_t id;
        int16_t animIndex;  // among the animations of each joint
        int16_t duration;   // ms
    };

    struct tagAttachPoint {
        int16_t jointIndex = -1;  // may name no joint: the model has no such point
    };

    static constexpr unsigned kMaxGroups = 32;

    explicit Model(unsigned id = 0) : m_nModelID(id) {}
    ~Model();
    Model(const Model&) = delete;
    Model& operator=(const Model&) = delete;

    // Loads the file, the meshes of its first subsets and all animations. False when the file is missing or
    // damaged; a missing mesh or animation only shows in the picture.
    bool Create(const char* path);

    // All groups, or one. A subset or level that doesn't exist hides the group.
    void ShowGroup(bool shown, unsigned subset, unsigned level);
    void ShowGroup(bool shown, unsigned group, unsigned subset, unsigned level, unsigned unused);
    void LoadCurGroupMesh();
    void LoadCurGroupTexture();

    // Null, or -1, when there is none.
    Mesh* GetMesh(unsigned index);
    Mesh* GetMesh(std::string_view name);
    int GetMeshIndexByName(std::string_view name) const;
    int GetMaterialIndexByName(std::string_view name) const;
    unsigned GetAnimJointCount() const { return static_cast<unsigned>(joints_.size()); }
    AnimJoint* GetAnimJoint(unsigned index);
    AnimJoint* GetAnimJoint(std::string_view name);
    int FindAnimJoint(std::string_view name) const;

    const tagAnimDesc* FindAnimDesc(std::string_view name) const;
    const tagAnimDesc* FindAnimDescByID(unsigned id) const;
    // In the order of their names.
    const tagAnimDesc* GetAnimDesc(int index) const;
    int GetAnimDescCount() const { return static_cast<int>(descriptions_.size()); }
    // Replaces those of the same name or id.
    void AddAnimDesc(const tagAnimDesc& description);
    // Read the key frames of an animation if that was not tried yet.
    void CreateAnimFromBIN(int16_t animIndex);
    void CreateAnimFromBIN(std::string_view name);

    const tagAttachPoint* GetAttachPoint(ATTACHPOINT point) const;
    // Where the point is in model space at the instance's current time; leaves the matrix as it was when the
    // model has no such point.
    void CalculateAttachPoint(ATTACHPOINT point, const tagAnimInfo* info, kmMat4& out);

    // The smaller and the larger box around the model; null unless it has both.
    const math::BoundingBox* GetBoundingBoxMin() const;
    const math::BoundingBox* GetBoundingBoxMax() const;
    // Triangles of what is shown and read.
    unsigned GetFaceNum();
    // For debugging: the particles and the materials of what is shown.
    std::string GetModelMtlInfo();
    // In bytes.
    unsigned GetMemoryCost() const;
    bool HitTest(tagAnimInfo*, const kmVec3*, const kmVec3*, kmVec3*) { return true; }

    // Builds the frame of one instance: its triangles wait at their materials to be drawn. `color`, with R,
    // G, B, A in memory, goes to vertices without colours; `owner` tells the particles of instances apart.
    void Calculate(unsigned level, unsigned color, tagAnimInfo* info, uint64_t owner);
    void CalculateRibbon(tagAnimInfo* info);
    // Advances all particles; once a frame. The matrices turn things to the camera: fully, and about the
    // vertical axis.
    void Update(const kmMat4* billboardZ, const kmMat4* billboardY);
    // Draw what was built in this frame.
    void BatchRenderNormalPass();
    void BatchRenderBlendPass();
    // Updates and draws at once.
    void Render(const kmMat4* billboardZ, const kmMat4* billboardY);
    // Draws an instance's outline at once.
    void RenderOutLine(tagAnimInfo* info, unsigned color, float width);

    uint32_t m_nModelID;
    uint32_t m_nLastUseTime = 0;
    LOADSTATE m_byLoadState = LOADSTATE_NONE;
    // There is something to draw in this frame.
    bool m_bDrawThisFrame = false;
    // Textures end at their edges instead of repeating.
    bool m_bClampTexture = false;

private:
    friend class CJointAnim;
    struct GroupState {
        bool shown = false;
        unsigned subset = 0;
        unsigned level = 0;
    };

    bool CreateFromBIN();
    bool ReadSections(resource::ByteReader& reader);
    void ReadAnimDescs(resource::ByteReader& reader);
    void ReadBoundingBoxes(resource::ByteReader& reader);
    // Finds what textures and elements refer to by name.
    void ResolveNames();

    // Calls `use` with each element that is shown.
    template <class Use>
    void ForEachShownElement(Use use)
    {
        for (unsigned i = 0; i < groups_.size(); ++i) {
            const auto [shown, subset, level] = shown_[i];
            const tagGeoGroup& group = groups_[i];
            if (!shown || subset >= group.subsets.size() || level >= group.subsets[subset].levels.size())
                continue;
            for (const tagGeoElement& element : group.subsets[subset].levels[level].elements)
                use(element);
        }
    }
    // Reads the element's mesh if that was not tried yet; null when it can't be had.
    Mesh* GetReadyMesh(const tagGeoElement& element);
    tagShadeMaterial* GetMaterial(unsigned index);

    // Poses the joints for an instance. `pose_` then has their matrices in model space, `placed_` those that
    // take a mesh's vertices into the world. Without key frames it is the bind pose.
    void PoseJoints(const tagAnimInfo& info, bool blend);
    bool SampleJoints(const tagAnimInfo& info, bool blend);

    // What the elements share while the frame of an instance is built.
    struct Instance;
    void AdvanceEffects(uint32_t animTime);
    tagShadeMaterial* GetCurrentMaterial(const tagGeoElement& element);
    void BuildElement(const tagGeoElement& element, const Instance& instance);
    // Fills the position buffer. False when the mesh is too large for it.
    bool PlaceVertices(const Mesh& mesh, const tagShadeMaterial& material, const Instance& instance);
    // Room for what the mesh draws, the indices already in it; null when there is none.
    tagTriangleGroup* TakeTriangles(const Mesh& mesh, const tagShadeMaterial& material,
                                    const Instance& instance);
    // Of the placed vertices. False when there is no room.
    bool AddTriangles(const tagGeoElement& element, const Mesh& mesh, tagShadeMaterial& material,
                      const Instance& instance);
    void EmitParticles(FxParticle& emitter, const tagGeoElement& element, const Mesh* mesh,
                       const Instance& instance);
    void DrawMaterials(BLENDMODE first, BLENDMODE last);

    std::string path_;
    std::vector<tagShadeTexture> textures_;
    std::vector<tagShadeMaterial> materials_;
    std::vector<Mesh> meshes_;
    std::vector<AnimJoint> joints_;
    std::vector<kmMat4> pose_;                             // one a joint
    std::vector<kmMat4> placed_ = std::vector<kmMat4>(1);  // one a joint; last for vertices without a joint

    std::vector<FxColor> colorEffects_;
    std::vector<FxTexcoord> texcoordEffects_;
    std::vector<FxParticle> particleEffects_;  // at most kMaxParticleEmitters
    std::vector<FxLink> links_;
    std::vector<FxRibbon> ribbons_;
    std::vector<FxMaterialAnim> materialAnims_;

    std::vector<tagGeoGroup> groups_;  // at most kMaxGroups
    std::array<GroupState, kMaxGroups> shown_;
    std::vector<tagAnimDesc> descriptions_;  // sorted by name
    std::map<int16_t, CJointAnim> animations_;
    std::vector<math::BoundingBox> boxes_;
    std::array<tagAttachPoint, attach_point_nums> attachPoints_;
};

}  // namespace ga::model
