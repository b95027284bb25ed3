#include "Classes/world/rules/tasks/shout_words.h"

#include <array>
#include <string_view>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "ga/language/encoding.h"
#include "ga/resource/resource.h"

namespace {

// Calls visit(row, word) with each word, until one is the right one. The words are in GBK.
template <class Visit>
void findWord(Visit visit)
{
    const zConfigTable* table = GetShoutActivityTable();
    const int count = cellNumber(table, 1, "ActivityCount");
    for (int row = 1; row <= count; ++row) {
        for (const std::string& word : ga::resource::split(table->cell(row, "ActivityWords"), "#")) {
            if (!word.empty() && visit(row, word))
                return;
        }
    }
}

// As far as there is room, and up to the first character that GBK lacks.
std::string toGbk(const std::string& text)
{
    std::array<char, 2048> gbk{};
    unsigned room = gbk.size() - 1;
    ga::language::utf8_to_gbk(text.c_str(), gbk.data(), &room);
    return gbk.data();
}

}  // namespace

int GetShoutActivity(const std::string& text)
{
    int activity = 0;
    findWord([&, gbk = toGbk(text)](int row, const std::string& word) {
        if (word == gbk)
            activity = GetShoutActivityTable()->cellToInt32(row, "ID");
        return word == gbk;
    });
    return activity;
}

std::string FindShoutWord(const std::string& text)
{
    std::array<char, 256> found{};
    findWord([&, gbk = toGbk(text)](int, const std::string& word) {
        if (gbk.find(word) == gbk.npos)
            return false;
        unsigned room = found.size() - 1;
        ga::language::gbk_to_utf8(word.c_str(), found.data(), &room);
        return true;
    });
    return found.data();
}
