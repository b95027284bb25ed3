/*
 * Lets the player leaf through the kinds of sprites by style, showing a figure and a description
 * on each page. Choosing a style recounts the tabs and refills the list from the config table,
 * with the owned kinds in front; drawing then works from those entries. Figures come from the
 * player's own sprites where there are any, and otherwise from a store that is filled as pages are
 * drawn and emptied on closing.
 */
#include "Classes/screens/sprites/spritehandbookpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    WINDOW = 900,
    TITLE = 1000,
    FIRST_STYLE = 2000,  // the others 1000 further each
    TEXT_PANEL = 6000,
    FIGURE_PANEL = 7000,
    FIGURE = 7001,
    TEXT_BACKDROP = 7100,
    NAME = 8000,
    RACE = 8100,
    STRENGTHS = 8200,
    FIVE_STARS = 8300,
    BEST = 8400,
    SOURCE = 8500,
    PAGE_PANEL = 9000,
    PREVIOUS = 9100,
    PAGE = 9200,
    NEXT = 9300,
    PREVIOUS_ARROW = 9400,
    NEXT_ARROW = 9500,
    CLOSE = 10000,
};

enum Text {
    // Four ids in a row, for styles 0 to 3; 38404 right after them is already the count. The
    // labels of styles not chosen follow the same pattern from 38406.
    kFirstChosenStyle = 38400,
    kChosenCount = 38404,
    kTitle = 38405,
    kFirstStyle = 38406,
    kCount = 38410,
    kName = 38411,
    kRace = 38412,
    kStrengths = 38413,
    kFiveStars = 38414,
    kBest = 38415,
    kSource = 38416,
    kPage = 38418,
    kNext = 38419,
    kPrevious = 38420,
};

constexpr Dress kDress[] = {
    dress::Shade(0xC8000000),
    dress::Frame(WINDOW, "StaticNormal9"),
    dress::Frame(TEXT_PANEL, "StaticNormal3"),
    dress::Frame(PAGE_PANEL, "StaticNormal5"),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, kDialogTitle),
};
constexpr unsigned kDividers[] = {8001, 8101, 8201, 8301, 8401, 8501};

constexpr unsigned styleControl(int style)
{
    // Style 2 has its tab at 4000, its label at 4001 and its count at 4002.
    return FIRST_STYLE + 1000 * static_cast<unsigned>(style);
}

// By the first code of a cell.
std::string attributeName(const char* cell)
{
    constexpr std::pair<std::string_view, int> kNames[] = {
        {"HP", 30052}, {"MP", 30333}, {"AT", 30050}, {"DF", 30051},  {"HR", 30332}, {"MR", 30330},
        {"CT", 30774}, {"DK", 30161}, {"SB", 30776}, {"EXP", 31208}, {"RB", 10531}, {"BA", 10532},
        {"RA", 10533}, {"IG", 10535}, {"RD", 10536}, {"HT", 30715},  {"AK", 30716},
    };
    // A cell may list several codes separated by colons, but just the first one counts: "HP:AT"
    // gives the text 30052. An empty list gives an empty name, and an unknown code asks for text
    // 0.
    const auto codes = split_only(cell, ":");
    if (codes.empty())
        return "";
    const auto name = std::ranges::find(kNames, codes[0], &std::pair<std::string_view, int>::first);
    return GetStringByID(name == std::end(kNames) ? 0 : name->second);
}

float numberOf(const std::string& text)
{
    // Text that doesn't begin with a number gives 0, so such a part becomes an empty bar.
    return std::strtof(text.c_str(), nullptr);
}

// The lightest halfway down.
void drawTextBackdrop(const RECTF& rect)
{
    constexpr unsigned kDark = 0xFF1D140F, kLight = 0xFF55463C;
    // The vertical axis points up, so the half from the middle to bottom is the upper one. Both
    // halves have the same light colour where they meet, which hides the seam.
    const float middle = Centre(rect).y;
    const RECTF upper = {rect.left, rect.right, middle, rect.bottom},
                lower = {rect.left, rect.right, rect.top, middle};
    ga::graphics::RenderSolidQuad(&upper, kDark, kDark, kLight, kLight);
    ga::graphics::RenderSolidQuad(&lower, kLight, kLight, kDark, kDark);
}

}  // namespace

void CSpriteHandBookPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    // The layout's own colours have to be kept before the first choice, because
    // SetLeftPageTypeText() overwrites the colour of the chosen count and needs the old one to put
    // it back.
    for (int style = 0; style <= 3; ++style)
        m_countColours[style] = Get<ga::ui::Control>(styleControl(style) + 2).GetTextColor();
    OnClose(CLOSE);
    m_styles.Place({{styleControl(0), 0}, {styleControl(1), 0}, {styleControl(2), 0}, {styleControl(3), 0}},
                   [this](int) { SetLeftPageTypeText(); }, {.chosenIcon = 46, .icon = 47});
    m_entries.Place(FIGURE_PANEL, {.reach = 80, .canFlick = false, .endsWithin = true});
}

void CSpriteHandBookPage::Open()
{
    // The counts and the entries are read from the player, so without one the page stays shut.
    if (!GetMainPlayer())
        return;
    m_styles.SetChosen(0);
    SetLeftPageTypeText();
    BeginPopup();
}

void CSpriteHandBookPage::Close()
{
    Page::Close();
    // The entries and the figures made for them last only while the page is open; the next opening
    // builds them anew.
    m_entries.Clear();
    m_figures.clear();
}

void CSpriteHandBookPage::SetLeftPageTypeText()
{
    const CPlayer& player = Me();
    int owned[4] = {}, kinds[4] = {};
    // Styles 1 to 3 are counted singly and added into index 0, which stands for all of them.
    // Owning 2, 3 and 1 out of 5, 6 and 4 makes the first tab read 6 of 15.
    for (int style = 1; style <= 3; ++style) {
        std::map<int, int> types;
        CSpriteData::GetInstance()->GetTypeListByStytle(style, types);
        owned[0] += owned[style] = player.GetSpriteNumByType(style);
        kinds[0] += kinds[style] = static_cast<int>(types.size());
    }
    for (int style = 0; style <= 3; ++style) {
        const bool isChosen = style == m_styles.GetChosen();
        const unsigned label = styleControl(style) + 1, count = label + 1;
        const unsigned colour = isChosen ? kGoldText : m_countColours[style];
        SetText(label, GetStringByID((isChosen ? kFirstChosenStyle : kFirstStyle) + style));
        SetText(count, formatText(isChosen ? kChosenCount : kCount, owned[style], kinds[style]));
        ga::ui::Control& number = Get<ga::ui::Control>(count);
        number.SetTextColor(colour, colour, number.GetShadowColor());
    }
    // The list depends on the chosen style, so it is refilled whenever the tabs are written.
    InitData();
}

void CSpriteHandBookPage::InitData()
{
    std::vector<Entry> entries;
    const zConfigTable* table = GetSpriteBaseData();
    std::map<int, int> types;
    CSpriteData::GetInstance()->GetTypeListByStytle(m_styles.GetChosen(), types);
    for (const auto& [type, same] : types) {
        const auto text = [&](const char* column) { return GetStringByID(table->cellToInt32(type, column)); };
        Entry entry = {.type = type,
                       .isOwned = Me().GetSpriteByType(type) != nullptr,
                       .name = text("NAME"),
                       .race = text("RACE"),
                       .strengths = {{{attributeName(table->cell(type, "MAINAT")),
                                       table->cellToFloat(type, "MAINATPER")}}},
                       .fiveStars = attributeName(table->cell(type, "5STAR")),
                       .best = attributeName(table->cell(type, "BEST")),
                       .source = text("GETPATH")};
        const auto extras = split_only(table->cell(type, "EXAT"), ":");
        const auto parts = split_only(table->cell(type, "EXATPER"), ":");
        // Names and parts belong together by position, so they are taken only if both cells have
        // equally many and at least two. Otherwise the two extra strengths keep an empty name and
        // a part of 0. Those past the second are ignored.
        if (extras.size() >= 2 && extras.size() == parts.size()) {
            for (size_t i = 0; i < 2; ++i)
                entry.strengths[i + 1] = {attributeName(extras[i].c_str()), numberOf(parts[i])};
        }
        entries.push_back(std::move(entry));
    }
    // Brings the owned kinds to the front and leaves both groups in ascending order of type, as
    // the map gave them.
    std::ranges::stable_partition(entries, &Entry::isOwned);
    // The old page number belonged to the list that is being replaced and could lie past the end
    // of a shorter one.
    m_entries.TurnTo(0);
    m_entries.Set(std::move(entries));
}

void CSpriteHandBookPage::Update()
{
    const int page = m_entries.GetIndex(), count = static_cast<int>(m_entries.size());
    // The index counts from 0 and the display from 1. With an empty list the minimum turns the 1
    // into 0, so it reads page 0 of 0.
    SetText(PAGE, formatText(kPage, std::min(page + 1, count), count));
    SetText(PREVIOUS, page > 0 ? GetStringByID(kPrevious) : "");
    SetText(NEXT, page + 1 < count ? GetStringByID(kNext) : "");
}

// Drawing

void CSpriteHandBookPage::DrawGround()
{
    m_styles.Draw();
    drawTextBackdrop(RectOf(TEXT_BACKDROP));
    for (const unsigned divider : kDividers)
        DrawDivider(RectOf(divider), 0x80000000, 0x80FFFFFF);
    // The figures move sideways with the pages by dx, whereas the description below is drawn in
    // place for the current entry alone.
    m_entries.Draw([this](const Entry& entry, int, float dx) { drawFigure(entry, dx); });

    const int page = m_entries.GetIndex();
    const auto count = static_cast<int>(m_entries.size());
    if (page > 0)
        DrawIcon(RectOf(PREVIOUS_ARROW), 7, 58);
    if (page + 1 < count)
        DrawIcon(RectOf(NEXT_ARROW), 7, 59);
    // Null when there is nothing to show, as with an empty list; then the description is left out.
    if (const Entry* entry = m_entries.GetShown(0))
        drawEntry(*entry);
}

void CSpriteHandBookPage::drawFigure(const Entry& entry, float dx)
{
    DrawPicture(Moved(RectOf(FIGURE_PANEL), dx, 0), m_backdrop.Get(), kWhite, !entry.isOwned);
    CSpirit* sprite = Me().GetSpriteByType(entry.type);
    if (!sprite) {
        // Made when a page first draws it and kept by type, so that turning pages doesn't create
        // it again. If creation gives null, the place stays empty and the next drawing tries once
        // more.
        std::unique_ptr<CSpirit>& figure = m_figures[entry.type];
        if (!figure)
            figure = CSpirit::CreateSpirit(entry.type);
        sprite = figure.get();
    }
    if (sprite)
        DrawSpriteFigure(*sprite, Moved(RectOf(FIGURE), dx, 0));
}

void CSpriteHandBookPage::drawEntry(const Entry& entry)
{
    const TextStyle style = {.scale = 0.9f, .align = Align::Left};
    DrawText(formatText(kName, entry.name), RectOf(NAME), style);
    DrawText(formatText(kRace, entry.race), RectOf(RACE), style);
    DrawText(formatText(kFiveStars, entry.fiveStars), RectOf(FIVE_STARS), style);
    DrawText(formatText(kBest, entry.best), RectOf(BEST), style);
    DrawText(formatText(kSource, entry.source), RectOf(SOURCE), style);
    drawStrengths(entry);
}

// The label on the left, and beside it a bar each, below one another.
void CSpriteHandBookPage::drawStrengths(const Entry& entry)
{
    constexpr unsigned kBars[] = {95, 94, 93};
    const TextStyle style = {.scale = 0.9f, .align = Align::Left};
    const RECTF& area = RectOf(STRENGTHS);
    // Three equal rows. The label takes the first 16.5 percent of the width, the names reach to 42
    // percent, and the bars fill the rest.
    const float height = area.Height() / 3, name = area.left + area.Width() * 0.165f,
                bar = area.left + area.Width() * 0.42f;
    DrawText(kStrengths, {area.left, name, area.bottom - height, area.bottom}, style);
    for (size_t i = 0; i < entry.strengths.size(); ++i) {
        // Rows go downwards from the upper edge: in an area from 0 to 90 the rows are 30 high, and
        // the second one spans 30 to 60.
        const float top = area.bottom - height * static_cast<float>(i + 1);
        DrawText(entry.strengths[i].name, {name, bar, top, top + height}, style);
        // The part comes straight from the config table, so it is held between 0 and 1 to keep the
        // bar within its frame.
        DrawBar(Grow({bar, area.right, top, top + height}, 0, -height / 4),
                std::clamp(entry.strengths[i].part, 0.0f, 1.0f), 0, kBars[i]);
    }
}
