// What is drawn over a shape: its name, what it says, the numbers that rise from it.
#include "Classes/lua/script_events.h"
#include "Classes/net/records/combat.h"
#include "Classes/world/actor/overlay/debug_overlay.h"
#include "Classes/world/actor/overlay/name_plate.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/language/language.h"

namespace {

// Display2DContent asks this after it has drawn the bubble and the button, so in other states
// those two still appear while names, HP bars and titles don't.
bool stateShowsNames()
{
    const E_GAMESTATE state = GetGameState();
    return state == E_MAINLOOP || state == E_FIGHTLOOP || state == E_JINGJICHANG || state == E_SPIDERCAVE;
}

}  // namespace

void CShape::resetOverlay()
{
    m_overlay.numbers.clear();
    m_overlay.bubble.silence();
    // Button and plate go back to their initial values as a whole, whereas the bubble is silenced
    // in place.
    m_overlay.button = {};
    m_overlay.plate = {};
}

void CShape::Display2DContent()
{
    if (!CheckVisible() || !m_look.show2DContent || !IsInFrustum())
        return;
    // Only other players need isDrawnPlayer; the main player and shapes that aren't players pass.
    if (GetType() == kTypePlayer && !IsMainPlayer() && !m_look.isDrawnPlayer)
        return;
    kmMat4 unused;
    // Starts from the actor's own position, so that the head is defined before the attach point is
    // looked up.
    kmVec3 head{GetPosX(), GetPosY(), GetPosZ()};
    CalculateAttachPoint(kAttachHead, unused, head);

    const GameView& view = GetGameView();
    // Must stay a named local: it lives until the function returns and so spans all the drawing
    // below, while a temporary would end on this line.
    const Render2D flat;
    DrawDebugLines(*this);
    if (m_overlay.bubble.isShown())
        m_overlay.bubble.draw(view.Coordinate3DTo2D({head.x, head.y + 0.5f, head.z}));
    if (m_overlay.button.isShown)
        m_overlay.button.draw();
    if (!stateShowsNames())
        return;

    // The body's size, though in units of the world, nudges the plate on the screen.
    const POINTF point = view.Coordinate3DTo2D(head);
    NamePlate plate({point.x + GetShapeWidth() / 2, point.y + GetShapeHeight()});
    if (m_look.showName)
        plate.DisplayNames(*this, m_overlay.plate);
    // The bar goes before the title: a player gets his title only when the bar is switched off or
    // ShowsCamps() is false.
    if (m_look.showHpBar && ShowsCamps())
        plate.DisplayPlayerHpBar(*this);
    else if (CPlayer* player = AsPlayer())
        plate.DisplayPlayerTitle(*player);
}

void CShape::AddBloodText(uint32_t value, E_BLOOD_TYPE kind)
{
    m_overlay.numbers.add(value, kind, *this);
}

void CShape::SendMsgAddBloodText(uint32_t value, E_BLOOD_TYPE kind)
{
    // Numbers of other kinds are dropped here without a report.
    if (kind != BLOOD_ADDHP)
        return;
    Cmd::tagMonsterLostHP healed;
    // The actor is both source and target of the record, as if it had healed itself.
    healed.type = healed.sourceType = GetType();
    healed.id = healed.sourceId = GetID();
    healed.bloodType = kind;
    healed.amount = value;
    ReportAround(healed);
}

void CShape::DisplayBloodText()
{
    // Display2DContent draws neither these numbers nor the state tips, so both need their own
    // call.
    m_overlay.numbers.draw();
}

void CShape::AddShapeTip(SHAPESTATE state)
{
    m_overlay.tips.add(state, *this);
}

void CShape::ShowStateTip()
{
    m_overlay.tips.draw();
}

void CShape::Talk(int textId, int milliseconds, uint32_t color)
{
    TalkEx(ga::language::GetStringByID(textId), milliseconds, color);
}

void CShape::TalkEx(std::string_view text, int milliseconds, uint32_t color)
{
    m_overlay.bubble.say(text, milliseconds, color);
}

void CShape::ShowFreeUseBtn(bool show)
{
    m_overlay.button.isShown = show;
}

bool CShape::checkFreeBtnShow() const
{
    return m_overlay.button.isShown;
}

void CShape::pollFreeUseButton()
{
    if (!m_overlay.button.isPressed())
        return;
    // The button is hidden after the handler has run, so it ends up hidden even if the handler
    // shows it again.
    OnPressFreeUseBtn(GetID());
    ShowFreeUseBtn(false);
}
