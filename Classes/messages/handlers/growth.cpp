// Wings and the horcrux: what the player has, and how raising them went.
#include "Classes/net/records/growth.h"

#include "Classes/data/data_tables.h"
#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/wings/showgoodspage.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/screens/wings/wingupdate.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/wings.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// In the answers below this value means success. The other values of a simple result are used as
// the ids of the texts that explain the refusal.
constexpr int kSuccess = 1;
constexpr const char* kTriumph = "sounds/ui/zhanli.wav";
constexpr const char* kFailure = "sounds/ui/FH_000.wav";

// False, after telling why not.
bool hasSucceeded(int result)
{
    // The result is itself the text to show, so a new refusal from the server needs no table here,
    // just a text under that id.
    if (result != kSuccess)
        TNotify(result);
    // One of the two sounds is played in either case, so a caller that has its own sound must not
    // ask here first.
    PlaySoundEffect(result == kSuccess ? kTriumph : kFailure);
    return result == kSuccess;
}

void celebrate(int wing, CShowGoodsPage::Kind kind)
{
    // The wing and the kind are set before the page opens, so that it doesn't open with those of
    // an earlier celebration. If there is no page, the celebration is left out.
    if (CShowGoodsPage* page = GetPage<CShowGoodsPage>()) {
        page->SetWingID(wing, kind);
        page->Open();
    }
}

// Wings

void HandleWingInfoFresh(const Cmd::tagWingList& list, const RecordReader& msg, CPlayer& player)
{
    // A reference into the player's own data, so the assignments below change him directly.
    tagAllWingInfo& wings = *player.GetAllWingInfo();
    wings.curWingID = list.worn;
    wings.curWingNum = list.count;
    // The message brings the full list, and without this a wing that is no longer in it would
    // stay.
    wings.wingMap.clear();
    // Keyed by the wing's id: if an id came twice, the later level would stand.
    for (const auto& [id, level] : msg.entries<Cmd::WingLevel>(sizeof list, list.count))
        wings.wingMap[id] = {id, level};
    CallPage(&CWingInfo::UpdateButtomShow);
    // Comes last, after the map has been refilled. Called any earlier, it would run on the old or
    // the emptied list.
    player.UpdatePlayerFinalProperty();
}

void HandleWingLevelUP(const Cmd::tagWingLevelUp& answer, CPlayer&)
{
    if (hasSucceeded(answer.result))
        celebrate(answer.wing, CShowGoodsPage::kRaised);
}

void HandleWingOpen(const Cmd::tagWingOpen& answer, CPlayer&)
{
    if (hasSucceeded(answer.result))
        celebrate(answer.wing, CShowGoodsPage::kOpened);
}

// The list of wings tells which one he wears now.
void HandleWingChange(const Cmd::tagWingWear& answer, CPlayer&)
{
    // The answer is thrown away on purpose: the call is made for the notice and the sound alone.
    hasSucceeded(answer.result);
}

void HandleWingAdvance(const Cmd::tagWingAdvances& list, const RecordReader& msg, CPlayer& player)
{
    tagAllWingAdvance& advances = *player.GetAllWingAdvance();
    advances.curWingAdvanceNum = list.count;
    // The id is both the key and the value, so an entry can be looked up by the id itself.
    for (const int32_t id : msg.entries<int32_t>(sizeof list, list.count))
        advances.wingAdvance[id] = id;
    player.UpdatePlayerFinalProperty();
}

// The horcrux

void HandleHorcruxInfo(const Cmd::tagHorcruxInfo& info, const RecordReader& msg, CPlayer& player)
{
    // The whole record is replaced in one go, and the wing ids are copied out of the message into
    // the player's own list. The page is reset after that, so that it meets the new values.
    const auto wings = msg.entries<int32_t>(sizeof info, info.count);
    *player.GetWingInfo() = {info.step, info.level, info.experience,
                             info.wing, info.count, {wings.begin(), wings.end()}};
    CallPage(&CWingUpdate::Reset);
    player.UpdatePlayerFinalProperty();
}

void HandleHorcruxUpate(const Cmd::tagHorcruxUpdate& answer, CPlayer&)
{
    struct Grade {
        int text;
        unsigned colour;
        unsigned foot;
        float scale;
    };
    // One row for each successful result from 1 to 4, with text, two colours and size. A row added
    // here widens the range accepted below by itself.
    static constexpr Grade kGrades[] = {
        {121123, 0xFFE5FF69, 0xFF6AF306, 0.8f},
        {121124, 0xFFF4FF7D, 0x00C5EF02, 0.9f},
        {121125, 0xFFFCFF00, 0xFFFF9600, 1.0f},
        {121126, 0xFFFFD800, 0xFFFA0000, 1.1f},
    };
    // Here 2, 3 and 4 are successes too, so hasSucceeded can't judge the result. It is called for
    // values outside the table, where it tells the reason and plays the sound of failure.
    if (answer.result < 1 || answer.result > std::ssize(kGrades)) {
        hasSucceeded(answer.result);
        return;
    }
    CallPage(&CWingUpdate::PlayEffect);
    // Results count from 1 and rows from 0: result 3 takes row 2, with text 121125 at scale 1.0.
    const Grade& grade = kGrades[answer.result - 1];
    AddTip(formatText(grade.text, answer.gain), grade.colour, grade.foot, grade.scale);
    PlaySoundEffect(kTriumph);
}

void HandleHorcruxStep(const Cmd::tagHorcruxStep& answer, CPlayer&)
{
    constexpr int kBrokenThrough = 121148, kCelebration = 7012;
    // On a refusal hasSucceeded has already shown the reason and played its sound, so nothing is
    // left to do.
    if (!hasSucceeded(answer.result))
        return;
    CallPage(&CWingUpdate::PlayEffect);
    AddTip(GetStringByID(kBrokenThrough), 0xFFE5FF69, 0xFF6AF306, 0.9f);
    SetIsRenderPopEffect(true, 0, 0, kCelebration, 2000, 1);
}

// Another wing is shown with the horcrux.
void HandleHorcruxChange(const Cmd::tagHorcruxChange& answer, CPlayer&)
{
    constexpr int kSpeed = 11;
    const zConfigTable* wings = GetWingTable();
    // A refusal is told without a sound here, unlike in the other answers. The tests for wing 0
    // and for a missing table come before the SPEED cell, which can't be looked up without them.
    if (answer.result != kSuccess)
        TNotify(answer.result);
    else if (answer.wing != 0 && wings && *wings->cell(answer.wing, "SPEED"))
        SetFourPorpertyChange(kSpeed, 1);
}

}  // namespace

void addGrowthMessages(MessageTables& tables)
{
    tables.on(HandleWingInfoFresh, "");
    tables.on(HandleWingLevelUP, "");
    tables.on(HandleWingOpen, "");
    tables.on(HandleWingChange, "");
    tables.on(HandleWingAdvance, "");
    tables.on(HandleHorcruxInfo, "");
    tables.on(HandleHorcruxUpate, "", &Cmd::tagHorcruxUpdate::gain);
    tables.on(HandleHorcruxStep, "");
    tables.on(HandleHorcruxChange, "");
}
