/*
 * Three lists in the shared overlays object hold what is to be shown: free functions append
 * entries, and the Draw of each list paints them, ages them and drops those whose alpha has run
 * out. An entry carries its own scale, rise and alpha, so nothing else has to track its progress.
 * Tips and notices start at once, while property changes queue behind one another and also depend
 * on a flag that Draw itself switches on and off.
 */
#include "Classes/session/overlays/tips.h"

#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

class CPackagePage;
class CUnionHallPage;
class CWingInfo;
class CWingMain;
class CWingUpdate;

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::math::saturate;

namespace {

// In the middle across, on whole units.
void drawRisen(const std::string& text, float height, float rise, const TextStyle& style)
{
    const POINTF foot = OnScreen(0.5f, height);
    DrawText(text, std::trunc(foot.x - std::trunc(TextWidth(text)) * style.scale / 2),
             std::trunc(foot.y + rise), style);
}

// Image sets that the digits and the labels are taken from.
constexpr unsigned kDigits = 1;
constexpr unsigned kLabels = 25;
constexpr int kKindWithoutAmount = 11;
constexpr float kRestingScale = 2.1f;

// Kinds count from 1, and each row holds the icon for a gain, then the one for a loss: kind 3
// gives 46 or 54. A kind outside the table gives 0.
unsigned labelOf(int kind, bool isGain)
{
    constexpr unsigned kIcons[][2] = {{52, 60}, {45, 53}, {46, 54}, {47, 55}, {50, 58}, {51, 59},
                                      {48, 56}, {49, 57}, {70, 70}, {71, 71}, {80, 80}};
    return kind >= 1 && kind <= std::ssize(kIcons) ? kIcons[kind - 1][isGain ? 0 : 1] : 0;
}

bool isChangingPageOpen()
{
    return IsPageOpen<CPackagePage>() || IsPageOpen<CUnionHallPage>() || IsPageOpen<CWingUpdate>() ||
           IsPageOpen<CWingInfo>() || IsPageOpen<CWingMain>();
}

// From scale 4 the change shrinks by 1.9 in 0.2 seconds to the resting scale, and then loses 255
// of alpha in a second. The clamp to exactly kRestingScale lets the test for fading succeed, and
// the clamp to 0 is what PropertyChanges::Draw relies on when it erases.
void advance(PropertyChanges::Change& change)
{
    const float seconds = FrameMs() / 1000;
    if (change.scale <= kRestingScale)
        change.alpha = std::max(change.alpha - saturate<int>(seconds * 255), 0);
    change.rise += seconds * 150;
    change.scale = std::max(change.scale - seconds / 0.2f * 1.9f, kRestingScale);
}

void draw(const PropertyChanges::Change& change)
{
    constexpr float kStep = 0.8f;
    const unsigned colour = WithAlpha(kWhite, static_cast<unsigned>(change.alpha));
    const POINTF middle = OnScreen(0.5f, 0.3f);
    const POINTF foot{middle.x, middle.y + change.rise};
    const RECTF label = IconAt(foot, kLabels, change.labelIcon, change.scale);
    // Without an amount the label stands alone, moved left by half its width to be centred.
    if (!change.amount)
        return DrawIcon(Moved(label, -label.Width() / 2, 0), kLabels, change.labelIcon, colour);

    // The last digit begins where a centred row would end.
    const std::string digits = std::to_string(*change.amount);
    const RECTF digit = IconAt(foot, kDigits, change.zeroIcon, change.scale);
    // With a digit 10 wide, three digits and a label 40 wide, step is 8, row is 24 and first is 32
    // - 16 = 16. The digits begin at 16, 24 and 32, and the label fills -24 to 16.
    const float step = digit.Width() * kStep;
    const float row = step * static_cast<float>(digits.size());
    const float first = (row + label.Width()) / 2 - (row - step);
    DrawDigits(digits, Moved(digit, first, 0),
               {.step = kStep, .imageSet = kDigits, .zero = change.zeroIcon, .colour = colour});
    DrawIcon(Moved(label, first - label.Width(), 0), kLabels, change.labelIcon, colour);
}

}  // namespace

void AddTip(const std::string& text, unsigned colour, unsigned colour2, float scale)
{
    GetOverlays().tips.m_tips.push_back({text, colour, colour2, scale});
}

void AddTip(const std::string& text, unsigned colour, float scale)
{
    AddTip(text, colour, colour, scale);
}

void AddTip(int textId, unsigned colour, float scale)
{
    AddTip(GetStringByID(textId), colour, scale);
}

// Alpha goes 255, 245 and so on down to 5, so a tip is drawn 26 times. Erasing at 0 or below in
// the same call keeps a negative alpha from reaching the cast to unsigned.
void FloatingTips::Draw()
{
    for (Tip& tip : m_tips) {
        const auto alpha = static_cast<unsigned>(tip.alpha);
        drawRisen(tip.text, 0.3f, tip.rise,
                  {.colour = WithAlpha(tip.colour, alpha),
                   .scale = tip.scale,
                   .foot = WithAlpha(tip.colour2, alpha)});
        tip.rise += 3.5f;
        tip.alpha -= 10;
    }
    std::erase_if(m_tips, [](const Tip& tip) { return tip.alpha <= 0; });
}

void SkillUpAndLearn(int skill, int level, bool isUpgrade)
{
    constexpr int kUpgraded = 40050;
    constexpr int kLearned = 40051;
    const zConfigTable* skills = GetSkillTable();
    if (!skills)
        return;
    // The table holds the number of the name's text, not the name itself.
    const char* name = GetStringByID(skills->cellToInt32(skill, "SKILLNAME"));
    // Five levels make one step of the first number: level 13 is told as 3 and 4.
    const std::string text =
        isUpgrade ? formatText(kUpgraded, name, level / 5 + 1, level % 5 + 1) : formatText(kLearned, name);
    GetOverlays().skillNotices.m_notices.push_back({std::string(ga::language::cutText(text, 63))});
}

void SkillNotices::Draw()
{
    for (Notice& notice : m_notices) {
        const auto alpha = static_cast<unsigned>(notice.alpha);
        drawRisen(notice.text, 0.15f, notice.rise,
                  {.colour = WithAlpha(0x00FF00, alpha),
                   .scale = notice.scale,
                   .outline = WithAlpha(kBlack, alpha)});
        if (notice.scale >= 2)
            notice.scale -= 0.1f;
        // The height serves as a distance here: if it is 192, the notice stops at 195 and only
        // then fades. Shrinking goes on independently of this.
        if (notice.rise <= OnScreen(0, 0.3f).y)
            notice.rise += 5;
        else
            notice.alpha -= 10;
    }
    std::erase_if(m_notices, [](const Notice& notice) { return notice.alpha <= 0; });
}

void SetFourPorpertyChange(int kind, int change)
{
    std::optional<int> amount;
    if (kind != kKindWithoutAmount)
        amount = saturate<int>(std::abs(int64_t{change}));
    GetOverlays().propertyChanges.m_changes.push_back(
        {amount, change > 0 ? 80u : 110u, labelOf(kind, change > 0)});
}

void SetIsRenderProperty(bool on)
{
    GetOverlays().propertyChanges.m_isShowing = on;
}

// While the flag is off, waiting changes either switch it on, if a fitting page is open, or are
// thrown away. An empty list switches it off again, so SetIsRenderProperty(true) has to be joined
// by a change before the next Draw. Once on, it no longer depends on the page.
void PropertyChanges::Draw()
{
    if (m_changes.empty() || !m_isShowing) {
        m_isShowing = !m_changes.empty() && isChangingPageOpen();
        if (!m_isShowing)
            m_changes.clear();
        return;
    }
    std::erase_if(m_changes, [](const Change& change) { return change.alpha == 0; });
    // Changes start in order, so the fading ones are at the front, and one more than their count
    // may move. With three waiting, the second starts once the first has fallen to 200 or less.
    const auto fading =
        std::ranges::count_if(m_changes, [](const Change& change) { return change.alpha < 201; });
    for (std::ptrdiff_t i = 0; i < std::min(fading + 1, std::ssize(m_changes)); ++i) {
        advance(m_changes[static_cast<size_t>(i)]);
        draw(m_changes[static_cast<size_t>(i)]);
    }
}
