/*
 * Turns the results of an overlord's fight into a table and marks the player's own row. The page
 * is filled from Json first and is opened only when that gave a row and the overlord's scene
 * exists. Names are copied from the scene while the rows are filled, so drawing them later needs
 * neither the scene nor the Json.
 */
#include "Classes/screens/stages/results/bawangcaculatepage.h"

#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/overlord.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

// Declaring them is enough to find their dialogs by type below.
class CFailInWorldBossPage;
class CFailPage;

namespace {

enum Id {
    TABLE = 1000,
    TITLE = 1001,
    NAME = 2000,
    KILLS = 2001,
    POINTS = 2002,
    SCORE = 2003,
    CLOSE = 3000,
    GO_HOME = 3001
};

enum Text {
    kTitle = 180375,
    kKills = 180376,
    kPoints = 180377,
    kScore = 180378,
    kClosesIn = 180379,
    kIsFull = 180581,
    kMostToday = 185015,  // holds a number
};

constexpr unsigned kPatience = 8;  // seconds

}  // namespace

void OpenBawangCaculatePage(const std::string& fighters)
{
    CBaWangCaculatePage* page = GetPage<CBaWangCaculatePage>();
    if (!page || !page->InitData(Json::parse(fighters)) || !GetOverlordScene())
        return;
    if (Me().GetHP() == 0)
        Me().Relive(0, 0, 0);
    for (ga::ui::Dialog* defeat : {GetPageDialog<CFailInWorldBossPage>(), GetPageDialog<CFailPage>()}) {
        if (defeat)
            defeat->ShowWindow(false);
    }
    page->Open();
}

CBaWangCaculatePage::CBaWangCaculatePage()
    : ResultBoard({.row = NAME, .lines = TABLE, .title = TITLE, .sparks = TITLE, .sparksShift = -15})
{
}

void CBaWangCaculatePage::Build()
{
    ResultBoard::Build();
    OnClick(CLOSE, kNoSound, [this] { Close(); });
    OnClick(GO_HOME, kNoSound, [this] {
        Close();
        ReturnToMainLoopGame();
    });
}

// The old rows go first, so a failure leaves an empty table and not the fighters of the last
// fight.
bool CBaWangCaculatePage::InitData(const Json& fighters)
{
    m_rows.clear();
    const CPlayer* player = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!player || !scene)
        return false;
    // The day's limit is the number written in a text, so what he reads and what is reckoned with
    // here agree. His score is cut to it: 130 with a limit of 100 is shown as 100, and counts as
    // full when his row is drawn.
    m_mostToday = NumberInText(kMostToday);
    m_today = std::min(player->GetVarInt("TODAYSCORES"), m_mostToday);
    for (const Json& fighter : fighters.items()) {
        const int id = fighter["id"].number();
        if (id <= 0)
            continue;
        const Json kills = fighter["curkillnum"], points = fighter["curfightpoint"],
                   score = fighter["curScore"];
        // Rows that were read before this one stay, so a table cut short can still be shown.
        if (!kills || !points || !score)
            break;
        // A fighter who isn't found in the scene keeps his row, with an empty name.
        const CPlayer* known = scene->FindMonsterById(static_cast<unsigned>(id));
        m_rows.push_back({known ? known->GetName() : "", kills.number(), points.number(), score.number(),
                          static_cast<unsigned>(id) == player->GetID()});
    }
    return !m_rows.empty();
}

void CBaWangCaculatePage::Open()
{
    begin(kPatience + 1);  // it also shows the last 0
}

// Drawing

void CBaWangCaculatePage::DrawOver()
{
    ResultBoard::DrawOver();
    DrawText(formatText(kTitle, m_today, m_mostToday), RectOf(TITLE), {.colour = kGoldText, .scale = 1.5f});
    DrawText(formatText(kClosesIn, getSecondsLeft()), RectOf(CLOSE), {.colour = kGoldText});
}

void CBaWangCaculatePage::drawRow(int index)
{
    const Row& row = m_rows[index];
    if (row.isOwn) {
        // The band is as wide as the table and as high as the name's cell. It is drawn before the
        // texts so that they lie on top of it.
        const RECTF name = placeIn(index, NAME), &table = RectOf(TABLE);
        const RECTF band = {table.left, table.right, name.top, name.bottom};
        DrawPanel(band, "StaticNormal12");
        if (m_today >= m_mostToday)
            drawBadge(band);
    }
    write(index, NAME, row.name);
    write(index, KILLS, formatText(kKills, row.kills));
    write(index, POINTS, formatText(kPoints, row.points));
    write(index, SCORE, formatText(kScore, row.score));
}

// He can earn no more today.
void CBaWangCaculatePage::drawBadge(const RECTF& band)
{
    constexpr TextStyle kStyle = {.colour = 0xFFD47C25, .scale = 0.8f, .align = Align::Left};
    const std::string text = GetStringByID(kIsFull);
    // The badge begins 30 inside the band's right edge and sticks out beyond it, with 10 to spare
    // on either side of its text: for a band that ends at 600 and a text 100 wide, it runs from
    // 570 to 690.
    const float left = band.right - 30;
    const RECTF badge = {left, left + TextWidth(text, kStyle) + 20, Centre(band).y - 16, Centre(band).y + 16};
    DrawPanel(badge, "StaticNormal14");
    DrawText(text, Moved(badge, 10, 0), kStyle);
}
