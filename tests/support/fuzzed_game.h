// The whole game, played at random by a veteran, for tests of what it survives.
//
// FUZZ_SECONDS=600 makes such a run longer and draws it anew; FUZZ_SEED repeats one.
#pragma once

#include <chrono>
#include <initializer_list>
#include <map>
#include <random>

#include "tests/support/played_track.h"

class FuzzedGame : public PlayedTrack {
protected:
    FuzzedGame();

    // Whether time is left: so many seconds from the first call on, unless the environment names others.
    bool goesOn(unsigned seconds);
    // Whether the veteran is in this scene and, where there are fights, has somebody left to fight.
    static bool isAt(int scene);
    // Leads him there, from wherever chance has led him: through a new launch if need be.
    void goTo(int scene);
    // Launches the game again and leads him into the first town.
    void beginAnew();
    // Opens screens, and touches, drags and types whatever there is.
    void playFrames(size_t frames);
    void openScreen();
    // Without what it includes, its shots and its end.
    std::vector<std::string> linesOfAnyTrack();

    size_t below(size_t end) { return random_() % end; }
    bool chance(int oneIn) { return below(oneIn) == 0; }
    template <class List>
    const auto& oneOf(const List& list)
    {
        return std::data(list)[below(std::size(list))];
    }
    template <class T>
    T oneOf(std::initializer_list<T> list)
    {
        return std::data(list)[below(list.size())];
    }

    std::minstd_rand random_;

private:
    void playLineOfTrack();
    void touch();
    POINTF anyPlace();
    void press();

    std::chrono::steady_clock::time_point end_;
    std::vector<std::string> lines_;  // of a track, the next one last
    std::map<int, POINTF> fingers_;   // that are down
};
