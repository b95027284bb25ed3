// The player's mail, and the goods that come with it.
#include <algorithm>
#include <istream>

#include "Classes/data/json.h"
#include "Classes/net/records/mail.h"
#include "Classes/world/player/player_records.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

stMailTitle headOf(const Role::Mail& mail)
{
    stMailTitle head;
    head.id = mail.id;
    Cmd::setText(head.title, mail.title);
    head.firstTime = head.secondTime = mail.time;
    head.readState = mail.isRead;
    head.goodsState = mail.count > 0;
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
    content.goodsState = mail.count > 0;
    content.readState = mail.isRead;
    Json goods = Json::array();
    if (mail.count > 0)
        goods.append(describe(realm.makeItem(mail.key, mail.count)));
    const std::string text = goods.dumpCompact();
    link.send(RecordWriter(content).addText(text, text.size() + 1));
}

// False when the bag has no room for them.
bool takeGoods(GameLink& link, Realm& realm, Role::Mail& mail)
{
    if (mail.count == 0)
        return true;
    if (!hasRoom(realm, mail.key, mail.count))
        return false;
    give(link, realm, mail.key, mail.count);
    mail.count = 0;
    sendContent(link, realm, mail);
    return true;
}

// "mail dew 3 守灯人的谢礼"
bool obeyMail(GameLink& link, Realm& realm, std::istream& words)
{
    Role* role = realm.player();
    std::string key, title;
    int count = 0;
    if (!role || !(words >> key >> count) || !std::getline(words >> std::ws, title))
        return false;
    sendMail(link, *role, title, "灯市一别，不知近来可好？随信附上一点心意，路上用得着。", key, count);
    return true;
}

}  // namespace

void sendMail(GameLink& link, Role& role, const std::string& title, const std::string& text,
              const std::string& key, int count)
{
    const int id = role.mails.empty() ? 1 : role.mails.back().id + 1;
    role.mails.push_back(
        {.id = id, .title = title, .text = text, .time = link.time().calendar(), .key = key, .count = count});
    announceMail(link, role);
}

void sendLeftOver(GameLink& link, const Realm& realm, Role& role, const std::string& key, int count)
{
    constexpr const char* kTitle = "背包满了";
    const auto waiting = std::ranges::find_if(role.mails, [&](const Role::Mail& mail) {
        return !mail.isRead && mail.title == kTitle && mail.key == key && mail.count > 0 &&
               realm.stacks(key, mail.count + count);
    });
    if (waiting != role.mails.end())
        waiting->count += count;
    else
        sendMail(link, role, kTitle, "背包里放不下的东西，先替你收着。腾出地方再来取。", key, count);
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
