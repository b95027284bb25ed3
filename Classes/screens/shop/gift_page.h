// What the pages share that advertise the gifts for a recharge: they list goods, tell what these add to what
// the player wears, and lead to the mall. The server grants the gifts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class zConfigTable;

inline constexpr TextStyle kGiftText = {
    .colour = 0xFFFFF5DA, .scale = 0.9f, .align = Align::Left, .foot = 0xFFFFA052};
inline constexpr TextStyle kGiftBlue = {
    .colour = 0xFF66FFFF, .scale = 1.2f, .align = Align::Left, .foot = 0xFF0066CC};
inline constexpr TextStyle kGiftPurple = {
    .colour = 0xFFEFB9EA, .scale = 1.1f, .align = Align::Left, .foot = 0xFFDC51CE};
inline constexpr TextStyle kGiftGreen = {
    .colour = 0xFFBBF4B7, .scale = 1.1f, .align = Align::Left, .foot = 0xFF12E917};
inline constexpr TextStyle kGiftTitle = {.colour = 0xFFFFF26C, .scale = 1.5f, .foot = 0xFFFF6A05};

// The goods that a pattern such as "sword_%s" means for the player's occupation; "" for one without any.
std::string GiftOfOccupation(std::string_view pattern);
// What he has paid so far.
int GetTotalRecharge();

// Two texts side by side, each in its own style.
void DrawPair(std::string_view first, const TextStyle& style, std::string_view second,
              const TextStyle& secondStyle, const RECTF& rect, float gap = 0);
// Line below line, each as high as the rectangle, which is the place of the first.
void DrawGiftLines(const std::vector<std::string>& lines, const RECTF& rect, const TextStyle& style);

class RechargeGiftPage : public Page {
public:
    using Dialog::Open;
    void Open(bool popup) override;
    void Close() override;

protected:
    struct Style {
        int hint = 0;            // a text beside the gifts
        const char* guide = "";  // begins in the mall
        int tipMode = 1;         // of the goods
    };
    // More than the piece that he wears.
    struct Gain {
        int label;
        int64_t value;
        const TextStyle& labelStyle;
        const TextStyle& valueStyle;
    };

    // First thing in Build.
    void Furnish(const Style& style);
    // Its data; without them it stays closed.
    virtual bool InitData() = 0;
    virtual void FreeModels() {}

    // By the rows of a table from 1 on. The last one that depends on the occupation names the gift.
    void ReadGifts(const zConfigTable& table, bool leavesOutNone);
    const std::string& GetGiftName() const { return m_giftName; }

    void DrawBackdrop();
    void DrawTitle(std::string_view title);
    // Those above 0, below a heading.
    void DrawGains(std::initializer_list<Gain> gains);
    void DrawGifts();
    void DrawRechargeLight();

private:
    Style m_style = {};
    std::vector<Goods> m_gifts;
    std::string m_giftName;
    unsigned m_tint = 0;
    PagePicture m_backdrop{*this, "interfacetexture/bj_2.png"};
    SeqAnim m_halo{47};
    SeqAnim m_light{16};
};
