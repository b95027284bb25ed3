/*
 * Finds a piece by its uuid, checks whether the player may do what he wants with it, and sends the
 * request. TakeUpEquip either leaves the piece to the inherit page or goes on to TrueTakeUpEquip,
 * which sends the request, calls a script function and plays the sound. FenJieGoods has Refund
 * write the question and leaves the sale to the function that it hands to Ask.
 */
#include "Classes/screens/equipment/equip_actions.h"

#include <algorithm>
#include <array>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/player.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/equipment/equipinheritpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

class CEquipGoodDescPage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kMoney = 30110,
    kWrongOccupation = 30423,
    kNeedsLevel = 30424,
    kBagIsFull = 30440,
    kGivesBack = 30464,
    kBagIsNearlyFull = 30469,
    kGivesBackGems = 30479,
    kReallyDecompose = 180046,
};

constexpr int kWearSound = 34;

// A piece can inherit only if it lacks none of these that the other one has.
constexpr EGoodProperty kComparedProperties[] = {
    EGP_BASEATTACKADD,  EGP_BASEDEFENSEADD, EGP_BASEHP,   EGP_BASEMP,    EGP_BASE_HPRECOVER,
    EGP_BASE_HMRECOVER, EGP_GEM_THUNDER,    EGP_GEM_FIRE, EGP_GEM_ICE,   EGP_GEM_POISON,
    EGP_BAOJI,          EGP_MINGZHONG,      EGP_SANBI,    EGP_KANGBAOJI, EGP_WEILI,
};

int countGems(const CGoods& piece)
{
    return static_cast<int>(
        std::ranges::count_if(kGemHoles, [&](EGoodProperty hole) { return piece.getEGP(hole) != 0; }));
}

bool isWorked(const CGoods& piece)
{
    return piece.GetGoodsLevel() != 0 || piece.getEGP(EGP_EUIP_STAR) != 0 || countGems(piece) > 0;
}

// Whether the new piece is as good in everything, and has been given nothing yet.
bool canInherit(const CPlayer& player, const CGoods& piece)
{
    const CGoods* worn = player.GetGoodsByPosInEquip(piece.getEGP(EGP_EQUIPPOS));
    // Inheriting must be switched on by a script variable, the new piece unlocked and unworked,
    // and the worn one worked, or there would be nothing to carry over.
    return player.GetVarInt("function_inherit") > 0 && piece.getEGP(EGP_EQUIPLOCK) == 0 && !isWorked(piece) &&
           worn && isWorked(*worn) && std::ranges::all_of(kComparedProperties, [&](EGoodProperty property) {
               // checkEGP must answer the same for both pieces, and the new value may equal the
               // worn one but not fall below it: 40 against 40 passes, 39 against 40 doesn't.
               return piece.checkEGP(property) == worn->checkEGP(property) &&
                      worn->getEGP(property) <= piece.getEGP(property);
           });
}

template <class Request>
void send(Request request, const std::string& uuid)
{
    Cmd::setText(request.uuid, uuid);
    SendRequest(request, " ,uuid:%s", uuid.c_str());
}

// The three materials that stars are bought with come back with those of the table.
struct StarMaterial {
    const char* key;
    int64_t count;
};

// Writes the list of what a piece gives back. It keeps only a reference to the piece, so it must
// not outlive it.
class Refund {
public:
    explicit Refund(const CGoods& piece) : m_piece(piece), m_text(GetStringByID(kGivesBack))
    {
        // A count of 0 is taken as 1, or the price and the star materials would drop out. It is 64
        // bits wide so that the products below are too.
        const int64_t count = std::max(piece.getEGP(EGP_CURRENTACCOUNT), 1u);
        m_stars = {{{"xingshi", piece.getEGP(EGP_ALL_STAR_ITEM_ZS) * count},
                    {"xingshi1", piece.getEGP(EGP_ALL_STAR_ITEM_CS) * count},
                    {"xingshi2", piece.getEGP(EGP_ALL_STAR_ITEM_HS) * count}}};
        if (const int64_t price = count * piece.getEGP(EGP_PRICE))
            m_text += formatText("<BR><FONT #color=d47c25>%s: %d</FONT>", GetStringByID(kMoney), price);
        add("qianghuafuwen", piece.getEGP(EGP_ALL_CAST_ITEM));
        addMaterials();
        // Comes after addMaterials, which sets to 0 what it has already counted in. Only star
        // materials that the table didn't name get a line of their own here.
        for (const StarMaterial& material : m_stars)
            add(material.key, material.count);
        if (const int gems = countGems(piece))
            m_text += "<BR>" + formatText(kGivesBackGems, gems);
    }

    const std::string& GetText() const { return m_text; }

private:
    void addMaterials()
    {
        // The row is named by the level limit, then an underscore and the word for the quality.
        // Without such a word it is the bare limit, such as "40".
        std::string row = std::to_string(m_piece.getEGP(EGP_LEVELLIMIT));
        if (const char* quality = QualityWord(m_piece.getEGP(EGP_PINZHI)); *quality)
            row.append("_").append(quality);
        const zConfigTable& table = *GetGoodsSelTable();
        for (const auto& [key, number] : {std::pair{"material1", "mnum1"}, {"material2", "mnum2"}}) {
            int64_t count = table.cellToInt32(row, number);
            // If this was a star material, its count stays in m_stars and is listed later.
            if (count == 0)
                continue;
            const std::string material = table.cell(row, key);
            const auto star = std::ranges::find(m_stars, material, &StarMaterial::key);
            // Takes the star count over, so that one material makes one line: 2 from the table and
            // 5 from stars are listed as 7.
            if (star != m_stars.end())
                count += std::exchange(star->count, 0);
            add(material, count);
        }
        add(table.cell(row, "shengjishi"), table.cellToInt32(row, "shengjishi_num"));
    }

    void add(const std::string& key, int64_t count)
    {
        if (count != 0)
            m_text += formatText("<BR><FONT #color=ff00cc>%s: %d</FONT>", GetGoodsInfo(key).GetName(), count);
    }

    const CGoods& m_piece;
    std::array<StarMaterial, 3> m_stars = {};
    std::string m_text;
};

void sell(const std::string& uuid)
{
    ClosePage<CEquipGoodDescPage>();
    // The piece is looked up again, since it may have gone while the question was open.
    if (const CGoods* piece = FindMyGoods(uuid))
        Me().SelGoods("s_sellgoods", uuid, static_cast<int>(piece->getEGP(EGP_PRICE)));
}

}  // namespace

void TakeUpEquip(const std::string& uuid)
{
    const CGoods* piece = FindMyGoods(uuid);
    if (!piece)
        return;
    const CPlayer& player = Me();
    // Occupation 0 stands for a piece that anybody may wear.
    if (const int occupation = static_cast<int>(piece->getEGP(EGP_OCC));
        occupation != 0 && occupation != player.GetOcupation())
        return TNotify(kWrongOccupation);
    if (const int limit = static_cast<int>(piece->getEGP(EGP_LEVELLIMIT)); player.GetRoleLevel() < limit)
        return TNoastL({formatText(kNeedsLevel, limit)});
    // The piece is worn directly if there is no inherit page, if nothing can be inherited, or if
    // the page declines to open. Otherwise nothing is sent from here.
    CEquipInheritPage* heir = GetPage<CEquipInheritPage>();
    if (!heir || !canInherit(player, *piece) || !heir->Open(uuid))
        TrueTakeUpEquip(uuid);
}

void TrueTakeUpEquip(const std::string& uuid)
{
    if (!FindMyGoods(uuid))
        return;
    RequestToWear(uuid);
    Me().ExcuteScriptFunction("s_takeupequip", uuid.c_str());
    PlayUiSoundEffect(kWearSound);
}

void RequestToWear(const std::string& uuid)
{
    send(Cmd::tagTakeUpEquip{}, uuid);
}

bool TakeDownEquip(const std::string& uuid)
{
    // A piece that isn't there counts as done, so false means only that the bag is full.
    if (!FindMyGoods(uuid))
        return true;
    // A negative position says that no place is free.
    if (Me().GetOneEmptyPosInBag() < 0) {
        TNotify(kBagIsFull);
        return false;
    }
    send(Cmd::tagTakeDownEquip{}, uuid);
    return true;
}

void FenJieGoods(const std::string& uuid)
{
    const CGoods* piece = FindMyGoods(uuid);
    if (!piece || !GetGoodsSelTable())
        return;
    std::string question = Refund(*piece).GetText();
    if (question.empty())
        question = GetStringByID(kReallyDecompose);
    else if (Me().GetFreePosCountInBags() < 2)
        question.append("<BR>").append(GetStringByID(kBagIsNearlyFull));
    // The uuid is copied into the function, because the caller's string may be gone by the time
    // the player answers.
    Ask(question, [uuid] { sell(uuid); });
}
