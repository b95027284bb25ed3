/*
 * Covers the screen while a scene is loaded bit by bit. EnterScene stores the scene and resets the
 * step, which the loading relies on; Open picks the pictures and the tip and clears m_isDone.
 * Update then lets two calls pass, enters the scene in the third, and goes on with PreLoadNext
 * until that reports the end. Draw shows the scene's progress meanwhile.
 */
#include "Classes/screens/common/waitingenterscenepage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/hud/simpleinfopage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/language.h"
#include "ga/math/util.h"

class CEffectPage;

namespace {

enum ControlId { BAR = 2001, SMALL_PICTURE, FRAME, TIP, BIG_PICTURE, SPINNER, LOGO };

constexpr unsigned kBarImages = 25;
constexpr unsigned kEmptyBar = 86;
constexpr unsigned kFullBar = 81;
constexpr unsigned kSpinnerImages = 36;
constexpr unsigned kSpinnerIcon = 2;
// The page is on the screen before the long step begins.
constexpr int kStartStep = 2;

}  // namespace

void StartLoadingScene(int sceneId, int level)
{
    CallPage(&CWaitingEnterScenePage::EnterScene, sceneId, level);
}

void CWaitingEnterScenePage::EnterScene(unsigned sceneId, int level)
{
    m_sceneId = sceneId;
    m_level = level;
    m_step = 0;
    SetGameState(E_WAITINGENTERSCENE);
}

std::string CWaitingEnterScenePage::GetShowPromptTextId()
{
    const zConfigTable* table = GetWaitForPromptTable();
    const CPlayer* player = GetMainPlayer();
    if (!table || !player)
        return "";
    const int level = player->GetRoleLevel();
    // Five levels make a band: 1 to 5 give 1, 6 to 10 give 2, 100 gives 20. A tip is a candidate
    // when its TEXTTYPE isn't above the band.
    const int band = level > 100 ? 1 : std::max(1, (level + 4) / 5);
    std::vector<const char*> tips;
    for (const zConfigTable::Row& row : table->rows()) {
        const char* key = row[0];
        const char* tip = ga::language::GetStringByID(table->cellToInt32(key, "PROMPTTEXTID"));
        if (*tip && table->cellToInt32(key, "TEXTTYPE") <= band)
            tips.push_back(tip);
    }
    // The empty list is caught first, as its last index would be -1.
    return tips.empty() ? "" : tips[ga::math::MathRandNumber(0, static_cast<int>(tips.size()) - 1)];
}

void CWaitingEnterScenePage::Open()
{
    ClearAllSceneGuide();
    SetIsRenderWaitting("", false);
    if (CPlayer* player = GetMainPlayer()) {
        player->SetNotShowSkill(-1);
        player->MarkAsEntering();
    }
    const zConfigTable* pictures = GetLoadingTextureTable();
    m_smallPicture.Set(cellText(pictures, m_sceneId, "TEXTURE"));
    m_bigPicture.Set(cellText(pictures, m_sceneId, "BigTEXTURE"));
    // Without this, Update would return at once after an earlier loading had finished.
    m_isDone = false;
    SetText(TIP, GetShowPromptTextId());
    ClosePage<CEffectPage>();
    BeginPopup();
}

void CWaitingEnterScenePage::Close()
{
    Page::Close();
    CallPage(&CMainBarPage::RefreshSkillPrompt);
    CallPage(&CSimpleInfoPage::SetAutPathSeqAnim);
    CallPage(&CEnemyBossNameBarPage::Rest);
}

void CWaitingEnterScenePage::Update()
{
    if (m_isDone)
        return;
    // m_step is one ahead from here on: it is 3 when PreEnterScene runs and 4 at the first
    // PreLoadNext.
    const int step = m_step++;
    if (step == kStartStep) {
        PreEnterScene(static_cast<int>(m_sceneId), m_level);
        if (CPlayer* player = GetMainPlayer())
            player->PreLoadAllSkill();
    } else if (step > kStartStep) {
        CScene* scene = GetCurrentScene();
        // No scene counts as done, so Update stops trying.
        m_isDone = !scene || scene->PreLoadNext();
    }
}

void CWaitingEnterScenePage::Draw()
{
    // Drawn from back to front; what comes later covers what came before.
    DrawShade(kBlack);
    DrawPicture(RectOf(BIG_PICTURE), m_bigPicture.Get());
    DrawPicture(RectOf(LOGO), m_logo.Get());
    DrawPanel(RectOf(FRAME), "DialogNormal3");
    DrawPicture(RectOf(SMALL_PICTURE), m_smallPicture.Get());
    drawProgress();
    DrawIcon(RectOf(SPINNER), kSpinnerImages, kSpinnerIcon);
    Page::Draw();
}

void CWaitingEnterScenePage::drawProgress()
{
    const RECTF& bar = RectOf(BAR);
    DrawIcon(bar, kBarImages, kEmptyBar);
    // The bar begins to fill once m_step is 4, with the first PreLoadNext; until then it stays
    // empty, even if some scene is current.
    if (const CScene* scene = GetCurrentScene(); scene && m_step > kStartStep + 1)
        DrawBar(bar, scene->GetPreLoadProgress(), kBarImages, kFullBar);
}
