// The stage map, and what a stage holds.
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/map/elitecheckpointpage.h"
#include "Classes/screens/stages/map/sweepingpage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

constexpr Row kGlobals[] = {
    {"OpenLittleMap", call<[](int chapter, int /*unused*/) { OpenLittleMap(chapter); }>, {-1}},
    {"OpenMapPartGuide",
     call<[](int chapter, int scene, bool /*flag*/) { return int{OpenMapPartGuide(chapter, scene)}; }>},
    // The map no longer marks the stage that the help page has asked for, whatever scene is named.
    {"SetCusstomSceneSelectSceneId", call<[](unsigned /*scene*/) { TakeHelpScene(); }>, {0}},
    {"OpenSceneSelectPageBySceneID", call<OpenSceneSelectPageBySceneID>},
    {"GetCustomsSelectPageShowDiffPage", onPage<&CCustomsSelectPage::GetDifficulty>},
    {"TouchGet_S_LiBao", nothing<>},
    {"OpenEliteCheckpointPage", call<OpenEliteCheckpointPage>, {4294967295, 4294967295}},
    {"OpneTeamCopyroomSelectPage", call<[] { OpenEliteCheckpointPage(); }>},
    {"SetTeamCopyRoomNoticeRoom", onPage<&CEliteCheckpointPage::SetSellectSceneId>, {0}},
    {"SetSweepingReward", onPage<&CSweepingPage::SetSweepingReward>},
};

}  // namespace

void bindStages(Package& package)
{
    package.addGlobals(kGlobals);
}
