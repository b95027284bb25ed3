/*
 * Follows model ids from the list to loaded models and out of the cache again. useList puts a
 * temporary folder in front of the search paths before it reloads the list, so files written there
 * are found first and the saved list lands there too. Time is passed by hand, which makes the
 * purge limits exact.
 */
#include "ga/console/console.h"
#include "ga/model/manager.h"
#include "platform/files.h"
#include "platform/log.h"
#include "tests/support/model_stage.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace ga::model {
namespace {

class ModelManagerTest : public ModelStageTest {
protected:
    // In place of the sample world's list.
    void useList(const char* list)
    {
        folder_.write("model/modellist.xml", list);
        auto folders = platform::files::searchPaths();
        folders.insert(folders.begin(), folder_.path());
        platform::files::setSearchPaths(folders);
        models().ReloadModelList();
    }

    const TempFolder folder_;
};

TEST_F(ModelManagerTest, ReadsAndWritesTheList)
{
    // 0x1b58 is 7000, so the second entry replaces the first. The id 9000 is past the end, and
    // elements other than model are left out.
    useList(R"(<models>
        <model id="7000" name="old" path="a"/>
        <model id="0x1b58" name="new" path="b" simplifyid="3"/>
        <other id="8999"/>
        <model id="9000" path="c"/>
    </models>)");
    EXPECT_EQ(models().GetModelPathByID(7000), "b");
    EXPECT_EQ(models().GetModelPathByID(9000), "");
    EXPECT_EQ(models().GetModelIDByPath("b"), 7000);
    EXPECT_EQ(models().GetModelIDByPath("c"), -1);
    EXPECT_EQ(models().AddModelPath("d"), 1u);
    models().SaveModelList();
    const std::string list = folder_.read("model/modellist.xml");
    EXPECT_THAT(list, testing::HasSubstr(R"(<model name="new" id="7000" simplifyid="3" path="b"/>)"));
    EXPECT_THAT(list, testing::Not(testing::HasSubstr("8999")));

    // At most 8998 ids below 9000 are still free, so these additions use them up. After that the
    // last id, 8999, is given again.
    for (int i = 0; i < 9000; ++i)
        models().AddModelPath("e");
    EXPECT_EQ(models().AddModelPath("f"), 8999u);
}

TEST_F(ModelManagerTest, GivesModel0InPlaceOfMissingOnes)
{
    useList(R"(<models><model id="5" path="sword/missing"/></models>)");
    EXPECT_EQ(models().GetModel(9000), nullptr);
    int reports = 0;
    console::EnableConsole(true);
    platform::setLogSink([&](std::string_view line) { reports += line.find("not Found") != line.npos; });
    Model* standIn = models().GetModel(5);
    ASSERT_TRUE(standIn);
    EXPECT_EQ(standIn->m_nModelID, 0u);
    EXPECT_EQ(models().GetModel(8999), standIn);
    const math::BoundingBox* box = models().GetModelMaxBoundingBox(5);
    // The sink refers to a local counter, so it has to go before the test ends.
    platform::setLogSink({});
    console::EnableConsole(false);
    EXPECT_EQ(reports, 2);  // of 5 and 8999, though they were asked for again
    EXPECT_EQ(box->max.y, standIn->GetBoundingBoxMax()->max.y);

    // It comes by a download, damaged at first.
    const std::string file = folder_.path() + "model/sword/missing";
    std::filesystem::create_directory(folder_.path() + "model/sword");
    folder_.write("model/sword/missing", "?");
    EXPECT_EQ(models().GetModel(5), standIn);
    std::filesystem::copy_file(sourcePath("sample/model/sword/sword.model"), file,
                               std::filesystem::copy_options::overwrite_existing);
    // The copy may be made within the same tick of file time as the damaged file. A second more
    // gives it a time that surely differs.
    std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) + std::chrono::seconds(1));
    EXPECT_EQ(models().GetModel(5)->m_nModelID, 5u);
    EXPECT_LT(models().GetModelMaxBoundingBox(5)->max.y, box->max.y);

    models().EnableDebugModel(true);
    EXPECT_EQ(models().GetModel(20000), models().GetModel(0));
    models().EnableDebugModel(false);
}

TEST_F(ModelManagerTest, PurgesWhatNobodyAsksFor)
{
    models().GetModel(kTraveller);
    models().GetModel(0);
    models().GetModel(kSword);
    EXPECT_EQ(models().GetModelListInCache(), "0|11|80");
    clock_.pass(1000);
    models().GetModel(0);
    // The sword was last asked for at 0 and model 0 at 1000. At 60000 nothing goes, at 60001 the
    // sword does, and at 120001 model 0 follows.
    clock_.pass(59000);
    models().DeleteNotUseModel();
    EXPECT_EQ(models().GetModelListInCache(), "0|11|80");
    clock_.pass(1);
    models().DeleteNotUseModel();
    EXPECT_EQ(models().GetModelListInCache(), "0|11");
    clock_.pass(60000);
    models().DeleteNotUseModel();
    // The traveller outlasts these purges, though it was asked for only at the start. It takes
    // DelModel to remove it.
    EXPECT_EQ(models().GetModelListInCache(), "11");
    models().DelModel(kTraveller);
    models().DelModel(9000);
    EXPECT_EQ(models().GetModelListInCache(), "");
}

}  // namespace
}  // namespace ga::model
