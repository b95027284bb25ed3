// One piece of equipment in words and pictures, over a block of a page's controls.
//
//     EquipPanel m_left{*this};
//     m_left.Place(1000, kDescribedPanel);  // in Build
//     m_left.Set(item, EquipPlace::Worn);
//     m_left.Draw();
#pragma once

#include <array>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/goods_text.h"

struct EquipHole {
    bool isOpen = false;
    GoodsInfo gem;
};
// Six for gems, and the last one for a crystal.
using EquipHoles = std::array<EquipHole, 7>;
EquipHoles HolesOf(const CGoods& item);

// What a panel tells of a piece beside its lines.
struct EquipDesc : Equip {
    EquipDesc() = default;
    explicit EquipDesc(const CGoods& item);

    std::string GetOccupationName() const;
    // Whether the main player may wear it.
    bool IsForHisOccupation() const;
    bool IsForHisLevel() const;

    std::string uuid;  // "" for a kind of equipment
    std::string name;
    unsigned nameColour = kWhite;
    QualityGrade grade = {};
    int levelLimit = 0;
    int occupation = 0;  // 0: any
    bool hasPower = true;
    int power = 0;
    EquipHoles holes;
    int holesShown = 0;
};

// Shown by a tag.
enum class EquipPlace { Elsewhere, InBag, Worn };

struct EquipPanelLook {
    const char* frame = "StaticNormal8";
    const char* head = "StaticNormal3";
    unsigned holeFrame = 28;      // an icon
    bool isCompact = false;       // labels and values share their lines, and the stars are told, too
    bool hasCrystalFirst = true;  // before the extra properties
    float margin = 8;             // of the lines
    DescStyle lines = kEquipDesc;
};
inline constexpr EquipPanelLook kDescribedPanel;
inline constexpr EquipPanelLook kSecondDescribedPanel = {.hasCrystalFirst = false, .margin = 5};
inline constexpr EquipPanelLook kComparedPanel = {
    .frame = "GroupBoxNormal", .holeFrame = 61, .isCompact = true, .margin = 5, .lines = kComparedDesc};
inline constexpr EquipPanelLook kSecondComparedPanel = {.frame = "StaticNormal3",
                                                        .head = "GroupBoxNormal",
                                                        .holeFrame = 61,
                                                        .isCompact = true,
                                                        .hasCrystalFirst = false,
                                                        .margin = 5,
                                                        .lines = kComparedDesc};

class EquipPanel {
public:
    explicit EquipPanel(Page& page) : m_page(page), m_text(page) {}

    void Place(unsigned first, const EquipPanelLook& look);
    // The recommended piece's values are shown beside its own.
    void Set(const CGoods& item, EquipPlace place, const std::optional<MainValues>& recommended = {});
    void Set(EquipDesc desc, DescLines lines, EquipPlace place);
    void Clear() { m_isSet = false; }

    // False while it shows nothing.
    explicit operator bool() const { return m_isSet; }
    const EquipDesc& Get() const { return m_desc; }
    // For who writes the lines himself.
    const DescStyle& GetStyle() const { return m_look.lines; }
    float GetTextWidth() const { return m_text.GetWidth(); }

    void Draw();

private:
    const RECTF& at(unsigned control) const { return m_page.RectOf(m_first + control); }
    void write(std::string_view text, unsigned control, unsigned colour, float scale) const;
    void drawGoods();
    void drawFacts() const;
    void drawCompactFacts() const;

    Page& m_page;
    unsigned m_first = 0;
    EquipPanelLook m_look;
    bool m_isSet = false;
    EquipDesc m_desc;
    EquipPlace m_place = EquipPlace::Elsewhere;
    DescView m_text;
    ga::ui::Effect m_sparkles[3];  // gem, star, level
};

// Ten stars, of which two controls show the first and the second place.
void DrawStarRow(const RECTF& first, const RECTF& second, int stars);
// So many holes, in the same way: their frames, then what they hold.
void DrawHoleFrames(const RECTF& first, const RECTF& second, int count, unsigned icon);
void DrawHoles(const RECTF& first, const RECTF& second, const EquipHoles& holes, int count);
