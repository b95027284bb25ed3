/*
 * Loads a texture from its path the first time it is drawn and renders it, gray if asked, over the
 * stored rectangle or one given by the caller.
 */
#include "Classes/kit/op_texture.h"

#include "ga/graphics/quad.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

void OpTexture::SetPath(const std::string& path)
{
    // The same path again keeps the loaded texture, so this can be called every frame.
    if (path == m_path)
        return;
    Delete();
    m_path = path;
}

void OpTexture::SetRect(const RECTF* rect)
{
    SetRect(saturate<int>(rect->left), saturate<int>(rect->top), saturate<int>(rect->Width()),
            saturate<int>(rect->Height()));
}

void OpTexture::Open()
{
    if (!m_texture)
        m_texture.Load(m_path.c_str());
}

void OpTexture::Init()
{
    if (!m_path.empty())
        Open();
}

void OpTexture::Render(int x, int y, int w, int h, bool gray)
{
    Init();
    if (m_texture)
        ga::graphics::RenderTexture(static_cast<float>(x), static_cast<float>(y), static_cast<float>(w),
                                    static_cast<float>(h), 0xFFFFFFFF, m_texture.Get(), gray);
}
