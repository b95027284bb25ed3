/*
 * Offers stamina at the player's current price and counts down to the point that comes by itself.
 * Open notes the scene and level and writes the offer, Update works out the bar and its text anew,
 * and DrawOver draws them. The buy button closes the page and passes scene and level on to
 * BuyStamina.
 */
#include "Classes/screens/common/physicalbuying.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;

namespace {

enum Id { TITLE = 1000, OFFER = 1001, FRAME = 1002, BAR_FRAME = 1003, BAR = 1004, BUY = 2000, CANCEL = 2001 };

enum Text { kIsFull = 11448, kTitle = 11575, kNextPoint = 11576, kOffer = 100082 };

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(FRAME, "StaticNormal15"),
    dress::Icon(BAR_FRAME, 3, 12).Over(),
    dress::TitlePlate(TITLE).Over(),
    dress::Text(TITLE, kTitle, kDialogTitle).Over(),
};

constexpr int kSecondsAPoint = 360;

}  // namespace

void OpenPhysicalBuying(int sceneId, int level)
{
    OpenPage<CPhysicalBuying>(sceneId, level);
}

void CPhysicalBuying::Build()
{
    Center();
    Wear(kDress);
    OnClick(CANCEL, [this] { Close(); });
    OnClick(BUY, [this] {
        // Until this agrees, the page stays open and nothing is bought.
        if (!HasPausedToPay(Me().GetVitBuyCost()))
            return;
        Close();
        BuyStamina(m_sceneId, m_level);
    });
}

void CPhysicalBuying::Open(int sceneId, int level)
{
    if (HasToWaitForSale())
        return;
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    // Without a player or the VIP table there is no offer to write, so the page stays closed.
    if (!player || !GetVipListTable())
        return;
    SendSynServerTime();
    m_sceneId = sceneId;
    m_level = level;
    SetText(OFFER, formatText(kOffer, player->GetVitBuyCost(),
                              GetVipListTable()->cellToInt32(player->GetVipLevel(), "recoverbuy")));
    // Fills the bar and its text before the page is first shown.
    Update();
    BeginPopup();
}

void CPhysicalBuying::Update()
{
    if (GetStamina() >= GetStaminaCap()) {
        m_restored = 0;
        m_barText = ga::language::GetStringByID(kIsFull);
        return;
    }
    // Read as unsigned, so that a time past the signed range doesn't turn negative.
    const int64_t due = static_cast<uint32_t>(Me().GetVarInt("VIT_RESTORE_TIME"));
    const int left = std::max(ga::math::saturate<int>(due - GetServerClock().calendar()), 0);
    std::string time;
    ChangeUint2TimeStrNoHour(left, time);
    // With 90 seconds left, 270 of 360 are done. An overdue point has 0 left and fills the bar.
    m_restored = Ratio(kSecondsAPoint - left, kSecondsAPoint);
    m_barText = formatText(kNextPoint, time, 1);
}

void CPhysicalBuying::DrawOver()
{
    DrawBar(RectOf(BAR), m_restored, 3, 18);
    DrawText(m_barText, RectOf(BAR), {.colour = kWhite, .outline = 0x7F000000});
}
