-- What scripts ask of the server: s_x(...) sends the notification "x", with its arguments as a JSON array.
-- Whichever script requires this file has them all.
local json = require("public_lua/json")

local REQUESTS = {
    "SceneEscape",
    "StartSceneTime",
    "VITbuy",
    "addquest",
    "colddownskill",
    "compundgoods",
    "compundxs",
    "equipupstar",
    "inherit",
    "recover",
    "reliveEx",
    "savecurvarforever",
    "savevarint",
    "sellgoods",
    "shelloutquest",
    "simplebuymore",
    "takeupequip",
    "unlockbag",
    "upgradegoods",
    "upstar10",
}

for _, name in ipairs(REQUESTS) do
    _G["s_" .. name] = function(...)
        playernotify(name, json.encode({ ... }))
    end
end
