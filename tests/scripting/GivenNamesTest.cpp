// The game's classes as the scripts of the content use them: by the names and in the forms that they were promised.
#include <gtest/gtest.h>

#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/ShopAllSets.h"
#include "net/requests/ShopRequests.h"
#include "proto/achievemod.pb.h"
#include "proto/loot_info.pb.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

class GivenNamesTest : public testing::Test {
 protected:
  GivenNamesTest() {
    StartScripts(session_.world);
    RunScript(R"(
      Entity, NetIO, Panel = Tolvane.Mirel.Data.Entity, Tolvane.Mirel.Data.NetIO, Tolvane.Mirel.View.Panel
      info = Entity.UserInfo.GetInstance()
      player, csv = info:GetPlayer(), ManagerCsv.GetInstance())");
  }
  void ExpectAnswers(const std::vector<std::pair<std::string, std::string>>& questions) {
    for (const auto& [question, answer] : questions) {
      engine::TestLog log;
      EXPECT_EQ(RunScript("return tostring(" + question + ")"), answer) << question << log.All();
    }
  }

  SampleSession session_;
};

TEST_F(GivenNamesTest, TablesAndClocks) {
  ExpectAnswers({
      {"csv:GetServantDictionary()[1002].ID", "1002"},
      {"csv:GetServantDictionary()[1002] == csv:GetServant(1002)", "true"},
      {"csv:GetServantDictionary()[7]", "nil"},
      {"#csv:GetServantDictionary() == #csv:GetAllServant()", "true"},
      {"pcall(function() csv:GetServant(1002).ID = 5 end)", "false"},
      {"ManagerCsv.IsInit", "true"},
      {"ManagerCsv.language == ManagerCsv.Language.en", "true"},
      {"Entity.UserInfoHelper.PlayerMaxLevel == csv:GetConstant('CHARACTER_MAX_LEVEL').value3", "true"},
      {"Lunvale.Util.ASPath() == Lunvale.Util.AppContentPath() .. 'assetbundle/'", "true"},
  });
  RunScript("GUtilTime.serverTime = 62135596800.0 + 1500000000");
  ExpectAnswers({{"GUtilTime.toUtcTimestamp()", "1500000000"}, {"GUtilTime.serverTimeFormat.Year", "2017"}});
}

TEST_F(GivenNamesTest, RecordsAndDates) {
  RunScript("Awards, UITool = Tolvane.Mirel.Common.Utils.AwardUtils, Panel.UITool");
  ExpectAnswers({
      {"TypeCsvItem().max_stack", "0"},
      {"UIAlert.UIAlertInfo(24, 'Join the parade?', 0).size", "24"},
      {"Panel.ShopData(true, 47000001, ShopArug(101, 10101, 1010101)).arug.setID", "101"},
      {"Panel.ShopData(true, Panel.ShopData.DiamondID).CsvShopStructure.ID", "Harbour"},
      {"VideoManager.isGuide", "true"},
      {"VideoManager.MovieControlMode.CancelOnInput", "2"},
      {"Awards.GetDrawInfo()[1].name", "Harbour"},
      {"UITool.TimeStamp2DateTime(1500000000).Year", "2017"},
      {"UITool.DateTime2TimeStamp(GUtilTime.serverTimeFormat) == GUtilTime.toUtcTimestamp()", "true"},
  });
}

// What happens to the stock after a purchase with money.
TEST_F(GivenNamesTest, ShopsAndGoodsAreTheGamesOwn) {
  session_.Fetch({std::make_shared<Mirel::Data::NetIO::AllShopSet>()});
  RunScript(R"(
    function Sold(setId, shopId, goodId, count)
      local shop = info:GetShopAllSets():GetShopSetByID(setId):GetShopByID(shopId)
      local good = Entity.ShopInfoHelper.GetShopGoodByID(setId, shopId, goodId)
      if shop.RemainShopItemNum ~= -1 then shop.RemainShopItemNum = math.max(shop.RemainShopItemNum - count, 0) end
      if good.Num ~= -1 then good.Num = math.max(good.Num - count, 0) end
    end
    info:GetShopAllSets():GetShopSetByID(101).Shops[1].RemainShopItemNum = 9
    Sold(101, 10101, 1010101, 2)
    Sold(101, 10101, 1010102, 1))");
  const Shop* shop = UserInfo::GetInstance().GetShopAllSets().GetShopSetByID(101)->GetShopByID(10101);
  EXPECT_EQ(shop->RemainShopItemNum, 6);
  EXPECT_EQ(shop->GetGoodByID(1010101)->Num, 3);
  EXPECT_EQ(shop->GetGoodByID(1010102)->Num, -1);
  ExpectAnswers({{"Entity.ShopInfoHelper.CanBuyGood(101, 10101, 1010101, 4, 0)", "CE40603"},
                 {"Entity.ShopInfoHelper.GetShopGoodByID(101, 10101, 7)", "nil"},
                 {"Entity.ShopInfoHelper.GetInstance().GoodRMBPrice[1010201]", "6"},
                 {"info:GetShopAllSets().AllShopSetInfos[1].SetID", "101"},
                 {"#info:GetShopAllSets().FreshSecretShopSets", "0"}});
}

TEST_F(GivenNamesTest, ThePlayersRecordsCanBeWatched) {
  RunScript(R"(
    told = ""
    local function Tell(name) return function(value) told = told .. name .. tostring(value) .. " " end end
    levels = player.ObservarLevel:Subscribe(Tell("level"))
    info:GetMails().ObservarNewMailNum:Subscribe(Tell("mails"))
    info:GetShopAllSets().ObservarSecretShop1State:Subscribe(Tell("secret"))
    info:GetPackage().ObservableItems:Subscribe(function(added, removed)
      told = told .. "+" .. #added .. "-" .. #removed .. " "
    end)
    player:SubscribeCanFreeDrawChange(function(change) told = told .. "draw " end)
    collectgarbage()

    player.Level = player.Level + 1
    levels:Dispose()
    player.Level = player.Level + 1
    info:GetMails().NewMailNum = 3
    info:GetShopAllSets().ObservarSecretShop1State.Value = true
    info:GetPackage():AddItem(3001, 2)
    player.CanFreeDraw = true
    player:GetTitleById(2).Unlock = true)");
  const int level = UserInfo::GetInstance().GetPlayer().Level();
  EXPECT_EQ(RunScript("return told"), fmt::format("level{} mails3 secrettrue +1-0 draw ", level - 1));
  EXPECT_TRUE(UserInfo::GetInstance().GetPlayer().GetTitleById(2)->Unlock);
  ExpectAnswers({{"player.ObservarLevel.LastValue", std::to_string(level - 1)},
                 {"player:GetTitleById(7)", "nil"},
                 {"player:GetActionById(7) or player:GetBordActionById(99)", "nil"},
                 {"player.UserGameCamp[2]", "nil"},
                 {"pcall(function() player.UserGameCamp[2] = 1 end)", "false"}});
}

TEST_F(GivenNamesTest, RequestsRunInSequenceAndTellTheirResults) {
  RunScript(R"(
    told = ""
    local function Request()
      local request = LuaNetProxy()
      request:InitParams(31002)
      request.defaultDealResult = function(sender, result) told = told .. result .. tostring(sender == request) .. " " end
      request.ondata = function() request:FireDealResult("data") end
      return request
    end
    local sequence = NetIO.NetMsgSeq(true)
    sequence:AddOneStep(Request(), function() told = told .. "step " end)
    sequence:AddOneStep({Request(), Request()})
    sequence.OnFinishSeq = NetIO.NetMsgSeq.FinishSeqHandler(function() told = told .. "end" end)
    sequence:StartSendMsg())");
  session_.world.Steps(60);
  EXPECT_EQ(RunScript("return told"), "datatrue step datatrue datatrue end");

  const std::string job = MessageOf<achievemod::Result>("Jobs { ID: 8001 }").SerializeAsString();  // it is finished
  RunScript("function Finish(bytes) NetIO.ProtocolManager.GetInstance():FreshAchieve(bytes) end");
  EXPECT_TRUE(Lunvale::LuaManager::GetInstance()->CallFunction("Finish", {job}));
  ExpectAnswers({{"info:GetAchievement():IsAchievementFinished(8001)", "true"}});

  const std::string gold = MessageOf<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 }").SerializeAsString();
  RunScript("player.Gold = 7 function Take(bytes) NetIO.ProtocolManager.GetInstance():ProcessDataForLua(bytes) end");
  EXPECT_TRUE(Lunvale::LuaManager::GetInstance()->CallFunction("Take", {gold}));
  ExpectAnswers({{"player.Gold", "57"}});
}

}  // namespace
}  // namespace Tolvane
