-- The activity bar of the towns: a row of icons, some of which unfold a group of others. The game calls Start once,
-- Check_AllActivitys every second while the bar is seen, and an icon's own function when it is tapped.
local ICONS = 64
local NIGHT_ROAD, TO_FERRY, TO_MARKET = 100, 1, 2
local DAILY, GIFTS, SHOPS, TRIALS = 3, 4, 5, 6
local MARKET, FERRY = 1000, 2000

-- The icons of the groups, a row each, in the order in which they are seen; a group has room for 18.
--   icon   its number in image set 64, which is the activity's id too
--   open   a keyword of OpenUI, or a function
--   shown, marked   functions that say whether it is there (otherwise it always is) and whether it wants attention
local ENTRIES = {
    {icon = 11, group = DAILY, open = "dailytaskpage",
     marked = function() return GetMainPlayer():GetIsHvaeDailyTaskCanShellout() end},
    {icon = 12, group = DAILY, open = "bountymission",
     marked = function() return GetMainPlayer():GetVisableHuntTaskState() == 2 end},
    {icon = 15, group = DAILY, open = function() OpenQIFUPage(nil) end},
    {icon = 10, group = DAILY, open = "huodong"},
    {icon = 13, group = DAILY, open = OpenGameActivity, marked = IsHaveActivityRewardCanRecieve},
    {icon = 16, group = DAILY, open = OpenHelpSystemPage},
    {icon = 76, group = DAILY, open = function() g_wait(0, "open_oracle") end},
    {icon = 21, group = DAILY, open = function() OpenInviteFriendsPage() end,
     marked = function() return GetMainPlayer():GetVarInt("INVITE_REWARD_WAITS") > 0 end},
    {icon = 35, group = GIFTS, open = function() OpenNewShouChongPage(1) end},
    {icon = 38, group = GIFTS, open = function() SendNotifyToServer("showmonthcard", "", 1) end,
     marked = function()
         local player = GetMainPlayer()
         return player:GetVarInt("DW_MONTHCARD") > 0 and player:GetVarInt("DW_GET_MONTHCARD_REWARD") == 0
     end},
    {icon = 41, group = GIFTS, open = function() OpenVipPage() end},
    {icon = 36, group = GIFTS, open = OpenDailyChargeActivityPage, shown = IsDailyChargeOpen,
     marked = CheckDailyChargeCanGetReward},
    {icon = 42, group = GIFTS, open = function() GameManager:GetInstance():OpenShouchongPage() end,
     shown = function() return GetMainPlayer():GetVarInt("DW_FIRST_CHARGE") < 1 end},
    {icon = 50, group = SHOPS, open = function() OpenCShoppingMallPage(1) end},
    {icon = 51, group = SHOPS, open = function() OpenBlackShoppingPage(false, false) end},
    {icon = 53, group = SHOPS, open = function() OpenScoresShoppingPage(0) end},
    {icon = 54, group = SHOPS, open = function() OpenUnionShoppingPage(false, false, nil) end},
    {icon = 56, group = SHOPS, open = function() OpenCShoppingMallPage(0) end},
    {icon = 14, group = DAILY, open = "signday",
     marked = function() return GetMainPlayer():GetVarInt("SIGN_DAY") == 0 end},
    {icon = 30, group = GIFTS, open = "allgiftbag", marked = function() return GetIsHaveGiftCanGet() end},
    {icon = 31, group = GIFTS, open = function() OpenLuckyDrawPage() end},
    {icon = 32, group = GIFTS, open = function() OpenSevenDaysGiftPage() end, shown = function() return IsSevenDaysGiftOpen() end,
     marked = function() return IsHasSevenDayTaskFinished() end},
    {icon = 33, group = GIFTS, open = function() OpenKorvanLevelGiftBagPage() end,
     marked = function() return IsHaveLevelGiftCanBuy() end},
    {icon = 34, group = GIFTS, open = function() OpenGrowUpPlanPage() end, shown = function() return IsGrowUpPlanOpen() end,
     marked = function() return GetIsHaveGrowUpPlanActivityCanGet() end},
    {icon = 37, group = GIFTS, open = function() OpenFiveGodOfWealthPage() end,
     shown = function() return CheckShowFiveGodIcon() end},
    {icon = 60, group = TRIALS, open = "worldmap"},
    {icon = 73, group = TRIALS, open = "teamcopyroomselect"},
    {icon = 75, group = TRIALS, open = "jiguancheng"},
    {icon = 61, group = TRIALS, open = function() OpeneExerciseBrows() end},
    {icon = 77, group = TRIALS, open = function() OpenNewHuoDongPage(0) end},
    {icon = 62, group = TRIALS, open = function() OpenNewHuoDongPage(1) end},
    {icon = 63, group = TRIALS, open = OpenFightBossPage},
    {icon = 66, group = TRIALS, open = function() OpenWujinshilianPage() end},
    {icon = 71, group = TRIALS, open = "unionexercisepage"},
    -- It takes four skills.
    {icon = 72, group = TRIALS, open = function() OpenMasterTestPage() end,
     shown = function() return GetMainPlayer():GetLevel() >= 10 end},
    {icon = 70, group = TRIALS, open = function() OpenThousandKillPage() end},
    {icon = 79, group = TRIALS, open = function() OpenBeatingMasterPlannerPage() end},
    {icon = 68, group = TRIALS, open = OpenYundartPage},
    {icon = 69, group = TRIALS, open = OpenPlunderdartPage},
    {icon = 74, group = TRIALS, open = function() OpenBasicExercise(960) end},
}

local A_LINE, LINES = 6, {10001, 10002, 10003}
local bar, isFilled, unfolded, role

local function show()
    local isUsed, isMarked = {}, {}
    for _, entry in ipairs(ENTRIES) do
        local isShown = not entry.shown or entry.shown()
        local wants = isShown and entry.marked ~= nil and entry.marked()
        bar:SetShowOut(entry.icon, isShown and entry.group == unfolded)
        bar:ExclamationPointTip_Any(entry.icon, wants)
        isUsed[entry.group] = isUsed[entry.group] or isShown
        isMarked[entry.group] = isMarked[entry.group] or wants
    end
    for group = DAILY, TRIALS do
        bar:SetShowOut(group, isUsed[group] == true)
        bar:ExclamationPointTip_Any(group, isMarked[group] == true)
    end
end

local function unfold(group)
    unfolded = group ~= unfolded and group or nil
    show()
end

local function open(entry)
    unfold(nil)
    if type(entry.open) == "string" then
        OpenUI(entry.open)
    else
        entry.open()
    end
end

-- The lines can only be found once the bar stands.
local function fill()
    isFilled = true
    local count = {}
    for _, entry in ipairs(ENTRIES) do
        local place = count[entry.group] or 0
        count[entry.group] = place + 1
        _G["open_" .. entry.icon] = function() open(entry) end
        bar:PushBackActivityInfo2(entry.icon, ICONS, entry.icon, 0, 0, "open_" .. entry.icon, "", "luaactivitypage.xml",
                                  LINES[math.floor(place / A_LINE) + 1], 0)
    end
end

function Start(page)
    bar = page
    bar:SetFunctionIconWidHid(76, 8)
    bar:PushBackActivityInfo(NIGHT_ROAD, ICONS, 0, 0, 0, "walk_the_night_road")
    bar:PushBackActivityInfo(TO_FERRY, ICONS, 1, 0, 0, "go_to_ferry")
    bar:PushBackActivityInfo(TO_MARKET, ICONS, 2, 0, 0, "go_to_market")
    for group = DAILY, TRIALS do
        _G["unfold_" .. group] = function() unfold(group) end
        bar:PushBackActivityInfo(group, ICONS, group, 0, 0, "unfold_" .. group)
    end
end

function Check_AllActivitys()
    if role ~= GetMainPlayer():GetID() then  -- another one begins with a folded bar
        role, unfolded = GetMainPlayer():GetID(), nil
    end
    local isInMarket = GetCurrentScene():GetSceneID() == MARKET
    bar:SetShowOut(TO_FERRY, isInMarket)
    bar:SetShowOut(TO_MARKET, not isInMarket)
    bar:SetShowOut(NIGHT_ROAD)
    bar:ExclamationPointTip_Any(NIGHT_ROAD, not bar:GetBeTouch(NIGHT_ROAD))
    if not isFilled then
        fill()
    end
    show()
end

function go_to_ferry()
    EnterScene(FERRY)
end

function go_to_market()
    EnterScene(MARKET)
end

function walk_the_night_road()
    OpenUI("worldmap")
end
