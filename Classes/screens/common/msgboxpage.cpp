/*
 * Shows one message at a time and passes the player's answer to the function its caller gave. Ask,
 * Tell and ShowMsgBox all end in a form of Open. There begin closes what is still shown and wipes
 * the last message, the form fills in texts and buttons, and finish pops the box up. A tap on a
 * button or the cross goes through answer, while a countdown or a link ends in Close, which calls
 * no answer. A hold, close event or countdown must be set after Open, because begin resets them.
 */
#include "Classes/screens/common/msgboxpage.h"

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"
#include "ga/ui/text_ex.h"

// Names are enough: these pages serve here just as arguments to OpenPage and GetPageDialog.
class CEliteCheckpointPage;
class CEndlessTrialPage;
class CMyUnionExercisesPage;
class CSuppliesPlunderedPage;
class CSuppliesToEscortPage;

using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::TextEx;

namespace {

enum ControlId {
    SINGLE = 1001,
    YES = 1002,
    NO = 1003,
    MESSAGE = 3000,
    PANEL = 3001,
    AREA = 3003,
    LINES = 3004,
    LINKS = 3006,
    TITLE = 4000,
    CLOSE = 4001,
};

constexpr float kTextScale = 0.9f;
constexpr int kTimeIsOver = 40040;  // a notice

bool asks(E_MSGBOXTYPE type)
{
    return type == EMSG_YESNO || type == EMSG_YESNOLOOK || type == EMSG_YESNOGIFT;
}

std::string shortened(const char* text, size_t bytes)
{
    return std::string(ga::language::cutText(text ? text : "", bytes));
}

// Tries the chapters from 12 down and opens the map of the first whose score isn't -1. Chapter 12
// is asked for with 12001, chapter 1 with 1001. Without a player, or when every score is -1,
// nothing opens.
void openLastChapterPlayed()
{
    constexpr int kChapters = 12;
    const CPlayer* player = GetMainPlayer();
    for (int chapter = kChapters; player && chapter >= 1; --chapter) {
        if (player->GetMapScrore(chapter, chapter * 1000 + 1) != -1)
            return OpenLittleMap(chapter);
    }
}

// Where links lead, by their texts.
struct Jump {
    // One number is both the text of the link and the key by which OpenPage finds the jump.
    int link;
    void (*go)();
};
// The functions take no arguments, so a page that needs some gets them inside a lambda. Such a
// lambda must not capture, or it would no longer convert to a function pointer.
constexpr Jump kJumps[] = {
    {2655, OpenPage<CEndlessTrialPage>},  // the tower
    {2658, [] { callIn(GetPublicScript(), "tothetarge9"); }},
    {2659, OpenPage<CBountyMissionPage>},
    {2673, [] { OpenQIFUPage(); }},
    {2675, OpenPage<CSuppliesPlunderedPage>},
    {2676, [] { OpenPage<CExerciseBrowsePage>(false); }},
    {40062, openLastChapterPlayed},
    {40063, [] { OpenPage<CBasicExercisePage>(978, false); }},
};

}  // namespace

void ShowMsgBox(std::string_view text, E_MSGBOXTYPE type, Answers answers, Captions captions)
{
    if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
        box->Open(text, type, std::move(answers.yes), std::move(answers.no), captions.yes, captions.no,
                  captions.title);
        // Set after Open, since begin clears it.
        if (answers.close)
            box->SetCloseEvent(std::move(answers.close));
    }
}

void Ask(std::string_view text, std::function<void()> yes, Captions captions, std::function<void()> no,
         Hold hold)
{
    // No is given twice, for its button and as the close event, so the cross or a newer message
    // also counts as no.
    ShowMsgBox(text, EMSG_YESNO, {std::move(yes), no, no}, captions);
    // begin has put the hold back to Nothing, so the wanted one has to be set after the message is
    // open.
    if (const CMsgBoxPage* box = GetPage<CMsgBoxPage>())
        GetInterface()->SetHold(*box, hold);
}

void Ask(int textId, std::function<void()> yes, Captions captions, std::function<void()> no, Hold hold)
{
    Ask(GetStringByID(textId), std::move(yes), captions, std::move(no), hold);
}

// Passes on just yes and no, because this form of Open makes no the close event as well.
void AskWithLink(int firstLine, int secondLine, int link, Answers answers, Captions captions)
{
    OpenPage<CMsgBoxPage>(firstLine, secondLine, link, 0, EMSG_YESNO, std::move(answers.yes),
                          std::move(answers.no), captions.yes, captions.no, CMsgBoxPage::kTitle, false,
                          false);
}

void Tell(std::string_view text, std::function<void()> read)
{
    ShowMsgBox(text, EMSG_OK, {.yes = std::move(read)});
}

void Tell(int textId, std::function<void()> read)
{
    Tell(GetStringByID(textId), std::move(read));
}

void CMsgBoxPage::Build()
{
    m_single = &Get<Control>(SINGLE);
    m_yes = &Get<Control>(YES);
    m_no = &Get<Control>(NO);
    m_close = &Get<Control>(CLOSE);
    // Read before a message can change it. begin returns to this state, whatever ShowClose did for
    // the last message.
    m_hasClose = m_close->IsVisible();
    m_title = &Get<Control>(TITLE);
    m_title->ShowWindow(false);  // it is drawn on its plate, above all else
    for (unsigned i = 0; i < m_lines.size(); ++i) {
        // The ids run on: the lines are 3004 and 3005, the links 3006 and 3007.
        m_lines[i] = &Get<TextEx>(LINES + i);
        m_links[i].line = &Get<TextEx>(LINKS + i);
    }
    m_message = &Get<TextEx>(MESSAGE);
    m_message->ShowWindow(false);
    m_message->SetRect(&RectOf(AREA));
    m_message->SetTextScale(kTextScale);
    for (TextEx* text : {m_message, m_lines[0], m_lines[1], m_links[0].line, m_links[1].line})
        text->SetTextAlign(ga::ui::ALIGN_HORI_CENTER, ga::ui::ALIGN_VERT_CENTER);
    m_scroller.Place(AREA, Axis::Down, kNoSwing);

    Wear(std::array{dress::Shade(), dress::Frame(PANEL, "StaticNormal8")});
    // Lua hears of a yes once answer says that the matter is over, so a yes that came too soon to
    // pay isn't reported. The no button reports in either case.
    const auto sayYes = [this](const Callback& callback) {
        if (answer(callback))
            LuaCallbackManage::GetInstance()->ontouchyes();
    };
    OnClose(CLOSE, kButtonSound, [this] { Dismiss(); });
    OnClick(SINGLE, [this, sayYes] { sayYes(m_onSingle); });
    OnClick(YES, [this, sayYes] { sayYes(m_onYes); });
    OnClick(NO, [this] {
        answer(m_onNo);
        LuaCallbackManage::GetInstance()->ontouchno();
    });
}

// Opening

void CMsgBoxPage::Open(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback no,
                       unsigned yesCaption, unsigned noCaption, unsigned title, bool disableYes,
                       bool disableNo)
{
    // There is no caption for a third button here. The type becomes the one for which OpenYNL
    // shows the cross, but no button and no text.
    if (type == EMSG_YESNOLOOK)
        type = EMSG_MSGBOXTYPE_NUM;
    OpenYNL(text, type, yes, yes, no, yesCaption, 0, noCaption, title, disableYes, disableNo, false);
}

void CMsgBoxPage::OpenYNL(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback look, Callback no,
                          unsigned yesCaption, unsigned lookCaption, unsigned noCaption, unsigned title,
                          bool disableYes, bool disableNo, bool disableLook)
{
    if (!begin(title))
        return;
    m_onYes = yes;
    m_onSingle = look;
    m_onNo = no;
    // The single button takes the caption and state of yes but runs look, which is why Open passes
    // yes for both.
    if (type == EMSG_OK)
        showButton(*m_single, yesCaption, disableYes);
    if (type == EMSG_YESNOLOOK)
        showButton(*m_single, lookCaption, disableLook);
    // EMSG_YESNOLOOK passes this test as well as the one above, and so gets three buttons.
    if (asks(type)) {
        showButton(*m_yes, yesCaption, disableYes);
        showButton(*m_no, noCaption, disableNo);
    }
    if (type != EMSG_MSGBOXTYPE_NUM)
        m_message->SetWindowText(text);
    else
        m_close->ShowWindow(true);  // nothing else leads out
    finish();
}

// The type has no name because it changes nothing: yes and no are shown for whatever is passed.
void CMsgBoxPage::Open(unsigned line1, unsigned line2, unsigned link1, unsigned link2, E_MSGBOXTYPE,
                       Callback yes, Callback no, unsigned yesCaption, unsigned noCaption, unsigned title,
                       bool disableYes, bool disableNo)
{
    if (!begin(title))
        return;
    m_onYes = yes;
    m_onNo = m_onClose = no;
    showButton(*m_yes, yesCaption, disableYes);
    showButton(*m_no, noCaption, disableNo);
    m_lines[0]->SetWindowText(GetStringByID(line1));
    m_lines[1]->SetWindowText(GetStringByID(line2));
    setLink(m_links[0], link1);
    // Without a second link, its line stays blank from ClearText and its target stays kNoTarget,
    // so Draw makes nothing touchable there.
    if (link2)
        setLink(m_links[1], link2);
    for (TextEx* line : {m_lines[0], m_lines[1], m_links[0].line, m_links[1].line})
        line->ShowWindow(true);
    finish();
}

bool CMsgBoxPage::begin(unsigned title)
{
    // Has to come first, while the close event of the last message is still set.
    closeShown();
    if (GetGameState() == E_WAITINGENTERSCENE)
        return false;
    // Tells an answer that is still running that the box now belongs to another message.
    ++m_messageNumber;
    GetInterface()->SetHold(*this, Hold::Nothing);
    ClearText();
    m_title->SetWindowText(title ? GetStringByID(title) : "");
    for (Control* button : {m_single, m_yes, m_no})
        button->ShowWindow(false);
    m_close->ShowWindow(m_hasClose);
    m_onSingle = m_onYes = m_onNo = m_onClose = nullptr;
    forgetTimeAndLinks();
    m_scroller.Reset();
    LetGo();  // the finger meant the message before
    NoteNews(this);
    return true;
}

void CMsgBoxPage::closeShown()
{
    // A hidden box owes no answer, so a close event left over in it isn't called.
    if (!IsVisible() || GetGameState() == E_WAITINGENTERSCENE)
        return;
    // Taken out before it runs: it may open the box again, and would otherwise be called a second
    // time from there.
    if (const Callback close = std::exchange(m_onClose, nullptr))
        close();
}

void CMsgBoxPage::finish()
{
    BeginPopup();
    Center();
}

void CMsgBoxPage::showButton(Control& button, unsigned caption, bool disabled)
{
    button.SetWindowText(GetStringByID(caption));
    // Set both ways, as the last message may have left the button disabled.
    button.Enable(!disabled);
    button.ShowWindow(true);
}

void CMsgBoxPage::setLink(Link& link, unsigned target)
{
    link.target = static_cast<int>(target);
    link.line->SetWindowText(GetStringByID(link.target));
}

void CMsgBoxPage::SetLastTime(int milliseconds, int textId, const char* argument)
{
    // The first countdown of a message stays. A later call changes nothing until begin or an
    // ending clears it, and a length of 0 or less starts none.
    if (milliseconds > 0 && !m_countdown)
        m_countdown = {ga::time::GetCurTime(), milliseconds, textId, shortened(argument, 31)};
}

void CMsgBoxPage::setFightEnemyLevelPower(const char* enemy, int level, const char* second, int power)
{
    m_attacker = {shortened(enemy, 15), level, shortened(second, 15), power};
}

// Blanks the texts without hiding their lines. While a countdown runs, the next Update writes the
// message anew.
void CMsgBoxPage::ClearText()
{
    for (TextEx* text : {m_message, m_lines[0], m_lines[1], m_links[0].line, m_links[1].line})
        text->SetWindowText("");
}

// Answers

void CMsgBoxPage::Dismiss()
{
    answer(m_onClose);
}

// Hides the box without calling yes, no or the close event. Use Dismiss where somebody waits for
// an answer.
void CMsgBoxPage::Close()
{
    forgetTimeAndLinks();
    ShowWindow(false);
}

void CMsgBoxPage::forgetTimeAndLinks()
{
    m_countdown.reset();
    m_attacker.reset();
    for (Link& link : m_links)
        link.target = kNoTarget;
}

// The function comes by value because it may open the box again, and begin then empties the member
// it came from while it still runs. Hiding the box first keeps that new Open from calling the
// close event of the message just answered.
bool CMsgBoxPage::answer(Callback callback)
{
    const unsigned message = m_messageNumber;
    ShowWindow(false);
    if (callback)
        callback();
    // The function has opened a new message, whose countdown and links must stay.
    if (m_messageNumber != message)
        return true;
    const bool isOver = !CameTooSoonToPay();
    // When he came too soon to pay, the same message pops up again with its functions, countdown
    // and links.
    isOver ? forgetTimeAndLinks() : BeginPopup();
    return isOver;
}

void CMsgBoxPage::Update()
{
    if (!m_countdown)
        return;
    const int passed = static_cast<int>(ga::time::GetCurTime() - m_countdown->start);
    // Whole seconds, rounded down: of 20000 ms, 18500 passed leave 1, while 19001 passed leave 0
    // and close the box.
    const int seconds = (m_countdown->length - passed) / 1000;
    if (seconds > 0)
        return m_message->SetWindowText(countdownText(seconds));
    Close();
    TNotify(kTimeIsOver);
}

std::string CMsgBoxPage::countdownText(int seconds) const
{
    using ga::language::formatText;
    const auto& [start, length, textId, argument] = *m_countdown;
    // With an attacker the text takes six values, the argument among them even when it is empty.
    if (m_attacker)
        return formatText(textId, argument, m_attacker->name, m_attacker->level, m_attacker->second,
                          m_attacker->power, seconds);
    return argument.empty() ? formatText(textId, seconds) : formatText(textId, argument, seconds);
}

// Drawing

void CMsgBoxPage::Draw()
{
    // The room is cut to a whole number: a height of 180 in 200.7 gives -20, so the message fits
    // and Page::Draw draws it as a window. From 0 up the window is hidden, and drawLongMessage
    // draws it scrolled.
    const float hidden = static_cast<float>(m_message->GetHeight()) - std::trunc(m_scroller.GetRoom());
    m_scroller.SetMaxOffset(hidden);
    m_message->ShowWindow(hidden < 0);
    Page::Draw();
    if (hidden >= 0)
        drawLongMessage();
    drawTitle();
    for (const Link& link : m_links) {
        if (link.target != kNoTarget)
            Touchable(
                link.line->GetRect(), [this, target = link.target] { OpenPage(target); }, Fires::OnPress);
    }
}

void CMsgBoxPage::drawLongMessage()
{
    // Named so that it lasts until Render is done; a temporary would be gone at the end of this
    // line.
    const Clip clip = m_scroller.Show();
    const RECTF place = m_scroller.Scrolled(m_scroller.GetArea());
    m_message->Render(place.left, place.bottom);
}

void CMsgBoxPage::drawTitle()
{
    if (!*m_title->GetWindowText())
        return;
    DrawIcon(m_title->GetRect(), 10, 37);
    m_title->Render();
}

// Links

void CMsgBoxPage::OpenPage(int target)
{
    // Closes one of these pages at most, the first that is visible.
    for (Dialog* page : {GetPageDialog<CSuppliesToEscortPage>(), GetPageDialog<CEliteCheckpointPage>(),
                         GetPageDialog<CMyUnionExercisesPage>()}) {
        if (page && page->IsVisible()) {
            page->Close();
            break;
        }
    }
    // Closed before the jump, since closing afterwards would hide a message that the jump opened
    // in this box. A target without a jump ends here.
    Close();
    const auto jump = std::ranges::find(kJumps, target, &Jump::link);
    if (jump != std::end(kJumps))
        jump->go();
}
