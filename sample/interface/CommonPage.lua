-- Screens whose behaviour is written here. For a screen NAME the game calls, with the screen as argument:
--   Start_NAME         when its layout is loaded
--   Render_NAME        every frame while it is visible
--   HandleInput_NAME   after a touch or a key
--   Destroy_NAME       before it goes

-- A plain dialog: it draws itself, and its close button closes it.
local CLOSE = 4

function Render_CDialogBase(dialog)
    dialog:ParentRender()
end

function HandleInput_CDialogBase(dialog)
    local close = tolua.cast(dialog:GetControl(CLOSE), "ga::ui::Button")
    if close and close:TestClick() then
        dialog:EndPopup()
    end
end

-- How a stage ends. The last wave has fallen: the scene's script reports it once the loot is gathered.
function preonbattewin()
    GetCurrentScene():SetStopSceneTime(true)
    GetCurrentScene():AddScriptValue("won", 1)
end

-- Time is up (1), or what was to be protected is lost (2).
function preonbattefailed(_, reason)
    GetCurrentScene():SetMsgState(reason)
end

-- The server has settled it.
function onbattlewin()
    GetMainPlayer():StopAAI()
    OpenFightResultPage(FIGHT_WIN)
end

function Scene_Over_Return()
    ReturnToMainLoopGame()
end

-- A guide that the goods table names: it leads to where goods can be had.
function GoToScene(map, scene)
    EnterScene(scene)
end
