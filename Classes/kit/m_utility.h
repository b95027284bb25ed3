// Small things that many screens need.
#pragma once

#include <string>
#include <string_view>

#include "Classes/kit/by_layout.h"
#include "ga/types.h"

class Json;
namespace ga::ui {
class TypeFont;
}

namespace M_Utility {

// Between the font's Begin and End. The line is yellow whatever the colour of the text.
void DrawUnderLine(ga::ui::TypeFont* font, float x, float y, std::string_view text, unsigned colour);
// Stretched over the rectangle.
void RenderIconToControl(const RECTF& rect, unsigned imageSet, unsigned icon);
// In large digits, centred on the lower edge of the rectangle. A negative number shows nothing.
void DrawIconNumber(const RECTF& rect, int number, bool gray);
int GetVipIcon(int vipLevel);

// By so much on every side.
void SetRectfBigger(RECTF& rect, float by);
// 0 for a design 1280 wide, 1 for 1024, 2 for any other.
int GetDesignType();
using ::FindPage;

void NumberToStr(int number, std::string& out);
void NumberToStr(unsigned number, std::string& out);

// These say whether the value is there; only then `out` changes. One of another type reads 0, false or "".
bool M_GetJson_Int(const Json& value, int& out);
bool M_GetJson_Bool(const Json& value, bool& out);
bool M_GetJsonChild_Int(const Json& object, const char* key, int& out);
bool M_GetJsonChild_UInt(const Json& object, const char* key, unsigned& out);
bool M_GetJsonChild_Bool(const Json& object, const char* key, bool& out);
bool M_GetJsonChild_String(const Json& object, const char* key, std::string& out);

}  // namespace M_Utility
