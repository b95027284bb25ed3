// Lists in the game's XML data files.
#pragma once

#include <tinyxml2.h>

#include <vector>

#include "ga/resource/resource.h"

// Visits the first child of this name and every element after it, whatever its name.
template <class Visit>
void forEachFrom(const tinyxml2::XMLElement* parent, const char* name, Visit visit)
{
    for (auto* element = parent ? parent->FirstChildElement(name) : nullptr; element;
         element = element->NextSiblingElement())
        visit(element);
}

// Visits the children of this name.
template <class Visit>
void forEachChild(const tinyxml2::XMLElement* parent, const char* name, Visit visit)
{
    for (auto* element = parent ? parent->FirstChildElement(name) : nullptr; element;
         element = element->NextSiblingElement(name))
        visit(element);
}

// The numbers of an attribute such as "101, 102"; none when it is missing.
inline std::vector<int> integerList(const tinyxml2::XMLElement* element, const char* attribute)
{
    std::vector<int> numbers;
    int number = 0;
    for (const char* rest = element->Attribute(attribute); (rest = ga::resource::Scanf(rest, &number));)
        numbers.push_back(number);
    return numbers;
}
