/*
 * Loads the gift table into two views and judges gifts against a player. LoadData first reads the
 * rows into m_gifts, then files copies of them in m_pages, where rows with the same page, chapter
 * and id are merged. GetPageGiftList works on the merged gifts, HasGiftToTake on the single rows,
 * and GetGiftState on whichever gift it is given. The player's variables and the server clock are
 * asked anew on each call, so the loaded gifts hold only what the table says.
 */
#include "Classes/world/rules/goods/gift_bags.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/month_card.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/server_clock.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::GetStringByID;
using ga::math::str2int32;

namespace {

// "2026:12:26:18:00:00"; what is missing is 0.
unsigned timeOf(const char* cell)
{
    // "2026:12:26" means midnight of that day, as the last three parts stay 0; parts after the
    // sixth are ignored. A cell without parts gives 0, and as the end of a gift that keeps it
    // closed, because the clock is past it.
    std::vector<std::string> texts;
    ga::resource::stringtok(texts, cell, ":");
    if (texts.empty())
        return 0;
    unsigned parts[6] = {};
    for (size_t i = 0; i < std::min(texts.size(), std::size(parts)); ++i)
        parts[i] = static_cast<unsigned>(str2int32(texts[i].c_str()));
    return Time2StandardTime(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
}

GiftBag readGift(const zConfigTable& table, int row)
{
    const auto number = [&](const char* column) { return table.cellToInt32(row, column); };
    const auto flag = [&](const char* column) { return number(column) > 0; };
    const auto text = [&](const char* column) { return GetStringByID(number(column)); };
    GiftBag gift{.row = row,
                 .page = number("PAGETYPE"),
                 .chapter = number("CHAPTERTYPE"),
                 .id = number("GIFTINDEX"),
                 .name = text("GIFTNAME"),
                 .description = text("REQUIREDESC"),
                 .progressTitle = text("PROGRESSTITLE"),
                 .level = number("NEEDPLAYERLEVEL"),
                 .vipLevel = number("VIPLEVELNEED"),
                 .mostTimes = number("MAXGETTIME"),
                 .target = number("REQUIREMAXPROGRESS"),
                 .showsProgress = flag("BSHOWREQUIREPROGRESS"),
                 .showsTimes = flag("BSHOWGETPROGRESS"),
                 .gold = number("GOLDNEED"),
                 .goldToSpend = number("CONSUMEGOLD"),
                 .charge = number("PAYRMBNUM"),
                 .ladderRank = number("MINLADDER"),
                 .begins = timeOf(table.cell(row, "RIGHTTIMEBEGIN")),
                 .ends = timeOf(table.cell(row, "RIGHTTIMEEND")),
                 .touchFunction = table.cell(row, "TOUCHFUNCTION"),
                 .checks = {.level = flag("BCHECKROLELEVEL"),
                            .vip = flag("BCHECKVIPLEVEL"),
                            .times = flag("BCHECKGETGETTIME"),
                            .maps = flag("BCHECKMAPSCORE"),
                            .gold = flag("BCHECKNEEDGOLDNUM"),
                            .spentGold = flag("BCHECKCONSUMGOLDNUM"),
                            .charge = flag("BCHECKRMBNUM"),
                            .ladder = flag("BCHECKLADDER")},
                 .activity = number("ACTIVITYID"),
                 .maps = {},
                 .goods = ParseGoods(table.cell(row, "GOODSNAMEANDNUM"))};
    for (const auto& check : cellItems(table.cell(row, "MAPCHECK"), 3))
        gift.maps.push_back(
            {str2int32(check[0].c_str()), str2int32(check[1].c_str()), str2int32(check[2].c_str())});
    return gift;
}

bool isOpenNow(const GiftBag& gift)
{
    // Both ends belong to the period: a gift can still be taken in the very second in which it
    // ends.
    const uint32_t now = GetServerClock().calendar();
    return gift.begins <= now && now <= gift.ends;
}

bool isActivityOn(const GiftBag& gift)
{
    return gift.activity <= 0 || IsActivityEnabled(gift.activity);
}

int timesTaken(const GiftBag& gift, const CPlayer& player)
{
    // The count is kept by table row, as in "GIFT_12_NUM" for row 12. A merged gift therefore goes
    // by the count of its first row.
    return player.GetVarInt("GIFT_" + std::to_string(gift.row) + "_NUM");
}

int chargeOf(const CPlayer& player)
{
    return player.GetVarInt("PLAYER_ALL_CHARGE_RMB_NUM");
}

int passedMaps(const GiftBag& gift, const CPlayer& player)
{
    return static_cast<int>(std::ranges::count_if(gift.maps, [&](const GiftBag::MapCheck& check) {
        return player.GetMapScrore(check.map, check.stage) >= check.score;
    }));
}

// A later check takes the place of what an earlier one has set.
void reckonProgress(const GiftBag& gift, const CPlayer& player, GiftState& state)
{
    const GiftBag::Checks& checks = gift.checks;
    // With the checks for level and charge both on, a player of level 30 who has charged 50 of 100
    // ends up with 50 of 100, and his level no longer shows. The checks for maps and ladder pass
    // in the target that stands at that moment, and the one for spent gold the progress, so the
    // order of the calls matters. The check for times reads state.times, which the caller must
    // have set before.
    const auto set = [&](bool isOn, int progress, int target) {
        if (isOn) {
            state.progress = progress;
            state.target = target;
        }
    };
    state.target = gift.target;
    set(checks.level, player.GetRoleLevel(), gift.level);
    set(checks.vip, player.GetVipLevel(), gift.vipLevel);
    set(checks.times, state.times, gift.mostTimes);
    set(checks.maps, passedMaps(gift, player), state.target);
    set(checks.gold, static_cast<int>(std::min<int64_t>(player.GetGold(), INT32_MAX)), gift.gold);
    set(checks.spentGold, state.progress, gift.goldToSpend);
    set(checks.charge, chargeOf(player), gift.charge);
    set(checks.ladder, player.GetBestLadderRank(), state.target);
}

}  // namespace

void ReadGiftBagData()
{
    GiftBagDataMgr::GetInstance()->LoadData();
}

GiftBagDataMgr* GiftBagDataMgr::GetInstance()
{
    static GiftBagDataMgr manager;
    return &manager;
}

void GiftBagDataMgr::LoadData()
{
    // Emptied first, since a second load would otherwise append the goods of each row to the gifts
    // already filed. The goods infos must be loaded by now: readGift copies them into the gift's
    // goods. Without the table both views stay empty.
    m_gifts.clear();
    m_pages.clear();
    const zConfigTable* table = GetGiftBagListTable();
    if (!table)
        return;
    for (const zConfigTable::Row row : table->rows()) {
        if (const int index = table->cellToInt32(row.key(), "INDEX"); index > 0)
            m_gifts[index] = readGift(*table, index);
    }
    // The map runs by ascending row, so the lowest row of a place is filed first and its name,
    // conditions and dates hold for the merged gift.
    for (const auto& [row, gift] : m_gifts)
        add(gift, GetStringByID(table->cellToInt32(row, "PAGENAME")),
            GetStringByID(table->cellToInt32(row, "CHAPTERNAME")));
}

// Rows with the same place make one gift of what all of them hold.
void GiftBagDataMgr::add(const GiftBag& gift, const char* pageName, const char* chapterName)
{
    GiftPage& page = m_pages.try_emplace(gift.page, GiftPage{pageName, {}}).first->second;
    GiftChapter& chapter =
        page.chapters.try_emplace(gift.chapter, GiftChapter{chapterName, {}}).first->second;
    // If rows 5 and 6 share a place, the gift remains row 5 and gains the goods and map checks of
    // row 6. Everything else in row 6 is dropped here, though m_gifts keeps it whole.
    const auto [place, isNew] = chapter.gifts.try_emplace(gift.id, gift);
    if (isNew)
        return;
    GiftBag& first = place->second;
    first.goods.insert(first.goods.end(), gift.goods.begin(), gift.goods.end());
    first.maps.insert(first.maps.end(), gift.maps.begin(), gift.maps.end());
}

GiftBagDataMgr::Pages GiftBagDataMgr::GetPageGiftList(bool isOnOffer) const
{
    // A copy, so that the filter leaves m_pages complete for the next call.
    Pages pages = m_pages;
    if (!isOnOffer)
        return pages;
    for (auto& [id, page] : pages) {
        for (auto& [chapterId, chapter] : page.chapters)
            std::erase_if(chapter.gifts, [](const auto& entry) {
                return !isOpenNow(entry.second) || !isActivityOn(entry.second);
            });
        // Chapters can only be judged once their gifts are filtered, and pages once their chapters
        // are; in another order, empty ones would remain.
        std::erase_if(page.chapters, [](const auto& entry) { return entry.second.gifts.empty(); });
    }
    std::erase_if(pages, [](const auto& entry) { return entry.second.chapters.empty(); });
    return pages;
}

GiftState GetGiftState(const GiftBag& gift, const CPlayer& player)
{
    GiftState state;
    state.times = timesTaken(gift, player);
    state.isUsedUp = state.times >= gift.mostTimes;
    // Needs state.times from above. The activity is not asked for in this function, unlike in
    // GetPageGiftList and HasGiftToTake.
    reckonProgress(gift, player, state);
    // In the ladder the first rank is the best one.
    const bool isReached = gift.chapter == GiftBag::kLadder
                               ? state.progress >= 1 && state.progress <= state.target
                               : state.progress >= state.target;
    state.canTake = !state.isUsedUp && isOpenNow(gift) && isReached;

    // These two chapters override the general result. For an evaluation, 0 or less means neither
    // takeable nor used up, and 1 makes it takeable whatever its dates and progress, unless it is
    // used up; other values leave the result as it was.
    if (gift.chapter == GiftBag::kEvaluation) {
        const int evaluation = player.GetVarInt("evaluategame");
        if (evaluation <= 0)
            state.canTake = state.isUsedUp = false;
        else if (evaluation == 1)
            state.canTake = !state.isUsedUp;
    } else if (gift.chapter == GiftBag::kMonthCard) {
        // The month card keeps its own record of being taken, which replaces the count of the
        // gift.
        const MonthCard card = GetMonthCard(player);
        state.isUsedUp = card.isTaken;
        state.canTake = card.isHeld && !(card.isTaken && card.IsRunningOut());
    }
    return state;
}

bool HasGiftToTake(const CPlayer& player)
{
    // What three of the chapters ask beyond the common conditions. A ladder rank of 0 or less
    // never counts, although lower ranks are better.
    const auto isInReach = [&](const GiftBag& gift) {
        switch (gift.chapter) {
            case GiftBag::kLadder:
                return player.GetBestLadderRank() > 0 && player.GetBestLadderRank() <= gift.ladderRank;
            case GiftBag::kEvaluation:
                return player.GetVarInt("evaluategame") > 0;
            case GiftBag::kMonthCard:
                return GetMonthCard(player).isHeld && !GetMonthCard(player).isTaken;
        }
        return true;
    };
    return std::ranges::any_of(GiftBagDataMgr::GetInstance()->GetAllGiftList(), [&](const auto& entry) {
        // All conditions must hold together, whatever the flags in gift.checks say, while
        // GetGiftState goes by the last check that is on. Map checks are counted per row here, not
        // over the merged gift.
        const GiftBag& gift = entry.second;
        return isActivityOn(gift) && timesTaken(gift, player) < gift.mostTimes && isOpenNow(gift) &&
               player.GetRoleLevel() >= gift.level && player.GetVipLevel() >= gift.vipLevel &&
               player.GetGold() >= static_cast<unsigned>(gift.gold) && chargeOf(player) >= gift.charge &&
               (gift.maps.empty() || passedMaps(gift, player) >= gift.target) && isInReach(gift);
    });
}
