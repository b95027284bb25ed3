/*
 * Loads whole models and asks them for poses, attach points, visible groups and reports. Some
 * tests read the sample traveller; others write a small model file in the order in which Create
 * reads it, with materials before meshes, particles, groups and animations. The damage tests
 * change a copy of the traveller's folder and run UseAll on what still loads. Some meshes and
 * animations lie in files of their own beside the model, so isWhole looks at them apart from the
 * result of Create.
 */
#include "ga/model/model.h"

#include <random>

#include "tests/support/bytes.h"
#include "tests/support/floats.h"
#include "tests/support/hand_clock.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace ga::model {
namespace {

using namespace std::string_view_literals;
using testing::HasSubstr;

const std::string kTraveller = sourcePath("sample/model/traveller/traveller.model");

// Builds frames of all animations, and asks for everything else that a model knows.
void UseAll(Model& model)
{
    HandClock clock;
    tagAnimInfo info;
    kmMat4Identity(&info.m_matWorld);
    info.m_matBillboardY = info.m_matBillboardZ = info.m_matWorld;
    for (int i = 0; const Model::tagAnimDesc* animation = model.GetAnimDesc(i); ++i) {
        // The clock and the animation time move on together, so each animation is posed at a later
        // time than the one before.
        clock.pass(50);
        info.m_nAnimIndex = animation->animIndex;
        info.m_nAnimTime += 50;
        // Triangle room is lent for one frame only; without this the pool could fill up over the
        // animations.
        g_framePool.Clear();
        model.Update(&info.m_matBillboardZ, &info.m_matBillboardY);
        model.Calculate(0, 0xFFFFFFFF, &info, 1);
        kmMat4 place;
        for (int point = 0; point < attach_point_nums; ++point)
            model.CalculateAttachPoint(static_cast<ATTACHPOINT>(point), &info, place);
    }
    model.GetModelMtlInfo();
    model.GetFaceNum();
    model.GetMemoryCost();
}

TEST(ModelTest, LoadsTheTraveller)
{
    Model model(7);
    ASSERT_TRUE(model.Create(kTraveller.c_str()));
    EXPECT_EQ(model.m_byLoadState, LOADSTATE_LOADED);
    EXPECT_GT(model.GetFaceNum(), 1000u);
    EXPECT_EQ(model.GetMesh("lantern"), model.GetMesh(model.GetMeshIndexByName("lantern")));
    EXPECT_EQ(model.GetMesh("lamp"), nullptr);

    // Two names of one animation.
    const Model::tagAnimDesc* run = model.FindAnimDesc("r000");
    ASSERT_TRUE(run);
    EXPECT_EQ(model.FindAnimDescByID(run->id), run);
    EXPECT_EQ(model.FindAnimDesc("r001")->animIndex, run->animIndex);
    EXPECT_EQ(model.GetAnimDesc(0)->name, "a000");
    EXPECT_EQ(model.GetAnimDesc(model.GetAnimDescCount()), nullptr);

    const std::string info = model.GetModelMtlInfo();
    EXPECT_THAT(info, HasSubstr("ModelID:[7]\nP[0]:totalCount[0] MaxCount["));
    EXPECT_THAT(info, HasSubstr("[1] | 2x:0 | 2s:1 | bT:No | BM:OPAQUE\n"));
    EXPECT_THAT(info, HasSubstr(" | 2x:0 | 2s:0 | bT:z | BM:ADDITIVE_ALPHA\n"));
}

TEST(ModelTest, CarriesASwordInTheRightHand)
{
    Model model;
    ASSERT_TRUE(model.Create(kTraveller.c_str()));
    tagAnimInfo info;
    info.m_nAnimIndex = model.FindAnimDesc("w000")->animIndex;
    info.m_nAnimTime = 25;
    kmMat4 sword, shoulder;
    model.CalculateAttachPoint(attach_point_hand_right_hold, &info, sword);
    model.CalculateAttachPoint(attach_point_shoulder_right, &info, shoulder);
    // Elements 12 to 14 of a matrix are its translation, so this is the way from shoulder to hand:
    // downwards and about 0.45 long.
    const kmVec3 arm = kmVec3(sword.m + 12) - kmVec3(shoulder.m + 12);
    EXPECT_GT(sword.m[12], 0.1f);
    EXPECT_LT(arm.y, -0.2f);
    EXPECT_NEAR(kmVec3Length(&arm), 0.45f, 0.05f);

    // What isn't there leaves the matrix alone.
    info.m_nAnimIndex = 100;
    kmMat4 same = sword;
    model.CalculateAttachPoint(attach_point_hand_right_hold, &info, same);
    info.m_nAnimIndex = 0;
    model.CalculateAttachPoint(attach_point_nums, &info, same);
    EXPECT_EQ(Floats(same), Floats(sword));
}

TEST(ModelTest, ShowsGroups)
{
    Model model;
    ASSERT_TRUE(model.Create(kTraveller.c_str()));
    const unsigned all = model.GetFaceNum();
    const auto faces = [&model](unsigned group, unsigned subset, unsigned level) {
        // Hides all groups first, so that a count covers one choice alone and not what an earlier
        // call has shown.
        model.ShowGroup(false, 0, 0);
        model.ShowGroup(true, group, subset, level, 0);
        return model.GetFaceNum();
    };
    const unsigned shoulders = faces(0, 0, 0);
    EXPECT_GT(shoulders, 0u);
    // Group 0 and subset 1 of group 1 make up the whole model. A subset, level or group that isn't
    // there adds no faces.
    EXPECT_EQ(faces(1, 1, 0), all - shoulders);
    EXPECT_EQ(faces(1, 2, 0), 0u);
    EXPECT_EQ(faces(1, 0, 1), 0u);
    EXPECT_EQ(faces(32, 0, 0), 0u);
}

TEST(ModelTest, KeepsToItsLimits)
{
    Bytes file;
    file.add(uint16_t{1}, int16_t{-1});
    file.add(int16_t{1}).text("m").text("").add(std::array<uint32_t, 9>{0, 0, 0, 0, 2, 0, 0, 0, 7});
    file.add(uint16_t{0}, uint16_t{0}, int16_t{0}, int16_t{0});
    // One more than the 16 that are kept. The 17th must still be read past, or everything behind
    // it would be read from the wrong place.
    file.add(int16_t{17});
    for (int i = 0; i < 17; ++i)
        file.add(uint32_t{0}, FxParticle::tagParameter{});
    file.add(int16_t{0}, int16_t{0}, int16_t{0});
    file.add(int16_t{40});
    for (int group = 0; group < 40; ++group) {
        file.text("").add(uint16_t{1}).text("").add(int16_t{1}).text("").add(int16_t{1});
        file.text("").text("m").add(std::array<int16_t, 5>{-1, -1, -1, -1, -1});
    }
    file.add(int16_t{3});
    // An animation is left out when its name or its id is already taken, so only the first of
    // these three stays and walk lasts 100.
    file.text("walk").add(uint32_t{1}, int16_t{0}, int16_t{100});
    file.text("walk").add(uint32_t{2}, int16_t{0}, int16_t{200});
    file.text("run").add(uint32_t{1}, int16_t{0}, int16_t{300});
    // The corners (1, 5, 3) and (4, 2, 6) have y the wrong way round. Loading puts each axis in
    // order, which gives (1, 2, 3) and (4, 5, 6).
    file.add(int16_t{2}, std::array<float, 12>{1, 5, 3, 4, 2, 6}).add(std::array<int16_t, 23>{});

    const TempFolder folder;
    const std::string path = folder.write("limits", file.chars());
    Model model;
    ASSERT_TRUE(model.Create(path.c_str()));
    const std::string info = model.GetModelMtlInfo();
    EXPECT_THAT(info, HasSubstr("P[15]"));
    EXPECT_THAT(info, testing::Not(HasSubstr("P[16]")));
    EXPECT_THAT(info, HasSubstr("[0] | 2x:1 | 2s:0 | bT:No | BM:ALPHA_BLEND\n"));
    EXPECT_EQ(model.GetAnimDescCount(), 1);
    EXPECT_EQ(model.FindAnimDesc("walk")->duration, 100);
    EXPECT_THAT(Floats(model.GetBoundingBoxMin()->min), Near({1, 2, 3}));
    EXPECT_THAT(Floats(model.GetBoundingBoxMin()->max), Near({4, 5, 6}));

    // Turns the file's first number from 1 into 2, which Create refuses.
    file.data[0] = 2;
    folder.write("limits", file.chars());
    Model later;
    EXPECT_FALSE(later.Create(path.c_str()));
    EXPECT_EQ(later.m_byLoadState, LOADSTATE_FAILED);
}

TEST(ModelTest, FindsWhatFollowsADoubledName)
{
    Bytes file;
    file.add(uint16_t{1}, int16_t{0}, int16_t{3});
    // Some exporters count the zero at a name's end.
    for (const std::string_view material : {"A"sv, "A"sv, "B\0"sv})
        file.text(material).text("").add(std::array<uint32_t, 9>{});
    file.add(uint16_t{3}).text("a").text("a").text("b").add(std::array<int16_t, 7>{});
    file.add(int16_t{1}).text("").add(uint16_t{1}).text("").add(int16_t{1}).text("").add(int16_t{1});
    file.text("b").text("B").add(std::array<int16_t, 5>{-1, -1, -1, -1, -1});
    file.add(std::array<int16_t, 2 + 23>{});

    const TempFolder folder;
    Model model;
    ASSERT_TRUE(model.Create(folder.write("doubled", file.chars()).c_str()));
    // Mesh b and material B are both entry 2 of their lists. Dropping a doubled name would shift
    // them to 1, and keeping the counted zero in the material's name would stop B from being
    // found.
    EXPECT_THAT(model.GetModelMtlInfo(), HasSubstr("[2] | 2x:0"));
}

// Copies of the traveller's files, to be damaged.
class DamagedModelTest : public testing::Test {
protected:
    DamagedModelTest()
    {
        std::filesystem::copy(std::filesystem::path(kTraveller).parent_path(), folder_.path());
    }

    // path_ is made from folder_, so folder_ has to be declared first.
    const TempFolder folder_;
    const std::string path_ = folder_.path() + "traveller.model";
};

TEST_F(DamagedModelTest, HasNoSuccessOnAShortFile)
{
    const auto isWhole = [this] {
        Model model;
        if (!model.Create(path_.c_str()))
            return false;
        UseAll(model);
        tagAnimInfo info;
        info.m_nAnimIndex = model.FindAnimDesc("c000")->animIndex;
        kmMat4 place;
        // A pose writes 1 here, so a 0 left over shows that the animation gave none.
        place.m[15] = 0;
        model.CalculateAttachPoint(attach_point_down, &info, place);
        return model.GetMesh("halo")->GetLoadState() == LOADSTATE_LOADED && place.m[15] == 1;
    };
    for (const char* name : {"traveller.model", "traveller.model.halo.mesh", "traveller.model.lie.anim"}) {
        const std::string whole = folder_.read(name);
        ASSERT_TRUE(isWhole());
        // Goes from one missing byte down to an empty file. Each cut shortens what the last one
        // left, so the whole file is written back only after the loop.
        for (size_t size = whole.size(); size-- > 0;) {
            std::filesystem::resize_file(folder_.path() + name, size);
            ASSERT_FALSE(isWhole()) << name << " cut to " << size;
        }
        folder_.write(name, whole);
    }
}

TEST_F(DamagedModelTest, NeverLeavesItsData)
{
    const char* const names[] = {"traveller.model", "traveller.model.lantern.mesh",
                                 "traveller.model.lie.anim"};
    // The fixed seed damages the same bytes in every run, so a failure can be repeated.
    std::mt19937 random(1);
    int loaded = 0;
    for (int round = 0; round < 600; ++round) {
        const char* name = names[round % std::size(names)];
        const std::string whole = folder_.read(name);
        std::string damaged = whole;
        // Changes up to 7 bytes. At least about half of the new values are 0xFF, which can turn a
        // count or an index into a huge or negative number.
        for (int change = round % 7; change >= 0; --change)
            damaged[random() % damaged.size()] = static_cast<char>(random() % 2 ? random() : 0xFF);
        folder_.write(name, damaged);
        Model model;
        if (model.Create(path_.c_str())) {
            UseAll(model);
            ++loaded;
        }
        folder_.write(name, whole);
    }
    // Without this the test would also pass if nearly all files were refused before UseAll.
    EXPECT_GT(loaded, 200);
}

}  // namespace
}  // namespace ga::model
