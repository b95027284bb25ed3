// The player's sprites: the server keeps them, and tells what has become of them.
#include "Classes/net/records/sprites.h"

#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/screens/sprites/spritecollecttenresultpage.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

// The colour names are five texts in a row from kFirstColour, 31278 to 31282, and colourWord
// counts on that order.
enum Text {
    kSkillMounted = 11277,
    kLevelRose = 31268,
    kStarRose = 31269,
    kColourRose = 31270,
    kFirstColour = 31278,
    kIsOut = 33104,
    kIsReady = 33105,
};

constexpr int kGrown = 51;  // a sound

// GetName hands back its results through its first two arguments; the colour it sets is dropped,
// as only the text is wanted.
std::string nameOf(const CSpirit& spirit)
{
    std::string name;
    unsigned colour = 0;
    spirit.GetName(name, colour, 0, false, false);
    return name;
}

std::string colourWord(int colour)
{
    // Colours count from 1, so colour 3 gives 31278 + 3 - 1 = 31280. Anything outside 1 to 5 gives
    // an empty word instead of some unrelated text.
    return colour >= 1 && colour <= 5 ? ga::language::GetStringByID(kFirstColour + colour - 1) : "";
}

// Serves both the record of a training and an entry of the full list, which need only share these
// five field names. The base attributes are worked out last, once all five values are in place.
template <class Record>
void grow(CSpirit& spirit, const Record& record)
{
    spirit.m_colour = record.colour;
    spirit.m_star = record.star;
    spirit.m_level = record.level;
    spirit.m_starExp = record.starExp;
    spirit.m_levelExp = record.levelExp;
    spirit.UpDateSpriteBaseAttribute();
}

void celebrate(const std::string& text)
{
    PlayUiSoundEffect(kGrown);
    TNotify3(text.c_str());
}

// Shows draws one by one on the collecting page, and for a tenfold draw also gathers them on the
// result page. Both pages must exist even for a single draw, else nothing is shown.
void showDraws(uint32_t kind, std::span<const Cmd::tagSpriteLotto::Draw> draws)
{
    CSpriteCollectPage* page = GetPage<CSpriteCollectPage>();
    CSpriteCollectTenResultPage* sum = GetPage<CSpriteCollectTenResultPage>();
    if (!page || !sum || kind > Cmd::tagSpriteLotto::kTenTimes)
        return;
    const bool isTen = kind == Cmd::tagSpriteLotto::kTenTimes;
    // Without this, the results of the last tenfold draw would stay among the new ones.
    if (isTen)
        sum->ResetData();
    int number = 0;
    for (const auto& draw : draws) {
        // Draws of a tenfold are numbered from 1 in the order sent; a single draw is always passed
        // as 0.
        page->PushCollectRes(isTen ? ++number : 0, draw);
        if (isTen)
            sum->PushCollectResult(draw);
    }
}

void HandleSpiritMountSkill(const Cmd::tagSpiritMountSkill& mounted, CPlayer& player)
{
    CSpirit* companion = player.GetSprit();
    // A result of 0 or less means that nothing was mounted, so the companion is left as he is.
    if (!companion || mounted.result <= 0)
        return;
    companion->SkillEquipment(mounted.skill, mounted.slot);
    TNoastL(kSkillMounted);
}

void HandleAddSpirit(const Cmd::tagAddSpirit& spirit, const RecordReader& msg, CPlayer& player)
{
    const Json described = Json::parse(msg.text(sizeof spirit));
    // Checked before a companion is made, so that a broken description doesn't leave the player
    // with an empty one.
    if (!described.isObject())
        return;
    // A companion who is there already is kept and decoded over, so the object stays the same one.
    if (!player.GetSprit())
        player.NewSprit();
    player.GetSprit()->json_decode(described);
    player.UpdatePlayerFinalProperty();
}

void HandleGetSpriteData(const Cmd::tagGetSpriteData& list, const RecordReader& msg, CPlayer& player)
{
    // Each entry only names a type to update. The player's totals are worked out once, after the
    // last of them.
    for (const auto& sprite : msg.entries<Cmd::tagGetSpriteData::Sprite>(sizeof list, list.count))
        player.UpdateSpriteData(sprite.type);
    player.UpdatePlayerFinalProperty();
}

void HandleSpriteCollect(const Cmd::tagSpriteLotto& drawn, const RecordReader& msg)
{
    showDraws(drawn.kind, msg.entries<Cmd::tagSpriteLotto::Draw>(sizeof drawn, drawn.count));
    // The script is run for any draw that brought something, even if showDraws returned early for
    // want of a page.
    if (CPlayer* player = GetMainPlayer(); player && drawn.count != 0)
        player->ExcuteScriptFunction("CheckAddSpiritTask");
}

// Whom it replaces, the list that follows tells.
void HandleSpriteChange(const Cmd::tagSpriteChange& change, CPlayer& player)
{
    constexpr int kLastOut = 8;
    // State 0 puts a sprite away, and then the one concerned is the replaced one; otherwise it is
    // the chosen one. States 1 to 8 tell that it is out, any other but 0 that it is ready, and 0
    // is silent: 3 gives kIsOut, 9 gives kIsReady.
    const int type = change.state == 0 ? change.replaced : change.chosen;
    if (CSpirit* spirit = player.GetSpriteByType(type)) {
        spirit->SetStatePos(change.state);
        if (change.state != 0)
            TNotify(change.state >= 1 && change.state <= kLastOut ? kIsOut : kIsReady);
    }
    // The page is refreshed for this type even if the player has no such sprite.
    CallPage(&CSpriteAttributePage::Fresh, type);
}

// Compares the sprite as it was with what the server sent, and celebrates only a real rise. All
// that is needed of the former state is therefore read before grow overwrites it.
void HandleSpriteTrain(const Cmd::tagMsgSpriteFeed& trained, CPlayer& player)
{
    CSpirit* spirit = player.GetSpriteByType(trained.type);
    // For a sprite the player doesn't have, star and level fall back on the sent values, so
    // neither can count as risen.
    const int colour = spirit ? spirit->m_colour : 1, star = spirit ? spirit->m_star : trained.star,
              level = spirit ? spirit->m_level : trained.level;
    // Taken now because the messages below speak of the sprite by the name it had before; the
    // colour message gives the new name as well.
    const std::string former = spirit ? nameOf(*spirit) : "";
    // Must be settled before grow, after which both colours are equal and this would always be
    // false.
    const bool isNextColour = spirit && trained.colour > colour;
    const auto checkTask = [&] {
        player.ExcuteScriptFunction("CheckFeedSpiritTask", trained.level, trained.star, int{isNextColour});
    };
    if (spirit) {
        grow(*spirit, trained);
        checkTask();
    }

    // Feeding shows its amount each time, whether or not the level rises. The other two kinds show
    // a result only after a rise, with 0 as the amount.
    if (trained.kind == trained.kFeed)
        CallPage(&CSpriteAttributePage::ShowResult, trained.type, trained.kind, trained.amount);
    // With a former level of 4, a sent 5 is celebrated, while a sent 4 only refreshes the page.
    if (trained.kind == trained.kFeed && trained.level > level) {
        celebrate(formatText(kLevelRose, former, trained.level));
        checkTask();
    } else if (trained.kind == trained.kAddStar && trained.star > star) {
        celebrate(formatText(kStarRose, former, trained.star));
        CallPage(&CSpriteAttributePage::ShowResult, trained.type, trained.kind, 0);
    } else if (trained.kind == trained.kAdvance && isNextColour) {
        // isNextColour is true only when there is a sprite, so it can be dereferenced without
        // another check. Its name is read after grow and so belongs to the new state.
        celebrate(
            formatText(kColourRose, colourWord(colour), former, colourWord(trained.colour), nameOf(*spirit)));
        CallPage(&CSpriteAttributePage::ShowResult, trained.type, trained.kind, 0);
    }
    CallPage(&CSpriteAttributePage::Fresh, trained.type);
    player.UpdatePlayerFinalProperty();
}

// Makes the player's sprites match the list, which counts as complete. Those not in it are
// removed, new ones are created, and the rest are updated in place.
void HandleSpriteSearch(const Cmd::tagSpriteData& list, const RecordReader& msg, CPlayer& player)
{
    const auto sprites = msg.entries<Cmd::tagSpriteData::Sprite>(sizeof list, list.count);
    // An empty list thus removes every sprite.
    std::erase_if(player.m_spirits, [&](const auto& spirit) {
        return std::ranges::none_of(sprites, [&](const auto& sent) { return sent.type == spirit->m_type; });
    });
    for (const auto& sent : sprites) {
        CSpirit* spirit = player.GetSpriteByType(sent.type);
        if (!spirit) {
            auto added = CSpirit::CreateSpirit(sent.type);
            // A type for which no sprite can be created is skipped, and the rest of the list is
            // still taken.
            if (!added)
                continue;
            // The plain pointer is taken before ownership moves to the player, since the rest of
            // the loop still fills the sprite in.
            spirit = added.get();
            player.AddSprite(std::move(added));
        }
        spirit->SetStatePos(sent.state);
        spirit->m_character = sent.character;
        grow(*spirit, sent);
        spirit->m_style = sent.style;
    }
    // Only pages now open are rebuilt, and only after the whole list is in, so that they don't
    // show a half-changed set.
    if (IsPageOpen<CSpriteMainPage>())
        GetPage<CSpriteMainPage>()->InitData();
    if (IsPageOpen<CSpriteStorehousePage>())
        GetPage<CSpriteStorehousePage>()->InitData();
    player.UpdatePlayerFinalProperty();
}

}  // namespace

void addSpriteMessages(MessageTables& tables)
{
    tables.on(HandleSpiritMountSkill, "MSG_CGEX_SPIRITMOUNTSKILL");
    tables.on(HandleAddSpirit, "MSG_CG_ADDSPIRIT");
    tables.on(HandleGetSpriteData, "MSG_CG_SPRITE_NEW_DATA");
    tables.on(HandleSpriteCollect, "MSG_CG_SPRITE_LOTTO");
    tables.on(HandleSpriteChange, "MSG_CG_SPRITE_CHANGE", &Cmd::tagSpriteChange::chosen);
    tables.on(HandleSpriteTrain, "MSG_CG_SPRITE_FEED", &Cmd::tagMsgSpriteFeed::levelExp);
    tables.on(HandleSpriteSearch, "MSG_CG_SPRITE_DATA");
}
