// What ten draws have brought.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/net/records/sprites.h"

class CSpriteCollectTenResultPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override;

    void ResetData();
    // The next of them; an eleventh is dropped.
    void PushCollectResult(const Cmd::tagSpriteLotto::Draw& draw);

private:
    struct Slot {
        int kind;
        // Only what star experience was turned into; 0 for other kinds, which then show no amount.
        int essence;
        unsigned imageSet;
        unsigned icon;
        std::string name;
        unsigned colour;
    };

    void Build() override;
    void DrawOver() override;

    void drawSlot(const Slot& slot, POINTF shift);

    std::vector<Slot> m_slots;
    // The sum over the draws pushed since the last reset, whatever their kind; wider than one
    // amount so that it can add them up.
    int64_t m_essence = 0;
};
