-- What a traveller has become by a change of career; the page that celebrates it looks at the origin.

function OnClick()
    this:SetPosY(-0.8)
    this:SetDirAngle(-25)
    this:PlayActionImmediately("a002", 1)
    this:PlayAction("s000", -1)
end
