// The start of the game makes all its screens, here each with as many controls as the page of widgets.
#include "Classes/openers/interface.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/graphics.h"
#include "ga/language/language.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "platform/gl/view.h"
#include "platform/log.h"

namespace {

// Measures the making of all screens with equal layouts. prepare() writes the gallery page's
// content under the name of each page's layout into a temporary folder, and the benchmark then
// builds the interface from these copies, with the set-up and removal around it left out of the
// time.
constexpr const char* kConfiguration = "EngineConfig/engine_config.xml";
// Each PAGE entry becomes its layout's name and a comma, so a page added to the list is measured
// too.
constexpr const char* kLayouts[] = {
#define PAGE(slot, Class, layout, holds, getter) layout,
#include "Classes/screens/pages.def"
};

class Screens : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::setLogSink([](std::string_view) {});
        platform::files::setPackagedResources(SOURCE_DIR "/sample");
        // The temporary folder comes first, so its copies win over the sample's own layouts.
        platform::files::setSearchPaths({folder_.path(), SOURCE_DIR "/sample/"});
        platform::gl::view().setFrameSize({1136, 640});  // which chooses the folder of the layouts
        ga::graphics::Init(kConfiguration);
        ga::language::Init(false);
        // Read before the loop writes anything; value() throws if the page is missing.
        const auto widgets = platform::files::read(ga::ui::LayoutPath("gallerypage.xml")).value();
        for (const char* layout : kLayouts)
            folder_.write(ga::ui::LayoutPath(layout),
                          {reinterpret_cast<const char*>(widgets.data()), widgets.size()});
    }

    void release() override
    {
        ga::ui::Manager::GetInstance()->Destroy();
        platform::setLogSink({});
    }
};

}  // namespace

BENCHMARK_F(Screens, MakeAll)(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        ga::ui::Manager::GetInstance()->Create(kConfiguration);
        state.ResumeTiming();
        CInterface screens;
        // init() is called again until it returns true; the dialog it hands out is not needed
        // here.
        for (ga::ui::Dialog* made; !screens.init(made);) {
        }
        state.PauseTiming();
        screens.Destroy();
        // The timer has to run again when the iteration ends, as the loop expects it.
        state.ResumeTiming();
    }
}
