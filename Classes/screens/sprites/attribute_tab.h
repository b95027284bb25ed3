// What a sprite is, and what it adds while it is out and while it stands ready.
#pragma once

#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/sprite_rows.h"
#include "Classes/screens/sprites/sprite_tab.h"

class AttributeTab : public SpriteTab {
public:
    explicit AttributeTab(CSpriteAttributePage& page);

private:
    void Read(CSpirit& sprite) override;
    void Act(CSpirit& sprite) override;
    void Draw(CSpirit& sprite) override;

    void decompose(const CSpirit& sprite);
    void drawGrowth(const CSpirit& sprite) const;
    void drawRows(const CSpirit& sprite) const;

    SpriteRows m_out;
    SpriteRows m_ready;
    SpriteBackdrop m_backdrop;
};
