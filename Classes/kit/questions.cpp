/*
 * Puts questions and checks between a button and what it does: paying, VIP rights, leaving a team,
 * using mobile data. The MayPay functions compare a price with what is owned, make an offer on a
 * shortfall and tell the caller at once whether to go on. The Ask functions take the action as a
 * callback instead and hand it to a question, so it runs after the caller has returned. The main
 * player is fetched anew where he is needed, and can be null.
 */
#include "Classes/kit/questions.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/taps.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/social.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "platform/shell.h"

class CMyTeamMiniPage;

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Dialog;

namespace {

enum Text {
    kStaminaIsFull = 10651,
    kWhereToGet = 31267,
    kOnMobileData = 40060,  // and the next one
    kDontGoOn = 40064,
    kGoOn = 40065,
    kBuyStamina = 100082,
    kLeaveTeam = 150000,
    kIsMining = 180128,
    kNoGold = 180371,
    kToTheMall = 180431,
    kNoMoney = 180474,
    kToTheVipPage = 180496,
    kLacksVipRight = 180497,
    kIsHunting = 183000,
};

constexpr int kBlessingLevel = 21;
constexpr int kMobileDataLevel = 25;

bool hasBlessingLeft(const CPlayer& player)
{
    const zConfigTable* table = GetVipListTable();
    const auto isLeft = [&](const char* used, const char* allowed) {
        return player.GetVarInt(used) < table->cellToInt32(player.GetVipLevel(), allowed);
    };
    // The table has to be tested first, because isLeft dereferences it. One blessing left of
    // either kind, free or paid, is enough.
    return table && player.GetRoleLevel() >= kBlessingLevel &&
           (isLeft("FREE_BLESS_COUNT", "freebless") || isLeft("PAY_BLESS_COUT", "paybless"));
}

}  // namespace

// Payments and shortfalls

bool MayPay(int64_t owned, int64_t price, const std::function<void()>& lacks)
{
    // Called before this function returns, and it must hold a function whenever the price can
    // exceed what is owned.
    if (owned < price)
        lacks();
    // Owning 100 at a price of 150 gives false without reaching HasPausedToPay. A price of 0 or
    // less skips that check too and gives true.
    return owned >= price && (price <= 0 || HasPausedToPay(price));
}

void OfferGold()
{
    Ask(kNoGold, [] { OpenCShoppingMallPage(0); }, {.yes = kToTheMall});
}

bool MayPayGold(int64_t price)
{
    const CPlayer* player = GetMainPlayer();
    return player && MayPay(player->GetGold(), price, OfferGold);
}

void AskToPay(std::string_view text, int64_t price, std::function<void()> buy, Captions captions)
{
    // Nothing is asked then, and buy is never called.
    if (HasToWaitForSale())
        return;
    // Owns buy, as it runs after this function has returned. What the player owns isn't compared
    // here: OfferStamina, for one, leaves that to BuyStamina, which goes through MayPayGold.
    const auto pay = [price, buy = std::move(buy)] {
        if (HasPausedToPay(price))
            buy();
    };
    Ask(text, pay, captions);
}

void AskToPay(int textId, int64_t price, std::function<void()> buy, Captions captions)
{
    AskToPay(GetStringByID(textId), price, std::move(buy), captions);
}

bool OfferMoney()
{
    const CPlayer* player = GetMainPlayer();
    // False tells the caller that no question was asked, so that MayPayMoney can show its notice
    // instead.
    if (!player || !hasBlessingLeft(*player))
        return false;
    Ask(kNoMoney, [] { OpenQIFUPage(); });
    return true;
}

bool MayPayMoney(int64_t price, int notice)
{
    const CPlayer* player = GetMainPlayer();
    const auto lacks = [notice] {
        if (!OfferMoney())
            TNotify(notice);
    };
    return player && MayPay(player->GetMoney(), price, lacks);
}

void ShowSource(std::string_view key)
{
    OpenNotifyOutputPage(std::string(key), formatText(kWhereToGet, GetGoodsInfo(key).GetName()));
}

int GetStamina()
{
    return GetMyVarInt("VIT_POINT");
}

int GetStaminaCap()
{
    const CPlayer* player = GetMainPlayer();
    const tagPlayerProperty* role = player ? player->GetPlayerProperty() : nullptr;
    // Base and addition together: 100 and 20 make 120. The 0 without a role makes stamina count as
    // full in the comparisons below, so nothing is sold before the player is there.
    return role ? static_cast<int>(role->m_dwMaxVit + role->m_dwVitAdd) : 0;
}

void TouchGouMaiTiLi()
{
    if (GetStamina() < GetStaminaCap())
        OpenPhysicalBuying(0, 0);
    else if (GetVipListTable())
        TNoastL(kStaminaIsFull);
}

void BuyStamina(int sceneId, int level)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Checked here again, since stamina can have risen while the question of OfferStamina stood
    // open. The price is read anew as well.
    if (GetStamina() >= GetStaminaCap())
        TNoastL(kStaminaIsFull);
    else if (MayPayGold(player->GetVitBuyCost()))
        player->BuyVIT(sceneId, level);
}

void OfferStamina()
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetVipListTable();
    if (!player || !table)
        return;
    const int allowance = table->cellToInt32(player->GetVipLevel(), "recoverbuy");
    const int price = player->GetVitBuyCost();
    AskToPay(formatText(kBuyStamina, price, allowance), price, [] { BuyStamina(); });
}

void OfferVip(int level, int textId)
{
    Ask(formatText(textId, level), [] { OpenVipPage(); }, {.yes = kToTheVipPage});
}

bool VipShows(int right)
{
    int needed = 0;
    return CheckVipShowFunction(right, needed);
}

bool VipAllows(int right)
{
    // A right that isn't even shown is refused without a word; the offer is for one that he can
    // see but lacks the level for.
    if (!VipShows(right))
        return false;
    int needed = 0;
    if (CheckVipFunction(right, needed))
        return true;
    OfferVip(needed, kLacksVipRight);
    return false;
}

// What keeps him from going somewhere

void LeaveTeam()
{
    // The pages close even without a player; only the message needs him.
    ClosePage<CMyTeamMiniPage>();
    CloseMyTeamPage();
    // Never again over the next link: he may have made another team since.
    if (CPlayer* player = GetMainPlayer())
        player->SendCmdToMe(RecordWriter(Cmd::tagMsgQuitTeam{}).bytes());
}

void AskToLeaveTeam(std::function<void()> then)
{
    // The callback is moved into the question, which outlives this call. Its action follows as
    // soon as the message to leave is handed over and doesn't wait for an answer; an empty one
    // just leaves the team.
    Ask(kLeaveTeam, [then = std::move(then)] {
        LeaveTeam();
        if (then)
            then();
    });
}

void LeaveTeamThen(std::function<void()> then)
{
    // Here the callback must hold a function, because without a team it is called untested and at
    // once.
    if (const CPlayer* player = GetMainPlayer(); player && player->IsMeInTeam())
        AskToLeaveTeam(std::move(then));
    else
        then();
}

bool RefuseWhileBusy()
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !player->IsAtWork())
        return false;
    // Whatever work isn't mining is reported as hunting.
    TNotify(player->GetIsMining() ? kIsMining : kIsHunting);
    return true;
}

void AskOnMobileData(std::function<void()> then, int link, std::function<void()> no)
{
    const CPlayer* player = GetMainPlayer();
    // Goes on at once, without a question, when there is no player, when he is below level 25 or
    // when the network type is 0. The `no` callback is dropped then.
    if (!player || player->GetRoleLevel() < kMobileDataLevel || platform::shell().networkType() == 0)
        return then();
    AskWithLink(kOnMobileData, kOnMobileData + 1, link, {std::move(then), std::move(no)}, {kGoOn, kDontGoOn});
}

void LeadBackTo(Dialog* page)
{
    // Null and pages that aren't pop-ups are left as they are.
    if (page && page->IsPopUpDlg())
        page->BeginPopup();
}
