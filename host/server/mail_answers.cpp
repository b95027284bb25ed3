// The player's mail, and the goods that come with it.
#include <algorithm>
#include <istream>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/records/mail.h"
#include "Classes/world/player/player_records.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr size_t kMostGoods = 3;  // a letter shows no more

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

void sendList(GameLink& link, const Role& role)
{
    Cmd::tagQuestMail list{};
    list.count = static_cast<uint32_t>(role.mails.size());
    RecordWriter record(list);
    for (const Role::Mail& mail : role.mails)
        record.add(headOf(mail));
    link.send(record);
}

void sendContent(GameLink& link, Realm& realm, const Role::Mail& mail)
{
    Cmd::tagMailContent content{};
    content.mailId = mail.id;
    Cmd::setText(content.text, mail.text);
    content.goodsState = !mail.goods.empty();
    content.readState = mail.isRead;
    Json goods = Json::array();
    for (const auto& [key, count] : mail.goods)
        goods.append(describe(realm.makeItem(key, count)));
    const std::string text = goods.dumpCompact();
    link.send(RecordWriter(content).addText(text, text.size() + 1));
}

// False when the bag has no room for some of them, which stay.
bool takeGoods(GameLink& link, Realm& realm, Role::Mail& mail)
{
    const size_t taken = std::erase_if(mail.goods, [&](const auto& goods) {
        return hasRoom(realm, goods.first, goods.second) && give(link, realm, goods.first, goods.second);
    });
    if (taken > 0)
        sendContent(link, realm, mail);
    return mail.goods.empty();
}

// "mail dew 3 守灯人的谢礼"
bool obeyMail(GameLink& link, Realm& realm, std::istream& words)
{
    Role* role = realm.player();
    std::string key, title;
    int count = 0;
    if (!role || !(words >> key >> count) || !std::getline(words >> std::ws, title))
        return false;
    sendMail(link, *role, title, "灯市一别，不知近来可好？随信附上一点心意，路上用得着。",
             key + ":" + std::to_string(count));
    return true;
}

}  // namespace

void sendMail(GameLink& link, Role& role, const std::string& title, const std::string& text,
              const std::string& goods)
{
    const auto write = [&] {
        const int id = role.mails.empty() ? 1 : role.mails.back().id + 1;
        role.mails.push_back({.id = id, .title = title, .text = text, .time = link.time().calendar()});
    };
    write();
    for (const auto& item : cellItems(goods.c_str(), 2)) {
        if (role.mails.back().goods.size() == kMostGoods)
            write();
        role.mails.back().goods.emplace_back(item[0], std::atoi(item[1].c_str()));
    }
    announceMail(link, role);
}

void sendLeftOver(GameLink& link, const Realm& realm, Role& role, const std::string& key, int count)
{
    constexpr const char* kTitle = "背包满了";
    for (Role::Mail& mail : role.mails) {
        if (mail.isRead || mail.title != kTitle)
            continue;
        for (auto& [waiting, number] : mail.goods)
            if (waiting == key && realm.stacks(key, number + count)) {
                number += count;
                return;
            }
    }
    sendMail(link, role, kTitle, "背包里放不下的东西，先替你收着。腾出地方再来取。",
             key + ":" + std::to_string(count));
}

void announceMail(GameLink& link, const Role& role)
{
    constexpr uint8_t kNewMail = 41;
    const auto mail = std::ranges::find(role.mails, false, &Role::Mail::isRead);
    if (mail != role.mails.end())
        link.send(RecordWriter(Cmd::tagGameMsg(kNewMail)).add(headOf(*mail)));
}

void addMailAnswers(GameServer& server, Realm& realm)
{
    server.setOrder("mail",
                    [&](GameLink& link, std::istream& words) { return obeyMail(link, realm, words); });
    server.setAnswer(Request::Relayed, 45, [&](GameLink& link, const RecordReader&) {
        if (const Role* role = realm.player())
            sendList(link, *role);
    });
    // Calls `act` for the mail with this id, or for all.
    const auto forMails = [&realm](int id, const auto& act) {
        if (Role* role = realm.player())
            for (Role::Mail& mail : role->mails)
                if (id == Cmd::kAllMails || mail.id == id)
                    act(mail);
    };
    server.setAnswer(Request::Relayed, 43, [=, &realm](GameLink& link, const RecordReader& request) {
        forMails(request.as<Cmd::tagReadMail>().mailId, [&](Role::Mail& mail) {
            mail.isRead = true;
            sendContent(link, realm, mail);
        });
    });
    server.setAnswer(Request::Relayed, 42, [=, &realm](GameLink& link, const RecordReader& request) {
        bool fits = true;
        forMails(request.as<Cmd::tagTakeMailGoods>().mailId,
                 [&](Role::Mail& mail) { fits &= takeGoods(link, realm, mail); });
        if (!fits)
            tell(link, kBagIsFull);
    });
    server.setAnswer(Request::Relayed, 44, [&](GameLink& link, const RecordReader& request) {
        const auto gone = request.as<Cmd::tagDelMail>();
        if (Role* role = realm.player(); role && std::erase_if(role->mails, [&](const Role::Mail& mail) {
                                             return mail.id == gone.mailId;
                                         }))
            link.send(gone);
    });
}

}  // namespace host
