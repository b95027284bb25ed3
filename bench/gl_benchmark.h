// Benchmarks that draw. Derive a fixture from GlBenchmark and load in prepare() what it draws.
#pragma once

#include <SDL.h>
#include <benchmark/benchmark.h>

#include <memory>

#include "ga/graphics/texture.h"
#include "host/surface.h"
#include "platform/files.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "tests/support/temp_folder.h"

class GlBenchmark : public benchmark::Fixture {
public:
    void SetUp(benchmark::State& state) final
    {
        std::string error;
        surface_ = host::Surface::open(1136, 640, true, error);
        if (!surface_) {
            state.SkipWithError(error.c_str());
            return;
        }
        platform::gl::invalidateState();
        platform::gl::setDefaultState();
        platform::files::setWritablePath(folder_.path());
        prepare();
    }

    void TearDown(benchmark::State&) final
    {
        release();
        ga::graphics::DeleteAllTextures();
        platform::gl::destroyPrograms();
        surface_.reset();
    }

    // Calls `run` with no GL to meet: GL ignores calls without a context, so the time is ours alone.
    template <class Run>
    static void withoutDriver(Run run)
    {
        SDL_Window* window = SDL_GL_GetCurrentWindow();
        const SDL_GLContext context = SDL_GL_GetCurrentContext();
        SDL_GL_MakeCurrent(window, nullptr);
        run();
        SDL_GL_MakeCurrent(window, context);
    }

protected:
    virtual void prepare() = 0;
    virtual void release() {}

    std::unique_ptr<host::Surface> surface_;
    const TempFolder folder_;
};
