/*
 * Shows the shares of one red packet as a list, with a figure of its owner. Init turns the packet
 * into texts and rows but doesn't open the page; SetOwnerInfo takes over the owner and opens it,
 * and Open makes the texts that name him. Drawing then uses what these have stored, so Init has to
 * run for each new packet, or the last one's rows are shown again.
 */
#include "Classes/screens/social/chat/redpacketpage.h"

#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    SCROLLBAR = 5,
    SEAL = 6,
    OWNER_LINE = 7,
    OWNER = 8,
    HEADLINE = 10,
    INFO = 11,
    TITLE = 12,
    CLOSE = 13,
    NAMES = 15,
    AMOUNTS = 16,
    LIST = 20,
};

// Text ids count up from 124038, so kAmount is 124045; an entry put in between would shift those
// after it, up to kOwner, which has its own number.
enum Text {
    kHeadline = 124038,
    kOtherInfo,
    kInfo,
    kNames,
    kAmounts,
    kTitle,
    kOtherAmount,
    kAmount,
    kOwner = 124047,
};

constexpr Dress kDress[] = {
    dress::Frame(17, "GroupBoxNormal"), dress::Frame(18, "ScrollbarNormal"), dress::Frame(1, "StaticNormal9"),
    dress::Frame(2, "StaticNormal3"),   dress::Frame(4, "StaticNormal3"),    dress::Frame(9, "StaticNormal6"),
    dress::Frame(14, "StaticNormal6"),  dress::Icon(SEAL, 115, 18),          dress::TitleBand(TITLE),
};

constexpr float kPitch = 50, kBaseline = 30, kNameX = 65, kAmountX = 225;
constexpr int kRowsInSight = 7;
constexpr TextStyle kHeadlineStyle = {
    .colour = 0xFFFDD3B7, .scale = 0.7f, .align = Align::Left, .outline = kBlack, .foot = 0xFFEB0808};
constexpr TextStyle kInfoStyle = {
    .colour = 0xFFCCFFFC, .scale = 0.7f, .align = Align::Left, .outline = kBlack, .foot = 0xFF00AEFF};
constexpr TextStyle kTitleStyle = {
    .colour = 0xFF9A2516, .scale = 1.5f, .outline = kBlack, .foot = 0xFFF3BD96};
constexpr TextStyle kOwnerStyle = {
    .colour = 0xFFFFF190, .scale = 0.8f, .align = Align::Left, .outline = kBlack, .foot = 0xFFBF6300};
constexpr TextStyle kColumn = {.colour = 0xFFEC9734, .scale = 0.8f, .align = Align::Left};

}  // namespace

// Both are defined here because destroying the unique_ptr needs the whole of CPlayer, which
// player.h brings in.
CRedPacketPage::CRedPacketPage() = default;
CRedPacketPage::~CRedPacketPage() = default;

void CRedPacketPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    OnClose(CLOSE, kCloseSound);
    MakeInert({LIST, OWNER});
    RECTF first = RectOf(LIST);
    // The first row is the strip of the list at its bottom value: a bottom of 400 gives a row from
    // 350 to 400.
    first.top = first.bottom - kPitch;
    m_receivers.Place(RectOf(LIST), first, {.rowsInSight = kRowsInSight, .swing = kNoSwing});
    m_receivers.Drive(SCROLLBAR);
}

void CRedPacketPage::Init(const Cmd::tagHongBaoList& packet,
                          const std::vector<Cmd::tagHongBaoList::Receiver>& receivers)
{
    const CPlayer* player = GetMainPlayer();
    m_headline = formatText(kHeadline, packet.headlineValue);
    // Any kind but 0 takes the other wording, here and for the amounts below, so the two agree.
    m_info = formatText(packet.kind ? kOtherInfo : kInfo, packet.infoValue);
    std::vector<RedPacketItem> items;
    for (const auto& receiver : receivers) {
        // Kept as it came, to be compared with the main player's name; the shown one may be
        // altered or cut to the 160 between the columns. Without a main player no row is marked as
        // his.
        const std::string name(Cmd::text(receiver.name));
        items.push_back({.name = CutToWidth(MakeReadable(name), kAmountX - kNameX),
                         .amount = formatText(packet.kind ? kOtherAmount : kAmount, receiver.amount),
                         .isMine = player && name == player->GetName()});
    }
    m_receivers.Set(std::move(items));
    m_receivers.Reset();
}

void CRedPacketPage::SetOwnerInfo(std::unique_ptr<CPlayer> owner)
{
    // While the page is open its owner stays, and the new one is destroyed on return.
    if (IsVisible())
        return;
    m_owner = std::move(owner);
    Open();
}

void CRedPacketPage::Open()
{
    // The owner is kept after closing, so a plain Open can show the page again with the same one.
    if (IsVisible() || !GetMainPlayer() || !m_owner)
        return;
    const std::string name = MakeReadable(m_owner->GetName());
    m_title = formatText(kTitle, name);
    m_ownerLine = formatText(kOwner, m_owner->GetLevel(), name);
    m_pose = {};
    BeginPopup();
}

void CRedPacketPage::DrawGround()
{
    // DrawRole below needs the owner, so nothing is drawn until there is one.
    if (!m_owner)
        return;
    DrawText(m_headline, RectOf(HEADLINE), kHeadlineStyle);
    DrawText(m_info, RectOf(INFO), kInfoStyle);
    DrawText(m_title, RectOf(TITLE), kTitleStyle);
    DrawText(kNames, RectOf(NAMES), kColumn);
    DrawText(kAmounts, RectOf(AMOUNTS), kColumn);
    DrawText(m_ownerLine, RectOf(OWNER_LINE), kOwnerStyle);
    drawReceivers();
    DrawRole(*m_owner, RectOf(OWNER), m_pose, -45, "s000", 1, {.width = 1.8f});
}

void CRedPacketPage::drawReceivers()
{
    m_receivers.Draw([](const RedPacketItem& receiver, const ListCell& row) {
        const TextStyle style = {.colour = receiver.isMine ? 0xFF27C3D5 : kPlainText, .scale = 0.8f};
        // In a row from 350 to 400 the texts stand at 370 and the divider lies from 360 to 362.
        const float y = row.rect.bottom - kBaseline;
        DrawText(receiver.name, row.rect.left + kNameX, y, style);
        DrawText(receiver.amount, row.rect.left + kAmountX, y, style);
        DrawDivider({row.rect.left, row.rect.right, y - 10, y - 8}, 0xFF201913, 0xFF4E473D);
    });
}
