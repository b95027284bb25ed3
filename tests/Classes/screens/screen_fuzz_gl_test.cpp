// Random touches, keys and texts on all screens: as the sample has them, and without what they read.
#include <tinyxml2.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>

#include "Classes/openers/interface.h"
#include "ga/ui/manager.h"
#include "platform/files.h"
#include "tests/support/fuzzed_game.h"
#include "tests/support/source_path.h"

namespace {

// Damaged copies are written to the download folder under the same relative paths, while the
// sample itself is only read. The tests check no results of their own: they are passed when fuzz()
// comes to its end.
class ScreenFuzz : public FuzzedGame {
protected:
    // `prepare` runs before every launch.
    void fuzz(const std::function<void()>& prepare);

    // Each screen, whether or not anything has filled it, as scripts may do.
    void showAll();

    // What the next launch finds.
    void damageTables();
    void damageLayouts();

private:
    using Change = std::function<std::string(std::string)>;
    // Downloads a changed version of each file in a folder of the sample, or an empty one.
    void damage(const std::string& folder, const Change& change);
    std::string withoutSomeLines(const std::string& text);
    std::string withoutControls(const std::string& text);
};

void ScreenFuzz::fuzz(const std::function<void()>& prepare)
{
    // The order counts: files must be changed before the launch that reads them, and the screens
    // exist to be shown only after it.
    const auto begin = [&] {
        prepare();
        beginAnew();
        showAll();
    };
    size_t frames = 0;
    // `frames` still holds the count before the 50 just played. So the game moves to the market
    // after 500 and 1000 frames and is launched again after 1500, where the first branch wins
    // although 1450 % 500 is 450 too.
    for (begin(); goesOn(3); frames += 50) {
        playFrames(50);
        if (frames % 1500 == 1450)
            begin();
        else if (frames % 500 == 450)
            goTo(kLanternMarket);
    }
    std::printf("%zu frames\n", frames);
}

void ScreenFuzz::showAll()
{
    int shown = 0;
    // Walks over a copy of the list, so that screens which come or go while a frame runs can't
    // upset the loop.
    for (ga::ui::Dialog* const screen : std::vector(ga::ui::Manager::GetInstance()->GetDialogList())) {
        screen->ShowWindow(true);
        // Eight screens at a time share a frame and are then hidden. A remainder stays open for
        // the fuzzing: of 20 screens, the last four.
        if (++shown % 8 == 0) {
            runner_.frame(nullptr);
            GetInterface()->HideAll();
        }
    }
}

void ScreenFuzz::damage(const std::string& folder, const Change& change)
{
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(sourcePath("sample/" + folder)))
        files.push_back(file.path());
    // A directory is listed in no particular order. Sorting makes the same random numbers fall on
    // the same files wherever the test runs.
    std::ranges::sort(files);
    for (const auto& file : files) {
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        // The random choice comes first, so a file that is to be empty is never passed to
        // `change`.
        platform::files::write(platform::files::downloadFolder() + folder + "/" + file.filename().string(),
                               chance(8) ? "" : change(text.str()));
    }
}

void ScreenFuzz::damageTables()
{
    const auto change = [this](const std::string& text) { return withoutSomeLines(text); };
    damage("data", change);
    damage("worldlanguagefiles/commonfiles/languagetext", change);
    // The game doesn't begin without its scenes, and roles wait for a text.
    for (const char* file :
         {"data/sceneconfig.xml", "worldlanguagefiles/commonfiles/languagetext/language_190000_200000.txt"})
        platform::files::remove(platform::files::downloadFolder() + file);
}

// A table's second line names its columns.
std::string ScreenFuzz::withoutSomeLines(const std::string& text)
{
    std::istringstream lines(text);
    std::string rest;
    int number = 0;
    for (std::string line; std::getline(lines, line); ++number) {
        // Spoils the last letter of a column's name, so that a search for the name fails while the
        // number of columns stays: "ID,TYPE" may become "I_,TYPE". Starting at 1 keeps line[i - 1]
        // inside the line. The last column has no comma after it and keeps its name.
        for (size_t i = 1; number == 1 && i < line.size(); ++i) {
            if (line[i] == ',' && chance(8))
                line[i - 1] = '_';
        }
        // The first two lines are always kept; without the names in the second one, no column of
        // the table could be found.
        if (number < 2 || !chance(4))
            rest += line + "\n";
    }
    return rest;
}

void ScreenFuzz::damageLayouts()
{
    const std::string folder = "worldlanguagefiles/commonfiles/interface/1136x640";
    damage(folder, [this](const std::string& text) { return withoutControls(text); });
    // The copies just damaged are taken away again for these pages, so a launch doesn't meet them
    // in that state.
    for (const char* page :
         {"loginpage", "registerpage", "gameserverlistpage", "selectrolepage", "waitingenterscenepage"})
        platform::files::remove(platform::files::downloadFolder() + folder + "/" + page + ".xml");
}

// Or with others under their numbers.
std::string ScreenFuzz::withoutControls(const std::string& text)
{
    constexpr const char* kKinds[] = {"Button",  "Static",      "CheckBox",  "ComboBox",
                                      "EditBox", "ListBox",     "TreeView",  "Icon",
                                      "TextEx",  "ListEditBox", "ModelOnUI", "Nothing"};
    tinyxml2::XMLDocument layout;
    layout.Parse(text.c_str());
    tinyxml2::XMLElement* const controls = layout.RootElement()->FirstChildElement("Control");
    // A layout may lack the Control element, hence the test for null. Once its children are
    // deleted, the loop below has nothing to do and an empty Control is written.
    if (controls && chance(2))
        controls->DeleteChildren();
    // Changes just the element's name. Its attributes stay, so code that asks for a control by
    // number meets one of another kind.
    for (auto* control = controls ? controls->FirstChildElement() : nullptr; control;
         control = control->NextSiblingElement())
        control->SetName(oneOf(kKinds));
    tinyxml2::XMLPrinter printer;
    layout.Print(&printer);
    return printer.CStr();
}

TEST_F(ScreenFuzz, NothingThatAPlayerDoesBreaksTheGame)
{
    fuzz([] {});
}

TEST_F(ScreenFuzz, NoMissingTableOrTextBreaksTheGame)
{
    // fuzz() calls this before each launch, so other tables and lines are missing every 1500
    // frames.
    fuzz([this] { damageTables(); });
}

TEST_F(ScreenFuzz, NoMissingLayoutBreaksTheGame)
{
    fuzz([this] { damageLayouts(); });
}

}  // namespace
