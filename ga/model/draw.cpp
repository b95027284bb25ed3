// Builds the frame of models: poses, places and colours their vertices. Then draws it, material by material.
#include <algorithm>

#include "ga/console/console.h"
#include "ga/graphics/texture.h"
#include "ga/math/transform.h"
#include "ga/model/model.h"
#include "ga/model/triangles.h"
#include "ga/time/time.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"

namespace ga::model {

namespace gl = platform::gl;

namespace {

struct BlendFactors {
    GLenum source;
    GLenum destination;
};
// Indexed by a material's blendMode, so the rows have to stay in the order of the BLENDMODE
// values.
constexpr BlendFactors kBlendFactors[BLEND_NUMS] = {
    {GL_ONE, GL_ZERO},
    {GL_ONE, GL_ZERO},
    {GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA},
    {GL_SRC_COLOR, GL_ONE},
    {GL_SRC_ALPHA, GL_ONE},
    {GL_SRC_COLOR, GL_DST_COLOR},
    {GL_DST_COLOR, GL_SRC_COLOR},
    {GL_ONE, GL_ONE},
};

bool FacesCamera(const tagShadeMaterial& material)
{
    return material.billboard == BILLBOARD_Y || material.billboard == BILLBOARD_Z;
}

// Field by field. A white one darkens by 1/256.
uint32_t Modulate(uint32_t a, uint32_t b)
{
    uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8)
        product |= (a >> shift & 0xFF) * (b >> shift & 0xFF) >> 8 << shift;
    return product;
}

}  // namespace

// What stays the same while the elements of one drawn model are built. It refers to the caller's
// info and lets emitters change their remainders there, so it must not outlive the call.
struct Model::Instance {
    tagAnimInfo& info;
    uint32_t owner;
    uint32_t color;
    int level;
    kmVec3 scale;

    Instance(tagAnimInfo& info, uint32_t owner, uint32_t color, int level)
        : info(info), owner(owner), color(color), level(level)
    {
        math::MathMatrixDecomposeScale(&scale, &info.m_matWorld);
    }
};

// Builds one instance's geometry and leaves it in the groups of the materials, for the two passes
// to draw later. The order matters: ribbons and vertices read placed_ after the joints are posed,
// and elements read the effect values that AdvanceEffects has just set. Those values sit in the
// shared model, so an instance's elements must be built before the effects are advanced for the
// next one.
void Model::Calculate(unsigned level, unsigned color, tagAnimInfo* info, uint64_t owner)
{
    m_nLastUseTime = time::GetCurTime();
    m_bDrawThisFrame = true;
    CreateAnimFromBIN(static_cast<int16_t>(info->m_nAnimIndex));
    PoseJoints(*info, info->m_bBlending);
    AdvanceEffects(info->m_nAnimTime);
    CalculateRibbon(info);

    const Instance instance(*info, static_cast<uint32_t>(owner), color, static_cast<int>(level));
    ForEachShownElement([&](const tagGeoElement& element) { BuildElement(element, instance); });
}

void Model::AdvanceEffects(uint32_t animTime)
{
    const auto advance = [animTime](auto& effects) {
        for (auto& effect : effects)
            effect.Calculate(effect.FollowsAnimation() ? animTime : time::GetCurTime());
    };
    advance(colorEffects_);
    advance(texcoordEffects_);
    for (FxMaterialAnim& anim : materialAnims_)
        anim.Calculate(animTime);
}

// A trail is kept in the instance's container under its index i, which must therefore mean the
// same ribbon from frame to frame. A missing joint or material skips only that ribbon, and the
// joint check comes before the index into placed_ is used.
void Model::CalculateRibbon(tagAnimInfo* info)
{
    if (ribbons_.empty())
        return;
    info->m_pRibbons->Update();
    for (size_t i = 0; i < ribbons_.size(); ++i) {
        const FxRibbon& ribbon = ribbons_[i];
        const AnimJoint* joint = GetAnimJoint(ribbon.GetJointIndex());
        tagShadeMaterial* material = GetMaterial(ribbon.GetMaterialIndex());
        if (!joint || !material)
            continue;
        if (!ribbon.IsTrail()) {
            ribbon.Calculate(info, joint, material);
            continue;
        }
        ribbon.SpawnRibbon(static_cast<int>(i), info->m_pRibbons.get(), &placed_[ribbon.GetJointIndex()]);
        ribbon.ParticleCalculate(static_cast<int>(i), info->m_pRibbons.get(), material);
    }
}

// An animated material takes the place of the element's own. The result can be null, so callers
// have to check it.
tagShadeMaterial* Model::GetCurrentMaterial(const tagGeoElement& element)
{
    const FxMaterialAnim* anim = At(materialAnims_, element.materialAnim);
    return GetMaterial(anim ? anim->GetMaterialIndex() : element.materialIndex);
}

// An element without a mesh can still emit from a joint. With a mesh, a missing material, too many
// vertices for the buffer or an exhausted pool ends the element before its particles.
void Model::BuildElement(const tagGeoElement& element, const Instance& instance)
{
    const Mesh* mesh = GetReadyMesh(element);
    if (mesh) {
        tagShadeMaterial* material = GetCurrentMaterial(element);
        if (!material || !PlaceVertices(*mesh, *material, instance))
            return;
        // A mesh without faces draws nothing, but its vertices are placed all the same because
        // emitters read them from g_vertexPosBuffer.
        if (mesh->GetFaceNum() > 0 && !AddTriangles(element, *mesh, *material, instance))
            return;
    }
    if (FxParticle* emitter = At(particleEffects_, element.particleEffect))
        EmitParticles(*emitter, element, mesh, instance);
}

// Fills g_vertexPosBuffer, which the next mesh overwrites, so the positions have to be used before
// that. False when the mesh does not fit.
bool Model::PlaceVertices(const Mesh& mesh, const tagShadeMaterial& material, const Instance& instance)
{
    if (mesh.GetLevelOfDetail(0)->vertices.size() > g_vertexPosBuffer.size())
        return false;
    mesh.TransformPositions(placed_, g_vertexPosBuffer);
    if (FacesCamera(material)) {
        const tagAnimInfo& info = instance.info;
        const kmVec3& scale = instance.scale;
        kmMat4 facing;
        // The absolute scale keeps the size but drops the mirroring, matching the plain indices
        // that TakeTriangles picks for such materials. Scaling applies first, then the turn.
        math::MathMatrixScaling(&facing, std::abs(scale.x), std::abs(scale.y), std::abs(scale.z));
        math::MathSimpleMatrixMultiply(
            &facing, &facing,
            material.billboard == BILLBOARD_Y ? &info.m_matBillboardY : &info.m_matBillboardZ);
        mesh.CalculateBillboard(instance.level, facing, joints_, pose_, g_vertexPosBuffer);
    }
    return true;
}

// Fills in only the indices of a group from the frame pool; the caller adds the rest. Null when
// the pool gives none.
tagTriangleGroup* Model::TakeTriangles(const Mesh& mesh, const tagShadeMaterial& material,
                                       const Instance& instance)
{
    const Mesh::tagLevel& level = *mesh.GetLevelOfDetail(0);
    // What faces the camera does so in a mirrored model too.
    const bool mirrored = instance.scale.x < 0 && !FacesCamera(material);
    // Mirroring reverses the winding of the triangles, so with the plain indices culling would
    // drop the front faces.
    const auto& indices = mirrored ? level.mirroredIndices : level.indices;
    tagTriangleGroup* group = g_framePool.GetTriangleGroup(static_cast<unsigned>(indices.size()),
                                                           static_cast<unsigned>(level.sources.size()));
    if (group)
        std::copy(indices.begin(), indices.end(), group->indices);
    return group;
}

bool Model::AddTriangles(const tagGeoElement& element, const Mesh& mesh, tagShadeMaterial& material,
                         const Instance& instance)
{
    tagTriangleGroup* group = TakeTriangles(mesh, material, instance);
    if (!group)
        return false;
    // The material holds the group from here on, so the rest of the method must fill it without
    // leaving early.
    material.groups.Append(group);
    if (material.blendMode <= BLEND_TRANSPARENT)
        material.colorScale = instance.info.m_fColorScale;

    const Mesh::tagLevel& level = *mesh.GetLevelOfDetail(0);
    const size_t count = level.sources.size();
    // Positions are stored by vertex but drawn by corner: sources 4, 4, 7 copy vertex 4 twice.
    // Corners of one vertex can thus differ in their texture coordinates.
    std::ranges::transform(level.sources, group->positions,
                           [placed = g_vertexPosBuffer.data()](uint16_t source) { return placed[source]; });

    if (const FxTexcoord* effect = At(texcoordEffects_, element.texcoordEffect)) {
        const kmVec2 scale = effect->GetScale(), offset = effect->GetOffset();
        for (size_t i = 0; i < count; ++i)
            group->texcoords[i] = {scale.x * level.texcoords[i].x + offset.x,
                                   scale.y * level.texcoords[i].y + offset.y};
    } else {
        std::copy(level.texcoords.begin(), level.texcoords.end(), group->texcoords);
    }

    const FxColor* effect = At(colorEffects_, element.colorEffect);
    const auto tint = [effect](uint32_t color) {
        return effect ? Modulate(color, effect->GetColor()) : color;
    };
    // Vertex colours replace the instance's colour rather than multiply with it. They are indexed
    // by vertex, the texture coordinates by corner.
    if (level.colors.empty())
        std::fill_n(group->colors, count, tint(instance.color));
    else
        std::ranges::transform(level.sources, group->colors,
                               [&](uint16_t source) { return tint(level.colors[source]); });
    return true;
}

void Model::EmitParticles(FxParticle& emitter, const tagGeoElement& element, const Mesh* mesh,
                          const Instance& instance)
{
    const FxParticle::tagParameter& parameter = emitter.GetParameter();
    const tagShadeMaterial* material = GetMaterial(parameter.materialIndex);
    if (!material)
        return;
    const uint32_t now = instance.info.m_nAnimTime;
    // Both ends are exclusive: from 100 to 500, neither 100 nor 500 emits. An animation without a
    // description sets no limit.
    const bool emits = !GetAnimDesc(static_cast<int>(instance.info.m_nAnimIndex)) ||
                       (parameter.emitStart < now && now < parameter.emitEnd);
    // The owed fraction lives with the instance, so models drawn with the same emitter keep theirs
    // apart. The index has to be below kMaxParticleEmitters.
    float& remainder = instance.info.m_fEmitRemain[element.particleEffect];
    FxParticle::tagSource source{};
    source.owner.instance = instance.owner;
    source.billboard = material->billboard;
    source.scale = std::abs(instance.scale.x);

    if (parameter.fromJoint) {
        const AnimJoint* joint = GetAnimJoint(parameter.jointIndex);
        if (!joint || !emits)
            return;
        const kmMat4& world = instance.info.m_matWorld;
        source.placement = placed_[parameter.jointIndex];
        math::MathSimpleMatrixMultiply(&source.directions, &joint->GetRotationMatrix(), &world);
        source.orientation = world;
        emitter.SpawnParticle(remainder, source);
        return;
    }

    // A mesh emitter acts only on the element showing its mesh, whose vertices are the ones now in
    // g_vertexPosBuffer.
    if (!mesh || static_cast<int>(parameter.meshIndex) != element.meshIndex)
        return;
    const auto vertices = std::span(g_vertexPosBuffer).first(mesh->GetLevelOfDetail(0)->vertices.size());
    // Comes before the check of emits, so the emitter gets the moved vertices outside its emitting
    // span too.
    emitter.UpdateOffset(instance.owner, parameter.meshIndex, vertices);
    if (!emits)
        return;
    mesh->TransformNormals(placed_, g_vertexNormalBuffer);
    // The offsets are vertices that have been placed already; an identity matrix keeps them from
    // being moved twice.
    kmMat4Identity(&source.placement);
    source.directions = source.orientation = source.placement;
    source.owner.mesh = static_cast<uint16_t>(parameter.meshIndex);
    for (size_t i = 0; i < vertices.size(); ++i) {
        source.owner.vertex = static_cast<uint16_t>(i);
        source.offset = vertices[i];
        source.direction = &g_vertexNormalBuffer[i];
        emitter.SpawnParticle(remainder, source);
    }
}

void Model::Update(const kmMat4* billboardZ, const kmMat4* billboardY)
{
    for (FxParticle& emitter : particleEffects_) {
        tagShadeMaterial* material = GetMaterial(emitter.GetMaterialIndex());
        if (!material)
            continue;
        g_nTotalParticleNum += emitter.GetParticleNum();
        if (emitter.Update(billboardZ, billboardY, material))
            m_bDrawThisFrame = true;
    }
}

// Draws and empties the groups of materials whose blend mode lies from first to last, both
// included. Materials with no groups are passed over before their texture is created.
void Model::DrawMaterials(BLENDMODE first, BLENDMODE last)
{
    const GLint wrap = m_bClampTexture ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    for (tagShadeTexture& texture : textures_) {
        for (const uint32_t index : texture.materials) {
            tagShadeMaterial& material = materials_[index];
            const uint32_t mode = material.blendMode;
            if (mode < first || mode > last || !material.groups.GetFirst())
                continue;

            SafeCreateModelTexture(&texture);
            graphics::SetTexture(0, texture.texture);
            // A texture that cannot be had is reported once: isMissed is set along with the first
            // message and silences later ones.
            if (gl::Texture* image = graphics::GetTexture(texture.texture))
                image->setParameters(GL_LINEAR, GL_LINEAR, wrap, wrap);
            else if (!std::exchange(texture.isMissed, true))
                console::OutputEx(12, "createtexture[%s] Error!\n", texture.file.c_str());
            gl::setBlend(kBlendFactors[mode].source, kBlendFactors[mode].destination);
            gl::setCulling(!material.twoSided);
            RenderTriangleGroup(
                mode == BLEND_TRANSPARENT ? graphics::kStreamTextureAlphaTest : graphics::kStreamTexture,
                material.groups.GetFirst(), material.colorScale);
            material.groups.Clear();
        }
    }
    gl::setCulling(true);
}

void Model::BatchRenderNormalPass()
{
    gl::setDepthTest(true);
    gl::setDepthWrite(true);
    DrawMaterials(BLEND_OPAQUE, BLEND_TRANSPARENT);
}

// Tests depth without writing it, so opaque surfaces hide blended ones but blended ones do not
// hide each other; the normal pass has to run first. Emptying the groups and the draw flag ends
// the model's frame.
void Model::BatchRenderBlendPass()
{
    gl::setDepthTest(true);
    gl::setDepthWrite(false);
    DrawMaterials(BLEND_ALPHA_BLEND, BLEND_COLORADD);
    gl::setDepthWrite(true);
    for (tagShadeMaterial& material : materials_)
        material.groups.Clear();  // some have no texture to be drawn with
    m_bDrawThisFrame = false;
}

void Model::Render(const kmMat4* billboardZ, const kmMat4* billboardY)
{
    Update(billboardZ, billboardY);
    BatchRenderNormalPass();
    BatchRenderBlendPass();
}

// Draws a shell of the opaque elements, pushed out along their normals. With the front face
// flipped, culling removes the near side and leaves a rim around the model. The groups bypass the
// materials, so geometry waiting there for the passes is untouched.
void Model::RenderOutLine(tagAnimInfo* info, unsigned color, float width)
{
    m_nLastUseTime = time::GetCurTime();
    CreateAnimFromBIN(static_cast<int16_t>(info->m_nAnimIndex));
    PoseJoints(*info, false);

    gl::setDepthTest(true);
    gl::setDepthWrite(true);
    gl::setBlend(GL_ONE, GL_ZERO);
    glFrontFace(GL_CW);  // the far side of the model, a little larger than the model itself
    const Instance instance(*info, 0, color, 0);
    // Each group is drawn at once and given back to this mark, so the outline needs pool room for
    // one element at a time.
    const FramePool::tagUsed used = g_framePool.GetUsed();
    ForEachShownElement([&](const tagGeoElement& element) {
        const Mesh* mesh = GetReadyMesh(element);
        const tagShadeMaterial* material = GetCurrentMaterial(element);
        if (!mesh || !material || material->blendMode != BLEND_OPAQUE ||
            !PlaceVertices(*mesh, *material, instance))
            return;
        const tagTriangleGroup* group = TakeTriangles(*mesh, *material, instance);
        if (!group)
            return;
        mesh->TransformNormals(placed_, g_vertexNormalBuffer);
        const std::vector<uint16_t>& sources = mesh->GetLevelOfDetail(0)->sources;
        // With width 2, a vertex at (10, 0, 0) whose normal is (1, 0, 0) goes to (12, 0, 0.1).
        std::ranges::transform(sources, group->positions, [width](uint16_t i) {
            return g_vertexPosBuffer[i] + g_vertexNormalBuffer[i] * width + kmVec3(0, 0, 0.1f);
        });
        std::fill_n(group->colors, sources.size(), color);
        gl::setCulling(!material->twoSided);
        RenderTriangleGroup(graphics::kStreamColour, group, 0);
        g_framePool.GiveBackTo(used);
    });
    // Later drawing counts on culling being on and counter-clockwise faces being the front.
    gl::setCulling(true);
    glFrontFace(GL_CCW);
}

}  // namespace ga::model
