/*
 * Draws a scrolling world with the maps that are open to the player, and sends the player to the
 * scene of a tapped one. Open refills m_maps and m_size through fill, picks the current map and
 * centres the view on it. From then on placeOf turns places in the world into places on the
 * screen, for drawing and touch alike, so both move together with the scrollers. drawWorld paints
 * from the ground up, and drawFrame then closes the edges.
 */
#include "Classes/screens/stages/map/worldmappage.h"

#include <algorithm>
#include <ranges>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/time/time.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

using ga::ui::Manager;

namespace {

enum Id { VIEW = 1000, TITLE = 4900, LIGHTNING = 5004, CLOSE = 10000 };
enum Text { kTitle = 40052 };

constexpr float kPicture = 128;  // of a map, as far as a finger counts
constexpr POINTF kUsualSize = {1440, 950};
constexpr unsigned kSet = 24;

constexpr TextStyle kTitleStyle = {.colour = 0xFFF6E9E0, .scale = 1.2f, .outline = kBlack};

// By the task that opens it, or else by his level; a level below 0 never does.
bool isOpen(const CPlayer& player, const zConfigTable& table, int map)
{
    if (const int task = table.cellToInt32(map, "OPEN_BY_TASKID")) {
        const int state = player.GetTaskState(task);
        return state == 1 || state == 2 || state == 4;
    }
    // As unsigned, a level of -1 becomes 4294967295, which no role level reaches, while 0 lets
    // everyone in.
    return static_cast<unsigned>(player.GetRoleLevel()) >=
           static_cast<unsigned>(table.cellToInt32(map, "OPEN_BY_LEVEL"));
}

int mapOf(int sceneId)
{
    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(sceneId);
    return config ? config->mapid : -1;
}

// Makes 1440_950 out of a design size of 1440 by 950 and an underscore, which is how the position
// columns in fill end.
std::string designSize(const char* between)
{
    return std::to_string(static_cast<int>(ga::graphics::GetDesignWidth())) + between +
           std::to_string(static_cast<int>(ga::graphics::GetDesignHeight()));
}

}  // namespace

void OPenWorldMap(int mapId)
{
    // A player who is InGuaJi can't open the page this way. Without a main player the call goes
    // through, and Open itself stops.
    const CPlayer* player = GetMainPlayer();
    if (CWorldMapPage* page = GetPage<CWorldMapPage>(); page && !(player && player->InGuaJi()))
        page->Open(mapId);
}

RECTF GetMapInWorldMapPos(int mapId)
{
    return CallPage(&CWorldMapPage::GetMapRectf, mapId);
}

void CWorldMapPage::Build()
{
    Center();
    OnClose(CLOSE, kCloseSound);
    m_across.Place(VIEW, Axis::Right, kNoSwing);
    m_up.Place(VIEW, Axis::Up, kNoSwing);
    // They are drawn in this order, the light ones first. The last digit of a place also names its
    // files: 5002 reads 2_color.xml and 2_uv.xml.
    m_clouds = {{{5002, 52, true}, {5000, 8, true}, {5003, -52, false}, {5001, -8, false}}};
    for (Cloud& cloud : m_clouds) {
        const std::string file = "uvcoloranim/" + std::to_string(cloud.place - 5000);
        cloud.colour.Create((file + "_color.xml").c_str());
        cloud.texture.Create((file + "_uv.xml").c_str());
    }
    m_sparks.Load("particles_effect/dingwei.plist");
    m_lightning.Load("particles_effect/shandian.plist");
}

void CWorldMapPage::Open(int mapId)
{
    constexpr int kFaces[] = {-1, 13, 14, 2, 3};  // by calling
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // The cast turns a negative calling into a huge number, so one test covers both ends; a face
    // of -1 means that no marker is drawn.
    const auto calling = static_cast<size_t>(player->GetOcupation());
    m_face = calling < std::size(kFaces) ? kFaces[calling] : -1;
    // Comes before the rest because the limits of the scrollers need m_size and findMap needs
    // m_maps.
    fill(*player);

    // A mapId of -1 asks for the map of the present scene. A guided scene goes before both, if its
    // map is known, and is forgotten afterwards, so it counts for one opening.
    m_current = mapId == -1 ? mapOf(GetCurrentSceneID()) : mapId;
    if (const int guided = m_guidedScene >= 0 ? mapOf(m_guidedScene) : -1; guided != -1)
        m_current = guided;
    m_guidedScene = -1;
    const RECTF& view = RectOf(VIEW);
    m_across.SetMaxOffset(m_size.x - view.Width());
    m_up.SetMaxOffset(m_size.y - view.Height());
    const Map* current = findMap(m_current);
    const POINTF place = current ? current->place : POINTF{};
    // Puts the middle of the picture in the middle of the window: with place.x 800 and a window
    // 1000 wide the offset is 800 + (128 - 1000) / 2 = 364, and the picture's centre at 864 shows
    // at 500.
    m_across.SetOffset(current ? place.x + (kPicture - view.Width()) / 2 : 0);
    m_up.SetOffset(current ? place.y + (kPicture - view.Height()) / 2 : 0);
    BeginPopup();
    CGamePromptPage::DoGamePromptGuide("guide_openworldmap", "");
}

void CWorldMapPage::OnHidden()
{
    m_across.Reset();
    m_up.Reset();
}

void CWorldMapPage::fill(const CPlayer& player)
{
    m_maps.clear();
    m_size = kUsualSize;
    const zConfigTable* table = GetMapInWorldMapInfoTable();
    if (!table)
        return;
    // The size of the world stands in the same table as the maps, in the row numbered width times
    // height: 1440 by 950 gives 1368000.
    const int screen =
        static_cast<int>(ga::graphics::GetDesignWidth()) * static_cast<int>(ga::graphics::GetDesignHeight());
    m_size = {table->cellToFloat(screen, "MAPWID"), table->cellToFloat(screen, "MAPHID")};
    const std::string size = designSize("_");
    for (const auto& [id, scenes] : SceneConfigMgr::GetInstance()->byMap()) {
        const char* picture = table->cell(id, "MAPPICPATH");
        // Maps without a picture and those still closed never enter m_maps, so findMap returns
        // null for them and its callers must expect that.
        if (!*picture || !isOpen(player, *table, id))
            continue;
        const POINTF place = {table->cellToFloat(id, "X_POS_" + size),
                              table->cellToFloat(id, "Y_POS_" + size)};
        m_maps.push_back({.id = id,
                          .place = place,
                          .sceneId = table->cellToInt32(id, "TOUCH_INTO_SCENE"),
                          .badge = table->cellToInt32(id, "SHOW_INDEX_ID"),
                          .picture = PagePicture(*this, picture)});
    }
}

// The pointer goes into m_maps and is good until the next fill.
const CWorldMapPage::Map* CWorldMapPage::findMap(int id) const
{
    const auto map = std::ranges::find(m_maps, id, &Map::id);
    return map == m_maps.end() ? nullptr : &*map;
}

// A world narrower than its window ends at the right and upper edge.
RECTF CWorldMapPage::placeOf(POINTF place, float width, float height)
{
    const RECTF& view = RectOf(VIEW);
    // With a window 1200 wide and a world of 1000 everything moves right by 200; a wider world
    // starts at the left edge, and the scrollers do the rest.
    const RECTF atRest = RectAt(view.left + std::max(view.Width() - m_size.x, 0.0f) + place.x,
                                view.top + std::max(view.Height() - m_size.y, 0.0f) + place.y, width, height);
    return m_up.Scrolled(m_across.Scrolled(atRest));
}

RECTF CWorldMapPage::GetMapRectf(int mapId)
{
    const Map* map = findMap(mapId);
    return map ? placeOf(map->place, kPicture, kPicture) : RECTF{};
}

// Drawing

void CWorldMapPage::DrawOver()
{
    drawWorld();
    drawFrame();
    // These lie over the picture.
    for (const unsigned id : {CLOSE, TITLE})
        Get<ga::ui::Control>(id).Render();
    Cover(RectOf(CLOSE));
    DrawIcon(RectOf(TITLE), kSet, 28);
    DrawText(kTitle, RectOf(TITLE), kTitleStyle);
}

void CWorldMapPage::drawWorld()
{
    // Both clips live until the end of the function, so they last for the whole world but not for
    // drawFrame, which comes after it.
    const Clip across = m_across.Show();
    const Clip up = m_up.Show();
    // Every tap is heard.
    Touchable(
        RectOf(VIEW), [] {}, Fires::OnTap, kButtonSound);
    const float half = m_size.x / 2;
    DrawPicture(placeOf({0, 0}, half, m_size.y), m_left.Get());
    DrawPicture(placeOf({half, 0}, half, m_size.y), m_right.Get());
    for (Map& map : m_maps)
        drawMap(map);
    // Where two lie together the first one takes the finger.
    for (Map& map : m_maps | std::views::reverse)
        offer(map);
    if (const Map* current = findMap(m_current); current && m_face != -1)
        drawMarker(*current);
    for (Cloud& cloud : m_clouds)
        drawCloud(cloud);
    const RECTF& lightning = RectOf(LIGHTNING);
    const RECTF place = placeOf({lightning.left, lightning.top}, 0, 0);
    m_lightning.DrawAt({place.left, place.top});
}

void CWorldMapPage::drawMap(Map& map)
{
    const RECTF place = placeOf(map.place, kPicture, kPicture);
    ga::graphics::RenderTexture(place.left, place.top, kWhite, map.picture.Get());
    if (map.badge != 0) {
        const RECTF badge = RectAt(place.left - 15, place.top + 5, 26, 26);
        DrawIcon(badge, kSet, 26);
        DrawText(std::to_string(map.badge), badge, {.colour = 0xFFE20058, .scale = 0.7f});
    }
}

void CWorldMapPage::offer(Map& map)
{
    // A map whose picture isn't there can't be tapped either.
    if (!map.picture.Get())
        return;
    // The lambda takes the scene's number rather than the map, as fill may replace m_maps.
    Touchable(
        placeOf(map.place, kPicture, kPicture),
        [this, scene = map.sceneId] {
            EnterScene(scene);
            Close();
        },
        Fires::OnTap, kButtonSound);
}

void CWorldMapPage::drawMarker(const Map& map)
{
    const RECTF place = placeOf(map.place, kPicture, kPicture), own = IconIn(place, 1, 12, 0.5f);
    // Centred on the first 100 units of the picture, not on all 128: an icon 40 wide begins 30
    // from the left.
    const float left = place.left + (100 - own.Width()) / 2, upper = place.top + 10;
    // The fields go left, right, top, bottom, with bottom the upper edge. The marker is 16 wider
    // and higher than the icon: 8 on either side, 14 below and 2 above.
    const RECTF marker = {left - 8, left + own.Width() + 8, upper - own.Height() - 14, upper + 2};
    DrawIcon(marker, 1, 12);
    DrawIcon(Grow(marker, -2), 3, static_cast<unsigned>(m_face));
    m_sparks.DrawAt(Centre(marker));
}

// Twice, to make it denser.
void CWorldMapPage::drawCloud(Cloud& cloud)
{
    constexpr unsigned kClouds = 118;
    const RECTF &anchor = RectOf(cloud.place), &view = RectOf(VIEW);
    // The layout gives a cloud's place on the page; less the window's corner it is a place in the
    // world, so the clouds scroll along.
    const RECTF place =
        placeOf({anchor.left - view.left, anchor.top - view.top}, anchor.Width(), anchor.Height());
    const unsigned now = ga::time::GetCurTime();
    cloud.colour.Calculate(now);
    cloud.texture.Calculate(now);
    // Turns the movement of the texture round for the clouds that aren't light.
    const float way = cloud.isLight ? 1 : -1;
    // Fetched before any drawing mode is begun, so that the early return leaves none open.
    ga::ui::ImageSet* images = Manager::GetInstance()->GetImageSet(kClouds);
    if (!images)
        return;
    RECTF picture;
    images->GetIconRect(0, &picture);
    if (cloud.isLight)
        ga::graphics::BeginSelfAlphaBlendMode(768, 1);
    ga::graphics::BeginUIQuad(images->GetImageTexture());
    for (int i = 0; i < 2; ++i)
        ga::graphics::SendUIQuadToCacheRotateUVAnim(
            place.left, place.top, place.Width(), place.Height(), cloud.angle, &picture, cloud.colour.color,
            way * cloud.texture.offset.x, way * cloud.texture.offset.y, cloud.texture.scale.x,
            cloud.texture.scale.y);
    ga::graphics::EndUIQuad();
    if (cloud.isLight)
        ga::graphics::EndSelfAlphaBlendMode();
}

void CWorldMapPage::drawFrame()
{
    const RECTF& frame = GetRect();
    // One corner picture serves all four, flipped, and sides and edges fill what lies between.
    // With a frame 600 high and corners of 50, a side is 500 long.
    const RECTF corner = IconIn(frame, kSet, 21);
    const float width = corner.Width(), height = corner.Height();
    for (const bool isRight : {false, true}) {
        const unsigned side = isRight ? 23 : 22;
        const float sideWidth = IconIn(frame, kSet, side).Width();
        DrawIcon(RectAt(isRight ? frame.right - sideWidth : frame.left, frame.top + height, sideWidth,
                        frame.Height() - 2 * height),
                 kSet, side);
        for (const bool isUpper : {false, true})
            DrawIcon(POINTF{isRight ? frame.right - width : frame.left,
                            isUpper ? frame.bottom - height : frame.top},
                     kSet, 21, {.flipX = isRight, .flipY = isUpper});
    }
    for (const bool isUpper : {false, true}) {
        const unsigned edge = isUpper ? 25 : 24;
        const float edgeHeight = IconIn(frame, kSet, edge).Height();
        DrawIcon(RectAt(frame.left + width, isUpper ? frame.bottom - edgeHeight : frame.top,
                        frame.Width() - 2 * width, edgeHeight),
                 kSet, edge);
    }
}
