// A whole frame of the game while the player is about to log in.
#include "Classes/app/application.h"
#include "Classes/data/client_defaults.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/login/login_info.h"
#include "bench/gl_benchmark.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"

using versionupdate::CVersionUpdatePage;

namespace {

class LoginFrame : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::setLogSink([](std::string_view) {});
        platform::files::setPackagedResources(SOURCE_DIR "/sample/");
        platform::install(std::make_unique<CGameApplication>());
        platform::surfaceCreated(surface_->width(), surface_->height());
        // A link to whoever listens there, and what the server of another benchmark had to say, cost time,
        // too.
        PublicDefineConfig::getInstance()->LoginPort = 0;
        versionupdate::GetLoginNotice().clear();
        CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_LOADING);
        while (CVersionUpdatePage::GetInstance()->GetState() != versionupdate::E_LOGIN)
            platform::runFrame();
        platform::runFrame();
    }

    void release() override
    {
        platform::end();
        platform::setLogSink({});
    }
};

}  // namespace

BENCHMARK_F(LoginFrame, Draw)(benchmark::State& state)
{
    platform::gl::resetDrawCalls();
    platform::runFrame();
    state.counters["draws"] = platform::gl::drawCalls();
    withoutDriver([&] {
        for (auto _ : state)
            platform::runFrame();
    });
}
