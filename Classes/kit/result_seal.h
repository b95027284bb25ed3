// The seal on a result: a stamp comes down on a disc before turning rays, and two halves slide in from the
// sides.
//
//     ResultSeal m_seal{*this, {.disc = DISC, .left = LEFT, .right = RIGHT, .rays = RAYS, .stamp = STAMP}};
//     m_seal.Open("interfacetexture/s.png");
//     m_seal.Update();      // once a frame
//     m_seal.DrawLights();  // and above what lies on them
//     m_seal.DrawStamp();
#pragma once

#include "Classes/kit/page.h"

class ResultSeal {
public:
    struct Places {
        unsigned disc, left, right, rays, stamp;
    };

    // The burst of light that follows the stamp can take longer.
    ResultSeal(Page& page, const Places& places, float burstSpeed = 1)
        : m_page(page), m_places(places), m_burstSpeed(burstSpeed)
    {
    }

    // Null for a seal without a stamp.
    void Open(const char* stamp);
    // Sounds.
    void Update();
    void DrawLights();
    void DrawStamp();

private:
    unsigned age() const;
    void drawBurst(float steps);

    Page& m_page;
    const Places m_places;
    const float m_burstSpeed;
    unsigned m_openedAt = 0;  // ms
    bool m_isStamped = false;
    bool m_hasRung = false;
    PagePicture m_stamp{m_page};
    PagePicture m_side{m_page, "interfacetexture/quan_1.png"};
    PagePicture m_disc{m_page, "interfacetexture/quan_2.png"};
    PagePicture m_rays{m_page, "interfacetexture/quan_3.png"};
};
