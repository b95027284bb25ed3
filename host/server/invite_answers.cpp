// The code that brings friends into the game, what three of them have brought the player, and the one code
// that he can use himself.
#include <algorithm>
#include <iterator>

#include "Classes/net/records/invites.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

constexpr const char* kOwnCode = "YUJING7";
constexpr const char* kFriendsCode = "DENGSHI";
constexpr int kNoSuchCode = 198141, kAlreadyUsed = 198142;  // texts
// Rewards are numbered from 1, so reward 3 needs the third entry, 5 friends.
constexpr uint32_t kNeeded[] = {1, 3, 5, 7, 10};            // friends, for each reward

using Invites = Role::Invites;

void tellProgress(Player& player)
{
    const Invites& invites = player.role.invites;
    Cmd::tagInviteCode progress{};
    progress.invited = invites.invited;
    progress.state = invites.code;
    Cmd::setText(progress.code, kOwnCode);
    // The numbers of the rewards taken follow the record as a list.
    player.sendList(progress, invites.taken);
}

void giveReward(Player& player, uint32_t row, const std::string& side)
{
    const zConfigTable& rewards = player.realm.table("data/invitecode.csv");
    // A row holds up to three goods. The side is put before the column's name: "u" leads to
    // "ugoodsname1", and an empty one to "goodsname1".
    for (const char* place : {"1", "2", "3"})
        player.give(rewards.cell(row, side + "goodsname" + place),
                    rewards.cellToInt32(row, side + "goodsnum" + place));
}

void useCode(Player& player, Cmd::tagInviteCodeUse use)
{
    Invites::State& code = player.role.invites.code;
    // The code itself is checked first, so a wrong one is called unknown even by a player who has
    // used his already.
    use.result = Cmd::text(use.code) != kFriendsCode ? kNoSuchCode
                 : code != Invites::kUnused          ? kAlreadyUsed
                                                     : static_cast<int>(use.kAccepted);
    // This only notes that the code was used. The reward is given when the client asks for it, in
    // takeReward.
    if (use.result == use.kAccepted)
        code = Invites::kUsed;
    player.send(use);
}

void takeReward(Player& player, Cmd::tagInviteReward wish)
{
    Invites& invites = player.role.invites;
    if (wish.kind == wish.kForCode && invites.code == Invites::kUsed) {
        // The state moves on before anything is given, so the same wish finds nothing to take the
        // next time.
        invites.code = Invites::kRewarded;
        giveReward(player, 1, "u");
    } else if (wish.kind == wish.kForInvited && wish.index >= 1 && wish.index <= std::size(kNeeded) &&
               invites.invited >= kNeeded[wish.index - 1] && !std::ranges::count(invites.taken, wish.index)) {
        // The index was checked against the table before it was used there, and against this list,
        // so each reward is given once.
        invites.taken.push_back(wish.index);
        giveReward(player, wish.index, "");
    }
    // A wish that was refused is answered too, and sets the client's page right.
    tellProgress(player);
}

// Clients hear of the rewards only when the page of the invitations is opened. This variable marks the icon
// that leads there.
void watchRewards(Player& player)
{
    constexpr const char* kWaits = "INVITE_REWARD_WAITS";
    const Invites& invites = player.role.invites;
    // With 5 friends the first three rewards are earned. If two of them are taken, one still
    // waits.
    const auto earned =
        std::ranges::count_if(kNeeded, [&](uint32_t needed) { return invites.invited >= needed; });
    // A code that was used but not yet rewarded counts as waiting as well.
    const int waits = invites.code == Invites::kUsed || std::ssize(invites.taken) < earned;
    // This runs every second, so the variable is set only when it changes.
    if (player.number(kWaits) != waits)
        player.set(kWaits, waits);
}

}  // namespace

void addInviteAnswers(GameServer& server)
{
    server.on<Cmd::tagInviteCode>(tellProgress);
    server.on<Cmd::tagInviteCodeUse>(useCode);
    server.on<Cmd::tagInviteReward>(takeReward);
    server.every(1000, watchRewards);
    server.on<Cmd::tagMsgQueryShareInfo>([](Player& player) {
        Cmd::tagMsgQueryShareInfo post{};
        Cmd::setText(post.caption, "玉京夜行");
        Cmd::setText(post.description, "提一盏灯，一起走夜路。");
        Cmd::setText(post.link, "https://example.org/yujing");
        Cmd::setText(post.picture, "https://example.org/yujing.png");
        player.send(post);
    });
}

}  // namespace host
