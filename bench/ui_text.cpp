// The parts of a full screen alone: 300 frames, and 2000 characters in as many texts.
#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "bench/gl_benchmark.h"
#include "ga/graphics/quad_merge.h"
#include "ga/language/encoding.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/label.h"
#include "ga/ui/ui_types.h"
#include "platform/files.h"

using namespace ga;

namespace {

// 2000 = 6 * 300 + 200, so the first 200 controls get seven characters and the others six.
constexpr int kControls = 300, kCharacters = 2000;
constexpr ui::TextLook kLook = {
    .scale = 0.8f, .horAlign = ui::ALIGN_HORI_CENTER, .verAlign = ui::ALIGN_VERT_CENTER};

struct Control {
    RECTF rect;
    std::string text;
    ui::Label label;
};

// In columns over the whole screen, each with a text of its own.
std::vector<Control> makeControls(const ui::TypeFont& font)
{
    std::vector<Control> controls(kControls);
    for (int i = 0; i < kControls; ++i) {
        // Ten columns 113 apart and thirty rows 21 apart, which leaves gaps of 3 and 1 between the
        // rectangles. Control 299 spans 1017 to 1127 across and 609 to 629 upwards.
        const float left = static_cast<float>(i % 10 * 113), lower = static_cast<float>(i / 10 * 21);
        controls[i].rect = {left, left + 110, lower, lower + 20};
    }
    // Up to 400 different characters, limited to those the font has, so that no text asks for a
    // missing one.
    std::vector<std::string> characters;
    for (char16_t code = 0x4E00; code < 0xA000 && characters.size() < 400; ++code)
        if (font.IsExistCharacter(code))
            characters.push_back(language::ucs2_to_utf8(std::u16string(1, code)));
    // Steps of 7 through 400 characters meet all of them before one comes again, as 7 and 400 have
    // no common divisor; 2000 steps use each five times. The maximum keeps the remainder from
    // dividing by zero when the font has none of them; at() then throws.
    for (int i = 0; i < kCharacters; ++i)
        controls[i % kControls].text += characters.at(i * 7 % std::max<size_t>(characters.size(), 1));
    return controls;
}

class UiText : public GlBenchmark {
protected:
    void prepare() override
    {
        platform::files::setPackagedResources(SOURCE_DIR "/sample");
        font_ = std::make_unique<ui::TypeFont>();
        font_->CreateFont("worldlanguagefiles/commonfiles/font/text18.xml");
        images_.Create("worldlanguagefiles/commonfiles/imageset/common.xml");
        pieces_ = images_.QueryIndexes("EditBoxNormal", ui::kFramePieceNames);
        controls_ = makeControls(*font_);
    }

    void release() override
    {
        // The benchmark library keeps the fixture object beyond its run, so the font and the
        // images are let go here and not left to the destructor.
        font_.reset();
        images_.Destroy();
    }

    void drawFrame(const Control& control)
    {
        ui::DrawFrame(&images_, pieces_.first<ui::FRAME_PIECES>(), control.rect, 0xFFFFFFFF);
    }
    void drawLabel(Control& control) { control.label.Draw(font_.get(), control.text, kLook, control.rect); }

    // The first frame loads what it needs.
    template <class Draw>
    void measure(benchmark::State& state, Draw draw)
    {
        // The merging object lives as long as one call, so whatever its destructor does still
        // belongs to the frame that is counted or timed.
        const auto frame = [&] {
            const graphics::MergeQuads merge;
            draw();
        };
        frame();
        // Reset between the two frames, so that the counter holds the draws of one frame that
        // finds everything loaded.
        platform::gl::resetDrawCalls();
        frame();
        state.counters["draws"] = platform::gl::drawCalls();
        withoutDriver([&] {
            for (auto _ : state)
                frame();
        });
    }

    std::unique_ptr<ui::TypeFont> font_;
    ui::ImageSet images_;
    std::span<const uint16_t> pieces_;
    std::vector<Control> controls_;
};

}  // namespace

BENCHMARK_F(UiText, Frames)(benchmark::State& state)
{
    measure(state, [this] {
        for (const Control& control : controls_)
            drawFrame(control);
    });
}

BENCHMARK_F(UiText, Labels)(benchmark::State& state)
{
    measure(state, [this] {
        for (Control& control : controls_)
            drawLabel(control);
    });
}

// What screens do that draw texts themselves.
BENCHMARK_F(UiText, LayOutEveryFrame)(benchmark::State& state)
{
    measure(state, [this] {
        // One pair of begin and end encloses all 300 texts. They are laid out anew in each frame,
        // as there is no Label here to keep anything between frames.
        font_->BeginRenderText();
        for (const Control& control : controls_)
            font_->RenderText(control.rect.left, control.rect.top, control.text, 0xFFFFFFFF, kLook.scale);
        font_->EndRenderText();
    });
}

// The first frame of a screen whose characters weren't in use yet, with the GL driver's part of it.
BENCHMARK_F(UiText, NewCharacters)(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        // Creating the font anew, outside the timing, makes the characters new again for each
        // iteration; otherwise just the first one would measure what the benchmark is for. The
        // merging object below is destroyed before the next pause, so its end is timed too.
        font_->CreateFont("worldlanguagefiles/commonfiles/font/text18.xml");
        state.ResumeTiming();
        const graphics::MergeQuads merge;
        for (Control& control : controls_)
            drawLabel(control);
    }
}

// Loads into the same object again and again, so letting go of the previous content is part of the
// time.
BENCHMARK_F(UiText, LoadFont)(benchmark::State& state)
{
    for (auto _ : state)
        font_->CreateFont("worldlanguagefiles/commonfiles/font/text24.xml");
}
