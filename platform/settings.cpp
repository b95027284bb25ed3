/*
 * Turns numbers and flags into texts and keeps them all in one StoredTexts, which open() replaces
 * as a whole; values set before that are dropped from memory.
 */
#include "platform/settings.h"

#include <charconv>

#include "platform/stored_texts.h"

namespace platform::settings {

namespace {
StoredTexts g_texts;
}

void open(const std::string& file)
{
    g_texts = StoredTexts(file);
}

int getInt(const std::string& key, int fallback)
{
    const std::string text = getText(key);
    // Writes to `fallback` only on success: "12" gives 12, while an empty text, "abc" or a number
    // too large for an int leaves it as it was.
    std::from_chars(text.data(), text.data() + text.size(), fallback);
    return fallback;
}

bool getBool(const std::string& key, bool fallback)
{
    return getInt(key, fallback) != 0;
}

std::string getText(const std::string& key, const std::string& fallback)
{
    return g_texts.get(key).value_or(fallback);
}

void setInt(const std::string& key, int value)
{
    setText(key, std::to_string(value));
}

void setBool(const std::string& key, bool value)
{
    setInt(key, value);
}

void setText(const std::string& key, const std::string& value)
{
    g_texts.set(key, value);
}

void remove(const std::string& key)
{
    g_texts.remove(key);
}

}  // namespace platform::settings
