/*
 * Looks up the parts of a loaded model, keeps which groups are shown, poses the joints and counts
 * what the model holds. Lookups by name give an index, and the -1 for none becomes null when it
 * reaches At. The state set by ShowGroup steers whatever goes through ForEachShownElement: reading
 * meshes, making textures, counting faces and listing materials. For posing, SampleJoints fills
 * pose_, then PoseJoints adds the world matrix and fills placed_; both must already have the size
 * that loading gives them.
 */
#include "ga/model/model.h"

#include <algorithm>
#include <set>

#include "ga/graphics/texture.h"
#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/math/float4.h"
#include "ga/math/transform.h"
#include "ga/resource/resource.h"

namespace ga::model {

namespace {

// In the order of BLENDMODE, since the value itself is the index here.
constexpr const char* kBlendModeNames[BLEND_NUMS] = {"OPAQUE",           "Transparent",    "ALPHA_BLEND",
                                                     "ADDITIVE_COLOR",   "ADDITIVE_ALPHA", "MODULATESRC_DEST",
                                                     "MODULATEDEST_SRC", "COLORADD"};

// -1 when nothing of that name is in the list.
template <class List, class Name>
int FindByName(const List& list, std::string_view wanted, Name name)
{
    // Searches from the start, so the first of several equal names wins.
    const auto found = std::ranges::find(list, wanted, name);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

}  // namespace

unsigned tagShadeMaterial::GetCurrentVertexNum() const
{
    unsigned vertices = 0;
    for (const tagTriangleGroup* group = groups.GetFirst(); group; group = group->next)
        vertices += group->vertexCount;
    return vertices;
}

void SafeCreateModelTexture(tagShadeTexture* texture)
{
    // Keeps a handle that is still owned from being overwritten. If creation gives 0, the next
    // call tries again.
    if (texture->texture)
        return;
    const std::string language = language::GetCurLanguageName();
    std::string path = "worldmodel/texture/" + language + "/" + texture->file;
    // For language xx and file a/b.dds, worldmodel/texture/xx/a/b.dds is used if it exists, else
    // texture/a/b.dds. The language commonfiles goes straight to the second.
    if (language == "commonfiles" || !resource::IsExistFile(path))
        path = "texture/" + texture->file;
    texture->texture = graphics::CreateTexture(path.c_str(), true);
}

Model::~Model()
{
    // The model owns these handles; a copy would delete them a second time, which is why Model
    // can't be copied.
    for (tagShadeTexture& texture : textures_)
        graphics::DeleteTexture(texture.texture);
}

void Model::ShowGroup(bool shown, unsigned subset, unsigned level)
{
    // Sets all kMaxGroups entries, also those beyond the model's groups. Subset and level are not
    // checked here but in ForEachShownElement.
    shown_.fill({shown, subset, level});
}

void Model::ShowGroup(bool shown, unsigned group, unsigned subset, unsigned level, unsigned)
{
    // Checked against the 32 entries of the array, not against groups_: an entry without a group
    // is stored but not visited.
    if (group < shown_.size())
        shown_[group] = {shown, subset, level};
}

void Model::LoadCurGroupMesh()
{
    // Called for its effect on the mesh, so the result is dropped. Only meshes not tried before
    // are read.
    ForEachShownElement([this](const tagGeoElement& element) { GetReadyMesh(element); });
}

void Model::LoadCurGroupTexture()
{
    ForEachShownElement([this](const tagGeoElement& element) {
        const tagShadeMaterial* material = GetMaterial(element.materialIndex);
        if (!material)
            return;
        const int index = FindByName(textures_, material->texture, &tagShadeTexture::name);
        if (index >= 0)
            SafeCreateModelTexture(&textures_[index]);
    });
}

Mesh* Model::GetMesh(unsigned index)
{
    return At(meshes_, index);
}

Mesh* Model::GetMesh(std::string_view name)
{
    // For an unknown name, -1 becomes 4294967295 as an unsigned index, which is outside the list
    // and gives null.
    return GetMesh(GetMeshIndexByName(name));
}

int Model::GetMeshIndexByName(std::string_view name) const
{
    return FindByName(meshes_, name, &Mesh::GetName);
}

int Model::GetMaterialIndexByName(std::string_view name) const
{
    return FindByName(materials_, name, &tagShadeMaterial::name);
}

tagShadeMaterial* Model::GetMaterial(unsigned index)
{
    return At(materials_, index);
}

AnimJoint* Model::GetAnimJoint(unsigned index)
{
    return At(joints_, index);
}

AnimJoint* Model::GetAnimJoint(std::string_view name)
{
    return GetAnimJoint(FindAnimJoint(name));
}

int Model::FindAnimJoint(std::string_view name) const
{
    return FindByName(joints_, name, &AnimJoint::GetName);
}

const Model::tagAnimDesc* Model::FindAnimDesc(std::string_view name) const
{
    return GetAnimDesc(FindByName(descriptions_, name, &tagAnimDesc::name));
}

const Model::tagAnimDesc* Model::FindAnimDescByID(unsigned id) const
{
    // The list is sorted by name, not by id, so it is searched from the start. The pointer leads
    // into the list and must not be kept across AddAnimDesc.
    const auto found = std::ranges::find(descriptions_, id, &tagAnimDesc::id);
    return found == descriptions_.end() ? nullptr : &*found;
}

const Model::tagAnimDesc* Model::GetAnimDesc(int index) const
{
    return At(descriptions_, index);
}

void Model::AddAnimDesc(const tagAnimDesc& description)
{
    // Can remove two entries: adding walk with id 7 drops both a walk with id 3 and a run with id
    // 7.
    std::erase_if(descriptions_, [&description](const tagAnimDesc& other) {
        return other.name == description.name || other.id == description.id;
    });
    // The binary search relies on the list being sorted, and inserting at its result keeps it so.
    const auto place = std::ranges::upper_bound(descriptions_, description.name, {}, &tagAnimDesc::name);
    descriptions_.insert(place, description);
}

void Model::CreateAnimFromBIN(int16_t animIndex)
{
    // An index without an entry is ignored, and an animation that has left LOADSTATE_NONE is not
    // read again.
    const auto found = animations_.find(animIndex);
    if (found != animations_.end() && found->second.GetLoadState() == LOADSTATE_NONE)
        found->second.CreateAnimFromBIN();
}

void Model::CreateAnimFromBIN(std::string_view name)
{
    if (const tagAnimDesc* description = FindAnimDesc(name))
        CreateAnimFromBIN(description->animIndex);
}

const Model::tagAttachPoint* Model::GetAttachPoint(ATTACHPOINT point) const
{
    return At(attachPoints_, point);
}

void Model::CalculateAttachPoint(ATTACHPOINT point, const tagAnimInfo* info, kmMat4& out)
{
    const tagAttachPoint* place = GetAttachPoint(point);
    // A jointIndex outside the skeleton, such as -1, gives null here and leaves `out` untouched.
    // Otherwise `info` is read, so it must not be null.
    if (AnimJoint* joint = place ? GetAnimJoint(place->jointIndex) : nullptr)
        joint->Calculate(info->m_nAnimIndex, info->m_nAnimTime, &out);
}

bool Model::SampleJoints(const tagAnimInfo& info, bool blend)
{
    if (!blend)
        return AnimJoint::CalculateAll(joints_, info.m_nAnimIndex, info.m_nAnimTime, pose_);
    // The part of the blend that has passed: 50 of 200 gives 0.25. Without a duration it is 1,
    // which avoids a division by zero.
    const float weight = info.m_nBlendDuration ? static_cast<float>(info.m_nBlendElapsed) /
                                                     static_cast<float>(info.m_nBlendDuration)
                                               : 1.0f;
    for (size_t i = 0; i < joints_.size(); ++i) {
        // Stopping at the first joint that fails leaves pose_ partly filled; PoseJoints then
        // overwrites it.
        if (!joints_[i].CalculateBlending(info.m_nPrevAnimIndex, info.m_nPrevAnimTime, info.m_nAnimIndex,
                                          info.m_nAnimTime, weight, &pose_[i]))
            return false;
    }
    return true;
}

void Model::PoseJoints(const tagAnimInfo& info, bool blend)
{
    // Replaces the whole of pose_, including joints already sampled, so that sampled and bind
    // matrices don't mix in one pose.
    if (!SampleJoints(info, blend))
        std::ranges::transform(joints_, pose_.begin(), &AnimJoint::GetBindMatrix);
    const kmMat4 world = info.m_matWorld;  // its own, so that it is read once for all joints
    for (size_t i = 0; i < joints_.size(); ++i)
        math::SimpleMultiply(placed_[i], pose_[i], world);
    // A vertex without a joint has the number of joints as its index: with 20 joints it picks
    // entry 20, this one. It is in model space already, so the world matrix alone places it.
    placed_.back() = info.m_matWorld;
}

const math::BoundingBox* Model::GetBoundingBoxMin() const
{
    // The boxes count only as a pair: with a single one, both getters give null.
    return boxes_.size() < 2 ? nullptr : &boxes_[0];
}

const math::BoundingBox* Model::GetBoundingBoxMax() const
{
    return boxes_.size() < 2 ? nullptr : &boxes_[1];
}

unsigned Model::GetFaceNum()
{
    unsigned faces = 0;
    ForEachShownElement([&](const tagGeoElement& element) {
        const Mesh* mesh = GetMesh(element.meshIndex);
        // Doesn't start reading a mesh, so the number can grow as meshes are loaded. A mesh used
        // by two shown elements counts twice.
        if (mesh && mesh->GetLoadState() == LOADSTATE_LOADED)
            faces += mesh->GetFaceNum();
    });
    return faces;
}

std::string Model::GetModelMtlInfo()
{
    using language::formatText;
    std::string text = formatText("ModelID:[%d]\n", m_nModelID);
    for (size_t i = 0; i < particleEffects_.size(); ++i)
        text += formatText("P[%d]:totalCount[%d] MaxCount[%d]\n", i, particleEffects_[i].GetParticleNum(),
                           particleEffects_[i].GetMaxParticleNum());

    // Elements may share a material; the set lists it once, in ascending order. It can also hold
    // -1, which GetMaterial turns into null below.
    std::set<int> shown;
    ForEachShownElement([&](const tagGeoElement& element) { shown.insert(element.materialIndex); });
    for (const int index : shown) {
        const tagShadeMaterial* material = GetMaterial(index);
        if (!material)
            continue;
        const char* turns = material->billboard == BILLBOARD_Y   ? "y"
                            : material->billboard == BILLBOARD_Z ? "z"
                                                                 : "No";
        // The blend mode is taken from the file unchecked, so it is compared before it serves as
        // an index.
        const char* mode = material->blendMode < BLEND_NUMS ? kBlendModeNames[material->blendMode] : "";
        text += formatText("[%d] | 2x:%d | 2s:%d | bT:%s | BM:%s\n", index, material->colorScale > 1 ? 1 : 0,
                           material->twoSided ? 1 : 0, turns, mode);
    }
    return text;
}

unsigned Model::GetMemoryCost() const
{
    // Fixed amounts for each entry, not measured sizes: 2 textures and 3 materials give 4 + 48 +
    // 156 = 208. Effects and groups are not added.
    size_t bytes = 4 + 24 * textures_.size() + 52 * materials_.size();
    for (const AnimJoint& joint : joints_)
        bytes += joint.GetMemoryCost();
    for (const Mesh& mesh : meshes_)
        bytes += mesh.GetMemoryCost();
    return static_cast<unsigned>(bytes);
}

}  // namespace ga::model
