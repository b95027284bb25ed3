/*
 * Ties a texture to the page that shows it: construction enters the picture in the page's list,
 * destruction takes it out, and the file is loaded at the first Get.
 */
#include "Classes/kit/page_picture.h"

#include <utility>

#include "Classes/kit/page.h"

PagePicture::PagePicture(Page& page, std::string file) : m_page(&page), m_file(std::move(file))
{
    page.m_pictures.push_back(this);
}

// Enters itself in the page's list first; the other stays in it too, with an empty file, until it
// is destroyed.
PagePicture::PagePicture(PagePicture&& other) noexcept : PagePicture(*other.m_page)
{
    *this = std::move(other);
}

PagePicture& PagePicture::operator=(PagePicture&& other) noexcept
{
    // The page isn't swapped, since each object is listed at the one it was built with.
    std::swap(m_file, other.m_file);
    std::swap(m_texture, other.m_texture);
    std::swap(m_isLoaded, other.m_isLoaded);
    return *this;
}

PagePicture::~PagePicture()
{
    std::erase(m_page->m_pictures, this);
}

void PagePicture::Set(std::string file)
{
    if (file == m_file)
        return;
    free();
    m_file = std::move(file);
}

unsigned PagePicture::Get()
{
    // The flag is set even if the load fails, so a bad file isn't tried again at each draw.
    if (!std::exchange(m_isLoaded, true) && !m_file.empty())
        m_texture.Load(m_file.c_str());
    return m_texture.Get();
}

void PagePicture::free()
{
    m_texture.Free();
    m_isLoaded = false;
}
