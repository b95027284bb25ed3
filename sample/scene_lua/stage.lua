-- A stage in waves. The game places the first one and opens the road behind each; the next is this script's to place.
require("public_lua/requests")

local LOWEST, HIGHEST = -3.8, -1.15  -- of the road
local AMBUSH = 4                     -- so far into its stretch a wave waits
local PATIENCE = 8000                -- ms until it comes for one who lingers
local GATHERING = 4000               -- ms for the last loot
local FIRST_MONSTER, LAST_MONSTER = 9000, 9099
local WON = 0
local LONGEST_CHAPTER = 14
local EXPERIENCED = 10               -- level
local MERCY = 0.6                    -- the part of their attack that the monsters turn on those below it
local HARDER = 0.1                   -- of their health, from stage to stage of a chapter
local MODELS = { 1006, 2506, 2556, 4008, 4100, 4101 }  -- of hits, falls and loot: no skill loads them ahead

local wave = 0
local clearedAt
local hasBegun = false

function Start()
    local scene = GetCurrentScene()
    scene:SetMinPosY(LOWEST)
    scene:SetMaxPosY(HIGHEST)
    for _, model in ipairs(MODELS) do
        scene:AddPreLoadModelID(model)
    end
    GetMainPlayer():SetPosXY(3, -2)
end

-- How many times the health of level 1 suits this level. Newcomers gain little from their first levels.
local function strength(level)
    if level < EXPERIENCED then
        return 1 + (EXPERIENCED - 1) / 2 * ((level - 1) / (EXPERIENCED - 1)) ^ 2
    end
    return (level + 1) / 2
end

-- The monsters are as strong as whoever comes, and a little more so from stage to stage.
function OnLoadFinish()
    local level = GetMainPlayer():GetLevel()
    local place = GetCurrentScene():GetSceneID() % 100  -- in its chapter
    local growth = place <= LONGEST_CHAPTER and 1 + HARDER * (place - 1) or 1
    for id = FIRST_MONSTER, LAST_MONSTER do
        local monster = GetCurrentScene():GetMonsterByID(id)
        if monster then
            local health = math.floor(monster:GetMaxHP() * strength(level) * growth)
            monster:SetLevel(level)
            monster:SetMaxHP(health)
            monster:SetHP(health)
            if level < EXPERIENCED then
                monster:SetBaseAttack(math.floor(monster:GetBaseAttack() * MERCY))
            end
        end
    end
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
