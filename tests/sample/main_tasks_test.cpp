// The sample's chain of main tasks carries a new player along.
#include "Classes/data/config_db.h"
#include "platform/files.h"
#include "tests/support/source_path.h"

namespace {

std::vector<uint8_t> read(const char* table)
{
    return platform::files::read(sourcePath("sample/data/") + table).value_or(std::vector<uint8_t>());
}

TEST(MainTasks, PayEnoughToReachTheLevelOfTheNext)
{
    const zConfigTable tasks(read("task.csv")), stages(read("scenerewrd.csv")), levels(read("levelexp.csv"));
    constexpr int kFirst = 1000, kHorizon = 60;  // the last one only says how far the road goes
    int experience = 0;
    for (int id = kFirst; id != 0; id = tasks.cellToInt32(id, "NEXTTASKID")) {
        const int level = tasks.cellToInt32(id, "TLEVEL");
        if (level == kHorizon)
            return;
        EXPECT_GE(experience, levels.cellToInt32(level, "EXPTOTAL")) << id;
        const std::string worstWin = tasks.cell(id, "TDESTREGIONID") + std::string("_main_least");
        experience += tasks.cellToInt32(id, "TPAYEXP") + stages.cellToInt32(worstWin, "expadd") +
                      stages.cellToInt32(worstWin, "exppassadd");
    }
    FAIL() << "the chain ends before its last task";
}

}  // namespace
