// Benchmarks of the whole game, played against its own servers. It starts with the veteran in the market.
#pragma once

#include <optional>
#include <string>

#include "bench/gl_benchmark.h"
#include "host/desktop_game.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/log.h"

class PlayedBenchmark : public GlBenchmark {
protected:
    void prepare() override
    {
        launch();
        play(host::Track::load(SOURCE_DIR "/sample/tracks/veteran.track", error_));
    }

    void launch()
    {
        platform::setLogSink([](std::string_view) {});
        platform::files::setPackagedResources(SOURCE_DIR "/sample/");
        game_.emplace(*surface_, true);
        runner().drawOnlyForShots();
        game_->launch();
        game_->serve(SOURCE_DIR "/sample");
        error_.clear();
    }

    void release() override
    {
        game_.reset();
        platform::setLogSink({});
    }

    host::Runner& runner() { return game_->runner; }

    void play(std::optional<host::Track> track)
    {
        while (track && !track->isFinished())
            runner().frame(&*track);
        if (track && error_.empty())
            error_ = track->error();
    }

    // Whole frames, once what they show has settled.
    void timeFrames(benchmark::State& state)
    {
        for (int i = 0; i < 30; ++i)
            runner().frame(nullptr);
        for (auto _ : state)
            runner().frame(nullptr);
    }

    std::optional<host::DesktopGame> game_;
    std::string error_;  // of the first track that failed
};
