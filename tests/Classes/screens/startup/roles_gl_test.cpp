// Making, choosing and deleting roles, played against the game's own server.
#include <gmock/gmock.h>
#include <unistd.h>
#include <zlib.h>

#include <fstream>

#include "Classes/data/client_defaults.h"
#include "Classes/data/json.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/ui/edit_box.h"
#include "platform/settings.h"
#include "tests/support/played_track.h"

using testing::ElementsAre;

namespace {

// Roles reach the list in two ways: from the server after a login, or through receiveRoles, which
// hands the game a list made up by the test.
class RolesTest : public PlayedTrack {
protected:
    void logIn()
    {
        ASSERT_TRUE(playFile("login.track"));
        play("until selectrolepage.xml\nwait 1200");
    }
    static CSelectRolePage& list() { return *GetPage<CSelectRolePage>(); }
    static CCreateRolePage& creation() { return *GetPage<CCreateRolePage>(); }
    static std::string typedName() { return creation().Get<ga::ui::EditBox>(3002).GetEditTextUTF8(); }

    static std::vector<std::string> shownNames()
    {
        std::vector<std::string> names;
        // Slots are filled without gaps, so the first null ends the list.
        for (int slot = 0; const auto* role = list().GetRole(slot); ++slot)
            names.push_back(role->name);
        return names;
    }
    static void receiveRoles(const std::string& text)
    {
        // compressBound gives the most room that the packed text can need. compress then sets
        // `length` to what it used, and the buffer is cut to that.
        std::vector<uint8_t> packed(compressBound(text.size()));
        uLongf length = packed.size();
        compress(packed.data(), &length, reinterpret_cast<const uint8_t*>(text.data()), text.size());
        packed.resize(length);
        Cmd::tagRoleList list{};
        list.length = static_cast<int32_t>(length);
        // Goes straight into the game's parser, with the packed bytes right behind the record. The
        // server knows nothing of these roles.
        GameManager::GetInstance()->msgParse(RecordWriter(list).addBytes(packed).bytes());
    }
};

TEST_F(RolesTest, ANewRoleEntersTheTownAndIsDeletedAtTheNextLogin)
{
    ASSERT_TRUE(playFile("new_role.track"));
    ASSERT_EQ(GetGameState(), E_MAINLOOP);
    EXPECT_STREQ(GetMainPlayer()->GetName(), "阿梅");
    EXPECT_EQ(GetMainPlayer()->GetOcupation(), 2);
    ASSERT_EQ(realm().roles.size(), 2u);
    // The new role comes second in the realm, behind the one that was there already.
    EXPECT_EQ(platform::settings::getInt("lastloginroleid"), static_cast<int>(realm().roles[1].id));

    play("press mainbarpage.xml 6000\nwait 1000");
    EXPECT_FALSE(GetPage<CMainBarPage>()->IsExpanded());
    ReturnLogin();
    play(
        "press loginpage.xml 8000\nuntil selectrolepage.xml\nwait 2000\nshot build/tracks/new_role/list.png");
    // Stops here if something went wrong on the way, since what follows reads the list and its
    // chosen role.
    ASSERT_FALSE(HasFailure());
    ASSERT_THAT(shownNames(), ElementsAre("阿梅", "沈归舟"));
    play("press selectrolepage.xml 5101\nwait 1000\nshot build/tracks/new_role/veteran.png");
    EXPECT_EQ(list().GetSelectedRole()->name, "沈归舟");
    play("press selectrolepage.xml 5100");

    // Opens the page for deleting the chosen role, types the text and presses a button. The page
    // closes whether or not the role is deleted, so the tests look at the roles themselves.
    const auto answer = [&](const std::string& text, const std::string& button) {
        play("wait 1200\npress selectrolepage.xml 2006\npress deleterolepage.xml 2000\ntype " + text +
             "\nkey back\nshot build/tracks/new_role/delete.png\npress deleterolepage.xml " + button +
             "\ngone deleterolepage.xml\nwait 200");
    };
    answer("okay", "3000");
    // The right word with the other button: this must count as a refusal.
    answer("ok", "3001");
    EXPECT_EQ(realm().roles.size(), 2u);
    // Capital letters don't matter, while "okay" was too much.
    answer("Ok", "3000");
    EXPECT_THAT(shownNames(), ElementsAre("沈归舟"));

    play("wait 1200\npress selectrolepage.xml 2001\narrive");
    EXPECT_STREQ(GetMainPlayer()->GetName(), "沈归舟");
    EXPECT_TRUE(GetPage<CMainBarPage>()->IsExpanded()) << "as at the first login";
    EXPECT_THAT(shownNames(), ElementsAre());
}

TEST_F(RolesTest, TheDieRollsUntilTheServerAgreesAndBackLeadsToTheListAndTheLogin)
{
    logIn();
    std::vector<std::string> asked;
    server().setAnswer(host::Request::Game, 202, [&](host::GameLink& link, const RecordReader& request) {
        auto check = request.as<Cmd::tagRoleNameCheck>();
        asked.emplace_back(Cmd::text(check.name));
        // The first two names count as taken and the third is free, so one press of the die leads
        // to three requests. From then on each roll is accepted at once.
        check.isTaken = asked.size() < 3;
        link.send(check);
    });
    play(
        "press selectrolepage.xml 5102\nwait 400\npress createrolepage.xml 1002\npress createrolepage.xml "
        "3003");
    EXPECT_EQ(creation().GetSelectOcc(), 1);
    // The field still shows its prompt: a rolled name is written there only when the server has
    // agreed to it.
    EXPECT_EQ(typedName(), "请输入名号");
    play("wait 700");
    ASSERT_EQ(asked.size(), 3u);
    EXPECT_EQ(typedName(), asked[2]);
    play("press createrolepage.xml 3003\nwait 1200");
    EXPECT_EQ(typedName(), asked.at(3));

    const std::string typesName = "\npress createrolepage.xml 3002\ntype 阿梅\nkey back\n";
    // She types while the answer to the roll is still on its way. It mustn't overwrite her name
    // when it arrives, nor may a change of occupation; the next roll may.
    play("press createrolepage.xml 3003" + typesName + "wait 1200\npress createrolepage.xml 1001\nwait 1200");
    EXPECT_EQ(creation().GetSelectOcc(), 2);
    EXPECT_EQ(typedName(), "阿梅") << "what she typed stays";
    play("press createrolepage.xml 3003\nwait 1200");
    EXPECT_EQ(typedName(), asked.back());

    play("press createrolepage.xml 2000\nuntil selectrolepage.xml\nwait 1200");
    EXPECT_EQ(list().GetSelectedRole(), list().GetRole(0));
    play("press selectrolepage.xml 2002\npress msgboxpage.xml 1002\nuntil loginpage.xml");
    EXPECT_EQ(GetGameState(), E_VERSIONUPDATE);
    EXPECT_FALSE(list().IsVisible());
}

TEST_F(RolesTest, TheListPutsTheRolePlayedLastInFrontAndSkipsWhatIsNoRole)
{
    logIn();
    const auto role = [](const char* name, int lastLogin, int occupation = 1) {
        return Json::object({{"name", name}, {"occ", occupation}, {"lastlogin", lastLogin}});
    };
    // The role with the latest login moves to the front and the others keep their order, so 0, 5,
    // 3 gives B, A, C. Three places are filled before that, which is why D is missing despite its
    // 9. Entries that are no objects or have an unknown occupation are left out, and a name of 34
    // characters is cut to 31.
    const struct {
        Json roles;
        std::vector<std::string> shown;
    } cases[] = {
        {Json::array({role("A", 0), role("B", 5), role("C", 3)}), {"B", "A", "C"}},
        {Json::array({role("A", 0), role("B", 0), role("C", 0), role("D", 9)}), {"A", "B", "C"}},
        {Json::array({7, role("A", 9, 0), role("B", 0, 99)}), {"B"}},
        {Json::array({role("0123456789012345678901234567890123", 0)}), {"0123456789012345678901234567890"}},
    };
    for (const auto& [roles, shown] : cases) {
        receiveRoles(roles.dump());
        play("wait 1200");
        EXPECT_EQ(shownNames(), shown);
        EXPECT_EQ(list().GetSelectedRole(), list().GetRole(0));
    }

    // Fields of the wrong kind must not spoil the role: 8.9 becomes the ID 8, and the broken or
    // misplaced values are passed over. The wings come as JSON inside a string, and number 7 is
    // read from its second entry.
    receiveRoles(R"([{"roleid": 8.9, "occ": 3, "level": 12, "rolebase": "{", "bags": 4, "items": {}, "wing":
        "{\"wingdatanum\": 2, \"curWingID\": 7, \"0wingdata\": {\"id\": 2}, \"1wingdata\": {\"id\": 7, \"level\": 4}}"}])");
    CPlayer& figure = *list().GetRole(0)->figure;
    EXPECT_EQ(figure.GetID(), 8u);
    EXPECT_EQ(figure.GetModelID(), 13u);
    EXPECT_EQ(figure.GetAllWingInfo()->wingMap.at(7).level, 4);

    list().HideAll();
    GameManager::GetInstance()->msgParse(RecordWriter(Cmd::tagLoginLock{}).bytes());
    EXPECT_FALSE(list().IsWaiting()) << "nobody gets in now";

    // What holds no role leads to the making of one, be it an object or, further down, an empty
    // array.
    receiveRoles("{}");
    EXPECT_EQ(GetGameState(), E_CREATEROLE);
    // A list without the role that was asked for lets the player try again.
    creation().HideAll();
    receiveRoles(Json::array({role("A", 0)}).dump());
    EXPECT_FALSE(creation().IsWaiting());
    receiveRoles("[]");
    // With no roles there is no list to go back to, so the way back asks first and then leads to
    // the login.
    play("wait 500\npress createrolepage.xml 2000\npress msgboxpage.xml 1002\nuntil loginpage.xml");
    EXPECT_FALSE(creation().IsVisible());
}

// A few kilobytes over the link.
TEST_F(RolesTest, AListOfVeryManyCostsNoMoreThanItsText)
{
    const auto megabytes = [] {
        size_t all = 0, resident = 0;
        // The second number in statm is the resident memory in pages; shifting by 20 turns the
        // bytes into megabytes.
        std::ifstream("/proc/self/statm") >> all >> resident;
        return resident * sysconf(_SC_PAGESIZE) >> 20;
    };
    logIn();
    std::string text = "[{\"occ\":1}";
    for (int i = 0; i < 100'000; ++i)
        text += ",{\"occ\":1}";
    const size_t before = megabytes();
    receiveRoles(text + "]");
    // Some 100,000 entries make about a megabyte of text. The limit comes to roughly 3 KB for
    // each, so building a whole figure for each would show up here. Three of them are shown.
    EXPECT_LT(megabytes(), before + 300);
    EXPECT_EQ(shownNames().size(), 3u);
}

TEST_F(RolesTest, RefusesNamesThatWontDo)
{
    logIn();
    // A fault of 0 means that the name will do. Six Chinese characters pass and seven don't. "mei"
    // is refused in mode 0 and passes in mode 2, where "lantern" is too long. "GM" is refused when
    // typed but passes in a suggested name.
    const struct {
        const char* name;
        int fault;
        bool isSuggested = false;
        int loginMode = 0;
    } cases[] = {
        {"阿梅", 0},       {"一二三四五六", 0},  {"一二三四五六七", 30200},    {"mei", 30200},
        {"", 30200},       {"mei", 0, false, 2}, {"lantern", 30200, false, 2}, {"阿梅😀", 30810},
        {"o'mei", 30199},  {"a\"mei", 30199},    {"请输入名号", 30199},        {"小GM", 30199},
        {"小GM", 0, true},
    };
    for (const auto& [name, fault, isSuggested, loginMode] : cases) {
        // Set anew for each row, so that the mode of one doesn't reach the next.
        PublicDefineConfig::getInstance()->LastGameLandType = loginMode;
        EXPECT_EQ(GetRoleNameFault(name, ga::ui::Manager::GetInstance()->GetTypeFont(0), isSuggested), fault)
            << name;
    }

    RandomNames none;
    // Without its file the list stays empty, and Pick must cope with having nothing to choose
    // from.
    none.Load("data/missing.xml");
    EXPECT_EQ(none.Pick(true), "");
}

}  // namespace
