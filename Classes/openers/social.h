// What others ask of chat, teams and unions without including their screens.
#pragma once

#include <span>
#include <string>

#include "Classes/net/records/unions.h"

class CPlayer;
class CScene;

bool IsMyFrined(unsigned playerId);          // CFriendPage
void AddFoundPlayer(const CPlayer& player);  // CAddfriendPage::addplayer: occupation, name, level, id
// CFriendPage asks the player.
void IsAgreeAddFriend(unsigned key, unsigned playerId, const std::string& text, const std::string& name);
void SetMercenaryId(const CPlayer& mercenary);  // CMercenaryNameBarPage, which copies what it shows
void ClearChatMessages();                       // CChatRoomPage::ClearMsg
void AskToLeaveTeamFor(int sceneId);            // CMyTeamMiniPage::MsgBox
bool IsTeamScene(int sceneId, int level);       // CMyTeamPage
bool IsInTeam();                                // CMyTeamPage::IsMeInTeam
void ClearTeamCandidates();                     // CTeamInvitationListPage::clearplayer
// CTeamInvitationListPage::addplayer
void AddTeamCandidate(int occupation, const std::string& name, int level, int id);
void CloseMyTeamPage();  // CMyTeamPage::Close(true), if it is shown
// The fallen companion with this id stands up beside the main player.
void ReLiveMercenary(int id);
// CPartnerSystemPage: false unless it has asked for them.
bool TakePartners(std::span<const Cmd::UnionMember> members);
// CTheChartsPage, while it is open.
void ListUnionsInCharts(std::span<const Cmd::tagUnionList::Union> unions);
