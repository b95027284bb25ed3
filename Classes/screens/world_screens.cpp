#include "Classes/screens/world_screens.h"

#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/world/world_ui.h"

namespace {

class WorldScreens : public WorldUi {
public:
    void PressAddHpButton() override { TouchAddHPBt(false); }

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

    void ShowMoneyGain(int amount) override
    {
        constexpr unsigned kCoinImageSet = 0, kCoinIcon = 30;
        if (CPromptPage* prompts = GetPage<CPromptPage>())
            prompts->Setgoldnum(amount, kCoinImageSet, kCoinIcon);
    }
};

}  // namespace

WorldUi& GetWorldScreens()
{
    static WorldScreens screens;
    return screens;
}
