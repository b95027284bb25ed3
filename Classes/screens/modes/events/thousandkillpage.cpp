/*
 * Shows a ranking of killers, with the first of them as a model beside the list.
 * OpenThousandKillPage asks for the ranks, SetRankListData sorts and stores them, and Open then
 * requests the details of whoever stands first. His model arrives separately through
 * SetCurTopPlayer, so drawing has to do without it until then. The ranks must be set before Open,
 * which reads the first entry to know whom to ask for.
 */
#include "Classes/screens/modes/events/thousandkillpage.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "Classes/data/occupations.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/modes/events/thousandkillrewardviewpage.h"
#include "Classes/screens/modes/rank_badge.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    CLOSE = 1,
    TITLE = 3,
    HELP = 4,
    ACTIVITY = 5,
    REWARDS = 6,
    MODEL = 7,
    LIST = 8,
    HEADER = 9,
    RANK = 10,
    NAME = 11,
    LEVEL = 12,
    CALLING = 13,
    SCORE = 14,
    FIRST_ROW = 15,
    SECOND_ROW = 16,
    OWN = 17,
    GROUND = 18,
    TOP_CAPTION = 19,
    TOP_LINE = 20,
    TIME = 21,
    FIRST_REWARD = 22,
    SECOND_REWARD = 23,
    SCROLL_TRACK = 24,
    SCROLLBAR = 25,
    TOP_BUTTON = 27,
};

// The two texts without a number follow kTitle: 188051 and 188052.
enum Text {
    kTopCaption = 188047,
    kTopLine = 188048,
    kTitle = 188050,
    kFirstFigure,
    kSecondFigure,
    kTime = 188060
};

constexpr const char* kHelp = "15001@15002@15003@15004@15005@15006@15007@15008";
constexpr int kEvent = 200031;  // an activity
constexpr int kTapSound = 28;

constexpr TextStyle kHeader = {.colour = kPlainText};
constexpr TextStyle kPlain = {.colour = 0xFFE0C9AF, .scale = 0.8f};

constexpr Dress kDress[] = {
    dress::Frame(26, "StaticNormal9"),
    dress::TitleBand(TITLE),
    dress::Text(TITLE, kTitle, {.colour = 0xFFF3BD96, .scale = 1.5f, .foot = 0xFF9A2516}),
    dress::Frame(2, "GroupBoxNormal"),
    dress::Frame(MODEL, "StaticNormal3"),
    dress::Frame(LIST, "StaticNormal3"),
    dress::Icon(TOP_CAPTION, 115, 18),
    dress::Text(TOP_CAPTION, kTopCaption, {.colour = 0xFFFAC200, .foot = 0xFFFFF9D9}),
    dress::Icon(TIME, 0, 135),
    dress::Icon(HEADER, 0, 135),
    dress::Text(RANK, 10101, kHeader),
    dress::Text(NAME, 10109, kHeader),
    dress::Text(LEVEL, 10110, kHeader),
    dress::Text(CALLING, 10743, kHeader),
    dress::Text(SCORE, 10869, kHeader),
    dress::Icon(OWN, 11, 4),
};

// Of the first three.
constexpr std::pair<unsigned, unsigned> kMedalColours[] = {
    {0xFFFFF190, 0xFFBF6300}, {0xFFDAEBFA, 0xFF445B91}, {0xFFF7AA6C, 0xFF932A1F}};

}  // namespace

CThousandKillPage::CThousandKillPage() = default;
// Defined where player.h is included, so that CPlayer is a complete type when a unique_ptr to one
// is destroyed.
CThousandKillPage::~CThousandKillPage() = default;

void CThousandKillPage::Build()
{
    Center();
    Wear(kDress);
    // The bar can't be operated itself; the list drives it further down.
    Enable(SCROLLBAR, false);
    // The layout only tells how high the rows are, and where the first one lies.
    const RECTF area = Grow(RectOf(LIST), 0, -5);
    const RECTF& first = RectOf(FIRST_ROW);
    m_list.Place(area, {area.left, RectOf(SCROLL_TRACK).left, first.top, first.bottom},
                 {.pitch = first.bottom - RectOf(SECOND_ROW).bottom,
                  .rowsInSight = ListShape::kToTheEdge,
                  .swing = kNoSwing});
    m_list.Drive(SCROLLBAR, true);
    m_list.OnTap(kTapSound, view);
    OnClose(CLOSE, kCloseSound);
    OnClick(HELP, kCloseSound, [] { ShowHelp(kHelp); });
    OnClick(REWARDS, kCloseSound, OpenPage<CThousandKillRewardViewPage>);
    OnClick(ACTIVITY, kCloseSound, [this] {
        OpenPage<ActivityPage>();
        Close();
    });
    OnClick(TOP_BUTTON, kNoSound, [this] {
        // An empty list has no first entry to view.
        if (!m_list.empty())
            view(m_list[0]);
    });
}

void CThousandKillPage::SetRankListData(tagThousandKillRankList ranks)
{
    m_firstFigure = ranks.firstFigure;
    m_secondFigure = ranks.secondFigure;
    // Highest score first, and among equals the smaller tieBreak. Scores 50, 80 and 50 with
    // tieBreaks 2, 7 and 1 give 80, then the 50 with 1, then the 50 with 2. Widening to 64 bits
    // before the sign is turned keeps the negation from overflowing.
    std::ranges::sort(ranks.killers, {}, [](const tagThousandKillRankPlayer& killer) {
        return std::tuple(-int64_t{killer.score}, killer.tieBreak);
    });
    m_list.Set(std::move(ranks.killers));
    // The old model belonged to the old list, so it goes, and with it the button over it.
    SetCurTopPlayer(nullptr);
}

// Takes ownership of the player, or removes the model when given null. The yaw is the negative of
// the angle stored for his occupation, and the button is there only while there is a model.
void CThousandKillPage::SetCurTopPlayer(std::unique_ptr<CPlayer> player)
{
    m_top = std::move(player);
    m_yaw = m_top ? -GetModelInfo(m_top->GetOcupation()).roleAngle : 0;
    Show(TOP_BUTTON, m_top != nullptr);
    Enable(TOP_BUTTON, m_top != nullptr);
}

void CThousandKillPage::Open()
{
    if (!GetMainPlayer())
        return;
    m_list.Reset();
    m_firstReward.Set(getFirstReward());
    if (!m_list.empty()) {
        const tagThousandKillRankPlayer& top = m_list[0];
        // The type kTopKiller sets this request apart from the one in view, which uses kShow for a
        // player that was tapped.
        RequestPlayerInfoByIdAndType(static_cast<int>(top.id), top.name, Cmd::tagSearchPlayer::kTopKiller);
    }
    if (ActivityPage* activities = GetPage<ActivityPage>()) {
        // The file is loaded before the time is read from the page. Without that page the earlier
        // text of the time stays.
        activities->loadFile();
        const auto [start, end] = activities->GetActivityTime(kEvent, 0);
        m_time = formatText(kTime, start, end);
    }
    BeginPopup();
}

void CThousandKillPage::Close()
{
    Page::Close();
    // An empty record clears the list and the model as well, so the next opening doesn't start
    // with old ranks.
    SetRankListData({});
}

void CThousandKillPage::view(const tagThousandKillRankPlayer& killer)
{
    RequestPlayerInfoByIdAndType(static_cast<int>(killer.id), killer.name, Cmd::tagSearchPlayer::kShow);
}

// Drawing

void CThousandKillPage::DrawUnder()
{
    drawTop();
    drawOwn();
    // With nothing to scroll, the empty track is drawn here.
    if (m_list.GetMaxOffset() == 0)
        DrawPanel(RectOf(SCROLL_TRACK), "ScrollbarNormal");
    m_list.Draw(
        [this](const tagThousandKillRankPlayer& killer, const ListCell& row) { drawKiller(killer, row); });
}

void CThousandKillPage::drawTop()
{
    // Name, level and medal come from the list and are shown even while the model is still
    // missing.
    if (!m_list.empty()) {
        const tagThousandKillRankPlayer& top = m_list[0];
        const RECTF& line = RectOf(TOP_LINE);
        DrawText(formatText(kTopLine, top.level, top.name), line,
                 {.colour = 0xFFFFF190, .align = Align::Left, .foot = 0xFFBF6300});
        // The medal is 32 wide and 24 high: it ends where the line begins, and taking 12 from the
        // line's centre puts it at the same height.
        DrawMedal(1, RectAt(line.left - 32, Centre(line).y - 12, 32, 24));
        ga::graphics::RenderTexture(RectOf(GROUND).left, RectOf(GROUND).top, kWhite, m_ground.Get());
    }
    if (m_top)
        DrawRole(*m_top, RectOf(MODEL), m_pose, m_yaw, "s000", 1, {.zNear = 1, .eye = {0, 1, 3}});
    const RECTF& time = RectOf(TIME);
    DrawText(m_time, time.left + 10, time.bottom + 1, {.colour = 0xFFE0C9AF, .scale = 0.55f});
}

void CThousandKillPage::drawOwn()
{
    const RECTF& box = RectOf(OWN);
    const float middle = Centre(box).y;
    TextStyle style = kPlain;
    style.hasTags = true;
    const RECTF upper = {box.left, box.right, middle + 5, middle + 5 + TextHeight(style)};
    DrawText(formatText(kFirstFigure, m_firstFigure), upper, style);
    // The second line mirrors the first about the middle, with 10 between them. With the middle at
    // 100 and text 16 high, one spans 105 to 121 and the other 79 to 95.
    DrawText(formatText(kSecondFigure, m_secondFigure), Moved(upper, 0, -TextHeight(style) - 10), style);
}

void CThousandKillPage::DrawOver()
{
    // The layout gives two places, from which the gap follows: left edges at 100 and 160 make a
    // pitch of 60, and a width of 50 leaves 10.
    const float pitch = RectOf(SECOND_REWARD).left - RectOf(FIRST_REWARD).left;
    m_firstReward.Draw(RectOf(FIRST_REWARD), {.gap = pitch - RectOf(FIRST_REWARD).Width(),
                                              .cell = {.frame = Framed::Always, .count = CountStyle::None}});
}

void CThousandKillPage::drawKiller(const tagThousandKillRankPlayer& killer, const ListCell& row)
{
    TextStyle style = kPlain;
    // The index starts at 0, so the first three rows get the medal colours and the icons 9, 10 and
    // 11, drawn across the whole list. Later rows keep the plain style, and the badge shows the
    // index plus one.
    if (row.index < std::ssize(kMedalColours)) {
        std::tie(style.colour, style.foot) = kMedalColours[row.index];
        const RECTF& area = m_list.GetArea();
        DrawIcon({area.left, area.right, row.rect.top, row.rect.bottom}, 36,
                 9 + static_cast<unsigned>(row.index));
    }
    DrawRankBadge(row.index + 1, row.InColumn(RANK), style);
    DrawText(killer.name, row.InColumn(NAME), style);
    DrawText(std::to_string(killer.level), row.InColumn(LEVEL), style);
    DrawText(Me().GetOccNameByOccAndOccLevel(killer.occupation, killer.occupationLevel),
             row.InColumn(CALLING), style);
    DrawText(std::to_string(killer.score), row.InColumn(SCORE), style);
}

// What scripts ask

void OpenThousandKillPage()
{
    // While the page is open, nothing is asked, so its list isn't replaced by a repeated call from
    // a script.
    if (IsPageOpen<CThousandKillPage>())
        return;
    Want<CThousandKillPage>();
    AskServer<Cmd::tagThousandKillRanks>();
}
