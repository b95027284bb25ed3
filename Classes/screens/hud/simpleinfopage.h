// The main player's panel in a town: portrait, level, fight power, experience, purse, stamina and line, and
// the buttons that lead on from them.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "ga/model/model_to_ui.h"

class CSimpleInfoPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void ForgetRole() override;

    // The box that spells out the fight power, until the next touch of the panel ends.
    void SetShowFightPower(bool show);
    // Both with a sound.
    void PlayFightPowerChangeEffect(bool play);
    void PlayEffectOnControl(int id);
    void SetAutPathSeqAnim() { m_autoPath.Restart(); }

    // The button that tells of activities which have opened: its control, and whether it may be drawn.
    void SetActivitiesOpenIconEnable(bool enable);
    void SetTipEnabled(bool enable) { m_tipEnabled = enable; }

    // What it shows of the player in this frame.
    struct Figures {
        std::string level, vip, gold, money, stamina, line;
        unsigned power = 0;
        float experience = 0;
    };
    const Figures& GetFigures() const { return m_figures; }

    ga::ui::PointHit PtInWindowRect(POINTF point) const override;
    bool TouchEnded(const platform::Touch& touch) override;

private:
    enum class Zone { None, Vip, MallA, MallB, Tip };

    void Build() override;
    void Update() override;
    void Draw() override;

    void FreshPlayerDate();
    void openMall(int shop);

    bool showsTip() const;
    // Gives the one that is held.
    Zone offerZones();
    void drawPortrait(int occupation);
    void drawButtons(Zone held);
    void drawFigures();

    Figures m_figures;
    PagePicture m_linePlate{*this, "interfacetexture/loading_3.png"};
    std::array<ga::model::RenderModelToUI, 4> m_glints;

    SeqAnim m_tipGlow{61};
    SeqAnim m_powerChange{19};
    SeqAnim m_highlight{21};
    SeqAnim m_discount{43};
    SeqAnim m_salary{45};
    SeqAnim m_autoPath{48};
    std::optional<POINTF> m_highlightAt;

    bool m_tipEnabled = true;
    bool m_showFightPower = false;
    bool m_isPortraitHeld = false;
    bool m_isPowerChanging = false;
    bool m_moneySourceOpen = false;
    bool m_discountNotice = true;  // until the mall is opened from here
    bool m_showsDiscount = false;
};
