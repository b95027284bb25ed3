/*
 * Shows the places where the player's sprites stand, their joint fight power and the bonuses they
 * add up to. InitData() takes a snapshot of all this from the player, and the drawing methods show
 * that snapshot, asking the player again only for the sprites to be drawn. It therefore has to run
 * again after a change for the page to follow. A touch on an open place leads on to the attributes
 * of its sprite or, if it is empty, to the storehouse; a locked one only gives a notice.
 */
#include "Classes/screens/sprites/spritemainpage.h"

#include <algorithm>

#include "Classes/kit/scroll_text.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/spirit_places.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    EMBLEM = 1000,
    HELP = 1008,
    FIRST_PURSE = 1009,
    TITLE = 1015,
    POWER_DIGIT = 2000,
    LIST_FRAME = 2002,
    LIST_TITLE = 2003,
    FIRST_NAME = 2004,
    FIRST_VALUE = 2005,
    LIST = 2006,
    UNUSED = 3000,
    READY_ICON = 3100,
    READY_COUNT = 3101,
    READY_TEXT = 3102,
    FIGHTING_ICON = 3200,
    FIGHTING_COUNT = 3201,
    FIGHTING_TEXT = 3202,
    BACKDROP = 4000,
    FIRST_PLACE = 4100,
    POWER_SIGN = 5000,
    DRAWS = 7000,
    HOUSE = 7001,
    CLOSE = 10000,
};

// Of a place, from its first control on.
enum Part { RIM, FIGURE, LOCK, STYLE, NAME, BADGE, STARS, UNUSED_PART, PLUS, DIGIT };

enum Text {
    kBonuses = 31201,
    kNeedsLevel = 31206,
    kNeedsVip = 31207,
    kHelp = 31258,
    kIsLocked = 31266,
    kOr = 32051,
    kAnd = 32052,
    kReadyCount = 32069,
    kReadyText = 32070,
    kFightingCount = 32071,
    kFightingText = 32072,
    kTitle = 41000,
};

constexpr Dress kDress[] = {
    dress::Icon(POWER_SIGN, 10, 24).Over(),
    dress::Icon(LIST_TITLE, 10, 36).Over(),
    dress::Text(LIST_TITLE, kBonuses, {.colour = 0xFF98F0F0, .scale = 0.9f}).Over(),
    dress::Icon(READY_ICON, 7, 56).Over(),
    dress::Icon(FIGHTING_ICON, 7, 55).Over(),
};

constexpr TextStyle kGroupCount = {.colour = kBlueText, .scale = 0.9f, .align = Align::Left};
constexpr TextStyle kGroupText = {.scale = 0.7f, .align = Align::Left, .level = Level::Upper};

constexpr const char* kNumber = "+%.0f";
constexpr const char* kPercent = "+%.2f%%";

// What sprites add, in the order of the list.
constexpr struct {
    // The text id of the name.
    int name;
    const char* format;
    // Captureless lambdas, so the table can be constant; each turns its getter's result into a
    // float, and one loop can sum them all.
    float (*of)(const CSpirit&);
} kBonusKinds[] = {
    {30052, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddHP()); }},
    {30333, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddMP()); }},
    {30050, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddAttack()); }},
    {30051, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddDefense()); }},
    {30332, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddHPRecover()); }},
    {30330, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddMPRecover()); }},
    {30774, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddCrit()); }},
    {30161, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddDuck()); }},
    {30776, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddSuck()); }},
    {30715, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddMingZhong()); }},
    {30716, kNumber, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddKangBao()); }},
    {10531, kPercent, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddRebound()); }},
    {10532, kPercent, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddBossAdd()); }},
    {10533, kPercent, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddRaceAdd()); }},
    {10535, kPercent, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddIgnore()); }},
    {10536, kPercent, [](const CSpirit& s) { return static_cast<float>(s.GetFinalAddReduce()); }},
};

constexpr unsigned kValueColour = 0xFFCCC3BA;

constexpr unsigned controlOf(int place, Part part)
{
    // Places lie 100 controls apart: NAME of place 2 is 4100 + 200 + 4 = 4304.
    return FIRST_PLACE + 100 * static_cast<unsigned>(place) + part;
}

// What opens a place.
std::string conditionOf(const CSpriteData::tagPosInfo& rule)
{
    const std::string level = formatText(kNeedsLevel, rule.openLevel);
    const std::string vip = formatText(kNeedsVip, rule.vipLevel);
    // 1 asks for the level, 2 for the VIP level, 3 for both and 4 for either. Any other value
    // gives an empty text, so a locked place then shows no condition.
    switch (rule.openCheck) {
        case 1:
            return level;
        case 2:
            return vip;
        case 3:
            return level + GetStringByID(kAnd) + vip;
        case 4:
            return level + GetStringByID(kOr) + vip;
        default:
            return "";
    }
}

}  // namespace

void CSpriteMainPage::Build()
{
    Furnish({.emblem = EMBLEM, .title = TITLE, .titleText = kTitle, .purse = PurseBoxes(FIRST_PURSE)});
    Wear(kDress);
    Show(UNUSED, false);
    OnClose(CLOSE);
    OnClick(HELP, [] { ShowHelp(kHelp); });
    OnClick(DRAWS, [this] {
        // This page closes before the next one opens, here and wherever else it leads on.
        Close();
        GetPage<CSpriteCollectPage>()->Open(SPRITE_PAGE_MAIN);
    });
    OnClick(HOUSE, [this] {
        Close();
        // Opened without a place in mind, unlike from an empty place, which passes its own state
        // along.
        GetPage<CSpriteStorehousePage>()->Open(SPRITE_PAGE_MAIN, 0, CSpriteStorehousePage::kNoPlace);
    });
    for (int place = 0; place < kPlaces; ++place) {
        for (const Part part : {FIGURE, STYLE, NAME, BADGE, STARS, UNUSED_PART, PLUS, DIGIT})
            Show(controlOf(place, part), true);
        // The figure and the lock both lead to touchPlace(), which decides by the state of the
        // place and not by the control that was hit.
        OnClick(controlOf(place, FIGURE), [this, place] { touchPlace(place); });
        OnClick(controlOf(place, LOCK), [this, place] { touchPlace(place); });
    }
    const RECTF &frame = RectOf(LIST_FRAME), &name = RectOf(FIRST_NAME);
    m_bonuses.Place(RectOf(LIST), {frame.left + 5, frame.right - 5, name.top, name.bottom},
                    {.pitch = std::max(name.bottom - RectOf(FIRST_VALUE).bottom, 0.0f),
                     .rowsInSight = ListShape::kToTheEdge});
}

void CSpriteMainPage::Open()
{
    // Reading the places and bonuses needs a player, so without one the page doesn't open.
    if (!GetMainPlayer())
        return;
    m_bonuses.Reset();
    InitData();
    CGamePromptPage::DoGamePromptGuide("SpriteFirstOpenPageGuide", "");
    BeginPopup();
}

void CSpriteMainPage::Close()
{
    Page::Close();
    // What was done here may have changed whether the main bar has something to point out, so it
    // checks again.
    CallPage(&CMainBarPage::CheckJingLingNotice);
}

void CSpriteMainPage::InitData()
{
    const CPlayer* player = GetMainPlayer();
    // Checked here as well as in Open(), because the read methods below use the player without
    // asking.
    if (!player)
        return;
    m_hasFreeDraw = GetCanCollectSpriteFree();
    m_canTrain = player->GetSpriteCanUpstar() || player->GetSpriteCanJinJie();
    readBonuses();
    readPlaces();
    readGroups();
}

void CSpriteMainPage::readBonuses()
{
    m_power = 0;
    std::vector<Bonus> bonuses;
    const auto& sprites = Me().m_spirits;
    for (const auto& sprite : sprites)
        m_power += sprite->GetFightPower();
    for (const auto& kind : kBonusKinds) {
        float sum = 0;
        // A negative value counts as 0 for its sprite and doesn't lessen what others add: 120 and
        // -20 give 120. A kind that sums up to 0 gets no row in the list.
        for (const auto& sprite : sprites)
            sum += std::max(kind.of(*sprite), 0.0f);
        if (sum > 0)
            bonuses.push_back({GetStringByID(kind.name), formatText(kind.format, sum)});
    }
    m_bonuses.Set(std::move(bonuses));
}

void CSpriteMainPage::readPlaces()
{
    const CPlayer& player = Me();
    const int waiting = player.GetSpriteCanSetOutOrReadyCode();
    const auto& rules = CSpriteData::GetInstance()->positions();
    for (int i = 0; i < kPlaces; ++i) {
        const bool fights = i >= kFirstFighting;
        // Starts from an empty place, so nothing of an earlier reading is left over when it is now
        // locked or vacant.
        Place& place = m_places[i] = {};
        // Two numberings: the fighting places count from 1, the ready ones from 11. So index 0 has
        // state 11, and index kFirstFighting has state 1. Sprites are looked up by this state, and
        // the storehouse receives it too.
        place.state = fights ? i - kFirstFighting + 1 : i + 11;
        // The rules are numbered from 1 over all places. A place without a rule stays locked and
        // has no condition to show.
        if (const auto rule = rules.find(i + 1); rule != rules.end()) {
            place.isOpen = IsPositionOpen(rule->second, player);
            place.condition = conditionOf(rule->second);
        }
        // The code is made of bits: 1 stands for the fighting places and 2 for the ready ones, so
        // 3 marks both groups. A locked place is never marked.
        place.isWaiting = place.isOpen && (waiting & (fights ? 1 : 2));
        if (const CSpirit* sprite = place.isOpen ? player.GetSpriteByPos(place.state) : nullptr)
            place.sprite = sprite->m_type;
    }
}

void CSpriteMainPage::readGroups()
{
    const CPlayer& player = Me();
    m_groups[0] = {formatText(kReadyCount, player.GetReadySpriteNum()), {}};
    m_groups[1] = {formatText(kFightingCount, player.GetOutSpriteNum()), {}};
    // The lines are broken once for the width of their control and not at every drawing. This has
    // to be done with the same text style they are drawn in, or they would not fit.
    WrapText(GetStringByID(kReadyText), RectOf(READY_TEXT).Width(), kGroupText, m_groups[0].text);
    WrapText(GetStringByID(kFightingText), RectOf(FIGHTING_TEXT).Width(), kGroupText, m_groups[1].text);
}

RECTF CSpriteMainPage::GetFreePosControlRectf(bool fighting)
{
    // Searches one group only, the ready places up to kFirstFighting or the fighting ones from
    // there on, and takes the first that is open and vacant. If there is none, the result is an
    // empty rectangle.
    for (int i = fighting ? kFirstFighting : 0; i < (fighting ? kPlaces : kFirstFighting); ++i) {
        if (m_places[i].isOpen && m_places[i].sprite == 0)
            return RectOf(controlOf(i, FIGURE));
    }
    return {};
}

void CSpriteMainPage::touchPlace(int index)
{
    // A copy, so that sprite and state stay as they were at the touch, whatever closing the page
    // does.
    const Place place = m_places[index];
    if (!place.isOpen)
        return TNotify(kIsLocked);
    Close();
    if (place.sprite)
        GetPage<CSpriteAttributePage>()->Open(SPRITE_PAGE_MAIN, SPRITE_PAGE_ATTRIBUTES, place.sprite);
    else
        GetPage<CSpriteStorehousePage>()->Open(SPRITE_PAGE_MAIN, 0, place.state);
}

// Drawing

void CSpriteMainPage::DrawGround()
{
    const RECTF& backdrop = RectOf(BACKDROP);
    // The backdrop consists of two pictures that meet exactly in the middle.
    const float middle = Centre(backdrop).x;
    DrawPicture({backdrop.left, middle, backdrop.top, backdrop.bottom}, m_leftBackdrop.Get());
    DrawPicture({middle, backdrop.right, backdrop.top, backdrop.bottom}, m_rightBackdrop.Get());
    DrawPanel(RectOf(LIST_FRAME), "StaticNormal3");
}

void CSpriteMainPage::DrawOver()
{
    m_bonuses.Draw([](const Bonus& bonus, const ListCell& row) {
        // Rows 0, 2, 4 and so on get a backing, which makes the list striped.
        if (row.index % 2 == 0)
            DrawIcon(row.rect, 0, 68);
        const TextStyle style = {.colour = kBlueText, .scale = 0.9f, .align = Align::Left};
        DrawText(bonus.name, Moved(row.InColumn(FIRST_NAME), 10, 0), style);
        DrawText(bonus.value, Moved(row.InColumn(FIRST_VALUE), 10, 0), style.Coloured(kValueColour));
    });
    for (int place = 0; place < kPlaces; ++place)
        drawPlace(place);
    DrawDigits(m_power, RectOf(POWER_DIGIT), {.step = 1});

    DrawText(m_groups[0].count, RectOf(READY_COUNT), kGroupCount);
    DrawLines(m_groups[0].text, RectOf(READY_TEXT), kGroupText);
    DrawText(m_groups[1].count, RectOf(FIGHTING_COUNT), kGroupCount);
    DrawLines(m_groups[1].text, RectOf(FIGHTING_TEXT), kGroupText);
    if (m_hasFreeDraw)
        m_drawMark.Draw(RectOf(DRAWS));
    if (m_canTrain)
        m_houseMark.Draw(RectOf(HOUSE));
}

void CSpriteMainPage::drawPlace(int index)
{
    const Place& place = m_places[index];
    const bool fights = index >= kFirstFighting;
    const auto at = [&](Part part) { return RectOf(controlOf(index, part)); };
    DrawPicture(at(RIM), (fights ? m_fightingRim : m_readyRim).Get());
    if (!place.isOpen) {
        const RECTF lock = at(LOCK);
        DrawIcon(lock, 4, fights ? 35 : 34);
        // The condition goes below the lock, as the vertical axis points up. With a lock 40 high
        // and text of 16, the shift is 28, half of each, so the two touch without overlapping.
        return DrawText(place.condition, Moved(lock, 0, -(lock.Height() + TextHeight()) / 2),
                        {.scale = 0.8f, .outline = kBlack});
    }
    const auto drawPlus = [&](unsigned colour) {
        DrawIcon(at(PLUS), fights ? 33 : 7, fights ? 7 : 57, colour);
    };
    // Looked up afresh from the stored type, so a place whose sprite the player no longer has is
    // drawn as vacant.
    CSpirit* sprite = Me().GetSpriteByType(place.sprite);
    if (!sprite) {
        // A vacant place invites with a pulsing plus, and gets its mark only when a sprite is
        // waiting for it.
        drawPlus(Pulse{.low = 50}.Tint());
        if (place.isWaiting)
            m_placeMarks[index].DrawAt(Centre(at(PLUS)));
        return;
    }
    // Drawn before the figure so that it lies behind it, and in a steady colour; an occupied ready
    // place has none.
    if (fights)
        drawPlus(kWhite);
    DrawSpriteFigure(*sprite, at(FIGURE));
    DrawIcon(at(STYLE), 4, 37);
    DrawPanel(at(NAME), "StaticNormal7");
    DrawPortrait(*this, *sprite,
                 {.style = controlOf(index, STYLE),
                  .stars = controlOf(index, STARS),
                  .flow = StarFlow::Up,
                  .badge = controlOf(index, BADGE),
                  .digit = controlOf(index, DIGIT),
                  .name = controlOf(index, NAME),
                  .nameScale = 0.7f});
}
