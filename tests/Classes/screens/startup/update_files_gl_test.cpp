// The client brings its files up to date from real servers, good and bad ones.
#include <filesystem>

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/screens/startup/update_files.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/return_roads.h"
#include "ga/http/http.h"
#include "ga/resource/md5.h"
#include "host/server/game_server.h"
#include "host/server/http_server.h"
#include "platform/shell.h"
#include "tests/support/archives.h"
#include "tests/support/full_disk.h"
#include "tests/support/played_game.h"
#include "tests/support/source_path.h"

using namespace versionupdate;
using host::HttpAnswer;
using testing::ElementsAre;

namespace {

// The client adds a query such as ?version=1.2 to the addresses it asks for, yet the answers are
// set under the bare path, without the query.
constexpr const char* kList = "files/filelist.xml.gazpk";
constexpr const char* kArchive = "files/slaybeastupdate.patch";
// Taps the button of the halted page, which starts the update again. Tests first change what the
// servers answer, then play this.
constexpr const char* kRetry = "tap 568 40\nwait 100";

// Stands in for the device, so that a test can choose the kind of network. With 0 the update runs
// without a question, with 1 it stops at E_CONFIRM first.
class Phone : public platform::Shell {
public:
    int networkType() override { return network; }
    int network = 0;
};

// The digest is that of the unpacked content, even where the path ends in .gazpk and the server
// sends the packed form. The size is the same for all files, so it seldom matches what is really
// sent.
std::string fileElement(const std::string& path, const std::string& content)
{
    return "<File path='" + path + "' code='" + ga::resource::Md5(content) + "' filesize='1048576'/>";
}

// Builds one piece of an archive: the length in four bytes, then the bytes themselves. An archive
// is a row of such pieces, a name followed by its content.
std::string field(const std::string& content)
{
    std::string field;
    // The lowest byte comes first, and the cast drops everything above it. The three letters of
    // "new" give 3, 0, 0, 0 and then the text.
    for (int shift = 0; shift < 32; shift += 8)
        field += static_cast<char>(content.size() >> shift);
    return field + content;
}

// Runs the client against a login server and a web server of its own. The login answer names the
// web server and version 1.2, so each test only has to say what lies on the web server and then
// follow the states of the page.
class UpdateTest : public PlayedGame {
protected:
    UpdateTest()
    {
        platform::setShell(&phone_);
        updateFrom(web_);
    }
    // The shell is a member of this test, so it must be taken out of the platform before it is
    // destroyed.
    ~UpdateTest() override { platform::setShell(nullptr); }

    // Makes the login server send the client to the given web server. The address is copied into
    // the handler, which goes on answering after this call and even after that web server is gone.
    // The port is set here only once, so tests that restart the client set it again.
    void updateFrom(const host::HttpServer& web)
    {
        login_.setAnswer(host::Request::Login, 1,
                         [url = web.url("files/")](host::GameLink& link, const RecordReader& request) {
                             // The reply is the client's own record sent back with two texts
                             // filled in, so all other fields keep what the client wrote.
                             auto answer = request.as<Cmd::tagLoginMsgLoginCheck>();
                             Cmd::setText(answer.updateUrl, url);
                             Cmd::setText(answer.resourceVersion, "1.2");
                             link.send(answer);
                         });
        PublicDefineConfig::getInstance()->LoginPort = login_.loginPort();
    }
    void answer(const std::string& path, const std::string& content)
    {
        web_.setAnswer(path, HttpAnswer::status(200, content));
    }
    void offerList(const std::string& elements) { answer(kList, packed("<Files>" + elements + "</Files>")); }

    // What has been asked for since the last call.
    std::vector<std::string> newRequests()
    {
        // Both iterators must come from this one copy. The exchange yields the old count as the
        // start and stores the new one: with 3 known and 4 in all, only the fourth is returned.
        const auto all = web_.requests();
        return {all.begin() + std::exchange(known_, all.size()), all.end()};
    }
    // Whether the line that tells what happens is pure red.
    bool isAlarmed()
    {
        // The pixels are read back from the screen, so a frame has to be drawn first.
        runner_.drawnFrame();
        const auto image = platform::gl::readPixels(284, 110, 568, 50);
        // Each pixel takes four bytes. One that matches exactly is enough, and blended edges of
        // letters don't count.
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            if (image.pixels[i] == 255 && image.pixels[i + 1] == 0 && image.pixels[i + 2] == 0)
                return true;
        return false;
    }

    Phone phone_;
    host::GameServer login_{kLoginKey};
    host::HttpServer web_{folder_.path() + "web"};
    // How many requests newRequests() has already handed out.
    ptrdiff_t known_ = 0;
};

// The first round ends with one file whole and one cut. The retry must complete the set, and a
// later start must ask for nothing but the list.
TEST_F(UpdateTest, FetchesWhatChangedAndNothingTwice)
{
    // The second path climbs out of the download folder. It must neither be asked for nor appear
    // beside "morel".
    offerList(fileElement("data/a.csv.gazpk", "first") + fileElement("../evil", "evil") +
              fileElement("data/b.csv", "second"));
    answer("files/data/a.csv.gazpk", packed("first"));
    web_.setAnswer("files/data/b.csv", HttpAnswer::cutHalfWay("second"));
    ASSERT_TRUE(reaches(E_HALTED));
    EXPECT_THAT(newRequests(), ElementsAre("files/filelist.xml.gazpk?version=1.2", "files/data/a.csv.gazpk",
                                           "files/data/b.csv"));

    answer("files/data/b.csv", "second");
    play(kRetry);
    ASSERT_TRUE(reaches(E_LOADING));
    EXPECT_EQ(newRequests().size(), 3);
    EXPECT_EQ(folder_.read("morel/data/a.csv.gazpk"), packed("first"));
    EXPECT_EQ(folder_.read("morel/data/b.csv"), "second");
    EXPECT_FALSE(std::filesystem::exists(folder_.path() + "evil"));
    // The digest is looked up by the name without .gazpk and belongs to the unpacked text.
    EXPECT_EQ(GetMd5CodeByFileName("data/a.csv"), ga::resource::Md5("first"));
    EXPECT_TRUE(reaches(E_LOGIN));

    restart();
    PublicDefineConfig::getInstance()->LoginPort = login_.loginPort();
    ASSERT_TRUE(reaches(E_LOADING));
    // Both files are in place with the digests the list gives, so neither is fetched again.
    EXPECT_THAT(newRequests(), ElementsAre("files/filelist.xml.gazpk?version=1.2"));
    EXPECT_EQ(GetMd5CodeByFileName("data/a.csv"), ga::resource::Md5("first"));
}

TEST_F(UpdateTest, LetsThePlayerTryAgainWhateverBreaks)
{
    const std::string file = packed("content");
    const std::string list = packed("<Files>" + fileElement("a.gazpk", "content") + "</Files>");
    // Where the list itself is broken the file's answer stays empty, because the update halts
    // before it gets that far. The lying list has its first four bytes overwritten, and the
    // damaged file only its last one, so its length is still right.
    const struct {
        const char* name;
        HttpAnswer list;
        HttpAnswer file;
    } cases[] = {
        {"no list", HttpAnswer::status(404, list), {}},
        {"list cut", HttpAnswer::cutHalfWay(list), {}},
        {"list silent", HttpAnswer::stalled(list), {}},
        {"list isn't HTTP", HttpAnswer::nonsense("hello"), {}},
        {"list isn't packed", HttpAnswer::status(200, "<html>Log in to this network</html>"), {}},
        {"list lies about its size", HttpAnswer::status(200, "\xFF\xFF\xFF\xFF" + list.substr(4)), {}},
        {"list isn't XML", HttpAnswer::status(200, packed("hello")), {}},
        {"no file", HttpAnswer::status(200, list), HttpAnswer::status(500, file)},
        {"file cut", HttpAnswer::status(200, list), HttpAnswer::cutHalfWay(file)},
        {"file damaged", HttpAnswer::status(200, list),
         HttpAnswer::status(200, file.substr(0, file.size() - 1) + "x")},
    };
    // The silent list only fails when reading times out, so a short limit keeps the test quick.
    ga::http::GaHttpClient::getInstance().setReadTimeout(1);
    // No answer has been set yet, so the first start halts too. Every case then begins from the
    // same state.
    ASSERT_TRUE(reaches(E_HALTED));
    for (const auto& broken : cases) {
        SCOPED_TRACE(broken.name);
        web_.setAnswer(kList, broken.list);
        web_.setAnswer("files/a.gazpk", broken.file);
        // Leaves E_HALTED at once and begins with the list, without another login. Otherwise the
        // next line would be satisfied by the halt of the case before.
        CVersionUpdatePage::GetInstance()->SetState(E_FILELIST);
        ASSERT_TRUE(reaches(E_HALTED));
        runner_.frame(nullptr);
        EXPECT_TRUE(isAlarmed());
        EXPECT_FALSE(std::filesystem::exists(folder_.path() + "morel/a.gazpk"));
    }
    answer(kList, list);
    answer("files/a.gazpk", file);
    {
        // The servers are good by now, so only the disk can cause this halt. The disk is full just
        // for this block, and the retry after it succeeds.
        const FullDisk disk(10);
        play(kRetry);
        EXPECT_TRUE(reaches(E_HALTED));
    }
    play(kRetry);
    EXPECT_TRUE(reaches(E_LOADING));
    EXPECT_EQ(folder_.read("morel/a.gazpk"), file);
}

// A script whose unpacked text differs from its digest must not be kept, whether it has just been
// downloaded or was already there.
TEST_F(UpdateTest, TakesNoScriptThatMissesItsDigest)
{
    const std::string files = fileElement("a.lua.gazpk", "new = 1");
    offerList(files);
    answer("files/a.lua.gazpk", packed("old = 1"));
    ASSERT_TRUE(reaches(E_HALTED));
    EXPECT_FALSE(std::filesystem::exists(folder_.path() + "morel/a.lua.gazpk"));

    // As an archive can leave it.
    folder_.write("morel/filelist.xml", "<Files>" + files + "</Files>");
    // The client's own list already gives the digest of "new = 1", the same as the server's, while
    // the file holds "old = 1". Comparing the two lists would find no difference; only the file
    // itself shows that it has to be fetched.
    folder_.write("morel/a.lua.gazpk", packed("old = 1"));
    std::filesystem::remove(folder_.path() + "morel/unfinished.list");
    answer("files/a.lua.gazpk", packed("new = 1"));
    play(kRetry);
    ASSERT_TRUE(reaches(E_LOADING));
    EXPECT_EQ(folder_.read("morel/a.lua.gazpk"), packed("new = 1"));
}

// A second version gets half way and is then replaced by the first one again. What it changed must
// be restored, and what it added must go.
TEST_F(UpdateTest, KeepsNothingOfAnUnfinishedVersionThatWasWithdrawn)
{
    const std::string first = fileElement("a", "first") + fileElement("b", "same");
    folder_.write("morel/filelist.xml", "<Files>" + first + "</Files>");
    // No answer is set for "missing", so the update halts after "a" and "added" have been offered.
    offerList(fileElement("a", "second") + fileElement("added", "second") + fileElement("missing", ""));
    answer("files/a", "second");
    answer("files/added", "second");
    ASSERT_TRUE(reaches(E_HALTED));
    EXPECT_EQ(folder_.read("morel/a"), "second");
    folder_.write("morel/slaybeastupdate.patch", "left by a kill");

    offerList(first);
    answer("files/a", "first");
    // The first start asks for the list and for "a", the second for the list alone. "b" isn't
    // fetched, as its digest is the same in all lists that name it.
    for (const size_t requests : {2, 1}) {
        newRequests();
        restart();
        PublicDefineConfig::getInstance()->LoginPort = login_.loginPort();
        ASSERT_TRUE(reaches(E_LOADING));
        EXPECT_EQ(newRequests().size(), requests);
    }
    EXPECT_EQ(folder_.read("morel/a"), "first");
    for (const char* name : {"added", "slaybeastupdate.patch"})
        EXPECT_FALSE(std::filesystem::exists(folder_.path() + "morel/" + name)) << name;
}

// The client is restarted with a request still open, and then the server goes away. Nothing is
// checked at the end: the test passes if the frames that follow run through.
TEST_F(UpdateTest, MayEndWhileAnAnswerIsOnItsWay)
{
    // The first list makes the client ask for the server's list, the second for the archive, so
    // both kinds of download are broken off.
    for (const char* ownList : {"<Files/>", "<Files updatepacker='1'/>"}) {
        folder_.write("morel/filelist.xml", ownList);
        auto web = std::make_unique<host::HttpServer>(folder_.path());
        web->setAnswer(kList, HttpAnswer::stalled("list"));
        web->setAnswer(kArchive, HttpAnswer::stalled("archive"));
        updateFrom(*web);
        // Without this wait the restart could come before anything had been asked for.
        ASSERT_TRUE(playUntil([&] { return !web->requests().empty(); }));
        restart();
        web.reset();  // breaks off what is still being fetched
        int frames = 0;
        // Gives a late end of the old download a hundred frames in which to show up.
        playUntil([&] { return ++frames == 100; });
    }
}

TEST_F(UpdateTest, AsksBeforeItDownloadsOverAMobileNetwork)
{
    phone_.network = 1;
    offerList(fileElement("a", "content"));
    answer("files/a", "content");
    ASSERT_TRUE(reaches(E_CONFIRM));
    play("wait 3000\ntap 568 300\nwait 100");
    // Only the list has been fetched. Neither waiting nor a tap beside the button counts as
    // consent.
    EXPECT_EQ(newRequests().size(), 1);
    // A logout must not sweep the question away, or the download could go on unasked.
    ReturnLogin();  // the channel has logged the player out
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_CONFIRM);
    play("tap 568 40");
    EXPECT_TRUE(reaches(E_LOADING));
    EXPECT_EQ(folder_.read("morel/a"), "content");
}

// The mark updatepacker in the client's own list makes it take the archive. A cut or damaged one
// halts the update like any other file.
TEST_F(UpdateTest, TakesAnArchiveOnceWhenItsOwnListSaysSo)
{
    const std::string files = fileElement("data/a.csv", "new");
    folder_.write("morel/filelist.xml", "<Files updatepacker='1'/>");
    offerList(files);
    web_.setAnswer(kArchive, HttpAnswer::cutHalfWay("cut"));
    ASSERT_TRUE(reaches(E_HALTED));
    // The transfer is whole this time, but the content isn't: the first four letters of "damaged",
    // read as a length, promise far more than the three that follow.
    answer(kArchive, field("data\\a.csv") + "damaged");
    play(kRetry);
    ASSERT_TRUE(reaches(E_HALTED));

    // The name has a backslash, yet the file must end up in the folder data.
    answer(kArchive, field("data\\a.csv") + field("new"));
    answer("files/data/a.csv", "new");
    play(kRetry);
    ASSERT_TRUE(reaches(E_LOADING));
    EXPECT_EQ(folder_.read("morel/data/a.csv"), "new");
    EXPECT_FALSE(std::filesystem::exists(folder_.path() + "morel/slaybeastupdate.patch"));

    // This archive brought no list of its own, which would end the matter.
    folder_.write("morel/filelist.xml", "<Files updatepacker='1'>" + files + "</Files>");
    newRequests();
    // Checks again in the same run. The mark is still in the client's own list, but the archive
    // has been taken, so only the server's list is asked for.
    CVersionUpdatePage::GetInstance()->SetState(E_VERSIONCHECK);
    ASSERT_TRUE(reaches(E_LOADING));
    EXPECT_THAT(newRequests(), ElementsAre("files/filelist.xml.gazpk?version=1.2"));

    // Nor does it matter whether the client compares files at all.
    restart();
    PublicDefineConfig::getInstance()->LoginPort = login_.loginPort();
    // With the comparison switched off the list isn't requested, but after a restart the archive
    // is.
    PublicDefineConfig::getInstance()->ResourceUpdate = 0;
    ASSERT_TRUE(reaches(E_LOADING));
    EXPECT_THAT(newRequests(), ElementsAre("files/slaybeastupdate.patch?version=1.2"));
}

}  // namespace
