#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "engine/types/TypeRegistry.h"
#include "model/ObservablePlayer.h"
#include "model/Package.h"
#include "model/ServantCore.h"
#include "model/UserInfo.h"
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
       "RemoveMailHasAttach UnLockChallenge UnLockChapter IsFirstRestrict BattleSaveData servantPower test_code"},
      {"UserInfoHelper",
       "AddExp AddVipExp GetTotalVipExp GetItemNum GetGiftCouponNum GetShopSetTimeLeft GetWepaonSpellLevel AddLoot "
       "LootToDrawResultData DrawtListToDrawResultData AddShopGood AddAchieveReward "
       "GenerateLootObjectListBySpecialServiceID CanUseItem CanOpenChestItem AddOpenChestLoot AddChestSVFashion "
       "CanBuyFashion CanChangeName CanChangeHead CanChangeHeadBox CanDraw ActivityDrawMultyArgu FreeGoldDrawMaxTime "
       "FreeGold10DrawMaxTime FreeRmbDrawMaxTime FreeGoldDrawRemainTime FreeRMBDrawRemainTime CanLevelBattle CanSweep "
       "IsInstanceSetUnlock CanBuyGold CanBuyStamina CanReceiveStamina CanReceiveVip2Gift CanReceiveVip5Gift "
       "consumePriceCost PlayerMaxLevel DRAW_COST_SINGLE_GOLD DRAW_COST_MULTI_GOLD_TEN DRAW_COST_SINGLE_DIAMOND "
       "DRAW_COST_MULTI_DIAMOND DRAW_COOLDOWN_GOLD DRAW_COST_MULTI_SPECIAL ACTIVE_CURRENCY_MAX"},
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

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
