/*
 * Writes zip archives into a temporary folder, unpacks them with UnCompressZip and checks what can
 * then be read, what the extraction hook was told and what was refused. Reading goes through
 * OpenFile and the search paths, as it would for a resource. Each test has its own temporary
 * folder, while the hook is global and is set and cleared by the fixture.
 */
#include "ga/resource/resource.h"
#include "platform/files.h"
#include "tests/support/archives.h"
#include "tests/support/temp_folder.h"

namespace ga::resource {
namespace {

namespace files = platform::files;

class ArchiveTest : public testing::Test {
protected:
    ArchiveTest()
    {
        // The hook keeps a pointer to this fixture, so the destructor has to clear it.
        SetFileExtractedHook([this](const std::string& path) { extracted_.push_back(path); });
    }
    ~ArchiveTest() override { SetFileExtractedHook({}); }

    bool extract(const ArchiveEntries& entries)
    {
        const std::string archive = temp_.path() + "update.zip";
        writeZip(archive, entries);
        return UnCompressZip(archive.c_str(), folder_.c_str());
    }

    static std::string read(const std::string& name)
    {
        const auto data = OpenFile(name);
        // A text of its own tells a file that can't be opened from an empty one.
        return data ? std::string(data->begin(), data->end()) : "(nothing)";
    }

    TempFolder temp_;
    // Has to stand behind temp_, because members are initialised in the order of their
    // declaration.
    const std::string folder_ = temp_.path() + "morel/";
    std::vector<std::string> extracted_;
};

TEST_F(ArchiveTest, AnUpdateReplacesWhatWasReadBefore)
{
    temp_.write("app/data/table.csv", "packaged");
    temp_.write("app/data/other.csv", "packaged");
    ASSERT_TRUE(files::setPackagedResources(temp_.path() + "app"));
    files::setSearchPaths({folder_, files::packagedRoot()});
    temp_.write("morel/data/other.csv", "older download");
    // Both names are read before the update, so that content kept from this reading would show up
    // afterwards.
    EXPECT_EQ(read("data/table.csv"), "packaged");
    EXPECT_EQ(read("data/other.csv"), "older download");

    EXPECT_TRUE(extract({{"data/", ""},
                         {"data/table.csv.gazpk", packed("updated")},
                         {"data/other.csv.gazpk", packed("updated")},
                         {"new/deep/file.txt", "new"}}));
    EXPECT_EQ(read("data/table.csv"), "updated");
    EXPECT_EQ(read("data/other.csv"), "updated");
    EXPECT_EQ(read("new/deep/file.txt"), "new");
    // The hook hears the packed names, though the files are read without .gazpk, and it hears
    // nothing of the folder entry.
    EXPECT_THAT(extracted_,
                testing::ElementsAre(folder_ + "data/table.csv.gazpk", folder_ + "data/other.csv.gazpk",
                                     folder_ + "new/deep/file.txt"));
}

TEST_F(ArchiveTest, RefusesEntriesThatLeaveTheFolder)
{
    const std::string outside = temp_.path() + "outside.txt";
    // The second name goes one folder down and two up, and the last one is an absolute path.
    for (const std::string& name : {std::string("../outside.txt"), std::string("a/../../outside.txt"),
                                    std::string("..\\outside.txt"), outside}) {
        EXPECT_FALSE(extract({{"good.txt", "good"}, {name, "bad"}})) << name;
        EXPECT_FALSE(std::filesystem::exists(outside)) << name;
    }
}

TEST_F(ArchiveTest, RefusesAnEntryBeyondTheLargestSize)
{
    ArchiveEntries entries;
    // 128 MiB are 134217728 bytes, and this is one more.
    entries.emplace_back("large", std::string((128 << 20) + 1, 0));
    EXPECT_FALSE(extract(entries));
    EXPECT_TRUE(extracted_.empty());
}

TEST_F(ArchiveTest, FailsWhenDamagedOrMissing)
{
    const std::string text = "a text that is stored as it is, because it is short";
    ASSERT_TRUE(extract({{"file.txt", text}}));
    std::string archive = temp_.read("update.zip");
    const std::string path = temp_.path() + "update.zip";

    // The fixed part of a zip entry's header takes 30 bytes and the name 8, so byte 45 lies behind
    // both.
    archive[45] ^= 0x55;  // within the packed content
    temp_.write("update.zip", archive);
    EXPECT_FALSE(UnCompressZip(path.c_str(), folder_.c_str()));
    EXPECT_EQ(temp_.read("morel/file.txt"), text) << "the old file holds";

    // The cut at 60 bytes also takes away the directory at the end of the archive.
    temp_.write("update.zip", archive.substr(0, 60));
    EXPECT_FALSE(UnCompressZip(path.c_str(), folder_.c_str()));
    EXPECT_FALSE(UnCompressZip((path + "x").c_str(), folder_.c_str()));
}

}  // namespace
}  // namespace ga::resource
