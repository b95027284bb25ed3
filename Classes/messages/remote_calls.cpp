// Calls between the game server and scripts.
#include "Classes/messages/remote_calls.h"

#include <optional>

#include "Classes/lua/lua_script.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/session.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"

namespace {
// Scripts were written against these.
constexpr int32_t kLongestAnswer = 255;
constexpr size_t kLongestArgument = 59999;
// The server takes no longer record.
constexpr size_t kLongestCall = 60000;

// Completes a call with its text. Nothing when it becomes too long.
template <class Call>
std::optional<RecordWriter> complete(Call& call, std::string_view function, std::string_view text)
{
    // The 1 is the closing zero. It counts towards the limit, so record, text and zero together
    // may take 60000 bytes at most.
    if (sizeof call + text.size() + 1 > kLongestCall)
        return std::nullopt;
    Cmd::setText(call.function, function);
    // The length includes the closing zero: for the text "abc" it is 4. It is written into the
    // caller's own call, which is why the callers can log call.length afterwards.
    call.length = static_cast<int32_t>(text.size() + 1);
    return RecordWriter(call).addBytes(text).add('\0');
}

}  // namespace

void SendNotifyToServer(const std::string& function, const std::string& text, unsigned target)
{
    Cmd::tagParamNotify call{};
    call.target = target;
    // A text that is too long is dropped silently here, as this function returns nothing.
    if (auto record = complete(call, function, text))
        SendRequest(record->bytes(), " ,num:%d ,target:%u ,data:%s, funname:%s", call.length, target,
                    text.c_str(), function.c_str());
}

bool rcall_NoBlock(const char* function, const std::string& text, const char* callback)
{
    AwaitAnswers();
    Cmd::tagRemoteCallNoBlock call{};
    Cmd::setText(call.callback, callback);
    auto record = complete(call, function, text);
    // Without a record the right side isn't evaluated, so nothing is sent and the caller gets
    // false.
    return record && SendMsgToServer(record->bytes());
}

bool SendRemoteCall(const char* function, int callId, const std::string& text)
{
    AwaitAnswers();
    Cmd::tagRemoteCall call{};
    // The server's answer bears this number back, and HandleReMoteCall passes it on to find the
    // script that waits.
    call.callId = callId;
    auto record = complete(call, function, text);
    return record && SendRequest(record->bytes(), " ,uid:%d ,num:%d ,data:%s, funname:%s", callId,
                                 call.length, text.c_str(), function);
}

namespace {

void HandleReMoteCall(const Cmd::tagRemoteCall& answer, const RecordReader& msg)
{
    // A negative length becomes 0 and one of 300 becomes 255.
    const int32_t length = std::clamp<int32_t>(answer.length, 0, kLongestAnswer);
    CToLuaScriptMgr::GetInstance()->onremoatecallreturn(answer.callId, msg.text(sizeof answer, length));
}

void HandleReMoteCallNoBlock(const Cmd::tagRemoteCallNoBlock& call, const RecordReader& msg)
{
    // The argument travels deflated. If it can't be inflated, the callback still runs, with an
    // empty text.
    std::string argument = msg.inflate(sizeof call, call.length).value_or("");
    // Cuts the text at its first zero byte, or at the limit if none comes earlier. The bytes "ab",
    // zero, "cd" leave "ab".
    argument.resize(strnlen(argument.c_str(), kLongestArgument));
    callIn(GetPublicScript(), std::string(Cmd::text(call.callback)).c_str(), argument);
}

// Runs a function that the server names on the player's script, with the text behind the record as
// its argument.
void HandleParamClientClall(const Cmd::tagClientCall& call, const RecordReader& msg, CPlayer& player)
{
    player.ExcuteScriptFunction(std::string(Cmd::text(call.function)).c_str(), msg.text(sizeof call).c_str());
}

}  // namespace

void addRemoteCallMessages(MessageTables& tables)
{
    tables.on(HandleReMoteCall, "MSG_CG_PARAM_REMOTECALL");
    tables.on(HandleReMoteCallNoBlock, "MSG_CG_PARAM_REMOTECALL_NOBLOCK");
    tables.on(HandleParamClientClall, "MSG_CG_PARAM_CLIENTCALL");
}
