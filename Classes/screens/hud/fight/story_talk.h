// The talks of a story: a bubble that slides up with the speaker's portrait, a text on a black screen, or
// small bubbles at fixed places. Which of them runs is the role's talk state.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page_picture.h"
#include "Classes/world/role_state.h"

class Page;
namespace ga::ui {
class TextEx;
}

class StoryTalk {
public:
    explicit StoryTalk(Page& page);
    ~StoryTalk();

    // It leaves nothing else of the page to be seen.
    static bool FillsPage();

    // A null text or name leaves the one before.
    void ShowPlayer(const char* text, const char* aside);
    void ShowSpeaker(const char* name, const char* text, int monsterId, const char* aside);
    void ShowFullScreen(const char* text);
    void AddFixed(const char* text, int x, int y, unsigned ms, unsigned colour);
    void End();

    void ShowTalkEnd();
    bool IsShowTalkEnd() const;

    void Update();
    void Draw();

private:
    // The mark that a touch goes on.
    struct Marker {
        Marker(Page& page, unsigned id);

        ga::ui::Control& control;
        const RECTF rest;
    };
    // The player's bubble, or the speaker's, which is its mirror.
    struct Side {
        ga::ui::TextEx& text;
        ga::ui::Control& name;
        ga::ui::Control& frame;
        ga::ui::Control& background;
        Marker next;

        void Show(bool show);
    };
    // The heights at which the parts of either bubble come to rest.
    struct Rest {
        float text, name, frame, background, next, aside;
    };
    struct tagTalkInfo {
        int x, y;
        unsigned start, length, colour;
        std::string text;
    };

    void beginBubble(ETALKSTATE state, Side& side, const char* text, const char* aside, const char* portrait);
    void begin(ETALKSTATE state);
    void showControls();
    void SetTalkControlPos(Side& side, float slide);
    void drawBubble(Side& side);
    void drawNextMark(const Marker& marker);
    void drawFixed();

    Side m_player, m_speaker;
    ga::ui::TextEx& m_aside;
    ga::ui::TextEx& m_fullText;
    Marker m_fullNext;
    const Rest m_rest;

    unsigned m_dwTalkStartTime = 0;
    float m_fTalkSlide = 0;
    PagePicture m_portrait;
    SeqAnim m_nextMark{36};

    std::vector<tagTalkInfo> m_listFixPosTalk;
    std::unique_ptr<ga::ui::TextEx> m_fixedText;
};
