// Friends, invitations and unions.
#include <memory>
#include <optional>
#include <string>

#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/social/friends/invitefriendspage.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/screens/social/unions/myunionactivitiespage.h"
#include "Classes/screens/social/unions/myunionexercisespage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/social/unions/unionhallpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

void SetUnionBattleIsOpen(bool isOpen)
{
    // Both pages are told, so that the activities page and the battle page agree on whether the
    // battle is open.
    CallPage(&CMyUnionActivitiesPage::SetBattleIsOpen, isOpen);
    CallPage(&CUnionBattlePage::SetBattleIsOpen, isOpen);
}

// Nil for nobody.
void SetUnionBattleTheFirstPlayer(const std::optional<std::string>& json)
{
    CUnionBattlePage* page = GetPage<CUnionBattlePage>();
    // Leaves before anything is decoded, since without the page nobody would take the player.
    if (!page)
        return;
    // Stays null when the script gave nil, and that null pointer is how the page learns that
    // nobody is first.
    std::unique_ptr<CPlayer> player;
    // Only nil counts as nobody. An empty text is still a text: it makes a player and goes through
    // json_decode like any other.
    if (json) {
        player = std::make_unique<CPlayer>();
        player->json_decode(*json);
    }
    // Called in both cases, so that nil reaches the page too. The page takes over the ownership,
    // and the local pointer is empty afterwards.
    page->SetTheFirstPlayerInfo(std::move(player));
}

// Most rows of the union battle go to CUnionBattlePage, but SetUnionBattleLastData goes to the
// activities page. SetUnionBattleIsOpen is the one that reaches both.
constexpr Row kSocial[] = {
    {"OpenFriendPage", openPage<CFriendPage>},
    {"OpenInviteFriendsPage", openPage<CInviteFriendsPage>},
    {"GetMercenaryID1", onPage<&CMercenaryNameBarPage::GetMercenaryID1>},
    {"GetMercenaryID2", call<[] { return 0; }>},  // a second one never comes along
    {"OpenUnionHallPage", openPage<CUnionHallPage>},
    {"OpenUnionActivitiesPage", openWanted<CMyUnionActivitiesPage>},
    {"OpenUnionHuoDongPage", openPage<CMyUnionExercisesPage>},
    {"SetUnionBattleIsOpen", call<SetUnionBattleIsOpen>},
    {"SetUnionBattleLastData", onPage<&CMyUnionActivitiesPage::SetLastBattle>},
    {"OpenUnionBattlePage", openWanted<CUnionBattlePage>},
    {"SetUnionBattleAutoMatch", onPage<&CUnionBattlePage::SetAutoMatch>},
    {"SetUnionBattleNextLeftTime", onPage<&CUnionBattlePage::SetNextBattle>},
    {"SetUnionBattleBalanceLeftTime", onPage<&CUnionBattlePage::SetSettlement>},
    {"SetUnionBattleTheFirstPlayer", call<SetUnionBattleTheFirstPlayer>},
    {"SetTheFirstPlayerUnionName", onPage<&CUnionBattlePage::SetTheFirstPlayerUnionName>},
    {"SetTheFirstPlayerPoints", onPage<&CUnionBattlePage::SetTheFirstPlayerPoints>},
};

}  // namespace

void bindSocial(Package& package)
{
    package.addGlobals(kSocial);
}
