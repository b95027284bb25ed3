// The town's activity icons. A script of its own says which there are and what a tap does; the bar lays them
// out, in a row along its upper edge or in groups beside the controls of other screens, and draws them.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/screens/dialog_base.h"
#include "ga/model/model_to_ui.h"

class CToLuaScript;

class CLuaActivityPage : public CDialogBase {
public:
    CLuaActivityPage();
    ~CLuaActivityPage() override;

    using CDialogBase::Create;
    // The script's "Start" is called then, and its "Destroy" at the end.
    bool Create(const char* file) override;
    void Destroy() override;
    // It stays, but the script checks its icons in the next frame.
    void Close() override { m_checkedAt.reset(); }
    void ShowWindow(bool show) override;

    // --- Icons. They are hidden at first, and never removed. An id that none has changes nothing.

    // `function` is the script's global that a tap calls.
    void PushBackActivityInfo(unsigned id, unsigned imageSet, unsigned icon, const char* function,
                              unsigned pressGrowth);
    // Beside a control of a screen that was made before the bar: on side 0 to its left, 1 to its right, 2
    // above, 3 below. Without a layout it goes into the row.
    void PushBackActivityInfo2(unsigned id, unsigned imageSet, unsigned icon, const char* function,
                               const std::string& layout, unsigned control, int side, unsigned pressGrowth);
    void FreshActivityIcon(unsigned id, unsigned imageSet, unsigned icon);
    void SetFunctionIconWidHid(unsigned size, unsigned spacing);
    // In place of those, where design width times design height is this area.
    void PushDiffScreenIconWidDistance(unsigned area, float size, float spacing);

    void SetShowOut(unsigned id, bool show);
    // Keeps one hidden while a script presents it; 0 for none.
    void SetNotShwoActivityId(unsigned id) { m_hiddenId = id; }
    // An icon wants attention until it is touched; only scripts make something of that.
    void SetShowAnim(unsigned id, bool on) { SetBeTouch(id, !on); }
    void ResetShowAnim();
    void SetBeTouch(unsigned id, bool isTouched);
    bool GetBeTouch(unsigned id);

    // Marks an icon, or has it count down, as the free lucky draws stand.
    void ExclamationPointTip(unsigned id);
    void ExclamationPointTip_Any(unsigned id, bool on);
    // How many treasure hunts are left.
    int Functioname() const;

    void TouchActivityByID(unsigned id);
    // Leads the player to an icon; no other works until he has tapped it.
    bool OpenGuideNow(unsigned id, int textId, bool force, bool frame);
    // Where it is or would be, the one that is kept hidden counting as shown; all 0 without the icon.
    RECTF GetActivityControlRectf(unsigned id) const;
    bool BinActivityControl(POINTF point) const;
    // For touch tracks: the middle of an icon that can be tapped now.
    std::optional<POINTF> FindIcon(unsigned id) const;

    void Render() override;
    void HandleInput() override;
    ga::ui::PointHit PtInWindowRect(POINTF point) const override;
    Pressable ButtonAt(POINTF point) const override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

private:
    enum class Mark { None, Exclamation, Countdown };
    enum Side { kLeft, kRight, kAbove, kBelow };

    struct tagactivityinfo {
        unsigned id;
        unsigned imageSet;
        unsigned icon;
        std::string function;
        unsigned pressGrowth;
        bool isShown = false;
        bool isTouched = false;
        Mark mark = Mark::None;
        mutable ga::model::RenderModelToUI glow = {};
        mutable ga::ui::Effect flash = {};
    };
    using Icons = std::vector<tagactivityinfo>;
    // A group.
    struct tagactivityinfoEx {
        POINTF anchor;
        Side side;
        Icons icons = {};
    };
    struct tagIconWidAndDistance {
        float size = 0;
        float spacing = 0;
    };
    struct Slot {
        const tagactivityinfo& icon;
        RECTF rect;
        const tagactivityinfoEx* group;  // null in the row
    };

    static void add(Icons& icons, tagactivityinfo icon);
    tagactivityinfo* find(unsigned id);
    // Calls visit(slot) for all icons, the row's first. Those that aren't shown, and `skipped`, take no room.
    template <class Visit>
    void walk(unsigned skipped, Visit visit) const;
    bool isDrawn(const tagactivityinfo& icon) const { return icon.isShown && icon.id != m_hiddenId; }
    // 0 for none.
    unsigned iconAt(POINTF point, bool inGroupsOnly = false) const;
    std::optional<RECTF> rectOf(unsigned id) const;

    void rest();
    void startMark(tagactivityinfo& icon);
    void draw(const Slot& slot);
    void drawHuntBadge(const Slot& slot);
    void drawMark(const Slot& slot);

    std::unique_ptr<CToLuaScript> m_script;
    bool m_isScriptStarted = false;
    std::optional<unsigned> m_checkedAt;

    Icons m_row;
    std::map<std::string, tagactivityinfoEx> m_groups;  // by layout, control and side
    tagIconWidAndDistance m_grid;
    std::map<unsigned, tagIconWidAndDistance> m_gridByArea;
    bool m_hasChosenGrid = false;
    unsigned m_hiddenId = 0;
    unsigned m_guideId = 0;

    unsigned m_pressedId = 0;
    bool m_isOnPressed = false;  // the finger has not left it
    unsigned m_tappedId = 0;

    SeqAnim m_exclamation{43};
    SeqAnim m_huntBadge{60};
    unsigned m_markedAt = 0;
    Countdown m_countdown;
};
