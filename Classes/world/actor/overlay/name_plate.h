// The lines over an actor's head: each is centred on the head, and lies above the one before.
#pragma once

#include "Classes/world/world_types.h"
#include "ga/types.h"

struct PlateCache;
namespace ga::ui {
class TypeFont;
}

// Lives for one drawing. Without a font it shows its icons only.
class NamePlate {
public:
    explicit NamePlate(POINTF foot);

    // All that names a shape of its kind.
    void DisplayNames(CShape& shape, PlateCache& cache);
    void DisplayPlayerHpBar(CShape& shape);
    void DisplayPlayerTitle(CPlayer& player);

private:
    void DisplayShapeName(const CShape& shape);
    void DisplayMonster_Name(const CMonster& monster);
    void DisplayMonster_MineName(const CMonster& mine);
    void DisplayPlayerName(const CPlayer& player, PlateCache& cache);
    void DisplayPlayerOCCName(const CPlayer& player, PlateCache& cache);
    void DisplayPlayerUnionName(const CPlayer& player);
    void drawTalkOffer(const CMonster& npc) const;

    ga::ui::TypeFont* const m_font;
    POINTF m_pen;
};

// Whether camps matter in the current scene: names tell friend from foe, and bars take the place of titles.
bool ShowsCamps();
