-- Carts with supplies: the player's own, with robbers on its road or without any, and one that he robs.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local suit = require("scene_lua/foes")

local END = 17
local SAFE_ROAD = 1142
local GOALS = { [1141] = { 199650, 199651 }, [SAFE_ROAD] = { 199652, 199653 }, [1143] = { 199654, 199655 } }

local hasBegun, isOver

function Start()
    enterRoad(3, -2)
end

function OnLoadFinish()
    suit(1)
end

local function isWon(scene)
    if scene:GetSceneID() == SAFE_ROAD then
        return GetMainPlayer():GetPosX() > END
    end
    return scene:GetCurRefreshNum() > 0
end

function Update()
    local scene = GetCurrentScene()
    if isOver or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if not hasBegun then
        hasBegun = true
        OpenMaovingTargetPage1(unpack(GOALS[scene:GetSceneID()]))
    elseif isWon(scene) then
        isOver = true
        SendNotifyToServer("cart_won", "", 1)
    end
end
