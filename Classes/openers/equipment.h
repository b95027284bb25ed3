// What others ask of bag and equipment without including their screens.
#pragma once

#include "ga/types.h"

namespace ga::ui {
class Dialog;
}

void FreshGoodsPos();                         // CPackagePage
void OpenPackagePage(int first, int second);  // CPackagePage
RECTF GetBagCellRect(int position);  // CPackagePage: of that place in the bag; empty while it is out of sight
void OpenGoodsSelectSellPage(ga::ui::Dialog* parent = nullptr);  // CGoodsSelectSellPage: InitData, Open
