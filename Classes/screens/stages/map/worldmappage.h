// The map of the world: a picture that a finger moves, and on it the maps that the player has opened. Each
// leads there; his face marks where he is.
#pragma once

#include <array>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/kit/scroller.h"

class CPlayer;

class CWorldMapPage : public Page {
public:
    using Page::Open;
    // Brings a map into the middle: -1 for that of the current scene.
    void Open(int mapId);
    void ForgetRole() override
    {
        m_maps.clear();
        m_guidedScene = -1;
    }

    // The next opening shows the map of this scene.
    void SetCurGuideFigehtBgeinSceneId(int sceneId) { m_guidedScene = sceneId; }
    // Of a map's picture; all 0 for one that isn't open. Scripts also ask once the page has closed.
    RECTF GetMapRectf(int mapId);

private:
    struct Map {
        int id;
        POINTF place;
        int sceneId;  // where it leads
        int badge;    // a number; 0 for none
        PagePicture picture;
    };
    // Drifting light, in a colour and a texture that change with time.
    struct Cloud {
        unsigned place;
        float angle;
        bool isLight;
        ga::ui::ColorAnim colour = {};
        ga::ui::UVAnim texture = {};
    };

    void Build() override;
    void DrawOver() override;
    void OnHidden() override;

    void fill(const CPlayer& player);
    const Map* findMap(int id) const;
    // Of the world picture, where it is now.
    RECTF placeOf(POINTF place, float width, float height);
    void drawWorld();
    void drawMap(Map& map);
    void offer(Map& map);
    void drawMarker(const Map& map);
    void drawCloud(Cloud& cloud);
    void drawFrame();

    std::vector<Map> m_maps;
    int m_current = -1;
    int m_guidedScene = -1;
    int m_face = -1;  // of image set 3
    POINTF m_size = {};
    PagePicture m_left{*this, "interfacetexture/map_1.jpg"};
    PagePicture m_right{*this, "interfacetexture/map_2.jpg"};
    Scroller m_across{*this};
    Scroller m_up{*this};
    std::array<Cloud, 4> m_clouds;
    ga::ui::Effect m_sparks;
    ga::ui::Effect m_lightning;
};

// For scripts and guides.
void OPenWorldMap(int mapId);
RECTF GetMapInWorldMapPos(int mapId);
