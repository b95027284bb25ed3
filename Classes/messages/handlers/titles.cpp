// Titles that players earn, wear and lose.
#include "Classes/world/rules/role/titles.h"

#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/player.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/equipment/titlepage.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

namespace {

constexpr int kNewTitle = 30863;

// A name without a title record ends here without a word. The stamp appears on top of the notice
// only while the player's variable mainbar_hicon_1 is above zero.
void announce(const CPlayer& player, std::string_view name)
{
    const tagTitleInfo* title = GetTitleInfoByTitleOriname(name);
    if (!title)
        return;
    TNotify3(ga::language::formatText(kNewTitle, title->showName).c_str());
    if (player.GetVarInt("mainbar_hicon_1") > 0)
        ShowTitleStamp(title->imageSet, title->icon);
}

void HandleUpdateUsingTitle(const Cmd::tagUpdateUsingTitle& update, const RecordReader& msg, CPlayer& me,
                            CScene&)
{
    const bool isMine = update.playerId == me.GetID();
    CPlayer* player = isMine ? &me : FindOtherPlayer(update.playerId);
    if (!player)
        return;

    // The old titles must go before the loop adds the new ones, so that the entries of this
    // message become the whole list.
    if (update.operation == update.kReplaceAll)
        player->ClearTitle();
    for (const stUseTitle& title : msg.entries<stUseTitle>(sizeof update, update.count)) {
        const std::string name(Cmd::text(title.title));
        // A deleted title must skip the rest of the loop, or AddTitle would put it straight back.
        if (update.operation == update.kDelete) {
            player->DelTitle(name);
            continue;
        }
        // Whether the title is new has to be asked before AddTitle. Only kSet for the player's own
        // titles is announced, so a full replacement or another player's title stays quiet.
        if (isMine && update.operation == update.kSet && !player->GetTitle(name))
            announce(*player, name);
        player->AddTitle(&title);
    }
    // The sync waits until all entries are in, so it runs once for each message and not for each
    // title.
    if (isMine)
        player->syscTitle();
    if (!player->m_titles.owned.empty())
        player->ScreenShowTitle();
    if (isMine)
        CallPage(&CTitlePage::FreshTitleFromMsg);
}

}  // namespace

void addTitleMessages(MessageTables& tables)
{
    tables.on(HandleUpdateUsingTitle, "MSG_CG_UPDATE_USING_TITLE");
}
