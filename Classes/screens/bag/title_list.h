// The titles that there are, on a tab a type: first those that the main player has, which a tap puts on or
// takes off.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/world/answers_due.h"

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

    void drawTitle(const MyTitle& title, const ListCell& row);
    bool isWorn(const std::string& name) const;
    // Puts it on or takes it off. He wears one of each tab.
    void toggle(const std::string& name);
    // What is left of it, as a text; "" for ever.
    static std::string timeLeft(const MyTitle& title);
    static bool isOwned(const MyTitle& title);

    Page& m_page;
    KineticList m_list;
    std::array<std::vector<MyTitle>, kTabs> m_titles;
    int m_tab = 0;
    // What he has changed, until the server has answered.
    std::map<std::string, bool> m_wishes;
    std::optional<AnswersDue> m_answer;
};
