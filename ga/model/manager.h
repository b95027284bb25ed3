// The one owner of all 3D models: loads them by id when they are first asked for, and draws what was built of
// them in a frame.
//
//     Manager* models = Manager::GetInstance();
//     models->Update(camera.GetBillboardZ(), camera.GetBillboardY(), world);
//     ...  // everything in the scene builds its frame, see model.h
//     models->RenderPass0();
//     models->RenderPass1();
#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ga/math/bounds.h"
#include "ga/model/model.h"

namespace ga::model {

class Manager {
public:
    static constexpr unsigned kMaxModels = 9000;

    static Manager* GetInstance();

    // Once, before the first model is asked for.
    void Create();
    // Frees everything, while the GL surface still stands.
    void Destroy();

    // --- The list of models. Paths are below the folder "model", "" where an id has none.

    // Also frees all models.
    void ReloadModelList();
    void SaveModelList() const;
    // -1 when no model has the path.
    int GetModelIDByPath(std::string_view path) const;
    // Gives the path the first free id, the last one when none is free.
    unsigned AddModelPath(std::string path);
    std::string GetModelPathByID(unsigned id) const;

    // --- Models. Don't keep the pointer beyond the frame: what nobody asks for is purged.

    // Loads it when needed. An id whose model can't be had gives model 0; null when that can't be had either,
    // and for ids that can't be.
    Model* GetModel(unsigned id);
    // The larger box around a model, null when it has none. It stays until Destroy.
    const math::BoundingBox* GetModelMaxBoundingBox(unsigned id);
    void DelModel(unsigned id);
    // Frees the models that nobody asked for during the purge interval.
    void DeleteNotUseModel();

    // --- The frame

    // Starts a 3D frame in a render world and advances its particles. The matrices turn things to the camera:
    // fully, and about the vertical axis.
    void Update(const kmMat4* billboardZ, const kmMat4* billboardY, int world);
    // Draw what was built since: opaque parts, then blended ones.
    void RenderPass0();
    void RenderPass1();

    // --- For the debug keys

    // While on, every id gives model 0.
    void EnableDebugModel(bool enable) { debugModel_ = enable; }
    // Ids of the loaded models, such as "3|17".
    std::string GetModelListInCache() const;
    // Live particles, and triangles drawn, since the last Update.
    unsigned GetTotalParticleNum() const;
    unsigned GetRenderTotalModelFaceNum() const;

private:
    struct Entry {
        std::string path;
        std::string name;
        uint32_t simplifyId = 0;
    };

    Manager() = default;
    // Of a model: where it lies, and when it was written. A download changes that.
    using FileState = std::pair<std::string, std::filesystem::file_time_type>;
    FileState GetFileState(unsigned id) const;
    Model* Load(unsigned id);
    void ReadModelList();

    std::vector<Entry> list_ = std::vector<Entry>(kMaxModels);
    std::map<unsigned, Model> models_;
    // Those that can't be had, and their files when that was tried.
    std::map<unsigned, FileState> failed_;
    std::map<unsigned, math::BoundingBox> boxes_;
    bool debugModel_ = false;
};

}  // namespace ga::model
