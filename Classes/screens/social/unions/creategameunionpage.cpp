/*
 * Lets the player name a new union, choose its badge and pay for it. Build reads the badges into a
 * map ordered by id; the pager counts positions in that order, while m_selected holds an id, so
 * std::next leads from one to the other. create() passes through refuse(), the test of the
 * founding conditions and the question about the price before anything is sent. The icon getters
 * answer from the same map, so they find nothing until the page is built.
 */
#include "Classes/screens/social/unions/creategameunionpage.h"

#include <tinyxml2.h>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/data/word_filter.h"
#include "Classes/data/xml_list.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/unions/gameunionlistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/ui/edit_box.h"

using ga::ui::EditBox;

namespace {

enum Id {
    CLOSE = 1000,
    TITLE_PLATE = 2001,
    NAME_PLATE = 2002,
    FRAME = 3000,
    PANEL = 3001,
    CAPTION = 4000,
    NAME = 4002,
    FIRST_BADGE = 5100,
    CREATE = 7000,
    PREVIOUS = 7001,
    PAGE = 7002,
    NEXT = 7003,
};

// The numbers count on from 30550, so kIsEmpty is 30551 and kReallyCreate 30554; a new entry in
// between would shift those after it.
enum Text { kCaption = 30508, kIsTooLong = 30550, kIsEmpty, kIsBanned, kNoBadge, kReallyCreate };

constexpr int kBadges = 10;
constexpr size_t kMostCharacters = 32;

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(CAPTION, "StaticNormal4", 16),
    dress::Icon(TITLE_PLATE, 0, 189),
    dress::Icon(NAME_PLATE, 12, 3),
    dress::Text(CAPTION, kCaption, {.colour = kGoldText}).Over(),
};

void sendCreation(const std::string& name, unsigned badge)
{
    Cmd::tagCreateUnion request{};
    Cmd::setText(request.name, name);
    request.badge = badge;
    SendRequest(request, " ,unionname:%s", request.name);
}

}  // namespace

void CCreateGameUnionPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound, [this] {
        Close();
        OpenPage<CGameUnionListPage>();
    });
    OnClick(CREATE, [this] { create(); });
    m_pager.PlaceButtons(PREVIOUS, NEXT);
    for (int place = 0; place < kBadges; ++place)
        OnClick(FIRST_BADGE + place, [this, place] {
            // On the page that starts at 10, place 3 is index 13. If the badges end at 12, that
            // place is empty and the selection stays as it was.
            const int index = m_pager.GetFirst() + place;
            if (index >= m_pager.GetEnd())
                return false;
            m_selected = std::next(m_badges.begin(), index)->first;
            return true;
        });
    readBadges();
}

void CCreateGameUnionPage::readBadges()
{
    tinyxml2::XMLDocument document;
    if (ga::resource::OpenXMLDocument("data/creategameunion.xml", &document) && document.RootElement()) {
        const tinyxml2::XMLElement* root = document.RootElement();
        // A missing or zero namelen leaves the default limit in force.
        if (const auto* name = root->FirstChildElement("UNIONNAME");
            name && name->UnsignedAttribute("namelen"))
            m_longestName = name->UnsignedAttribute("namelen");
        forEachChild(root, "UNIONBADGE", [this](const tinyxml2::XMLElement* badge) {
            const auto number = [=](const char* name) { return badge->UnsignedAttribute(name); };
            // The id is the key, so a later entry with the same id replaces the earlier one. An
            // attribute that is missing or isn't a number reads as 0.
            m_badges[number("id")] = {{number("createpageimagesetid"), number("createpageiconid")},
                                      {number("headshowimagesetid"), number("headshowiconid")}};
        });
    }
    // Runs even when the file couldn't be read: the pager then covers no badges and its buttons
    // are hidden.
    m_pager.Refill(m_badges.size());
    Show({PREVIOUS, PAGE, NEXT}, m_pager.GetPages() > 1);
}

void CCreateGameUnionPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // An empty map has to stop here, since the remainder below would divide by zero.
    if (!GetMainPlayer() || m_badges.empty())
        return;
    const int count = static_cast<int>(m_badges.size());
    const int index = ga::math::MathRandNumber(0, count) % count;  // both ends are the first one
    m_selected = std::next(m_badges.begin(), index)->first;
    // Turns to the page that holds the random badge, so the selection is in view: index 13 lies on
    // page 1, counted from 0.
    m_pager.TurnTo(index / kBadges);
    Get<EditBox>(NAME).Clear();
    BeginPopup();
}

bool CCreateGameUnionPage::GetGameUnionIconInfoBig(unsigned badge, unsigned& imageSet, unsigned& icon) const
{
    return readIcon(badge, &Badge::big, imageSet, icon);
}

bool CCreateGameUnionPage::GetGameUnionIconInfoSmall(unsigned badge, unsigned& imageSet, unsigned& icon) const
{
    return readIcon(badge, &Badge::small, imageSet, icon);
}

// One lookup serves both sizes; the pointer to a member says which icon of the badge is copied.
bool CCreateGameUnionPage::readIcon(unsigned badge, Icon Badge::*size, unsigned& imageSet,
                                    unsigned& icon) const
{
    const auto found = m_badges.find(badge);
    if (found == m_badges.end())
        return false;
    imageSet = (found->second.*size).imageSet;
    icon = (found->second.*size).icon;
    return true;
}

int CCreateGameUnionPage::refuse(const std::string& name) const
{
    // Cuts the copy that is measured, not the name itself. As each unit counts at least one, a
    // limit below 32 still catches every name that was cut.
    const std::u16string characters = ga::language::utf8_to_ucs2(name).substr(0, kMostCharacters);
    // Holds for an empty name as well as for one made of plain spaces.
    if (characters.find_first_not_of(u' ') == std::u16string::npos)
        return kIsEmpty;
    unsigned length = 0;
    // Codes 32 to 255 count one and the rest two: two Latin letters and two Chinese characters
    // make 6, within a limit of 8, while five Chinese characters make 10 and are refused.
    for (const char16_t character : characters)
        length += character >= 32 && character <= 255 ? 1 : 2;
    if (length > m_longestName)
        return kIsTooLong;
    if (!CheckStrFiltraterName(name))
        return kIsBanned;
    // The selection is an id that may be in no entry, such as the initial 0 if the file lists no
    // badge 0.
    return m_badges.contains(m_selected) ? 0 : kNoBadge;
}

void CCreateGameUnionPage::create()
{
    const std::string name = Get<EditBox>(NAME).GetEditTextUTF8();
    if (const int reason = refuse(name))
        return Tell(reason);
    // This call shows its own box with what is lacking, so nothing more is told here.
    if (!CGameUnionListPage::ChangeIsCanCreateUnion())
        return;
    // The table needs no test of its own, because the call above returns true only when it is
    // there.
    const uint32_t price = GetUnionInfoTable()->cellToUInt32(1, "create_money");
    std::string money;
    ChangeNum2Simple(price, money, true);
    // Name and badge are copied when the question is put, so changes on the page behind it don't
    // alter what is founded.
    AskToPay(ga::language::formatText(kReallyCreate, money), price, [this, name, badge = m_selected] {
        sendCreation(name, badge);
        Close();
    });
}

void CCreateGameUnionPage::Update()
{
    SetText(PAGE, m_pager.GetLabel());
}

void CCreateGameUnionPage::DrawOver()
{
    // The iterator and the index move together, one for the badge and the other for its place:
    // index 13 on the page from 10 is drawn at control 5103.
    auto badge = std::next(m_badges.begin(), m_pager.GetFirst());
    for (int index = m_pager.GetFirst(); index < m_pager.GetEnd(); ++index, ++badge) {
        const RECTF& place = RectOf(FIRST_BADGE + index - m_pager.GetFirst());
        // Drawn before the icon, so that it lies beneath it.
        if (badge->first == m_selected)
            DrawPanel(place, "StaticNormal12");
        DrawIcon(place, badge->second.big.imageSet, badge->second.big.icon);
    }
}
