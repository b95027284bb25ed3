-- The overlord's fight. The server leads it and calls these functions, each with a JSON text.
require("public_lua/requests")
require("scene_lua/companions")
local enterRoad = require("scene_lua/road")
local json = require("public_lua/json")


function Start()
    enterRoad(5, -2.5)
end

-- A fight begins between these. The server keeps their health from now on.
function begin(ids)
    local healths = {}
    for _, id in ipairs(json.decode(ids)) do
        local fighter = GetCurrentScene():GetPlayerByID(id)
        if fighter then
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
