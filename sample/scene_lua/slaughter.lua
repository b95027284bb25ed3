-- A slaughter: a crowd, and a time to fell as many as one can. The red ones are the key monsters.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")

local TIME = 120000                  -- ms
local CROWD, FIRST, EVERY = 25, 9011, 5
local LEVELS = { [984] = 1, [985] = 2, [986] = 3 }

local fallen, keys, hasBegun

function Start()
    fallen, keys, hasBegun = 0, 0, false
    result.forget()
    enterRoad(3, -2)
end

function OnLoadFinish()
    suit(0.4)
end

-- The player has read what he has to do.
function timestart()
    hasBegun = true
    SetBasicExerciseTime(TIME)
end

function OnMonsterDie(id)
    if result.isTold() then
        return
    end
    fallen = fallen + 1
    if (id - FIRST) % EVERY == EVERY - 1 then
        keys = keys + 1
    end
    SetSlayBeastNum(fallen, keys)
end

function Update()
    result.remind()
    if result.isTold() or not hasBegun or (fallen < CROWD and GetCurrentScene():GetSceneTime() > 0) then
        return
    end
    local player = GetMainPlayer()
    result.tell(player.slaybeast_sceneover, player, fallen, keys, LEVELS[GetCurrentScene():GetSceneID()])
    GetCurrentScene():KillAllMonster(false, false)
end
