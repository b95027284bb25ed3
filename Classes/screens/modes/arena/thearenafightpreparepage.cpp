/*
 * Fills the seconds before an arena bout: a count runs down, pictures of a search turn where the
 * opponent will stand, and then either the bout starts or the player is sent back. Open resets the
 * state and Update drives it. The button and the end of the count both lead to SetFail, which
 * starts the bout, or to giveUp when nobody is there. The opponent is kept as an id alone and
 * looked up in the scene at each step, so he may vanish at any moment.
 */
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CMainScenePage;

namespace {

enum Id {
    START = 1001,
    OWN_NAME = 2000,
    OWN_GRADE = 2001,
    OWN_MODEL = 2003,
    OTHER_NAME = 3000,
    OTHER_GRADE = 3001,
    OTHER_MODEL = 3003,
    SEARCH = 3004,
};

enum Text { kStartsIn = 10825, kNobody = 11532 };

constexpr int kRevealedAt = 3;    // seconds before the start
constexpr unsigned kFrame = 100;  // ms of a picture of the search
constexpr unsigned kPause = 500;  // ms from the button to the bout
constexpr int kStartSound = 28;

constexpr const char* kHalf = "interfacetexture/bj_5.png";
constexpr Dress kDress[] = {
    dress::Shade(0xD0000000).In(Dress::Layer::Under),
    dress::Icon(1000, 8, 5),
    dress::Picture(2002, kHalf),
    dress::Picture(3002, kHalf),
};

const char* gradeOf(const CPlayer& player)
{
    // A level of 0 has no row of its own here and reads row 1.
    return GetStringByID(cellNumber(GetAdvanceTable(), std::max(player.GetFightLevel(), 1), "nameid"));
}

}  // namespace

float GetDuelYaw(int occupation)
{
    // The entry at 0 only fills the place, so that occupations 1 to 4 index the table directly;
    // the rest are not turned.
    constexpr float kYaws[] = {0, -45, -75, -75, -77};
    return occupation >= 1 && occupation < std::ssize(kYaws) ? kYaws[occupation] : 0;
}

void CTheArenaFightPreparePage::Build()
{
    Center();
    Wear(kDress);
    OnClick(START, kStartSound, [this] { start(); });
}

void CTheArenaFightPreparePage::Open()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    PlayUiSoundEffect(kOpenSound);
    ClosePage<CMainScenePage>();
    // m_opponentId is left alone, so an opponent added before the page opens still counts.
    m_isSearching = true;
    m_pressedAt.reset();
    m_seconds = kSeconds;
    m_ticker.Restart();
    SetText(OWN_NAME, player->GetName());
    SetText(OWN_GRADE, gradeOf(*player));
    SetText(OTHER_NAME, "");
    SetText(OTHER_GRADE, "");
    BeginPopup();
}

// The opponent

void CTheArenaFightPreparePage::AddVsPlayerInfo(const CPlayer& opponent)
{
    // Adding the same player again keeps him; another id first deletes the former opponent.
    if (opponent.GetID() != m_opponentId)
        ClearVsPlayerInfo();
    m_opponentId = opponent.GetID();
}

// Never returns the main player, even if his id was stored, and so ClearVsPlayerInfo cannot delete
// him.
CPlayer* CTheArenaFightPreparePage::GetVsPlayerInfo() const
{
    const CScene* scene = m_opponentId != 0 ? GetCurrentScene() : nullptr;
    CPlayer* opponent = scene ? scene->GetPlayerByID(m_opponentId) : nullptr;
    return opponent == GetMainPlayer() ? nullptr : opponent;
}

void CTheArenaFightPreparePage::ClearVsPlayerInfo()
{
    if (CPlayer* opponent = GetVsPlayerInfo())
        opponent->Delete();
    m_opponentId = 0;
}

void CTheArenaFightPreparePage::reveal(const CPlayer& opponent)
{
    m_isSearching = false;
    SetText(OTHER_NAME, opponent.GetName());
    SetText(OTHER_GRADE, gradeOf(opponent));
}

// Starting

void CTheArenaFightPreparePage::start()
{
    const CPlayer* opponent = GetVsPlayerInfo();
    if (!opponent)
        return giveUp();
    reveal(*opponent);
    // The bout does not begin here: Update waits until kPause has passed, so that the revealed
    // opponent is seen. Another press starts the pause anew.
    m_pressedAt = ga::time::GetCurTime();
}

void CTheArenaFightPreparePage::Update()
{
    // The count starts at 5. The tick that reaches 3 reveals the opponent, and the one that
    // reaches 0 ends the wait. The return keeps the lines below from running once that is decided.
    if (m_ticker.Ticks()) {
        m_seconds = std::max(m_seconds - 1, 0);
        const CPlayer* opponent = GetVsPlayerInfo();
        if (opponent && m_seconds == kRevealedAt)
            reveal(*opponent);
        if (m_seconds == 0)
            return opponent ? SetFail() : giveUp();
    }
    SetText(START, formatText(kStartsIn, m_seconds));
    // If the opponent has left during the pause, SetFail does nothing and the count to zero
    // decides.
    if (m_pressedAt && ga::time::GetCurTime() - *m_pressedAt > kPause)
        SetFail();
}

// Starts the bout and closes the page; without an opponent it changes nothing.
void CTheArenaFightPreparePage::SetFail()
{
    CPlayer* opponent = GetVsPlayerInfo();
    if (!opponent)
        return;
    StartBout(*opponent, FIGHTSCENESTATE_OUTLINE);
    Close();
}

// The arena has no other screen: its lobby comes back.
void CTheArenaFightPreparePage::giveUp()
{
    TNoastL(kNobody);
    Close();
    if (GetCurrentSceneID() == scene_id::kArena)
        OpenPage<CTheArenaDirectPage>();
}

// Drawing

void CTheArenaFightPreparePage::DrawUnder()
{
    DrawRole(Me(), RectOf(OWN_MODEL), m_ownPose, GetDuelYaw(Me().GetOcupation()));
    // Each picture stays for 100 ms and the four repeat after 400: at 1250 ms, 12 % 4 gives the
    // first one.
    if (m_isSearching)
        return DrawPicture(RectOf(SEARCH), m_search[ga::time::GetCurTime() / kFrame % m_search.size()].Get());
    if (CPlayer* opponent = GetVsPlayerInfo())
        DrawRole(*opponent, RectOf(OTHER_MODEL), m_otherPose, GetDuelYaw(opponent->GetOcupation()));
}
