/*
 * Writes small CSV files into a temporary folder, loads them through the zConfigDB singleton and
 * reads the cells back by name, position and value. In these files the first line is a note, the
 * next line with content names the columns, and the first cell of a row is its key. Reading
 * something absent gives an empty text from the named lookups and null from celln. The store
 * outlives a test, so the fixture empties it at the end.
 */
#include "Classes/data/config_db.h"

#include "Classes/data/data_tables.h"
#include "ga/language/encoding.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

using testing::ElementsAre;
using testing::IsNull;
using testing::NotNull;
using testing::StrEq;

namespace {

class ConfigDbTest : public testing::Test {
protected:
    ConfigDbTest() { platform::files::setPackagedResources(folder_.path()); }
    // Runs while folder_ still exists, since members are destroyed after this body. One test has
    // already called Destroy itself, so a second call must do no harm.
    ~ConfigDbTest() override { store_.Destroy(); }

    // Loads under the same table name each time, so a later call replaces what gettable and celldb
    // return for it.
    const zConfigTable* load(std::string_view content)
    {
        folder_.write("data/table.csv", content);
        EXPECT_EQ(store_.loadtable("table", "data/table.csv"), 1);
        return store_.gettable("table");
    }

    const TempFolder folder_;
    zConfigDB& store_ = *zConfigDB::GetInstance();
};

// Turns a UTF-8 literal into GBK bytes. The result has to fit into 64 bytes, and room carries the
// size of the buffer into the call.
std::string gbk(const char* text)
{
    char converted[64];
    unsigned int room = sizeof converted;
    EXPECT_TRUE(ga::language::utf8_to_gbk(text, converted, &room));
    return converted;
}

}  // namespace

TEST_F(ConfigDbTest, ReadsCellsAsPlayersFilesHaveThem)
{
    const std::string longText(5000, 'x');
    // Each case is a file, the row and column to ask for, and the text expected there. An empty
    // cell stands both for an empty value and for a missing row or column.
    const struct {
        const char* what;
        std::string content;
        std::string row;
        const char* column;
        std::string cell;
    } cases[] = {
        {"CR LF", "note\r\nID,NAME,HP\r\n1,wolf,30\r\n2,fox,20\r\n", "2", "HP", "20"},
        {"the last column before CR LF", "note\r\nID,NAME\r\n1,wolf\r\n", "1", "NAME", "wolf"},
        {"empty lines between rows", "note\n\n\nID,NAME\n\n1,wolf\n\n\n2,fox", "2", "NAME", "fox"},
        {"a byte-order mark in the first line", "\xEF\xBB\xBFnote\nID,NAME\n1,wolf\n", "1", "ID", "1"},
        {"a repeated key: the later row", "note\nID,NAME,HP\n1,wolf,30\n2,fox,20\n1,bear\n", "1", "NAME",
         "bear"},
        {"a repeated key: nothing of the earlier row", "note\nID,NAME,HP\n1,wolf,30\n1,bear\n", "1", "HP",
         ""},
        {"a repeated column: the later one", "note\nID,HP,HP\n1,30,40\n", "1", "HP", "40"},
        {"a short row", "note\nID,NAME,HP\n1\n", "1", "HP", ""},
        {"a long row beside a missing column", "note\nID,NAME\n1,wolf,30,40,50\n", "1", "HP", ""},
        {"commas at the end", "note\nID,NAME,\n1,wolf,,,\n", "1", "NAME", "wolf"},
        {"a column without a name", "note\nID,,HP\n1,wolf,30\n", "1", "HP", "30"},
        {"a row without a key", "note\nID,NAME\n,,\n,fox\n", "", "NAME", "fox"},
        {"GBK", "note\nWORD,CONTENT\n" + gbk("灯笼") + "," + gbk("提灯夜行") + "\n", gbk("灯笼"), "CONTENT",
         gbk("提灯夜行")},
        {"spaces stay", "note\nID,NAME\n1, wolf \n", "1", "NAME", " wolf "},
        {"names are exact", "note\nID,Name\n1,wolf\n", "1", "NAME", ""},
        {"keys are exact", "note\nID,NAME\n007,wolf\n", "7", "NAME", ""},
        {"keys alike in the beginning", "note\nID,HP\nlantern-12,1\nlantern-1,2\nlantern-,3\n", "lantern-1",
         "HP", "2"},
        {"a missing row", "note\nID,NAME\n1,wolf\n", "3", "NAME", ""},
        {"a long text", "note\nID,NAME\n1," + longText + "\n", "1", "NAME", longText},
    };
    for (const auto& [what, content, row, column, cell] : cases) {
        SCOPED_TRACE(what);
        const zConfigTable* const table = load(content);
        ASSERT_THAT(table, NotNull());
        EXPECT_EQ(table->cell(row, column), cell);
        // Must agree with the lookup by name even for absent things. In the case of the long row,
        // HP is no column, so its index must not land on the surplus 30, 40 or 50.
        EXPECT_EQ(table->row(row)[table->rowIndex(column)], cell) << "by position";
    }
}

TEST_F(ConfigDbTest, ReadsNumbersAndPositions)
{
    // Row 9 is shorter than the header and row 2 holds a hexadecimal number: 0x1A is read as 26.
    const zConfigTable& table = *load("note\nID,HP,RATE\n10,3,1.5\n2,3,0x1A\n9,3\n-1,5\n");
    EXPECT_EQ(table.cellToInt32(2, "RATE"), 26);
    EXPECT_EQ(table.cellToUInt32("10", "HP"), 3u);
    EXPECT_EQ(table.cellToFloat(10u, "RATE"), 1.5f);
    EXPECT_EQ(table.cellToInt32(9, "RATE"), 0);
    // 0xFFFFFFFF becomes the key "-1", whose HP is 5.
    EXPECT_EQ(table.cellToInt32(0xFFFFFFFFu, "HP"), 5) << "numbers are signed";

    // Positions count from 1, so 0 gives null. The three columns are 1 to 3, and 4 is the closing
    // empty cell.
    EXPECT_THAT(table.celln(10, 0), IsNull());
    EXPECT_THAT(table.celln(10, 3), StrEq("1.5"));
    EXPECT_THAT(table.celln(9, 4), StrEq("")) << "every row ends with an empty cell";
    EXPECT_THAT(table.celln(9, 5), IsNull());
    EXPECT_THAT(table.celln(7, 1), IsNull());

    std::vector<std::string> keys;
    for (const auto row : table.rows())
        keys.push_back(row.key());
    // Rows come in the order of their keys as text, not as numbers or as in the file: "10" stands
    // before "2".
    EXPECT_THAT(keys, ElementsAre("-1", "10", "2", "9"));
    EXPECT_EQ(table.rowcount(), 4);
    // Looks up the key of a row by the value in a column. Rows 10, 2 and 9 all have HP 3, and the
    // answer is 10.
    EXPECT_THAT(table.cellindex("HP", 3), StrEq("10"));
    EXPECT_THAT(table.cellindex("HP", "4"), StrEq(""));
    EXPECT_THAT(table.cellindex("MP", ""), StrEq(""));
}

TEST_F(ConfigDbTest, KeepsTextsUntilTheStoreIsEmptied)
{
    // Callers may hold on to this pointer: loading the table again must not free or change the old
    // text.
    const char* const name = load("note\nID,NAME\n1,wolf\n")->cell(1, "NAME");
    load("note\nID,NAME\n1,bear\n");
    EXPECT_THAT(name, StrEq("wolf"));
    EXPECT_THAT(celldb("table")->cell(1, "NAME"), StrEq("bear"));

    EXPECT_EQ(store_.loadtable("other", "data/missing.csv"), 0);
    EXPECT_THAT(celldb("other"), IsNull());
    folder_.write("data/other.csv", "only a note\n\n");
    // A file without a header loads with success but leaves no table, whereas a missing file
    // already fails to load.
    EXPECT_EQ(store_.loadtable("other", "data/other.csv"), 1);
    EXPECT_THAT(celldb("other"), IsNull());

    store_.Destroy();
    EXPECT_THAT(celldb("table"), IsNull());
}

TEST_F(ConfigDbTest, CutsListCells)
{
    // Items are cut at @ and their parts at the colon. With a minimum of 2, "mp" and ":" are
    // dropped, while "sp:3:9" keeps its extra part.
    EXPECT_THAT(cellItems("hp:5@mp@:@sp:3:9", 2),
                ElementsAre(ElementsAre("hp", "5"), ElementsAre("sp", "3", "9")));
    EXPECT_THAT(cellItems("", 0), testing::IsEmpty());
}
