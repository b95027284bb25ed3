/*
 * Decides whether goods can be used and uses one of them. RefuseToUse checks the level and then
 * the function that the goods depend on, and shows at most one notice. UseOne checks neither, so a
 * caller has to ask RefuseToUse first.
 */
#include "Classes/screens/bag/goods_actions.h"

#include <string_view>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/equipment/equipcombinpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Text { kNeedsLevel = 30624, kIsLocked = 31354 };
constexpr unsigned kBlueprint = 4;  // a type of goods

// Names of functions and variables are at least two characters long.
bool isName(std::string_view text)
{
    return text.size() > 1;
}

// What opens a function of the game that the goods need; "" when it is open.
std::string_view lockOf(const CGoods& goods, const CPlayer& player)
{
    const zConfigTable* functions = GetFunVarTable();
    const std::string_view variable = cellText(GetGoodsTable(), goods.GetOrigName(), "funvar");
    // A variable that is not 0 means open. Texts of up to two characters count as no entry, so
    // goods without a variable, or whose variable has no function text, are never locked.
    if (variable.size() <= 2 || !functions || player.GetVarInt(variable) != 0)
        return "";
    const std::string_view function = functions->cell(variable, "fun");
    return function.size() > 2 ? function : "";
}

}  // namespace

bool RefuseToUse(const CGoods& goods)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return true;
    // The limit itself is enough: with 30, level 29 is refused and level 30 passes.
    if (const int limit = static_cast<int>(goods.getEGP(EGP_LEVELLIMIT)); player->GetRoleLevel() < limit) {
        TNotify3(formatText(kNeedsLevel, limit).c_str());
        return true;
    }
    const std::string_view lock = lockOf(goods, *player);
    if (!lock.empty())
        TNotify3(formatText(kIsLocked, lock).c_str());
    return !lock.empty();
}

void UseOne(const CGoods& goods)
{
    // Copied first, so that nothing below depends on the goods once a page or a guide has opened.
    const std::string uuid = goods.GetUUID(), key = goods.GetOrigName();
    if (goods.GetGoodsType() == kBlueprint)
        OpenPage<CEquipCombinPage>(uuid);
    else if (const std::string guide = goods.GetUseFunctionName(); isName(guide))
        CGamePromptPage::DoGamePromptGuide(guide.c_str(), key.c_str());
    else if (CPlayer* player = GetMainPlayer()) {
        // The last resort: blueprints open their page and goods with a guide follow it, both
        // without a request from here.
        player->UseGoods(uuid, 1);
        SetIsLibaoOpen(true);  // they may be a gift
    }
}
