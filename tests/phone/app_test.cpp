// The library as a phone loads it, in an app without a phone.
#include <gtest/gtest.h>

#include <filesystem>
#include <future>

#include "ga/language/format_text.h"
#include "host/server/game_server.h"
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
void writePackage(const std::string& path, uint16_t port)
{
    const fs::path sample = sourcePath("sample/");
    ArchiveEntries entries;
    for (const auto& file : fs::recursive_directory_iterator(sample)) {
        const std::string name = fs::relative(file, sample);
        const bool isMoving =
            std::ranges::any_of(kMoving, [&](const char* part) { return name.starts_with(part); });
        if (file.is_regular_file() && !isMoving && name != "EngineConfig/client.xml")
            entries.emplace_back("assets/" + name, read(file));
    }
    entries.emplace_back("assets/EngineConfig/client.xml", formatText(kSettings, port, kLoginKey));
    writeZip(path, entries);
}

TEST(App, PlaysOnAPhoneAsOnAComputer)
{
    const std::string library = sourcePath("build/release/libgame.so");
    const std::string surface = sourcePath("build/release/tests/libapp_surface.so");
    ASSERT_TRUE(fs::exists(library) && fs::exists(surface)) << "./test builds them";

    EXPECT_NE(run(".", "nm -D " + library).output.find(" T IsAndroidIMEEnable"), std::string::npos);

    const TempFolder folder;
    const host::GameServer server(kLoginKey);
    writePackage(folder.path() + "app.zip", server.loginPort());
    auto phoneRun = std::async(std::launch::async, [&] {
        return run(folder.path(),
                   formatText("java -Xcheck:jni -cp %s game.shell.Play %s %s app.zip phone phone.png",
                              APP_JAR, library, surface));
    });
    folder.write("track", kTrack);
    const Outcome client =
        run(folder.path(), formatText("%s --offscreen --assets app.zip --data data --track track "
                                      "--server 127.0.0.1:%d",
                                      CLIENT, server.loginPort()));
    ASSERT_EQ(client.status, 0) << client.output;
    const Outcome phone = phoneRun.get();
    ASSERT_EQ(phone.status, 0) << phone.output;
    EXPECT_EQ(phone.output.find("WARNING"), std::string::npos) << phone.output;
    EXPECT_TRUE(folder.read("phone.png") == folder.read("client.png"));
}

}  // namespace
