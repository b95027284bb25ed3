#include "Classes/data/word_filter.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "Classes/data/data_tables.h"
#include "ga/language/encoding.h"

namespace {

// Nothing for a text that isn't in this encoding.
std::optional<std::u16string> decode(const char* encoding, std::string_view text)
{
    std::u16string units(text.size(), u'\0');
    auto room = static_cast<unsigned>(units.size() * sizeof(char16_t));
    if (!ga::language::code_convert(encoding, "utf-16le", text.data(), static_cast<unsigned>(text.size()),
                                    reinterpret_cast<char*>(units.data()), &room))
        return {};
    units.resize(units.size() - room / sizeof(char16_t));
    return units;
}

// The words of one table, in a tree that a text is matched with from each of its characters.
class WordFilter {
public:
    explicit WordFilter(const zConfigTable& table)
    {
        const int content = table.rowIndex("CONTENT");
        for (const zConfigTable::Row row : table.rows()) {
            auto word = decode("gbk", row.key());
            if (!word || word->empty())
                continue;
            if (*row[content])
                m_wholeTexts.insert(*word);
            // A single space in front is no part of the word, two are.
            if (word->size() > 1 && (*word)[0] == u' ' && (*word)[1] != u' ')
                word->erase(0, 1);
            add(std::move(*word));
        }
    }

    bool hasWords(std::u16string_view text) const { return !find(text).empty(); }

    // Puts "*" over the words in a text; false when it has none.
    bool mask(std::u16string& text) const
    {
        if (m_wholeTexts.contains(text)) {
            text.assign(text.size(), u'*');
            return true;
        }
        const std::set<uint32_t> found = find(text);
        for (const uint32_t number : found)
            maskWord(text, m_words[number]);
        return !found.empty();
    }

private:
    static constexpr uint32_t kRoot = 0;

    static uint64_t edge(uint32_t node, char16_t unit) { return uint64_t{node} << 16 | unit; }

    void add(std::u16string word)
    {
        uint32_t node = kRoot;
        for (const char16_t unit : word)
            node = m_nodes.try_emplace(edge(node, unit), static_cast<uint32_t>(m_nodes.size() + 1))
                       .first->second;
        if (m_ends.try_emplace(node, static_cast<uint32_t>(m_words.size())).second)
            m_words.push_back(std::move(word));
    }

    // The numbers of the words that occur, so in the table's order.
    std::set<uint32_t> find(std::u16string_view text) const
    {
        std::set<uint32_t> found;
        for (; !text.empty(); text.remove_prefix(1)) {
            uint32_t node = kRoot;
            for (const char16_t unit : text) {
                const auto next = m_nodes.find(edge(node, unit));
                if (next == m_nodes.end())
                    break;
                node = next->second;
                if (const auto end = m_ends.find(node); end != m_ends.end())
                    found.insert(end->second);
            }
        }
        return found;
    }

    static void maskWord(std::u16string& text, const std::u16string& word)
    {
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + word.size()))
            text.replace(at, word.size(), word.size(), u'*');
    }

    std::vector<std::u16string> m_words;              // in the table's order
    std::unordered_map<uint64_t, uint32_t> m_nodes;   // by the node before and the unit that leads on
    std::unordered_map<uint32_t, uint32_t> m_ends;    // number of the word that ends at a node
    std::unordered_set<std::u16string> m_wholeTexts;  // as the table spells them
};

std::unique_ptr<WordFilter> g_chats;
std::unique_ptr<WordFilter> g_names;

std::unique_ptr<WordFilter> makeFilter(const zConfigTable* table)
{
    return table ? std::make_unique<WordFilter>(*table) : nullptr;
}

}  // namespace

void LoadWordFilters()
{
    g_chats = makeFilter(GetFiltraterTable());
    g_names = makeFilter(GetFiltraterNameTable());
}

bool CheckStrFiltrater(const std::string& text, std::string& out)
{
    if (!g_chats)
        return true;
    auto units = decode("utf-8", text);
    if (!units) {
        out = std::string(text.size(), '*');
        return false;
    }
    const bool masked = g_chats->mask(*units);
    out = masked ? ga::language::ucs2_to_utf8(*units) : text;
    return !masked;
}

bool CheckStrFiltraterName(const std::string& name)
{
    if (!g_names)
        return true;
    const auto units = decode("utf-8", name);
    return units && !g_names->hasWords(*units);
}
