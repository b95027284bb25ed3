// Random and damaged frames against the whole game, from the socket to the screens.
//
// Every written handler takes part.
#include <sys/socket.h>
#include <unistd.h>

#include <random>

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_server.h"
#include "tests/support/fuzzed_game.h"

namespace {

using Bytes = std::vector<uint8_t>;

// Builds frames that are mostly close to valid, so that they get past the first checks and into
// the handlers. The same seed gives the same choices as long as the scene is the same.
class FrameMaker {
public:
    explicit FrameMaker(unsigned seed) : random_(seed)
    {
        for (const auto& [number, row] : GetMessageTables().game)
            seeds_.push_back(start(Cmd::tagGameMsg(number), row));
        for (const auto& [number, row] : GetMessageTables().extended)
            seeds_.push_back(start(Cmd::tagGameMsgEx(number), row));
        for (const auto& [number, row] : GetMessageTables().login)
            loginSeeds_.push_back(start(Cmd::tagLoginMsg(number), row));
    }

    bool chance(int oneIn) { return below(oneIn) == 0; }

    // Whole cipher blocks, in clear.
    Bytes next()
    {
        // About one frame in 200 is a login message.
        const auto& seeds = chance(200) ? loginSeeds_ : seeds_;
        Bytes record = seeds[below(seeds.size())];
        // Adds one byte on average, and in rare cases many.
        while (chance(2))
            record.push_back(any());
        // The first 17 bytes stay, so that the record still names its message. An extended header
        // is 21 bytes long, so its last four may change too.
        for (size_t i = 17; i < record.size(); ++i)
            if (chance(4))
                record[i] = any();
        // Follows the random bytes, which would otherwise overwrite the shape. Both this and the
        // fragment header need the record before it is packed.
        if (chance(2))
            nameShape(record);
        if (chance(4))
            makeFragment(record);
        const bool compressed = chance(8);
        if (compressed)
            record = host::packZlib(record);
        // Makes the length four short of a multiple of 8: 17 to 20 bytes become 20, and 21 become
        // 28. Four more bytes then complete the blocks.
        record.resize((record.size() + 11) / 8 * 8 - 4);

        Bytes frame;
        ga::net::appendFrame(frame, record, nullptr, compressed);
        // One frame in three gets 1 to 6 random bytes anywhere, even in the frame's own head or in
        // packed data.
        for (int damage = chance(3) ? 1 + below(6) : 0; damage > 0; --damage)
            frame[below(frame.size())] = any();
        return frame;
    }

private:
    template <class Header>
    static Bytes start(const Header& header, const MessageHandler& row)
    {
        RecordWriter writer(header);
        Bytes record(writer.bytes().begin(), writer.bytes().end());
        // Fills up with zeros to the least length the handler accepts, and never cuts the header.
        record.resize(std::max(record.size(), row.leastLength));
        return record;
    }

    // Most records of a scene begin with the type and id of a shape.
    void nameShape(Bytes& record)
    {
        const CScene* scene = GetCurrentScene();
        const size_t first = record[1] == Cmd::kExtendedMessage ? 21 : 17;
        if (!scene || scene->GetChildNumber() == 0 || record.size() < first + 8)
            return;
        const ShapeRef shape(scene->GetChildObjectByIndex(static_cast<int>(below(scene->GetChildNumber()))));
        // One time in four the two words are swapped, for records that put the id first.
        const std::array<uint32_t, 2> words =
            chance(4) ? std::array{shape.id, shape.type} : std::array{shape.type, shape.id};
        std::memcpy(&record[first], words.data(), sizeof words);
    }

    // Of one of a few messages, with lengths that mostly fit.
    void makeFragment(Bytes& record)
    {
        if (record.size() < 21)
            return;
        // Only the low byte is kept, so the length fits just for payloads under 256: 300 becomes
        // 44.
        const auto payload = static_cast<uint8_t>(record.size() - 21);
        // Gives 1, 3 or 5, with the top bit set half of the time. So few values let separate
        // fragments meet as parts of one message.
        record[2] = static_cast<uint8_t>(1 | below(3) << 1 | (chance(2) ? 0x80 : 0));
        record[3] = static_cast<uint8_t>(below(40));
        record[7] = payload;
        record[11] = chance(2) ? 17 : any();
    }

    // The end must not be 0, since it is a divisor; nameShape therefore checks for an empty scene
    // first.
    size_t below(size_t end) { return random_() % end; }
    uint8_t any() { return static_cast<uint8_t>(random_()); }

    std::minstd_rand random_;
    std::vector<Bytes> seeds_;
    std::vector<Bytes> loginSeeds_;  // rare ones: most of their handlers end the link
};

class LinkFuzz : public FuzzedGame {
protected:
    // `prepare` runs before every new link.
    void fuzz(const std::function<void()>& prepare);
};

void LinkFuzz::fuzz(const std::function<void()>& prepare)
{
    GameManager* manager = GameManager::GetInstance();
    auto& link = *manager->m_pClientConnect;
    const host::Listener listener;
    FrameMaker maker(random_());

    size_t frames = 0;
    while (goesOn(1)) {
        // Runs while the former link may still stand, before it is dropped.
        prepare();
        link.Disconnect();
        link.SetServerAddr("127.0.0.1", listener.port(), false);
        ASSERT_TRUE(link.ConnectServerBlock());
        const int peer = listener.accept();
        const bool enciphered = maker.chance(2);
        if (enciphered)
            installSessionKey("sixteen letters!");

        // As many as the system's buffers hold.
        for (int i = 0; i < 500 && link.isConnected(); ++i, ++frames) {
            Bytes frame = maker.next();
            // The damage is already done, so the receiver deciphers exactly the damaged frame and
            // not mere noise.
            if (enciphered)
                CryptNetBuffer(frame, key, true);
            // MSG_NOSIGNAL turns a closed link into an error result; without it the signal would
            // end the whole program.
            if (send(peer, frame.data(), frame.size(), MSG_NOSIGNAL) < 0)
                break;  // some messages make the client hang up
            // Sending and receiving share this thread, so each frame is taken in before the next
            // is sent.
            link.Update();
        }
        // The world thinks only while the link stands.
        for (int i = 0; i < 3; ++i)
            runner_.frame(nullptr);
        // Closed only after the world's frames, which need the link.
        close(peer);
    }
    std::printf("%zu frames\n", frames);
}

TEST_F(LinkFuzz, NothingThatComesInBreaksTheLogin)
{
    ASSERT_TRUE(reaches(versionupdate::E_LOGIN));
    fuzz([] {});
}

TEST_F(LinkFuzz, NothingThatComesInBreaksThePlayerOrHisScene)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Brings the player back to the same scene before each link, or the remaining frames would
    // meet no scene and no player. The switch takes a while, so it plays on until the game has
    // left the waiting state.
    fuzz([this] {
        // Some messages end the scene, or the player.
        if (GetGameState() != E_MAINLOOP || !GetMainPlayer() || !GetMainPlayer()->GetParent() ||
            GetCurrentSceneID() != kLanternMarket) {
            GameManager::GetInstance()->SwitchScene(kLanternMarket, 0);
            playUntil([] { return GetGameState() != E_WAITINGENTERSCENE; });
        }
    });
}

}  // namespace
