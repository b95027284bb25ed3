// The titles that there are, on a tab a type: first those that the main player has, which a tap puts on or
// takes off.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/kinetic_list.h"

class CPlayer;

class TitleList {
public:
    static constexpr int kTabs = 3;

    explicit TitleList(Page& page) : m_page(page), m_list(page) {}

    // Over the controls of the bag's layout.
    void Place();
    // Reads the titles anew.
    void FreshTitle();
    // From its start.
    void ShowTab(int tab);
    // Where a tap wears the title, counted from the list's corner; scrolls to it. All 0 without it.
    RECTF Find(std::string_view name, int tab);
    void Draw();

private:
    struct MyTitle {
        std::string name;
        unsigned imageSet;
        unsigned icon;
        std::vector<std::string> lines;
        std::string description;  // shown until he has it
        unsigned lifetime;        // seconds; 0: for ever
        unsigned obtainedAt;      // by the server's clock
        bool isOwned;
        int position;
    };

    void drawTitle(CPlayer& player, const MyTitle& title, const ListCell& row);
    // What is left of it, as a text; "" for ever.
    static std::string timeLeft(const MyTitle& title);
    static bool isOwned(const MyTitle& title);

    Page& m_page;
    KineticList m_list;
    std::array<std::vector<MyTitle>, kTabs> m_titles;
    int m_tab = 0;
};
