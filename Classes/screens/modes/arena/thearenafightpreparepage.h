// Before a bout of the ranked arena: both fighters face each other, and the seconds are counted.
#pragma once

#include <array>
#include <optional>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CPlayer;

class CTheArenaFightPreparePage : public Page {
public:
    using Page::Open;
    void Open() override;
    void ForgetRole() override { m_opponentId = 0; }

    // The opponent is a player of the current scene; the one before him goes.
    void AddVsPlayerInfo(const CPlayer& opponent);
    // Null when he isn't there.
    CPlayer* GetVsPlayerInfo() const;
    void ClearVsPlayerInfo();

private:
    static constexpr int kSeconds = 5;

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    void start();
    void reveal(const CPlayer& opponent);
    // The bout begins.
    void SetFail();
    // There is nobody to fight.
    void giveUp();

    unsigned m_opponentId = 0;
    int m_seconds = kSeconds;
    SecondTicker m_ticker;
    std::optional<unsigned> m_pressedAt;  // ms
    bool m_isSearching = true;
    std::array<PagePicture, 4> m_search = {
        PagePicture(*this, "interfacetexture/tt05.png"), PagePicture(*this, "interfacetexture/tt06.png"),
        PagePicture(*this, "interfacetexture/tt07.png"), PagePicture(*this, "interfacetexture/tt08.png")};
    RolePose m_ownPose;
    RolePose m_otherPose;
};

// How a fighter of this occupation is turned where two face each other.
float GetDuelYaw(int occupation);
