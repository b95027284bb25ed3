// Announces an achievement that has just been reached, for 2.5 seconds. A tap leads to it. In fights it is
// only a picture over the scene.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CAchievementGuidePage : public Page {
public:
    using Page::Open;
    // False for one that isn't announced, and while a guide runs. Without `shows` somebody else draws it.
    bool Open(int achievement, bool shows);
    // One frame of the picture; false once its time is over.
    bool RenderPic();

    bool TouchBegan(const platform::Touch& touch) override;

private:
    void Build() override;
    void DrawOver() override;
    void Update() override;

    void goToAchievement();
    bool isOver() const;

    int m_achievement = 0;
    int m_chapter = 0;
    std::vector<std::string> m_name;  // its lines
    unsigned m_imageSet = 0;
    unsigned m_icon = 0;
    unsigned m_openedAt = 0;  // ms

    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
    ga::ui::Effect m_stars;
    ga::ui::Effect m_sparkles;
};

// In the way that fits what the player is doing.
void OpenAchGuidePage(int achievement);
