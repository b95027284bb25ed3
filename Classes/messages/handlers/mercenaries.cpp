// Mercenaries: the player's own hires, those whom he can choose from, and the stars to be challenged.
#include "Classes/net/records/mercenaries.h"

#include <algorithm>
#include <memory>

#include "Classes/messages/dispatch.h"
#include "Classes/net/bytes_stream.h"
#include "Classes/net/records/duels.h"
#include "Classes/screens/social/partners/mercenarylistpage.h"
#include "Classes/screens/social/partners/mercenarypage1.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/server_clock.h"

namespace {

// Null for what is no player.
std::unique_ptr<COfflinePlayer> makePlayer(const std::string& json)
{
    auto player = std::make_unique<COfflinePlayer>();
    // An id of 0 counts as no player, even if the JSON could be decoded. The move is needed
    // because a unique_ptr can't be copied out of the conditional.
    return player->json_decode(json) && player->GetID() != 0 ? std::move(player) : nullptr;
}

// Gives `take` each entry with its number and the player who follows it, and leaves out what is no player.
template <Cmd::Packed Entry, class Take>
void readPlayers(const std::string& list, uint32_t count, Take take)
{
    // The list holds, for each player, a fixed entry and then a string with his JSON.
    zBytesStream stream;
    stream.Add(list.data(), static_cast<unsigned>(list.size()));
    // Ends at the count or at the end of the data, whichever comes first: a count of 10 with data
    // for 3 gives 3. The number also rises for entries left out, so if the second of three is no
    // player, `take` gets 0 and 2.
    for (uint32_t i = 0; i < count && !stream.IsAtEnd(); ++i) {
        const auto entry = stream.Get<Entry>();
        // The string is read before it is judged, so that the stream stands at the next entry even
        // when this one is dropped.
        if (auto player = makePlayer(stream.GetString()))
            take(static_cast<int>(i), entry, std::move(player));
    }
}

int64_t secondsBetween(uint32_t time, uint32_t end)
{
    // Widened before subtracting, because unsigned 32-bit numbers would wrap: an end of 100 at
    // time 130 would give 4294967266 instead of -30, which becomes 0 here.
    return std::max<int64_t>(int64_t{end} - time, 0);
}

// The player's own hires

void HandleHiredPlayerRecord(const Cmd::tagHiredPlayerInterface& record, const RecordReader& msg,
                             CMercenaryPage1& page)
{
    // The general figures go to the page before the list is unpacked, so they arrive even if the
    // list can't be read. The number of hires is held to the most allowed: 7 of 5 is passed on as
    // 5. The braces give both sides of the minimum one type.
    page.Data({.isPriceInGold = record.isPriceInGold == 1,
               .canChangePrice = record.canChangePrice == 1,
               .canChallengeStars = record.canChallengeStars == 1,
               .place = record.place,
               .serverCount = record.serverCount,
               .hires = std::min(uint32_t{record.hires}, uint32_t{record.mostHires}),
               .mostHires = record.mostHires,
               .price = record.price,
               .goldIncome = record.goldIncome,
               .moneyIncome = record.moneyIncome});
    const auto list = msg.inflate(sizeof record, record.length);
    if (!list)
        return;
    // The count is held to the places of the page, so `place` stays below kPlaces. A hire that
    // can't be read leaves his place untouched and doesn't shift the others.
    readPlayers<Cmd::HiredPlayer>(
        *list, std::min<uint32_t>(record.count, CMercenaryPage1::kPlaces),
        [&](int place, const Cmd::HiredPlayer& hired, std::unique_ptr<COfflinePlayer> player) {
            // The time left is measured from the time in the same record, not from this device's
            // clock, so a wrong local clock doesn't change it.
            page.DataRead(place,
                          {.player = std::move(player),
                           .isDead = hired.hp <= 0,
                           .rehirePrice = hired.rehirePrice,
                           .relivePrice = hired.relivePrice,
                           .currency = hired.currency},
                          secondsBetween(record.time, hired.end));
        });
}

void HandleOpenHiredPlayerHistory(const Cmd::tagHireHistory& list, const RecordReader& msg,
                                  CMercenaryPage1& page)
{
    std::vector<CMercenaryPage1::HIRERECORD> records;
    // Each text is copied into a string of its own, so the records that the page takes over don't
    // point into the message.
    for (const auto& record : msg.entries<Cmd::HireRecord>(sizeof list, list.count))
        records.push_back({std::string(Cmd::text(record.text)), record.value, record.kind});
    page.ReadHireRecord(std::move(records));
}

void HandleReliveHiredPlayer(const Cmd::tagReliveHiredPlayer& relived, CMercenaryPage1& page)
{
    page.MercenaryRevive(relived.roleId);
}

void HandleFireHiredPLayer(const Cmd::tagFireHiredPlayer& fired, CMercenaryPage1& page)
{
    page.HireRemove(fired.roleId);
}

void HandleReHireSamePlayer(const Cmd::tagRehirePlayer& hire, CMercenaryPage1& page)
{
    // Shares the page's revival with HandleReliveHiredPlayer, but also hands over how long the new
    // hire lasts.
    page.MercenaryRevive(hire.roleId, secondsBetween(hire.time, hire.end));
}

void HandleModifyPlayerPrice(const Cmd::tagHirePrice& change, CMercenaryPage1& page)
{
    page.SetStatus(change.price);
}

void HandlePckbeHiredBenefit(const Cmd::GameMsg<113>&, CMercenaryPage1& page)
{
    // Nothing is read from the message; its arrival alone makes the page act.
    page.GetIncome();
}

// Whom he can choose from

void HandleHiredPlayerListEx(const Cmd::tagOfferedPlayers& offer, const RecordReader& msg,
                             CMercenaryListPage& page)
{
    const auto list = msg.inflate(sizeof offer, offer.length);
    if (!list)
        return;
    std::vector<CMercenaryListPage::Offer> offers;
    // The number of an entry is ignored here, so those left out leave no gap in the offers.
    readPlayers<Cmd::OfferedPlayer>(
        *list, offer.count,
        [&](int, const Cmd::OfferedPlayer& entry, std::unique_ptr<COfflinePlayer> player) {
            // The power comes from the entry, not from the player's JSON, and is stored in him
            // under this name. It has to be set before the next line moves him into the offer,
            // which leaves `player` null.
            player->SaveVarInt("PLAYER_POWER", entry.power);
            offers.push_back({.gold = entry.gold, .money = entry.money, .player = std::move(player)});
        });
    // Also called when no offer could be read, and then with an empty list.
    page.ShowList(std::move(offers));
}

void HandleOpenFullHiredPlayerList(const Cmd::tagHirablePlayers& list, const RecordReader& msg,
                                   CMercenaryPage2& page)
{
    page.SetMercenaries(msg.entries<Cmd::HirablePlayer>(sizeof list, list.count));
}

// Stars

void HandleOpenFightWithStarPlayerList(const Cmd::tagStarPlayers& list, const RecordReader& msg,
                                       CMercenaryPage2& page)
{
    // The clock is set first, so that whatever is worked out from the last fight and the stars can
    // rest on the time this message brought.
    GetServerClock().setCalendar(list.time);
    page.SetLastFightTime(list.lastFight);
    page.SetMingXingMercenaries(msg.entries<Cmd::StarPlayer>(sizeof list, list.count));
}

void HandleReMoveFightStarPlayerCoolDown(const Cmd::tagEndStarCooldown& answer, CMercenaryPage2& page)
{
    // A result of 0 clears the time of the last fight, the same value that the star list sets.
    // With another result the page keeps what it had.
    if (answer.result == 0)
        page.SetLastFightTime(0);
}

void HandleFightWithStarPlayer(const Cmd::tagStarFight& fight, const RecordReader& msg, const CPlayer& player)
{
    const auto text = msg.inflate(sizeof fight, fight.length);
    // The data is one player's JSON alone, without an entry before it, so makePlayer reads it
    // directly.
    auto star = text ? makePlayer(*text) : nullptr;
    // The player can't meet himself, and a fight that arrives while he is already in the arena is
    // dropped rather than replacing the star there.
    if (!star || star->GetID() == player.GetID() || GetCurrentSceneID() == scene_id::kArena)
        return;
    // The star is handed over before the change of scene, so that he is already in place when the
    // arena starts. The page's class owns him from here on.
    CMercenaryPage2::SetTiaoZhanMingXingPlayer(std::move(star));
    ChangeScene(scene_id::kArena);
}

}  // namespace

// Every handler above is entered here once, under the name that goes with its message.
void addMercenaryMessages(MessageTables& tables)
{
    tables.on(HandleHiredPlayerRecord, "MSG_GC_HIREDPLAYERRECORD");
    tables.on(HandleOpenHiredPlayerHistory, "MSG_GC_OPENHIREDPLAYERHISTORY");
    tables.on(HandleReliveHiredPlayer, "MSG_GC_RELIVEHIREDPLAYER");
    tables.on(HandleFireHiredPLayer, "MSG_GC_FIREHIREDPLAYER");
    tables.on(HandleReHireSamePlayer, "MSG_GC_REHIRESAMEPLAYER", &Cmd::tagRehirePlayer::time);
    tables.on(HandleModifyPlayerPrice, "MSG_GC_MODIFYPLAYERPRICE");
    tables.on(HandlePckbeHiredBenefit, "MSG_GC_PCKBEHIREDBENEFIT");
    tables.on(HandleHiredPlayerListEx, "MSG_GC_HIREDPLAYERLIST_EX");
    tables.on(HandleOpenFullHiredPlayerList, "MSG_GC_OPENFULLHIREDPLAYRLIST");
    tables.on(HandleOpenFightWithStarPlayerList, "MSG_GC_OPENFIGHTWITHSTARPLAYERLIST");
    tables.on(HandleReMoveFightStarPlayerCoolDown, "MSG_GC_REMOVEFIGHTSTARPLAYERCOOLDOWN");
    tables.on(HandleFightWithStarPlayer, "MSG_GC_FIGHTWITHSTARTPLAYER");
}
