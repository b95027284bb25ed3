-- Runs twice, each time with globals of its own: as the script that the whole game shares, and as the main player's,
-- whose functions the server calls by name. Nothing may wait while the file itself runs.
local json = require("public_lua/json")
require("public_lua/requests")
require("public_lua/skills")

local SHADOW, FOOT_RING = 2001, 2803
local AUTO_FIGHT_RIGHT = 15
local FLOOR_IS_CLEAR = 3  -- a kind of tally

function PreLoadModelBeforeEnterScene()
    local scene = GetCurrentScene()
    if scene then
        scene:AddPreLoadModelID(SHADOW)
        scene:AddPreLoadModelID(FOOT_RING)
    end
end

-- The server has given a task, or taken it.
function addquest(task)
    GetMainPlayer():AddQuest(task)
end

function shelloutquest(task)
    GetMainPlayer():ShellOutQuest(task)
end

-- A touch on a task that a screen leads to opens that, and gives 1.
local ASKS_FOR_BOUNTY = 300003

function special_task_touch(task)
    if task ~= ASKS_FOR_BOUNTY or GetMainPlayer():GetVarInt("bounty_done") > 0 then
        return 0
    end
    OpenBountyMissionPage()
    return 1
end

-- He has taken all free bounties of the day: the next one has a price. Its answer comes to interface/CommonPage.lua, whose
-- s_buyhunttask pays at once.
local ONE_MORE_BOUNTY = 60859

function s_buyhunttask()
    local price = GetHunterTaskBuyTable():cellToInt32(GetMainPlayer():GetVarInt("HUNTTASK_BUY") + 1, "price")
    g_waitmsgboxtouchback(string.format(GetStringByID(ONE_MORE_BOUNTY), price), -1, "s_buyhunttask", "", "")
end

-- What a bounty brings, by the player's level, the factor of its stars and its own, in ten thousandths. The task page
-- reckons with this level at least, and so does everybody else.
local LOWEST_BOUNTY_LEVEL = 17

local function bounty_level(level)
    return math.max(level, LOWEST_BOUNTY_LEVEL)
end

function hunttask_getmoneynum(level, factor, share)
    return math.floor(bounty_level(level) * 40 * factor * share / 10000)
end

function hunttask_getmohunnum(level, factor, share)
    return math.floor(bounty_level(level) / 5 * factor * share / 10000)
end

function hunttask_getjinglingkouliangnum(level, factor, share)
    return math.floor(bounty_level(level) / 5 * factor * share / 10000)
end

-- The server tells him something: a text, and a number for its place.
function told(text)
    local id, number = text:match("(%d+) (%d+)")
    TNotify3(string.format(GetStringByID(tonumber(id)), tonumber(number)))
end

-- The server has given one of the day's rewards.
function collected()
    FreshTaskPage()
    FreshGiftListPageGiftByIndex(0)
end

-- It opens a gift, "dew:2@money:800", and gives what lies in it.
function opened(goods)
    for key, count in goods:gmatch("([%w_]+):(%d+)") do
        AddLiBaoGoods(key, tonumber(count))
    end
    OpenLiBaoPage()
end

-- It has drawn for him, {"goodsarray": [{"goodsname": "dew", "goodsnum": 2}]}.
function drawn(goods)
    GetLuckDrawGoods(goods)
end

-- Which VIP level the plan for growing up takes, and how much gold.
function c_checkbuycommercialactivitylevel(plan)
    return 1
end

function c_checkbuycommercialactivityneedgold(plan)
    return 888
end

-- He has paid with real money, for so much experience of a VIP who had this much.
function charged(text)
    local amount, before = text:match("(%d+) (%d+)")
    local level = GetMainPlayer():GetVipLevel()
    InitChargeSuccessData(GetStringByID(180645), level, tonumber(before), tonumber(amount))
end

-- From this level on the tracker shows circle tasks.
function check_showcircletask_level()
    return 18
end

-- The most points that an overlord's fights bring in a day.
function c_check_day_maxhonor()
    return 300
end

-- Every stage of ours lets him drink.
function s_CheckShowAddHp()
end

-- How many wings there are, in how many pages and with how many advances, and the last level of the horcrux.
function GetWingMaxNum()
    return 8
end

function GetWingPageMaxNum()
    return 2
end

function GetWingAdvanceMaxNum()
    return 6
end

function GetMaxHorcruxLevel()
    return 3010
end

-- How many rows of the salary's table are in use.
function GetCommodityMaxNum()
    return 8
end

-- The player has fallen. Every stage of ours lets him buy his life back.
function s_FailPageSetData()
end

function c_checkopenautofight()
    return CheckVipFunction(AUTO_FIGHT_RIGHT, 0) and 1 or 0
end

-- The server has heard how a fight has ended: the answer to scene_lua/result.lua.
function result_heard(number)
    local scene = GetCurrentScene()
    if scene then
        scene:AddScriptValue("result_heard", tonumber(number))
    end
end

-- A trial has ended: 1 when it is won. Where several have fought there is a table first.
local SHOWS_TABLE = 6  -- seconds

function OnExerciseOver(hasWon, hasTable)
    if hasTable == 1 then
        OpenYonghengshouweiscorepage(SHOWS_TABLE)
        g_wait(SHOWS_TABLE * 1000, "exercise_table_read", tostring(hasWon))
    else
        OpenExerciseOverPage(hasWon)
    end
end

-- The server lets him go through the trial place anew.
function place_reset()
    if CheckUIPageVisible("testplacepage.xml") then
        OpenTestPlacePage()
    end
end

-- Where the cards of the hubs lead.
function play_barrels()
    OpenUI("jiguancheng")
end

function play_guard()
    OpenBasicExercise(979)
end

function play_idle()
    RequestGuaJi(0)
end

function play_tower()
    OpenWujinshilianPage()
end

function play_ladder()
    EnterScene(1109)
end

function play_arena()
    OpenUI("thearenadirect")
end

play_ground = OpenTestPlacePage
play_caves = OpenSpiderCavesPage
play_slaughter = OpenLimitKillPage
play_hunt = RequestEnterHuntScene
play_bosses = OpenFightBossPage
play_escort = OpenYundartPage
play_plunder = OpenPlunderdartPage

-- The server says that all bosses can be fought now.
function bosses_open()
    InitFightBossData(1, 1, 1)
end

-- In how many seconds the timed boss comes, and who has beaten him how often: [[calling, has a new career, name, power, id,
-- score, 0, rank], ...].
function timed_boss_comes(seconds)
    GetBzzchBossTime(tonumber(seconds))
end

function timed_boss_ranks(list)
    for _, row in ipairs(json.decode(list)) do
        SetBeatingMasterPlannerData(unpack(row))
    end
end

-- The page takes each kind of goods once, so those that are listed twice are added up.
local function tally(kind, rewards, line)
    local counts = {}
    for key, count in rewards:gmatch("([%w_]+):(%d+)") do
        counts[key] = (counts[key] or 0) + tonumber(count)
    end
    for key, count in pairs(counts) do
        RewardObtain(key, count)
    end
    OpenTally(kind, 0, line)
end

-- A boss has fallen, and leaves this: "exp:3000@gift_box:1"; nothing once the day's rewards are used up.
local LEAVES_THESE, LEAVES_NOTHING = 199419, 199420

function boss_fallen(loot)
    tally(5, loot, loot == "" and LEAVES_NOTHING or LEAVES_THESE)
end

-- The server has paid for a floor of the tower: "exp:360@money:240".
function climbed(rewards)
    tally(FLOOR_IS_CLEAR, rewards, 0)
end

-- Its answer to a sweep, with the time for five floors, and to a new beginning.
function swept(text)
    local answer, pace, all = text:match("(%d+) (%d+) (%d)")
    Tower_OnceChallenge(tonumber(answer), tonumber(pace), all == "1")
end

function tower_reset(answer)
    Tower_ResetChallenge(tonumber(answer))
end

-- The server has granted a recovery: half of what he can have, and more for a VIP.
function recovered()
    local player = GetMainPlayer()
    local part = 0.5 * (1 + player:GetRecoverAddon())
    local health, mana = player:GetHP(), player:GetMP()
    player:SetHP(health + math.floor(player:GetMaxHP() * part))
    player:SetMP(mana + math.floor(player:GetMaxMP() * part))
    SetRenderAddHPMP(player:GetHP() - health, player:GetMP() - mana)
end

-- The server has taken the gold for it.
function angered()
    GetMainPlayer():SetNq(GetMainPlayer():GetMaxNq())
end

-- In every frame of a fight: who comes along, or 0.
local companion

function c_check_yongbingstate(id)
    if id ~= companion then
        companion = id
        DoGamePromptGuide("name_plus")
    end
end

-- The server has taken the gold for calling a fallen companion back.
function companion_saved(id)
    ReLiveMercenary(tonumber(id))
end

-- How a try at a star has ended: "1", "" or, when all are over, "stop".
function starred(result)
    if result == "stop" then
        SetChongXingResultNotice(result)
        return
    end
    local isSuccess = result == "1"
    PlayChongXingEffect(isSuccess)
    SetChongXingResultNotice(GetStringByID(isSuccess and 199767 or 199768))
end

-- A piece has taken over what was done to the worn one: now it is worn.
function inherited(uuid)
    PlayInheritSuccEffect(true, uuid)
end

-- The server has put a gem into a hole of the piece that is shown, or has taken it out.
function inlaid(hole)
    PlayInlaySuccEffect(tonumber(hole))
end

function removed(hole)
    PlayInlaySuccEffect(tonumber(hole), true)
end

-- It has made one gem of several, or "" when that failed.
function composed(gem)
    if gem == "" then
        TNotify3(GetStringByID(199786))
    end
    SetStoneResult(gem)
    FrushGoodList()
end

-- The same for gems of one kind: 1, or 0 when that failed.
function combined(result)
    SetGemResult(tonumber(result))
end

-- A piece of equipment has become that of the next level.
function raised()
    PlayGoodsLimitUpEffect()
end

-- The server has listed what the mall sells.
function listed(goods)
    InitItemTowerData(goods)
end

-- It lets him take the gold of his month card: how much, and for how many days it runs.
function month_card(text)
    local gold, days = text:match("(%d+) (%d+)")
    OpenGetMonthCardReward(1, tonumber(gold), tonumber(days), 0, 0, 0)
end

-- He has none.
function no_month_card()
    OpenShoppingMallPageByGoods("monthcard", 0)
end

-- It has lent him a VIP level, for so many days.
function vip_lent(text)
    local level, days = text:match("(%d+) (%d+)")
    OpenVipNotifyPage(tonumber(level), tonumber(days))
end

-- After so many draws of a sprite the next one surely brings a fine one.
function check_spritecollect_maxluckytime()
    return 9
end

-- The experience that a sprite gets of one piece: 1 to 3, the better food later.
function c_check_jlkladdexp(food)
    return ({ 10, 50, 250 })[food] or 0
end

-- No task of ours asks for a new sprite, or for one that has grown.
function CheckAddSpiritTask()
end

function CheckFeedSpiritTask(level, stars, hasNextColour)
end

-- For tracks: "server call autofight".
function autofight()
    StAAI(GetMainPlayer())
end

-- For tracks: "server call touch_activity 11". An icon of the activity bar, wherever it is.
function touch_activity(id)
    TouchActivityByID(tonumber(id))
end

-- For tracks: "server call visit". Another player's card opens.
function visit()
    RequestPlayerInfoByIdAndType(0, "陆青崖", 0)
end

-- For tracks: "server call lesson".
function lesson()
    DoGamePromptGuide("guide_first_steps")
end

-- For tracks: "server call lead".
function lead()
    DoGamePromptGuide("guide_tracker")
end

-- How many other players the settings can show: at least (0) and at most (1).
function c_check_screenshowplayernum(limit)
    return limit == 0 and 0 or 20
end

-- In which channels (1 world, 2 private, 4 union) he may speak with his voice.
function c_check_iscansendvoicemsg(channel)
    return 1
end

-- The server has stopped passing on what this player says, or does so again.
function blocked(name)
    GetMainPlayer():SaveBlockedPlayer(name)
end

function unblocked(name)
    GetMainPlayer():DeleteSavedBlockedPlayer(name)
end

-- How often he may still give something in the hall of his union today.
function c_check_union_bulid_donate_num()
    return math.max(3 - GetMainPlayer():GetVarInt("UNION_DONATE_NUM"), 0)
end

-- What the members of a union do together: whether the battle is on, and who won the last one.
function union_activities(text)
    local battle = json.decode(text)
    SetUnionBattleIsOpen(battle.open)
    SetUnionBattleLastData(battle.union, battle.fighter)
    OpenUnionActivitiesPage()
end

-- Who leads in the battle of the unions.
function union_battle_led(text)
    local leader = json.decode(text)
    SetUnionBattleTheFirstPlayer(leader.first)
    SetTheFirstPlayerUnionName(leader.union)
    SetTheFirstPlayerPoints(leader.points)
end

-- The battle opens with this.
function union_battle(text)
    local battle = json.decode(text)
    SetUnionBattleIsOpen(battle.open)
    SetUnionBattleAutoMatch(false)
    SetUnionBattleBalanceLeftTime(battle.seconds)
    SetUnionBattleNextLeftTime(battle.seconds)
    OpenUnionBattlePage()
end

function union_exercises()
    OpenUnionHuoDongPage()
end

-- The button of a notice.
function open_activities()
    OpenGameActivity()
end

-- Where the daily guide leads.
for place, screen in pairs({
    bag = "packpage",
    bounties = "bountymission",
    daily_tasks = "dailytaskpage",
    forge = "itemupgrade",
    skills = "skill",
    spirits = "spirit",
    stages = "worldmap",
    tasks = "taskpage",
}) do
    _G["guide_to_" .. place] = function() OpenUI(screen) end
end

function guide_to_activities()
    OpenGameActivity()
end

-- To people of the market, by their rows in the table of monsters.
function guide_to_lamps()
    GetMainPlayer():AutoGotoNpcByID(101)
end

function guide_to_tales()
    GetMainPlayer():AutoGotoNpcByID(102)
end

function guide_to_ferry()
    EnterScene(2000)
end

function guide_to_prayer()
    OpenQIFUPage(nil)
end

-- How the player stands in the ranked arena. The first time this leads there; after a bout he begins anew.
local ARENA = 1110

function arena_lobby(standing)
    OpenOnlinePkPage(standing)
    if GetCurrentScene():GetSceneID() == ARENA then
        EnterScene(ARENA)
    end
end

-- A bout there is over.
function arena_fought(result)
    ShowJingJiChangHpPage(0)
    OpenOnlinePkOverPage(result)
end

-- The server has answered the player's question. Its answers come here, where no screen is in reach.
function oracle_answered(question)
    g_wait(0, "show_saying", question)
end

-- What the powers of two fighters add to the chance that a blow stuns, which most skills have for certain. A weaker
-- player doesn't always keep a stronger one from striking back.
local DUEL, UNION_BATTLE = 1112, 1136

function CanBeHardStraightLua(attacker, target)
    local scene = GetCurrentScene():GetSceneID()
    return (scene == DUEL or scene == UNION_BATTLE) and attacker < target and -0.3 or 0
end
