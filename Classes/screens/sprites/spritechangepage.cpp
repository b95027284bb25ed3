/*
 * Lists the player's own sprites that may take one place of his team, with previews of sprites he
 * lacks behind them, and asks the server to put the chosen one there. Open stores the place and
 * the type that stands there, and InitData filters by both while it fills the strip. The strip is
 * filled once for each opening, but owned sprites are looked up again by type whenever they are
 * drawn. A tap sends the request and closes the page; nothing here changes the team.
 */
#include "Classes/screens/sprites/spritechangepage.h"

#include <algorithm>
#include <tuple>

#include "Classes/net/records/sprites.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    FIRST = 2000,
    STYLE = 2001,
    LEVEL_FRAME = 2002,
    STARS = 2003,
    LEVEL = 2004,
    NAME = 2005,
    PLACE = 2006,
    FIGURE = 2007,
    BACKDROP = 2008,
    POWER = 2009,
    STATE = 2010,
    SECOND = 3000,
    SUMMARY = 4000,
    TITLE = 4001,
    MORE_BEFORE = 4002,
    MORE_BEHIND = 4003,
    CLOSE = 10000,
    TOUCH_AREA = 10001,
    STRIP = 10002,
};

enum Text { kPower = 31231, kLevel = 31233, kTitle = 31296, kOut = 31297, kReady = 31298 };

constexpr Dress kDress[] = {dress::Text(TITLE, kTitle, {.colour = 0xFFD08418, .scale = 1.2f}).Over()};

constexpr unsigned kGray = 0xFF848484;
constexpr int kColours = 10, kQualities = 10;  // others aren't listed

// Places 1 to 9 are those of sprites that are out. mayStandHere takes 11 to 99 for the ready ones,
// so 10 belongs to neither.
bool isOut(int place)
{
    return place >= 1 && place <= 9;
}

}  // namespace

void CSpriteChangePage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE);
    // The strip's control only says how wide it is.
    const RECTF &strip = RectOf(STRIP), &area = RectOf(TOUCH_AREA);
    // The pitch runs from left edge to left edge, so it includes the gap between two cells. With
    // FIRST at 20 and SECOND at 130 it is 110, however wide a cell is.
    m_candidates.Place({strip.left, strip.right, area.top, area.bottom}, RectOf(FIRST),
                       {.axis = Axis::Right,
                        .pitch = RectOf(SECOND).left - RectOf(FIRST).left,
                        .rowsInSight = ListShape::kToTheEdge,
                        .swing = kNoSwing});
    m_candidates.SetGrip(TOUCH_AREA);
    m_candidates.OnTap([this](Candidate& candidate) { choose(candidate); });
}

bool CSpriteChangePage::Open(int place, int current, E_SPRITE_TYPE style)
{
    if (!GetMainPlayer())
        return false;
    m_place = place;
    m_current = current;
    // InitData reads m_place and m_current through mayStandHere, so both have to be set before it.
    // Previews alone don't open the page.
    if (!InitData(style))
        return false;
    m_candidates.Reset();
    BeginPopup();
    return true;
}

void CSpriteChangePage::Close()
{
    Page::Close();
    m_candidates.Clear();
    m_place = m_current = -1;
}

// Replacing a sprite keeps the number of its style, so only the style and another type are asked
// for. An empty place ignores the style and counts instead: at most one sprite of a style may be
// out and two ready. The count includes the sprite itself, so for place 3 one that is already out
// is refused, while for place 12 the only ready one of its style still passes.
bool CSpriteChangePage::mayStandHere(const CSpirit& sprite, int style) const
{
    if (!isOut(m_place) && (m_place < 11 || m_place > 99))
        return false;
    if (m_current >= 0)
        return sprite.m_type != m_current && sprite.m_style == style;
    const auto& sprites = Me().m_spirits;
    const auto same = std::ranges::count_if(sprites, [&](const auto& other) {
        return other->m_style == sprite.m_style &&
               other->m_posType == (isOut(m_place) ? SPRITE_POS_OUT : SPRITE_POS_READY);
    });
    return same < (isOut(m_place) ? 1 : 2);
}

bool CSpriteChangePage::InitData(E_SPRITE_TYPE style)
{
    const CPlayer& player = Me();
    std::vector<const CSpirit*> owned;
    for (const auto& sprite : player.m_spirits) {
        // The style must be 1 to 3, because the sorting below uses it as an index into kOrder.
        if (mayStandHere(*sprite, style) && sprite->m_style >= 1 && sprite->m_style <= 3 &&
            sprite->m_colour < kColours && sprite->m_character < kQualities)
            owned.push_back(sprite.get());
    }
    // Styles come in the order 1, 3, 2. The other keys are negated so that higher colour, then
    // quality, then stars come first; equals stay in the order in which the player holds them.
    std::ranges::stable_sort(owned, {}, [](const CSpirit* sprite) {
        constexpr int kOrder[] = {0, 2, 1};
        return std::tuple(kOrder[sprite->m_style - 1], -sprite->m_colour, -sprite->m_character,
                          -sprite->m_star);
    });
    std::vector<Candidate> candidates;
    for (const CSpirit* sprite : owned)
        candidates.push_back({sprite->m_type, sprite->m_style});

    std::map<int, int> types;
    CSpriteData::GetInstance()->GetTypeListByStytle(style, types);
    const auto firstPreview = std::ssize(candidates);
    for (const auto& [type, same] : types) {
        const int kind = CSpriteData::GetInstance()->GetSpriteStytleById(type);
        // A type is previewed only if an owned candidate has the same style, so the previews don't
        // bring in a style that can't be chosen here.
        const bool isOffered =
            std::ranges::any_of(owned, [=](const CSpirit* s) { return s->m_style == kind; });
        if (!isOffered || type == m_current || player.GetSpriteByType(type))
            continue;
        if (auto preview = CSpirit::CreateSpirit(type))
            candidates.push_back({type, kind, std::move(preview)});
    }
    // Only the previews are sorted, so the owned ones stay in front. The map has put them in order
    // of type, which the stable sort keeps within a style: types 4, 7, 9 of styles 2, 1, 2 become
    // 7, 4, 9.
    std::stable_sort(candidates.begin() + firstPreview, candidates.end(),
                     [](const Candidate& a, const Candidate& b) { return a.style < b.style; });
    m_candidates.Set(std::move(candidates));

    int out[3] = {}, ready[3] = {};
    player.GetOutSpriteNumByType(out[0], out[1], out[2]);
    player.GetReadySpriteNumByType(ready[0], ready[1], ready[2]);
    m_out = formatText(kOut, out[0], out[1], out[2]);
    m_ready = formatText(kReady, ready[0], ready[1], ready[2]);
    return !owned.empty();
}

void CSpriteChangePage::choose(const Candidate& candidate)
{
    // A preview can't be sent, as he doesn't have it; the tap leaves the page open.
    if (candidate.preview)
        return;
    // Unlike the storehouse, this page doesn't tell where it comes from.
    Cmd::tagSpriteChange request{};
    request.state = m_place;
    request.chosen = candidate.type;
    // An empty place has a negative type here, and the server is told 0 instead.
    request.replaced = std::max(m_current, 0);
    SendMsgToServer(request);
    // This has to come last: Close empties the list that the candidate belongs to and resets
    // m_place and m_current.
    Close();
}

// Drawing

void CSpriteChangePage::DrawUnder()
{
    DrawDivider(GetRect(), 0xB8020506, 0xB8163343);
    DrawPanel(RectOf(TOUCH_AREA), "GroupBoxNormal");
    m_candidates.Draw(
        [this](const Candidate& candidate, const ListCell& cell) { drawCandidate(candidate, cell); });
}

void CSpriteChangePage::DrawOver()
{
    m_candidates.DrawArrows(MORE_BEFORE, MORE_BEHIND);
    const TextStyle summary = {.colour = 0xFFD4C9AD, .scale = 0.8f, .align = Align::Left};
    DrawText(m_out, RectOf(SUMMARY), summary);
    DrawText(m_ready, Moved(RectOf(SUMMARY), 0, RectOf(SUMMARY).Height()), summary);
}

void CSpriteChangePage::drawCandidate(const Candidate& candidate, const ListCell& cell)
{
    // Only a preview is owned by its candidate. One of his own may be gone since the strip was
    // filled, and then its cell stays empty.
    CSpirit* sprite = candidate.preview ? candidate.preview.get() : Me().GetSpriteByType(candidate.type);
    if (!sprite)
        return;
    const bool isOwned = !candidate.preview;
    std::string name;
    unsigned colour = 0;
    sprite->GetName(name, colour, 0, false, false);
    DrawPanel(cell.rect, "StaticNormal3");
    DrawPicture(cell[BACKDROP], m_backdrop.Get(), colour, !isOwned);
    DrawSpriteFigure(*sprite, cell[FIGURE]);
    DrawSpriteStyle(sprite->m_style, cell[STYLE], !isOwned);
    if (isOwned)
        drawOwned(cell, *sprite);
    else
        DrawIcon(cell[STATE], 2, 24);
    DrawText(name, cell[NAME], {.colour = isOwned ? colour : kGray, .scale = 0.9f, .outline = kBlack});
}

void CSpriteChangePage::drawOwned(const ListCell& cell, CSpirit& sprite)
{
    constexpr struct {
        unsigned imageSet, icon;
    } kPlaces[] = {{5, 44}, {2, 22}, {2, 23}};
    // The place picks one of the three entries of kPlaces, so it has to be 0 to 2. The same number
    // counts the state icon down: 27, 26, 25.
    const int place = sprite.m_posType - SPRITE_POS_OUT;
    DrawPanel(cell[LEVEL_FRAME], "StaticNormal7");
    DrawSpriteStars(sprite.m_star, cell[STARS]);
    DrawIcon(cell[PLACE], kPlaces[place].imageSet, kPlaces[place].icon);
    DrawIcon(cell[STATE], 2, static_cast<unsigned>(27 - place));
    DrawText(formatText(kPower, sprite.GetFightPower()), cell[POWER],
             {.colour = 0xFFFDFFDF, .scale = 0.9f, .outline = kBlack, .foot = 0xFFF72604});
    DrawText(ga::language::GetStringByID(kLevel) + std::to_string(sprite.m_level), cell[LEVEL],
             {.colour = 0xFFD4CDA9, .scale = 0.9f});
}
