-- The script of all whose AISCRIPT is COMMONAI. The game calls Start_ID, Update_ID, OnHurt_ID, StandUp_ID and
-- DeadEffect_ID with the monster, ID being its row of the monster table.

-- Townspeople. What they do is in interface/townspeople.lua, where the talk box calls back.
for id = 101, 108 do
    _G["Start_" .. id] = function(npc)
        npc:SetTouchFunction("TouchTownsperson")
    end
end

-- A mine.
function Start_120(mine)
    mine:SetTouchFunction("TouchMine")
end
