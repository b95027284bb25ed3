// Friends, invitations and unions.
#include "Classes/screens/social/friendpage.h"
#include "Classes/screens/social/invitefriendspage.h"
#include "Classes/screens/social/unionhallpage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

constexpr Row kSocial[] = {
    {"OpenFriendPage", openPage<CFriendPage>},
    {"OpenInviteFriendsPage", openPage<CInviteFriendsPage>},
    {"OpenUnionHallPage", openPage<CUnionHallPage>},
};

}  // namespace

void bindSocial(Package& package)
{
    package.addGlobals(kSocial);
}
