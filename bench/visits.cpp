// What each screen costs where the sample's tracks visit it: its opening, and each frame that it acts and is
// drawn. None should take more than 5 ms to open, nor more than 0.5 ms a frame. The label names those that
// do.
#include <GLES2/gl2.h>
#include <time.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <vector>

#include "bench/played_benchmark.h"
#include "ga/language/format_text.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/gl/image.h"

namespace fs = std::filesystem;

namespace {

constexpr double kOpening = 5, kFrame = 0.5;  // milliseconds
// A dialog has to be in front for more than this many frames before its drawing is timed, which
// keeps the loading and the opening out of its frame cost.
constexpr int kSettled = 30;                  // frames

// Of this thread alone, so that a busy machine doesn't matter.
double cpuMs()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Reorders the caller's vector. For an even number of times it takes the upper of the two middle
// ones: 1, 2, 3, 4 gives 3. No times give 0, so a dialog that opens in the very first frame has
// nothing subtracted.
double median(std::vector<double>& times)
{
    if (times.empty())
        return 0;
    const auto middle = times.begin() + std::ssize(times) / 2;
    std::ranges::nth_element(times, middle);
    return *middle;
}

std::string nameOf(const ga::ui::Dialog& dialog)
{
    return fs::path(dialog.GetTemplateName()).stem();
}

// Time spent in aside() since the current frame began. Visits::frame() sets it to zero and takes
// it off the frame's time.
double g_picturesMs = 0;

// Calls a function that only pictures need.
auto aside(auto function, auto... arguments)
{
    // The destructor adds the time after the function has returned, which lets one template serve
    // functions with and without a result.
    const struct Watch {
        ~Watch() { g_picturesMs += cpuMs() - start; }
        double start = cpuMs();
    } watch;
    return function(arguments...);
}

}  // namespace

// The linker leads all calls of platform::gl::decodeImage() and glTexImage2D() here.
#define DECODE_IMAGE "_ZN8platform2gl11decodeImageESt4spanIKhLm18446744073709551615EE"
using platform::gl::Image;
// With the linker's wrap option, calls of a symbol go to __wrap_ and its name, and __real_ and its
// name is the original. decodeImage() is a C++ function, so the names have to be given in mangled
// form. That form contains the parameter types: when the signature changes, DECODE_IMAGE has to
// change with it.
std::optional<Image> decodeReally(std::span<const uint8_t> file) asm("__real_" DECODE_IMAGE);
std::optional<Image> decodeAside(std::span<const uint8_t> file) asm("__wrap_" DECODE_IMAGE);
std::optional<Image> decodeAside(std::span<const uint8_t> file)
{
    return aside(decodeReally, file);
}

extern "C" {
// Declares a function of the same type as glTexImage2D; extern "C" keeps both names unmangled, as
// the linker expects them.
decltype(glTexImage2D) __real_glTexImage2D;
void __wrap_glTexImage2D(GLenum target, GLint level, GLint internal, GLsizei width, GLsizei height,
                         GLint border, GLenum format, GLenum type, const void* pixels)
{
    aside(__real_glTexImage2D, target, level, internal, width, height, border, format, type, pixels);
}
}

namespace {

// What is known of one screen, in milliseconds: samples of its drawing, and the dearest of its
// openings.
struct Cost {
    std::vector<double> frames;
    double opening = 0;
};

// Watches the dialog in front.
class Visits : public host::Entrance {
public:
    void frame() override
    {
        // Set to zero ahead of the frame, so that just this frame's decoding and uploading is
        // subtracted below.
        g_picturesMs = 0;
        const double start = cpuMs();
        host::Entrance::frame();
        const double time = cpuMs() - start - g_picturesMs;

        ga::ui::Dialog* front = ga::ui::Manager::GetInstance()->GetPopUpDialog();
        if (front != front_) {
            front_ = front;
            if (front) {
                double& opening = costs_[nameOf(*front)].opening;
                // A frame that opens a dialog also does the usual work, so the median of the
                // frames since the last change is taken off: 7 ms after frames of about 2 ms count
                // as an opening of 5 ms. The maximum keeps the worst of several visits.
                opening = std::max(opening, time - median(before_));
            }
            age_ = 0;
            // The opening frame itself is then the first of the new list; the median of a longer
            // list hardly notices it.
            before_.clear();
        }
        before_.push_back(time);
        // The first sample comes at the 40th frame, the first multiple of ten above 30, then one
        // every ten frames. The dialog is drawn an extra time for it, after the frame's own time
        // was taken.
        if (front && ++age_ > kSettled && age_ % 10 == 0) {
            PlayedBenchmark::withoutDriver([&] {
                const double again = cpuMs();
                front->Render();
                costs_[nameOf(*front)].frames.push_back(cpuMs() - again);
            });
        }
    }

    void report(benchmark::State& state, std::string label)
    {
        double opening = 0, frame = 0;
        for (auto& [name, cost] : costs_) {
            // A screen that left before its 40th frame has no samples and a median of 0, so it can
            // be named for its opening alone.
            const double each = median(cost.frames);
            opening = std::max(opening, cost.opening);
            frame = std::max(frame, each);
            if (cost.opening > kOpening || each > kFrame)
                label += ga::language::formatText("; %s %.1f + %.2f", name, cost.opening, each);
        }
        state.counters["screens"] = static_cast<double>(costs_.size());
        state.counters["opening_ms"] = opening;
        state.counters["frame_ms"] = frame;
        state.SetLabel(label);
    }

private:
    std::map<std::string, Cost> costs_;
    ga::ui::Dialog* front_ = nullptr;
    std::vector<double> before_;
    int age_ = 0;
};

class Tracks : public PlayedBenchmark {
protected:
    void prepare() override { launch(); }
};

std::vector<fs::path> listTracks()
{
    std::vector<fs::path> files;
    for (const auto& file : fs::directory_iterator(SOURCE_DIR "/sample/tracks"))
        files.push_back(file.path());
    // A directory is listed in no particular order. Sorting gives a number the same track at
    // registration and in the run.
    std::ranges::sort(files);
    return files;
}

BENCHMARK_DEFINE_F(Tracks, Visit)(benchmark::State& state)
{
    const fs::path file = listTracks().at(static_cast<size_t>(state.range(0)));
    // Collects over the whole track, whose name starts the label. The benchmark is registered with
    // a single iteration, so a track is played once.
    Visits visits;
    runner().setEntrance(visits);
    for (auto _ : state)
        play(host::Track::load(file, error_));
    visits.report(state, file.stem());
    if (!error_.empty())
        state.SkipWithError(error_.c_str());
}
// The tracks are counted at registration, and their numbers from 0 to the last become the
// benchmark's argument.
BENCHMARK_REGISTER_F(Tracks, Visit)
    ->Apply([](auto* visit) { visit->DenseRange(0, std::ssize(listTracks()) - 1); }) -> Iterations(1)
        -> Unit(benchmark::kMillisecond);

}  // namespace
