// Voice in fights, with a shell that has a microphone.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "Classes/net/records/voice.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/fightscenechatpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/voice/voice_records.h"
#include "ga/tool/voice.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "tests/support/played_track.h"

namespace {

using testing::ElementsAre;

// A shell that pretends to have a microphone. It registers itself for as long as it lives, so a
// test keeps it as a local variable and the former shell is back when the test ends.
struct Phone : platform::Shell {
    Phone() { platform::setShell(this); }
    ~Phone() override { platform::setShell(&before); }

    std::string call(int command, const std::string&) override { return command == 26 ? "1" : ""; }
    std::string externalStoragePath() override { return folder; }
    void startRecording() override
    {
        listens = ga::tool::BeginEncodeSound((folder + "/audiorecordtest.spx").c_str());
    }
    // The encoder is closed first. Then its file is overwritten with fileSize bytes, so that a
    // test decides how large the recording is, whatever was encoded.
    void stopRecording() override
    {
        listens = false;
        ga::tool::EndEncodeSound();
        std::ofstream(folder + "/audiorecordtest.spx") << std::string(fileSize, 'v');
    }
    // Keeps only the file name without folder and extension, which the tests compare with the uuid
    // of a message.
    void playVoice(const std::string& path) override { played.push_back(std::filesystem::path(path).stem()); }

    // Initialised before the constructor's body runs, so it still refers to the former shell when
    // setShell replaces it.
    platform::Shell& before = platform::shell();
    std::string folder;
    // The largest recording that is sent: the cases below show that one byte more is refused.
    size_t fileSize = 59773;
    bool listens = false;
    std::vector<std::string> played;
};

class FightVoice : public PlayedTrack {
protected:
    // Plays the veteran track, enters scene 1135 and opens the chat page. The phone gets its
    // folder before the page opens, since recordings are written there.
    CFightSceneChatPage& open(Phone& phone)
    {
        EXPECT_TRUE(playFile("veteran.track"));
        phone.folder = folder_.path();
        play("server scene 1135\narrive");
        GetPage<CFightSceneChatPage>()->Open();
        play("wait 100");
        return *GetPage<CFightSceneChatPage>();
    }

    // Delivers a voice message as if the server had sent it. The record is always followed by the
    // three bytes "abc", so a claimed length other than 3 makes a message that contradicts itself.
    static void receive(const char* uuid, int seconds, uint32_t claimed = 3)
    {
        Cmd::tagVChatMessageSegment voice{};
        voice.chatType = 6;
        voice.occupation = 2;
        Cmd::setText(voice.sender, "沈归舟");
        Cmd::setText(voice.uuid, uuid);
        voice.seconds = seconds;
        voice.length = claimed;
        GameManager::GetInstance()->msgParse(RecordWriter(voice).addBytes("abc").bytes());
    }
};

TEST_F(FightVoice, SendsOnlyWhatWasSpokenToTheEndAndNeverListensOn)
{
    Phone phone;
    CFightSceneChatPage& page = open(phone);
    // Each case is one way to end a press. The finger has been down for 100 ms already, so "wait
    // 1200" makes 1300 ms, which is sent as timelen 1, and "wait 500" makes 600 ms, which is too
    // short. Sliding off the button or a cancelled touch drops the recording, but the tap of
    // another finger doesn't.
    const struct {
        const char* end;
        size_t fileSize;
        bool isSent;
    } cases[] = {
        {"wait 1200\nup", 59773, true},   {"wait 1200\nup", 59774, false},
        {"wait 500\nup", 10, false},      {"wait 1200\nmove 568 300\nup", 10, false},
        {"wait 1200\ncancel", 10, false}, {"finger 1\ntap 200 600\nfinger 0\nwait 1200\nup", 59773, true},
    };
    for (const auto& [end, fileSize, isSent] : cases) {
        SCOPED_TRACE(end);
        phone.fileSize = fileSize;
        log_.clear();
        play("down 568 48\nwait 100");
        EXPECT_TRUE(phone.listens);
        EXPECT_EQ(platform::sound().effectsVolume(), 0);
        // The move to the same point comes first in each case: a finger that moves without leaving
        // the button goes on recording.
        play("move 568 48\n" + std::string(end) + "\nwait 200");
        EXPECT_FALSE(phone.listens);
        EXPECT_GT(platform::sound().effectsVolume(), 0);
        EXPECT_EQ(log_.find("byParam:123") != log_.npos, isSent);
        EXPECT_EQ(log_.find("chattype:6 ,num:59773 ,timelen:1 ") != log_.npos, isSent);
    }
    play("down 568 48\nwait 100");
    // The page is hidden while the finger is still down, which has to stop the microphone without
    // an "up".
    page.ShowWindow(false);
    EXPECT_FALSE(phone.listens);
    // A voice that arrives while the page is hidden leaves no record.
    receive("unheard", 5);
    EXPECT_EQ(GetVoiceRecordPathByUuid("unheard"), "");
    play("up");
}

TEST_F(FightVoice, PlaysOneAfterTheOtherAndForAMinuteAtMost)
{
    Phone phone;
    open(phone);
    // Two of these four may be played. "cut" claims 4 bytes but brings 3, and "../beside" is no
    // plain file name and would lead out of the folder. "second" claims 2^30 seconds, which in
    // milliseconds doesn't fit into 32 bits.
    receive("first", 0);
    receive("cut", 5, 4);
    receive("../beside", 5);
    receive("second", 1 << 30);
    play("down 568 48\nwait 1300\nshot build/tracks/hud_panels/voice.png\ncancel\nwait 400");
    EXPECT_THAT(phone.played, ElementsAre("first"));
    EXPECT_EQ(platform::sound().musicVolume(), 0);
    // The second voice starts only after the first has ended, and the record of the first is gone
    // by then.
    play("wait 600");
    EXPECT_THAT(phone.played, ElementsAre("first", "second"));
    EXPECT_EQ(GetVoiceRecordPathByUuid("first"), "");
    // Just over a minute is enough for the second voice to end, whatever length it claimed, and
    // the music is heard again.
    play("wait 61000");
    EXPECT_EQ(GetVoiceRecordPathByUuid("second"), "");
    EXPECT_GT(platform::sound().musicVolume(), 0);
}

}  // namespace
