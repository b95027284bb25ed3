/*
 * Starts the built client as a process of its own in a temporary folder and judges it by its exit
 * status, its printed output and the pictures it saves. Most tests write a track, a small script
 * with commands such as wait, shot and lose-surface, and pass it with --track. Three statuses are
 * told apart: 0 after a track played to its end, 2 for arguments or tracks refused at the start, 1
 * for a failure while running. Picture tests compare saved shots by their mean colour difference,
 * so small deviations pass.
 */
#include <csignal>

#include "platform/files.h"
#include "platform/gl/image.h"
#include "tests/support/program.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace {

// Runs the client off screen with these arguments and a data folder of its own.
Outcome runClient(const TempFolder& folder, const std::string& arguments)
{
    // CLIENT has to be a string literal, since it is joined to the text after it. The relative
    // name "data" keeps the client's files inside the test's folder, so a second call with the
    // same folder meets what the first one left there.
    return run(folder.path(), CLIENT " --offscreen --fast --data data " + arguments);
}

platform::gl::Image readImage(const std::string& path)
{
    // A missing file gives an empty image, which difference() rates as 255. A shot that was never
    // taken thus fails the comparison.
    const auto file = platform::files::read(path);
    return file ? *platform::gl::decodeImage(*file) : platform::gl::Image{};
}

// The mean difference of the colours in the upper half of two pictures.
double difference(const platform::gl::Image& a, const platform::gl::Image& b)
{
    // 255 lies far above the limits of 2 and 5 used below, so pictures of different size, or an
    // empty one, can never pass as similar.
    if (a.pixels.empty() || a.pixels.size() != b.pixels.size())
        return 255;
    const size_t count = a.pixels.size() / 2;
    double sum = 0;
    for (size_t i = 0; i < count; ++i)
        sum += std::abs(a.pixels[i] - b.pixels[i]);
    // A mean hides small local faults: among 100 values a single one that is off by 200 gives 2,
    // which only just misses a limit of "less than 2".
    return sum / static_cast<double>(count);
}

TEST(Client, ShowsTheTitleBeforeAndAfterTheSurfaceWasLost)
{
    const TempFolder folder;
    folder.write("track", "wait 500\nshot a.png\nlose-surface\nwait 500\nshot b.png\nquit\n");
    const Outcome outcome = runClient(folder, "--track track");
    // Without a clean run there may be no pictures, so the test stops here and shows the client's
    // output instead.
    ASSERT_EQ(outcome.status, 0) << outcome.output;

    // Both shots are held against the title's source picture rather than against each other, so a
    // title that is wrong in the same way twice is noticed too.
    for (const char* picture : {"a.png", "b.png"})
        EXPECT_LT(
            difference(readImage(folder.path() + picture), readImage(sourcePath("sample/ui/title.png"))), 2)
            << picture;
}

TEST(Client, GetsToTheLoginWhateverThePhoneDoes)
{
    const TempFolder folder;
    // The surface is lost once in the foreground and once in the background before the login
    // appears, and once more in the background between the two shots. The shots are compared with
    // each other, so b.png shows whether the login came back as it was.
    folder.write("track",
                 "wait 5000\nlose-surface\nbackground\nlose-surface\nforeground\nstall 3000\n"
                 "until loginpage.xml\nwait 500\nshot a.png\nbackground\nlose-surface\nforeground\n"
                 "wait 500\nshot b.png\nquit\n");
    const Outcome outcome = runClient(folder, "--track track");
    EXPECT_EQ(outcome.status, 0) << outcome.output;
    EXPECT_LT(difference(readImage(folder.path() + "a.png"), readImage(folder.path() + "b.png")), 5)
        << "more than the login's own motion";
}

TEST(Client, UpdatesItselfOnce)
{
    const TempFolder folder;
    folder.write("track", "until loginpage.xml\nquit\n");
    const Outcome first = runClient(folder, "--track track");
    EXPECT_EQ(first.status, 0) << first.output;
    EXPECT_THAT(first.output, testing::HasSubstr("DownFile"));
    EXPECT_NE(folder.read("data/morel/texture/lanterns/lantern.png.gazpk"), "");

    // The same folder is used again on purpose: the second run finds the data the first one
    // fetched and must not print "DownFile" again.
    const Outcome second = runClient(folder, "--track track");
    EXPECT_EQ(second.status, 0) << second.output;
    EXPECT_THAT(second.output, testing::Not(testing::HasSubstr("DownFile")));
}

TEST(Client, EndsByASignalEvenWhileAScriptHangs)
{
    const TempFolder folder;
    // cp -rs builds a tree of symbolic links to the sample. The link to CommonPage.lua is removed
    // before echo writes the new script, because writing through the link would overwrite the
    // sample's own file.
    ASSERT_EQ(run(folder.path(),
                  "cp -rs '" + sourcePath("sample") +
                      "' world && rm world/interface/CommonPage.lua "
                      "&& echo 'print(\"hanging\") while true do end' > world/interface/CommonPage.lua")
                  .status,
              0);
    // The client runs in the background while the loop looks for "hanging" in its log, up to 1000
    // times with 0.1 s between, so about 100 s at most. Only then is the signal sent, so that it
    // arrives while the script is looping. The final wait makes the client's status that of
    // stop.sh.
    folder.write("stop.sh", CLIENT
                 " --offscreen --fast --data data --assets world > log 2>&1 &\n"
                 "for i in $(seq 1000); do grep -q hanging log && break; sleep 0.1; done\n"
                 "kill -TERM $!; wait $!");
    // A shell reports death by a signal as 128 plus its number. The client is expected to end by
    // SIGALRM (128 + 14 = 142 on Linux), not directly by the SIGTERM it was sent, which would give
    // 143.
    constexpr int kEndedByAlarm = 128 + SIGALRM;
    EXPECT_EQ(run(folder.path(), "sh stop.sh").status, kEndedByAlarm) << folder.read("log");
}

TEST(Client, RefusesWhatItCannotRunWithOneSentence)
{
    const struct {
        const char* arguments;
        const char* track;
        const char* sentence;
    } cases[] = {
        {"--colour", "", "There is no option '--colour'; --help lists them."},
        {"--frames", "", "--frames needs N."},
        {"--frames 0", "", "--frames needs N, not '0'."},
        {"--size 0x10", "", "--size needs WxH, not '0x10'."},
        {"--size 100x", "", "--size needs WxH, not '100x'."},
        {"--server host:65536", "", "--server needs HOST:PORT, not 'host:65536'."},
        {"--server :80", "", "--server needs HOST:PORT, not ':80'."},
        {"--assets nowhere", "", "There are no resources in 'nowhere'."},
        {"--assets .", "", "There are no resources in '.'."},
        {"--data track/data", "", "The game can't write to 'track/data'; name another folder with --data."},
        {"--track nowhere", "", "The track 'nowhere' can't be read."},
        {"--track .", "", "The track '.' can't be read."},
        {"--track track", "# fine\n\nwait 5\r\njump 3\n", "Line 4: there is no command 'jump'."},
        {"--track track", "tap 10", "Line 1: expected 'tap X Y', not 'tap 10'."},
        {"--track track", "tap X Y", "Line 1: expected 'tap X Y', not 'tap X Y'."},
        {"--track track", "tap 1 2 3", "Line 1: expected 'tap X Y', not 'tap 1 2 3'."},
        {"--track track", "wait -1", "Line 1: expected 'wait MS', not 'wait -1'."},
        {"--track track", "wait nan", "Line 1: expected 'wait MS', not 'wait nan'."},
        {"--track track", "shot", "Line 1: expected 'shot FILE.png', not 'shot'."},
        {"--track track", "include nowhere", "The track 'nowhere' can't be read."},
        {"--track track", "include track", "Line 1 of 'track': tracks include each other without end."},
        {"--track track", "key 65 left",
         "Line 1: expected 'key back' or 'key CODE down|up', not 'key 65 left'."},
    };
    for (const auto& refused : cases) {
        const TempFolder folder;
        // Written for each case, even when empty: "--data track/data" is refused because "track"
        // is a file and can't hold a folder. In the case "include track" the file includes itself.
        folder.write("track", refused.track);
        const Outcome outcome = runClient(folder, refused.arguments);
        EXPECT_EQ(outcome.status, 2) << refused.arguments;
        // The comparison is exact, so a refusal must print this one line and nothing else.
        EXPECT_EQ(outcome.output, std::string("client: ") + refused.sentence + "\n");
    }
}

TEST(Client, PlaysForNobodyWhenItsDisplayCannotBeOpened)
{
    const TempFolder folder;
    // Removing WAYLAND_DISPLAY and naming an X display that isn't expected to exist leaves no
    // display to open. Unlike runClient(), this passes no --offscreen.
    const Outcome outcome =
        run(folder.path(), "env -u WAYLAND_DISPLAY DISPLAY=:4711 " CLIENT " --data data --frames 1");
    EXPECT_EQ(outcome.status, 1);
    EXPECT_THAT(outcome.output, testing::HasSubstr("the display can't be opened"));
}

TEST(Client, FailsWithTheLineOfTheTrackThatCannotBePlayed)
{
    // Each track is paired with the end of the output it must cause. The long wait after 'type
    // hello' is never to be reached, as the failing line ends the run.
    const std::pair<const char*, std::string> cases[] = {
        {"wait 100\ntype hello\nwait 1000000\n", "Line 2: no text is being edited."},
        {"until bag.xml 2", "Line 1: 'bag.xml' did not open within 2 seconds."},
        {"include dance", "Line 2 of 'dance': the server can't 'dance'."},
        {"press loginpage.xml 8002\npress loginpage.xml 8000",  // the list of zones is in its place
         "Line 2: 'loginpage.xml' did not open within 30 seconds."},
        {"press loginpage.xml 1",
         "Line 1: control 1 of 'loginpage.xml' could not be pressed within 30 seconds."},
    };
    for (const auto& [track, sentence] : cases) {
        const TempFolder folder;
        folder.write("tracks/track", track);
        folder.write("tracks/dance", "server cut\nserver dance");
        const Outcome outcome = runClient(folder, "--track tracks/track");
        EXPECT_EQ(outcome.status, 1);
        // Only the end is compared, because a client that got as far as running may have printed
        // other lines before.
        EXPECT_THAT(outcome.output, testing::EndsWith("client: " + sentence + "\n"));
    }
}

}  // namespace
