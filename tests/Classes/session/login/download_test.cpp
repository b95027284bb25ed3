/*
 * Runs the downloader against a local HTTP server and a temporary folder, and checks what changes
 * on disk. A test sets the server's answers and the old files, requests addresses, waits with
 * await and then compares the folder. A state of 1 means success and -1 failure, while 0 stands
 * both for a pending download and for an unknown address. The downloader is one shared instance,
 * so the fixture destroys it after each test. The archive test builds its input from
 * length-prefixed fields.
 */
#include "Classes/session/login/download.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "Classes/session/login/login_info.h"
#include "Classes/session/login/unfinished_update.h"
#include "host/server/http_server.h"
#include "platform/files.h"
#include "platform/tasks.h"
#include "tests/support/archives.h"
#include "tests/support/full_disk.h"
#include "tests/support/temp_folder.h"

using namespace std::literals;
using host::HttpAnswer;
using testing::ElementsAre;

namespace {

constexpr int kRoom = 300;  // less than a buffer, so that only the end of a file finds the disk full

HttpAnswer redirectTo(const std::string& url)
{
    return {"HTTP/1.1 302 Found\r\nLocation: " + url + "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"};
}

struct DownloadTest : testing::Test {
    DownloadTest()
    {
        platform::files::setWritablePath(folder.path() + "data");
        versionupdate::SetUpdateURL(server.url("update/"));
    }
    // The downloader goes first, while the server and the folder still exist, because members are
    // destroyed only after this body. Tasks it left behind are dropped so that no later test runs
    // them.
    ~DownloadTest() override
    {
        CDownLoadFile::destroyInstance();
        platform::clearPostedTasks();
    }

    static CDownLoadFile& downloader() { return *CDownLoadFile::getInstance(); }

    // Polls until the state leaves 0, then runs the posted tasks on the test's own thread, so they
    // are done when this returns. After 90 seconds it gives up and returns the state as it is,
    // still 0, which matches neither 1 nor -1 in the callers.
    int8_t await(const std::string& url) const
    {
        const auto end = std::chrono::steady_clock::now() + 90s;
        while (downloader().GetDownLoadState(url) == 0 && std::chrono::steady_clock::now() < end)
            std::this_thread::sleep_for(1ms);
        platform::runPostedTasks();
        return downloader().GetDownLoadState(url);
    }

    // Every file below the writable path.
    std::vector<std::string> files() const
    {
        std::vector<std::string> names;
        const std::string root = folder.path() + "data/";
        // The walk begins one level above the writable path, while names are cut by the length of
        // that path, giving for example "morel/b.png".
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.path()))
            if (entry.is_regular_file())
                names.push_back(entry.path().native().substr(root.size()));
        // Directory order is unspecified, but the callers compare an exact sequence.
        std::ranges::sort(names);
        return names;
    }

    TempFolder folder;
    // Has to stay below folder: members are built in order of declaration, and this one needs the
    // folder's path.
    host::HttpServer server{folder.path()};
};

TEST_F(DownloadTest, ReplacesFilesOnlyByWholeOnes)
{
    const FullDisk disk(kRoom);
    // 900 bytes against room for 300, so the transfer is whole but writing it fails.
    const std::string large(3 * kRoom, 'x');
    for (const char* name : {"ui/a.xml", "b.png", "c.xml.gazpk", "gone", "cut", "large", "moved", "local"})
        folder.write("data/morel/"s + name, "old");
    // The list of files at the end lacks this one: replacing ui/a.xml by a plain file also removes
    // its packed twin.
    folder.write("data/morel/ui/a.xml.gazpk", "old, packed");
    server.setAnswer("update/ui/a.xml", HttpAnswer::status(200, "new layout"));
    server.setAnswer("elsewhere/b.png?v=1", HttpAnswer::status(200, "wrong"));
    server.setAnswer("elsewhere/b.png", HttpAnswer::status(200, "new picture"));
    // Status 200 is not enough for a packed name. This body is not packed data, so the old file
    // must stay.
    server.setAnswer("update/c.xml.gazpk", HttpAnswer::status(200, "an error page"));
    server.setAnswer("update/cut", HttpAnswer::cutHalfWay(std::string(kRoom, 'y')));
    server.setAnswer("update/large", HttpAnswer::status(200, large));
    server.setAnswer("update/moved", HttpAnswer::status(302, "look elsewhere"));
    // The target exists and also holds "old", so the content can't tell whether the redirect was
    // followed; the state -1 does.
    server.setAnswer("update/local", redirectTo("file://" + folder.path() + "data/morel/gone"));
    server.setAnswer("update/d.png", redirectTo("/elsewhere/d.png"));
    server.setAnswer("elsewhere/d.png", HttpAnswer::status(200, "from elsewhere"));
    server.setAnswer("update/../../evil", HttpAnswer::status(200, "evil"));

    // The first seven must fail and leave the disk as it was, and the last three must succeed. An
    // address below the update address keeps its folders, as ui/a.xml does, while elsewhere/b.png
    // is stored under its last name alone.
    const struct {
        std::string path;
        int state;
        const char* file;
        std::string content;
    } cases[] = {
        {"update/gone", -1, "gone", "old"},
        {"update/c.xml.gazpk", -1, "c.xml.gazpk", "old"},
        {"update/cut", -1, "cut", "old"},
        {"update/large", -1, "large", "old"},
        {"update/moved", -1, "moved", "old"},
        {"update/local", -1, "local", "old"},
        {"update/../../evil", -1, "../evil", ""},
        {"update/ui/a.xml", 1, "ui/a.xml", "new layout"},
        {"elsewhere/b.png", 1, "b.png", "new picture"},
        {"update/d.png", 1, "d.png", "from elsewhere"},
    };
    // A package comes first; without its folder or without an answer it mustn't keep the others waiting.
    downloader().RequestDownLoadApk(server.url("package"));
    for (const auto& download : cases)
        downloader().RequestDownLoadFile(server.url(download.path));
    EXPECT_EQ(await(server.url("package")), -1);
    for (const auto& [path, state, file, content] : cases) {
        EXPECT_EQ(await(server.url(path)), state) << path;
        EXPECT_EQ(folder.read("data/morel/"s + file), content) << path;
    }
    // "new layout" has 10 bytes, and both counters still answer after the download has ended.
    EXPECT_EQ(downloader().GetDownLoadByte(server.url("update/ui/a.xml")), 10);
    EXPECT_EQ(downloader().GetTotalDownLoadByte(server.url("update/ui/a.xml")), 10);
    EXPECT_EQ(downloader().GetPatchDownloadPrecent(), 1);
    EXPECT_EQ(downloader().GetDownLoadState("never asked for"), 0);
    EXPECT_THAT(files(),
                ElementsAre("morel/b.png", "morel/c.xml.gazpk", "morel/cut", "morel/d.png", "morel/gone",
                            "morel/large", "morel/local", "morel/moved", "morel/ui/a.xml"));

    // Another try starts from nothing.
    server.setAnswer("update/gone", HttpAnswer::status(200, "found"));
    // The request has to set the earlier -1 back to 0, or await would return at once with the old
    // failure.
    downloader().RequestDownLoadFile(server.url("update/gone"));
    EXPECT_EQ(await(server.url("update/gone")), 1);
    EXPECT_EQ(folder.read("data/morel/gone"), "found");
}

// Writes the length as four bytes, lowest first, and then the content: "new" becomes 3, 0, 0, 0,
// 'n', 'e', 'w'.
std::string field(std::string_view content)
{
    std::string field;
    for (int shift = 0; shift < 32; shift += 8)
        field += static_cast<char>(content.size() >> shift);
    return field.append(content);
}

// An archive is just such entries one after another, with no header or count, so an empty one is
// valid too.
std::string entry(std::string_view name, std::string_view content)
{
    return field(name) + field(content);
}

TEST_F(DownloadTest, KeepsPathsOnlyForTheUpdateAddress)
{
    // The update address stands in the middle of this one. Only an address that begins with it
    // keeps its folders, so the file lands in morel/goods.csv and not in morel/data/goods.csv.
    const std::string foreign = server.url("elsewhere/") + server.url("update/data/goods.csv");
    server.setAnswer("elsewhere/" + server.url("update/data/goods.csv"), HttpAnswer::status(200, "cheap"));
    downloader().RequestDownLoadFile(foreign);
    EXPECT_EQ(await(foreign), 1);
    EXPECT_EQ(downloader().GetDownFilePercent(foreign), 1);
    EXPECT_THAT(files(), ElementsAre("morel/goods.csv"));
}

TEST_F(DownloadTest, LetsNoOtherHostReplaceTheGamesFiles)
{
    namespace files = platform::files;
    folder.write("data/app/config.xml.gazpk", packed("own"));
    folder.write("data/app/logo.png", "own");
    folder.write("data/morel/filelist.xml.gazpk",
                 packed(R"(<list><file path="news.txt.gazpk"/><file path="ui\a.xml"/></list>)"));
    files::setPackagedResources(folder.path() + "data/app");
    files::setSearchPaths({files::downloadFolder(), files::packagedRoot()});

    // The body is properly packed, so a refusal of a .gazpk name can't be blamed on its content.
    const auto fetch = [&](const std::string& path) {
        server.setAnswer(path, HttpAnswer::status(200, packed("foreign")));
        downloader().RequestDownLoadFile(server.url(path));
        return await(server.url(path));
    };
    // The namespace alias above hides the member function of the same name, hence this->.
    const auto before = this->files();
    // Refused are scripts, the file list, the record of unfinished updates, and names that the
    // packaged resources or the file list already use. Packing makes no difference: config.xml is
    // refused because of config.xml.gazpk. So is "ui", the folder of a listed file.
    for (const char* name : {"new.lua", "new.lua.gazpk", "filelist.xml", "filelist.xml.gazpk", "config.xml",
                             "logo.png", "logo.png.gazpk", "news.txt", "ui", "unfinished.list"})
        EXPECT_EQ(fetch("elsewhere/"s + name), -1) << name;
    EXPECT_EQ(this->files(), before);
    // The list knows this name only as ui\a.xml, so a plain a.xml beside it takes nobody's place.
    EXPECT_EQ(fetch("elsewhere/a.xml"), 1);
    EXPECT_EQ(fetch("update/logo.png"), 1);
    files::setPackagedResources("");
}

TEST_F(DownloadTest, UnpacksAnArchiveAndTellsHowItWent)
{
    using enum PatchStep;
    // The list comes first in the archive but must take effect last. In the case cut in a length,
    // ui/a.xml is already new while the old list still stands.
    const std::string list = entry("filelist.xml.gazpk", packed("new list"));
    // The backslash counts as a folder separator: this entry ends up as ui/a.xml.
    const std::string file = entry("ui\\a.xml", "new");
    const struct {
        const char* name;
        HttpAnswer answer;
        std::vector<PatchStep> steps;
        std::string fileList;
        const char* file;
    } cases[] = {
        {"whole",
         HttpAnswer::status(200, list + entry("ui/", "") + file),
         {Unpacking, Done},
         packed("new list"),
         "new"},
        {"empty", HttpAnswer::status(200, ""), {Unpacking, Done}, "old list", "old"},
        {"missing", HttpAnswer::status(404, list + file), {Failed}, "old list", "old"},
        {"cut on its way", HttpAnswer::cutHalfWay(list + file), {Failed}, "old list", "old"},
        {"cut in a length",
         HttpAnswer::status(200, list + file + "\1"),
         {Unpacking, Failed},
         "old list",
         "new"},
        {"cut in a file",
         HttpAnswer::status(200, (list + file).substr(0, list.size() + file.size() - 1)),
         {Unpacking, Failed},
         "old list",
         "old"},
        {"a packed file is cut",
         HttpAnswer::status(200, list + entry("ui/a.xml.gazpk", packed("new").substr(0, 12))),
         {Unpacking, Failed},
         "old list",
         "old"},
        {"leads out",
         HttpAnswer::status(200, list + entry("ui/../../evil", "evil") + file),
         {Unpacking, Failed},
         "old list",
         "old"},
        {"too long a file",
         HttpAnswer::status(200, list + field("b") + "\xFF\xFF\xFF\xFF" + file),
         {Unpacking, Failed},
         "old list",
         "old"},
        {"a file can't be written",
         HttpAnswer::status(200, list + entry("taken/b.xml", "new") + file),
         {Unpacking, Failed},
         "old list",
         "old"},
    };
    // Unpacking stops at the first bad entry. Where that entry comes before ui/a.xml, the file
    // stays old; where only the byte after it is bad, the file is new already.
    for (const auto& [name, answer, steps, fileList, content] : cases) {
        SCOPED_TRACE(name);
        // Every case starts from the same old files, since an earlier one may have replaced them.
        folder.write("data/morel/filelist.xml.gazpk", "old list");
        folder.write("data/morel/ui/a.xml", "old");
        folder.write("data/morel/taken", "no folder can be made here");
        server.setAnswer("archive", answer);

        std::vector<PatchStep> told;
        downloader().RequestDownLoadPatch(server.url("archive"),
                                          [&](PatchStep step) { told.push_back(step); });
        EXPECT_EQ(await(server.url("archive")), steps.back() == Done ? 1 : -1);
        EXPECT_EQ(told, steps);
        EXPECT_EQ(folder.read("data/morel/filelist.xml.gazpk"), fileList);
        EXPECT_EQ(folder.read("data/morel/ui/a.xml"), content);
        const versionupdate::UnfinishedUpdate unfinished(platform::files::downloadFolder());
        // The record names a file that was replaced although its archive failed. The s suffix
        // matters: content is a plain pointer, and without it two addresses would be compared.
        EXPECT_EQ(unfinished.read().contains("ui/a.xml"), steps.back() == Failed && content == "new"s);
        // Empties the record, so that the list below shows no trace of it and the next case starts
        // without one.
        unfinished.keepOnly({});
        EXPECT_THAT(files(), ElementsAre("morel/filelist.xml.gazpk", "morel/taken", "morel/ui/a.xml"));
    }
    EXPECT_EQ(downloader().GetUnCompressPrecent(), 1);
}

TEST_F(DownloadTest, StopsAtAnyMoment)
{
    folder.write("data/morel/a", "old");
    server.setAnswer("update/a", HttpAnswer::stalled("never whole"));
    std::vector<PatchStep> told;
    downloader().RequestDownLoadFile(server.url("update/a"));
    // Waits for the first bytes, so that the stop hits a transfer under way and not one that
    // hasn't begun.
    while (downloader().GetDownLoadByte(server.url("update/a")) == 0)
        std::this_thread::sleep_for(1ms);
    downloader().RequestDownLoadPatch(server.url("archive"), [&](PatchStep step) { told.push_back(step); });

    const auto start = std::chrono::steady_clock::now();
    // Must return soon although the server never finishes, must leave no partial file and must not
    // report the waiting patch. The fixture calls it once more afterwards, so it also has to cope
    // without an instance.
    CDownLoadFile::destroyInstance();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
    platform::runPostedTasks();
    EXPECT_THAT(told, testing::IsEmpty());
    EXPECT_THAT(files(), ElementsAre("morel/a"));
    EXPECT_EQ(folder.read("data/morel/a"), "old");
}

}  // namespace
