// Requests that scripts and several screens share. Their answers come as messages of their own.
#pragma once

#include <string>

// The purpose tells who gets the answer: 0 the friends' list and the player's page, 2 a team, 3 a red packet,
// 4 the board of the thousand kills.
void RequestPlayerInfoByIdAndType(int id, const std::string& name, int purpose);

void BarHirePrompt();
void RequestOnlinePkOverData();
// The screens open with the answer.
void OpenJJCPage();
void OpenFightBossPage();
void RequestMonsterData();

// Has the server check what the main player has bought. What doesn't fit the record isn't sent.
void SendCheckReceiptMsgToServer(const std::string& product, const std::string& receipt);
