// The main bar's red dots, the bag's badge, and the forecast of the next function.
#include <algorithm>

#include "Classes/net/records/mail.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/role/wings.h"
#include "Classes/world/send_request.h"
#include "ga/time/time.h"

class CPackagePage;

using ga::time::GetCurTime;

namespace {

// True the first time, and then once in a period.
bool isDue(std::optional<unsigned>& last, unsigned period)
{
    // The time is noted only with a true answer: with a period of 10'000 and a last time of 5'000,
    // 14'999 is too early and 15'000 is due. Resetting `last` makes it due at once.
    if (last && GetCurTime() - *last < period)
        return false;
    last = GetCurTime();
    return true;
}

}  // namespace

// What waits

void CMainBarPage::CheckTanHao()
{
    // FreshFunctionOpen calls this in each frame, but the checks run every ten seconds. They fill
    // m_waits, which the dots go by, so a dot can lag that far behind.
    if (!isDue(m_checkedAt, 10'000))
        return;
    CheckYuYiNotcie();
    CheckChengJiuNotice();
    CheckHunQiNotice();
    CheckJingLingNotice();
    CheckRenWuNotice();
}

void CMainBarPage::CheckYuYiNotcie()
{
    // Without a player the old answer stays, as in the checks below. A function that isn't open
    // gets no dot, whatever waits in it.
    if (const CPlayer* player = GetMainPlayer())
        m_waits[kWing] = isOpen(kWing) && GetWingBook().HasWingMeet(*player);
}

void CMainBarPage::CheckChengJiuNotice()
{
    if (const CPlayer* player = GetMainPlayer())
        m_waits[kAchievements] = isOpen(kAchievements) && player->IsHaveAchCanGet();
}

void CMainBarPage::CheckHunQiNotice()
{
    if (const CPlayer* player = GetMainPlayer())
        m_waits[kHorcrux] = isOpen(kHorcrux) && GetIsCanUptade(*player);
}

void CMainBarPage::CheckJingLingNotice()
{
    if (const CPlayer* player = GetMainPlayer())
        m_waits[kSprites] =
            isOpen(kSprites) && (player->GetSpriteCanJinJie() || player->GetSpriteCanUpstar() ||
                                 GetCanCollectSpriteFree() || player->GetSpriteCanSetOutOrReadyCode() > 0);
}

void CMainBarPage::CheckRenWuNotice()
{
    if (const CPlayer* player = GetMainPlayer())
        m_waits[kTasks] = isOpen(kTasks) && player->GetIsHaveTaskCanShellout();
}

int CMainBarPage::SkillPrompt() const
{
    // Me() is reached only after isOpen has said yes, and that takes a main player.
    return m_nNotShowIndex != kSkills && isOpen(kSkills) ? m_learnable.CountLearnableSkills(Me()) : 0;
}

void CMainBarPage::setmailstate(bool isUnread)
{
    // Update() sets this flag anew from the mail list, so the value given here holds until then.
    m_bMailUnread = isUnread;
    AskAsPlayer([](CPlayer& player) { player.SendCmdToMe(RecordWriter(Cmd::tagQuestMail{}).bytes()); });
}

void CMainBarPage::NewMailPromt()
{
    constexpr int kYouHaveMail = 14098;
    // A call within 30 seconds of the last one that went through is dropped whole, the flag
    // included.
    if (!isDue(m_mailPromptedAt, 30'000))
        return;
    TNoastL(kYouHaveMail);
    m_bNewMailArrived = true;
}

// Red dots

bool CMainBarPage::hasDot(int function) const
{
    // This number was counted when the bar unfolded; counting here would mean doing it in each
    // frame.
    if (function == kSkills)
        return m_nShowNumber1 != 0 && isOpen(kSkills);
    if (function == kMail)
        return (m_bNewMailArrived || m_bMailUnread) && isOpen(kMail);
    return m_waits[function] && function != m_nNotShowIndex;
}

bool CMainBarPage::hasFoldedDot() const
{
    // Unlike hasDot, this counts the skills afresh, and for mail it asks for unread ones, not for
    // newly arrived.
    return (m_bMailUnread && isOpen(kMail)) || std::ranges::count(m_waits, true) > 0 || SkillPrompt() > 0;
}

void CMainBarPage::drawDot(Dot& dot, const RECTF& button, float rise)
{
    dot.anim.Draw(button.right - 86, button.bottom - 90 + rise);
    if (GetCurTime() - m_dwShowTime > 600)
        dot.flash.DrawAt({button.right - 14, button.bottom - 14 + rise});
}

void CMainBarPage::PromptDraw()
{
    // Draw() calls this while the buttons are shifted, so the dots slide along with them.
    for (int function = 0; function < kColumn; ++function) {
        if (hasDot(function))
            drawDot(m_dots[function], RectOf(controlOf(function)), 0);
    }
}

// The bag

void CMainBarPage::setbag_new(bool isNew, const std::string& uuid)
{
    // False empties the list, whatever the uuid. Goods that come while the bag is open aren't
    // noted as new.
    if (!isNew)
        m_vecNewGoodsUUID.clear();
    else if (!uuid.empty() && !IsPageOpen<CPackagePage>())
        m_vecNewGoodsUUID.push_back(uuid);
}

void CMainBarPage::dropSeenGoods()
{
    const CPlayer& player = Me();
    const auto isInBag = [&](const std::string& uuid) { return player.GetGoodsPosInBags(uuid) >= 0; };
    // Drops goods from the front up to the first still in his bags: of a (gone), b (there) and c
    // (gone), b and c stay. That will do for the badge, which asks just whether the list is empty;
    // if none is there, the list is cleared.
    m_vecNewGoodsUUID.erase(m_vecNewGoodsUUID.begin(), std::ranges::find_if(m_vecNewGoodsUUID, isInBag));
}

void CMainBarPage::drawBagBadge(unsigned id)
{
    // The picture changes every 100 ms: at 250 it is 9 + 2 = 11, at 400 it is 9 again.
    constexpr unsigned kFirstFrame = 9, kFrames = 4, kFrameLength = 100;
    if (!m_vecNewGoodsUUID.empty())
        DrawIcon(RectAt(RectOf(id).left + 46, RectOf(id).top + 60, 54, 22), 15,
                 kFirstFrame + GetCurTime() / kFrameLength % kFrames);
}

// The folded bar

void CMainBarPage::SetGongNengYuGaoInfo(unsigned imageSet, unsigned icon, const char* text, const char* guide)
{
    // A std::string must not be made from a null pointer, so null becomes empty text.
    m_forecast = {imageSet, icon, text ? text : "", guide ? guide : ""};
}

// Once a second the script has its chance to set the forecast.
void CMainBarPage::updateFolded()
{
    // FreshFunctionOpen shows or hides EXPAND, so in Update() this has to come after it.
    const bool isFolded = !m_bExpanded && !m_bSliding && isShown(EXPAND);
    if (isFolded && isDue(m_foldedCheckedAt, 1000)) {
        CGamePromptPage::DoGamePromptGuide("mainbar_function_open_check", "");
        m_hasFoldedDot = hasFoldedDot();
    }
    Show(FORECAST, isFolded && (m_forecast.imageSet != 0 || m_forecast.icon != 0));
}

void CMainBarPage::RenderMainBarNotice()
{
    if (m_bExpanded || m_bSliding || !isShown(EXPAND))
        return;
    if (isShown(FORECAST))
        RenderGongNengYuGao();
    if (m_hasFoldedDot)
        drawDot(m_foldedDot, RectOf(EXPAND), 5);
}

void CMainBarPage::RenderGongNengYuGao()
{
    constexpr TextStyle kLabel = {.colour = 0xFFE0D0B9, .scale = 0.8f, .foot = 0xFFE49B73};
    const RECTF icon = faceOf(FORECAST);
    DrawIcon(icon, m_forecast.imageSet, m_forecast.icon);

    const float middle = Centre(icon).x;
    // An icon 80 wide with a text of 100 gives a strip of 130. The small picture drawn last fills
    // the gap of 10 between icon and strip, which lies above, as y grows upwards.
    const float width = std::max(icon.Width(), TextWidth(m_forecast.text, kLabel)) + 30;
    const RECTF strip = RectAt(middle - width / 2, icon.bottom + 10, width, 35);
    DrawIcon(strip, 25, 35, {.flipY = true});
    DrawText(m_forecast.text, Moved(strip, 0, 4), kLabel);
    DrawIcon(RectAt(middle - 7.5f, icon.bottom, 15, 10), 0, 129);
}
