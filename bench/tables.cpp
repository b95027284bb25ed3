// The data tables at the size of a whole game, 9 MB and two million cells: how long the start waits for them,
// and what reading a cell costs.
#include <benchmark/benchmark.h>

#include <random>

#include "Classes/data/data_tables.h"
#include "bench/allocations.h"
#include "platform/files.h"
#include "tests/support/temp_folder.h"

namespace {

// Writes made-up CSV files for the names in the table list, then times loading them all and
// looking up single cells. SetUp writes the files anew and makes their folder the packaged
// resources; TearDown unloads the tables, so no benchmark begins with those of another.
constexpr const char* kFiles[] = {
#define DATA_TABLE(name, file, getter) file,
#include "Classes/data/data_tables.inc"
};

// COLUMN1 to COLUMN33. ReadCells asks for cells by the same names that the files were written
// with.
std::vector<std::string> plainColumns()
{
    std::vector<std::string> columns;
    for (int column = 1; column < 34; ++column)
        columns.push_back("COLUMN" + std::to_string(column));
    return columns;
}

// Four columns for each of 350 skills, from 1_power to 350_hs: 1400 in all, which makes 70,000
// cells with 50 rows.
std::vector<std::string> skillColumns()
{
    std::vector<std::string> columns;
    for (int skill = 1; skill <= 350; ++skill)
        for (const char* value : {"_power", "_powervalue", "_hp", "_hs"})
            columns.push_back(std::to_string(skill) + value);
    return columns;
}

// A line of free text, a header that starts with ID, then rows numbered from 1, with values from 0
// to 2999.
std::string makeTable(const std::vector<std::string>& columns, int rows)
{
    // Static, so each table continues the sequence and differs from the one before, while the
    // fixed seed repeats the whole in the next run.
    static std::mt19937 random(1);
    std::string table = "made for measuring\r\nID";
    for (const std::string& column : columns)
        table += "," + column;
    for (int row = 1; row <= rows; ++row) {
        table += "\r\n" + std::to_string(row);
        for (size_t column = 0; column < columns.size(); ++column)
            table += "," + std::to_string(random() % 3000);
    }
    return table + "\r\n";
}

class Tables : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        for (const char* file : kFiles)
            folder_.write(file, makeTable(plainColumns(), 450));
        // These two come after the loop, so they stand even where the list names the same file.
        folder_.write("data/skillupgrade.csv", makeTable(skillColumns(), 50));
        folder_.write("data/spriteup_new.csv", makeTable(plainColumns(), 450));
        platform::files::setPackagedResources(folder_.path());
    }

    void TearDown(benchmark::State&) override { UnloadDataTables(); }

private:
    const TempFolder folder_;
};

}  // namespace

BENCHMARK_DEFINE_F(Tables, Load)(benchmark::State& state)
{
    for (auto _ : state)
        LoadDataTables();
}
// Wall time is what a player waits for; the processor time of this thread would leave out waiting
// and other threads.
BENCHMARK_REGISTER_F(Tables, Load)->Unit(benchmark::kMillisecond)->UseRealTime();

BENCHMARK_F(Tables, ReadCells)(benchmark::State& state)
{
    LoadDataTables();
    const zConfigTable& table = *GetGoodsTable();
    const std::vector<std::string> columns = plainColumns();
    unsigned int row = 0;
    const uint64_t before = allocationCount();
    for (auto _ : state) {
        // 97 shares no factor with 450, so all rows are visited before one repeats, and never two
        // neighbours in turn. The first step gives row 97: ID 98, column index 97 % 33 = 31, which
        // is COLUMN32.
        row = (row + 97) % 450;
        benchmark::DoNotOptimize(table.cell(row + 1, columns[row % columns.size()]));
    }
    state.counters["allocations"] = static_cast<double>(allocationCount() - before);
}
