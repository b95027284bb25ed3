/*
 * Reads the costs and limits of refreshing equipment from an XML file into maps and answers exact
 * lookups in them. One loadxml() call walks four kinds of elements: costs by kind of wash, level
 * and colour, refresh kinds, bounds by colour, and price factors by number of locks. Later calls
 * merge into the same object, each section with its own rule for what is replaced. Lookups give
 * pointers into the maps, so they shouldn't be held across another load.
 */
#include "Classes/data/equip_refresh_config.h"

#include <tinyxml2.h>

#include "Classes/data/xml_list.h"
#include "ga/resource/resource.h"

using tinyxml2::XMLElement;

namespace {

// Counted in bytes; a longer name is cut off, not rejected.
constexpr size_t kMaxMaterialName = 63;
constexpr float kDefaultLockAddon = 3;

// Unlike operator[], this adds no entry for a missing key, so it works on a const map.
template <class Value>
const Value* find(const std::map<int, Value>& map, int key)
{
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

SpendInfo readLevel(const XMLElement& element)
{
    SpendInfo spend;
    spend.lev = element.IntAttribute("lev");
    forEachChild(&element, "color", [&](const XMLElement* colour) {
        // A missing attribute reads as 0 and so means the first colour. Only 0 to 4 have a place
        // in the array; others are skipped.
        const int quality = colour->IntAttribute("pinzhi");
        if (quality < 0 || quality >= std::ssize(spend.byColour))
            return;
        SpendInfo::Cost& cost = spend.byColour[quality];
        // The amount is read only together with a material, so without one it stays 0.
        if (const char* material = colour->Attribute("replacegoods")) {
            cost.replacegoods = std::string_view(material).substr(0, kMaxMaterialName);
            colour->QueryIntAttribute("repalcenum", &cost.repalcenum);
        }
        // A query leaves its target alone when the attribute is missing or isn't a number, so the
        // cost stays 0. If a colour is listed twice, the second overrides just the attributes it
        // has.
        colour->QueryIntAttribute("money", &cost.money);
        colour->QueryIntAttribute("gold", &cost.gold);
        colour->QueryIntAttribute("fixgold", &cost.fixgold);
    });
    return spend;
}

}  // namespace

CEquipRefreshConfig* CEquipRefreshConfig::GetInstance()
{
    static CEquipRefreshConfig config;
    return &config;
}

bool CEquipRefreshConfig::loadxml(const char* path)
{
    tinyxml2::XMLDocument document;
    // Fails before anything is changed, so the earlier values survive a file that can't be read.
    if (!ga::resource::OpenXMLDocument(path, &document) || !document.RootElement())
        return false;
    const XMLElement* root = document.RootElement();

    forEachChild(root, "washtype", [this](const XMLElement* wash) {
        std::map<int, SpendInfo> levels;
        forEachChild(wash, "equplev", [&](const XMLElement* level) {
            const SpendInfo spend = readLevel(*level);
            // Of two entries for the same level the later one counts.
            levels[spend.lev] = spend;
        });
        // Replaces all levels of this kind at once: levels that only the earlier load had are
        // gone. An element without levels leaves the kind as it was.
        if (!levels.empty())
            m_spends[wash->IntAttribute("wtype")] = std::move(levels);
    });
    forEachChild(root, "refreshtype", [this](const XMLElement* refresh) {
        const int kind = refresh->IntAttribute("ftype");
        // The values follow the order of the fields in RefreshContent, so the two must be changed
        // together. Attributes that are missing become 0, even where an earlier load had a value.
        m_refreshes[kind] = {kind,
                             refresh->FloatAttribute("costaddon"),
                             refresh->IntAttribute("white"),
                             refresh->IntAttribute("blue"),
                             refresh->IntAttribute("purple"),
                             refresh->IntAttribute("orange"),
                             refresh->IntAttribute("red")};
    });
    // Here a missing attribute keeps the earlier bound.
    if (const XMLElement* bounds = root->FirstChildElement("coloradd")) {
        const std::pair<const char*, int*> fields[] = {
            {"white_max", &white_max},   {"white_min", &white_min},   {"blue_max", &blue_max},
            {"blue_min", &blue_min},     {"purple_max", &purple_max}, {"purple_min", &purple_min},
            {"orange_max", &orange_max}, {"orange_min", &orange_min}, {"red_max", &red_max},
            {"red_min", &red_min},
        };
        for (const auto& [name, field] : fields)
            bounds->QueryIntAttribute(name, field);
    }
    forEachChild(root->FirstChildElement("lockproperty"), "lockaddon", [this](const XMLElement* lock) {
        // The default of -1 makes an entry without a count drop out, instead of passing for the
        // count 0.
        if (const int count = lock->IntAttribute("num", -1); count >= 0)
            m_lockAddons[count] = lock->FloatAttribute("addon");
    });
    return true;
}

const SpendInfo::Cost* CEquipRefreshConfig::GetSpend(int level, int colour, int washKind) const
{
    // Kinds outside 1 to 3 are stored by the loader but never given out here. Levels aren't
    // rounded to a neighbour: with entries for 40 and 50, level 45 gives null.
    const auto* levels = washKind >= 1 && washKind <= 3 ? find(m_spends, washKind) : nullptr;
    const SpendInfo* spend = levels ? find(*levels, level) : nullptr;
    return spend && colour >= 0 && colour < std::ssize(spend->byColour) ? &spend->byColour[colour] : nullptr;
}

const CEquipRefreshConfig::RefreshContent* CEquipRefreshConfig::GetRefreshContent(int ftype) const
{
    return find(m_refreshes, ftype);
}

float CEquipRefreshConfig::GetLockAddon(int count) const
{
    const float* addon = find(m_lockAddons, count);
    // A count that the file doesn't list costs the default factor, also when nothing was loaded.
    return addon ? *addon : kDefaultLockAddon;
}

bool ReadEquipRefreshConfig()
{
    return CEquipRefreshConfig::GetInstance()->loadxml("data/baptize.xml");
}
