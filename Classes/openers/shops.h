// What others ask of the shops without including their screens.
#pragma once

#include <string>

namespace ga::ui {
class Dialog;
}

// Closing what these open leads to the parent, or else to what it covers.
void OpenQIFUPage(ga::ui::Dialog* parent = nullptr);  // CPrayPage::Open
void OpenCShoppingMallPage(int shop, ga::ui::Dialog* parent = nullptr);
void OpenShoppingMallPageByGoods(const std::string& origname, int shop, ga::ui::Dialog* parent = nullptr);
void OpenShopPage(int shop);
void OpenShopConvertPage(int list);
void OpenBlackShoppingPage(bool refresh, bool isPaid, ga::ui::Dialog* parent = nullptr);
void OpenScoresShoppingPage(int shop, ga::ui::Dialog* parent = nullptr);
void OpenVipPage(ga::ui::Dialog* parent = nullptr);
void OpenVipNotifyPage(int first, int second);  // CVipNotifyPage: SetData, Open
// CMonthCardPage: SetData, and it is queued.
void OpenGetMonthCardReward(int month, int monthFirst, int monthSecond, int super, int superFirst,
                            int superSecond);
void OpenNewShouChongPage(int tier);  // CNewShouChongPage: InitData, and Open if that succeeds
bool OpenUnionShoppingPage(bool first, bool second,
                           ga::ui::Dialog* parent = nullptr);  // false without a guild
