// Reads the tags of texts, "<NAME attributes>" and "</NAME>". Texts can hold what other players wrote:
// nothing is read beyond a tag's end.
#pragma once

#include <cstddef>
#include <string_view>

namespace ga::ui {

struct Tag {
    std::u16string_view name;        // up to the first blank; begins with "/" when the tag closes
    std::u16string_view attributes;  // what follows the blank
    size_t length = 0;               // of all, "<" and ">" included

    bool IsClosing() const { return name.starts_with(u'/'); }
    // The value of hex digits from a position of the attributes on; each one that is missing counts as 0.
    unsigned GetHexDigits(size_t position, size_t count) const;
    // The value of up to four decimal digits that the attributes begin with.
    int GetIconNumber() const;
};

// The tag that the text begins with. One without its ">" reaches to the end of the text.
Tag ReadTag(std::u16string_view text);

}  // namespace ga::ui
