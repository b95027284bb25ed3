#include "ga/ui/type_font.h"

#include "ga/graphics/graphics.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

class TypeFontTest : public GlTest {
protected:
    TypeFontTest() : GlTest(900, 420)
    {
        platform::files::setWritablePath(folder_.path());
        platform::files::setPackagedResources("sample");
    }
    TempFolder folder_;
};

TEST_F(TypeFontTest, Look)
{
    ga::graphics::ClearColor(0.1f, 0.12f, 0.2f, 1);
    float y = 380;
    for (const char* name : {"text18", "text24", "heading30"}) {
        TypeFont font;
        ASSERT_TRUE(font.CreateFont((std::string("worldlanguagefiles/commonfiles/font/") + name + ".xml").c_str()));
        for (float scale : {1.0f, 0.8f, 1.25f}) {
            font.BeginRenderText();
            font.RenderText(10, y, "玉京夜行 Agfjpqy 《江湖》，一盏灯笼照着夜路。“中国”—— 12,345 gp", 0xFFFFFFFF, 0xC0000000, 1, scale);
            font.EndRenderText();
            ga::graphics::RenderSolidQuad(0, y + font.GetAscender() * scale - 1, 8, 1, 0xFFFF0000);
            y -= 42;
        }
    }
    platform::files::write("/tmp/text.png", platform::gl::encodePng(pixels()));
}

}  // namespace
