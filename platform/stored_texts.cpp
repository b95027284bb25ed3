/*
 * Keeps the texts in a map and writes the whole map to the file when something changes. Keys and
 * texts are escaped on the way out and restored by the constructor, so both may hold "=" and line
 * breaks.
 */
#include "platform/stored_texts.h"

#include <fstream>

#include "platform/files.h"
#include "platform/log.h"

namespace platform {

namespace {

// One "key=text" a line; a "\" stands before what would else end the key or the line.
constexpr std::string_view kPlain = "\\=\n";
// Each place matches the same place in kPlain: "=" is written as "\e" and a line break as "\n", so
// "a=b" becomes "a\eb".
constexpr std::string_view kEscaped = "\\en";

std::string escape(const std::string& text)
{
    std::string result;
    for (const char c : text) {
        const auto special = kPlain.find(c);
        if (special == std::string_view::npos)
            result += c;
        else
            result += {'\\', kEscaped[special]};
    }
    return result;
}

std::string unescape(std::string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto special =
            text[i] == '\\' && i + 1 < text.size() ? kEscaped.find(text[i + 1]) : std::string_view::npos;
        // A "\" at the end or before an unknown letter stays as it is.
        if (special == std::string_view::npos) {
            result += text[i];
            continue;
        }
        result += kPlain[special];
        ++i;
    }
    return result;
}

}  // namespace

StoredTexts::StoredTexts(std::string path) : path_(std::move(path))
{
    std::ifstream file(path_);
    for (std::string line; std::getline(file, line);) {
        // An escaped key has no bare "=", so the first one ends the key. If a key comes twice, the
        // later line wins.
        const auto middle = line.find('=');
        if (middle != std::string::npos)
            texts_[unescape(std::string_view(line).substr(0, middle))] =
                unescape(std::string_view(line).substr(middle + 1));
    }
}

std::optional<std::string> StoredTexts::get(const std::string& key) const
{
    const auto it = texts_.find(key);
    if (it == texts_.end())
        return {};
    return it->second;
}

bool StoredTexts::set(const std::string& key, const std::string& text)
{
    const auto [it, isNew] = texts_.try_emplace(key, text);
    // An unchanged text costs no write, unless the last write failed; then setting it again is
    // another try.
    if (!isNew && saved_ && it->second == text)
        return true;
    it->second = text;
    return save();
}

bool StoredTexts::remove(const std::string& key)
{
    // Likewise, removing a missing key writes only when an earlier write is still owed.
    return (texts_.erase(key) == 0 && saved_) || save();
}

bool StoredTexts::save()
{
    if (path_.empty())
        return true;
    std::string content;
    for (const auto& [key, text] : texts_)
        content += escape(key) + "=" + escape(text) + "\n";
    saved_ = files::write(path_, content);
    if (!saved_)
        log("can't write " + path_);
    return saved_;
}

}  // namespace platform
