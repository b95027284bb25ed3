-- A fight in the battle of the unions. The server brings an opponent; whoever falls has lost.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local json = require("public_lua/json")

local FOES = 3  -- a camp
local PAUSE = 1500  -- ms, after a fall

local hasBegun, fellAt

function Start()
    hasBegun, fellAt = false, nil
    result.forget()
    enterRoad(6, -2.5)
    GetCurrentScene():regPlayerDieFunction("fallen")
end

-- He isn't asked whether he wants to stand up again: he has lost.
function fallen()
end

function Update()
    result.remind()
    local player, opponent = GetMainPlayer(), GetCurrentScene():GetOtherPlayer()
    if result.isTold() or not opponent or GetGameState() ~= E_FIGHTLOOP then
        return
    elseif not hasBegun then
        hasBegun = true
        opponent:SetCamp(FOES)
        opponent:ShowHpBar(true)
        StAAI(opponent)
    elseif player:GetHP() == 0 or opponent:GetHP() == 0 then
        fellAt = fellAt or GetCurTime()
        if GetCurTime() - fellAt > PAUSE then
            opponent:StopAAI()
            result.tell(SendNotifyToServer, "union_fight_over", json.encode({ player:GetHP() > 0 and 1 or 0 }), 1)
        end
    end
end
