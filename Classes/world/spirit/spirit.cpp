// What a spirit is, and how far it can grow.
#include "Classes/world/spirit/spirit.h"

#include <algorithm>
#include <optional>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/lua/handles.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_source.h"
#include "Classes/world/spirit/spirit_figures.h"
#include "Classes/world/spirit/spirit_steps.h"
#include "ga/language/format_text.h"

using ga::language::GetStringByID;

namespace {

constexpr int kMostStars = 100, kMostLevels = 10'000;  // far more than any has
// Texts that hold the role levels from which spirits get stars and colours.
constexpr int kStarsOpenText = 31403;
constexpr int kColoursOpenText = 31404;

// Gives nothing for 10, 100 and above, or negative states; the callers choose what that means.
std::optional<E_SPRITE_POSTYPE> placeOf(int state)
{
    if (state == 0)
        return SPRITE_POS_FREE;
    if (state >= 1 && state <= 9)
        return SPRITE_POS_OUT;
    if (state >= 11 && state <= 99)
        return SPRITE_POS_READY;
    return {};
}

// Uses find, so a missing key gives group 0 without adding an entry.
int groupOf(const std::map<int, int>& groups, int key)
{
    const auto found = groups.find(key);
    return found == groups.end() ? 0 : found->second;
}

// Null when the spirit isn't in the team, or the main player isn't far enough.
CPlayer* trainerOf(const CSpirit& spirit, int levelText)
{
    CPlayer* player = GetMainPlayer();
    if (spirit.m_posType == SPRITE_POS_FREE || !player)
        return nullptr;
    // Compares by value even if the two levels differ in signedness.
    return std::cmp_less(player->GetRoleLevel(), NumberInText(levelText)) ? nullptr : player;
}

}  // namespace

CSpirit::CSpirit() : m_figures(std::make_unique<Figures>())
{
    PlayActionImmediately("s000", -1, true);
}

// Defined here because the header only declares Figures, and unique_ptr needs the whole type to
// delete it. Scripts must drop their handle before the object goes.
CSpirit::~CSpirit()
{
    lua::forget(this);
}

// Growth is put in range first, because the table entry is looked up by colour. On failure m_type
// and m_base have already changed, while style, angle and fight power keep their old values.
bool CSpirit::Create(int type)
{
    m_type = type;
    // A server may say anything, but stars are drawn one by one, and the steps to and from a level counted.
    m_star = std::clamp(m_star, 0, kMostStars);
    m_level = std::clamp(m_level, 0, kMostLevels);
    for (int* amount : {&m_colour, &m_character, &m_starExp, &m_levelExp})
        *amount = std::max(*amount, 0);
    m_base = CSpriteData::GetInstance()->GetSpriteBaseAttritue(type, m_colour);
    if (m_base.type < 1)
        return false;
    // Needs the new m_base, from which it takes the effect group.
    UpDateSpriteData();
    // The table's style replaces the one that Decode has read.
    m_style = m_base.style;
    if (const zConfigTable* kinds = GetSpriteBaseData())
        m_rotAngle = kinds->cellToFloat(type, "ROTANGLE");
    return true;
}

std::unique_ptr<CSpirit> CSpirit::CreateSpirit(int type)
{
    auto spirit = std::make_unique<CSpirit>();
    return spirit->Create(type) ? std::move(spirit) : nullptr;
}

void CSpirit::UpDateSpriteData(int)
{
    m_effectGroup = groupOf(m_base.effectGroups, m_colour);
    CalculateSpriteFightPower();
}

// The fields are read before Create, which clamps them and builds the derived values from them.
bool CSpirit::Decode(const RoleSource& source)
{
    if (!source)
        return false;
    source.read("type", m_type);
    source.read("style", m_style);
    source.read("state", m_state);
    source.read({"colour", "color"}, m_colour);
    source.read("character", m_character);
    source.read("star", m_star);
    source.read("level", m_level);
    source.read("starexp", m_starExp);
    source.read("levelexp", m_levelExp);
    // An unknown state keeps the former place. This comes before Create, whose fight power is for
    // the place the spirit has now.
    m_posType = placeOf(m_state).value_or(m_posType);
    return m_type > 0 && Create(m_type);
}

bool CSpirit::json_decode(const Json& object)
{
    return Decode(object);
}

bool CSpirit::proto_decode(const protomsg::Sprite& sprite)
{
    return Decode(sprite);
}

// Unlike Decode, an unknown state such as 10 frees the spirit. Fight power stays as it was until
// UpDateSpriteData is called.
void CSpirit::SetStatePos(int state)
{
    m_state = state;
    m_posType = placeOf(state).value_or(SPRITE_POS_FREE);
}

int CSpirit::GetModelGroup() const
{
    return groupOf(m_base.modelGroups, m_character);
}

void CSpirit::GetName(std::string& name, unsigned& colour, int colours, bool prefixOnly, bool withLevel) const
{
    // Colour 2 shown with 1 more asks for name colour 2. The sum is 64 bits wide so that it can't
    // overflow.
    colour = GetGoodNameColorByPinzhi(int64_t{m_colour} + colours - 1);

    // Qualities 1 to 5 take texts 31355 to 31359; any other is named like quality 1.
    name = GetStringByID(31354 + (m_character >= 1 && m_character <= 5 ? m_character : 1));
    if (prefixOnly)
        return;
    name += m_base.name;
    if (withLevel)
        name += ga::language::cutText(ga::language::formatText(41003, m_level), 127);
}

int CSpirit::GetMaxStarLimit(bool) const
{
    return kSpiritStars.limit(m_colour);
}

int CSpirit::GetMaxLevelLimit() const
{
    return kSpiritLevels.limit(m_colour);
}

// Climbs from the present colour while the next step has a cost: if 2 and 3 have one and 4 has
// none, the result is 4. The loop ends only at a colour with an empty cost.
int CSpirit::GetMaxColor() const
{
    if (!GetSpriteConfigData())
        return 0;
    int colour = m_colour;
    while (!CSpriteData::GetInstance()->GetSpriteAdvanceConsume(colour).cost.empty())
        ++colour;
    return colour;
}

// The limit is checked against the star the spirit has, not the one passed in.
int CSpirit::GetUpStarNeedExp(int star) const
{
    return m_star < GetMaxStarLimit() ? kSpiritStars.experienceFor(m_colour, star) : 0;
}

int CSpirit::GetUpLevelNeedExp(int level) const
{
    return m_level < GetMaxLevelLimit() ? kSpiritLevels.experienceFor(m_colour, level) : 0;
}

bool CSpirit::GetIsCanUpStar() const
{
    CPlayer* player = trainerOf(*this, kStarsOpenText);
    // With 500 needed and 120 collected, 380 essence must be at hand. At the star limit the need
    // is 0, so nothing is missing and the answer is false.
    const int64_t missing = int64_t{GetUpStarNeedExp()} - m_starExp;
    return player && missing > 0 && player->GetEssence() >= missing;
}

// Both level and stars must have reached the limits of the present colour, and the bags must hold
// every item of the cost in full.
bool CSpirit::GetIsCanJinJie() const
{
    CPlayer* player = trainerOf(*this, kColoursOpenText);
    if (!player || m_level < GetMaxLevelLimit() || m_star < GetMaxStarLimit())
        return false;
    // The last colour has no cost.
    const CSpriteData::Cost cost = CSpriteData::GetInstance()->GetSpriteAdvanceConsume(m_colour).cost;
    // The empty case is excluded first, because all_of is true for an empty list and would allow a
    // step beyond the last colour.
    return !cost.empty() && std::ranges::all_of(cost, [player](const auto& line) {
        return std::cmp_greater_equal(player->GetGoodsAmountInBags(line.first.c_str()), line.second.count);
    });
}
