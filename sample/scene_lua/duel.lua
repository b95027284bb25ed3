-- A duel with another player. The server brings him and begins the countdown; whoever falls has lost.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")

local hasBegun

function Start()
    hasBegun = false
    result.forget()
    enterRoad(6, -2.5)
    GetMainPlayer():BeginCannotMove(-1)  -- until the countdown ends
end

function Update()
    result.remind()
    local player, opponent = GetMainPlayer(), GetCurrentScene():GetOtherPlayer()
    if result.isTold() or not opponent or player:IsInCannotMove() then
        return
    elseif not hasBegun then
        hasBegun = true
        StAAI(opponent)
    elseif player:GetHP() == 0 or opponent:GetHP() == 0 then
        result.tell(playernotify, "duel_over", player:GetHP() > 0 and "won" or "lost")
    end
end
