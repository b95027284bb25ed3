#include "Classes/screens/world_screens.h"

#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/social.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/getitempage.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/timcountdownpage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/scene_screens.h"
#include "Classes/screens/social/friends/popup2page.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/unions/creategameunionpage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/map/worldmappage.h"
#include "Classes/screens/stages/panel/enemynamebarpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/dailytaskpage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/goods_arrow.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/session/overlays/cell_marks.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/session/overlays/flights.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/ladder.h"
#include "Classes/world/world_ui.h"
#include "ga/ui/manager.h"

class CCareerChangePage;
class CEnemyBossNameBarPage;
class CFailPage;
class CShopPage;
class CSpriteMainPage;
class CSpriteStorehousePage;
class CWingInfo;
class CWujinshilianwaitingPage;

namespace {

// Without the page nothing happens, and the answer is no.
template <class Method, class... Arguments>
auto onFightPage(Method method, Arguments... arguments)
{
    using Result = std::invoke_result_t<Method, CMainScenePage*, Arguments...>;
    CMainScenePage* page = GetPage<CMainScenePage>();
    return page ? (page->*method)(arguments...) : Result();
}

class WorldScreens : public WorldUi {
public:
    void ClearForScene(const CScene& scene) override { ClearScreensForScene(scene); }
    void OpenForScene(const CScene& scene) override { OpenScreensForScene(scene); }
    void OnSceneLoaded(const CScene& scene) override { TellScreensSceneLoaded(scene); }

    void SetCurGuideFigehtBgeinSceneId(int scene) override
    {
        if (CWorldMapPage* page = GetPage<CWorldMapPage>())
            page->SetCurGuideFigehtBgeinSceneId(scene);
    }

    bool IsGoodsDescribed(std::string_view uuid) override
    {
        const CGoodDesc2Page* page = GetPage<CGoodDesc2Page>();
        return page && page->IsVisible() && page->GetCurSeeGoodsUUID() == uuid;
    }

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
    bool IsModelPageVisible() override
    {
        return IsPageOpen<CWingInfo>() || IsPageOpen<CSpriteMainPage>() ||
               IsPageOpen<CSpriteStorehousePage>();
    }
    bool IsOnActivityBar(float x, float y) override { return BinActivityControl(x, y); }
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

    // --- Other players

    bool IsMeInTeam() override
    {
        const CMyTeamPage* page = GetPage<CMyTeamPage>();
        return page && page->IsMeInTeam();
    }

    void OpenPlayerPopUp(const char* name, uint32_t id, int x, int y) override
    {
        CPopUp2Page* menu = GetPage<CPopUp2Page>();
        const CPlayer* player = GetMainPlayer();
        // A guide that holds the player waits for a touch of its own.
        if (!menu || (player && player->IsInCannotMove()))
            return;
        menu->Open(name, id);
        if (menu->IsVisible())
            menu->MoveTo(x, y);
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

    void SetNameBarFightPower(int power) override
    {
        if (CNameBarPage* bar = GetPage<CNameBarPage>())
            bar->SetFightPower(power);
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

    bool GetGameUnionIconInfoSmall(int badge, int& imageSet, int& icon) override
    {
        const CCreateGameUnionPage* badges = GetPage<CCreateGameUnionPage>();
        unsigned set = 0, number = 0;
        if (!badges || !badges->GetGameUnionIconInfoSmall(static_cast<unsigned>(badge), set, number))
            return false;
        imageSet = static_cast<int>(set);
        icon = static_cast<int>(number);
        return true;
    }

    int GetUnionMemberNum() override
    {
        if (IsPageOpen<CPartnerSystemPage>())
            return static_cast<int>(GetPage<CPartnerSystemPage>()->GetPartners().size()) + 1;
        if (IsPageOpen<CMyGameUnionInfoPage>())
            return static_cast<int>(GetPage<CMyGameUnionInfoPage>()->GetMembers().size());
        return IsPageOpen<CMyTrainUnionInfoPage>()
                   ? static_cast<int>(GetPage<CMyTrainUnionInfoPage>()->GetMembers().size())
                   : 0;
    }

    bool GetFirstPlayerIsFree() override
    {
        return IsPageOpen<CPartnerSystemPage>() && GetPage<CPartnerSystemPage>()->GetFirstPlayerIsFree();
    }
    RECTF GetFreePlayerRectf() override
    {
        CPartnerSystemPage* page = GetPage<CPartnerSystemPage>();
        return page ? page->GetFreePlayerRectf() : RECTF();
    }

    bool CanChallengeLadder() override
    {
        const CPlayer* player = GetMainPlayer();
        return player && GetCurHaveFightTime(*player) > 0;
    }
    bool HasChallengedStarPlayer() override { return HasStarOpponent(); }
    void SetLadderOpponent(int occupation, const std::string& name) override
    {
        ::SetLadderOpponent(occupation, name);
    }

    // --- Guides

    bool IsGuideRunning() override
    {
        return GetTouchGuide().m_bGuideState || GameManager::GetInstance()->m_bIsDoingWaitTouchGuide ||
               IsPageOpen<CGodGirlGuidePage>();
    }
    bool GetIsShowTakeUpGoodsInScene(int& text, const char* origname) override
    {
        return ::GetIsShowTakeUpGoodsInScene(text, origname);
    }
    void OpenFunctionGuidePage(int task, int notice) override { ::OpenFunctionGuidePage(task, notice); }

    // --- Tasks and NPCs

    TrackedTask GetTrackedTask() override
    {
        const CMiniMapPage* tracker = GetPage<CMiniMapPage>();
        return tracker ? TrackedTask{tracker->GetTrackedTask(), tracker->GetTrackedState()} : TrackedTask{};
    }

    void SetMinimapTask() override
    {
        if (CMiniMapPage* tracker = GetPage<CMiniMapPage>())
            tracker->SetMinimapTask();
    }

    void SetHelpSceneId(int /*scene*/) override { TakeHelpScene(); }

    void SetQuestState(int task, int state) override
    {
        if (CMiniMapPage* tracker = GetPage<CMiniMapPage>())
            tracker->SetQuestState(task, state);
    }

    void SetQuestNameByQuestId(int task, int state) override
    {
        if (CMiniMapPage* tracker = GetPage<CMiniMapPage>())
            tracker->SetQuestNameByQuestId(task, state);
    }

    void SetTaskFinished() override
    {
        if (CMiniMapPage* tracker = GetPage<CMiniMapPage>())
            tracker->SetTaskFinished();
    }

    void TouchControlToTask(int task, int state) override
    {
        if (CMiniMapPage* tracker = GetPage<CMiniMapPage>())
            tracker->TouchControlToTask(task, state);
    }

    void SetSevenDayTaskState(int task, int progress, int state) override
    {
        if (CSevenDaysGiftPage* page = GetPage<CSevenDaysGiftPage>())
            page->SetTaskState(task, progress, state);
    }

    void SetSeqAnimShowType(int type) override
    {
        if (CCustomsSelectPage* map = GetPage<CCustomsSelectPage>())
            map->SetSeqAnimShowType(type);
    }

    void OpenMapPartGuide(int chapter, int scene, bool /*flag*/) override
    {
        ::OpenMapPartGuide(chapter, scene);
    }

    void FreshTaskPage() override
    {
        if (IsPageOpen<CTaskPage>())
            GetPage<CTaskPage>()->Refresh();
        if (IsPageOpen<CDailyTaskPage>())
            GetPage<CDailyTaskPage>()->Refresh();
        if (IsPageOpen<CDailyActivityPointPage>()) {
            GetPage<CDailyActivityPointPage>()->Refresh();
            GetPage<CDailyActivityPointPage>()->ReloadPointRewards();
        }
    }

    bool HasDailyTaskToHandIn() override
    {
        CDailyActivityPointPage* page = GetPage<CDailyActivityPointPage>();
        return page && page->GetIsHavaTaskCanShellout();
    }

    void DelSpecialGuideIndex(int task) override
    {
        if (CSpecialGuidePage* guides = GetPage<CSpecialGuidePage>())
            guides->DelSpecialGuideIndex(task);
    }

    void SetNpcHalfBodyPicName(uint32_t monsterRow) override
    {
        if (NpcTalkBoxPage* box = GetPage<NpcTalkBoxPage>())
            box->SetNpcHalfBodyPicName(static_cast<int>(monsterRow));
    }

    bool IsCareerChangeVisible() override { return IsPageOpen<CCareerChangePage>(); }
    bool IsNpcPageVisible() override { return IsPageOpen<NpcTalkBoxPage>() || IsPageOpen<CShopPage>(); }

    // --- What lies over a fight

    void PressAddHpButton() override { TouchAddHPBt(false); }
    void ResetMainScenePage() override { onFightPage(&CMainScenePage::Reset); }
    void SetClickAngerState(bool on) override { onFightPage(&CMainScenePage::SetClickAngerState, on); }
    void ShowGo(int seconds) override { onFightPage(&CMainScenePage::ShowGo, seconds); }
    bool InShowGoState() override { return onFightPage(&CMainScenePage::InShowGoState); }
    void EnableQTE() override { onFightPage(&CMainScenePage::EnableQTE); }
    void EndXuli() override { onFightPage(&CMainScenePage::EndXuli); }
    void ShowBossTip(int ms) override { onFightPage(&CMainScenePage::ShowBossTip, ms); }
    bool IsAutoFight() override { return onFightPage(&CMainScenePage::GetIsAutoFight); }
    void StopAutoFight() override { onFightPage(&CMainScenePage::EndAutoFight); }

    // --- Enemies, time and loot

    void ShowBossNameBar(uint32_t id, int type) override
    {
        SetEnemyBossInfo(id, type);
        if (ga::ui::Dialog* bar = GetPageDialog<CEnemyBossNameBarPage>())
            bar->ShowWindow(true);
    }
    void ShowEnemyNameBar(uint32_t id, int type) override
    {
        if (CEnemyNameBarPage* bar = GetPage<CEnemyNameBarPage>()) {
            bar->SetEnemyInfo(static_cast<int>(id), type);
            bar->ShowWindow(true);
        }
    }
    void OpneWujinshilianwaiting() override { OpenPage<CWujinshilianwaitingPage>(); }
    void SetTowerReward(int floor) override
    {
        if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
            panel->GetTower().SetReward(floor);
    }
    void ShowTrialCountdown() override
    {
        if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
            panel->ShowTrialCountdown();
    }
    void SetRewardByGoods(CGoods& goods) override
    {
        if (CSorcePage* page = GetPage<CSorcePage>())
            page->GetSheet().AddReward(goods.GetOrigName(),
                                       static_cast<int>(goods.getEGP(EGP_CURRENTACCOUNT)));
    }
    std::vector<SettledGoods> GetSettledGoods() override
    {
        std::vector<SettledGoods> settled;
        if (CSorcePage* page = GetPage<CSorcePage>()) {
            for (const ScoreSheet::Reward& reward : page->GetSheet().GetRewards())
                settled.push_back({reward.key, static_cast<uint32_t>(reward.goods.count)});
        }
        return settled;
    }

    // --- Overlays

    void SetFourPorpertyChange(int kind, int difference) override
    {
        ::SetFourPorpertyChange(kind, difference);
    }
    void RefreshAttributes() override { SetIsRenderProperty(true); }
    void SetIsRenderTaskOver(bool on) override { ::SetIsRenderTaskOver(on); }
    bool IsReadyGoShown() override { return GetShowReadyGo(); }

    void SetIsRenderPopEffect(bool on, int variant, float clip, int model, int ms, float scale) override
    {
        ::SetIsRenderPopEffect(on, variant, clip, model, ms, scale);
    }

    void ShowLevelUp() override
    {
        SetIsRenderLevelUp(true);
        DetectionActivitiesOpenTipShow();
    }

    void ShowGoodsInBag(int /*page*/, int position, int quality) override
    {
        if (IsPageOpen<CPackagePage>())
            ObtainGoodsOnPackEffect("packagepage.xml", position, quality, 4, 300);
    }

    void FreshBagList() override
    {
        if (CPackagePage* bag = GetPage<CPackagePage>())
            bag->FreshGood2List();
    }

    void ShowEquipUp(int slot) override
    {
        if (!IsPageOpen<CPackagePage>())
            return;
        Rect2RectTeXiao("packagepage.xml", slot + 20005, "simpleinfopage.xml", 1000);
        GetPage<CPackagePage>()->SetEquipUpEffect();
    }
    void ShowEquipDown() override
    {
        if (IsPageOpen<CPackagePage>())
            GetPage<CPackagePage>()->SetEquipDownEffect();
        if (IsPageOpen<CFreshRoleAttributePage>())
            GetPage<CFreshRoleAttributePage>()->SetEquipDownEffect();
    }

    void OnAddPickedGoods(int index, bool isNew) override
    {
        if (CGetItemPage* page = GetPage<CGetItemPage>())
            page->OnAddGoods(index, isNew);
    }
    void OnInlargePickupItem(int slot) override
    {
        if (CGetItemPage* page = GetPage<CGetItemPage>())
            page->OnInlargePickupItem(slot);
    }
};

}  // namespace

WorldUi& GetWorldScreens()
{
    static WorldScreens screens;
    return screens;
}
