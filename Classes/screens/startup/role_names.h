// Names of new roles: which may be asked for, and names by chance.
#pragma once

#include <string>
#include <vector>

namespace ga::ui {
class TypeFont;
}

// The text that tells why a name won't do; 0 for one that will. A name that the server has suggested may hold
// banned words.
int GetRoleNameFault(const std::string& name, const ga::ui::TypeFont* font, bool isSuggested);

// False in the login mode whose players don't write Chinese names.
bool HasRandomNames();

class RandomNames {
public:
    void Load(const char* file);
    // A surname and a given name; "" when a list is empty.
    std::string Pick(bool isMale) const;

private:
    std::vector<std::string> m_surnames;
    std::vector<std::string> m_men;
    std::vector<std::string> m_women;
};

// What the name field says until there is a name.
inline constexpr int kRoleNameHint = 10068;
