/*
 * Keeps the list of model ids and paths, loads models from it on demand and draws them. GetModel
 * returns a loaded model or has Load read it, and falls back on model 0. A failed load is
 * remembered with the state of its file and not tried again until that state changes. GetModel
 * also stamps the model with the current time, which DeleteNotUseModel holds against the purge
 * interval. In a frame, Update has to come first, as it clears the shared frame pool and the
 * counters; the two passes then draw the models marked for this frame.
 */
#include "ga/model/manager.h"

#include <tinyxml2.h>

#include <algorithm>
#include <utility>

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/render_world.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/model/triangles.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"
#include "platform/gl/state.h"

namespace ga::model {

namespace {

constexpr const char* kListFile = "model/modellist.xml";

std::string ModelFile(const std::string& path)
{
    // A translated file wins where there is one: with the language "en", "a.bin" is looked for in
    // "worldmodel/model/en/" and otherwise taken from "model/".
    const std::string language = language::GetCurLanguageName();
    const std::string translated = "worldmodel/model/" + language + "/" + path;
    return language != "commonfiles" && resource::IsExistFile(translated) ? translated : "model/" + path;
}

const char* TextAttribute(const tinyxml2::XMLElement& element, const char* name)
{
    const char* text = element.Attribute(name);
    return text ? text : "";
}

// The main character's models.
bool IsNeverPurged(unsigned id)
{
    return id >= 11 && id <= 14;
}

}  // namespace

Manager* Manager::GetInstance()
{
    // Never destroyed: when the program ends there is no GL surface left to free textures on.
    static Manager* const manager = new Manager;
    return manager;
}

void Manager::Create()
{
    // The pool has to exist first, because ReloadModelList clears it.
    g_framePool.Create();
    ReloadModelList();
}

void Manager::Destroy()
{
    models_.clear();
    boxes_.clear();
    g_framePool.Destroy();
}

void Manager::ReloadModelList()
{
    models_.clear();
    // The list may now give these ids other paths, so old failures no longer count.
    failed_.clear();
    g_framePool.Clear();
    ReadModelList();
}

void Manager::ReadModelList()
{
    tinyxml2::XMLDocument document;
    if (!resource::OpenXMLDocument(kListFile, &document) || !document.RootElement())
        return;
    for (const auto* element = document.RootElement()->FirstChildElement(); element;
         element = element->NextSiblingElement()) {
        const unsigned id = math::str2uint32(element->Attribute("id"));
        // Ids past the end of the list are skipped, and of two elements with the same id the later
        // one counts.
        if (id < kMaxModels)
            list_[id] = {TextAttribute(*element, "path"), TextAttribute(*element, "name"),
                         math::str2uint32(element->Attribute("simplifyid"))};
    }
}

void Manager::SaveModelList() const
{
    tinyxml2::XMLDocument document;
    tinyxml2::XMLElement* root = document.NewElement("model_id_path");
    document.InsertEndChild(root);
    for (unsigned id = 0; id < kMaxModels; ++id) {
        const Entry& entry = list_[id];
        if (entry.path.empty())
            continue;
        tinyxml2::XMLElement* element = root->InsertNewChildElement("model");
        element->SetAttribute("name", entry.name.c_str());
        element->SetAttribute("id", id);
        element->SetAttribute("simplifyid", entry.simplifyId);
        element->SetAttribute("path", entry.path.c_str());
    }
    document.SaveFile(resource::GetFileFullPath(kListFile).c_str());
}

int Manager::GetModelIDByPath(std::string_view path) const
{
    const auto found = std::ranges::find(list_, path, &Entry::path);
    return found == list_.end() ? -1 : static_cast<int>(found - list_.begin());
}

unsigned Manager::AddModelPath(std::string path)
{
    // An id without a path counts as free, so looking for the empty path finds the lowest such id.
    const int free = GetModelIDByPath("");
    const unsigned id = free < 0 ? kMaxModels - 1 : free;
    list_[id].path = std::move(path);
    list_[id].simplifyId = 0;
    return id;
}

std::string Manager::GetModelPathByID(unsigned id) const
{
    return id < kMaxModels ? list_[id].path : "";
}

Manager::FileState Manager::GetFileState(unsigned id) const
{
    if (list_[id].path.empty())
        return {};
    std::string file = resource::GetFileFullPath(ModelFile(list_[id].path));
    std::error_code error;
    // With an error code a missing file doesn't throw but gives the smallest time. Its state thus
    // stays equal from try to try until the file appears.
    const auto written = std::filesystem::last_write_time(file, error);
    return {std::move(file), written};
}

Model* Manager::Load(unsigned id)
{
    // A download may bring the file, or a better one; else one failure is enough.
    FileState file = GetFileState(id);
    if (const auto failed = failed_.find(id); failed != failed_.end() && failed->second == file)
        return nullptr;
    // Noted as failed before the attempt and struck out on success, so both ways of failing, no
    // path and a file that can't be read, are covered. An id that gets a path later has another
    // state and is tried again.
    failed_[id] = std::move(file);
    if (!list_[id].path.empty()) {
        Model& model = models_.try_emplace(id, id).first->second;
        model.m_nLastUseTime = time::GetCurTime();
        if (model.Create(ModelFile(list_[id].path).c_str())) {
            failed_.erase(id);
            return &model;
        }
        models_.erase(id);
    }
    console::OutputEx(12, "Model[%u] not Found\n", id);
    return nullptr;
}

Model* Manager::GetModel(unsigned id)
{
    if (debugModel_)
        id = 0;
    if (id >= kMaxModels)
        return nullptr;
    if (const auto found = models_.find(id); found != models_.end()) {
        found->second.m_nLastUseTime = time::GetCurTime();
        return &found->second;
    }
    if (Model* model = Load(id)) {
        model->LoadCurGroupTexture();
        return model;
    }
    // This calls itself at most once, since a failure of model 0 ends in null.
    return id == 0 ? nullptr : GetModel(0);
}

const math::BoundingBox* Manager::GetModelMaxBoundingBox(unsigned id)
{
    // The box is a copy, so it outlives a purged model, and a hit here neither loads the model nor
    // renews its last use. Pointers to map elements stay valid while other boxes are added.
    if (const auto found = boxes_.find(id); found != boxes_.end())
        return &found->second;
    const Model* model = GetModel(id);
    const math::BoundingBox* box = model ? model->GetBoundingBoxMax() : nullptr;
    // By the id of the model it belongs to: model 0 stands in only until the right one can be had.
    return box ? &boxes_.try_emplace(model->m_nModelID, *box).first->second : nullptr;
}

void Manager::DelModel(unsigned id)
{
    models_.erase(id);
}

void Manager::DeleteNotUseModel()
{
    const uint32_t now = time::GetCurTime(), interval = graphics::GetPurgeModelTimeElapse();
    const size_t loaded = models_.size();
    // Pointers that GetModel gave out for the erased models end here. Ids 11 to 14 stay however
    // long they go unused.
    const size_t purged = std::erase_if(models_, [now, interval](const auto& entry) {
        const auto& [id, model] = entry;
        if (IsNeverPurged(id) || now - model.m_nLastUseTime <= interval)
            return false;
        console::OutputEx(14, "Destroy Model[%u]\n", id);
        return true;
    });
    console::OutputEx(14, "已读取模型共计%zu个,本次清除%zu个 \n", loaded, purged);
}

void Manager::Update(const kmMat4* billboardZ, const kmMat4* billboardY, int world)
{
    graphics::SetRenderWorld(world);
    g_nRenderedFaceNum = g_nTotalParticleNum = 0;
    g_framePool.Clear();
    for (auto& [id, model] : models_)
        model.Update(billboardZ, billboardY);
}

void Manager::RenderPass0()
{
    for (auto& [id, model] : models_)
        if (model.m_bDrawThisFrame)
            model.BatchRenderNormalPass();
}

void Manager::RenderPass1()
{
    // The map is sorted, so models are drawn in the order of their ids and not by distance.
    for (auto& [id, model] : models_)
        if (model.m_bDrawThisFrame)
            model.BatchRenderBlendPass();
    // With these factors new colours simply replace old ones, so what is drawn afterwards doesn't
    // inherit the blending of this pass.
    platform::gl::setBlend(GL_ONE, GL_ZERO);
}

std::string Manager::GetModelListInCache() const
{
    std::string ids;
    for (const auto& [id, model] : models_)
        ids += (ids.empty() ? "" : "|") + std::to_string(id);
    return ids;
}

unsigned Manager::GetTotalParticleNum() const
{
    return g_nTotalParticleNum;
}

unsigned Manager::GetRenderTotalModelFaceNum() const
{
    return g_nRenderedFaceNum;
}

}  // namespace ga::model
