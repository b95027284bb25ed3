#include "Classes/screens/modes/reward_groups.h"

#include "Classes/kit/goods_cell.h"
#include "ga/ui/scrollbar.h"

namespace {

constexpr float kRowGap = 20;
constexpr TextStyle kName = {.colour = 0xFFFFE8C2, .outline = kBlack, .foot = 0xFFFF7800};

}  // namespace

void RewardGroups::Place(unsigned window, unsigned heading, std::array<unsigned, kColumns> cells,
                         unsigned scrollbar)
{
    m_heading = heading;
    m_cells = cells;
    m_scroller.Place(window);
    m_scroller.Drive(scrollbar, true);
    m_page.Enable(scrollbar, false);
}

void RewardGroups::Set(std::vector<RewardGroup> groups)
{
    m_groups = std::move(groups);
    float length = 0;
    for (const RewardGroup& group : m_groups)
        length += heightOf(group);
    m_scroller.SetLength(length);
    m_scroller.Reset();
}

float RewardGroups::heightOf(const RewardGroup& group) const
{
    const auto rows = static_cast<float>((group.goods.size() + kColumns - 1) / kColumns);
    return m_page.RectOf(m_heading).Height() +
           (rows > 0 ? rows * (m_page.RectOf(m_cells[0]).Height() + kRowGap) - kRowGap : 0);
}

void RewardGroups::Draw()
{
    const Clip clip = m_scroller.Show();
    const float pitch = m_page.RectOf(m_cells[0]).Height() + kRowGap;
    float y = 0;
    for (const RewardGroup& group : m_groups) {
        const auto place = [&](unsigned control, float row) {
            return m_scroller.Scrolled(Moved(m_page.RectOf(control), 0, -y - row * pitch));
        };
        if (const RECTF heading = place(m_heading, 0); m_scroller.IsInSight(heading)) {
            DrawIcon(heading, 10, 1);
            DrawText(group.name, heading, kName);
        }
        for (size_t i = 0; i < group.goods.size(); ++i) {
            const RECTF cell = place(m_cells[i % kColumns], static_cast<float>(i / kColumns));
            if (m_scroller.IsInSight(cell))
                DrawGoodsWithTip(m_page, group.goods[i], cell, {.frame = Framed::ByType, .countScale = 0.8f});
        }
        y += heightOf(group);
    }
}
