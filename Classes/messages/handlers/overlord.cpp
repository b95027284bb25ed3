// The overlords' fights: the rooms where they are held, the way in, and how the one in the scene stands.
#include "Classes/net/records/overlord.h"

#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/arena/sidouroom.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/overlord.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

using Fight = Cmd::tagOnLineBaWang;

enum Text {
    kBegins = 180123,
    kPrepare = 180125,
    kWaitForPlayers = 180143,
    kNotLetIn = 180170,
    kIsOverlord = 180196,
    kWaitForNext = 180381,
    kRefused = 180382,
    kHasLeft = 180409,
    kHasFallen = 180410,
};

constexpr int kPlayers = 6;  // of a fight

void showTime(unsigned limit)
{
    if (limit == 0)
        return;
    CallPage(&CEssentialInformation::SetSceneShowTime, true);
    if (CScene* scene = GetCurrentScene())
        scene->SetBasicExerciseTime(ga::math::saturate<int>(limit));
}

void stopWaiting()
{
    SetIsRenderWaitting("", false);
}

void waitWith(const std::string& text)
{
    SetIsRenderWaitting(text, true);
    CallPage(&CEssentialInformation::SetSceneShowTime, false);
}

void clearScene(CScene& scene)
{
    ClearBawangState();
    scene.KillZhaoHuanMonster(true);
}

void gather(CScene& scene, const Fight& fight)
{
    if (fight.result != Fight::kForAll && fight.result != Fight::kForOne)
        return;
    waitWith(formatText(kWaitForPlayers, fight.players, kPlayers));
    if (fight.result == Fight::kForAll)
        clearScene(scene);
}

void prepare(CScene& scene, CPlayer& player, const Fight& fight)
{
    showTime(fight.timeLimit);
    const bool isForAll = fight.result == Fight::kForAll;
    if (!isForAll && (fight.result != Fight::kForOne || fight.playerId != player.GetID()))
        return;
    stopWaiting();
    TNotify(kPrepare);
    if (!isForAll)
        return;
    if (player.GetHP() == 0)
        player.Relive(0, 0, 0);
    clearScene(scene);
}

void crown(const Fight& fight, bool beginsAnew)
{
    SetBaWangState(fight.overlordId, beginsAnew, fight.attack, fight.size, fight.duration, fight.ghost);
}

void begin(CScene& scene, const CPlayer& player, const Fight& fight)
{
    stopWaiting();
    showTime(fight.timeLimit);
    if (fight.result == Fight::kForAll) {
        clearScene(scene);
        if (const CPlayer* overlord = scene.FindMonsterById(fight.overlordId)) {
            TNotify(kBegins, "#00ccff", overlord->GetName());
            if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
                panel->GetOverlord().AddOtherInfo(formatText(kIsOverlord, overlord->GetName()));
        }
        crown(fight, true);
    } else if (fight.result != Fight::kForOne) {
        if (fight.result > Fight::kForOne && fight.result < Fight::kRefused)
            crown(fight, false);
    } else if (fight.playerId == player.GetID()) {
        crown(fight, false);
    } else if (CPlayer* other = scene.FindMonsterById(fight.playerId)) {
        other->ResetCamp();
    }
}

void end(CScene& scene, const CPlayer& player, const Fight& fight)
{
    enum Result { kOverlordFell = 1, kOverlordLeft = 2 };
    if (fight.result == kOverlordFell)
        TNotify(kHasFallen);
    else if (fight.result == kOverlordLeft)
        TNotify(kHasLeft);
    else if (fight.result != Fight::kForAll &&
             (fight.result != Fight::kForOne || fight.playerId != player.GetID()))
        return;
    waitWith(GetStringByID(kWaitForNext));
    clearScene(scene);
}

void HandleBaWangRoom(const Cmd::tagBaWangRooms& list, const RecordReader& msg, CSiDouRoomPage& page)
{
    page.SetRooms(msg.entries<Cmd::tagBaWangRooms::Room>(sizeof list, list.count));
}

void HandleEnter5X1PvpScene(const Cmd::tagEnter5X1PvpScene& answer)
{
    if (answer.result == -1)
        TNotify(kNotLetIn);
}

void HandleOnLineBaWang(const Cmd::tagOnLineBaWang& fight, CPlayer& player)
{
    CScene* scene = GetOverlordScene();
    if (!scene || fight.state > Fight::kIsOver || !AreSane(fight.attack, fight.size))
        return;
    GetRoleState().m_bOnlineBaWang = fight.state == Fight::kFights;
    if (fight.result == Fight::kRefused && fight.state != Fight::kIsOver)
        TNotify(kRefused);
    switch (fight.state) {
        case Fight::kWaits:
            return gather(*scene, fight);
        case Fight::kPrepares:
            return prepare(*scene, player, fight);
        case Fight::kFights:
            return begin(*scene, player, fight);
        default:
            return end(*scene, player, fight);
    }
}

}  // namespace

void addOverlordMessages(MessageTables& tables)
{
    tables.on(HandleBaWangRoom, "MSG_CG_5V1_ROOM_DATA");
    tables.on(HandleEnter5X1PvpScene, "MSG_ENTER5X1PVPSCENE");
    tables.on(HandleOnLineBaWang, "RecMsg MSG_CG_ONLINE_BAWANG");
}
