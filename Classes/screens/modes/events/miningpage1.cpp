/*
 * Takes the player from a request to a mine's side and then shows his work there. BeginMining
 * stores the walk, UpdateData watches for the arrival and sends tagBeginMinedNow, and Open
 * receives a record of the same type with the time left. From then on AddRewardInfo restarts the
 * bar and the countdown with every record it is given. The mine's id set in Open serves ComeBack
 * and stop, so both depend on an earlier Open.
 */
#include "Classes/screens/modes/events/miningpage1.h"

#include <cmath>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id { FINDS = 1000, LEAVE_GAME = 2000, STOP = 2001, BAR = 3000, TIME = 4000 };

enum Text {
    kFound = 180099,
    kMishap = 180101,
    kExp = 180102,
    kMoney = 180103,
    kFoundGoods = 180104,
    kTimeLeft = 180105,
    kReallyLeave = 180127,
    kMinesAlready = 180128,
};

constexpr size_t kMostFinds = 5;
constexpr unsigned kBarTime = 6000;  // ms
constexpr float kReach = 1;          // from a mine
constexpr float kNear = 0.01f;
constexpr TextStyle kFind = {.scale = 0.9f, .align = Align::Left, .outline = kBlack};

const CMonster* findMine(unsigned id)
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetMonsterByID(id) : nullptr;
}

bool isMining()
{
    return GetMainPlayer() && GetMainPlayer()->GetIsMining();
}

// A kind outside the named ones is itself the index of a row in the goods table. The amount
// appears only in the texts for experience and money.
std::string describe(const Cmd::tagMineUserData& found)
{
    switch (found.kind) {
        case Cmd::tagMineUserData::kMishap:
            return GetStringByID(kMishap);
        case Cmd::tagMineUserData::kExp:
        case Cmd::tagMineUserData::kMoney: {
            const bool isExp = found.kind == Cmd::tagMineUserData::kExp;
            return formatText(kFound, GetStringByID(isExp ? kExp : kMoney), int32_t{found.amount});
        }
        default: {
            const zConfigTable* goods = GetGoodsTable();
            const char* row = goods ? goods->cellindex("index", uint32_t{found.kind}) : "";
            return formatText(kFoundGoods, goods ? GetStringByID(goods->cellToInt32(row, "nameid")) : "");
        }
    }
}

}  // namespace

void RequestMiningInfo(int mineId)
{
    if (isMining())
        return TNotify(kMinesAlready);
    CallPage(&CMiningPage1::BeginMining, mineId);
}

void CMiningPage1::Build()
{
    OnClick(LEAVE_GAME, kNoSound, [this] {
        PlaySoundEffect(0);
        Ask(kReallyLeave, [this] {
            Close();
            OnUcExitAppSuc();
        });
    });
    OnClick(STOP, kNoSound, [this] { stop(); });
}

// The way there

void CMiningPage1::BeginMining(int mineId)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (player->IsMeInTeam())
        return AskToLeaveTeam();
    const CMonster* mine = findMine(static_cast<unsigned>(mineId));
    if (!mine || player->GetIsMining())
        return;
    // He stops on the side he comes from. With the mine at x 10, a player at 14 goes to 11 and
    // will turn to -90, while one at 6 goes to 9 and turns to 90.
    const float side = player->GetPosX() > mine->GetPosX() ? 1 : -1;
    m_walk = {mineId, {mine->GetPosX() + side * kReach, mine->GetPosY()}, side * -90};
    player->AutoMoveTo(m_walk->target.x, m_walk->target.y);
}

void CMiningPage1::UpdateData()
{
    CPlayer* player = GetMainPlayer();
    if (!m_walk || !player || !player->IsArrive())
        return;
    // Taking the walk out before the position is tested ends it either way: one BeginMining leads
    // to at most one request, and an arrival elsewhere leads to none.
    const Walk walk = *std::exchange(m_walk, std::nullopt);
    const auto isAt = [](float place, float target) { return std::abs(place - target) <= kNear; };
    if (!isAt(player->GetPosX(), walk.target.x) || !isAt(player->GetPosY(), walk.target.y))
        return;
    Cmd::tagBeginMinedNow request;
    request.mineId = static_cast<uint32_t>(walk.mineId);
    SendMsgToServer(request);
    player->SetDirAngle(walk.direction);
}

// At the mine

void CMiningPage1::Open(const Cmd::tagBeginMinedNow& begun)
{
    m_mineId = begun.mineId;
    if (!findMine(m_mineId))
        return;
    m_barStart = ga::time::GetCurTime();
    m_timeLeft.Start(begun.secondsLeft);
    m_finds.clear();
    ShowWindow(true);
}

// Mining itself goes on: the mine's id, the bar's start and the countdown stay, so ComeBack can
// show the window again, though without the earlier finds.
void CMiningPage1::Close()
{
    ShowWindow(false);
    m_finds.clear();
}

bool CMiningPage1::ComeBack()
{
    if (!isMining() || !findMine(m_mineId))
        return false;
    ShowWindow(true);
    return true;
}

void CMiningPage1::AddRewardInfo(const Cmd::tagMineUserData& found)
{
    m_barStart = ga::time::GetCurTime();
    m_timeLeft.Start(found.secondsLeft);
    // A record without an amount still restarts the bar and the countdown above, but adds no line.
    if (found.amount <= 0)
        return;
    if (m_finds.size() == kMostFinds)
        m_finds.erase(m_finds.begin());
    RewardInfo& line = m_finds.emplace_back();
    line.colour = found.kind == Cmd::tagMineUserData::kMishap ? 0xFF98120D : kPlainText;
    // Wrapped once here, with the style that drawFinds uses, so the lines fit the width they are
    // drawn in.
    WrapText(describe(found), RectOf(FINDS).Width(), kFind, line.lines);
}

// Only asks the server; the window stays open until Close is called.
void CMiningPage1::stop()
{
    if (!isMining())
        return;
    Cmd::tagStopMining request;
    request.mineId = m_mineId;
    SendMsgToServer(request);
}

// Drawing

void CMiningPage1::DrawGround()
{
    if (isMining()) {
        // The bar fills anew every 6000 ms: 15000 ms after its start the remainder is 3000, which
        // is half the width.
        const unsigned time = (ga::time::GetCurTime() - m_barStart) % kBarTime;
        const RECTF& bar = RectOf(BAR);
        DrawPicture(bar, m_bar.Get());
        {
            RECTF done = bar;
            done.right = bar.left + bar.Width() * static_cast<float>(time) / kBarTime;
            // The full picture is drawn through a narrower clip, so it is uncovered from the left
            // and not squeezed.
            const Clip clip(done);
            DrawPicture(bar, m_fill.Get());
        }
        std::string left;
        ChangeUint2TimeStr(m_timeLeft.GetSeconds(), left);
        DrawText(GetStringByID(kTimeLeft) + left, RectOf(TIME), {.level = Level::Lower, .outline = kBlack});
    }
    drawFinds();
}

// From the top, and once that is full from the bottom, so that the oldest moves out.
void CMiningPage1::drawFinds()
{
    const RECTF& area = RectOf(FINDS);
    const float height = TextHeight();
    const auto count = static_cast<float>(m_finds.size());
    const Clip clip(area);
    float y =
        count < std::floor(area.Height() / height) ? area.bottom - height : area.top + (count - 1) * height;
    for (const RewardInfo& find : m_finds) {
        for (const std::string& line : find.lines) {
            DrawText(line, area.left, y, kFind.Coloured(find.colour));
            y -= height;
        }
    }
}
