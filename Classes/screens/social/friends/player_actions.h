// What a player can do about another one, wherever he has met him.
#pragma once

#include <string>

// Says so, unless his list is full or the other one is blocked. The id may be unknown: 0.
void RequestFriendship(const std::string& name, int id = 0);
// Nothing for a stranger.
void EndFriendship(const std::string& name);
// Opens the chat room, if need be, for a message to him.
void OpenPrivateChat(const std::string& name);
// Also ends their friendship.
void BlockPlayer(const std::string& name);
void UnblockPlayer(const std::string& name);
