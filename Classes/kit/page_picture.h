// A picture that its page holds while it is shown: it is loaded when it is first drawn, and goes with the
// page.
//
//     PagePicture m_ring{*this, "interfacetexture/quan_3.png"};
//     DrawPicture(RectOf(RING), m_ring.Get());
#pragma once

#include <string>

#include "ga/graphics/texture_ref.h"

class Page;

class PagePicture {
public:
    explicit PagePicture(Page& page, std::string file = {});
    PagePicture(PagePicture&& other) noexcept;
    PagePicture& operator=(PagePicture&& other) noexcept;
    ~PagePicture();

    // Another one from now on; none without a file.
    void Set(std::string file);
    // 0, which draws nothing, when there is none.
    unsigned Get();

private:
    friend class Page;

    void free();

    Page* m_page;
    std::string m_file;
    ga::graphics::TextureRef m_texture;
    bool m_isLoaded = false;  // or can't be
};
