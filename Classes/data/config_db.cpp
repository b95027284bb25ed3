/*
 * Parses a CSV file in place and answers lookups by row key and column name. The constructor
 * overwrites separators with zeros in the one buffer it keeps, records where each cell begins,
 * then sorts an index of column names and one of row keys. A read finds the column's position and
 * the row, and gives a pointer into that buffer, so texts are never copied and live as long as
 * their table. The store therefore moves a replaced or deleted table aside rather than destroying
 * it, and only Destroy ends the life of its texts.
 */
#include "Classes/data/config_db.h"

#include <bit>
#include <charconv>

#include "Classes/lua/handles.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"
#include "platform/log.h"

namespace {

bool isLineEnd(char c)
{
    return c == '\n' || c == '\r';
}

// Orders as the text's first eight bytes do.
uint64_t headOf(std::string_view text)
{
    // Short texts are padded with zeros, and the swap puts the first byte highest, so comparing
    // numbers compares bytes: "10" gives 0x3130..., "9" gives 0x3900..., and "10" comes first.
    uint64_t head = 0;
    std::memcpy(&head, text.data(), std::min(text.size(), sizeof head));
    return std::endian::native == std::endian::little ? __builtin_bswap64(head) : head;
}

}  // namespace

// The longest int, "-2147483648", has 11 characters and fits. m_text points into the key's own
// buffer, which is why a key can't be copied.
zConfigTable::Key::Key(Decimal decimal)
{
    const auto end = std::to_chars(std::begin(m_digits), std::end(m_digits), decimal.number).ptr;
    m_text = {m_digits, end};
}

void zConfigTable::Index::add(const char* text, size_t number)
{
    // Keeps the pointer, not the text, so the buffer behind it must not move afterwards. Entries
    // can be found only after sort().
    entries.push_back({headOf(text), text, static_cast<uint32_t>(number)});
}

void zConfigTable::Index::sort()
{
    // Equal texts are ordered by falling number, so that unique(), which keeps the first of a run,
    // keeps the one added last: of rows 3 and 5 with the same key, 5 stays.
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        if (a.head != b.head)
            return a.head < b.head;
        const int order = std::strcmp(a.text, b.text);
        return order ? order < 0 : a.number > b.number;
    });
    const auto repeated = std::ranges::unique(entries, [](const Entry& a, const Entry& b) {
        return a.head == b.head && std::strcmp(a.text, b.text) == 0;
    });
    entries.erase(repeated.begin(), repeated.end());
}

const zConfigTable::Entry* zConfigTable::Index::find(std::string_view text) const
{
    const uint64_t head = headOf(text);
    // Binary search for the first entry not below the text. That may be a different, greater text,
    // hence the check for equality after it.
    const auto entry = std::ranges::partition_point(entries, [&](const Entry& entry) {
        return entry.head != head ? entry.head < head : text.compare(entry.text) > 0;
    });
    return entry != entries.end() && text == entry->text ? &*entry : nullptr;
}

zConfigTable::zConfigTable(std::vector<uint8_t> file) : m_text(std::move(file))
{
    // cutLine() stops only at a line end, so the last line needs one too. This must come before
    // any pointer into the buffer is taken, since push_back may move it.
    if (m_text.empty() || !isLineEnd(m_text.back()))
        m_text.push_back('\n');
    char* const text = reinterpret_cast<char*>(m_text.data());
    const char* const end = text + m_text.size();
    int line = 0;
    for (char* at = text; at < end; ++at) {
        // Empty lines are skipped without being counted. This also takes care of "\r\n": cutLine()
        // stops at the first of the two and the second is passed over here.
        if (isLineEnd(*at))
            continue;
        const size_t first = m_cells.size();
        at = cutLine(at);
        if (++line == 1) {
            m_cells.clear();
        } else if (line == 2) {
            for (const uint32_t cell : m_cells)
                m_columns.add(text + cell, m_columnCount++);
            m_cells.clear();
        } else {
            // A line that isn't empty yields at least one cell, so the key exists. It may be an
            // empty text, when the line begins with a comma.
            m_rows.add(text + m_cells[first], m_rowStarts.size());
            m_rowStarts.push_back(static_cast<uint32_t>(first));
            m_width = std::max(m_width, static_cast<uint32_t>(m_cells.size() - first));
        }
    }
    // The closing entry lets rowAt() compute the size of the last row like that of the others.
    m_rowStarts.push_back(static_cast<uint32_t>(m_cells.size()));
    // At least as wide as any row and as the line of names, so m_width is a position that no row
    // has; rowIndex() gives it for a missing column.
    m_width = std::max(m_width, m_columnCount);
    m_columns.sort();
    m_rows.sort();
}

zConfigTable::~zConfigTable()
{
    lua::forget(this);
}

// Appends the line's cells and gives its end. A comma at the end of a line has no cell behind it.
char* zConfigTable::cutLine(char* line)
{
    const char* const text = reinterpret_cast<char*>(m_text.data());
    const char* cell = line;
    char* at = line;
    // Every comma separates, also one between quotes. "a,,b," becomes the three cells "a", "" and
    // "b".
    for (; !isLineEnd(*at); ++at) {
        if (*at != ',')
            continue;
        *at = '\0';
        m_cells.push_back(static_cast<uint32_t>(cell - text));
        cell = at + 1;
    }
    *at = '\0';
    if (cell != at)
        m_cells.push_back(static_cast<uint32_t>(cell - text));
    return at;
}

const char* zConfigTable::cell(const Key& key, std::string_view column) const
{
    const Entry* const position = m_columns.find(column);
    // The Row is temporary, but the text it gives lies in the table's buffer and outlives it.
    return position ? row(key)[position->number] : "";
}

int zConfigTable::cellToInt32(const Key& key, std::string_view column) const
{
    return ga::math::str2int32(cell(key, column));
}

unsigned int zConfigTable::cellToUInt32(const Key& key, std::string_view column) const
{
    return ga::math::str2uint32(cell(key, column));
}

float zConfigTable::cellToFloat(const Key& key, std::string_view column) const
{
    return ga::math::str2float(cell(key, column));
}

const char* zConfigTable::celln(const Key& key, int n) const
{
    const Row cells = row(key);
    // With 5 columns and a row of 3 cells, n from 1 to 3 gives the cells, 4 to 6 gives "", and 7
    // gives null. A missing row gives null for every n.
    const uint32_t last = std::max(cells.size(), m_columnCount) + 1;  // every row ends with an empty cell
    return cells && n >= 1 && static_cast<uint32_t>(n) <= last ? cells[n - 1] : nullptr;
}

const char* zConfigTable::cellindex(std::string_view column, const Key& value) const
{
    const Entry* const position = m_columns.find(column);
    if (!position)
        return "";
    // Goes through the rows one by one, so it costs far more than a lookup by key.
    for (const Row row : rows())
        if (value.text() == row[position->number])
            return row.key();
    return "";
}

int zConfigTable::rowIndex(std::string_view column) const
{
    const Entry* const position = m_columns.find(column);
    return static_cast<int>(position ? position->number : m_width);
}

zConfigTable::Row zConfigTable::row(const Key& key) const
{
    // Keys match as texts: the number 7 looks for "7" and doesn't find a row written as "07".
    const Entry* const entry = m_rows.find(key.text());
    return entry ? rowAt(entry->number) : Row();
}

zConfigTable::Row zConfigTable::rowAt(uint32_t number) const
{
    const uint32_t first = m_rowStarts[number];
    // With row starts 0, 3, 5, row 0 has cells 0 to 2 and row 1 has cells 3 and 4.
    return {reinterpret_cast<const char*>(m_text.data()), &m_cells[first], m_rowStarts[number + 1] - first};
}

zConfigDB* zConfigDB::GetInstance()
{
    static zConfigDB store;
    return &store;
}

int zConfigDB::loadtable(const std::string& name, const std::string& file)
{
    // The file is read before the old table is touched, so a failed read leaves that one in use.
    auto content = ga::resource::OpenFile(file);
    if (!content) {
        platform::log("opentable[" + name + "] Failed------");
        return 0;
    }
    auto table = std::make_unique<zConfigTable>(std::move(*content));
    // A file without a line of column names replaces nothing, yet the result is still 1.
    if (table->hasColumns()) {
        deletetable(name);
        m_tables[name] = std::move(table);
    }
    return 1;
}

zConfigTable* zConfigDB::gettable(std::string_view name) const
{
    const auto table = m_tables.find(name);
    return table == m_tables.end() ? nullptr : table->second.get();
}

void zConfigDB::deletetable(std::string_view name)
{
    const auto table = m_tables.find(name);
    if (table == m_tables.end())
        return;
    // Pointers to the table and its texts stay valid, at the price of memory that grows with each
    // reload until Destroy.
    m_replaced.push_back(std::move(table->second));
    m_tables.erase(table);
}

void zConfigDB::Destroy()
{
    m_tables.clear();
    m_replaced.clear();
}

zConfigTable* celldb(std::string_view name)
{
    return zConfigDB::GetInstance()->gettable(name);
}

std::vector<std::vector<std::string>> cellItems(const char* cell, size_t parts, const char* between)
{
    std::vector<std::string> texts;
    ga::resource::stringtok(texts, cell, "@");
    std::vector<std::vector<std::string>> items;
    for (const std::string& text : texts) {
        std::vector<std::string> item;
        ga::resource::stringtok(item, text, between);
        // Longer items are kept whole. With 2 parts wanted, "hp:5@mp" yields only {"hp", "5"}.
        if (item.size() >= parts)
            items.push_back(std::move(item));
    }
    return items;
}
