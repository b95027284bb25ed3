/*
 * Offers one or ten sweeps of a stage and sends the request for them. InitData has to succeed
 * before Open, since it fills in what is drawn and what a press reckons with. A press passes the
 * checks for VIP, stamina, room in the bags and the price of the option in this order, and the
 * first that fails ends it with a message or an offer. Tickets that lack are then offered for
 * gold, and the request waits for the answer.
 */
#include "Classes/screens/stages/map/scenesweeppage.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/sweeps.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/stages.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    CLOSE = 1001,
    PICTURE = 2000,
    NAME = 3000,
    GAINS_LABEL = 3001,
    GAINS = 3002,
    DROPS_LABEL = 3003,
    FIRST_DROP = 3004,
    DROP_STEP = 3005,
    OPTION = 4000,
    OPTION_LABEL = 4001,
    OPTION_PRICE = 4002,
    TICKET = 5000,
    TICKET_NAME = 5001,
    TICKETS_OWNED = 5002,
    TICKETS_NEEDED = 5003,
    SWEEP_TEN = 5004,
    SWEEP_ONE = 5005,
    STAMINA = 6000,
    STAMINA_ICON = 6001,
};

enum Text {
    kNoMoney = 180474,
    kBrings = 180622,
    kMayDrop = 180623,
    kOption = 180624,
    kCosts = 180625,
    kTicketsNeeded = 180626,
    kTicketsOwned = 180627,
    kStamina = 180628,
    kEachTime = 180488,
    kUseGold = 180635,
    kTenNeedVip = 180640,
    kBagIsFull = 180853,
};

constexpr unsigned kLabelColour = 0xFFD47C25, kNoteColour = 0xFF6C543F;
constexpr TextStyle kLabel = {.colour = kLabelColour, .align = Align::Left};
constexpr TextStyle kNote = {.colour = kNoteColour, .scale = 0.9f, .align = Align::Left};

// The option wears icon 61 at all times; drawOption lays icon 60 over it while the option is on.
constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Picture(PICTURE, "interfacetexture/bj_1.png"),
    dress::Frame(PICTURE, "StaticNormal3"),
    dress::Frame(2001, "StaticNormal3"),
    dress::Frame(2002, "StaticNormal3"),
    dress::Frame(2003, "StaticNormal3"),
    dress::Frame(NAME, "StaticNormal6"),
    dress::Text(GAINS_LABEL, kBrings, kLabel).Over(),
    dress::Text(DROPS_LABEL, kMayDrop, kLabel).Over(),
    dress::Text(OPTION_LABEL, kOption, kLabel).Over(),
    dress::Icon(OPTION, 0, 61).Over(),
    dress::Icon(STAMINA_ICON, 0, 31).Over(),
};

constexpr const char* kTicket = "saodangjuanzhou";
constexpr int kGoldForTicket = 5;
constexpr int kDropsInRow = 5;
constexpr int kMany = 10;
// So many free places are still too few: a sweep needs at least four.
constexpr int kTooFewPlaces = 3;
enum VipRight { kGoldForTickets = 1, kTenSweeps = 23 };

}  // namespace

// If InitData fails, the page isn't opened, so it can't show a stage that it hasn't read.
void OpenSweepPage(int sceneId, int difficulty)
{
    if (CSceneSweepPage* page = GetPage<CSceneSweepPage>(); page && page->InitData(sceneId, difficulty))
        page->Open();
}

void CSceneSweepPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClick(SWEEP_ONE, kNoSound, [this] { sweep(1); });
    OnClick(SWEEP_TEN, kNoSound, [this] { sweep(kMany); });
}

bool CSceneSweepPage::InitData(int sceneId, int difficulty)
{
    const zConfigTable* stages = GetCustomsPassInformationTable();
    const CPlayer* player = GetMainPlayer();
    // Tested before a field is written, so a failure leaves the earlier stage whole.
    if (!stages || !GetSceneRewrdTable() || !GetGoodsTable() || !player)
        return false;
    m_sceneId = sceneId;
    m_difficulty = difficulty;
    m_name = GetStringByID(stages->cellToInt32(sceneId, "SCENENAMEID"));
    m_tickets = stages->cellToInt32(sceneId, "SWEEPCOST");
    m_stamina = stages->cellToInt32(sceneId, "SCENECONSUMPTION");
    // m_isOptionOn isn't touched here, so the player's choice carries over from stage to stage.
    m_terms = GetSweepTerms(sceneId, difficulty);
    // A stage that names none leaves it as it was.
    if (m_terms.currency != SweepTerms::Currency::None)
        m_isOptionInGold = m_terms.currency == SweepTerms::Currency::Gold;
    m_drops = GetSweepDrops(sceneId);
    m_ticket = Goods(kTicket, player->GetGoodsAmountInBags(kTicket));
    LetGo();
    return true;
}

void CSceneSweepPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

// Sweeping

void CSceneSweepPage::sweep(int count)
{
    // Kept even if a check below fails, as HanleSweepLogic repeats the last press and not the last
    // success.
    m_sweeps = count;
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    int vipLevel = 0;
    // A single sweep needs no VIP right. The check fills in vipLevel, which the offer then names.
    if (count == kMany && !CheckVipFunction(kTenSweeps, vipLevel))
        return OfferVip(vipLevel, kTenNeedVip);
    // Widened before the product, so that it can't overflow an int. A stage that takes 12 asks for
    // 120 for ten sweeps.
    if (GetStamina() < int64_t{m_stamina} * count)
        return OfferStamina();
    if (player->GetFreePosCountInBags() <= kTooFewPlaces)
        return TNotify(kBagIsFull);
    // The price is for one sweep, so it is multiplied too: 20 for each makes 200 for ten. With the
    // option off it is 0.
    const int64_t optionPrice = m_isOptionOn ? int64_t{m_terms.price} * count : 0;
    if (!canPayOption(optionPrice))
        return;

    // Filled in completely here, because the question below keeps a copy of it: what the page
    // shows by the time of the answer no longer matters.
    Cmd::tagMsgMopUpReq request;
    request.sweeps = static_cast<uint32_t>(count);
    request.sceneId = static_cast<uint32_t>(m_sceneId);
    request.difficulty = static_cast<uint32_t>(m_difficulty);
    request.withOption = m_isOptionOn;
    // Zero or less means that the tickets suffice. Ten sweeps with 4 tickets lack 6, which cost 30
    // gold.
    const int64_t missing = int64_t{count} - player->GetGoodsAmountInBags(kTicket);
    if (missing <= 0) {
        if (HasPausedToPay())
            SendMsgToServer(request);
        return;
    }
    // Paying for tickets with gold is a right of its own, apart from the one for ten sweeps.
    if (!CheckVipFunction(kGoldForTickets, vipLevel))
        return OfferVip(vipLevel);
    const int64_t gold = kGoldForTicket * missing;
    // An option in gold comes out of the same purse, so both are asked for together: 30 for
    // tickets and 200 for the option make 230. One in money has been checked by canPayOption and
    // stays out.
    const int64_t price = gold + (m_isOptionInGold ? optionPrice : 0);
    AskToPay(formatText(kUseGold, gold, missing), price, [request, price]() mutable {
        // Asked when the answer comes, as the gold may have changed while the question stood.
        if (MayPayGold(price))
            SendMsgToServer(request);
    });
}

bool CSceneSweepPage::canPayOption(int64_t price)
{
    // The currency decides which purse is looked at. For want of money the player is asked whether
    // to go to the page that OpenQIFUPage opens, and the sweep ends either way.
    if (m_isOptionInGold)
        return MayPayGold(price);
    const bool canPay = Me().GetMoney() >= price;
    if (!canPay)
        Ask(kNoMoney, [] { OpenQIFUPage(); });
    return canPay;
}

// Drawing

void CSceneSweepPage::Update()
{
    // Read anew in each update, so the number follows sweeps and purchases made while the page is
    // open.
    m_ticket.count = Me().GetGoodsAmountInBags(kTicket);
}

void CSceneSweepPage::DrawOver()
{
    DrawText(m_name, RectOf(NAME), {.colour = kGoldText, .scale = 1.2f});

    RECTF gain = RectOf(GAINS);
    const auto tellGain = [&](int amount, int icon, float scale) {
        // An amount of zero or less takes no place, so the next moves up: without exp, the money
        // stands first.
        if (amount <= 0)
            return;
        DrawRun({{.text = std::to_string(amount)}, {.icon = icon, .scale = scale}}, gain,
                {.align = Align::Left});
        gain = Moved(gain, gain.Width(), 0);
    };
    tellGain(m_terms.exp, 98, 1);
    tellGain(m_terms.money, 30, 0.8f);
    tellGain(m_terms.critters, 134, 0.8f);

    constexpr CellLook kPlain = {.count = CountStyle::None};
    // The second control spans a cell and the gap after it, so the gaps are differences: a step of
    // 90 and a cell of 80 leave 10.
    const RECTF &cell = RectOf(FIRST_DROP), &step = RectOf(DROP_STEP);
    DrawGoodsRow(*this, m_drops, cell,
                 {.gap = step.Width() - cell.Width(),
                  .columns = kDropsInRow,
                  .rowGap = step.Height() - cell.Height(),
                  .cell = kPlain});
    drawOption();

    DrawGoodsWithTip(*this, m_ticket, RectOf(TICKET), kPlain);
    DrawText(m_ticket.GetName(), RectOf(TICKET_NAME), kLabel);
    DrawText(formatText(kTicketsOwned, m_ticket.count), RectOf(TICKETS_OWNED), kNote);
    DrawText(formatText(kTicketsNeeded, m_tickets), RectOf(TICKETS_NEEDED), kNote);
    DrawText(formatText(kStamina, GetStamina(), GetStaminaCap()), RectOf(STAMINA), {.scale = 0.9f});
}

void CSceneSweepPage::drawOption()
{
    // Drawn ahead of the touch, so a press shows from a later frame on.
    if (m_isOptionOn)
        DrawIcon(RectOf(OPTION), 0, 60);
    Touchable(RectOf(OPTION), [this] { m_isOptionOn = !m_isOptionOn; });
    // Tells the price of one sweep, whether the option is on or not.
    DrawRun({{.text = GetStringByID(kCosts)},
             {.icon = m_isOptionInGold ? 29 : 30, .scale = 0.8f},
             {.text = std::to_string(m_terms.price)},
             {.text = GetStringByID(kEachTime)}},
            RectOf(OPTION_PRICE), kNote);
}
