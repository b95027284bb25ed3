-- The board of a treasure hunt, which the player walks along by the throws of a dice.
local ROWS = 5
local SLANT = 1 / math.sqrt(3)  -- of its cells

local isOpen

-- Where one stands on a cell of a road.
local function placeOf(road, step)
    local board = GetCurrentScene():GetSceneID()
    local cell = GetRoadCellIndex(board, road, step)
    local column, row = math.floor(cell / ROWS), cell % ROWS
    return GetHuntSceneOffsetX(board) + (2 * column + 1.5 + row) * SLANT,
           GetHuntSceneOffsetY(board) + (row + 0.4) * GetHuntSceneCellSize(board)
end

local function standAt(road, step)
    local x, y = placeOf(road, step)
    GetMainPlayer():SetPosXY(x, y)
end

function Start()
    isOpen = false
    local board = tostring(GetCurrentScene():GetSceneID())
    local player = GetMainPlayer()
    standAt(player:GetVarInt(board .. "lastroadindex"), player:GetVarInt(board .. "lastcellindex"))
end

function Update()
    if not isOpen and GetGameState() == E_FIGHTLOOP then
        isOpen = true
        HideAllPage()
        ShowXunBaoPage()
    end
end

-- The dice has been thrown: he walks from one cell of a road to another.
function BeginSceneHunt(road, from, to)
    local player = GetMainPlayer()
    standAt(road, from)
    for step = from + 1, to do
        player:AddPathPoint(placeOf(road, step))
    end
end
