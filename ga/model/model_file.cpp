// Reads model files, and the mesh files beside them.
#include <algorithm>
#include <limits>
#include <unordered_map>
#include <unordered_set>

#include "ga/console/console.h"
#include "ga/model/model.h"
#include "ga/resource/resource.h"

namespace ga::model {

namespace {

// Files that begin with another number are refused before anything else is read.
constexpr int kVersion = 1;

// Calls `read` for each record behind its count; a negative count stands for none.
template <class Read>
void ReadRecords(resource::ByteReader& reader, int count, Read read)
{
    // Asking the reader before each record ends the loop soon after a failed read, however large
    // the count in a damaged file is.
    for (int left = count; left > 0 && reader.ok(); --left)
        read();
}

// Appends the records; those beyond the limit are read and dropped.
template <class Record>
void ReadEffects(resource::ByteReader& reader, std::vector<Record>& list,
                 size_t limit = std::numeric_limits<size_t>::max())
{
    // Records beyond the limit must still be read: nothing here tells their length, and the next
    // section starts right behind the last one.
    ReadRecords(reader, reader.i16(), [&] {
        Record record;
        record.CreateFromBIN(reader);
        if (list.size() < limit)
            list.push_back(std::move(record));
    });
}

tagShadeTexture ReadTexture(resource::ByteReader& reader)
{
    tagShadeTexture texture;
    texture.name = reader.text16();
    texture.file = reader.text16();
    // SafeCreateModelTexture puts folders joined by forward slashes before this name, so the
    // separators are made alike.
    std::ranges::replace(texture.file, '\\', '/');
    return texture;
}

tagShadeMaterial ReadMaterial(resource::ByteReader& reader)
{
    tagShadeMaterial material;
    material.name = reader.text16();
    material.texture = reader.text16();
    // The skipped bytes belong to the record; without this step each later field would be read
    // from the wrong place.
    reader.skip(16);
    material.blendMode = reader.u32();
    material.billboard = reader.u32();
    material.twoSided = reader.u32() != 0;
    reader.skip(4);
    // The file has a flag, not a factor: 0 gives 1.0, any other value 2.0.
    material.colorScale = reader.u32() ? 2.0f : 1.0f;
    return material;
}

Model::tagGeoElement ReadElement(resource::ByteReader& reader)
{
    // meshIndex and materialIndex are not set here and have no defaults. They must not be used
    // before ResolveNames has filled them.
    Model::tagGeoElement element;
    element.mesh = reader.text16();
    element.material = reader.text16();
    element.colorEffect = reader.i16();
    element.texcoordEffect = reader.i16();
    element.particleEffect = reader.i16();
    reader.skip(2);
    element.materialAnim = reader.i16();
    return element;
}

Model::tagGeoGroup ReadGroup(resource::ByteReader& reader)
{
    // At each depth the name comes first, then the count, then the entries: a group has subsets,
    // these have levels, and these have elements.
    Model::tagGeoGroup group{reader.text16(), {}};
    ReadRecords(reader, reader.u16(), [&] {
        // The reference into the list stays valid while the inner records are read, as the next
        // subset is added only after they are done.
        auto& levels = group.subsets.emplace_back(reader.text16()).levels;
        ReadRecords(reader, reader.i16(), [&] {
            auto& elements = levels.emplace_back(reader.text16()).elements;
            ReadRecords(reader, reader.i16(), [&] { elements.push_back(ReadElement(reader)); });
        });
    });
    return group;
}

// Positions by name; the first of a name counts.
template <class List, class Name>
auto IndexByName(const List& list, Name name)
{
    // The keys are views of the names inside the list, so the list must neither change nor go away
    // while the returned lookup is in use.
    std::unordered_map<std::string_view, int> indices;
    int position = 0;
    // The position advances for repeated names too, so it stays the index in the list: for a, b,
    // a, c the result is a 0, b 1, c 3.
    for (const auto& item : list)
        indices.emplace(std::invoke(name, item), position++);
    return [indices = std::move(indices)](const std::string& wanted) {
        const auto found = indices.find(wanted);
        return found == indices.end() ? -1 : found->second;
    };
}

}  // namespace

bool Model::Create(const char* path)
{
    // Kept after loading, because GetReadyMesh builds the paths of mesh files from it when a piece
    // is first shown.
    path_ = path;
    if (!CreateFromBIN()) {
        m_byLoadState = LOADSTATE_FAILED;
        console::OutputEx(12, "CreateModel[%u] Failed\n", m_nModelID);
        return false;
    }
    m_byLoadState = LOADSTATE_LOADED;
    console::OutputEx(9, "CreateModel[%u] Suc\n", m_nModelID);
    return true;
}

bool Model::CreateFromBIN()
{
    const auto data = resource::OpenFile(path_);
    if (!data || data->empty())
        return false;
    // The reader only looks at the bytes, so `data` has to outlive it.
    resource::ByteReader reader(*data);
    if (reader.u16() != kVersion) {
        console::OutputEx(12, "Model[%s] version erro!\n", path_.c_str());
        return false;
    }
    if (!ReadSections(reader))
        return false;

    // The order matters: loading meshes needs the indices found by ResolveNames, and as groups
    // start hidden, nothing would be loaded before ShowGroup. Results of meshes and animations are
    // not checked, so a bad one doesn't fail the model.
    ResolveNames();
    ShowGroup(true, 0, 0);
    LoadCurGroupMesh();
    for (const tagAnimDesc& description : descriptions_)
        CreateAnimFromBIN(description.animIndex);
    return true;
}

bool Model::ReadSections(resource::ByteReader& reader)
{
    // The sections have to be read in the order of the file, since each starts where the one
    // before it ended.
    ReadRecords(reader, reader.i16(), [&] { textures_.push_back(ReadTexture(reader)); });
    ReadRecords(reader, reader.i16(), [&] { materials_.push_back(ReadMaterial(reader)); });
    ReadRecords(reader, reader.u16(), [&] { meshes_.emplace_back(reader.text16()); });
    ReadRecords(reader, reader.u16(), [&] { joints_.emplace_back().CreateFromBIN(reader); });
    // PoseJoints writes to both by joint index without growing them, so they get their size as
    // soon as the joints are known.
    pose_.resize(joints_.size());
    placed_.resize(joints_.size() + 1);

    ReadEffects(reader, colorEffects_);
    ReadEffects(reader, texcoordEffects_);
    ReadEffects(reader, particleEffects_, kMaxParticleEmitters);
    ReadEffects(reader, links_);
    ReadEffects(reader, ribbons_);
    ReadEffects(reader, materialAnims_);

    // Later groups are read in full but dropped, because shown_ has an entry for only kMaxGroups
    // of them and is indexed by group.
    ReadRecords(reader, reader.i16(), [&] {
        tagGeoGroup group = ReadGroup(reader);
        if (groups_.size() < kMaxGroups)
            groups_.push_back(std::move(group));
    });
    ReadAnimDescs(reader);
    ReadBoundingBoxes(reader);
    // There is no count before these: the file must have one joint index for each attach point.
    for (tagAttachPoint& point : attachPoints_)
        point.jointIndex = reader.i16();
    // Also covers the sections above, whose loops end quietly when a read fails.
    return reader.ok();
}

void Model::ReadAnimDescs(resource::ByteReader& reader)
{
    // Here the first description of a name or id wins, while in AddAnimDesc the new one replaces
    // the old.
    std::unordered_set<std::string> names;
    std::unordered_set<uint32_t> ids;
    ReadRecords(reader, reader.i16(), [&] {
        tagAnimDesc description;
        description.name = reader.text16();
        description.id = reader.u32();
        description.animIndex = reader.i16();
        description.duration = reader.i16();
        // Comes before the check for duplicates, so a dropped description still leaves an entry
        // for its animation. Descriptions with the same animIndex share one entry.
        animations_.try_emplace(description.animIndex, this, description.animIndex);
        if (names.contains(description.name) || ids.contains(description.id))
            return;
        names.insert(description.name);
        ids.insert(description.id);
        descriptions_.push_back(std::move(description));
    });
    // AddAnimDesc finds its place by binary search and GetAnimDesc promises the order of names;
    // both depend on this.
    std::ranges::sort(descriptions_, {}, &tagAnimDesc::name);
}

void Model::ReadBoundingBoxes(resource::ByteReader& reader)
{
    ReadRecords(reader, reader.i16(), [&] {
        auto [min, max] = reader.value<std::array<std::array<float, 3>, 2>>();
        // Corners may be stored in any order, so each axis is put right by itself: x from 3 to -1
        // becomes -1 to 3, while y and z stay as they are.
        for (int axis = 0; axis < 3; ++axis) {
            if (min[axis] > max[axis])
                std::swap(min[axis], max[axis]);
        }
        boxes_.emplace_back(min[0], min[1], min[2], max[0], max[1], max[2]);
    });
}

void Model::ResolveNames()
{
    // Gathers the materials by texture name in one pass. A texture that no material names gets an
    // empty list, and textures of the same name get the same one.
    std::unordered_map<std::string_view, std::vector<uint32_t>> users;
    for (uint32_t i = 0; i < materials_.size(); ++i)
        users[materials_[i].texture].push_back(i);
    for (tagShadeTexture& texture : textures_)
        texture.materials = users[texture.name];

    const auto materialIndex = IndexByName(materials_, &tagShadeMaterial::name);
    const auto meshIndex = IndexByName(meshes_, &Mesh::GetName);
    for (tagGeoGroup& group : groups_)
        for (tagGeoSubSet& subset : group.subsets)
            for (tagGeoLevel& level : subset.levels)
                for (tagGeoElement& element : level.elements) {
                    // A name that isn't found gives -1, for which GetMaterial and GetMesh return
                    // null.
                    element.materialIndex = materialIndex(element.material);
                    element.meshIndex = meshIndex(element.mesh);
                }
}

Mesh* Model::GetReadyMesh(const tagGeoElement& element)
{
    Mesh* mesh = GetMesh(element.meshIndex);
    if (!mesh || element.mesh.empty())
        return nullptr;
    // Each mesh is tried once; the state left by the first attempt decides all later calls.
    if (mesh->GetLoadState() == LOADSTATE_NONE) {
        // For the model file a/b.mdl and the mesh body this is a/b.mdl.body.mesh.
        const std::string path = path_ + "." + element.mesh + ".mesh";
        const auto data = resource::OpenFile(path);
        // A file that can't be opened is passed on as no bytes, so that CreateFromBIN also sets
        // the state for this case.
        resource::ByteReader reader(data ? std::span(*data) : std::span<const uint8_t>());
        if (!mesh->CreateFromBIN(reader, joints_))
            console::OutputEx(12, "Model[%u] Load Mesh[%s] Failed\n", m_nModelID, path.c_str());
    }
    return mesh->GetLoadState() == LOADSTATE_LOADED ? mesh : nullptr;
}

}  // namespace ga::model
