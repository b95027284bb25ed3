-- The script of all whose AISCRIPT is COMMONAI. The game calls Start_ID, Update_ID, OnHurt_ID, StandUp_ID and
-- DeadEffect_ID with the monster, ID being its row of the monster table.

local INK = 0xff302418

local function says(text)
    return function(npc)
        npc:Talk(text, 3000, INK)
    end
end

local function ferriesTo(scene)
    return function()
        EnterScene(scene)
    end
end

-- What townspeople do when they are touched.
local TOUCHES = {
    [101] = says(60811),
    [102] = says(60812),
    [103] = says(60813),
    [104] = ferriesTo(2000),
    [105] = ferriesTo(1000),
}

for id, touch in pairs(TOUCHES) do
    _G["Touch_" .. id] = touch
    _G["Start_" .. id] = function(npc)
        npc:SetTouchFunction("Touch_" .. id)
    end
end
