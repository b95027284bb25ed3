/*
 * Offers what can be done about a player named in the chat, among the friends or among the
 * blocked. Open picks the buttons by the list he was touched in and by his relation to the main
 * player, and stores his name and id. The handlers from Build close the menu and pass both on;
 * blocking and unblocking ask first.
 */
#include "Classes/screens/social/friends/popuppage.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/session.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

enum Id { DETAILS = 1000, ADD = 1001, CHAT = 1002, DELETE = 1003, BLOCK = 1004, UNBLOCK = 1005 };

enum Text { kReallyBlock = 150002, kReallyUnblock = 150003, kReallyBlockFriend = 150006 };

constexpr int kSound = 28;
constexpr float kGap = 5;

}  // namespace

void CPopUpPage::Build()
{
    CloseOnTapBeside();
    // Takes plain function pointers, so the actions can't capture the page; they get name and id
    // as they are at the tap.
    const auto offer = [this](unsigned button, void (*act)(const std::string& name, int id)) {
        OnClick(button, kSound, [this, act] {
            Close();
            act(m_name, m_id);
        });
    };
    offer(DETAILS, [](const std::string& name, int id) {
        RequestPlayerInfoByIdAndType(id, name, Cmd::tagSearchPlayer::kShow);
    });
    offer(ADD, [](const std::string& name, int) { RequestFriendship(name); });
    offer(CHAT, [](const std::string& name, int) { OpenPrivateChat(name); });
    offer(DELETE, [](const std::string& name, int) { EndFriendship(name); });
    offer(BLOCK, [](const std::string& name, int) {
        // Blocking also ends a friendship, so a friend gets a question of his own.
        const bool isFriend = Me().GetFrinedId(name) >= 0;
        Ask(isFriend ? kReallyBlockFriend : kReallyBlock, [name] { BlockPlayer(name); });
    });
    offer(UNBLOCK,
          [](const std::string& name, int) { Ask(kReallyUnblock, [name] { UnblockPlayer(name); }); });
}

void CPopUpPage::Open(const std::string& name, int id, POPFROMPAGE from)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    PlayUiSoundEffect(kOpenSound);
    m_name = name;
    m_id = id;
    const bool isBlocked = player->IsPlayerBlocked(name);
    Show(DETAILS, from != kFromBlocked);
    // A stranger in the chat who isn't blocked gets ADD, CHAT, BLOCK and DETAILS; somebody from
    // the blocked list gets UNBLOCK alone.
    Show(ADD, from == kFromChat && player->GetFrinedId(name) < 0);
    Show(CHAT, from == kFromFriends || (from == kFromChat && !isBlocked));
    Show(DELETE, from == kFromFriends);
    Show(BLOCK, from == kFromChat && !isBlocked);
    Show(UNBLOCK, from == kFromBlocked || (from == kFromFriends && isBlocked));
    Stack({BLOCK, UNBLOCK, DELETE, ADD, CHAT, DETAILS}, 0, kGap, GetRect().left);
    BeginPopup();
}

void CPopUpPage::DrawOver()
{
    const float middle = Centre(GetRect()).x, width = TextWidth(m_name), top = GetRect().bottom;
    // The panel is twice as wide as the name: for 80 units it reaches 80 to either side of the
    // middle, and the text starts 40 left of it.
    DrawPanel({middle - width, middle + width, top - 8, top + TextHeight()}, "StaticNormal7");
    DrawText(m_name, middle - width / 2, top, {.colour = 0xFF00FF00});
}
