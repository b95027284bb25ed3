/*
 * Shows a length of time and a grid of up to 14 gains, with empty slots for the rest. Open()
 * clears the list, so SetMiningRewardData() has to come after it; called before, its time text
 * would stay but its gain would be lost.
 */
#include "Classes/screens/modes/events/guajirewardpage.h"

#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"

using ga::language::GetStringByID;

namespace {

enum Id { CLOSE = 1005, LINE = 1307, TIME = 1309, SLOTS = 1500, CONFIRM = 2000 };
enum Text { kHours = 180181, kMinutes = 180182, kSeconds = 180183 };

constexpr int kSlots = 14;

constexpr Dress kDress[] = {
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Frame(1001, "StaticNormal3"),
    dress::Frame(1002, "StaticNormal3"),
    dress::Icon(1003, 0, 189),
};

}  // namespace

void CGuaJiRewardPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    OnClick(CONFIRM, kNoSound, [this] { Close(); });
}

void CGuaJiRewardPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    m_goods.clear();
    BeginPopup();
}

void CGuaJiRewardPage::Close()
{
    m_goods.clear();
    ShowWindow(false);
}

void CGuaJiRewardPage::SetMiningRewardData(unsigned seconds, unsigned count)
{
    // Split into hours, minutes and seconds without padding: 3725 gives 1, 2 and 5.
    SetText(TIME, std::to_string(seconds / 3600) + GetStringByID(kHours) + std::to_string(seconds / 60 % 60) +
                      GetStringByID(kMinutes) + std::to_string(seconds % 60) + GetStringByID(kSeconds));
    // Each call adds a slot while the time text is replaced, so two calls in one opening show two
    // gains and the later time.
    Goods& gain = m_goods.emplace_back();
    gain.imageSet = 26;
    gain.icon = 31;
    // A count above the largest int stays at that limit and doesn't turn negative.
    gain.count = ga::math::saturate<int>(count);
}

void CGuaJiRewardPage::DrawUnder()
{
    const RECTF& line = RectOf(LINE);
    DrawDivider({line.left, line.right, line.top, line.top + 1}, 0xFF201913, 0xFF4E473D);
    for (int i = 0; i < kSlots && std::ssize(m_goods) <= kSlots; ++i) {
        // The slots need consecutive control numbers, 1500 to 1513.
        const RECTF& slot = RectOf(SLOTS + static_cast<unsigned>(i));
        if (i < std::ssize(m_goods))
            DrawGoods(m_goods[i], slot, {.frame = Framed::Never, .countScale = 0.8f});
        else
            DrawIcon(slot, 0, 83);
    }
}
