/*
 * Loads numbered texts from language files, single lines and extracted archives, and checks which
 * of them can be found afterwards. Init() picks the folder by its flag and by the current
 * language, then reads files of lines of the form id,text. A later line replaces an earlier one
 * with the same id, and ids run from 0 to 199999. Lookups of anything else give an empty string
 * rather than null.
 */
#include "ga/language/language.h"

#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/archives.h"
#include "tests/support/temp_folder.h"

using namespace ga::language;

namespace {

struct LanguageTest : testing::Test {
    LanguageTest() { platform::files::setSearchPaths({folder.path()}); }

    TempFolder folder;
};

TEST_F(LanguageTest, ReadsTheTextsOfTheCurrentLanguage)
{
    EXPECT_STREQ(GetStringByID(7), "");  // nothing is loaded yet
    folder.write("patcherresource/northern/languagetext/language_0_10000.txt", "7,patch");
    // The mark at the start must not become part of the first id. It stands in a literal of its
    // own because the 7 would otherwise extend the last hex escape.
    folder.write("worldlanguagefiles/northern/languagetext/language_0_10000.txt",
                 "\xEF\xBB\xBF"
                 "7,abc\r\n\r\n8,x\n 9 ,a,b\n1205,Lv.%d, max %d");
    // The numbers in a file's name do not restrict its ids: 8 is replaced from here. The empty
    // text for 7 does not replace "abc".
    folder.write("worldlanguagefiles/northern/languagetext/language_10000_20000.txt",
                 "8,later\n7,\n,no id\nno comma\n200000,x\n-1,x\n10000,last");
    SetCurLanguageName("northern");

    Init(true);
    EXPECT_STREQ(GetStringByID(7), "patch");

    Init(false);
    EXPECT_STREQ(GetStringByID(7), "abc");
    EXPECT_STREQ(GetStringByID(8), "later");
    // Blanks around an id are ignored, and the first comma alone separates, so later ones belong
    // to the text.
    EXPECT_STREQ(GetStringByID(9), "a,b");
    EXPECT_STREQ(GetStringByID(10000), "last");
    EXPECT_EQ(formatText(1205, 3, 60), "Lv.3, max 60");
    for (const int id : {-1, 0, 6, 199999, 200000})
        EXPECT_STREQ(GetStringByID(id), "") << id;

    Destroy();
    EXPECT_STREQ(GetStringByID(7), "");
}

TEST_F(LanguageTest, IgnoresWhatDoesNotFit)
{
    Init(false);
    folder.write("long.txt", "1," + std::string(4998, 'a') + "\n2,b");
    LoadStringFromFile("long.txt");
    // A line from a file is cut to 4095 bytes, "1," and 4093 letters. The rest of it is skipped,
    // so the next line is still read as a line.
    EXPECT_EQ(std::string(GetStringByID(1)), std::string(4093, 'a'));
    EXPECT_STREQ(GetStringByID(2), "b");

    const std::string text(1024 * 1024, 'c');
    // A line passed directly is not cut. The texts share limited room: a second one of a mebibyte
    // is left out whole, yet a short one still fits after it.
    ParseLineString(("3," + text).c_str());
    ParseLineString(("4," + text).c_str());
    ParseLineString("5,d");
    EXPECT_EQ(GetStringByID(3), text);
    EXPECT_STREQ(GetStringByID(4), "");
    EXPECT_STREQ(GetStringByID(5), "d");
}

TEST_F(LanguageTest, TellsOfTextsWithoutAPlace)
{
    std::vector<std::string> log;
    platform::setLogSink([&](std::string_view line) { log.emplace_back(line); });
    ga::console::EnableConsole(true);
    Init(false);
    // Two lines have a text but an id outside the range. Those without a comma hold no text and
    // are not counted, not even 300000.
    folder.write("own.txt", "199999,last\n200000,a\n-1,b\nno text\n300000\n");
    LoadStringFromFile("own.txt");
    // The sink refers to the local log, so it is removed before the log goes away.
    platform::setLogSink({});
    EXPECT_THAT(log, testing::Contains(testing::StartsWith("own.txt: 2 texts are left out")));
}

TEST_F(LanguageTest, TextsOfAnExtractedArchiveHoldAtOnce)
{
    Init(false);
    ParseLineString("1,old");
    ParseLineString("2,kept");
    // Both files hold a valid line, but only the language file is read on extraction, without
    // another Init(). The text 2 must therefore stay.
    writeZip(folder.path() + "update.zip",
             {{"texts/language_0_10000.txt", "1,new"}, {"notes.txt", "2,note"}});
    ASSERT_TRUE(ga::resource::UnCompressZip((folder.path() + "update.zip").c_str(), folder.path().c_str()));
    EXPECT_STREQ(GetStringByID(1), "new");
    EXPECT_STREQ(GetStringByID(2), "kept");
}

}  // namespace
