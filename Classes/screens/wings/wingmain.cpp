/*
 * Shows the horcrux with its attributes and the wings, six to a page, and leads on to the page
 * that raises it and the one for wings. Build() fills the wing list and places the controls;
 * Open() drops the remembered horcrux, and the next Update() copies the player's record and
 * derives the texts from it. DrawUnder() draws nothing until that copy exists. The page buttons
 * and the preview toggle take their touches while they are drawn, and change m_page or
 * m_showsNext, which later frames read.
 */
#include "Classes/screens/wings/wingmain.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/shared_scripts.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

class CWingUpdate;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The FIRST_ ids start runs of consecutive controls, one for each slot or corner: slot 2 has its
// model at 6002, its name at 4003 and its note at 11002. A new id must not fall inside such a run.
enum Id {
    TITLE = 1000,
    FRAME = 2000,
    UPPER_ORNAMENT = 2001,
    FIRST_CORNER = 2002,
    LOWER_ORNAMENT = 2006,
    BAR = 2007,
    BAR_GLASS = 2008,
    FIRST_SLOT = 2009,
    PANEL = 3000,
    PANEL_TITLE = 3001,
    ATTRIBUTES = 3002,
    PREVIEW = 3003,
    UPGRADE = 4000,
    FIRST_NAME = 4001,
    LEVEL = 5000,
    EXPERIENCE = 5001,
    FIRST_MODEL = 6000,
    MODEL = 6006,
    AURA = 6007,
    CLOSE = 9000,
    BACKDROP = 9001,
    PANEL_BACKDROP = 9002,
    GO_MARK = 9003,
    SMOKE = 9004,
    PAGES = 10000,
    FIRST_TURN = 10012,
    FIRST_NOTE = 11000,
    UNUSED = 12000,
    HELP = 12002,
};

enum Text {
    kHelp = 30912,
    kTitle = 120374,
    kValue = 120500,
    kShowsNow = 120501,
    kShowsNext = 120502,
    kLevel = 120516,
    kExperience = 120517,
    kIsShown = 120544,
    kGain = 121006,
    kUnlocks = 122040,
};

// In the order in which they are listed.
constexpr struct {
    // UpdateHorcruxInfo() unpacks these two fields by position, so their order matters.
    WingAttribute attribute;
    int label;
} kAttributes[] = {
    {kWingHP, 120376},
    {kWingMP, 120377},
    {kWingAttack, 120378},
    {kWingDefense, 120379},
    {kWingCriticalResistance, 120381},
    {kWingHPRecover, 120382},
    {kWingMPRecover, 120383},
    {kWingHit, 120534},
};

// With ten pages the last page control is PAGES + 1 + 9 = 10010, which stays clear of FIRST_TURN
// at 10012.
constexpr int kMostPages = 10;
constexpr float kPageButton = 50, kPageGap = 10, kAttributeRow = 40;
constexpr unsigned kTurnTime = 1000;
constexpr float kTurnSize = 128;  // of the animation
constexpr int kAuraModel = 2700;
// The wing's id is added to the first two: wing 3 is drawn in 20003 when he has it and in 21003
// when it is black. Ids below 1000 keep these blocks from running into each other.
constexpr int kWingWorld = 20000, kBlackWingWorld = 21000, kAuraWorld = 22000, kModelWorld = 23000;

constexpr Dress kDress[] = {
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = kGoldText, .scale = 1.5f, .outline = kBlack, .foot = 0xFF9D1C13}),
    dress::Frame(FRAME, "StaticNormal3"),
    dress::Picture(BACKDROP, "interfacetexture/bj_2.png", 0xFF790B09),
};
constexpr Dress kPanelDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Picture(PANEL_BACKDROP, "interfacetexture/bj_2.png", 0xFF182840),
    dress::Icon(PANEL_TITLE, 10, 2),
};
constexpr TextStyle kLine = {.align = Align::Left, .hasTags = true};

// `turn` mirrors it: 1 to the left and right, 2 up and down.
void drawCorner(const RECTF& rect, int turn)
{
    // Corner 3 has both bits set and is flipped both ways; corner 0 is drawn as it is.
    DrawIcon(rect, 14, 15, {.flipX = (turn & 1) != 0, .flipY = (turn & 2) != 0});
}

}  // namespace

void CWingMain::Build()
{
    Center();
    Wear(kDress);
    Wear(kPanelDress);
    Enable(UNUSED, false);
    if (const zConfigTable* table = GetWingTable()) {
        // Wing ids run from 1 without gaps up to the scripted count. Without the table the list
        // stays empty, and the slots are then drawn bare and do nothing when tapped.
        for (int id = 1, count = ScriptedNumber("GetWingMaxNum"); id <= count; ++id) {
            m_wings.push_back({id, GetStringByID(table->cellToInt32(id, "NAME")),
                               GetStringByID(table->cellToInt32(id, "UNLOCK"))});
            m_wings.back().model.Read(table, id);
        }
    }
    // Must be known before the loop below, since pageButton() centres the row by m_pages.
    m_pages = std::min(ScriptedNumber("GetWingPageMaxNum"), kMostPages);
    // Guides point at these controls.
    for (int page = 0; page < m_pages; ++page) {
        const RECTF button = pageButton(page);
        Get<ga::ui::Control>(PAGES + 1 + static_cast<unsigned>(page)).SetRect(&button);
    }
    m_turns.fill(SeqAnim(11));
    m_smoke.Load("particles_effect/hunqi_yan.plist");
    const RECTF& area = RectOf(ATTRIBUTES);
    // The first row is the strip 40 high along the area's bottom edge: with a bottom of 500 it
    // spans 460 to 500.
    m_attributes.Place(area, {area.left, area.right, area.bottom - kAttributeRow, area.bottom},
                       {.rowsInSight = ListShape::kToTheEdge, .swing = kNoSwing});

    OnClose(CLOSE, kNoSound);
    OnClick(UPGRADE, kNoSound, OpenPage<CWingUpdate>);
    OnClick(HELP, [] { ShowHelp(kHelp); });
    for (int slot = 0; slot < kSlots; ++slot) {
        // The handler works out the index at the tap, not here, so the same six controls serve
        // whichever page is shown. With 14 wings the third page fills slots 0 and 1 only; slot 2
        // gives 2 * 6 + 2 = 14 and is ignored.
        const auto open = [this, slot] {
            if (m_page * kSlots + slot >= std::ssize(m_wings))
                return;
            OpenPage<CWingInfo>(0);
            Close();
        };
        OnClick(FIRST_SLOT + slot, kNoSound, open);
    }
}

void CWingMain::Open()
{
    if (!GetMainPlayer())
        return;
    m_page = 0;
    m_turnedAt.reset();
    m_showsNext = false;
    // An empty record differs from any real one, so the next Update() is sure to describe the
    // horcrux anew.
    m_horcrux.reset();
    m_attributes.Reset();
    BeginPopup();
}

// The server's answer may come while the page is open.
void CWingMain::Update()
{
    // Compares the whole record with the copy that was last described; the texts are rebuilt only
    // after a change.
    if (m_horcrux != *Me().GetWingInfo())
        UpdateHorcruxInfo();
}

void CWingMain::UpdateHorcruxInfo()
{
    // A copy, not a pointer: Update() could not notice a change if both sides were the same
    // object.
    m_horcrux = *Me().GetWingInfo();
    const HorcruxRow row(*m_horcrux), next = row.next();
    m_model.Read(GetHorcruxTable(), row.key());
    m_name = row.number("NAME");
    m_topLevel = row.number("MAXLEVEL");
    m_experience = row.number("UPEXP");
    // A key of 0 means that no row follows. The present values are then listed without gains, even
    // if the next level was asked for.
    const bool hasGain = m_showsNext && next.key() != 0;
    const HorcruxRow& shown = hasGain ? next : row;
    std::vector<Attribute> attributes;
    for (const auto& [attribute, label] : kAttributes) {
        const int value = shown.value(attribute);
        // With 120 now and 150 next, the preview lists +150 and a gain of 30. An attribute still
        // at 0 tells instead at which step it unlocks and what the next row gives. The inner
        // parentheses make a std::string first, as two character pointers cannot be added.
        attributes.push_back({label,
                              value > 0
                                  ? GetStringByID(kValue) + ("+" + std::to_string(value))
                                  : formatText(kUnlocks, shown.unlockStep(attribute), next.value(attribute)),
                              value > 0 && hasGain ? formatText(kGain, value - row.value(attribute)) : ""});
    }
    m_attributes.Refresh(std::move(attributes));
}

void CWingMain::turnTo(int page)
{
    m_page = page;
    // Starts the animation over the slots, also when the page shown is tapped again; drawSlots()
    // ends it after kTurnTime.
    m_turnedAt = ga::time::GetCurTime();
    for (SeqAnim& turn : m_turns)
        turn.Restart();
}

// Drawing

void CWingMain::DrawUnder()
{
    // Everything below reads m_horcrux, which is empty between Open() and the first Update().
    if (!m_horcrux)
        return;
    m_smoke.DrawAt(Centre(RectOf(SMOKE)));
    drawSlots();
    drawHorcrux();
    drawAttributes();
    if (m_pages > 1)
        drawPages();
}

void CWingMain::drawSlots()
{
    if (m_turnedAt && ga::time::GetCurTime() - *m_turnedAt > kTurnTime)
        m_turnedAt.reset();
    // All six frames are drawn first, also those of empty slots; the wings follow in a loop that
    // stops at the end of the list.
    for (int slot = 0; slot < kSlots; ++slot) {
        const bool isHeld = Get<ga::ui::Control>(FIRST_SLOT + slot).GetStatus() == ga::ui::STATUS_PUSHED;
        DrawIcon(Grow(RectOf(FIRST_SLOT + slot), isHeld ? 3 : 0), 5, 21);
        const RECTF& turn = RectOf(FIRST_TURN + slot);
        if (m_turnedAt)
            m_turns[slot].DrawAround(turn, turn.Width() / kTurnSize);
    }
    for (int slot = 0; slot < kSlots && m_page * kSlots + slot < std::ssize(m_wings); ++slot) {
        Wing& wing = m_wings[m_page * kSlots + slot];
        // Decides three things together: the world, the black model and the note. A wing that he
        // lacks shows what unlocks it; the one that he wears is marked; the others get no note.
        const bool isOwned = m_horcrux->wingSet.contains(wing.id);
        wing.model.Draw(RectOf(FIRST_MODEL + slot),
                        {.world = (isOwned ? kWingWorld : kBlackWingWorld) + wing.id, .isBlack = !isOwned});
        DrawText(wing.name, RectOf(FIRST_NAME + slot), {.scale = 0.9f, .hasTags = true});
        if (!isOwned)
            DrawText(wing.unlock, RectOf(FIRST_NOTE + slot), {.colour = 0xFFCF0000, .scale = 0.9f});
        else if (wing.id == m_horcrux->curWing)
            DrawText(kIsShown, RectOf(FIRST_NOTE + slot), {.scale = 0.9f, .hasTags = true});
    }
}

void CWingMain::drawHorcrux()
{
    DrawStandingModel(kAuraModel, m_aura, RectOf(AURA), m_model.GetScale() * 0.5f, kAuraWorld);
    m_model.Draw(RectOf(MODEL), {.world = kModelWorld});

    DrawIcon(RectOf(UPPER_ORNAMENT), 14, 16);
    DrawIcon(RectOf(LOWER_ORNAMENT), 14, 17);
    RECTF fill = RectOf(BAR);
    // Only the right edge moves, so the bar fills from the left. The glass is drawn afterwards and
    // lies over it.
    fill.right = fill.left + fill.Width() * Ratio(m_horcrux->curExp, m_experience);
    DrawIcon(fill, 0, 23);
    DrawIcon(RectOf(BAR_GLASS), 14, 18);
    for (int corner = 0; corner < 4; ++corner)
        drawCorner(RectOf(FIRST_CORNER + corner), corner);
    DrawText(formatText(kLevel, m_horcrux->curLevel, m_topLevel), RectOf(LEVEL), kLine);
    DrawText(formatText(kExperience, m_horcrux->curExp, m_experience), RectOf(EXPERIENCE), kLine);
}

void CWingMain::drawAttributes()
{
    constexpr float kLabel = 25, kAmount = 150, kMore = 230;
    DrawText(m_name, RectOf(PANEL_TITLE), {.scale = 1.4f, .hasTags = true});
    m_attributes.Draw([&](const Attribute& attribute, const ListCell& row) {
        const auto from = [&](float x) {
            return RECTF{row.rect.left + x, row.rect.right, row.rect.top, row.rect.bottom};
        };
        DrawText(attribute.label, from(kLabel), kLine);
        DrawText(attribute.value, from(kAmount), kLine);
        DrawText(attribute.gain, from(kMore), kLine);
        DrawDivider(RectAt(row.rect.left, row.rect.top, row.rect.Width(), 2), 0xFF201913, 0xFF4E473D);
    });

    // Has to rebuild the list itself: Update() looks at the record alone, and the toggle does not
    // change that.
    const auto toggle = [this] {
        m_showsNext = !m_showsNext;
        UpdateHorcruxInfo();
    };
    const RECTF& preview = RectOf(PREVIEW);
    const bool isHeld = Touchable(preview, toggle);
    DrawIcon(Grow(preview, isHeld ? 5 : 0), 15, 14);
    DrawText(m_showsNext ? kShowsNext : kShowsNow, Moved(preview, -15, 0),
             {.colour = 0xFF2890CE, .scale = 0.8f, .outline = kBlack, .foot = 0xFF51E1B2});
    m_goMark.Draw(RectOf(GO_MARK).left, RectOf(GO_MARK).top, 0.5f);
}

RECTF CWingMain::pageButton(int page)
{
    const RECTF& area = RectOf(PAGES);
    // The middle button sits centred on the area's bottom edge, and the row spreads from it.
    // Build() and drawPages() both ask here, so the controls that guides point at match what is
    // drawn.
    const RECTF middle =
        RectAt(Centre(area).x - kPageButton / 2, area.bottom - kPageButton, kPageButton, kPageButton);
    return InCentredRow(middle, kPageGap, page, m_pages);
}

void CWingMain::drawPages()
{
    for (int page = 0; page < m_pages; ++page) {
        const RECTF button = pageButton(page);
        // Captures the page by value, because the handler may run after the loop has moved on.
        const bool isHeld = Touchable(button, [this, page] { turnTo(page); });
        DrawIcon(Grow(button, isHeld ? 3 : 0), 0, page == m_page ? 107 : 28);
        DrawText("#D8CAB4" + std::to_string(page + 1), button, {.hasTags = true});
    }
}

void CWingMain::DrawOver()
{
    // Asked anew at each drawing, so the dot needs no refresh when the answer changes.
    if (Me().GetMyWinCanUpdate())
        m_ready.DrawAt({RectOf(UPGRADE).right - 14, RectOf(UPGRADE).bottom - 14});
}
