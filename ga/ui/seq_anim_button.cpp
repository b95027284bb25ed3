/*
 * Cuts a texture into equal cells and draws one of them over the control, chosen by the time that
 * has passed. The layout names the texture and the grid. Render both advances the clock and draws,
 * so the film stands still while it isn't rendered. The texture belongs to the object, which frees
 * it before loading another and on destruction.
 */
#include "ga/ui/seq_anim_button.h"

#include <algorithm>
#include <cstdint>

#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {

SeqAnimButton::~SeqAnimButton()
{
    SeqAnimButton::DestroyTex();
}

bool SeqAnimButton::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    const tinyxml2::XMLElement* info = element->FirstChildElement("Info");
    if (!info)
        return created;
    sheet_ = {Attr(info, "texture"), IntAttr(info, "row"), IntAttr(info, "col"),
              IntAttr(info, "changeTimeElapse")};
    // A second Create would otherwise lose the handle that the first one got.
    DestroyTex();
    if (!sheet_.texture.empty())
        texture_ = graphics::CreateTexture(language::GetLanguageFile("texture", sheet_.texture).c_str());
    return created;
}

void SeqAnimButton::UpdateTemplate(tinyxml2::XMLElement* element) const
{
    Control::UpdateTemplate(element);
    tinyxml2::XMLElement* info = element->InsertNewChildElement("Info");
    info->SetAttribute("texture", sheet_.texture.c_str());
    info->SetAttribute("row", sheet_.row);
    info->SetAttribute("col", sheet_.col);
    info->SetAttribute("changeTimeElapse", sheet_.changeTimeElapse);
}

void SeqAnimButton::Play()
{
    elapsed_ = 0;
    playing_ = true;
}

void SeqAnimButton::Stop()
{
    elapsed_ = 0;
    playing_ = false;
}

void SeqAnimButton::DestroyTex()
{
    graphics::SafeDeleteTexture(texture_);
}

void SeqAnimButton::Render()
{
    Control::Render();
    const auto& [name, rows, columns, cellTime] = sheet_;
    const platform::gl::Texture* texture = graphics::GetTexture(texture_);
    // Comes before the clock, so no time passes while the texture is missing. The numbers of the
    // sheet are divisors below and must be positive.
    if (!texture || std::min({rows, columns, cellTime}) <= 0)
        return;
    if (playing_)
        elapsed_ += time::GetTimeElapse();
    // Past the last cell the film starts over at 0 and drops the excess: 2 rows of 4 cells at 100
    // ms last 800 ms, so 830 becomes 0. The cast keeps the product from overflowing.
    if (elapsed_ / cellTime >= uint64_t(rows) * columns)
        elapsed_ = 0;

    // At 650 ms in such a sheet this is cell 6, which lies in column 2 of row 1, counted from 0.
    const unsigned cell = elapsed_ / cellTime;
    const float width = float(texture->width()) / columns, height = float(texture->height()) / rows;
    const float left = width * (cell % columns), upper = height * (cell / columns);
    const RECTF& rect = GetRect();
    graphics::RenderTexture(rect.left, rect.top, rect.Width(), rect.Height(), 0xFFFFFFFF, texture_,
                            {left, left + width, upper, upper + height});
}

}  // namespace ga::ui
