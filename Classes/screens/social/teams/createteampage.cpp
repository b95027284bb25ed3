/*
 * Lets the player choose a scene, a difficulty and a name, then creates a team with them or opens
 * the team list. Open rebuilds the chapters from the scenes he has a score for and resets the
 * choice. Taps on chapters and scenes end in setScene, which stores the scene with its count of
 * difficulties, returns to the first one and writes the name afresh. Chapter rows and scene cells
 * register their touch areas while they are drawn, so the drawing code carries input as well.
 */
#include "Classes/screens/social/teams/createteampage.h"

#include <algorithm>

#include "Classes/data/word_filter.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::EditBox;

// Declared outside the unnamed namespace below; inside it, the name would mean a different class.
class CTeamListPage;

namespace {

enum Id {
    FRAME = 1000,
    TITLE = 1001,
    PANEL = 2000,
    CHAPTERS = 3000,
    CHAPTER_FRAME = 4000,
    SCENE_FRAME = 5000,
    NAME = 6001,
    CHOICE = 7000,
    SCENES = 7001,
    FIRST_DIFFICULTY = 8001,
    CONFIRM = 9000,
    NO_SCENE = 9100,
    CLOSE = 10000,
};

enum Text {
    kConfirm = 19,
    kChoice = 30361,
    kNoScene = 30363,
    kCreateTitle = 30372,
    kSearchTitle = 30373,
    kBadLength = 30386,
    kForbidden = 30387,
    kFind = 30388,
    kTeamOf = 30410,
    kAll = 30458,
};

constexpr Dress kDress[] = {
    dress::Icon(FRAME, 0, 189),
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(CHAPTER_FRAME, "ScrollbarNormal"),
    dress::Frame(SCENE_FRAME, "StaticNormal3"),
};

constexpr int kDifficulties = 3, kColumns = 5, kRows = 2;
// In GBK a Chinese character takes two bytes and an ASCII letter one, so ten of the former or
// twenty of the latter fit.
constexpr size_t kLongestName = 20;  // bytes of GBK
constexpr unsigned kChosen = 0xFFFF0000;
constexpr TextStyle kCaption = {.scale = 0.9f, .level = Level::Lower, .outline = kBlack};

// Searches down from the hardest level and stops at the first that has a configuration. If levels
// 0 and 1 exist but 2 doesn't, the result is 2; without any it is 0. A gap below the hardest level
// found goes unnoticed.
int countDifficulties(int sceneId)
{
    int count = kDifficulties;
    while (count > 0 && !SceneConfigMgr::GetInstance()->getSceneConfig(static_cast<unsigned>(sceneId),
                                                                       static_cast<ESCENELEVEL>(count - 1)))
        --count;
    return count;
}

}  // namespace

void CCreateTeamPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({CHAPTERS, SCENES});
    // Keeps m_chapters[0] valid until Open has read the real chapters.
    m_chapters.Set({{.name = kAll, .scenes = {}}});
    const RECTF& area = RectOf(CHAPTERS);
    // Icon 108 is also what DrawOver draws for the chosen chapter, so the rows are measured by it.
    const RECTF button = IconIn(area, 0, 108);
    m_chapters.Place(
        area, RectAt(area.left + 5, area.bottom - button.Height() - 5, button.Width(), button.Height()),
        {.pitch = button.Height() + 5, .rowsInSight = ListShape::kToTheEdge, .swing = kSwingBySpeed});
    for (int i = 0; i < kDifficulties; ++i)
        OnClick(FIRST_DIFFICULTY + static_cast<unsigned>(i), kNoSound, [this, i] {
            // All three buttons keep their handlers whatever the scene offers. A tap on one it
            // lacks must do nothing and stay silent, which is why the sound is played here and not
            // by OnClick.
            if (i >= m_difficulties)
                return;
            PlayUiSoundEffect(kButtonSound);
            m_difficulty = i;
        });
    OnClick(NO_SCENE, [this] { setScene(0, kDifficulties); });
    OnClick(CONFIRM, [this] { confirm(); });
    OnClose(CLOSE);
}

void CCreateTeamPage::Open(CREATEPAGETYPE type)
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return;
    m_type = type;
    SetText(CONFIRM, GetStringByID(type == kCreate ? kConfirm : kFind));
    SetText(TITLE, GetStringByID(type == kCreate ? kCreateTitle : kSearchTitle));
    readChapters();
    m_chapters.Reset();
    // Has to come before setScene, which looks into m_chapters[m_chapter]; an index from the last
    // time could lie past the end of the new list.
    m_chapter = 0;
    setScene(0, kDifficulties);
    BeginPopup();
}

// Those scenes that he has a score for.
void CCreateTeamPage::readChapters()
{
    const CPlayer& player = Me();
    std::vector<Chapter> chapters = {{.name = kAll, .scenes = {}}};
    // How many entries to keep, up to the last chapter with scenes; 1 keeps the entry for all.
    // With all, A, an empty B, C and an empty D it goes from 1 to 2 and then 4, so D is cut off
    // while B stays as a gap.
    size_t last = 1;
    for (const auto& [map, scenes] : SceneConfigMgr::GetInstance()->byMap()) {
        Chapter chapter{.name = 0, .scenes = {}};
        for (const auto& [id, config] : scenes) {
            // A score of 0 counts as known; only a negative one leaves the scene out.
            if (player.GetMapScrore(map, id) < 0)
                continue;
            // The chapter takes its name from its first known scene. One without any keeps 0,
            // which DrawOver doesn't draw.
            if (chapter.scenes.empty())
                chapter.name = config->mapnameid;
            chapter.scenes.push_back({id, config->scenenameid, static_cast<unsigned>(config->sceneimagesetid),
                                      static_cast<unsigned>(config->sceneiconid)});
        }
        chapters.push_back(std::move(chapter));
        if (!chapters.back().scenes.empty())
            last = chapters.size();
    }
    chapters.resize(last);
    m_chapters.Set(std::move(chapters));
}

void CCreateTeamPage::setScene(int scene, int difficulties)
{
    m_scene = scene;
    m_difficulties = difficulties;
    m_difficulty = 0;
    const std::vector<Scene>& scenes = m_chapters[m_chapter].scenes;
    // Scene 0, or one that the open chapter doesn't hold, ends up with the text for no scene.
    const auto chosen = std::ranges::find(scenes, scene, &Scene::id);
    SetText(CHOICE,
            formatText(kChoice, GetStringByID(chosen == scenes.end() ? int{kNoScene} : chosen->name)));
    auto& box = Get<EditBox>(NAME);
    // Emptied first, since the usual name is inserted and not set. Whatever the player has typed
    // is lost with each change of scene or chapter.
    box.Clear();
    box.InsertText(formatText(kTeamOf, Me().GetName()));
}

void CCreateTeamPage::chooseChapter(int chapter)
{
    // Tapping the open chapter again keeps its scene, except for the first entry: there a tap
    // resets the choice each time.
    if (chapter == m_chapter && chapter != 0)
        return;
    m_chapter = chapter;
    setScene(0, kDifficulties);
}

void CCreateTeamPage::chooseScene(int scene)
{
    if (scene == m_scene)
        setScene(0, 0);
    else
        setScene(scene, countDifficulties(scene));
}

void CCreateTeamPage::confirm()
{
    // Read before the page closes. The checks come after that, so a refused name leaves only the
    // notice on the screen.
    const std::string name = Get<EditBox>(NAME).GetEditTextUTF8();
    Close();
    const size_t size = ga::language::GetGbkSize(name);
    // Only a new team needs a name; a search may leave it empty. 20 bytes pass, 21 don't.
    if (m_type == kCreate && (size == 0 || size > kLongestName))
        return TNotify(kBadLength);
    if (!name.empty() && !CheckStrFiltraterName(name))
        return TNotify(kForbidden);
    if (m_type == kCreate)
        CreateTeam(m_scene, m_difficulty, name);
    else
        OpenPage<CTeamListPage>();
}

// Drawing

void CCreateTeamPage::DrawUnder()
{
    // The chosen difficulty is drawn larger than the others, with icons 195 to 197 for the three
    // levels.
    for (int i = 0; i < m_difficulties; ++i)
        DrawIcon(Grow(RectOf(FIRST_DIFFICULTY + static_cast<unsigned>(i)), i == m_difficulty ? 10 : 0), 0,
                 195 + static_cast<unsigned>(i));
    DrawIcon(Grow(RectOf(FIRST_DIFFICULTY + static_cast<unsigned>(m_difficulty)), 12), 3, 11);
}

void CCreateTeamPage::DrawOver()
{
    m_chapters.Draw([this](const Chapter& chapter, const ListCell& row) {
        // Only the drawing and the touch area are skipped, so the row keeps its place as a gap.
        // The first entry has no scenes either, but has to stay reachable.
        if (row.index > 0 && chapter.scenes.empty())
            return;
        const bool isChosen = row.index == m_chapter;
        // The index is copied, because the tap comes after this drawing call has ended and its row
        // is gone.
        Touchable(
            row.rect, [this, index = row.index] { chooseChapter(index); }, Fires::OnTap, kButtonSound);
        DrawIcon(row.rect, 0, isChosen ? 108 : 85);
        DrawText(chapter.name, row.rect, {.colour = isChosen ? 0xFFFFBA36 : 0xFF463225});
    });
    drawScenes();
    drawNoScene();
}

void CCreateTeamPage::drawScenes()
{
    const RECTF& area = RectOf(SCENES);
    // Cut to whole units: an area 523 wide leaves 513 for five columns, and 102.6 becomes 102.
    const float width = std::trunc((area.Width() - 10) / kColumns),
                height = std::trunc(area.Height() / kRows);
    const Clip clip(area);
    const std::vector<Scene>& scenes = m_chapters[m_chapter].scenes;
    for (int i = 0; i < std::ssize(scenes); ++i) {
        const Scene& scene = scenes[i];
        // Scenes 0 to 4 lie one height from area.top, and 5 to 9 directly at it: scene 7 gets
        // column 2 and no vertical offset.
        const RECTF cell =
            RectAt(area.left + 5 + width * static_cast<float>(i % kColumns),
                   area.top + height * static_cast<float>(kRows - 1 - i / kColumns), width, height);
        Touchable(
            cell, [this, id = scene.id] { chooseScene(id); }, Fires::OnTap, kButtonSound);
        DrawIcon(RectAt(cell.left, cell.top, width, height - 2), scene.imageSet, scene.icon);
        if (scene.id == m_scene)
            DrawIcon(cell, 3, 11);
        DrawText(scene.name, Moved(cell, 0, 12), scene.id == m_scene ? kCaption.Coloured(kChosen) : kCaption);
    }
}

void CCreateTeamPage::drawNoScene()
{
    const RECTF& cell = RectOf(NO_SCENE);
    DrawIcon(cell, 24, 5);
    DrawIcon(IconIn(cell, 1, 14, 0.8f), 1, 14);
    // Scene 0 means none, so this cell then wears the mark that drawScenes gives to a chosen
    // scene.
    if (m_scene == 0)
        DrawIcon(cell, 3, 11);
    DrawText(kNoScene, Moved(cell, 0, 12), kCaption.Coloured(m_scene == 0 ? kChosen : kWhite));
}
