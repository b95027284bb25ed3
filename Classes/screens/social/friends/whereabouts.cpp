/*
 * Looks up scene names and puts an absence into words, in the smallest unit that still fits.
 */
#include "Classes/screens/social/friends/whereabouts.h"

#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"

std::string GetSceneName(uint32_t id)
{
    const SceneConfig* scene = SceneConfigMgr::GetInstance()->getSceneConfig(id);
    return scene ? ga::language::GetStringByID(scene->scenenameid) : "";
}

std::string DescribeAbsence(int64_t seconds, int firstText)
{
    constexpr struct {
        int64_t unit;
        int most;
    } kUnits[] = {{kHour, 24}, {kDay, 30}, {kMonth, 12}};
    // 90000 s are 25 begun hours, more than 24, so they become 2 days with the text firstText + 1.
    for (const auto& [unit, most] : kUnits) {
        if (CountBegun(seconds, unit) <= most)
            return ga::language::formatText(firstText, CountBegun(seconds, unit));
        ++firstText;
    }
    return "";
}
