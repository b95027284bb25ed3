// A game without screens for tests of the world: files of its own, a clock driven by hand, random numbers
// that repeat, a scene with the main player in it, and a server that only listens.
//
//     TestWorld world({{"data/monster.csv", table("ID,HP,LEVEL\n7,1,1")}, {"wolf.lua", "..."}});
//     CScene& scene = world.enter();
//     CMonster& wolf = world.addMonster(7, 6, -2);
//     world.run(1000);
//     EXPECT_EQ(world.sent<Cmd::tagShapeDied>().size(), 1u);
#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Classes/world/world_types.h"
#include "tests/support/hand_clock.h"
#include "tests/support/messages.h"

class TempFolder;

// The content of a table's file, given its lines from the column names on.
inline std::string table(const std::string& lines)
{
    return "made for a test\n" + lines + "\n";
}

class TestWorld {
public:
    using File = std::pair<std::string, std::string>;
    using Record = std::vector<uint8_t>;

    // These scenes are there unless "data/sceneconfig.xml" is given. All have free ground, x from 0 to 40 and
    // y from -3.5 to 0.5, no stages, and the script "scene.lua".
    enum Scene { kStage = 1, kTown = 2, kSharedFight = 3 };  // of the kinds 0, 1 and 4

    // Where a file of language texts goes, "id,text" a line.
    static constexpr const char* kTexts = "worldlanguagefiles/commonfiles/languagetext/language_0_10000.txt";
    static constexpr uint32_t kPlayerId = 1;
    static constexpr int kFrame = 33;

    // Loads these files as the game does at its start. The window is 960 by 640, the clock past 10 seconds.
    // `behind` is a folder that serves the files that are missing, such as the sample world's.
    explicit TestWorld(const std::vector<File>& files = {}, const std::string& behind = "");
    explicit TestWorld(std::initializer_list<File> files) : TestWorld(std::vector<File>(files)) {}
    ~TestWorld();

    // A script or a map counts from now on; tables, texts and shared scripts after load().
    void write(const std::string& name, const std::string& content);
    void load();
    const TempFolder& folder() const { return *m_folder; }

    // Replaces the scene by a started one; the player stands at (2, -2), and what was sent is forgotten.
    // Without `preload` the test goes through the loading frames itself. Neither resets the stages nor ends
    // the loading: tests of those call ResetSceneInfo and OnLoadingFinished.
    CScene& enter(int id = kStage, ESCENELEVEL level = kLevelEasy, bool preload = true);
    CScene& scene() const;
    // Made when he is first asked for, with 100 HP.
    CPlayer& player();
    // Of that row of the monster table; without the row it is a bare one with 100 HP.
    CMonster& addMonster(unsigned row, float x, float y);

    // Only the clock goes on.
    void pass(int milliseconds) { m_clock.pass(milliseconds); }
    // The clock, the camera, which looks at the player, and the scene's AI. Nothing is drawn, and the main
    // player walks only by his own AutoMoveAI and PlayerMove.
    void frame(int milliseconds = kFrame);
    // A frame in which the main player walks too, by his keys or along his path.
    void steer(int milliseconds = kFrame);
    // Frames for at least so long.
    void run(int milliseconds);
    ga::math::Frustum* frustum() const;

    // What the server has got, oldest first, the relayed records in their envelopes.
    const std::vector<Record>& sent();
    // What was relayed to the players around, without the envelopes.
    std::vector<Record> sentAround();
    // Of those, the ones with this record's number.
    template <class Message>
    std::vector<Message> sent()
    {
        return only<Message>(sent());
    }
    template <class Message>
    std::vector<Message> sentAround()
    {
        return only<Message>(sentAround());
    }
    void forgetSent();
    // The link is up from the start.
    void connect();
    void disconnect();

    // The files of the effects that were played, and of the last music.
    std::vector<std::string>& sounds();
    const std::string& music() const;

private:
    struct Server;
    struct Speaker;

    void look();
    void think();

    HandClock m_clock;
    const std::unique_ptr<TempFolder> m_folder;
    const std::unique_ptr<Server> m_server;
    const std::unique_ptr<Speaker> m_speaker;
    const int m_resourceUpdate;
};
