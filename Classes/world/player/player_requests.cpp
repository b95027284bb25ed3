// What a player asks of the server: through his script, or by records of his own.
#include <algorithm>
#include <optional>
#include <span>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/requests.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"

using ga::console::OutputEx;

namespace {

// Carries a player's requests to the server in two ways. Most go through ask, which calls a named
// function of his script, and small adapters turn its optional answer into each method's result.
// The others fill a record and send it directly, some with further bytes added by a RecordWriter,
// and some wrapped by SendCmdToMe in an envelope that gives their length. OnFight picks the record
// by the kind of fight, with a flag in m_arena that keeps a duel's result from going out twice.
constexpr size_t kLongestRecord = 60000;
constexpr const char* kNil = nullptr;

// Nothing without a script.
using Answer = std::optional<int>;

// An empty answer means that he has no script, which stays distinct from a script that answered 0.
template <class... Arguments>
Answer ask(const CPlayer& player, const char* function, const Arguments&... arguments)
{
    CToLuaScript* script = player.GetScript();
    return script ? Answer(script->call(function, arguments...)) : std::nullopt;
}

void nothing(Answer) {}

bool always(Answer)
{
    return true;
}

// True only says that there was a script to call; what it answered is ignored.
bool called(Answer result)
{
    return result.has_value();
}

// Here a missing script and an answer of 0 look the same to the caller.
int answer(Answer result)
{
    return result.value_or(0);
}

int currentSceneId()
{
    return GetCurrentScene() ? GetCurrentScene()->GetSceneID() : 0;
}

// The text may fill the field to its last byte.
template <size_t Width>
void fill(char (&field)[Width], std::string_view text)
{
    // Longer text is cut at the width and no ending zero is added, so a reader has to stop at the
    // end of the field.
    text.copy(field, Width);
}

Json describe(const accessinfo& attachment)
{
    // The kind is written in every case; one outside 1 to 3 goes without a value or an item.
    Json entry = Json::object({{"ntype", attachment.kind}});
    if (attachment.kind == 1 || attachment.kind == 2)
        entry.set("value", attachment.amount);
    else if (attachment.kind == 3)
        entry.set("gooduuid", attachment.uuid);
    return entry;
}

void sendDuelResult(uint32_t winner, uint32_t loser)
{
    Cmd::tagDuelResult record;
    record.winnerId = winner;
    record.loserId = loser;
    SendRequest(Repeatable(record), " ,loser:%d ,winner:%d", static_cast<int>(loser),
                static_cast<int>(winner));
}

// Of an arena or a ladder fight, which the server may count each time. He waits for what it makes of it.
template <class Record>
void sendFightResult(Record record, int result, int id, int rank)
{
    record.roleId = id;
    record.rank = rank;
    record.result = result;
    SendRequest(record, " ,res:%d ,roleid:%d ,nrank:%d", result, id, rank);
    AwaitAnswers();
}

}  // namespace

// --- Through his script

#define PLAYER_REQUEST(Type, result, name, parameters, ...) \
    Type CPlayer::name parameters                           \
    {                                                       \
        return result(ask(*this, __VA_ARGS__));             \
    }
#include "Classes/world/player/player_requests.inc"

bool CPlayer::ReLiveMercenary(int id)
{
    const CPlayer* mercenary = GetCurrentScene() ? GetCurrentScene()->FindMonsterById(id) : nullptr;
    // Only one found alive in the scene is refused. One who isn't there at all is still asked for,
    // and the result is true either way.
    if (mercenary && mercenary->GetHP() > 0)
        GetWorldUi().OnRefused(30664);
    else
        ask(*this, "s_relivehire", id, 0, 0);
    return true;
}

bool CPlayer::StartTower(int floor)
{
    // A climb starts only at the first floor of each five: 1, 6 and 11 pass, while 7 leaves 6 % 5
    // = 1 and nothing is asked. The subtraction is done in 64 bits so that the lowest int can't
    // overflow.
    return (int64_t{floor} - 1) % 5 == 0 && called(ask(*this, "s_starttower", floor, 0, 0));
}

bool CPlayer::AngerEliminateCooling()
{
    return called(ask(*this, "s_colddownskill"));
}

bool CPlayer::InheritPage(const char* sourceUuid, const char* targetUuid)
{
    // Two given names are enough for true, even without a script, unlike the methods below, which
    // need one.
    return sourceUuid && targetUuid && always(ask(*this, "s_inherit", sourceUuid, targetUuid));
}

bool CPlayer::UplevelGoods(const char* uuid)
{
    return uuid && called(ask(*this, "s_equipuplevellimit", uuid));
}

bool CPlayer::LockGoodsPropery(const CGoods* goods, int property)
{
    // The item is tested first because its UUID is read for the call; false means no item or no
    // script, not a refusal by the script.
    return goods && called(ask(*this, "s_lockgoodspropery", goods->GetUUID(), property));
}

bool CPlayer::UnlockGoodsPropery(const CGoods* goods, int property)
{
    return goods && called(ask(*this, "s_unlockgoodspropery", goods->GetUUID(), property));
}

bool CPlayer::CleanGoodsPropertyLock(const CGoods* goods)
{
    return goods && called(ask(*this, "s_cleanwashlock", goods->GetUUID()));
}

bool CPlayer::OnNotify(const std::string& function, const std::string& text)
{
    // Only an answer of -1 counts as failure, so a player without a script gives true as well.
    return ask(*this, function.c_str(), text) != -1;
}

int CPlayer::OnBattleWin(int value)
{
    // Goes to the shared page script and not to the player's own.
    return callIn(GetCommonPageScript(), "onbattlewin", value);
}

// --- By records

void CPlayer::SendCmdToMe(std::span<const uint8_t> record)
{
    Cmd::tagCmdToMe envelope;
    // An empty record, or one that would pass 60000 bytes together with its envelope, is dropped
    // without a word to the caller.
    if (record.empty() || record.size() > kLongestRecord - sizeof envelope)
        return;
    // Counts only the wrapped record, not the envelope itself.
    envelope.length = static_cast<uint32_t>(record.size());
    SendRequest(RecordWriter(envelope).addBytes(record).bytes(), " ,num:%d", static_cast<int>(record.size()));
}

void CPlayer::SendMail(const char* receiver, const char* title, const char* content,
                       std::span<const accessinfo> attachments)
{
    if (!receiver || !title || !content)
        return;
    Cmd::tagSendMail mail;
    fill(mail.title, title);
    fill(mail.content, content);
    fill(mail.receiver, receiver);

    std::string text;
    if (!attachments.empty()) {
        Json list = Json::array();
        for (const accessinfo& attachment : attachments)
            list.append(describe(attachment));
        // The ending zero belongs to the text and is counted in the length below. Without
        // attachments the text stays empty, with length 0 and no zero.
        text = list.dumpIndented(4) + '\0';
    }
    mail.attachmentCount = static_cast<uint8_t>(attachments.size());
    mail.attachmentLength = static_cast<uint32_t>(text.size());
    // The mail and its list of attachments go as one record, so the limit in SendCmdToMe applies
    // to both together.
    SendCmdToMe(RecordWriter(mail).addBytes(text).bytes());
}

void CPlayer::TakeDownTitle(std::string_view name)
{
    if (name.empty() || !GetMainPlayer())
        return;
    Cmd::tagUsingTitle record;
    Cmd::setText(record.title, name);
    record.action = Cmd::tagUsingTitle::kTakeDown;
    OutputEx(10, "MSG_CG_USING_TITLE\tTAKEDOWN");
    GetMainPlayer()->SendCmdToMe(RecordWriter(record).bytes());
}

void CPlayer::syscUnion()
{
    if (!GetMainPlayer())
        return;
    Cmd::tagSyncUnion record;
    record.playerId = GetMainPlayer()->GetID();
    record.info = m_union;
    sendMsgAround(record);
}

void CPlayer::ReQuestGetBuffer(int monsterId, int bufferId)
{
    Cmd::tagRequestGetBuffer record;
    record.monsterId = monsterId;
    record.playerId = GetID();
    record.bufferId = bufferId;
    SendRequest(record, " ,monsterid:%d ,playerid:%d ,bufferid:%d", monsterId, static_cast<int>(GetID()),
                bufferId);
}

bool CPlayer::OnFight(int result, int id, int rank, int value, const std::string& name)
{
    // The state of the fight scene chooses the record, and any other state sends nothing. The
    // result is false in every case, so it doesn't tell whether something was sent.
    switch (GetRoleState().m_eFightSceneState) {
        case FIGHTSCENESTATE_STAR:
            // Who has given up may still fell the star before the server answers.
            if (GetMainPlayer() && !std::exchange(m_arena.isResultSent, true)) {
                // A result other than 0 means that the main player won. With own ID 7 and the
                // other 9, a result of 1 names 7 as the winner and 0 names 9.
                const uint32_t own = GetMainPlayer()->GetID();
                const uint32_t other = id;
                sendDuelResult(result ? own : other, result ? other : own);
            }
            break;
        case FIGHTSCENESTATE_OUTLINE:
            // Set here without being tested, so an arena result goes out on each call.
            m_arena.isResultSent = true;
            StartScript("public_lua/publicfunction.lua");
            sendFightResult(Cmd::tagArenaFightRes{}, result, id, rank);
            break;
        case FIGHTSCENESTATE_LADDER: {
            GetWorldUi().OnLadderFight(value, name);
            Cmd::tagLadderFightRes record;
            Cmd::setText(record.name, name);
            sendFightResult(record, result, id, rank);
            break;
        }
        default:
            break;
    }
    return false;
}

void CPlayer::SendMsgRequireMyLadderRank()
{
    Cmd::tagQustHistoryLadderRank record;
    OutputEx(14, "MSG_CG_QUSET_LADDER_HISTORY_RANK");
    SendMsgToServer(Repeatable(record));
}

void CPlayer::SendMsgRequireMyLadderRecord()
{
    Cmd::tagLadderFightRecord record;
    OutputEx(14, "MSG_FIGHT_LADDER_RECORD");
    SendMsgToServer(Repeatable(record));
}

// Only fills the record and leaves the sending to the caller, which lets ResetServerPlayer change
// two fields first.
Cmd::tagPlayerStateReport CPlayer::StateReport(uint32_t kind) const
{
    Cmd::tagPlayerStateReport record;
    record.kind = kind;
    record.maxHP = GetMaxHP();
    record.maxMP = GetMaxMP();
    record.hpRecover = GetReHP();
    record.mpRecover = GetReMP();
    return record;
}

void CPlayer::ResetServerPlayer()
{
    Cmd::tagPlayerStateReport record = StateReport(Cmd::tagPlayerStateReport::kReset);
    record.maxHP = GetHP();  // where other reports have the maxima
    record.maxMP = GetMP();
    SendMsgToServer(record);
}

void CPlayer::zzd_sceneover()
{
    using Entry = Cmd::tagSpiderCaveOver::Entry;
    const CScene* scene = GetCurrentScene();
    // Outside a scene of type 9 nothing is sent.
    if (!scene || scene->GetSceneType() != 9)
        return;
    Cmd::tagSpiderCaveOver record;
    // Takes only as many entries as fit whole into the longest record. If the head took 100 bytes
    // and an entry 50, that would be 59900 / 50 = 1198, and any loot beyond them would be left
    // out.
    const size_t count = std::min(scene->m_loot.size(), (kLongestRecord - sizeof record) / sizeof(Entry));
    record.exp = scene->GetScriptValue("EXP_ZZD");
    // Each scene has a script value of its own: scene 12 reads ZZD_RECORD_12.
    record.record = scene->GetScriptValue(("ZZD_RECORD_" + std::to_string(scene->GetSceneID())).c_str());
    record.count = static_cast<uint32_t>(count);

    RecordWriter writer(record);
    // Must write exactly as many entries as the head has announced, so both use the same count.
    for (const Loot& loot : std::span(scene->m_loot).first(count)) {
        Entry entry{static_cast<uint32_t>(loot.goods.count)};
        Cmd::setText(entry.goods, loot.key);
        writer.add(entry);
    }
    SendMsgToServer(writer.bytes());
}

void CPlayer::slaybeast_sceneover(int first, int second, int third)
{
    // The three numbers go out as they are given, with no test of the scene such as zzd_sceneover
    // makes.
    Cmd::tagSlayBeastOver record;
    record.first = first;
    record.second = second;
    record.third = third;
    SendMsgToServer(record);
}
