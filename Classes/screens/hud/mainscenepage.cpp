/*
 * Runs the page that lies over a fight by passing each event on to a set of pieces: Build makes
 * them, Open readies them for the player, and Update and Draw lead them through the frame. A talk
 * comes first: while it lasts the arena, the potion and the skill buttons stand still, and a
 * finger on the potion isn't noted. Touches are remembered by their id from press to release. The
 * switch for auto fight lies in the role state, outside the pieces, so replacing them doesn't
 * change it. Whatever reaches a piece needs Build to have run.
 */
#include "Classes/screens/hud/mainscenepage.h"

#include <cmath>

#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/fight/arena_bout.h"
#include "Classes/screens/hud/fight/auto_fight_button.h"
#include "Classes/screens/hud/fight/charge_bar.h"
#include "Classes/screens/hud/fight/potion_button.h"
#include "Classes/screens/hud/fight/signs.h"
#include "Classes/screens/hud/fight/skill_buttons.h"
#include "Classes/screens/hud/fight/story_talk.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/language.h"

// Declared only, since keepShown needs the types just to find their pages and handles both as
// plain dialogs.
class CGetItemPage;
class CNameBarPage;

using ga::ui::Control;
using ga::ui::Manager;

namespace {

// The goods, the charge bar, the boss tip and the combo use their controls only as places to draw
// at; QTE and AUTO_FIGHT also take clicks.
enum ControlId : unsigned {
    COMBO = 2000,
    GO_ARROW = 2001,
    QTE = 8006,
    AUTO_FIGHT = 8009,
    GOT_GOODS = 9000,
    CHARGE_BAR = 9003,
    BOSS_TIP = 9004,
};

// By occupation, from 1 on.
constexpr int kQteSkills[] = {11, 30, 51, 71};

// Null for an id without one.
const char* textOf(int id)
{
    const char* text = ga::language::GetStringByID(id);
    return *text ? text : nullptr;
}

// Ids of 0 and below mean no aside and aren't looked up.
const char* asideOf(int id)
{
    return id > 0 ? textOf(id) : nullptr;
}

// Hiding takes the finger from a page, so one that stays is left alone.
template <class Other>
void keepShown(bool show)
{
    if (ga::ui::Dialog* page = GetPageDialog<Other>(); page && page->IsVisible() != show)
        page->ShowWindow(show);
}

}  // namespace

// Kept together so that ForgetRole can drop the state of all of them at once by making a new set.
struct CMainScenePage::Pieces {
    explicit Pieces(Page& page)
        : skills(page), potion(page), autoFight(page, AUTO_FIGHT), talk(page), arena(page)
    {
    }

    SkillButtons skills;
    PotionButton potion;
    AutoFightButton autoFight;
    StoryTalk talk;
    ChargeBar charge;
    BossTip bossTip;
    NewSkillMark newSkill;
    FlyInGoods goods;
    ArenaBout arena;
};

// Constructor and destructor stand here because the unique_ptr can destroy Pieces only where the
// struct is complete.
CMainScenePage::CMainScenePage() = default;
CMainScenePage::~CMainScenePage() = default;

void CMainScenePage::Build()
{
    m_pieces = std::make_unique<Pieces>(*this);
    for (const unsigned id : {8000, 8001, 8002})
        Show(id, false);
    Show(QTE, false);
    OnClick(QTE, kNoSound, [this] { strikeQte(); });
    OnClick(AUTO_FIGHT, kNoSound, [this] { switchAutoFight(); });
}

void CMainScenePage::Open()
{
    CPlayer* player = GetMainPlayer();
    // Opening it twice must not ready the pieces again, as that would clear goods that still fly
    // in.
    if (IsVisible() || !player)
        return;
    if (GetCurrentSceneID() == scene_id::kDuel) {
        // The place decides where he looks: x 10.7 is cut to 10 and gives 1, x 9.9 is cut to 9 and
        // gives -1.
        player->SetDir(std::trunc(player->GetPosX()) == 10 ? 1 : -1);
        player->SetCamp(2);
    }
    m_bAngerBtnDown = false;
    m_pieces->goods.Clear();
    m_pieces->arena.Open();
    // The wish to keep the layout is read and cleared in one step, so it holds for a single Open.
    m_pieces->skills.Open(*player, std::exchange(m_bKeepSkillLayout, false));
    m_pieces->autoFight.Open();
    m_pieces->potion.Open(*player);
    ShowWindow(true);
}

void CMainScenePage::Close()
{
    ShowWindow(false);
    m_pieces->arena.Stop();
    // Written straight to the role state, because SetIsAutoFight would go on to apply the switch
    // to the AI.
    GetRoleState().m_bAutoFight = false;
}

void CMainScenePage::Reset()
{
    m_fingers = {};
    m_pieces->skills.LetGo();
    GetRoleState().m_bAutoFight = false;
}

void CMainScenePage::ForgetRole()
{
    // Ended while its piece still exists, for the next line destroys the old set.
    m_pieces->talk.End();
    m_pieces = std::make_unique<Pieces>(*this);
    m_bKeepSkillLayout = false;
}

void CMainScenePage::OnHidden()
{
    // A finger may lift while the page is hidden; an id kept here would have its button drawn as
    // held afterwards.
    m_fingers = {};
    m_pieces->skills.LetGo();
}

// The frame

void CMainScenePage::Update()
{
    CPlayer& player = Me();
    Pieces& pieces = *m_pieces;
    // Set anew each frame, so what EnableQTE and strikeQte show or hide lasts only as long as the
    // QTE itself agrees.
    Show(QTE, IsQTEIsEnable());
    // The talk moves on before the checks of IsTalking below, so they go by its state in this
    // frame.
    pieces.talk.Update();
    keepShown<CNameBarPage>(!IsTalking() && GetGameState() != E_JINGJICHANG);
    keepShown<CGetItemPage>(false);
    // Repeated in each frame of a talk, so no skill button stays held through it.
    if (IsTalking())
        return pieces.skills.LetGo();
    // A true from the arena closes the page, and the potion and the skills get no update in that
    // frame.
    if (pieces.arena.Update(player))
        return Close();
    pieces.potion.Update(player);
    pieces.skills.Update(player, pieces.arena.IsRunning());
}

void CMainScenePage::Draw()
{
    const CPlayer& player = Me();
    Pieces& pieces = *m_pieces;
    pieces.goods.Draw(RectOf(GOT_GOODS));
    pieces.talk.Draw();
    // A talk that fills the page also covers what is drawn in other talks: auto fight, the arrow
    // and the boss tip.
    if (StoryTalk::FillsPage())
        return;
    if (!IsTalking()) {
        pieces.arena.Draw(player);
        pieces.potion.Draw(player, m_fingers.potion.has_value());
        // The bar goes below the page's own controls, and its sparks above them.
        pieces.charge.Draw(RectOf(CHARGE_BAR));
        Page::Draw();
        pieces.charge.DrawSparks(RectOf(CHARGE_BAR));
        pieces.skills.Draw(player);
        DrawMonsterArrows(player);
    }
    pieces.autoFight.Draw(m_fingers.autoFight.has_value());
    RenderGoGoGo(Get<Control>(GO_ARROW));
    if (!IsTalking() && pieces.skills.GetLayout() == SkillButtons::Layout::Normal)
        pieces.newSkill.RenderOpenNewSkillAnim(*this);
    pieces.bossTip.Draw(RectOf(BOSS_TIP));
}

// Fingers

ga::ui::PointHit CMainScenePage::PtInWindowRect(POINTF point) const
{
    return IsVisible() && m_pieces && m_pieces->skills.Covers(point) ? ga::ui::POINT_INSIDE
                                                                     : Page::PtInWindowRect(point);
}

bool CMainScenePage::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Page::TouchBegan(touch);
    if (IsEditMode() || Manager::GetInstance()->IsEditMode() || PathAStar::IsEditMode())
        return false;
    const POINTF point = touch.current;
    // Stands before the check for a talk, so a touch on a skill button ends auto fight during a
    // talk, too.
    if (m_pieces->skills.Covers(point))
        EndAutoFight();
    if (!IsVisible() || IsTalking())
        return taken;
    // One id for each button: if finger 4 presses the potion after finger 3, only the release of 4
    // counts.
    if (m_pieces->potion.Covers(point))
        m_fingers.potion = touch.id;
    else if (m_pieces->autoFight.Covers(point))
        m_fingers.autoFight = touch.id;
    return taken;
}

bool CMainScenePage::TouchEnded(const platform::Touch& touch)
{
    const bool taken = Page::TouchEnded(touch);
    // Asked before forget clears the id. The finger must also lift over the potion, so sliding off
    // it calls the touch back. Auto fight needs no such test, as its control has a click handler.
    const bool isPotion = m_fingers.potion == touch.id && m_pieces->potion.Covers(touch.current);
    forget(touch);
    if (isPotion)
        TouchAddHPBt(true);
    return taken;
}

bool CMainScenePage::TouchCancelled(const platform::Touch& touch)
{
    forget(touch);
    return Page::TouchCancelled(touch);
}

void CMainScenePage::forget(const platform::Touch& touch)
{
    for (std::optional<int>* finger : {&m_fingers.potion, &m_fingers.autoFight}) {
        // An empty optional equals no id, so a button without a finger is passed over.
        if (*finger == touch.id)
            finger->reset();
    }
}

// Talks

void CMainScenePage::SetMainPlayerTalkText(const char* text, const char* side)
{
    m_pieces->talk.ShowPlayer(text, side);
    if (IsAutoFight())
        EndAutoFight();
}

void CMainScenePage::SetMainPlayerTalkText(int textId, int sideId)
{
    SetMainPlayerTalkText(textOf(textId), asideOf(sideId));
}

void CMainScenePage::SetMonsterTalkText(const char* name, const char* text, int monsterId, const char* side)
{
    m_pieces->talk.ShowSpeaker(name, text, monsterId, side);
    if (IsAutoFight())
        EndAutoFight();
}

void CMainScenePage::SetMonsterTalkText(int nameId, const char* text, int monsterId, const char* side)
{
    SetMonsterTalkText(textOf(nameId), text, monsterId, side);
}

void CMainScenePage::SetMonsterTalkText(int nameId, int textId, int monsterId, int sideId)
{
    SetMonsterTalkText(textOf(nameId), textOf(textId), monsterId, asideOf(sideId));
}

void CMainScenePage::SetFullScreenTalkText(int textId)
{
    // Unlike the talks of the player and of monsters, this one leaves auto fight as it is.
    m_pieces->talk.ShowFullScreen(textOf(textId));
}

void CMainScenePage::AddFixPosTalkText(int textId, int x, int y, unsigned ms, unsigned colour)
{
    m_pieces->talk.AddFixed(ga::language::GetStringByID(textId), x, y, ms, colour);
}

void CMainScenePage::EndTalk()
{
    m_pieces->talk.End();
    // Set before the state is entered again, since that can open this page, and Open uses the flag
    // up. Outside the fight loop it becomes false, and the buttons start afresh.
    m_bKeepSkillLayout = GetGameState() == E_FIGHTLOOP;
    SetGameState(GetGameState());
}

bool CMainScenePage::ShowTalkEnd()
{
    m_pieces->talk.ShowTalkEnd();
    return true;
}

bool CMainScenePage::IsShowTalkEnd() const
{
    return m_pieces->talk.IsShowTalkEnd();
}

// Skills

bool CMainScenePage::IsCanUseThisSkill(int skillId)
{
    return SkillButtons::IsCanUseThisSkill(skillId);
}

void CMainScenePage::SetNuState()
{
    m_pieces->skills.SetNuState();
}

void CMainScenePage::ReastSkillShowNoTouch()
{
    m_pieces->skills.Unlock();
}

void CMainScenePage::BlinkSkill(int button)
{
    m_pieces->skills.BlinkSkill(button);
}

void CMainScenePage::SetRenderOpenNewSkillAnim(unsigned controlId, unsigned anim)
{
    m_pieces->newSkill.Set(controlId, anim);
}

void CMainScenePage::EnableQTE()
{
    Show(QTE, true);
}

void CMainScenePage::strikeQte()
{
    if (IsTalking())
        return;
    if (const CShape* target = GetQTEDestShape()) {
        // Type and id are copied first, so nothing reads the target through its pointer once the
        // skill has begun.
        const ShapeRef aim{target->GetType(), target->GetID()};
        // Occupation 1 gives index 0 and skill 11, occupation 4 gives skill 71. Occupation 0 would
        // be -1, which turns into a huge size_t and fails the check, so no skill is used.
        if (const auto index = static_cast<size_t>(Me().GetOcupation() - 1); index < std::size(kQteSkills))
            Me().UseSkill(kQteSkills[index]);
        // Asked only after UseSkill, so that a skill just begun is the one locked on the target.
        if (CSkill* skill = Me().GetCurSkill())
            skill->SetLockDestShape(aim.type, aim.id);
    }
    // Reached without a target as well, so a press always ends the QTE.
    FinishQTESkill();
    Show(QTE, false);
}

void CMainScenePage::BeginXuli(unsigned ms)
{
    m_pieces->charge.Begin(ms);
}

void CMainScenePage::EndXuli()
{
    m_pieces->charge.End();
}

// Auto fight

void CMainScenePage::switchAutoFight()
{
    if (!IsTalking())
        m_pieces->autoFight.Click(m_pieces->skills.GetLayout() != SkillButtons::Layout::Normal);
}

void CMainScenePage::SetIsAutoFight(bool on)
{
    // The switch must be set first, because Apply is given no value.
    GetRoleState().m_bAutoFight = on;
    BeginAutoFight();
}

void CMainScenePage::BeginAutoFight()
{
    AutoFightButton::Apply();
}

void CMainScenePage::EndAutoFight()
{
    SetIsAutoFight(false);
}

bool CMainScenePage::CheckShowAutoFight()
{
    return AutoFightButton::CheckShowAutoFight();
}

void CMainScenePage::ShowAutoFightBt(bool show)
{
    m_pieces->autoFight.Show(show);
}

// The potion

void CMainScenePage::SetShowBuyHP(bool on)
{
    m_pieces->potion.SetShowBuyHP(on);
}

void CMainScenePage::TouchAddHPBt(bool isTouch)
{
    m_pieces->potion.TouchAddHPBt(isTouch);
}

void CMainScenePage::SetRenderAddHp(int hp, int mp)
{
    m_pieces->potion.SetRenderAddHp(hp, mp);
}

// Signs

void CMainScenePage::ShowBossTip(unsigned ms)
{
    m_pieces->bossTip.Show(ms);
}

void CMainScenePage::GetGoods(const char* key)
{
    m_pieces->goods.Add(key ? key : "");
}

void CMainScenePage::RenderBattleNum()
{
    // The combo is drawn apart from Draw, so here a missing player has to be expected.
    if (const CPlayer* player = GetMainPlayer())
        DrawCombo(*player, RectOf(COMBO));
}

// The arena

void CMainScenePage::BeginArenaBout()
{
    m_pieces->arena.Begin();
}

void CMainScenePage::SetArenaResult(int result)
{
    m_pieces->arena.SetResult(result);
}

void CMainScenePage::SetEnemyName(const char* name)
{
    m_pieces->arena.SetEnemyName(name);
}

void CMainScenePage::PopReward()
{
    m_pieces->arena.PopReward();
}

// Openers

void QuitOk()
{
    CallPage(&CMainScenePage::PopReward);
}

void StopAutoFight()
{
    CallPage(&CMainScenePage::EndAutoFight);
}

void TouchAddHPBt(bool isTouch)
{
    CallPage(&CMainScenePage::TouchAddHPBt, isTouch);
}
