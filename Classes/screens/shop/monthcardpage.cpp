/*
 * Shows what one or two cards give and notifies the server when the player takes it.
 * OpenGetMonthCardReward hands the numbers to SetData before it queues the page, and DrawOver lays
 * out the resulting lines anew at each drawing.
 */
#include "Classes/screens/shop/monthcardpage.h"

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"

namespace {

enum Id { HALO = 1001, CARD = 1002, TITLE = 1003, FIRST_REWARD = 1004, PLATE = 1005, TAKE = 2001 };

// Each label has its amount behind it.
enum Text { kSuperTitle = 180385, kMonthReward = 180942, kSuperReward = 180944, kMonthTitle = 180958 };

constexpr float kDegreesPerSecond = 30;
constexpr TextStyle kLabel = {.colour = kBlueText, .align = Align::Left};
constexpr float kIngotWidth = 33.3f, kIngotHeight = 28.8f;

}  // namespace

void OpenGetMonthCardReward(int month, int monthFirst, int monthSecond, int super, int superFirst,
                            int superSecond)
{
    if (CMonthCardPage* page = GetPage<CMonthCardPage>()) {
        page->SetData(month, monthFirst, monthSecond, super, superFirst, superSecond);
        GameManager::GetInstance()->AddPopDialog(page);
    }
}

void CMonthCardPage::Build()
{
    Center();
    Wear(std::array{dress::Shade()});
    OnClick(TAKE, kNoSound, [this] {
        SendNotifyToServer("notify_getmonthcardreward", "");
        Close();
    });
}

void CMonthCardPage::SetData(int month, int monthFirst, int monthSecond, int super, int superFirst,
                             int superSecond)
{
    m_hasMonthCard = month > 0;
    // Without this, a second call would add its lines to those of the first.
    m_rewards.clear();
    // The format is the text after the label: 180943 for the label 180942.
    if (month > 0)
        m_rewards.push_back(
            {kMonthReward, ga::language::formatText(kMonthReward + 1, monthFirst, monthSecond)});
    if (super > 0)
        m_rewards.push_back(
            {kSuperReward, ga::language::formatText(kSuperReward + 1, superFirst, superSecond)});
}

void CMonthCardPage::DrawOver()
{
    DrawHalo(RectOf(HALO), m_halo.Get(), kDegreesPerSecond);
    DrawIcon(Grow(RectOf(CARD), 5), 0, 83);
    // With both cards the month card decides picture and title, while both rewards are listed
    // below.
    DrawIcon(RectOf(CARD), m_hasMonthCard ? 35 : 27, m_hasMonthCard ? 32 : 48);
    DrawIcon(RectOf(PLATE), 10, 37);
    DrawText(m_hasMonthCard ? kMonthTitle : kSuperTitle, RectOf(TITLE), kDialogTitle);
    RECTF line = RectOf(FIRST_REWARD);
    for (const Reward& reward : m_rewards) {
        DrawText(reward.label, line, kLabel);
        // The ingot starts where the label ends, so the row fits a label of any length.
        const float x = line.left + TextWidth(ga::language::GetStringByID(reward.label), kLabel);
        DrawIcon(RectAt(x, Centre(line).y - TextHeight() / 2 - 3, kIngotWidth, kIngotHeight), 0, 29);
        // Moved wants an offset, not a position: with line.left 100 and a label 80 wide, x is 180
        // and the amount moves by 113.3 to 213.3.
        DrawText(reward.amount, Moved(line, x + kIngotWidth - line.left, 0), kLabel.Coloured(0xFFCCC3BA));
        // y grows upwards, so the next row takes a negative step.
        line = Moved(line, 0, -line.Height());
    }
}
