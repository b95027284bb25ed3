-- Makes the monsters of a scene, those from an id on, as strong as whoever comes, times `growth`.
local FIRST_MONSTER, COUNT = 9000, 99
local EXPERIENCED = 15  -- level: so far the first chapter leads
local MERCY = 0.6       -- the part of their attack that they turn on those below it

-- How many times the health of level 1 suits this level. Newcomers gain little from their first levels.
local function strength(level)
    if level < EXPERIENCED then
        return 1 + (EXPERIENCED - 1) / 2 * ((level - 1) / (EXPERIENCED - 1)) ^ 2
    end
    return (level + 1) / 2
end

return function(growth, first)
    local level = GetMainPlayer():GetLevel()
    first = first or FIRST_MONSTER
    for id = first, first + COUNT do
        local monster = GetCurrentScene():GetMonsterByID(id)
        if monster then
            local health = math.floor(monster:GetMaxHP() * strength(level) * growth)
            monster:SetLevel(level)
            monster:SetMaxHP(health)
            monster:SetHP(health)
            if level < EXPERIENCED then
                monster:SetBaseAttack(math.floor(monster:GetBaseAttack() * MERCY))
            end
        end
    end
end
