/*
 * Saves, looks up and deletes voice records by their uuid and compares the result with the files
 * that are really on the disk. The fixture plays the platform's shell and names a subfolder of a
 * temporary folder as the storage, so files can also be placed beside the storage to see that they
 * aren't touched.
 */
#include "Classes/session/voice/voice_records.h"

#include <algorithm>
#include <filesystem>

#include "platform/shell.h"
#include "tests/support/temp_folder.h"

namespace {

struct VoiceRecordsTest : testing::Test, platform::Shell {
    // The shell is this very object, so it has to be unset again before the object is gone.
    VoiceRecordsTest() { platform::setShell(this); }
    ~VoiceRecordsTest() override { platform::setShell(nullptr); }
    std::string externalStoragePath() override { return folder.path() + "voice"; }

    std::vector<std::string> files() const
    {
        std::vector<std::string> names;
        // Goes through the whole temporary folder, not just the storage, so a file written in a
        // wrong place shows up too.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.path()))
            if (entry.is_regular_file())
                names.push_back(entry.path().native().substr(folder.path().size()));
        // The order in which a directory is listed isn't fixed.
        std::ranges::sort(names);
        return names;
    }

    TempFolder folder;
};

TEST_F(VoiceRecordsTest, AreKeptUntilTheyAreDeleted)
{
    std::string path;
    EXPECT_TRUE(SaveVoiceRecord("a-1", "first", 5, path));
    // The same uuid replaces the first record, and the given size counts: all 6 bytes are kept,
    // the zero in the middle included.
    EXPECT_TRUE(SaveVoiceRecord("a-1", "sec\0nd", 6, path));
    EXPECT_EQ(path, folder.path() + "voice/a-1.spx");
    EXPECT_EQ(folder.read("voice/a-1.spx"), std::string("sec\0nd", 6));
    EXPECT_EQ(GetVoiceRecordPathByUuid("a-1"), path);

    // A record without bytes is refused and leaves no file to be found.
    EXPECT_FALSE(SaveVoiceRecord("b", "", 0, path));
    EXPECT_EQ(GetVoiceRecordPathByUuid("b"), "");
    EXPECT_EQ(DeleteVoiceRecordByUuid("a-1"), 0);
    EXPECT_EQ(GetVoiceRecordPathByUuid("a-1"), "");

    for (const char* name : {"voice/b.spx", "voice/c.spx", "voice/abc", "voice/d.spx.txt"})
        folder.write(name, "-");
    // Without a uuid every record in the storage goes, but only names that end in .spx: d.spx.txt
    // stays.
    EXPECT_EQ(DeleteVoiceRecordByUuid(), 0);
    EXPECT_THAT(files(), testing::ElementsAre("voice/abc", "voice/d.spx.txt"));
}

TEST_F(VoiceRecordsTest, NeverLieElsewhereWhateverOtherPlayersSend)
{
    folder.write("other.spx", "mine");
    folder.write("voice/deeper/other.spx", "mine");
    folder.write("voice/audiorecordtest.spx", "my own recording");
    const auto before = files();
    std::string path = "none";
    // The length of 9 keeps the zero at the end, where a C string would stop and name the file
    // beside the storage.
    const std::string zero("../other\0", 9);
    // The last name has no path in it, but belongs to the player's own recording and is refused as
    // well.
    for (const std::string& uuid :
         {std::string("../other"), std::string("deeper/other"), std::string("deeper\\other"),
          folder.path() + "other", zero, std::string("audiorecordtest")}) {
        EXPECT_FALSE(SaveVoiceRecord(uuid, "evil", 4, path)) << uuid;
        EXPECT_EQ(GetVoiceRecordPathByUuid(uuid), "") << uuid;
        // The result isn't looked at; the list of files below shows that nothing was deleted.
        DeleteVoiceRecordByUuid(uuid);
    }
    // A refused save leaves the caller's path as it was.
    EXPECT_EQ(path, "none");
    EXPECT_EQ(files(), before);
    EXPECT_EQ(folder.read("other.spx"), "mine");
    EXPECT_EQ(folder.read("voice/audiorecordtest.spx"), "my own recording");
}

}  // namespace
