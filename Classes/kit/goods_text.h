// Goods described in lines: coloured texts and icons under headings, in a window that a finger scrolls.
//
//     DescView m_lines{*this};
//     m_lines.Place(AREA, kGoodsDesc);  // in Build
//     m_lines.Set(DescribeItem(item, {DescSection::Base, DescSection::Story}, kGoodsDesc,
//     m_lines.GetWidth())); m_lines.Draw();
#pragma once

#include <array>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/data/good_property.h"
#include "Classes/kit/scroller.h"

class CGoods;

// A text, or an icon.
struct DescPiece {
    std::string text;
    unsigned colour = kWhite;
    float x = 0;  // from the left edge of the lines
    unsigned imageSet = 0;
    int icon = -1;
    bool isChanged = false;  // it shows what a preview says
};
struct DescLine {
    std::vector<DescPiece> pieces;
    bool isHeading = false;
};
using DescLines = std::vector<DescLine>;

struct DescStyle {
    enum class Power { None, OfStones, OfEquipment };

    float scale = 1;  // of the texts
    const char* label = "%s: ";
    bool hasBars = false;       // behind the headings
    bool endsSections = false;  // with an empty line
    bool isForEquipment = true;
    bool hasPenetration = true;
    Power power = Power::None;  // the line of the item's total one
    unsigned heading = 0xFFFAB81A;
    unsigned baseLabel = 0xFFCCC3BA;
    unsigned extraLabel = 0xFFCCC3BA;
    unsigned value = 0xFFCCC3BA;
    unsigned gain = 0xFF00FF18;
    unsigned manaGain = 0xFF00FF18;  // of mana recovery
    unsigned crystal = 0xFFCCC3BA;
    unsigned story = 0xFF6A6A6A;
};
// Of things in the bag, of equipment, of equipment beside another piece, and of what one inherits.
inline constexpr DescStyle kGoodsDesc = {.endsSections = true,
                                         .isForEquipment = false,
                                         .power = DescStyle::Power::OfStones,
                                         .heading = 0xFF00CC00,
                                         .baseLabel = 0xFFEB4800,
                                         .extraLabel = 0xFFF0E800,
                                         .value = 0xFFEFE3D0,
                                         .crystal = 0xFFCE1900,
                                         .story = 0xFFCBBEAA};
inline constexpr DescStyle kEquipDesc = {
    .scale = 0.8f, .label = "%s     ", .hasBars = true, .power = DescStyle::Power::OfEquipment};
inline constexpr DescStyle kComparedDesc = {.scale = 0.8f, .label = "%s     "};
inline constexpr DescStyle kInheritDesc = {.scale = 0.8f,
                                           .hasBars = true,
                                           .endsSections = true,
                                           .hasPenetration = false,
                                           .gain = 0xFF00FE00,
                                           .manaGain = 0xFFFF5400};

// Puts lines together, piece after piece.
class DescWriter {
public:
    DescWriter(const DescStyle& style, float width) : m_style(style), m_width(width) {}

    void Heading(int textId);
    void Heading(std::string text, unsigned colour);
    // Begins a line.
    void Start() { m_lines.emplace_back(); }
    void Label(std::string_view name, unsigned colour);
    DescPiece& Add(std::string text, unsigned colour, float gap = 0);
    void AddIcon(unsigned imageSet, int icon, float gap = 0);
    // Lines of their own, broken to the width; the second takes the markup of goods texts.
    void Wrap(std::string_view text, unsigned colour);
    void Markup(const std::string& text, unsigned colour);
    void EndSection();

    DescLines Take() { return std::move(m_lines); }

private:
    float end() const;

    const DescStyle& m_style;
    const float m_width;
    DescLines m_lines;
};

// The base properties of equipment, in their order.
inline constexpr std::array kMainProperties = {EGP_BASEATTACKADD, EGP_BASEDEFENSEADD, EGP_BASEHP,
                                               EGP_BASEMP,        EGP_BASE_HPRECOVER, EGP_BASE_HMRECOVER};
using MainValues = std::array<int, kMainProperties.size()>;
// The name that descriptions give to a base property; 0 for one that they don't list.
int BasePropertyText(EGoodProperty property);

enum class DescSection { Base, Extra, Stars, Gems, Crystal, Story };

// What to show in place of an item's own.
struct DescPreview {
    int level = 0;  // these from 1 on
    int stars = 0;
    std::optional<MainValues> recommended = {};  // another piece's, beside its own
};

// A section without anything to tell is left out.
DescLines DescribeItem(const CGoods& item, std::initializer_list<DescSection> sections,
                       const DescStyle& style, float width, const DescPreview& preview = {});

// Above the sections: the name, and of equipment its power and quality; then whom the goods are for.
DescLines DescribeHeader(const CGoods& item);

// Of EGP_QUALITY.
struct QualityGrade {
    const char* name = "";
    unsigned colour = 0;
};
QualityGrade GetGoodsQualityNameAndColorByQuality(int quality);

// Of the names of gems, and of what a piece becomes: the colours that notices give to goods.
unsigned GetStoneNameColour(int quality);
// The first line in the middle of a bar, the others from an upper left corner on.
void DrawHeader(const DescLines& header, const RECTF& name, POINTF others);
// Has a control say, in its middle, what selling an item brings back; of a stack for each.
void ShowWorth(Page& page, unsigned control, const CGoods& item);

class DescView : public Scroller {
public:
    using Scroller::Scroller;

    void Place(unsigned area, const DescStyle& style, float margin = 5);
    const DescStyle& GetStyle() const { return m_style; }
    // Of the lines to write.
    float GetWidth() const { return GetArea().Width() - 20; }
    void Set(DescLines lines);
    const DescLines& Get() const { return m_lines; }
    // Pieces that are changed take this colour, if it isn't 0.
    void Draw(unsigned changedColour = 0);

private:
    float heightOf(const DescLine& line) const;

    DescStyle m_style;
    float m_margin = 0;
    DescLines m_lines;
};
