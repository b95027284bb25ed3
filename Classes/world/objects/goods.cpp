// What an item is: its properties, and what the goods table says of its kind.
#include "Classes/world/objects/goods.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/role_source.h"
#include "ga/console/console.h"
#include "ga/language/language.h"
#include "ga/math/util.h"

using ga::language::GetStringByID;
using ga::math::str2int32;

namespace {

// Builds items from the goods table, from JSON or from a server message, and answers questions
// about them. An item keeps an origname, a uuid and a map of numbered properties; the origname
// leads to its table row, from which names, icons and functions are read. Both wire formats go
// through Decode, which wraps them as a RoleSource. The two index maps stay empty until
// initnamedbtable has run.
int g_goodsCount = 0;

std::map<std::string, int, std::less<>> g_indexOfOrigname;
std::map<int, std::string> g_orignameOfIndex;

const char* goodsCell(std::string_view origname, std::string_view column)
{
    return cellText(GetGoodsTable(), origname, column);
}

}  // namespace

CGoods::CGoods() : CShape(kTypeGoods)
{
    // Counts the objects that exist, those waiting in the pool included: taking one from there
    // runs no constructor.
    ga::console::OutputEx(11, "CGoods() %d\n", ++g_goodsCount);
    SetDir(0);
}

CGoods::~CGoods()
{
    ga::console::OutputEx(11, "~CGoods() %d\n", --g_goodsCount);
}

std::unique_ptr<CGoods> CGoods::Take()
{
    return ReuseOrMake<CGoods>(kTypeGoods);
}

std::unique_ptr<CGoods> CGoods::CreateGoods(const char* origname)
{
    if (!origname || *goodsCell(origname, "modelid"))
        return nullptr;
    std::unique_ptr<CGoods> goods = Take();
    // The uuid is only the origname here, so two items of one kind share it until SetUUID or
    // Decode gives another.
    goods->m_uuid = goods->m_origname = origname;
    goods->setEGP(EGP_MODELID, 0);
    goods->setEGP(EGP_DROPBOXID, str2int32(goods->cell("dropbox")));
    return goods;
}

void CGoods::Reset()
{
    CShape::Reset();
    m_properties.clear();
    m_lying = {};
}

void CGoods::ResetProperty()
{
    // Unlike Reset, this leaves m_lying as it is, so a flying or picked item stays so when it is
    // decoded anew.
    m_properties.clear();
    m_origname.clear();
    m_uuid.clear();
}

void CGoods::initnamedbtable()
{
    g_indexOfOrigname.clear();
    g_orignameOfIndex.clear();
    const zConfigTable* table = GetGoodsTable();
    if (!table)
        return;
    const int column = table->rowIndex("index");
    for (const zConfigTable::Row row : table->rows()) {
        const int index = str2int32(row[column]);
        // The hint saves time when rows come in ascending order of key; in another order the map
        // still puts them right.
        g_indexOfOrigname.emplace_hint(g_indexOfOrigname.end(), row.key(), index);
        // When two rows share an index, the first one keeps it.
        g_orignameOfIndex.try_emplace(index, row.key());
    }
}

int CGoods::origname2id(const char* origname)
{
    const auto found = origname ? g_indexOfOrigname.find(origname) : g_indexOfOrigname.end();
    return found == g_indexOfOrigname.end() ? 0 : found->second;
}

const char* CGoods::id2origname(int index)
{
    const auto found = g_orignameOfIndex.find(index);
    // The pointer leads into the map's own string, so it holds only until initnamedbtable runs
    // again.
    return found == g_orignameOfIndex.end() ? nullptr : found->second.c_str();
}

// --- To and from the server

bool CGoods::Decode(const RoleSource& source)
{
    // Clears first, so nothing of the former item outlives a failed decode.
    ResetProperty();
    const RoleSource::Key origname{"origname", "oriname"};
    const RoleSource properties = source[{"propertyarray", "properties"}];
    const std::vector<RoleSource> entries = properties.list();
    // Of a message it takes all or nothing.
    if (!source.json() && (!source[origname] || !source["uuid"] || entries.empty()))
        return false;
    // JSON is read piece by piece: with an origname but no uuid this gives false, yet m_origname
    // is already set.
    if (!source.read(origname, m_origname) || !source.read("uuid", m_uuid) || !properties)
        return false;
    for (const RoleSource& entry : entries) {
        EGoodProperty property{};
        unsigned value = 0;
        // An entry that lacks its pid or pvalue is skipped and doesn't fail the whole. When a pid
        // comes twice, say with 5 and then 7, the item ends up with 7.
        if (entry.read("pid", property) && entry.read("pvalue", value))
            setEGP(property, value);
    }
    return true;
}

bool CGoods::json_decode(const Json& object)
{
    return Decode(object);
}

bool CGoods::json_decode(const std::string& text)
{
    const Json object = Json::parse(text);
    const bool isWhole = Decode(object);
    // Must follow Decode, since GetShowName looks up the row by m_origname. An incomplete item is
    // named too, as long as the key is there.
    if (object.has("origname"))
        SetName(GetShowName());
    return isWhole;
}

void CGoods::proto_decode(const protomsg::Good& good)
{
    // The result is dropped: a message that lacks something leaves the item empty.
    Decode(good);
}

bool CGoods::json_encode(std::string& text) const
{
    Json properties = Json::array();
    for (const auto& [property, value] : m_properties)
        properties.append(Json::object({{"pid", property}, {"pvalue", value}}));
    // Uses the key names that Decode reads, so the text can be decoded again. Whether the item
    // lies, flies or was picked isn't written.
    text = Json::object({{"origname", m_origname}, {"uuid", m_uuid}, {"propertyarray", properties}}).dump();
    return !text.empty();
}

std::string CGoods::tojsonstring() const
{
    std::string text;
    json_encode(text);
    return text;
}

// --- Properties

unsigned CGoods::getEGP(EGoodProperty property) const
{
    const auto found = m_properties.find(property);
    return found == m_properties.end() ? 0 : found->second;
}

unsigned CGoods::GetExtraPropertyValue(EGoodProperty property) const
{
    // A property outside the range gives 0 even when the item has it.
    return property >= EGP_EXTRA_VALUE_1 && property <= EGP_EXTRA_VALUE_6 ? getEGP(property) : 0;
}

void CGoods::AnalyzeProperty()
{
    for (const std::vector<std::string>& entry : cellItems(cell("extrapropery"), 4)) {
        // The first entry of that name decides, and its third field is the value; later ones
        // aren't looked at.
        if (entry[0] == "EGP_HUARTREBOUND_ADDON")
            return setEGP(EGP_HUARTREBOUND_ADDON, str2int32(entry[2].c_str()));
    }
}

// --- Its kind

const char* CGoods::cell(std::string_view column) const
{
    return goodsCell(m_origname, column);
}

int CGoods::number(std::string_view column, EGoodProperty otherwise) const
{
    // The choice hangs on the table as a whole, not on the cell: once a table is loaded, the
    // property isn't asked, even if the cell is empty.
    return GetGoodsTable() ? str2int32(cell(column)) : static_cast<int>(getEGP(otherwise));
}

const char* CGoods::GetShowName() const
{
    return GetStringByID(number("nameid", EGP_DISPLAYNAME));
}

int CGoods::GetGoodsIconID() const
{
    return number("iconid", EGP_ICONID);
}

int CGoods::GetGoodsIconImageSetID() const
{
    return number("imagesetid", EGP_IMAGESETID);
}

int CGoods::GetGoodsPickupIconID() const
{
    return number("pickupIcon", EGP_ICONID);
}

int CGoods::GetGoodsPickupImageID() const
{
    return number("pickupImage", EGP_ICONID);
}

int CGoods::GetGoodsBackgroundIconID() const
{
    constexpr int kPlainFrame = 4;
    const unsigned quality = getEGP(EGP_PINZHI);
    // Quality 0 to 4 gives frames 4 to 8: quality 3 gives 7. A higher one, such as 5, falls back
    // to the plain frame 4, as does an item without the property.
    return kPlainFrame + (quality <= 4 ? static_cast<int>(quality) : 0);
}

const char* CGoods::GetUseFunctionName() const
{
    return cell("touchusefunctionname");
}

const char* CGoods::GetNextOri() const
{
    return cell("nextname");
}

int CGoods::GetNextName() const
{
    return str2int32(cell("nextorigname"));
}

const char* CGoods::GetHoleGoodsOriname(EGoodProperty socket) const
{
    const zConfigTable* table = GetGoodsTable();
    // The socket property holds the gem's "index" number, and the table turns that into the row's
    // key.
    return table ? table->cellindex("index", getEGP(socket)) : "";
}

int CGoods::GetHoleGoodsType(EGoodProperty socket) const
{
    // Goes from socket to index, from there to origname, and then to that row's goodstype.
    return str2int32(goodsCell(GetHoleGoodsOriname(socket), "goodstype"));
}
