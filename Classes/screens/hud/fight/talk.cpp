/*
 * Starts, advances and ends story talks by way of CMainScenePage. The openers for bubbles and for
 * the black screen hide the pages, open that one alone and then hand it the words. A head talk
 * goes another way: it only sets the talk state and hides the pages. Around it, HeadTalk and
 * EndTalk also change the sleep of the stage, which ShowHeadTalk and HideTalk don't do themselves.
 */
#include "Classes/openers/talk.h"

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

// Leaves only the page that shows talks, and gives it. Null while the game starts up.
CMainScenePage* openAlone()
{
    CMainScenePage* page = GetPage<CMainScenePage>();
    if (page) {
        // HideAll comes first, since after Open it would take this page away as well.
        GetInterface()->HideAll();
        page->Open();
    }
    return page;
}

// The same, but its skill buttons come back as they were.
CMainScenePage* openForBubble()
{
    // openAlone hides the page, so its layout has to be kept before that. A page that isn't open
    // has none on show to keep.
    if (IsPageOpen<CMainScenePage>())
        GetPage<CMainScenePage>()->KeepSkillLayout();
    return openAlone();
}

// Does nothing unless the current scene is a fight map whose SCENEDIFFICULTY is 0.
void sleepInEasyStage(int milliseconds)
{
    CScene* scene = GetCurrentScene();
    const zConfigTable* stages = GetCustomsPassInformationTable();
    if (scene && scene->GetIsFightMap() && stages &&
        stages->cellToInt32(scene->GetSceneID(), "SCENEDIFFICULTY") == 0)
        scene->SleepCurStagePlayer(milliseconds);
}

}  // namespace

void PlayerTalkWithID(int text, int side)
{
    if (CMainScenePage* page = openForBubble())
        page->SetMainPlayerTalkText(text, side);
}

void PlayerTalkWithStr(const char* text, int side)
{
    // With the id turned into text this picks the overload below, not itself.
    PlayerTalkWithStr(text, GetStringByID(side));
}

void PlayerTalkWithStr(const char* text, const char* side)
{
    if (CMainScenePage* page = openForBubble())
        page->SetMainPlayerTalkText(text, side);
}

void NpcTalkWithID(int name, int text, int monster, int side)
{
    if (CMainScenePage* page = openForBubble())
        page->SetMonsterTalkText(name, text, monster, side);
}

void NpcTalkWithStr(int name, const char* text, int monster, int side)
{
    if (CMainScenePage* page = openForBubble())
        page->SetMonsterTalkText(name, text, monster, GetStringByID(side));
}

void NpcTalkWithStr(const char* name, const char* text, int monster, const char* side)
{
    if (CMainScenePage* page = openForBubble())
        page->SetMonsterTalkText(name, text, monster, side);
}

void FullScreenDescWithID(int text)
{
    if (CMainScenePage* page = openAlone())
        page->SetFullScreenTalkText(text);
}

void HeadTalk()
{
    sleepInEasyStage(-1);
    ShowHeadTalk();
}

void EndTalk()
{
    sleepInEasyStage(0);
    // The stage is only reached in easy fight maps, so a main player who still sleeps gets his own
    // call.
    if (CPlayer* player = GetMainPlayer(); player && player->IsSleep())
        player->Sleep(0);
    HideTalk();
}

void HideTalk()
{
    CallPage(&CMainScenePage::EndTalk);
}

void ShowHeadTalk()
{
    setTalkState(ET_TALK_HEADTALK);
    if (CInterface* screens = GetInterface())
        screens->HideAll();
}

void AddFixPosTalkText(int text, int x, int y, unsigned ms, unsigned colour)
{
    CallPage(&CMainScenePage::AddFixPosTalkText, text, x, y, ms, colour);
}

// True if the talk may go on. While a bubble hasn't shown its end, a touch only brings that out
// and gives false; the next one then finds the end shown and gives true.
bool TouchTalk()
{
    PlayUiSoundEffect(kButtonSound);
    // Of a talk that was ended meanwhile nothing more will appear.
    const ETALKSTATE state = getTalkState();
    CMainScenePage* page = GetPage<CMainScenePage>();
    if (!page || (state != ET_TALK_MAINPLAYER && state != ET_TALK_NPC) || page->IsShowTalkEnd())
        return true;
    page->ShowTalkEnd();
    return false;
}
