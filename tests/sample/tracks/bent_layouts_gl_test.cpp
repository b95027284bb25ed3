// Other people's layouts have other types, sizes and places of controls than ours. Here some of our own are
// bent that far, and still lead where they should. Pictures are in build/tracks/bent.
#include <gmock/gmock.h>
#include <tinyxml2.h>

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/growth.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/equipment/titlepage.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/salary/salaryhome.h"
#include "Classes/screens/shop/shoppage.h"
#include "Classes/screens/shop/vippage.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/sprites/spritehandbookpage.h"
#include "Classes/screens/tasks/achievementpage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/screens/tasks/helpsystempage.h"
#include "Classes/screens/wings/wingupdate.h"
#include "ga/ui/layout.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

// Takes the sample's own layouts, changes them as XML, writes the copies under morel/ in the
// test's folder and then plays the game on them with taps. `edit` loads and writes one layout, and
// `bend` uses it to shrink a dialog and to put pictures over chosen controls. Each test makes its
// changes first and opens the pages afterwards, since a change has to be on disk when the layout
// is read. What is checked is text, sent requests, arrival at the next page, or the colour of a
// pixel.
class CEndlessTrialPage;

namespace {

// Smaller, around the middle of the screen.
void shrink(tinyxml2::XMLElement& control)
{
    // Places move towards the point 568,320 by a tenth of their distance from it: an x of 100
    // becomes 568 - 468 * 0.9 = 146.8, which is cut to 146.
    constexpr float kScale = 0.9f, kMiddleX = 568, kMiddleY = 320;
    float x = 0, y = 0, width = 0, height = 0;
    // A rect that doesn't hold four numbers is left as it was.
    if (std::sscanf(control.Attribute("rect"), "%f,%f,%f,%f", &x, &y, &width, &height) != 4)
        return;
    // Sizes are scaled around 0, so they only get smaller: a width of 55 becomes 49.5, and the
    // cast drops the fraction to 49.
    const auto scaled = [](float from, float middle) {
        return std::to_string(static_cast<int>(middle + (from - middle) * kScale));
    };
    control.SetAttribute("rect", (scaled(x, kMiddleX) + "," + scaled(y, kMiddleY) + "," + scaled(width, 0) +
                                  "," + scaled(height, 0))
                                     .c_str());
}

// The tests rest on the game taking a layout from morel/ in `folder_` instead of the one in
// sample/.
struct BentLayouts : PlayedTrack {
    // Before the game loads it. `change` gets the dialog and the list of its controls.
    template <class Change>
    void edit(const std::string& layout, Change change)
    {
        // The same relative path serves twice, below sample/ for reading and below morel/ for
        // writing, so the sources themselves stay untouched.
        const std::string path = ga::ui::LayoutPath(layout.c_str());
        tinyxml2::XMLDocument document;
        // An ASSERT leaves only this function. The test goes on with the layout unbent, though it
        // is already marked as failed.
        ASSERT_EQ(document.LoadFile(sourcePath("sample/" + path).c_str()), tinyxml2::XML_SUCCESS);
        // `change` gets references into the document, so whatever it does is in the text printed
        // below.
        change(*document.RootElement(), *document.RootElement()->FirstChildElement("Control"));
        tinyxml2::XMLPrinter printer;
        document.Print(&printer);
        folder_.write("morel/" + path, printer.CStr());
    }

    // These controls become mere pictures below others: the game asks only for their places.
    void bend(const std::string& layout, std::initializer_list<int> places)
    {
        edit(layout, [&](tinyxml2::XMLElement& dialog, tinyxml2::XMLElement& controls) {
            shrink(dialog);
            // Covers are added after the loop. Inserted while it runs, they would land at the end
            // of the same list, be visited too and be shrunk a second time.
            std::vector<std::string> covered;
            for (auto* control = controls.FirstChildElement(); control;
                 control = control->NextSiblingElement()) {
                shrink(*control);
                if (std::ranges::count(places, control->IntAttribute("id"))) {
                    // Only the name of the element changes. Its id stays, so the page still finds
                    // the control and its place.
                    control->SetName("Static");
                    // The rect is read after `shrink`, so the cover lies exactly over the
                    // control's new place.
                    covered.emplace_back(control->Attribute("rect"));
                }
            }
            // An id that the layout doesn't have would leave a control unbent, and the test would
            // pass without proving anything.
            EXPECT_EQ(covered.size(), places.size()) << layout;
            for (const std::string& rect : covered) {
                tinyxml2::XMLElement* cover = controls.InsertNewChildElement("Image");
                cover->SetAttribute("style", "HWS_VISIBLE");
                cover->SetAttribute("rect", rect.c_str());
            }
        });
    }
};

TEST_F(BentLayouts, LeadWhereOursDo)
{
    // All six are bent before the first `play`, as the first of them is already needed at the
    // login.
    bend("quvlandpage.xml", {1000, 1002, 1003, 1004, 1005});
    bend("accountbindingpage.xml", {3000, 3003, 3006});
    bend("chatroompage.xml", {4000, 4001, 4004});
    bend("shoppage.xml", {3007, 3008});
    bend("endlesstrialpage.xml", {3003, 3004, 3005});
    bend("basicexercisepage.xml", {3016});

    PublicDefineConfig::getInstance()->LastGameLandType = 3;
    play(
        "press quvlandpage.xml 1002\nuntil gameserverlistpage.xml\nwait 300\ntap 60 60\n"
        "until quvlandpage.xml\nwait 300\nshot build/tracks/bent/login.png\npress quvlandpage.xml 1000\n"
        "until selectrolepage.xml");
    GetInterface()->ShowAccountNumberBindingPage();
    play(
        "press accountbindingpage.xml 3000\nuntil bindnewaccountpage.xml\n"
        "press bindnewaccountpage.xml 3001\npress accountbindingpage.xml 1002\n"
        "until selectrolepage.xml\nwait 1500\npress selectrolepage.xml 2001\narrive\nwait 500");

    OpenPage<CChatRoomPage>();
    play(
        "press chatroompage.xml 4000\nwait 100\nshot build/tracks/bent/chat.png\npress chatroompage.xml "
        "4004");
    play("wait 100");
    // 4000 is one of the bent controls. Though a Static now, it has to show what was chosen with
    // 4004.
    EXPECT_STREQ(GetPage<CChatRoomPage>()->GetControl(4000)->GetWindowText(), "帮会");
    GetPage<CChatRoomPage>()->Close();

    OpenShopPage(1);
    const ga::ui::Control& count = *GetPage<CShopPage>()->GetControl(3006);
    const ga::ui::Control& plus = *GetPage<CShopPage>()->GetControl(3008);
    play("wait 100\npress shoppage.xml 3008\nwait 100");
    EXPECT_STREQ(count.GetWindowText(), "2");
    // `down` takes a point and no id, so the place is worked out from the rect that the button has
    // on the screen.
    const POINTF middle = Centre(plus.GetRect());
    play("down " + std::to_string(middle.x) + " " + std::to_string(middle.y) +
         "\nwait 1500\nup\nwait 100\nshot build/tracks/bent/shop.png");
    // One press has made it 2. Held for 1500 ms, the same button has to go on counting by itself,
    // beyond 10.
    EXPECT_GT(std::atoi(count.GetWindowText()), 10);
    GetPage<CShopPage>()->Close();

    OpenPage<CBasicExercisePage>(978, false);
    play("wait 100\npress basicexercisepage.xml 3016\nwait 100\nshot build/tracks/bent/trial.png");
    GetPage<CBasicExercisePage>()->Close();

    // The class is only declared above, which is enough to name it as a template argument.
    OpenPage<CEndlessTrialPage>();
    play(
        "wait 100\nshot build/tracks/bent/tower.png\npress endlesstrialpage.xml 3003\n"
        "until waitingenterscenepage.xml");
    // It drops whatever has gathered during all the plays above, so the expectations have to tell
    // of a failure by themselves.
    faults_.clear();  // of the bent layouts
}

// Ours gives the buttons for the counts no place. What he has chosen stays while he reads the help, but isn't
// the next role's.
TEST_F(BentLayouts, AHorcruxGetsAsManyMaterialsAsWereChosen)
{
    edit("wingupdate.xml", [](tinyxml2::XMLElement&, tinyxml2::XMLElement& controls) {
        auto* control = controls.FirstChildElement();
        while (control->IntAttribute("id") != 3003)
            control = control->NextSiblingElement();
        // With a place of 40 by 40 the button 3003 can be hit by `press`.
        control->SetAttribute("rect", "1060,456,40,40");
    });
    ASSERT_TRUE(playFile("veteran.track"));
    // Enough of each material for all three upgrades, so that the choice alone decides what is
    // sent.
    for (const char* material : kHorcruxMaterials)
        play(std::string("server give ") + material + " 30");
    CWingUpdate& page = *GetPage<CWingUpdate>();
    const std::string upgrade = "wait 300\npress wingupdate.xml 4000\nwait 1000\n";
    const std::string oneFireLess = "press wingupdate.xml 3003\nwait 100\n";
    page.Open();
    // The first upgrade goes out with the count untouched. Then one fire is taken away, the help
    // is opened and closed, and the second has to carry the lower count.
    play(upgrade + oneFireLess + "press wingupdate.xml 1008\npress bossdescpage.xml 1001\n" + upgrade);
    play(oneFireLess);
    // The choice has just been lowered again, so there is something to forget before the third
    // upgrade.
    page.ForgetRole();
    page.Open();
    play(upgrade);
    std::vector<uint32_t> fires;
    for (const Cmd::tagHorcruxUpdate& request : sent<Cmd::tagHorcruxUpdate>())
        fires.push_back(request.fire);
    // In the order of sending: untouched 1, lowered 0, and 1 again after `ForgetRole`.
    EXPECT_THAT(fires, testing::ElementsAre(1, 0, 1));
}

// What a page draws by itself lies below the panels of its layout on some, and above them on others.
TEST_F(BentLayouts, ShowTheirPanelsWhereTheirPagesLieBelow)
{
    // The pages are of different classes, so the table keeps a slot and a plain function for each,
    // and the loops below need no types.
    struct Order {
        const char* layout;
        int slot;
        // The lambdas capture nothing and so convert to a pointer. Arguments that a page needs to
        // open are fixed inside them.
        void (*open)();
        unsigned drawn;  // the place of something that the page draws
        // True if the page's own drawing lies below the panel, so that the panel is seen.
        bool isBelow;
    };
    const Order pages[] = {
        {"dailychargeactivitypage.xml", PageSlot<CDailyChargeActivityPage>(),
         [] { OpenPage<CDailyChargeActivityPage>(); }, 1000, true},
        {"helpsystempage.xml", PageSlot<CHelpSystemPage>(), [] { OpenPage<CHelpSystemPage>(); }, 1000, true},
        {"salaryhome.xml", PageSlot<CSalaryHome>(), [] { OpenPage<CSalaryHome>(); }, 99, true},
        {"spritehangbookpage.xml", PageSlot<CSpriteHandBookPage>(), [] { OpenPage<CSpriteHandBookPage>(); },
         900, true},
        {"vippage.xml", PageSlot<CVIPPage>(), [] { OpenVipPage(); }, 1000, true},
        {"achievementpage.xml", PageSlot<CAchievementPage>(), [] { OpenPage<CAchievementPage>(); }, 1000,
         false},
        {"friendpage.xml", PageSlot<CFriendPage>(), [] { OpenPage<CFriendPage>(); }, 2003, false},
        {"packagepage.xml", PageSlot<CPackagePage>(), [] { OpenPage<CPackagePage>(); }, 1002, false},
        {"titlepage.xml", PageSlot<CTitlePage>(), [] { OpenPage<CTitlePage>(true); }, 1000, false},
        {"exercisebrowsepage.xml", PageSlot<CExerciseBrowsePage>(),
         [] { OpenPage<CExerciseBrowsePage>(false); }, 1003, false},
    };
    // The same colour stands as text in "text-color" below, and both have to change together.
    constexpr unsigned kPanel = 99990, kColour = 0xFFFF4020;
    for (const Order& page : pages) {
        edit(page.layout, [&](tinyxml2::XMLElement&, tinyxml2::XMLElement& controls) {
            const auto* drawn = controls.FirstChildElement();
            while (drawn->UnsignedAttribute("id") != page.drawn)
                drawn = drawn->NextSiblingElement();
            float left = 0, bottom = 0;
            ASSERT_EQ(std::sscanf(drawn->Attribute("rect"), "%f,%f", &left, &bottom), 2);
            tinyxml2::XMLElement& panel = *controls.InsertNewChildElement("GroupBox");
            panel.SetAttribute("id", kPanel);
            panel.SetAttribute("style", "HWS_VISIBLE");
            // The panel starts 12 beyond the corner of the drawn thing and is 26 wide: with a left
            // of 100 it reaches from 112 to 138, and its middle is at 125.
            panel.SetAttribute(
                "rect", (std::to_string(left + 12) + "," + std::to_string(bottom + 12) + ",26,26").c_str());
            panel.SetAttribute("image_rect", "GroupBoxNormal2");
            panel.SetAttribute("text-color", "0xFFFF4020");
        });
    }
    // The game starts only now, when all ten layouts are written.
    ASSERT_TRUE(playFile("veteran.track"));
    for (const Order& page : pages) {
        page.open();
        play("wait 1000");
        ga::ui::Dialog& dialog = *GetInterface()->GetDialog(page.slot);
        const POINTF middle = Centre(dialog.GetControl(kPanel)->GetRect());
        // One check for both kinds: the pixel has the panel's colour if the page lies below, and
        // must have another if it lies above.
        EXPECT_EQ(pixel(static_cast<int>(middle.x), static_cast<int>(middle.y)) == kColour, page.isBelow)
            << page.layout;
        play(std::string("shot build/tracks/bent/order_") + page.layout + ".png");
        // Closed before the next one opens, or it could cover the pixel that is looked at there.
        dialog.Close();
        play("wait 300");
    }
}

}  // namespace
