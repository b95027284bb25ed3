// Lets the player pick one of the actors that a single touch has hit.
#pragma once

#include "Classes/kit/page.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/world_types.h"

class NpcAndPlayerTouchedPage : public Page {
public:
    void pushSceneTouchedGameObject(const CShape* shape, POINTF point);
    // A single actor is touched at once, and nothing shows.
    using Page::Open;
    void Open() override;
    // Does what a touch of that actor alone would do.
    void GameObjectClickFuncAtIndex(int index);

private:
    static constexpr int kRows = 8;

    struct Entry {
        ShapeRef actor;
        POINTF point;
    };

    void Build() override;
    void Draw() override;
    // It forgets the actors.
    void OnHidden() override;
    void sortNpcAndPlayerSequence();
    void drawRow(const CShape& actor, float dy);

    RowPager<Entry> m_entries{*this, kRows};
};
