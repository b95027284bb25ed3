/*
 * Shows the main player's figures and leads from them to the mall, the VIP page, the bag, the
 * lines and the salary. Update copies what is to be shown into m_figures, and the drawing methods
 * read the amounts from there. Draw first lets offerZones register the touch areas and learn which
 * is held, then paints the portrait and buttons, the page's controls, and the figures and effects
 * on top. Most actions hang on the click handlers set in Build, while the zones mainly supply the
 * pressed look. ForgetRole clears the figures and running effects that belong to one role.
 */
#include "Classes/screens/hud/simpleinfopage.h"

#include <utility>

#include "Classes/data/client_defaults.h"
#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/purse_bar.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/salary/salaryhome.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/tasks/activitiesopentippage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::ui::Control;

// Serves only as a template argument in askForLines, so its definition isn't needed here.
class CGamePointLinePage;

namespace {

enum Id {
    FRAME = 1000,
    FRAME_TRIM = 1001,
    POWER = 1002,
    ROLE = 1003,
    HEAD = 1004,
    LINE = 1005,
    AUTO_PATH = 1006,
    CHOOSE_LINE = 1007,
    STAMINA_ICON = 2000,
    VIP_BADGE = 2001,
    EXPERIENCE = 2002,
    STAMINA = 2003,
    BUY_STAMINA = 2004,
    BAR_TRIM = 2005,
    MALL_A = 2006,
    BUY_GOLD = 2007,
    GET_MONEY = 2008,
    VIP_LEVEL = 2009,
    MALL_B = 2010,
    GOLD_ICON = 3000,
    GOLD = 3001,
    MONEY_ICON = 3002,
    MONEY = 3003,
    FIRST_SPARE = 4000,
    LAST_SPARE = 4004,
    LEVEL = 5000,
    VIP_ZONE = 6000,
    MALL_A_ZONE = 6001,
    STAMINA_ZONE = 6002,
    MALL_B_ZONE = 6003,
    PORTRAIT_ZONE = 7000,
    POWER_BOX = 7001,
    POWER_BOX_LABEL = 7002,
    POWER_BOX_DIGITS = 7003,
    TIP = 7005,
    GLINT = 7006,
    SALARY = 9000,
};

enum Text { kLine = 11428, kFightPower = 20400 };

// A model rendered within the rectangle of a control, with the size it is given there.
struct Glint {
    unsigned control;
    unsigned model;
    float width, height;
};
// Build and Draw index this by the size of m_glints, so it needs at least as many rows as that
// array has elements. The first two rows are equal: two models play on the same control.
constexpr Glint kGlints[] = {
    {GLINT, 7004, 4, 0.6f},
    {GLINT, 7004, 4, 0.6f},
    {MALL_A_ZONE, 7000, 2.8f, 1.1f},
    {MALL_B_ZONE, 7000, 2.8f, 1.1f},
};

constexpr int kPowerChangeSound = 26;
constexpr int kSalaryActivity = 200010;
constexpr const char* kDiscountNotices = "daily_notice_zhekou";  // how often he has followed one today
constexpr int kMostDiscountNotices = 2;
constexpr Pulse kExperienceBlink = {.low = 0, .high = 255, .length = 500};

// Both the button's visibility and its click handler ask this, so a click that comes after the
// activity has ended opens nothing.
bool paysSalary()
{
    return IsActivityEnabled(kSalaryActivity) && !IsSubmitVersion();
}

void askForLines()
{
    Cmd::tagLineList request{};
    request.result = 0xFFFFFFFF;
    Want<CGamePointLinePage>();
    SendRequest(Repeatable(request), " ,num:%d", request.count);
}

}  // namespace

void CSimpleInfoPage::Build()
{
    for (unsigned id = FIRST_SPARE; id <= LAST_SPARE; ++id)
        Show(id, false);
    SetActivitiesOpenIconEnable(false);
    MakeInert({FRAME, FRAME_TRIM, POWER, VIP_BADGE, EXPERIENCE, BAR_TRIM, POWER_BOX_DIGITS});
    // These numbers are painted from m_figures into the controls' rectangles, so the controls
    // carry no text of their own.
    for (const unsigned id : {POWER, GOLD, MONEY, LEVEL, POWER_BOX_DIGITS})
        SetText(id, "");
    SetShowFightPower(false);
    for (size_t i = 0; i < m_glints.size(); ++i)
        m_glints[i].SetModelInfo(kGlints[i].model, kGlints[i].width, kGlints[i].height);

    // Of two that are clicked at once, the later one wins.
    OnClick(SALARY, [] {
        if (paysSalary())
            OpenPage<CSalaryHome>();
    });
    for (const unsigned id : {STAMINA_ZONE, BUY_STAMINA})
        OnClick(id, TouchGouMaiTiLi);
    // Registered without a sound because the handler may refuse; the usual one is played only
    // after the check has passed.
    OnClick(GET_MONEY, kNoSound, [this] {
        if (!m_moneySourceOpen)
            return;
        PlayUiSoundEffect(kButtonSound);
        ShowSource("money");
    });
    OnClick(VIP_ZONE, [] { OpenVipPage(); });
    for (const unsigned id : {MALL_A, MALL_A_ZONE})
        OnClick(id, [this] { openMall(1); });
    for (const unsigned id : {BUY_GOLD, MALL_B, MALL_B_ZONE})
        OnClick(id, [this] { openMall(0); });
    OnClick(ROLE, [] { OpenPackagePage(1, 0); });
    OnClick(CHOOSE_LINE, askForLines);
}

void CSimpleInfoPage::Open()
{
    m_tipGlow.Restart();
    ShowWindow(true);
}

void CSimpleInfoPage::ForgetRole()
{
    // Goes through the setter so that the box's controls are hidden along with the flag.
    SetShowFightPower(false);
    m_figures = {};
    m_highlightAt.reset();
    m_isPowerChanging = false;
}

void CSimpleInfoPage::SetShowFightPower(bool show)
{
    m_showFightPower = show;
    SetText(POWER_BOX_LABEL, show ? ga::language::GetStringByID(kFightPower) : "");
    Show(POWER_BOX, show);
    Show(POWER_BOX_LABEL, show);
    // The digits' control is hidden but not shown again, because drawPortrait paints the number
    // into its rectangle itself.
    if (!show)
        Show(POWER_BOX_DIGITS, false);
}

void CSimpleInfoPage::PlayFightPowerChangeEffect(bool play)
{
    // Draw paints the sequence only while this is set; Update clears it after one run.
    m_isPowerChanging = play;
    m_powerChange.Restart();
    PlayUiSoundEffect(kPowerChangeSound);
}

void CSimpleInfoPage::PlayEffectOnControl(int id)
{
    // An unknown id changes nothing. The place is taken once, so the effect doesn't follow a
    // control that moves, and a second call replaces a highlight still playing.
    if (const Control* control = GetControl(static_cast<unsigned>(id))) {
        const RECTF place = IconIn(control->GetRect(), 110, 1);
        m_highlightAt = POINTF{place.left, place.top};
        m_highlight.Restart();
    }
}

void CSimpleInfoPage::SetActivitiesOpenIconEnable(bool enable)
{
    // This concerns the control alone; whether the icon is painted and opens its page is up to
    // showsTip.
    Show(TIP, enable);
    Get<Control>(TIP).Enable(enable);
}

void CSimpleInfoPage::openMall(int shop)
{
    const int notices = Me().GetVarInt(kDiscountNotices);
    // The exchange comes first in the condition, so the flag is cleared even when the day's limit
    // is reached. The mall is told of the guide before it opens.
    if (std::exchange(m_discountNotice, false) && notices < kMostDiscountNotices)
        CallPage(&CShoppingMallPage::SetGuidePending);
    OpenCShoppingMallPage(shop);
    // Counts openings from here, with or without the guide. Starting at 0, the first one sets the
    // guide and stores 1, the second only stores 2, and later ones leave it at 2.
    if (notices < kMostDiscountNotices)
        Me().StorageVariable(kDiscountNotices, notices + 1, 1);
}

// Its controls reach beyond its own rectangle.
ga::ui::PointHit CSimpleInfoPage::PtInWindowRect(POINTF point) const
{
    // Hidden controls don't widen the page, and when the page itself is hidden the base class
    // alone decides.
    for (const auto& control : GetControls()) {
        if (IsVisible() && control->IsVisible() && PtInRectF(&control->GetRect(), point))
            return ga::ui::POINT_INSIDE;
    }
    return Page::PtInWindowRect(point);
}

bool CSimpleInfoPage::TouchEnded(const platform::Touch& touch)
{
    // Holds for a touch that ends anywhere on the panel, not just on the portrait.
    SetShowFightPower(false);
    return Page::TouchEnded(touch);
}

// The frame

void CSimpleInfoPage::Update()
{
    // The handler of GET_MONEY reads this; until the first update it refuses.
    m_moneySourceOpen = IsOldEnoughForMoney();
    m_showsDiscount = m_discountNotice && Me().GetVarInt(kDiscountNotices) < kMostDiscountNotices;
    Show(SALARY, paysSalary());
    if (m_isPowerChanging && m_powerChange.HasPlayed())
        PlayFightPowerChangeEffect(false);
    FreshPlayerDate();
}

void CSimpleInfoPage::FreshPlayerDate()
{
    const CPlayer& player = Me();
    m_figures.level = std::to_string(player.GetLevel());
    m_figures.vip = std::to_string(player.GetVipLevel());
    ChangeNum2Simple(player.GetGold(), m_figures.gold);
    ChangeNum2Simple(player.GetMoney(), m_figures.money);
    // A cap of 0 leaves the text empty instead of showing a fraction of nothing.
    m_figures.stamina = GetStaminaCap() ? formatText("%d/%d", GetStamina(), GetStaminaCap()) : "";
    m_figures.line = formatText(kLine, player.GetLineId());
    m_figures.power = player.GetFightPowerValue();
    // Experience is a running total, so the level's start is taken off both sides. With a start of
    // 1000, the next level at 1500 and 1200 gained, the bar gets 200 of 500. The signed type
    // allows a negative difference.
    const int64_t start = player.GetCurEXP();
    m_figures.experience = Ratio(player.GetExp() - start, player.GetNextEXP() - start);
}

bool CSimpleInfoPage::showsTip() const
{
    return m_tipEnabled && CallPage(&CActivitiesOpenTipPage::HasTip);
}

// Where they overlap, the later one lies on top. Most only look pressed: their controls act.
CSimpleInfoPage::Zone CSimpleInfoPage::offerZones()
{
    Zone held = Zone::None;
    // Each held zone overwrites the one before, so the last one offered is the one drawn as
    // pressed.
    const auto offer = [&](Zone zone, unsigned id, Action action = {}, int sound = kNoSound) {
        if (Touchable(RectOf(id), std::move(action), Fires::OnTap, sound))
            held = zone;
    };
    offer(Zone::Vip, VIP_ZONE);

    const auto showPower = [this] {
        LetNextTapCount();
        m_isPortraitHeld = true;
        SetShowFightPower(true);
    };
    // The exchange makes the box close once, on release. Without the flag, every frame in which
    // the portrait isn't held would close a box opened through SetShowFightPower.
    if (!Touchable(RectOf(PORTRAIT_ZONE), showPower, Fires::OnPress, kButtonSound) &&
        std::exchange(m_isPortraitHeld, false))
        SetShowFightPower(false);
    // The unary plus turns the enumerator into an integer, so that both elements of the list have
    // one type. The first spare comes last and so lies on top.
    for (const unsigned id : {FIRST_SPARE + 1, +FIRST_SPARE})
        Touchable(
            RectOf(id), [] { PlayUiSoundEffect(kButtonSound); }, Fires::OnPress);

    offer(Zone::MallB, MALL_B_ZONE);
    // The order matters: these two lie above the zone of MALL_B but below that of MALL_A. Their
    // own clicks are handled by the controls set up in Build.
    Cover(RectOf(GET_MONEY));
    Cover(RectOf(STAMINA_ZONE));
    offer(Zone::MallA, MALL_A_ZONE);
    if (showsTip())
        offer(Zone::Tip, TIP, OpenPage<CActivitiesOpenTipPage>, kButtonSound);
    else
        Cover(RectOf(TIP));
    return held;
}

void CSimpleInfoPage::Draw()
{
    // Must precede the drawing, so that a button looks pressed in the same frame in which it is
    // touched.
    const Zone held = offerZones();
    drawPortrait(Me().GetOcupation());
    drawButtons(held);
    Page::Draw();
    // The sequence that marks the discount also marks a salary task waiting to be claimed; both
    // places show the same animation object.
    if (const RECTF& salary = RectOf(SALARY);
        Get<Control>(SALARY).IsVisible() && GetSalary().HasTaskToClaim())
        m_discount.Draw(salary.right - 83, salary.bottom - 90);
    drawFigures();
    for (size_t i = 0; i < m_glints.size(); ++i)
        m_glints[i].Render(&RectOf(kGlints[i].control));

    if (m_isPowerChanging)
        m_powerChange.Draw(RectOf(FRAME).left + 15, RectOf(FRAME).top + 15);
    // The place stays set after the run; HasPlayed is what ends the drawing.
    if (m_highlightAt && !m_highlight.HasPlayed())
        m_highlight.Draw(m_highlightAt->x, m_highlightAt->y);
    if (const POINTF centre = Centre(RectOf(AUTO_PATH)); !Me().IsArrive() && !Me().InAAI())
        m_autoPath.Draw(centre.x - 128, centre.y - 19.5f);
}

void CSimpleInfoPage::drawPortrait(int occupation)
{
    DrawIcon(POINTF{RectOf(FRAME).left, RectOf(FRAME).top}, 36, 4, {});
    if (m_showFightPower) {
        DrawPanel(RectOf(POWER_BOX), "StaticNormal3");
        DrawDigits(m_figures.power, RectOf(POWER_BOX_DIGITS));
    }
    const auto head = GetModelInfo(occupation).circleHead;
    // Drawn after the power box, so the head lies over it where they meet.
    DrawMirroredIcon(RectOf(HEAD), head.imageSet, head.icon);
}

void CSimpleInfoPage::drawButtons(Zone held)
{
    DrawButton(RectOf(MALL_A), 0, 152, held == Zone::MallA);
    DrawButton(RectOf(MALL_B), 0, 151, held == Zone::MallB);
    if (m_showsDiscount)
        m_discount.Draw(RectOf(MALL_A).right - 71, RectOf(MALL_A).bottom - 90, 0.9f);

    DrawBar(RectOf(EXPERIENCE), m_figures.experience, 3, 18, Align::Left, kExperienceBlink.Tint());
    // Painted after the bar and into the same rectangle, so it lies over the filling.
    DrawIcon(RectOf(EXPERIENCE), 36, 8);
    DrawIcon(RectOf(STAMINA_ICON), 0, 31);
    DrawIcon(RectOf(GOLD_ICON), 0, 29);
    DrawIcon(RectOf(MONEY_ICON), 0, 30);
    DrawButton(RectOf(VIP_BADGE), 4, 3, held == Zone::Vip);

    if (showsTip()) {
        // The glow goes beneath the button and is left out while it is held.
        if (held != Zone::Tip)
            m_tipGlow.Draw(Grow(RectOf(TIP), 10));
        DrawButton(RectOf(TIP), 109, 30, held == Zone::Tip);
    }
    DrawText(m_figures.vip, RectOf(VIP_LEVEL), {.colour = 0xFFFFF5C1, .scale = 1.2f, .foot = 0xFFFE7F08});
    // Without the plate's picture the line's text is left out too.
    if (m_linePlate.Get()) {
        DrawPicture(RectOf(LINE), m_linePlate.Get());
        DrawText(m_figures.line, RectOf(LINE), {.colour = 0xFFD47C25, .outline = kBlack});
    }
    // The factor is relative to a control 90 wide: a width of 135 gives 1.5.
    if (Get<Control>(SALARY).IsVisible() && CallPage(&CSalaryHome::IsNew))
        m_salary.DrawAround(RectOf(SALARY), RectOf(SALARY).Width() / 90);
}

void CSimpleInfoPage::drawFigures()
{
    constexpr TextStyle kAmount = {.scale = 0.7f, .align = Align::Left, .outline = kBlack};
    TextStyle stamina = kAmount.Coloured(0xFFD4F97C);
    stamina.foot = 0xFF3AE206;

    DrawDigits(m_figures.power, RectOf(POWER));
    DrawText(m_figures.gold, RectOf(GOLD), kAmount.Coloured(0xFF46C4FF));
    DrawText(m_figures.money, RectOf(MONEY), kAmount.Coloured(0xFFEFAE31));
    DrawText(m_figures.level, RectOf(LEVEL), {.scale = 0.9f, .outline = kBlack});
    DrawText(m_figures.stamina, RectOf(STAMINA), stamina);
}
