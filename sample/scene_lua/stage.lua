-- A stage in waves. The game places the first one and opens the road behind each; the next is this script's to place.
require("public_lua/requests")
require("scene_lua/companions")
local enterRoad = require("scene_lua/road")
local suit = require("scene_lua/foes")

local AMBUSH = 4                     -- so far into its stretch a wave waits
local PATIENCE = 8000                -- ms until it comes for one who lingers
local GATHERING = 4000               -- ms for the last loot
local WON = 0
local LONGEST_CHAPTER = 14
local HARDER = 0.05                  -- of their health, from stage to stage of a chapter
local MODELS = { 1006, 2506, 2556, 4008, 4100, 4101 }  -- of hits, falls and loot: no skill loads them ahead

local wave, clearedAt, hasBegun

-- The next fight in the same scene may go on with this script: all that it remembers begins anew here.
function Start()
    wave, clearedAt, hasBegun = 0, nil, false
    local scene = GetCurrentScene()
    for _, model in ipairs(MODELS) do
        scene:AddPreLoadModelID(model)
    end
    enterRoad(3, -2)
end

function OnLoadFinish()
    local place = GetCurrentScene():GetSceneID() % 100  -- in its chapter
    suit(place <= LONGEST_CHAPTER and 1 + HARDER * (place - 1) or 1)
end

local function awaitPlayer(scene, waited)
    if GetMainPlayer():GetPosX() > scene:GetNextMinPosX() + AMBUSH or waited > PATIENCE then
        wave, clearedAt = scene:GetCurRefreshNum(), nil
        scene:ShowGo(0)
        scene:CreateMonsterByStage()
    end
end

local function gatherLoot(scene, waited)
    scene:KillAllMonster()
    if not scene:CheckIsGoodsPick() or waited > GATHERING then
        scene:AddScriptValue("won", 0)
        scene:SetMsgState(WON)
    end
end

function Update()
    local scene = GetCurrentScene()
    -- Guides can't begin before one has arrived.
    if not hasBegun and GetGameState() == E_FIGHTLOOP then
        hasBegun = true
        DoGamePromptGuide("fight_as_before")
        DoGamePromptGuide("first_fight")
    end
    if scene:GetCurRefreshNum() <= wave then
        return
    end
    clearedAt = clearedAt or GetCurTime()
    scene:PickupAllGoods()
    if scene:GetCurRefreshNum() < scene:GetCurSceneRefresh() then
        awaitPlayer(scene, GetCurTime() - clearedAt)
    elseif scene:GetScriptValue("won") == 1 then
        gatherLoot(scene, GetCurTime() - clearedAt)
    end
end
