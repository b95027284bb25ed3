// The player's mail, and the goods that come with it.
#include "host/server/mail_answers.h"

#include <algorithm>
#include <istream>
#include <ranges>

#include "Classes/net/records/mail.h"
#include "Classes/world/player/player_records.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr size_t kMostGoods = 3;    // a letter shows no more
constexpr size_t kMostMails = 200;  // that go into one message

// Whether more than a text would be lost with it.
bool holdsGoods(const Role::Mail& mail)
{
    return !mail.goods.empty() || mail.title == kCodeTitle;
}

stMailTitle headOf(const Role::Mail& mail)
{
    stMailTitle head;
    head.id = mail.id;
    Cmd::setText(head.title, mail.title);
    head.firstTime = head.secondTime = mail.time;
    head.readState = mail.isRead;
    head.goodsState = !mail.goods.empty();
    return head;
}

void sendContent(Player& player, const Role::Mail& mail)
{
    Cmd::tagMailContent content{};
    content.mailId = mail.id;
    Cmd::setText(content.text, mail.text);
    content.goodsState = !mail.goods.empty();
    content.readState = mail.isRead;
    Json goods = Json::array();
    for (const auto& [key, count] : mail.goods)
        goods.append(describe(player.realm.makeItem(key, count)));
    const std::string text = goods.dumpCompact();
    player.send(RecordWriter(content).addText(text, text.size() + 1));
}

// False when the bag has no room for some of them, which stay.
bool takeGoods(Player& player, Role::Mail& mail)
{
    // Each kind of goods is tried by itself, and one that doesn't fit doesn't stop the next: with
    // room for only the second of two, the first stays in the letter.
    const size_t taken = std::erase_if(mail.goods, [&](const auto& goods) {
        return player.hasRoom(goods.first, goods.second) && player.give(goods.first, goods.second);
    });
    // Shows the client what is left. A letter without goods sends nothing and still returns true,
    // so it doesn't make takeAll tell of a full bag.
    if (taken > 0)
        sendContent(player, mail);
    return mail.goods.empty();
}

// "mail dew 3 守灯人的谢礼"
bool obeyMail(Player& player, std::istream& words)
{
    std::string key, title;
    int count = 0;
    // The title is the rest of the line and may hold spaces; std::ws skips those before it.
    // Without a title nothing is sent.
    if (!(words >> key >> count) || !std::getline(words >> std::ws, title))
        return false;
    sendMail(player, title, "灯市一别，不知近来可好？随信附上一点心意，路上用得着。",
             key + ":" + std::to_string(count));
    return true;
}

// Calls `act` for the mail with this id, or for all.
void forMails(Player& player, int id, const auto& act)
{
    for (Role::Mail& mail : player.role.mails)
        if (id == Cmd::kAllMails || mail.id == id)
            act(mail);
}

void read(Player& player, Cmd::tagReadMail request)
{
    forMails(player, request.mailId, [&](Role::Mail& mail) {
        // Set before sendContent, which sends the read state along.
        mail.isRead = true;
        sendContent(player, mail);
    });
}

void takeAll(Player& player, Cmd::tagTakeMailGoods request)
{
    bool fits = true;
    // &= still calls takeGoods after a letter that didn't fit, where && would skip the rest. The
    // full bag is told of once, at the end.
    forMails(player, request.mailId, [&](Role::Mail& mail) { fits &= takeGoods(player, mail); });
    if (!fits)
        player.tell(kBagIsFull);
}

void remove(Player& player, Cmd::tagDelMail gone)
{
    std::erase_if(player.role.mails, [&](const Role::Mail& mail) { return mail.id == gone.mailId; });
    player.send(gone);
}

// For so many more. The oldest that are read go first; those that hold goods stay.
void makeRoom(Player& player, size_t mails)
{
    while (player.role.mails.size() + mails > kMostMails) {
        // Pairs order false before true: read letters without goods come first, then unread ones
        // without goods, then those that hold some. Of equals min_element returns the first, which
        // is the oldest, since sendMail adds at the end.
        const auto oldest = std::ranges::min_element(player.role.mails, {}, [](const Role::Mail& mail) {
            return std::pair(holdsGoods(mail), !mail.isRead);
        });
        // If even the first choice holds goods, all do; the mail then grows past kMostMails rather
        // than lose any.
        if (holdsGoods(*oldest))
            return;
        // Takes the id along, as remove erases the letter that oldest points to.
        Cmd::tagDelMail gone{};
        gone.mailId = oldest->id;
        remove(player, gone);
    }
}

// The newest; others wait until there is room.
void listMails(Player& player)
{
    makeRoom(player, 0);
    const std::vector<Role::Mail>& mails = player.role.mails;
    // max keeps the unsigned difference from wrapping: 150 letters drop none, 230 drop the first
    // 30.
    player.sendList(Cmd::tagQuestMail{},
                    mails | std::views::drop(std::max(mails.size(), kMostMails) - kMostMails) |
                        std::views::transform(headOf));
}

}  // namespace

void sendMail(Player& player, const std::string& title, const std::string& text, const std::string& goods)
{
    const auto write = [&] {
        // Reckoned before makeRoom, which may remove the last letter; its id could otherwise be
        // given again.
        const int id = player.role.mails.empty() ? 1 : player.role.mails.back().id + 1;
        makeRoom(player, 1);
        player.role.mails.push_back({.id = id, .title = title, .text = text, .time = player.now()});
    };
    write();
    for (const auto& item : cellItems(goods.c_str(), 2)) {
        // A fourth kind of goods opens another letter with the same title and text. back() is
        // asked anew each time, since write adds a letter and may move the others.
        if (player.role.mails.back().goods.size() == kMostGoods)
            write();
        player.role.mails.back().goods.emplace_back(item[0], std::atoi(item[1].c_str()));
    }
    announceMail(player);
}

void sendLeftOver(Player& player, const std::string& key, int count)
{
    constexpr const char* kTitle = "背包满了";
    for (Role::Mail& mail : player.role.mails) {
        if (mail.isRead || mail.title != kTitle)
            continue;
        // Adds to a waiting pile only if the sum still stacks: 3 dew and 2 more become 5 in the
        // same entry, without another message to the client. Otherwise, or when the letter has
        // been read, a new letter is written.
        for (auto& [waiting, number] : mail.goods)
            if (waiting == key && player.realm.stacks(key, number + count)) {
                number += count;
                return;
            }
    }
    sendMail(player, kTitle, "背包里放不下的东西，先替你收着。腾出地方再来取。",
             key + ":" + std::to_string(count));
}

void announceMail(Player& player)
{
    constexpr uint8_t kNewMail = 41;
    // The search starts with the oldest letter and stops at the first that fits, so one message
    // goes out however many wait.
    const auto mail = std::ranges::find_if(
        player.role.mails, [](const Role::Mail& letter) { return !letter.isRead || !letter.goods.empty(); });
    if (mail != player.role.mails.end())
        player.send(RecordWriter(Cmd::tagGameMsg(kNewMail)).add(headOf(*mail)));
}

void addMailAnswers(GameServer& server)
{
    server.onOrder("mail", obeyMail);
    server.onRelayed<Cmd::tagQuestMail>(listMails);
    server.onRelayed<Cmd::tagReadMail>(read);
    server.onRelayed<Cmd::tagTakeMailGoods>(takeAll);
    server.onRelayed<Cmd::tagDelMail>(remove);
}

}  // namespace host
