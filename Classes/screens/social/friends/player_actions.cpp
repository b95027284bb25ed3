/*
 * Sends friendship requests, opens a private chat and blocks or unblocks a player, for the menus
 * that know him by name. Friendships go to the server as records, while blocking runs one script
 * function with a flag for the direction. Nothing is kept between calls: a friend's id is looked
 * up from his name when it is needed.
 */
#include "Classes/screens/social/friends/player_actions.h"

#include "Classes/net/records/social.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

class CFriendPage;

namespace {

constexpr int kHasAsked = 30470;
constexpr const char* kBlock = "s_Request_Block_Friend";
enum { kBlocked = 1, kUnblocked = 2 };

}  // namespace

void RequestFriendship(const std::string& name, int id)
{
    const CPlayer* player = GetMainPlayer();
    // If the check refuses, neither the request nor the notice below goes out.
    if (!player || !player->CheckCanAddFriend(true, name))
        return;
    Cmd::tagAddFriend request{};
    Cmd::setText(request.text, name);
    request.playerId = static_cast<uint32_t>(id);
    constexpr uint32_t kNothingFollows = 0;
    // A 32-bit zero follows the record, hence the writer instead of the bare record.
    SendRequest(Repeatable(RecordWriter(request).add(kNothingFollows).bytes()), " ,inviterid:%d ,target:%s",
                id, request.text);
    TNoastL({ga::language::formatText(kHasAsked, MakePlain(name))});
}

void EndFriendship(const std::string& name)
{
    const CPlayer* player = GetMainPlayer();
    // Negative stands for a stranger as well as for a missing main player; 0 passes as an id.
    const int id = player ? player->GetFrinedId(name) : -1;
    if (id < 0)
        return;
    Cmd::tagDeleteFriend request{};
    request.playerId = static_cast<uint32_t>(id);
    SendRequest(Repeatable(request), " ,roleid:%d", id);
}

void OpenPrivateChat(const std::string& name)
{
    ClosePage<CFriendPage>();
    CChatRoomPage* room = GetPage<CChatRoomPage>();
    if (!room)
        return;
    if (!room->IsVisible())
        room->Open();
    room->InsertPrivateChatName(name);
}

void BlockPlayer(const std::string& name)
{
    // Sends nothing for a stranger, so he can be blocked too.
    EndFriendship(name);
    AskAsPlayer([name](CPlayer& player) { player.ExcuteScriptFunction(kBlock, name.c_str(), kBlocked); });
}

void UnblockPlayer(const std::string& name)
{
    AskAsPlayer([name](CPlayer& player) { player.ExcuteScriptFunction(kBlock, name.c_str(), kUnblocked); });
}
