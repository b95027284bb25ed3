// The list of the files that updates keep up to date.
#pragma once

#include <tinyxml2.h>

#include <algorithm>
#include <string>

#include "ga/ui/xml_attr.h"

namespace versionupdate {

inline constexpr const char* kFileList = "filelist.xml";

// Calls visit(file) for every file that a list names.
template <class Visit>
void forEachFile(const tinyxml2::XMLDocument& list, Visit visit)
{
    const tinyxml2::XMLElement* root = list.RootElement();
    for (const auto* file = root ? root->FirstChildElement() : nullptr; file;
         file = file->NextSiblingElement())
        visit(*file);
}

inline std::string pathOf(const tinyxml2::XMLElement& file)
{
    std::string path = ga::ui::Attr(&file, "path");
    std::ranges::replace(path, '\\', '/');
    return path;
}

}  // namespace versionupdate
