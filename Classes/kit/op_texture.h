// A picture in a rectangle, loaded when it is first drawn.
#pragma once

#include <string>

#include "ga/graphics/texture_ref.h"
#include "ga/types.h"

class OpTexture {
public:
    // Another path than before frees the picture.
    void SetPath(const std::string& path);
    void SetRect(int x, int y, int w, int h) { m_x = x, m_y = y, m_width = w, m_height = h; }
    void SetRect(const RECTF* rect);

    // Load the picture unless it is there; Init not without a path.
    void Open();
    void Init();
    void Delete() { m_texture.Free(); }

    void Render(int x, int y, int w, int h, bool gray);
    void Render(bool gray) { Render(m_x, m_y, m_width, m_height, gray); }

private:
    ga::graphics::TextureRef m_texture;
    std::string m_path;
    int m_x = 0;
    int m_y = 0;
    int m_width = 0;
    int m_height = 0;
};
