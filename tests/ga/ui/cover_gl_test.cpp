/*
 * Draws a world and dialogs on top of it, and checks by draw calls and pixels that what lies
 * behind a covering dialog is left out. A dialog reports that it covers the screen while it is
 * rendered, so this counts from the next frame on. The manager is shared by the whole program, so
 * the fixture destroys its dialogs after each test.
 */
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/ui/cover.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/gl/state.h"
#include "tests/support/gl_surface.h"

using namespace ga::ui;

namespace {

struct Painted : Dialog {
    Painted(RECTF area, unsigned colour, bool covers) : area(area), colour(colour), covers(covers)
    {
        // There is no template that could make it visible.
        ModifyStyle(HWS_VISIBLE, 0);
    }
    void Render() override
    {
        if (covers)
            CoverScreen();
        ga::graphics::RenderSolidQuad(&area, colour);
    }
    void HandleInput() override { ShowWindow(false); }
    using Dialog::inputReached;

    RECTF area;
    unsigned colour;
    bool covers;
};

class CoverTest : public GlTest {
protected:
    ~CoverTest() override { manager_.Destroy(); }

    Painted* add(RECTF area, unsigned colour, bool covers)
    {
        auto added = std::make_unique<Painted>(area, colour, covers);
        // The manager owns the dialog, and the pointer is only borrowed.
        return static_cast<Painted*>(manager_.AddDialog(std::move(added)));
    }

    // The GL calls of a frame of the world and all dialogs.
    unsigned draw()
    {
        platform::gl::resetDrawCalls();
        ga::graphics::ClearColor(0, 0, 0, 1);
        // Input comes first, so that a cover closed in this frame no longer hides anything when
        // LeaveOutCovered decides.
        manager_.HandleInput();
        LeaveOutCovered();
        ga::graphics::RenderSolidQuad(0, 0, 640, 480, 0xFF0000FF);
        manager_.Render();
        return platform::gl::drawCalls();
    }

    Manager& manager_ = *Manager::GetInstance();
};

TEST_F(CoverTest, OnlyWhatCanBeSeenIsDrawn)
{
    add({0, 100, 0, 100}, 0xFFFF0000, false);
    Painted* cover = add({0, 640, 0, 480}, 0xFF00FF00, true);
    add({0, 50, 0, 50}, 0xFFFFFFFF, false);
    EXPECT_EQ(draw(), 2) << "nobody knows yet";
    // The second round shows that the cover is still known after a frame in which things were left
    // out.
    for (int frame = 0; frame < 2; ++frame) {
        EXPECT_EQ(draw(), 1);
        EXPECT_EQ(pixel(10, 10), 0xFFFFFFFF);
        EXPECT_EQ(pixel(70, 70), 0xFF00FF00);
    }

    cover->inputReached();  // which closes it
    // What was hidden must be back in the same frame.
    draw();
    EXPECT_EQ(pixel(70, 70), 0xFFFF0000);
    EXPECT_EQ(pixel(200, 200), 0xFF0000FF);
}

}  // namespace
