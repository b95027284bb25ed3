/*
 * Draws the start-up screen from pictures and a font loaded straight from patcherresource, and
 * moves the floating prompt. The constructor loads everything, and the drawing methods then pick a
 * texture by its Picture index. Positions are worked out from the design resolution at each call,
 * with y growing upwards from the foot of the screen. A button is drawn and tested with the same
 * rectangle. The prompt keeps its own state: start sets it, move advances it once a frame, and
 * draw turns the time left into an alpha.
 */
#include "Classes/screens/startup/startup_art.h"

#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/input/input.h"
#include "ga/time/time.h"

using namespace ga::graphics;

namespace {

constexpr unsigned kWhite = 0xFFFFFFFF;

// By Picture.
constexpr const char* kFiles[] = {
    "patcherresource/denglu_1.jpg",  "patcherresource/denglu_2.jpg",
    "patcherresource/denglu_3.jpg",  "patcherresource/denglu_4.jpg",
    "patcherresource/chongshi.png",  "patcherresource/downloadnewversion.png",
    "patcherresource/queding.png",   "patcherresource/loading_1.png",
    "patcherresource/loading_2.png", "patcherresource/loading_3.png",
};
// A picture added to the enum without a file here, or the other way round, stops the build; the
// order of the two still has to be kept by hand.
static_assert(std::size(kFiles) == StartUpArt::kPictures);

constexpr float kBarX = 0.3f;  // of the screen's width
constexpr float kBarY = 60;
constexpr float kBarWidth = 0.4f;  // of the screen's
constexpr float kBarShape = 0.125f;
constexpr float kFillWidth = 512;
constexpr float kFillHeight = 64;

constexpr float kTipY = 125;
constexpr float kTipMargin = 6;     // below the text
constexpr float kTipWidth = 0.25f;  // of the screen's, unless the text needs more
constexpr float kTipEnd = 60;       // where the frame fades out

// Where the bar ends: kBarX + kBarWidth.
constexpr float kCounterX = 0.7f;  // of the screen's width
constexpr unsigned kCounterOutline = 0x88888888;

constexpr float kPromptSpeed = 200;
// Taken off the speed each second: from 200 the prompt stops after one second, about 100 units
// higher.
constexpr float kPromptBrake = 200;
// The last milliseconds, in which the alpha falls from 255 to 0; a prompt that lives no longer
// than this fades from its first frame.
constexpr int kPromptFade = 2000;
// Has no alpha of its own; draw adds the one that the text has at the moment.
constexpr unsigned kPromptOutline = 0x0A1018;

float screenWidth()
{
    return static_cast<float>(GetDesignWidth());
}

float screenHeight()
{
    return static_cast<float>(GetDesignHeight());
}

}  // namespace

StartUpArt::StartUpArt()
{
    for (int i = 0; i < kPictures; ++i)
        m_textures[i] = CreateTexture(kFiles[i]);
    for (const Picture half : {kLeft, kRight, kLoginLeft, kLoginRight})
        SetSampleTextureByEdge(m_textures[half]);
    m_font.CreateFont("patcherresource/fontlist.xml");
}

StartUpArt::~StartUpArt()
{
    for (unsigned& texture : m_textures)
        SafeDeleteTexture(texture);
}

void StartUpArt::drawBackground(Picture left, Picture right) const
{
    const float half = screenWidth() / 2;
    RenderTexture(0, 0, half, screenHeight(), kWhite, m_textures[left]);
    RenderTexture(half, 0, half, screenHeight(), kWhite, m_textures[right]);
}

RECTF StartUpArt::buttonRect(Picture button) const
{
    const platform::gl::Texture* texture = GetTexture(m_textures[button]);
    if (!texture)
        return {};
    const auto [width, height] = texture->contentSize();
    // Cut to a whole unit: on a screen 1280 wide a button of 301 begins at 489, not 489.5, and
    // ends at 790. RECTF takes left and right first, then the vertical pair.
    const float x = std::trunc((screenWidth() - width) / 2);
    return {x, x + width, 0, height};
}

void StartUpArt::drawButton(Picture button) const
{
    RenderTexture(buttonRect(button).left, 0, kWhite, m_textures[button]);
}

bool StartUpArt::isPressed(Picture button) const
{
    const ga::input::tagTouchesEvent& event = *ga::input::Manager::GetInstance().GetCurTouchesEvent();
    const RECTF rect = buttonRect(button);
    // Only the event in which touches begin counts, so a finger that slides onto the button
    // doesn't press it. The touches are read up to count, not to the end of their container.
    return event.eTouchEventType == ga::input::TET_TOUCHES_BEGIN &&
           std::any_of(event.touches.begin(), event.touches.begin() + event.count,
                       [&](const auto& touch) { return PtInRectF(&rect, touch.current); });
}

void StartUpArt::RenderProgress(float part) const
{
    const float x = screenWidth() * kBarX;
    const float width = screenWidth() * kBarWidth;
    const float height = width * kBarShape;
    RenderTexture(x, kBarY, width, height, kWhite, m_textures[kBar]);
    // The fill is cut, not squeezed: at 0.5 half of the bar's width shows the left 256 of the
    // picture's 512 units. part is used as it comes, so callers keep it between 0 and 1.
    RenderTexture(x, kBarY, width * part, height, kWhite, m_textures[kBarFill],
                  RECTF{0, part * kFillWidth, 0, kFillHeight});
}

void StartUpArt::drawTips(std::string_view tips, unsigned colour) const
{
    if (tips.empty())
        return;
    const float textWidth = m_font.GetWidthFromString(tips);
    // On a screen 1280 wide the frame is at least 320; a text of 300 needs 300 + 2 * 60 = 420 to
    // stay clear of the fading ends.
    const float width = std::max(screenWidth() * kTipWidth, textWidth + 2 * kTipEnd);
    RenderTexture((screenWidth() - width) / 2, kTipY - kTipMargin, width, m_font.GetFontSize() + 8, kWhite,
                  m_textures[kTipFrame]);
    m_font.BeginRenderText();
    m_font.RenderText((screenWidth() - textWidth) / 2, kTipY, tips, colour, 1);
    m_font.EndRenderText();
}

void StartUpArt::drawCounter(int number, int count) const
{
    m_font.BeginRenderText();
    m_font.RenderText(screenWidth() * kCounterX, kTipY, std::to_string(number) + "/" + std::to_string(count),
                      kWhite, kCounterOutline, 1, 1);
    m_font.EndRenderText();
}

void FloatingPrompt::start(const std::string& text, unsigned colour, unsigned milliseconds)
{
    m_text = text;
    m_colour = colour;
    m_isNew = true;
    m_start = ga::time::GetCurTime();
    m_life = milliseconds;
    m_y = screenHeight() / 2;
    m_speed = kPromptSpeed;
}

void FloatingPrompt::move()
{
    // The first move after start only sets the clock again, so the rest of a long frame neither
    // shortens the prompt's life nor makes it jump.
    if (std::exchange(m_isNew, false)) {
        m_start = ga::time::GetCurTime();
        return;
    }
    const float seconds = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    // The speed stops at 0, or the brake would pull the line down again.
    m_speed = std::max(m_speed - kPromptBrake * seconds, 0.0f);
    m_y += m_speed * seconds;
    // An empty text marks the prompt as over; draw then returns at once.
    if (ga::time::GetCurTime() - m_start > m_life)
        m_text.clear();
}

void FloatingPrompt::draw(ga::ui::TypeFont& font) const
{
    if (m_text.empty())
        return;
    // The unsigned difference is read as signed, so past the end it is negative and clamps to
    // alpha 0. With 1000 ms left the alpha is 1000 * 255 / 2000 = 127.
    const int remaining = static_cast<int>(m_life - (ga::time::GetCurTime() - m_start));
    const auto alpha = static_cast<unsigned>(std::clamp(remaining, 0, kPromptFade) * 255 / kPromptFade) << 24;
    font.BeginRenderText();
    font.RenderText((screenWidth() - font.GetWidthFromString(m_text)) / 2, m_y, m_text,
                    alpha | (m_colour & 0xFFFFFF), alpha | kPromptOutline, 1, 1);
    font.EndRenderText();
}
