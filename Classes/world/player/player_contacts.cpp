// A player and the others: friends, mails, team and union.
#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/world_ui.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kTooManyFriends = 31426, kTrainingUnion = 100181, kIsBlocked = 150005 };

}  // namespace

// An entry with the same id is replaced as a whole, so the scene and offline time stored by
// OnLineFirendUpDate fall back to their defaults.
bool CPlayer::AddFriend(bool online, int level, int id, int occupation, unsigned occLevel,
                        std::string_view name, int power)
{
    s_friend added{.roleId = id,
                   .level = level,
                   .online = online,
                   .occ = occupation,
                   .occLevel = occLevel,
                   .power = power};
    Cmd::setText(added.name, name);
    m_contacts.friends[id] = added;
    return true;
}

void CPlayer::RemoveFriend(unsigned id)
{
    m_contacts.friends.erase(static_cast<int>(id));
}

s_friend* CPlayer::GetFriend(int id)
{
    const auto found = m_contacts.friends.find(id);
    return found == m_contacts.friends.end() ? nullptr : &found->second;
}

int CPlayer::GetFrinedId(std::string_view name) const
{
    for (const auto& [id, known] : m_contacts.friends)
        if (known.name == name)
            return id;
    return -1;
}

// Doesn't add anyone: an unknown id gives false and changes nothing.
bool CPlayer::OnlineUpdate(int level, int id, bool online)
{
    s_friend* known = GetFriend(id);
    if (!known)
        return false;
    known->online = online;
    known->level = level;
    return true;
}

void CPlayer::OnLineFirendUpDate(int level, bool online, int id, int sceneId, unsigned occLevel,
                                 unsigned offlineTime)
{
    if (!OnlineUpdate(level, id, online))
        return;
    // GetFriend can't give null here, because OnlineUpdate has just found the same id.
    s_friend& known = *GetFriend(id);
    known.sceneId = sceneId;
    known.occLevel = occLevel;
    known.offlineTime = offlineTime;
}

bool CPlayer::CheckCanAddFriend(bool, std::string_view name) const
{
    const CPlayer* main = GetMainPlayer();
    // The main player's block list decides, whichever player this is called on. It comes before
    // the count, so a blocked name is refused for that reason even when the list is full.
    if (main && !name.empty() && main->IsPlayerBlocked(name)) {
        GetWorldUi().OnRefused(kIsBlocked);
        return false;
    }
    const zConfigTable* vip = GetVipListTable();
    if (vip && std::ssize(m_contacts.friends) > vip->cellToInt32(GetVipLevel(), "friendMaxNum")) {
        GetWorldUi().OnRefused(kTooManyFriends);
        return false;
    }
    return true;
}

// Stores a copy under the mail's id, so a mail that arrives again replaces the earlier one. Null
// is ignored.
void CPlayer::addmail(const stMailTitle* mail)
{
    if (mail)
        m_contacts.mails[static_cast<int>(mail->id)] = *mail;
}

bool CPlayer::IsMeInTeam() const
{
    return GetMainPlayer() && GetTeam().Has(GetMainPlayer()->GetID());
}

std::string CPlayer::GetUnionName() const
{
    return m_union.m_nUnionID > 0 ? m_union.m_szUnionName : "";
}

void CPlayer::SetUnionMyInfo(const stUnionPlayerInfo& info)
{
    // The order matters: the name is copied out first, and m_union must hold the new class and
    // degree before nameUnion reads them.
    const std::string name(Cmd::text(info.m_szUnionName));
    m_union = info;
    nameUnion(name, info.m_nUnionNameFormat == 1);
}

// The class and degree of m_union must be up to date. If training is possible and either is above
// 0, a text made from both replaces the given name; otherwise the name is stored as it came.
void CPlayer::nameUnion(std::string name, bool mayBeTraining)
{
    const int unionClass = m_union.m_nUnionClass, degree = m_union.m_nUnionDegree;
    if (mayBeTraining && (unionClass > 0 || degree > 0))
        name = ga::language::formatText(kTrainingUnion, degree, unionClass);
    Cmd::setText(m_union.m_szUnionName, name);
}
