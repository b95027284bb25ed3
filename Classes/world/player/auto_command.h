// Commands that steer a player by themselves, one after the other: walk there, touch that NPC, change the
// scene.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class CPlayer;

class CShapeAutoCommandBase {
public:
    enum Kind { kSceneChange, kMoveTo, kTouchNpc, kOpenMapGuide, kDelayedNotify };

    explicit CShapeAutoCommandBase(Kind commandKind) : kind(commandKind) {}
    virtual ~CShapeAutoCommandBase() = default;

    // Runs once a frame until it gives true.
    virtual bool exec(CPlayer* player) = 0;
    // Whether the server wants it, and not he.
    virtual bool isOrder() const { return false; }

    const Kind kind;
};

// Ends when the player has stopped within 0.5 of the point.
struct ACAutoMoveTo : CShapeAutoCommandBase {
    ACAutoMoveTo(float toX, float toY) : CShapeAutoCommandBase(kMoveTo), x(toX), y(toY) {}
    bool exec(CPlayer* player) override;

    float x;
    float y;
    bool started = false;
};

// Waits until the scene has an NPC of this origin name.
struct ACAutoTouchNpC : CShapeAutoCommandBase {
    explicit ACAutoTouchNpC(std::string name) : CShapeAutoCommandBase(kTouchNpc), npc(std::move(name)) {}
    bool exec(CPlayer* player) override;

    std::string npc;
};

struct ACAutoOpenMapGuild : CShapeAutoCommandBase {
    ACAutoOpenMapGuild(int map, int region)
        : CShapeAutoCommandBase(kOpenMapGuide), mapId(map), regionId(region)
    {
    }
    bool exec(CPlayer* player) override;

    int mapId;
    int regionId;
    bool flag = true;
};

// Calls a function of the main player's script as soon as that script doesn't wait. No cancel removes it.
struct ACDelayedNotify : CShapeAutoCommandBase {
    ACDelayedNotify(std::string name, std::string text)
        : CShapeAutoCommandBase(kDelayedNotify), function(std::move(name)), data(std::move(text))
    {
    }
    bool exec(CPlayer* player) override;
    bool isOrder() const override { return true; }

    std::string function;
    std::string data;
};

// Asks the server for a scene at a game time.
struct ACAutoChangeScene : CShapeAutoCommandBase {
    ACAutoChangeScene(int scene, uint32_t due)
        : CShapeAutoCommandBase(kSceneChange), sceneId(scene), dueTime(due)
    {
    }
    bool exec(CPlayer* player) override;
    bool isOrder() const override { return true; }

    int sceneId;
    uint32_t dueTime;
};

struct ACAutoTranser2Map : CShapeAutoCommandBase {
    explicit ACAutoTranser2Map(int map) : CShapeAutoCommandBase(kSceneChange), mapId(map) {}
    bool exec(CPlayer* player) override;

    int mapId;
};

// A player's commands. The one that runs may cancel the queue, itself included, and may queue others.
class AutoCommandQueue {
public:
    void push(std::unique_ptr<CShapeAutoCommandBase> command);
    // Runs the first command, and drops it when it has ended.
    void step(CPlayer* player);

    template <class Test>
    void removeIf(Test isUnwanted)
    {
        std::erase_if(m_commands, [&](const auto& command) { return isUnwanted(*command); });
    }

    size_t size() const { return m_commands.size(); }
    bool empty() const { return m_commands.empty(); }
    const CShapeAutoCommandBase& operator[](size_t index) const { return *m_commands[index]; }

private:
    // Shared, so that the running one outlives its removal.
    std::vector<std::shared_ptr<CShapeAutoCommandBase>> m_commands;
};
