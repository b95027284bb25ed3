-- What the server tells of skills and of the career, by calling these by name.

-- A skill has been learned or raised, "16:1"; one lies on a button of fights, "2:16".
function skillraised(text)
    local skill, level = text:match("(%d+):(%d+)")
    GetMainPlayer():UpdateSkill(tonumber(skill), tonumber(level))
    FreshSkillUpgradePageSkill()
end

function skillplaced(text)
    local slot, skill = text:match("(%d+):(%d+)")
    GetMainPlayer():SetSkillPos(tonumber(slot), tonumber(skill))
end

-- The player has changed his career: his new self is shown for a while.
function careerchanged()
    SetPlayIsAnimation(true)
    PlayModelAction()
    g_settimeout(5000, "EndCareerCelebration")
end
