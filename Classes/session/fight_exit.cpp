/*
 * Opens the page for a won or lost fight, or shows a message whose end, by its answer or by
 * closing the box, calls ReturnToMainLoopGame.
 */
#include "Classes/session/fight_exit.h"

#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/session/game.h"
#include "Classes/session/scene_entry.h"
#include "Classes/session/text/notices.h"
#include "Classes/world/scene/scene.h"

class CSorcePage;

void OpenFightResultPage(FIGHTRESULT result)
{
    if (result == FIGHT_WIN)
        OpenPage<CSorcePage>();
    else if (result == FIGHT_FAIL)
        OpenFailPage(false);
}

void ShowMessageAndLeaveFight(int textId)
{
    const auto leave = [] { ReturnToMainLoopGame(); };
    ShowMessage(textId, leave);
    // Comes after ShowMessage, which opens the box; before that there would be none to give the
    // event to.
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>())
        box->SetCloseEvent(leave);
}

void NotifyProtecterEscape(int textId)
{
    if (CScene* scene = GetCurrentScene()) {
        scene->SleepChildByCamp(kCampMonsters);
        ShowMessageAndLeaveFight(textId);
    }
}
