/*
 * Shows announcement cards from three queues, one card at a time. Adding a card leads through
 * CheckPromptIsEmpty to show, which copies a card out of its queue and opens the page. The queued
 * original stays until Close removes it with its duplicates and looks for the next card. A touch
 * on a card with a guide runs that guide before the page closes.
 */
#include "Classes/screens/common/gamepromptpage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/page_art.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/shared_scripts.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

namespace {

enum ControlId { ICON = 1000, TEXT = 2000, SECOND_TEXT = 2001 };

constexpr unsigned kDimmed = 0xA0000000;
constexpr float kBurstMargin = 88;     // around the icon
constexpr unsigned kPointerIcon = 56;  // of set 0
constexpr unsigned kPulse = 500;       // ms at each size
constexpr float kPulseScale = 1.2f;

// He doesn't walk on by himself when the card is closed.
void stopPlayer()
{
    if (CPlayer* player = GetMainPlayer()) {
        player->SetIsArrive(true);
        player->CancelAutoCommands();
        player->ClearPathPoint();
    }
}

}  // namespace

bool CGamePromptPage::DoGamePromptGuide(int number, const char* guide)
{
    return RunGuide(guide, number);
}

bool CGamePromptPage::DoGamePromptGuide(const char* guide, int first, int second)
{
    return RunGuide(guide, first, second, 0);
}

bool CGamePromptPage::DoGamePromptGuide(const char* guide, const char* text)
{
    // Without a text the script function is called with no argument, not with an empty one.
    return text && *text ? RunGuide(guide, text) : RunGuide(guide);
}

// The queues

void CGamePromptPage::AddPromptNow(int imageSet, int icon, int textId, int secondTextId, const char* guide)
{
    add(FEATURES, {imageSet, icon, textId, secondTextId, kNoValue, "", guide ? guide : ""});
}

void CGamePromptPage::AddPromptNow(const char* goods, int textId, const char* guide)
{
    // Goods are looked up by this key when shown, so a card without it is dropped.
    if (goods && *goods)
        add(GOODS, {0, 0, textId, 0, kNoValue, goods, guide ? guide : ""});
}

void CGamePromptPage::AddPromptNow(int imageSet, int icon, int textId, int secondTextId, int value)
{
    add(MESSAGES, {imageSet, icon, textId, secondTextId, value, "", ""});
}

void CGamePromptPage::add(Queue queue, Card card)
{
    // The new card may replace the one on show at once. The replaced card isn't lost, for its
    // original is still queued.
    m_queues[queue].push_back(std::move(card));
    CheckPromptIsEmpty();
}

void CGamePromptPage::CheckPromptIsEmpty()
{
    m_card.reset();
    // Outside these two states the queues are emptied, including a card that was added just now.
    if (GetGameState() != E_MAINLOOP && GetGameState() != E_FIGHTLOOP)
        m_queues = {};
    // The order is the priority: a waiting feature goes before goods, however new those are.
    for (const Queue queue : {FEATURES, GOODS, MESSAGES}) {
        if (!m_queues[queue].empty()) {
            show(queue);
            return;
        }
    }
}

void CGamePromptPage::show(Queue queue)
{
    // A copy, because the queue keeps its card until Close. The back is the newest.
    Card card = m_queues[queue].back();
    if (queue == GOODS) {
        const zConfigTable* goods = GetGoodsTable();
        // No card is current then, as the caller has reset it, and the queued one waits for a
        // later try.
        if (!goods)
            return;
        card.imageSet = goods->cellToInt32(card.goods, "imagesetid");
        card.icon = goods->cellToInt32(card.goods, "iconid");
        card.secondTextId = goods->cellToInt32(card.goods, "nameid");
    }
    SetText(TEXT, ga::language::GetStringByID(card.textId));
    SetText(SECOND_TEXT, card.value == kNoValue ? ga::language::GetStringByID(card.secondTextId)
                                                : ga::language::formatText(card.secondTextId, card.value));
    m_card = std::move(card);
    m_cardQueue = queue;
    m_clicked = false;
    m_pointer.Restart();
    Open();
}

void CGamePromptPage::DeleteSamePrompt()
{
    if (!m_card)
        return;
    // Removes all equal cards, so three alike are shown once. For goods a full comparison could
    // miss the original, since show has filled icon and name into the copy only.
    std::erase_if(m_queues[m_cardQueue], [&](const Card& card) {
        // Goods with one text and guide announce the same thing.
        return m_cardQueue == GOODS ? card.textId == m_card->textId && card.guide == m_card->guide
                                    : card == *m_card;
    });
}

void CGamePromptPage::ForgetRole()
{
    m_queues = {};
    m_card.reset();
}

// The card

void CGamePromptPage::Open()
{
    BeginPopup();
    stopPlayer();
    PlayUiSoundEffect(1);
}

void CGamePromptPage::Close()
{
    ShowWindow(false);
    if (CPlayer* player = GetMainPlayer())
        player->BeginCannotMove(0);  // also what a script has begun
    PlayUiSoundEffect(2);
    // Needs the current card for comparing, so it runs before the reset. Otherwise the same card
    // would come up again.
    DeleteSamePrompt();
    m_card.reset();
    // While a guide waits for a touch, a new card would cover what the player is to touch.
    if (!GameManager::GetInstance()->m_bIsDoingWaitTouchGuide)
        CheckPromptIsEmpty();
}

bool CGamePromptPage::TouchBegan(const platform::Touch& touch)
{
    if (!m_card || !PtInRectF(&GetRect(), touch.current))
        return true;
    NoteNews(this);  // the next one comes at once
    if (m_cardQueue == MESSAGES)
        m_clicked = true;
    else
        SetIsDoingWaitTouchGuide(RunGuide(m_card->guide.c_str()));
    Close();
    return true;
}

void CGamePromptPage::Draw()
{
    // Also closes the window when show found no card to put into it.
    if (!m_card) {
        ShowWindow(false);
        return;
    }
    DrawShade(kDimmed);
    Page::Draw();
    DrawIcon(RectOf(ICON), m_card->imageSet, m_card->icon);
    if (m_cardQueue != MESSAGES)
        drawPointer();
}

void CGamePromptPage::drawPointer()
{
    const RECTF& area = RectOf(ICON);
    if (!m_pointer.HasPlayed()) {
        m_pointer.Draw(area.left - kBurstMargin, area.top - kBurstMargin, 2);
        // Set anew on each drawing until the burst has played, so the pulse starts from its end.
        m_pulseStart = ga::time::GetCurTime();
        return;
    }
    // 300 ms after the start gives 0, the normal size; 700 ms gives 1, the large one; 1200 ms
    // gives 2 and is normal again.
    const bool isLarge = (ga::time::GetCurTime() - m_pulseStart) / kPulse % 2;
    DrawIcon(POINTF{Centre(area).x, IconIn(area, 0, kPointerIcon).top}, 0, kPointerIcon, {},
             isLarge ? kPulseScale : 1);
}
