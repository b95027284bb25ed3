/*
 * Brings up graphics and the interface on the sample's own files and checks that fonts and image
 * sets load and that the fonts cover the texts. The fixture sets the folders and starts graphics,
 * each test creates the ui::Manager itself, and the destructor takes both down again. One test
 * reads the configuration a second time and asks the manager for what is listed there; the other
 * decodes the language files and asks the fonts for each character.
 */
#include <gmock/gmock.h>
#include <tinyxml2.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "Classes/screens/startup/startup_art.h"
#include "ga/graphics/graphics.h"
#include "ga/language/encoding.h"
#include "ga/resource/resource.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/files.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using namespace ga;

namespace {

const std::string kSample = sourcePath("sample/");
constexpr const char* kConfig = "EngineConfig/engine_config.xml";

class SampleInterfaceTest : public GlTest {
protected:
    SampleInterfaceTest()
    {
        // Both folders are set before graphics starts, because kConfig is a path relative to the
        // sample.
        platform::files::setWritablePath(written_.path());
        platform::files::setPackagedResources(kSample);
        graphics::Init(kConfig);
    }
    ~SampleInterfaceTest() override
    {
        // The manager goes first, as its image sets hold textures of the graphics. The member
        // written_ is destroyed after this body, so the folder is still there meanwhile.
        ui::Manager::GetInstance()->Destroy();
        graphics::Destroy();
    }

    TempFolder written_;
};

TEST_F(SampleInterfaceTest, LoadsAllThatItsConfigurationLists)
{
    ui::Manager* manager = ui::Manager::GetInstance();
    ASSERT_TRUE(manager->Create(kConfig));

    // Read apart from the manager, so that an entry which the manager passed over is noticed.
    tinyxml2::XMLDocument config;
    ASSERT_TRUE(resource::OpenXMLDocument(kConfig, &config));
    const auto* lists = config.RootElement()->FirstChildElement("UI");
    for (auto* e = lists->FirstChildElement("FontSet")->FirstChildElement(); e; e = e->NextSiblingElement())
        EXPECT_TRUE(manager->GetTypeFont(e->UnsignedAttribute("ID"))) << e->Attribute("file");
    for (auto* e = lists->FirstChildElement("ImageSetAll")->FirstChildElement(); e;
         e = e->NextSiblingElement()) {
        ui::ImageSet* set = manager->GetImageSet(e->UnsignedAttribute("ID"));
        // A set may be known and still have no texture, so both are asked for.
        EXPECT_TRUE(set && set->GetImageTexture()) << e->Attribute("file");
    }
}

// The characters of the texts in a folder that a font lacks.
std::set<int> findMissing(const std::string& folder, const ui::TypeFont& font)
{
    // A set names a lacking character once, however often the texts use it.
    std::set<int> missing;
    for (const auto& entry :
         std::filesystem::directory_iterator(kSample + folder + "/commonfiles/languagetext")) {
        std::ifstream file(entry.path());
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        for (const char16_t letter : language::utf8_to_ucs2(text))
            if (letter != '\n' && !font.IsExistCharacter(letter))
                missing.insert(letter);
    }
    return missing;
}

// Fails when texts were added and the fonts were not made again.
TEST_F(SampleInterfaceTest, HasAGlyphForEveryCharacterOfItsTexts)
{
    ui::Manager* manager = ui::Manager::GetInstance();
    ASSERT_TRUE(manager->Create(kConfig));
    // Two fonts are in play: the world's texts are held against font 0 of the manager, those of
    // patcherresource against the font that StartUpArt brings along.
    EXPECT_THAT(findMissing("worldlanguagefiles", *manager->GetTypeFont(0)), testing::IsEmpty());
    EXPECT_THAT(findMissing("patcherresource", StartUpArt().font()), testing::IsEmpty());
}

}  // namespace
