/*
 * Lists players for hire on cards that slide in, and sends the request for the chosen one. Open
 * empties the page and leaves a waiting text until ShowList brings the offers and starts the clock
 * of the slide. From then on drawing works out where the cards are from the time passed, and also
 * sets up their touch areas. A tap leads to hire, which finds the offer again by the player's id.
 */
#include "Classes/screens/social/partners/mercenarylistpage.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/motion.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/social/mercenaries.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;

namespace {

enum Id { BACKDROP = 2000, TITLE = 2001, FIRST_CARD = 3000, CLOSE = 10000, ROW = 10001 };
enum Part { NAME, MODEL, POWER, PRICES, HIRE, PARTS };

enum Text { kNoMoney = 30403, kTitle = 30412, kIsHere = 30413, kNobody = 30434, kWaits = 30436 };

constexpr unsigned kSlide = 1000;             // ms
constexpr float kRunUp = 300, kOverlap = 36;  // units
constexpr float kYaw = -90;
constexpr int kCardSound = 28;
constexpr TextStyle kTitleStyle = {.colour = kGoldText, .outline = kBlack};

constexpr Dress kDress[] = {
    dress::Shade(0xD0000000),
    dress::Icon(BACKDROP, 24, 20, 0xFFFF0000),
    dress::Text(TITLE, kTitle, kTitleStyle),
};

// PRICES of card 2 is 3000 + 2000 + 3 = 5003. The last one in use, HIRE of card 4, is 7004 and
// stays below CLOSE.
constexpr unsigned controlOf(size_t card, unsigned part)
{
    return FIRST_CARD + 1000 * static_cast<unsigned>(card) + part;
}

}  // namespace

void CMercenaryListPage::Build()
{
    Center();
    Wear(kDress);
    for (size_t card = 0; card < kCards; ++card) {
        for (unsigned part = 0; part < PARTS; ++part)
            Show(controlOf(card, part), false);  // they only mark places
    }
    OnClose(CLOSE);
}

void CMercenaryListPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    m_offers.clear();
    m_hasList = false;
    GetInterface()->SetHold(*this, Hold::Fight);  // and his steering, as pages.def says
    BeginPopup();
}

void CMercenaryListPage::ShowList(std::vector<Offer> offers)
{
    // A list that comes after the page was closed is dropped, as OnHidden has already cleared the
    // offers.
    if (!IsVisible())
        return;
    m_offers = std::move(offers);
    // Cut before sorting: the order of arrival decides who stays, his fight power where he stands.
    if (m_offers.size() > kCards)
        m_offers.resize(kCards);
    SortByExchange(m_offers, [](const Offer& offer) { return offer.player->GetFightPowerValue(); });
    m_hasList = true;
    // Taken when the list arrives, not in Open, so that the wait for the server doesn't use up the
    // slide.
    m_arrivedAt = ga::time::GetCurTime();
    // m_hasList is set even then, so the waiting text goes away and the page stays without cards.
    if (m_offers.empty())
        TNotify(kNobody);
}

void CMercenaryListPage::hire(unsigned id)
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return Close();
    // A tap brings just an id; if the offers have been cleared meanwhile, nothing is found and
    // nothing sent.
    const auto offer =
        std::ranges::find(m_offers, id, [](const Offer& other) { return other.player->GetID(); });
    if (offer == m_offers.end())
        return;
    Cmd::tagHirePlayer request;
    request.playerId = id;
    request.money = static_cast<uint32_t>(offer->money);
    request.gold = static_cast<uint32_t>(offer->gold);
    if (scene->FindMonsterById(id))
        return TNotify(kIsHere);
    // Compared in 64 bits, so that large sums keep their sign. A refusal here or below leaves the
    // page open for another choice.
    if (int64_t{Me().GetMoney()} < offer->money)
        return TNotify(kNoMoney);
    if (!MayPayGold(offer->gold) || !HasPausedToPay())
        return;
    // Has to come before Close, because hiding the page clears m_offers and the offer with it.
    SendRequest(request, ", playerID:%d, money:%d, gold:%d", static_cast<int>(id), offer->money, offer->gold);
    Close();
}

// The cards

float CMercenaryListPage::arrival() const
{
    // 250 ms after the list came this is 0.25.
    return Ratio(ga::time::GetCurTime() - m_arrivedAt, kSlide);
}

// Cards start from one place left of the row, and later ones have a longer way, so they fan out.
// With five cards 200 wide in a row from 0 to 1000, card 0 has a way of 372 and its middle goes
// from -200 to 172. The next ones end 200 - 36 = 164 further on, card 2 at 500.
RECTF CMercenaryListPage::partOf(size_t card, unsigned part)
{
    const RECTF& row = RectOf(ROW);
    const float width = RectOf(controlOf(0, MODEL)).Width();
    const auto count = static_cast<float>(m_offers.size());
    const float way = row.Width() / 2 - (count * width / 2 - (kOverlap * count - 3 * kOverlap)) + kRunUp +
                      static_cast<float>(card) * (width - kOverlap);
    const RECTF& place = RectOf(controlOf(card, part));
    const float middle = row.left - kRunUp + way * arrival() + width / 2;
    // Moves sideways only: the control keeps its height and gets its middle on that of the card.
    return Moved(place, middle - Centre(place).x, 0);
}

// Drawing

void CMercenaryListPage::DrawUnder()
{
    if (!m_hasList)
        return DrawText(kWaits, ScreenRect(), {.colour = kGoldText});
    for (size_t card = 0; card < m_offers.size(); ++card)
        drawCard(card);
}

void CMercenaryListPage::DrawOver()
{
    Get<ga::ui::Control>(CLOSE).Render();
}

void CMercenaryListPage::drawCard(size_t card)
{
    Offer& offer = m_offers[card];
    const bool isThere = arrival() >= 1;
    DrawRole(*offer.player, partOf(card, MODEL), offer.pose, kYaw, isThere ? "s000" : "r001");
    // Names, prices and touch areas appear after the slide, so nobody can be hired from a moving
    // card.
    if (!isThere)
        return;
    const RECTF name = partOf(card, NAME), power = partOf(card, POWER), button = partOf(card, HIRE);
    // The handler keeps the id instead of the offer, which may be gone when it runs.
    const bool isNameHeld = Touchable(
        name,
        [id = static_cast<int>(offer.player->GetID())] {
            RequestPlayerInfoByIdAndType(id, "", Cmd::tagSearchPlayer::kShow);
        },
        Fires::OnTap, kCardSound);
    DrawRun({{.text = MakePlain(offer.player->GetName())},
             {.icon = 41, .scale = 0.6f},
             {.text = formatText("(lv.%d)", offer.player->GetRoleLevel())}},
            name, {.colour = kGoldText, .scale = isNameHeld ? 1.1f : 0.8f});
    DrawRun({{.icon = 193}, {.text = std::to_string(offer.player->GetFightPowerValue())}}, power,
            {.colour = 0xFFDB1AC7, .scale = 0.9f});
    drawPrices(offer, partOf(card, PRICES));
    const bool isHeld = Touchable(
        button, [this, id = offer.player->GetID()] { hire(id); }, Fires::OnTap, kCardSound);
    DrawPicture(button, m_button.Get(), isHeld ? 0xFFFF0000 : kWhite);
    DrawText(Get<ga::ui::Control>(controlOf(card, HIRE)).GetWindowText(), button, kTitleStyle);
    // Marks the first card, so the sorting in ShowList has to put the strongest there.
    if (card == 0)
        DrawPicture(RectAt(name.left + 0.3f * name.Width(), name.bottom, name.Width() / 2, name.Height()),
                    m_best.Get());
}

void CMercenaryListPage::drawPrices(const Offer& offer, const RECTF& rect)
{
    constexpr TextStyle kStyle = {.colour = 0xFF977C64, .scale = 0.8f};
    const std::string money = std::to_string(offer.money), gold = std::to_string(offer.gold);
    // With 500 money and no gold there is one icon, 30, and "500"; an offer that costs neither
    // shows nothing.
    if (offer.money > 0 && offer.gold > 0)
        DrawRun({{.icon = 30}, {.text = money}, {.icon = 29}, {.text = gold}}, rect, kStyle);
    else if (offer.money > 0 || offer.gold > 0)
        DrawRun({{.icon = offer.money > 0 ? 30 : 29}, {.text = offer.money > 0 ? money : gold}}, rect,
                kStyle);
}
