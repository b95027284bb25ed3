-- A floor of the endless tower, as data/tower.xml has it. The server pays for those that are cleared.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")
local json = require("public_lua/json")

local FIRST_MONSTER = 1000
local HARDER = 0.03                  -- of their health, from floor to floor
local DELAYED, AFTER_KILLS = 3, 4    -- kinds of waves; others come at once

local floor, wave, began
local fallen, called = 0, 0

-- Behind the loading screen, and whenever the server lets another floor begin.
function Start()
    result.forget()
    enterRoad(3, -2)
    floor = GetMainPlayer():GetVarInt("T_SHOWFLOOR")
    wave, began, fallen, called = 1, nil, 0, 0
end

function OnMonsterDie()
    fallen = fallen + 1
end

-- One that would come later does so as soon as nobody is left.
local function isDue()
    local kind, value = GetFloorSatgeType(floor, wave), GetFloorSatgeValue(floor, wave)
    return fallen == called or
           (kind == DELAYED and GetCurTime() - began > value) or
           (kind == AFTER_KILLS and fallen >= value)
end

local function callWave()
    local count = GetFloorSatgeMonsterNumber(floor, wave)
    for i = 0, count - 1 do
        GetCurrentScene():ActiveMonster(GetFloorSatgeMonsterObjectID(floor, wave, i))
    end
    called = called + count
    wave = wave + 1
end

function Update()
    result.remind()
    if result.isTold() or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if not began then
        began = GetCurTime()
        SetIsAutoFight(GetIsAutoFight())  -- as on the floor before
        suit(1 + HARDER * (floor - 1), FIRST_MONSTER)
    end
    if wave <= GetFloorSatgeSize(floor) then
        if isDue() then
            callWave()
        end
    elseif fallen >= called then
        result.tell(SendNotifyToServer, "tower_cleared", json.encode({ floor }), 1)
    end
end
