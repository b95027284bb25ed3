/*
 * Turns the XML texts of announced activities into notices, rewarding activities and the daily
 * charge. Each of the three public functions that build these goes through forEachActivity, which
 * filters and parses, and keeps the texts whose first element has its type. The read functions
 * copy everything into plain records, because the parsed document ends with each visit. A text
 * doesn't say how far a reward has come: readRewards builds the name of a player variable, and
 * GetRewardState reads it later.
 */
#include "Classes/world/rules/tasks/activity_feed.h"

#include <tinyxml2.h>

#include <algorithm>
#include <optional>

#include "Classes/data/xml_list.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

using ga::language::formatText;
using tinyxml2::XMLElement;

namespace {

// The numbers are those of the "type" attribute in the texts, so the order must stay. A missing
// attribute reads as 0 and so passes for a notice.
enum Type { kNotice, kRewarding, kDailyCharge };

// Attribute() returns null for a missing name, from which no std::string may be built.
std::string textOf(const XMLElement& element, const char* name)
{
    const char* value = element.Attribute(name);
    return value ? value : "";
}

// "2015-10-01" of "2015-10-01 00:00:00".
std::string dateOf(const std::string& time)
{
    // Without min, a blank text would make substr throw; with it the result is empty. In "
    // 2015-10-01 00:00:00" the date starts at 1 and the next space is at 11, which leaves 10
    // characters. A text without a time is taken to its end.
    const size_t start = std::min(time.find_first_not_of(' '), time.size());
    return time.substr(start, time.find(' ', start) - start);
}

// Calls visit(activity, element) with the first "activity" of each text.
template <class Visit>
void forEachActivity(const CPlayer& player, Visit visit)
{
    for (const auto& [id, activity] : GetActivities().m_mapActivity) {
        tinyxml2::XMLDocument text;
        // The cheap tests come first, so that only texts the player may see are parsed. A text
        // that can't be read is skipped, and the rest still go on.
        if (!activity.isEnabled || activity.minLevel > player.GetRoleLevel() || activity.xml.empty() ||
            !ga::resource::OpenXMLDocumentFromText(activity.xml.c_str(), &text) || !text.RootElement())
            continue;
        if (const XMLElement* first = text.RootElement()->FirstChildElement("activity"))
            visit(activity, *first);
    }
}

std::vector<ActivityReward> readRewards(const XMLElement& activity)
{
    const int activityId = activity.IntAttribute("id");
    std::vector<ActivityReward> rewards;
    forEachChild(&activity, "reward", [&](const XMLElement* element) {
        const int id = element->IntAttribute("rewardid");
        // Activity 12 and reward 3 give "ACTIVITY_12_3_REWARDS". Both numbers come from the text,
        // not from the activity's record.
        ActivityReward reward{.activity = activityId,
                              .id = id,
                              .variable = formatText("ACTIVITY_%d_%d_REWARDS", activityId, id),
                              .title = textOf(*element, "strid"),
                              .target = element->IntAttribute("progress")};
        forEachChild(element, "rewardcontent", [&](const XMLElement* content) {
            reward.goods.emplace_back(textOf(*content, "name"), content->IntAttribute("count"));
        });
        rewards.push_back(std::move(reward));
    });
    return rewards;
}

GameNotice::Entry readEntry(const XMLElement& element)
{
    return {.name = textOf(element, "name"),
            .imageSet = static_cast<unsigned>(element.IntAttribute("imagesetid")),
            .icon = static_cast<unsigned>(element.IntAttribute("iconid")),
            .count = element.IntAttribute("num"),
            .function = textOf(element, "clientfunction"),
            .parameter = textOf(element, "clientparam")};
}

// Keeps the order of the contents and passes over types it doesn't know. Each paragraph of a "str"
// content becomes a part of its own, while all goods of a "goods" content share one.
std::vector<GameNotice::Part> readParts(const XMLElement& notice, bool hasButtons)
{
    using enum GameNotice::Part::Kind;
    std::vector<GameNotice::Part> parts;
    forEachChild(&notice, "content", [&](const XMLElement* content) {
        const std::string type = textOf(*content, "type");
        if (type == "str") {
            forEachChild(content, "textcontent", [&](const XMLElement* paragraph) {
                parts.push_back({kText, textOf(*paragraph, "desc")});
            });
        } else if (type == "goods") {
            // The part goes in before its goods, since they are added to the last part. A content
            // without goods leaves a part with no entries.
            parts.push_back({kGoods});
            forEachChild(content, "goods",
                         [&](const XMLElement* goods) { parts.back().entries.push_back(readEntry(*goods)); });
        } else if (type == "button" && hasButtons) {
            // A button has its attributes on the content element itself, so that is read as its
            // one entry.
            parts.push_back({kButton, "", {readEntry(*content)}});
        }
    });
    return parts;
}

}  // namespace

std::vector<RewardingActivity> ListActivities(const CPlayer& player)
{
    std::vector<RewardingActivity> list;
    forEachActivity(player, [&](const tagActivityC& activity, const XMLElement& element) {
        if (element.IntAttribute("type") != kRewarding)
            return;
        // The guide is optional; without it both of its texts stay empty.
        const XMLElement* guide = element.FirstChildElement("callfunc");
        list.push_back({.id = element.IntAttribute("id"),
                        .name = textOf(element, "name"),
                        .type = textOf(element, "actitype"),
                        .description = textOf(element, "desc"),
                        .range = textOf(element, "range"),
                        .startDate = dateOf(activity.startTime),
                        .endDate = dateOf(activity.endTime),
                        .showLevel = element.IntAttribute("showlevel"),
                        .guideText = guide ? textOf(*guide, "desc") : "",
                        .guideFunction = guide ? textOf(*guide, "funcname") : "",
                        .rewards = readRewards(element)});
    });
    // Something to claim outweighs any show level: (true, 1) comes before (false, 9). Equal ones
    // keep the order of the activity map.
    std::ranges::stable_sort(list, std::greater(), [&](const RewardingActivity& activity) {
        return std::pair(HasRewardToClaim(player, activity.rewards), activity.showLevel);
    });
    return list;
}

DailyCharge GetDailyCharge(const CPlayer& player)
{
    DailyCharge charge;
    forEachActivity(player, [&](const tagActivityC& activity, const XMLElement& element) {
        if (element.IntAttribute("type") != kDailyCharge)
            return;
        // Several texts of this type merge into one charge. Their rewards add up, while the dates
        // are those of the last text visited.
        charge.isOn = true;
        charge.startDate = dateOf(activity.startTime);
        charge.endDate = dateOf(activity.endTime);
        std::ranges::move(readRewards(element), std::back_inserter(charge.rewards));
    });
    // Orders the rewards across all those texts; equal ids keep the order in which they were read.
    std::ranges::stable_sort(charge.rewards, {}, &ActivityReward::id);
    return charge;
}

std::vector<GameNotice> ListNotices(const CPlayer& player)
{
    std::vector<GameNotice> list;
    forEachActivity(player, [&](const tagActivityC& activity, const XMLElement& first) {
        // Read once for the whole text, so a lock takes the buttons from all of its notices. These
        // also share the record's id, title, dates and order, and differ only in their parts.
        const bool isLocked = !activity.lockVariable.empty() && player.GetVarInt(activity.lockVariable) > 0;
        // Another kind ends the notices of a text.
        for (const XMLElement* element = &first; element && element->IntAttribute("type") == kNotice;
             element = element->NextSiblingElement("activity"))
            list.push_back({.id = activity.id,
                            .title = activity.title,
                            .imageSet = activity.imageSet,
                            .icon = activity.icon,
                            .startDate = dateOf(activity.startTime),
                            .endDate = dateOf(activity.endTime),
                            .order = activity.order,
                            .parts = readParts(*element, !isLocked)});
    });
    // The greatest order comes first. Notices of one text have the same order, so the stable sort
    // keeps them in sequence.
    std::ranges::stable_sort(list, std::greater(), &GameNotice::order);
    return list;
}

int GetRewardState(const CPlayer& player, const ActivityReward& reward)
{
    // Asks the player each time, so a list of rewards built earlier needn't be built again to
    // learn their state.
    return player.GetVarInt(reward.variable);
}

bool HasRewardToClaim(const CPlayer& player, const std::vector<ActivityReward>& rewards)
{
    // An empty list has nothing to claim and gives false.
    return std::ranges::any_of(rewards, [&](const ActivityReward& reward) {
        return GetRewardState(player, reward) == kRewardToClaim;
    });
}
