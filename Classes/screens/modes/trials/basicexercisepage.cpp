#include "Classes/screens/modes/trials/basicexercisepage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/trials/spidercavespage.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "ga/language/format_text.h"
#include "ga/ui/text_ex.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    PANEL = 1000,
    TITLE = 1001,
    CLOSE = 1002,
    PURSE = 1007,
    SCROLLBAR = 1009,
    EXPLANATION = 2001,
    PLAYS = 2003,
    COST = 2005,
    POWER = 2007,
    DROPS = 3000,
    CHALLENGE = 3014,
    SCORE_SHOP = 3015,
    HARD = 3016,
    ENTER_NOW = 3019,
    WINDOW = 3020,
};

enum Text {
    kExpOfDaily = 10344,
    kExpOfCaves = 10345,
    kMoneyOfGround = 10346,
    kExpOfGround = 10347,
    kMoneyOfGuard = 10363,
    kChallenge = 10324,
    kPlays = 10635,
    kNoPlays = 10643,
    kCost = 10796,
    kIsFree = 10797,
    kYourMoney = 10798,
    kYourStamina = 10799,
    kLacksStamina = 10864,
    kHunt = 27001,
    kLacksMoney = 30142,
    kHuntPlays = 130092,
    kHardIsLocked = 130120,
    kTotalScore = 180129,
    kFight = 180131,
    kTodayScore = 180582,
};

// Activities
constexpr int kHuntScene = 960, kDaily = 973, kGround = 978, kHardGround = 972, kGuard = 979, kCaves = 997,
              kSecondOfBrowser = 1116;
constexpr int kEventToClose = 1;  // of the hunt's dialog
constexpr int kDailyPlays = 3, kHardGroundLevel = 40;
constexpr int kGroundRow = 2;  // of the fight stages

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(1003, "StaticNormal3"),
    dress::Frame(1006, "StaticNormal3"),
    dress::Frame(1004, "StaticNormal3"),
    dress::TitleBand(TITLE),
};

int groundPlays()
{
    return cellNumber(GetFightStageInfoTable(), kGroundRow, "playnum");
}

}  // namespace

void SetBasicExerciseScene(int sceneId)
{
    CallPage(&CBasicExercisePage::SetExercise, sceneId);
}

int GetSettleAccountsType()
{
    return CallPage(&CBasicExercisePage::GetExercise);
}

void ResetSettleAccountsType()
{
    CallPage(&CBasicExercisePage::ResetExercise);
}

void CBasicExercisePage::Build()
{
    Center();
    Wear(kDress);
    Show({EXPLANATION, 2004, 2006, 3015, 3016, 3017, 3018, 3019}, false);
    auto& explanation = Get<ga::ui::TextEx>(EXPLANATION);
    explanation.SetRect(&RectOf(WINDOW));
    explanation.SetTextScale(0.9f);
    m_explanation.Place(WINDOW);
    m_explanation.Drive(SCROLLBAR);
    Enable(SCROLLBAR, false);
    OnClose(CLOSE, kCloseSound, [this] {
        ResetExercise();
        Close();
    });
    OnClick(CHALLENGE, [this] { challenge(); });
    OnClick(SCORE_SHOP, [] { OpenScoresShoppingPage(0); });
    OnTap(HARD, [this] { chooseHard(); });
    OnClick(ENTER_NOW, [this] { enterNow(); });
}

// Opening

void CBasicExercisePage::Open(int activity, bool backToBrowser)
{
    if (activity == kSecondOfBrowser)
        return CallPage(&CExerciseBrowsePage::TouchVsByIndex, 1, true);
    if (activity == kCaves)
        OpenPage<CSpiderCavesPage>();
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer() || !GetBasicExerciseTable())
        return;
    m_activity = activity;
    m_backToBrowser = backToBrowser;
    m_isHard = false;
    if (activity == kGuard)
        return enterNow();
    show();
    readRow();
    BeginPopup();
}

bool CBasicExercisePage::isOverlord() const
{
    return IsMeInActivityScene(kOverlordActivity, m_activity);
}

void CBasicExercisePage::show()
{
    Show(SCORE_SHOP, isOverlord());
    SetText(CHALLENGE, GetStringByID(isOverlord() ? kFight : m_activity == kHuntScene ? kHunt : kChallenge));
    SetText(COST, isOverlord() ? formatText(kTotalScore, GetMyVarInt("TOTALSCORES")) : "");
    const bool isKnown = m_activity == kGround || m_activity == kDaily || m_activity == kHuntScene;
    if (!isKnown && !isOverlord())
        return Close();
    Show({CHALLENGE, 1005}, true);
    Show(HARD, m_activity == kGround && Me().GetRoleLevel() >= kHardGroundLevel);
    Show(PLAYS, !isOverlord());
}

void CBasicExercisePage::readRow()
{
    const zConfigTable& table = *GetBasicExerciseTable();
    const auto number = [&](const char* column) { return table.cellToInt32(m_activity, column); };
    m_drops = ParseGoods(table.cell(m_activity, "DROPGOODS"), kKeys);
    Show(ENTER_NOW, number("SHOWBUTTON") != 0);
    m_name = number("NAMEID");
    m_hardLevel = number("STAGELEVEL");
    const bool isPaid = m_activity == kGround;
    m_costs = {number(isPaid ? "MONEYCONSUMPTION_1" : "PHYSICALCONSUMPTION"),
               number(isPaid ? "MONEYCONSUMPTION_2" : "PHYSICALCONSUMPTION")};
    m_powers = {number("RECOMMENDEDFORCE_1"), number("RECOMMENDEDFORCE_2")};
    m_isHard =
        m_hardLevel != -1 && Me().GetRoleLevel() >= m_hardLevel && Get<ga::ui::Control>(HARD).IsVisible();
    auto& explanation = Get<ga::ui::TextEx>(EXPLANATION);
    explanation.SetWindowText(GetStringByID(number("EXPLAINID")));
    m_explanation.SetLength(static_cast<float>(explanation.GetHeight()));
    m_explanation.Reset();
}

void CBasicExercisePage::Close()
{
    ShowWindow(false);
    if (GetMainPlayer() && std::exchange(m_backToBrowser, false))
        OpenPage<CExerciseBrowsePage>(false);
}

// Entering

int CBasicExercisePage::playsLeft() const
{
    switch (m_activity) {
        case kGround:
            return std::max(groundPlays() - GetMyVarInt("ProvingGround_num"), 0);
        case kDaily:
            return std::max(kDailyPlays - GetMyVarInt("DW_MUTONG_TODAY_NUM"), 0);
        case kCaves:
            return std::max(groundPlays() - GetMyVarInt("ENTER_ZZD"), 0);
        case kHuntScene:
            return std::max(GetMyVarInt("scenehunttimes"), 0);
        default:
            return isOverlord() ? 1 : 0;
    }
}

void CBasicExercisePage::chooseHard()
{
    if (m_hardLevel == -1 || Me().GetRoleLevel() < m_hardLevel)
        return OpenPage<CXunbaoDialogPage>(kEventToClose, GetStringByID(kHardIsLocked));
    m_isHard = true;
}

void CBasicExercisePage::challenge()
{
    if (playsLeft() == 0 && m_activity != kHuntScene)
        return TNoastL(kNoPlays);
    if (m_activity == kGround) {
        if (!MayPayMoney(cost(), kLacksMoney))
            return;
        EnterScene(m_isHard ? kHardGround : kGround);
        return Close();
    }
    if (isOverlord()) {
        Enter5V1PVPScene();
        return Close();
    }
    if (m_activity != kDaily && m_activity != kHuntScene)
        return;
    if (GetStamina() < cost())
        return TNoastL(kLacksStamina);
    if (m_activity == kDaily)
        EnterScene(kDaily, 0);
    else
        RequestEnterHuntScene();
}

void CBasicExercisePage::enterNow()
{
    if (ShowOwnTeam())
        return;
    RequestSceneEntry(m_activity, m_isHard);
    Close();
}

void CBasicExercisePage::showTip(const Goods& drop)
{
    static constexpr struct {
        int activity;
        std::string_view key;
        int text;
    } kCaptions[] = {{kDaily, "exp", kExpOfDaily},
                     {kCaves, "exp", kExpOfCaves},
                     {kGround, "money", kMoneyOfGround},
                     {kGround, "exp", kExpOfGround},
                     {kGuard, "money", kMoneyOfGuard}};
    const auto* caption = std::ranges::find_if(
        kCaptions, [&](const auto& known) { return known.activity == m_activity && known.key == drop.key; });
    ShowGoodsTip(drop.key, -1, caption == std::end(kCaptions) ? 0 : caption->text);
}

// Drawing

void CBasicExercisePage::Update()
{
    SetText(PLAYS, formatText(m_activity == kHuntScene ? kHuntPlays : kPlays, playsLeft()));
}

void CBasicExercisePage::DrawUnder()
{
    if (Get<ga::ui::Control>(HARD).IsVisible())
        DrawButton(RectOf(HARD), {.style = "ButtonNormal2"}, ButtonState::Off);
}

void CBasicExercisePage::DrawOver()
{
    if (m_isHard && Get<ga::ui::Control>(HARD).IsVisible())
        m_flash.Draw(Grow(RectOf(HARD), 8));
    if (m_activity == kGround)
        DrawPower(static_cast<unsigned>(m_powers[m_isHard]), RectOf(POWER));
    if (isOverlord())
        DrawText(formatText(kTodayScore, GetMyVarInt("TODAYSCORES")), RectOf(PURSE),
                 {.colour = 0xFFD47C25, .align = Align::Left});
    else
        drawCost();
    drawDrops();
    if (m_name >= 1)
        DrawText(m_name, RectOf(TITLE),
                 {.colour = 0xFFF1CB9D, .scale = 1.5f, .outline = kBlack, .foot = 0xFFA02318});
    const Clip clip = m_explanation.Show();
    const RECTF text = m_explanation.Scrolled(m_explanation.GetArea());
    Get<ga::ui::TextEx>(EXPLANATION).Render(text.left, text.bottom);
}

void CBasicExercisePage::drawCost()
{
    constexpr TextStyle kStyle = {.colour = 0xFFD47C25, .align = Align::Left};
    const int price = cost();
    if (price == 0)
        return DrawText(kIsFree, RectOf(COST),
                        {.colour = 0xFFD47C25, .align = Align::Left, .outline = kBlack});
    const bool isMoney = m_activity == kGround;
    const int icon = isMoney ? 30 : 31;
    const int64_t owned = isMoney ? int64_t{Me().GetMoney()} : GetStamina();
    DrawRun({{.text = GetStringByID(kCost)},
             {.icon = icon},
             {.text = std::to_string(price), .colour = owned < price ? 0xFFFF0000 : 0}},
            RectOf(COST), kStyle);
    TextStyle toTheRight = kStyle;
    toTheRight.align = Align::Right;
    std::string amount;
    ChangeNum2Simple(owned, amount);
    DrawRun({{.text = GetStringByID(isMoney ? kYourMoney : kYourStamina)}, {.icon = icon}, {.text = amount}},
            RectOf(PURSE), toTheRight);
}

void CBasicExercisePage::drawDrops()
{
    constexpr unsigned kPlaces = 9;
    for (unsigned i = 0; i < kPlaces; ++i) {
        const RECTF& place = RectOf(DROPS + i);
        DrawIcon(place, 0, 83);
        if (i >= m_drops.size())
            continue;
        DrawGoods(m_drops[i], place, {.frame = Framed::Always, .count = CountStyle::None});
        Touchable(place, [this, drop = m_drops[i]] { showTip(drop); });
    }
}
