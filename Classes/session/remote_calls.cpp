// Calls between the game server and scripts.
#include "Classes/net/session_records.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/script_calls.h"

namespace {
// Scripts were written against these.
constexpr int32_t kLongestAnswer = 255;
constexpr size_t kLongestArgument = 59999;
}  // namespace

void GameManager::HandleReMoteCall(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagRemoteCallAnswer>();
    // A negative length becomes 0 and one of 300 becomes 255.
    const int32_t length = std::clamp<int32_t>(answer.length, 0, kLongestAnswer);
    m_pScriptCalls->onRemoteCallReturn(answer.callId, msg.text(sizeof answer, length));
}

void GameManager::HandleReMoteCallNoBlock(const RecordReader& msg)
{
    const auto call = msg.as<Cmd::tagRemoteCall>();
    // If inflating fails, the function is still called, with an empty argument.
    std::string argument = msg.inflate(sizeof call, call.length).value_or("");
    // Cuts at the first zero byte, or at 59999 bytes if none comes before.
    argument.resize(strnlen(argument.c_str(), kLongestArgument));
    m_pScriptCalls->callPublicScript(std::string(Cmd::text(call.function)), argument);
}

// Takes no length from the record: the text is what follows it.
void GameManager::HandleParamClientClall(const RecordReader& msg)
{
    const auto call = msg.as<Cmd::tagClientCall>();
    m_pScriptCalls->callPlayerScript(std::string(Cmd::text(call.function)), msg.text(sizeof call));
}
