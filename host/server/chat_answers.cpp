// What is said reaches everybody, and some answer; voices, red packets, and whom the player won't hear.
#include <istream>
#include <map>

#include "Classes/net/records/chat.h"
#include "Classes/net/records/voice.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Carries chat lines, voices, red packets and blocked names between the client and a realm whose
// other people are made up. Lines go back to the player himself through say, and a private one to
// a neighbour also draws a fixed answer. Voices stay in the realm's memory under an id that the
// client later sends to fetch them. Opening a packet and listing its receivers share kInPacket, so
// both show the same sum for him.
constexpr const char* kAnswer = "在呢。今晚灯市见！";
constexpr uint32_t kInPacket = 88;

using Voices = std::map<std::string, std::vector<uint8_t>>;

// The text is no field of the record but follows it. Its length is counted in bytes, not
// characters, plus one: "ab" gives 3.
void say(Player& player, uint32_t type, std::string_view sender, std::string_view receiver,
         std::string_view text, uint32_t vipLevel = 0)
{
    Cmd::tagMsgChat line{};
    line.chattype = type;
    Cmd::setText(line.sender, sender);
    Cmd::setText(line.receiver, receiver);
    line.vipLevel = vipLevel;
    line.num = static_cast<uint32_t>(text.size() + 1);
    player.send(RecordWriter(line).addText(text, line.num));
}

// "say private 燕小七 在吗？"
bool obeySay(Player& player, std::istream& words)
{
    static const std::map<std::string, uint32_t> kTypes = {{"world", Cmd::kChatWorld},
                                                           {"private", Cmd::kChatPrivate},
                                                           {"system", Cmd::kChatSystem},
                                                           {"union", Cmd::kChatUnion},
                                                           {"team", Cmd::kChatTeam}};
    std::string type, name, text;
    // getline takes the rest of the line, so the text may hold spaces. An unknown type is refused
    // here, before at() could throw on it.
    if (!(words >> type >> name) || !std::getline(words >> std::ws, text) || !kTypes.contains(type))
        return false;
    say(player, kTypes.at(type), name, player.role.name, text);
    return true;
}

void passOn(Player& player, Cmd::tagMsgChat line, const RecordReader& request)
{
    // What was typed in a shout is not repeated; a fixed line with the player's name takes its
    // place.
    if (line.chattype == Cmd::kChatShout)
        return say(player, Cmd::kChatSystem, "", "", player.role.name + " 邀大家同去渡口。");
    const std::string receiver(Cmd::text(line.receiver));
    // The sender is taken from the role, whatever the record says, and the text is read from right
    // behind the record.
    say(player, line.chattype, player.role.name, receiver, request.text(sizeof line, line.num),
        player.realm.earnedVipLevelOf(player.role));
    // The names change places, so the answer comes from the one he wrote to. Nobody answers to a
    // name that isn't a neighbour's.
    if (line.chattype == Cmd::kChatPrivate && player.realm.findNeighbour(0, receiver))
        say(player, Cmd::kChatPrivate, receiver, player.role.name, kAnswer);
}

void keepVoice(Player& player, Cmd::tagVChatMessageSegment voice, const RecordReader& request)
{
    Voices& voices = player.realm.memory.get<Voices>();
    const auto data = request.bytes(sizeof voice, voice.length);
    // Ids count from "voice-1". They stay unique because voices are added here and not removed;
    // dropping one would let the next overwrite another.
    const std::string id = "voice-" + std::to_string(voices.size() + 1);
    voices[id] = {data.begin(), data.end()};
    Cmd::setText(voice.uuid, id);
    // The answer carries the new id but no sound, so its length must be 0.
    voice.length = 0;
    player.send(voice);
}

void sendVoice(Player& player, Cmd::tagGetVoice answer)
{
    const Voices& voices = player.realm.memory.get<Voices>();
    const auto voice = voices.find(std::string(Cmd::text(answer.uuid)));
    // An unknown id gets no answer at all.
    if (voice == voices.end())
        return;
    answer.length = static_cast<uint32_t>(voice->second.size());
    player.send(RecordWriter(answer).addBytes(voice->second));
}

void openPacket(Player& player, Cmd::tagGrabRedPacket packet)
{
    player.setAmount("money", player.role.purse.money + kInPacket);
    Cmd::tagRedPacketGrabbed answer{};
    answer.id = packet.id;
    answer.amount = kInPacket;
    player.send(answer);
}

// The first of the made-up players has handed it out; the others were quick, and so was he who asks.
void listReceivers(Player& player)
{
    // front() needs the realm to have at least one neighbour.
    const Role& owner = player.realm.neighbours.front().role;
    Cmd::tagHongBaoList packet{};
    packet.ownerId = owner.id;
    Cmd::setText(packet.ownerName, owner.name);
    std::vector<Cmd::tagHongBaoList::Receiver> receivers;
    // The total is summed up as rows are added, so it can't differ from the amounts listed.
    const auto give = [&](const Role& role, uint32_t amount) {
        Cmd::setText(receivers.emplace_back().name, role.name);
        receivers.back().amount = amount;
        packet.infoValue += amount;
    };
    // The amount hangs on the id alone and is the same each time: id 12 gives 30 + 5 * 10 = 80,
    // and for ids from 0 up it lies between 30 and 90.
    for (const Neighbour& neighbour : player.realm.neighbours)
        give(neighbour.role, 30 + neighbour.role.id % 7 * 10);
    give(player.role, kInPacket);
    packet.headlineValue = 500;
    packet.receiverCount = static_cast<uint32_t>(receivers.size());
    RecordWriter answer(packet);
    for (const auto& receiver : receivers)
        answer.add(receiver);
    player.send(answer);
}

void block(Player& player, const std::string& name, int blocks)
{
    // Any number other than 1 lifts the block.
    if (blocks == 1)
        player.role.blockedNames.insert(name);
    else
        player.role.blockedNames.erase(name);
    player.call(blocks == 1 ? "blocked" : "unblocked", name);
}

}  // namespace

void addChatAnswers(GameServer& server)
{
    server.onOrder("say", obeySay);
    server.on<Cmd::tagMsgChat>(passOn);
    server.on<Cmd::tagVChatMessageSegment>(keepVoice);
    server.on<Cmd::tagGetVoice>(sendVoice);
    server.on<Cmd::tagGrabRedPacket>(openPacket);
    server.on<Cmd::tagRedPacketReceivers>(listReceivers);
    server.onCall("Request_Block_Friend", block);
}

}  // namespace host
