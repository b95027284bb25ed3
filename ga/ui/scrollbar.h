// A slider on a track: shows a position from 0 to a maximum and lets the player change it.
//
// The position grows to the right, or downward when the bar has the style HWS_SBS_VERTICAL.
#pragma once

#include <memory>
#include <utility>

#include "ga/ui/control.h"

namespace ga::ui {

class Scrollbar : public Control {
public:
    Scrollbar();

    // The upright one that lists keep at their side: hidden until there is something to scroll. Its owner
    // hands it touches and draws it.
    static std::unique_ptr<Scrollbar> MakeOwned();

    void SetPos(int position);
    int GetPos() const;
    // The slider stays where it is: set the position again afterwards.
    void SetMaxPos(int maximum);
    int GetMaxPos() const { return maximum_; }
    // Units that a touch beside the slider moves it by.
    void SetPageSize(int units) { pageSize_ = units; }
    int GetPageSize() const { return pageSize_; }
    // Whether the player moved the slider since the last call.
    bool IsSliding() { return std::exchange(sliding_, false); }
    // How far the slider can move, in units.
    float GetTrackLength() const;

    bool Create(const tinyxml2::XMLElement* element) override;
    void SetRect(const RECTF* rect) override;
    void SizeWindow(int dx, int dy) override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    void Render() override;

private:
    bool isVertical() const { return HasStyle(HWS_SBS_VERTICAL); }
    float length() const;
    float sliderLength() const;
    // Units from the start of the bar to a point.
    float distanceTo(POINTF point) const;
    void moveSlider(float offset);
    RECTF sliderRect() const;

    int maximum_ = 0;
    int pageSize_ = 1;
    float offset_ = 0;  // from the start of the bar to the slider
    float grab_ = 0;    // from the start of the slider to the finger that holds it
    bool held_ = false;
    bool sliding_ = false;
};

}  // namespace ga::ui
