// An item: in a bag, worn, or lying in a scene until the main player walks over it. Its kind is a row of the
// goods table, whose key is its origname; what is its own are numbered properties.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "Classes/data/good_property.h"
#include "Classes/world/actor/shape.h"

class Json;
class RoleSource;
namespace protomsg {
class Good;
}

class CGoods : public CShape {
public:
    CGoods();
    ~CGoods() override;
    // From the pool, or else a new one.
    static std::unique_ptr<CGoods> Take();
    // An item of a kind, with its origname as uuid. Null for a kind that has a model of its own.
    static std::unique_ptr<CGoods> CreateGoods(const char* origname);

    // --- The "index" numbers of the goods table, by which gems are named

    // After the tables were loaded.
    static void initnamedbtable();
    // 0 and null for what isn't there.
    static int origname2id(const char* origname);
    static const char* id2origname(int index);

    // --- To and from the server. False when something is missing; what was read until then stays.

    bool Decode(const RoleSource& source);
    bool json_decode(const Json& object);
    // Also names it for its label.
    bool json_decode(const std::string& text) override;
    bool json_decode(const char* text) { return json_decode(std::string(text ? text : "")); }
    void proto_decode(const protomsg::Good& good);
    bool json_encode(std::string& text) const;
    std::string tojsonstring() const;

    void Reset() override;
    // Forgets origname, uuid and properties.
    void ResetProperty();
    void CleanUp() { ResetProperty(); }

    const char* GetOrigName() const { return m_origname.c_str(); }
    const char* GetUUID() const { return m_uuid.c_str(); }
    void SetUUID(std::string_view uuid) { m_uuid = uuid; }

    // --- Properties; one that it lacks reads 0

    unsigned getEGP(EGoodProperty property) const;
    void setEGP(EGoodProperty property, unsigned value) { m_properties[property] = value; }
    bool checkEGP(EGoodProperty property) const { return m_properties.contains(property); }
    // Of EGP_EXTRA_VALUE_1 to 6 only.
    unsigned GetExtraPropertyValue(EGoodProperty property) const;
    // Takes the chance of rebound from the table.
    void AnalyzeProperty();

    unsigned GetGoodsID() const { return getEGP(EGP_GOODSID_LOW32); }
    unsigned GetGoodsType() const { return getEGP(EGP_GOODSTYPE); }
    unsigned GetGoodsLevel() const { return getEGP(EGP_GOODSLEVEL); }
    unsigned GetGoodsNameID() const { return getEGP(EGP_DISPLAYNAME); }
    unsigned GetGemGoodsLevel() const { return getEGP(EGP_GEM_LEVEL); }
    unsigned GetGoodsPower() const { return getEGP(EGP_GOODS_POWER); }
    unsigned GetGoodsBasePower() const { return getEGP(EGP_GOODS_BASE_POWER); }

    unsigned GetEuipeHP() const { return getEGP(EGP_TOTAL_HP); }
    unsigned GetEuipeMP() const { return getEGP(EGP_TOTAL_MP); }
    unsigned GetEuipeAttack() const { return getEGP(EGP_TOTAL_ATTACK); }
    unsigned GetEuipeDefance() const { return getEGP(EGP_TOTAL_DEFFENCE); }
    unsigned GetEuipeHPRecover() const { return getEGP(EGP_TOTAL_HPRECOVER); }
    unsigned GetEuipeMPRecover() const { return getEGP(EGP_TOTAL_MPRECOVER); }
    unsigned GetEuipeCritical() const { return getEGP(EGP_TOTAL_CRITICAL); }
    unsigned GetEuipeDodge() const { return getEGP(EGP_TOTAL_DODGE); }
    unsigned GetEuipeSuck() const { return getEGP(EGP_TOTAL_SUCKHP); }
    unsigned GetEuipeExpAdd() const { return getEGP(EGP_TOTAL_EXPADD); }
    unsigned GetEuipeHurtBound() const { return getEGP(EGP_TOTAL_HURTREBOUND); }
    unsigned GetEuipeBossAttack() const { return getEGP(EGP_TOTAL_BOSSHURT); }
    unsigned GetEuipeRaceAdd() const { return getEGP(EGP_TOTAL_RACEADD); }
    unsigned GetEuipePenetrate() const { return getEGP(EGP_TOTAL_PENETRATE); }
    unsigned GetEuipeThunder() const { return getEGP(EGP_TOTAL_THUNDER); }
    unsigned GetEuipeFire() const { return getEGP(EGP_TOTAL_FIRE); }
    unsigned GetEuipeIce() const { return getEGP(EGP_TOTAL_ICE); }
    unsigned GetEuipePosion() const { return getEGP(EGP_TOTAL_POISON); }
    unsigned GetEuipeGPower() const { return getEGP(EGP_TOTAL_POWER); }
    unsigned GetEuipeHurtBoundAddSuc() const { return getEGP(EGP_HUARTREBOUND_ADDON); }
    unsigned GetEquipPenetrateAddSuc() const { return getEGP(EGP_PENETRATE_ADDON); }

    // --- What the goods table says of its kind

    const char* GetShowName() const;
    int GetGoodsIconID() const;
    int GetGoodsIconImageSetID() const;
    int GetGoodsPickupIconID() const;
    int GetGoodsPickupImageID() const;
    // The frame of its quality.
    int GetGoodsBackgroundIconID() const;
    int GetGoodsIconBackgroundImageSetID() const { return 15; }
    // The script function that runs when it is used.
    const char* GetUseFunctionName() const;
    // What it turns into: the origname, and the text id of the name to show.
    const char* GetNextOri() const;
    int GetNextName() const;
    // The gem in a socket.
    const char* GetHoleGoodsOriname(EGoodProperty socket) const;
    int GetHoleGoodsType(EGoodProperty socket) const;

    // --- Lying in a scene

    // Becomes so many items of a kind, and drops there.
    void SetPropery(float x, float y, const char* origname, int count);
    // Drops there as the item that it is: under a new id, as the box of EGP_DROPBOXID, with a bounce and a
    // sound.
    void Drop(float x, float y);
    // A flying one makes for the main player.
    void SetFlying(bool flying) { m_lying.flying = flying; }
    bool IsFlying() const { return m_lying.flying; }
    bool IsPicked() const { return m_lying.picked; }

    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    // Only an item that is seen can be picked up.
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display2DContent() override;

private:
    struct Lying {
        bool flying = false;
        bool picked = false;
        uint32_t fadeTime = 0;  // ms from being picked to being gone
    };

    const char* cell(std::string_view column) const;
    // The property stands in while there is no table.
    int number(std::string_view column, EGoodProperty otherwise) const;
    void layDown(float x, float y, unsigned model);
    void bounce();
    void offerTo(CPlayer& player);

    std::string m_origname;
    std::string m_uuid;
    std::map<EGoodProperty, unsigned> m_properties;
    Lying m_lying;
};
