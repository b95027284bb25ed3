// What screens ask and tell through the message box, and where they send a player who lacks something.
//
//     if (MayPayGold(price))
//         AskToPay(formatText(kReallyBuy, price), price, [id] { buy(id); });
//
// Ask, Tell, ShowHelp and ShowGoodsTip come with it (openers/).
#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "Classes/openers/common.h"
#include "Classes/openers/message_box.h"

// --- Payments and shortfalls

// Asked before he pays, of whatever he has. `lacks` tells him that it is too little. These also refuse,
// without a word, when he can't have seen yet that it costs something: he taps again.
bool MayPay(int64_t owned, int64_t price, const std::function<void()>& lacks);

// Leads to the mall.
void OfferGold();
// The same for gold.
bool MayPayGold(int64_t price);
// Every question whose yes pays, in gold or in anything else. While the last sale is on its way
// (HasToWaitForSale) nothing is asked. A price that only the server knows is 0.
void AskToPay(std::string_view text, int64_t price, std::function<void()> buy, Captions captions = {});
void AskToPay(int textId, int64_t price, std::function<void()> buy, Captions captions = {});
// Leads to the blessing. False, and no box, while he is too young for it or has none left.
bool OfferMoney();
// Without a blessing to offer it shows the notice.
bool MayPayMoney(int64_t price, int notice = 180051);
// Where to get goods.
void ShowSource(std::string_view key);

// 0 without a main player.
int GetStamina();
int GetStaminaCap();
// What the "+" beside the stamina does: opens the page that sells it, unless he has all he can hold.
void TouchGouMaiTiLi();
// Unless he has all he can hold, or lacks the gold. The server is told which scene he wants it for.
void BuyStamina(int sceneId = 0, int level = 0);
// Asks whether to buy it once, here and now.
void OfferStamina();

// Leads to the VIP page. The text takes the level that he needs.
void OfferVip(int level, int textId = 180639);
// By a row of the table of VIP rights: whether he is shown its button; whether he has it, or else the offer.
bool VipShows(int right);
bool VipAllows(int right);

// --- What keeps him from going somewhere

void LeaveTeam();
// Yes leaves it, and goes on with `then`.
void AskToLeaveTeam(std::function<void()> then = {});
// At once when he is in none.
void LeaveTeamThen(std::function<void()> then);
// True, with a notice, while he mines or hunts by himself.
bool RefuseWhileBusy();
// Goes on with `then`, but first asks a player from level 25 on who is on mobile data. The link, a text's
// number, offers something else to do.
void AskOnMobileData(std::function<void()> then, int link = 40062, std::function<void()> no = {});

// Closing the page that opens now leads to this one, wherever it lies. Not if it is null or no popup: then,
// as always, to the one that is covered.
void LeadBackTo(ga::ui::Dialog* page);
