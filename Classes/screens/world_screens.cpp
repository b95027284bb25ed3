#include "Classes/screens/world_screens.h"

#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/interface.h"
#include "Classes/world/world_ui.h"

namespace {

class WorldScreens : public WorldUi {
public:
    void DoGamePromptGuide(int task, const char* function) override
    {
        CGamePromptPage::DoGamePromptGuide(task, function);
    }

    void ShowMainLoopPage() override
    {
        if (CInterface* screens = GetInterface())
            screens->ShowMainLoopPage();
    }
};

}  // namespace

WorldUi& GetWorldScreens()
{
    static WorldScreens screens;
    return screens;
}
