// A screen of 300 controls with 2000 characters: loading its layout, and drawing a frame of it.
#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/graphics.h"
#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/ui/dialog.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "platform/gl/view.h"

using namespace ga::ui;

namespace {

// They fill a grid of ten columns and thirty rows inside the 1136 by 640 dialog.
constexpr int kControls = 300;

// Every attribute is there, as the layout editor writes them.
std::string element(const char* type, int id, int x, int y, int w, int h, const char* group)
{
    // The tag is left open on purpose: layout() ends it with "/>" for a control and with
    // "><Control>" for the dialog, which has children.
    return ga::language::formatText(
        R"(<%s id="%d" text="1" text-color="0xffffffff" text-color-gray="0xff808080" )"
        R"(text-color-shadow="0xc0000000" text-color-gray-shadow="0x0" text-align-hori="center" )"
        R"(text-align-vert="center" text-scale="0.7" image_rect="%s" style="HWS_VISIBLE," )"
        R"(rect="%d,%d,%d,%d" imagesetID="0" fontID="2")",
        type, id, group, x, y, w, h);
}

std::string layout()
{
    std::string xml = element("Dialog", 0, 0, 0, 1136, 640, "DialogNormal") + "><Control>\n";
    // Odd i gives a button, even i a static. For i = 299 that is a button with id 300 at x = 9 *
    // 110 = 990 and y = 29 * 20 = 580, whose far corner at 1090, 598 is still inside the dialog.
    for (int i = 0; i < kControls; ++i)
        xml += element(i % 2 ? "Button" : "Static", i + 1, i % 10 * 110, i / 10 * 20, 100, 18,
                       i % 2 ? "ButtonNormal" : "StaticNormal") +
               "/>\n";
    return xml + "</Control></Dialog>";
}

class UiScreen : public GlBenchmark {
protected:
    void prepare() override
    {
        // Has to come first, since the calls below look up their files by relative names.
        platform::files::setSearchPaths({folder_.path(), SOURCE_DIR "/sample/"});
        ga::graphics::Init("EngineConfig/engine_config.xml");
        ga::language::Init(false);
        // The elements of layout() all have text="1", the number that this line begins with.
        ga::language::ParseLineString("1,七个字的标签");
        Manager::GetInstance()->Create("EngineConfig/engine_config.xml");
        folder_.write(LayoutPath("screen.xml"), layout());
    }

    void release() override { Manager::GetInstance()->Destroy(); }
};

}  // namespace

BENCHMARK_F(UiScreen, LoadLayout)(benchmark::State& state)
{
    for (auto _ : state) {
        // Made inside the loop, so that its destruction is timed along with the loading.
        Dialog dialog;
        if (!dialog.Create("screen.xml"))
            state.SkipWithError("no layout");
    }
}

BENCHMARK_F(UiScreen, DrawFrame)(benchmark::State& state)
{
    Manager& manager = *Manager::GetInstance();
    Dialog* dialog = manager.AddDialog(std::make_unique<Dialog>());
    if (!dialog->Create("screen.xml"))
        state.SkipWithError("no layout");
    dialog->ShowWindow(true);
    // A frame ahead of the counting, so that what is loaded at first sight falls into neither the
    // draws nor the allocations. The draws are those of the second frame alone.
    manager.Render();
    platform::gl::resetDrawCalls();
    manager.Render();
    state.counters["draws"] = platform::gl::drawCalls();
    const uint64_t before = allocationCount();
    withoutDriver([&] {
        for (auto _ : state)
            manager.Render();
    });
    // The sum over all iterations, not the number for one frame.
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
