/*
 * Offers details, chat, a duel and friendship for a player touched in a scene. Open stores his
 * name and id and lays out the buttons; the handlers from Build read both at the tap, so one set
 * of them serves whoever is shown. A duel sends an invitation and puts up a message box, whose
 * number is kept so that Awaits can tell this message from later ones.
 */
#include "Classes/screens/social/friends/popup2page.h"

#include "Classes/data/user_options.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/common/systempage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

// Each but the name has its icon in the next one.
enum Id { NAME = 1000, DETAILS = 2000, CHAT = 3000, DUEL = 4000, ADD = 5000 };

enum Text {
    kDuel = 30183,
    kAwaitsAnswer = 40037,
    kWithdraw = 40038,
    kDuelTitle = 40039,
    kOtherMines = 180350,
    kOtherHunts = 183001,
};

constexpr int kSound = 28;
constexpr float kStart = 25, kGap = 11, kRoomAbove = 35, kIconDrop = 7;
constexpr int kAnswerTime = 20'000;  // ms

constexpr struct {
    unsigned button;
    unsigned icon;
} kIcons[] = {{DETAILS, 25}, {CHAT, 26}, {DUEL, 27}, {ADD, 28}};

// Looked up by id at each use instead of keeping a pointer, since he may leave the scene while the
// menu is open.
const CPlayer* findPlayer(uint32_t id)
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetPlayerByID(id) : nullptr;
}

void Cancel1V1()
{
    Cmd::tagPVPCancel request;
    SendMsgToServer(request);
}

}  // namespace

void CPopUp2Page::Build()
{
    CloseOnTapBeside();
    // The menu closes before the action runs, and the actions still read m_name and m_id then, so
    // closing must leave both as they are.
    const auto offer = [this](unsigned button, Action act) {
        const auto closeAndAct = [this, act = std::move(act)] {
            Close();
            act();
        };
        OnClick(button, kSound, closeAndAct);
    };
    offer(DETAILS, [this] {
        RequestPlayerInfoByIdAndType(static_cast<int>(m_id), m_name, Cmd::tagSearchPlayer::kShow);
    });
    offer(ADD, [this] { RequestFriendship(m_name); });
    offer(CHAT, [this] { OpenPrivateChat(m_name); });
    // Silent here because challenge plays the sound itself, once it is clear that he is in no
    // team.
    OnClick(DUEL, kNoSound, [this] { challenge(); });
    for (const auto& [button, icon] : kIcons)
        MakeInert({button + 1});
}

void CPopUp2Page::Open(const std::string& name, uint32_t id)
{
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    const CPlayer* other = findPlayer(id);
    if (!player || !other)
        return;
    m_name = name;
    m_id = id;
    // Somebody at level 1 can't be added, whatever the variable says; from level 2 on it has to be
    // at least 1.
    const bool canMeet = player->GetVarInt("mainbar_hicon_3") >= 1 && other->GetLevel() > 1;
    Show({NAME, DETAILS, DETAILS + 1, CHAT, CHAT + 1, DUEL, DUEL + 1}, true);
    Show({ADD, ADD + 1}, canMeet && player->GetFrinedId(name) < 0);
    SetText(NAME, MakePlain(name));
    SetText(DUEL, GetStringByID(kDuel));

    // Has to come before the loop below, which takes the icons' heights from the stacked buttons.
    Stack({ADD, DUEL, CHAT, DETAILS, NAME}, kStart, kGap);
    RECTF rect = GetRect();
    // Heights grow upwards: adding to bottom makes room above, and subtracting from top lowers an
    // icon.
    rect.bottom += kRoomAbove;
    SetRect(&rect);
    for (const auto& [button, icon] : kIcons) {
        auto& place = Get<ga::ui::Control>(button + 1);
        place.MoveTo(static_cast<int>(place.GetRect().left),
                     static_cast<int>(RectOf(button).top - kIconDrop));
    }
    BeginPopup();
}

void CPopUp2Page::challenge()
{
    Close();
    // A team member gets the question about leaving instead; this tap sends no invitation.
    if (Me().IsMeInTeam())
        return AskToLeaveTeam();
    PlayUiSoundEffect(kSound);
    if (options::declinesDuels()) {
        OpenPage<CSystemPage>(false, false);
        return;
    }
    // Looked up again, as he may have gone since the menu opened.
    const CPlayer* other = findPlayer(m_id);
    if (RefuseWhileBusy() || !other)
        return;
    if (other->IsAtWork())
        return TNotify(other->GetIsMining() ? kOtherMines : kOtherHunts);

    Cmd::tagPVPInvite request;
    Cmd::setText(request.szInName, Me().GetName());
    request.nInID = Me().GetID();
    request.nTarID = m_id;
    SendRequest(request, " ,szInName:%s ,nInID:%d ,nTarID:%d", request.szInName, request.nInID,
                request.nTarID);
    // Withdrawing and closing both lead to Cancel1V1, and the box lasts 20 s. Its number is read
    // after Open so that it belongs to this message.
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
        box->Open(GetStringByID(kAwaitsAnswer), EMSG_OK, Cancel1V1, {}, kWithdraw, 0, kDuelTitle);
        box->SetLastTime(kAnswerTime, kAwaitsAnswer, "");
        box->SetCloseEvent(Cancel1V1);
        m_invitation = box->GetMessageNumber();
    }
}

bool CPopUp2Page::Awaits(uint32_t id) const
{
    const CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    // A later message in the same box has another number and doesn't count as the invitation.
    return id == m_id && box && box->IsVisible() && box->GetMessageNumber() == m_invitation;
}

void CPopUp2Page::DrawOver()
{
    for (const auto& [button, icon] : kIcons) {
        if (Get<ga::ui::Control>(button + 1).IsVisible())
            DrawIcon(RectOf(button + 1), 3, icon);
    }
}
