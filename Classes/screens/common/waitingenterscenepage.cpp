#include "Classes/screens/common/waitingenterscenepage.h"

#include "Classes/screens/interface.h"
#include "Classes/screens/kit/page_art.h"
#include "Classes/screens/openers.h"
#include "Classes/session/data/data_tables.h"
#include "Classes/session/game.h"
#include "Classes/session/scene_entry.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/ui/manager.h"

class CEffectPage;

using ga::ui::Control;

namespace {

enum ControlId { BAR = 2001, SMALL_PICTURE, FRAME, TIP, BIG_PICTURE, SPINNER, LOGO };

constexpr unsigned kBarImages = 25;
constexpr unsigned kEmptyBar = 86;
constexpr unsigned kFullBar = 81;
constexpr unsigned kSpinnerImages = 36;
constexpr unsigned kSpinnerIcon = 2;
// The page is on the screen before the long step begins.
constexpr int kStartStep = 2;

void drawPicture(const Control& place, const ga::graphics::TextureRef& texture)
{
    const RECTF& rect = place.GetRect();
    ga::graphics::RenderTexture(rect.left, rect.top, rect.Width(), rect.Height(), 0xFFFFFFFF, texture.Get());
}

void drawIcon(const RECTF& rect, unsigned imageSet, unsigned icon)
{
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    ui.DrawIconBegin(imageSet);
    ui.DrawIcon(&rect, 0xFFFFFFFF, icon);
    ui.DrawIconEnd();
}

}  // namespace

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
    const int band = level > 100 ? 1 : std::max(1, (level + 4) / 5);
    std::vector<const char*> tips;
    for (const zConfigTable::Row& row : table->rows()) {
        const char* key = row[0];
        const char* tip = ga::language::GetStringByID(table->cellToInt32(key, "PROMPTTEXTID"));
        if (*tip && table->cellToInt32(key, "TEXTTYPE") <= band)
            tips.push_back(tip);
    }
    return tips.empty() ? "" : tips[ga::math::MathRandNumber(0, static_cast<int>(tips.size()) - 1)];
}

void CWaitingEnterScenePage::Open()
{
    ClearAllSceneGuide();
    if (CPlayer* player = GetMainPlayer())
        player->SetNotShowSkill(-1);
    const zConfigTable* pictures = GetLoadingTextureTable();
    m_smallPicture.Load(pictures ? pictures->cell(m_sceneId, "TEXTURE") : "");
    m_bigPicture.Load(pictures ? pictures->cell(m_sceneId, "BigTEXTURE") : "");
    m_logo.Load("patcherresource/youxilogo.png");
    m_isDone = false;
    Get<Control>(TIP).SetWindowText(GetShowPromptTextId());
    ClosePage<CEffectPage>();
    BeginPopup();
}

void CWaitingEnterScenePage::Close()
{
    Dialog::Close();
    RefreshSkillPrompt();
    m_smallPicture.Free();
    m_bigPicture.Free();
    m_logo.Free();
    if (GetGameState() == E_MAINLOOP)
        SetAutPathSeqAnim();
    ResetBossNameBar();
}

void CWaitingEnterScenePage::Render()
{
    loadNext();
    ga::graphics::RenderSolidQuad(0, 0, static_cast<float>(ga::graphics::GetDesignWidth()),
                                  static_cast<float>(ga::graphics::GetDesignHeight()), 0xFF000000);
    drawPicture(Get<Control>(BIG_PICTURE), m_bigPicture);
    drawPicture(Get<Control>(LOGO), m_logo);
    DrawPanel(Get<Control>(FRAME).GetRect(), "DialogNormal3");
    drawPicture(Get<Control>(SMALL_PICTURE), m_smallPicture);
    drawProgress();
    drawIcon(Get<Control>(SPINNER).GetRect(), kSpinnerImages, kSpinnerIcon);
    Dialog::Render();
}

void CWaitingEnterScenePage::loadNext()
{
    if (m_isDone)
        return;
    const int step = m_step++;
    if (step == kStartStep) {
        PreEnterScene(static_cast<int>(m_sceneId), m_level);
        if (CPlayer* player = GetMainPlayer())
            player->PreLoadAllSkill();
    } else if (step > kStartStep) {
        CScene* scene = GetCurrentScene();
        m_isDone = !scene || scene->PreLoadNext();
    }
}

void CWaitingEnterScenePage::drawProgress()
{
    RECTF bar = Get<Control>(BAR).GetRect();
    drawIcon(bar, kBarImages, kEmptyBar);
    const CScene* scene = GetCurrentScene();
    if (!scene || m_step <= kStartStep + 1)
        return;
    bar.right = bar.left + bar.Width() * scene->GetPreLoadProgress();
    drawIcon(bar, kBarImages, kFullBar);
}
