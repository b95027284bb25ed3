// The tool that follows the names of a world.
#include <filesystem>
#include <fstream>

#include "tests/support/program.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace {

// The exit status and the text of one run come back together, so a test can look at both.
Outcome check(const std::string& world)
{
    // The variable keeps Python from writing compiled bytecode beside the tool's sources.
    return run(world, "PYTHONDONTWRITEBYTECODE=1 python3 tools check");
}

TEST(CheckTool, FindsNothingInTheSampleWorld)
{
    const Outcome outcome = check(sourcePath("sample"));
    // The whole output is compared, so one more line of any kind fails the test.
    EXPECT_EQ(outcome.output, "check\n");
    EXPECT_EQ(outcome.status, 0);
}

TEST(CheckTool, NamesFileLineAndColumnOfWhatLeadsNowhere)
{
    const struct {
        const char* file;
        const char* right;
        const char* wrong;
        const char* found;
    } faults[] = {
        {"data/task.csv", "1000,60501,60502,1,1,100,100,0,0,0,0,1001,1,lamp_keeper",
         "1000,60501,60502,1,1,100,100,0,0,0,0,1001,1,lamp_keper",
         "data/task.csv:4: TACCEPTNPC: there is no person 'lamp_keper'"},
        {"data/goods.csv", "money,1,60001,60,48", "money,1,60001,60,948",
         "data/goods.csv:3: iconid: image set 60 has no icon '948'"},
        {"data/goods.csv", "\ngold,2,", "\ngold,1,", "data/goods.csv:4: index: 1 stands in line 3, too"},
        {"data/shopgoods.csv", "101,1,1,qianghuafuwen,0", "101,1,1,qianghuafuwen,free",
         "data/shopgoods.csv:3: GOODSTYPE: 'free', where all others have a number"},
        {"data/relivecost.csv", "\n1001,", "\n9001,",
         "data/customspassinformation.csv:3: ID: there is no row in relivecost '1001'"},
        {"data/uisound.csv", "ID,FILE\n", "", "data/uisound.csv:2: columns: "},
        {"data/skill.csv", "\n11,", "\n100,", "data/skill.csv:4: ID: 100 stands in line 3, too"},
        {"data/sceneconfig.xml", "mindex=\"201\" posx=\"7.5\"", "mindex=\"299\" posx=\"7.5\"",
         ": mindex: there is no monster '299'"},
        {"data/skillset.xml", "functionname=\"OnStrike\"", "functionname=\"OnStrke\"",
         "data/skillset.xml:5: functionname: there is no function 'OnStrke'"},
        {"data/wordtrainroad.xml", "</Roads>", "", "data/wordtrainroad.xml:"},
        {"monster_lua/AI.lua", "(\"TouchMine\")", "(\"TuchMine\")",
         ": SetTouchFunction: there is no function 'TuchMine'"},
        {"worldlanguagefiles/commonfiles/languagetext/language_60000_70000.txt", "60501,", "260501,",
         ": 260501: ids of texts go from 0 to 199999"},
    };
    // The faults go into a copy, so the sample in the source folder stays as it is.
    const TempFolder world;
    std::filesystem::copy(
        sourcePath("sample"), world.path(),
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    // All faults are in place before the single run below. Rows for the same file build on each
    // other, so a new one must not remove the text that a later one looks for.
    for (const auto& [file, right, wrong, found] : faults) {
        std::string text = world.read(file);
        const size_t place = text.find(right);
        // Without this stop, replace() would throw on npos. It fails when the sample has changed
        // and the row no longer fits it.
        ASSERT_NE(place, text.npos) << file;
        world.write(file, text.replace(place, std::string(right).size(), wrong));
    }
    const Outcome outcome = check(world.path());
    EXPECT_EQ(outcome.status, 1);
    // Parts are looked for, in any order, so a row may leave out the path or the position, as ":
    // mindex: " does.
    for (const auto& fault : faults)
        EXPECT_THAT(outcome.output, testing::HasSubstr(fault.found));
}

}  // namespace
