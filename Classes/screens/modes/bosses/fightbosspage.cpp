/*
 * Lists the boss modes side by side, each with its level, hours, rewards and a button that leads
 * to its page. InitFightBossData fills the rows through InitData and then opens the page if it's
 * still wanted. The rows keep their mode, picture and open mark, and DrawGround draws them and
 * their buttons from that. A click goes to challenge, which asks the server first for the elite
 * and summoned bosses but opens the world boss's page at once.
 */
#include "Classes/screens/modes/bosses/fightbosspage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/bosses/worldbosspage.h"
#include "Classes/screens/modes/mode_page.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/ui/scrollbar.h"

using ga::language::formatText;
using ga::language::GetStringByID;

// Their names are all that Want needs here, so these pages aren't included.
class CEliteBossPage;
class CSummonBossPage;

namespace {

enum Id {
    CLOSE = 1000,
    EMBLEM = 1001,
    LIST = 1002,
    BACK_ARROW = 1003,
    ON_ARROW = 1004,
    SCROLLBAR = 1005,
    REWARD_DAY = 1007,
    HELP = 1008,
    FRAME = 1009,
    PICTURE = 2000,
    TITLE = 2001,
    LEVEL = 2002,
    HOURS = 2003,
    REWARD = 2004,
    FIGHTS = 2005,
    CHALLENGE = 2006,
    ROW_WIDTH = 2007,
    PURSE = 3000,
};

enum Text {
    kTitle = 160052,
    kHelp = 160026,
    kNeedsLevel = 180584,
    kFightsLeft = 180585,
    kChallenge = 180586,
};

constexpr ButtonLook kChallengeButton = {.style = "ButtonNormal",
                                         .grow = 0,
                                         .text = {.colour = 0xFFFFFEF0, .scale = 1.2f},
                                         .offText = 0xFFFFFEF0,
                                         .sound = kNoSound};
constexpr int kRowsInSight = 3;

// Takes a BossMode kind; one that isn't among the three does nothing.
void challenge(int kind)
{
    if (kind == BossMode::kElite) {
        // The wish is noted before the request goes out, because the answer opens the page only if
        // it finds it still wanted.
        Want<CEliteBossPage>();
        AskServer("notify_requestelitebossdata");
    } else if (kind == BossMode::kSummoned) {
        Want<CSummonBossPage>();
        AskServer("notify_requestsummonbossdata");
    } else if (kind == BossMode::kWorld) {
        OpenPage<CWorldBossPage>();
    }
}

}  // namespace

void InitFightBossData(int world, int summoned, int elite)
{
    // IsStillWanted is asked last, so the rows are renewed even when the page then stays closed.
    if (CFightBossPage* page = GetPage<CFightBossPage>();
        page && page->InitData(world, summoned, elite) && IsStillWanted(*page))
        page->Open();
}

void CFightBossPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1),
             .titleStyle = kPageTitle,
             .emblemLayer = Dress::Layer::Ground,
             .titleLayer = Dress::Layer::Ground,
             .purseLayer = Dress::Layer::Ground});
    // The rows run to the right, so the pitch is a width, taken from a control that serves only as
    // a measure.
    m_list.Place(LIST, FRAME,
                 {.axis = Axis::Right, .pitch = RectOf(ROW_WIDTH).Width(), .rowsInSight = kRowsInSight});
    auto& scrollbar = Get<ga::ui::Scrollbar>(SCROLLBAR);
    scrollbar.ModifyStyle(ga::ui::HWS_SBS_VERTICAL, 0);
    scrollbar.Enable(false);
    m_list.Drive(SCROLLBAR, true);
}

bool CFightBossPage::InitData(int world, int summoned, int elite)
{
    const CPlayer* player = GetMainPlayer();
    // Checked before the list is touched: on false the former rows stay.
    if (!player || !GetFightBossListTable())
        return false;
    std::vector<Row> rows;
    for (const BossMode& mode : ListBossModes(*player)) {
        // Each number counts only for its own kind: world 1 with the others 0 marks just the world
        // boss's row as open.
        const bool isOpen = (mode.kind == BossMode::kElite && elite > 0) ||
                            (mode.kind == BossMode::kSummoned && summoned > 0) ||
                            (mode.kind == BossMode::kWorld && world > 0);
        // The picture is made once here and kept in the row, which drawRow then reads at each
        // drawing.
        rows.push_back({mode, isOpen, PagePicture(*this, mode.picture)});
    }
    m_list.Set(std::move(rows));
    // New rows start from the beginning, not from where the old ones were scrolled to.
    m_list.Reset();
    return true;
}

void CFightBossPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

// Drawing

void CFightBossPage::DrawGround()
{
    m_list.Draw([this](Row& row, const ListCell& cell) { drawRow(row, cell); });
    drawArrows();
}

void CFightBossPage::drawRow(Row& row, const ListCell& cell)
{
    constexpr TextStyle kLine = {.colour = 0xFFCCC3BA, .scale = 0.9f, .hasTags = true};
    constexpr TextStyle kLevel = {.colour = kBlueText,
                                  .scale = 0.9f,
                                  .align = Align::Left,
                                  .level = Level::Lower,
                                  .outline = 0x7F000000,
                                  .hasTags = true};
    const BossMode& mode = row.mode;
    // The needed level itself is enough: 50 passes for a mode of 50.
    const bool isOldEnough = Me().GetRoleLevel() >= mode.level;

    DrawPanel(cell.rect, "DialogNormal3");
    DrawPicture(cell[PICTURE], row.picture.Get(), mode.pictureColour);
    DrawText(formatText(kNeedsLevel, mode.level), cell[LEVEL], kLevel);
    // kLine is shared with the fights text below, so the alignment is set on a copy.
    TextStyle hours = kLine;
    hours.align = Align::Left;
    hours.level = Level::Lower;
    DrawText(mode.hours, cell[HOURS], hours);
    DrawGoodsRow(*this, mode.rewards, cell[REWARD], {.cell = {.count = CountStyle::None}});
    // A mode without a limit has no number of fights to tell.
    if (mode.isLimited) {
        TextStyle fights = kLine;
        fights.outline = 0x7F000000;
        DrawText(formatText(kFightsLeft, mode.fightsLeft), cell[FIGHTS], fights);
    }
    // Depends on the level alone: a mode that isn't open now keeps its button. The click holds a
    // copy of the kind and no reference to the row, which InitData may replace.
    ButtonIf(isOldEnough, cell[CHALLENGE], kChallengeButton, GetStringByID(kChallenge),
             [kind = mode.kind] { challenge(kind); });
    // Drawn after the button so as to lie over it, and only where a fight is both open and within
    // the player's level.
    if (row.isOpen && isOldEnough)
        m_glow.Draw(cell[CHALLENGE]);
    DrawRewardDay(mode.rewardDay, cell[REWARD_DAY]);
}

void CFightBossPage::drawArrows()
{
    // Half of an arrow of 79 by 72. Draw takes a corner, so a middle at 100 across starts the
    // arrow at 60.5.
    constexpr POINTF kHalf = {39.5f, 36};
    const auto draw = [&](SeqAnim& arrow, unsigned control) {
        const POINTF middle = Centre(RectOf(control));
        arrow.Draw(middle.x - kHalf.x, middle.y - kHalf.y);
    };
    // An arrow shows only while there are rows left to scroll to on its side.
    if (m_list.CanGoBack())
        draw(m_backArrow, BACK_ARROW);
    if (m_list.CanGoOn())
        draw(m_onArrow, ON_ARROW);
}
