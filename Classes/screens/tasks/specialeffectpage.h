// Effects that lie over the game for a while, each with lines of text, on a darkened screen if it wants to.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/page.h"

class CEffect;

// What scripts say of one, in their order.
struct ShownEffect {
    int type;       // EffectMotion
    unsigned life;  // ms; -1 never ends
    unsigned model;
    float scale;
    float animScale;  // of the time its animation takes
    float angle;      // degrees
    float height;
    float eyeHeight;
    float targetHeight;
    int group;
    int groupLevel;
    bool isAppended;  // to those that are shown
    bool isDimming;
    unsigned dimColour;
    std::string text;  // lines between "@"
    bool closesOnTouch;
};

class CSpecialEffectPage : public Page {
public:
    CSpecialEffectPage();
    ~CSpecialEffectPage() override;

    using Page::Open;
    void Open(const ShownEffect& shown);
    void Close() override;
    void SetCanTouchClose(bool can) { m_closesOnTouch = can; }
    // Takes all effects away.
    void Reset();

private:
    struct Entry {
        float eyeHeight;
        float targetHeight;
        bool isDimming;
        unsigned dimColour;
        std::vector<std::string> lines;
        std::unique_ptr<CEffect> effect;
    };

    void Build() override { Center(); }
    void Update() override;
    void Draw() override;
    void draw(const Entry& entry);

    std::vector<Entry> m_entries;
    bool m_closesOnTouch = true;
};
