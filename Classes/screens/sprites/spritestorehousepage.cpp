/*
 * Keeps a sorted copy of the player's sprites, filtered by style, and draws it page by page.
 * InitData rebuilds the counts and the list, and SetShowTypeAndPage wraps it to change the style
 * first and the page afterwards. A tap goes through choose, which either moves the sprite into
 * m_place or opens its attribute page. The rows hold only types and sort keys, so the sprite
 * itself is looked up again before it is drawn or moved.
 */
#include "Classes/screens/sprites/spritestorehousepage.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/sprites/sprite_moves.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/spirit_places.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    // The boxes from STYLE to DIGIT exist once, for the first cell; DrawOver shifts them for the
    // others.
    EMBLEM = 1000,
    HELP = 1008,
    FIRST_PURSE = 1009,
    TITLE = 1015,
    FIRST_STYLE = 2000,
    PANEL = 3000,
    FIRST_CELL = 4000,
    STYLE = 5000,
    STARS = 5002,
    NAME = 5004,
    BACKDROP = 5006,
    BADGE = 5007,
    PLACE = 5008,
    BEST = 5009,
    DIGIT = 5010,
    PREVIOUS = 6000,
    NEXT = 6001,
    STYLE_LINE = 6002,
    FIRST_COUNT = 6004,
    COUNT_FRAME = 6008,
    CLOSE = 10000,
};

// kFirstStyle and kFirstCount each begin a run of four texts that are reached by adding 0 to 3.
enum Text { kFirstStyle = 31254, kFirstCount = 31306, kTitle = 41000, kHelp = 160015 };

constexpr Dress kGround[] = {
    dress::Picture(PANEL, "interfacetexture/bj_2.png", 0xFF5B94C9),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(COUNT_FRAME, "StaticNormal5"),
};

constexpr PortraitSpots kSpots = {.model = FIRST_CELL,
                                  .style = STYLE,
                                  .place = PLACE,
                                  .best = BEST,
                                  .stars = STARS,
                                  .flow = StarFlow::Down,
                                  .badge = BADGE,
                                  .digit = DIGIT,
                                  .name = NAME,
                                  .namesLevel = true};

constexpr int kColours = 10;  // others aren't listed

}  // namespace

void CSpriteStorehousePage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(FIRST_PURSE)});
    Wear(kGround, Dress::Layer::Ground);
    OnClose(CLOSE);
    // The position of a tab is the style it shows, with 0 for all, so their order can't be changed
    // alone. A newly chosen style starts on its first page.
    m_styles.Place({{FIRST_STYLE, kFirstStyle},
                    {FIRST_STYLE + 1, kFirstStyle + 1},
                    {FIRST_STYLE + 2, kFirstStyle + 2},
                    {FIRST_STYLE + 3, kFirstStyle + 3}},
                   [this](int style) { SetShowTypeAndPage(style, 0); },
                   {.chosenIcon = 46,
                    .icon = 47,
                    .text = {.colour = kBlueText, .scale = 1.2f},
                    .lineWidth = STYLE_LINE,
                    .lineHeight = STYLE_LINE});
    // These buttons and the cells are silent by themselves: turn and choose play the sound, and
    // only when the tap has something to act on.
    OnClick(PREVIOUS, kNoSound, [this] { turn(-1); });
    OnClick(NEXT, kNoSound, [this] { turn(1); });
    for (int cell = 0; cell < kCells; ++cell)
        OnClick(FIRST_CELL + static_cast<unsigned>(cell), kNoSound, [this, cell] { choose(cell); });
}

void CSpriteStorehousePage::Open(E_SPRITE_PAGETYPE opener, int style, int place)
{
    if (!GetMainPlayer())
        return;
    m_opener = opener;
    m_place = place;
    SetShowTypeAndPage(style, 0);
    BeginPopup();
}

void CSpriteStorehousePage::Close()
{
    Page::Close();
    // Otherwise a later tap could still move a sprite into the place of an earlier visit.
    m_place = kNoPlace;
    // Only these two openers lead back to the main page. choose clears m_opener beforehand to
    // leave without this return.
    if (GetMainPlayer() && (m_opener == SPRITE_PAGE_MAIN || m_opener == SPRITE_PAGE_ATTRIBUTES))
        OpenPage<CSpriteMainPage>();
}

void CSpriteStorehousePage::InitData()
{
    if (!GetMainPlayer())
        return;
    countTeam();
    InitShowSprite();
}

void CSpriteStorehousePage::SetShowTypeAndPage(int style, int page)
{
    // The style comes first because InitShowSprite filters by the chosen tab, and the page last
    // because it counts within the new list. A style outside 0 to 3 is brought to the nearest.
    m_styles.SetChosen(std::clamp(style, 0, 3));
    InitData();
    m_sprites.TurnTo(page);
}

void CSpriteStorehousePage::countTeam()
{
    const CPlayer& player = Me();
    // Three counters by style: index 0 is for style 1, as GetFirstCanUseSpriteRectf also reads
    // them.
    int out[3] = {}, ready[3] = {};
    player.GetOutSpriteNumByType(out[0], out[1], out[2]);
    player.GetReadySpriteNumByType(ready[0], ready[1], ready[2]);
    m_counts = {formatText(kFirstCount, player.GetOutSpriteNum()),
                formatText(kFirstCount + 1, out[0], out[1], out[2]),
                formatText(kFirstCount + 2, player.GetReadySpriteNum()),
                formatText(kFirstCount + 3, ready[0], ready[1], ready[2])};
}

// The best first.
void CSpriteStorehousePage::InitShowSprite()
{
    const int style = m_styles.GetChosen();
    std::vector<Listed> sprites;
    for (const auto& sprite : Me().m_spirits) {
        // Whether a sprite can be trained is noted here once, so its red dot changes only when the
        // list is built again.
        if ((style == 0 || sprite->m_style == style) && sprite->m_colour >= 0 && sprite->m_colour < kColours)
            sprites.push_back({sprite->m_type, sprite->m_style, sprite->m_colour, SpritePowerOf(*sprite),
                               sprite->GetIsCanUpStar() || sprite->GetIsCanJinJie()});
    }
    // Colour and power are negated to sort downwards, while style sorts upwards: colour 5 with
    // power 100 stands before colour 4 with power 900. Power is widened first, as the lowest int
    // has no positive counterpart. Equal sprites keep the order in which the player holds them.
    std::ranges::stable_sort(sprites, {}, [](const Listed& sprite) {
        return std::tuple(-sprite.colour, -int64_t{sprite.power}, sprite.style);
    });
    m_sprites.Set(std::move(sprites));
}

RECTF CSpriteStorehousePage::GetFirstCanUseSpriteRectf(bool out)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return {};
    // Goes to all styles, since a chosen one could hide the sprite that is sought, and rebuilds
    // the list on the way. This happens even when no sprite is found.
    SetShowTypeAndPage(0, m_sprites.GetIndex());
    int inTeam[3] = {};
    if (out)
        player->GetOutSpriteNumByType(inTeam[0], inTeam[1], inTeam[2]);
    else
        player->GetReadySpriteNumByType(inTeam[0], inTeam[1], inTeam[2]);
    // With every open place taken there is nothing to point at, whatever sprites are free.
    if ((out ? player->GetOutSpriteNum() : player->GetReadySpriteNum()) >=
        CountOpenSpiritPlaces(*player, out))
        return {};
    // A sprite fits if it is in no place yet and its style has room: one of each style may fight
    // and two of each may stand ready. With one of style 2 already out, the others of style 2 are
    // passed over.
    const auto fits = [&](const Listed& listed) {
        const CSpirit* sprite = player->GetSpriteByType(listed.type);
        return sprite && sprite->m_posType == SPRITE_POS_FREE && listed.style >= 1 && listed.style <= 3 &&
               inTeam[listed.style - 1] < (out ? 1 : 2);
    };
    const auto found = std::ranges::find_if(m_sprites, fits);
    if (found == m_sprites.end())
        return {};
    // Index 19 with 8 cells is page 2, cell 3, both counted from 0.
    const auto index = static_cast<int>(found - m_sprites.begin());
    m_sprites.TurnTo(index / kCells);
    return RectOf(FIRST_CELL + static_cast<unsigned>(index % kCells));
}

void CSpriteStorehousePage::turn(int by)
{
    if (m_sprites.GetPages() > 1)
        PlayUiSoundEffect(kButtonSound);
    m_sprites.Turn(by);
}

void CSpriteStorehousePage::choose(int cell)
{
    const Listed* listed = m_sprites.GetShown(cell);
    if (!listed)
        return;
    PlayUiSoundEffect(kButtonSound);
    // Copied out because listed points into the list, which InitData replaces.
    const int type = listed->type;
    if (m_place >= 0)
        return ChangeSprite(type);
    CSpriteAttributePage* page = GetPage<CSpriteAttributePage>();
    page->Open(SPRITE_PAGE_HOUSE, SPRITE_PAGE_ATTRIBUTES, type);
    // Passes on the style and page shown now, which must be read before this page closes.
    page->SetHouseView(m_styles.GetChosen(), m_sprites.GetIndex());
    m_opener = SPRITE_PAGE_NONE;
    Close();
}

void CSpriteStorehousePage::ChangeSprite(int type)
{
    const CPlayer& player = Me();
    const CSpirit* sprite = player.GetSpriteByType(type);
    if (!sprite)
        return;
    // Zero means that the move is allowed; anything else is the text that says why not, and the
    // page stays open for another choice.
    if (const int refusal = CheckSpriteMove(player, *sprite, m_place))
        return TNotify(refusal);
    // Must come before Close, which resets m_place.
    SendSpriteMove(player, *sprite, m_place);
    Close();
}

// Drawing

void CSpriteStorehousePage::DrawUnder()
{
    for (unsigned i = 0; i < m_counts.size(); ++i)
        DrawText(m_counts[i], RectOf(FIRST_COUNT + i),
                 {.colour = 0xFFD08418, .scale = 0.7f, .align = Align::Left, .level = Level::Lower});
}

void CSpriteStorehousePage::DrawOver()
{
    m_styles.Draw();
    const RECTF& first = RectOf(FIRST_CELL);
    m_sprites.DrawPage([&](const Listed& listed, int cell) {
        CSpirit* sprite = Me().GetSpriteByType(listed.type);
        // A sprite that has gone since the list was built leaves its cell empty until the next
        // InitData.
        if (!sprite)
            return;
        const RECTF& place = RectOf(FIRST_CELL + static_cast<unsigned>(cell));
        // How far this cell lies from the first: if they start at 100 and 250, everything inside
        // moves by 150.
        const POINTF shift = {place.left - first.left, place.top - first.top};
        m_backdrops[cell].Draw(Moved(RectOf(BACKDROP), shift.x, shift.y), sprite->m_colour);
        DrawPortrait(*this, *sprite, kSpots, shift);
        if (listed.canBeTrained)
            m_marks[cell].Draw(Moved(RectOf(NAME), shift.x, shift.y - RectOf(NAME).Height()));
    });
}
