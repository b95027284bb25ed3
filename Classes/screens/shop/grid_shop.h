// A shop whose goods stand in two columns, each with a button that buys it at once.
#pragma once

#include <span>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/questions.h"
#include "Classes/screens/shop/offer.h"

class GridShop : public Page {
public:
    struct Offer {
        int index = 0;  // its number on the server
        std::string key;
        Goods goods;
        int pieces = 0;  // that one purchase gives
        int cost = 0;
        int level = 0;  // that a piece of equipment asks for
        PurchaseLimit limit;
        int remaining = PurchaseLimit::kUnlimited;
        int guildLevel = 0;     // that it takes
        bool isClosed = false;  // to his guild
        int costType = 0;       // gold (1) or money (2), where it differs
        bool isReduced = false;
        bool isSold = false;
        bool isMarked = false;  // a guide points at it

        bool operator==(const Offer&) const = default;
    };

    // The page to come back to, for the next time it opens.
    void SetCurOpenPage(Dialog* page) { m_parent = page; }
    using Page::Open;
    void Open() override;

protected:
    // What differs between the shops' cells, from the lower left corner of one.
    struct CellStyle {
        RECTF icon;
        RECTF coin;
        unsigned coinImageSet = 0;
        unsigned coinIcon = 0;
        bool hasLevel = false;
    };
    // Reads what all shops say of one; each then adds its own.
    static Offer ReadOffer(MemberReader& members, const char* cost);
    // Its limit too, which the server counts under this name.
    static Offer ReadLimitedOffer(MemberReader& members, const char* counter);
    static void UpdateCounts(std::span<Offer> offers);

    // Its cell without the button; and that with what is on it.
    void DrawOffer(const Offer& offer, const ListCell& cell, const CellStyle& style);
    template <class Act>
    void BuyButton(const ListCell& cell, bool isOn, std::string_view caption, Act&& buy,
                   int sound = kBuySound)
    {
        const RECTF button = ButtonIn(cell);
        const bool isHeld = Touchable(button, std::forward<Act>(buy), Fires::OnTap, sound);
        DrawButton(button, {.style = "ButtonNormal2", .grow = 0, .text = {.colour = 0xFFFFFEF0}},
                   !isOn    ? ButtonState::Off
                   : isHeld ? ButtonState::Held
                            : ButtonState::Normal,
                   caption);
    }
    static RECTF ButtonIn(const ListCell& cell) { return BuyButtonIn(cell.rect, 17.5f); }
    // On the button.
    static std::string RemainingText(const Offer& offer);

    SeqAnim m_guideMark{kGuideMark};

private:
    Dialog* m_parent = nullptr;
};
