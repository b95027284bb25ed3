// What the team's page shows: the members as figures, what they say, and the stages to choose from.
#include "Classes/data/occupations.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/myteampage_controls.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/math/transform.h"

using ga::language::GetStringByID;
using namespace team_controls;

namespace {

enum Text { kLeave = 30377, kAwaits = 41037 };

constexpr float kTalkScale = 0.9f;
constexpr float kYaw = 270;  // of the figures, in degrees

// One who isn't known yet: the figure of his occupation.
void drawOccupation(int occupation, const RECTF& rect, ga::model::tagAnimInfo& pose)
{
    // Without the name of an action there is nothing to play, so the place stays empty.
    const tagNewRoleInfo& info = GetModelInfo(occupation);
    if (info.action.empty())
        return;
    // Tilts the figure by 0.157 radians, about 9 degrees, around the X axis, on top of the turn of
    // 270 degrees, which is converted to radians here. The matrix is set anew at each drawing, so
    // a fresh pose needs no preparation.
    kmMat4 tilt;
    pose.m_matWorld =
        *ga::math::MathMatrixRotationX(&tilt, 0.15707962f) * Placed({1, 1, 1}, kYaw * 0.017453292f, {});
    ModelStage(rect).Draw(static_cast<unsigned>(info.modelId), pose, info.action.c_str());
}

}  // namespace

void CMyTeamPage::DrawUnder()
{
    // Goes through the slots and not the members, so that empty places can be tapped too;
    // chooseSlot tells the cases apart.
    for (int slot = 0; slot < Team::kMostMembers; ++slot) {
        Touchable(RectOf(at(PLACE, slot)), [this, slot] { chooseSlot(slot); });
        const Team::Member* shown = in(slot);
        if (shown)
            drawMember(slot, *shown);
        else if (isFree(slot))
            DrawText(kAwaits, RectOf(at(AWAITS, slot)), {.colour = kBlueText});
        // What follows offers friendship, so it is skipped for an empty slot, the player himself
        // and those who are his friends already.
        if (!shown || shown->id == Me().GetID() || Me().GetFriend(static_cast<int>(shown->id)))
            continue;
        const RECTF& befriend = RectOf(FIRST_BEFRIEND + static_cast<unsigned>(slot));
        // The name is copied, because shown points into the team's list, which may change before
        // the tap.
        Touchable(befriend, [name = shown->name] { RequestFriendship(name); });
        DrawIcon(befriend, 0, 206);
    }
}

void CMyTeamPage::drawMember(int slot, const Team::Member& shown)
{
    const RECTF& place = RectOf(at(PLACE, slot));
    const auto known = m_roles.find(shown.id);
    // Null until AddTeamMemberInfo has delivered a member's figure; the one of his occupation
    // stands in until then.
    CPlayer* role = shown.id == Me().GetID() ? &Me() : known != m_roles.end() ? known->second.get() : nullptr;
    if (role) {
        DrawRole(*role, place, m_poses[slot], kYaw);
        // A value of -1 counts as unknown, and then neither icon nor digits appear.
        if (const auto power = static_cast<int>(role->GetFightPowerValue()); power != -1) {
            DrawIcon(RectOf(at(POWER, slot)), 25, 69);
            DrawDigits(power, RectOf(at(DIGIT, slot)), {.step = 1});
        }
    } else {
        drawOccupation(shown.occupation, place, m_poses[slot].body);
    }

    if (slot == 0) {
        const RECTF crown = IconIn(place, 0, 97);
        // Moves the icon so that its right and bottom edges lie 20 inside those of the place. With
        // the place ending at 300 and the icon at 250, the shift is 30 and the icon ends at 280.
        DrawIcon(Moved(crown, place.right - 20 - crown.right, place.bottom - 20 - crown.bottom), 0, 97);
    } else if (isLeader()) {
        // 53 less 33 leaves the same 20 to the corner as for the crown.
        const RECTF cross = RectAt(place.right - 53, place.bottom - 53, 33, 33);
        DrawIcon(cross, 0, 96);
        // The cross is drawn for each other member, but takes a tap only on the chosen one.
        if (m_selected == slot)
            Touchable(
                cross, [this, slot] { remove(slot); }, Fires::OnTap, kButtonSound);
    }
}

void CMyTeamPage::DrawOver()
{
    // Draws these controls over the figures. at() with slot 0 leaves the numbers unchanged but
    // makes them all unsigned, as the braced list needs one type and the ids come from two enums.
    for (const unsigned id : {at(ABOVE_MODELS, 0), at(PANEL, 0), at(EMBLEM, 0), at(SCENE_FRAME, 0),
                              at(LABEL, 0), at(LABEL, 1), at(LABEL, 2)}) {
        if (auto& control = Get<ga::ui::Control>(id); control.IsVisible())
            control.Render();
    }
    for (int slot = 1; slot < Team::kMostMembers; ++slot)
        drawTalk(slot);
    Button(RectOf(LEAVE), {.style = "ButtonNormal", .text = {.colour = 0xFFFFFEF0, .scale = 1.2f}},
           GetStringByID(kLeave), [] { LeaveTeam(); });
    // The list may still be switched on when the player loses the lead, so that is checked at each
    // drawing.
    if (m_showsStages && isLeader())
        drawStages();
}

void CMyTeamPage::drawTalk(int slot)
{
    // An empty slot counts as one without words.
    const auto talk = in(slot) ? m_talk.find(in(slot)->id) : m_talk.end();
    if (talk == m_talk.end())
        return;
    constexpr TextStyle kWords = {.colour = 0xFFDE7A06, .scale = kTalkScale};
    const RECTF& place = RectOf(at(PLACE, slot));
    const float line = TextHeight() * kTalkScale + 5;
    // The box starts one line above the bottom of the place and grows downwards: with lines of 25
    // and a bottom of 400, three lines reach from 375 to 450.
    const float top = place.bottom - line, height = line * static_cast<float>(talk->second.lines.size());
    const RECTF box = {place.left + 5, place.right - 5, top, top + height};
    constexpr float kMargin = 4;
    DrawPanel(Grow(box, 0, kMargin), "Talk2");
    // Centred over the box and 10 high, so it ends just where the panel, grown by the margin,
    // begins.
    DrawIcon(RectAt(Centre(box).x - 7.5f, top - kMargin - 10, 15, 10), 0, 129);
    DrawLines(talk->second.lines, box, kWords, line);
}

void CMyTeamPage::drawStages()
{
    const RECTF& list = RectOf(STAGE_LIST);
    Cover(list);
    DrawPanel(list, "StaticNormal10");
    RECTF row = RectOf(FIRST_STAGE);
    for (size_t left = m_stages.size(); const auto& [sceneId, stage] : m_stages) {
        // Keeps the scene's id and looks the stage up at the tap, since m_stages may have been
        // filled again by then.
        Touchable(row, [this, scene = sceneId] {
            const auto chosen = m_stages.find(scene);
            if (chosen != m_stages.end())
                goTo(chosen->second);
        });
        DrawText(stage.name, row, {.colour = stage.isOpen ? kPale : kDim});
        // The line on top of a row parts it from the next one, which lies above; the last row gets
        // none.
        if (--left > 0)
            DrawFill({row.left + row.Width() * 0.1f, row.right - row.Width() * 0.1f, row.top, row.top + 1},
                     0xFF32393F);
        // Rows are stacked upwards, so the first stage is at the bottom: after a row at 500 with a
        // height of 40 comes one at 460.
        row = Moved(row, 0, -row.Height());
    }
}
