-- The overlord's fight. The server leads it and calls these functions, each with a JSON text.
require("public_lua/requests")
require("scene_lua/companions")
local enterRoad = require("scene_lua/road")
local json = require("public_lua/json")

local OVERLORD = 3  -- a camp
local REACH, ACROSS = 2.5, 1  -- of blows, along the road and across it
local HARDENED, BY = 12, 0.6  -- a buff, its share of each blow
local BEAT = 500  -- ms

local fighters, toldAt = {}, 0

function Start()
    enterRoad(5, -2.5)
    fighters, toldAt = {}, 0
end

-- A fight begins between these. The server keeps their health from now on.
function begin(ids)
    fighters, toldAt = json.decode(ids), 0
    local healths = {}
    for _, id in ipairs(fighters) do
        local fighter = GetCurrentScene():GetPlayerByID(id)
        if fighter then
            table.insert(healths, { id, fighter:GetMaxHP() })
        end
    end
    SendNotifyToServer("overlord_healths", json.encode(healths), 1)
end

local function isNear(one, other)
    return math.abs(one:GetPosX() - other:GetPosX()) < REACH and math.abs(one:GetPosY() - other:GetPosY()) < ACROSS
end

-- The overlord and those near him hurt each other. The server takes little for a blow of one whom nobody plays: the
-- numbers over the heads have to be as small.
local function tellNear(overlord)
    local isPlayed = overlord:GetID() == GetMainPlayer():GetID()
    local near = {}
    for _, id in ipairs(fighters) do
        local fighter = GetCurrentScene():GetPlayerByID(id)
        if fighter and id ~= overlord:GetID() then
            if not isPlayed then
                fighter:AddBufferEx(HARDENED, BY, 2 * BEAT)
            end
            if isNear(fighter, overlord) then
                table.insert(near, id)
            end
        end
    end
    SendNotifyToServer("overlord_near", json.encode(near), 1)
end

function Update()
    local overlord = GetCurrentScene():GetFirstPlayer(OVERLORD)
    if overlord and GetCurTime() - toldAt > BEAT then
        toldAt = GetCurTime()
        tellNear(overlord)
    end
end

-- Who has felled whom, who was the overlord, and how many the victor has felled.
function fell(text)
    AddBaWangKillerInfo(unpack(json.decode(text)))
end

-- How many his side has felled, and how many the other one.
function count(text)
    AddBaWangKillInfo(unpack(json.decode(text)))
end

function over(table)
    OpenBawangCaculatePage(table)
end
