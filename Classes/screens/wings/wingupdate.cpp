/*
 * Raises the horcrux by upgrades and breakthroughs, which cost materials and money, and shows
 * where the materials can be got. describe() turns the player's record into the row, price, limits
 * and attribute texts; opening, Reset() and the ticker call it, and the drawing and upgrade() work
 * from what it left. m_sourcesOf decides the right-hand side: empty for the materials, otherwise
 * the key of the material whose sources are listed, and each change to it is followed by
 * FreshPageShow(). upgrade() only checks and sends a request; nothing here alters the record
 * itself.
 */
#include "Classes/screens/wings/wingupdate.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/growth.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// From FIRST_MINUS to FIRST_SHORTAGE the ids come in blocks of four, one id for each material: the
// third material has its minus at 3005, its plus at 3009 and its icon at 3017. FreshPageShow()
// shows and hides whole ranges from first to last, so an id placed within a range goes along with
// it.
enum Id {
    EMBLEM = 1000,
    HELP = 1008,
    FIRST_COIN = 1009,
    CAPTION = 1015,
    FIRST_UNUSED = 2002,
    BAR_FRAME = 2008,
    BAR = 2009,
    BAR_GLASS = 2010,
    PANEL = 3000,
    PANEL_TITLE = 3001,
    FIRST_MINUS = 3003,
    FIRST_PLUS = 3007,
    FIRST_SLOT = 3011,
    FIRST_ICON = 3015,
    FIRST_NAME = 3019,
    FIRST_COUNT = 3023,
    FIRST_SHORTAGE = 3027,
    UPGRADE = 4000,
    LEVEL = 4001,
    STARS = 5000,
    EXPERIENCE = 5001,
    CLOSE = 9000,
    MODEL = 9001,
    AURA = 9002,
    BACKDROP = 9003,
    GLOW = 9005,
    FIRST_TEXT = 9006,
    NOTE = 9007,
    COST = 9009,
    COST_ICON = 9010,
    CLOSE_SOURCES = 10000,
    SOURCES = 10001,
    FIRST_SOURCE = 11000,
    SOURCE_BUTTON = 11003,
    SECOND_SOURCE = 12000,
    LEFT_FRAME = 13000,
    LEFT_PANEL = 13001,
    ATTRIBUTES = 13002,
    SHOW_NEXT = 13003,
    POWER_DIGIT = 13005,
    BAR_LABEL = 13006,
    SHOW_NOW = 13007,
    VIP = 14000,
    RESET_TIME = 14001,
    POWER = 600013,
    NAME = 600014,
};

enum Text {
    kLevel = 14229,
    kSourcesTitle = 30853,
    kStageLocked = 30855,
    kCaption = 41029,
    kPanelTitle = 120511,
    kUpgrade = 120512,
    kBreakThrough = 120513,
    kEnough = 120514,
    kTooFew = 120515,
    kExperience = 120517,
    kUpgradesLeft = 120539,
    kCost = 120540,
    kUpgradeNeedsMoney = 120549,
    kBreakthroughNeedsMoney = 120550,
    kValue = 120500,
    kGain = 121006,
    kBarLabel = 121016,
    kAtTheTop = 121112,
    kNoUpgradesLeft = 121116,
    kNothingAbove = 121117,
    kNeedsLevel = 121118,
    kNeedsMaterials = 121119,
    kCostTooHigh = 121120,
    kUsedUp = 121121,
    kTimeLeft = 121122,
    kVipHasNoMore = 121127,
    kVipHasMore = 121128,
    kUnlocks = 122040,
    kName = 124017,
    kNoteOnLevel = 124019,
    kRate = 160080,
    kHelp = 160025,
};

// In the order in which they are listed.
constexpr struct {
    // describe() unpacks the pair by position, so the order of the fields matters.
    WingAttribute attribute;
    int label;
} kAttributes[] = {
    {kWingHP, 121075},      {kWingAttack, 121076},    {kWingMP, 121077},
    {kWingDefense, 121078}, {kWingHPRecover, 121079}, {kWingMPRecover, 121080},
    {kWingHit, 121081},     {kWingCritical, 121082},  {kWingCriticalResistance, 160076},
};

constexpr int kAuraModel = 2700, kGlowModel = 2699;
constexpr unsigned kGlowTime = 1000;
// The value of a touchbttype column that sends him to a stage; goTo() treats the other kinds as
// guides.
constexpr int kLeadsToStage = 1;
constexpr int kMallOfMaterials = 3;
// The player's variable that counts the upgrades already used; describe() takes it off the day's
// allowance.
constexpr const char* kUsedToday = "HORCRUX_LASTTIME";
constexpr float kAttributeRow = 40;

constexpr Dress kDress[] = {
    dress::Frame(LEFT_PANEL, "StaticNormal3"),
    dress::Frame(LEFT_FRAME, "DialogNormal3"),
    dress::TitlePlate(NAME),
    dress::Icon(POWER, 25, 69),
    dress::Picture(BACKDROP, "interfacetexture/bj_2.png", 0xFF790B09),
};
constexpr TextStyle kPlain = {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Left, .hasTags = true};
constexpr TextStyle kPrice = {.align = Align::Left, .hasTags = true};

// The rows of the VIP table are keyed by the level.
int vipNumber(int level, const char* column)
{
    return cellNumber(GetVipListTable(), level, column);
}

// Returns nothing, so that a void caller can tell the reason and leave in one statement, as
// upgrade() does with each failed check.
void refuse(const std::string& text, unsigned colour = 0xFFFFC000)
{
    AddTip(text, colour, 0.9f);
    PlaySoundEffect("sounds/ui/FH_000.wav");
}

void offerVip()
{
    const int vip = Me().GetVipLevel();
    // The column names the next level that grants more upgrades; below 1 there is none. With an
    // extnum of 5 now and 8 at that level, the question offers 3 more.
    const int next = vipNumber(vip, "horcruxNextLevel");
    if (next < 1)
        return refuse(GetStringByID(kVipHasNoMore), 0xFF00FF00);
    Ask(formatText(kVipHasMore, next, vipNumber(next, "extnum") - vipNumber(vip, "extnum")),
        [] { OpenVipPage(); });
}

// What is left of a row to the right of an offset: a row from 100 to 400 with an offset of 110
// gives 210 to 400.
RECTF part(const RECTF& row, float from)
{
    return {row.left + from, row.right, row.top, row.bottom};
}

}  // namespace

void CWingUpdate::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = CAPTION,
             .titleText = kCaption,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseBoxes(FIRST_COIN)});
    Wear(kDress);
    for (unsigned id = FIRST_UNUSED; id < FIRST_UNUSED + 4; ++id)
        Show(id, false);
    OnClick(UPGRADE, kNoSound, [this] { upgrade(); });
    for (int material = 0; material < kMaterials; ++material) {
        // An icon that the price does not need is not drawn, but its control still takes taps,
        // hence the check. The click is registered without a sound and the handler plays it, so
        // that such a tap stays silent.
        const auto show = [this, material] {
            if (m_price.materials[material] == 0)
                return;
            PlayUiSoundEffect(kButtonSound);
            showSources(material);
        };
        OnClick(FIRST_ICON + material, kNoSound, show);
    }
    // Clearing the key brings the materials back, but only once FreshPageShow() has switched the
    // controls.
    OnClick(CLOSE_SOURCES, [this] {
        m_sourcesOf.clear();
        FreshPageShow();
    });
    const RECTF& area = RectOf(ATTRIBUTES);
    m_attributes.Place(area, {area.left, area.right, area.bottom - kAttributeRow, area.bottom},
                       {.rowsInSight = ListShape::kToTheEdge, .swing = kNoSwing});
    m_sourceList.Place(SOURCES, FIRST_SOURCE,
                       {.pitch = sourcePitch(), .rowsInSight = ListShape::kToTheEdge, .swing = kNoSwing});
    SetTapReach(50);
    m_sourceList.OnTap([this](const Source& source) { goTo(source); });
    // The lists come from a table and not from the player, so reading them here serves all later
    // openings.
    ReadWingUpdateGoodsFrom();
}

void CWingUpdate::ReadWingUpdateGoodsFrom()
{
    const zConfigTable* table = GetWingUpdateGoodsFromTable();
    if (!table)
        return;
    // Each row is one material, and its key is what m_sourcesOf is later looked up by.
    for (const zConfigTable::Row row : table->rows()) {
        std::vector<Source> list;
        // Columns are numbered from 1: the second source is read from name2, mapid2 and so on. The
        // first empty name ends the list, so a gap in the numbering hides whatever comes after it.
        for (int i = 1;; ++i) {
            const auto number = [&](const char* column) {
                return table->cellToInt32(row.key(), formatText(column, i));
            };
            const char* name = GetStringByID(number("name%d"));
            if (!*name)
                break;
            list.push_back({name, number("touchbttype%d"), number("mapid%d"), number("sceneid%d"),
                            static_cast<unsigned>(number("touchbticonid%d")),
                            table->cell(row.key(), formatText("touchfunction%d", i))});
        }
        // A material without sources gets no entry; the lookups then take it as an empty list or
        // an empty rectangle.
        if (!list.empty())
            m_sources[row.key()] = std::move(list);
    }
}

void CWingUpdate::Open()
{
    if (!GetMainPlayer())
        return;
    m_showsNext = false;
    m_isGlowing = false;
    m_sourcesOf.clear();
    m_attributes.Reset();
    // Comes before the offer is made, since CreateHurcruxMeterial() copies it from m_price.
    describe();
    // The offer outlives the closing of the page, so amounts that he has set are still there when
    // he returns. Reset() is what replaces them.
    if (!m_hasOffer)
        CreateHurcruxMeterial();
    FreshPageShow();
    BeginPopup();
}

void CWingUpdate::Close()
{
    FullPage::Close();
    // Raising the horcrux may have changed what the main bar should announce, so it checks again
    // whenever this page closes.
    CallPage(&CMainBarPage::CheckHunQiNotice);
}

void CWingUpdate::Reset()
{
    // The price may have changed with the level, so it is read again before the offer is set to
    // it.
    describe();
    CreateHurcruxMeterial();
}

void CWingUpdate::PlayEffect()
{
    // Only starts the glow; DrawLeft() ends it once kGlowTime has passed. A second call while it
    // glows prolongs it.
    m_isGlowing = true;
    m_glowsSince = ga::time::GetCurTime();
}

// What is shown

// It offers what the level takes at least.
void CWingUpdate::CreateHurcruxMeterial()
{
    // A negative price counts as nothing, so an offer never starts below 0.
    for (int i = 0; i < kMaterials; ++i)
        m_offered[i] = std::max(m_price.materials[i], 0);
    m_hasOffer = true;
}

// The order matters: the price depends on m_isBreakthrough, and the texts depend on whether a next
// row exists. The early return leaves the former values in place.
void CWingUpdate::describe()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const tagPlayerWing& horcrux = *player->GetWingInfo();
    m_row = HorcruxRow(horcrux);
    // The exchange stores the new state and hands back the old one, so the condition holds only on
    // the change from upgrade to breakthrough, not on each later tick.
    if (!std::exchange(m_isBreakthrough, m_row.isBreakthrough(horcrux.curExp)) && m_isBreakthrough)
        NoteNews(this);  // whoever raises it tap by tap must see what the button does now
    m_experience = m_row.number("UPEXP");
    m_price = m_row.price(m_isBreakthrough);
    m_neededLevel = m_row.number("UPDATESTARLIMIT");
    // Stays empty when the row sets no daily limit, and drawCost() then shows no count. Otherwise
    // an allowance of 10, 5 more by VIP level and 12 used leave 3.
    m_upgradesLeft.reset();
    if (const int daily = m_row.number("UPDATENUM"); daily >= 1)
        m_upgradesLeft = daily + vipNumber(player->GetVipLevel(), "extnum") - player->GetVarInt(kUsedToday);
    m_model.Read(GetHorcruxTable(), m_row.key());
    const HorcruxRow next = m_row.next();
    SetText(UPGRADE, GetStringByID(!m_isBreakthrough ? kUpgrade
                                   : next.key() == 0 ? kAtTheTop
                                                     : kBreakThrough));

    // At the last row there is nothing to preview, so the view falls back to the present values.
    m_showsNext &= next.key() != 0;
    const HorcruxRow& shown = m_showsNext ? next : m_row;
    std::vector<Attribute> attributes;
    for (const auto& [attribute, label] : kAttributes) {
        // Always the present value, also in the preview; the next level shows only as a gain. With
        // 120 now and 150 next the row reads +120 and a gain of 30.
        const std::string value = std::to_string(m_row.value(attribute));
        const bool isRate = attribute == kWingHPRecover || attribute == kWingMPRecover;
        // An attribute that unlocks at step 4 is locked at step 3 and open from step 4 on. A
        // locked one shows its step and amount in place of a value.
        const bool isLocked = m_row.unlockStep(attribute) > m_row.step();
        attributes.push_back(
            {label,
             isLocked ? formatText(kUnlocks, shown.unlockStep(attribute), shown.value(attribute))
             : isRate ? formatText(kRate, value)
                      : GetStringByID(kValue) + ("+" + value),
             m_showsNext ? formatText(kGain, next.value(attribute) - m_row.value(attribute)) : "", isLocked});
    }
    m_attributes.Refresh(std::move(attributes));
}

// The day's count and his VIP level may change while the page is open.
void CWingUpdate::Update()
{
    // Calling it at each tick instead of each frame spares rebuilding the whole list of texts for
    // every drawing.
    if (m_ticker.Ticks())
        describe();
}

void CWingUpdate::FreshPageShow()
{
    // One flag drives both sides, so the materials and the sources are never shown together.
    const bool showsSources = !m_sourcesOf.empty();
    const auto showRange = [this](unsigned first, unsigned last, bool show) {
        for (unsigned id = first; id <= last; ++id)
            Show(id, show);
    };
    // Covers the minus, plus, slot, icon, name and count of each material. The shortage ids lie
    // beyond it; they only give places for marks, which drawMaterials() draws.
    showRange(FIRST_MINUS, FIRST_COUNT + kMaterials - 1, !showsSources);
    Show(UPGRADE, !showsSources);
    showRange(FIRST_TEXT, COST_ICON, !showsSources);
    Show({CLOSE_SOURCES, SOURCES}, showsSources);
    showRange(FIRST_SOURCE, FIRST_SOURCE + 4, showsSources);
    showRange(SECOND_SOURCE, SECOND_SOURCE + 3, showsSources);
    // A key without an entry gives an empty list, and drawSources() then draws nothing.
    const auto sources = m_sources.find(m_sourcesOf);
    m_sourceList.Set(sources == m_sources.end() ? std::vector<Source>() : sources->second);
    m_sourceList.Reset();
}

// Upgrades

void CWingUpdate::upgrade()
{
    const CPlayer& player = Me();
    const int level = player.GetRoleLevel();
    // The checks run from what he cannot change at once, such as his level or the day's count, to
    // what he can buy. The first that fails gives its reason and ends the attempt.
    if (m_isBreakthrough) {
        if (const int needed = m_row.number("UPDATEROLELEV"); level < needed)
            return refuse(formatText(kNeedsLevel, needed));
        if (m_row.key() >= GetMaxHorcruxRow())
            return refuse(GetStringByID(kNothingAbove));
    } else if (!m_row.hasUpgradesLeft(player)) {
        return refuse(GetStringByID(kNoUpgradesLeft));
    }
    // Compares the bags with the price and not with the offer. Materials that the price leaves at
    // 0 pass.
    for (int i = 0; i < kMaterials; ++i) {
        if (player.GetGoodsAmountInBags(kHorcruxMaterials[i]) < m_price.materials[i])
            return refuse(GetStringByID(kNeedsMaterials));
    }
    if (player.GetMoney() < m_price.money) {
        // The plain refusal is given only if OfferMoney() returns false; either way nothing is
        // sent.
        if (!OfferMoney())
            refuse(GetStringByID(m_isBreakthrough ? kBreakthroughNeedsMoney : kUpgradeNeedsMoney));
        return;
    }
    // Stands after all checks on goods and money, so an attempt that they refuse never reaches it.
    if (!HasPausedToPay())
        return;
    if (m_isBreakthrough) {
        // Carries no amounts, unlike the upgrade below: the offer plays no part in a breakthrough.
        Cmd::tagHorcruxStep request{};
        SendMsgToServer(request);
        return;
    }
    // This limit belongs to plain upgrades; a breakthrough has its own level, checked at the top.
    if (level < m_neededLevel)
        return refuse(formatText(kNeedsLevel, m_neededLevel));
    LetNextTapCount();
    Cmd::tagHorcruxUpdate request{};
    // The fields follow the order of kHorcruxMaterials, the same index as in m_offered. The casts
    // cannot wrap, because the offer is set to at least 0 and changeCount() lowers it only while
    // it is above 0.
    request.fire = static_cast<unsigned>(m_offered[0]);
    request.ice = static_cast<unsigned>(m_offered[1]);
    request.poison = static_cast<unsigned>(m_offered[2]);
    request.thunder = static_cast<unsigned>(m_offered[3]);
    SendMsgToServer(request);
}

void CWingUpdate::changeCount(int material, int by)
{
    int& offered = m_offered[material];
    // Checks the side towards which the count moves: minus stops at 0, plus at what is in the
    // bags. With 3 owned and 3 offered a plus does nothing.
    if (by < 0 ? offered > 0 : offered < Me().GetGoodsAmountInBags(kHorcruxMaterials[material]))
        offered += by;
}

// Where to get a material

void CWingUpdate::showSources(int material)
{
    m_sourcesOf = kHorcruxMaterials[material];
    FreshPageShow();
}

float CWingUpdate::sourcePitch()
{
    // The distance between two rows, measured from the layout, so the list and
    // GetRectfGoodsFromByPos() keep the same spacing if the layout changes.
    return RectOf(FIRST_SOURCE).bottom - RectOf(SECOND_SOURCE).bottom;
}

// Takes a copy, because the guide may be replaced below and the entry in the list must keep its
// own.
void CWingUpdate::goTo(Source source)
{
    if (source.kind == kLeadsToStage) {
        // A negative score means that the stage is not open to him yet. He gets a notice and the
        // page stays as it is; drawSources() uses the same test.
        if (Me().GetMapScrore(source.map, source.scene) < 0)
            return TNotify(kStageLocked);
        Close();
        CGamePromptPage::DoGamePromptGuide(source.guide.c_str(), source.map, source.scene);
        return;
    }
    constexpr const char* kShopGuides[] = {"hunqi_longjiao_buy_guide", "hunqi_bingshuang_buy_guide",
                                           "hunqi_judu_buy_guide", "hunqi_leiting_buy_guide"};
    // Found before the page closes, from the key of the list that he tapped in.
    const auto material = std::ranges::find(kHorcruxMaterials, m_sourcesOf);
    Close();
    // For this guide the way leads to the mall instead, and the guide becomes the one for the
    // material: index 1 gets "hunqi_bingshuang_buy_guide". For an unknown material the guide is
    // started unchanged.
    if (source.guide == "huiqi_tuijian_OpenBossPage" && material != kHorcruxMaterials.end()) {
        OpenCShoppingMallPage(kMallOfMaterials);
        source.guide = kShopGuides[material - kHorcruxMaterials.begin()];
    }
    CGamePromptPage::DoGamePromptGuide(source.guide.c_str(), "");
}

// Positions count from 1, and an empty material means the one whose sources are shown. With the
// button's top at 400 and a pitch of 60, position 3 starts at 280. A position outside the list, or
// a material without one, gives an empty rectangle. Scrolling is not taken into account.
RECTF CWingUpdate::GetRectfGoodsFromByPos(int position, const std::string& material)
{
    const auto list = m_sources.find(material.empty() ? m_sourcesOf : material);
    if (list == m_sources.end() || position < 1 || position > std::ssize(list->second))
        return {};
    const RECTF& button = RectOf(SOURCE_BUTTON);
    const float top = button.top - static_cast<float>(position - 1) * sourcePitch();
    return {button.left, button.right, top, top + RectOf(FIRST_SOURCE).Height()};
}

// Drawing

void CWingUpdate::DrawUnder()
{
    DrawNewLeft();
    DrawLeft();
    if (m_sourcesOf.empty())
        drawMaterials();
    else
        drawSources();
}

void CWingUpdate::DrawOver()
{
    // The mark belongs to the upgrade button, which is hidden while the sources are listed.
    if (m_sourcesOf.empty() && m_isBreakthrough)
        m_breakthroughMark.Draw(RectOf(UPGRADE));
}

void CWingUpdate::DrawNewLeft()
{
    const CPlayer& player = Me();
    DrawText(formatText(kName, player.GetName()), RectOf(NAME), {.hasTags = true});
    DrawDigits(player.GetVarInt("HORCRUX_POWER"), RectOf(POWER_DIGIT), {.step = 1});
    drawAttributes();

    const bool hasNext = m_row.next().key() != 0;
    // Calls describe() at once, since the list is built there and would otherwise change only at
    // the next tick.
    const auto turn = [this] {
        m_showsNext = !m_showsNext;
        describe();
    };
    // The lit arrow is the one that would change the view, and it alone takes touches. At the last
    // row the first arrow is drawn lit but does nothing, and the second is left out.
    const auto drawArrow = [&](unsigned id, bool isActive) {
        DrawIcon(RectOf(id), 0, isActive ? 131 : 130);
        if (isActive && hasNext)
            Touchable(RectOf(id), turn);
    };
    drawArrow(SHOW_NEXT, !m_showsNext);
    if (hasNext)
        drawArrow(SHOW_NOW, m_showsNext);
}

void CWingUpdate::drawAttributes()
{
    constexpr float kLabel = 10, kAmount = 110, kMore = 190;
    m_attributes.Draw([&](const Attribute& attribute, const ListCell& row) {
        if (row.index % 2 == 0)
            DrawIcon(row.rect, 0, 68);
        // The colour goes in front of the text as a tag, which works because kPlain has tags
        // switched on. The value takes its grey from the style instead.
        const char* colour = attribute.isLocked ? "#848484" : "#8ec4e8";
        DrawText(colour + std::string(GetStringByID(attribute.label)), part(row.rect, kLabel), kPlain);
        DrawText(attribute.value, part(row.rect, kAmount),
                 attribute.isLocked ? kPlain.Coloured(0xFF848484) : kPlain);
        if (!attribute.isLocked)
            DrawText(attribute.gain, part(row.rect, kMore), kPlain);
    });
}

void CWingUpdate::DrawLeft()
{
    constexpr int kAuraWorld = 22000, kModelWorld = 23000, kGlowWorld = 24000;
    const tagPlayerWing& horcrux = *Me().GetWingInfo();
    DrawStandingModel(kAuraModel, m_aura, RectOf(AURA), m_model.GetScale() * 0.5f, kAuraWorld);
    m_model.Draw(RectOf(MODEL), {.world = kModelWorld, .isTurned = true});
    // Once false it stays false, so the glow cannot return until PlayEffect() sets it again.
    m_isGlowing &= ga::time::GetCurTime() - m_glowsSince <= kGlowTime;
    if (m_isGlowing)
        DrawStandingModel(kGlowModel, m_glow, RectOf(GLOW), 0.6f, kGlowWorld);

    DrawIcon(RectOf(BAR_FRAME), 3, 12);
    RECTF fill = RectOf(BAR);
    fill.right = fill.left + fill.Width() * Ratio(horcrux.curExp, m_experience);
    DrawIcon(fill, 3, 18);
    DrawIcon(RectOf(BAR_GLASS), 14, 18);
    DrawText(kBarLabel, RectOf(BAR_LABEL), {.scale = 0.7f, .hasTags = true});
    DrawText(formatText(kLevel, m_row.step(), horcrux.curLevel), RectOf(LEVEL), {.colour = kBlueText});
    const RECTF& stars = RectOf(STARS);
    DrawStars(RectAt(stars.left, stars.top, 30, 30), 30, horcrux.curLevel, 10, 37);
    DrawText(formatText(kExperience, horcrux.curExp, m_experience), RectOf(EXPERIENCE),
             {.scale = 0.8f, .outline = 0x8F000000});
}

void CWingUpdate::drawMaterials()
{
    const CPlayer& player = Me();
    DrawPanel(RectOf(PANEL), "StaticNormal3");
    DrawPanel(RectOf(PANEL_TITLE), "StaticNormal6");
    DrawText(kPanelTitle, RectOf(PANEL_TITLE));
    for (int i = 0; i < kMaterials; ++i) {
        DrawPanel(RectOf(FIRST_SLOT + i), "StaticNormal6", 16);
        const int needed = m_price.materials[i];
        // The empty frame is drawn already, so an unneeded material keeps its place in the row. It
        // gets no minus or plus either.
        if (needed == 0)
            continue;
        const GoodsInfo& goods = GetGoodsInfo(kHorcruxMaterials[i]);
        const int owned = player.GetGoodsAmountInBags(kHorcruxMaterials[i]);
        DrawText(goods.GetName(), RectOf(FIRST_NAME + i), kPlain);
        DrawIcon(Grow(RectOf(FIRST_ICON + i), 5), 0, 83);
        DrawIcon(RectOf(FIRST_ICON + i), goods.imageSet, goods.icon);
        if (owned < needed)
            m_shortageMark.Draw(RectOf(FIRST_SHORTAGE + i).left, RectOf(FIRST_SHORTAGE + i).top);
        DrawText(formatText(owned < needed ? kTooFew : kEnough, owned, needed),
                 part(RectOf(FIRST_COUNT + i), 20), kPlain);
        // Registered on each drawing, so the counts can be changed only while the materials are in
        // view. Holding the button goes on changing the count, and changeCount() stops it at the
        // limits.
        Touchable(
            RectOf(FIRST_MINUS + i), [this, i] { changeCount(i, -1); }, Fires::WhileHeld);
        Touchable(
            RectOf(FIRST_PLUS + i), [this, i] { changeCount(i, 1); }, Fires::WhileHeld);
    }
    drawCost();
}

void CWingUpdate::drawCost()
{
    const CPlayer& player = Me();
    DrawText(formatText(player.GetMoney() < m_price.money ? kCostTooHigh : kCost, m_price.money),
             RectOf(COST), kPrice);
    DrawIcon(RectOf(COST_ICON), 0, 30);
    // Daily limits and the needed level concern upgrades only; for a breakthrough the price is all
    // there is to tell.
    if (m_isBreakthrough)
        return;
    // The level comes before the day's count, as both use the same place. A count that has fallen
    // below 0 is still written as 0.
    const bool isTooYoung = player.GetRoleLevel() < m_neededLevel;
    if (isTooYoung)
        DrawText(formatText(kNoteOnLevel, m_neededLevel), RectOf(NOTE), kPrice);
    else if (m_upgradesLeft)
        DrawText(*m_upgradesLeft > 0 ? formatText(kUpgradesLeft, *m_upgradesLeft) : formatText(kUsedUp, 0),
                 RectOf(NOTE), kPrice);
    // The VIP offer and the time until midnight appear only when there is a limit and nothing is
    // left of it.
    if (!m_upgradesLeft || *m_upgradesLeft > 0)
        return;
    const bool isHeld = Touchable(RectOf(VIP), offerVip);
    DrawIcon(Grow(RectOf(VIP), isHeld ? 5 : 0), 0, 48);
    DrawText(formatText(kTimeLeft, GetServerClock().timeToMidnight()), RectOf(RESET_TIME), kPrice);
}

void CWingUpdate::drawSources()
{
    if (m_sourceList.empty())
        return;
    const CPlayer& player = Me();
    DrawPanel(RectOf(PANEL), "StaticNormal3");
    DrawIcon(RectOf(PANEL_TITLE), 15, 135);
    DrawText(kSourcesTitle, RectOf(PANEL_TITLE), {.scale = 0.8f});
    m_sourceList.Draw([&](const Source& source, const ListCell& row) {
        // A source without a map, at 0 or below, has no stage to unlock and counts as open.
        const bool isOpen = source.map <= 0 || player.GetMapScrore(source.map, source.scene) >= 0;
        DrawIcon(Grow(row.rect, row.isPressed ? 3 : 0), 15, source.icon, kWhite, !isOpen);
        DrawText(source.name, row.rect, {.scale = 0.8f});
        m_goMark.Draw(row.rect.right - 50, Centre(row.rect).y - 18, 0.5f);
    });
}
