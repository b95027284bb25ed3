// What others ask of bag and equipment without including their screens.
#pragma once

#include <string>

#include "ga/types.h"

class CPlayer;
namespace ga::ui {
class Dialog;
}

void WashNewsDataReadR();                            // CWashRefinePage
void FreshTitleFromMsg();                            // CTitlePage
void OfferQuickUse(const std::string& uuid);         // CQuickGetGift::AddGoods
void OfferQuickEquip(const std::string& uuid);       // CQuickChangeEquip::AddGoods(uuid, true)
void MarkGoodsAsNew(const std::string& uuid);        // CPackagePage's map of new items
void FreshGoodsPos();                                // CPackagePage
void OpenPackagePage(int first, int second);         // CPackagePage
void UseMyNumGoods(unsigned count);                  // CGoodDesc2Page
void UseMyNumSpecialPLHeChengGoods(unsigned count);  // CGoodDesc2Page
void OpenCompareEquipGoodPage(const std::string& key, int mode, ga::ui::Dialog* parent);  // Open
RECTF GetBagCellRect(int position);  // CPackagePage: of that place in the bag; empty while it is out of sight
void SetPackPageNoticeEquipControlID(unsigned control, const std::string& uuid);  // CPackagePage
// Of an item that the main player has: in his bag (0), worn (1), or only to read (4).
void ShowGoodDesc(const std::string& uuid, int type);           // CGoodDesc2Page
void OpenEquipGoodDescPage(const std::string& uuid, int type);  // CEquipGoodDescPage::Open
void OpenEquipCombinPage(
    const std::string& uuid);  // CEquipCombinPage: SetEquipCombin, and Open if it succeeds
// CEquipCombinPage::SetCompundQuip, if it is the piece that the page waits for.
void OnCompund(const std::string& uuid);
bool OpenEquipInheritPage(const std::string& uuid);  // CEquipInheritPage::Open; false: nothing to inherit
// These four take the type of the page that they come from.
void OpenChongXingPage(const std::string& uuid, int type);   // CChongXingPage::Open
void OpenQianghuaPage(const std::string& uuid, int type);    // CQianghuaPage::Open
void OpenXiangQianPage(const std::string& uuid, int type);   // CXiangQianPage::Open
void OpenWashRefinePage(const std::string& uuid, int type);  // CWashRefinePage::Open
void OpenGoodsSelectSellPage(ga::ui::Dialog* parent);        // CGoodsSelectSellPage: InitData, Open
void OpenEquipSetAttributePage(CPlayer* player, ga::ui::Dialog* parent, int type);  // Open
void OpenWingInfoPage(int wing);                                                    // CWingInfo::Open
