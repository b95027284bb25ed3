/*
 * Helpers without state of their own, for drawing icons, numbers and underlined text and for
 * reading values out of Json. The readers all end in take, which alone decides whether the
 * caller's variable changes. This lets a caller set a default first and ignore the result.
 */
#include "Classes/kit/m_utility.h"

#include "Classes/data/json.h"
#include "Classes/kit/page_art.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/ui/type_font.h"

namespace M_Utility {

namespace {

template <class T>
bool take(const Json& source, T& out, T value)
{
    // The caller has already converted the value, even one that is absent; this test keeps such a
    // result from replacing what `out` holds.
    if (source)
        out = std::move(value);
    return static_cast<bool>(source);
}

}  // namespace

void DrawUnderLine(ga::ui::TypeFont* font, float x, float y, std::string_view text, unsigned colour)
{
    if (!font)
        return;
    font->RenderText(x, y, text, colour, 1.0f);
    const kmVec2 from{x, y - 2};
    const kmVec2 to{x + font->GetWidthFromString(text), y - 2};
    ga::graphics::RenderLine(&from, &to, 0xFFFFFF00);
}

void RenderIconToControl(const RECTF& rect, unsigned imageSet, unsigned icon)
{
    DrawIcon(rect, imageSet, icon);
}

void DrawIconNumber(const RECTF& rect, int number, bool gray)
{
    constexpr int kDigitSet = 5;
    constexpr int kZero = 50;
    constexpr float kScale = 1.5f;
    constexpr float kPitch = 0.9f * kScale;
    if (number < 0)
        return;
    const float step = GetImageIconWidth(0, kDigitSet, kZero) * kPitch;
    // Starts at the right end of the centred number, because the loop gets the lowest digit first:
    // 120 is drawn as 0, 2, 1, each a step further left.
    float x = rect.left + (rect.Width() + GetImageIconWidth(number, kDigitSet, kZero) * kPitch) / 2;
    // The test comes last so that 0 still draws one digit.
    do {
        x -= step;
        DrawIcon(POINTF{x, rect.top}, kDigitSet, kZero + number % 10, {.gray = gray}, kScale);
    } while (number /= 10);
}

int GetVipIcon(int vipLevel)
{
    // Up to 10 the icon is the level itself; from 11 on the icons lie elsewhere in the set, 11
    // giving 64 and 12 giving 65.
    return vipLevel < 11 ? vipLevel : vipLevel + 53;
}

void SetRectfBigger(RECTF& rect, float by)
{
    rect = Grow(rect, by);
}

int GetDesignType()
{
    const int width = ga::graphics::GetDesignWidth();
    return width == 1280 ? 0 : width == 1024 ? 1 : 2;
}

void NumberToStr(int number, std::string& out)
{
    out = std::to_string(number);
}

void NumberToStr(unsigned number, std::string& out)
{
    out = std::to_string(number);
}

bool M_GetJson_Int(const Json& value, int& out)
{
    return take(value, out, value.number());
}

bool M_GetJson_Bool(const Json& value, bool& out)
{
    return take(value, out, value.boolean());
}

bool M_GetJsonChild_Int(const Json& object, const char* key, int& out)
{
    return M_GetJson_Int(object[key], out);
}

bool M_GetJsonChild_UInt(const Json& object, const char* key, unsigned& out)
{
    const Json value = object[key];
    return take(value, out, value.number<unsigned>());
}

bool M_GetJsonChild_Bool(const Json& object, const char* key, bool& out)
{
    return M_GetJson_Bool(object[key], out);
}

bool M_GetJsonChild_String(const Json& object, const char* key, std::string& out)
{
    const Json value = object[key];
    // With the type named, T isn't deduced from what text() returns, which then only has to
    // convert to a string.
    return take<std::string>(value, out, value.text());
}

}  // namespace M_Utility
