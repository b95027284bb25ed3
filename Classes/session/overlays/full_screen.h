// What scripts lay over the whole screen: a red pulse, an icon that zooms in, particles, an animated notice.
#pragma once

#include <vector>

#include "Classes/kit/motion.h"
#include "ga/graphics/texture_ref.h"

// Places are parts of the screen, from 0 to 1; times are ms.

// A picture that fades out again and again. While one does, another isn't taken.
void BeginScreenChangeRed(const char* picture);
void StopScreenChangeRed();
// It shrinks from the screen's width until `shownAt`, stays until `heldUntil`, and widens until `goneAt`.
void SetRenderFullScreenIconEffect(int imageSet, int icon, float y, float width, float height, int shownAt,
                                   int heldUntil, int goneAt);
void SetRenderFullScreenPlistFile(const char* file, int seconds, float x, float y, int delay);
// A sequence animation of that size, in the middle across.
void PlaySpecialSceneAnimNotice(float width, float height, int animation, int duration, float scale, float y);

class RedScreen {
public:
    void Start(const char* picture);
    void Draw();

private:
    bool m_isOn = false;
    unsigned m_alpha = 255;
    ga::graphics::TextureRef m_picture;
};

class ZoomingIcon {
public:
    struct Plan {
        unsigned imageSet, icon;
        float y, width, height;
        unsigned shownAt, heldUntil, goneAt;
    };

    void Start(const Plan& plan) { m_plan = plan, m_elapsed = 0, m_isOn = true; }
    void Draw();

    bool IsOn() const { return m_isOn; }
    unsigned GetAlpha() const;
    float GetWidth() const;

private:
    Plan m_plan{};
    unsigned m_elapsed = 0;
    bool m_isOn = false;
};

class ScreenParticles {
public:
    void Add(const char* file, int seconds, POINTF place, unsigned delay);
    void Draw();
    size_t GetCount() const { return m_entries.size(); }

private:
    struct Entry {
        PlacedEffect particles;
        unsigned delay = 0;
        unsigned waited = 0;
        double msLeft = 0;
    };

    std::vector<Entry> m_entries;
};

class AnimNotice {
public:
    void Start(unsigned animation, int duration, POINTF corner, float scale);
    void Draw();
    bool IsOn() const { return m_msLeft > 0; }

private:
    SeqAnim m_animation;
    int m_msLeft = 0;
    POINTF m_corner;
    float m_scale = 1;
};
