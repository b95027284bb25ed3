// What celebrates a step forward: a new level, a task or stage done, a title, a skill.
#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "Classes/kit/motion.h"
#include "ga/graphics/texture_ref.h"

class CEffect;

// Of these four one shows at a time: a level before a task or stage, and those before a pop effect.
void SetIsRenderLevelUp(bool on);
void SetIsRenderTaskOver(bool on);
void SetIsRenderPassStage(bool on);
// Any model, for so many ms. Its band is as high as the screen and begins so far up it, from 0 to 1.
void SetIsRenderPopEffect(bool on, int variant, float bandFoot = 0.25f, int model = 2804, int life = 2500,
                          float scale = 1.5f);
// What the task paid; kept until its celebration ends.
void SetTaskAddMoney(int amount);

// Stamps the picture of a title on the screen.
void ShowTitleStamp(int imageSet, int icon);

// Shows a skill's icon, and flies it to a place or a control. The player stands still meanwhile.
void RenderSkillEffect(int imageSet, int icon, float x, float y, float width, float height);
void RenderSkillEffect(int imageSet, int icon, std::string_view page, int control);

class Celebration {
public:
    struct Show {
        int variant;
        float bandFoot;
        int model;
        int life;
        float scale;
    };
    enum Kind { kLevelUp, kTaskOver, kPop, kKinds };

    Celebration();
    ~Celebration();

    // Switching any on starts the one that shows anew.
    void Set(Kind kind, bool on, const Show& show);
    void Draw();

    // kKinds while there is none.
    Kind GetKind() const;
    const CEffect* GetEffect() const { return m_effect.get(); }

    int m_nTaskAddMoney = 0;

private:
    void start(Kind kind);
    void end(Kind kind);

    std::optional<Show> m_shows[kKinds];
    Kind m_started = kKinds;
    unsigned m_elapsed = 0;
    std::unique_ptr<CEffect> m_effect;
};

class TitleStamp {
public:
    void Start(int imageSet, int icon);
    void Draw();

    bool IsOn() const { return m_imageSet >= 0 && m_icon >= 0; }
    RECTF GetRect() const;

private:
    int m_imageSet = -1;
    int m_icon = -1;
    unsigned m_elapsed = 0;
    float m_scale = 0;
    float m_rise = 0;
    PlacedEffect m_stars;
};

class SkillUnlock {
public:
    void Start(unsigned imageSet, unsigned icon, const RECTF& target);
    void Draw();

    bool IsOn() const { return m_end.has_value(); }
    RECTF GetIconRect() const;

private:
    unsigned m_imageSet = 0;
    unsigned m_icon = 0;
    RECTF m_target;
    std::optional<unsigned> m_end;
    float m_angle = 0;
    ga::graphics::TextureRef m_ring;
    SeqAnim m_arrival;
};
