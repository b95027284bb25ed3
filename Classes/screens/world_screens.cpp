/*
 * Passes what the world reports to the screens, and answers its questions from the state the pages
 * are in. One WorldScreens object stands behind the WorldUi interface and keeps no data of its
 * own, so each answer is worked out anew at the call. Reports reach a page through CallPage,
 * GetPage or IsPageOpen, or go to free functions such as TNotify and SetIsRenderProperty. Where a
 * page is used through its pointer, that pointer or IsPageOpen is tested first, since a report can
 * come while the page is not there.
 */
#include "Classes/screens/world_screens.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/getitempage.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/modes/arena/highladderchallengerewardpage.h"
#include "Classes/screens/scene_screens.h"
#include "Classes/screens/social/friends/popup2page.h"
#include "Classes/screens/social/unions/creategameunionpage.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/screens/stages/panel/enemynamebarpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/session/guide/goods_arrow.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/session/overlays/cell_marks.h"
#include "Classes/session/overlays/flights.h"
#include "Classes/session/overlays/tips.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

// These pages are only template arguments of IsPageOpen and OpenPage here, so a declaration is
// enough. Calling a method of one needs its header.
class CShopPage;
class CSpriteMainPage;
class CSpriteStorehousePage;
class CWingInfo;
class CWujinshilianwaitingPage;

using ga::language::formatText;
using ga::math::saturate;

namespace {

// Handing in this task starts the pop effect on top of the usual one, see OnTaskHandedIn.
constexpr int kCelebratedTask = 100002;
// A text with three places, filled by OnGoodsInBag in this order: colour of the quality, name,
// number.
constexpr int kGotGoods = 30482;

class WorldScreens : public WorldUi {
public:
    // --- Scenes

    void OnSceneLoaded(const CScene& scene) override { OpenScreensForScene(scene); }
    void OnSceneBegun(const CScene& scene) override { TellScreensSceneBegun(scene); }
    // These show models of their own.
    bool IsSceneHidden() override
    {
        return IsPageOpen<CWingInfo>() || IsPageOpen<CSpriteMainPage>() ||
               IsPageOpen<CSpriteStorehousePage>();
    }

    Hold GetHold() override
    {
        // The guide's yes or no is turned into a Hold so that it can be compared with the other
        // two. std::max returns the greatest, so the order of Hold's values decides which one wins
        // when several apply.
        const Hold guide = GetTouchGuide().HoldsPlayer() ? Hold::Player : Hold::Nothing;
        return std::max({GetInterface()->GetHold(), GetHoldOfLeaving(), guide});
    }

    // --- Who stands there

    void OnNpcTouched(uint32_t monsterRow) override
    {
        CallPage(&NpcTalkBoxPage::SetNpcHalfBodyPicName, static_cast<int>(monsterRow));
    }
    void OnPlayerTouched(const CPlayer& player, POINTF point) override
    {
        // Without a main player the hold is not asked about, and the menu opens.
        CPopUp2Page* menu = GetPage<CPopUp2Page>();
        // A guide that holds him waits for a touch of its own.
        if (!menu || (GetMainPlayer() && GetMainPlayer()->IsInCannotMove()))
            return;
        // The menu is moved to the touched point only if Open has left it visible.
        menu->Open(player.GetName(), player.GetID());
        if (menu->IsVisible())
            menu->MoveTo(saturate<int>(point.x), saturate<int>(point.y));
    }
    bool IsBusy() override
    {
        // A running guide is enough by itself. Without an interface, the guide alone decides.
        return IsGuideRunning() || (GetInterface() && GetInterface()->IsPlayerNotCanMovePageVisible());
    }
    // An open shop counts as talking too, even when the talk box is closed.
    bool IsTalkingToNpc() override { return IsPageOpen<NpcTalkBoxPage>() || IsPageOpen<CShopPage>(); }
    int GetChosenOccupation() override
    {
        // That the creation page exists is not enough: the game must also be in the creation
        // state. Otherwise the role selected on the other page counts, and 0 is the answer when
        // there is no such page or no selected role.
        if (const CCreateRolePage* page = GetPage<CCreateRolePage>(); page && GetGameState() == E_CREATEROLE)
            return page->GetSelectOcc();
        const CSelectRolePage* page = GetPage<CSelectRolePage>();
        return page && page->GetSelectedRole() ? page->GetSelectedRole()->occupation : 0;
    }
    bool GetUnionBadge(int badge, int& imageSet, int& icon) override
    {
        const CCreateGameUnionPage* badges = GetPage<CCreateGameUnionPage>();
        // The page writes unsigned numbers, so they go through locals. When there is no page or it
        // doesn't know the badge, the result is false and the caller's imageSet and icon stay as
        // they were.
        unsigned set = 0, number = 0;
        if (!badges || !badges->GetGameUnionIconInfoSmall(static_cast<unsigned>(badge), set, number))
            return false;
        imageSet = static_cast<int>(set);
        icon = static_cast<int>(number);
        return true;
    }

    // --- Where he goes by himself

    bool IsKeptHere(std::function<void()> then) override { return ::IsKeptHere(std::move(then)); }
    void OnSetOut() override { GetInterface()->ShowScenePages(); }
    void OnTaskPursued(int task) override
    {
        // Main and circle tasks share one mark and seven-day tasks have their own. Every other
        // type falls through to HuntTask, so a new type gets that mark unless it is added here.
        const int type = TaskRow{task}.number("TTYPE");
        CallPage(&CCustomsSelectPage::SetSeqAnimShowType, type == kMainTask || type == kCircleTask
                                                              ? StageMark::TrackedTask
                                                          : type == kSevenDayTask ? StageMark::FirstWeekTask
                                                                                  : StageMark::HuntTask);
    }
    void OnTaskGuided(int task) override { CallPage(&CSpecialGuidePage::DelSpecialGuideIndex, task); }
    void OnGateReached(int chapter, int stage) override { OpenMapPartGuide(chapter, stage); }
    void OnPlansDropped() override { TakeHelpScene(); }

    // --- Fights

    void OnBossAppeared() override
    {
        if (CMainScenePage* page = GetPage<CMainScenePage>())
            page->ShowBossTip();
    }
    void OnFoeMet(const CShape& foe) override
    {
        // The type alone chooses the bar: a kTypeMonster goes to the boss bar, anything else to
        // the ordinary one. The latter is filled before it is shown, so that it doesn't appear
        // with the previous foe.
        if (foe.GetType() == kTypeMonster) {
            CallPage(&CEnemyBossNameBarPage::ShowBoss, foe.GetID(), foe.GetType());
        } else if (CEnemyNameBarPage* bar = GetPage<CEnemyNameBarPage>()) {
            bar->SetEnemyInfo(static_cast<int>(foe.GetID()), foe.GetType());
            bar->ShowWindow(true);
        }
    }
    void OnBlowOffered() override { CallPage(&CMainScenePage::EnableQTE); }
    void OnChargeEnded() override { CallPage(&CMainScenePage::EndXuli); }
    void OnPotionNeeded() override { TouchAddHPBt(false); }
    void OnTimeLimit() override { CallPage(&CEssentialInformation::ShowTrialCountdown); }
    void OnDefeat(bool hasKiller) override
    {
        // A second defeat while the page is visible does not open it again, and the page itself
        // can refuse through MayOpen.
        if (CFailPage* page = GetPage<CFailPage>(); page && !page->IsVisible() && page->MayOpen(false)) {
            GetInterface()->ShowFightFailPage();
            page->Open();
        }
        // This does not depend on the page above: automatic fighting stops even if that did not
        // open, but goes on after a defeat without a killer.
        if (hasKiller && IsAutoFight())
            StopAutoFight();
    }
    void OnLadderFight(int occupation, const std::string& name) override
    {
        CallPage(&CHighLadderChallengeRewardPage::SetOpponent, occupation, name);
    }
    void OnTowerFloor(int floor, bool showsReward) override
    {
        GetRoleState().m_errand = nullptr;  // he has chosen to stay
        GetInterface()->ShowScenePages();   // the next enemies are there
        // The waiting page opens for each floor reported; showsReward only decides whether the
        // panel is told the reward.
        OpenPage<CWujinshilianwaitingPage>();
        if (CEssentialInformation* panel = GetPage<CEssentialInformation>(); panel && showsReward)
            panel->GetTower().SetReward(floor);
    }

    // --- His progress

    void OnPlayerReset() override { CallPage(&CMainScenePage::Reset); }
    void OnLevelUp() override
    {
        SetIsRenderLevelUp(true);
        DetectionActivitiesOpenTipShow();
    }
    void OnLevelChanged() override { SetIsRenderProperty(true); }
    void OnAttributeChanged(int attribute, int difference) override
    {
        SetFourPorpertyChange(attribute, difference);
    }
    void OnEarned(NOTIFYTYPE what, int amount) override { TNotify2(what, amount); }
    void OnRefused(int textId) override { TNotify(textId); }

    // --- His goods

    void OnGoodsTaken(float x, float y) override { CallPage(&CPromptPage::Addgoldprompt, {x, y, 0}, -1); }
    void OnGain(int amount, int imageSet, int icon) override
    {
        CallPage(&CPromptPage::Setgoldnum, amount, imageSet, icon);
    }
    std::optional<int> GetPickUpHint(const char* origname) override
    {
        // The text's id comes back through the reference. An empty optional means that there is no
        // hint, so no id has to be set aside for that.
        int text = 0;
        return GetIsShowTakeUpGoodsInScene(text, origname) ? std::optional(text) : std::nullopt;
    }
    void OnGoodsInHand(int index, bool isNew) override { CallPage(&CGetItemPage::OnAddGoods, index, isNew); }
    void OnGoodsInBag(const CGoods& goods, int position, bool isNews) override
    {
        // The effect plays over a cell of the bag's layout, hence only while the bag is open. It
        // comes before the test of isNews, so goods that are not announced get it too.
        if (IsPageOpen<CPackagePage>())
            ObtainGoodsOnPackEffect("packagepage.xml", position, 0, 4, 300);
        // IsPageOpen must stay on the left of &&, because it guards the pointer that GetPage
        // returns. Goods whose description is already open are not announced.
        const bool isDescribed = IsPageOpen<CGoodDesc2Page>() &&
                                 GetPage<CGoodDesc2Page>()->GetCurSeeGoodsUUID() == goods.GetUUID();
        if (!isNews || isDescribed)
            return;
        // The quality is looked up in the goods table by the original name; it serves only to
        // choose the colour.
        const int quality = cellNumber(GetGoodsTable(), goods.GetOrigName(), "pinzhi");
        // The last value is the number these goods have now, not the difference from what they had
        // before.
        TNoastL({formatText(kGotGoods, GetGoodsPinZhiColorString(quality),
                            ga::language::GetStringByID(static_cast<int>(goods.GetGoodsNameID())),
                            static_cast<int>(goods.getEGP(EGP_CURRENTACCOUNT)))});
    }
    void OnBagRead() override { CallPage(&CPackagePage::FreshGood2List); }
    void OnEquipped(int slot) override
    {
        if (!IsPageOpen<CPackagePage>())
            return;
        // The slot is turned into a number in packagepage.xml by adding 20005: slot 0 gives 20005
        // and slot 3 gives 20008. The layout must therefore keep these numbers consecutive and in
        // the order of the slots.
        Rect2RectTeXiao("packagepage.xml", slot + 20005, "simpleinfopage.xml", 1000);
        GetPage<CPackagePage>()->SetEquipUpEffect();
    }
    void OnUnequipped() override
    {
        // The two pages are tested separately, since either can be open without the other, and
        // each plays its own effect.
        if (IsPageOpen<CPackagePage>())
            GetPage<CPackagePage>()->SetEquipDownEffect();
        if (IsPageOpen<CFreshRoleAttributePage>())
            GetPage<CFreshRoleAttributePage>()->SetEquipDownEffect();
    }

    // --- His tasks

    void OnTaskFinished() override { CallPage(&CMiniMapPage::SetTaskFinished); }
    void OnSevenDayTaskChanged(int task, int progress, int state) override
    {
        CallPage(&CSevenDaysGiftPage::SetTaskState, task, progress, state);
    }
    void OnTaskHandedIn(int task) override
    {
        // The celebrated task gets both effects, any other only the one below.
        if (task == kCelebratedTask)
            SetIsRenderPopEffect(true, 2);
        SetIsRenderTaskOver(true);
    }
    void OnTasksUpdated() override { FreshTaskPage(); }
    void OnFunctionOpened(int task, int textId) override { OpenFunctionGuidePage(task, textId); }
};

}  // namespace

// The object is made at the first call and lives until the program ends, so callers may keep the
// reference. They see only WorldUi, as the class is local to this file.
WorldUi& GetWorldScreens()
{
    static WorldScreens screens;
    return screens;
}
