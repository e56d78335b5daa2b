-- Winter has come to the wilds of the clients that are installed.
require 'lua/sweep'
local Wilds = require 'lua/wilds'

local show = Wilds.Show
function Wilds:Show()
    show(self)
    self.screen:SetText('TitleText', '雪夜荒野')
end
