// What other players ask of the main player, and his mail.
#include "Classes/net/records/social.h"

#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/interface.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"

void HandleAddFriend(const RecordReader& msg)
{
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->addfriendtishi(msg, static_cast<int>(msg.as<Cmd::tagAddFriend>().occupation));
}

void HandleNewMail(const RecordReader& msg)
{
    const auto mail = msg.as<stMailTitle>(sizeof(Cmd::tagGameMsg));
    GetMainPlayer()->addmail(&mail);
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->setmailstate(true);
}

void HandleOnBeFightInLadder(const RecordReader& msg)
{
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->addladderfightfailtishi(msg);
}
