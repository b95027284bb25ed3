// Attributes of an XML element that may be missing.
#pragma once

#include <tinyxml2.h>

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

}  // namespace ga::ui
