/*
 * Carries calls by name between the client's scripts and the server, in both directions. A
 * request's function name is looked up among the registered functions, which get the text behind
 * the fixed record; depending on the kind of request, the result is dropped, sent back, or handed
 * to a callback. Relayed requests are unwrapped here and passed to the handler registered for the
 * record inside.
 */
#include "host/server/script_answers.h"

#include <istream>

#include "Classes/net/records/requests.h"
#include "Classes/net/records/session.h"
#include "host/server/game_server.h"

namespace host {

// The text follows the fixed record and ends with a zero byte.
void callClient(GameLink& link, std::string_view function, std::string_view text)
{
    Cmd::tagClientCall call{};
    Cmd::setText(call.function, function);
    link.send(RecordWriter(call).addBytes(text).add('\0'));
}

void notifyClient(GameLink& link, Script script, std::string_view function, std::string_view text)
{
    Cmd::tagParamNotify call{};
    call.target = script == Script::Player;
    Cmd::setText(call.function, function);
    link.sendPacked(call, text);
}

template <class Call>
std::string GameServer::runFunction(GameLink& link, const RecordReader& request)
{
    const auto call = request.as<Call>();
    const auto found = functions_.find(Cmd::text(call.function));
    // An unknown name gives an empty result, just like a function that returns nothing, so a
    // caller who waits still gets an answer.
    return found == functions_.end() ? "" : found->second(link, request.text(sizeof call));
}

// The envelopes for the servers behind this one.
template <class Envelope>
void GameServer::answerRelayed(GameLink& link, const RecordReader& request)
{
    const auto envelope = request.as<Envelope>();
    // The envelope's length limits what the inner record may read.
    const RecordReader record(request.bytes(sizeof envelope, envelope.length));
    const auto header = record.as<Cmd::tagGameMsgEx>();
    // Extended messages share one byParam, so they are told apart by their subCode. Each kind has
    // its own key, which keeps equal numbers of the two from meeting. A record without a handler
    // is dropped.
    const auto found = answers_.find(header.byParam == Cmd::kExtendedMessage
                                         ? std::pair(Request::RelayedExtended, int{header.subCode})
                                         : std::pair(Request::Relayed, int{header.byParam}));
    if (found != answers_.end())
        found->second(link, record);
}

void GameServer::addScriptAnswers()
{
    on<Cmd::tagParamNotify>([this](GameLink& link, const RecordReader& request) {
        runFunction<Cmd::tagParamNotify>(link, request);
    });
    on<Cmd::tagRemoteCall>([this](GameLink& link, Cmd::tagRemoteCall call, const RecordReader& request) {
        const std::string result = runFunction<Cmd::tagRemoteCall>(link, request);
        // The length leaves out the zero byte that is added after the result.
        call.length = static_cast<int32_t>(result.size());
        link.send(RecordWriter(call).addBytes(result).add('\0'));
    });
    on<Cmd::tagRemoteCallNoBlock>(
        [this](GameLink& link, Cmd::tagRemoteCallNoBlock call, const RecordReader& request) {
            const std::string result = runFunction<Cmd::tagRemoteCallNoBlock>(link, request);
            // Without the name of a callback the function still runs, but its result goes nowhere.
            if (call.callback[0])
                link.sendPacked(call, result);
        });
    on<Cmd::tagRelay>(
        [this](GameLink& link, const RecordReader& request) { answerRelayed<Cmd::tagRelay>(link, request); });
    on<Cmd::tagCmdToMe>([this](GameLink& link, const RecordReader& request) {
        answerRelayed<Cmd::tagCmdToMe>(link, request);
    });
    onOrder("call", [](GameLink& link, std::istream& words) {
        std::string function, text;
        // The text may be empty; only a missing function name makes the order fail.
        if (words >> function) {
            std::getline(words >> std::ws, text);
            callClient(link, function, text);
        }
        return !function.empty();
    });
    setFunction("echo", [](GameLink&, const std::string& text) { return text; });
}

}  // namespace host
