// Announcement cards, one after another: a new skill, item or feature. A touch can start a guide that leads
// there.
#pragma once

#include <string>
#include <vector>

#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

class CGamePromptPage : public ga::ui::Dialog {
public:
    // Adds a card, shown when the game is free for it. Touching it runs this function of the common page
    // script.
    void AddPromptNow(int imageSet, int icon, int textId, int secondTextId, const char* guide);
    // The icon and name come from the table of goods.
    void AddPromptNow(const char* goods, int textId, const char* guide);
    // Without a guide; a value other than -1 is filled into the second text.
    void AddPromptNow(int imageSet, int icon, int textId, int secondTextId, int value);
    // Shows the next card. The frame calls it while none is shown and no guide waits for a touch.
    void CheckPromptIsEmpty();

    // Runs a guide at once.
    static void DoGamePromptGuide(int number, const char* guide);
    static void DoGamePromptGuide(const char* guide, int first, int second);
    static void DoGamePromptGuide(const char* guide, const char* text);

    // Whether a card without a guide was touched.
    bool GetClick() const { return m_clicked; }
    void SetClick(bool clicked) { m_clicked = clicked; }

    bool Create(const char* file) override;
    void Open() override;
    void Close() override;
    void Render() override;
    bool TouchBegan(const platform::Touch& touch) override;

private:
    bool m_clicked = false;
};
