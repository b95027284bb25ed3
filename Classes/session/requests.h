// Requests that scripts and several screens share. Their answers come as messages of their own.
#pragma once

#include <string>

namespace Cmd {
struct tagInviteJoinTeam;
}

// The purpose tells who gets the answer: 0 the friends' list and the player's page, 2 a team, 3 a red packet,
// 4 the board of the thousand kills.
void RequestPlayerInfoByIdAndType(int id, const std::string& name, int purpose);

void BarHirePrompt();
void RequestOnlinePkOverData();
// The screens open with the answer.
void OpenJJCPage();
void OpenFightBossPage();
void RequestUnionBattle();
void RequestMonsterData();

// The reason of a refusal is a text for the inviter.
void AnswerTeamInvite(const Cmd::tagInviteJoinTeam& invite, bool accepts, unsigned reason = 0);

// --- Fights

void RequestEnterHuntScene();
void RequestEnterWorldBoss();
void Enter5V1PVPScene();
// To hunt this monster by himself. Who is in a team is asked to leave it instead.
void RequestGuaJi(unsigned monsterId);
void HireNow(unsigned playerId);
// By a value of Cmd::tagPVPRequest.
void AnswerDuel(unsigned inviterId, unsigned answer);
// The answers to a duel. Who mines or hunts can't accept: he is told so, and the inviter hears nothing.
void Aggre1V1VS(unsigned inviterId);
void DisAggre1V1VS(unsigned inviterId);
// Puts an item on, and has the player's script show it.
void PlayInheritSuccEffect(bool wear, const std::string& uuid);

// --- Purchases

// Has the server check what the main player has bought. What doesn't fit the record isn't sent.
void SendCheckReceiptMsgToServer(const std::string& product, const std::string& receipt);
