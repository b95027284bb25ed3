-- What the game and all other scripts have called for the screens, such as by g_wait.
require("interface/townspeople")
require("interface/first_evening")
require("interface/oracle")

-- What the main bar gets, and at which level the server opens it. The icon is of image set 0, unless another is named.
local FUNCTIONS = {
    {variable = "mainbar_hicon_1", level = 5, icon = 84, name = "成就"},
    {variable = "mainbar_hicon_2", level = 10, icon = 73, name = "帮会"},
    {variable = "mainbar_hicon_5", level = 20, icon = 71, name = "精灵"},
    {variable = "mainbar_hicon_9", level = 30, set = 64, icon = 80, name = "魂器"},
}

local function next_function()
    for _, entry in ipairs(FUNCTIONS) do
        if GetMainPlayer():GetVarInt(entry.variable) < 1 then
            return entry
        end
    end
end

-- Once a second while the town's bar is folded: what opens next.
function mainbar_function_open_check()
    local entry = next_function()
    if entry then
        SetMainBarGoneNengYuGaoInfo(entry.set or 0, entry.icon, entry.level .. "级开放", "tell_next_function")
    else
        SetMainBarGoneNengYuGaoInfo()
    end
end

function tell_next_function()
    local entry = next_function()
    if entry then
        TNotify3("升到" .. entry.level .. "级，就能打开" .. entry.name .. "。")
    end
end

-- How a stage ends. The last wave has fallen: the scene's script reports it once the loot is gathered. The tower and
-- the master's test have no stages.
local TOWER, MASTER_TEST = 994, 1114
local automatic  -- who has won his last stage by the automatic fight

function preonbattewin(scene)
    if scene == TOWER or scene == MASTER_TEST then
        return
    end
    automatic = GetIsAutoFight() and GetMainPlayer():GetID()
    GetCurrentScene():SetStopSceneTime(true)
    GetCurrentScene():AddScriptValue("won", 1)
end

-- In the next stage he goes on as he has won the last one, if everybody may fight automatically there.
function fight_as_before()
    local isOpen = GetReliveCostTable():cellToInt32(GetCurrentScene():GetSceneID(), "isautofight") > 0
    if isOpen and automatic == GetMainPlayer():GetID() then
        SetIsAutoFight(true)
    end
end

-- Time is up (1), or what was to be protected is lost (2). Everybody stands still.
function preonbattefailed(_, reason)
    GetCurrentScene():Sleep(-1)
    GetCurrentScene():SetMsgState(reason)
end

-- The server has settled it.
function onbattlewin()
    GetMainPlayer():StopAAI()
    OpenDaoshuOver(3)
end

-- Whoever has fought beside others in a trial has seen how they did: "1" when it was won.
function exercise_table_read(hasWon)
    OpenExerciseOverPage(tonumber(hasWon))
end

function Scene_Over_Return()
    ReturnToMainLoopGame()
end

-- A partner has come along.
function onPartnerEnterScene(id)
    StAAI(GetCurrentScene():FindMonsterById(id))
end

-- The plus that calls one has a name only while nobody comes along.
local NAME_OF_PLUS = 3000

function name_plus()
    local bar = GameManager:GetInstance():GetInterface():GetMercenaryNameBarPage()
    bar:GetControl(NAME_OF_PLUS):ShowWindow(GetMercenaryID1() == 0)
end

-- The first card that a player turns: any of the free row.
local FREE_ROW, TURNED = 20006, "guide_open_cards1001"

function guide_opencards1001scene()
    if GetMainPlayer():GetVarInt(TURNED) < 1 then
        g_waittouchguide("scorepage", FREE_ROW, 61904, -1, true, true, "guide_card_turned")
    end
end

function guide_card_turned()
    s_savevarint(TURNED, 1, 1)
end

-- The mall was opened at some goods, "monthcard:0", for a guide: it points at their button.
function guide_special_shoppinggood(goods)
    local name, tab = goods:match("(.+):(%d)")
    g_waittouchrectguide2(GetShoppingMallPageButtonRectByOrgName(name, tonumber(tab)), 61905, 10000, false, true)
end

local ANSWERS_WITHIN = 5000  -- ms
local mallAskedAt

local function isMallOpen()
    return GameManager:GetInstance():GetInterface():GetShoppingMallPage():IsVisible()
end

-- The mall has been asked for its materials, because the horcrux lacks one. Once it is open, a guide points there; when
-- it has closed, he is back at his horcrux.
local function point_at_material(goods)
    mallAskedAt = GetCurTime()
    g_wait(600, "await_mall", goods .. ":3")
end

function await_mall(goods)
    if isMallOpen() then
        g_wait(0, "guide_special_shoppinggood", goods)
    elseif GetCurTime() - mallAskedAt < ANSWERS_WITHIN then
        return g_wait(100, "await_mall", goods)
    end
    g_wait(0, "return_to_horcrux")
end

function return_to_horcrux()
    if isMallOpen() then
        g_wait(100, "return_to_horcrux")
    elseif GetGameState() == E_MAINLOOP and not ga.ui.Manager:GetInstance():GetPopUpDialog() then
        ShowWingUpdate()
    end
end

function hunqi_longjiao_buy_guide()
    point_at_material("hunqicailiao_huoyan")
end

function hunqi_bingshuang_buy_guide()
    point_at_material("hunqicailiao_bingshuang")
end

function hunqi_judu_buy_guide()
    point_at_material("hunqicailiao_judu")
end

function hunqi_leiting_buy_guide()
    point_at_material("hunqicailiao_leiting")
end

-- A guide that the goods table names: it leads to where goods can be had.
function GoToScene(map, scene)
    EnterScene(scene)
end

-- The same for equipment that is recommended beside what he wears.
huiqi_tuijian_Open_guanka = GoToScene

-- Guides that screens and the goods table name for what is drawn by lot, and for gold.
function LuckyDrawPageGuide()
    OpenLuckyDrawPage()
end

function open_summoning()
    OpenSpriteCollectPage()
end

function open_recharge()
    OpenCShoppingMallPage(0)
end

-- Guides that the career change names, for the conditions that aren't met yet: power, a level, moonlight, the trial.
local TRIAL = 1132

function guide_zhuanzhipage_show1()
    OpenHelpSystemPage()
end

function guide_zhuanzhipage_show2()
    OpenLittleMap(1)
end

function guide_zhuanzhipage_show3()
    OpenCShoppingMallPage(1)
end

function guide_zhuanzhipage_show4()
    EnterScene(TRIAL)
end

-- A first lesson, with one guide of each kind. Each step names the next.
local FOR_EVER = -1

function guide_first_steps()
    g_waittouchfunctionguide(0, 10629, FOR_EVER, "guide_name_card")
end

function guide_name_card()
    g_waittouchladdyguide(61901, FOR_EVER, true, 1, true, "simpleinfopage", 1000, "guide_goddess")
end

function guide_goddess()
    g_waittouchgodgirlguide("夜路还长，先跟着箭头试一试。", FOR_EVER, "guide_arrow")
end

function guide_arrow()
    g_waittouchrectguide(600, 170, 720, 250, 61902, FOR_EVER, true, true, "guide_farewell")
    g_setblackguidescreen()
end

-- The way to a task's goal.
local TRACKER_BUTTON = 4000

function guide_tracker()
    g_waittouchguide("minimappage", TRACKER_BUTTON, 61902, FOR_EVER, true, true, "")
    g_setblackguidescreen()
end

function guide_farewell()
    g_waitplayerormonstertalkend(0, 61903, 0, "EndTalk")
end

-- A mine of the scene has been touched, or somebody who stood behind it. One who mines already is told so.
function TouchMine(mine)
    if GetMainPlayer():GetIsMining() then
        RequestMiningInfo(mine:GetID())
    else
        g_waitmsgboxtouchback("要在这里挖矿吗？", -1, "RequestMiningInfo", tostring(mine:GetID()), "")
    end
end

-- What an activity's button does.
function guide_to_stages()
    OpenUI("worldmap")
end
