// Announcement cards, one after another: a new skill, item or feature. A touch can start a guide that leads
// there.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CGamePromptPage : public Page {
public:
    // Adds a card, shown when the game is free for it. Touching it runs this function of the common page
    // script.
    void AddPromptNow(int imageSet, int icon, int textId, int secondTextId, const char* guide);
    // Icon and second text are those of the goods.
    void AddPromptNow(const char* goods, int textId, const char* guide);
    // Without a guide. A value other than -1 is filled into the second text.
    void AddPromptNow(int imageSet, int icon, int textId, int secondTextId, int value);
    // Shows the newest card of the first queue that has any. The frame calls it while none is shown and no
    // guide waits for a touch.
    void CheckPromptIsEmpty();

    // Runs a guide at once. False when it failed.
    static bool DoGamePromptGuide(int number, const char* guide);
    static bool DoGamePromptGuide(const char* guide, int first, int second);
    static bool DoGamePromptGuide(const char* guide, const char* text);

    // Whether a card without a guide was touched.
    bool GetClick() const { return m_clicked; }
    void SetClick(bool clicked) { m_clicked = clicked; }

    using Page::Open;
    void Open() override;
    void Close() override;
    bool TouchBegan(const platform::Touch& touch) override;
    void ForgetRole() override;

private:
    enum Queue { FEATURES, GOODS, MESSAGES, QUEUES };
    static constexpr int kNoValue = -1;
    struct Card {
        int imageSet;
        int icon;
        int textId;
        int secondTextId;
        int value;
        std::string goods;
        std::string guide;
        bool operator==(const Card&) const = default;
    };

    void Draw() override;

    void add(Queue queue, Card card);
    void show(Queue queue);
    void DeleteSamePrompt();
    void drawPointer();

    std::array<std::vector<Card>, QUEUES> m_queues;
    std::optional<Card> m_card;
    Queue m_cardQueue = FEATURES;
    bool m_clicked = false;
    SeqAnim m_pointer{12};
    unsigned m_pulseStart = 0;
};
