// What happens in the world, for whoever shows it, and what the world has to ask: its only way to the
// screens. Here nothing comes of it and every answer is the plainest, so that a fight runs by itself; the
// game's own answers are in screens/world_screens.cpp. "He" is the main player.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "Classes/world/game_types.h"
#include "ga/types.h"

class CGoods;
class CPlayer;
class CScene;
class CShape;

// What an open screen holds.
enum class Hold {
    Nothing,
    Errand,    // nothing leads him elsewhere before he is done with it
    Result,    // the same, and his steering
    Steering,  // he loses the joystick and touches nobody, but goes on with what he does by himself
    Player,    // he stands still, though his thumb may stay on the joystick
    Fight,     // the scene waits, too
};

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
    // What the open screens hold of it.
    virtual Hold GetHold() { return Hold::Nothing; }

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

    // --- Where he goes by himself

    // Whether something keeps him where he is: his work, or a search for an opponent, as he is told, or a
    // fight. That he is asked to leave, and if he does `then` follows in the town. Null only leads him
    // through this scene.
    virtual bool IsKeptHere(std::function<void()> then) { return false; }
    // To somebody.
    virtual void OnSetOut() {}
    // To wherever a task leads him, or as the task's own script guides him.
    virtual void OnTaskPursued(int task) {}
    virtual void OnTaskGuided(int task) {}
    // To the gate of a chapter's stages, for the sake of one of them; 0 for none.
    virtual void OnGateReached(int chapter, int stage) {}
    // He gives up all that he was going to do.
    virtual void OnPlansDropped() {}

    // --- Fights

    virtual void OnBossAppeared() {}
    // A boss or a rival, whose health he wants to see.
    virtual void OnFoeMet(const CShape& foe) {}
    // A hurt monster lays itself open to a special blow (combat/qte.h).
    virtual void OnBlowOffered() {}
    // He no longer holds a skill back to make it stronger.
    virtual void OnChargeEnded() {}
    // Less than half of his health or his mana is left.
    virtual void OnPotionNeeded() {}
    // The scene's time counts down from now on.
    virtual void OnTimeLimit() {}
    // The automatic fight goes on when nobody has killed him.
    virtual void OnDefeat(bool hasKiller) {}
    // He has fought somebody of the ladder.
    virtual void OnLadderFight(int occupation, const std::string& name) {}
    // He goes up to this floor of the endless tower.
    virtual void OnTowerFloor(int floor, bool showsReward) {}

    // --- His progress

    // He lets go of all that he was doing.
    virtual void OnPlayerReset() {}
    // He has gained one by his experience.
    virtual void OnLevelUp() {}
    // That of any player, for whatever reason. His attributes follow.
    virtual void OnLevelChanged() {}
    // From 1 on: attack, defence, HP, MP, the recovery of both, critical hits, dodging.
    virtual void OnAttributeChanged(int attribute, int difference) {}
    // A currency or his experience has grown.
    virtual void OnEarned(NOTIFYTYPE what, int amount) {}
    // A text says why he can't have what he wanted.
    virtual void OnRefused(int textId) {}

    // --- His goods

    // He takes something that lies there. OnGain tells how much it was.
    virtual void OnGoodsTaken(float x, float y) {}
    virtual void OnGain(int amount, int imageSet, int icon) {}
    // The text by which goods that lie there, or a monster, are pointed out to him.
    virtual std::optional<int> GetPickUpHint(const char* origname) { return {}; }
    // A new entry of what he holds in his hands (PlayerBag::pickedUp), or more of an old one.
    virtual void OnGoodsInHand(int index, bool isNew) {}
    virtual void OnGoodsInBag(const CGoods& goods, int position, bool isNews) {}
    // The server has sent all of it.
    virtual void OnBagRead() {}
    virtual void OnEquipped(int slot) {}
    virtual void OnUnequipped() {}

    // --- His tasks. States are those of taskItem.

    virtual void OnTaskFinished() {}
    virtual void OnSevenDayTaskChanged(int task, int progress, int state) {}
    virtual void OnTaskHandedIn(int task) {}
    // One of them has come on.
    virtual void OnTasksUpdated() {}
    // A task opens a function of the game to him. The text tells of it, when it isn't the task's own.
    virtual void OnFunctionOpened(int task, int textId) {}
};

#pragma GCC diagnostic pop

WorldUi& GetWorldUi();
// Null stands for nobody at all. Gives the one before.
WorldUi* SetWorldUi(WorldUi* ui);
