-- A boss by himself: one whom the player has summoned, one of those who come by the clock, or the one whom the whole
-- world fights.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local suit = require("scene_lua/foes")

local STRENGTH = 2
local OF_THE_WORLD = 1111
-- Who hears of it when one falls, where it isn't "boss_beaten".
local HEARERS = {
    [1123] = "elite_boss_beaten", [1124] = "elite_boss_beaten", [1125] = "elite_boss_beaten", [1126] = "elite_boss_beaten",
    [1135] = "timed_boss_beaten",
}
local TELLS_EVERY = 2000  -- ms

local toldAt, isOver

function Start()
    toldAt, isOver = nil, false
    enterRoad(3, -2)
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
        SendNotifyToServer(HEARERS[scene:GetSceneID()] or "boss_beaten", "", 1)
    elseif scene:GetSceneID() == OF_THE_WORLD and (not toldAt or GetCurTime() - toldAt > TELLS_EVERY) then
        toldAt = GetCurTime()
        SendNotifyToServer("boss_hurt", "", 1)
    end
end
