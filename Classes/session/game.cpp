#include "Classes/session/game.h"

#include "Classes/net/records/session.h"
#include "Classes/session/data/data_tables.h"
#include "Classes/session/data/user_options.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/shell/voice_records.h"
#include "ga/console/console.h"
#include "platform/loop.h"
#include "platform/sound.h"

namespace {

constexpr const char* kUsualUiSound = "sounds/btnclick.wav";
constexpr float kEffectsVolume = 1.1f;

}  // namespace

CPlayer* GetMainPlayer()
{
    return GameManager::GetInstance()->m_pMainPlayer;
}

CScene* GetCurrentScene()
{
    return GameManager::GetInstance()->m_pCurScene;
}

E_GAMESTATE GetGameState()
{
    return GameManager::GetInstance()->GetGameState();
}

bool SendMsgToServer(std::span<uint8_t> record)
{
    return GameManager::GetInstance()->SendMsgToServer(record);
}

void SendSynServerTime()
{
    Cmd::tagServerTime request{};
    SendMsgToServer(request);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d]\n", request.byCmd, request.byParam);
}

void PlayUiSoundEffect(int id)
{
    const zConfigTable* sounds = GetUiSoundTable();
    const char* file = sounds ? sounds->celln(id, 2) : kUsualUiSound;
    if (file)
        platform::sound().playEffect(file);
}

int PlaySoundEffect(const std::string& file)
{
    if (file.size() < 4 || !file.ends_with("wav"))
        return 0;
    GameManager::GetInstance()->m_battleMusic.ChangeSound();
    return platform::sound().playEffect(file);
}

void PlayLoginMusic()
{
    if (options::isMusicOn())
        platform::sound().playMusic("sounds/scene/Login.mp3", true);
}

void RecoverPlayMusic()
{
    platform::sound().resumeAllEffects();
    platform::sound().setEffectsVolume(options::areEffectsOn() ? kEffectsVolume : 0);
}

void OnUcExitAppSuc()
{
    DeleteVoiceRecordByUuid();
    platform::quit();
}
