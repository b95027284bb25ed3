/*
 * Offers a recovery of health and mana and shows its price, its cooldown and what it gained.
 * TouchAddHPBt, called for a touch or by the fighting AI, chooses the way to pay and sends the
 * request; noteRequest holds back further ones until SetRenderAddHp brings the answer or the wait
 * is surely over. A gain also starts the cooldown. Update copies the recoveries taken and the
 * potions for Draw and ends the cooldown, so it should run before Draw in a frame. A scene limit
 * of 0 stops requests, updates and drawing alike.
 */
#include "Classes/screens/hud/fight/potion_button.h"

#include <cmath>
#include <cstdlib>

#include "Classes/data/data_tables.h"
#include "Classes/data/user_options.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/page.h"
#include "Classes/net/records/combat.h"
#include "Classes/openers/notices.h"
#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::language::GetStringByID;
using ga::time::GetCurTime;
using ga::ui::Control;

namespace {

enum ControlId : unsigned { BUTTON = 8005, COUNT = 9001, COST = 9002 };
enum Text {
    kAllFull = 10528,
    kLacksGold = 10889,
    kLacksMoney = 11005,
    kLowHealth = 30668,
    kLowMana = 30669,
    kLacksGoods = 100226,
    kFree = 180416,
    kUsedUp = 180519,
};

constexpr const char* kPotion = "yaoping";
constexpr const char* kGate = "function_addhp_addmp";
constexpr const char* kTaken = "DW_COPYROMM_RECOVER_NUM";
constexpr unsigned kCooldown = 12000;  // ms
constexpr int kDrinkSound = 45;
constexpr unsigned kImages = 1, kIcon = 32;
constexpr unsigned kPriceColour = 0xFF00CCFF;

int recoverLimit()
{
    const zConfigTable* table = GetReliveCostTable();
    // Without the table a high number stands in for the limit, so that the button still works.
    return table ? table->cellToInt32(GetCurrentSceneID(), "recovernum") : 999;
}

// With a notice when he can't.
bool canPay(const CPlayer& player, const std::string& key, int price)
{
    // The key chooses both the purse and the notice; one that is neither "money" nor "gold" is
    // counted as goods in the bags.
    const auto [has, notice] = key == "money" ? std::pair<int64_t, Text>{player.GetMoney(), kLacksMoney}
                               : key == "gold"
                                   ? std::pair<int64_t, Text>{player.GetGold(), kLacksGold}
                                   : std::pair<int64_t, Text>{player.GetGoodsAmountInBags(key), kLacksGoods};
    if (has < price)
        TNoastL(notice);
    return has >= price;
}

void report(const CPlayer& player, int hp, int mp)
{
    Cmd::tagPlayerStateReport report;
    report.kind = Cmd::tagPlayerStateReport::kHealed;
    // Gains go out as negative losses: 500 health becomes -500. Widening first keeps the negation
    // of the smallest int from overflowing.
    report.hpLost = static_cast<int32_t>(-int64_t{hp});
    report.mpLost = static_cast<int32_t>(-int64_t{mp});
    SendMsgToServer(report);

    constexpr uint32_t kHealthGained = 15;
    Cmd::tagMonsterLostHP healed;
    healed.type = healed.sourceType = player.GetType();
    healed.id = healed.sourceId = player.GetID();
    healed.bloodType = kHealthGained;
    // This second message carries the health only; the mana goes out in the first alone.
    healed.amount = static_cast<uint32_t>(hp);
    sendMsgAround(healed);
}

}  // namespace

PotionButton::PotionButton(Page& page)
    : m_button(page.Get<Control>(BUTTON)),
      m_countBox(page.Get<Control>(COUNT)),
      m_costBox(page.Get<Control>(COST))
{
    const zConfigTable* vip = GetVipListTable();
    // The row number is the VIP level, and each pair in the cell is a key and a count. Without the
    // table the lists stay empty and needOf gives null.
    for (size_t level = 0; vip && level < m_vecAddHpNeed.size(); ++level) {
        for (const auto& item : cellItems(vip->cell(static_cast<int>(level), "hpmphr"), 2, "#")) {
            const GoodsInfo& goods = GetGoodsInfo(item[0]);
            m_vecAddHpNeed[level].push_back(
                {goods.imageSet, goods.icon, item[0], std::atoi(item[1].c_str())});
        }
    }
}

void PotionButton::Open(CPlayer& player)
{
    m_bAddHPReadyAnim = false;
    m_ready.Restart();
    m_urge.Restart();
    m_bAddHPEnabled = player.GetVarInt(kGate) >= 1;
    if (m_bAddHPEnabled)
        player.ExcuteScriptFunction("s_CheckShowAddHp");
    // The limit belongs to the scene, so it is read again at each opening.
    m_nRecoverLimit = recoverLimit();
    m_button.ShowWindow(m_bAddHPEnabled);
    if (m_bAddHPEnabled)
        m_countBox.SetWindowText("");
}

void PotionButton::SetShowBuyHP(bool on)
{
    m_bAddHPEnabled = on;
    m_button.ShowWindow(on);
    if (on)
        m_nRecoverLimit = recoverLimit();
}

bool PotionButton::Covers(POINTF point) const
{
    return m_button.IsVisible() &&
           (PtInRectF(&m_button.GetRect(), point) || PtInRectF(&m_countBox.GetRect(), point) ||
            PtInRectF(&m_costBox.GetRect(), point));
}

// A recovery

const PotionButton::tagAddHpNeed* PotionButton::needOf(const CPlayer& player, int taken) const
{
    const auto level = static_cast<size_t>(player.GetVipLevel());
    // A negative level turns into a huge size_t and fails this test too.
    if (level >= m_vecAddHpNeed.size() || m_vecAddHpNeed[level].empty())
        return nullptr;
    const std::vector<tagAddHpNeed>& needs = m_vecAddHpNeed[level];
    // Past the end the last price goes on: with three entries and 5 recoveries taken, the index is
    // 2. The pointer stays valid because the lists are filled only in the constructor.
    return &needs[std::min(static_cast<size_t>(taken), needs.size() - 1)];
}

void PotionButton::TouchAddHPBt(bool isTouch)
{
    const E_GAMESTATE state = GetGameState();
    CPlayer* player = GetMainPlayer();
    if ((state != E_MAINLOOP && state != E_FIGHTLOOP && state != E_SPIDERCAVE) || IsTalking() || !player ||
        !m_button.IsVisible() || m_nRecoverLimit == 0 || player->GetVarInt(kGate) <= 0)
        return;
    // The fighting AI asks in every frame, and the cooldown begins only with the server's answer.
    if (m_coolsSince || (m_answer && !m_answer->isSurelyOver()))
        return;
    if (player->GetHP() == player->GetMaxHP() && player->GetMP() == player->GetMaxMP())
        return TNoastL(kAllFull);

    const int taken = player->GetVarInt(kTaken);
    // After the first recovery a potion goes before any price, and neither the limit nor the purse
    // is asked.
    if (const CGoods* potion = taken != 0 ? player->GetGoodsByOriName(kPotion) : nullptr) {
        noteRequest();
        player->UseGoods(potion->GetUUID(), 1);
        return;
    }
    if (taken != 0) {
        // In automatic fighting, a request that isn't a touch pays only if the player's option
        // allows it; a touch skips that test. At the limit nothing is sent, and no notice appears.
        if ((!isTouch && IsAutoFight() && !options::drinksPotions(player->GetID())) ||
            taken >= m_nRecoverLimit)
            return;
        const tagAddHpNeed* need = needOf(*player, taken);
        if (!need || !canPay(*player, need->key, need->count))
            return;
    }
    // The first recovery comes straight here, with no price checked.
    noteRequest();
    player->BuyRecover();
}

void PotionButton::noteRequest()
{
    // Set even when there is no scene, since TouchAddHPBt relies on it in the next frame to hold
    // back a second request.
    m_answer = AwaitAnswers();
    if (CScene* scene = GetCurrentScene()) {
        PlayUiSoundEffect(kDrinkSound);
        ++scene->m_figures.recoveries;
    }
}

void PotionButton::SetRenderAddHp(int hp, int mp)
{
    if (const CPlayer* player = GetMainPlayer())
        report(*player, hp, mp);
    // The wait is over whatever came back. The cooldown needs a gain, so an answer of 0 and 0 lets
    // him ask again at once.
    m_answer.reset();
    m_risingText = RisingText{hp, mp};
    if (hp > 0 || mp > 0)
        m_coolsSince = GetCurTime();
}

// A frame

void PotionButton::Update(const CPlayer& player)
{
    if (!isInUse())
        return;
    m_taken = player.GetVarInt(kTaken);
    m_potions = player.GetGoodsAmountInBags(kPotion);
    if (m_coolsSince && GetCurTime() - *m_coolsSince >= kCooldown) {
        m_coolsSince.reset();
        // m_taken was refreshed above, so the animation announces the end of a cooldown only if a
        // recovery is left.
        m_bAddHPReadyAnim |= m_taken < m_nRecoverLimit;
    }
}

void PotionButton::Draw(const CPlayer& player, bool isHeld)
{
    if (!isInUse())
        return;
    const bool isUsedUp = m_taken >= m_nRecoverLimit;
    if (isUsedUp) {
        DrawIcon(m_button.GetRect(), kImages, kIcon, kWhite, true);
        DrawText(kUsedUp, m_button.GetRect(), {.colour = 0x80F3CE9F, .scale = 0.8f, .align = Align::Left});
    } else {
        drawButton(isHeld);
        drawPrice(player);
    }
    // Plays through once, then is rewound for the next cooldown.
    if (m_bAddHPReadyAnim) {
        drawAround(m_ready);
        if (m_ready.HasPlayed()) {
            m_bAddHPReadyAnim = false;
            m_ready.Restart();
        }
    }
    // Comes before the return below, so that the gain of the last recovery still shows when the
    // button is used up.
    drawRisingText();

    const float health = Ratio(player.GetHP(), player.GetMaxHP());
    if (!m_coolsSince && health <= 0.3f)
        drawAround(m_urge);
    if (player.GetHP() == 0 || isUsedUp)
        return;
    // One hint at a time: low health hides low mana.
    if (health < 0.2f)
        RenderBuyHpGuide(kLowHealth);
    else if (Ratio(player.GetMP(), player.GetMaxMP()) < 0.2f)
        RenderBuyHpGuide(kLowMana);
}

void PotionButton::drawButton(bool isHeld) const
{
    const RECTF& rect = m_button.GetRect();
    if (isHeld)
        DrawIcon(RectAt(rect.left - 25.646f, rect.top - 25.646f, rect.Height() + 40, rect.Height() + 51.292f),
                 5, 17);
    const RECTF face = Grow(rect, isHeld ? 20 : 0);
    DrawIcon(face, kImages, kIcon);
    if (!m_coolsSince)
        return;
    // The share of the cooldown still to run, which covers the face from its bottom edge. After
    // 3000 ms it is 0.75, so 60 of a face 80 high are covered.
    const float left = 1 - Ratio(GetCurTime() - *m_coolsSince, kCooldown);
    const Clip cover({face.left, face.right, face.bottom - std::trunc(face.Height() * left), face.bottom});
    DrawIcon(face, kImages, kIcon, kWhite, true);
}

void PotionButton::drawPrice(const CPlayer& player) const
{
    const TextStyle style{
        .colour = kPriceColour, .scale = m_countBox.GetTextScale(), .align = Align::Right, .outline = kBlack};
    // Potions in the bags take the place of the price, since TouchAddHPBt uses them before it
    // pays.
    if (m_potions > 0)
        return DrawText(std::to_string(m_potions), m_countBox.GetRect(), style.Coloured(kPlainText));
    const tagAddHpNeed* need = needOf(player, m_taken);
    if (!need)
        return;
    // A count that isn't a number ends up here as well, because atoi makes it 0.
    if (need->count <= 0)
        return DrawText(kFree, m_countBox.GetRect(), style);
    DrawText(std::to_string(need->count), m_countBox.GetRect(), style);
    if (need->key == "money" || need->key == "gold")
        DrawIcon(m_costBox.GetRect(), 0, need->key == "money" ? 30 : 29);
    else
        DrawIcon(m_costBox.GetRect(), need->imageSet, need->icon);
}

void PotionButton::drawAround(SeqAnim& anim) const
{
    const RECTF& rect = m_button.GetRect();
    // The square takes its side from the button's height, and the factor is 1 at a height of 90.
    anim.DrawAround(RectAt(rect.left, rect.top, rect.Height(), rect.Height()), rect.Height() / 90);
}

void PotionButton::drawRisingText()
{
    constexpr float kLength = 1.5f;
    const float passed = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    // Drops the text in the frame that would carry it past 1.5 seconds.
    if (!m_risingText || kLength - m_risingText->seconds < passed)
        return m_risingText.reset();
    RisingText& text = *m_risingText;
    text.seconds += passed;
    // Moves by the same step in each frame, however long, while the fade below goes by time.
    text.rise += 1.5f;
    // The cast drops the fraction: a frame of 16 ms takes off 2 and not 2.72, so after 93 such
    // frames, when the text goes, 69 of 255 are left. The minimum keeps the unsigned value from
    // wrapping below 0.
    text.alpha -= std::min(text.alpha, static_cast<unsigned>(passed / kLength * 255));

    const auto draw = [&](const char* what, int amount, float lift, unsigned head, unsigned foot) {
        if (amount <= 0)
            return;
        const std::string line = what + std::to_string(amount);
        const RECTF& button = m_button.GetRect();
        DrawText(
            line,
            RectAt(button.left - 60, button.bottom + 40 + text.rise + lift, TextWidth(line), TextHeight()),
            {.colour = WithAlpha(head, text.alpha),
             .scale = 2.1f,
             .outline = WithAlpha(kBlack, text.alpha),
             .foot = WithAlpha(foot, text.alpha)});
    };
    draw("HP+", text.hp, 50, 0xE64528, 0xFFAB94);
    draw("MP+", text.mp, 0, 0x0794C9, 0x94DDFE);
}

void PotionButton::RenderBuyHpGuide(int textId) const
{
    const RECTF& button = m_button.GetRect();
    overlay::DrawPointer({Centre(button).x - 10, button.bottom - 28}, GetStringByID(textId), kPriceColour,
                         10);
}
