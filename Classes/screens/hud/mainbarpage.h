// The town's bar of functions: a row and a column of icons that slide out of a corner, each once the server
// has opened it. Red dots tell where something waits, and one more button holds what waits for an answer.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/hud/pending_notices.h"
#include "Classes/world/rules/role/learnable_skills.h"

class CMainBarPage : public Page {
public:
    // As scripts count them.
    enum Function {
        // The row
        kWing,
        kAchievements,
        kUnion,
        kFriends,
        kMail,
        kSprites,
        kTasks,
        kSkills,
        kBag,
        kHorcrux,
        // The column. Of these it shows only the charts and the settings.
        kColumn,
        kHelp,
        kCharts,
        kSecondMail,
        kSettings,
        kFunctions,
        // Of the folded bar
        kFoldedBag = 21,
        kForecast = 22,
    };

    using Page::Open;
    void Open() override;
    // For a scene, and again for the town.
    void Reset();
    void ForgetRole() override;

    // --- The icons

    void FreshFunctionOpen();
    // Unfolds or folds it, unless it slides.
    void OpenControl(bool open);
    bool IsExpanded() const { return m_bExpanded; }
    bool IsSliding() const { return m_bSliding; }
    // Does what a function's button does, if that is open. Numbers below 0 and beyond 22 fold or unfold.
    void TouchFunctionBt(int index);
    // Keeps a function hidden while a script presents it; -1 for none.
    void SetNotShowFunctionIndex(int index) { m_nNotShowIndex = index; }
    void SetCanOperate(bool can) { m_bCanOperate = can; }
    // Sparks, and a flash.
    void PlayEffectOnControl(int id);
    void PlayEffectOnControl2(int id);

    // --- Marks (mainbar_marks.cpp)

    void setbag_new(bool isNew, const std::string& uuid);
    // Asks the server for the list of mails, too.
    void setmailstate(bool isUnread);
    // Tells him, at most every half minute; the dot stays until he opens the mails from here.
    void NewMailPromt();
    // Every ten seconds it checks these by itself; a screen that closes has its own checked at once.
    void CheckYuYiNotcie();
    void CheckChengJiuNotice();
    void CheckHunQiNotice();
    void CheckJingLingNotice();
    void CheckRenWuNotice();
    // How many skills he can learn or raise; they have their dot while the number that was set isn't 0.
    int SkillPrompt() const;
    void Setshownumber1(int count) { m_nShowNumber1 = count; }
    void RefreshSkillPrompt() { Setshownumber1(SkillPrompt()); }
    // What opens next, beside the folded bar; nothing for set 0 with icon 0. A tap on it runs the guide.
    void SetGongNengYuGaoInfo(unsigned imageSet, unsigned icon, const char* text, const char* guide);

    // --- What waits for an answer

    void yaoqingtishi(const RecordReader& invitation, int occupation);
    void addfriendtishi(const RecordReader& request, int occupation);
    void addladderfightfailtishi(const RecordReader& notice);
    void addbosschangeinfo(int type, unsigned imageSet, unsigned icon);
    void ForgetUnionBattleCall() { m_notices.ForgetUnionBattle(); }
    // Its button lies over all screens: it is drawn after them, and hears of every touch that ends.
    void RenderTeamInvite();
    void CheckTouchTeamBtn(POINTF point);

    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    void OnKeyDown(unsigned key) override;

private:
    enum : unsigned {
        FORECAST = 4000,
        FOLDED_BAG = 4001,
        EXPAND = 6000,
        FIRST_OF_ROW = 7000,
        FIRST_OF_COLUMN = 8000,
        INVITE = 10000,
    };
    static constexpr float kPressGrowth = 10;

    struct Dot {
        SeqAnim anim{43};
        ga::ui::Effect flash;
    };
    struct Forecast {
        unsigned imageSet = 0;
        unsigned icon = 0;
        std::string text;
        std::string guide;
    };

    void Build() override;
    void Update() override;
    void Draw() override;
    void OnShown() override;
    void OnHidden() override;

    static bool isOpen(int function);
    static unsigned controlOf(int function);
    bool isShown(unsigned id) { return Get<ga::ui::Control>(id).IsVisible(); }
    // Larger while it is held.
    RECTF faceOf(unsigned id);
    void onButton(unsigned id, int index);
    void openFunction(int function);
    void slide();
    void moveIcons(int steps);
    void drawIcons(int first, int end);
    void drawExpandButton();
    void leaveMainLoop();

    void CheckTanHao();
    bool hasDot(int function) const;
    bool hasFoldedDot() const;
    void updateFolded();
    void dropSeenGoods();
    void PromptDraw();
    void RenderMainBarNotice();
    void RenderGongNengYuGao();
    void drawDot(Dot& dot, const RECTF& button, float rise);
    void drawBagBadge(unsigned id);

    bool m_bExpanded = true;
    bool m_bSliding = true;
    int m_slideSteps = 0;  // seen from the places of the layout, which are those of the folded bar
    std::array<bool, kFunctions> m_hasIcon{};
    int m_nNotShowIndex = -1;
    bool m_bCanOperate = true;
    std::optional<platform::Touch> m_pressed;  // the last finger, while it is down
    unsigned m_dwShowTime = 0;

    SeqAnim m_animExpandPulse{20};
    PlacedEffect m_burst;
    SeqAnim m_animHighlight{45};
    std::optional<POINTF> m_highlightAt;

    std::array<bool, kColumn> m_waits{};  // what the checks have found
    std::array<Dot, kColumn> m_dots;
    std::optional<unsigned> m_checkedAt;
    bool m_bMailUnread = false;
    bool m_bNewMailArrived = false;
    std::optional<unsigned> m_mailPromptedAt;
    int m_nShowNumber1 = 0;
    LearnableSkills m_learnable;
    std::vector<std::string> m_vecNewGoodsUUID;

    Dot m_foldedDot;
    bool m_hasFoldedDot = false;
    std::optional<unsigned> m_foldedCheckedAt;
    Forecast m_forecast;

    PendingNotices m_notices;
    SeqAnim m_animInvite{20};
};

// Asks the server about the horcrux, and opens its screen.
void ShowHunQiUpdatePage();
