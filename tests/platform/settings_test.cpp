/*
 * Checks that settings and secrets reach the disk at once and come back from it, also after a kill
 * or from a damaged file. The settings are shared by the process, so the tests call open again to
 * drop what is in memory and read the file anew.
 */
#include "platform/settings.h"

#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "host/secret_file.h"
#include "tests/support/temp_folder.h"

namespace platform {
namespace {

TEST(SettingsTest, KeepValuesOfAnyKind)
{
    const TempFolder temp;
    const std::string file = temp.path() + "new folder/settings";
    settings::open(file);
    settings::setInt("lineid", -3);
    settings::setBool("IsPlayVideo", false);
    // Holds the separator, the line end and the escape sign, and serves as both name and value.
    const std::string odd = "a=b\\n\nc\\=";
    settings::setText(odd, odd);
    settings::setInt("gone", 1);
    settings::remove("gone");

    // With no file open the default comes back, so the values read next must come from the disk.
    settings::open("");
    EXPECT_EQ(settings::getInt("lineid", 7), 7);
    settings::open(file);
    EXPECT_EQ(settings::getInt("lineid"), -3);
    EXPECT_FALSE(settings::getBool("IsPlayVideo", true));
    EXPECT_EQ(settings::getText(odd), odd);
    EXPECT_EQ(settings::getInt("gone", 5), 5);
    EXPECT_TRUE(settings::getBool("never set", true));
}

TEST(SettingsTest, OutliveAKillRightAfterASet)
{
    const TempFolder temp;
    int reports[2];
    ASSERT_EQ(pipe(reports), 0);
    const pid_t child = fork();
    if (child == 0) {
        settings::open(temp.path() + "settings");
        for (int i = 1;; ++i) {
            // The number is reported only after setInt has returned, so the file must hold at
            // least the last one the parent read. The child may have got further by the time it is
            // killed.
            settings::setInt("count", i);
            if (write(reports[1], &i, sizeof i) < 0)
                _exit(1);
        }
    }
    int last = 0;
    while (last < 20)
        ASSERT_EQ(read(reports[0], &last, sizeof last), static_cast<ssize_t>(sizeof last));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    settings::open(temp.path() + "settings");
    EXPECT_GE(settings::getInt("count"), last);
}

TEST(SettingsTest, ADamagedFileGivesWhatIsWhole)
{
    const TempFolder temp;
    // The length is given because the text starts with a zero byte.
    const std::string trash("\0\xFF\n=\\\n", 6);
    const std::string file = temp.write("settings", trash + "lineid=4\nClientVersion=x\ncut");
    settings::open(file);
    EXPECT_EQ(settings::getInt("lineid"), 4);
    // A value that isn't a number counts as not set, and a later setInt replaces it.
    EXPECT_EQ(settings::getInt("ClientVersion", 9), 9);
    settings::setInt("ClientVersion", 2);
    settings::open(file);
    EXPECT_EQ(settings::getInt("ClientVersion"), 2);

    // A folder can't be read as a file, so no older value may remain.
    settings::open(temp.path());
    EXPECT_EQ(settings::getInt("lineid"), 0);
}

TEST(SecretFileTest, OnlyItsUserReadsIt)
{
    const TempFolder temp;
    const std::string file = temp.path() + "secrets";
    EXPECT_TRUE(host::SecretFile(file).put("acc", "c29tZW9uZQ=="));
    struct stat info {};
    ASSERT_EQ(stat(file.c_str(), &info), 0);
    // Read and write for the owner, nothing for the group or others.
    EXPECT_EQ(info.st_mode & 0777, 0600u);

    host::SecretFile again(file);
    EXPECT_EQ(again.get("acc"), "c29tZW9uZQ==");
    EXPECT_TRUE(again.put("acc", ""));
    // A new object reads the file again, so the empty value did replace the old one on disk.
    EXPECT_EQ(host::SecretFile(file).get("acc"), "");
    EXPECT_FALSE(host::SecretFile(file + "/below a file").put("acc", "x"));
}

}  // namespace
}  // namespace platform
