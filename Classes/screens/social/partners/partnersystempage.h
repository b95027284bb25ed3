// Whom of his union the player takes along into a stage, or calls to his side in a fight.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/motion.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/world/rules/social/mercenaries.h"

class CPartnerSystemPage : public Page {
public:
    using Page::Open;
    // Asks the server who is there, and shows itself with the answer. It goes back to the stage with these
    // values, or to the fight.
    void Open(int sceneId, int state, int chapter, CSceneSelectPage::PAGEOPENFROM from);
    void Close() override;
    // Whoever hides it before the answer has come doesn't want that any more.
    void ShowWindow(bool show) override;

    // Whether it waits for the members of the union.
    bool FromPartnerOpen() const;
    void SetPartners(std::vector<Partner> partners);
    // False unless it waits for them.
    bool TakePartners(std::span<const Cmd::UnionMember> members);
    const std::vector<Partner>& GetPartners() const { return m_partners; }

    // --- For guides

    bool GetFirstPlayerIsFree() const { return !m_partners.empty() && m_partners.front().isFree; }
    // The first who is free, brought into sight; all 0 without one.
    RECTF GetFreePlayerRectf();

private:
    struct Stage {
        int sceneId = -1;
        int state = -1;
        int chapter = 0;
        CSceneSelectPage::PAGEOPENFROM from = CSceneSelectPage::kFromMap;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;
    // While it is shown nobody hits the player.
    void OnShown() override { spare(true); }
    void OnHidden() override { spare(false); }

    bool isInFight() const { return m_stage.from == CSceneSelectPage::kFromFight; }
    static void spare(bool isSpared);
    void select(int row);
    void confirm();
    void takeAlong(const Partner& partner);

    void drawRow(const ListCell& row);
    void drawPartner(const ListCell& row, const Partner& partner);
    void drawPrice(const ListCell& row, const Partner& partner);

    Stage m_stage;
    std::vector<Partner> m_partners;
    std::string m_title;
    bool m_isAsking = false;
    unsigned m_askedAt = 0;  // ms

    KineticList m_list{*this};
    int m_selected = KineticList::kNone;
    SelectionFlash m_flash;
    SeqAnim m_moreRows{42};
};
