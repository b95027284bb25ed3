// The activities of data/activities.xml: the server announces them, counts what the player does in them, and
// pays what he has reached.
#include <tinyxml2.h>

#include <algorithm>
#include <ctime>
#include <istream>
#include <memory>
#include <string>

#include "Classes/data/config_db.h"
#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/data/xml_list.h"
#include "Classes/net/records/activities.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

using tinyxml2::XMLElement;

namespace host {

namespace {

constexpr int kDays = 14;
constexpr int kChargeActivity = 9021;
constexpr const char* kAllCharges = "PLAYER_ALL_CHARGE_RMB_NUM";
constexpr int kGoldForOne = 10;  // of the money that is paid

enum State { kNotReached, kReached, kTaken };

std::string stateKey(int activity, int reward)
{
    return "ACTIVITY_" + std::to_string(activity) + "_" + std::to_string(reward) + "_REWARDS";
}

class Announcements {
public:
    Announcements()
    {
        const std::vector<uint8_t> file = readTable("data/activities.xml");
        file_.Parse(reinterpret_cast<const char*>(file.data()), file.size());
    }

    template <class Visit>
    void visit(Visit visit) const
    {
        forEachChild(file_.RootElement(), "announcement", visit);
    }
    // Null without it.
    const XMLElement* find(int id) const
    {
        const XMLElement* found = nullptr;
        visit([&](const XMLElement* announcement) {
            if (announcement->IntAttribute("id") == id)
                found = announcement;
        });
        return found;
    }

private:
    tinyxml2::XMLDocument file_;
};

const Announcements& announcements()
{
    static const Announcements all;
    return all;
}

std::string describeTime(uint32_t calendar)
{
    const std::time_t time = calendar;
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::localtime(&time));
    return text;
}

void sendAnnouncement(GameLink& link, const XMLElement& announcement)
{
    const auto text = [&](const char* name) {
        const char* value = announcement.Attribute(name);
        return std::string_view(value ? value : "");
    };
    Cmd::tagUpdateGameActivity update{};
    Cmd::tagUpdateGameActivity::acData data{};
    update.id = announcement.IntAttribute("id");
    Cmd::setText(data.title, text("title"));
    Cmd::setText(data.lockVariable, text("lock"));
    const uint32_t now = link.time().calendar();
    const bool isWeekly = announcement.BoolAttribute("weekly");
    const uint32_t start = isWeekly ? mondayOf(now) : midnightOf(now);
    Cmd::setText(data.startTime, describeTime(start));
    Cmd::setText(data.endTime, describeTime(midnightOf(start, isWeekly ? 7 : kDays)));
    data.isEnabled = 1;
    data.imageSet = announcement.UnsignedAttribute("imageset");
    data.icon = announcement.UnsignedAttribute("icon");
    data.order = announcement.IntAttribute("order");
    data.minLevel = announcement.IntAttribute("level");
    tinyxml2::XMLPrinter xml(nullptr, true);
    announcement.Accept(&xml);
    update.length = static_cast<uint32_t>(sizeof data + xml.CStrSize());
    link.send(RecordWriter(update).add(data).addBytes(std::string_view(xml.CStr())));
}

void claim(GameLink& link, Realm& realm, int activity, int reward)
{
    const Role* role = realm.player();
    const std::string key = stateKey(activity, reward);
    const XMLElement* announcement = announcements().find(activity);
    if (!role || numberOf(*role, key) != kReached || !announcement)
        return;
    setVariable(link, realm, key, kTaken);
    forEachChild(announcement->FirstChildElement("activity"), "reward", [&](const XMLElement* listed) {
        if (listed->IntAttribute("rewardid") != reward)
            return;
        forEachChild(listed, "rewardcontent", [&](const XMLElement* goods) {
            give(link, realm, goods->Attribute("name"), goods->IntAttribute("count"));
        });
    });
}

// What a gift holds for each calling, such as his weapon.
std::string keyFor(const Role& role, std::string key)
{
    static constexpr const char* kEndings[] = {"r", "lz", "l", "j"};
    if (const size_t place = key.find("%s"); place != std::string::npos)
        key.replace(place, 2, kEndings[std::clamp(role.occupation, 1, 4) - 1]);
    return key;
}

void strengthen(GameLink& link, Realm& realm, const std::string& key, int level)
{
    std::vector<Item>& items = realm.player()->items;
    const auto piece = std::ranges::find(items.rbegin(), items.rend(), key, &Item::key);
    if (piece == items.rend())
        return;
    piece->properties[EGP_GOODSLEVEL] = level;
    sendPiece(link, realm, *piece);
}

// The gifts for a first payment and for larger sums: each comes once, as soon as he has paid so much in all.
void giveChargeGifts(GameLink& link, Realm& realm)
{
    static constexpr struct {
        int charged;  // as the texts of the gifts' page have it
        const char* taken;
        int strength = 0;  // of the weapon in it
    } kGifts[] = {{6, "DW_FIRST_CHARGE", 10}, {300, "DW_BUY_ZHUNXIANGLIBAO"}, {750, "DW_VIP_GIFT"}};
    const zConfigTable gifts(readTable("data/shouchongreward.csv"));
    const Role& role = *realm.player();
    for (int row = 1; const auto& [charged, taken, strength] : kGifts) {
        const char* goods = gifts.cell(row++, "reward");
        if (numberOf(role, kAllCharges) < charged || numberOf(role, taken) != 0)
            continue;
        setVariable(link, realm, taken, 1);
        for (const auto& item : cellItems(goods, 3)) {
            const std::string key = keyFor(role, item[1]);
            give(link, realm, key, std::stoi(item[2]));
            if (key != item[1])
                strengthen(link, realm, key, strength);
        }
    }
}

// Payments count for a day. What he has reached in it and not yet taken comes when it ends.
void endDayOfCharges(GameLink& link, Realm& realm)
{
    const XMLElement* charges = announcements().find(kChargeActivity);
    if (!charges)
        return;
    forEachChild(charges->FirstChildElement("activity"), "reward", [&](const XMLElement* reward) {
        const int id = reward->IntAttribute("rewardid");
        claim(link, realm, kChargeActivity, id);
        setVariable(link, realm, stateKey(kChargeActivity, id), kNotReached);
    });
    setVariable(link, realm, "ACTIVITY_" + std::to_string(kChargeActivity), 0);
}

}  // namespace

void announceActivities(GameLink& link, Realm& realm)
{
    std::vector<int32_t> ids;
    announcements().visit(
        [&](const XMLElement* announcement) { ids.push_back(announcement->IntAttribute("id")); });
    Cmd::tagGameActivitySign sign{};
    link.sendList(sign, ids);
    // Without the data: the client asks for those that it doesn't know.
    for (const int32_t id : ids) {
        Cmd::tagUpdateGameActivity update{};
        update.id = id;
        link.send(update);
        advanceActivity(link, realm, id, 0);
    }
}

void advanceActivity(GameLink& link, Realm& realm, int activity, int steps)
{
    const Role* role = realm.player();
    const XMLElement* announcement = announcements().find(activity);
    if (!role || !announcement)
        return;
    const std::string key = "ACTIVITY_" + std::to_string(activity);
    const int progress = numberOf(*role, key) + steps;
    if (steps > 0)
        setVariable(link, realm, key, progress);
    forEachChild(announcement->FirstChildElement("activity"), "reward", [&](const XMLElement* reward) {
        const std::string state = stateKey(activity, reward->IntAttribute("rewardid"));
        if (progress >= reward->IntAttribute("progress") && numberOf(*role, state) == kNotReached)
            setVariable(link, realm, state, kReached);
    });
}

void addActivityAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Extended, 274, [](GameLink& link, const RecordReader& request) {
        if (const XMLElement* found = announcements().find(request.as<Cmd::tagUpdateGameActivity>().id))
            sendAnnouncement(link, *found);
    });
    // With each day comes another two weeks, and with some another week.
    server.every(1000, [&realm](GameLink& link) {
        Role* player = realm.player();
        if (!player || !beginsPeriod(*player, "activities", midnightOf(link.time().calendar())))
            return;
        endDayOfCharges(link, realm);
        announcements().visit([&](const XMLElement* each) { sendAnnouncement(link, *each); });
    });
    server.setAnswer(Request::Extended, 257, [](GameLink& link, const RecordReader&) {
        Cmd::tagGameNotice answer{};
        link.send(answer);
    });
    // No payment comes through on a computer.
    server.setOrder("charge", [&realm](GameLink& link, std::istream& words) {
        constexpr const char* kToday = "FM_PLAYER_CHARGE_TODAY";
        int gold = 0;
        if (!(words >> gold) || !realm.player() || !give(link, realm, "gold", gold))
            return false;
        give(link, realm, "vipexp", gold);
        addToVariable(link, realm, kToday, gold);
        addToVariable(link, realm, kAllCharges, gold / kGoldForOne);
        giveChargeGifts(link, realm);
        advanceActivity(link, realm, kChargeActivity, gold);
        return true;
    });
    server.setFunction("Recieve_Activity_Reward", [&realm](GameLink& link, const std::string& text) {
        const Json call = Json::parse(text);
        claim(link, realm, call.at(0).number(), call.at(1).number());
        return "";
    });
}

}  // namespace host
