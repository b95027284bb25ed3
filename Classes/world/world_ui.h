// What happens in the world, for whoever shows it, and what the world has to ask. Here nothing comes of it
// and every answer is the plainest, so that a fight runs by itself; the game's own answers are in
// screens/world_screens.cpp. Where the world needs a single screen, it calls that one's opener (openers/).
// "He" is the main player.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "ga/types.h"

class CGoods;
class CPlayer;
class CScene;
class CShape;

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-parameter"

class WorldUi {
public:
    virtual ~WorldUi() = default;

    // --- Scenes

    // He stands in one that has loaded; then its script has run, and he can play.
    virtual void OnSceneLoaded(const CScene& scene) {}
    virtual void OnSceneBegun(const CScene& scene) {}
    // Whether something else is shown in its place.
    virtual bool IsSceneHidden() { return false; }

    // --- Who stands there

    virtual void OnNpcTouched(uint32_t monsterRow) {}
    virtual void OnPlayerTouched(const CPlayer& player, POINTF point) {}
    // Whether a guide leads him, or something else holds him, so that he can touch nobody.
    virtual bool IsBusy() { return false; }
    // Also while he trades.
    virtual bool IsTalkingToNpc() { return false; }
    // Of the role that is being made or chosen; 0 for none.
    virtual int GetChosenOccupation() { return 0; }
    // The icon of a union's badge. False for a badge that doesn't exist.
    virtual bool GetUnionBadge(int badge, int& imageSet, int& icon) { return false; }

    // --- Fights

    // The way to the next monsters is open for so many seconds; 0 closes it. The automatic fight takes it.
    virtual void OnWayOpened(int seconds) {}
    virtual bool IsWayOpen() { return false; }
    virtual void OnBossAppeared() {}
    // A boss or a rival, whose health he wants to see.
    virtual void OnFoeMet(const CShape& foe) {}
    // A hurt monster lays itself open to a special blow (combat/qte.h).
    virtual void OnBlowOffered() {}
    // He no longer holds a skill back to make it stronger.
    virtual void OnChargeEnded() {}
    // The scene's time counts down from now on.
    virtual void OnTimeLimit() {}
    virtual void OnDefeat() {}
    // He goes up to this floor of the endless tower.
    virtual void OnTowerFloor(int floor, bool showsReward) {}

    // What the fight has brought him so far. The server is told at its end.
    struct Loot {
        std::string origname;
        uint32_t count = 0;
    };
    virtual void OnLoot(const CGoods& goods) {}
    virtual std::vector<Loot> GetLoot() { return {}; }

    // --- His progress

    // He lets go of all that he was doing.
    virtual void OnPlayerReset() {}
    // He has gained one by his experience.
    virtual void OnLevelUp() {}
    // That of any player, for whatever reason. His attributes follow.
    virtual void OnLevelChanged() {}
    // From 1 on: attack, defence, HP, MP, the recovery of both, critical hits, dodging.
    virtual void OnAttributeChanged(int attribute, int difference) {}

    // --- His goods

    // He takes something that lies there. OnGain tells how much it was.
    virtual void OnGoodsTaken(float x, float y) {}
    virtual void OnGain(int amount, int imageSet, int icon) {}
    // The text by which goods that lie there, or a monster, are pointed out to him.
    virtual std::optional<int> GetPickUpHint(const char* origname) { return {}; }
    // A new entry of what he holds in his hands (PlayerBag::pickedUp), or more of an old one.
    virtual void OnGoodsInHand(int index, bool isNew) {}
    virtual void OnGoodsInBag(int position) {}
    // The server has sent all of it.
    virtual void OnBagRead() {}
    // Whether he is reading about this item.
    virtual bool IsDescribed(std::string_view uuid) { return false; }
    virtual void OnEquipped(int slot) {}
    virtual void OnUnequipped() {}

    // --- His tasks. States are those of taskItem.

    virtual void OnTaskChanged(int task, int state) {}
    virtual void OnSevenDayTaskChanged(int task, int progress, int state) {}
    virtual void OnTaskHandedIn(int task) {}
    // The one that he follows. Some of its steps go by themselves.
    struct TrackedTask {
        int id = 0;  // 0 for none, -1 while the next one needs a higher level
        int state = 3;
    };
    virtual TrackedTask GetTrackedTask() { return {}; }
    // His main task, or the one after it.
    virtual void TrackMainTask() {}
    // Any other gives way to a main task.
    virtual void TrackTask(int task, int state) {}
};

#pragma GCC diagnostic pop

WorldUi& GetWorldUi();
// Null stands for nobody at all. Gives the one before.
WorldUi* SetWorldUi(WorldUi* ui);
