/*
 * Gives the rest of the program free functions that reach into the single GameManager, so callers
 * get at its scene, scripts, link and role state without handling it themselves. Asking for the
 * manager creates it, so the first of these calls may start the session. Requests leave through
 * the manager's client connection, while sounds go to the platform's sound object. A flag in the
 * role state, m_bPlaySlowKillSound, ties two of the sound functions together: PlaySoundEffect()
 * with a file name obeys it, and RecoverPlayMusic() clears it.
 */
#include "Classes/world/game.h"

#include <algorithm>
#include <array>

#include "Classes/data/data_tables.h"
#include "Classes/data/user_options.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/input/input.h"
#include "platform/loop.h"
#include "platform/sound.h"

namespace {

constexpr const char* UISOUNDS[] = {"sounds/btnclick.wav", "sounds/changeweapone.wav", "sounds/i-03.wav",
                                    "sounds/i-03.wav",     "sounds/i-03.wav",          "sounds/ZC_000.wav",
                                    "sounds/DL_000.wav",   "sounds/QH_000.wav",        "sounds/XZ_000.wav"};
constexpr size_t kLongestRelay = 60000;
constexpr std::string_view kNeverSilenced[] = {"sounds/ui/u7.wav",       "sounds/ui/u6.wav",
                                               "sounds/ui/DJHD_000.wav", "sounds/ui/WPDL_000.wav",
                                               "sounds/ui/JDX_000.wav",  "sounds/ui/JJB_000.wav"};
constexpr float kEffectsVolume = 1.1f;

}  // namespace

CPlayer* GetMainPlayer()
{
    return GameManager::GetInstance()->m_pMainPlayer.get();
}

CScene* GetCurrentScene()
{
    // g_renderForPage takes precedence over the manager's own scene. While it is set,
    // GetCurrentSceneID() gives that scene's id too, and sendMsgAround() puts it on its envelope.
    return g_renderForPage ? g_renderForPage : GameManager::GetInstance()->m_pCurScene.get();
}

int GetCurrentSceneID()
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetSceneID() : 0;
}

E_GAMESTATE GetGameState()
{
    return GameManager::GetInstance()->GetGameState();
}

void SetGameState(E_GAMESTATE state)
{
    GameManager::GetInstance()->SetGameState(state);
}

RoleState& GetRoleState()
{
    return GameManager::GetInstance()->m_role;
}

GameView& GetGameView()
{
    return *GameManager::GetInstance()->m_pView;
}

ServerClock& GetServerClock()
{
    return GameManager::GetInstance()->m_serverClock;
}

void EnableOperation(bool enable)
{
    GameManager::GetInstance()->m_input.EnableOperation(enable);
}

bool IsConnected()
{
    return GameManager::GetInstance()->m_pClientConnect->isConnected();
}

bool IsLinkUp()
{
    // A connection alone isn't enough: while the answer to a reconnect is awaited, this stays
    // false even if IsConnected() is true.
    return IsConnected() && !ga::net::g_waitReconnectReponseState;
}

CToLuaScript* GetPublicScript()
{
    return GameManager::GetInstance()->m_pPublicScript.get();
}

CToLuaScript* GetCommonSkillScript()
{
    return GameManager::GetInstance()->m_pCommonSkillScript.get();
}

CToLuaScript* GetCommonPageScript()
{
    return GameManager::GetInstance()->m_pCommonPageScript.get();
}

CToLuaScript* GetMonsterAIScript()
{
    return GameManager::GetInstance()->m_pMonsterAIScript.get();
}

bool IsTouchEnd(int touchId)
{
    // This id stands for the joypad's skill buttons, not for a finger. It counts as ended once
    // none of the six consecutive buttons from kSkill1 on is down.
    if (touchId == kSkillKeyTouch)
        return std::ranges::none_of(std::array{0, 1, 2, 3, 4, 5},
                                    [](int button) { return joypad::IsKeyDown(joypad::kSkill1 + button); });
    const ga::input::tagTouchesEvent& event = *ga::input::Manager::GetInstance().GetCurTouchesEvent();
    // A finger has ended only if the current event is an end or a cancel and lists its id. The
    // count is clamped because first() with more than the array holds is undefined.
    return (event.eTouchEventType == ga::input::TET_TOUCHES_END ||
            event.eTouchEventType == ga::input::TET_TOUCHES_CANCEL) &&
           std::ranges::count(
               std::span(event.touches).first(std::clamp<int>(event.count, 0, event.touches.size())), touchId,
               &platform::Touch::id);
}

bool SendMsgToServer(RequestBytes request)
{
    return GameManager::GetInstance()->m_pClientConnect->SendMsg(request);
}

bool sendMsgAround(std::span<const uint8_t> record)
{
    Cmd::tagRelay envelope{};
    // The limit covers envelope and record together: exactly 60000 bytes still go out, 60001 are
    // refused before anything is sent.
    if (sizeof envelope + record.size() > kLongestRelay)
        return false;
    envelope.length = static_cast<uint32_t>(record.size());
    envelope.sceneid = GetCurrentSceneID();
    return SendRequest(RecordWriter(envelope).addBytes(record).bytes(), " ,num:%d", envelope.length);
}

void SendSynServerTime()
{
    SendRequest<Cmd::tagServerTime>();
    GetServerClock().timeAsked();
}

void PlayUiSoundEffect(int id)
{
    const zConfigTable* sounds = GetUiSoundTable();
    // Without the table each id falls back to the first built-in sound. With it, a null cell means
    // silence.
    const char* file = sounds ? sounds->celln(id, 2) : UISOUNDS[0];
    if (file)
        platform::sound().playEffect(file);
}

int PlaySoundEffect(const std::string& file)
{
    if (file.size() < 4 || !file.ends_with("wav"))
        return 0;
    if (GetRoleState().m_bPlaySlowKillSound &&
        std::ranges::find(kNeverSilenced, file) == std::end(kNeverSilenced))
        return 0;
    // Reached only by sounds that passed both checks, so a silenced effect leaves the battle music
    // alone.
    GameManager::GetInstance()->m_battleMusic.ChangeSound();
    return platform::sound().playEffect(file);
}

int PlaySoundEffect(int index)
{
    // Unlike the overload with a file name, this one ignores m_bPlaySlowKillSound and doesn't
    // touch the battle music. An index outside 0 to 8 gives 0.
    return index >= 0 && index < std::ssize(UISOUNDS) ? platform::sound().playEffect(UISOUNDS[index]) : 0;
}

void PlaySoundEffectLoop(const std::string& file, bool loop)
{
    platform::sound().playEffect(file, loop);
}

void StopSoundEffect(unsigned id)
{
    platform::sound().stopEffect(static_cast<int>(id));
}

void PreLoadSound(const std::string& file)
{
    platform::sound().preloadEffect(file);
}

void UnLoadSound(const std::string& file)
{
    platform::sound().unloadEffect(file);
}

void PlayLoginMusic()
{
    if (options::isMusicOn())
        platform::sound().playMusic("sounds/scene/Login.mp3", true);
}

void RecoverPlayMusic()
{
    GetRoleState().m_bPlaySlowKillSound = false;
    platform::sound().resumeAllEffects();
    // Effects that the player has switched off are muted by volume, not stopped: they resume with
    // the others, but at 0.
    platform::sound().setEffectsVolume(options::areEffectsOn() ? kEffectsVolume : 0);
}

void OnUcExitAppSuc()
{
    DeleteVoiceRecordByUuid();
    platform::quit();
}
