// What others ask of chat, teams and unions without including their screens.
#pragma once

#include <string>

bool IsMyFrined(unsigned playerId);  // CFriendPage
// CFriendPage asks the player.
void IsAgreeAddFriend(unsigned key, unsigned playerId, const std::string& text, const std::string& name);
void ClearChatMessages();  // CChatRoomPage::ClearMsg
void CloseMyTeamPage();    // CMyTeamPage::Close(true), if it is shown
// The fallen companion with this id stands up beside the main player.
void ReLiveMercenary(int id);
