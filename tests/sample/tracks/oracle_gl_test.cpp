/*
 * Plays the oracle track, then checks that control 10 of the map award page is a list box with
 * exactly two items.
 */
#include "Classes/openers/interface.h"
#include "Classes/screens/page_classes.h"
#include "ga/ui/list_box.h"
#include "tests/support/played_track.h"

namespace {

using Oracle = PlayedTrack;

TEST_F(Oracle, AnswersOnAScreenMadeOfScripts)
{
    ASSERT_TRUE(playFile("oracle.track"));
    constexpr int kSayings = 10;
    auto* sayings = dynamic_cast<ga::ui::ListBox*>(GetPageDialog<CMapAwardPage>()->GetControl(kSayings));
    ASSERT_NE(sayings, nullptr);
    EXPECT_EQ(sayings->GetItemCount(), 2);
}

}  // namespace
