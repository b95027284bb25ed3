/*
 * Tests the text model on its own, then the edit boxes that take typed text, numbers and clipboard
 * commands. Positions count UTF-16 units, so an emoji takes two, and neither the caret nor a
 * deletion may split them. Typed text comes in through OnInputingResult, which heeds the state and
 * filters of the box, while the Insert methods are for the program.
 */
#include "ga/ui/edit_box.h"

#include "ga/ui/list_edit_box.h"
#include "ga/ui/manager.h"

using namespace ga::ui;

namespace {

TEST(EditTextTest, KeepsPairsWhole)
{
    EditText text;
    text.Insert(u"a中😀b");
    // The units are a, 中, two for the emoji and b, so 3 lies between its halves and the caret goes
    // back to 2.
    text.SetCaret(3);  // within the emoji
    EXPECT_EQ(text.GetCaret(), 2);
    EXPECT_TRUE(text.Delete());
    EXPECT_EQ(text.Get(), u"a中b");
    text.Insert(u"😀");
    EXPECT_TRUE(text.BackSpace());
    EXPECT_EQ(text.Get(), u"a中b");

    // The caret stands at 2, so this selects the first two characters, and BackSpace then removes
    // the selection instead of one character.
    text.SelectTo(0);
    EXPECT_EQ(text.GetSelectedText(), u"a中");
    EXPECT_TRUE(text.BackSpace());
    EXPECT_EQ(text.Get(), u"b");
    EXPECT_FALSE(text.BackSpace());
    text.SelectAll();
    // Selecting everything leaves the caret at the start.
    EXPECT_EQ(text.GetCaret(), 0);
    EXPECT_TRUE(text.Delete());
    EXPECT_FALSE(text.Delete());
}

TEST(EditBoxTest, TakesWhatIsTyped)
{
    const auto nothing = [](EditBox&) {};
    const auto digits = [](EditBox& box) { box.SetDigitsOnly(true); };
    const auto numbers = [](EditBox& box) { box.SetNumberOnly(true); };
    const struct {
        void (*prepare)(EditBox&);
        const char* typed;
        const char* text;
    } cases[] = {
        {nothing, "a中😀", "a中😀"},
        {nothing, "a\tb\nc", "abc"},
        {nothing, "", ""},
        {nothing, "\n", ""},
        {digits, "12a", "12a"},  // the first one decides
        {digits, "-1", ""},
        {numbers, "-1", "-1"},
        {numbers, "a1", ""},
        {[](EditBox& box) { box.SetPassword(true); }, "abc", "abc"},
        {[](EditBox& box) { box.SetReadOnly(true); }, "abc", "old"},
        {[](EditBox& box) { box.SetReadOnly(true); }, "", "old"},
        {[](EditBox& box) { box.Enable(false); }, "abc", "old"},
        {[](EditBox& box) { box.ShowWindow(false); }, "abc", "old"},
    };
    for (const auto& [prepare, typed, text] : cases) {
        EditBox box;
        box.ShowWindow(true);
        box.InsertText("old");
        prepare(box);
        // What is typed replaces the whole content, so "old" remains only where the box takes no
        // input.
        box.OnInputingResult(typed);
        EXPECT_EQ(box.GetContentText(), text) << typed;
        // Only a line break on its own counts as enter, and asking for it clears it.
        EXPECT_EQ(box.TestEnter(), std::string_view(typed) == "\n");
        EXPECT_FALSE(box.TestEnter());
    }
}

TEST(EditBoxTest, HoldsNumbers)
{
    EditBox box;
    box.InsertInt(42);
    EXPECT_EQ(box.GetEditTextByInt(), 42);
    box.Clear();
    box.InsertText("ab");
    EXPECT_TRUE(box.InsertFloat(1.5f));
    EXPECT_TRUE(box.InsertInt(7));
    EXPECT_TRUE(box.InsertText("c"));  // behind the 7
    // The text grew from ab to ab1.5000, then 7ab1.5000, and the c went in at the caret behind the
    // 7.
    EXPECT_EQ(box.GetEditTextUTF8(), "7cab1.5000");
    EXPECT_FALSE(box.InsertInt(11, 1));
    EXPECT_FALSE(box.InsertInt(-1, 1));
    EXPECT_FALSE(box.TestChange());  // it wasn't the player
    box.ShowWindow(true);
    box.OnInputingResult("5");
    // Only typing sets the change, and the first question clears it.
    EXPECT_TRUE(box.TestChange());
    EXPECT_FALSE(box.TestChange());
}

TEST(ListEditBoxTest, CutsToTheClipboard)
{
    ListEditBox box;
    box.ShowWindow(true);
    box.OnInputingResult("a中😀");
    // Without a selection nothing is cut.
    box.CutMark();
    EXPECT_EQ(box.GetContentText(), "a中😀");
    box.SelectAll();
    box.CutMark();
    EXPECT_EQ(box.GetContentText(), "");
    EXPECT_EQ(GetTextFromClipboard(), u"a中😀");
}

}  // namespace
