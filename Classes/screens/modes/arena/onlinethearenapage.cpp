/*
 * Shows the player's name and model in a popup, with an icon in the place of the missing opponent.
 * Open sets the name once, while DrawUnder takes the model from the main player at every drawing.
 */
#include "Classes/screens/modes/arena/onlinethearenapage.h"

#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

class CMainScenePage;

namespace {

enum Id {
    ORNAMENT = 1000,
    CLOSE = 1001,
    SILENT = 1002,
    NAME = 2000,
    LEFT = 2001,
    MODEL = 2002,
    RIGHT = 3001,
    LOCK = 3002
};

constexpr const char* kHalf = "interfacetexture/bj_5.png";
constexpr Dress kDress[] = {
    dress::Shade(0xD0000000).In(Dress::Layer::Under),
    dress::Icon(ORNAMENT, 8, 5),
    dress::Picture(LEFT, kHalf),
    dress::Picture(RIGHT, kHalf),
};

}  // namespace

void COnLineTheArenaPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClick(SILENT, [] {});
}

void COnLineTheArenaPage::Open()
{
    const CPlayer* player = GetMainPlayer();
    // Leaves before the main scene page is closed, so without a player the screen stays as it was.
    if (!player)
        return;
    ClosePage<CMainScenePage>();
    SetText(NAME, player->GetName());
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void COnLineTheArenaPage::DrawUnder()
{
    DrawRole(Me(), RectOf(MODEL), m_pose, GetDuelYaw(Me().GetOcupation()));
    DrawIcon(IconIn(RectOf(LOCK), 1, 14), 1, 14);
}
