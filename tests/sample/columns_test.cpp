// The sample's tables name every column that the game reads: a missing one reads as 0 without a word.
#include <algorithm>
#include <filesystem>
#include <set>

#include "ga/resource/resource.h"
#include "platform/files.h"
#include "tests/support/source_path.h"

namespace {

constexpr struct {
    std::string_view getter;
    const char* file;
} kTables[] = {
#define DATA_TABLE(name, file, getter) {#getter "()", file},
#include "Classes/data/data_tables.inc"
#undef DATA_TABLE
};

// Functions, and what sources call their short forms, whose last argument is a column.
constexpr std::string_view kReaders[] = {
    "cell",   "cellToInt32", "cellToUInt32", "cellToFloat", "cellNumber", "cellText", "rowIndex",
    "number", "text",        "integer",      "natural",     "real",       "flag"};

// Sources with these have readers of the same names for other files.
constexpr std::string_view kOthers[] = {"Json", "MemberReader", "XMLElement"};

constexpr std::string_view kLetters = "_0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

std::string read(const std::filesystem::path& file)
{
    const auto content = platform::files::read(file.string());
    return content ? std::string(content->begin(), content->end()) : "";
}

// The line that names a table's columns.
std::string columnsOf(const char* table)
{
    const std::vector<std::string> lines = ga::resource::split(read(sourcePath("sample/") + table), "\n");
    return lines.size() > 1 ? lines[1] : "";
}

// The function whose arguments end before `end`; "" when only a part of one does.
std::string_view callBefore(std::string_view source, size_t end)
{
    size_t at = source.find_last_not_of(" \n", end - 1);
    if (source[at] == '+')
        return "";
    for (int depth = 1; at > 0; --at) {
        depth += (source[at] == ')') - (source[at] == '(');
        if (depth == 0)
            break;
    }
    const size_t start = source.find_last_not_of(kLetters, at - 1) + 1;
    return source.substr(start, at - start);
}

std::set<std::string> columnsReadIn(std::string_view source)
{
    std::set<std::string> columns;
    for (size_t end = source.find("\")"); end != source.npos; end = source.find("\")", end + 1)) {
        const size_t start = source.rfind('"', end - 1);
        const std::string_view text = source.substr(start + 1, end - start - 1);
        if (!text.empty() && text.find_first_not_of(kLetters) == text.npos &&
            std::ranges::count(kReaders, callBefore(source, start)))
            columns.emplace(text);
    }
    return columns;
}

TEST(SampleTables, HaveTheColumnsThatAreRead)
{
    size_t found = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sourcePath("Classes"))) {
        const std::string source = entry.path().extension() == ".cpp" ? read(entry.path()) : "";
        if (std::ranges::any_of(kOthers, [&](auto other) { return source.find(other) != source.npos; }))
            continue;
        std::string known;
        for (const auto& [getter, file] : kTables) {
            const bool isTask = getter == "GetTaskTable()" && source.find("TaskRow") != source.npos;
            if (isTask || source.find(getter) != source.npos)
                known += columnsOf(file) + ",";
        }
        if (known.empty())
            continue;
        for (const std::string& column : columnsReadIn(source)) {
            EXPECT_NE(known.find(column), known.npos) << entry.path() << " reads " << column;
            ++found;
        }
    }
    EXPECT_GT(found, 0u);
}

}  // namespace
