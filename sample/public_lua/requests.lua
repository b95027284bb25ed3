-- What scripts ask of the server: s_x(...) sends the notification "x", with its arguments as a JSON array.
-- Whichever script requires this file has them all.
local json = require("public_lua/json")

local REQUESTS = {
    "Request_Block_Friend",
    "Recieve_Activity_Reward",
    "BuyPlaceNum",
    "BuyLvGiftBag",
    "SceneEscape",
    "StartSceneTime",
    "VITbuy",
    "addquest",
    "addskill",
    "bosschoujiang",
    "buyblackgood",
    "buygoods",
    "buygoodscostscore",
    "buygoodscostsgold",
    "buyhunttask",
    "buymaterialgoods",
    "buyuniongood",
    "buyvipgood",
    "bzzch",
    "bzzchBossTime",
    "cleanwashlock",
    "colddownskill",
    "compundgoods",
    "compundxs",
    "continuetower",
    "convertgoods",
    "daoshishilian",
    "daoshishilian_saveocc",
    "delpickupgoods",
    "equipuplevellimit",
    "equipupstar",
    "finishzzd",
    "getunionbattledata",
    "getunionbattleisopen",
    "inherit",
    "inlargepickupgoods",
    "inlaygem",
    "onceChallenge",
    "onceChallenge_money",
    "payladdercount",
    "openkilloverlottery",
    "payslaybeast",
    "prayreward",
    "recover",
    "relivehire",
    "reliveEx",
    "remove",
    "requestblackshoppinginfo",
    "requestbuyzzdnumber",
    "requestconvertshopinfo",
    "requestscoreshoppinginfo",
    "requestshoppinginfo",
    "requestunionshoppinginfo",
    "resetChallenge",
    "rewardAchievement",
    "rewardsign",
    "savecurvarforever",
    "savevarint",
    "sellgoods",
    "setchoosemercenary",
    "setskillpos",
    "shelloutquest",
    "shiftocc",
    "simplebuymore",
    "sprite_sell",
    "spritecollect",
    "takeupequip",
    "takevit",
    "unlockbag",
    "updateskill",
    "upgradegoods",
    "upstar10",
}

for _, name in ipairs(REQUESTS) do
    _G["s_" .. name] = function(...)
        playernotify(name, json.encode({ ... }))
    end
end

-- Up to four gems by name, of which some may be nil; or a gem, what it may become, their number, type and 0.
function s_compundgem(...)
    local gems = {}
    for i = 1, select("#", ...) do
        gems[i] = select(i, ...) or ""
    end
    playernotify("compundgem", json.encode(gems))
end
