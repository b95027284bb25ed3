/*
 * Fills the client's settings from XML over their built-in values, and keeps a separate table of
 * the shown parts of the fight power. The settings live in one object made on first use, and a
 * loader changes that object in place. Both loaders stop at the first missing required element and
 * keep what they had read until then.
 */
#include "Classes/data/client_defaults.h"

#include <tinyxml2.h>

#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"

using tinyxml2::XMLElement;

namespace {

std::unique_ptr<PublicDefineConfig> s_clientDefaults;
std::map<std::string, int, std::less<>> m_mapTotalPowerShow;

}  // namespace

PublicDefineConfig* PublicDefineConfig::getInstance()
{
    if (!s_clientDefaults)
        s_clientDefaults = std::make_unique<PublicDefineConfig>();
    return s_clientDefaults.get();
}

void PublicDefineConfig::destroy()
{
    // Pointers from earlier getInstance calls are dead after this.
    s_clientDefaults.reset();
}

void PublicDefineConfig::loadPackaged()
{
    const std::string file = ga::resource::GetRootPath() + "EngineConfig/client.xml";
    // A missing file is no error: the built-in values stay.
    if (ga::resource::IsExistFile(file))
        loadXmlFile(file);
}

int PublicDefineConfig::loadXmlFile(const std::string& file)
{
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument(file, &document) || !document.RootElement())
        return 0;
    const XMLElement* const root = document.RootElement();
    // The order matters when one is missing: without LastGameLandType the two before it have
    // already been changed, while InternalVersion and all the optional settings keep their old
    // values.
    const std::pair<const char*, int*> required[] = {{"ClientVersion", &ClientVersion},
                                                     {"ResourceUpdate", &ResourceUpdate},
                                                     {"LastGameLandType", &LastGameLandType},
                                                     {"InternalVersion", &InternalVersion}};
    for (const auto& [name, number] : required) {
        const XMLElement* const element = root->FirstChildElement(name);
        if (!element)
            return 0;
        // An element without a readable number passes, and the setting keeps its value.
        element->QueryIntAttribute("value", number);
    }
    const std::pair<const char*, std::string*> texts[] = {{"mixServer", &mixServer},
                                                          {"ppServer", &ppServer},
                                                          {"outServer", &outServer},
                                                          {"yueyuServer", &yueyuServer},
                                                          {"androidCB2Server", &androidCB2Server},
                                                          {"loginServerListURL", &loginServerListURL},
                                                          {"DefineIP", &DefineIP},
                                                          {"LoginKey", &LoginKey},
                                                          {"AppID", &AppID}};
    // These may be absent, and then keep what they had.
    for (const auto& [name, text] : texts)
        if (const XMLElement* const element = root->FirstChildElement(name))
            *text = ga::ui::Attr(element, "value");
    // Here an element without a value counts as 0, unlike the required numbers above, which would
    // keep their old value.
    if (const XMLElement* const element = root->FirstChildElement("IP_IS_DOMAIN"))
        IP_IS_DOMAIN = element->IntAttribute("value");
    if (const XMLElement* const element = root->FirstChildElement("LoginPort"))
        LoginPort = element->IntAttribute("value");
    if (const XMLElement* const element = root->FirstChildElement("VideoRecord"))
        VideoRecord = element->BoolAttribute("value");
    return 1;
}

bool IsSubmitVersion()
{
    return PublicDefineConfig::getInstance()->submitVersion;
}

int LoadTotalPowerShowConfig()
{
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument("data/totalpowershow.xml", &document) || !document.RootElement())
        return 0;
    int shown = 0;  // a part without a value has that of the part before it
    for (const char* part : {"StoneShow", "WingShow", "HorcuxShow", "EquipShow"}) {
        const XMLElement* const element = document.RootElement()->FirstChildElement(part);
        if (!element)
            return 0;
        // With StoneShow at 1 and no value for WingShow, WingShow becomes 1 too; the first part
        // falls back to 0.
        element->QueryIntAttribute("value", &shown);
        m_mapTotalPowerShow[part] = shown;
    }
    return 1;
}

bool getTotalPowerShown(const char* part)
{
    // A part that was never read counts as hidden, so before loading nothing is shown.
    const auto found = m_mapTotalPowerShow.find(part);
    return found != m_mapTotalPowerShow.end() && found->second != 0;
}
