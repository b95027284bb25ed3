/*
 * Reads skills from XML into one record per skill id and looks them up. LoadFromFile passes each
 * skill element to readSkill, which collects the groups through stagesOf with one small reader per
 * kind of stage. The marks of what has fired sit in the records themselves, so Reset and Destroy
 * work on a copy that is being played, while GetSkillStagesInfo hands out the shared record as
 * const. Init empties the map before it loads; LoadFromFile alone adds to what is there.
 */
#include "Classes/data/skill_set.h"

#include <algorithm>

#include "Classes/data/xml_list.h"
#include "ga/model/anim_info.h"
#include "ga/ui/xml_attr.h"

using ga::ui::Attr;
using ga::ui::FloatAttr;
using ga::ui::IntAttr;
using tinyxml2::XMLElement;

namespace {

int attachPointOf(std::string_view name)
{
    // The position of a name is the number stored in the stage, so the order must be that of
    // ga::model::ATTACHPOINT: "attach_point_head" gives 0, "attach_point_neck" 1. The assertion
    // below checks only the count, so two swapped names would go unnoticed.
    constexpr std::string_view kNames[] = {
        "attach_point_head",
        "attach_point_neck",
        "attach_point_shoulder_left",
        "attach_point_shoulder_right",
        "attach_point_back_grip0",
        "attach_point_back_grip1",
        "attach_point_back_grip2",
        "attach_point_back_grip3",
        "attach_point_back_grip4",
        "attach_point_waist_grip0",
        "attach_point_waist_grip1",
        "attach_point_chest",
        "attach_point_hand_left_hold",
        "attach_point_hand_right_hold",
        "attach_point_hand_left_inverthold",
        "attach_point_hand_right_inverthold",
        "attach_point_hand_left_wear",
        "attach_point_hand_right_wear",
        "attach_point_hand_left_grip",
        "attach_point_hand_right_grip",
        "attach_point_foot_left",
        "attach_point_foot_right",
    };
    static_assert(std::size(kNames) == ga::model::attach_point_down);  // any other name
    // For a name that isn't listed the search ends past the last of the 22 entries. The difference
    // is then 22, which the assertion ties to attach_point_down.
    return static_cast<int>(std::ranges::find(kNames, name) - kNames);
}

// How often an effect plays its action; 0 without one.
int actionNumOf(const XMLElement* stage)
{
    // An action without an actionNum plays once. Without an action the result is 0 even if
    // actionNum is given.
    return stage->Attribute("action") ? stage->IntAttribute("actionNum", 1) : 0;
}

// The stages of a group, each read by `read`.
template <class Read>
auto stagesOf(const XMLElement* skill, const char* group, Read read)
{
    // The call inside decltype is never run; it only names the type that `read` returns, which
    // becomes the element type of the list.
    std::vector<decltype(read(skill))> stages;
    // For a skill without this group FirstChildElement returns null, so forEachFrom has to accept
    // null as an empty group.
    forEachFrom(skill->FirstChildElement(group), "stage",
                [&](const XMLElement* stage) { stages.push_back(read(stage)); });
    return stages;
}

tagLuaEvent luaEvent(const XMLElement* stage)
{
    // Members not named here, such as `done`, take the defaults of their declaration, so a stage
    // starts out as not yet fired. The other readers rely on this too.
    return {.from = IntAttr(stage, "from"), .funname = Attr(stage, "funname")};
}

tagActionStage actionStage(const XMLElement* stage)
{
    const int count = IntAttr(stage, "count");
    // A count of 0 becomes 1, so such an action still plays once; other values pass unchanged.
    return {.from = IntAttr(stage, "from"),
            .actionscale = FloatAttr(stage, "actionscale"),
            .count = count ? count : 1,
            .actionname = Attr(stage, "actionname")};
}

tagActionInterpolation interpolation(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"), .end = IntAttr(stage, "end"), .time = IntAttr(stage, "time")};
}

tagActionBreakStage breakStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"), .end = IntAttr(stage, "end"), .time = IntAttr(stage, "time")};
}

tagSoundStage soundStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"), .soundname = Attr(stage, "soundname")};
}

tagShockCameraStage shockCameraStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"),
            .strength = FloatAttr(stage, "strength"),
            .lasttime = IntAttr(stage, "lasttime")};
}

tagMoveOffsetStage moveOffsetStage(const XMLElement* stage)
{
    return {.type = IntAttr(stage, "type"),
            .from = IntAttr(stage, "from"),
            .velx = FloatAttr(stage, "velx"),
            .accx = FloatAttr(stage, "accx"),
            .vely = FloatAttr(stage, "vely"),
            .accy = FloatAttr(stage, "accy"),
            .endX = FloatAttr(stage, "endX")};
}

tagHurtStage hurtStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"), .to = IntAttr(stage, "to")};
}

// `fixwhich` stores the result of a comparison as a number: 1 for "side_dest" and 0 for any other
// text. `done2` and `effectId` don't come from the XML; they begin at their defaults and belong to
// the playing copy.
tagFixEffectStage fixEffectStage(const XMLElement* stage)
{
    return {.type = IntAttr(stage, "type"),
            .from = IntAttr(stage, "from"),
            .to = IntAttr(stage, "to"),
            .modelID = IntAttr(stage, "modelID"),
            .modelscale = FloatAttr(stage, "modelscale"),
            .action = Attr(stage, "action"),
            .actionNum = actionNumOf(stage),
            .animscale = FloatAttr(stage, "animscale"),
            .moveTime = IntAttr(stage, "moveTime"),
            .velx = FloatAttr(stage, "velx"),
            .accx = FloatAttr(stage, "accx"),
            .attachpoint = attachPointOf(Attr(stage, "attachpoint")),
            .fixwhich = Attr(stage, "fixwhich") == std::string_view("side_dest"),
            .angle = FloatAttr(stage, "angle"),
            .anglex = FloatAttr(stage, "anglex"),
            .xOffect = FloatAttr(stage, "xOffect")};
}

tagFlyEffectStage flyEffectStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"),
            .to = IntAttr(stage, "to"),
            .modelID = IntAttr(stage, "modelID"),
            .modelscale = FloatAttr(stage, "modelscale"),
            .action = Attr(stage, "action"),
            .actionNum = actionNumOf(stage),
            .animscale = FloatAttr(stage, "animscale"),
            .xoffset = FloatAttr(stage, "xoffset"),
            .yoffset = FloatAttr(stage, "yoffset"),
            .zoffset = FloatAttr(stage, "zoffset"),
            .velx = FloatAttr(stage, "velx"),
            .accx = FloatAttr(stage, "accx"),
            .anglex = FloatAttr(stage, "anglex"),
            .angley = FloatAttr(stage, "angley"),
            .autoDel = IntAttr(stage, "autoDel"),
            .autoDelLastTime = IntAttr(stage, "autoDelLastTime")};
}

// `angleY` is read with tinyxml2's own call because its default is 90, which applies when the
// attribute is absent or no number. This kind of stage has no action, so actionNumOf isn't needed.
tagSceneEffectStage sceneEffectStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"),
            .to = IntAttr(stage, "to"),
            .modelID = IntAttr(stage, "modelID"),
            .modelscale = FloatAttr(stage, "modelscale"),
            .animscale = FloatAttr(stage, "animscale"),
            .xoffset = FloatAttr(stage, "xoffset"),
            .yoffset = FloatAttr(stage, "yoffset"),
            .angleY = stage->FloatAttribute("angleY", 90),
            .angleX = FloatAttr(stage, "angleX"),
            .rightmodify = FloatAttr(stage, "rightmodify"),
            .leftmodify = FloatAttr(stage, "leftmodify")};
}

tagSummonMonsterStage summonMonsterStage(const XMLElement* stage)
{
    return {.from = IntAttr(stage, "from"),
            .monsId = IntAttr(stage, "monsId"),
            .monsNum = IntAttr(stage, "monsNum"),
            .maxLength = FloatAttr(stage, "maxLength")};
}

tagSkillStagesInfo readSkill(const XMLElement* skill)
{
    tagSkillStagesInfo info;
    info.skilltime = IntAttr(skill, "skilltime");
    info.functionname = Attr(skill, "functionname");
    // Only 1 switches this on; a 2 reads as false.
    info.isXueLi = IntAttr(skill, "isXueLi") == 1;
    info.actionstages = stagesOf(skill, "actionstages", actionStage);
    info.interpolationstages = stagesOf(skill, "interpolationstages", interpolation);
    info.breakstages = stagesOf(skill, "breakstages", breakStage);
    info.soundstages = stagesOf(skill, "soundstages", soundStage);
    info.shockcamerastages = stagesOf(skill, "shockcamerastages", shockCameraStage);
    info.moveoffsetstages = stagesOf(skill, "moveoffsetstages", moveOffsetStage);
    // Without this element the record keeps its defaults, an intervalTime of 2000 and an
    // attackMaxTimes of 16. With it, attackMaxTimes passes its present value as the default and so
    // stays 16 when the attribute is absent.
    if (const XMLElement* const hurt = skill->FirstChildElement("hurtstages")) {
        info.isDynamicHurtStage = IntAttr(hurt, "isDynamicHurtStage");
        info.intervalTime = IntAttr(hurt, "intervalTime");
        info.attackMaxTimes = hurt->IntAttribute("attackMaxTimes", info.attackMaxTimes);
        // Takes `skill`, not `hurt`, since stagesOf looks the group up by name itself.
        info.hurtstages = stagesOf(skill, "hurtstages", hurtStage);
    }
    info.fixeffectaddstages = stagesOf(skill, "fixeffectaddstages", fixEffectStage);
    info.flyeffectaddstages = stagesOf(skill, "flyeffectaddstages", flyEffectStage);
    info.sceneeffectaddstages = stagesOf(skill, "sceneeffectaddstages", sceneEffectStage);
    // The test keeps the default maxNum of 10 for skills that have no such element.
    if (const XMLElement* const summon = skill->FirstChildElement("summonMonsterStages")) {
        info.isLimitMaxNum = IntAttr(summon, "isLimitMaxNum");
        info.maxNum = IntAttr(summon, "maxNum");
        info.summonMonsterStages = stagesOf(skill, "summonMonsterStages", summonMonsterStage);
    }
    info.eventset = stagesOf(skill, "eventset", luaEvent);
    // Here the ids stand together in one attribute, unlike the groups above with an element per
    // entry. A skill without the element keeps an empty list.
    if (const XMLElement* const models = skill->FirstChildElement("preloadmodelset"))
        info.preloadmodelset = integerList(models, "modelidlist");
    if (const XMLElement* const skills = skill->FirstChildElement("preloadskill"))
        info.preloadskill = integerList(skills, "skillidlist");
    forEachFrom(skill->FirstChildElement("precreatemonster"), "monster", [&](const XMLElement* monster) {
        info.precreatemonster.push_back(IntAttr(monster, "mIndex"));
    });
    return info;
}

}  // namespace

void tagSkillStagesInfo::Reset()
{
    // Runs over lists of different types in one call, so each type passed must have a `done`.
    // Interpolation, break and hurt stages have none and are left out. A new kind of stage with
    // the mark must be added to the call below, or it stays marked after a reset.
    const auto rearm = [](auto&... lists) {
        (std::ranges::for_each(lists, [](auto& stage) { stage.done = false; }), ...);
    };
    rearm(eventset, actionstages, soundstages, shockcamerastages, moveoffsetstages, fixeffectaddstages,
          flyeffectaddstages, sceneeffectaddstages, summonMonsterStages);
    // Only effects fastened to someone carry this second mark, so it can't go through `rearm`.
    // Their `effectId` is left as it is.
    for (tagFixEffectStage& stage : fixeffectaddstages)
        stage.done2 = false;
}

void tagSkillStagesInfo::Destroy()
{
    // Assigning an empty record resets the length to 1000 too, hence the detour: a skill of 2400
    // ms still has 2400 afterwards. The other members return to their declared defaults, which
    // aren't all 0; maxNum is 10 again.
    const int length = skilltime;
    *this = {};
    skilltime = length;
}

CSkillSet* CSkillSet::GetInstance()
{
    static CSkillSet set;
    return &set;
}

bool CSkillSet::Init()
{
    Destory();
    LoadFromFile("data/skillset.xml");
    // LoadFromFile doesn't report failure, so the map is the only evidence. A file that can't be
    // opened and one without skills both give false.
    return !m_skills.empty();
}

void CSkillSet::Destory()
{
    // Pointers from GetSkillStagesInfo end here; copies made from them are unaffected.
    m_skills.clear();
}

void CSkillSet::LoadFromFile(const char* file)
{
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument(file, &document))
        return;
    forEachFrom(document.RootElement(), "skill", [this](const XMLElement* skill) {
        // One element may serve several ids. It is parsed once, and each id then gets a copy of
        // its own.
        const tagSkillStagesInfo info = readSkill(skill);
        for (const int id : integerList(skill, "id"))
            m_skills[id] = info;
    });
}

const tagSkillStagesInfo* CSkillSet::GetSkillStagesInfo(int skill) const
{
    // The pointer leads into the map and survives the adding of other skills. Loading the same id
    // again assigns over the record in place, so its contents change under whoever holds the
    // pointer.
    const auto found = m_skills.find(skill);
    return found == m_skills.end() ? nullptr : &found->second;
}
