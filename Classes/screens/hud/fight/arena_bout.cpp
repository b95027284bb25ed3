/*
 * Runs a duel frame by frame: Begin arms it, Update frees the fighter once the countdown has
 * ended, then looks for a knockout or a vanished opponent and opens the reward page. The knockout
 * and the leaving share one event time, from which Update measures the delay before the result.
 * showResult stamps a second time, the end, and while the bout still runs Update sends the player
 * back 10 seconds after it. Outside of the duel scene, or with no bout running, Update and Draw do
 * nothing.
 */
#include "Classes/screens/hud/fight/arena_bout.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/screens/modes/arena/jingjichangrewardpage.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

enum ResultKind { kByKnockout = 1, kByLeaving = 2 };

constexpr int kOpponentLeft = 40033;
constexpr unsigned kKnockoutTime = 2000, kWaitTime = 10000;  // ms
constexpr size_t kLongestName = 127;

// Null outside of the arena.
const CScene* duelScene()
{
    return GetCurrentSceneID() == scene_id::kDuel ? GetCurrentScene() : nullptr;
}

}  // namespace

ArenaBout::ArenaBout(Page& page) : m_alarm(page, "interfacetexture/quan_5.png") {}

void ArenaBout::Open()
{
    // Begin doesn't clear these, so a new bout needs Open first: an end time more than 10 seconds
    // old would make Update finish it in its first frame.
    m_bArenaResultShown = m_bArenaTimeOut = m_bArenaDead = false;
    m_dwArenaEndTime.reset();
}

void ArenaBout::Begin()
{
    m_bArenaFight = true;
    m_bArenaStarted = false;
    m_nArenaResult = 0;
}

void ArenaBout::SetResult(int result)
{
    m_nArenaResult = result;
    // A result of 0 withdraws the mark, so that a later one can be shown; other values leave it as
    // it is.
    m_bArenaResultShown &= result != 0;
}

void ArenaBout::SetEnemyName(const char* name)
{
    // A null name keeps the one before, and a long one is cut at 127 bytes.
    if (name)
        m_szEnemyName = std::string_view(name).substr(0, kLongestName);
}

void ArenaBout::PopReward()
{
    m_bArenaTimeOut = false;
    showResult(true, CallPage(&CJingJiChangeEnemyHpPage::GetEnemyName), kByLeaving);
}

void ArenaBout::showResult(bool isWon, const std::string& enemy, int kind)
{
    m_dwArenaEndTime = GetCurTime();
    OpenPage<CJingJiChangRewardPage>(isWon, enemy, kind);
    SetUpDaoShu(kWaitTime, 10);
}

bool ArenaBout::Update(CPlayer& player)
{
    const CScene* scene = m_bArenaFight ? duelScene() : nullptr;
    if (!scene)
        return false;
    const bool isCounting = GetShowReadyGo();
    // Done once in a bout: without m_bArenaStarted, a hold put on him during the fight would be
    // lifted too.
    if (!isCounting && player.IsInCannotMove() && !m_bArenaStarted)
        free(player);
    if (const CPlayer* opponent = scene->GetOtherPlayer())
        watchOpponent(player, *opponent, isCounting);
    else
        missOpponent(isCounting);

    // Taken after the opponent is checked, since a knockout noted in this very frame must count
    // from 0 and not from the old event time.
    const unsigned sinceEvent = GetCurTime() - m_dwArenaEventTime;
    // The result may arrive later than the knockout, so this waits for both the 2000 ms and a
    // nonzero result.
    if (m_bArenaDead && sinceEvent >= kKnockoutTime && !m_bArenaResultShown && m_nArenaResult != 0) {
        m_bArenaResultShown = true;
        showResult(m_nArenaResult > 0, "", kByKnockout);
    }
    if (m_bArenaTimeOut && sinceEvent > kWaitTime) {
        m_bArenaTimeOut = m_bArenaFight = false;
        ClosePage<CMsgBoxPage>();
        showResult(true, m_szEnemyName, kByLeaving);
    }
    if (!m_dwArenaEndTime || GetCurTime() - *m_dwArenaEndTime < kWaitTime)
        return false;
    m_bArenaFight = false;
    SetUpDaoShu(0, 0);
    player.SetHP(player.GetMaxHP());
    player.SetMP(player.GetMaxMP());
    ReturnToMainLoopGame();
    return true;
}

void ArenaBout::free(CPlayer& player)
{
    CallPage(&CJingJiChangeMyHpPage::SetShowBar, true);
    GetGameView().EnableCameraFollowPlayer(true);
    player.BeginHardStraight(0);
    player.BeginCannotMove(0);
    m_bArenaStarted = true;
}

void ArenaBout::watchOpponent(const CPlayer& player, const CPlayer& opponent, bool isCounting)
{
    CallPage(&CJingJiChangeEnemyHpPage::SetEnemyPlayerId, opponent.GetID());
    if (!IsPageOpen<CJingJiChangeEnemyHpPage>())
        OpenPage<CJingJiChangeEnemyHpPage>();
    if (!isCounting && !IsPageOpen<CJingJiChangeEnemyHpPage>()) {
        CallPage(&CJingJiChangeMyHpPage::SetShowBar, true);
        ShowJingJiChangHpPage(1);
    }
    // Only the first frame with a fighter at 0 health counts; otherwise the event time would move
    // on in each frame and the result would never come.
    if (!m_bArenaDead && (opponent.GetHP() == 0 || player.GetHP() == 0)) {
        m_bArenaDead = true;
        TimeRadioEffect(0.1f, kKnockoutTime);
        m_dwArenaEventTime = GetCurTime();
    }
}

// His bar shows that he has been there.
void ArenaBout::missOpponent(bool isCounting)
{
    // Without his bar he may simply not have arrived yet. The other tests keep the message from
    // opening twice, or after a knockout or a result.
    if (!IsPageOpen<CJingJiChangeEnemyHpPage>() || m_bArenaTimeOut || m_bArenaDead || m_dwArenaEndTime ||
        IsPageOpen<CJingJiChangRewardPage>() || IsPageOpen<CMsgBoxPage>())
        return;
    m_bArenaTimeOut = true;
    m_dwArenaEventTime = GetCurTime();
    if (isCounting)
        SetShowReadyGo(0, 0);
    OpenPage<CMsgBoxPage>(ga::language::GetStringByID(kOpponentLeft), EMSG_OK, QuitOk, nullptr);
}

void ArenaBout::Draw(const CPlayer& player)
{
    const CScene* scene = m_bArenaFight ? duelScene() : nullptr;
    if (!scene || player.GetHP() > player.GetMaxHP() / 6)
        return;
    // Falls by 5 in each frame from 255 to 5 and then starts again, a cycle of 51 frames.
    m_alarmAlpha = m_alarmAlpha > 5 ? m_alarmAlpha - 5 : 255;
    const CPlayer* opponent = scene->GetOtherPlayer();
    if (opponent && opponent->GetHP() != 0 && player.GetHP() != 0)
        DrawPicture(ScreenRect(), m_alarm.Get(), WithAlpha(kWhite, static_cast<unsigned>(m_alarmAlpha)));
}
