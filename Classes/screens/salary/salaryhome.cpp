#include "Classes/screens/salary/salaryhome.h"

#include <algorithm>

#include "Classes/data/client_defaults.h"
#include "Classes/kit/clip.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/salary.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/salary/salaryexchangepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    PICTURE = 99,
    CLOSE = 100,
    RULES = 200,
    RECORDS = 300,
    EXCHANGE = 400,
    TASKS = 500,
    TASK_BADGE = 501,
    EXCHANGE_BADGE = 502,
    LETTERING = 503,
    FIRST_COMMODITY = 10000,
    FIRST_EXCHANGED = 11000,
    FIRST_STOCK = 12000,
    WINNERS = 20000,
    FIRST_WINNER = 20001,
    WINNER_HEIGHT = 20002,
    YESTERDAY_LABEL = 30002,
    YESTERDAY = 30003,
    YESTERDAY_PART = 30004,
    OWNED_LABEL = 30012,
    OWNED = 30013,
    TODAY_LABEL = 30022,
    TODAY = 30023,
    TODAY_PART = 30024,
    PERIOD_LABEL = 30025,
    PERIOD = 30026,
};

enum Text {
    kExchanged = 121167,
    kWinner = 121180,
    kTodayLabel = 121185,
    kToday = 121186,
    kTodayPart = 121187,
    kYesterdayLabel = 122080,
    kYesterday = 122081,
    kYesterdayPart = 122082,
    kOwnedLabel = 122083,
    kOwned = 122084,
    kPeriod = 122098,
    kPeriodLabel = 122099,
    kStock = 122100,
    kNoTasksNow = 122102,
};

constexpr TextStyle kText = {.colour = kWhite, .align = Align::Left, .level = Level::Lower};
constexpr Dress kGround[] = {
    dress::Picture(PICTURE, "interfacetexture/fanlibj.jpg"),
    dress::Picture(LETTERING, "interfacetexture/fanliziti.png"),
};
constexpr Dress kDress[] = {
    dress::Text(YESTERDAY_LABEL, kYesterdayLabel, kText.Scaled(0.8f)),
    dress::Text(OWNED_LABEL, kOwnedLabel, kText.Scaled(0.8f)),
    dress::Text(TODAY_LABEL, kTodayLabel, kText.Scaled(0.9f)),
};

constexpr size_t kMostFeatured = 4;
constexpr float kRise = 0.1f;  // a frame
constexpr int kExchangeActivity = 200010, kTaskActivity = 200011;

// "2015-10-01" of "2015-10-01 00:00:00".
std::string_view dateOf(std::string_view time)
{
    return time.substr(0, time.find(' '));
}

}  // namespace

void CSalaryHome::Build()
{
    Center();
    Wear(kGround, Dress::Layer::Ground);
    Wear(kDress);
    const auto leadTo = [this](unsigned id, SalaryExchangeStyle view) {
        OnClick(id, [this, view] { OpenSalaryExchangePage(view, this); });
    };
    for (unsigned i = 0; i < kMostFeatured; ++i)
        leadTo(FIRST_COMMODITY + i, SalaryExchangeStyle::Exchange);
    leadTo(RULES, SalaryExchangeStyle::Rules);
    leadTo(RECORDS, SalaryExchangeStyle::Records);
    leadTo(EXCHANGE, SalaryExchangeStyle::Exchange);
    OnClick(TASKS, [this] { openTasks(); });
    OnClose(CLOSE, kCloseSound);
}

void CSalaryHome::Open()
{
    CPlayer* player = GetMainPlayer();
    if (IsSubmitVersion() || !player)
        return;
    // What this gives isn't shown, nor the rank below: the scripts may use the occasion.
    if (CToLuaScript* script = GetPublicScript())
        script->call("GetMainCommodity");
    m_commodities = ListCommodities();
    m_featured.clear();
    std::ranges::copy_if(m_commodities, std::back_inserter(m_featured), &Commodity::isFeatured);
    m_featured.resize(std::min(m_featured.size(), kMostFeatured));
    GetSalary().stock.clear();
    m_yesterday = player->GetVarInt("YESTERDAY_SALARY");
    m_yesterdayPart = player->GetVarInt("YESTERDAY_SALARY_PER");
    player->ExcuteScriptFunction("GetSalaryRank", m_yesterdayPart);
    m_today = player->GetVarInt("DAY_ADD_SALARY");
    m_todayPart = player->GetVarInt("DAY_ADD_SALARY_PER");
    m_winnersRise = -RectOf(WINNERS).Height();
    Cmd::tagMsgSalaryGetInfo request;
    SendMsgToServer(Repeatable(request));
    m_isNew = false;
    m_badge.Restart();
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CSalaryHome::openTasks()
{
    if (IsActivityEnabled(kTaskActivity))
        OpenSalaryExchangePage(SalaryExchangeStyle::Tasks, this);
    else
        TNotify(kNoTasksNow);
}

// The winners rise for ever, and start again below.
void CSalaryHome::Update()
{
    std::vector<Salary::Winner>& winners = GetSalary().winners;
    const float height = RectOf(WINNER_HEIGHT).Height();
    if (winners.empty())
        return;
    m_winnersRise += kRise;
    if (m_winnersRise > height) {
        m_winnersRise -= height;
        std::ranges::rotate(winners, winners.begin() + 1);
    }
}

// Drawing

void CSalaryHome::DrawUnder()
{
    drawCommodities();
    drawActivity();
    drawWinners();
    drawFigures();
}

void CSalaryHome::drawCommodities()
{
    for (unsigned i = 0; i < m_featured.size(); ++i) {
        const Commodity& commodity = m_featured[i];
        const Salary::Stock stock = GetSalary().StockOf(commodity.id);
        DrawIcon(RectOf(FIRST_COMMODITY + i), commodity.imageSet, commodity.icon);
        DrawText(formatText(kExchanged, stock.exchanged), RectOf(FIRST_EXCHANGED + i), kText.Scaled(0.8f));
        if (commodity.type == Commodity::kCounted)
            DrawText(formatText(kStock, stock.left), RectOf(FIRST_STOCK + i), kText.Scaled(0.8f));
    }
}

void CSalaryHome::drawActivity()
{
    const auto& activities = GetActivities().m_mapActivity;
    const auto activity = activities.find(kExchangeActivity);
    if (activity == activities.end() || !IsActivityEnabled(kExchangeActivity))
        return;
    DrawText(kPeriodLabel, RectOf(PERIOD_LABEL), kText);
    DrawText(formatText(kPeriod, dateOf(activity->second.startTime), dateOf(activity->second.endTime)),
             RectOf(PERIOD), kText.Scaled(0.8f));
}

void CSalaryHome::drawWinners()
{
    const Clip clip(RectOf(WINNERS));
    const RECTF& first = RectOf(FIRST_WINNER);
    float y = first.bottom + m_winnersRise;
    for (const Salary::Winner& winner : GetSalary().winners) {
        DrawText(formatText(kWinner, winner.name, winner.commodity), first.left, y, kText.Scaled(0.7f));
        y -= RectOf(WINNER_HEIGHT).Height();
    }
}

void CSalaryHome::drawFigures()
{
    const int aheadOf = Me().GetVarInt("DAY_SALARY_OVER_PER");
    DrawText(formatText(kYesterday, m_yesterday / 10.0), RectOf(YESTERDAY), kText.Scaled(1.5f));
    DrawText(formatText(kYesterdayPart, m_yesterdayPart / 100.0, aheadOf / 100.0), RectOf(YESTERDAY_PART),
             kText.Scaled(0.7f));
    DrawText(formatText(kOwned, Me().GetSalary() / 10.0), RectOf(OWNED), kText.Scaled(1.3f));
    TextStyle today = kText.Scaled(2);
    today.align = Align::Centre;
    DrawText(formatText(kToday, m_today / 10.0), RectOf(TODAY), today);
    DrawText(formatText(kTodayPart, m_todayPart / 100.0), RectOf(TODAY_PART), kText.Scaled(0.8f));
}

void CSalaryHome::DrawOver()
{
    const auto isAffordable = [](const Commodity& commodity) { return commodity.price < Me().GetSalary(); };
    const auto drawBadge = [&](unsigned id) { m_badge.Draw(RectOf(id).right, RectOf(id).bottom); };
    if (std::ranges::any_of(m_commodities, isAffordable))
        drawBadge(EXCHANGE_BADGE);
    if (GetSalary().HasTaskToClaim())
        drawBadge(TASK_BADGE);
}
