// The box in which an NPC speaks and the player picks an answer. Scripts open it, and wait for the answer.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/session/guide/talk_box.h"

class NpcTalkBoxPage : public Page {
public:
    static constexpr int kAnswers = 5;

    // Shows the first five answers. An answer leaves the box open; closing it ends the wait of `script`,
    // which may be null.
    void TalkBoxEx(const ScriptState* script, const TalkBoxContent& talk);
    // Takes the picture from a row of the monster table, for talks that bring none.
    void SetNpcHalfBodyPicName(int monsterRow);
    // Empty for a number that no answer has.
    RECTF GetSelectControlRectf(int index);

    using Page::Open;
    void Open() override;
    void Close() override;

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void choose(int index);
    void drawPressedAnswer();
    void drawArrow(const ga::ui::Control& arrow);

    std::array<ga::ui::Control*, kAnswers> m_answers{};
    std::array<std::string, kAnswers> m_labels;
    const ScriptState* m_script = nullptr;  // only compared
    PagePicture m_picture{*this};
    SeqAnim m_arrowAnim{21};
};
