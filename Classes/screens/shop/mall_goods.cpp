/*
 * Turns the mall's JSON into rows for its four tabs and answers questions about them. Read goes
 * through the lists in one pass, with readRows handing each object to the readRow overload for its
 * row type. UpdateCounts then compares those rows with the main player's variables, so it comes
 * after Read and again whenever a purchase or another tab changes the picture.
 */
#include "Classes/screens/shop/mall_goods.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

namespace {

// Needs row.origname, which readRows sets beforehand. The unnamed parameter lets readRows call
// both overloads alike.
bool readRow(const Json& json, SELLGOODS& row, const char*)
{
    MemberReader members(json);
    row.index = members.number("index");
    row.sellcost = members.number<float>("sellcost");
    row.firstImageSet = members.number<unsigned>("firstimageid");
    row.firstIcon = members.number<unsigned>("firsticonid");
    row.sellnum = members.number<unsigned>("sellnum");
    row.type = members.number<unsigned>("type");
    // The value is dropped, but a row without this number still counts as broken.
    members.number("rewardper");
    row.buybacknum = members.number<unsigned>("buybacknum");
    // Read from json directly, so a product without these two members is still accepted.
    row.nameId = json["nameid"].number();
    row.appProductId = json["appproductid"].text();
    row.storeProductId = members.text("peltoproductid");
    row.liunumber = members.number("liunumber");
    row.firstBuy = ga::language::formatText("DW_SHOPPING_MALL_%s_%d", row.origname, row.liunumber);
    return members.isWhole();
}

bool readRow(const Json& json, SELLVIP& row, const char* counter)
{
    MemberReader members(json);
    row.index = members.number("index");
    row.vipLevel = members.number("viplevel");
    row.sale = members.number("goodstype");
    row.sellnum = members.number("sellnum");
    row.costtype = members.number("costtype");
    row.cost = members.number("cost");
    if (const int period = members.number("limittype"); period > 0)
        row.limit = {period, members.number<unsigned>("numlimit"), counter, row.origname};
    // Asked only after sale is known. A row at full price may come without costless.
    if (row.IsReduced())
        row.costless = members.number("costless");
    if (row.sale == SELLVIP::kForATime) {
        row.timeLeft = members.number<unsigned>("timelimite");
        if (row.timeLeft == 0)
            row.sale = SELLVIP::kFullPrice;
    }
    return members.isWhole();
}

// As many as the count says; false when there are fewer.
template <class Row>
bool readRows(const Json& lists, const char* key, size_t count, std::vector<Row>& rows,
              const char* counter = "")
{
    // Entries beyond count are checked too, though not kept: a bad one there still fails the list.
    for (const Json& json : lists[key].items()) {
        if (!json.isObject())
            return false;
        Row row;
        row.origname = json["origname"].text();
        if (row.origname.empty())
            continue;
        row.goods = GetGoodsInfo(row.origname);
        if (!readRow(json, row, counter))
            return false;
        if (rows.size() < count)
            rows.push_back(std::move(row));
    }
    return lists[key].size() >= count;
}

template <class Rows>
int findIn(const Rows& rows, std::string_view origname)
{
    // The first of several equal names wins.
    const auto row =
        std::ranges::find(rows, origname, [](const auto& r) -> std::string_view { return r.origname; });
    return row == rows.end() ? -1 : static_cast<int>(row - rows.begin());
}

}  // namespace

void SELLVIP::Tick()
{
    if (sale != kForATime)
        return;
    // With 2 s left this leaves 1; the next call ends the sale, and GetPrice goes back to cost.
    if (timeLeft >= 2) {
        --timeLeft;
        return;
    }
    timeLeft = 0;
    sale = kFullPrice;
}

int MallGoods::GetCount(int of) const
{
    return static_cast<int>(of == kRecharge ? products.size() : wares[of].size());
}

int MallGoods::Find(int in, std::string_view origname) const
{
    return in == kRecharge ? findIn(products, origname) : findIn(wares[in], origname);
}

// A row of -1, as Find gives for unknown goods, makes at() throw, so check it first.
void MallGoods::Mark(int in, int row)
{
    if (in == kRecharge)
        products.at(row).isMarked = true;
    else
        wares[in].at(row).isMarked = true;
}

bool MallGoods::Read(const Json& lists)
{
    *this = {};
    if (!GetGoodsTable())
        return false;
    // Kept within 0 to 3, because UpdateCounts uses it as an index: 7 becomes 3.
    tab = std::clamp(lists["shoptype"].number(), int{kRecharge}, kMallTabs - 1);
    MemberReader counts(lists);
    const auto count = [&](const char* key) { return static_cast<size_t>(counts.number<unsigned>(key)); };
    const size_t tower = count("sellitemnum"), recharge = count("sellgoldnum"), vip = count("sellvipnum"),
                 materials = count("sellmaterilnum");
    // Stops at the first broken list, so the order here decides which tabs are filled after a
    // failure.
    return counts.isWhole() && readRows(lists, "sellitem", tower, wares[kTower], "DW_GOLDTOWER") &&
           readRows(lists, "sellgold", recharge, products) &&
           readRows(lists, "sellvip", vip, wares[kVipGoods], "DW_VIPTOWER") &&
           readRows(lists, "sellmaterial", materials, wares[kMaterials], "DW_MATERIAL");
}

void MallGoods::UpdateCounts()
{
    const CPlayer* player = GetMainPlayer();
    for (SELLGOODS& product : products)
        product.isFirst = product.buybacknum > 0 && player && player->GetVarInt(product.firstBuy) == 0;
    // Only the chosen tab is brought up to date, while the products above are done each time.
    for (SELLVIP& ware : wares[tab])
        ware.remaining = ware.limit.GetRemaining();
}
