-- A spider cave: all who dwell there at once, and a time for them. Each one that falls brings a part of what the cave
-- promises.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")

local TIME = 120000                  -- ms
local DWELLERS = 10
local BEATEN, LOST = 2, 6            -- of the tallies

local fallen, hasBegun

-- What he has earned by now, in the order of the table.
local function prizes()
    local promised = GetSpiderCavesTable():cell(GetCurrentScene():GetSceneID(), "Output")
    local earned = {}
    for key, count in promised:gmatch("([%w_]+)#(%d+)") do
        table.insert(earned, { key = key, count = math.floor(tonumber(count) * fallen / DWELLERS) })
    end
    return earned
end

function Start()
    fallen, hasBegun = 0, false
    result.forget()
    enterRoad(3, -2)
end

function OnLoadFinish()
    GetCurrentScene():CreateMonsterByStage()
    suit(1)
end

-- The player has read what he has to do.
function timestart()
    hasBegun = true
    SetBasicExerciseTime(TIME)
    SendNotifyToServer("cave_entered", "", 1)
end

-- Those who are left when the time is up don't count.
function OnMonsterDie()
    if result.isTold() then
        return
    end
    fallen = fallen + 1
    for _, prize in ipairs(prizes()) do
        if prize.key == "exp" then
            GetCurrentScene():AddScriptValue("EXP_ZZD", prize.count)
        end
    end
    SetSpiderCavesCompleteness(math.floor(fallen * 100 / DWELLERS))
end

function Update()
    result.remind()
    local left = GetCurrentScene():GetSceneTime()
    if result.isTold() or not hasBegun or (fallen < DWELLERS and left > 0) then
        return
    end
    local player = GetMainPlayer()
    result.tell(player.zzd_sceneover, player)
    GetCurrentScene():KillAllMonster(false, false)
    for _, prize in ipairs(prizes()) do
        RewardObtain(prize.key, prize.count)
    end
    if fallen == 0 then
        OpenTally(LOST, TIME - left, 0, "", "")
    else
        OpenTally(BEATEN, TIME - left, 0, "", "zzd_end")
    end
end
