-- A boss by himself: one whom the player has summoned, or the one whom the whole world fights.
require("public_lua/requests")
local suit = require("scene_lua/foes")

local LOWEST, HIGHEST = -3.8, -1.15  -- of the road
local STRENGTH = 2
local OF_THE_WORLD = 1111
local TELLS_EVERY = 2000  -- ms

local toldAt, isOver

function Start()
    local scene = GetCurrentScene()
    scene:SetMinPosY(LOWEST)
    scene:SetMaxPosY(HIGHEST)
    GetMainPlayer():SetPosXY(3, -2)
end

function OnLoadFinish()
    suit(STRENGTH)
end

function Update()
    local scene = GetCurrentScene()
    if isOver or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if scene:GetCurRefreshNum() > 0 then
        isOver = true
        SendNotifyToServer("boss_beaten", "", 1)
    elseif scene:GetSceneID() == OF_THE_WORLD and (not toldAt or GetCurTime() - toldAt > TELLS_EVERY) then
        toldAt = GetCurTime()
        SendNotifyToServer("boss_hurt", "", 1)
    end
end
