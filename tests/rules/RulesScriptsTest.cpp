#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/DrawArgu.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/ServantRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StoryRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

// Content names these, and the program cannot see who does.
TEST(RulesScriptsTest, ScriptsFindEveryOperationUnderItsName) {
  const std::pair<const char*, const char*> names[] = {
      {"UserInfo",
       "GetInstance Dispose GetPlayer GetServantInfo GetPackage GetProgress GetShopAllSets GetRecycleShop GetOrderInfo "
       "GetMails GetQuest GetAchievement GetExpedition GetGuild getActivity getActivityPlay getStory FashionID "
       "LastTimeUserLevel LastTimeUserExp CurrentCombatScoreBeforeBattle GetTestCode SetExpedition SetMailHaveReaded "
       "RemoveMailHasAttach UnLockChallenge UnLockChapter IsFirstRestrict BattleSaveData servantPower test_code "
       "AddBinding VmList SetObservablePlayer SetPlayerGuild SetActivity SetActivityPlay SetServantInfo SetProgress "
       "SetAchievement TimeDatas RateInfos UpdatePlayer"},
      {"UserInfoHelper",
       "AddExp AddVipExp GetTotalVipExp GetItemNum GetGiftCouponNum GetShopSetTimeLeft GetWepaonSpellLevel AddLoot "
       "LootToDrawResultData DrawtListToDrawResultData AddShopGood AddAchieveReward "
       "GenerateLootObjectListBySpecialServiceID CanUseItem CanOpenChestItem AddOpenChestLoot AddChestSVFashion "
       "CanBuyFashion CanChangeName CanChangeHead CanChangeHeadBox CanDraw ActivityDrawMultyArgu FreeGoldDrawMaxTime "
       "FreeGold10DrawMaxTime FreeRmbDrawMaxTime FreeGoldDrawRemainTime FreeRMBDrawRemainTime CanLevelBattle CanSweep "
       "IsInstanceSetUnlock CanBuyGold CanBuyStamina CanReceiveStamina CanReceiveVip2Gift CanReceiveVip5Gift "
       "consumePriceCost ShipGoods GetGOODS_RMB_DIAMOND GetGoodToGoodPlus PlayerMaxLevel DRAW_COST_SINGLE_GOLD "
       "DRAW_COST_MULTI_GOLD_TEN DRAW_COST_SINGLE_DIAMOND DRAW_COST_MULTI_DIAMOND DRAW_COOLDOWN_GOLD "
       "DRAW_COST_MULTI_SPECIAL ACTIVE_CURRENCY_MAX"},
      {"ReminderInfoHelper",
       "CanReceiveQuest CanReceiveAchivement HaveNewMail HaveNewGuildRequest IsNeedToShowSvRedStarOnMainUIOrPhone "
       "CanComposeSv HaveSvCanAddStar HaveSvCanAddRank CanReceiveSvFavQuest HaveSvCanPromoteWpSpell HaveSvImageNew "
       "HaveSvImageReward GetServantCompleteness GetWeaponCompleteness GetStoryCompleteness GetAchieveCompleteness "
       "GetDailyQuestCompleteness GetAchieveTotal GetStoryTotal"},
      {"ServantInfoHelper",
       "CanAddServantStar CanRankUp CanAddSpell CanAddSpellActive CanAddSpellPassive1 CanAddSpellPassive2 "
       "CanAddSpellPassive3 CanPromoteWeaponSpell isUnlockPromoteWeaponFunc CanComposeWeapon CanComposeSvByWeapon "
       "CheckCanCompose QuerySvEquipIndexInfo GetEquipID GetServantEquipOrItemCurrentNum GetWeaponExpLimit "
       "CanAddWeaponExp ChangeWeaponExpFake ChangeWeaponExp CheckSvWeaponExpNeedGold TryAddWeaponExpFake "
       "TryCancelWeaponExpFake ChageServantExpFake AddFavor CanReceiveFavQuest GetServantFavorQuest GetAllSvQuestID "
       "getFavQuest CanReceiveServantImageFav HaveServantImageFavReward HaveServantImage CanChangeServantImage "
       "CanSwitchWeaponSkin UnlockWeaponFashion CheckWeaponFashion IsNewServant SetServantNotNew IsNewServantImage "
       "HaveNewServantImage SetServantImageNotNew SetSvHaveNoNewImage SortedUnLockServants SortedLockServants "
       "GetPreUnLockServant GetNextUnLockServant GetNextLockServant GetPreLockServant CurrentPreviewSV "
       "GetAllUnlockServant GetCombatscore GetServantPropertyInfo GetServantCombatPower FindMaxCombatPowerWeapon"}};
  for (const auto& [rules, operations] : names) {
    const engine::Type* type = engine::TypeRegistry::Instance().Find(std::string("Tolvane.Mirel.Data.Entity.") + rules);
    ASSERT_TRUE(type) << rules;
    std::istringstream words(operations);
    for (std::string name; words >> name;) EXPECT_TRUE(type->Find(name)) << rules << "." << name;
  }
}

TEST(RulesScriptsTest, ScriptsMakeTheRecordsThatTheRulesTake) {
  engine::World world;
  UseTables({{"Constant", "ID,value3\nDRAW_COST_SINGLE_GOLD,100"},
             {"Item", "ID,max_stack,servant_exp\n31,99,60"},
             {"Servant", "ID\n1001"},
             {"ServantLevelInfo", "ID,levelup_exp\n1,100\n2,200"}});
  UserInfo& info = UserInfo::GetInstance();
  info.GetPlayer().SetLevel(2), info.GetPlayer().SetGold(100);
  info.GetPackage().AddItem(31, 5);
  info.GetServantInfo().AddObservableServant(ServantCore::NotOwned(1001));
  EXPECT_THAT(engine::Lua().DoText(R"(
      local Entity = Tolvane.Mirel.Data.Entity
      local draw = Tolvane.DrawArgu()
      draw.type = 1
      local preview = Entity.ExpDevelopInfo(1001)
      local item = preview.itemList[1]
      return Entity.UserInfoHelper.CanDraw(draw), Entity.ServantInfoHelper.ChageServantExpFake(preview, item, 2),
             preview.LevelFake, preview.ExpFake, item.Num)",
                                   "test"),
              ElementsAre(Value("0"), Value("0"), Value(2.0), Value(20.0), Value(3.0)));
}

// Scripts on the account that is shipped: servants 1001 and 1002 are owned, 1003 is not.
class SampleScriptsTest : public testing::Test {
 protected:
  SampleScriptsTest() {
    using namespace NetIO;
    session_.Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
                    std::make_shared<BackpackGetAllEquipsLogic>(), std::make_shared<UserAllProgressLogic>(),
                    std::make_shared<AllShopSet>(), std::make_shared<GetAllQuest>(), std::make_shared<GetAllAchieve>(),
                    std::make_shared<GetStoryInfo>(), std::make_shared<GetTimeDatas>(),
                    std::make_shared<GetRateInfo>()});
    UtilLog::SetOutFile(false);  // the rules trace what they do; faults of scripts reach the console
    log_.Clear();
    Run(R"(
        Entity = Tolvane.Mirel.Data.Entity
        Player, Reminder, Servant = Entity.UserInfoHelper, Entity.ReminderInfoHelper, Entity.ServantInfoHelper
        info = Entity.UserInfo.GetInstance()
        function Own(id) return info:GetServantInfo():GetObservableServantsByID(id) end
        function Draw(type) local draw = Tolvane.DrawArgu() draw.type = type return draw end)");
  }
  ~SampleScriptsTest() override { EXPECT_EQ(log_.All(), ""); }

  std::vector<Value> Run(const std::string& script) { return lua_.DoText(script, "test"); }
  std::string Ask(const std::string& expression) {
    const std::vector<Value> answer = Run("return tostring(" + expression + ")");
    return answer.empty() ? "no answer" : answer[0].Text();
  }
  void ExpectAnswers(const std::vector<std::pair<std::string, std::string>>& questions) {
    for (const auto& [question, answer] : questions) EXPECT_EQ(Ask(question), answer) << question;
  }

  SampleSession session_;
  engine::TestLog log_;
  engine::Lua lua_;
};

TEST_F(SampleScriptsTest, QuestionsGetTheSameAnswers) {
  using Player = UserInfoHelper;
  using Reminder = ReminderInfoHelper;
  using Servant = ServantInfoHelper;
  const auto Own = [](int64_t id) { return UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(id); };
  const auto Draw = [](int type) { return DrawArgu{type, 0}; };
#define BOTH(Rules, ...) {#Rules "." #__VA_ARGS__, fmt::format("{}", Rules::__VA_ARGS__)}
#define CONSTANT(name) {"Player." #name, fmt::format("{}", Player::name())}
  ExpectAnswers({
      BOTH(Player, GetTotalVipExp()),
      BOTH(Player, GetItemNum(3001)),
      BOTH(Player, GetGiftCouponNum()),
      BOTH(Player, GetShopSetTimeLeft(101)),
      BOTH(Player, GetWepaonSpellLevel(2001)),
      BOTH(Player, GetWepaonSpellLevel(1001, 2)),
      BOTH(Player, CanUseItem(3003, 1)),
      BOTH(Player, CanOpenChestItem(3041, 1, 0, 0)),
      BOTH(Player, CanBuyFashion(70000002)),
      BOTH(Player, CanChangeName()),
      BOTH(Player, CanChangeHead(3)),
      BOTH(Player, CanChangeHeadBox(2)),
      BOTH(Player, CanDraw(Draw(1))),
      BOTH(Player, ActivityDrawMultyArgu(1)),
      BOTH(Player, FreeGoldDrawMaxTime()),
      BOTH(Player, FreeGold10DrawMaxTime()),
      BOTH(Player, FreeRmbDrawMaxTime()),
      BOTH(Player, FreeGoldDrawRemainTime()),
      BOTH(Player, FreeRMBDrawRemainTime()),
      BOTH(Player, CanLevelBattle(3110001001)),
      BOTH(Player, CanSweep(3110001001, 99)),
      BOTH(Player, IsInstanceSetUnlock(3010002)),
      BOTH(Player, CanBuyGold()),
      BOTH(Player, CanBuyStamina()),
      BOTH(Player, CanReceiveStamina()),
      BOTH(Player, CanReceiveVip2Gift()),
      BOTH(Player, CanReceiveVip5Gift()),
      CONSTANT(PlayerMaxLevel),
      CONSTANT(DRAW_COST_SINGLE_GOLD),
      CONSTANT(DRAW_COST_MULTI_GOLD_TEN),
      CONSTANT(DRAW_COST_SINGLE_DIAMOND),
      CONSTANT(DRAW_COST_MULTI_DIAMOND),
      CONSTANT(DRAW_COST_MULTI_SPECIAL),
      CONSTANT(DRAW_COOLDOWN_GOLD),
      CONSTANT(ACTIVE_CURRENCY_MAX),
      BOTH(Reminder, CanReceiveQuest()),
      BOTH(Reminder, CanReceiveAchivement()),
      BOTH(Reminder, HaveNewMail()),
      BOTH(Reminder, HaveNewGuildRequest()),
      BOTH(Reminder, IsNeedToShowSvRedStarOnMainUIOrPhone()),
      BOTH(Reminder, CanComposeSv()),
      BOTH(Reminder, HaveSvCanAddStar()),
      BOTH(Reminder, HaveSvCanAddRank()),
      BOTH(Reminder, CanReceiveSvFavQuest()),
      BOTH(Reminder, HaveSvCanPromoteWpSpell()),
      BOTH(Reminder, HaveSvImageNew()),
      BOTH(Reminder, HaveSvImageReward()),
      BOTH(Reminder, GetServantCompleteness().done),
      BOTH(Reminder, GetWeaponCompleteness().total),
      BOTH(Reminder, GetStoryCompleteness().done),
      BOTH(Reminder, GetAchieveCompleteness().total),
      BOTH(Reminder, GetDailyQuestCompleteness().total),
      BOTH(Reminder, GetAchieveTotal()),
      BOTH(Reminder, GetStoryTotal()),
      BOTH(Servant, CanAddServantStar(1002)),
      BOTH(Servant, CanRankUp(1002)),
      BOTH(Servant, CanAddSpell(1001, 1)),
      BOTH(Servant, CanAddSpellActive(Own(1001))),
      BOTH(Servant, CanAddSpellPassive1(Own(1001))),
      BOTH(Servant, CanAddSpellPassive2(Own(1002))),
      BOTH(Servant, CanAddSpellPassive3(Own(1001))),
      BOTH(Servant, CanPromoteWeaponSpell(2001)),
      BOTH(Servant, isUnlockPromoteWeaponFunc(2201)),
      BOTH(Servant, CanComposeWeapon(2202)),
      BOTH(Servant, CanComposeSvByWeapon(1003)),
      BOTH(Servant, GetEquipID(1001, 2)),
      BOTH(Servant, GetServantEquipOrItemCurrentNum(7001)),
      BOTH(Servant, GetWeaponExpLimit(1001, 2)),
      BOTH(Servant, CanAddWeaponExp(1002, 1, 200)),
      BOTH(Servant, CanReceiveFavQuest(1001)),
      BOTH(Servant, getFavQuest(1001).ID),
      BOTH(Servant, CanChangeServantImage(1001, 2)),
      BOTH(Servant, CanReceiveServantImageFav(1001, 1)),
      BOTH(Servant, HaveServantImageFavReward(1001)),
      BOTH(Servant, HaveServantImage(1001)),
      BOTH(Servant, CanSwitchWeaponSkin(1001, 2001, 1)),
      BOTH(Servant, CheckWeaponFashion(2001, 1)),
      BOTH(Servant, IsNewServant(1001)),
      BOTH(Servant, IsNewServantImage(1001, 2)),
      BOTH(Servant, HaveNewServantImage(1001)),
      BOTH(Servant, GetCombatscore()),
      BOTH(Servant, GetServantCombatPower(1001, 2001)),
      BOTH(Servant, FindMaxCombatPowerWeapon(1001)),
  });
#undef BOTH
#undef CONSTANT
}

TEST_F(SampleScriptsTest, ListsAndRecordsCanBeRead) {
  ServantInfoHelper::SortedUnLockServants() = {1002, 1001};
  ServantInfoHelper::SortedLockServants() = {1003, 1004};
  Run("used = Tolvane.UseItemArgus()  Servant.CurrentPreviewSV = 1004");
  ExpectAnswers({{"Servant.CheckCanCompose(7005, used, true)", "0"},
                 {"used.Arugs[2].ID", "7004"},
                 {"Servant.CheckCanCompose(7005, used, true)", "0"},
                 {"Servant.CheckCanCompose(7005, used, false)", "CE40540"},  // there are two of that part
                 {"Servant.CheckCanCompose(7005, nil, false)", "0"},
                 {"Servant.QuerySvEquipIndexInfo(1001, 3).IsEquiped", "true"},
                 {"Servant.QuerySvEquipIndexInfo(1001, 7)", "nil"},
                 {"Servant.GetServantFavorQuest(1001)[2].ID", "8032"},
                 {"Servant.GetAllSvQuestID()[1]", "8031"},
                 {"Servant.GetAllUnlockServant()[2].Level", "3"},
                 {"Servant.SortedUnLockServants()[1] .. Servant.SortedLockServants()[1]", "10021003"},
                 {"Servant.GetNextUnLockServant(1001) .. Servant.GetPreUnLockServant(1002)", "10021001"},
                 {"Servant.GetNextLockServant() .. Servant.GetPreLockServant()", "10031004"},
                 {"Servant.CurrentPreviewSV", "1004"},
                 {"Player.GetGoodToGoodPlus()[Player.GetGOODS_RMB_DIAMOND()[1]]", "60"},
                 {"info.TimeDatas[1].EndTime", "1768449600"},
                 {"info.RateInfos[9001].TotalDrawNum", "3"},
                 {"#info.VmList", "0"}});
  for (const char* record : {"GetPlayer", "GetServantInfo", "GetPackage", "GetProgress", "GetShopAllSets",
                             "GetRecycleShop", "GetOrderInfo", "GetMails", "GetQuest", "GetAchievement",
                             "GetExpedition", "GetGuild", "getActivity", "getActivityPlay", "getStory"})
    EXPECT_EQ(Ask(fmt::format("IsNil(info:{}())", record)), "false") << record;
}

TEST_F(SampleScriptsTest, RulesChangeTheRecord) {
  const struct {
    const char *change, *question, *answer;
  } cases[] = {
      {"Player.AddExp(5)", "info:GetPlayer().Exp", "45"},
      {"Player.AddVipExp(600)", "info:GetPlayer().Vip", "3"},
      {"Player.AddShopGood(3, 3041, 0, 1, 2)", "Player.GetItemNum(3002)", "16"},
      {"Player.AddAchieveReward(8031)", "Player.GetItemNum(3001)", "30"},
      {"Player.ShipGoods(Player.GetGOODS_RMB_DIAMOND()[1])", "info:GetPlayer().Diamond", "720"},
      {"Player.consumePriceCost(1, 1000, 2, 0.5, 0)", "info:GetPlayer().Gold", "51000"},
      {"Player.AddChestSVFashion(1001, 2)", "Servant.CanReceiveServantImageFav(1001, 2)", "0"},
      {"Servant.AddFavor(1001, 1)", "Own(1001).FavorabilityExp", "41"},
      {"Servant.UnlockWeaponFashion(2001, 2)", "Servant.CheckWeaponFashion(2001, 2)", "true"},
      {"Servant.SetServantNotNew(1001)", "Servant.IsNewServant(1001)", "false"},
      {"Servant.SetServantImageNotNew(1002, 2)", "Servant.IsNewServantImage(1002, 2)", "false"},
      {"Own(1001):UnlockServantImage(2) Servant.SetSvHaveNoNewImage(1001)", "Servant.HaveServantImage(1001)", "false"},
      {"info.servantPower:Set(1001, 2.5)", "info.servantPower:Get(1001)", "2.5"},
  };
  for (const auto& each : cases) {
    Run(each.change);
    EXPECT_EQ(Ask(each.question), each.answer) << each.change;
  }
}

TEST_F(SampleScriptsTest, ScriptsWriteWhatRepliesDo) {
  Run(R"(
      info:AddBinding(info:GetPlayer():Subscribe(function(player) told = player.Gold end))
      collectgarbage()
      local player, guild, play = Entity.ObservablePlayer(), Entity.ObservablePlayerGuild(), Entity.ActivityPlay()
      player.Gold, guild.GuildState, play.Serial = 77, 1, 1
      info:SetObservablePlayer(player) info:SetPlayerGuild(guild) info:SetActivityPlay(play)
      info:SetActivity(Entity.Activity()) info:UpdatePlayer(info:GetPlayer())

      local servant, job = Entity.SingleServant(), Entity.AchievementJob()
      servant.ServantCardID, servant.IsExist, job.ID = 1003, true, 8001
      info:SetServantInfo({servant}) info:SetAchievement({job}, {})

      local chapter, level = Entity.SingleProgress(), Entity.SingleProgress.Level()
      level.ID, level.BattleCount = 50301, 2
      chapter.chapterData.ID, chapter.levelData = 503, {level}
      info:SetProgress({chapter}, 0)

      info.TimeDatas[1].EndTime, info.RateInfos[9001].TotalDrawNum = 5, 6)");
  ExpectAnswers({{"told", "77"},
                 {"info:GetGuild().GuildState .. info:getActivityPlay().Serial", "11"},
                 {"Own(1003).IsExist", "true"},
                 {"info:GetAchievement():IsAchievementFinished(8001)", "true"},
                 {"info:GetProgress():GetProgressByChapterID(503).Count", "2"},
                 {"info.TimeDatas[1].EndTime .. info.RateInfos[9001].TotalDrawNum", "56"}});
  Run("info:Dispose()");
  EXPECT_EQ(Ask("IsNil(info)"), "true");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
