// The game's natives and its calls to Java, within a JVM that checks both.
#include <thread>

#include "Classes/net/records/chat.h"
#include "Classes/net/records/voice.h"
#include "Classes/session/voice/voice.h"
#include "Classes/session/voice/voice_records.h"
#include "ga/tool/voice.h"
#include "platform/channel_sdk.h"
#include "platform/files.h"
#include "platform/jni/names.h"
#include "platform/secret_store.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "platform/tasks.h"
#include "platform/text_input.h"
#include "tests/phone/jvm.h"
#include "tests/support/archives.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"
#include "tests/support/test_world.h"

using namespace platform;

namespace {

using Events = std::vector<std::string>;

const jni::StaticMethod<void(bool)> setBroken{jni::helperClass, "setBroken"};
const jni::StaticMethod<void(std::string)> setStorage{jni::helperClass, "setStorage"};
// Gives what the Java side has written down since the last call, and forgets it.
const jni::StaticMethod<std::string()> takeNotes{jni::helperClass, "takeNotes"};
const jni::StaticMethod<int()> countReferences{jni::helperClass, "countReferences"};
const jni::StaticMethod<void()> startChannel{jni::proxyClass, "start"};

// One JVM serves all tests here, so the constructor drops the notes of the test before. The
// destructor mends Java again, even if a test stopped early, and drops waiting tasks, which could
// still point to a listener that is gone.
struct JavaTest : testing::Test {
    static void SetUpTestSuite() { startJvm(); }
    JavaTest() { takeNotes(); }
    ~JavaTest() override
    {
        setBroken(false);
        clearPostedTasks();
    }
};

TEST_F(JavaTest, KnowsThePhone)
{
    const DeviceInfo info = shell().deviceInfo();
    EXPECT_EQ(info.localMacAddress + info.model + info.osVersion + info.imei + info.macAddress,
              "local macmodelosimeimac");
    EXPECT_EQ(info.channelCode + info.providerName + info.cpuInfo + info.totalMemory + info.screenSize,
              "channel codeprovidercpumemory");
    EXPECT_EQ(shell().networkType(), 1);
    EXPECT_EQ(shell().externalStoragePath(), "storage");

    keyboard().show(true);
    EXPECT_TRUE(keyboard().isOpen());
    keyboard().show(false);
    EXPECT_FALSE(keyboard().isOpen());

    EXPECT_EQ(secretStore().get("passward"), "");
    EXPECT_TRUE(secretStore().put("passward", "open"));
    EXPECT_EQ(secretStore().get("passward"), "open");
}

TEST_F(JavaTest, TakesTextsThatJavaCannotHold)
{
    // Java's own form of UTF-8 writes the face as two surrogates, so the text has to be converted,
    // not handed over as it is.
    EXPECT_EQ(shell().call(5, "旅人 🙂"), "5 旅人 🙂");
    // The two bytes begin a character of four. One replacement character takes the place of both,
    // and the rest of the text is kept.
    EXPECT_EQ(shell().call(5, "\xF0\x9F cut"), "5 \xEF\xBF\xBD cut");
    // A zero byte must not end the text: the answer has 5 bytes, the digit, the space and the
    // three that were sent.
    EXPECT_EQ(shell().call(5, std::string("a\0b", 3)), std::string("5 a\0b", 5));
}

TEST_F(JavaTest, PlaysSoundsByThePathsOfTheirFiles)
{
    const TempFolder folder;
    files::setWritablePath(folder.path());
    files::setPackagedResources(sourcePath("sample/"));
    // The downloads come first, then the package.
    files::setSearchPaths({folder.path() + "morel", files::packagedRoot()});
    folder.write("morel/a.mp3", "a");
    // Java can't play a packed file, so its content is unpacked to sounds/1 and that path is given
    // instead.
    folder.write("morel/b.wav.gazpk", packed("b"));
    sound().playMusic("a.mp3", true);
    // Music that isn't found stops what is playing, while a missing effect gives 0 and leaves no
    // note.
    sound().playMusic("missing.mp3", true);
    EXPECT_EQ(sound().playEffect("data/skill.csv"), 5);
    EXPECT_EQ(sound().playEffect("b.wav"), 5);
    EXPECT_EQ(sound().playEffect("missing.wav"), 0);
    EXPECT_EQ(folder.read("sounds/1"), "b");
    // The volume is cut to the range that ends at 1, as the last note shows.
    sound().setEffectsVolume(1.1f);
    EXPECT_EQ(takeNotes(), "music " + folder.path() +
                               "morel/a.mp3 true\nstop music\n"
                               "effect assets/data/skill.csv false\neffect " +
                               folder.path() + "sounds/1 false\neffects volume 1.0\n");
}

TEST_F(JavaTest, CarriesAVoiceFromTheMicrophoneToItsListener)
{
    TestWorld world;
    world.enter();
    const TempFolder folder;
    // The recorder and the player leave their files in the phone's storage, which here is a folder
    // of the test and has to exist before the start.
    setStorage(folder.path() + "storage");
    std::filesystem::create_directory(folder.path() + "storage");
    VoiceRecorder recorder;
    ASSERT_TRUE(recorder.Start());
    EXPECT_FALSE(ga::tool::IsEncodeFinish());
    // One and a half seconds are recorded, and the record says 1: only whole seconds count.
    world.pass(1500);
    recorder.Finish();
    ASSERT_TRUE(recorder.SendWhenReady(Cmd::kChatWorld));

    const RecordReader sent(world.sent().back());
    const auto voice = sent.as<Cmd::tagVChatMessageSegment>();
    EXPECT_EQ(voice.seconds, 1);
    // The voice follows the fixed part, and all the bytes that the length promises must be there.
    const auto data = sent.bytes(sizeof voice, voice.length);
    ASSERT_EQ(data.size(), voice.length);
    std::string path;
    // Plays the listener's part: the bytes are saved under an id, and the player is then given
    // that id alone, not the path.
    ASSERT_TRUE(SaveVoiceRecord("voice-1", reinterpret_cast<const char*>(data.data()),
                                static_cast<int>(data.size()), path));
    VoicePlayer player;
    ASSERT_TRUE(player.Play("voice-1", voice.seconds));
    // Other notes may come before; the last one shows that Java was given the frames to play.
    EXPECT_THAT(takeNotes(), testing::EndsWith("50 frames, heard\n"));
}

// Writes down what the SDK answers.
struct Listener : UBUserActionListener, UBPayListener, UBExitListener, UBExtFuncListener {
    // The bars keep the fields apart, so an empty one still shows: a login without a sign ends in
    // a bar.
    void onLoginSuccess(const UBUser& user) override
    {
        events.push_back(user.payChannel + "|" + user.channelUserId + "|" + user.channelUserName + "|" +
                         user.token + "|" + user.time + "|" + user.sign);
    }
    // The SDK may give no reason at all, and then the pointer is null.
    void onLoginFailed(const char* reason) override { events.push_back(reason ? reason : "no reason"); }
    void onLogout() override { events.push_back("logout"); }
    void onPaySuccess(const UBPayResult& result) override { events.push_back("paid " + result.payOrderId); }
    void onPayPending(const UBPayResult& result) override
    {
        events.push_back("pending " + result.channelUserName);
    }
    void onPayFail(const char* reason) override { events.push_back(std::string("unpaid") + reason); }
    void onExit(uint8_t flag) override { events.push_back("exit " + std::to_string(flag)); }
    void onExtFunc(int event, const Intent* intent) override
    {
        // Nothing was put under "none", so it must add nothing to the line.
        events.push_back(std::to_string(event) + " " + intent->getText("text") + " " +
                         std::to_string(intent->getLong("long")) + intent->getText("none"));
    }

    // What came with the next frame.
    Events next()
    {
        // Java's answers may only arrive as posted tasks, run with a frame. An event that is here
        // already would have been called from within the request. The exchange empties the list,
        // so each call gives just its own events.
        EXPECT_EQ(events, Events()) << "too early";
        runPostedTasks();
        return std::exchange(events, {});
    }

    Events events;
};

TEST_F(JavaTest, LogsInAndPaysThroughTheChannel)
{
    UBVexilProxy& sdk = channelSdk();
    Listener listener;
    sdk.setUserActionListener(&listener);
    // Before the channel has started, calls pass without effect: there is no code, no intent and
    // no note on the Java side.
    sdk.login();
    EXPECT_EQ(sdk.getOperatorCode(), -1);
    EXPECT_EQ(sdk.newIntent(), nullptr);
    EXPECT_EQ(takeNotes(), "") << "the channel isn't ready";

    startChannel();
    sdk.setUserActionListener(&listener);
    sdk.login();
    EXPECT_EQ(listener.next(), Events{"channel|42|旅人 🙂|token|12:30|"});
    // One login is answered once, so the next frame brings nothing.
    EXPECT_EQ(listener.next(), Events());
    sdk.logout();
    // The Java side answers a logout with two failed logins as well, one without a reason and one
    // with a character outside the basic plane.
    EXPECT_EQ(listener.next(), Events({"no reason", "no 🙂", "logout"}));
    EXPECT_EQ(sdk.getPayChannel() + std::to_string(sdk.getOperatorCode()), "channel7");
    // Java's instance is fetched once and kept, however many calls have gone through it.
    EXPECT_EQ(takeNotes(), "getInstance\nsetUserActionListener\n");

    sdk.pay({"id", "name", 3, 650, "{}"}, &listener);
    EXPECT_EQ(listener.next(), Events({"pending traveller", "paid order", "unpaid"}));
    const auto intent = sdk.newIntent();
    intent->putText("text", "🙂");
    intent->putInt("int", -1);
    // 2 to the 40th is 1099511627776, which would be lost in 32 bits.
    intent->putLong("long", int64_t{1} << 40);
    intent->putBool("bool", true);
    sdk.extFunc(&listener, 1002, *intent);
    EXPECT_EQ(listener.next(), Events{"1002 🙂 1099511627776"});
    // The field left out of the order reaches Java as null, not as an empty text.
    EXPECT_EQ(takeNotes(),
              "id name 3 650 {} null\n1002 {bool=true, int=-1, long=1099511627776, text=🙂}\n");
    sdk.exit(&listener);
    // The flag is unsigned: 255 must not turn into -1 on its way from Java.
    EXPECT_EQ(listener.next(), Events{"exit 255"});
    // Without a listener, a login must neither call the old one nor fail.
    sdk.setUserActionListener(nullptr);
    sdk.login();
    EXPECT_EQ(listener.next(), Events());
}

TEST_F(JavaTest, TakesExceptionsForEmptyAnswers)
{
    // The channel is fetched while Java still works, so what fails afterwards are the calls
    // themselves.
    startChannel();
    channelSdk().getPayChannel();
    setBroken(true);
    EXPECT_EQ(shell().call(5, "text"), "");
    EXPECT_EQ(shell().deviceInfo().model, "");
    EXPECT_EQ(shell().networkType(), 0);
    EXPECT_EQ(sound().playEffect("data/skill.csv"), 0);
    EXPECT_FALSE(secretStore().put("key", "text"));
    EXPECT_FALSE(keyboard().isOpen());
    EXPECT_EQ(channelSdk().getPayChannel(), "");
    EXPECT_EQ(channelSdk().getOperatorCode(), 0);
    // There is no answer to look at; the call just has to come back. An exception left pending
    // would spoil the JNI calls that follow, which the network type checks once Java is mended.
    shell().playVoice("missing.spx");
    setBroken(false);
    EXPECT_EQ(shell().networkType(), 1);

    // A method that the class doesn't have also gives an empty answer instead of ending the
    // program.
    const jni::StaticMethod<std::string()> missing{jni::helperClass, "missing"};
    EXPECT_EQ(missing(), "");
}

// Java's memory would hold a tenth of the texts.
TEST_F(JavaTest, LeavesNothingBehindAfterManyCalls)
{
    testing::internal::CaptureStdout();
    startChannel();
    // Whatever the first call creates and keeps must exist before the references are counted, or
    // it would look like a leak.
    channelSdk().getPayChannel();
    const int before = countReferences();
    std::atomic<int> answers = 0;
    const auto callOften = [&] {
        const std::string text(4000, 'a');
        for (int i = 0; i < 12'500; ++i) {
            answers += shell().call(0, text) == "0 " + text;
            const auto intent = channelSdk().newIntent();
            intent->putText("key", text);
            answers += intent->getText("key") == text;
        }
    };
    // A native thread never returns to Java, which would free its local references, so the calls
    // must free them on their own. This is tried on a thread that ends and then on the test's own.
    std::thread(callOften).join();
    callOften();
    const int after = countReferences();
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "") << "what the JVM complains of";
    // Two runs of 12,500 rounds with two comparisons each make 50,000.
    EXPECT_EQ(answers, 50'000);
    EXPECT_EQ(after, before);
    // A count of 0 before and after would be equal too, and would show nothing.
    EXPECT_GT(after, 0);
}

}  // namespace
