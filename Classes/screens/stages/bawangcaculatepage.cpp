/*
 * Shows the results of an overlord's fight, one row to a fighter, and closes itself after a
 * countdown. The fighters come as JSON: InitData turns them into rows and must succeed before Open
 * starts the countdown and the popup. From then on Update counts the seconds down and closes the
 * page, while the drawing methods read the stored rows and totals. The layout holds a single row
 * of controls, from which the places of the other rows are worked out.
 */
#include "Classes/screens/stages/bawangcaculatepage.h"

#include <algorithm>

#include "Classes/screens/interface.h"
#include "Classes/screens/openers/stages.h"
#include "Classes/session/data/json.h"
#include "Classes/session/game.h"
#include "Classes/session/scene_entry.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/overlord.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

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

constexpr int kPatience = 8;  // seconds

}  // namespace

void OpenBawangCaculatePage(const std::string& fighters)
{
    CBaWangCaculatePage* page = GetPage<CBaWangCaculatePage>();
    if (!page || !page->InitData(Json::parse(fighters)) || !GetOverlordScene())
        return;
    // InitData has already refused when there is no main player, so the pointer needs no test
    // here.
    if (CPlayer* player = GetMainPlayer(); player->GetHP() == 0)
        player->Relive(0, 0, 0);
    for (ga::ui::Dialog* defeat : {GetPageDialog<CFailInWorldBossPage>(), GetPageDialog<CFailPage>()}) {
        if (defeat)
            defeat->ShowWindow(false);
    }
    page->Open();
}

void CBaWangCaculatePage::Build()
{
    Center();
    constexpr Dress kDress[] = {dress::Icon(TITLE, 10, 1)};
    Wear(kDress);
    OnClick(CLOSE, [this] { Close(); });
    OnClick(GO_HOME, [this] {
        Close();
        ReturnToMainLoopGame();
    });
    m_sparks.Load("particles_effect/sidoubiaoti.plist");
}

bool CBaWangCaculatePage::InitData(const Json& fighters)
{
    // Emptied before the checks, so a call that fails leaves no rows of an earlier fight behind.
    m_rows.clear();
    const CPlayer* player = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!player || !scene)
        return false;
    // The day's limit is kept as a language text, so it has to be parsed. It caps today's score:
    // 120 under a limit of 100 is shown as 100.
    m_mostToday = ga::math::str2int32(GetStringByID(kMostToday));
    m_today = std::min(player->GetVarInt("TODAYSCORES"), m_mostToday);
    for (const Json& fighter : fighters.items()) {
        const int id = fighter["id"].number();
        // An id of 0 or less skips just this fighter, while a missing number further down ends the
        // reading and keeps the rows gathered so far.
        if (id <= 0)
            continue;
        const Json kills = fighter["curkillnum"], points = fighter["curfightpoint"],
                   score = fighter["curScore"];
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
    PlayUiSoundEffect(kOpenSound);
    m_seconds = kPatience;
    m_ticker.Restart();
    m_sparks.Restart();
    BeginPopup();
}

void CBaWangCaculatePage::Update()
{
    while (m_ticker.Ticks()) {
        // Tests before it counts down: from 8, eight ticks bring it to 0 and the ninth closes the
        // page, leaving -1.
        if (m_seconds-- < 1)
            return Close();
    }
}

// Drawing

void CBaWangCaculatePage::Draw()
{
    DrawPanel(ScreenRect(), "StaticNormal9");
    Page::Draw();
}

void CBaWangCaculatePage::DrawUnder()
{
    const RECTF& table = RectOf(TABLE);
    const RECTF& first = RectOf(NAME);
    // One line more than there are rows, as the table is closed at both ends: 3 rows take 4 lines.
    for (size_t i = 0; i <= m_rows.size(); ++i) {
        const float y = first.bottom - static_cast<float>(i) * first.Height();
        DrawDivider({table.left, table.right, y, y + 1});
    }
}

void CBaWangCaculatePage::DrawOver()
{
    DrawText(formatText(kTitle, m_today, m_mostToday), RectOf(TITLE), {.colour = kGoldText, .scale = 1.5f});
    float down = 0;
    for (const Row& row : m_rows) {
        const auto place = [&](unsigned column) { return Moved(RectOf(column), 0, -down); };
        const RECTF name = place(NAME), &table = RectOf(TABLE);
        const RECTF band = {table.left, table.right, name.top, name.bottom};
        if (row.isOwn) {
            DrawPanel(band, "StaticNormal12");
            if (m_today >= m_mostToday)
                drawBadge(band);
        }
        constexpr TextStyle kStyle = {.align = Align::Left};
        DrawText(row.name, name, kStyle);
        DrawText(formatText(kKills, row.kills), place(KILLS), kStyle);
        DrawText(formatText(kPoints, row.points), place(POINTS), kStyle);
        DrawText(formatText(kScore, row.score), place(SCORE), kStyle);
        down += name.Height();
    }
    // After the last tick m_seconds is -1, which must not show.
    DrawText(formatText(kClosesIn, std::max(m_seconds, 0)), RectOf(CLOSE), {.colour = kGoldText});
    const POINTF title = Centre(RectOf(TITLE));
    m_sparks.DrawAt(title.x, title.y + 15);
}

// He can earn no more today.
void CBaWangCaculatePage::drawBadge(const RECTF& band)
{
    constexpr TextStyle kStyle = {.colour = 0xFFD47C25, .scale = 0.8f, .align = Align::Left};
    const std::string text = GetStringByID(kIsFull);
    const float left = band.right - 30;
    // With the row's right edge at 700 and a text 60 wide, the badge spans 670 to 750 and the text
    // begins at 680, which leaves 10 on either side.
    const RECTF badge = {left, left + TextWidth(text, kStyle) + 20, Centre(band).y - 16, Centre(band).y + 16};
    DrawPanel(badge, "StaticNormal14");
    DrawText(text, Moved(badge, 10, 0), kStyle);
}
