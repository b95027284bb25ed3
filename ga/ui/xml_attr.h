// Attributes of an XML element that may be missing.
#pragma once

#include <tinyxml2.h>

#include <charconv>
#include <string>

#include "ga/math/util.h"

namespace ga::ui {

// "" when it is missing.
inline const char* Attr(const tinyxml2::XMLElement* element, const char* name)
{
    const char* value = element->Attribute(name);
    return value ? value : "";
}

// Decimal or "0x…"; 0 when it is missing or no number.
inline int IntAttr(const tinyxml2::XMLElement* element, const char* name)
{
    return math::str2int32(Attr(element, name));
}
inline unsigned UintAttr(const tinyxml2::XMLElement* element, const char* name)
{
    return math::str2uint32(Attr(element, name));
}
inline float FloatAttr(const tinyxml2::XMLElement* element, const char* name)
{
    return math::str2float(Attr(element, name));
}

// The shortest text that reads as this number.
inline std::string FloatText(float value)
{
    char text[32];
    return {text, std::to_chars(std::begin(text), std::end(text), value).ptr};
}

}  // namespace ga::ui
