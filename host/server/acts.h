// How the server calls what answers a request: the parameters say what it needs. The first one is the
// GameLink, or the Player, and then it is called only while a role of his is in the game. The others are made
// of the request.
#pragma once

#include <cstdlib>
#include <functional>
#include <tuple>
#include <type_traits>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/record.h"
#include "host/server/player.h"

namespace host {

// The relayed ones come in an envelope, for the players around or for the server that keeps the role.
enum class Request { Login, Game, Extended, Relayed, RelayedExtended };

// How a record of this type comes, and its number.
template <class Record>
std::pair<Request, int> requestOf()
{
    const Record record{};
    if constexpr (std::is_base_of_v<Cmd::tagGameMsgEx, Record>)
        return {Request::Extended, record.subCode};
    else
        return {std::is_base_of_v<Cmd::tagLoginMsg, Record> ? Request::Login : Request::Game, record.byParam};
}

// Without a player it does nothing, and gives what stands for that: false, or "".
template <class Result, class Who, class... Rest>
std::function<Result(GameLink&, Rest...)> byLink(Realm* const& realm, std::function<Result(Who, Rest...)> act)
{
    if constexpr (std::is_same_v<Who, GameLink&>)
        return act;
    else
        return [&realm, act = std::move(act)](GameLink& link, Rest... rest) {
            const Role* role = realm ? realm->player() : nullptr;
            if (!role || link.account() != role->account)
                return Result();
            Player player(link, *realm);
            return act(player, rest...);
        };
}

// The record itself, or the reader for what follows it.
template <class Record, class Part>
Part partOf(const RecordReader& request)
{
    if constexpr (std::is_same_v<Part, const RecordReader&>) {
        return request;
    } else {
        static_assert(std::is_same_v<Part, Record>, "it would answer another record");
        return request.as<Record>();
    }
}

template <class Record, class Who, class... Parts>
auto answerBy(Realm* const& realm, std::function<void(Who, Parts...)> act)
{
    return byLink(realm, std::function([act = std::move(act)](Who who, const RecordReader& request) {
                      act(who, partOf<Record, Parts>(request)...);
                  }));
}

// The next one of the arguments with which a script calls, or all of them for a Json. Numbers may come as
// texts.
template <class Argument>
Argument nextArgument(const Json& call, size_t& place)
{
    const Json value = call.at(place++);
    if constexpr (std::is_same_v<Argument, Json>)
        return call;
    else if constexpr (std::is_same_v<Argument, std::string>)
        return value.text();
    else
        return static_cast<Argument>(value.isText() ? std::atoi(value.text()) : value.number<int>());
}

// A text that is no JSON is the only argument.
template <class Who, class... Arguments>
auto functionBy(Realm* const& realm, std::function<void(Who, Arguments...)> act)
{
    return byLink(realm, std::function([act = std::move(act)](Who who, const std::string& text) {
                      Json call = Json::parse(text);
                      if (!call)
                          call = Json::array({text});
                      [[maybe_unused]] size_t place = 0;
                      const std::tuple<std::remove_cvref_t<Arguments>...> arguments{
                          nextArgument<std::remove_cvref_t<Arguments>>(call, place)...};
                      std::apply(act, std::tuple_cat(std::tie(who), arguments));
                      return std::string();
                  }));
}

}  // namespace host
