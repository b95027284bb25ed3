// What others ask of skills, wings and sprites without including their screens.
#pragma once

void OpenWingInfoPage(int wing);  // CWingInfo::Open
bool GetCanCollectSpriteFree();   // CSpriteCollectPage
void BuyAndFeedSprite();          // CSpriteMetrailBuyPage, when the server has sold what it takes
void BuyAndUpStarSprite();        // the same
