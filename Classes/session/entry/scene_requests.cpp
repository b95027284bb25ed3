// Asking the server for a scene: what may keep the player out, the request, and the answer.
#include "Classes/kit/questions.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/openers/common.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/message_box.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/notices.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/math/saturate.h"
#include "platform/settings.h"

class CMsgBoxPage;

namespace {

enum Text {
    kLevelTooLow = 30621,
    kNoStamina = 30663,
    kEnterAnyway = 39929,
    kToTheBag = 39930,
    kBagNearlyFull = 150004,
    kPunished = 180606,
};

constexpr int kLevels = 3;
constexpr int kRoomForLoot = 5;
constexpr int kShownPlayers = 10;
constexpr uint32_t kAnswerMs = 10000;

// Kept by value in the callbacks of send and of the message box, so that the same request can go
// out later.
struct Request {
    int sceneId;
    int level;
    int sceneObjectId;
    int lineId;
};

const SceneConfig* configOf(int sceneId, int level)
{
    return SceneConfigMgr::GetInstance()->getSceneConfig(sceneId, static_cast<ESCENELEVEL>(level));
}

// At this level, or else at the next that the scene has, round the three.
const SceneConfig* nearestConfig(int sceneId, int& level)
{
    // Such a level isn't wrapped: it is looked up as it is, and left unchanged.
    if (level < 0 || level >= kLevels)
        return configOf(sceneId, level);
    // Writes the level it settles on back to the caller. Asked for 2 in a scene that has only 0,
    // it tries 2, then (2 + 1) % 3 = 0. With no hit, three steps bring the level back to where it
    // began.
    for (int tries = 0; tries < kLevels; ++tries, level = (level + 1) % kLevels) {
        if (const SceneConfig* config = configOf(sceneId, level))
            return config;
    }
    return nullptr;
}

// --- Gates. Each tells the player when it stops him.

bool isTooWeak(const CPlayer& player, const SceneConfig& config)
{
    if (player.GetRoleLevel() >= config.restrictionlevel)
        return false;
    TNoastL({ga::language::formatText(kLevelTooLow, config.restrictionlevel)});
    return true;
}

bool isHeldByTeam(const CPlayer& player, const SceneConfig& config, int level)
{
    if (config.isfightmap != 1 || !player.IsMeInTeam() || IsPageOpen<CMsgBoxPage>())
        return false;
    // The team's own scene lets through a player whose m_nTeamLeader is 1 or more; otherwise he is
    // asked to leave the team, and this entry is dropped.
    if (GetTeam().IsTeamScene(config.id, level) && player.m_nTeamLeader >= 1)
        return false;
    AskToLeaveTeam([id = config.id] { GetTeam().nextSceneId = id; });
    return true;
}

int staminaFor(const SceneConfig& config, int level)
{
    const auto cost = config.expend.find(static_cast<ESCENELEVEL>(level));
    // No entry for the level means that it costs nothing, which sendAgain also relies on.
    return cost == config.expend.end() ? 0 : cost->second.VITexpend;
}

bool isTooTired(const CPlayer& player, const SceneConfig& config, int level)
{
    if (player.GetVarInt("VIT_POINT") >= staminaFor(config, level))
        return false;
    Ask(kNoStamina, [id = config.id, level] { OpenPhysicalBuying(id, level); });
    return true;
}

bool isPunished(int sceneId)
{
    const float seconds = GetPunishTime(sceneId);
    if (seconds > 0)
        TNotify3(ga::language::formatText(kPunished, ga::math::saturate<int>(seconds)).c_str());
    return seconds > 0;
}

// --- The request

bool isAnswerDue()
{
    return GetRoleState().m_awaited.isAwaited(Awaited::kSceneEntry, kAnswerMs);
}

// Undoes what send did ahead of the answer. The state is put back only if the game is in the caves
// now and wasn't before: a player who was there already stays there.
void goBackTo(E_GAMESTATE state, bool isEntering)
{
    GetRoleState().m_bEnteringScene = isEntering;
    if (GetGameState() == E_SPIDERCAVE && state != E_SPIDERCAVE) {
        SetBasicExerciseScene(0);
        SetGameState(state);
    }
}

// Declared early because send and sendAgain call each other.
void send(const Request& wanted);

// A link has broken on the way. What takes stamina isn't asked for twice; but a fight that he has left is
// over.
void sendAgain(const Request& wanted)
{
    const SceneConfig* config = configOf(wanted.sceneId, wanted.level);
    const CScene* scene = GetCurrentScene();
    // A level without a config is taken as free and sent again.
    if (!config || staminaFor(*config, wanted.level) == 0)
        send(wanted);
    else if (scene && scene->GetIsFightMap())
        ReturnToMainLoopGame();
}

// Registers the answer it waits for, marks the role as entering, then sends. A pending answer is
// looked for here again, since a yes in the message box may come long after RequestEnterScene
// looked.
void send(const Request& wanted)
{
    CPlayer* player = GetMainPlayer();
    if (!player || isAnswerDue() || isPunished(wanted.sceneId))
        return;
    RoleState& role = GetRoleState();
    role.m_awaited.takeBack(Awaited::kSceneEntry);
    // Created before the flag and the state are changed below, so it captures their old values, to
    // which goBackTo returns.
    role.m_awaited.add(Awaited::kSceneEntry,
                       [wanted, state = GetGameState(), isEntering = role.m_bEnteringScene](bool isLost) {
                           // Must come before sendAgain: a new send captures the state it finds,
                           // and would otherwise take the cave's state for the old one.
                           goBackTo(state, isEntering);
                           if (isLost)
                               sendAgain(wanted);
                       });
    role.m_bEnteringScene = true;
    if (IsSpiderCave(wanted.sceneId)) {
        SetBasicExerciseScene(scene_id::kSpiderCaves);
        SetGameState(E_SPIDERCAVE);
    }

    Cmd::tagRequestGoToCopyRoom request{};
    request.line = wanted.lineId;
    request.sceneid = wanted.sceneId;
    request.level = wanted.level;
    request.sceneobjectid = wanted.sceneObjectId;
    request.maxplayersync = kShownPlayers;
    request.id = player->GetID();
    Cmd::setText(request.name, player->GetName());
    request.result = 1;
    SendRequest(request, " ,sceneid:%d ,sceneobjectid:%d ,level:%d ,maxplayersync:%d ,id:%d ,line:%d",
                request.sceneid, request.sceneobjectid, request.level, request.maxplayersync, request.id,
                request.line);

    player->SetCurSceneGotExp(0);
    player->SetCurSceneGotMoney(0);
    // A fight isn't a place to return to, so within one the former scene stays.
    if (const CScene* scene = GetCurrentScene(); scene && !scene->GetIsFightMap())
        player->m_nReturnSceneID = scene->GetSceneID();
    if (role.m_bPlaySlowKillSound) {
        RecoverPlayMusic();
        role.m_unRecoverMusicTime.reset();
    }
}

// Nobody leaves a fight to hear in the town that he can't go on.
bool wouldLeaveForNothing(int sceneId, int level)
{
    const CPlayer* player = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!player || !scene || !scene->GetIsFightMap() ||
        GetRoleState().m_eFightSceneState != FIGHTSCENESTATE_NONE)
        return false;
    const SceneConfig* config = nearestConfig(sceneId, level);
    // Evaluation ends at the first gate that stops him, so he is told one reason. The gates'
    // messages are part of the work here, not just their results.
    return !config || isTooWeak(*player, *config) || isTooTired(*player, *config, level) ||
           isPunished(sceneId);
}

void OnCancelEnterSceneAndOpenPackage()
{
    OpenPackagePage(0, 0);
}

}  // namespace

void RequestEnterScene(int sceneId, int level, int sceneObjectId, int lineId)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || isAnswerDue())
        return;
    const Request request{sceneId, level, sceneObjectId, lineId};
    const SceneConfig* config = configOf(sceneId, level);
    const bool bringsLoot = config && config->ischeckbag && config->isfightmap > 0;
    // Five free places are enough; with four he is asked. A scene without a config is sent off
    // without the question.
    if (!bringsLoot || player->GetFreePosCountInBags() >= kRoomForLoot)
        return send(request);
    ShowMsgBox(ga::language::GetStringByID(kBagNearlyFull), EMSG_YESNO,
               {.yes = [request] { send(request); }, .no = OnCancelEnterSceneAndOpenPackage},
               {kEnterAnyway, kToTheBag});
}

bool IsKeptFrom(int sceneId, int level, std::function<void()> then)
{
    // If leaving would be in vain, the follow-up is dropped; IsKeptHere gets it only otherwise.
    return wouldLeaveForNothing(sceneId, level) || IsKeptHere(std::move(then));
}

void EnterScene(int sceneId, int level)
{
    // Comes back to itself as the follow-up, so everything is looked at afresh once he is free.
    if (!IsKeptFrom(sceneId, level, [=] { EnterScene(sceneId, level); }))
        EnterSceneUnasked(sceneId, level);
}

void EnterSceneUnasked(int sceneId, int level)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    player->StopAAI();
    // In any other state the level goes out as given, with none of these gates and no search for
    // the nearest level.
    if (GetRoleState().m_eFightSceneState == FIGHTSCENESTATE_NONE) {
        const SceneConfig* config = nearestConfig(sceneId, level);
        if (!config || isTooWeak(*player, *config) || isHeldByTeam(*player, *config, level) ||
            isTooTired(*player, *config, level))
            return;
    }
    // The level may have been moved by nearestConfig: asked for 0 where only 1 exists, 1 is
    // requested.
    RequestEnterScene(sceneId, level, 0, 1);
}

void EnterLine(int sceneId, int level, int lineId)
{
    if (CPlayer* player = GetMainPlayer()) {
        // Skips the gates of level, team and stamina; the bag and the punishment are still looked
        // at further on.
        player->SetLineId(lineId);
        RequestEnterScene(sceneId, level, 0, lineId);
    }
}

bool RequestSceneEntry(int sceneId, int level)
{
    // True although nothing has been sent yet: the follow-up makes the request later.
    if (IsKeptHere([=] { RequestSceneEntry(sceneId, level); }))
        return true;
    Cmd::tagRequestScene request{};
    request.sceneid = static_cast<uint32_t>(sceneId);
    request.level = static_cast<uint32_t>(level);
    return SendRequest(request, " ,sceneid:%d ,scenelevel:%d", sceneId, level);
}

void ReturnToMainLoopGame()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Tried in order: the stored return scene, then, if that is 0, the one named by this scene's
    // config. If the result has no config or is a fight map, the first town takes over.
    int target = player->m_nReturnSceneID;
    if (const CScene* scene = GetCurrentScene(); scene && target == 0) {
        int level = 0;
        if (const SceneConfig* config = nearestConfig(scene->GetSceneID(), level))
            target = config->fightbeginscene;
    }
    int level = 0;
    const SceneConfig* town = nearestConfig(target, level);
    if (town && !town->isfightmap)
        EnterSceneUnasked(target, level);
    else
        EnterSceneUnasked(scene_id::kFirstTown);
}

void AddPunishData(int sceneId, int seconds)
{
    if (sceneId > 0 && seconds > 0)
        GetRoleState().m_vecPunishData.push_back({sceneId, static_cast<float>(seconds)});
}

float GetPunishTime(int sceneId)
{
    const auto& punishments = GetRoleState().m_vecPunishData;
    // The first entry counts if a scene has several, since AddPunishData appends without looking
    // for one.
    const auto found = std::ranges::find(punishments, sceneId, &PunishData::id);
    return found == punishments.end() ? 0 : found->seconds;
}
