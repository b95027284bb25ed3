// The small pages by which scripts speak to a new player.
#pragma once

#include <cstdint>
#include <string_view>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "ga/graphics/texture_ref.h"

// A band across the screen tells of a function that has just opened, and holds the player until he touches
// it.
class CFunctionGuidePage : public Page {
public:
    using Page::Open;
    // That of a task, or without one any text. Nothing for two zeros, and without a main player.
    void Open(int taskId, int textId);
    // Brings the screens back, and hands the task on to the guide that leads to its function.
    void CloseFunctionGuidePage();

private:
    void Build() override;
    void Update() override;
    void Draw() override;
    // However it goes, it holds up neither the player nor a script anymore.
    void OnHidden() override;

    void OpenFunctionGuidePage(int taskId, const char* text);
    void showControls(bool show);
    void RenderTouchContinue();

    int m_nTaskID = 0;
    uint32_t m_dwOpenTime = 0;
};

// A notice in town that leads to the skills or the bag. It only shows when a script shows its window.
class CGameNotifyPage : public Page {
public:
    enum Kind { kSkill, kBag };

    using Page::Open;
    void Open() override {}
    void ForgetRole() override { m_bHasNotify = false; }

    int m_nKind = kSkill;
    bool m_bHasNotify = false;

private:
    void Build() override;
    void Draw() override;
    void DrawOver() override;
};

// The goddess speaks at the lower edge. A touch on her, and her going, count as a touch on a guided control.
class CGodGirlGuidePage : public Page {
public:
    using Page::Open;
    void Open(const char* text);
    void Close() override;

private:
    void Build() override;
    void DrawOver() override;
    void OnHidden() override;

    SeqAnim m_animNext{36};
};

// The guide lady explains one control, and all else is dimmed. She is drawn over all pages while her own
// stays hidden.
class CLaddyGuidePage : public Page {
public:
    // A side above 0 is the second. The page is known by a part of its layout's name.
    void SetShowInfo(unsigned textId, int side, const char* picture, bool flip, unsigned dimColour,
                     std::string_view page, int control);
    // From then until Close, if her picture has loaded.
    bool IsArmed() const { return bool(m_texPicture); }
    void MyRender();

    void Close() override;
    void OnlyClose() { Close(); }

private:
    void Build() override;
    void Draw() override;
    void drawLady();

    ga::graphics::TextureRef m_texPicture;
    bool m_bFirstSide = true;
    bool m_bFlipPicture = false;
    RECTF m_rcHighlight;
    unsigned m_dwDimColor = 0;
    SeqAnim m_animPoint{36};
};

// Nothing while the game starts up.
void OpenGodGirlGuideNow(const char* text);
