-- The overlord's fight. The server leads it and calls these functions, each with a JSON text.
require("public_lua/requests")
require("scene_lua/companions")
local enterRoad = require("scene_lua/road")
local json = require("public_lua/json")

local OVERLORD = 3  -- a camp
local HARDENED, BY, FIGHT = 12, 0.8, 60000  -- a buff, its share of each blow, ms

function Start()
    enterRoad(5, -2.5)
end

-- A fight begins between these. The server keeps their health from now on, and takes little of it for a
-- blow of the overlord: the numbers over the heads have to be as small.
function begin(ids)
    local healths = {}
    for _, id in ipairs(json.decode(ids)) do
        local fighter = GetCurrentScene():GetPlayerByID(id)
        if fighter then
            if fighter:GetCamp() ~= OVERLORD then
                fighter:AddBufferEx(HARDENED, BY, FIGHT)
            end
            table.insert(healths, { id, fighter:GetMaxHP() })
        end
    end
    SendNotifyToServer("overlord_healths", json.encode(healths), 1)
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
