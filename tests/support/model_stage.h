// A stage for the 3D models of the sample world: a GL surface, a clock driven by hand, a camera.
#pragma once

#include <string_view>

#include "ga/math/camera.h"
#include "ga/model/manager.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"

// The sample world's models by their ids.
enum SampleModel : unsigned { kTraveller = 11, kSword = 80 };

// Something that stands on the stage.
struct Actor {
    unsigned model = kTraveller;
    float x = 0;  // to the right of the camera
    bool mirrored = false;
    std::string_view animation = "w000";
    ga::model::tagAnimInfo info;
};

class ModelStageTest : public GlTest {
protected:
    explicit ModelStageTest(int width = 640, int height = 480);
    ~ModelStageTest() override;

    ga::model::Manager& models() { return *ga::model::Manager::GetInstance(); }
    // One frame of the world: all actors go on with their animations and are drawn.
    void frame(int milliseconds, std::span<Actor> actors);
    // Builds the frame of one actor.
    void build(Actor& actor);

    HandClock clock_;
    ga::math::Camera camera_;
};
