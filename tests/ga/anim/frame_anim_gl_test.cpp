/*
 * Reads a frame animation from XML, checks the values between its keys and a round trip through
 * files, and then draws icons and looks at single pixels. The fixture writes a small image, its
 * icon list and a configuration into a temporary folder, and starts graphics and the UI manager
 * from them. Animations and action icons both draw icon 1 of set 0 from there.
 */
#include "action/icon.h"
#include "ga/anim/frame_anim.h"
#include "ga/graphics/graphics.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "platform/gl/view.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

using namespace ga::anim;

namespace {

// A key has eleven numbers, starting with its time and ending with its icon; the lone 9 at the end
// makes no key. Two keys share the time 1100, and the later one holds from then on. An empty
// QuadAnim still counts as one.
const char* const kAnimation = R"(<FrameAnim>
    <DesignResolution960_640>
        <QuadAnim>100,0,0,1,1,0,0,0,0xFF0000FF,0,1, 1100,20,40,3,1,0,0,90,0xFFFF0000,2,3, 1100,0,0,2,2,0,0,0,0x0,4,5, 9</QuadAnim>
        <QuadAnim/>
    </DesignResolution960_640>
</FrameAnim>)";

class FrameAnimTest : public GlTest {
protected:
    FrameAnimTest() : GlTest(960, 640)
    {
        // Must come before the two starts below, which look for the configuration and the files it
        // names in this folder.
        platform::files::setPackagedResources(folder_.path(), "");
        // Ten white pixels a side are icon 1.
        platform::files::write(folder_.path() + "white.png",
                               platform::gl::encodePng({16, 16, std::vector<uint8_t>(16 * 16 * 4, 255)}));
        folder_.write("worldlanguagefiles/commonfiles/imageset/white.xml", R"(<ImageSet imagefile="white.png">
            <Icon><Image name="0001" xpos="2" ypos="2" width="10" height="10"/></Icon></ImageSet>)");
        folder_.write("config.xml", R"(<Engine><UI>
            <DesignResolutionSize><Size w="960" h="640"/></DesignResolutionSize>
            <ImageSetAll><ImageSet ID="0" file="white.xml"/></ImageSetAll></UI></Engine>)");
        ga::graphics::Init("config.xml");
        ga::ui::Manager::GetInstance()->Create("config.xml");
    }
    ~FrameAnimTest() override
    {
        // Taken down in reverse order, while the surface of the base class still exists.
        ga::ui::Manager::GetInstance()->Destroy();
        ga::graphics::Destroy();
    }

    TempFolder folder_;
};

TEST_F(FrameAnimTest, GoesFromKeyToKey)
{
    const auto anim = FrameAnim::Create(folder_.write("anim.xml", kAnimation).c_str());
    ASSERT_TRUE(anim);
    ASSERT_EQ(anim->GetListQuadAnim().size(), 2);
    EXPECT_EQ(anim->GetTimeLength(), 1100);
    // Time 350 is a quarter of the way from 100 to 1100: x is 20 / 4 = 5, the turn 90 / 4 = 22.5,
    // and red 255 / 4 gives 0x3F. An icon can't be blended, so it changes halfway, at 600. Before
    // the first key there is plain white and icon 0.
    const struct {
        unsigned time;
        float x, turn;
        unsigned color;
        int icon;
    } cases[] = {
        {50, 0, 0, 0xFFFFFFFF, 0},    {100, 0, 0, 0xFF0000FF, 1}, {350, 5, 22.5f, 0xFF3F00BF, 1},
        {600, 10, 45, 0xFF7F007F, 3}, {1100, 0, 0, 0, 5},         {9000, 0, 0, 0, 5},
    };
    for (const auto& [time, x, turn, color, icon] : cases) {
        const auto now = anim->GetListQuadAnim()[0].GetKeyFrameDataByTime(time);
        EXPECT_FLOAT_EQ(now.position.x, x) << time;
        EXPECT_FLOAT_EQ(now.rotation.z, turn) << time;
        EXPECT_EQ(now.color, color) << time;
        EXPECT_EQ(now.icon, icon) << time;
    }

    // The two saved files are compared with each other rather than with the source, whose spacing
    // and leftover number needn't survive.
    const std::string first = folder_.path() + "first.xml", second = folder_.path() + "second.xml";
    EXPECT_TRUE(anim->SaveToFile(first.c_str()));
    const auto again = FrameAnim::Create(first.c_str());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->GetListQuadAnim()[0].keys[1].color, 0xFFFF0000);
    EXPECT_TRUE(again->SaveToFile(second.c_str()));
    EXPECT_EQ(folder_.read("first.xml"), folder_.read("second.xml"));
    EXPECT_FALSE(FrameAnim::Create(folder_.write("other.xml", "<Other/>").c_str()));
}

TEST_F(FrameAnimTest, IconsGrowAboutTheirCentre)
{
    FrameAnim anim;
    // The position is the lower left corner before scaling. The icon's centre is at 100 + 5 + 5 =
    // 110, and 30 wide it reaches from 95 to 125, while its height stays 50 to 60.
    anim.GetListQuadAnim().push_back(
        {{{.position = {5, 0}, .scale = {3, 1}, .color = 0xFFFF0000, .icon = 1}}});
    ga::graphics::ClearColor(0, 0, 0, 1);
    anim.Render(100, 50, {});
    EXPECT_EQ(pixel(94, 55), 0xFF000000);
    EXPECT_EQ(pixel(96, 51), 0xFFFF0000);
    EXPECT_EQ(pixel(124, 59), 0xFFFF0000);
    EXPECT_EQ(pixel(110, 61), 0xFF000000);

    action::ActionIcon icon(0, 1);
    icon.setPosition({200, 50});
    // With the anchor in the middle, 20 by 20 pixels spread evenly about (200, 50), from 190 to
    // 210 and from 40 to 60.
    icon.setAnchorPoint({0.5f, 0.5f});
    icon.setScale(2);
    icon.setColor3B(action::Color3B::GREEN);
    icon.draw(0);
    EXPECT_EQ(pixel(191, 41), 0xFF00FF00);
    EXPECT_EQ(pixel(209, 59), 0xFF00FF00);
    EXPECT_EQ(pixel(211, 50), 0xFF000000);
}

}  // namespace
