-- A trial: one wave, and a time for it. The server hears how it ends.
require("public_lua/requests")
local enterRoad = require("scene_lua/road")
local result = require("scene_lua/result")
local suit = require("scene_lua/foes")
local json = require("public_lua/json")

local TIME = 180000                  -- ms
local GOALS = { [973] = { 62510, 62512 }, [978] = { 62513, 62515 }, [972] = { 62513, 62515 } }
-- Of the trials with ten stages: the variables that count those he has won.
local WON, STAGES = { [978] = "DW_TESTPLACE_EASY_STAGE", [972] = "DW_TESTPLACE_DIFF_STAGE" }, 10

local hasBegun, hasFallen

function Start()
    hasBegun, hasFallen = false, false
    local scene = GetCurrentScene()
    result.forget()
    enterRoad(3, -2)
    local won = WON[scene:GetSceneID()]
    if won then
        SetTestFinishStage(GetMainPlayer():GetVarInt(won), STAGES)
    end
end

function OnLoadFinish()
    suit(1)
end

local function finish(how)
    result.tell(SendNotifyToServer, how, json.encode({ math.floor((TIME - GetCurrentScene():GetSceneTime()) / 1000) }), 1)
end

-- What he said to his last death counts only once this one has asked him.
local function hasGivenUp()
    hasFallen = hasFallen or CheckUIPageVisible("failpage.xml")
    return hasFallen and GetIsGiveUpRelive()
end

function Update()
    result.remind()
    local scene = GetCurrentScene()
    if result.isTold() or GetGameState() ~= E_FIGHTLOOP then
        return
    end
    if not hasBegun then
        hasBegun = true
        SetBasicExerciseTime(TIME)
        local goal = GOALS[scene:GetSceneID()]
        OpenMaovingTargetPage1(goal[1], goal[2])
    elseif scene:GetCurRefreshNum() > 0 then
        finish("trial_won")
    elseif scene:GetSceneTime() == 0 or hasGivenUp() then
        finish("trial_lost")
    end
end
