/*
 * Shows how a bout, a trial or a boss fight has ended, and leads the player out of it. The openers
 * share begin, which wipes the last result, and then put in their own text and settings before
 * showing the page. The button runs leave, which chooses the way back by scene, game state and
 * fight state, in that order, and in some cases restores the fighter first.
 */
#include "Classes/screens/modes/arena/jingjichangrewardpage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/modes/arena/bout.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CJingJiChangeMyHpPage;
class CMsgBoxPage;

namespace {

enum Id { BANNER = 1000, LINE = 2000, LEAVE = 3000 };

enum Text {
    kTrialWon = 10641,
    kTrialLost = 10642,
    kLeave = 30136,
    kGained = 30460,
    kGainedMore = 30466,
    kWon = 40030,
    kLost = 40031,
    kBeat = 40032,
    kBack = 40034,
    kFirst = 180116,
    kSecond = 180117,
    kTimes = 180121,
    kBossRank = 180133,
};

constexpr int kLeaveSound = 28;

// The row of the table of rewards that holds a rank.
int rowOfRank(int rank)
{
    // Ranks up to 10 have a row of their own, the next ones share: 7 gives row 7, 15 gives row 20,
    // 35 gives row 50.
    return rank <= 10 ? rank : rank <= 20 ? 20 : rank <= 50 ? 50 : rank < 100 ? 100 : 101;
}

}  // namespace

void OpenJingJiChangRewardPage(bool isWon, int gained, int second)
{
    OpenPage<CJingJiChangRewardPage>(isWon, gained, second);
}

void CJingJiChangRewardPage::Build()
{
    constexpr Dress kDress[] = {dress::Shade()};
    Center();
    Wear(kDress);
    OnClick(LEAVE, kLeaveSound, [this] { leave(); });
}

// False without a main player, in which case the last result stays as it was. Settings such as
// m_kind and m_drawsLots have to be made after this call, because it resets them.
bool CJingJiChangRewardPage::begin(bool isWon, int caption)
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return false;
    m_line.clear();
    m_moreLines.clear();
    SetText(LINE, "");
    m_kind = kPlain;
    m_drawsLots = false;
    m_banner.Set(isWon ? "interfacetexture/zhandoushengli.png" : "interfacetexture/zhandoushibai.png");
    // A caption of 0 leaves the text the button already has.
    if (caption)
        SetText(LEAVE, GetStringByID(caption));
    return true;
}

void CJingJiChangRewardPage::Open(bool isWon, const std::string& enemy, int kind)
{
    if (!begin(isWon, kBack))
        return;
    m_kind = kind;
    // A kind other than these two leaves the line empty.
    if (kind == kByKnockout)
        m_line = GetStringByID(isWon ? kWon : kLost);
    else if (kind == kByLeaving)
        m_line = formatText(kBeat, enemy);
    BeginPopup();
}

void CJingJiChangRewardPage::OpenBasicExericseReward(bool isWon, int kind, int value)
{
    // A negative value is tested before begin, so it neither plays the sound nor wipes anything.
    if (value < 0 || !begin(isWon))
        return;
    // Written into the control rather than m_line, which stays empty here. Kind 1 takes the text
    // of a trial won, 2 that of one lost; others show nothing.
    SetText(LINE, kind == 1 || kind == 2 ? formatText(kind == 1 ? kTrialWon : kTrialLost, value) : "");
    BeginPopup();
}

void CJingJiChangRewardPage::Open(bool isWon, int gained, int second)
{
    if (!begin(isWon, kLeave))
        return;
    CCopyActivityTallyPage::DeletData();
    // After a bout with a star, the opponent is removed and no gains are listed. Otherwise both
    // gains share one line, and those of 0 or less are left out.
    if (GetRoleState().m_eFightSceneState == FIGHTSCENESTATE_STAR) {
        if (CPlayer* star = Me().GetEnemy())
            star->Delete();
    } else {
        if (gained > 0)
            m_line = formatText(kGained, gained);
        if (second > 0)
            m_line += formatText(kGainedMore, second);
    }
    BeginPopup();
}

void CJingJiChangRewardPage::Open(bool isWon, const BossReward& reward)
{
    if (reward.rank <= 0 || !begin(isWon, kLeave))
        return;
    // After a win over a boss, the button draws lots instead of leading away.
    m_drawsLots = isWon;
    m_line = formatText(kBossRank, reward.value, reward.rank);
    for (const auto& [text, count] : {std::pair(kFirst, reward.first), std::pair(kSecond, reward.second)})
        if (count > 0)
            m_moreLines.push_back(formatText("%s  %d", GetStringByID(text), count));
    const zConfigTable* table = GetWorldBossRewardTable();
    // Without the table no goods are listed. The row comes from the rank and the column from the
    // position: the first of the goods is looked up under name1.
    for (size_t i = 0; table && i < reward.goods.size(); ++i) {
        const Goods goods(table->cell(rowOfRank(reward.rank), formatText("name%d", i + 1)), reward.goods[i]);
        if (goods && goods.count > 0)
            m_moreLines.push_back(formatText("%s%s%d", goods.GetName(), GetStringByID(kTimes), goods.count));
    }
    BeginPopup();
}

void CJingJiChangRewardPage::Close()
{
    Page::Close();
    m_kind = kPlain;
    m_drawsLots = false;
}

// Leaving

void CJingJiChangRewardPage::leave()
{
    // Copied first, because Close resets the member.
    const bool drawsLots = m_drawsLots;
    Close();
    // Ends here, so this way does not return to the main loop.
    if (drawsLots)
        return AskAsPlayer(&CPlayer::BossChouJiang);
    // Comes before the look at the fight state, so a duel ends this way whatever that state is.
    if (GetCurrentSceneID() == scene_id::kDuel) {
        CallPage(&CMainScenePage::SetArenaResult, 0);
        ClosePage<CMsgBoxPage>();
        SetUpDaoShu(0, 0);
        return goBack(true);
    }
    if (GetGameState() == E_SPIDERCAVE)
        return goBack(true);
    switch (GetRoleState().m_eFightSceneState) {
        case FIGHTSCENESTATE_STAR:
            CMercenaryPage2::SetTiaoZhanMingXingPlayer(nullptr);
            goBack(false);
            // Comes after goBack, so the arena page is opened once the return has been called for.
            return GetInterface()->ShowJingJiChangPage();
        case FIGHTSCENESTATE_OUTLINE:
            // The player stays in the arena; just his own bar goes.
            ClosePage<CJingJiChangeMyHpPage>();
            return;
        case FIGHTSCENESTATE_NONE:
        case FIGHTSCENESTATE_LADDER:
            return goBack(true);
        default:
            return goBack(false);
    }
}

void CJingJiChangRewardPage::goBack(bool isHealed)
{
    if (isHealed)
        RestoreFighter(Me());
    ReturnToMainLoopGame();
}

// Drawing

void CJingJiChangRewardPage::DrawOver()
{
    DrawPicture(RectOf(BANNER), m_banner.Get());
    const RECTF& line = RectOf(LINE);
    DrawText(m_line, line,
             {.colour = m_kind != kPlain ? 0xFFFFCC00 : kWhite, .level = Level::Lower, .hasTags = true});
    // The further lines stack upwards from the main one: with its top at 400 and a height of 30,
    // the first is at 370 and the second at 340.
    for (size_t i = 0; i < m_moreLines.size(); ++i)
        DrawText(m_moreLines[i], line.left, line.top - static_cast<float>(i + 1) * line.Height(),
                 {.colour = kWhite, .hasTags = true});
}
