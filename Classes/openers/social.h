// What others ask of chat, teams and unions without including their screens.
#pragma once

#include <span>
#include <string>

#include "Classes/net/records/unions.h"

class CPlayer;
class CScene;

void ShowChatText(bool show);                // CChatPage::ShowText
bool GetNewMailShow();                       // CMailListPage
bool IsMyFrined(unsigned playerId);          // CFriendPage
void AddFoundPlayer(const CPlayer& player);  // CAddfriendPage::addplayer: occupation, name, level, id
// CFriendPage asks the player.
void IsAgreeAddFriend(unsigned key, unsigned playerId, const std::string& text, const std::string& name);
bool IsUnionBattleRankLive();                   // CUnionBattlePage is shown, with its live ranking
void SetMercenaryId(const CPlayer& mercenary);  // CMercenaryNameBarPage, which copies what it shows
void NoteUnionBattleScene(bool isInIt);    // CUnionBattlePage: gets ready in its scene, and opens after it
void ClearChatMessages();                  // CChatRoomPage::ClearMsg
void UpdateChatVoice();                    // every frame, for what CChatRoomPage sends and plays
void AskToLeaveTeamFor(int sceneId);       // CMyTeamMiniPage::MsgBox
bool IsTeamScene(int sceneId, int level);  // CMyTeamPage
void AddNoticeToChat(const std::string& line);  // CChatRoomPage::decodechatcontent, on channel 3
bool IsInTeam();                                // CMyTeamPage::IsMeInTeam
void OpenMyTeamPage();                          // CMyTeamPage::Open(-1)
void ClearTeamCandidates();                     // CTeamInvitationListPage::clearplayer
// CTeamInvitationListPage::addplayer
void AddTeamCandidate(int occupation, const std::string& name, int level, int id);
void SetTeamListScene(int sceneId, bool isElite);  // CTeamListPage
// CPartnerSystemPage::Open; it comes back to the stage selection with the same values.
void OpenPartnerSystemPage(int sceneId, int state, int chapter, int openedFrom);
void CloseMyTeamPage();               // CMyTeamPage::Close(true), if it is shown
void OpenMyTeamMiniPage(int teamId);  // CMyTeamMiniPage::Open
void ResetMercenaryNameBarPage();     // CMercenaryNameBarPage::Reset
void CheckMercenaryState();           // every frame of a fight: his script hears of his companion
// The fallen companion with this id stands up beside the main player.
void ReLiveMercenary(int id);
// CPartnerSystemPage: false unless it has asked for them.
bool TakePartners(std::span<const Cmd::UnionMember> members);
// CTheChartsPage, while it is open.
void ListUnionsInCharts(std::span<const Cmd::tagUnionList::Union> unions);
