// The anger skill's button while he is calm: colour rises in it with his anger, and a VIP is offered to fill
// it for gold.
#pragma once

#include <optional>

#include "Classes/kit/motion.h"
#include "Classes/world/answers_due.h"

class CPlayer;
class Page;

// A skill's icon while its button is pressed.
inline RECTF PressedFace(const RECTF& face)
{
    return Grow(face, face.Width() * 0.05f, face.Height() * 0.05f);
}

class AngerGauge {
public:
    AngerGauge(Page& page, const RECTF& button);

    void Open(const CPlayer& player);
    // Shows his anger at once.
    void Settle(const CPlayer& player);
    // The anger state has begun.
    void Spend();

    void Update(const CPlayer& player, bool isPressed);
    // Takes the offer, if there is one.
    void Buy(CPlayer& player);
    void Draw(const CPlayer& player, RECTF face, unsigned imageSet, unsigned icon, bool isPressed);

private:
    void drawPrice() const;

    ga::ui::Control& m_priceBox;
    bool m_bAngerPayAllowed = true;
    std::optional<int> m_price;
    std::optional<AnswersDue> m_answer;  // to the last purchase

    uint32_t m_nLastAnger = 0;
    float m_fAngerFill = 0;
    float m_target = 0;
    bool m_bAngerFillAnimating = false;
    bool m_bAngerFull = false;
    bool m_wasFullAtOpen = false;  // the glow needn't announce it
    SeqAnim m_glow{29};
    ga::ui::Effect m_sparks{"particles_effect/nuqi.plist"};
    POINTF m_sparksPlace;
};
