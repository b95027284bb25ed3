/*
 * Asks the player a question with yes and no, or tells an event with a close button, and acts on
 * the answer by m_mode. Modes from 0 on are the server's and go back to it as an answer; negative
 * ones are never sent and lead to buying throws, ending the cool-down, leaving or just closing.
 * The longer overloads of Open set the mode and then call the two-argument one, which keeps
 * whatever mode is there. Close puts it back to kNone.
 */
#include "Classes/screens/modes/events/xunbaodialogpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/hunt.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"
#include "ga/language/language.h"
#include "ga/ui/text_ex.h"

using ga::console::OutputEx;
using ga::language::GetStringByID;

namespace {

enum Id {
    LIGHT = 1001,
    YES = 1003,
    NO = 1004,
    TEXT = 1006,
    CLOSE = 5000,
    GOLD_FOR_THROWS = 5001,
    GOLD_FOR_TIME = 5002,
    ORNAMENT = 5100,
};

enum Text {
    kLacksGold = 130086,
    kBoughtAllAsVip = 130107,
    kReallyBuy = 130108,
    kBoughtAll = 130110,
};

constexpr Dress kDress[] = {
    dress::Icon(ORNAMENT, 17, 11).Over(),
};

// The server's question whether to spend gold.
constexpr int kAboutGold = 9, kForGold = 4;
constexpr unsigned kGoldNeeded = 20;

constexpr int kThrows = 5, kThrowPrice = 5;
constexpr int kHighVip = 9;

}  // namespace

void CXunbaoDialogPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({ORNAMENT});
    Show({GOLD_FOR_THROWS, GOLD_FOR_TIME}, false);
    OnClick(CLOSE, kCloseSound, [this] { Close(); });
    OnClick(YES, kCloseSound, [this] { return yes(); });
    OnClick(NO, kCloseSound, [this] { no(); });
}

void CXunbaoDialogPage::Open(int event, const std::string& text)
{
    Show({GOLD_FOR_THROWS, GOLD_FOR_TIME}, false);
    Get<ga::ui::TextEx>(TEXT).SetText(text);
    // The buttons follow the event: a question shows yes and no, an event shows the close button.
    // Other values leave the buttons as they were.
    if (event == kQuestion || event == kEvent) {
        Show({YES, NO}, event == kQuestion);
        Show(CLOSE, event == kEvent);
    }
    NoteNews(this);
    // The dialog may be up already, as when yes leads from one question to the next; then its
    // contents are replaced in place.
    if (!IsVisible())
        BeginPopup();
}

void CXunbaoDialogPage::Open(int event, const std::string& text, int mode)
{
    m_mode = mode;
    // This call hides both gold signs, so the one that fits the mode has to be shown after it.
    Open(event, text);
    Show(GOLD_FOR_THROWS, mode == kBuyThrows);
    Show(GOLD_FOR_TIME, mode == kEndCoolDown);
}

void CXunbaoDialogPage::Open(int event, int textId, int mode, int value)
{
    m_textId = textId;
    m_mode = mode;
    m_value = value;
    Open(event, GetStringByID(textId));
}

void CXunbaoDialogPage::Close()
{
    Show({GOLD_FOR_THROWS, GOLD_FOR_TIME}, false);
    m_mode = kNone;
    ShowWindow(false);
}

// Answers

bool CXunbaoDialogPage::yes()
{
    // With no throws left, yes leads to a second question about buying. False is returned while
    // the dialog stays open for it.
    if (m_mode == kNoThrows) {
        Open(kQuestion, GetStringByID(kReallyBuy), kBuyThrows);
        return false;
    }
    if (m_mode == kBuyThrows)
        return buyThrows();
    if (m_mode == kEndCoolDown)
        return endCoolDown();
    if (m_mode == kAboutGold && m_value == kForGold) {
        decideOnGold();
    } else {
        answer(true);
        Close();
    }
    return true;
}

void CXunbaoDialogPage::no()
{
    // Declining to buy with no throws left means leaving the hunt. With throws still in hand, the
    // buying question just closes.
    if (m_mode == kNoThrows || (m_mode == kBuyThrows && Me().GetVarInt("scenehunttimes") == 0))
        return ReturnToMainLoopGame();
    answer(false);
    Close();
}

// Only the server's questions have one.
void CXunbaoDialogPage::answer(bool isYes)
{
    if (m_mode < 0)
        return;
    Cmd::tagHuntAnswer answer;
    answer.type = static_cast<uint8_t>(m_mode);
    answer.textId = m_textId;
    answer.isYes = isYes;
    SendRequest(answer, " ,type:%d ,question:%d ,answer:%d", m_mode, m_textId, answer.isYes);
}

void CXunbaoDialogPage::decideOnGold()
{
    const bool canPay = Me().GetGold() > kGoldNeeded;
    // The answer goes out before the mode is reset, because answer sends m_mode and stays silent
    // once it is negative.
    answer(canPay);
    if (canPay)
        return Close();
    m_mode = kNone;
    Open(kEvent, GetStringByID(kLacksGold));
}

bool CXunbaoDialogPage::buyThrows()
{
    const CPlayer& player = Me();
    const zConfigTable* levels = GetVipListTable();
    if (!levels)
        return false;
    const int limit = levels->cellToInt32(player.GetVipLevel(), "buyhunttimes");
    // The limit comes from the row of the player's VIP level: at a limit of 10, a player who has
    // bought 10 is told so and nothing is sent.
    if (player.GetVarInt("dj_alreadybuytimes") >= limit) {
        Open(kEvent, GetStringByID(player.GetVipLevel() > kHighVip ? kBoughtAllAsVip : kBoughtAll));
        return false;
    }
    // Five throws at 5 gold make 25 gold.
    if (!MayPayGold(kThrows * kThrowPrice))
        return false;
    Cmd::tagBuyHuntTimes request;
    request.times = kThrows;
    SendRequest(request, " ,addtimes:%d", kThrows);
    OutputEx(6, "sendMsg MSG_CG_BUY_HUNT_TIMES\n");
    CloseDaoshu();
    Close();
    return true;
}

bool CXunbaoDialogPage::endCoolDown()
{
    // A false here leaves the dialog open with nothing sent. A refusal by MayPayGold further down
    // also sends nothing, but the dialog closes.
    if (!HasPausedToPay(m_cost))
        return false;
    if (MayPayGold(m_cost)) {
        Cmd::tagFreeCoolDown request;
        request.cost = m_cost;
        SendRequest(request, " ,sender:%d ,cost:%d", request.sender, m_cost);
        OutputEx(6, "sendMsg MSG_HUNT_FREECOOLDOWN by client\n");
    }
    Close();
    return true;
}

// Drawing

void CXunbaoDialogPage::DrawOver()
{
    if (Get<ga::ui::Control>(YES).IsVisible()) {
        DrawIcon(RectOf(NO), 0, 142);
        DrawIcon(RectOf(YES), 0, 192);
    }
    m_light.Draw(RectOf(LIGHT));
    if (Get<ga::ui::Control>(CLOSE).IsVisible())
        m_hint.Draw(RectOf(CLOSE).right - 100, RectOf(CLOSE).top);
    for (const unsigned gold : {GOLD_FOR_THROWS, GOLD_FOR_TIME})
        DrawIconOver(Get<ga::ui::Control>(gold), 0, 29);
}
