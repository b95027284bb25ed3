// What tracks and scripts do to the belongings of the role in the game.
#include <charconv>
#include <istream>

#include "host/server/game_server.h"

namespace host {

namespace {

// "set gold 500", "set VIT_POINT 0", "set motto 夜行"
bool obeySet(Player& player, std::istream& words)
{
    std::string name, value;
    if (!(words >> name >> value))
        return false;
    int number = 0;
    const auto [end, failure] = std::from_chars(value.data(), value.data() + value.size(), number);
    const bool isNumber = failure == std::errc() && end == value.data() + value.size();
    if (findAmount(player.role.purse, name))
        return isNumber && number >= 0 && player.setAmount(name, number);
    player.set(name, isNumber ? Role::Variable(number) : value);
    return true;
}

bool obeyGive(Player& player, std::istream& words)
{
    std::string key;
    int count = 0;
    return words >> key >> count && player.hasRoom(key, count) && player.give(key, count);
}

void save(Player& player, const Json& call)
{
    if (call.at(0).isText())
        player.set(call.at(0).text(), call.at(1).number());
}

}  // namespace

void addBelongingAnswers(GameServer& server)
{
    server.onOrder("set", obeySet);
    server.onOrder("give", obeyGive);
    server.onCall("savevarint", save);
    server.onCall("savecurvarforever", save);
}

}  // namespace host
