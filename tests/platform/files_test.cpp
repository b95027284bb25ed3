/*
 * Checks how files are found, read, unpacked and stored, with the same expectations whether the
 * app's resources lie in a folder or in a zip archive. The parameterised tests begin with install,
 * which writes the entries both ways and puts a downloads folder at the front of the shared search
 * paths, so later calls by plain name meet the downloads first. The other tests hand bytes or
 * names straight to unpack, inflate and pathBelow, or make a write fail and look at what is left.
 */
#include "platform/files.h"

#include <algorithm>
#include <random>

#include "tests/support/archives.h"
#include "tests/support/full_disk.h"
#include "tests/support/temp_folder.h"

namespace platform::files {
namespace {

std::span<const uint8_t> bytes(std::string_view text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::string textOf(const std::optional<Bytes>& content)
{
    return content ? std::string(content->begin(), content->end()) : "(nothing)";
}

// The app's resources, once as a folder and once as an archive, behind a folder with downloads.
class FilesTest : public testing::TestWithParam<bool> {
protected:
    void install(const ArchiveEntries& packaged)
    {
        for (const auto& [name, content] : packaged)
            temp_.write("app/assets/" + name, content);
        // This entry lies outside assets/, so looking up classes.dex shows that the rest of the
        // archive can't be reached by name.
        ArchiveEntries entries = {{"classes.dex", "code"}};
        for (const auto& [name, content] : packaged)
            entries.emplace_back("assets/" + name, content);
        writeZip(temp_.path() + "app.apk", entries);

        ASSERT_TRUE(setPackagedResources(temp_.path() + (GetParam() ? "app.apk" : "app/assets")));
        // The paths are read back and extended, not replaced, so what was searched before is still
        // searched after the downloads.
        auto folders = searchPaths();
        folders.insert(folders.begin(), downloads_);
        setSearchPaths(folders);
    }

    // Must stay above downloads_, whose initialiser calls path() on it: members are built in the
    // order of their declaration.
    TempFolder temp_;
    const std::string downloads_ = temp_.path() + "downloads/";
};

INSTANTIATE_TEST_SUITE_P(Packaged, FilesTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "InArchive" : "InFolder"; });

// The folder counts before the form. newer.txt is plain in the app and packed in the downloads,
// and the download wins; both.txt has both forms in one folder, and the plain one wins.
TEST_P(FilesTest, FindsFilesPlainAndPackedFolderByFolder)
{
    install({{"plain.txt", "app plain"},
             {"packed.txt.gazpk", packed("app packed")},
             {"both.txt", "app plain"},
             {"both.txt.gazpk", packed("app packed")},
             {"newer.txt", "app plain"},
             {"data/xgazpk", packed("no dot")},
             {"empty.txt", ""}});
    temp_.write("downloads/newer.txt.gazpk", packed("downloaded"));
    temp_.write("downloads/only.txt", "downloaded");
    const std::string absolute = temp_.write("elsewhere/file.txt", "elsewhere");

    // A name that isn't found comes back from fullPath unchanged. "(nothing)" also means that
    // exists must say no, while empty.txt has no content and still exists. data/xgazpk is unpacked
    // although no dot precedes its ending.
    const struct {
        std::string name, path, content;
    } cases[] = {
        {"plain.txt", "assets/plain.txt", "app plain"},
        {"packed.txt", "assets/packed.txt.gazpk", "app packed"},
        {"both.txt", "assets/both.txt", "app plain"},
        {"newer.txt", downloads_ + "newer.txt.gazpk", "downloaded"},
        {"only.txt", downloads_ + "only.txt", "downloaded"},
        {"data/xgazpk", "assets/data/xgazpk", "no dot"},
        {"empty.txt", "assets/empty.txt", ""},
        {absolute, absolute, "elsewhere"},
        {"assets/plain.txt", "assets/plain.txt", "app plain"},
        {"assets/packed.txt", "assets/packed.txt.gazpk", "app packed"},
        {"missing.txt", "missing.txt", "(nothing)"},
        {"classes.dex", "classes.dex", "(nothing)"},
        {"", "", "(nothing)"},
    };
    for (const auto& [name, path, content] : cases) {
        SCOPED_TRACE(name);
        EXPECT_EQ(fullPath(name), path);
        EXPECT_EQ(textOf(read(name)), content);
        EXPECT_EQ(exists(name), content != "(nothing)");
    }
}

TEST_P(FilesTest, WhatWasStoredLastIsFound)
{
    install({{"data/table.csv", "app"}});
    EXPECT_EQ(textOf(read("data/table.csv")), "app");
    ASSERT_TRUE(store(downloads_, "data\\table.csv", bytes("first")));
    EXPECT_EQ(textOf(read("data/table.csv")), "first");
    // Within a folder the plain form would win, as with both.txt above, so store can't leave the
    // older plain copy in the way of the packed one.
    ASSERT_TRUE(store(downloads_, "data/table.csv.gazpk", bytes(packed("second"))));
    EXPECT_EQ(textOf(read("data/table.csv")), "second");
    ASSERT_TRUE(store(downloads_, "data/table.csv", bytes("third")));
    EXPECT_EQ(textOf(read("data/table.csv")), "third");
    ASSERT_TRUE(removeFolder(downloads_));
    EXPECT_EQ(textOf(read("data/table.csv")), "app");
}

TEST(PackedFileTest, GivesNothingWhenCutOrLying)
{
    const std::string text = "The same words, the same words, the same words.";
    const std::string whole = packed(text);
    EXPECT_EQ(textOf(unpack(bytes(whole))), text);
    EXPECT_EQ(textOf(unpack(bytes(packed("")))), "");
    // Stops one byte short of the whole file, which was accepted above.
    for (size_t size = 0; size < whole.size(); ++size)
        EXPECT_FALSE(unpack(bytes(whole.substr(0, size)))) << size;

    // Eight bytes precede the stream: the plain size, then the packed size, lowest byte first. The
    // text has 47 bytes, so 10 claims too little and is refused, 200 claims too much and still
    // gives 47 bytes. A top byte of 0xFF claims about 4 GB.
    const auto withSizes = [&](uint8_t plain, uint8_t plainTop, uint8_t packedTop) {
        std::string file = whole;
        file[0] = static_cast<char>(plain);
        file[3] = static_cast<char>(plainTop);
        file[7] = static_cast<char>(packedTop);
        return textOf(unpack(bytes(file)));
    };
    EXPECT_EQ(withSizes(10, 0, 0), "(nothing)");
    EXPECT_EQ(withSizes(200, 0, 0), text) << "the length is the produced one";
    EXPECT_EQ(withSizes(47, 0xFF, 0), "(nothing)");
    EXPECT_EQ(withSizes(47, 0, 0xFF), "(nothing)");
}

TEST(PackedFileTest, GivesNothingBeyondTheLargestSize)
{
    // Noise packs so badly that the claim could be true.
    std::string noise(200'000, 0);
    // The generator has its default seed, so each run packs the same noise.
    std::ranges::generate(noise,
                          [random = std::minstd_rand()]() mutable { return static_cast<char>(random()); });
    std::string file = packed(noise);
    EXPECT_TRUE(unpack(bytes(file)));
    // The top byte of the size was 0, and 8 << 24 adds 134,217,728. That is about 670 times the
    // packed bytes, which deflate can reach, so a check of the ratio alone would let it pass.
    file[3] = 8;  // 128 MB more
    EXPECT_FALSE(unpack(bytes(file)));
}

TEST(InflateTest, NeedsNoSizeButAWholeStream)
{
    const std::string text(200'000, 'a');
    // Drops the two sizes in front, which inflate doesn't expect.
    const std::string stream = packed(text).substr(8);
    EXPECT_EQ(textOf(inflate(bytes(stream))), text);
    EXPECT_FALSE(inflate(bytes(stream.substr(0, stream.size() / 2))));
    EXPECT_FALSE(inflate(bytes("no stream")));
    EXPECT_FALSE(inflate({}));
    // The limit is inclusive: exactly 200,000 bytes pass, a limit of 199,999 gives nothing.
    EXPECT_TRUE(inflate(bytes(stream), text.size()));
    EXPECT_FALSE(inflate(bytes(stream), text.size() - 1));
}

TEST(PathBelowTest, StaysBelowTheFolder)
{
    // Two dots are refused only as a whole part of the path, so a..b and ..c are ordinary names.
    // The last name needs its explicit length: a C string would end at the zero byte and leave
    // just the two dots.
    const struct {
        std::string_view name;
        std::optional<std::string> path;
    } cases[] = {
        {"a/b.txt", "/d/a/b.txt"},
        {"a\\b.txt", "/d/a/b.txt"},
        {"a..b/..c", "/d/a..b/..c"},
        {"", {}},
        {"/etc/passwd", {}},
        {"\\etc", {}},
        {"..", {}},
        {"a/../../b", {}},
        {"a\\..\\b", {}},
        {std::string_view("..\0", 3), {}},
    };
    for (const auto& [name, path] : cases) {
        EXPECT_EQ(pathBelow("/d", name), path) << name;
        EXPECT_EQ(pathBelow("/d/", name), path) << name;
    }
}

TEST(WriteTest, AFullDiskLeavesTheOldFile)
{
    const TempFolder temp;
    const std::string path = temp.path() + "some/folder/file";
    ASSERT_TRUE(write(path, "old"));

    {
        // The disk is full only within this block, so the checks below it run under normal
        // conditions.
        const FullDisk full;
        EXPECT_FALSE(write(path, std::string(5000, 'n')));
    }
    EXPECT_EQ(temp.read("some/folder/file"), "old");
    EXPECT_FALSE(exists(path + ".part"));
    // The parent here is a regular file, so no folder can be made for the new one.
    EXPECT_FALSE(write(path + "/below a file", "new"));
}

}  // namespace
}  // namespace platform::files
