/*
 * Runs the arena against copies of other players, from entering the scene to the start of a bout.
 * From elsewhere, Open just requests the scene; Arrive, called once it is loaded, asks for the
 * list. ShowOpponents then hands the opponents to the scene and keeps their ids, by which they are
 * looked up again at each use. A tap on a card that has slid into place leads to fight, which
 * removes the others. Close gives way to the main scene page, whereas TrueClose leaves the arena.
 */
#include "Classes/screens/modes/arena/jingjichangpage2.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/ranks.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;

class CMainScenePage;
class CPlayersinfoPage;

namespace {

enum Id {
    TITLE = 1000,
    RANK_FRAME = 2000,
    RANK_CAPTION = 2001,
    RANK = 2002,
    FIGHTS_LEFT = 9000,
    BUY = 9001,
    LAST_FIGHT = 9002,
    PAUSE = 9003,
    END_PAUSE = 9004,
    CLOSE = 10000,
    ROW = 10001,
};

// Of the first card; each further one's are so much higher.
enum CardId { PORTRAIT = 3000, FIGHT, NAME, POWER, FACE };
// Card 2 has its FIGHT control at 2 * 1000 + 3001 = 5001. Five cards reach up to 7004, below the
// ids from 9000 on that belong to the page itself.
constexpr unsigned kNextCard = 1000;
constexpr unsigned kCardIds[] = {PORTRAIT, FIGHT, NAME, POWER, FACE};

enum Text {
    kRankOf = 30108,
    kRankCaption = 30109,
    kLastFight = 30112,
    kNobody = 30113,
    kFightsLeft = 30114,
    kPause = 30116,
    kWaits = 30436,
    kReallyEndPause = 30446,
    kReallyBuy = 30448,
    kMustPause = 30449,
    kNoFights = 30467,
};

constexpr int kFightPrice = 20, kPausePrice = 3;  // gold
constexpr int kTapSound = 28;
constexpr unsigned kSlide = 1500;  // ms

constexpr Dress kDress[] = {
    dress::Shade(0xD0000000).In(Dress::Layer::Under),
    dress::Frame(9005, "StaticNormal5"),
};

constexpr ButtonLook kTitle = {.icon = 113, .grow = 10};
constexpr ButtonLook kBuyButton = {.icon = 48, .grow = 10};
constexpr ButtonLook kPauseButton = {.icon = 49, .grow = 10};

// Seconds until he may fight again.
int pauseLeft(const CPlayer& player)
{
    // In seconds: a fight 150 s ago leaves 450, one 600 s ago or more leaves 0.
    constexpr unsigned kLength = 600;
    const auto lastFight = static_cast<unsigned>(player.GetVarInt("LAST_ARENA_FIGHT_TIME"));
    // Unsigned on purpose of the comparison below: a last fight that lies ahead of the clock wraps
    // to a huge number and counts as no pause.
    const unsigned passed = GetServerClock().calendar() - lastFight;
    return passed < kLength ? static_cast<int>(kLength - passed) : 0;
}

// Occupations 1 and 3 share one script, 2 and 4 the other. For the rest there is none, and fight
// then starts no script.
const char* scriptOf(const CPlayer& fighter)
{
    const int occupation = fighter.GetOcupation();
    return occupation == 1 || occupation == 3   ? "monster_lua/ArenaSoldier.lua"
           : occupation == 2 || occupation == 4 ? "monster_lua/ArenaMaster.lua"
                                                : nullptr;
}

// Null without a scene or once he has left it, so callers have to test the result.
CPlayer* find(unsigned id)
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetPlayerByID(id) : nullptr;
}

}  // namespace

bool OpenOfflineArena()
{
    return CallPage(&CJingJiChangPage2::Arrive);
}

void CJingJiChangPage2::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kButtonSound, [this] { TrueClose(); });
}

// Coming and going

void CJingJiChangPage2::Open()
{
    const bool isThere = GetCurrentSceneID() == scene_id::kArena;
    // Whoever is already in the arena skips the question whether he is kept where he is. Otherwise
    // IsKeptHere is handed another call of Open.
    if (!GetMainPlayer() || (!isThere && IsKeptHere([this] { Open(); })))
        return;
    // Set before the scene is requested, because Arrive checks for this state.
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_OUTLINE;
    if (isThere)
        return RequestList();
    m_isAwaited = true;
    RequestEnterScene(scene_id::kArena, 0, 0, 1);
}

bool CJingJiChangPage2::Arrive()
{
    // The exchange uses up the flag even if the state has changed meanwhile, so one request is
    // answered by one arrival at most.
    if (!std::exchange(m_isAwaited, false) || GetRoleState().m_eFightSceneState != FIGHTSCENESTATE_OUTLINE)
        return false;
    m_opponents.clear();  // they were in the last scene
    RequestList();
    return true;
}

void CJingJiChangPage2::Close()
{
    Page::Close();
    if (GetMainPlayer())
        OpenPage<CMainScenePage>();
}

// Calls Page::Close rather than its own Close, which would open the main scene page on the way
// out.
void CJingJiChangPage2::TrueClose()
{
    // Has to happen while the arena is still the current scene, since the opponents are looked up
    // there.
    dismissOpponents();
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_NONE;
    Page::Close();
    ReturnToMainLoopGame();
}

void CJingJiChangPage2::RequestList()
{
    // Until ShowOpponents resets this, DrawUnder writes the waiting text in place of the cards.
    m_isWaiting = true;
    ClosePage<CMainScenePage>();
    BeginPopup();
    AskServer<Cmd::tagOfflineOpponents>();
    // The pause is reckoned by the server's clock, see pauseLeft.
    SendSynServerTime();
}

// The opponents

void CJingJiChangPage2::ShowOpponents(std::vector<std::unique_ptr<CPlayer>> opponents)
{
    // Without a scene there is nobody to take the opponents, and they are freed together with the
    // vector.
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    dismissOpponents();
    m_isWaiting = false;
    // Starts the slide of the cards.
    m_shownAt = ga::time::GetCurTime();
    // Cut before sorting: of seven, the first five in the order of arrival stay, whatever their
    // ranks.
    if (opponents.size() > kPlaces)
        opponents.resize(kPlaces);
    for (std::unique_ptr<CPlayer>& opponent : opponents) {
        opponent->SetVisible(false);
        // Id and rank are read before the move, which hands the opponent over to the scene.
        m_opponents.push_back({opponent->GetID(), opponent->m_arena.rank});
        scene->AddObject(std::move(opponent));
    }
    // Equal ranks keep the order in which they came.
    std::ranges::stable_sort(m_opponents, {}, &Opponent::rank);
    if (m_opponents.empty())
        TNotify(kNobody);
}

// Takes the others out of the scene, but forgets the kept one too: m_opponents is empty
// afterwards. The default of 0 keeps nobody.
void CJingJiChangPage2::dismissOpponents(unsigned kept)
{
    for (const Opponent& opponent : m_opponents) {
        if (CPlayer* player = opponent.id != kept ? find(opponent.id) : nullptr)
            player->Delete();
    }
    m_opponents.clear();
}

// Refuses without a fight left or during the pause, and does nothing if the opponent has gone. The
// id comes by value, as the list it was taken from is emptied here.
void CJingJiChangPage2::fight(unsigned id)
{
    if (Me().GetVarInt("ARENA_CHANCE") < 1)
        return TNotify(kNoFights);
    if (pauseLeft(Me()) > 0)
        return TNotify(kMustPause);
    CPlayer* opponent = find(id);
    if (!opponent)
        return;
    // The chosen one is spared, so the pointer found above stays good for the calls below.
    dismissOpponents(id);
    Close();
    // Who gives up or has won is rid of him.
    CallPage(&CTheArenaFightPreparePage::AddVsPlayerInfo, *opponent);
    StartBout(*opponent, FIGHTSCENESTATE_OUTLINE);
    if (const char* script = scriptOf(*opponent))
        opponent->StartScript(script);
}

void CJingJiChangPage2::buyFight()
{
    if (MayPayGold(kFightPrice))
        AskToPay(kReallyBuy, kFightPrice, [] {
            // Looked up when the player consents, since he may be gone by then.
            if (CPlayer* player = GetMainPlayer())
                player->BuyArena();
        });
}

void CJingJiChangPage2::endPause()
{
    // Once the pause has run out by itself, there is nothing to pay for.
    if (pauseLeft(Me()) > 0 && MayPayGold(kPausePrice))
        AskToPay(formatText(kReallyEndPause, kPausePrice), kPausePrice, [] {
            if (CPlayer* payer = GetMainPlayer())
                payer->CleanArenaCD();
        });
}

// The cards

bool CJingJiChangPage2::haveCardsArrived() const
{
    return ga::time::GetCurTime() - m_shownAt >= kSlide;
}

// Places the cards anew at each update. They start together 300 left of the row and arrive
// together after 1500 ms, as those further right have a longer way to go.
void CJingJiChangPage2::moveCards()
{
    constexpr float kOverlap = 36, kStart = -300;
    const auto count = static_cast<float>(m_opponents.size());
    const float width = RectOf(FIGHT).Width();
    const float slid =
        std::min(static_cast<float>(ga::time::GetCurTime() - m_shownAt) / static_cast<float>(kSlide), 1.0f);
    // The way of the first card. Five cards 200 wide in a row of 1000 give 500 - (500 - (180 -
    // 108)) + 300 = 372, which ends at 72. The others follow 164 apart, and the last ends at 928,
    // so the margins are equal.
    float way = RectOf(ROW).Width() / 2 - (width / 2 * count - (kOverlap * count - 3 * kOverlap)) - kStart;
    for (unsigned card = 0; card < kPlaces; ++card) {
        const unsigned first = card * kNextCard;
        const float x = RectOf(ROW).left + kStart + way * slid;
        // Measured from where the card is now, so rounding to whole steps does not add up over the
        // frames. The same step moves its five controls, which keeps them together.
        const int step = static_cast<int>(std::round(x - RectOf(first + FIGHT).left));
        for (const unsigned id : kCardIds) {
            Get<ga::ui::Control>(first + id).MoveWindow(step, 0);
            // The controls stay hidden during the slide, and for places without an opponent.
            Show(first + id, card < m_opponents.size() && haveCardsArrived());
        }
        way += width - kOverlap;
    }
}

void CJingJiChangPage2::Update()
{
    const CPlayer& player = Me();
    moveCards();
    std::string pause;
    ChangeUint2TimeStr(pauseLeft(player), pause);
    SetText(FIGHTS_LEFT, formatText(kFightsLeft, player.GetVarInt("ARENA_CHANCE")));
    SetText(LAST_FIGHT, formatText(kLastFight, player.GetVarInt("ARENA_LAST_WIN")));
    SetText(PAUSE, formatText(kPause, pause));
}

// Drawing

void CJingJiChangPage2::DrawUnder()
{
    drawOwn(Me());
    // The player's own part above is drawn while waiting as well, so he can buy a fight or end the
    // pause meanwhile.
    if (m_isWaiting)
        return DrawText(kWaits, ScreenRect(), {.colour = kGoldText});
    for (unsigned card = 0; card < m_opponents.size(); ++card)
        drawOpponent(m_opponents[card], card * kNextCard);
}

void CJingJiChangPage2::drawOwn(const CPlayer& player)
{
    constexpr float kDigitStep = 30;
    const auto button = [this](unsigned id, const ButtonLook& look, Action action) {
        const bool isHeld = Touchable(RectOf(id), std::move(action), Fires::OnTap, kTapSound);
        DrawButton(RectOf(id), look, isHeld ? ButtonState::Held : ButtonState::Normal);
    };
    // Looks and sounds like a button, but a tap leads nowhere.
    button(TITLE, kTitle, [] {});
    DrawIcon(RectOf(RANK_FRAME), 25, 12);
    button(BUY, kBuyButton, [this] { buyFight(); });
    button(END_PAUSE, kPauseButton, [this] { endPause(); });
    DrawText(kRankCaption, RectOf(RANK_CAPTION),
             TextStyle{.colour = kGoldText, .outline = kBlack}.FromCorner());
    const RECTF digit = IconIn(RectOf(RANK), 5, 50, 1.5f);
    // The step is a multiple of the digit's width: 30 / 40 = 0.75 sets the digits 30 apart. The
    // test avoids dividing by a width of 0.
    DrawDigits(player.m_arena.rank, digit,
               {.step = digit.Width() > 0 ? kDigitStep / digit.Width() : 1, .align = Align::Centre});
}

void CJingJiChangPage2::drawOpponent(Opponent& opponent, unsigned card)
{
    // The turn of 27 degrees takes 27 / 0.045 = 600 ms from the moment the cards have arrived; 300
    // ms after it he stands at -76.5.
    constexpr float kFrom = -90, kTo = -63, kTurn = 0.045f;  // degrees, a ms
    constexpr TextStyle kRank = {.colour = 0xFFD47C25, .scale = 0.9f};
    constexpr TextStyle kName = {.colour = kGoldText, .scale = 0.8f};
    constexpr TextStyle kPower = {.colour = 0xFFDB1AC7, .scale = 0.9f, .align = Align::Left};
    CPlayer* player = find(opponent.id);
    if (!player)
        return;
    const RECTF& place = RectOf(card + FIGHT);
    const std::string rank = formatText(kRankOf, opponent.rank);
    const RECTF rankLine = {place.left, place.right, place.top, place.top + TextHeight(kRank)};
    const bool hasArrived = haveCardsArrived();
    bool isHeld = false, isLookedAt = false;
    // Cards on the move have no touch areas, so neither a fight nor a look at the player can be
    // set off by them.
    if (hasArrived) {
        isLookedAt = Touchable(
            RectOf(card + PORTRAIT),
            [id = opponent.id] { RequestPlayerInfoByIdAndType(static_cast<int>(id), "", 0); }, Fires::OnTap,
            kTapSound);
        // Captures the id, not the entry, because fight empties the list that holds it.
        isHeld = Touchable(
            place, [this, id = opponent.id] { fight(id); }, Fires::OnTap, kTapSound);
    }
    DrawPicture(RectOf(card + FACE), m_card.Get(), isHeld ? 0xFFFF0000 : kWhite);
    DrawRun({{.text = rank}, {.icon = 41}}, rankLine, isLookedAt ? kRank.Scaled(1.2f) : kRank);
    if (!IsPageOpen<CPlayersinfoPage>()) {
        const float turned =
            hasArrived ? kTurn * static_cast<float>(ga::time::GetCurTime() - m_shownAt - kSlide) : 0;
        DrawRole(*player, RectOf(card + PORTRAIT), opponent.pose, std::min(kFrom + turned, kTo),
                 hasArrived ? "s000" : "r001");
    }
    const std::string power = std::to_string(player->GetFightPowerValue());
    const RECTF& line = RectOf(card + POWER);
    const RECTF emblem = IconIn(line, 0, 193, 0.9f);
    // Centres emblem and number as one: around x 500, an emblem of 40 and a text of 60 begin at
    // 450.
    const float left = Centre(line).x - (emblem.Width() + TextWidth(power, kPower)) / 2;
    DrawIcon(Moved(emblem, left - emblem.left, 0), 0, 193, 0xFFFF0000);
    DrawText(power, {left + emblem.Width(), line.right, line.top, line.bottom}, kPower);
    DrawText(formatText("%s(lv.%d)", player->GetName(), player->GetRoleLevel()), RectOf(card + NAME), kName);
}
