-- The activity bar of the towns. The game calls Start once, Check_AllActivitys every second while the bar is
-- seen, and an icon's own function when it is tapped.
local ICONS = 64
local NIGHT_ROAD, TO_FERRY, TO_MARKET = 1, 2, 3
local MARKET, FERRY, WILDS = 1000, 2000, 1001

function Start(bar)
    bar:SetFunctionIconWidHid(76, 8)
    bar:PushBackActivityInfo(TO_FERRY, ICONS, 1, 0, 0, "go_to_ferry")
    bar:PushBackActivityInfo(TO_MARKET, ICONS, 2, 0, 0, "go_to_market")
    bar:PushBackActivityInfo(NIGHT_ROAD, ICONS, 0, 0, 0, "walk_the_night_road")
end

function Check_AllActivitys(bar)
    local isInMarket = GetCurrentScene():GetSceneID() == MARKET
    bar:SetShowOut(TO_FERRY, isInMarket)
    bar:SetShowOut(TO_MARKET, not isInMarket)
    bar:SetShowOut(NIGHT_ROAD)
    bar:ExclamationPointTip_Any(NIGHT_ROAD, not bar:GetBeTouch(NIGHT_ROAD))
end

function go_to_ferry()
    EnterScene(FERRY)
end

function go_to_market()
    EnterScene(MARKET)
end

function walk_the_night_road()
    EnterScene(WILDS)
end
