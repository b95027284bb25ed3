// Scripts run in the middle of the world's work and may remove any object, also the one that called them.
// While a pass runs, no object is therefore destroyed.
#pragma once

#include <memory>

class CGameObject;

// A pass runs while one of these lives.
class WorldPass {
public:
    WorldPass() { ++s_depth; }
    ~WorldPass()
    {
        if (--s_depth == 0 && s_hasDoomed)
            destroyDoomed();
    }
    WorldPass(const WorldPass&) = delete;

    // If so, the scene must not be replaced yet.
    static bool IsRunning() { return s_depth > 0; }
    // Destroys it when the outermost pass ends; without a pass at once.
    static void Destroy(std::unique_ptr<CGameObject> object);

private:
    static void destroyDoomed();

    static inline int s_depth = 0;
    static inline bool s_hasDoomed = false;
};
