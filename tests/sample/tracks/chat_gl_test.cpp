/*
 * Plays the chat room from both sides: scripted presses, taps and waits drive the pages, hand-made
 * records bring in what others send, and the checks read the room's history, the records sent and
 * the player's state. The numbers of sent records run on through a test, so an expected number
 * builds on the steps before it. Screen points fit the lines that stand in the room at that
 * moment. For voices, a shell set up by the test takes the place of the device and notes what it
 * is asked to play.
 */
#include "Classes/net/records/chat.h"
#include "Classes/net/records/voice.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatpage.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/chat/redpacketnotifypage.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/tool/voice.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "tests/support/long_runs.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

namespace {

using testing::ElementsAre, testing::HasSubstr;

class ChatTrack : public PlayedTrack {
protected:
    static CChatRoomPage& room() { return *GetPage<CChatRoomPage>(); }
    // The channel must already hold a line, because the last one is dereferenced unchecked.
    static const tagMSGInfo& newest(uint32_t channel)
    {
        return *room().GetHistory().Get(channel).lines.back();
    }
    static size_t count(uint32_t channel) { return room().GetHistory().Get(channel).lines.size(); }

    // Gives how many lines the server has got.
    size_t say(const std::string& text)
    {
        // The typed text joins whatever the input still holds. The result counts the chat records
        // sent so far, not just this one, so a line that is held back shows as an unchanged
        // number.
        play("press chatroompage.xml 2000\ntype " + text + "\npress chatroompage.xml 4003\nwait 300");
        return sent<Cmd::tagMsgChat>().size();
    }

    // This hides the global hear inside the fixture, which is why records built by hand are passed
    // to ::hear.
    static void hear(const std::string& sender, const std::string& text, uint32_t type = Cmd::kChatWorld)
    {
        Cmd::tagMsgChat line{};
        line.chattype = type;
        // A sender that fills the field or is longer is cut to it and gets no ending zero.
        std::copy_n(sender.data(), std::min(sender.size(), sizeof line.sender), line.sender);
        // The announced length is far beyond the bytes added below, so the text has to end where
        // the record ends.
        line.num = 1'000'000;
        ::hear(RecordWriter(line).addBytes(text));
    }
};

TEST_F(ChatTrack, AWhisperIsAnsweredAndALongLineReachesEverybody)
{
    ASSERT_TRUE(playFile("chat.track"));
    EXPECT_EQ(GetPage<CChatPage>()->GetUnread(), 0);
    EXPECT_EQ(newest(Cmd::kChatPrivate).sender, "燕小七");
    EXPECT_EQ(count(Cmd::kChatPrivate), 3u) << "he has answered";

    const tagMSGInfo& line = newest(Cmd::kChatWorld);
    EXPECT_GT(line.rows, 1);
    EXPECT_THAT(line.GetText(), HasSubstr("等我，**勿扰"));
    EXPECT_THAT(line.GetText(), HasSubstr("[/A4]"));
    const auto lines = sent<Cmd::tagMsgChat>();
    ASSERT_EQ(lines.size(), 2u) << "the last one came too soon";
    EXPECT_EQ(Cmd::text(lines[0].receiver), "燕小七");
    EXPECT_EQ(lines[1].chattype, Cmd::kChatWorld);

    room().Open();
    room().TurnTo(Cmd::kChatPrivate);
    // With no receiver chosen nothing goes out, and the number stays at 2, but the words remain in
    // the input.
    EXPECT_EQ(say("在吗，"), 2u) << "he has chosen nobody";
    room().InsertPrivateChatName("燕小七");
    EXPECT_EQ(say("小七"), 3u);
    // The words held back before still stand in front of the new ones: five characters of three
    // bytes in UTF-8, and one more, make 16.
    EXPECT_EQ(sent<Cmd::tagMsgChat>().back().num, std::string("在吗，小七").size() + 1);
}

TEST_F(ChatTrack, OnlyTheGamesMakersRunScriptsFromIt)
{
    // Players have no such page.
    folder_.write("morel/worldlanguagefiles/commonfiles/interface/1136x640/gmpage.xml", "");
    play("include " + sourcePath("sample/tracks/veteran.track"));
    room().Open();
    // Run as a script, this would set spell to 1. It goes out as one ordinary chat record instead,
    // and the variable stays at 0.
    EXPECT_EQ(say("w5K:GetMainPlayer():SaveVarInt('spell', 1)"), 1u);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("spell"), 0);
    faults_.clear();  // of the page without a layout
}

TEST_F(ChatTrack, ARedPacketIsGrabbedOnce)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    const unsigned money = player.GetMoney();
    auto& banner = *GetPage<CRedPacketNotifyPage>();
    banner.AddInfo({.id = 7, .sender = "柳如烟", .amount = 500});
    banner.AddInfo({.id = 8, .sender = "白芷", .amount = 20});
    play("wait 200\nshot build/tracks/chat/packet.png");
    EXPECT_EQ(count(Cmd::kChatSystem), 1u) << "the second one waits";
    play("press redpacketnotifypage.xml 2\nwait 200");
    // He gets 88, not the 500 given to AddInfo, so the announced amount isn't what is paid out.
    EXPECT_EQ(player.GetMoney(), money + 88);
    EXPECT_TRUE(room().GetHistory().GetRedPackets().at(7).isGrabbed);
    ASSERT_TRUE(banner.GetCurInfo());
    EXPECT_EQ(banner.GetCurInfo()->id, 8);
    room().Open();
    room().TurnTo(Cmd::kChatSystem);
    // Nobody presses for the second packet, so the banner has to vanish by itself within this
    // wait.
    play("wait 200\nshot build/tracks/chat/packets.png\nwait 21000");
    EXPECT_FALSE(banner.IsVisible());
}

TEST_F(ChatTrack, OffersInLinesAreTakenUpWithATap)
{
    ASSERT_TRUE(playFile("veteran.track"));
    room().decodesysteaminfo("柳如烟", 5, 1301);
    room().CreateBaInvitationMsg(11, "陆青崖", 12);
    hear("", "燕小七邀大家#FFD27A同去渡口#D8CAB4，看河灯。", Cmd::kChatNotice);
    room().Open();
    room().TurnTo(Cmd::kChatAll);
    // The taps hit fixed points, so they depend on these three lines being added in this order;
    // another line would shift them.
    play("wait 200\nshot build/tracks/chat/offers.png\ntap 470 487\nwait 200");
    const auto battles = sent<Cmd::tagBaWangInvitation>();
    ASSERT_FALSE(battles.empty());
    const Cmd::tagBaWangInvitation battle = battles.back();
    EXPECT_EQ(battle.kind, battle.kAnswer);
    EXPECT_EQ(battle.first, 11u);
    EXPECT_EQ(battle.second, 12u);

    // The tap on the coloured words sends a shout with result 1 and no text, and leaves the words
    // in the input. The press then sends them as a second line: four characters of three bytes,
    // and one more, make 13.
    play("tap 318 443\nwait 200\npress chatroompage.xml 4003\nwait 300");
    const auto lines = sent<Cmd::tagMsgChat>();
    ASSERT_EQ(lines.size(), 2u) << "the call, and the word itself";
    EXPECT_EQ(lines[0].chattype, Cmd::kChatShout);
    EXPECT_EQ(lines[0].result, 1);
    EXPECT_EQ(lines[0].num, 0u);
    EXPECT_EQ(lines[1].num, std::string("同去渡口").size() + 1);

    room().TurnTo(Cmd::kChatTeam);
    play("wait 100\ntap 680 531\ngone chatroompage.xml");
    EXPECT_THAT(log_, HasSubstr("byParam:50 ,num:29"));
}

TEST_F(ChatTrack, WhatOthersSendIsOnlyText)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    const std::string unended(4000, 'w');
    // Format signs, markup and script prefixes must appear just as written, while control
    // characters and broken UTF-8 are dropped. E7 81, for example, are the first two of the three
    // bytes of 灯, so nothing is shown for them. Of the 4000 letters 1024 remain.
    const struct {
        std::string text;
        std::string shown;
    } cases[] = {
        {"%s%n%d", "%s%n%d"},
        {"#FF0000红#BR#", "#FF0000红#BR#"},
        {"<FONT color=#ff0000>x</FONT>", "<FONT color=#ff0000>x</FONT>"},
        {"灯\xE7\x81", "灯"},
        {"\xFF\xFE灯\x80市", "灯市"},
        {"一\n二\r\n\x7F三", "一二三"},
        {"w5K:crash()", "w5K:crash()"},
        {unended, unended.substr(0, 1024)},
        {"", ""},
    };
    room().Open();
    for (const auto& [text, shown] : cases) {
        SCOPED_TRACE(text.substr(0, 40));
        hear(text.substr(0, 32), text);
        EXPECT_EQ(newest(Cmd::kChatWorld).GetText(), shown);
        // The name keeps its raw bytes even where the shown text is cleaned, since an answer has
        // to reach exactly that sender.
        EXPECT_EQ(newest(Cmd::kChatWorld).prefix.player, text.substr(0, 32)) << "he is answered, nobody else";
        play("wait 40");
    }
    play("shot build/tracks/chat/hostile.png");

    // A blocked sender, two types without a place in the room and a refusal must add nothing. An
    // unchanged count proves this only while the channel is below its limit of 300 lines.
    const size_t before = count(Cmd::kChatAll);
    player.SaveBlockedPlayer("扰人者");
    hear("扰人者", "买吗");
    hear("燕小七", "别的", 6);
    hear("燕小七", "别的", 4'000'000'000);
    Cmd::tagMsgChat refused{};
    refused.result = -2;
    ::hear(RecordWriter(refused));
    EXPECT_EQ(count(Cmd::kChatAll), before);

    // Even numbers whisper and odd ones speak to the world, so each channel hears 50 different
    // names. The short waits let the game run between the lines.
    const auto chatter = [&](int lines) {
        for (int i = 0; i < lines; ++i) {
            hear("燕小七" + std::to_string(i % 100), unended.substr(0, 300),
                 i % 2 ? Cmd::kChatWorld : Cmd::kChatPrivate);
            if (i % 100 == 0)
                play("wait 30");
        }
        // Swapping gives the log's memory back, which clear() need not do; otherwise the log would
        // count as growth of the heap.
        std::string().swap(log_);
        return heapInUse();
    };
    // The first round fills the history up to its limits, so the second shows only what is never
    // released. Less than 100,000 bytes for 10,000 lines is under 10 bytes a line, though each
    // brings 300 letters.
    const size_t filled = chatter(10'000);
    const size_t later = chatter(10'000);
    EXPECT_EQ(count(Cmd::kChatAll), 300u);
    EXPECT_EQ(count(Cmd::kChatWorld), 50u);
    EXPECT_LT(later, filled + 100'000);
}

// A phone with a microphone.
struct Phone : platform::Shell {
    Phone() { platform::setShell(this); }
    ~Phone() override { platform::setShell(&before); }

    std::string call(int command, const std::string&) override
    {
        return command == 26 && mayRecord ? "1" : "";
    }
    std::string externalStoragePath() override { return folder; }
    void startRecording() override
    {
        listens = true;
        ga::tool::BeginEncodeSound((folder + "/audiorecordtest.spx").c_str());
    }
    void stopRecording() override
    {
        listens = false;
        // With encodes off the encoder is left open, as if it were still at work after the
        // recording has stopped.
        if (encodes)
            ga::tool::EndEncodeSound();
    }
    void playVoice(const std::string& path) override { played.push_back(path); }

    // Member initialisers run before the constructor's body, so this still refers to the earlier
    // shell, which the destructor puts back.
    platform::Shell& before = platform::shell();
    std::string folder;
    bool mayRecord = true;
    bool encodes = true;
    bool listens = false;
    std::vector<std::string> played;
};

TEST_F(ChatTrack, AVoiceIsSpokenHeardAndNeverAnotherOne)
{
    Phone phone;
    ASSERT_TRUE(playFile("veteran.track"));
    phone.folder = folder_.path();
    // Holds the button, feeds the encoder by hand and lets the given ending decide what becomes of
    // the voice. It returns the number of voice segments sent so far, so an unchanged number means
    // that this one was dropped.
    const auto speak = [&](const std::string& end) {
        play("wait 10000\ndown 1074 54\nwait 2500");
        EXPECT_TRUE(phone.listens);
        const std::vector<int16_t> samples(16'000, 900);
        ga::tool::EncodeSound(samples.data(), static_cast<int>(samples.size()));
        play("move 1074 54\n" + end + "\nwait 300");
        EXPECT_FALSE(phone.listens);
        return sent<Cmd::tagVChatMessageSegment>().size();
    };
    room().Open();
    ASSERT_EQ(speak("shot build/tracks/chat/speaking.png\nup"), 1u);
    ASSERT_TRUE(newest(Cmd::kChatWorld).IsVoice());

    play("shot build/tracks/chat/voice.png\ntap 430 518\nwait 300");
    ASSERT_EQ(phone.played.size(), 1u);
    EXPECT_EQ(GetVoiceRecordPathByUuid("voice-1"), phone.played[0]);
    EXPECT_EQ(platform::sound().effectsVolume(), 0);
    for (const char* id : {"first", "second"})
        room().GetVoice().PlayVoiceData(id, 1);
    for (const char* id : {"first", "second", "unasked"}) {
        Cmd::tagGetVoice answer{};
        Cmd::setText(answer.uuid, id);
        answer.length = 5;
        ::hear(RecordWriter(answer).addBytes("voice"));
    }
    // The tapped voice and the two that were asked for make three; the answer for "unasked" isn't
    // played.
    EXPECT_EQ(phone.played.size(), 3u);
    room().Close();
    play("wait 3000");
    EXPECT_GT(platform::sound().effectsVolume(), 0) << "it ends though the room is closed";

    room().Open();
    EXPECT_EQ(speak("move 1074 110\nup"), 1u) << "slid away";
    EXPECT_EQ(speak("cancel"), 1u);
    // The finger is still down here: the recording stops and is sent by itself, and the "up"
    // further below only lifts the finger.
    EXPECT_EQ(speak("wait 22000"), 2u) << "nobody speaks longer than 20 seconds";
    EXPECT_EQ(sent<Cmd::tagVChatMessageSegment>().back().seconds, 20);
    play("up");
    phone.encodes = false;
    EXPECT_EQ(speak("up\nwait 1500"), 2u) << "the encoder hasn't finished";
    play("wait 500");
    EXPECT_EQ(sent<Cmd::tagVChatMessageSegment>().size(), 3u) << "it never will";
    phone.encodes = true;
    // Ends by hand the encoding that stopRecording left open, before the next recording begins a
    // new one.
    ga::tool::EndEncodeSound();
    room().TurnTo(Cmd::kChatPrivate);
    EXPECT_EQ(speak("up"), 3u) << "to nobody";
    // Closing the room, and later going to the background, must stop the microphone while the
    // finger is still down.
    play("wait 10000\ndown 1074 54\nwait 500");
    room().Close();
    EXPECT_FALSE(phone.listens);
    play("up");
    room().Open();
    play("wait 10000\ndown 1074 54\nwait 500");
    EXPECT_TRUE(phone.listens);
    play("background");
    EXPECT_FALSE(phone.listens);
    play("foreground\nup");

    room().Open();
    phone.mayRecord = false;
    play("wait 100\ndown 1074 54\nwait 200");
    EXPECT_FALSE(phone.listens);
    play("up");
}

}  // namespace
