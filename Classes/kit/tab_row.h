// Tabs over controls of the layout, of which one is chosen.
//
//     m_tabs.Place({{3100, kAll}, {3101, kEquipment}}, [this](int tab) { fill(tab); });  // in Build
//     m_tabs.Draw();
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/page.h"

struct TabLook {
    unsigned imageSet = 0;
    unsigned chosenIcon = 130;  // 0 for none: the layout shows a button there
    unsigned icon = 131;
    const char* style = nullptr;    // of a button, which the chosen one shows pushed, in place of the icons
    bool paintsChosenOnly = false;  // the layout shows the others
    TextStyle text = {.colour = kBlueText, .scale = 1.2f};
    unsigned chosenColour = 0;  // of its text, if that differs
    bool isUpright = false;     // a character a line
    // Controls as wide as a line of its text may be, and as high as it is; 0 where the text itself tells.
    unsigned lineWidth = 0;
    unsigned lineHeight = 0;
    float drop = 0;      // how much lower than in its middle the text stands
    float heldGrow = 0;  // how much its plate reaches beyond each side while a finger is on it
    Fires when = Fires::OnTap;
    int sound = kButtonSound;  // of a tab that opens
};
inline constexpr TabLook kSideTabs = {
    .chosenIcon = 46, .icon = 47, .text = {.colour = kGoldText}, .isUpright = true};

class TabRow {
public:
    struct Tab {
        unsigned control;
        int text;
        unsigned label = 0;  // the control that holds the text, wrapped to its width; 0 for the tab itself
    };

    explicit TabRow(Page& page) : m_page(page) {}

    // `chosen` is called when the player has chosen another one.
    void Place(std::vector<Tab> tabs, std::function<void(int tab)> chosen, const TabLook& look = {});
    // Asked before that; it tells the player why not.
    void SetGate(std::function<bool(int tab)> allows) { m_allows = std::move(allows); }
    void ShowTab(int tab, bool show) { m_tabs.at(tab).isShown = show; }
    // For one that shows a number.
    void SetLabel(int tab, std::string_view label);

    int GetChosen() const { return m_chosen; }
    // Without gate or call.
    void SetChosen(int tab) { m_chosen = tab; }
    // As if the player had pressed it. False when it stays closed, or is open.
    bool Choose(int tab);

    void Draw();

private:
    struct Shown {
        unsigned control;
        unsigned label;
        std::vector<std::string> lines;
        bool isShown = true;
    };

    void drawPlate(const RECTF& rect, bool isChosen) const;
    void drawLabel(const Shown& tab, TextStyle text) const;

    Page& m_page;
    std::vector<Shown> m_tabs;
    TabLook m_look;
    std::function<void(int)> m_onChosen;
    std::function<bool(int)> m_allows;
    int m_chosen = 0;
};
