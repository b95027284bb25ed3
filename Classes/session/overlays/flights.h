// Particles that fly from one place of the screen to another, where an animation greets them.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "Classes/kit/motion.h"

inline constexpr const char* kUsualFlight = "particles_effect/feixing.plist";
inline constexpr int kUsualArrival = 11;

// Between the centres of two rectangles, or from that of the screen, in so many ms.
void Rect2RectTeXiao(RECTF from, RECTF to, bool fromScreenCentre, const char* particles = kUsualFlight,
                     int animation = kUsualArrival, int duration = 500);
// Between two controls, each by a part of its layout's name. Nothing unless both are there.
void Rect2RectTeXiao(std::string_view fromPage, int fromControl, std::string_view toPage, int toControl,
                     const char* particles = kUsualFlight, int animation = kUsualArrival, int duration = 500);

class Flights {
public:
    struct Flight {
        POINTF from, to;
        float length = 0;
        unsigned start = 0;
        unsigned duration = 0;
        int travelled = 0;  // whole units
        PlacedEffect particles;
        SeqAnim arrival;
        std::optional<unsigned> arrivedAt;
    };

    void Add(POINTF from, POINTF to, const char* particles, unsigned animation, unsigned duration);
    // Moves them on, and draws the animation of those that have arrived.
    void DrawArrivals();
    // Draws those on their way, and forgets those that are over.
    void DrawParticles();

    const std::vector<Flight>& GetAll() const { return m_flights; }

private:
    std::vector<Flight> m_flights;
};
