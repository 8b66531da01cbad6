-- A sample activity: a stall with one chest for sale and one quest.
local AwardUtils = Tolvane.Mirel.Common.Utils.AwardUtils
local awards = AwardUtils.GetInstance()

local SHOP_SET, SHOP, CHEST = 101, 10101, 1010102
local QUEST, QUEST_REWARD = 8012, 3002
local REWARD_WAITS = 1
local CELL_SCALE = 0.6
local FLIGHT_SECONDS = 2

LanternFair = {}

-- Shows what the chest holds under one object, and the quest's reward under another.
function LanternFair.Show(chestCells, questCell)
  awards:DeleteObj(chestCells)
  AwardUtils.LoadShopGoodsAwardSprite(SHOP_SET, SHOP, CHEST, chestCells, CELL_SCALE)
  return awards:LoadAwardSprite(QUEST_REWARD, "Item", 1, questCell, 0, CELL_SCALE)
end

function LanternFair.Buy()
  awards:BuyGood(SHOP_SET, SHOP, CHEST, 1)
end

-- Calls back with whether the reward has arrived.
function LanternFair.Claim(done)
  if AwardUtils.GetTaskStatusByID(QUEST) ~= REWARD_WAITS then return done(false) end
  awards:GetTaskRewardByID(QUEST, done)
end

-- Lets a cell fly to a place in an arc, and calls back with it.
function LanternFair.Fly(cell, from, to, done)
  awards:BezierMovie(cell, from, to, Vec3(0, 120, 0), FLIGHT_SECONDS, done)
end
