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
