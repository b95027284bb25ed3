/*
 * Shows four bosses who take turns, counts their times down and sends the player to fight the one
 * who is there. The server's text comes in through OpenEliteBossPage, and InitData must have
 * filled m_bosses before Open chooses a slot. Update then runs the clock each second and rewrites
 * the button from the chosen boss. When the next boss arrives, it asks the server for fresh turns,
 * which come back the same way. A fight passes the checks in fight, then those in ContinueFight,
 * before the request goes out.
 */
#include "Classes/screens/modes/bosses/elitebosspage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/modes.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/equipment/xiangqianpage.h"
#include "Classes/screens/modes/mode_page.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/crystals.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/ui/manager.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    HELP = 1008,
    PANEL = 2000,
    SLOT = 2001,
    HEAD = 2002,
    NAME = 2003,
    NICKNAME = 2004,
    REWARD = 2005,
    MODEL = 2006,
    REWARDS_LEFT = 2007,
    NOTE = 2008,
    FIGHT = 2009,
    GROUND = 2010,
};

enum Text {
    kTitle = 41071,
    kIsRefused = 124002,
    kIsTooYoung = 180170,
    kRewardsLeft = 180585,
    kFight = 180586,
    kComesIn = 180599,
    kIsAway = 180601,
    kIsPunished = 180606,
    kLacksCrystal = 180652,
    kFightAnyway = 180653,
    kInlayOne = 180654,
    kHasNoWeapon = 180655,
    kHasNoHole = 180656,
    kRewardsADay = 185017,  // a number
    kNote = 187032,
    kUntilThen = 192000,
};

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Picture(GROUND, "interfacetexture/bj_10.png"),
};

// Parts the two ways to tell a time: 3599 seconds are counted down as kComesIn, 3600 go to the
// hour text. showState and countDown must agree on it.
constexpr unsigned kAnHour = 3600;

}  // namespace

void OpenEliteBossPage(const char* turns)
{
    CEliteBossPage* page = GetPage<CEliteBossPage>();
    const Json data = Json::parse(turns);
    if (!page || !data)
        return;
    // Asked before Close, after which IsVisible no longer tells that the player had the page open.
    const bool isWanted = page->IsVisible() || IsStillWanted(*page);
    if (page->IsVisible())
        page->Close();
    // Bad data leaves the page closed, even if it was open a moment ago. Good data for a page that
    // nobody wants is kept but not shown.
    if (!page->InitData(data))
        TNotify(kIsRefused);
    else if (isWanted)
        page->Open();
}

void CEliteBossPage::Build()
{
    Furniture furniture = ModeFurniture(kTitle);
    furniture.purse.indentsAll = true;
    Furnish(furniture);
    KeepTapReach();
    Wear(kDress);
    OnClick(HELP, kNoSound, [] { ShowHelp(GetBossHelp(BossMode::kElite)); });
    OnClick(FIGHT, kNoSound, [this] { fight(); });
}

bool CEliteBossPage::InitData(const Json& turns)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !GetEliteBossListTable() || !GetFightBossListTable())
        return false;

    // Filled aside and moved into m_bosses only once everything has been read, so a refusal leaves
    // the former turns whole.
    std::array<BossListInfo, 4> bosses;
    // Slot i holds boss i + 1, as the server counts them from 1. ContinueFight relies on this
    // order.
    for (int i = 0; i < std::ssize(bosses); ++i)
        bosses[i] = {GetEliteBoss(i + 1)};
    // A time counts only for somebody.
    const auto read = [&](const char* who, const char* when, auto note) {
        const Json boss = turns[who], time = turns[when];
        const int id = boss.number();
        // With four bosses, 1 to 4 are somebody; 0 or 5 is nobody and marks no slot.
        const bool isSomebody = id >= 1 && id <= std::ssize(bosses);
        if (isSomebody && time)
            note(bosses[id - 1], time.number<unsigned>());
        // The boss's key must be there in any case, the time only for somebody: id 0 without a
        // time passes, id 2 without one fails the whole text.
        return boss && (time || !isSomebody);
    };
    const auto comesLater = [](BossListInfo& boss, unsigned time) { boss.laterTime = time; };
    const bool isWhole = read("curbossid", "curbosstime",
                              [](BossListInfo& boss, unsigned time) {
                                  boss.isCurrent = true;
                                  boss.currentTime = time;
                              }) &&
                         read("firstbosstype", "firstbosstime",
                              [](BossListInfo& boss, unsigned time) {
                                  boss.isNext = true;
                                  boss.nextTime = time;
                              }) &&
                         read("secondbosstype", "secondbosstime", comesLater) &&
                         read("threebosstype", "threebosstime", comesLater) &&
                         read("fourbosstype", "fourbosstime", comesLater);
    if (!isWhole)
        return false;

    m_bosses = std::move(bosses);
    m_rewardsLeft = GetBossRewardsLeft(*player, kRewardsADay, "BOSS_FIGHT_CREAM_REWARDS_NUM");
    // The new times count from now, so seconds that passed before must not be taken off them.
    m_ticker.Restart();
    m_isOutdated = false;
    return true;
}

void CEliteBossPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // Starts at the boss who can be fought, or at the first slot when there is none: boss 3 gives
    // slot 2.
    const auto current = std::ranges::find_if(m_bosses, &BossListInfo::isCurrent);
    choose(current == m_bosses.end() ? 0 : static_cast<int>(current - m_bosses.begin()));
    BeginPopup();
}

void CEliteBossPage::choose(int slot)
{
    m_chosen = slot;
    showState();
}

void CEliteBossPage::showState()
{
    const BossListInfo& boss = chosen();
    std::string text, time;
    // The order matters, as a boss may carry several marks: being here wins over coming next, and
    // that over a later time. With no mark and a later time of 0 he is away.
    if (boss.isCurrent)
        text = GetStringByID(kFight);
    else if (boss.isNext && boss.nextTime < kAnHour) {
        SetTimetoStr(boss.nextTime, time, false);
        text = formatText(kComesIn, time);
    } else if (boss.isNext || boss.laterTime != 0) {
        SetTimetoStrHour(boss.isNext ? boss.nextTime : boss.laterTime, time);
        text = time + GetStringByID(kUntilThen);
    } else
        text = GetStringByID(kIsAway);
    SetText(FIGHT, text);
    // This alone doesn't guard the fight; fight looks at isCurrent again.
    Enable(FIGHT, boss.isCurrent);
}

void CEliteBossPage::Update()
{
    // Catches up when several seconds passed since the last call, taking one off for each tick.
    while (m_ticker.Ticks()) {
        countDown();
        showState();
    }
    // The answer brings the page to the front, so what covers it comes first.
    if (m_isOutdated && ga::ui::Manager::GetInstance()->GetPopUpDialog() == this) {
        // Cleared before asking, so that one arrival sends one request and not one for each
        // Update.
        m_isOutdated = false;
        AskServer("notify_requestelitebossdata");
    }
}

void CEliteBossPage::countDown()
{
    for (BossListInfo& boss : m_bosses) {
        if (boss.isCurrent) {
            // The times are unsigned: taking off no more than what is left keeps 0 at 0 instead of
            // wrapping to a huge number.
            boss.currentTime -= std::min(boss.currentTime, 1u);
            if (boss.currentTime == 0)
                boss.isCurrent = boss.isNext = false;
        }
        // A time of an hour or more stays as the server told it.
        if (boss.isNext && boss.nextTime < kAnHour) {
            boss.nextTime -= std::min(boss.nextTime, 1u);
            if (boss.nextTime == 0) {
                // Marks the turns as outdated too, since they don't tell who comes after him;
                // Update asks for new ones.
                boss.isCurrent = m_isOutdated = true;
                boss.isNext = false;
            }
        }
    }
}

// The fight

void CEliteBossPage::fight()
{
    if (!chosen().isCurrent)
        return;
    // The checks go from what only a notice can answer to what the player can settle, and the
    // first that fails ends the attempt.
    if (Me().GetRoleLevel() < chosen().level)
        return TNotify(kIsTooYoung);
    if (Me().IsMeInTeam())
        return AskToLeaveTeam();
    // Nothing to ask when CheckHaveJiShi holds: the fight goes on without the box.
    if (CheckHaveJiShi())
        return ContinueFight();
    // Who closes the box doesn't fight.
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
        // Yes leads to inlaying a crystal and sends no request; no goes on to the fight without
        // one.
        box->Open(
            GetStringByID(kLacksCrystal), EMSG_YESNO, [this] { inlayCrystal(); }, [this] { ContinueFight(); },
            kInlayOne, kFightAnyway);
        box->ShowClose();
    }
}

void CEliteBossPage::ContinueFight()
{
    // The punishment belongs to the scene of the chosen boss, so another boss may still be open to
    // the player.
    if (const float seconds = GetPunishTime(chosen().sceneId); seconds > 0)
        return TNotify3(formatText(kIsPunished, ga::math::saturate<int>(seconds)).c_str());
    // Hands over ContinueFight itself as the way to go on, so a resumed attempt checks the
    // punishment again before it sends anything.
    if (IsKeptHere([this] { ContinueFight(); }))
        return;
    Cmd::tagFightEliteBoss request;
    // Slots count from 0 and bosses from 1: slot 2 asks for boss 3.
    request.bossId = static_cast<uint32_t>(m_chosen + 1);
    SendMsgToServer(request);
}

void CEliteBossPage::inlayCrystal()
{
    const CPlayer* player = GetMainPlayer();
    // A missing player ends in the same notice as a missing weapon.
    const CGoods* weapon = player ? player->GetWeapon() : nullptr;
    if (!weapon)
        return TNotify(kHasNoWeapon);
    if (!weapon->checkEGP(EGP_HOLE_WEAPEAN))
        return TNotify(kHasNoHole);
    constexpr int kWorn = 1;
    OpenPage<CXiangQianPage>(weapon->GetUUID(), kWorn);
}

// Drawing

void CEliteBossPage::DrawUnder()
{
    for (int slot = 0; slot < std::ssize(m_bosses); ++slot)
        drawSlot(slot);
    // Twice the scale that BossView takes by default.
    constexpr float kWhole = 1;
    m_view.Draw(chosen().model, RectOf(MODEL), kWhole);
    // These may stand before him.
    DrawPanel(RectOf(REWARDS_LEFT), "StaticNormal8");
    DrawText(formatText(kRewardsLeft, m_rewardsLeft), RectOf(REWARDS_LEFT), {.colour = kWhite});
    DrawText(kNote, RectOf(NOTE),
             {.colour = kWhite, .scale = 0.8f, .align = Align::Left, .level = Level::Lower});
}

void CEliteBossPage::drawSlot(int index)
{
    constexpr TextStyle kLine = {.colour = kWhite, .align = Align::Left, .level = Level::Lower};
    const BossListInfo& boss = m_bosses[index];
    // The controls are laid out for slot 0 only; the others move by whole slot heights: with 120
    // each, slot 2 moves by -240.
    const auto place = [&](unsigned control) {
        return Moved(RectOf(control), 0, -RectOf(SLOT).Height() * static_cast<float>(index));
    };
    // Goes through choose and not just m_chosen, so that the fight button changes with the slot.
    Touchable(place(SLOT), [this, index] { choose(index); });
    DrawPanel(place(SLOT), index == m_chosen ? "StaticNormal7" : "StaticNormal6", 16);
    DrawIcon(place(HEAD), boss.headSet, boss.headIcon);
    DrawText(boss.name, place(NAME), kLine);
    DrawText(boss.nickname, place(NICKNAME), kLine.Scaled(0.9f));
    DrawGoodsRow(*this, boss.rewards, place(REWARD),
                 {.flow = Flow::Left, .gap = 10, .cell = {.count = CountStyle::None}});
}
