// The code that brings friends into the game, what three of them have brought the player, and the one code
// that he can use himself.
#include <algorithm>
#include <memory>
#include <vector>

#include "Classes/net/records/invites.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr const char* kOwnCode = "YUJING7";
constexpr const char* kFriendsCode = "DENGSHI";
constexpr int kNoSuchCode = 198141, kAlreadyUsed = 198142;  // texts

struct Invites {
    enum State { kUnused, kUsed, kRewarded };

    const zConfigTable rewards{readTable("data/invitecode.csv")};
    uint32_t invited = 3;
    std::vector<uint32_t> taken = {};
    uint32_t state = kUnused;  // of the reward for a friend's code
};

void tellProgress(GameLink& link, const Invites& invites)
{
    Cmd::tagInviteCode progress{};
    progress.invited = invites.invited;
    progress.state = invites.state;
    Cmd::setText(progress.code, kOwnCode);
    link.sendList(progress, invites.taken);
}

void giveReward(GameLink& link, Realm& realm, const Invites& invites, uint32_t row, const std::string& side)
{
    for (const char* place : {"1", "2", "3"})
        give(link, realm, invites.rewards.cell(row, side + "goodsname" + place),
             invites.rewards.cellToInt32(row, side + "goodsnum" + place));
}

void takeReward(GameLink& link, Realm& realm, Invites& invites, const Cmd::tagInviteReward& wish)
{
    constexpr uint32_t kNeeded[] = {1, 3, 5, 7, 10};
    if (wish.kind == wish.kForCode && invites.state == Invites::kUsed) {
        invites.state = Invites::kRewarded;
        giveReward(link, realm, invites, 1, "u");
    } else if (wish.kind == wish.kForInvited && wish.index >= 1 && wish.index <= std::size(kNeeded) &&
               invites.invited >= kNeeded[wish.index - 1] && !std::ranges::count(invites.taken, wish.index)) {
        invites.taken.push_back(wish.index);
        giveReward(link, realm, invites, wish.index, "");
    }
    tellProgress(link, invites);
}

}  // namespace

void addInviteAnswers(GameServer& server, Realm& realm)
{
    const auto invites = std::make_shared<Invites>();
    server.setAnswer(Request::Extended, 432,
                     [=](GameLink& link, const RecordReader&) { tellProgress(link, *invites); });
    server.setAnswer(Request::Extended, 433, [=](GameLink& link, const RecordReader& request) {
        auto use = request.as<Cmd::tagInviteCodeUse>();
        const bool isRight = Cmd::text(use.code) == kFriendsCode;
        use.result = !isRight                             ? kNoSuchCode
                     : invites->state != Invites::kUnused ? kAlreadyUsed
                                                          : static_cast<int>(use.kAccepted);
        if (use.result == use.kAccepted)
            invites->state = Invites::kUsed;
        link.send(use);
    });
    server.setAnswer(Request::Extended, 434, [=, &realm](GameLink& link, const RecordReader& request) {
        takeReward(link, realm, *invites, request.as<Cmd::tagInviteReward>());
    });
    server.setAnswer(Request::Extended, 440, [](GameLink& link, const RecordReader&) {
        Cmd::tagMsgQueryShareInfo post{};
        Cmd::setText(post.caption, "玉京夜行");
        Cmd::setText(post.description, "提一盏灯，一起走夜路。");
        Cmd::setText(post.link, "https://example.org/yujing");
        Cmd::setText(post.picture, "https://example.org/yujing.png");
        link.send(post);
    });
}

}  // namespace host
