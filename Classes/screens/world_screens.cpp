#include "Classes/screens/world_screens.h"

#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/timcountdownpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/screens/scene_screens.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/world_ui.h"
#include "ga/ui/manager.h"

class CFailPage;

namespace {

class WorldScreens : public WorldUi {
public:
    void PressAddHpButton() override { TouchAddHPBt(false); }
    void ClearForScene(const CScene& scene) override { ClearScreensForScene(scene); }
    void OpenForScene(const CScene& scene) override { OpenScreensForScene(scene); }
    void OnSceneLoaded(const CScene& scene) override { TellScreensSceneLoaded(scene); }

    void ShowFailPage() override
    {
        if (!GetInterface() || IsPageOpen<CFailPage>())
            return;
        GetInterface()->ShowFightFailPage();
        OpenPage<CFailPage>();
    }

    bool IsPlayerNotCanMovePageVisible() override
    {
        return GetInterface() && GetInterface()->IsPlayerNotCanMovePageVisible();
    }
    bool IsGuideRunning() override { return GameManager::GetInstance()->m_bIsDoingWaitTouchGuide; }
    bool CoversPoint(float x, float y) override { return ga::ui::Manager::GetInstance()->HitTest({x, y}); }

    int GetSelectedOccupation() override
    {
        if (const CCreateRolePage* page = GetPage<CCreateRolePage>(); page && GetGameState() == E_CREATEROLE)
            return page->GetSelectOcc();
        const CSelectRolePage* page = GetPage<CSelectRolePage>();
        return page && page->GetSelectedRole() ? page->GetSelectedRole()->occupation : 0;
    }

    void ShowTimeCountDown(bool open) override
    {
        if (CTimeCountDownPage* clock = GetPage<CTimeCountDownPage>())
            open ? clock->Open() : clock->Close();
    }

    void SetTimeCountDown(int seconds) override
    {
        if (CTimeCountDownPage* clock = GetPage<CTimeCountDownPage>())
            clock->SetEndTime(std::max(seconds, 0));
    }

    int GetTimeCountDown() override
    {
        const CTimeCountDownPage* clock = GetPage<CTimeCountDownPage>();
        return clock ? static_cast<int>(clock->GetTimeCountDown()) : 0;
    }

    void ShowMainLoopPage() override
    {
        if (CInterface* screens = GetInterface())
            screens->ShowMainLoopPage();
    }

    void DoGamePromptGuide(const char* function, const char* text) override
    {
        CGamePromptPage::DoGamePromptGuide(function, text);
    }

    void DoGamePromptGuide(int task, const char* function) override
    {
        CGamePromptPage::DoGamePromptGuide(task, function);
    }

    void AddGoldPrompt(float x, float y) override
    {
        if (CPromptPage* prompts = GetPage<CPromptPage>())
            prompts->Addgoldprompt({x, y, 0}, -1);
    }

    void Setgoldnum(int amount, int imageSet, int icon) override
    {
        if (CPromptPage* prompts = GetPage<CPromptPage>())
            prompts->Setgoldnum(amount, imageSet, icon);
    }
};

}  // namespace

WorldUi& GetWorldScreens()
{
    static WorldScreens screens;
    return screens;
}
