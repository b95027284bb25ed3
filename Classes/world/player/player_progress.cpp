// A player's level, occupation, currencies and VIP level.
#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/game.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/role/vip_badge.h"
#include "Classes/world/server_clock.h"
#include "Classes/world/shared_scripts.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "platform/shell.h"

using ga::language::formatText;
using ga::math::saturate;

namespace {

// Keeps level, experience, currencies and VIP level in step with the figures derived from them.
// SetExp stores a total and lets CheckLevelUP raise the level, which goes through SetRoleLevel to
// read the new experience marks. Currency setters share setAmount, which tells the screens of a
// rise. The most stamina depends on the VIP level and its regain on the role level, so both
// SetLevel and CalVipLevel end in refreshStamina.
constexpr int kCoinImageSet = 0;
constexpr int kCoinIcon = 30;

// Takes 64 bits so that callers can ask for the level before or after any int without overflow.
// Without a table it gives 0, which CheckLevelUP reads as no further level.
unsigned levelExp(int64_t level, const char* column)
{
    const zConfigTable* table = GetLevelExpTable();
    return table ? table->cellToUInt32(level, column) : 0;
}

// Stores an amount, and gives how much it rose by.
int setAmount(uint32_t& amount, unsigned value, NOTIFYTYPE currency, bool notify)
{
    // The unsigned difference is taken only for a rise: 100 to 250 gives 150, while 250 to 100
    // gives 0 but is stored all the same.
    const int gain = value > amount ? saturate<int>(value - amount) : 0;
    if (gain > 0 && notify)
        GetWorldUi().OnEarned(currency, gain);
    amount = value;
    return gain;
}

void addTo(int& total, int gain)
{
    // Added in 64 bits and then limited, so a long stay in a scene stops at the top of int and
    // doesn't wrap.
    total = saturate<int>(int64_t{total} + gain);
}

int earnedVipLevel(const zConfigTable& table, uint32_t experience)
{
    // Stops at the first level that costs too much, so the thresholds have to rise. With 0, 100
    // and 500 in the table, 300 points reach level 1.
    int reached = 0;
    for (int level = 0; level <= kTopVipLevel && table.cellToUInt32(level, "vipvalue") <= experience; ++level)
        reached = level;
    return reached;
}

// The next main task may have waited for this level.
void offerNextMainTask(const taskItem& main, int level)
{
    const zConfigTable* tasks = GetTaskTable();
    if (!tasks || main.id <= 0 || main.state != taskItem::kHandedIn || GetTrackedTask().id == kLevelLocked)
        return;
    const int next = tasks->cellToInt32(main.id, "NEXTTASKID");
    // The next task is offered only if it exists, is marked to be accepted by itself and asks for
    // no more than this level.
    if (next > 0 && tasks->cellToInt32(next, "AUTOACCEPT") > 0 && level >= tasks->cellToInt32(next, "TLEVEL"))
        RunGuide("autoaddnewtask", next);
}

}  // namespace

void CPlayer::SetLevel(int level)
{
    CShape::SetLevel(level);
    refreshStamina();
}

void CPlayer::SetRoleLevel(int level)
{
    SetLevel(level);
    // For level 10 these are the totals of levels 9, 10 and 11, and what level 10 itself needs.
    m_expMarks = {
        .previous = levelExp(level - 1LL, "EXPTOTAL"),
        .current = levelExp(level, "EXPTOTAL"),
        .next = levelExp(level + 1LL, "EXPTOTAL"),
        .needed = levelExp(level, "EXPNEED"),
    };
    offerNextMainTask(m_tasks.main, level);
}

bool CPlayer::AddExp(int amount)
{
    m_role.m_qwExp += amount;
    GetWorldUi().OnEarned(NOTIFYTYPE_EXP, amount);
    return true;
}

bool CPlayer::SetExp(unsigned value, bool notify)
{
    if (m_role.m_qwExp < value) {
        // setAmount writes to a 32-bit amount, so it works on a copy to find the gain; the wider
        // field is set below, also when the total falls.
        uint32_t before = GetExp();
        addTo(m_nCurSceneGotExp, setAmount(before, value, NOTIFYTYPE_EXP, notify));
    }
    m_role.m_qwExp = value;
    return CheckLevelUP();
}

bool CPlayer::CheckLevelUP()
{
    // Rises by one level at most in a call. If level 11 asks for a total of 5000, a player of
    // level 10 with exactly 5000 gets it.
    const int level = saturate<int>(GetLevel() + 1LL);
    const unsigned needed = levelExp(level, "EXPTOTAL");
    if (needed == 0 || m_role.m_qwExp < needed)
        return false;
    // The level is stored first, so the screens, the script and the platform are told once it
    // already holds.
    SetRoleLevel(level);
    GetWorldUi().OnLevelUp();
    ExcuteScriptFunction("role_levelup", formatText("{\"level\":%d}", level).c_str());
    platform::shell().call(platform::kTellRoleLevel, formatText("{\"RoleLevel\":\"%d\"}", level));
    UBUserGameDateImpl::SetRoleDate(UBUserGameDateImpl::kLevelUp);
    return true;
}

std::string CPlayer::GetOccNameByOccAndOccLevel(int occupation, int level) const
{
    const std::vector<std::string>& names = GetModelInfo(occupation).names;
    return level >= 0 && level < std::ssize(names) ? names[level] : "";
}

std::string CPlayer::GetOccName(int level) const
{
    if (level == -1) {
        // -1 stands for his own level; if that has no name in the model's list, the first name is
        // used.
        const bool hasName = m_role.m_nOccLevel < std::ssize(GetModelInfo(m_role.m_nOcc).names);
        level = hasName ? m_role.m_nOccLevel : 0;
    }
    return GetOccNameByOccAndOccLevel(m_role.m_nOcc, level);
}

std::string CPlayer::GetFinalOccName() const
{
    if (m_role.m_nOccLevel != 1)
        return GetOccName();
    const int text = GetOccupationTraits(m_role.m_nOcc).finalNameText;
    return text != 0 ? ga::language::GetStringByID(text) : "";
}

void CPlayer::SetMoney(unsigned value, bool notify)
{
    // The flag notify silences only the message in setAmount: a rise is still counted for the
    // scene and shown with the coin.
    if (const int gain = setAmount(m_role.m_dwMoney, value, NOTIFYTYPE_GOLD, notify)) {
        addTo(m_nCurSceneGotMoney, gain);
        GetWorldUi().OnGain(gain, kCoinImageSet, kCoinIcon);
    }
}

void CPlayer::SetGold(unsigned value, bool notify)
{
    setAmount(m_role.m_dwGold, value, NOTIFYTYPE_KORVAN, notify);
}

void CPlayer::SetCritters(unsigned value, bool notify)
{
    setAmount(m_role.m_dwCritters, value, NOTIFYTYPE_CRITTERS, notify);
}

void CPlayer::SetEssence(unsigned value, bool notify)
{
    setAmount(m_role.m_dwEssence, value, NOTIFYTYPE_LIFE, notify);
}

void CPlayer::SetVipExp(unsigned value)
{
    m_role.m_dwVipExp = value;
    CalVipLevel();
}

void CPlayer::CalVipLevel()
{
    const zConfigTable* table = GetVipListTable();
    if (!table)
        return;
    m_role.m_nVipLevel = earnedVipLevel(*table, m_role.m_dwVipExp);
    // A lent level counts only while it is above the earned one and before its end time. With 2
    // earned and 5 lent he has 5, and the first calculation after the end brings back 2.
    const int lent = std::min(GetVarInt(kLentVipLevelVar), kTopVipLevel);
    if (lent > m_role.m_nVipLevel && int64_t{GetServerClock().calendar()} < GetVarInt(kLentVipEndVar))
        m_role.m_nVipLevel = lent;
    refreshStamina();
}

void CPlayer::refreshStamina()
{
    // A missing table leaves the old figure in place and doesn't set it to 0.
    if (const zConfigTable* vip = GetVipListTable())
        m_role.m_dwMaxVit = vip->cellToUInt32(GetVipLevel(), "maxvit");
    if (const zConfigTable* stamina = GetRolevitTable())
        m_role.m_dwVitAdd = stamina->cellToUInt32(GetLevel(), "vitadd");
}

bool CPlayer::GetIsTimeVip() const
{
    const zConfigTable* table = GetVipListTable();
    // Compares with the earned level, since the stored one may already be the lent level.
    return table && earnedVipLevel(*table, m_role.m_dwVipExp) < GetVarInt(kLentVipLevelVar);
}

float CPlayer::GetRecoverAddon() const
{
    const zConfigTable* table = GetVipListTable();
    return table ? table->cellToFloat(GetVipLevel(), "recoveradd") : 0;
}

int CPlayer::GetVitBuyCost() const
{
    // The row is that of the next purchase: after two today, a player of VIP level 3 pays row 3,
    // column v3cost.
    return cellNumber(GetVitBuyCostTable(), GetVarInt("TODAY_BUY") + 1LL,
                      formatText("v%dcost", GetVipLevel()));
}
