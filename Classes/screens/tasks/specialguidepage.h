// Points at what a task needs next: a tap starts its guide. Guides wait below each other, the newest on top.
#pragma once

#include <vector>

#include "Classes/kit/page.h"

class CSpecialGuidePage : public Page {
public:
    // With or without a picture that shrinks first. Nothing without a guide.
    void OpenSpecialGuidePage(unsigned mode);
    void Open() override { OpenSpecialGuidePage(kAtOnce); }

    // Guides are known by their tasks.
    void PushBackSpecialGuideIndex(int task);
    void DelSpecialGuideIndex(int task);
    void ForgetRole() override { m_guides.clear(); }
    // 0 for none.
    int GetSpecialGuideIndex() const { return m_guides.empty() ? 0 : m_guides.back(); }

private:
    static constexpr unsigned kAtOnce = 1, kWithPicture = 2;

    void Build() override;
    void Update() override;
    void Draw() override;
    void drawDesc(float scale);
    void startGuide();

    std::vector<int> m_guides;
    unsigned m_openedAt = 0;  // ms
};
