/*
 * Judges names for new roles and makes up random ones. GetRoleNameFault runs its checks in a fixed
 * order and returns the text of the first that fails, so a name with several faults gets one
 * answer. Length is counted in GBK or UCS-2, depending on the login mode. RandomNames reads its
 * lists from an XML file, and Pick joins a surname with a given name for the sex.
 */
#include "Classes/screens/startup/role_names.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cstring>

#include "Classes/data/client_defaults.h"
#include "Classes/data/word_filter.h"
#include "ga/language/encoding.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"
#include "ga/ui/type_font.h"

namespace {

enum Text { kForbidden = 30199, kBadLength = 30200, kUnknownCharacter = 30810 };

// In bytes of GBK, or of UCS-2 where names aren't Chinese.
constexpr size_t kShortest = 4;
// In GBK that is 2 to 6 Chinese characters or 4 to 12 ASCII letters; in UCS-2 it is 2 to 6
// characters of either kind.
constexpr size_t kLongest = 12;

// 0 for what is far too long, or has no such form.
size_t gbkLength(const std::string& name)
{
    char converted[4 * kLongest];
    unsigned room = sizeof converted;
    return ga::language::utf8_to_gbk(name.c_str(), converted, &room) ? std::strlen(converted) : 0;
}

// A missing root, element or attribute gives an empty list and no error. Only the first element of
// that name is read.
std::vector<std::string> readList(const tinyxml2::XMLElement* root, const char* name)
{
    std::vector<std::string> list;
    const tinyxml2::XMLElement* element = root ? root->FirstChildElement(name) : nullptr;
    if (const char* text = element ? element->Attribute("str") : nullptr)
        ga::resource::stringtok(list, text, ",");
    return list;
}

// The list must not be empty, or the upper bound would be -1; Pick checks that first.
const std::string& anyOf(const std::vector<std::string>& list)
{
    return list[ga::math::MathRandNumber(0, static_cast<int>(list.size()) - 1)];
}

}  // namespace

bool HasRandomNames()
{
    return PublicDefineConfig::getInstance()->LastGameLandType != 2;
}

int GetRoleNameFault(const std::string& name, const ga::ui::TypeFont* font, bool isSuggested)
{
    const std::u16string wide = ga::language::utf8_to_ucs2(name);
    // Without a font this check is skipped.
    if (font && !std::ranges::all_of(wide, [font](char16_t code) { return font->IsExistCharacter(code); }))
        return kUnknownCharacter;
    // Quotes are refused even in a suggested name; only the word filter is waived for it.
    if (name.find_first_of("'\"") != std::string::npos || (!isSuggested && !CheckStrFiltraterName(name)))
        return kForbidden;
    if (const char* hint = ga::language::GetStringByID(kRoleNameHint);
        *hint && name.find(hint) != std::string::npos)
        return kForbidden;
    // "Alexandra" has 9 bytes in GBK and passes, but 18 in UCS-2 and is too long. A failed
    // conversion counts as 0 and so is a bad length too.
    const size_t length = HasRandomNames() ? gbkLength(name) : 2 * wide.size();
    return length < kShortest || length > kLongest ? kBadLength : 0;
}

void RandomNames::Load(const char* file)
{
    // The lists hold copies, so the document can go when this ends. If the file can't be opened,
    // they become empty and Pick returns "".
    tinyxml2::XMLDocument document;
    const tinyxml2::XMLElement* root =
        ga::resource::OpenXMLDocument(file, &document) ? document.RootElement() : nullptr;
    m_surnames = readList(root, "Surname");
    m_men = readList(root, "MenName");
    m_women = readList(root, "WomenName");
}

std::string RandomNames::Pick(bool isMale) const
{
    const std::vector<std::string>& given = isMale ? m_men : m_women;
    if (m_surnames.empty() || given.empty())
        return "";
    const std::string& surname = anyOf(m_surnames);
    return surname + anyOf(given);
}
