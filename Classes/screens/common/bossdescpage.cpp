/*
 * Shows help in a popup whose text scrolls. Each ShowHelp gets the page, fills it through the Init
 * that fits its argument and opens it only if Init accepted the text. Build sets the text's area,
 * line place and colours, and Init just swaps the content.
 */
#include "Classes/screens/common/bossdescpage.h"

#include "Classes/data/text_tools.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/math/util.h"

using ga::language::GetStringByID;

namespace {

enum Id { FRAME = 1000, CLOSE = 1001, ORNAMENT = 1003, AREA = 2000, FIRST_LINE = 2001 };

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Frame(FRAME, "StaticNormal3"),
    dress::TurnedBand(ORNAMENT, 14, 15),
};

}  // namespace

void ShowHelp(int textId)
{
    if (CBossDescPage* page = GetPage<CBossDescPage>(); page && page->Init(textId))
        page->Open();
}

void ShowHelp(const std::string& textIds)
{
    if (CBossDescPage* page = GetPage<CBossDescPage>(); page && page->Init(textIds.c_str()))
        page->Open();
}

void CBossDescPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    OnClose(CLOSE, kCloseSound);
    m_text.PlaceLines(AREA, FIRST_LINE, {.colour = kWhite, .outline = kBlack});
}

bool CBossDescPage::Init(int textId)
{
    // Looked up before Clear, so a refused text leaves the former one standing.
    const char* text = GetStringByID(textId);
    if (!*text)
        return false;
    m_text.Clear();
    m_text.AddMarkup(text, kBlueText);
    return true;
}

bool CBossDescPage::Init(const char* textIds)
{
    if (!textIds || !*textIds)
        return false;
    m_text.Clear();
    // "10@11" gives the texts 10 and 11, one after the other.
    for (const std::string& id : split_only(textIds, "@"))
        m_text.AddText(GetStringByID(ga::math::str2int32(id.c_str())));
    return true;
}

void CBossDescPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}
