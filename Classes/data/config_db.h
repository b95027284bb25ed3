// The game's design data: one table a CSV file, its cells read by row key and column name.
//
// A file's first line is ignored, the second names the columns, every later one is a row whose first cell is
// its key. Names and keys are exact. Texts are bytes as the file has them; they end with a zero and live
// until the store is emptied.
#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

template <class T>
concept Integer = std::integral<T> || std::is_enum_v<T>;

class zConfigTable {
public:
    // The key of a row, or a value to look for: a text, or a number as its decimal text.
    class Key {
    public:
        template <std::convertible_to<std::string_view> Text>
        Key(const Text& text) : m_text(text)
        {
        }
        template <Integer Number>
        Key(Number number) : Key(Decimal{static_cast<int>(number)})
        {
        }
        Key(const Key&) = delete;

        std::string_view text() const { return m_text; }

    private:
        struct Decimal {
            int number;
        };
        explicit Key(Decimal decimal);

        char m_digits[12];
        std::string_view m_text;
    };

    // The cells of a row by position. What the row lacks reads "", and so does all of a missing row, which is
    // false.
    class Row {
    public:
        Row() = default;
        Row(const char* text, const uint32_t* cells, uint32_t count)
            : m_text(text), m_cells(cells), m_count(count)
        {
        }

        const char* operator[](size_t position) const
        {
            return position < m_count ? m_text + m_cells[position] : "";
        }
        const char* key() const { return (*this)[0]; }
        uint32_t size() const { return m_count; }
        explicit operator bool() const { return m_cells; }

    private:
        const char* m_text = nullptr;
        const uint32_t* m_cells = nullptr;
        uint32_t m_count = 0;
    };

    zConfigTable() = default;
    // Takes the content of a file.
    explicit zConfigTable(std::vector<uint8_t> file);
    ~zConfigTable();
    zConfigTable(const zConfigTable&) = delete;

    // "" and 0 when the row or the column is missing. Numbers may be hexadecimal behind "0x".
    const char* cell(const Key& key, std::string_view column) const;
    int cellToInt32(const Key& key, std::string_view column) const;
    unsigned int cellToUInt32(const Key& key, std::string_view column) const;
    float cellToFloat(const Key& key, std::string_view column) const;

    // The n-th cell, counted from 1; null when there is none.
    const char* celln(const Key& key, int n) const;
    // The key of the first row, in the order of rows(), with this value in the column; "" for none.
    const char* cellindex(std::string_view column, const Key& value) const;

    // For readers of many cells: look the columns up once, then read rows by position. The position of a
    // missing column reads "" in every row.
    int rowIndex(std::string_view column) const;
    Row row(const Key& key) const;
    int rowcount() const { return static_cast<int>(m_rows.entries.size()); }
    // Whether the file had the line that names the columns.
    bool hasColumns() const { return m_columnCount > 0; }
    // All rows, their keys in byte order: "10" comes before "9".
    auto rows() const
    {
        return std::views::transform(m_rows.entries,
                                     [this](const Entry& entry) { return rowAt(entry.number); });
    }

private:
    struct Entry {
        uint64_t head;  // the first eight bytes as a number, which settles nearly every comparison
        const char* text;
        uint32_t number;
    };
    // Numbers by text, in the texts' byte order.
    struct Index {
        void add(const char* text, size_t number);
        // Of equal texts the one added last stays.
        void sort();
        const Entry* find(std::string_view text) const;

        std::vector<Entry> entries;
    };

    char* cutLine(char* line);
    Row rowAt(uint32_t number) const;

    std::vector<uint8_t> m_text;        // the file, cut into texts by zeros
    std::vector<uint32_t> m_cells;      // where the text of each cell begins
    std::vector<uint32_t> m_rowStarts;  // where the cells of each row begin, and the end of the last
    Index m_columns;
    Index m_rows;
    uint32_t m_columnCount = 0;
    uint32_t m_width = 0;  // of the longest row
};

// The tables by name.
class zConfigDB {
public:
    static zConfigDB* GetInstance();

    // Reads a file as the named table, in place of an earlier one. 0 when the file can't be read.
    int loadtable(const std::string& name, const std::string& file);
    // Null when there is none.
    zConfigTable* gettable(std::string_view name) const;
    // Forgets a table. Its texts stay until Destroy, since somebody may still hold them.
    void deletetable(std::string_view name);
    void Destroy();

private:
    std::map<std::string, std::unique_ptr<zConfigTable>, std::less<>> m_tables;
    std::vector<std::unique_ptr<zConfigTable>> m_replaced;
};

zConfigTable* celldb(std::string_view name);

// The items of a list cell such as "hp:5@mp:3", each cut into its parts. Those with fewer parts are left out.
std::vector<std::vector<std::string>> cellItems(const char* cell, size_t parts, const char* between = ":");
