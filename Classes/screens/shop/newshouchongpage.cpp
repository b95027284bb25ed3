/*
 * Presents one recharge gift per tab, with a preview, the attributes it adds and its goods.
 * InitData loads a tier from the reward table and must succeed before Open; turnTo repeats it when
 * the player changes tabs. The drawing methods work from what InitData left behind, and the
 * preview's worn state picks between two sprites, two sets of gains and two captions. Close
 * releases the sprites and their stage, which the next InitData and Open build again.
 */
#include "Classes/screens/shop/newshouchongpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::GetStringByID;

namespace {

// FIRST_TAB begins a run of one id per tier, so tier 3 has 7002 and the ids up to there must stay
// free.
enum Id {
    PREVIEW = 1002,
    SPARKS = 1005,
    GROUND = 1006,
    CLOSE = 1010,
    CAPTION = 2000,
    TITLE = 3003,
    EMBLEM = 3006,
    TITLE_LABEL = 3007,
    TITLE_VALUE = 3008,
    POWER = 4000,
    GAIN_LABEL = 4001,
    GAIN_VALUE = 4002,
    ROW_GROUND = 4100,
    LABEL_MARK = 4101,
    VALUE_MARK = 4102,
    FIRST_GOODS = 5002,
    LEVEL_HINT = 5004,
    DESCRIPTION = 5007,
    TOGGLE = 6000,
    RECHARGE = 6001,
    VIEW = 6002,
    FIRST_TAB = 7000,
};

constexpr int kIsReached = 180882;  // text

// What differs from tier to tier. The first has no captions, since drawCaption writes the weapon's
// name there.
struct TierStyle {
    int threshold;  // a text that holds it
    const char* guide;
    int caption;
    int captionWhenWorn;
    unsigned emblem;
    int levelHint;
    int hintUpTo;  // this level
    int description;
    unsigned chosenTab;  // icons
    unsigned otherTab;
};
// Found with tier - 1, so the rows follow the order of Tier and there must be kTiers of them.
constexpr TierStyle kTierStyles[] = {
    {185032, "shouchonglibao_tuijian_guide", 0, 0, 31, 180879, 19, 160094, 2, 4},
    {185033, "zunxianglibao_tuijian_guide", 180681, 32057, 11, 180880, 11, 160095, 7, 8},
    {185034, "yuylibao_tuijian_guide", 32046, 32064, 30, 180881, 24, 160096, 11, 12},
};
enum Tier { kWeaponTier = 1, kSpriteTier, kWingTier };

constexpr float kGap = 40;  // between the goods
constexpr unsigned kGlowModel = 7002;
constexpr float kGlowSize = 0.4f;
constexpr unsigned kStageModel = 2696;
constexpr int kSpriteType = 2;
constexpr const char* kSparkFile = "particles_effect/hunqi_huanhua.plist";

constexpr TextStyle kCaptionText = {.colour = 0xFFFFEB7C, .scale = 1.2f, .foot = 0xFFBB742F};
constexpr TextStyle kHintText = {.colour = 0xFFFFE7CA, .scale = 0.9f, .foot = 0xFFF6A35D};

// The parts that are the same for each tier. What depends on the tier is drawn in DrawUnder and
// DrawOver.
constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Picture(GROUND, "interfacetexture/scbj.jpg"),
    dress::Icon(5000, 27, 9),
    dress::Icon(CAPTION, 14, 3).Over(),
    dress::Text(3005, 180456, {.colour = 0xFFFFF5DA, .scale = 0.9f, .foot = 0xFFFFA052}).Over(),
    dress::Icon(4003, 6, 0).Over(),
    dress::Icon(5003, 27, 12).Over(),
    dress::Icon(5006, 27, 13).Over(),
};

// Goods that drawGoods puts a glow behind.
bool isHighlighted(const Goods& goods)
{
    return IsEquipment(goods.type) || std::string_view(goods.key) == "zunxiangjinling";
}

}  // namespace

void OpenNewShouChongPage(int tier)
{
    CNewShouChongPage* page = GetPage<CNewShouChongPage>();
    if (page && page->InitData(tier))
        page->Open();
}

// Defined here because the header only declares CSpirit and CEffect, and a unique_ptr needs the
// whole type to delete its object.
CNewShouChongPage::CNewShouChongPage() = default;
CNewShouChongPage::~CNewShouChongPage() = default;

void CNewShouChongPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    // The tier is captured by value, as the loop's variable is gone by the time of a click.
    for (int tier = kWeaponTier; tier <= kTiers; ++tier)
        OnClick(FIRST_TAB + tier - 1, kNoSound, [this, tier] { turnTo(tier); });
    OnClick(TOGGLE, kNoSound, [this] {
        // This tier has no second view to choose, and DrawOver leaves out the button's icons as
        // well.
        if (m_tier == kSpriteTier)
            return;
        PlayUiSoundEffect(kCloseSound);
        m_preview.Toggle();
    });
    OnClick(RECHARGE, kNoSound, [this] { recharge(); });
    m_sparks.Load(kSparkFile);
    m_groundSparks.Load(kSparkFile);
}

void CNewShouChongPage::turnTo(int tier)
{
    // Loading the same tier again would throw away the view that the player has chosen.
    if (tier == m_tier)
        return;
    // Goes before SetWorn, because InitData resets the preview.
    InitData(tier);
    // The sprites' second view, though not from the side.
    if (tier == kSpriteTier)
        m_preview.SetWorn(true, 0);
}

void CNewShouChongPage::recharge()
{
    // A reached tier has nothing to recharge for. The range check protects the index into
    // kTierStyles below.
    if (m_isReached || m_tier < 1 || m_tier > kTiers)
        return;
    PlayUiSoundEffect(kCloseSound);
    OpenCShoppingMallPage(0);
    Close();
    CGamePromptPage::DoGamePromptGuide(kTierStyles[m_tier - 1].guide, "");
}

// The gift

bool CNewShouChongPage::InitData(int tier)
{
    // Checked before any member changes, so after a false the page still holds its earlier gift.
    const zConfigTable* table = GetShouChongRewardTable();
    if (!GetMainPlayer() || !table || !GetGoodsTable())
        return false;
    m_tier = tier;
    m_preview.Reset();
    // The range is tested first because the threshold lies in kTierStyles. A tier outside it is
    // simply not reached.
    m_isReached =
        tier >= 1 && tier <= kTiers && GetTotalRecharge() >= NumberInText(kTierStyles[tier - 1].threshold);
    Show(TOGGLE, true);
    if (tier == kSpriteTier)
        makeSprites();
    if (tier == kWingTier) {
        m_sparks.Restart();
        m_groundSparks.Restart();
    }

    // Splits a cell into lines: "180100:250@180101:30" gives the text 180100 with 250 and the text
    // 180101 with 30. A piece without exactly two parts is left out, so an empty cell gives no
    // lines.
    const auto linesOf = [&](const char* column) {
        std::vector<AddInfo> lines;
        for (const std::string& item : ga::resource::split(table->cell(tier, column), "@")) {
            const auto texts = ga::resource::split(item, ":");
            if (texts.size() == 2)
                lines.push_back(
                    {ga::math::str2int32(texts[0].c_str()), ga::math::str2int32(texts[1].c_str())});
        }
        return lines;
    };
    // The order matters: DrawOver uses IsWorn() as the index, 0 for the gift alone and 1 for it on
    // the player.
    m_gains = {{{table->cellToInt32(tier, "addpower"), linesOf("addinfo")},
                {table->cellToInt32(tier, "look_addpower"), linesOf("look_addinfo")}}};
    m_titleLines = linesOf("titleaddinfo");
    readGoods(table->cell(tier, "reward"));
    return true;
}

// "1:sword_%s:1@0:gold:500": whether the occupation completes the name, the name, and how many.
void CNewShouChongPage::readGoods(std::string_view list)
{
    // Goods and glows are cleared and filled together, since drawGoods uses one index for both.
    m_goods.clear();
    m_glows.clear();
    m_weaponName.clear();
    for (const std::string& item : ga::resource::split(std::string(list), "@")) {
        const auto parts = ga::resource::split(item, ":");
        if (parts.size() != 3)
            continue;
        const bool isForOccupation = ga::math::str2int32(parts[0].c_str()) > 0;
        m_goods.emplace_back(isForOccupation ? GiftOfOccupation(parts[1]) : parts[1],
                             ga::math::str2int32(parts[2].c_str()));
        // Even goods that are not highlighted get one, which keeps the indices equal.
        m_glows.emplace_back().SetModelInfo(kGlowModel, kGlowSize, kGlowSize);
        // If several goods depend on the occupation, the last one names the caption.
        if (isForOccupation)
            m_weaponName = m_goods.back().GetName();
    }
}

void CNewShouChongPage::makeSprites()
{
    for (auto& sprite : m_sprites)
        sprite = std::make_unique<CSpirit>();
    // One as it comes, and one fully grown.
    m_sprites[0]->Create(kSpriteType);
    m_sprites[0]->m_colour = 3;
    m_sprites[0]->m_character = 4;
    // Here the fields are set before Create, for the first sprite after it. A common loop for both
    // would change what Create finds.
    m_sprites[1]->m_colour = 4;
    m_sprites[1]->m_character = 4;
    m_sprites[1]->m_star = 5;
    m_sprites[1]->Create(kSpriteType);
}

void CNewShouChongPage::makeStage()
{
    m_stage = std::make_unique<CEffect>();
    m_stage->Reset();
    m_stage->SetEffectType(kEffectStands);
    m_stage->SetEffectLife(-1);
    m_stage->SetModelID(kStageModel);
    m_stage->SetScale(1);
    m_stage->SetDir(0);
    m_stage->SetPosXYZ(0.5f, -2.5f, 0);
    m_stage->ShowGroup(0, 2);
}

// Expects a successful InitData. The stage is made here and not there, so changing tabs keeps it.
void CNewShouChongPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    makeStage();
    m_preview.Reset();
    BeginPopup();
}

void CNewShouChongPage::Close()
{
    Page::Close();
    // Only InitData for the sprite tier makes them again; until then drawSprites skips the empty
    // pointers.
    m_sprites = {};
    m_stage.reset();
}

// Two columns, filled row by row and downwards. With a first cell 80 wide the pitch is 120, so
// index 3 lies 120 to the right and 120 down. The pitch comes from the width in both directions.
RECTF CNewShouChongPage::cellOf(size_t index)
{
    const RECTF& first = RectOf(FIRST_GOODS);
    const float pitch = first.Width() + kGap;
    return Moved(first, static_cast<float>(index % 2) * pitch, -static_cast<float>(index / 2) * pitch);
}

RECTF CNewShouChongPage::GetRectfByOriname(const char* key)
{
    // A null key is replaced first, because a string_view can't be made from null.
    const auto goods = std::ranges::find(m_goods, std::string_view(key ? key : ""), &Goods::key);
    return !key || !*key || goods == m_goods.end() ? RECTF{} : cellOf(goods - m_goods.begin());
}

// Drawing

void CNewShouChongPage::DrawUnder()
{
    if (m_tier == kWeaponTier)
        m_preview.DrawWeapon(RectOf(PREVIEW));
    else if (m_tier == kSpriteTier)
        drawSprites();
    else if (m_tier == kWingTier)
        drawWing();
    // A sprite seen alone is left out: drawSprites takes its angle from the sprite and not from
    // the preview.
    if (m_tier == kWeaponTier || m_preview.IsWorn())
        m_preview.Turn();
}

void CNewShouChongPage::drawSprites()
{
    const RECTF& rect = RectOf(PREVIEW);
    if (CSpirit* sprite = m_sprites[m_preview.IsWorn()].get()) {
        // Lives until the end of this block, so the stage below is drawn outside it.
        const Clip clip(rect, {}, 82);
        // The preview's yaw is in degrees and the sprite wants radians: 90 becomes about 1.57.
        const float angle = m_preview.IsWorn() ? m_preview.GetYaw() * 0.017453292f : sprite->m_rotAngle;
        sprite->DisplayForWindows(rect, 0, 1, 0, 0.5f, angle, "s000", false, !m_preview.IsWorn());
    }
    if (m_stage)
        ModelStage(rect,
                   {.zNear = 1, .eye = {-5.78f, -1.5f, 0}, .target = {0, -3.5f, 0}, .world = 123, .fovY = 53})
            .Draw(*m_stage);
}

void CNewShouChongPage::drawWing()
{
    m_preview.DrawWing(RectOf(PREVIEW));
    // These sparks belong to the wing seen alone, those on the ground to both views.
    if (!m_preview.IsWorn())
        m_sparks.DrawAt(Centre(RectOf(SPARKS)));
    m_groundSparks.DrawAt(Centre(RectOf(GROUND)));
}

void CNewShouChongPage::DrawOver()
{
    drawTabs();
    // The tabs above can be drawn without a valid tier; everything from here on needs its style.
    if (m_tier < 1 || m_tier > kTiers)
        return;
    const TierStyle& style = kTierStyles[m_tier - 1];
    // Icons 4, 5 and 6 for the tiers 1 to 3.
    DrawIcon(RectOf(TITLE), 27, static_cast<unsigned>(3 + m_tier));
    drawCaption();
    DrawIcon(RectOf(EMBLEM), 10, style.emblem);
    // The level itself still counts: the first tier's hint shows at 19 and is gone at 20.
    if (Me().GetRoleLevel() <= style.hintUpTo)
        DrawText(style.levelHint, RectOf(LEVEL_HINT), kHintText);
    drawGoods();

    const Gain& gain = m_gains[m_preview.IsWorn()];
    drawPower(gain);
    drawLines(gain.lines, GAIN_LABEL, GAIN_VALUE, {.colour = 0xFFC0EFFF, .align = Align::Left},
              {.colour = 0xFF7DDB4E, .align = Align::Left});
    drawLines(m_titleLines, TITLE_LABEL, TITLE_VALUE,
              {.colour = kHintText.colour, .scale = 0.9f, .align = Align::Left, .foot = kHintText.foot},
              {.colour = 0xFF00F0FF, .scale = 0.9f, .align = Align::Left, .foot = 0xFF0071DA});
    drawRecharge();
    DrawText(style.description, RectOf(DESCRIPTION),
             {.colour = 0xFFFFAA15, .scale = m_tier == kWeaponTier ? 1.1f : 1, .foot = 0xFFFFF1B0});
    if (m_tier != kSpriteTier) {
        DrawIcon(RectOf(TOGGLE), 13, 40);
        DrawIcon(RectOf(VIEW), m_preview.IsWorn() ? 13 : 14, m_preview.IsWorn() ? 1 : 2);
    }
}

void CNewShouChongPage::drawTabs()
{
    for (int tier = 1; tier <= kTiers; ++tier) {
        const TierStyle& style = kTierStyles[tier - 1];
        const RECTF& tab = RectOf(FIRST_TAB + tier - 1);
        // Without a valid tier no tab is chosen, and all get the same icon.
        if (m_tier < 1 || m_tier > kTiers)
            DrawIcon(tab, 15, 20);
        else
            DrawIcon(tab, 6, tier == m_tier ? style.chosenTab : style.otherTab);
    }
}

void CNewShouChongPage::drawCaption()
{
    // Has no range check of its own and relies on the one in DrawOver.
    const TierStyle& style = kTierStyles[m_tier - 1];
    const RECTF& place = RectOf(CAPTION);
    if (m_tier != kWeaponTier)
        return DrawText(m_preview.IsWorn() ? style.captionWhenWorn : style.caption, place, kCaptionText);
    DrawText(m_weaponName, place, kCaptionText);
    // Set right behind the name, which is taken as centred: in a place 200 wide, a name of 120
    // ends at (200 + 120) / 2 = 160 from the left edge.
    DrawText("+10", Moved(place, (place.Width() + TextWidth(m_weaponName, kCaptionText)) / 2, 0),
             {.colour = 0xFFF332F5, .scale = 1.2f, .align = Align::Left});
}

void CNewShouChongPage::drawGoods()
{
    for (size_t i = 0; i < m_goods.size(); ++i) {
        const RECTF cell = cellOf(i);
        // Once per row, with its left cell, so that the ground lies beneath both goods. It moves
        // down as far as the cell has.
        if (i % 2 == 0)
            DrawIcon(Moved(RectOf(ROW_GROUND), 0, cell.top - RectOf(FIRST_GOODS).top), 14, 16);
        if (isHighlighted(m_goods[i]))
            m_glows[i].Render(&cell);
        DrawGoodsWithTip(*this, m_goods[i], cell,
                         {.count = CountStyle::TenThousands, .countColour = 0xFFCCC3BA, .nameScale = 0.8f},
                         1);
    }
}

// In digits, amid its control.
void CNewShouChongPage::drawPower(const Gain& gain)
{
    // A power without lines is not shown either.
    if (gain.power <= 0 || gain.lines.empty())
        return;
    constexpr float kStep = 0.85f, kLabelGap = 5;
    const RECTF& place = RectOf(POWER);
    // The width of an icon brought to the height of the place: 60 by 30 at a height of 20 gives
    // 40. The lower bound of 1 avoids a division by zero.
    const auto scaled = [&](unsigned imageSet, unsigned icon) {
        const RECTF rect = IconIn(place, imageSet, icon);
        return rect.Width() * place.Height() / std::max(rect.Height(), 1.0f);
    };
    const std::string digits = std::to_string(gain.power);
    const float label = scaled(11, 5), digit = scaled(5, 50);
    // Label and digits are centred as one block, so the width is needed before anything is drawn.
    // With a label of 40, digits of 20 and the power 1234 it is 40 + 5 + 20 * 0.85 * 4 = 113, and
    // the block starts 56.5 left of the centre.
    const float width = label + kLabelGap + digit * kStep * static_cast<float>(digits.size());
    const float x = Centre(place).x - width / 2;
    DrawIcon(RectAt(x, place.top, label, place.Height()), 11, 5);
    DrawDigits(digits, RectAt(x + label + kLabelGap, place.top, digit, place.Height()), {.step = kStep});
}

void CNewShouChongPage::drawLines(const std::vector<AddInfo>& lines, unsigned label, unsigned value,
                                  const TextStyle& style, const TextStyle& valueStyle)
{
    // Negative, as the lines run downwards. Their distance is the height of the label's control.
    const float pitch = -RectOf(label).Height();
    float y = 0;
    for (const AddInfo& line : lines) {
        // The title's lines come through here too, but have no marks beside them.
        if (label == GAIN_LABEL) {
            DrawIcon(Moved(RectOf(LABEL_MARK), 0, y), 6, 17);
            DrawIcon(Moved(RectOf(VALUE_MARK), 0, y), 6, 16);
        }
        DrawText(line.label, Moved(RectOf(label), 0, y), style);
        DrawText(line.value, Moved(RectOf(value), 0, y), valueStyle);
        y += pitch;
    }
}

void CNewShouChongPage::drawRecharge()
{
    const RECTF& button = RectOf(RECHARGE);
    // Only a look: it is recharge() that ignores the click once the tier is reached.
    if (m_isReached)
        return DrawButton(button,
                          {.style = "ButtonNormal", .grow = 0, .text = {.colour = kGoldText, .scale = 1.1f}},
                          ButtonState::Normal, GetStringByID(kIsReached));
    DrawIcon(button, 14, 0);
    m_light.Draw(button);
}
