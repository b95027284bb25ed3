/*
 * Keeps a player's items and answers where they are, how many there are and which is best. The
 * goods map owns the items, while slots and positions refer to them by uuid, so lookups by place
 * go through PlayerBag::find and must cope with null. Adding puts an item into the map before a
 * position names it, and deleting clears the position before the item is destroyed. Items picked
 * up in a scene are owned by a list of their own, addressed by index. Using or picking up an item
 * sends a request to the server and leaves the bag as it is.
 */
#include "Classes/world/player/player_bag.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/net/records/player.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/shared_scripts.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::formatText;
using ga::math::saturate;

namespace {

constexpr int kLevelTooLow = 100183;
constexpr unsigned kStackingType = 1;

int number(const CGoods& item, EGoodProperty property)
{
    return static_cast<int>(item.getEGP(property));
}

int goodsCell(const CGoods& item, const char* column)
{
    return cellNumber(GetGoodsTable(), item.GetOrigName(), column);
}

// Leaves out places that are empty or whose item isn't in goods, so an index in the result is not
// a slot or position.
std::vector<CGoods*> itemsAt(const PlayerBag& bag, std::span<const std::string> places)
{
    std::vector<CGoods*> items;
    for (const std::string& uuid : places)
        if (CGoods* item = bag.find(uuid))
            items.push_back(item);
    return items;
}

// Gives the first match or -1. Searching for an empty text finds the first free place, which
// GetFreePosInBags relies on.
int placeOf(std::span<const std::string> places, std::string_view uuid)
{
    const auto found = std::ranges::find(places, uuid);
    return found == places.end() ? -1 : static_cast<int>(found - places.begin());
}

// Pages count from 1: position 15 is on page 1 and position 16 on page 2.
int pageOf(unsigned position)
{
    return static_cast<int>(position / PlayerBag::kPageSize) + 1;
}

// The server may open more than there are.
int64_t openCount(const CPlayer& player)
{
    // BAG_COUNT counts pages, so 3 opens 48 positions. A negative count opens none, and the
    // product is made in 64 bits so that it can't overflow.
    return int64_t{std::max(player.GetVarInt("BAG_COUNT"), 0)} * PlayerBag::kPageSize;
}

std::span<const std::string> openPositions(const CPlayer& player)
{
    // Cut to the size of the array, as first() must not reach past its end: a BAG_COUNT of 20
    // would ask for 320 of the 256 positions.
    return std::span(player.m_bag.bagUuid).first(std::min<int64_t>(openCount(player), PlayerBag::kPositions));
}

// An item without a count of its own adds ofUncounted: a stack of 20 and one such item make 21 for
// GetBackPackGoodsNum, which passes 1, and 20 for GetGoodsAmountInBags, which passes 0.
int countOf(const PlayerBag& bag, std::string_view name, unsigned ofUncounted)
{
    int64_t count = 0;
    for (const std::string& uuid : bag.bagUuid)
        if (const CGoods* item = bag.find(uuid); item && item->GetOrigName() == name)
            count += item->checkEGP(EGP_CURRENTACCOUNT) ? item->getEGP(EGP_CURRENTACCOUNT) : ofUncounted;
    return saturate<int>(count);
}

// The map is sorted by level, so its first key is the lowest one: pieces at 3, 5 and 5 give {3: 1,
// 5: 2}, a lowest of 3 and a counted of 3. With nothing worn the lowest is 0.
std::map<int, int> wornByLevel(const PlayerBag& bag, EGoodProperty level, int& required, int& lowest,
                               int& counted)
{
    std::map<int, int> counts;
    const std::vector<CGoods*> worn = bag.worn();
    for (const CGoods* item : worn)
        ++counts[number(*item, level)];
    required = SetBonuses::kPiecesOfASet;
    lowest = counts.empty() ? 0 : counts.begin()->first;
    counted = static_cast<int>(worn.size());
    return counts;
}

// Gems above level 5 don't count as gems here, so the lists below leave them out and dropGems
// leaves them in.
bool isGem(const CGoods& item)
{
    constexpr unsigned kTopLevel = 5;
    return IsGem(item.GetGoodsType()) && item.GetGemGoodsLevel() <= kTopLevel;
}

tagStoneInfo stoneInfoOf(const CGoods& item)
{
    return {item.GetUUID(), item.GetGoodsIconBackgroundImageSetID(), item.GetGoodsBackgroundIconID(),
            item.GetGoodsIconImageSetID(), item.GetGoodsIconID()};
}

// Entries whose item is gone go too.
template <class Test>
void dropGems(std::vector<tagStoneInfo>& list, const PlayerBag& bag, Test isDropped)
{
    std::erase_if(list, [&](const tagStoneInfo& stone) {
        const CGoods* item = bag.find(stone.uuid);
        return !item || (isGem(*item) && isDropped(*item));
    });
}

const CGoods* mainPlayersWeapon()
{
    const CPlayer* main = GetMainPlayer();
    return main ? main->GetWeapon() : nullptr;
}

bool isPlaying()
{
    const E_GAMESTATE state = GetGameState();
    return state == E_MAINLOOP || state == E_FIGHTLOOP || state == E_JINGJICHANG;
}

}  // namespace

// Both are defined here because the header only declares CGoods, and destroying a unique_ptr needs
// the complete type.
PlayerBag::PlayerBag() = default;
PlayerBag::~PlayerBag() = default;

// The map keeps ownership, so the pointer is good only until the item is erased. An empty uuid
// means an empty place and is answered with null without a search.
CGoods* PlayerBag::find(std::string_view uuid) const
{
    const auto found = uuid.empty() ? goods.end() : goods.find(uuid);
    return found == goods.end() ? nullptr : found->second.get();
}

CGoods* PlayerBag::inSlot(unsigned slot) const
{
    return slot < kSlots ? find(equipUuid[slot]) : nullptr;
}

CGoods* PlayerBag::atPosition(unsigned position) const
{
    return position < kPositions ? find(bagUuid[position]) : nullptr;
}

std::vector<CGoods*> PlayerBag::worn() const
{
    return itemsAt(*this, equipUuid);
}

std::vector<CGoods*> PlayerBag::carried() const
{
    return itemsAt(*this, bagUuid);
}

// --- Finding

CGoods* CPlayer::GetGoodsByOriName(std::string_view name) const
{
    // Goes through the map and not the positions, so it also finds items that are worn or have no
    // place. Of several with that name, the one with the lowest uuid is returned.
    for (const auto& [uuid, item] : m_bag.goods)
        if (item->GetOrigName() == name)
            return item.get();
    return nullptr;
}

// Goes by the text alone, so it is true for a uuid whose item isn't in goods, where inSlot gives
// null.
bool CPlayer::GetGoodsInMountByPos(unsigned slot) const
{
    return slot < PlayerBag::kSlots && !m_bag.equipUuid[slot].empty();
}

bool CPlayer::GetGoodsInBagsByPos(unsigned position) const
{
    return position < PlayerBag::kPositions && !m_bag.bagUuid[position].empty();
}

int CPlayer::GetGoodsPosInEquip(std::string_view uuid) const
{
    return placeOf(m_bag.equipUuid, uuid);
}

int CPlayer::GetGoodsPosInBags(std::string_view uuid) const
{
    return placeOf(m_bag.bagUuid, uuid);
}

int CPlayer::GetGoodType(std::string_view uuid) const
{
    const CGoods* item = m_bag.find(uuid);
    return item ? number(*item, EGP_GOODSTYPE) : 0;
}

// The slot is used as an index unchecked, so it must be below kSlots. A look from before yields an
// item only while goods still has it.
CGoods* CPlayer::wornNowOrBefore(unsigned slot, bool current) const
{
    return m_bag.find(current ? m_bag.equipUuid[slot] : m_seen.savedLookUuid[slot]);
}

unsigned CPlayer::GetWeaponLevel() const
{
    const CGoods* weapon = mainPlayersWeapon();
    return weapon ? weapon->getEGP(EGP_MODELGROUPID) : 0;
}

unsigned CPlayer::GetWeaponUpgradeLevel() const
{
    const CGoods* weapon = mainPlayersWeapon();
    // Whole division, so levels 30 to 39 all give 3.
    return weapon ? weapon->GetGoodsLevel() / 10 : 0;
}

// --- Free places

int CPlayer::GetFreePosInBags() const
{
    return placeOf(m_bag.bagUuid, "");
}

int CPlayer::GetOneEmptyPosInBag() const
{
    // With fewer items than open places, at least one open place has no item, so the first one
    // found below lies among the open ones. A place whose item isn't in goods counts as free here.
    if (std::ssize(m_bag.carried()) >= openCount(*this))
        return -1;
    for (unsigned position = 0; position < PlayerBag::kPositions; ++position)
        if (!m_bag.atPosition(position))
            return static_cast<int>(position);
    return -1;
}

int CPlayer::GetBagsEmptyPosNum() const
{
    // Only items in open places are subtracted, so the result can't fall below zero: 3 pages with
    // 10 items leave 38.
    return saturate<int>(openCount(*this) - std::ssize(itemsAt(m_bag, openPositions(*this))));
}

int CPlayer::GetFreePosCountInBags() const
{
    // More than 16 pages don't fit the array and give -1. Otherwise empty texts are counted, so a
    // place naming an item that isn't in goods is taken here, though GetBagsEmptyPosNum counts it
    // as free.
    if (openCount(*this) > PlayerBag::kPositions)
        return -1;
    return static_cast<int>(std::ranges::count_if(openPositions(*this), &std::string::empty));
}

// --- Placing and using

int CPlayer::AddGoods(std::unique_ptr<CGoods> goods, bool notify)
{
    // A null item or a uuid that is already owned is refused, and the passed item is destroyed on
    // return.
    if (!goods || m_bag.goods.contains(goods->GetUUID()))
        return -1;
    // Taken before the move, which leaves goods empty. The item itself stays where it is in
    // memory.
    const CGoods* item = goods.get();
    m_bag.goods.emplace(item->GetUUID(), std::move(goods));
    const int position = GetFreePosInBags();
    // With no free position the result is -1 too, but the item has been added and stays in goods
    // without a place.
    if (position >= 0)
        SetGoodsInBags(position, item, notify);
    return position;
}

void CPlayer::SetGoodsInBags(unsigned position, const CGoods* goods, bool notify)
{
    if (position >= PlayerBag::kPositions)
        return;
    // The place is written before the guide and the UI hear of it, so they can already find the
    // item there. A place that held the same uuid before isn't cleared.
    m_bag.bagUuid[position] = goods ? goods->GetUUID() : "";
    if (!goods)
        return;
    RunGuide("getgoodfromserguidebyoriname", goods->GetOrigName());
    GetWorldUi().OnGoodsInBag(*goods, static_cast<int>(position), notify && isPlaying());
}

void CPlayer::SetGoodsInEquip(unsigned slot, const CGoods* goods)
{
    if (slot >= PlayerBag::kSlots)
        return;
    // Remembered for emptying a slot as well as for filling one, and for players other than the
    // main one, whose changes the UI isn't told about.
    m_bag.lastEquipSlot = static_cast<int>(slot);
    m_bag.equipUuid[slot] = goods ? goods->GetUUID() : "";
    if (!IsMainPlayer())
        return;
    if (goods)
        GetWorldUi().OnEquipped(m_bag.lastEquipSlot);
    else
        GetWorldUi().OnUnequipped();
}

// Matches by uuid. Erasing destroys the owned item, so a caller's pointer to it, goods included,
// must not be used afterwards.
void CPlayer::DelGoodsInBags(const CGoods* goods)
{
    const auto found = goods ? m_bag.goods.find(goods->GetUUID()) : m_bag.goods.end();
    if (found == m_bag.goods.end())
        return;
    if (const int position = GetGoodsPosInBags(found->first); position >= 0)
        m_bag.bagUuid[position].clear();
    m_bag.goods.erase(found);
}

// True means that the request was sent, not that the item was used: the count in the bag isn't
// reduced here.
bool CPlayer::UseGoods(std::string_view uuid, int count)
{
    const CGoods* item = m_bag.find(uuid);
    if (!item || count < 1)
        return false;
    if (number(*item, EGP_LEVELLIMIT) > GetRoleLevel()) {
        GetWorldUi().OnRefused(kLevelTooLow);
        return false;
    }
    Cmd::tagUseGoods request;
    Cmd::setText(request.uuid, uuid);
    request.count = count;
    // These two kinds of use also have a function in the player's script.
    if (const int use = number(*item, EGP_LUAFUNCTION); use == 101 || use == 1734)
        ExcuteScriptFunction(formatText("item_%d", use).c_str(), std::string(uuid).c_str(), 1);
    SendMsgToServer(request);
    return true;
}

// --- Counting and choosing

int CPlayer::GetBackPackGoodsNum(std::string_view name) const
{
    return name.empty() ? 0 : countOf(m_bag, name, 1);
}

int CPlayer::GetGoodsAmountInBags(std::string_view name) const
{
    return name.empty() ? 0 : countOf(m_bag, name, 0);
}

CGoods* CPlayer::GetBestGoodsByEquipPosInMyPackage(int slot) const
{
    CGoods* best = nullptr;
    for (CGoods* item : m_bag.carried()) {
        const int occupation = number(*item, EGP_OCC);
        const bool fits = number(*item, EGP_EQUIPPOS) == slot &&
                          number(*item, EGP_LEVELLIMIT) <= GetRoleLevel() &&
                          (occupation == 0 || occupation == GetOcupation());
        // On equal power the later position wins. GetBestGoodsInMyPackage compares with > and so
        // keeps the earlier one.
        if (fits && (!best || item->GetGoodsBasePower() >= best->GetGoodsBasePower()))
            best = item;
    }
    return best;
}

CGoods* CPlayer::GetBestGoodsInMyPackage(std::string_view name) const
{
    CGoods* best = nullptr;
    for (CGoods* item : m_bag.carried()) {
        const bool fits = item->GetOrigName() == name && item->checkEGP(EGP_GOODS_BASE_POWER);
        if (fits && (!best || item->GetGoodsBasePower() > best->GetGoodsBasePower()))
            best = item;
    }
    return best;
}

std::map<int, int> CPlayer::GetAllEquipUpGradeLevel(int& required, int& lowest, int& counted) const
{
    return wornByLevel(m_bag, EGP_GOODSLEVEL, required, lowest, counted);
}

std::map<int, int> CPlayer::GetAllEquipStarLevel(int& required, int& lowest, int& counted) const
{
    return wornByLevel(m_bag, EGP_EUIP_STAR, required, lowest, counted);
}

// --- Lists for screens

std::vector<GOODS> CPlayer::GetGoodsDrawList() const
{
    std::vector<GOODS> list;
    for (unsigned position = 0; position < PlayerBag::kPositions; ++position)
        if (const CGoods* item = m_bag.atPosition(position))
            list.push_back({static_cast<int>(position), pageOf(position), number(*item, EGP_GOODSTYPE),
                            m_bag.bagUuid[position]});
    return list;
}

void CPlayer::GetStoneList(std::vector<tagStoneInfo>& list) const
{
    list.clear();
    for (const CGoods* item : m_bag.carried())
        if (isGem(*item))
            list.push_back(stoneInfoOf(*item));
}

// Accepts an item of whatever kind, and also one that is already listed, so a caller that wants
// gems without repeats has to check first.
bool CPlayer::AddInStoneList(std::vector<tagStoneInfo>& list, std::string_view uuid) const
{
    const CGoods* item = m_bag.find(uuid);
    if (item)
        list.push_back(stoneInfoOf(*item));
    return item;
}

void CPlayer::DelInStoneList(std::vector<tagStoneInfo>& list, std::string_view uuid) const
{
    // The text may be that of an entry.
    std::erase_if(list, [gone = std::string(uuid)](const tagStoneInfo& stone) { return stone.uuid == gone; });
}

void CPlayer::DeleteTypeInStoneList(std::vector<tagStoneInfo>& list, int type) const
{
    dropGems(list, m_bag, [&](const CGoods& gem) { return number(gem, EGP_GOODSTYPE) == type; });
}

// Keeps the gems of this level and drops those of other levels.
void CPlayer::DeleteInListByLevel(std::vector<tagStoneInfo>& list, int level) const
{
    dropGems(list, m_bag, [&](const CGoods& gem) { return number(gem, EGP_GEM_LEVEL) != level; });
}

void CPlayer::GetBaoShiList(std::map<std::string, CGoods*>& gems, std::string_view name) const
{
    gems.clear();
    for (CGoods* item : m_bag.carried())
        if (isGem(*item) && (name.empty() || item->GetOrigName() == name))
            gems.emplace(item->GetUUID(), item);
}

// Adds to gems without clearing it, unlike the overload above, so results for several holes can be
// gathered in one map. An unknown piece leaves it unchanged.
void CPlayer::GetBaoShiList(std::string_view equipUuid, std::map<std::string, CGoods*>& gems, int hole) const
{
    constexpr int kCrystalHole = 9;
    const CGoods* piece = m_bag.find(equipUuid);
    const zConfigTable* holes = GetInlayHole2StoneTypeTable();
    if (!piece || !holes)
        return;
    const int slot = number(*piece, EGP_EQUIPPOS);
    const int armourCrystal = holes->cellToInt32(slot, "isarmor") == 1 ? 1 : 0;
    std::vector<std::string> types;
    // The cell lists the goods types that fit the hole, parted by colons: "31:32" admits types 31
    // and 32.
    ga::resource::stringtok(types, holes->cell(slot, formatText("holeinlay_%d", hole)), ":");
    for (CGoods* item : m_bag.carried()) {
        const bool isOfType = std::ranges::any_of(types, [&](const std::string& type) {
            return ga::math::str2int32(type.c_str()) == number(*item, EGP_GOODSTYPE);
        });
        // The crystal hole also asks that the item's flag agree with the slot's: 1 for a slot
        // marked as armour, 0 for others.
        if (isOfType && (hole != kCrystalHole || goodsCell(*item, "isfangyujingshi") == armourCrystal))
            gems.emplace(item->GetUUID(), item);
    }
}

// --- Picking up

int CPlayer::ReQuest2PickUpGoods(std::string_view uuid, float x, float y)
{
    // Shown at once, even when the scene isn't reported and no request follows. The result is 0
    // either way.
    GetWorldUi().OnGoodsTaken(x, y);
    const CScene* scene = GetCurrentScene();
    if (!scene || !scene->IsReported())
        return 0;
    Cmd::tagPickUpGoodsInRegion request;
    Cmd::setText(request.uuid, uuid);
    SendRequest(request, " ,uuid:%s", request.uuid);
    return 0;
}

int CPlayer::ReQuest2PickUpGoods(CGoods& goods)
{
    if (CScene* scene = GetCurrentScene(); scene && scene->GetIsFightMap() == 1)
        scene->AddLoot(goods.GetOrigName(), static_cast<int>(goods.getEGP(EGP_CURRENTACCOUNT)));
    return ReQuest2PickUpGoods(goods.GetUUID(), goods.GetPosX(), goods.GetPosY());
}

int CPlayer::AddGoods2PickUP(const std::string& text)
{
    std::unique_ptr<CGoods> item = CGoods::Take();
    if (!item->json_decode(text))
        return -1;
    auto& list = m_bag.pickedUp;
    // Only an item of the stacking type looks for an entry of the same name. A count of 3 joining
    // 5 makes 8 there, and the new object is then destroyed on return.
    const auto stack = std::ranges::find_if(list, [&](const auto& entry) {
        return item->GetGoodsType() == kStackingType &&
               std::string_view(entry->GetOrigName()) == item->GetOrigName();
    });
    // Worked out before push_back, which may invalidate the iterators. For a new item it is the
    // old size, which is the index it is about to get.
    const int index = static_cast<int>(stack - list.begin());
    const bool isNew = stack == list.end();
    if (isNew)
        list.push_back(std::move(item));
    else
        (*stack)->setEGP(EGP_CURRENTACCOUNT,
                         (*stack)->getEGP(EGP_CURRENTACCOUNT) + item->getEGP(EGP_CURRENTACCOUNT));
    GetWorldUi().OnGoodsInHand(index, isNew);
    return index;
}

CGoods* CPlayer::GetPickUPGoods(int index) const
{
    // Checking the range first lets a caller pass on the -1 of AddGoods2PickUP and get null.
    return index >= 0 && index < GetPickUPGoodsNumber() ? m_bag.pickedUp[index].get() : nullptr;
}

void CPlayer::CleanupPickUPGoods()
{
    m_bag.pickedUp.clear();
}
