/*
 * Checks the helpers that turn raw text, files and bytes into values: number scanning, splitting,
 * paths, Base64, XML loading, folders, MD5 and the byte reader. Most tests run a table of inputs
 * and results, with edge cases such as empty, cut or overlong input next to the plain ones. Those
 * that need files write them into a temporary folder of their own.
 */
#include "ga/resource/resource.h"

#include <tinyxml2.h>

#include "ga/console/console.h"
#include "ga/resource/byte_reader.h"
#include "ga/resource/md5.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/temp_folder.h"

namespace ga::resource {
namespace {

using testing::ElementsAre;

// Scanf returns the place behind the number, which is passed in again for the next one. Separators
// in front are skipped, and at the end it returns null and leaves the number as it was.
TEST(ScanfTest, WalksAListOfNumbers)
{
    const char* text = "  -12.5e3;4";
    float number = 0;
    text = Scanf(text, &number);
    EXPECT_EQ(number, -12500);
    EXPECT_STREQ(text, ";4");
    text = Scanf(text, &number);
    EXPECT_EQ(number, 4);
    EXPECT_EQ(Scanf(text, &number), nullptr);
    EXPECT_EQ(number, 4);
    EXPECT_EQ(Scanf("", &number), nullptr);
}

TEST(ScanfTest, ConvertsToTheWidthAskedFor)
{
    // The narrower types keep the low bits: 0xFF804020 becomes 0x4020 as a short and 0x20 as a
    // byte. Hexadecimal digits end at the first other letter, so 0X1G is 1. A word counts as a
    // token with the value 0.
    const struct {
        const char* text;
        int asInt;
        unsigned int asUnsigned;
        unsigned short asShort;
        unsigned char asByte;
    } cases[] = {
        {"0x1F", 31, 31, 31, 31},
        {"0X1G", 1, 1, 1, 1},
        {"(-2)", -2, 0xFFFFFFFE, 0xFFFE, 0xFE},
        {"0xFF804020", static_cast<int>(0xFF804020), 0xFF804020, 0x4020, 0x20},
        {"word", 0, 0, 0, 0},
    };
    for (const auto& [text, asInt, asUnsigned, asShort, asByte] : cases) {
        // Starting from 1 shows that the 0 for a word is really written.
        int i = 1;
        unsigned int u = 1;
        unsigned short s = 1;
        unsigned char b = 1;
        EXPECT_TRUE(Scanf(text, &i) && Scanf(text, &u) && Scanf(text, &s) && Scanf(text, &b));
        EXPECT_EQ(std::tuple(i, u, s, b), std::tuple(asInt, asUnsigned, asShort, asByte)) << text;
    }
    const std::string longToken(100, '1');
    int ignored = 0;
    // A token ends after 63 characters, and the rest is left for the next call. The value isn't
    // checked, as 63 digits don't fit into an int.
    EXPECT_EQ(Scanf(longToken.c_str(), &ignored), longToken.c_str() + 63);
}

TEST(ScanfTest, CountsNumbers)
{
    EXPECT_EQ(ScanfCount("1, 2 ,3"), 3);
    // The two bytes above 0x7F are negative where char is signed, and they must not count as a
    // number.
    EXPECT_EQ(ScanfCount(" ;\xD6\xD0"), 0);
    EXPECT_EQ(ScanfCount(""), 0);
}

TEST(TextTest, SplitsAtSeparators)
{
    // split keeps empty pieces and takes the separator as a whole. An empty text or an empty
    // separator gives no pieces at all.
    EXPECT_THAT(split("a,,b,", ","), ElementsAre("a", "", "b", ""));
    EXPECT_THAT(split("one#BR#two", "#BR#"), ElementsAre("one", "two"));
    EXPECT_THAT(split("", ","), ElementsAre());
    EXPECT_THAT(split("a", ""), ElementsAre());

    // stringtok differs from split: it adds to what the vector holds, drops empty pieces and takes
    // each character of the last text as a separator.
    std::vector<std::string> pieces = {"before"};
    stringtok(pieces, "a;b;;c", ";");
    EXPECT_THAT(pieces, ElementsAre("before", "a", "b", "c"));
    pieces.clear();
    // With a limit of 1, one piece is cut off and the rest stays whole, inner separators included.
    kpMisc::stringtok(pieces, ";a;b;;c", ";", 1);
    EXPECT_THAT(pieces, ElementsAre("a", "b;;c"));
    pieces.clear();
    stringtok(pieces, ":;:", ";:");
    EXPECT_THAT(pieces, ElementsAre());
}

TEST(TextTest, TakesPathsApart)
{
    // Both kinds of slash divide a path. Without a folder, or with only a slash in front, the
    // folder is a dot.
    const struct {
        const char *path, *folder, *name;
    } cases[] = {
        {"a/b/c.txt", "a/b", "c.txt"}, {"a\\b/c.txt", "a\\b", "c.txt"}, {"a/b/", "a/b", ""},
        {"file.txt", ".", "file.txt"}, {"/file.txt", ".", "file.txt"},  {"", ".", ""},
    };
    for (const auto& [path, folder, name] : cases) {
        EXPECT_EQ(SplitePath(path), folder) << path;
        EXPECT_EQ(SpliteName(path), name) << path;
    }
}

TEST(TextTest, Base64)
{
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
        {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xFF\xFE\xFD", "//79"}};
    for (const auto& [data, text] : cases) {
        EXPECT_EQ(Base64EncodeData(reinterpret_cast<const unsigned char*>(data.data()), data.size()), text);
        EXPECT_EQ(Base64DecodeData(text), data);
    }
    // Decoding ends at the line break, so the second group is lost.
    EXPECT_EQ(Base64DecodeData("Zm9v\nZm9v"), "foo");
}

TEST(XmlTest, OpensOnlyWhatParses)
{
    const TempFolder temp;
    tinyxml2::XMLDocument document;
    EXPECT_TRUE(OpenXMLDocument(temp.write("good.xml", "<a b='1'/>"), &document));
    EXPECT_EQ(document.RootElement()->IntAttribute("b"), 1);
    EXPECT_FALSE(OpenXMLDocument(temp.write("cut.xml", "<a><b>"), &document));
    EXPECT_FALSE(OpenXMLDocument(temp.write("empty.xml", ""), &document));
    EXPECT_FALSE(OpenXMLDocument(temp.path() + "missing.xml", &document));
    EXPECT_TRUE(OpenXMLDocumentFromText("<a/>", &document));
    EXPECT_FALSE(OpenXMLDocumentFromText(nullptr, &document));
}

TEST(XmlTest, NamesAFaultOnceUntilTheFileChanges)
{
    const TempFolder temp;
    std::vector<std::string> faults;
    // The faults go through the console, which writes nothing while it is switched off.
    console::EnableConsole(true);
    platform::setLogSink([&](std::string_view line) {
        // Six characters are enough for "line " and one digit.
        if (const size_t place = line.find("line "); place != line.npos)
            faults.emplace_back(line.substr(place, 6));
    });
    tinyxml2::XMLDocument document;
    const std::string first = "<a>\n<b></a>", second = "<a>\n\n<b></a>";
    // The same fault is named again only after the content has changed. The good text in between
    // counts as such a change, which is why the last one is reported once more.
    for (const std::string& text : {first, first, second, second, std::string("<a/>"), second})
        OpenXMLDocument(temp.write("own.xml", text), &document);
    // The sink refers to a local vector, so it has to go before the test returns.
    platform::setLogSink({});
    console::EnableConsole(false);
    EXPECT_THAT(faults, ElementsAre("line 2", "line 3", "line 3"));
}

TEST(FoldersTest, AreMadeWithTheirParentsForThisUserToWrite)
{
    const TempFolder temp;
    const std::string folder = temp.path() + "a/b/c";
    // createDirectory doesn't make parents, so it fails until CreateDirEx has made a and b. On a
    // folder that exists it succeeds.
    EXPECT_FALSE(createDirectory(folder));
    EXPECT_TRUE(CreateDirEx(temp.path() + "a\\b/c"));
    EXPECT_TRUE(createDirectory(folder));
    EXPECT_EQ(std::filesystem::status(folder).permissions() & std::filesystem::perms::others_write,
              std::filesystem::perms::none);

    const std::string file = temp.write("file", "content");
    EXPECT_TRUE(CommonCopyFile(file, folder + "/copy"));
    EXPECT_EQ(temp.read("a/b/c/copy"), "content");
    EXPECT_FALSE(CommonCopyFile(file + "x", folder + "/copy"));
    EXPECT_FALSE(CommonCopyFile(file, folder));
    EXPECT_FALSE(CreateDirEx(file + "/below a file"));
}

TEST(Md5Test, DigestsTextsFilesAndKeys)
{
    const std::string digits =
        "12345678901234567890123456789012345678901234567890123456789012345678901234567890";
    // The third text has 62 bytes, so the padding and the length no longer fit into its block of
    // 64. The last one has 80 and fills more than one block by itself.
    const std::pair<std::string, std::string> cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"abc", "900150983cd24fb0d6963f7d28e17f72"},
        {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789",
         "d174ab98d277d9f5a5611c2c9f419d9f"},
        {digits, "57edf4a22be3c955ac49da2e2107b67a"},
    };
    const TempFolder temp;
    CMd5 md5;
    for (const auto& [text, digest] : cases) {
        EXPECT_EQ(md5.MD5String(text.c_str()), digest);
        EXPECT_EQ(md5.MD5File(temp.write("file", text).c_str()), digest);
    }
    // The view includes the zero byte, while a C string ends before it.
    EXPECT_NE(Md5(std::string_view("a\0b", 3)), md5.MD5String("a"));
    // A file that can't be opened gives an empty text, unlike an empty file, which has a digest.
    EXPECT_EQ(md5.MD5File((temp.path() + "missing").c_str()), "");
    EXPECT_EQ(md5.MD5File(static_cast<FILE*>(nullptr)), "");
    EXPECT_EQ(md5.MD5Hmac("what do ya want for nothing?", "Jefe"), "750c783e6ab0b503eaa86e310a5db738");
    // A key of 80 bytes is longer than the block of 64, so HMAC uses its digest instead.
    EXPECT_EQ(md5.MD5Hmac("Test Using Larger Than Block-Size Key - Hash Key First",
                          std::string(80, '\xAA').c_str()),
              "6b1ab7fe4bd7bf8f0b62e6ce61b9d0cd");
}

TEST(ByteReaderTest, ReadsLittleEndianAndStopsAtTheEnd)
{
    // In order: -2, 1, a text with a 16 bit length of 2, 1.0 as a float, a text with a 32 bit
    // length of 1, and a text that claims 9 bytes where 3 are left.
    const uint8_t data[] = {0xFE, 0xFF, 0x01, 2, 0,   'h', 'i', 0,   0,   0x80, 0x3F,
                            1,    0,    0,    0, 'x', 9,   0,   'c', 'u', 't'};
    ByteReader in(data);
    EXPECT_EQ(in.i16(), -2);
    EXPECT_EQ(in.u8(), 1);
    EXPECT_EQ(in.text16(), "hi");
    EXPECT_EQ(in.f32(), 1.0f);
    EXPECT_EQ(in.text32(), "x");
    // 16 of the 21 bytes are read, so exactly 5 are left.
    EXPECT_TRUE(in.holds(1, 5));
    EXPECT_TRUE(in.ok());
    EXPECT_EQ(in.text16(), "");
    EXPECT_FALSE(in.ok());
    EXPECT_EQ(in.u8(), 0) << "nothing is read after an error";

    ByteReader lying(data);
    // The product of the two doesn't fit into size_t. The failed check also counts as an error, so
    // the next read gives 0 although there are bytes.
    EXPECT_FALSE(lying.holds(SIZE_MAX, 196));
    EXPECT_EQ(lying.u32(), 0u);
}

}  // namespace
}  // namespace ga::resource
