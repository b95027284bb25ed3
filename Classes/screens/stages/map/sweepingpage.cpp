/*
 * Runs a series of sweeps of one stage and keeps a scrolling report of their gains. begin checks
 * the stamina and asks for the first sweep; Update asks for the next when the pause is over, until
 * m_sweepsLeft is down to 0 and end gives the buttons back. Results come in separately through
 * SetSweepingReward, which adds to m_news without touching the series. Closing asks for the
 * remaining sweeps in one go, then brings back the stage's page.
 */
#include "Classes/screens/stages/map/sweepingpage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1004,
    NEWS = 1006,
    FIRST_LINE = 1007,
    TRACK = 1008,
    SCROLLBAR = 1009,
    NAME = 1010,
    STAMINA = 2002,
    CHECK_MARK = 2003,
    OPTION = 3000,
    SWEEP_ONCE = 3001,
};

// describeGains adds 0 to 3 to kNoGains, and the titles run through ten numbers from kFirstTitle,
// so these ids must stay consecutive: 10665 to 10674 are titles, 10675 to 10678 gains.
enum Text {
    kStamina = 10636,
    kIsTooTired = 10664,
    kFirstTitle = 10665,
    kNoGains = 10675,
    kNoFirstGoods = 10679,
    kFirstGoods = 10680,
    kNoSecondGoods = 10681,
    kSecondGoods = 10682,
    kExp = 10683,
    kMoney = 10684,
    kSpirit = 10685,
};

constexpr Dress kDress[] = {
    dress::Frame(1000, "GroupBoxNormal"),
    dress::Frame(1001, "StaticNormal3"),
    dress::Frame(1002, "StaticNormal3"),
    dress::Frame(1003, "StaticNormal3"),
    dress::Picture(1005, "interfacetexture/bj_2.png", 0xFF666666),
    dress::Icon(2001, 0, 31).Over(),
    dress::Icon(OPTION, 0, 61).Over(),
};

constexpr int kSeries[] = {1, 5, 10};  // what the buttons are for
constexpr int kTitles = 10;
constexpr int kCost = 5;  // of a sweep, in stamina
constexpr int kMostStamina = 100;
constexpr unsigned kPause = 499;  // ms
constexpr float kNewsHeight = 155;
constexpr int kNewsInSight = 3;

// Nothing, or one to three of them.
std::string describeGains(int exp, int money, int spirit)
{
    // Gains above 0 move to the front. With exp 120, money 0 and spirit 8 the count is 2, so text
    // 10677 gets exp and spirit, and the third pair stays empty.
    std::pair<const char*, int> gains[3] = {{"", 0}, {"", 0}, {"", 0}};
    int count = 0;
    for (const auto& [label, gain] : {std::pair(kExp, exp), {kMoney, money}, {kSpirit, spirit}}) {
        if (gain > 0)
            gains[count++] = {GetStringByID(label), gain};
    }
    return formatText(kNoGains + count, gains[0].first, gains[0].second, gains[1].first, gains[1].second,
                      gains[2].first, gains[2].second);
}

std::string describeGoods(const std::string& key, int count, Text some, Text none)
{
    const char* name = GetGoodsInfo(key).GetName();
    return count != 0 && *name ? formatText(some, name, count) : GetStringByID(none);
}

}  // namespace

void CSweepingPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({CHECK_MARK});
    // A rect's bottom is its upper edge here, as y grows upwards: a report is 155 high and hangs
    // down from the upper edge of the first line.
    const RECTF& line = RectOf(FIRST_LINE);
    m_news.Place(RectOf(NEWS), RectAt(line.left, line.bottom - kNewsHeight, line.Width(), kNewsHeight),
                 {.rowsInSight = kNewsInSight});
    m_news.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    OnClose(CLOSE, kCloseSound);
    OnClick(OPTION, kNoSound, [this] { m_hasOption = !m_hasOption; });
    // The buttons' ids follow each other in the order of kSeries, so 3001 to 3003 stand for 1, 5
    // and 10 sweeps.
    for (unsigned i = 0; i < std::size(kSeries); ++i)
        OnClick(SWEEP_ONCE + i, kOpenSound, [this, i] { begin(kSeries[i]); });
}

void CSweepingPage::Open(int sceneId, int state, int chapter)
{
    PlayUiSoundEffect(kOpenSound);
    const zConfigTable* stages = GetCustomsPassInformationTable();
    if (!stages || !GetGoodsTable())
        return;
    m_sceneId = sceneId;
    m_state = state;
    m_chapter = chapter;
    m_hasOption = false;
    clearNews();
    end();
    SetText(NAME, GetStringByID(stages->cellToInt32(sceneId, "SCENENAMEID")));
    BeginPopup();
}

// What is left of a series is asked for at once.
void CSweepingPage::Close()
{
    Page::Close();
    // sweep lowers the count even without a player, so this ends. It must run before m_sceneId is
    // cleared below, as each request carries that id.
    while (m_sweepsLeft > 0)
        sweep();
    clearNews();
    // With the id taken out, a second Close doesn't open the stage's page again.
    const int sceneId = std::exchange(m_sceneId, 0);
    if (CSceneSelectPage* stage = GetPage<CSceneSelectPage>(); stage && sceneId != 0 && GetMainPlayer())
        stage->Open(sceneId, m_state, m_chapter, CSceneSelectPage::kFromMap);
}

// Sweeping

void CSweepingPage::begin(int sweeps)
{
    clearNews();
    // Checked once for the whole series: ten sweeps need 50 stamina at the start.
    if (GetStamina() < kCost * sweeps)
        return TNoastL(kIsTooTired);
    m_sweepsLeft = sweeps;
    for (unsigned i = 0; i < std::size(kSeries); ++i)
        Enable(SWEEP_ONCE + i, false);
    sweep();
}

void CSweepingPage::sweep()
{
    // m_hasOption is read anew for each sweep, so a change of the tick in mid-series counts for
    // the rest.
    if (CPlayer* player = GetMainPlayer())
        player->SaoDang(m_sceneId, 0, m_hasOption);
    m_askedAt = ga::time::GetCurTime();
    if (--m_sweepsLeft <= 0)
        end();
}

void CSweepingPage::end()
{
    m_sweepsLeft = 0;
    for (unsigned i = 0; i < std::size(kSeries); ++i)
        Enable(SWEEP_ONCE + i, true);
}

void CSweepingPage::Update()
{
    SetText(STAMINA, formatText(kStamina, GetStamina(), kMostStamina));
    if (m_sweepsLeft > 0 && ga::time::GetCurTime() - m_askedAt > kPause)
        sweep();
}

// The news

void CSweepingPage::clearNews()
{
    m_news.Clear();
    Show(TRACK, true);
}

void CSweepingPage::SetSweepingReward(int exp, int money, int spirit, std::string first, int firstCount,
                                      std::string second, int secondCount)
{
    std::vector<std::string> lines;
    // The count before adding picks the title: the first report gets 10665, the tenth 10674, and
    // later ones go without, as 10675 is already another text.
    if (m_news.GetCount() < kTitles)
        lines.emplace_back(GetStringByID(kFirstTitle + m_news.GetCount()));
    lines.push_back(describeGains(exp, money, spirit));
    lines.push_back(describeGoods(first, firstCount, kFirstGoods, kNoFirstGoods));
    lines.push_back(describeGoods(second, secondCount, kSecondGoods, kNoSecondGoods));
    m_news.Add(std::move(lines));
    m_news.SetOffset(m_news.GetMaxOffset());
    Show(TRACK, !m_news.CanGoBack());
}

// Drawing

void CSweepingPage::DrawOver()
{
    constexpr TextStyle kLine = {.colour = 0xFFCBBEAA, .align = Align::Left};
    constexpr float kMargin = 20, kGap = 2;
    if (m_hasOption)
        DrawIcon(RectOf(CHECK_MARK), 0, 60);
    m_news.Draw([&](const std::vector<std::string>& lines, const ListCell& news) {
        // Starts below the upper edge and steps down, so the lines read from top to bottom.
        float y = news.rect.bottom - kMargin;
        for (const std::string& line : lines) {
            DrawText(line, news.rect.left + kMargin, y, kLine);
            y -= TextHeight(kLine) + kGap;
        }
    });
}
