// Lies over every scene: how fast the server answers, the clock, and in a fight the stage's name, its time
// and what is counted in it. Modes add their own parts.
#pragma once

#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/stages/panel/cave_part.h"
#include "Classes/screens/stages/panel/limit_kill_part.h"
#include "Classes/screens/stages/panel/master_part.h"
#include "Classes/screens/stages/panel/overlord_part.h"
#include "Classes/screens/stages/panel/tower_part.h"
#include "Classes/screens/stages/panel/trial_part.h"
#include "Classes/world/game_types.h"

class CScene;

class CEssentialInformation : public Page {
public:
    using Page::Open;
    // With the other screens of a scene. Values of the last fight go in a town.
    void Open() override;
    void ForgetRole() override { PrepareForRetry(); }
    ga::ui::PointHit PtInWindowRect(POINTF point) const override;

    // --- The scene's timer

    void SetSceneShowTime(bool show) { m_showsTime = show; }
    bool GetSceneShowTime() const { return m_showsTime; }
    // It runs down, and the end is pointed out. The scene counts.
    void ShowTrialCountdown();
    // The result has come: the time stands.
    void Freeze() { m_isFrozen = true; }
    // For another fight in the same scene.
    void PrepareForRetry();

    // --- Something that is counted below the timer: text 0 for nothing

    void UpDateSceneInfo(int textId, int progress, int target);

    // --- Large numbers that count down in one scene, while it runs

    void SetTongTianTaTimeDaoShu(bool on, unsigned length, int sceneId);
    bool GetIsEndDaoShu() const { return m_countdown.elapsed >= m_countdown.length; }

    // The screen flashes for so many ms.
    void SetFlashScreen(int milliseconds);
    void StopFlash() { m_flashLength = 0; }

    // What to do next, in trials and caves.
    void SetNotice(const std::string& text) { m_notice.Set(text); }
    void KeepNotice() { m_trial.KeepNotice(); }

    TrialPart& GetTrial() { return m_trial; }
    CavePart& GetCave() { return m_cave; }
    LimitKillPart& GetLimitKill() { return m_limitKill; }
    OverlordPart& GetOverlord() { return m_overlord; }
    TowerPart& GetTower() { return m_tower; }
    MasterPart& GetMaster() { return m_master; }

private:
    struct Countdown {
        bool isOn = false;
        unsigned length = 0;
        unsigned elapsed = 0;  // ms
        int sceneId = 0;
    };
    struct Count {
        int textId = 0;
        int progress = 0;
        int target = 0;
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    void showStageName(const CScene& scene);
    bool isTimeHidden(const CScene& scene) const;
    bool showsTrialTime(const CScene& scene) const;
    void reportCampTimeOut(const CScene& scene);
    void drawTime(const CScene& scene);
    void drawTrialTime();
    RECTF drawGoldenTime(float left, const RECTF& line, float scale) const;
    void drawCaveTime();
    void drawKills(const CScene& scene);
    void drawLink();
    void drawCountdown();
    void drawFlash();

    PagePicture m_flash{*this, "interfacetexture/quan_5.png"};
    E_GAMESTATE m_lastState = E_VERSIONUPDATE;  // at its last opening
    bool m_showsTime = true;
    bool m_isTrial = false;
    bool m_hasReportedTimeOut = false;
    bool m_isFrozen = false;
    unsigned m_time = 0;   // that is shown, ms
    unsigned m_since = 0;  // ms
    SeqAnim m_glow{16};
    Count m_count;
    Countdown m_countdown;
    unsigned m_flashStart = 0;
    unsigned m_flashLength = 0;

    SceneNotice m_notice;
    TrialPart m_trial{m_notice};
    CavePart m_cave{m_notice};
    LimitKillPart m_limitKill;
    OverlordPart m_overlord;
    TowerPart m_tower;
    MasterPart m_master;
    ScenePart* const m_parts[6] = {&m_trial, &m_cave, &m_limitKill, &m_overlord, &m_tower, &m_master};
};

// For scripts.
bool SetBasicExerciseTime(int milliseconds);
void SetGameBeginTime();
