/*
 * Turns what arrives into lines of the history, and what the player types into requests. The
 * methods that receive messages build a tagMSGInfo and hand it to addLine(), which lays it out,
 * stores it, refills the list and passes it on to CChatPage. In the other direction sendTyped()
 * and sendLine() check a line and send it without storing it. m_tab is the list that is seen and
 * m_channel is where lines go; TurnTo() sets both together with the controls that depend on them.
 * Typed and spoken lines to the world share one pause through m_lastWorldLine.
 */
#include "Classes/screens/social/chat/chatroompage.h"

#include <algorithm>

#include "Classes/data/word_filter.h"
#include "Classes/net/records/voice.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/social.h"
#include "Classes/screens/social/chat/biaoqingpage.h"
#include "Classes/screens/social/chat/chatpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/team_invites.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/rules/tasks/shout_words.h"
#include "Classes/world/send_request.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::EditBox;

namespace {

enum Id {
    BAND = 1001,
    GRIP = 1010,
    LIST = 1020,
    INPUT = 2000,
    CHANNEL = 4000,
    FIRST_OTHER = 4001,
    FACES = 4002,
    SEND = 4003,
    SECOND_OTHER = 4004,
    VOICE = 4005,
    CLOSE = 5000,
    VOICE_SIGN = 6000,
};

enum Text {
    kTooLong = 30459,
    kNoUnion = 30409,
    kTooYoung = 30660,
    kTooSoon = 30661,
    kNoTeam = 30960,
    kSystem = 30408,
    kInvitesToBattle = 40099,
    // Names without a number count on from the one above: kRedPacketAmount is 124031 and kJoinTeam
    // 33098.
    kRedPacketFrom = 124028,
    kRedPacketOf,
    kRedPacketEnd,
    kRedPacketAmount,
    kSeeksTeam = 33096,
    kForScene,
    kJoinTeam,
};

constexpr struct Tab {
    uint32_t channel;
    unsigned button;
    unsigned label;
    int text;
} kTabs[] = {
    {Cmd::kChatWorld, 3000, 3100, 30062}, {Cmd::kChatPrivate, 3001, 3101, 30063},
    {Cmd::kChatUnion, 3002, 3102, 30406}, {Cmd::kChatAll, 3003, 3103, 30844},
    {Cmd::kChatTeam, 3004, 3104, 30845},  {Cmd::kChatSystem, 3005, 3105, 30846},
};

// Those that he can choose beside the line that he types.
constexpr uint32_t kOwnChannels[] = {Cmd::kChatWorld, Cmd::kChatPrivate, Cmd::kChatUnion};

constexpr Dress kDress[] = {dress::Backdrop(), dress::TurnedBand(BAND, 14, 15)};

constexpr unsigned kChosenTab = 0xFFFFC000;
constexpr unsigned kOtherTab = 0xFFFFFEF0;

constexpr int kWorldChatLevel = 10;
constexpr uint32_t kWorldChatPause = 10'000;
constexpr size_t kLongestLine = 200;  // bytes of GBK
constexpr std::string_view kConsolePrefix = "w5K:";
constexpr int kLongestVoice = 60;  // seconds, whatever its sender says

constexpr uint32_t kNameInLink = 0xFF4C8CCE;
constexpr uint32_t kLink = 0xFFFF0000;
constexpr uint32_t kAmount = 0xFFFB2117;

const char* nameOf(uint32_t channel)
{
    // The channel must be one of kTabs, as the result of the search is read unchecked. Kinds that
    // only lines have, such as kChatShout, must not be passed.
    return GetStringByID(std::ranges::find(kTabs, channel, &Tab::channel)->text);
}

void sendChat(uint32_t channel, const std::string& receiver, int activity, const std::string& text)
{
    Cmd::tagMsgChat line{};
    line.chattype = channel;
    Cmd::setText(line.receiver, receiver);
    Cmd::setText(line.sender, Me().GetName());
    line.result = activity;
    // The closing zero is counted, so "hello" gives 6. No text at all gives 0, as for a shout,
    // which carries only its activity.
    line.num = text.empty() ? 0 : static_cast<uint32_t>(text.size() + 1);
    SendRequest(RecordWriter(line).addText(text, line.num).bytes(), " ,chattype:%d ,num:%d",
                static_cast<int>(channel), static_cast<int>(line.num));
}

// By a player.
bool isSpoken(uint32_t chatType)
{
    // The first comparison leans on the order of the constants: every type up to kChatPrivate
    // counts as spoken.
    return chatType <= Cmd::kChatPrivate || chatType == Cmd::kChatUnion || chatType == Cmd::kChatTeam;
}

bool isBlocked(const std::string& name)
{
    const CPlayer* player = GetMainPlayer();
    // Before there is a main player nobody counts as blocked.
    return player && player->IsPlayerBlocked(name);
}

}  // namespace

// What others ask of it

void ClearChatMessages()
{
    if (CChatRoomPage* room = GetPage<CChatRoomPage>())
        room->ClearMsg();
}

void CChatRoomPage::UpdateVoice()
{
    // An empty result equals no channel, so the time changes only when a message to the world has
    // gone out. It then holds back typed lines as well.
    if (m_voice.Update() == Cmd::kChatWorld)
        m_lastWorldLine = ga::time::GetCurTime();
}

// Opening and closing

void CChatRoomPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    SetTapReach(44);
    m_list.Place(LIST, Axis::Down, kSwingBySpeed);
    m_list.SetGrip(GRIP);
    m_voice.Place(VOICE, VOICE_SIGN, [this]() -> std::optional<ChatVoice::Listeners> {
        // Asked when the recording ends. hasListener() comes first, so without a receiver
        // IsCanSendMsg() puts up no notice.
        if (!hasListener() || !IsCanSendMsg())
            return std::nullopt;
        // Channel and receiver are copied, so turning to another tab while the recording is on its
        // way doesn't redirect it.
        return ChatVoice::Listeners{static_cast<uint8_t>(m_channel), getReceiver()};
    });
    OnClose(CLOSE, kCloseSound);
    for (const Tab& tab : kTabs)
        OnClick(tab.button, [this, channel = tab.channel] {
            // Turning to the same tab again would wipe what he has typed.
            if (channel == m_tab)
                return false;
            TurnTo(channel);
            return true;
        });
    OnTap(CHANNEL, [this] {
        // Both choices follow the state of the first, so they open and close together.
        Show({FIRST_OTHER, SECOND_OTHER}, !Get<ga::ui::Control>(FIRST_OTHER).IsVisible());
    });
    // The channel is looked up at the tap, as nameChannels() fills the vector anew at each turn.
    // TurnTo() must go on taking it by value, since that vector is cleared on the way.
    OnTap(FIRST_OTHER, [this] { TurnTo(m_otherChannels[0]); });
    OnTap(SECOND_OTHER, [this] { TurnTo(m_otherChannels[1]); });
    OnClick(SEND, [this] { sendTyped(); });
    OnClick(FACES, [] {
        if (!ClosePage<CBiaoqingPage>())
            OpenPage<CBiaoqingPage>();
    });
    // Comes after Place(), as it already fills the list.
    TurnTo(Cmd::kChatWorld);
}

void CChatRoomPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return;
    m_voice.Reset();
    // A caller who wants a receiver has to set it after Open(), as InsertPrivateChatName() does.
    m_receiver.clear();
    CallPage(&CChatPage::ForgetUnread);
    TurnTo(Cmd::kChatWorld);
    BeginPopup();
}

void CChatRoomPage::Close()
{
    ClosePage<CBiaoqingPage>();
    Page::Close();
}

void CChatRoomPage::DrawOver()
{
    for (const Tab& tab : kTabs)
        DrawText(tab.text, RectOf(tab.label), {.colour = tab.channel == m_tab ? kChosenTab : kOtherTab});
    RenderChatContent();
    m_voice.Draw();
}

void CChatRoomPage::TurnTo(uint32_t channel)
{
    const bool canType = channel != Cmd::kChatAll && channel != Cmd::kChatSystem;
    ClosePage<CBiaoqingPage>();
    m_tab = channel;
    // The list of all channels has no box to type into, but it may show the voice button; what is
    // spoken there goes to the world.
    m_channel = channel == Cmd::kChatAll ? static_cast<uint32_t>(Cmd::kChatWorld) : channel;
    Show({INPUT, SEND, FACES}, canType);
    // The team's tab has a box but offers no other channels.
    Show(CHANNEL, canType && channel != Cmd::kChatTeam);
    Show({FIRST_OTHER, SECOND_OTHER}, false);
    Get<EditBox>(INPUT).Clear();
    // This and showVoiceButton() read m_channel, so they must follow its change.
    nameChannels();
    showVoiceButton();
    refill(true);
}

void CChatRoomPage::nameChannels()
{
    m_otherChannels.clear();
    // From the world's channel the private one and the union's are left. A channel outside
    // kOwnChannels, such as the team's, removes none: three are left and the first two are named.
    // So the indices 0 and 1 below are always there.
    std::ranges::remove_copy(kOwnChannels, std::back_inserter(m_otherChannels), m_channel);
    SetText(CHANNEL, nameOf(m_channel));
    SetText(FIRST_OTHER, nameOf(m_otherChannels[0]));
    SetText(SECOND_OTHER, nameOf(m_otherChannels[1]));
}

// The player's script says where he may speak.
void CChatRoomPage::showVoiceButton()
{
    CPlayer* player = GetMainPlayer();
    const bool hasNone = m_tab == Cmd::kChatTeam || m_tab == Cmd::kChatSystem;
    // The script is given m_channel, so on the tab of all channels it is asked about the world's.
    // The check of the player has to stand before the call.
    Show(VOICE,
         player && !hasNone &&
             player->ExcuteScriptFunction("c_check_iscansendvoicemsg", static_cast<int>(m_channel)) > 0);
}

void CChatRoomPage::InsertPrivateChatName(const std::string& name)
{
    EditBox& input = Get<EditBox>(INPUT);
    // TurnTo() empties the box, so the text is saved first. It is carried over only from the
    // private channel without a receiver; what was meant for another channel or player is not
    // passed to this one.
    const std::string typedForNobody = hasListener() ? "" : input.GetEditTextUTF8();
    TurnTo(Cmd::kChatPrivate);
    input.InsertText(0, typedForNobody);
    m_receiver = name;
    ga::ui::Manager::GetInstance()->ActiveDialog(this);
    ActiveControl(INPUT);
}

void CChatRoomPage::InsertFaceAnim(unsigned face)
{
    // Face 5 becomes "[/A5]" in the line.
    Get<EditBox>(INPUT).InsertText(formatText("[/A%d]", face));
    ga::ui::Manager::GetInstance()->ActiveDialog(this);
    ActiveControl(INPUT);
}

// Typing

void CChatRoomPage::sendTyped()
{
    EditBox& input = Get<EditBox>(INPUT);
    const std::string text = input.GetEditTextUTF8();
    if (text.empty())
        return;
    // The prefix alone is no command and goes on as an ordinary line.
    if (HasGmConsole() && text.starts_with(kConsolePrefix) && text.size() > kConsolePrefix.size()) {
        Me().ExecuteString(text.c_str() + kConsolePrefix.size());
        input.Clear();
    } else if (hasListener() && IsCanSendMsg()) {
        // Emptied before sendLine() makes its own checks: a line refused there is gone from the
        // box, while one held back by the condition above stays.
        input.Clear();
        sendLine(text);
        // Moves the list to its end, so that it follows when the line comes back.
        refill(true);
    }
}

// A private line stays in its box until he has chosen somebody.
bool CChatRoomPage::hasListener() const
{
    return m_channel != Cmd::kChatPrivate || !m_receiver.empty();
}

std::string CChatRoomPage::getReceiver() const
{
    // m_receiver outlives a turn to another channel, so it is left out for all but private lines.
    return m_channel == Cmd::kChatPrivate ? m_receiver : "";
}

bool CChatRoomPage::IsCanSendMsg() const
{
    const CPlayer* player = GetMainPlayer();
    // Outside the world's channel it is enough that there is a player.
    if (!player || m_channel != Cmd::kChatWorld)
        return player;
    const bool isTooSoon = m_lastWorldLine && ga::time::GetCurTime() - *m_lastWorldLine < kWorldChatPause;
    if (player->GetRoleLevel() >= kWorldChatLevel && !isTooSoon)
        return true;
    // If he is both too early and below level 10, he is told only about the pause.
    TNotify(isTooSoon ? kTooSoon : kTooYoung);
    return false;
}

// It appears when the server sends it back.
void CChatRoomPage::sendLine(const std::string& text)
{
    if (m_channel == Cmd::kChatUnion && GetOwnUnionType() != kFormalUnion)
        return TNotify(kNoUnion);
    if (m_channel == Cmd::kChatTeam && !Me().IsMeInTeam())
        return TNotify(kNoTeam);
    // A line to the world that calls to an activity is announced by a request of its own, ahead of
    // the line. An activity of 0 means that there is none.
    if (const int activity = m_channel == Cmd::kChatWorld ? GetShoutActivity(text) : 0)
        sendChat(Cmd::kChatShout, "", activity, "");
    // Begins as a copy, so the whole line is there even if the filter writes nothing.
    std::string filtered = text;
    CheckStrFiltrater(text, filtered);
    // Measured after filtering, and in GBK, where a Chinese character takes two bytes: 100 of them
    // make 200 and pass, though sendChat() counts 301 for the same text in UTF-8.
    if (ga::language::GetGbkSize(filtered) > kLongestLine)
        return TNotify(kTooLong);
    sendChat(m_channel, getReceiver(), 0, filtered);
    // Set only once the line has been sent, so a refused one starts no pause.
    if (m_channel == Cmd::kChatWorld)
        m_lastWorldLine = ga::time::GetCurTime();
}

// The word in a line that calls to an activity, ready to be sent by him, too.
void CChatRoomPage::prepareShout(const std::string& text)
{
    // Must come first, as it empties the box.
    TurnTo(Cmd::kChatWorld);
    Get<EditBox>(INPUT).InsertText(0, FindShoutWord(text));
}

// What is said

void CChatRoomPage::decodechatcontent(const std::string& sender, const std::string& receiver,
                                      uint32_t chatType, std::string_view text, int vipLevel)
{
    const bool isSystem = chatType == Cmd::kChatSystem;
    // Lines of other kinds, such as red packets, are built by their own methods and are dropped
    // here.
    if (!(isSystem || isSpoken(chatType)) || isBlocked(sender))
        return;
    tagMSGInfo line;
    line.kind = chatType;
    line.contents = {{.text = MakeReadable(text)}};
    // Only the system's lines are marked as having tags; what a player types is not.
    line.hasTags = isSystem;
    if (isSystem) {
        line.sender = GetStringByID(kSystem);
        // A notice that names an activity becomes a shout, for which drawLine() adds a button.
        if (!FindShoutWord(line.contents.front().text).empty())
            line.kind = Cmd::kChatShout;
    } else {
        line.sender = sender;
        line.vipLevel = vipLevel;
        line.receiver = chatType == Cmd::kChatPrivate ? receiver : "";
    }
    // Stored by the type it came with, not by line.kind, so such a shout stays in the system's
    // list.
    addLine(std::move(line), chatType);
}

void CChatRoomPage::OnRecieveVoice(const std::string& sender, const std::string& voiceId, uint32_t chatType,
                                   const std::string& receiver, int seconds, int vipLevel)
{
    if (!isSpoken(chatType) || isBlocked(sender))
        return;
    tagMSGInfo line;
    line.kind = chatType;
    line.sender = sender;
    line.receiver = receiver;
    line.vipLevel = vipLevel;
    // A length of 75 becomes 60 and one of -3 becomes 0, which also bounds the bubble drawn from
    // it.
    line.contents = {{.kind = tagMsgContent::kVoice,
                      .voiceId = voiceId,
                      .seconds = std::clamp(seconds, 0, kLongestVoice)}};
    // A team's voice is not among kOwnChannels, so it is stored under kChatAll.
    const bool hasList = std::ranges::find(kOwnChannels, chatType) != std::end(kOwnChannels);
    addLine(std::move(line), hasList ? chatType : static_cast<uint32_t>(Cmd::kChatAll));
}

void CChatRoomPage::decodesysteaminfo(const std::string& leader, int teamId, int sceneId)
{
    const CPlayer* player = GetMainPlayer();
    // If he may not join, the last piece gets the team 0 and drawContent() makes no link of it;
    // the line is still shown.
    const bool mayJoin = player && MayJoinTeamFor(*player, sceneId);
    const auto piece = [](std::string text, uint32_t colour, int team = 0) {
        return tagMsgContent{
            .kind = tagMsgContent::kTeam, .text = std::move(text), .colour = colour, .teamId = team};
    };
    tagMSGInfo line;
    line.kind = Cmd::kChatTeam;
    line.sender = GetStringByID(kSystem);
    line.contents = {piece(MakeReadable(leader), kNameInLink), piece(GetStringByID(kSeeksTeam), kPlainText),
                     piece(GetStringByID(kForScene), kPlainText),
                     piece(GetStringByID(kJoinTeam), kLink, mayJoin ? teamId : 0)};
    addLine(std::move(line), Cmd::kChatTeam);
}

void CChatRoomPage::CreateBaInvitationMsg(int first, const std::string& inviter, int second)
{
    tagMSGInfo line;
    line.kind = Cmd::kChatSystem;
    line.sender = inviter;
    // The two values are crossed here and crossed back in EnterBaWang(). Called with 7 and 9,
    // firstLink is 9 and secondLink 7, and the request goes out with first 7 and second 9.
    line.contents = {{.kind = tagMsgContent::kBattle,
                      .text = GetStringByID(kInvitesToBattle),
                      .colour = kPlainText,
                      .firstLink = second,
                      .secondLink = first}};
    addLine(std::move(line), Cmd::kChatAll);
}

void CChatRoomPage::decoderedpacket(const std::string& sender, int packetId, int amount)
{
    const auto piece = [](std::string text, uint32_t colour) {
        return tagMsgContent{.kind = tagMsgContent::kRedPacket, .text = std::move(text), .colour = colour};
    };
    tagMSGInfo line;
    line.kind = Cmd::kChatRedPacket;
    line.sender = GetStringByID(kSystem);
    // The line keeps only the id; whether the packet can still be grabbed is looked up in the
    // history at each drawing.
    line.redPacket = packetId;
    // The amount, text 124031, stands before the closing words, text 124030, so the order of the
    // numbers is not that of the sentence.
    line.contents = {piece(GetStringByID(kRedPacketFrom), kPlainText), piece(MakeReadable(sender), kAmount),
                     piece(GetStringByID(kRedPacketOf), kPlainText),
                     piece(formatText(kRedPacketAmount, amount), kAmount),
                     piece(GetStringByID(kRedPacketEnd), kPlainText)};
    addLine(std::move(line), Cmd::kChatSystem);
}

void CChatRoomPage::addLine(tagMSGInfo line, uint32_t channel)
{
    // Rows and places come from the layout, so it has to be done before the line is stored. From
    // then on the line is const, because the history and CChatPage share it.
    line.LayOut(m_list.GetArea().Width());
    const auto kept = std::make_shared<const tagMSGInfo>(std::move(line));
    m_history.Store(kept, channel);
    // Called whatever the channel, as the list that is seen may have gained or lost rows.
    refill(false);
    CallPage(&CChatPage::AddChatContent, kept);
}

void CChatRoomPage::ClearMsg()
{
    m_history.Clear();
    m_voice.Reset();
    // Without this the next role would have to wait out the pause of the one before, since
    // ForgetRole() ends here.
    m_lastWorldLine.reset();
    refill(true);
    // Drops the strip's line and its unread count as well.
    CallPage(&CChatPage::Clear);
}
