/*
 * Shows what an NPC says with up to five answers, and reports back to the scripts. TalkBoxEx fills
 * the box and opens it; a chosen answer goes out through OnTalkBoxSelect, while Close sends
 * OnTalkBoxClose with the script that was given. The page draws in two passes: panels under the
 * answers first, then the picture, the pressed answer and the arrow on top.
 */
#include "Classes/screens/hud/npctalkboxpage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/lua/script_events.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "ga/graphics/quad.h"
#include "ga/language/language.h"
#include "ga/ui/text_ex.h"

using namespace ga::ui;

class CTaskPage;

namespace {

enum Id : unsigned { CLOSE = 1000, CONTENT = 2001, NAME = 2002, PICTURE = 3007, ARROW = 4000 };
// The index here is the answer's number throughout, but the ids have a gap: answer 0 is 2000,
// answer 1 is 3003.
constexpr unsigned kAnswerIds[NpcTalkBoxPage::kAnswers] = {2000, 3003, 3004, 3005, 3006};

constexpr int kAnswerSound = 8;
constexpr float kFrameReach = 30;
constexpr Pulse kArrowGlow = {.low = 10, .high = 255, .length = 490};

// Visibility is asked too, so a hidden control that still has the pushed status doesn't count.
bool isPressed(const Control& control)
{
    return control.IsVisible() && control.GetStatus() == STATUS_PUSHED;
}

}  // namespace

void OpenTalkBox(const ScriptState* script, const TalkBoxContent& talk)
{
    CallPage(&NpcTalkBoxPage::TalkBoxEx, script, talk);
}

void NpcTalkBoxPage::Build()
{
    Get<Control>(NAME).SetHorAlign(ALIGN_HORI_LEFT);
    Get<Control>(CONTENT).SetHorAlign(ALIGN_HORI_LEFT);
    Get<TextEx>(CONTENT).SetLineHeight(30);
    for (int i = 0; i < kAnswers; ++i) {
        m_answers[i] = &Get<Control>(kAnswerIds[i]);
        m_answers[i]->SetTextAlign(ALIGN_HORI_LEFT, ALIGN_VERT_CENTER);
        OnClick(kAnswerIds[i], kAnswerSound, [this, i] { choose(i); });
    }
    OnClose(CLOSE, kCloseSound);
    // The arrow stands for the first answer. In a talk without answers it closes the box.
    OnClick(ARROW, kAnswerSound, [this] { m_answers[0]->IsVisible() ? choose(0) : Close(); });
}

void NpcTalkBoxPage::TalkBoxEx(const ScriptState* script, const TalkBoxContent& talk)
{
    // Replaces the script of an earlier talk without telling it that the box closed.
    m_script = script;
    LetGo();
    if (talk.answers.size() > 1)
        NoteNews(this);  // whoever skips through the talk hasn't chosen yet
    for (const auto& [id, text] : {std::pair(NAME, talk.nameId), std::pair(CONTENT, talk.contentId)}) {
        SetText(id, ga::language::GetStringByID(text));
        Show(id, true);
    }
    for (size_t i = 0; i < m_answers.size(); ++i) {
        // Places beyond the given answers get an empty label, and an empty label hides the
        // control. With two answers, places 2 to 4 disappear, along with what the last talk left
        // there.
        m_labels[i] = i < talk.answers.size() ? talk.answers[i].label : "";
        m_answers[i]->SetWindowText(m_labels[i]);
        m_answers[i]->ShowWindow(!m_labels[i].empty());
    }
    // Without a picture of its own, the talk keeps the one set before, for instance by
    // SetNpcHalfBodyPicName.
    if (!talk.picture.empty())
        m_picture.Set(talk.picture);
    Show(ARROW, false);
    // Does nothing when the box is already visible, so the next line of a talk changes the text
    // without a new sound or popup.
    Open();
}

void NpcTalkBoxPage::SetNpcHalfBodyPicName(int monsterRow)
{
    if (const zConfigTable* monsters = GetMonsterTable())
        m_picture.Set(monsters->cell(monsterRow, "NPC_HALFBODY_PIC"));
}

RECTF NpcTalkBoxPage::GetSelectControlRectf(int index)
{
    return index >= 0 && index < kAnswers ? RectOf(kAnswerIds[index]) : RECTF{};
}

void NpcTalkBoxPage::Open()
{
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
    ClosePage<CTaskPage>();
}

void NpcTalkBoxPage::choose(int index)
{
    LetNextTapCount();
    // Hands over the label, not the number, so a script tells its answers apart by their text.
    OnTalkBoxSelect(m_labels[index]);
}

void NpcTalkBoxPage::Close()
{
    // The exchange below empties m_script before the script runs. If that opens the box again, its
    // new script stays in place.
    EndPopup();
    // Comes last: the script goes on at once, and may open the box again.
    OnTalkBoxClose(std::exchange(m_script, nullptr));
}

void NpcTalkBoxPage::DrawUnder()
{
    for (const Control* answer : m_answers) {
        if (answer->IsVisible())
            DrawPanel(Grow(answer->GetRect(), kFrameReach, 0), "StaticNormal5");
    }
}

void NpcTalkBoxPage::drawPressedAnswer()
{
    // Pressing the arrow lights up the first answer as well, since that is what it will choose.
    const bool isArrowPressed = isPressed(Get<Control>(ARROW));
    for (Control* answer : m_answers) {
        if (!isPressed(*answer) && !(isArrowPressed && answer == m_answers[0] && answer->IsVisible()))
            continue;
        // This panel covers the answer that was already drawn, so the answer has to be rendered
        // once more on top.
        DrawPanel(Grow(answer->GetRect(), kFrameReach, 5), "StaticNormal4");
        answer->Render();
    }
}

void NpcTalkBoxPage::DrawOver()
{
    const RECTF& area = RectOf(PICTURE);
    ga::graphics::RenderTexture(area.left, area.top, area.Width(), area.Height(), kWhite, m_picture.Get(),
                                true, false);
    drawPressedAnswer();
    if (const Control& arrow = Get<Control>(ARROW); arrow.IsVisible())
        drawArrow(arrow);
}

void NpcTalkBoxPage::drawArrow(const Control& arrow)
{
    const RECTF& rect = arrow.GetRect();
    // Pressed, the glow grows by 40 and the arrow by 20; otherwise by 20 and 0. The animation runs
    // only while it isn't pressed.
    const float grow = isPressed(arrow) ? 40 : 20;
    DrawIcon(Grow(rect, grow), 5, 2, kArrowGlow.Tint());
    DrawIcon(Grow(rect, grow - 20), 0, 192);
    if (!isPressed(arrow))
        m_arrowAnim.Draw(rect.left - 20, rect.top - 20);
}
