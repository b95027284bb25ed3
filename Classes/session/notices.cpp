/*
 * Shows prompts and message boxes, from text ids or from finished texts. TNotify fills arguments
 * into a text and TNoastL joins several, and both end in TNotify3, which puts the colour's code in
 * front and drops empty texts. TNotify2 announces gains: depending on the type and the state of
 * the game it lets goods fly into the bag, reports fighting power or names the goods in their
 * colour.
 */
#include "Classes/openers/notices.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/common.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"

namespace {

constexpr size_t kLongestLine = 511;

constexpr int kPowerGained = 30177;
constexpr int kPowerLost = 30497;
constexpr int kGoodsGained = 30482;

// How many texts a text takes.
int countPlaces(std::string_view text)
{
    int places = 0;
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        if (text[i] == '%' && (text[i + 1] == 's' || text[i + 1] == 'S'))
            ++places, ++i;
    }
    return places;
}

// Only "%s", "%S" and "%%" mean something here: any other "%" is the text's own.
std::string fillPlaces(std::string_view text, const char* first, const char* second)
{
    std::string line;
    for (size_t i = 0; i < text.size(); ++i) {
        // A "%" at the very end gets no partner and is kept as it is.
        const char next = text[i] == '%' && i + 1 < text.size() ? text[i + 1] : '\0';
        if (next == 's' || next == 'S')
            line += std::exchange(first, second);
        else
            line += text[i];
        // Steps over the second character of a pair, so "50%%" becomes "50%".
        i += next == 's' || next == 'S' || next == '%';
    }
    return line;
}

// The goods that fly into the bag for a gain; null for none.
const char* goodsOf(NOTIFYTYPE type)
{
    // Indexed by the value of NOTIFYTYPE, so the order has to follow that enum. The nulls are
    // types without goods.
    constexpr const char* kGoods[] = {"money", "exp",         nullptr,           nullptr,
                                      "gold",  "molijinghua", "shengmingjinghua"};
    const bool isTowerExp = type == NOTIFYTYPE_EXP && GetCurrentSceneID() == scene_id::kEndlessTower;
    // As size_t a negative type becomes huge, so one comparison covers both ends of the table. In
    // a fight nothing flies, except for experience in the endless tower.
    if (static_cast<size_t>(type) >= std::size(kGoods) || (GetGameState() == E_FIGHTLOOP && !isTowerExp))
        return nullptr;
    return kGoods[type];
}

}  // namespace

void TNotify(int textId, const char* colour, const char* first, const char* second)
{
    if (!colour || textId < 0)
        return;
    const std::string_view text = ga::language::GetStringByID(textId);
    const int places = countPlaces(text);
    const auto isGiven = [](const char* argument) { return argument && *argument; };
    // With two places only the second argument is required, and a missing first one becomes empty.
    // In other cases the text is shown unfilled, with its "%s" and "%%" left in.
    const bool isFilled = (places == 2 && isGiven(second)) || (places == 1 && isGiven(first));
    const std::string line =
        isFilled ? fillPlaces(text, first ? first : "", second ? second : "") : std::string(text);
    TNotify3(std::string(ga::language::cutText(line, kLongestLine)).c_str(), colour);
}

void TNotify3(const char* text, const char* colour)
{
    if (text && *text)
        AddPrompt(std::string(colour ? colour : "") + text);
}

void MsgBox(const char* text, E_MSGBOXTYPE type)
{
    ga::console::Output("Msgbox");
    ShowMsgBox(text ? text : "", type);
}

void ShowMessage(int textId, void (*read)())
{
    // Confirming and closing both run the same function, so it is called whichever way the player
    // leaves the box.
    ShowMsgBox(ga::language::GetStringByID(textId), EMSG_OK, {.yes = read, .close = read});
}

void TNoastL(const std::vector<std::string>& texts, unsigned colour)
{
    std::string line;
    for (const std::string& text : texts)
        line += text;
    TNotify3(line.c_str(), ChangeUintColor2Str(colour, 6).c_str());
}

void TNoastL(int textId, unsigned colour)
{
    TNoastL(std::vector<std::string>{ga::language::GetStringByID(textId)}, colour);
}

void TNotify2(NOTIFYTYPE type, int amount)
{
    const E_GAMESTATE state = GetGameState();
    if (state != E_MAINLOOP && state != E_FIGHTLOOP && state != E_JINGJICHANG)
        return;
    if (const char* origname = goodsOf(type))
        GoodsDropKnapsack(origname, amount);
    if (type == NOTIFYTYPE_FIGHTPOWER)
        TNotify3(ga::language::formatText(amount > 0 ? kPowerGained : kPowerLost, amount).c_str(), "");
    // An amount of 0 counted as a loss above. The goods' line below needs the table and is left
    // out without it; colour and name come from its "gold" row.
    const zConfigTable* goods = GetGoodsTable();
    if (type == NOTIFYTYPE_KORVAN && goods) {
        const char* colour = GetGoodsPinZhiColorString(goods->cellToInt32("gold", "pinzhi"));
        const char* name = ga::language::GetStringByID(goods->cellToInt32("gold", "nameid"));
        TNoastL({ga::language::formatText(kGoodsGained, colour, name, amount)}, kUsualNoticeColour);
    }
}
