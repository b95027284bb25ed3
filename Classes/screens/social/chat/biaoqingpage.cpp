/*
 * Shows the chat's faces as animations and puts a tapped one into the line being written in the
 * chat room. Build makes one animation for each code, and DrawOver draws them and sets their touch
 * areas by the same index, so that place, picture and code stay in step.
 */
#include "Classes/screens/social/chat/biaoqingpage.h"

#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"

namespace {

enum Id { TITLE = 1000, ORNAMENT = 2000, FIRST_FACE = 4000 };

constexpr int kTitle = 20060;
constexpr unsigned kFirstFace = 2, kLastFace = 10;  // animations
constexpr int kFaceSound = 8;

constexpr Dress kDress[] = {dress::Icon(ORNAMENT, 0, 46).Over()};

}  // namespace

void CBiaoqingPage::Build()
{
    Center();
    Wear(kDress);
    SetText(TITLE, ga::language::GetStringByID(kTitle));
    for (unsigned face = kFirstFace; face <= kLastFace; ++face)
        m_faces.emplace_back(face);
}

void CBiaoqingPage::DrawOver()
{
    Get<ga::ui::Control>(TITLE).Render();  // once more, as the ornament may lie behind it
    for (unsigned i = 0; i < m_faces.size(); ++i) {
        const RECTF& place = RectOf(FIRST_FACE + i);
        if (IsEmpty(place))
            continue;
        m_faces[i].Draw(place.left, place.top);
        const auto choose = [this, i] {
            PlayUiSoundEffect(kFaceSound);
            Close();
            // The index counts from 0, the codes from 2: the third face, i = 2, travels as 4.
            CallPage(&CChatRoomPage::InsertFaceAnim, kFirstFace + i);
        };
        Touchable(place, choose, Fires::OnPress);
    }
}
