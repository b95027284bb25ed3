// The places that a page has drawn for a finger to press. Every Page has one: see Page::Touchable.
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "ga/types.h"

using Action = std::function<void()>;

enum class Fires {
    OnTap,
    OnLift,  // wherever the finger came down: from one such place it slides to the next
    OnPress,
    WhileHeld,  // every 100 ms, and once more when it is lifted on the place
};

// A place is known by its rectangle, scrolling apart. The one drawn last lies on top.
class DrawnButtons {
public:
    // --- While the page draws

    void BeginFrame();
    // True for the place that is held; only that one needs to tell what it does.
    bool Add(const RECTF& rect);
    void SetAction(Action action, Fires when);
    // Lets go of a place that wasn't drawn again.
    void EndFrame();

    // --- The finger

    // The place that it would press; empty when there is none.
    RECTF At(POINTF point) const;
    // False when there is no place.
    bool Press(POINTF point);
    bool IsOnHeld(POINTF point) const;
    // It has left the held place for this point.
    void Leave(POINTF point);
    void Lift(POINTF point);
    void LetGo();
    // Those within an area no longer mean what they did, but for those that rest in one of these rectangles.
    void Forget(const RECTF& area, std::span<const RECTF> except = {});

    // What is due in this frame, if anything.
    Action TakeAction();

private:
    struct Place {
        RECTF seen;
        RECTF atRest;
    };
    struct Held {
        Place place;
        bool isDrawn = true;
        Action action = {};
        Fires when = Fires::OnTap;
        unsigned firedAt = 0;  // ms; or pressed, when it hasn't yet
        bool hasFired = false;
    };

    const Place* placeAt(POINTF point) const;
    void hold(POINTF point);

    std::vector<Place> m_places;
    std::optional<Held> m_held;
    bool m_isLifted = false;  // the held one has been tapped
    bool m_slides = false;    // from one place to the next
};
