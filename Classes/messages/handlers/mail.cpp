// The main player's mail.
#include "Classes/net/records/mail.h"

#include <ctime>
#include <sstream>

#include "Classes/data/json.h"
#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/player/player_records.h"
#include "ga/language/format_text.h"

namespace {

// In local time; one before 1970 counts as 1970.
std::string dateOf(uint32_t seconds)
{
    // The cast turns anything above 2147483647 negative, and the maximum then lifts it to 0:
    // 4294967295 becomes -1, then 0.
    const time_t time = std::max(static_cast<int32_t>(seconds), 0);
    tm date{};
    localtime_r(&time, &date);
    // Years count from 1900 and months from 0 in tm, hence the additions. Nothing is padded, so
    // the fifth of March 2024 reads 2024-3-5.
    return ga::language::formatText("%d-%d-%d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

// Line by line, without what is no text.
std::string readLetter(std::string_view text)
{
    std::istringstream lines{std::string(text)};
    std::string letter;
    for (std::string line; std::getline(lines, line);) {
        line = MakeReadable(line);
        // An empty line becomes a space, which also keeps the letter from staying empty, so the
        // next line still gets its break. The lines "a", "" and "b" become "a#BR# #BR#b".
        letter += (letter.empty() ? "" : "#BR#") + (line.empty() ? " " : line);
    }
    return letter;
}

void HandleQuestMail(const Cmd::tagQuestMail& list, const RecordReader& msg, CMailListPage& page)
{
    // The titles lie directly behind the fixed record, so reading starts at its size.
    for (const stMailTitle& mail : msg.entries<stMailTitle>(sizeof list, list.count))
        page.SetMainInfo({.id = static_cast<int>(mail.id),
                          .readState = static_cast<int>(mail.readState),
                          .goodsState = static_cast<int>(mail.goodsState),
                          .listDate = dateOf(mail.firstTime),
                          .openDate = dateOf(mail.secondTime),
                          .title = MakeReadable(Cmd::text(mail.title))});
    // Runs once, after the last title is in, and also for an empty list.
    page.RelatedOperate();
}

void HandleMailContent(const Cmd::tagMailContent& mail, const RecordReader& msg, CMailListPage& page)
{
    std::vector<Goods> goods;
    // The text behind the record is parsed only if the mail has a goods state; otherwise the page
    // gets an empty list.
    if (mail.goodsState) {
        // One item serves to decode every entry. It is reset before each, or a property missing
        // from one entry would keep the value of the entry before. Name and amount are copied out
        // before the next reset.
        const std::unique_ptr<CGoods> item = CGoods::Take();
        for (const Json& entry : Json::parse(msg.text(sizeof mail), Json::Top::kAnyValue).items()) {
            item->ResetProperty();
            item->json_decode(entry);
            goods.emplace_back(item->GetOrigName(), static_cast<int>(item->getEGP(EGP_CURRENTACCOUNT)));
        }
    }
    page.GetMailContent(mail.mailId, mail.goodsState, mail.readState, readLetter(Cmd::text(mail.text)),
                        std::move(goods));
}

void HandleDelMail(const Cmd::tagDelMail& deleted, CMailListPage& page)
{
    page.DeleteMail(deleted.mailId);
}

void HandleNewMail(const Cmd::GameMsg<41>&, const RecordReader& msg, CPlayer& player)
{
    // A local copy that ends with this handler, and addmail gets its address. It is read from
    // behind the common message header, as this message has no fixed fields of its own.
    const auto mail = msg.as<stMailTitle>(sizeof(Cmd::tagGameMsg));
    player.addmail(&mail);
    CallPage(&CMainBarPage::setmailstate, true);
}

}  // namespace

// The handlers are local to this file, so this table is the only way to reach them.
void addMailMessages(MessageTables& tables)
{
    tables.on(HandleQuestMail, "MSG_CG_QUEST_MAIL");
    tables.on(HandleMailContent, "MSG_GC_MAIL_CONTENT");
    tables.on(HandleNewMail, "MSG_GC_NEW_MAIL");
    tables.on(HandleDelMail, "MSG_CG_DEL_MAIL");
}
