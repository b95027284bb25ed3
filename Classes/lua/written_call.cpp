/*
 * Parses one function call out of a plain text and carries it out on a script. The Reader walks
 * the text from left to right, dropping each piece it has taken together with the spaces behind
 * it. CallAsWritten collects the arguments that way and calls only once the whole text has proved
 * well formed, so a text with a mistake at its end has no effect.
 */
#include "Classes/lua/written_call.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <string>
#include <vector>

#include "Classes/lua/lua_script.h"

namespace {

// More arguments than any function takes.
constexpr size_t kMostArguments = 32;

bool isLetter(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
}

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

// Reads the text from its start on.
class Reader {
public:
    explicit Reader(std::string_view text) : m_rest(text) { skipSpaces(); }

    bool atEnd() const { return m_rest.empty(); }

    bool take(char c)
    {
        if (!m_rest.starts_with(c))
            return false;
        advance(1);
        return true;
    }

    // Empty when there is none.
    std::string takeName()
    {
        const size_t length = countWhile([](char c) { return isLetter(c) || isDigit(c); });
        // The length is tested first because an empty rest has no first character. A word such as
        // "3abc" is no name.
        if (length == 0 || isDigit(m_rest[0]))
            return {};
        std::string name(m_rest.substr(0, length));
        advance(length);
        return name;
    }

    std::optional<LuaLiteral> takeLiteral()
    {
        if (m_rest.starts_with('"'))
            return takeString();
        if (m_rest.starts_with('-') || (!atEnd() && isDigit(m_rest[0])))
            return takeNumber();
        const std::string word = takeName();
        if (word == "nil")
            return std::monostate();
        if (word == "true" || word == "false")
            return word == "true";
        return std::nullopt;
    }

private:
    std::optional<LuaLiteral> takeString()
    {
        // A backslash or a line break before the closing quote refuses the string, so escapes are
        // never interpreted. For "hi", 2 the end is 3: the text is the two characters from 1 on,
        // and four characters are dropped.
        const size_t end = m_rest.find_first_of("\"\\\n", 1);
        if (end == m_rest.npos || m_rest[end] != '"')
            return std::nullopt;
        std::string text(m_rest.substr(1, end - 1));
        advance(end + 1);
        return text;
    }

    std::optional<LuaLiteral> takeNumber()
    {
        double number = 0;
        // Takes all that might belong to a number and then demands that from_chars uses it up.
        // "-1.5" passes; "1-2" stops at the second minus and is refused.
        const size_t length = countWhile([](char c) { return isDigit(c) || c == '.' || c == '-'; });
        const char* end = m_rest.data() + length;
        const auto [last, error] = std::from_chars(m_rest.data(), end, number, std::chars_format::fixed);
        if (error != std::errc() || last != end)
            return std::nullopt;
        advance(length);
        return number;
    }

    template <class Is>
    size_t countWhile(Is is) const
    {
        return static_cast<size_t>(std::ranges::find_if_not(m_rest, is) - m_rest.begin());
    }

    void advance(size_t count)
    {
        m_rest.remove_prefix(count);
        skipSpaces();
    }

    // With nothing but spaces left the search gives npos, which min turns into the whole length.
    void skipSpaces() { m_rest.remove_prefix(std::min(m_rest.find_first_not_of(' '), m_rest.size())); }

    std::string_view m_rest;
};

}  // namespace

bool CallAsWritten(CToLuaScript& script, std::string_view text)
{
    Reader reader(text);
    const std::string name = reader.takeName();
    std::vector<LuaLiteral> arguments;
    // Both "name" and "name()" skip the loop and call without arguments. After a comma another
    // literal must follow, so "name(1,)" fails.
    if (reader.take('(') && !reader.take(')')) {
        do {
            std::optional<LuaLiteral> argument = reader.takeLiteral();
            if (!argument || arguments.size() == kMostArguments)
                return false;
            arguments.push_back(*std::move(argument));
        } while (reader.take(','));
        if (!reader.take(')'))
            return false;
    }
    if (name.empty() || !reader.atEnd() || !script.hasFunction(name.c_str()))
        return false;
    script.callWith(name.c_str(), arguments);
    return true;
}
