// A frame of a list, which costs the same however long it is; and one of 40 goods with their counts.
#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/kinetic_list.h"
#include "bench/allocations.h"
#include "bench/gl_benchmark.h"
#include "ga/graphics/graphics.h"
#include "ga/language/language.h"
#include "platform/files.h"
#include "platform/log.h"

using ga::ui::Manager;

namespace {

class ListPage : public Page {
public:
    explicit ListPage(size_t rows)
    {
        m_list.Place(RectAt(100, 100, 600, 480), RectAt(100, 520, 600, 60));
        m_list.OnTap([](int) {});
        // The rows must be there before the list can scroll to the middle one: row 10 of 20, or
        // 500 of 1000. Rows then lie on both sides of the visible part.
        m_list.Refill(rows);
        m_list.ScrollTo(static_cast<int>(rows / 2));
    }

private:
    void DrawOver() override
    {
        m_list.Draw([](const ListCell& row) {
            DrawPanel(row.rect, "StaticNormal3");
            DrawText("七个字的标签", row.rect);
        });
    }

    KineticList m_list{*this};
};

// 40 equal goods in 8 columns make 5 lines of cells.
class GoodsPage : public Page {
public:
    GoodsPage() { m_goods.Set(std::vector(40, Goods("plum_wine", 128))); }

private:
    void DrawOver() override { m_goods.Draw(RectAt(100, 500, 80, 80), {.columns = 8}); }

    GoodsRow m_goods{*this};
};

class Kit : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::setLogSink([](std::string_view) {});
        // Set before the calls below, which name their files relative to this folder.
        platform::files::setSearchPaths({SOURCE_DIR "/sample/"});
        ga::graphics::Init("EngineConfig/engine_config.xml");
        ga::language::Init(false);
        Manager::GetInstance()->Create("EngineConfig/engine_config.xml");
        LoadDataTables();
        initAllGoodsSimpInfo();
    }

    // TearDown() calls this before it deletes the textures and closes the surface, so the manager
    // goes while the GL context still exists. The log sink is reset last, which keeps the
    // unloading silent too.
    void release() override
    {
        UnloadDataTables();
        Manager::GetInstance()->Destroy();
        platform::setLogSink({});
    }

    void measure(benchmark::State& state, std::unique_ptr<Page> page)
    {
        Manager& manager = *Manager::GetInstance();
        manager.AddDialog(std::move(page))->Open();
        const auto frame = [&] {
            manager.HandleInput();
            manager.Render();
        };
        // One frame with the driver still there and before counting, so that what is loaded or
        // allocated at first use stays out of the result.
        frame();
        const uint64_t before = allocationCount();
        withoutDriver([&] {
            for (auto _ : state)
                frame();
        });
        const uint64_t allocations = allocationCount() - before;
        // The total over all timed frames, not an average, so even a single allocation shows.
        state.counters["allocations"] = static_cast<double>(allocations);
    }
};

}  // namespace

BENCHMARK_DEFINE_F(Kit, List)(benchmark::State& state)
{
    measure(state, std::make_unique<ListPage>(state.range(0)));
}
// Two lengths to compare: the times should agree, as drawing must not depend on the rows out of
// sight.
BENCHMARK_REGISTER_F(Kit, List)->Arg(20)->Arg(1000);

BENCHMARK_F(Kit, GoodsCells)(benchmark::State& state)
{
    measure(state, std::make_unique<GoodsPage>());
}
