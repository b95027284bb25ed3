// Sliders, check boxes and models under a finger.
#include "ga/ui/check_box.h"
#include "ga/ui/manager.h"
#include "ga/ui/model_on_ui.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/xml_attr.h"

using namespace ga::ui;
using platform::Touch;

namespace {

// A finger that hasn't moved: its three places are the same. For a move the last one differs.
Touch at(POINTF point)
{
    return {0, point, point, point};
}

// Rectangles are given as left, right, bottom, top. ModifyStyle adds the first set of flags and
// removes the second, here none.
void prepare(Control& control, const RECTF& rect, WindowStyle style = HWS_DEFAULT)
{
    control.ModifyStyle(uint32_t{style} | HWS_VISIBLE, 0);
    control.SetRect(&rect);
    control.SetActive(true);
}

// Notes which handler was called and drops the other argument, so tests can compare the calls
// afterwards.
struct Scripts : ScriptProtocol {
    void ExecuteCallBackFun(int handler, int) override { handlers.push_back(handler); }
    std::vector<int> handlers;
};

}  // namespace

// The slider is at least 16 long, and the track is what it leaves free, but no more than the
// maximum: 100 gives 20 for a maximum of 20 and 100 - 16 = 84 for 200. A bar of 10 has no room for
// it, so track and position are 0. Positions are held between 0 and the maximum, and a negative
// maximum counts as 0.
TEST(ScrollbarTest, MapsPositionsToTheTrack)
{
    const struct {
        float length;
        int maximum;
        int set;
        int position;
        float track;
    } cases[] = {
        {100, 20, 10, 10, 20}, {100, 200, 100, 100, 84},
        {100, 200, -5, 0, 84}, {100, 200, 1000, 200, 84},
        {100, -3, 7, 0, 0},    {100, 0, 0, 0, 0},
        {10, 5, 3, 0, 0},      {200, INT_MAX, INT_MAX, INT_MAX, 184},
    };
    for (const auto& [length, maximum, set, position, track] : cases) {
        for (const WindowStyle style : {HWS_DEFAULT, HWS_SBS_VERTICAL}) {
            SCOPED_TRACE(std::to_string(length) + " " + std::to_string(maximum) + " " + std::to_string(set));
            Scrollbar bar;
            // Relies on HWS_DEFAULT being zero, so a set style means a vertical bar.
            prepare(bar, style ? RECTF{5, 17, 0, length} : RECTF{0, length, 5, 17}, style);
            bar.SetMaxPos(maximum);
            bar.SetPos(set);
            EXPECT_EQ(bar.GetPos(), position);
            EXPECT_EQ(bar.GetTrackLength(), track);
        }
    }
}

TEST(ScrollbarTest, FollowsTheFinger)
{
    Scripts scripts;
    Manager::GetInstance()->SetLuaScript(&scripts);
    // Both are 100 long with a slider of 80, so that a unit is a position. They begin at their ends x 10, y
    // 210.
    for (const bool vertical : {false, true}) {
        SCOPED_TRACE(vertical);
        // A vertical bar begins at its upper end, so the distance is taken off y there.
        const auto along = [&](float distance) {
            return at(vertical ? POINTF{15, 210 - distance} : POINTF{10 + distance, 205});
        };
        Scrollbar bar;
        prepare(bar, vertical ? RECTF{10, 22, 110, 210} : RECTF{10, 110, 198, 210},
                vertical ? HWS_SBS_VERTICAL : HWS_DEFAULT);
        bar.SetSliderSlidingCallBackFun(7);
        bar.SetMaxPos(20);
        bar.SetPos(10);

        bar.TouchBegan(along(50));
        EXPECT_FALSE(bar.IsSliding());
        bar.TouchMoved(along(54));
        EXPECT_EQ(bar.GetPos(), 14);
        EXPECT_TRUE(bar.IsSliding());
        // Asking clears the answer: the second call gives false although the finger is still down.
        EXPECT_FALSE(bar.IsSliding());
        bar.TouchMoved(along(500));
        EXPECT_EQ(bar.GetPos(), 20);
        bar.TouchEnded(along(500));
        bar.TouchMoved(along(50));
        EXPECT_EQ(bar.GetPos(), 20);
        EXPECT_EQ(scripts.handlers, std::vector<int>{});

        bar.SetPageSize(15);
        // The touch lies before the slider and moves it a page back: 20 - 15 = 5, then 5 - 15 is
        // held at 0. At 0 the slider covers the place and nothing moves, so IsSliding may say
        // either there.
        for (const int position : {5, 0, 0}) {
            bar.TouchBegan(along(1));
            EXPECT_TRUE(bar.IsSliding() || position == 0);
            EXPECT_EQ(bar.GetPos(), position);
            bar.TouchEnded(along(1));
        }
        bar.TouchBegan(along(99));
        EXPECT_EQ(bar.GetPos(), 15);
        bar.TouchEnded(along(99));
        // Both places lie one unit beyond the ends of the bar and leave the position alone.
        bar.TouchBegan(along(-1));
        bar.TouchBegan(along(101));
        EXPECT_EQ(bar.GetPos(), 15);
        // The calls are taken out of the list, so the vertical round starts with an empty one.
        EXPECT_THAT(std::exchange(scripts.handlers, {}), testing::Each(7));
    }
    // The scripts are a local object, and the singleton must not keep a pointer to them.
    Manager::GetInstance()->SetLuaScript(nullptr);
}

// The tick changes when the finger comes down and stays if it is lifted elsewhere, which doesn't
// count as a click. A disabled box ignores the touch and keeps its tick.
TEST(CheckBoxTest, IsTickedByATouchThatBegins)
{
    CheckBox box;
    prepare(box, {10, 46, 10, 46});
    box.TouchBegan(at({100, 20}));
    EXPECT_FALSE(box.GetCheck());
    box.TouchEnded(at({100, 20}));

    box.TouchBegan(at({20, 20}));
    EXPECT_TRUE(box.GetCheck());
    box.TouchEnded(at({100, 20}));
    EXPECT_TRUE(box.GetCheck());
    EXPECT_FALSE(box.TestClick());

    box.Enable(false);
    box.TouchBegan(at({20, 20}));
    EXPECT_TRUE(box.GetCheck());
}

TEST(ModelOnUITest, TurnsUnderAFingerThatBeganOnIt)
{
    tinyxml2::XMLDocument layout;
    layout.Parse(R"(<ModelOnUI id="1" style="HWS_VISIBLE" rect="10,10,100,100">
        <ModelInfo ModelID="11" projW="400.9" projH="300" scalex="0.8" rotangley="20"/></ModelOnUI>)");
    ModelOnUI model;
    model.Create(layout.RootElement());
    model.SetActive(true);
    // Has the model write itself into a fresh document and reads the attribute back, so the checks
    // see what would be saved: projW loses its fraction, scalex keeps its spelling.
    const auto written = [&](const char* attribute) {
        tinyxml2::XMLDocument document;
        document.InsertEndChild(document.NewElement("ModelOnUI"));
        model.UpdateTemplate(document.RootElement());
        return std::string(Attr(document.RootElement()->FirstChildElement("ModelInfo"), attribute));
    };
    EXPECT_EQ(written("projW"), "400");
    EXPECT_EQ(written("scalex"), "0.8");

    const auto drag = [&](POINTF from, POINTF to) {
        model.TouchBegan(at(from));
        model.TouchMoved({0, from, from, to});
        model.TouchEnded(at(to));
        return written("rotangley");
    };
    // Half a degree per unit against the direction of the finger: 20 - 200 / 2 = -80. The 10 units
    // upwards change nothing. The next drag begins at 250, outside the model that ends at 110, and
    // leaves the angle alone.
    EXPECT_EQ(drag({50, 50}, {250, 60}), "-80");
    EXPECT_EQ(drag({250, 50}, {50, 50}), "-80");
    model.SetDragToTurn(false);
    EXPECT_EQ(drag({50, 50}, {60, 50}), "-80");
}
