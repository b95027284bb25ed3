-- Carts with supplies: the player's own, with robbers on its road or without any, and one that he robs.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")

local END = 17
local SAFE_ROAD, AMBUSH = 1142, 1143
local GOALS = { [1141] = { 199650, 199651 }, [SAFE_ROAD] = { 199652, 199653 }, [AMBUSH] = { 199654, 199655 } }
local CART, LANE, AHEAD = 213, -1.8, 90  -- its model, how far up the road it drives, and its direction
local REINS = 1.6                        -- how far it stays behind the player
local ALL_THE_WAY = 100000               -- s

local hasBegun, cart

function Start()
    hasBegun = false
    result.forget()
    enterRoad(3, -2)
end

function OnLoadFinish()
    suit(1)
    local isAmbush = GetCurrentScene():GetSceneID() == AMBUSH
    cart = AddEffectByCellIndex(0, CART, isAmbush and 14.5 or 3 - REINS, LANE, 0, isAmbush and -AHEAD or AHEAD)
end

-- It never turns back.
local function drive(scene)
    local x = GetMainPlayer():GetPosX() - REINS
    local isDriving = scene:GetSceneID() ~= AMBUSH and x > cart:GetPosX()
    if isDriving then
        cart:SetPosXY(x, LANE)
    end
    cart:PlayActionImmediately(isDriving and "r000" or "s000", -1, false)
end

local function isWon(scene)
    if scene:GetSceneID() == SAFE_ROAD then
        return GetMainPlayer():GetPosX() > END
    end
    return scene:GetCurRefreshNum() > 0
end

function Update()
    result.remind()
    local scene = GetCurrentScene()
    if result.isTold() or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    drive(scene)
    if not hasBegun then
        hasBegun = true
        OpenMaovingTargetPage1(unpack(GOALS[scene:GetSceneID()]))
        if scene:GetSceneID() == SAFE_ROAD then
            scene:ShowGo(ALL_THE_WAY)  -- the automatic fight finds nobody, and follows the arrow
        end
    elseif isWon(scene) then
        result.tell(SendNotifyToServer, "cart_won", "", 1)
    end
end
