// Benchmarks of the whole game, played against its own servers. It starts with the veteran in the market.
#pragma once

#include <memory>
#include <string>

#include "Classes/app/application.h"
#include "bench/gl_benchmark.h"
#include "host/desktop_channel.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/server/own_servers.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "tests/support/temp_folder.h"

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
        platform::files::setWritablePath(folder_.path());
        platform::files::setPackagedResources(SOURCE_DIR "/sample/");
        runner_ = std::make_unique<host::Runner>(*surface_, keyboard_, true);
        runner_->drawOnlyForShots();
        platform::install(std::make_unique<CGameApplication>());
        platform::surfaceCreated(surface_->width(), surface_->height());
        servers_ = std::make_unique<host::OwnServers>(SOURCE_DIR "/sample");
        runner_->setServer(&servers_->game);
        platform::setKeyboard(&keyboard_);
        platform::setChannelSdk(&channel_);
        error_.clear();
    }

    void release() override
    {
        platform::setKeyboard(nullptr);
        platform::setChannelSdk(nullptr);
        platform::end();
        servers_.reset();
        runner_.reset();
        platform::setLogSink({});
    }

    void play(std::optional<host::Track> track)
    {
        while (track && !track->isFinished())
            runner_->frame(&*track);
        if (track && error_.empty())
            error_ = track->error();
    }

    // Whole frames, once what they show has settled.
    void timeFrames(benchmark::State& state)
    {
        for (int i = 0; i < 30; ++i)
            runner_->frame(nullptr);
        for (auto _ : state)
            runner_->frame(nullptr);
    }

    const TempFolder folder_;
    host::DesktopKeyboard keyboard_;
    host::DesktopChannel channel_;
    std::unique_ptr<host::Runner> runner_;
    std::unique_ptr<host::OwnServers> servers_;
    std::string error_;  // of the first track that failed
};
