// The bar of the partner who fights beside the main player in a stage. Without one it leads to the choice of
// a partner; for one who has fallen it offers to call him back.
#pragma once

#include <optional>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CPlayer;

class CMercenaryNameBarPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override { ShowWindow(false); }
    // For another fight.
    void Reset();

    // Shows itself, unless there is no scene.
    void SetMercenaryId(unsigned id);
    // 0 while nobody has come along.
    unsigned GetMercenaryID1() const { return m_id; }
    // Every frame of a fight: the player's script hears of his companion.
    void CheckState() const;
    // Celebrates his return.
    void PlayReLiveSuccEffect(unsigned id);

private:
    void Build() override;
    void Update() override;
    void Draw() override;
    void DrawUnder() override;
    void DrawOver() override;

    CPlayer* GetMercenary() const;
    void watch(const CPlayer& mercenary);
    void forgetQuestion();
    void TouchOneMercenary();
    void offerRelive(const CPlayer& mercenary);

    void drawHead(const CPlayer& mercenary, bool isHeld);
    void drawHint();

    unsigned m_id = 0;
    std::optional<unsigned> m_fellAt;    // ms; while he lies there
    std::optional<unsigned> m_question;  // the number of the message that offers to call him back
    ga::ui::Effect m_firework;
    std::optional<unsigned> m_returnedAt;  // ms

    SeqAnim m_hint{45};
    unsigned m_openedAt = 0;  // ms
    int m_hintsLeft = 0;
};
