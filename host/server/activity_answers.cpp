// The activities of data/activities.xml: the server announces them, counts what the player does in them, and
// pays what he has reached.
#include "host/server/activity_answers.h"

#include <tinyxml2.h>

#include <algorithm>
#include <ctime>
#include <istream>
#include <string>

#include "Classes/data/xml_list.h"
#include "Classes/net/records/activities.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

using tinyxml2::XMLElement;

namespace host {

namespace {

// Reads a table of announcements once, tells clients what it holds, and keeps a player's progress
// in his variables. advanceActivity raises the progress and marks rewards as reached; claim pays a
// marked one and marks it as taken. The two meet only in the names of those variables, which are
// made of the numbers of activity and reward. A charge brings gold, gifts that come once, and
// progress in the charge activity, which renewActivities pays out and clears when a new day
// begins.
constexpr int kDays = 14;
constexpr int kChargeActivity = 9021;
constexpr const char* kAllCharges = "PLAYER_ALL_CHARGE_RMB_NUM";
constexpr int kGoldForOne = 10;  // of the money that is paid

// These numbers are kept in the player's variables, one for each reward. A reward goes from
// kNotReached to kReached in advanceActivity and to kTaken in claim; only endDayOfCharges sets it
// back.
enum State { kNotReached, kReached, kTaken };

// Reward 3 of activity 9021 has "ACTIVITY_9021_3_REWARDS". The progress that all rewards of an
// activity share is in "ACTIVITY_9021", without the ending.
std::string stateKey(int activity, int reward)
{
    return "ACTIVITY_" + std::to_string(activity) + "_" + std::to_string(reward) + "_REWARDS";
}

class Announcements {
public:
    Announcements()
    {
        const std::vector<uint8_t> file = readTable("data/activities.xml");
        // The size is needed, as the bytes of the file don't end with a null. The document keeps
        // its own copy of them, so the vector may go.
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
        // The visit doesn't stop at a match, so the last of several with the same id counts.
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

// Read at the first call and unchanged from then on, so pointers to its elements stay good while
// the server runs.
const Announcements& announcements()
{
    static const Announcements all;
    return all;
}

std::string describeTime(uint32_t calendar)
{
    const std::tm time = localTime(calendar);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &time);
    return text;
}

void sendAnnouncement(GameLink& link, const XMLElement& announcement)
{
    const auto text = [&](const char* name) {
        const char* value = announcement.Attribute(name);
        // A missing attribute is a null pointer, from which no string_view may be made; it becomes
        // an empty text.
        return std::string_view(value ? value : "");
    };
    Cmd::tagUpdateGameActivity update{};
    Cmd::tagUpdateGameActivity::acData data{};
    update.id = announcement.IntAttribute("id");
    Cmd::setText(data.title, text("title"));
    Cmd::setText(data.lockVariable, text("lock"));
    const uint32_t now = link.time().calendar();
    const bool isWeekly = announcement.BoolAttribute("weekly");
    // The dates are made anew at each sending. On a Wednesday the 10th, a weekly one runs from
    // Monday the 8th to the 15th, and any other from the 10th to the 24th, so that its end moves
    // on with each day.
    const uint32_t start = isWeekly ? mondayOf(now) : midnightOf(now);
    Cmd::setText(data.startTime, describeTime(start));
    Cmd::setText(data.endTime, describeTime(midnightOf(start, isWeekly ? 7 : kDays)));
    data.isEnabled = 1;
    data.imageSet = announcement.UnsignedAttribute("imageset");
    data.icon = announcement.UnsignedAttribute("icon");
    data.order = announcement.IntAttribute("order");
    data.minLevel = announcement.IntAttribute("level");
    tinyxml2::XMLPrinter xml(nullptr, true);
    // Prints the whole element with its children, so the client gets the rewards and their goods
    // along with the fixed fields.
    announcement.Accept(&xml);
    update.length = static_cast<uint32_t>(sizeof data + xml.CStrSize());
    link.send(RecordWriter(update).add(data).addBytes(std::string_view(xml.CStr())));
}

// Scripts call this with numbers of their own, and endDayOfCharges for each reward of the charges.
// The state decides: one that isn't reached, or is taken already, brings nothing.
void claim(Player& player, int activity, int reward)
{
    const std::string key = stateKey(activity, reward);
    const XMLElement* announcement = announcements().find(activity);
    if (player.number(key) != kReached || !announcement)
        return;
    // Marked before the goods are given, so that a second call finds nothing left to take.
    player.set(key, kTaken);
    forEachChild(announcement->FirstChildElement("activity"), "reward", [&](const XMLElement* listed) {
        if (listed->IntAttribute("rewardid") != reward)
            return;
        forEachChild(listed, "rewardcontent", [&](const XMLElement* goods) {
            player.give(goods->Attribute("name"), goods->IntAttribute("count"));
        });
    });
}

// What a gift holds for each calling, such as his weapon.
std::string keyFor(const Role& role, std::string key)
{
    static constexpr const char* kEndings[] = {"r", "lz", "l", "j"};
    // Only the first "%s" is replaced. Occupation 3 makes "sword_%s" into "sword_l"; one outside 1
    // to 4 takes the nearest ending, so the index stays within the four.
    if (const size_t place = key.find("%s"); place != std::string::npos)
        key.replace(place, 2, kEndings[std::clamp(role.occupation, 1, 4) - 1]);
    return key;
}

void strengthen(Player& player, const std::string& key, int level)
{
    std::vector<Item>& items = player.role.items;
    // Searched from the back: of several pieces with this key, the last in the list is
    // strengthened. Without one nothing happens.
    const auto piece = std::ranges::find(items.rbegin(), items.rend(), key, &Item::key);
    if (piece == items.rend())
        return;
    piece->properties[EGP_GOODSLEVEL] = level;
    player.sendPiece(*piece);
}

// The gifts for a first payment and for larger sums: each comes once, as soon as he has paid so much in all.
void giveChargeGifts(Player& player)
{
    static constexpr struct {
        int charged;  // as the texts of the gifts' page have it
        // A variable that is 1 once the gift has been given.
        const char* taken;
        int strength = 0;  // of the weapon in it
    } kGifts[] = {{6, "DW_FIRST_CHARGE", 10}, {300, "DW_BUY_ZHUNXIANGLIBAO"}, {750, "DW_VIP_GIFT"}};
    const zConfigTable& gifts = player.realm.table("data/shouchongreward.csv");
    for (int row = 1; const auto& [charged, taken, strength] : kGifts) {
        // The rows of the table stand in the order of kGifts, from 1 on. The row must move on for
        // a skipped gift too, or the next one would bring the wrong goods.
        const char* goods = gifts.cell(row++, "reward");
        // Compares the sum of all payments, so one large payment can bring several gifts: 320 at
        // once gives those for 6 and 300, but not the one for 750.
        if (player.number(kAllCharges) < charged || player.number(taken) != 0)
            continue;
        player.set(taken, 1);
        for (const auto& item : cellItems(goods, 3)) {
            const std::string key = keyFor(player.role, item[1]);
            player.give(key, std::stoi(item[2]));
            // The key differs only where an ending was put in, which marks the piece made for his
            // calling. Other goods of the gift keep their level.
            if (key != item[1])
                strengthen(player, key, strength);
        }
    }
}

// Payments count for a day. What he has reached in it and not yet taken comes when it ends.
void endDayOfCharges(Player& player)
{
    const XMLElement* charges = announcements().find(kChargeActivity);
    if (!charges)
        return;
    forEachChild(charges->FirstChildElement("activity"), "reward", [&](const XMLElement* reward) {
        const int id = reward->IntAttribute("rewardid");
        // Must come before the state is cleared, or a reward that he has reached but not taken
        // would be lost. claim passes over those in any other state.
        claim(player, kChargeActivity, id);
        player.set(stateKey(kChargeActivity, id), kNotReached);
    });
    // With the old progress left in place, the next advanceActivity would mark the same rewards as
    // reached again, even with 0 steps.
    player.set("ACTIVITY_" + std::to_string(kChargeActivity), 0);
}

}  // namespace

void announceActivities(Player& player)
{
    std::vector<int32_t> ids;
    announcements().visit(
        [&](const XMLElement* announcement) { ids.push_back(announcement->IntAttribute("id")); });
    Cmd::tagGameActivitySign sign{};
    player.sendList(sign, ids);
    // Without the data: the client asks for those that it doesn't know.
    for (const int32_t id : ids) {
        Cmd::tagUpdateGameActivity update{};
        update.id = id;
        player.send(update);
        // No steps are added; this only marks the rewards for which the progress he already has is
        // enough.
        advanceActivity(player, id, 0);
    }
}

void advanceActivity(Player& player, int activity, int steps)
{
    const XMLElement* announcement = announcements().find(activity);
    if (!announcement)
        return;
    const std::string key = "ACTIVITY_" + std::to_string(activity);
    // Progress 3 and 2 steps reach a reward that asks for 5. With 0 steps the variable isn't
    // written, but the rewards are still compared.
    const int progress = player.number(key) + steps;
    if (steps > 0)
        player.set(key, progress);
    forEachChild(announcement->FirstChildElement("activity"), "reward", [&](const XMLElement* reward) {
        const std::string state = stateKey(activity, reward->IntAttribute("rewardid"));
        // Only a reward not yet reached is marked; without this check a taken one could be claimed
        // again.
        if (progress >= reward->IntAttribute("progress") && player.number(state) == kNotReached)
            player.set(state, kReached);
    });
}

namespace {

// With each day comes another two weeks, and with some another week.
void renewActivities(Player& player)
{
    if (!beginsPeriod(player.role, "activities", midnightOf(player.now())))
        return;
    // Yesterday's charges are paid and cleared first; then the client gets the announcements with
    // their new dates.
    endDayOfCharges(player);
    announcements().visit([&](const XMLElement* each) { sendAnnouncement(player.link, *each); });
}

// No payment comes through on a computer.
bool obeyCharge(Player& player, std::istream& words)
{
    int gold = 0;
    // Without a number, or when the gold can't be given, the order fails before anything is
    // counted.
    if (!(words >> gold) || !player.give("gold", gold))
        return false;
    player.give("vipexp", gold);
    player.add("FM_PLAYER_CHARGE_TODAY", gold);
    // Counts money, while the activity below counts gold. A charge of 60 gold adds 6 here, just
    // enough for the first gift; of 65 gold the last 5 add nothing.
    player.add(kAllCharges, gold / kGoldForOne);
    // Reads the sum that the line above has raised, so it must come after it.
    giveChargeGifts(player);
    advanceActivity(player, kChargeActivity, gold);
    return true;
}

}  // namespace

void addActivityAnswers(GameServer& server)
{
    announcements();  // read now, as files are found on the render thread only
    // Takes the link and not a player, so it needs no role in the game. An id that isn't in the
    // table gets no answer.
    server.on<Cmd::tagUpdateGameActivity>([](GameLink& link, Cmd::tagUpdateGameActivity wish) {
        if (const XMLElement* found = announcements().find(wish.id))
            sendAnnouncement(link, *found);
    });
    server.every(1000, renewActivities);
    server.on<Cmd::tagGameNotice>([](GameLink& link) { link.send(Cmd::tagGameNotice{}); });
    server.onOrder("charge", obeyCharge);
    server.onCall("Recieve_Activity_Reward", claim);
}

}  // namespace host
