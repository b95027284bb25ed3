/*
 * Gives each picture its own width, so that the width of the loaded texture tells which file was
 * chosen: the one in the current language's folder under worldmodel/texture if it exists, else the
 * common one under texture.
 */
#include "ga/graphics/texture.h"
#include "ga/language/language.h"
#include "ga/model/model.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

namespace ga::model {
namespace {

class ModelTextureTest : public GlTest {};

TEST_F(ModelTextureTest, PrefersThePictureOfTheLanguage)
{
    const TempFolder folder;
    const auto addPicture = [&folder](const char* name, int width) {
        const std::vector<uint8_t> pixels(width * 4, 255);
        platform::files::write(folder.path() + name, platform::gl::encodePng({width, 1, pixels}));
    };
    addPicture("texture/a/cloth.png", 2);
    addPicture("texture/a/skin.png", 4);
    addPicture("worldmodel/texture/north/a/cloth.png", 8);
    // Replaces all search paths, so that no picture from elsewhere can be found in place of these.
    platform::files::setSearchPaths({folder.path()});

    const auto width = [](const char* language, const char* file) {
        language::SetCurLanguageName(language);
        tagShadeTexture texture;
        texture.file = file;
        SafeCreateModelTexture(&texture);
        return texture.texture ? graphics::GetTexture(texture.texture)->width() : 0;
    };
    EXPECT_EQ(width("commonfiles", "a/cloth.png"), 2);
    EXPECT_EQ(width("north", "a/cloth.png"), 8);
    EXPECT_EQ(width("north", "a/skin.png"), 4);
    // Neither folder has this picture, so the texture stays 0.
    EXPECT_EQ(width("north", "a/hat.png"), 0);
    graphics::DeleteAllTextures();
}

}  // namespace
}  // namespace ga::model
