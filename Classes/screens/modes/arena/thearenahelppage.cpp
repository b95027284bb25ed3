/*
 * Shows the rules of the arena as a scrolling text, put together anew at each opening.
 */
#include "Classes/screens/modes/arena/thearenahelppage.h"

#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/ui/manager.h"

using ga::language::GetStringByID;

namespace {

enum Id { CLOSE = 1001, TRACK = 1003, SCROLLBAR = 1004, AREA = 2000, FIRST_LINE = 2001 };

constexpr int kRules = 14200;  // lists the texts of the rules, "id@id"

constexpr Dress kDress[] = {
    dress::Shade(0x7F000000),
    dress::Frame(1000, "StaticNormal8"),
    dress::Frame(1005, "StaticNormal8"),
};

}  // namespace

void CTheArenaHelpPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    OnClose(CLOSE, kCloseSound);
    m_rules.PlaceLines(AREA, FIRST_LINE, {.colour = kWhite, .outline = kBlack});
    m_rules.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
}

void CTheArenaHelpPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // Without the font the page closes before any text is laid out.
    if (!ga::ui::Manager::GetInstance()->GetTypeFont(0))
        return Close();
    // The lines of the last opening must go first, or the rules would be listed twice. The text
    // kRules holds only ids: "5@6" would add text 5, then text 6.
    m_rules.Clear();
    for (const std::string& id : split_only(GetStringByID(kRules), "@"))
        m_rules.AddText(GetStringByID(ga::math::str2int32(id.c_str())));
    BeginPopup();
}

void CTheArenaHelpPage::DrawGround()
{
    // A greatest offset of 0 means that the whole text fits.
    if (m_rules.GetMaxOffset() <= 0)
        DrawPanel(RectOf(TRACK), "ScrollbarNormal");
    m_rules.Draw();
}
