/*
 * Loads small configurations and checks which design resolution is chosen for a window, and which
 * purge intervals are taken over. An entry of the window's own size wins, then the nearest shape,
 * and 960 by 640 is used when the list offers nothing. The result is read through global getters,
 * so each case loads its own configuration before it looks.
 */
#include "ga/graphics/graphics.h"
#include "platform/gl/view.h"
#include "tests/support/temp_folder.h"

using namespace ga::graphics;

namespace ga::graphics {
// Lets a failed comparison print the size in words. It has to stand in the type's own namespace,
// where the test library finds it by argument-dependent lookup.
void PrintTo(DesignResolution size, std::ostream* out)
{
    *out << size.width << " x " << size.height;
}
}  // namespace ga::graphics

namespace {

class DesignResolutionTest : public testing::Test {
protected:
    void load(const std::string& xml) { LoadDesignResolutionSet(folder_.write("config.xml", xml).c_str()); }

    static std::string ui(const std::string& entries)
    {
        return "<Engine><UI><DesignResolutionSize>" + entries + "</DesignResolutionSize></UI></Engine>";
    }

    static DesignResolution chosen() { return {GetDesignWidth(), GetDesignHeight()}; }

    TempFolder folder_;
};

TEST_F(DesignResolutionTest, FitsTheWindow)
{
    // Shape is width by height: 1280 by 720 is 1.778, nearer to 1136 by 640 with 1.775 than to 960
    // by 640 with 1.5. 1440 by 960 is 1.5 as well, so between those two the order in the list
    // decides.
    const std::string k960 = R"(<Size w="960" h="640"/>)", k1136 = R"(<Size w="1136" h="640"/>)",
                      k1280 = R"(<Size w="1280" h="720"/>)", k1440 = R"(<Size w="1440" h="960"/>)";
    const struct {
        const char* what;
        platform::Size window;
        std::string xml;
        DesignResolution chosen;
        bool exact;
    } cases[] = {
        {"the window's own size", {1280, 720}, ui(k960 + k1136 + k1280), {1280, 720}, true},
        {"the nearest shape", {1280, 720}, ui(k960 + k1136), {1136, 640}, false},
        {"the first of the same shape", {1000, 700}, ui(k1440 + k960), {1440, 960}, false},
        {"entries without a size", {1280, 720}, ui("<Size/>" + k960 + "<Size w='wide'/>"), {960, 640}, false},
        {"an empty list", {1280, 720}, ui(""), {960, 640}, false},
        {"no list", {1280, 720}, "<Engine><UI/></Engine>", {960, 640}, false},
    };
    for (const auto& [what, window, xml, expected, exact] : cases) {
        SCOPED_TRACE(what);
        // The window is sized before the load, so that the list is compared with this case's
        // window.
        platform::gl::view().setFrameSize(window);
        load(xml);
        EXPECT_EQ(chosen(), expected);
        EXPECT_EQ(IsFindDesignResolutionSize(), exact);
    }
}

TEST_F(DesignResolutionTest, IsTheUsualOneWithoutAConfiguration)
{
    platform::gl::view().setFrameSize({1280, 720});
    LoadDesignResolutionSet((folder_.path() + "missing.xml").c_str());
    EXPECT_EQ(chosen(), (DesignResolution{960, 640}));
}

TEST_F(DesignResolutionTest, IntervalsChangeOnlyWhenTheyAreNumbers)
{
    load(R"(<Engine purgeui_timeElapse="2500" purgemodel_timeElapse="soon"/>)");
    EXPECT_EQ(GetPurgeUITimeElapse(), 2500);
    // A word instead of a number leaves the interval at 60000, and doesn't keep the other one from
    // being read.
    EXPECT_EQ(GetPurgeModelTimeElapse(), 60000);
}

}  // namespace
