// The banned words at the size of a whole game, ten thousand: how long their table takes, and what a chat
// text costs.
#include "Classes/data/word_filter.h"

#include <benchmark/benchmark.h>

#include <random>

#include "Classes/data/data_tables.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

namespace {

// The most common characters of GBK, all of two bytes.
std::string randomGbk(std::mt19937& random, int length)
{
    std::string text;
    for (int i = 0; i < length; ++i) {
        text += static_cast<char>(0xB0 + random() % 0x20);
        text += static_cast<char>(0xA1 + random() % 0x50);
    }
    return text;
}

class WordFilter : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        std::mt19937 random(1);
        std::string table = "made for measuring\nWORD,CONTENT\n";
        for (int word = 0; word < 10'000; ++word)
            table += randomGbk(random, 2 + word % 3) + ",1\n";
        folder_.write("data/filtrater.csv", table);
        platform::files::setPackagedResources(folder_.path());
        LoadDataTables();
    }
    void TearDown(benchmark::State&) override { UnloadDataTables(); }

private:
    const TempFolder folder_;
};

}  // namespace

BENCHMARK_DEFINE_F(WordFilter, Load)(benchmark::State& state)
{
    for (auto _ : state)
        LoadWordFilters();
}
BENCHMARK_REGISTER_F(WordFilter, Load)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(WordFilter, Check)(benchmark::State& state)
{
    std::string text;
    for (int i = 0; i < state.range(0); ++i)
        text += i % 3 ? "的" : "a";
    std::string out;
    for (auto _ : state)
        benchmark::DoNotOptimize(CheckStrFiltrater(text, out));
}
BENCHMARK_REGISTER_F(WordFilter, Check)->Arg(20)->Arg(2000)->Unit(benchmark::kMicrosecond);
