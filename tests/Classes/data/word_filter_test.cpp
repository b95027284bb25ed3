/*
 * Writes small word tables into a temporary folder, loads them and checks how chats are masked and
 * names refused. The loaded tables are global state, so the fixture's destructor unloads them and
 * the next test here starts without them. A test has to write its CSV before it calls
 * LoadDataTables.
 */
#include "Classes/data/word_filter.h"

#include "Classes/data/data_tables.h"
#include "ga/language/encoding.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

namespace {

std::string gbk(const char* text)
{
    char out[1024];
    unsigned room = sizeof out;
    EXPECT_TRUE(ga::language::utf8_to_gbk(text, out, &room));
    return out;
}

struct WordFilterTest : testing::Test {
    WordFilterTest() { platform::files::setPackagedResources(folder.path()); }
    ~WordFilterTest() override { UnloadDataTables(); }

    const TempFolder folder;
};

TEST_F(WordFilterTest, MasksBannedWordsInChats)
{
    folder.write("data/filtrater.csv",
                 "words\r\nWORD,CONTENT\r\n" + gbk(" gold,1\r\n  two,1\r\nabc,1\r\nbcd,\r\ncdx,1\r\n"
                                                   "私服,1\r\n服务器,1\r\n"));
    LoadDataTables();

    // A mask has one star per character, not per byte: 私服 takes four bytes in GBK and becomes two
    // stars. 私服务器 holds two banned words that share a character, and the later row wins there, so
    // row order alone does not decide.
    const struct {
        std::string text;
        std::string masked;
    } cases[] = {
        {"", ""},
        {"a fair word, 好的", "a fair word, 好的"},
        {"私服", "**"},
        {"快来私服玩, 私服!", "快来**玩, **!"},
        {"mygold", "my****"},
        {" gold", "*****"},  // the word just as the table has it
        {"one two", "one two"},
        {"one  two", "one*****"},
        {"abcd", "***d"},  // both occur, one is gone once the other is masked
        {"abcdx", "***dx"},
        {"私服务器", "私***"},
        {"😀私服😀", "😀**😀"},
        {"gold \xFF", "******"},  // no text at all
        {std::string(5000, 'x') + "abc", std::string(5000, 'x') + "***"},
    };
    for (const auto& [text, masked] : cases) {
        std::string out = "old";
        EXPECT_EQ(CheckStrFiltrater(text, out), text == masked) << text;
        EXPECT_EQ(out, masked);
    }
}

TEST_F(WordFilterTest, RefusesNamesWithBannedWordsWhileThereIsATable)
{
    // Without a table a text passes and out keeps its old value. With one, as in the test above,
    // out is written even for a text that passes.
    std::string out = "old";
    EXPECT_TRUE(CheckStrFiltrater("Master", out));
    EXPECT_EQ(out, "old");
    EXPECT_TRUE(CheckStrFiltraterName("Master"));

    folder.write("data/filtratername.csv", "words\nWORD,CONTENT\nMaster,1\n");
    LoadDataTables();
    EXPECT_FALSE(CheckStrFiltraterName("GameMaster1"));
    EXPECT_TRUE(CheckStrFiltraterName("master"));
    EXPECT_FALSE(CheckStrFiltraterName("\xFF"));
}

}  // namespace
