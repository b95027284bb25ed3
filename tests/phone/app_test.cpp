// The library as a phone loads it, in an app without a phone.
#include <gtest/gtest.h>

#include <filesystem>
#include <future>

#include "Classes/data/client_defaults.h"
#include "ga/language/format_text.h"
#include "host/server/own_servers.h"
#include "platform/files.h"
#include "tests/support/archives.h"
#include "tests/support/program.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace fs = std::filesystem;
using ga::language::formatText;

namespace {

constexpr const char* kSettings = R"(<Client>
    <ClientVersion value="1"/><ResourceUpdate value="0"/><LastGameLandType value="0"/><InternalVersion value="1"/>
    <LoginPort value="%d"/><LoginKey value="%s"/>
</Client>)";

// Types a name on the login page, once the server has told all that the page shows, and touches a check box,
// so that no caret blinks in the name.
constexpr const char* kTrack = R"(until loginpage.xml
wait 3000
tap 960 460
wait 500
type 旅 🙂 a
tap 830 350
wait 500
shot client.png
quit
)";

std::string read(const fs::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator(stream), {}};
}

// Without these, nothing on the screen moves.
constexpr const char* kMoving[] = {"model/", "particles_effect/", "EngineConfig/sequence_anim.xml"};

// An app's package with the sample world, whose players log in at this port.
void writePackage(const std::string& path, uint16_t port, const std::string& loginKey, bool isStill)
{
    const fs::path sample = sourcePath("sample/");
    ArchiveEntries entries;
    for (const auto& file : fs::recursive_directory_iterator(sample)) {
        const std::string name = fs::relative(file, sample);
        const bool isMoving =
            std::ranges::any_of(kMoving, [&](const char* part) { return name.starts_with(part); });
        if (file.is_regular_file() && !(isStill && isMoving) && name != "EngineConfig/client.xml")
            entries.emplace_back("assets/" + name, read(file));
    }
    entries.emplace_back("assets/EngineConfig/client.xml", formatText(kSettings, port, loginKey));
    writeZip(path, entries);
}

struct App : testing::Test {
    // Plays app.zip with a program of the app's Java side, up to the picture phone.png.
    Outcome playOnPhone(const char* program) const
    {
        return run(folder_.path(),
                   formatText("java -Xcheck:jni -cp '%s' game.shell.%s %s %s app.zip phone phone.png",
                              APP_JAR, program, LIBRARY, SURFACE));
    }

    const TempFolder folder_;
};

TEST_F(App, PlaysOnAPhoneAsOnAComputer)
{
    EXPECT_NE(run(".", "nm -D " LIBRARY).output.find(" T IsAndroidIMEEnable"), std::string::npos);

    const host::GameServer server(kLoginKey);
    writePackage(folder_.path() + "app.zip", server.loginPort(), kLoginKey, true);
    auto phoneRun = std::async(std::launch::async, [&] { return playOnPhone("Play"); });
    folder_.write("track", kTrack);
    const Outcome client =
        run(folder_.path(), formatText("%s --offscreen --assets app.zip --data data --track track "
                                       "--server 127.0.0.1:%d",
                                       CLIENT, server.loginPort()));
    ASSERT_EQ(client.status, 0) << client.output;
    const Outcome phone = phoneRun.get();
    ASSERT_EQ(phone.status, 0) << phone.output;
    EXPECT_EQ(phone.output.find("WARNING"), std::string::npos) << phone.output;
    EXPECT_TRUE(folder_.read("phone.png") == folder_.read("client.png"));
}

TEST_F(App, GetsIntoTheTown)
{
    platform::files::setPackagedResources(sourcePath("sample/"));
    host::OwnServers servers(sourcePath("sample"));
    writePackage(folder_.path() + "app.zip", servers.game.loginPort(),
                 PublicDefineConfig::getInstance()->LoginKey, false);
    const Outcome phone = playOnPhone("IntoTown");
    ASSERT_EQ(phone.status, 0) << phone.output;
    ASSERT_TRUE(servers.realm.player());
    EXPECT_EQ(servers.realm.visit.scene, 1000);
}

}  // namespace
