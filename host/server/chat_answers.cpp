// What is said reaches everybody, and some answer; voices, red packets, and whom the player won't hear.
#include <algorithm>
#include <istream>
#include <map>
#include <memory>

#include "Classes/data/json.h"
#include "Classes/net/records/chat.h"
#include "Classes/net/records/voice.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr const char* kAnswer = "在呢。今晚灯市见！";
constexpr uint32_t kInPacket = 88;

using Voices = std::map<std::string, std::vector<uint8_t>>;

void say(GameLink& link, uint32_t type, std::string_view sender, std::string_view receiver,
         std::string_view text, uint32_t vipLevel = 0)
{
    Cmd::tagMsgChat line{};
    line.chattype = type;
    Cmd::setText(line.sender, sender);
    Cmd::setText(line.receiver, receiver);
    line.vipLevel = vipLevel;
    line.num = static_cast<uint32_t>(text.size() + 1);
    link.send(RecordWriter(line).addText(text, line.num));
}

uint32_t vipLevelOf(const Role& role)
{
    static const zConfigTable ranks(readTable("data/viplist.csv"));
    uint32_t level = 0;
    while (ranks.row(level + 1) && role.purse.vipExp >= ranks.cellToUInt32(level + 1, "vipvalue"))
        ++level;
    return level;
}

// "say private 燕小七 在吗？"
bool obeySay(GameLink& link, Realm& realm, std::istream& words)
{
    static const std::map<std::string, uint32_t> kTypes = {{"world", Cmd::kChatWorld},
                                                           {"private", Cmd::kChatPrivate},
                                                           {"system", Cmd::kChatSystem},
                                                           {"union", Cmd::kChatUnion},
                                                           {"team", Cmd::kChatTeam}};
    std::string type, name, text;
    if (!(words >> type >> name) || !std::getline(words >> std::ws, text) || !kTypes.contains(type))
        return false;
    const Role* listener = realm.player();
    say(link, kTypes.at(type), name, listener ? listener->name : "", text);
    return true;
}

void passOn(GameLink& link, Realm& realm, const RecordReader& request)
{
    const auto line = request.as<Cmd::tagMsgChat>();
    const Role* role = realm.player();
    if (!role)
        return;
    if (line.chattype == Cmd::kChatShout)
        return say(link, Cmd::kChatSystem, "", "", role->name + " 邀大家同去渡口。");
    const std::string receiver(Cmd::text(line.receiver));
    say(link, line.chattype, role->name, receiver, request.text(sizeof line, line.num), vipLevelOf(*role));
    const auto isReceiver = [&](const Neighbour& neighbour) { return neighbour.role.name == receiver; };
    if (line.chattype == Cmd::kChatPrivate && std::ranges::any_of(realm.neighbours, isReceiver))
        say(link, Cmd::kChatPrivate, receiver, role->name, kAnswer);
}

void keepVoice(GameLink& link, Voices& voices, const RecordReader& request)
{
    auto voice = request.as<Cmd::tagVChatMessageSegment>();
    const auto data = request.bytes(sizeof voice, voice.length);
    const std::string id = "voice-" + std::to_string(voices.size() + 1);
    voices[id] = {data.begin(), data.end()};
    Cmd::setText(voice.uuid, id);
    voice.length = 0;
    link.send(voice);
}

void sendVoice(GameLink& link, const Voices& voices, const RecordReader& request)
{
    auto answer = request.as<Cmd::tagGetVoice>();
    const auto voice = voices.find(std::string(Cmd::text(answer.uuid)));
    if (voice == voices.end())
        return;
    answer.length = static_cast<uint32_t>(voice->second.size());
    link.send(RecordWriter(answer).addBytes(voice->second));
}

// The first of the made-up players has handed it out; the others were quick, and so was he who asks.
void listReceivers(GameLink& link, const Realm& realm)
{
    const Role& owner = realm.neighbours.front().role;
    Cmd::tagHongBaoList packet{};
    packet.ownerId = owner.id;
    Cmd::setText(packet.ownerName, owner.name);
    std::vector<Cmd::tagHongBaoList::Receiver> receivers;
    const auto give = [&](const Role& role, uint32_t amount) {
        Cmd::setText(receivers.emplace_back().name, role.name);
        receivers.back().amount = amount;
        packet.infoValue += amount;
    };
    for (const Neighbour& neighbour : realm.neighbours)
        give(neighbour.role, 30 + neighbour.role.id % 7 * 10);
    for (const Role& role : realm.roles)
        if (role.id == realm.playerId)
            give(role, kInPacket);
    packet.headlineValue = 500;
    packet.receiverCount = static_cast<uint32_t>(receivers.size());
    RecordWriter answer(packet);
    for (const auto& receiver : receivers)
        answer.add(receiver);
    link.send(answer);
}

}  // namespace

void addChatAnswers(GameServer& server, Realm& realm)
{
    server.setOrder("say", [&](GameLink& link, std::istream& words) { return obeySay(link, realm, words); });
    server.setAnswer(Request::Game, 30,
                     [&](GameLink& link, const RecordReader& request) { passOn(link, realm, request); });
    const auto voices = std::make_shared<Voices>();
    server.setAnswer(Request::Game, 123,
                     [=](GameLink& link, const RecordReader& request) { keepVoice(link, *voices, request); });
    server.setAnswer(Request::Game, 124,
                     [=](GameLink& link, const RecordReader& request) { sendVoice(link, *voices, request); });
    server.setAnswer(Request::Extended, 427, [&](GameLink& link, const RecordReader& request) {
        const Role* role = realm.player();
        if (!role)
            return;
        setAmount(link, realm, "money", role->purse.money + kInPacket);
        Cmd::tagRedPacketGrabbed answer{};
        answer.id = request.as<Cmd::tagGrabRedPacket>().id;
        answer.amount = kInPacket;
        link.send(answer);
    });
    server.setAnswer(Request::Extended, 429,
                     [&](GameLink& link, const RecordReader&) { listReceivers(link, realm); });
    server.setFunction("Request_Block_Friend", [&](GameLink& link, const std::string& text) {
        const Json arguments = Json::parse(text);
        const std::string name = arguments.at(0).text();
        const bool blocks = arguments.at(1).number() == 1;
        if (Role* role = realm.player())
            blocks ? void(role->blockedNames.insert(name)) : void(role->blockedNames.erase(name));
        callClient(link, blocks ? "blocked" : "unblocked", name);
        return "";
    });
}

}  // namespace host
