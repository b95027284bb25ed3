/*
 * Builds a small world around the real GameManager, without the start-up of the whole game: files
 * in a temporary folder, a hand-driven clock, a speaker that only notes names, and a server socket
 * on the loopback. The constructor writes the files, loads them and connects; the destructor takes
 * the global state down again. A test enters a scene, passes frames, and then looks at what the
 * client has sent or which sounds were played. Client and server share one thread, so each
 * exchange between them has to be pumped by hand.
 */
#include "tests/support/test_world.h"

#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <numbers>

#include "Classes/data/client_defaults.h"
#include "Classes/lua/script_texts.h"
#include "Classes/net/frames.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/language/format_text.h"
#include "ga/math/bounds.h"
#include "ga/model/manager.h"
#include "host/server/loopback.h"
#include "platform/files.h"
#include "platform/gl/view.h"
#include "platform/log.h"
#include "platform/sound.h"
#include "tests/support/temp_folder.h"

namespace {

// A frame that starts with this byte ends catchUp and is not recorded, so no record under test may
// begin with it.
constexpr uint8_t kEndMark = 0xFF;

GameManager& game()
{
    return *GameManager::GetInstance();
}

std::string usualScenes()
{
    // The town, for instance, gets SceneType 1 and isfightmap 0.
    const auto scene = [](int id, int kind, int isFight) {
        return ga::language::formatText(
            R"(<Scene id="%d" SceneType="%d" isfightmap="%d" Minx="0" Maxx="40" Miny="-3.5" Maxy="0.5"
                      SceneAI="scene.lua"><Easy><Stages/></Easy></Scene>)",
            id, kind, isFight);
    };
    return "<Scenes>" + scene(TestWorld::kStage, 0, 1) + scene(TestWorld::kTown, 1, 0) +
           scene(TestWorld::kSharedFight, 4, 1) + "</Scenes>";
}

}  // namespace

struct TestWorld::Server {
    // Reads up to a mark that it has the client send, so that nothing is still on its way.
    void catchUp()
    {
        auto& client = *game().m_pClientConnect;
        uint8_t mark[] = {kEndMark, kEndMark};
        // Without a connection there is nothing to wait for, and the records stay as they are.
        if (!client.isConnected() || !client.SendMsg(mark))
            return;
        for (;;) {
            // The client sends from this same thread, so it gets a turn before each read.
            client.Update();
            const int atOnce = 1;
            // Linux does not keep this option for good, so it is set before each read. A delayed
            // acknowledgement could hold back the client's next small packet.
            setsockopt(link, IPPROTO_TCP, TCP_QUICKACK, &atOnce, sizeof atOnce);
            uint8_t bytes[4096];
            const ssize_t count = recv(link, bytes, sizeof bytes, 0);
            // The link is closed or has failed: the mark will not come, but the records read so
            // far are kept.
            if (count <= 0)
                return;
            frames.append({bytes, static_cast<size_t>(count)});
            // One read may hold several frames, or part of one, whose rest comes with a later
            // read.
            while (const auto frame = frames.next(nullptr)) {
                if (frame->payload[0] == kEndMark)
                    return;
                records.emplace_back(frame->payload.begin(), frame->payload.end());
            }
        }
    }

    host::Listener listener;
    int link = -1;
    ga::net::FrameReader frames;
    std::vector<Record> records;
};

struct TestWorld::Speaker : platform::Sound {
    void playMusic(const std::string& file, bool) override { music = file; }
    int playEffect(const std::string& file, bool) override
    {
        effects.push_back(file);
        // The handle is the count so far: 1 for the first effect, and no two alike.
        return static_cast<int>(effects.size());
    }

    std::string music;
    std::vector<std::string> effects;
};

TestWorld::TestWorld(const std::vector<File>& files, const std::string& behind)
    : m_folder(std::make_unique<TempFolder>()),
      m_server(std::make_unique<Server>()),
      m_speaker(std::make_unique<Speaker>()),
      m_resourceUpdate(std::exchange(PublicDefineConfig::getInstance()->ResourceUpdate, 0))
{
    // A manager left from an earlier test would bring its scene and player along.
    GameManager::DestroyManager();
    platform::files::setWritablePath(m_folder->path() + "written/");
    platform::files::setPackagedResources(m_folder->path(), "");
    // The test's own folder comes before the one behind it, which serves for files the test does
    // not write.
    std::vector<std::string> folders{platform::files::downloadFolder(), m_folder->path()};
    if (!behind.empty())
        folders.push_back(behind);
    platform::files::setSearchPaths(folders);
    platform::gl::view().setFrameSize({960, 640});
    ga::graphics::LoadDesignResolutionSet("");
    platform::setSound(m_speaker.get());
    // Game time starts at ten seconds, not at zero.
    m_clock.pass(10'000);

    // Written before the test's files, so that a test can replace it with one of the same name.
    write("data/sceneconfig.xml", usualScenes());
    for (const auto& [name, content] : files)
        write(name, content);
    platform::setLogSink([](std::string_view) {});  // a line for every table that is missing
    load();
    platform::setLogSink({});
    connect();
    // Makes the draws of the drand48 family the same in each test.
    srand48(1);
}

TestWorld::~TestWorld()
{
    game().leaveWorld();
    CleanObjGarbage(true);
    // Reaches the client through the manager, so it must come before the manager is destroyed.
    disconnect();
    GameManager::DestroyManager();

    ga::model::Manager::GetInstance()->Destroy();
    ga::language::Destroy();
    ClearScriptTexts();
    PathAStar::Clear();
    // The speaker is freed with this object, so the platform must let go of it first.
    platform::setSound(nullptr);
    platform::gameClock().setRatio(1);
    PublicDefineConfig::getInstance()->ResourceUpdate = m_resourceUpdate;
    g_renderForPage = nullptr;
}

void TestWorld::write(const std::string& name, const std::string& content)
{
    m_folder->write(name, content);
    // Otherwise a script written anew could still be run from its earlier text.
    ClearScriptTexts();
}

void TestWorld::load()
{
    ga::language::Init(false);
    ga::model::Manager::GetInstance()->Create();
    game().initResource();
}

CScene& TestWorld::enter(int id, ESCENELEVEL level, bool preload)
{
    CPlayer& main = player();
    // The old scene goes before the new one is made. The player belongs to the manager, not to the
    // scene, and so moves on from one to the next.
    game().m_pCurScene.reset();
    DestroyRemoved();
    game().m_pCurScene = CScene::CreateScene(id);
    scene().SetSceneLevel(level);
    scene().AddObject(&main);
    main.SetPosXY(2, -2);
    main.SetDirAngle(90);

    PathAStar::Clear();
    scene().StartScene();
    // Each call loads one more piece, until true tells that nothing is left.
    while (preload && !scene().PreLoadNext())
        continue;
    DestroyRemoved();
    game().SetGameState(scene().GetIsFightMap() ? E_FIGHTLOOP : E_MAINLOOP);
    look();
    // What entering has sent is dropped, so sent() begins with what the test itself brings about.
    forgetSent();
    return scene();
}

CScene& TestWorld::scene() const
{
    return *game().m_pCurScene;
}

CPlayer& TestWorld::player()
{
    std::unique_ptr<CPlayer>& player = game().m_pMainPlayer;
    // Made at first use and kept for later scenes; enter relies on this.
    if (!player) {
        player = std::make_unique<CPlayer>();
        player->SetID(kPlayerId);
        player->GetPlayerFinalProperty()->hp = 100;  // a scene's start gives him these
    }
    return *player;
}

CMonster& TestWorld::addMonster(unsigned row, float x, float y)
{
    // Needs a scene that has been entered, which gives the monster its id and owns it.
    CMonster& monster = *scene().CreateMonster(scene().AssignID());
    monster.CreateByID(row);
    monster.SetPosXY(x, y);
    return monster;
}

void TestWorld::look()
{
    GameView& view = *game().m_pView;
    const SceneRange range{scene().GetMinPosX(), scene().GetMaxPosX()};
    view.CameraLockPlayerPos(player().GetPosX(), player().GetPosY(), range);
    view.Update(range);
}

ga::math::Frustum* TestWorld::frustum() const
{
    return &game().m_pView->frustum();
}

void TestWorld::frame(int milliseconds)
{
    pass(milliseconds);
    think();
}

void TestWorld::think()
{
    UpdateFightEffects();
    // The camera follows the player before the AI runs, since the AI is given the camera and its
    // frustum.
    look();
    scene().AI(&game().m_pView->camera(), frustum());
    // Comes last, so pointers to objects removed in this frame hold until the AI is done.
    DestroyRemoved();
}

void TestWorld::steer(int milliseconds)
{
    pass(milliseconds);
    // Unlike frame, this also moves the player, by steering and by his automatic walk, before the
    // world thinks.
    player().PlayerMove();
    player().AutoMoveAI();
    think();
}

void TestWorld::run(int milliseconds)
{
    // Plays whole frames only, so a time that is no multiple of kFrame is rounded up.
    for (int passed = 0; passed < milliseconds; passed += kFrame)
        frame();
}

const std::vector<TestWorld::Record>& TestWorld::sent()
{
    // The reference is to the server's own list: later calls add to it, and forgetSent empties it.
    m_server->catchUp();
    return m_server->records;
}

std::vector<TestWorld::Record> TestWorld::sentAround()
{
    std::vector<Record> relayed;
    for (const Record& record : sent()) {
        // The second byte is the record's number. The relay header is cut off, which leaves the
        // record meant for the other players.
        if (record[1] == Cmd::tagRelay{}.byParam)
            relayed.emplace_back(record.begin() + sizeof(Cmd::tagRelay), record.end());
    }
    return relayed;
}

void TestWorld::forgetSent()
{
    m_server->catchUp();
    m_server->records.clear();
}

void TestWorld::connect()
{
    disconnect();
    game().m_pClientConnect->SetServerAddr("127.0.0.1", m_server->listener.port(), false);
    // The system completes the connection for a listening socket, so the client can connect before
    // accept is called on the same thread.
    if (game().m_pClientConnect->ConnectServerBlock())
        m_server->link = m_server->listener.accept();
}

void TestWorld::disconnect()
{
    // Takes in what is still on its way, which closing the link would lose.
    m_server->catchUp();
    game().m_pClientConnect->Disconnect();
    if (m_server->link >= 0)
        close(std::exchange(m_server->link, -1));
}

std::vector<std::string>& TestWorld::sounds()
{
    return m_speaker->effects;
}

const std::string& TestWorld::music() const
{
    return m_speaker->music;
}
