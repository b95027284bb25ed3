/*
 * Offers chat, friendship, appointment and expulsion for a fellow member of the union. The buttons
 * have no fixed meaning: showActions and showOffices build a list of choices, show puts it on the
 * buttons, and the handlers from Build run the choice with the button's index. Appointing swaps
 * the list within the open menu, whereas the other choices close it first. Expulsions and
 * appointments are sent after a question has been confirmed.
 */
#include "Classes/screens/social/friends/popup3page.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The buttons are 1000, 2000 and so on up to 1000 + 7 * 1000 = 8000.
constexpr unsigned kFirstButton = 1000, kButtonStep = 1000, kButtons = 8;

// Entries without a number continue from the one before, so kBefriend is 30562 and kOfficeIsFull
// 30570; their order matters.
enum Text {
    kChat = 30561,
    kBefriend,
    kAppoint,
    kExpel,
    kMakeMember,
    kReallyAppoint = 30568,
    kReallyExpel,
    kOfficeIsFull,
};

constexpr auto kLeader = static_cast<uint32_t>(UnionOffice::Leader),
               kPlainMember = static_cast<uint32_t>(UnionOffice::Member);

void sendExpulsion(uint32_t id)
{
    Cmd::tagLeaveUnion request{};
    request.expelledId = id;
    SendRequest(request, " ,kickID:%d", request.expelledId);
}

void sendAppointment(uint32_t id, uint32_t office)
{
    Cmd::tagAppointMember request{};
    request.office = office;
    request.playerId = id;
    SendRequest(request, " ,njob:%d ,tarid:%d", request.office, request.playerId);
}

}  // namespace

void CPopUp3Page::Build()
{
    CloseOnTapBeside();
    for (unsigned i = 0; i < kButtons; ++i)
        OnClick(kFirstButton + i * kButtonStep, kNoSound, [this, i] {
            // Runs a copy, because the choice to appoint calls showOffices, which replaces
            // m_choices and would destroy the function while it is running.
            if (i < m_choices.size())
                Action(m_choices[i].act)();
        });
}

void CPopUp3Page::Open(POPUP3PAGEFROMPAGE from, uint32_t id, const std::string& name)
{
    const CPlayer* player = GetMainPlayer();
    if (from > kOffices || !player || id == static_cast<uint32_t>(player->GetID()))
        return;
    PlayUiSoundEffect(kOpenSound);
    m_id = id;
    m_name = name;
    // Both lists look the member up by m_id, so it has to be set by now.
    from == kMember ? showActions() : showOffices();
    BeginPopup();
}

void CPopUp3Page::showActions()
{
    // Closes the menu first.
    const auto choice = [this](int caption, Action act) {
        return Choice{GetStringByID(caption), [this, act = std::move(act)] {
                          Close();
                          act();
                      }};
    };
    std::vector<Choice> choices = {choice(kChat, [this] {
        ClosePage<CMyGameUnionInfoPage>();
        OpenPrivateChat(m_name);
    })};
    if (!Me().GetFriend(static_cast<int>(m_id)))
        choices.push_back(choice(kBefriend, [this] { RequestFriendship(m_name); }));
    const CMyGameUnionInfoPage* members = GetPage<CMyGameUnionInfoPage>();
    // Offices come from the union page. Without it the office is -1, and the choices to appoint
    // and to expel are left out.
    const int office = members ? members->GetMemZhiWeiById(m_id) : -1;
    if (office >= 0) {
        // Pushed without the closing wrapper, since the list of offices appears in this same menu.
        if (MayAppointInUnion(GetOwnUnionOffice(), office))
            choices.push_back({GetStringByID(kAppoint), [this] { showOffices(); }});
        if (MayExpelFromUnion(GetOwnUnionOffice(), office))
            choices.push_back(choice(kExpel, [this, office] { askToExpel(office); }));
    }
    show(std::move(choices));
}

// From the leader's down, without the one that he has.
void CPopUp3Page::showOffices()
{
    std::vector<Choice> choices;
    const CMyGameUnionInfoPage* members = GetPage<CMyGameUnionInfoPage>();
    // Counts down without a sign, so the plain member's value must stay above 0: with 0 the
    // condition would hold for good. Without the union page the list stays empty.
    for (uint32_t office = kLeader; members && office >= kPlainMember; --office) {
        if (members->GetMemZhiWeiById(m_id) == static_cast<int>(office) ||
            !MayAppointInUnion(GetOwnUnionOffice(), office))
            continue;
        // The other offices show how many hold them and how many may, such as (1/2) behind the
        // name.
        const std::string caption =
            office == kPlainMember
                ? GetStringByID(kMakeMember)
                : formatText("%s(%d/%d)", GetStringByID(GetUnionOfficeText(office)),
                             members->GetZhiWeiNumByZhiWei(office), members->GetZhiWeiMaxNumByZhiWei(office));
        choices.push_back({caption, [this, office] {
                               Close();
                               askToAppoint(office);
                           }});
    }
    show(std::move(choices));
}

void CPopUp3Page::show(std::vector<Choice> choices)
{
    m_choices = std::move(choices);
    // Goes through all eight buttons, so that nothing remains of a longer list: with two choices,
    // 3000 to 8000 are hidden and emptied.
    for (unsigned i = 0; i < kButtons; ++i) {
        const unsigned button = kFirstButton + i * kButtonStep;
        Show(button, i < m_choices.size());
        SetText(button, i < m_choices.size() ? m_choices[i].caption : "");
    }
}

void CPopUp3Page::askToExpel(uint32_t office)
{
    // The question keeps its own copy of the id, as m_id changes when the menu opens for somebody
    // else before the answer.
    Ask(formatText(kReallyExpel, MakePlain(m_name), GetStringByID(GetUnionOfficeText(office))),
        [id = m_id] { sendExpulsion(id); });
}

// There is always room for a plain member, and the leader hands his own office on.
void CPopUp3Page::askToAppoint(uint32_t office)
{
    const CMyGameUnionInfoPage* members = GetPage<CMyGameUnionInfoPage>();
    // The numbers are read again at the tap; with 2 of 2 places taken there is a notice and no
    // question.
    if (office != kPlainMember && office != kLeader &&
        members->GetZhiWeiNumByZhiWei(office) >= members->GetZhiWeiMaxNumByZhiWei(office))
        return Tell(kOfficeIsFull);
    Ask(formatText(kReallyAppoint, MakePlain(m_name), GetStringByID(GetUnionOfficeText(office))),
        [id = m_id, office] { sendAppointment(id, office); });
}
