/*
 * Turns attributes of wings into label ids and formatted values, and leads the player to what his
 * next wing level takes. The texts depend on whether the wing is opened and whether the attribute
 * counts at the top level only. The way is chosen by the condition in the row of his current
 * level, and for goods by their type as well.
 */
#include "Classes/screens/wings/wing_texts.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

// OpenPage gets by with the names of these pages, so their headers aren't needed.
class CEndlessTrialPage;
class CWingUpdate;

using ga::language::formatText;
using ga::ui::Dialog;

namespace {

enum Text {
    kFirstLabel = 120376,       // of opened wings
    kFirstLaterLabel = 120389,  // the same, from the hit on
    kFirstTopLabel = 121038,
    kFirstPromisedTopLabel = 121054,
    kFirstPromisedLabel = 121091,
};

constexpr int kScoreShop = 1, kMall = 3;  // where goods are to be had
constexpr int kMallOfGoods = 2;
constexpr int kFirstRechargeWing = 4, kScoreWing = 7, kBossWing = 12;
constexpr int kFirstRechargeTier = 3;

void guide(const char* name)
{
    CGamePromptPage::DoGamePromptGuide(name, "");
}

void seekGoods(const tagWingLevelListNode& level, int wing, bool isGuided)
{
    if (level.goodsType == kScoreShop) {
        OpenScoresShoppingPage(kScoreShop);
        if (isGuided && wing == kScoreWing)
            guide("qihaizhigesuipian_tuijian_guide");
    } else if (isGuided && level.goodsType == kMall) {
        // Of the mall's goods two have a guide. For others this returns before the mall is opened.
        const bool isPiece = level.goodsName == "mldy_suipian";
        if (!isPiece && level.goodsName != "milanduyi")
            return;
        OpenCShoppingMallPage(kMallOfGoods);
        guide(isPiece ? "mldy_suipian_huoqu_guide" : "milanduyi_huoqu_guide");
    } else if (isGuided && wing == kBossWing) {
        guide("kjhy_suipian_huoqu_guide");
    } else {
        OpenFightBossPage();
    }
}

}  // namespace

const tagWingLevelListNode& CurrentWingLevel(const CPlayer& player, int wing)
{
    return GetWingBook().level(WingBook::LevelRow(wing, WingLevelOf(*player.GetAllWingInfo(), wing)));
}

int WingLabel(int attribute, bool isForTop, bool isOpened)
{
    if (isForTop)
        return (isOpened ? kFirstTopLabel : kFirstPromisedTopLabel) + attribute;
    if (!isOpened)
        return kFirstPromisedLabel + attribute;
    // The labels of opened wings lie in two runs of ids. The hit itself gets 120389 and the
    // attribute after it 120390, while those before the hit count from 120376.
    return attribute < kWingHit ? kFirstLabel + attribute : kFirstLaterLabel + attribute - kWingHit;
}

std::string FormatWingValue(int attribute, int value, WingFormat format)
{
    // From the penetration on, values are rates in hundredths of a percent: 1250 is shown as 12.5.
    // Those before it are plain numbers.
    return attribute < kWingPenetrate ? formatText(format.number, value)
                                      : formatText(format.rate, static_cast<float>(value) / 100);
}

void SeekForWing(int wing, bool isGuided)
{
    const tagWingLevelListNode& level = CurrentWingLevel(Me(), wing);
    // The row of the level he has names what the next one takes. A condition that isn't among
    // these opens nothing.
    if (level.openCondition == "VIP") {
        // The page for the first recharge is for a guided player who hasn't opened this wing yet;
        // otherwise the VIP page opens.
        if (isGuided && wing == kFirstRechargeWing && WingLevelOf(*Me().GetAllWingInfo(), wing) == 0)
            OpenNewShouChongPage(kFirstRechargeTier);
        else
            OpenVipPage();
    } else if (level.openCondition == "ACHIEVEMENT") {
        OpneAchievementPage(true, 0, 0, -1);
    } else if (level.openCondition == "ENDLESSTOWER") {
        OpenPage<CEndlessTrialPage>();
    } else if (level.openCondition == "HORCRUX") {
        OpenPage<CWingUpdate>();
    } else if (level.openCondition == "GOODS") {
        seekGoods(level, wing, isGuided);
    }
}
