// Tasks, notices and prompts.
#include "Classes/net/records/quests.h"

#include "Classes/data/text_tools.h"
#include "Classes/kit/wanted.h"
#include "Classes/lua/lua_script.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepointlinepage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

namespace {

constexpr size_t kLongestAnnouncement = 4095;
constexpr size_t kLongestPanelLine = 255;
constexpr uint32_t kAlsoOnPanel = 3;

// The text with the first `count` of the arguments; "" when there aren't so many.
template <size_t Most, size_t Width>
std::string fill(uint32_t textId, const char (&arguments)[Most][Width], uint32_t count, size_t longest)
{
    if (count > Most)
        return "";
    const std::string_view format = ga::language::GetStringByID(static_cast<int>(textId));
    std::vector<ga::language::FormatArg> given;
    for (size_t i = 0; i < count; ++i)
        given.emplace_back(Cmd::text(arguments[i]));
    const std::string text = count == 0 ? std::string(format) : ga::language::fillText(format, given);
    return std::string(ga::language::cutText(text, longest));
}

void HandleUpdateQuest(const Cmd::tagUpdateQuest& change, CPlayer& player)
{
    player.UpdateQuest(change.task, change.add, change.state);
}

void HandleNewUpDateQuest(const Cmd::tagNewUpdateQuest& change, CPlayer& player)
{
    player.AddQuest(change.task);
    player.SaveMapScore(change.map, change.stage, 0);
    player.UpdateQuest(change.task, change.add, change.state);
}

void HandleFreshDailyTask(const Cmd::tagFreshDailyTask& list, const RecordReader& msg, CPlayer& player)
{
    player.ClearDailyTask();
    for (const auto& task : msg.entries<Cmd::tagTaskEntry>(sizeof list, list.count))
        player.AddDailyTask({task.id,
                             task.progress,
                             task.state,
                             task.star,
                             task.maxProgress,
                             {task.extra[0], task.extra[1], task.extra[2]},
                             task.flag != 0});
    FreshTaskPage();
}

void HandleSysNotify(const Cmd::tagSysNotify& notice, const RecordReader& msg)
{
    const size_t length = std::clamp<int64_t>(notice.length, 0, kLongestAnnouncement);
    // However often the sender wants it, it goes by once.
    AddPublicNotify(notice.textId == 0
                        ? msg.text(sizeof notice, length)
                        : fill(notice.textId, notice.arguments, notice.count, kLongestAnnouncement));
}

void HandleShowGameNotify(const Cmd::tagShowGameNotify& notice)
{
    const auto argument = [&](size_t i) {
        return std::string(i < notice.count ? Cmd::text(notice.arguments[i]) : "");
    };
    if (notice.count <= std::size(notice.arguments))
        TNotify(static_cast<int>(notice.textId), ChangeUintColor2Str(notice.colour, 6).c_str(),
                argument(0).c_str(), argument(1).c_str());
    if (notice.kind == kAlsoOnPanel)
        CallPage(&CEssentialInformation::SetNotice,
                 fill(notice.textId, notice.arguments, notice.count, kLongestPanelLine));
}

void HandleParamNotify(const Cmd::tagParamNotify& call, const RecordReader& msg)
{
    const auto text = msg.inflate(sizeof call, call.length);
    if (!text)
        return;
    const std::string function(Cmd::text(call.function));
    if (call.target != 0) {
        if (CPlayer* player = GetMainPlayer())
            player->pushAutoCommand(std::make_unique<ACDelayedNotify>(function, *text));
        return;
    }
    CScene* scene = GetCurrentScene();
    if (!scene || !scene->GetScript())
        return;
    if (function == "BeginDaoShu") {
        SetShowReadyGo(3, 3000);
        CallPage(&CMainScenePage::BeginArenaBout);
    } else {
        scene->GetScript()->call(function.c_str(), *text);
    }
}

void HandleToObtainLine(const Cmd::tagLineList& list, const RecordReader& msg)
{
    constexpr int kLineRefused = 11429;
    if (list.result != 0) {
        if (CPlayer* player = GetMainPlayer()) {
            player->SetLineId(platform::settings::getInt("lineid"));
            TNoastL(kLineRefused);
        }
        return;
    }
    CGamePointLinePage* page = GetPage<CGamePointLinePage>();
    if (!page)
        return;
    page->LineInfoClear();
    for (const auto& line : msg.entries<Cmd::tagLineList::Line>(sizeof list, list.count))
        page->SetLineInfo(line.id, line.load <= 1);
    if (IsStillWanted(*page))
        page->Open(true);
}

}  // namespace

void addQuestMessages(MessageTables& tables)
{
    tables.on(HandleUpdateQuest, "Msg MSG_GM_UPDATEQUEST更新任务变量Rec");
    tables.on(HandleNewUpDateQuest, "新加任务更新任务变量RecMsg MSG_GM_NEW_UPDATEQUEST");
    tables.on(HandleFreshDailyTask, "");
    tables.on(HandleSysNotify, "MSG_SYS_NOTIFY");
    tables.on(HandleShowGameNotify, "MSG_CG_SHOWGAMENOTIFY", &Cmd::tagShowGameNotify::count);
    tables.on(HandleParamNotify, "MSG_CG_PARAM_NOTIFY");
    tables.on(HandleToObtainLine, "MSG_CG_LINE_MSG", &Cmd::tagLineList::result);
}
