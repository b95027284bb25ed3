/*
 * Shows the player's standing on the ladder beside the opponents he can challenge, and leads into
 * the bout. Open empties the places and sends the requests; PushPlayer then fills one place per
 * opponent and hands him, invisible, to the scene. The scene owns the opponents, so the page keeps
 * ids and looks them up when it needs them. Update counts the fights, and by that count a click on
 * an opponent leads to EnterChallengeScene or to buyFight.
 */
#include "Classes/screens/modes/arena/highladderchallengepage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/modes/arena/thearenarewardpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::console::OutputEx;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    EMBLEM = 1000,
    HELP = 1008,
    PURSE = 1009,
    ORNAMENT = 1015,
    OWN = 2000,
    POWER = 2201,
    LEVEL = 2300,
    SCORES = 2400,
    BUY = 2502,
    RANK_FRAME = 2600,
    RANK = 2601,
    REWARD = 2800,
    REWARD_TIME = 2801,
    TAKE_REWARD = 2802,
    SHOP = 2901,
    ALL_REWARDS = 2902,
    WAITING = 3000,
    NEWS = 4001,
    FIGHTS_LEFT = 5000,
    BUY_TIME = 5001,
    FIRST_OF_RULES = 9000,
    LAST_OF_RULES = 9101,
    LEAVE = 10000,
};

// Of the first opponent; the others' follow.
enum FirstId {
    MODEL = 3100,
    OPPONENT_RANK = 3200,
    OPPONENT_POWER = 3300,
    OPPONENT_NAME = 3400,
    OPPONENT_LINE = 3410,
    PORTRAIT = 3500,
    NAME_PLATE = 3600,
    FIGHT = 3900,
};
// By place. These ids don't run on as those of FirstId do, so they can't be reckoned from a first
// one.
constexpr unsigned kPowerDigits[] = {2101, 2100, 2102, 2200, 2603};

enum Text {
    kToTheMall = 30084,
    kWaits = 30705,
    kRankOf = 30814,
    kNameOf = 30815,
    kNoGold = 30825,
    kBuyFight = 30826,
    kRewardIn = 30839,
    kNeedsVip = 30950,
    kNeedsHigherVip = 30951,
    kNoneLeft = 30952,
    kFights = 32007,
    kNoFights = 32008,
    kTakeRewardFirst = 32065,
    kOwnLevel = 41058,  // and the next two: scores and power
    kOwnLevelLabel = 41061,
    kRules = 160029,
    kNoRank = 180618,
};

constexpr int kMostNews = 5;
constexpr int kHighestVip = 15;
constexpr int kAngerAtStart = 75;
constexpr unsigned kTrophy = 123;  // of image set 0

constexpr Dress kDress[] = {dress::Icon(ORNAMENT, 8, 13)};

// The request goes out just as its constructor makes it; the name is only for the console.
template <class Request>
void send(const char* name)
{
    Request request;
    OutputEx(14, "%s\n", name);
    SendMsgToServer(request);
}

// One who has never won gets the text for that whatever his rank. After a win, rank 12 gives "12",
// and 0 or less the text for no rank.
std::string ownRank(const CPlayer& player)
{
    const int rank = player.GetCurLadderRank();
    if (!player.GetIsLadderFightWinOneTime())
        return GetStringByID(kNoLadderRank);
    return rank > 0 ? std::to_string(rank) : GetStringByID(kNoRank);
}

}  // namespace

void CHighLadderChallengePage::Build()
{
    Purse purse = PurseBoxes(PURSE);
    purse.indentsAll = true;
    purse.sizedAs = 48;
    Furnish({.emblem = EMBLEM, .close = LEAVE, .help = HELP, .helpText = kRules, .purse = purse});
    Wear(kDress);
    showGroup();
    OnClick(BUY, [this] { buyFight(); });
    OnClick(SHOP, [] { OpenScoresShoppingPage(0); });
    OnClick(ALL_REWARDS, [this] { openRewards(); });
    OnClick(TAKE_REWARD, kNoSound, [] { send<Cmd::tagLadderReward>("MSG_LADDER_EVERDY_REWARD"); });
    for (unsigned i = 0; i < kPlaces; ++i) {
        const int place = static_cast<int>(i);
        // Keeps the place rather than the opponent, so a click asks about whoever stands there by
        // then.
        const auto look = [this, place] {
            const Opponent& opponent = m_opponents[place];
            RequestPlayerInfoByIdAndType(static_cast<int>(opponent.id), opponent.name, 0);
        };
        OnClick(PORTRAIT + i, look);
        OnClick(NAME_PLATE + i, look);
        OnClick(FIGHT + i, [this, place] { fight(place); });
    }
}

// A layout may leave it to the page what is seen of it: all but the rules, which the help button shows
// instead.
void CHighLadderChallengePage::showGroup()
{
    for (const auto& control : GetControls()) {
        const auto id = static_cast<unsigned>(control->GetID());
        // The page's own ids end with 5000, so 5001, the time for buying, isn't among them.
        // Controls outside both ranges, such as the leave button, are left as they are.
        const bool isOfPage = id == EMBLEM || id == EMBLEM + 1 || (id >= OWN && id <= FIGHTS_LEFT);
        if (isOfPage || (id >= FIRST_OF_RULES && id <= LAST_OF_RULES))
            control->ShowWindow(isOfPage);
        const ga::ui::CONTROL_TYPE type = control->GetType();
        // Leaves the clicks to the buttons and icons.
        if (isOfPage && type != ga::ui::CONTROL_BUTTON && type != ga::ui::CONTROL_ICON)
            MakeInert({id});
    }
}

void CHighLadderChallengePage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    GetInterface()->HideAll();
    // Must come before the list is asked for, as PushPlayer fills only places that are empty.
    ClearHighLadderAllPlayer();
    m_isWaiting = true;
    // Rank 0 goes with the empty reward. Any other rank differs from it, so the next Update
    // fetches the reward anew.
    m_rewardRank = 0;
    m_reward.Set({});
    Show(BUY_TIME, false);
    BeginPopup();
    player->SendMsgRequireMyLadderRank();
    player->SendMsgRequireMyLadderRecord();
    AskAsPlayer([](CPlayer&) { send<Cmd::tagGetLadderList>("Send msg MSG_CG_GET_LADDERLIST"); });
    CGamePromptPage::DoGamePromptGuide("guide_rongyubiduihuan_3", "");
}

// Forgets the opponents but leaves them in the scene. One who wants them gone must call
// dismissOpponents first, while their ids are still known.
void CHighLadderChallengePage::Close()
{
    ShowWindow(false);
    ClearHighLadderAllPlayer();
    m_isWaiting = false;
}

// Takes back the camp and the fight state that StartBout has set, then returns to the main game.
void CHighLadderChallengePage::Leave()
{
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_NONE;
    Me().SetCamp(1);
    Close();
    ReturnToMainLoopGame();
}

void CHighLadderChallengePage::openRewards()
{
    // Keeps none, for no opponent has the id 0.
    dismissOpponents(0);
    Close();
    OpenPage<CTheArenaRewardPage>(CTheArenaRewardPage::kOwnTier);
}

void CHighLadderChallengePage::Update()
{
    const CPlayer& player = Me();
    m_fights = CountLadderFights(player);
    Show(BUY, m_fights.left == 0);
    // The reward is built again only when the rank has changed, not at each update.
    if (m_rewardRank != player.GetCurLadderRank()) {
        m_rewardRank = player.GetCurLadderRank();
        m_reward.Set(GetLadderReward(m_rewardRank));
    }
    // True here means that today's reward has been taken, whatever the method's name suggests:
    // then the time to the next one shows, otherwise the button.
    const bool isTaken = player.IsHaveLadderRewardCanGet();
    std::string time;
    if (isTaken)
        ChangeUint2TimeStr(SecondsToLadderReward(), time);
    SetText(REWARD_TIME, isTaken ? formatText(kRewardIn, time) : "");
    Show(TAKE_REWARD, !isTaken);
}

// The opponents

void CHighLadderChallengePage::ForgetRole()
{
    // The news outlast closing and opening the page; they go only with the role.
    ClearHighLadderAllPlayer();
    ClearNews();
}

void CHighLadderChallengePage::ClearHighLadderAllPlayer()
{
    for (int place = 0; place < kPlaces; ++place) {
        m_opponents[place] = {};
        // Empties the texts and hides the buttons too, which would otherwise still show the last
        // opponent.
        showOpponent(place);
    }
}

// Removes from the scene all listed opponents but the one with the id kept. The places keep their
// ids, and one who has already left the scene is passed over.
void CHighLadderChallengePage::dismissOpponents(unsigned kept)
{
    const CScene* scene = GetCurrentScene();
    for (const Opponent& opponent : m_opponents) {
        if (opponent.id == 0 || opponent.id == kept || !scene)
            continue;
        if (CPlayer* player = scene->GetPlayerByID(opponent.id))
            player->Delete();
    }
}

void CHighLadderChallengePage::PushPlayer(std::unique_ptr<CPlayer> opponent)
{
    // The first place with id 0 is free. If none is, or there is no scene, the opponent is
    // destroyed with the pointer on return.
    const auto place = std::ranges::find(m_opponents, 0u, &Opponent::id);
    CScene* scene = GetCurrentScene();
    if (!opponent || opponent->GetID() == 0 || place == m_opponents.end() || !scene)
        return;
    // All that the page needs is copied before the move below, after which the pointer is empty.
    place->id = opponent->GetID();
    place->name = opponent->GetName();
    place->rank = opponent->GetCurLadderRank();
    place->power = static_cast<int>(opponent->GetFightPowerValue());
    // An unknown occupation leaves the model unturned from what an empty place has.
    if (const tagNewRoleInfo& looks = GetModelInfo(opponent->GetOcupation()); looks.occupation != 0)
        place->yaw = -looks.roleAngle;
    // He isn't to be seen in the scene; drawOpponent draws him on his card.
    opponent->SetVisible(false);
    scene->AddObject(std::move(opponent));
    showOpponent(static_cast<int>(place - m_opponents.begin()));
}

void CHighLadderChallengePage::showOpponent(int place)
{
    const Opponent& opponent = m_opponents[place];
    const bool isThere = opponent.id != 0;
    const auto number = static_cast<unsigned>(place);
    SetText(OPPONENT_RANK + number, isThere ? formatText(kRankOf, opponent.rank) : "");
    SetText(OPPONENT_NAME + number, isThere ? formatText(kNameOf, opponent.name) : "");
    SetText(OPPONENT_LINE + number, "");
    Show({PORTRAIT + number, NAME_PLATE + number, FIGHT + number}, isThere);
}

void CHighLadderChallengePage::SetRobitIndex(unsigned id)
{
    const auto robot = std::ranges::find(m_opponents, id, &Opponent::id);
    // Id 0 would match an empty place and is therefore ruled out. A robot in the third place gives
    // the guide "3902", the id of its fight button.
    if (id != 0 && robot != m_opponents.end())
        CGamePromptPage::DoGamePromptGuide("tianti_chooseplayer_fight_guide",
                                           std::to_string(FIGHT + (robot - m_opponents.begin())).c_str());
}

void CHighLadderChallengePage::PushHighLadderNotice(const LadderNews& news)
{
    const CPlayer* player = GetMainPlayer();
    std::string line = player ? DescribeLadderNews(news, *player) : "";
    if (line.empty())
        return;
    // The newest comes first, so a sixth line pushes out the oldest.
    m_news.push_front(std::move(line));
    if (m_news.size() > kMostNews)
        m_news.pop_back();
}

// Fighting

void CHighLadderChallengePage::fight(int place)
{
    // The count is that of the last Update.
    if (m_fights.left > 0)
        EnterChallengeScene(place);
    else
        buyFight();
}

void CHighLadderChallengePage::EnterChallengeScene(int place)
{
    CPlayer* player = GetMainPlayer();
    CScene* scene = GetCurrentScene();
    if (!player || !scene)
        return;
    // A waiting reward has to be taken before the next fight, even if fights are left.
    if (!player->IsHaveLadderRewardCanGet())
        return Tell(kTakeRewardFirst);
    if (place < 0 || place >= kPlaces)
        return;
    const unsigned id = m_opponents[place].id;
    // The place may be empty, or its opponent gone from the scene; either ends it here, with the
    // page still open.
    CPlayer* opponent = id != 0 ? scene->GetPlayerByID(id) : nullptr;
    if (!opponent || !scene->GetScript())
        return;
    // Before Close, which wipes the ids. The chosen opponent is spared, so the pointer to him
    // stays good for StartBout.
    dismissOpponents(id);
    Close();
    StartBout(*opponent, FIGHTSCENESTATE_LADDER);
    player->SetNq(kAngerAtStart);
}

// Nothing is sold while a free fight remains. Then the purchases left are checked before the gold:
// with none left, the VIP offer comes even to one who couldn't pay. At a price of 50, 49 gold only
// brings the notice.
void CHighLadderChallengePage::buyFight()
{
    if (m_fights.isAnyFree)
        return;
    if (m_fights.purchasesLeft == 0)
        return offerVip();
    if (Me().GetGold() < m_fights.price)
        return Tell(formatText(kNoGold, m_fights.price));
    AskToPay(formatText(kBuyFight, m_fights.price, m_fights.purchasesLeft), m_fights.price, [] {
        // Fetched again, because the player may be gone by the time the question is answered.
        if (CPlayer* buyer = GetMainPlayer())
            buyer->BuyLadderChallengeTime();
    });
}

void CHighLadderChallengePage::offerVip()
{
    const int level = Me().GetVipLevel();
    // The highest level has nothing more to gain, so no mall is offered. Level 3 is told of level
    // 4, and level 0 gets a text without a number.
    if (level >= kHighestVip)
        return Tell(kNoneLeft);
    Ask(level > 0 ? formatText(kNeedsHigherVip, level + 1) : GetStringByID(kNeedsVip),
        [] { OpenCShoppingMallPage(0); }, {.yes = kToTheMall});
}

// Drawing

void CHighLadderChallengePage::DrawUnder()
{
    // The ground comes first, since all that follows is painted over it.
    DrawPicture(GetRect(), m_ground.Get(), 0xFF304762);
    DrawPanel(RectOf(WAITING), "StaticNormal3");
    DrawIcon(RectOf(OWN), 28, 0);
    drawOwn(Me());
    for (int place = 0; place < kPlaces; ++place)
        drawOpponent(place);
    drawNews();
    if (m_isWaiting)
        drawWaiting();
}

void CHighLadderChallengePage::drawOwn(const CPlayer& player)
{
    constexpr float kMargin = 15, kGap = 5;
    constexpr TextStyle kLabel = {.colour = kWhite, .align = Align::Left};
    constexpr TextStyle kValue = {.colour = kWhite, .align = Align::Right};
    // The order is bound to the texts: the first line takes label 41061 and value 41058, the
    // second 41062 and 41059, the third 41063 and 41060.
    const std::pair<Id, int64_t> lines[] = {{LEVEL, player.GetRoleLevel()},
                                            {SCORES, player.GetVarInt("TOTALSCORES")},
                                            {POWER, player.GetFightPowerValue()}};
    int text = 0;
    for (const auto& [id, number] : lines) {
        RECTF line = RectOf(id);
        DrawText(kOwnLevelLabel + text, line, kLabel);
        // Narrowed only after the label is drawn, so it affects the value and the trophy alone.
        line.right -= kMargin;
        const std::string value = formatText(kOwnLevel + text++, number);
        DrawText(value, line, kValue);
        if (id != SCORES)
            continue;
        const RECTF trophy = IconIn(line, 0, kTrophy);
        // Moves the trophy to the left of the value: if the line ends at 200 and the value is 40
        // wide, the trophy ends at 155.
        DrawIcon(Moved(trophy, line.right - TextWidth(value, kValue) - kGap - trophy.right, 0), 0, kTrophy);
    }
    DrawIcon(RectOf(RANK_FRAME), 28, 9);
    RenderCharToPicNum(ownRank(player), RectOf(RANK));
}

void CHighLadderChallengePage::drawOpponent(int place)
{
    Opponent& opponent = m_opponents[place];
    if (opponent.id == 0)
        return;
    const auto number = static_cast<unsigned>(place);
    DrawPicture(RectOf(PORTRAIT + number), m_card.Get());
    DrawIcon(RectOf(OPPONENT_POWER + number), 25, 69);
    DrawDigits(opponent.power, RectOf(kPowerDigits[place]), {.step = 1});
    const CScene* scene = GetCurrentScene();
    // Looked up at each drawing, as the scene may have dropped him. The card then stays, without a
    // model.
    if (CPlayer* player = scene ? scene->GetPlayerByID(opponent.id) : nullptr)
        DrawRole(*player, RectOf(MODEL + number), opponent.pose, opponent.yaw);
}

void CHighLadderChallengePage::drawNews()
{
    constexpr TextStyle kNews = {.colour = kGoldText, .hasTags = true};
    const RECTF& first = RectOf(NEWS);
    float y = first.top;
    for (const std::string& line : m_news) {
        DrawText(line, first.left, y, kNews);
        // The list grows upwards: the newest line stands at the control, and each older one higher
        // by the text's height and the control's. With 20 and 8 that is 28.
        y -= TextHeight(kNews) + first.Height();
    }
}

void CHighLadderChallengePage::drawWaiting()
{
    constexpr float kSize = 100, kTurn = 0.1f;  // degrees a ms
    constexpr unsigned kWheel = 43;             // of image set 5
    const RECTF wheel = CentredIn(RectOf(WAITING), kSize, kSize);
    // 3600 ms make exactly 360 degrees, so the wheel doesn't jump when the remainder starts again
    // at 0; after 900 ms it stands at 90.
    DrawIcon(wheel, 5, kWheel, {.angle = static_cast<float>(ga::time::GetCurTime() % 3600) * kTurn});
    // A rectangle without height, at the upper edge of the wheel.
    DrawText(GetStringByID(kWaits), {wheel.left, wheel.right, wheel.top, wheel.top},
             {.level = Level::Upper, .outline = kBlack});
}

void CHighLadderChallengePage::DrawOver()
{
    drawFightsLeft();
    m_reward.Draw(RectOf(REWARD), {.flow = Flow::Centred});
    // The same condition by which Update shows the button, so the light doesn't appear without it.
    if (!Me().IsHaveLadderRewardCanGet())
        m_light.Draw(RectOf(TAKE_REWARD));
}

void CHighLadderChallengePage::drawFightsLeft()
{
    DrawPanel(RectOf(FIGHTS_LEFT), "StaticNormal8");
    DrawText(formatText(m_fights.left > 0 ? kFights : kNoFights, m_fights.left), RectOf(FIGHTS_LEFT));
    // It may lie on that line.
    if (ga::ui::Control& buy = Get<ga::ui::Control>(BUY); buy.IsVisible())
        buy.Render();
}
