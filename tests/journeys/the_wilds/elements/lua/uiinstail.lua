-- Changes the title of the wilds on clients that are installed already.
require 'lua/sweep'
local Wilds = require 'lua/wilds'

local show = Wilds.Show
function Wilds:Show()
    show(self)
    self.screen:SetText('TitleText', '雪夜荒野')
end
