/*
 * Keeps a stack of task ids and shows the guide for the newest. Pushing a task opens the page with
 * a shrinking picture, then the pointer and text appear, and a tap runs the guide and takes its
 * task off the stack. Update closes the page once the stack is empty, so removing a task is enough
 * to end it.
 */
#include "Classes/screens/tasks/specialguidepage.h"

#include <algorithm>

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/shared_scripts.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id : unsigned { POINTER = 1001, TEXT = 1002 };

// It has no row in the task table, and leads to another one.
constexpr int kBuiltInGuide = 10000;
constexpr int kBuiltInText = 10630;
constexpr int kTaskOfBuiltIn = 1011;

constexpr unsigned kPictureTime = 500;
constexpr unsigned kPictureAlone = 300;
constexpr float kPictureWidth = 1280;
constexpr float kHeldScale = 1.2f;

std::string_view lastCharacter(std::string_view text)
{
    // Steps back over UTF-8 continuation bytes (10xxxxxx) to the byte that starts the character.
    // In "a€", of four bytes, it goes from 3 to 1 and returns the three bytes of "€".
    size_t start = text.empty() ? 0 : text.size() - 1;
    while (start > 0 && (text[start] & 0xC0) == 0x80)
        --start;
    return text.substr(start);
}

}  // namespace

void CSpecialGuidePage::Build()
{
    Show(POINTER, false);
    Show(TEXT, false);
}

void CSpecialGuidePage::OpenSpecialGuidePage(unsigned mode)
{
    if (!GetMainPlayer() || GetSpecialGuideIndex() <= 0)
        return;
    // Setting the start back by the full picture time makes Draw skip the picture at once.
    m_openedAt = mode == kAtOnce ? GetCurTime() - kPictureTime : GetCurTime();
    if (mode == kAtOnce) {
        Show(POINTER, true);
        Show(TEXT, true);
    }
    ShowWindow(true);
}

void CSpecialGuidePage::PushBackSpecialGuideIndex(int task)
{
    m_guides.push_back(task);
    OpenSpecialGuidePage(kWithPicture);
}

void CSpecialGuidePage::DelSpecialGuideIndex(int task)
{
    // Removes one entry at most, the oldest of that task; an unknown task is ignored.
    if (const auto guide = std::ranges::find(m_guides, task); guide != m_guides.end())
        m_guides.erase(guide);
}

void CSpecialGuidePage::Update()
{
    if (m_guides.empty())
        Close();
}

void CSpecialGuidePage::Draw()
{
    if (m_guides.empty())
        return;
    const unsigned age = GetCurTime() - m_openedAt;
    if (age < kPictureTime) {
        // Shrinks towards the centre: after 125 of 500 ms the part is 0.75, so the width is 960.
        // From 300 ms on, the pointer and text are drawn over what is left of it.
        const float part = 1 - Ratio(age, kPictureTime);
        DrawIcon(CentredIn(GetRect(), kPictureWidth * part, GetRect().Height() * part), 10, 2);
    }
    if (age < kPictureAlone)
        return;
    if (!Get<ga::ui::Control>(POINTER).IsVisible()) {
        Show(POINTER, true);
        Show(TEXT, true);
    }
    Touchable(RectOf(POINTER), [this] { startGuide(); });  // it may lie beside the page
    const bool isHeld = Touchable(GetRect(), [this] { startGuide(); });
    Page::Draw();
    DrawIconOver(Get<ga::ui::Control>(POINTER), 0, 191);
    if (Get<ga::ui::Control>(TEXT).IsVisible())
        drawDesc(isHeld ? kHeldScale : 1);
}

// Its last character leaves room for a coin before it.
void CSpecialGuidePage::drawDesc(float scale)
{
    const int task = GetSpecialGuideIndex();
    const std::string_view text =
        GetStringByID(task == kBuiltInGuide ? kBuiltInText : TaskRow{task}.number("SPECIALSTRID"));
    const RECTF& place = RectOf(TEXT);
    const TextStyle style = {.colour = kWhite, .scale = scale, .hasTags = true};
    DrawText(text, place.left, place.top, style);
    const float size = TextHeight(style);
    // The coin ends where the last character begins. If the text is 200 wide, that character 20
    // and the coin 30, it covers 150 to 180 from the left.
    const float end = place.left + TextWidth(text, style) - TextWidth(lastCharacter(text), {.scale = scale});
    DrawIcon(RectAt(end - size, place.top - 3, size, size), 0, 30);
}

void CSpecialGuidePage::startGuide()
{
    // Kept from before the guide runs: should that push another task, the one removed below is
    // still the one that was tapped.
    const int task = GetSpecialGuideIndex();
    if (task == kBuiltInGuide)
        Me().GoToTask(kTaskOfBuiltIn, taskItem::kAccepted);
    else
        RunGuide(TaskRow{task}.text("TOUCHLUAFUNCTION"));
    DelSpecialGuideIndex(task);
}
