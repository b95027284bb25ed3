// A pet of the player: it follows in the scene and adds to the player's attributes, the more the further it
// has grown. Screens build spirits of their own to show what one would become, and ask for the values of
// `stars`, `colours` or `levels` more than it has, or of another place in the team.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "Classes/data/sprite_data.h"
#include "ga/math/km.h"
#include "ga/types.h"

class Json;
class RoleSource;
struct SpiritFigure;
namespace protomsg {
class Sprite;
}

// A spirit's style, 1 to 3; 0 where all are meant.
enum E_SPRITE_TYPE : int {};

enum E_SPRITE_POSTYPE : int {
    SPRITE_POS_OWN,    // as an argument: where the spirit is now
    SPRITE_POS_OUT,    // fights beside the player
    SPRITE_POS_READY,  // waits in the team
    SPRITE_POS_FREE,
};

class CSpirit {
public:
    using Place = E_SPRITE_POSTYPE;
    // Values by the names of their attributes, both as the player reads them.
    using AttributeTexts = std::map<std::string, std::string>;

    CSpirit();
    ~CSpirit();
    CSpirit(const CSpirit&) = delete;

    // Becomes one of a kind, grown as it is. False when the tables have no such kind.
    bool Create(int type);
    static std::unique_ptr<CSpirit> CreateSpirit(int type);
    // Takes what the server has sent and keeps the rest. False without a known kind.
    bool Decode(const RoleSource& source);
    bool json_decode(const Json& object);
    bool proto_decode(const protomsg::Sprite& sprite);

    // After its growth has changed: reads its kind anew, or only takes effect and fight power from it again.
    void UpDateSpriteBaseAttribute() { Create(m_type); }
    void UpDateSpriteData(int unused = 0);
    // Its place in the team: 1 to 9 are out, 11 to 99 ready, all others free.
    void SetStatePos(int state);

    int GetOrigid() const { return m_type; }
    int GetCurrentLevel() const { return m_level; }
    int GetCurrentStarLevel() const { return m_star; }
    const CSpriteData::tagBaseAttritude& GetBase() const { return m_base; }
    int GetModelID() const { return m_base.model; }
    int GetModelGroup() const;
    // Quality, name and level as far as they are asked for, and their colour.
    void GetName(std::string& name, unsigned& colour, int colours, bool prefixOnly, bool withLevel) const;

    // Spirits have no skills, stages or plain experience, but the server and scripts ask.
    int GetShiftSkillID() const { return 0; }
    int GetShiftskilllevel() const { return 0; }
    int GetCurrentStage() const { return 0; }
    int GetCurrentExp() const { return 0; }
    std::map<int, int> GetSkillStudied() const { return {}; }
    std::map<int, int> GetSkillEquiped() const { return {}; }
    bool UpdateSkill(int, int) { return false; }
    bool LearnSkill(int, int) { return true; }
    bool SkillEquipment(int, int) { return true; }

    // --- Growth. Stars and levels count anew with each colour; at their limit the next costs 0.

    int GetMaxStarLimit(bool unused = false) const;
    int GetMaxLevelLimit() const;
    int GetMaxColor() const;
    int GetUpStarNeedExp(int star) const;
    int GetUpStarNeedExp() const { return GetUpStarNeedExp(m_star); }
    int GetUpLevelNeedExp(int level) const;
    int GetUpLevelNeedExp() const { return GetUpLevelNeedExp(m_level); }
    // Whether the main player can give it a star, or the next colour, now.
    bool GetIsCanUpStar() const;
    bool GetIsCanJinJie() const;

    // --- What it adds to the player

    int GetBaseHpAdd() const { return baseValue(EGP_EXTRA_HP); }
    int GetBaseMpAdd() const { return baseValue(EGP_EXTRA_MP); }
    int GetBaseAttackAdd() const { return baseValue(EGP_EXTRA_ATTACK); }
    int GetBaseDefenseAdd() const { return baseValue(EGP_EXTRA_DEFFENCE); }

    // GetSpiritAppendHP and its like: as main and extra attribute. GetFinalAddHP and its like: with what five
    // stars and the best quality add.
#define SPIRIT_PROPERTY(name, property, Value, text, weight)                                             \
    Value GetSpiritAppend##name(int stars = 0, int colours = 0, Place place = {}, int levels = 0) const; \
    Value GetFinalAdd##name(int stars = 0, int colours = 0, Place place = {}) const;
#include "Classes/world/spirit/spirit_properties.inc"

    // How much of all that counts at a place.
    float GetStateFactor(Place place) const;

    // The first keeps it for GetFightPower(0, SPRITE_POS_OWN).
    void CalculateSpriteFightPower(int stars = 0, int colours = 0, Place place = {});
    int CalculateSpriteFightPower2(int stars, int colours, Place place) const;
    int GetFightPower(int colours = 0, Place place = {}) const;

    void GetMainAttributeNameAndValue(Place place, AttributeTexts& texts, int stars, int colours,
                                      int levels) const;
    void GetExAttributeNameAndValue(Place place, AttributeTexts& texts, int stars, int colours,
                                    int levels) const;
    void GetBestAttributeNameAndValue(Place place, AttributeTexts& texts, bool onlyReached, int stars,
                                      int colours, int levels) const;
    void GetFiveStarAttributeNameAndValue(Place place, AttributeTexts& texts, bool onlyReached, int stars,
                                          int colours, int levels) const;

    // --- Drawing. An action is played so many times, -1 for ever.

    void PlayAction(std::string_view name, int count);
    // In place of all that wait. Unless forced, the same action goes on.
    void PlayActionImmediately(std::string_view name, int count, bool force);
    void PlayAction_Windows(std::string_view name, int count);
    void PlayActionImmediately_Windows(std::string_view name, int count, bool force);

    // Builds its frame in the scene.
    void Render();
    // Draw at once, in the clipped rectangle of a screen; `action` plays while no other waits. The copy has a
    // time of its own, so that a screen can show the spirit twice.
    void DisplayForWindows(RECTF rect, float x, float y, float z, float scale, float angle,
                           std::string_view action, bool black, bool withEffect);
    void DisplayForWindowsCopy(RECTF rect, float x, float y, float z, float scale, float angle,
                               std::string_view action, bool black);

    // --- What the server says of it

    int m_type = 0;
    int m_style = 3;
    Place m_posType = SPRITE_POS_FREE;
    int m_colour = 0;
    int m_character = 1;  // its quality
    int m_star = 0;
    int m_level = 0;
    int m_starExp = 0;
    int m_levelExp = 0;
    int m_state = 0;

    // How screens turn it.
    float m_rotAngle = 0;

    // --- Where its player leads it

    kmVec3 m_pos{};
    float m_dir = 0;

private:
    class Formula;
    struct Figures;
    // How a screen wants it drawn.
    struct Window {
        RECTF rect;
        kmVec3 position;
        float scale;
        float angle;
        std::string_view action;
        bool black;
    };

    int baseValue(EGoodProperty property) const;
    // Without a turn for the effect it is left out.
    void drawInWindow(SpiritFigure& figure, const Window& window, std::optional<float> effectTurn);

    CSpriteData::tagBaseAttritude m_base;
    int m_fightPower = 0;
    int m_effectGroup = 0;
    std::unique_ptr<Figures> m_figures;
};
