/*
 * Shows two bosses that the player pays goods to summon and then goes to fight. The opener parses
 * a script's JSON, InitData() turns it into two slots, and the page opens only if it was up
 * already or is still wanted. A tap on a slot moves m_chosen, and the button, the model, the hours
 * and the summons left follow that index. The button summons a boss who isn't there yet, or enters
 * the scene of one who is. A paid summons sends a request and sets up a further call to the server
 * for new boss data.
 */
#include "Classes/screens/modes/bosses/summonbosspage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/modes.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/modes/mode_page.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    HELP = 1008,
    PANEL = 2000,
    SLOT = 2001,
    HEAD = 2002,
    BOSS_TITLE = 2003,
    REWARD = 2004,
    PRICE_GROUND = 2005,
    PRICE = 2006,
    LINE = 2007,
    REWARDS_LEFT = 2008,
    ACT = 2009,
    MODEL = 2010,
    GROUND = 2011,
};

enum Text {
    kTitle = 41068,
    kSummon = 41069,
    kIsClosed = 41070,
    kEnter = 41072,
    kIsTooYoung = 180170,
    kRewardsLeft = 180585,
    kSummonsLeft = 180592,
    kReallySummon = 180597,
    kNoSummonsLeft = 180598,
    kLacksGoods = 180703,
    kRewardsADay = 185016,  // a number
};

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Picture(GROUND, "interfacetexture/bj_10.png"),
};

constexpr int kMallOfGoods = 2;

}  // namespace

void OpenSummonBossPage(const char* bosses)
{
    CSummonBossPage* page = GetPage<CSummonBossPage>();
    const Json data = Json::parse(bosses);
    if (!page || !data)
        return;
    // Asked before the page closes, for afterwards IsVisible() could no longer tell that the
    // player had it in front of him.
    const bool isWanted = page->IsVisible() || IsStillWanted(*page);
    if (page->IsVisible())
        page->Close();
    // InitData() stands first so that the slots are stored even when the page isn't wanted now. If
    // it refuses the data, a page that was closed above stays closed.
    if (page->InitData(data) && isWanted)
        page->Open();
}

void CSummonBossPage::Build()
{
    Furnish(ModeFurniture(kTitle));
    KeepTapReach();
    Wear(kDress);
    OnClick(HELP, kNoSound, [] { ShowHelp(GetBossHelp(BossMode::kSummoned)); });
    OnClick(ACT, kNoSound, [this] { act(); });
}

// The two bands have separate uses: the player's goes to GetCalledBoss(), while the boss's picks
// the columns of the table. A boss of band 3 takes his price from "cost3" and his goods from
// "goods3". The table is dereferenced unchecked, so InitData() has to test it first.
CSummonBossPage::Slot CSummonBossPage::readSlot(const Json& boss, int bossBand, int playerBand)
{
    const zConfigTable& table = *GetWorldBossListTable();
    const int id = boss["bossindex"].number();
    const std::string band = std::to_string(bossBand);

    Slot slot{GetCalledBoss(id, playerBand)};
    slot.isOpen = boss["isopen"].number() > 0;
    // A closed boss counts as absent whatever "haveboss" says, so isThere implies isOpen.
    slot.isThere = slot.isOpen && boss["haveboss"].number() > 0;
    const int summons = GetMyVarInt("BOSS_FIGHT_CALL_NUM_" + std::to_string(id));
    // The limit less the summons made: 3 allowed and 1 used leave 2. The subtraction is done in 64
    // bits and then clamped to int. It may fall below zero, which summon() treats like zero.
    slot.summonsLeft = ga::math::saturate<int>(int64_t{table.cellToInt32(id, "summonnum")} - summons);
    slot.price = Goods(table.cell(id, "costgoodsname"), table.cellToInt32(id, "cost" + band));
    slot.shown = Goods(table.cell(id, "goods" + band));
    return slot;
}

// Everything is read into a local array and moved into the members at the end, so a refusal
// halfway leaves the old slots whole.
bool CSummonBossPage::InitData(const Json& bosses)
{
    const CPlayer* player = GetMainPlayer();
    const int playerBand = player ? LevelBand(player->GetRoleLevel()) : 0;
    // Without a player the band is 0, which ends here too; past this test the player can be
    // dereferenced. Entries after the second are accepted but not read.
    if (playerBand < 1 || !bosses.isArray() || bosses.size() < m_slots.size() || !GetWorldBossListTable() ||
        !GetFightBossListTable())
        return false;
    std::array<Slot, 2> slots;
    for (size_t i = 0; i < slots.size(); ++i) {
        const Json boss = bosses.at(i);
        const int bossBand = LevelBand(boss["bosslev"].number());
        // One unusable boss refuses both, so a fresh slot never stands beside a stale one.
        if (!boss["bossindex"] || !boss["isopen"] || !boss["haveboss"] || bossBand < 1)
            return false;
        slots[i] = readSlot(boss, bossBand, playerBand);
    }
    m_slots = std::move(slots);
    m_rewardsLeft = GetBossRewardsLeft(*player, kRewardsADay, "BOSS_FIGHT_CALL_REWARDS_NUM");
    return true;
}

void CSummonBossPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // The bool serves as the index: 1 only if the first boss is closed and the second open,
    // otherwise 0, also when both are closed. Each opening chooses anew, so an earlier choice
    // isn't kept.
    choose(!m_slots[0].isOpen && m_slots[1].isOpen);
    BeginPopup();
}

// The button keeps its text and state until this runs again. After InitData() has replaced the
// slots, Open() brings it up to date.
void CSummonBossPage::choose(int slot)
{
    m_chosen = slot;
    Enable(ACT, chosen().isOpen);
    SetText(ACT, GetStringByID(!chosen().isOpen ? kIsClosed : chosen().isThere ? kEnter : kSummon));
}

// What its button does

void CSummonBossPage::act()
{
    if (!chosen().isOpen)
        return;
    if (!chosen().isThere)
        return summon();
    // Reaching the boss's level exactly is enough.
    if (Me().GetRoleLevel() >= chosen().level)
        EnterFight(chosen().sceneId);
    else
        TNotify(kIsTooYoung);
}

// The checks run from the cheapest refusal to the payment: summons left, goods in the bags,
// whether he is kept here, and then the question that leads to the request.
void CSummonBossPage::summon()
{
    const Goods& price = chosen().price;
    if (chosen().summonsLeft <= 0)
        return TNotify(kNoSummonsLeft);
    // The price is captured by value, because the reference points into m_slots, which new data
    // may replace while the question stands. This text takes the name before the count, the one
    // below the count before the name.
    if (Me().GetGoodsAmountInBags(price.key) < price.count)
        return Ask(formatText(kLacksGoods, price.GetName(), price.count), [this, price] { buyGoods(price); });
    // The callback gives a way back to this page; when the answer is true, nothing is asked or
    // sent.
    if (IsKeptHere([this] { Open(); }))
        return;
    // Only the id is captured, so choosing the other slot in the meantime can't change which boss
    // is paid for.
    AskToPay(formatText(kReallySummon, price.count, price.GetName()), price.count, [id = chosen().id] {
        Cmd::tagGetBossFightCall request;
        request.bossIndex = static_cast<uint32_t>(id);
        SendMsgToServer(request);
        // Who has paid finds the boss there.
        GetRoleState().m_awaited.add(Awaited::kHearing,
                                     [](bool) { AskServer("notify_requestsummonbossdata"); });
    });
}

void CSummonBossPage::buyGoods(const Goods& goods)
{
    if (!goods)
        return;
    OpenShoppingMallPageByGoods(goods.key, kMallOfGoods);
    CGamePromptPage::DoGamePromptGuide("molongjiejing_tuijian_guide", "");
}

void CSummonBossPage::EnterFight(int sceneId)
{
    EnterScene(sceneId);
}

// Drawing

void CSummonBossPage::DrawUnder()
{
    // Both slots are drawn first; what follows belongs to the chosen one alone.
    for (int slot = 0; slot < std::ssize(m_slots); ++slot)
        drawSlot(slot);
    m_view.Draw(chosen().model, RectOf(MODEL));
    // These may stand before him.
    DrawPanel(RectOf(REWARDS_LEFT), "StaticNormal8");
    DrawText(formatText(kRewardsLeft, m_rewardsLeft), RectOf(REWARDS_LEFT), {.colour = kWhite});
    const RECTF& line = RectOf(LINE);
    DrawText(formatText(kSummonsLeft, chosen().summonsLeft), line,
             {.colour = kWhite, .align = Align::Left, .level = Level::Lower});
    // The hours use the rectangle of the summons text, shifted by one line's height, so they need
    // no control of their own.
    DrawBossHours(chosen().hours, Moved(line, 0, -line.Height()), 1);
}

void CSummonBossPage::drawSlot(int index)
{
    const Slot& slot = m_slots[index];
    // The layout holds the controls of the first slot only. The second reuses them, shifted by
    // SLOT's height: with a height of 80, index 1 moves by -80.
    const auto place = [&](unsigned control) {
        return Moved(RectOf(control), 0, -RectOf(SLOT).Height() * static_cast<float>(index));
    };
    RECTF frame = place(SLOT);
    // Set before the frame's top is changed, so the area for taps keeps SLOT's own rectangle.
    Touchable(frame, [this, index] { choose(index); });
    frame.top += 5;
    DrawPanel(frame, index == m_chosen ? "StaticNormal7" : "StaticNormal6", 16);
    DrawIcon(place(HEAD), slot.headSet, slot.headIcon);
    DrawText(slot.title, place(BOSS_TITLE),
             {.colour = slot.titleColour, .align = Align::Left, .level = Level::Lower});
    DrawIcon(place(PRICE_GROUND), 16, 2);
    constexpr CellLook kPlain = {.count = CountStyle::None};
    DrawGoodsWithTip(*this, slot.shown, place(PRICE), kPlain);
    DrawGoodsRow(*this, slot.rewards, place(REWARD), {.flow = Flow::Left, .gap = 10, .cell = kPlain});
}
