/*
 * Shows the talk of the story as a bubble of the player, a bubble of another speaker, a full
 * screen of text, or small texts at fixed places. The talk state, kept outside the class, says
 * which of these is shown, so there is one kind at a time. The Show methods and AddFixed set it,
 * and End clears it. In between, Update moves the bubble, shows the mark for going on and drops
 * old fixed texts, while Draw paints whatever the state names.
 */
#include "Classes/screens/hud/fight/story_talk.h"

#include <tinyxml2.h>

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/page.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/steering.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/graphics/quad.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"
#include "ga/ui/text_ex.h"

using ga::math::saturate;
using ga::time::GetCurTime;
using ga::ui::Control;
using ga::ui::TextEx;

namespace {

constexpr float kRevealRate = 20;                          // characters a second
// The bubble is in place after about 410 ms: 307.2 / 0.75 = 409.6.
constexpr float kSlideFrom = 307.2f, kSlideSpeed = 0.75f;  // a ms
constexpr unsigned kLeastTime = 1000;                      // ms until it asks for a touch
constexpr float kPortraitSize = 256;

bool isBubble()
{
    return getTalkState() == ET_TALK_MAINPLAYER || getTalkState() == ET_TALK_NPC;
}

// Update calls this in each frame once the last talk is over a second old, even with no talk
// running, so input that is switched off elsewhere comes back on.
void allowInput()
{
    GameManager::GetInstance()->m_input.SetCanInput(true);
}

// One control serves all fixed texts. Its rectangle and text here are just a start: drawFixed sets
// both anew for each talk.
std::unique_ptr<TextEx> makeFixedText()
{
    tinyxml2::XMLDocument layout;
    layout.Parse(R"(<TextEx id="0000" text="TextEx" style="HWS_VISIBLE" rect="0,0,120,80" image_rect="Talk"
                            text-align-hori="center" text-align-vert="center"/>)");
    auto text = std::make_unique<TextEx>();
    text->Create(layout.RootElement());
    text->ShowWindow(true);
    return text;
}

// Light in the middle that fades to both ends.
void drawGlowBand(const RECTF& rect)
{
    constexpr unsigned kLight = 0x40FFFFFF;
    // RECTF takes left, right, top, bottom. The band is made of two quads because the light has to
    // rise and fall again, and they share the middle edge so that no seam shows.
    const RECTF left{rect.left, Centre(rect).x, rect.top, rect.bottom};
    const RECTF right{left.right, rect.right, rect.top, rect.bottom};
    ga::graphics::RenderSolidQuad(&left, 0, kLight, 0, kLight);
    ga::graphics::RenderSolidQuad(&right, kLight, 0, kLight, 0);
}

// Draws in the order of the list, so a later control lies over an earlier one.
void render(std::initializer_list<Control*> controls)
{
    for (Control* control : controls) {
        if (control->IsVisible())
            control->Render();
    }
}

}  // namespace

// The resting place is read through control, so control must be declared before rest.
StoryTalk::Marker::Marker(Page& page, unsigned id) : control(page.Get<Control>(id)), rest(control.GetRect())
{
}

// The mark for going on isn't among these, since Update shows it later by its own clock.
void StoryTalk::Side::Show(bool show)
{
    for (Control* control : std::initializer_list<Control*>{&text, &name, &frame, &background})
        control->ShowWindow(show);
}

// The resting heights are taken from the player's side and the aside before anything has moved,
// and serve the speaker's side too. They need m_player and m_aside to be built first.
StoryTalk::StoryTalk(Page& page)
    : m_player{page.Get<TextEx>(7000),
               page.Get<Control>(7001),
               page.Get<Control>(5101),
               page.Get<Control>(5001),
               {page, 8003}},
      m_speaker{page.Get<TextEx>(7004),
                page.Get<Control>(7002),
                page.Get<Control>(5102),
                page.Get<Control>(5002),
                {page, 8007}},
      m_aside(page.Get<TextEx>(7005)),
      m_fullText(page.Get<TextEx>(7003)),
      m_fullNext(page, 8008),
      m_rest{m_player.text.GetRect().top,       m_player.name.GetRect().top, m_player.frame.GetRect().top,
             m_player.background.GetRect().top, m_player.next.rest.top,      m_aside.GetRect().top},
      m_portrait(page),
      m_fixedText(makeFixedText())
{
    const auto heightOf = [](unsigned font) { return static_cast<int>(TextHeight({.font = font})); };
    const bool hasUsualFont = heightOf(0) > 0;
    // A usual font 20 high gives lines of 32. If it has no height, font 1 is measured instead, and
    // a height of 20 gives 35; the aside then keeps the line height it had.
    for (Side* side : {&m_player, &m_speaker})
        side->text.SetLineHeight(hasUsualFont ? heightOf(0) + 12 : heightOf(1) + 15);
    if (hasUsualFont)
        m_aside.SetLineHeight(heightOf(0) + 12);
}

// Defined here because deleting the fixed text needs the whole type of TextEx.
StoryTalk::~StoryTalk() = default;

// Fixed texts don't count: they leave the rest of the page in view.
bool StoryTalk::FillsPage()
{
    return isBubble() || getTalkState() == ET_TALK_FULLSCREEN;
}

// Beginning and end

void StoryTalk::ShowPlayer(const char* text, const char* aside)
{
    const CPlayer* player = GetMainPlayer();
    if (player)
        m_player.name.SetWindowText(player->GetName());
    // Without a player the old name stays and the portrait is emptied.
    beginBubble(
        ET_TALK_MAINPLAYER, m_player, text, aside,
        player ? cellText(GetCreateNewRoleTable(), GetModelInfo(player->GetOcupation()).index, "HALFBODYPIC")
               : "");
}

void StoryTalk::ShowSpeaker(const char* name, const char* text, int monsterId, const char* aside)
{
    if (name)
        m_speaker.name.SetWindowText(name);
    beginBubble(ET_TALK_NPC, m_speaker, text, aside,
                cellText(GetMonsterTable(), monsterId, "NPCHEADPICPATH"));
}

void StoryTalk::beginBubble(ETALKSTATE state, Side& side, const char* text, const char* aside,
                            const char* portrait)
{
    // Without a text the old one stays, and its reveal isn't started again.
    if (text) {
        side.text.SetText(text);
        side.text.BeginTextFadeOut(kRevealRate);
    }
    m_aside.SetText(aside ? aside : "");
    m_portrait.Set(portrait ? portrait : "");
    // Must be asked before begin sets the new state. A bubble that follows another stays in place,
    // and the first one slides in from above.
    m_fTalkSlide = isBubble() ? 0 : kSlideFrom;
    SetTalkControlPos(side, m_fTalkSlide);
    begin(state);
}

void StoryTalk::ShowFullScreen(const char* text)
{
    if (text)
        m_fullText.SetText(text);
    m_fullText.BeginTextFadeOut(kRevealRate);
    begin(ET_TALK_FULLSCREEN);
}

void StoryTalk::begin(ETALKSTATE state)
{
    // The state comes first because showControls reads it. The fresh start time also holds the
    // mark back for another second.
    setTalkState(state);
    m_dwTalkStartTime = GetCurTime();
    allowInput();
    showControls();
    for (Marker* marker : {&m_player.next, &m_speaker.next, &m_fullNext})
        marker->control.ShowWindow(false);
}

void StoryTalk::AddFixed(const char* text, int x, int y, unsigned ms, unsigned colour)
{
    // Doesn't go through begin, so the start time and the marks stay as they were. Further texts
    // add to the list, each with its own time.
    setTalkState(ET_TALK_FIXPOSTALK);
    m_listFixPosTalk.push_back({x, y, GetCurTime(), ms, colour, text});
}

void StoryTalk::End()
{
    // With the state cleared first, showControls hides both sides, the aside and the full text.
    setTalkState(ET_TALK_NONE);
    m_portrait.Set({});
    showControls();
    for (Side* side : {&m_player, &m_speaker})
        SetTalkControlPos(*side, 0);
    for (Marker* marker : {&m_player.next, &m_speaker.next, &m_fullNext})
        marker->control.ShowWindow(false);
}

// Brings a bubble to its end at once: the whole text is there, and the next Update puts it at
// rest. The reveal of a full-screen text is left alone.
void StoryTalk::ShowTalkEnd()
{
    if (isBubble())
        (getTalkState() == ET_TALK_NPC ? m_speaker : m_player).text.EndTextFadeOut();
    m_fTalkSlide = 0;
}

bool StoryTalk::IsShowTalkEnd() const
{
    return !(getTalkState() == ET_TALK_NPC ? m_speaker : m_player).text.IsTextFadeOut();
}

// A frame

void StoryTalk::showControls()
{
    m_player.Show(getTalkState() == ET_TALK_MAINPLAYER);
    m_speaker.Show(getTalkState() == ET_TALK_NPC);
    m_aside.ShowWindow(isBubble());
    m_fullText.ShowWindow(getTalkState() == ET_TALK_FULLSCREEN);
}

void StoryTalk::SetTalkControlPos(Side& side, float slide)
{
    const auto move = [slide](Control& control, float rest) {
        // The slide lifts the control and leaves its left edge alone. A resting height of 400 with
        // a slide of 307.2 gives 92.8 before it is made an int.
        control.MoveTo(saturate<int>(control.GetRect().left), saturate<int>(rest - slide));
    };
    move(side.text, m_rest.text);
    move(side.name, m_rest.name);
    move(side.frame, m_rest.frame);
    move(side.background, m_rest.background);
    move(side.next.control, m_rest.next);
    move(m_aside, m_rest.aside);
}

void StoryTalk::Update()
{
    Side& side = getTalkState() == ET_TALK_NPC ? m_speaker : m_player;
    if (isBubble()) {
        // A frame of 16 ms takes 12 off the slide, so 307.2 becomes 295.2; it stops at 0 and can't
        // overshoot.
        m_fTalkSlide =
            std::max(m_fTalkSlide - static_cast<float>(ga::time::GetTimeElapse()) * kSlideSpeed, 0.f);
        SetTalkControlPos(side, m_fTalkSlide);
    }
    showControls();
    const bool isOldEnough = GetCurTime() - m_dwTalkStartTime > kLeastTime;
    if (isOldEnough)
        allowInput();
    if (!IsTalking())
        return;
    // Steers him with nothing in each frame of a talk, so that he doesn't walk on.
    SteerMainPlayer({});
    Marker& marker = getTalkState() == ET_TALK_FULLSCREEN ? m_fullNext : side.next;
    // The mark comes up once, in the first frame after more than 1000 ms, and is put in its
    // resting place then.
    if (isOldEnough && !marker.control.IsVisible()) {
        marker.control.ShowWindow(true);
        marker.control.SetRect(&marker.rest);
    }
    if (getTalkState() == ET_TALK_FIXPOSTALK)
        std::erase_if(m_listFixPosTalk,
                      [](const auto& talk) { return GetCurTime() - talk.start >= talk.length; });
}

void StoryTalk::Draw()
{
    if (isBubble()) {
        drawBubble(getTalkState() == ET_TALK_NPC ? m_speaker : m_player);
    } else if (getTalkState() == ET_TALK_FULLSCREEN) {
        DrawShade(kBlack);
        render({&m_fullText, &m_fullNext.control});
        drawNextMark(m_fullNext);
    } else if (getTalkState() == ET_TALK_FIXPOSTALK) {
        drawFixed();
    }
}

void StoryTalk::drawBubble(Side& side)
{
    // The speaker's side is known by its address. It mirrors the background and puts the portrait
    // on the right: on a screen 1280 wide it starts at 1024.
    const bool isMirrored = &side == &m_speaker;
    DrawIcon(side.background.GetRect(), 0, 124, {.flipX = isMirrored});
    render({&side.frame, &side.text, &side.name, &side.next.control, &m_aside});
    drawGlowBand(side.frame.GetRect());
    const float left = isMirrored ? ScreenRect().right - kPortraitSize : 0;
    // The portrait moves with the slide. At the start its top is at -307.2, and with a height of
    // 256 it lies wholly above the screen.
    DrawPicture(RectAt(left, -m_fTalkSlide, kPortraitSize, kPortraitSize), m_portrait.Get());
    // The mark waits for the text to be fully revealed, and drawNextMark also needs its control to
    // be visible.
    if (IsShowTalkEnd())
        drawNextMark(side.next);
}

void StoryTalk::drawNextMark(const Marker& marker)
{
    const POINTF centre = Centre(marker.control.GetRect());
    if (marker.control.IsVisible())
        m_nextMark.Draw(centre.x - 64, centre.y - 44);
}

void StoryTalk::drawFixed()
{
    constexpr unsigned kTail = 70;
    TextEx& text = *m_fixedText;
    for (const tagTalkInfo& talk : m_listFixPosTalk) {
        const RECTF rect = RectAt(static_cast<float>(talk.x), static_cast<float>(talk.y), 150, 80);
        // The control is shared, so rectangle, colour and text must all be set before each Render,
        // or a talk would show what the last one left.
        text.SetRect(&rect);
        text.SetTextColor(talk.colour, text.GetGrayTextColor(), text.GetShadowColor());
        text.SetText(talk.text);
        text.Render();
        DrawIcon(POINTF{rect.left + 30, rect.top - 32}, 0, kTail, {});
    }
}
