// What others ask of bag and equipment without including their screens.
#pragma once

#include <string>

#include "ga/types.h"

namespace ga::ui {
class Dialog;
}

void WashNewsDataReadR();                       // CWashRefinePage
void FreshTitleFromMsg();                       // CTitlePage
void OfferQuickUse(const std::string& uuid);    // CQuickGetGift::AddGoods
void OfferQuickEquip(const std::string& uuid);  // CQuickChangeEquip::AddGoods(uuid, true)
void MarkGoodsAsNew(const std::string& uuid);   // CPackagePage's map of new items
void FreshGoodsPos();                           // CPackagePage
void OpenPackagePage(int first, int second);    // CPackagePage
RECTF GetBagCellRect(int position);  // CPackagePage: of that place in the bag; empty while it is out of sight
// CEquipCombinPage::SetCompundQuip, if it is the piece that the page waits for.
void OnCompund(const std::string& uuid);
void OpenGoodsSelectSellPage(ga::ui::Dialog* parent);  // CGoodsSelectSellPage: InitData, Open
