/*
 * Shows the mercenary who fights beside the main player and brings him back after a fall. Update
 * looks him up by m_id, refreshes his texts and notes in m_fellAt when he fell; drawHead reads the
 * same time to show how long he still lies. He returns after 15 s, or sooner if the player taps
 * his head and pays. While there is no mercenary, the tap opens the partner page and a hint points
 * to the place.
 */
#include "Classes/screens/social/partners/mercenarynamebarpage.h"

#include <algorithm>

#include "Classes/data/occupations.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/social.h"
#include "Classes/openers/talk.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/social/partners/companion_bar.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/social/mercenaries.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::time::GetCurTime;

namespace {

// Its texts lie among the ids of the second bar, so both bars have to name their six controls one
// by one.
constexpr CompanionBar kBar(1000, 1001, 1002, 2003, 2004, 2005);
constexpr CompanionBar kSecondBar(2000, 2001, 2002, 2006, 2007, 2008);  // nobody's

enum Text { kIsAlive = 30432, kOffer = 30454, kNoGold = 30457, kHasFallen = 30462 };

constexpr unsigned kReturn = 15'000, kAlarm = 2000, kFireworkTime = 3000;  // ms
constexpr unsigned kBlink = 300, kHintDelay = 500;
constexpr int kHints = 3;

RECTF mirrored(const RECTF& rect)
{
    return {rect.right, rect.left, rect.top, rect.bottom};
}

}  // namespace

void ReLiveMercenary(int id)
{
    constexpr uint32_t kMercenaryAi = 99;
    const CScene* scene = GetCurrentScene();
    // Mercenaries are found among the scene's monsters, not its players.
    CPlayer* mercenary = scene ? scene->FindMonsterById(static_cast<unsigned>(id)) : nullptr;
    if (!mercenary || !GetMainPlayer())
        return;
    if (mercenary->GetHP() != 0)
        return TNotify(kIsAlive);
    // He gets full health and a place beside the main player, and loses his old buffs before his
    // AI starts again. With health above 0, the next Update clears m_fellAt.
    mercenary->SetHP(mercenary->GetMaxHP());
    const kmVec2 place = GetMainPlayer()->GetArroundPos(1);
    mercenary->SetPosXY(place.x, place.y);
    mercenary->DeleteAllBuffer();
    mercenary->CancelHardStraight();
    mercenary->StartAAI(kMercenaryAi);
    CallPage(&CMercenaryNameBarPage::PlayReLiveSuccEffect, mercenary->GetID());
}

void CMercenaryNameBarPage::Build()
{
    Show(kSecondBar.head, false);
    TellOfCompanion(*this, kSecondBar, nullptr);
    m_firework.Load("particles_effect/yanhua.plist");
    // Loaded but silent until PlayReLiveSuccEffect restarts it.
    m_firework.Stop();
}

void CMercenaryNameBarPage::Open()
{
    TellOfCompanion(*this, kBar, nullptr);
    ScaleCompanionTexts(*this, kBar);
    m_hint.Restart();
    m_hintsLeft = kHints;
    m_openedAt = GetCurTime();
    ShowWindow(true);
}

void CMercenaryNameBarPage::CheckState() const
{
    if (CPlayer* player = GetMainPlayer())
        player->ExcuteScriptFunction("c_check_yongbingstate", m_id);
}

// Forgets the number of the question but leaves its box open, unlike forgetQuestion.
void CMercenaryNameBarPage::Reset()
{
    m_id = 0;
    m_fellAt.reset();
    m_question.reset();
    m_returnedAt.reset();
}

void CMercenaryNameBarPage::SetMercenaryId(unsigned id)
{
    if (!GetCurrentScene())
        return;
    // Has to come first, as it sets m_id to 0. Open then brings back the three hints and their
    // delay.
    Reset();
    m_id = id;
    Open();
}

void CMercenaryNameBarPage::PlayReLiveSuccEffect(unsigned id)
{
    // 0 is refused on its own because it would match m_id while there is no mercenary.
    if (id == 0 || id != m_id)
        return;
    m_firework.Restart();
    m_returnedAt = GetCurTime();
}

CPlayer* CMercenaryNameBarPage::GetMercenary() const
{
    const CScene* scene = GetCurrentScene();
    // Looked up at each call; the pointer isn't kept, since he can vanish from the scene.
    return scene && m_id != 0 ? scene->FindMonsterById(m_id) : nullptr;
}

void CMercenaryNameBarPage::Update()
{
    if (GetGameState() != E_FIGHTLOOP)
        return;
    if (!GetCurrentScene() || Me().IsMeInTeam())
        return Close();
    // A talk stops the watching but leaves m_fellAt alone, so its time counts towards his return.
    if (IsTalking())
        return;
    const CPlayer* mercenary = GetMercenary();
    TellOfCompanion(*this, kBar, mercenary);
    // Once he is gone from the scene his id is given up, and the place counts as empty until
    // SetMercenaryId is called again.
    if (mercenary)
        watch(*mercenary);
    else
        m_id = 0;
}

// He comes back by himself after a while.
void CMercenaryNameBarPage::watch(const CPlayer& mercenary)
{
    if (mercenary.GetHP() > 0) {
        m_fellAt.reset();
        // Once he is alive there is nothing left to pay for, so an open question goes too.
        return forgetQuestion();
    }
    // Set by the first Update that finds him without health and left alone by later ones: a fall
    // seen at 40000 ms ends at 55000.
    if (!m_fellAt)
        m_fellAt = GetCurTime();
    if (GetCurTime() - *m_fellAt >= kReturn)
        ReLiveMercenary(static_cast<int>(m_id));
}

void CMercenaryNameBarPage::forgetQuestion()
{
    const CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    // The box is shared, so it is closed only while it still shows this very question.
    if (m_question && box && box->GetMessageNumber() == *m_question)
        ClosePage<CMsgBoxPage>();
    m_question.reset();
}

// A finger on his head

void CMercenaryNameBarPage::TouchOneMercenary()
{
    // Any tap here ends the automatic fight, even with a living mercenary, for whom nothing else
    // happens.
    CallPage(&CMainScenePage::EndAutoFight);
    const CPlayer* mercenary = GetMercenary();
    if (!mercenary)
        OpenPage<CPartnerSystemPage>(GetCurrentSceneID(), 0, 0, CSceneSelectPage::kFromFight);
    else if (mercenary->GetHP() == 0)
        offerRelive(*mercenary);
}

void CMercenaryNameBarPage::offerRelive(const CPlayer& mercenary)
{
    const int price = GetCompanionRelivePrice(Me());
    // The price must not be negative: without its sign it would exceed what anybody has.
    if (Me().GetGold() < static_cast<unsigned>(price))
        return TNotify(kNoGold);
    // The answer comes later, so the main player is looked up again and the mercenary is known by
    // id alone.
    AskToPay(formatText(kOffer, price), price, [id = static_cast<int>(mercenary.GetID())] {
        if (CPlayer* buyer = GetMainPlayer())
            buyer->ReLiveMercenary(id);
    });
    if (const CMsgBoxPage* box = GetPage<CMsgBoxPage>())
        m_question = box->GetMessageNumber();
}

// Drawing

void CMercenaryNameBarPage::Draw()
{
    // DrawUnder sets up the touch area, so while nothing is drawn the head can't be tapped either.
    if (GetGameState() == E_FIGHTLOOP && !IsTalking())
        Page::Draw();
}

void CMercenaryNameBarPage::DrawUnder()
{
    const bool isHeld = Touchable(
        RectAround({kBar.frame, kBar.head, kBar.orb}), [this] { TouchOneMercenary(); }, Fires::OnTap,
        kButtonSound);
    const CPlayer* mercenary = GetMercenary();
    if (!mercenary)
        return DrawIcon(Grow(RectOf(kBar.head), isHeld ? -7 : -5, isHeld ? -12 : -10), 5, 46);
    drawHead(*mercenary, isHeld);
    DrawCompanionHealth(*this, kBar, *mercenary);
}

void CMercenaryNameBarPage::drawHead(const CPlayer& mercenary, bool isHeld)
{
    const auto& [imageSet, icon] = GetModelInfo(mercenary.GetOcupation()).circleHead;
    const RECTF head = Grow(RectOf(kBar.head), isHeld ? 10.0f : 0.0f);
    // Goes by m_fellAt instead of his health, so the look changes together with the countdown in
    // watch.
    if (!m_fellAt)
        return DrawIcon(mirrored(head), imageSet, icon);
    DrawIcon(mirrored(head), imageSet, icon, 0x80FFFFFF);
    const unsigned since = GetCurTime() - *m_fellAt;
    {
        // The full head covers the pale one as time passes: after 6 of 15 s over 0.4 of its
        // height. The block ends the clip before the text is drawn.
        const Clip back({head.left, head.right, head.top, head.top + Ratio(since, kReturn) * head.Height()});
        DrawIcon(mirrored(head), imageSet, icon);
    }
    DrawText(kHasFallen, head, {.colour = 0xFF856F6D, .scale = isHeld ? 1.0f : 0.8f, .outline = kBlack});
    // On for 300 ms and off for 300 ms, during the first 2 s after the fall.
    if (since < kAlarm && since / kBlink % 2 == 0)
        DrawIcon(RectOf(kBar.head), 0, 96, 0x80FFFFFF);
}

void CMercenaryNameBarPage::DrawOver()
{
    if (m_returnedAt && GetCurTime() - *m_returnedAt < kFireworkTime)
        m_firework.DrawAt(Centre(RectOf(kBar.frame)));
    drawHint();
}

void CMercenaryNameBarPage::drawHint()
{
    if (m_hintsLeft == 0 || GetCurTime() - m_openedAt <= kHintDelay)
        return;
    // A mercenary ends the hints until the page is opened again.
    if (GetMercenary()) {
        m_hintsLeft = 0;
        return;
    }
    const RECTF& head = RectOf(kBar.head);
    // A square by the head's height; at 70 units the scale is (70 + 20) / 90 = 1.
    m_hint.DrawAround(RectAt(head.left, head.top, head.Height(), head.Height()), (head.Height() + 20) / 90);
    // A hint counts once it has played to its end, so the third one is shown in full.
    if (m_hint.HasPlayed()) {
        m_hint.Restart();
        --m_hintsLeft;
    }
}
