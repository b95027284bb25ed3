// What the data tables say of spirits, the player's pets: their kinds, the places of the spirit team, and
// what it costs to raise one.
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Classes/data/good_property.h"

// How the amount of an added attribute counts.
enum E_SPIRIT_ADDATTRITUDE_TYPE {
    SPIRIT_ADD_PLAIN = 1,
    SPIRIT_ADD_HUNDREDTHS,
    SPIRIT_ADD_SCALED,  // scales what the spirit has of the property
};

class CSpriteData {
public:
    struct tagAddAttribute {
        EGoodProperty property;
        E_SPIRIT_ADDATTRITUDE_TYPE kind;
        int amount;
    };

    // A kind of spirit.
    struct tagBaseAttritude {
        int type = 0;  // 0: there is none
        int style = 0;
        std::string name;
        int model = 0;
        std::map<int, int> modelGroups;  // shown parts of the model by the spirit's colour
        int effect = 0;                  // the effect's model
        std::map<int, int> effectGroups;
        int reExp = 0;
        std::pair<int, int> all;
        EGoodProperty mainAttribute{};
        std::vector<EGoodProperty> extraAttributes;
        std::map<EGoodProperty, int> baseValues;
        std::map<EGoodProperty, tagAddAttribute> bestAttributes;
        std::map<EGoodProperty, tagAddAttribute> fiveStarAttributes;
    };

    // A place of the spirit team.
    struct tagPosInfo {
        int position;
        int openLevel;
        int vipLevel;
        int openCheck;  // 0: always open, 1: by level, 2: by VIP level, 3: by both, 4: by either
        int style;
        int posType;
    };

    struct tagBaseConsumeGoods {
        std::string goods;  // key in the goods table
        std::string name;
        int count;
    };
    using Cost = std::map<std::string, tagBaseConsumeGoods>;  // by goods

    // Only the half that was asked for is filled.
    struct tagStarOrLevelBaseConsume {
        int starExp = 0;
        int levelExp = 0;
        Cost starCost;
        Cost levelCost;
    };

    // The limits of a colour, and what the next one costs.
    struct tagAdvanceConsume {
        int colour = 0;
        int maxStar = 0;
        int maxLevel = 0;
        int extraAttributes = 0;
        Cost cost;
    };

    // Where the player gets something.
    struct tagGoodOutPlace {
        std::string description;
        unsigned int mapId;
        unsigned int sceneId;
        std::string touch;
    };

    static CSpriteData* GetInstance();

    // Reads the kinds and the places anew.
    void LoadData();
    void Reset();

    const std::map<int, tagPosInfo>& positions() const { return m_positions; }
    int GetSpriteStytleById(int type) const;
    // With the extra attributes that a spirit of this colour has. Type 0 when there is no such kind.
    tagBaseAttritude GetSpriteBaseAttritue(int type, int colour) const;
    tagAdvanceConsume GetSpriteAdvanceConsume(int colour) const;
    // Of the n-th level, or else of the n-th star.
    tagStarOrLevelBaseConsume GetStarOrLevelConsume(bool level, int n) const;
    // The kinds of a style, each under its own number; all for style 0.
    void GetTypeListByStytle(int style, std::map<int, int>& types) const;
    void GetGoodsOutPutPlaceList(std::vector<tagGoodOutPlace>& places, const std::string& goods) const;

private:
    void ReadBaseData();
    void ReadSpritePosDate();

    std::map<int, tagBaseAttritude> m_bases;
    std::map<int, tagPosInfo> m_positions;
};

void ReadSpiritData();
