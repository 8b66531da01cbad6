// The rules over the whole record of the player, and the changes that replies leave to the client.
#pragma once

#include "core/Provided.h"
#include "model/bag/LootList.h"

namespace Tolvane {
struct DrawArgu;
struct DrawResultData;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

// A check changes nothing. It returns kAllowed, or the key of the text that gives the reason for the refusal:
//
//   std::string reason = UserInfoHelper::CanDraw(draw);
//   if (reason != GlobalErrorCode::kAllowed) return NetworkAlertUI::TryShowWarningTipByTag(reason);
struct UserInfoHelper {
  // Level and VIP level
  struct Growth {
    int level;
    int64_t exp, stamina;  // what he then has in that level, and what all levels that he has left gave him
  };
  static Growth GrowthBy(int exp);  // where the player stands once he has earned it
  static void AddExp(int exp);
  static void AddVipExp(int exp);
  static int64_t GetTotalVipExp();  // all that was ever earned

  // A reward that the server has granted. What the player has already becomes pieces and items.
  static void AddLoot(const LootList& lootList);
  // Its entries for the reward screens, which are to be made before it is applied: weapons in a list of their own. The
  // ids collect what came already: it counts as a duplicate.
  static void LootToDrawResultData(const LootList& lootList, std::vector<DrawResultData>& DrawLoot,
                                   std::vector<DrawResultData>& ExtraWeapon, std::vector<int64_t>& currentSvLoots,
                                   std::vector<int64_t>& currentWpLoots, std::vector<int64_t>& currentFashionLoots,
                                   bool needShowStamina);
  // The same for a draw, in the reply's order. It takes the knife stones out of `loots`.
  static void DrawtListToDrawResultData(LootObjects& loots, std::vector<DrawResultData>& DrawLoot,
                                        std::vector<DrawResultData>& ExtraWeapon, std::vector<int64_t>& currentSvLoots,
                                        std::vector<int64_t>& currentWpLoots,
                                        std::vector<int64_t>& currentFashionLoots);

  // Rewards that no reply spells out; `type` is a GlobalEnum::ResType.
  static void AddShopGood(int type, int64_t goods_id, int goods_value, int goods_num, int buy_num);
  static void AddAchieveReward(int64_t id);  // of a quest or achievement
  // Throws when it names an unknown weapon.
  static LootObjects GenerateLootObjectListBySpecialServiceID(int64_t id);

  // What a purchase has cost, taken off the player: `num` goods at `Cost` each, times `pricePercent`. `type` is a
  // SHOP_PRICE_TYPE_; items are paid with `itemID`.
  static void consumePriceCost(int type, int Cost, int num, double pricePercent, int64_t itemID);

  // What the player has paid for with money. Returns true for the first purchase of a diamond pack. `order` is for the
  // log.
  static bool ShipGoods(int64_t goods, const std::string& order = "");
  // The goods ids of the diamond packs that cost money, and the diamonds that each adds to its first purchase
  static std::vector<int64_t> GetGOODS_RMB_DIAMOND();
  static OrderedMap<int64_t, int64_t> GetGoodToGoodPlus();

  // Items and chests
  static int GetItemNum(int64_t itemID);
  static int GetGiftCouponNum();  // of the items that pay for draws
  static std::string CanUseItem(int64_t id, int num);
  static std::string CanOpenChestItem(int64_t id, int num, int itemSubType, int64_t TargetItem);
  static void AddOpenChestLoot(int type, int64_t id, int num, int64_t targetItem);
  static void AddChestSVFashion(int64_t id, int64_t value);
  static std::string CanBuyFashion(int64_t id);
  static bool CanChangeName();
  static int CanChangeHead(int id);  // 0: yes, -1: no
  static int CanChangeHeadBox(int id);

  // Draws
  static std::string CanDraw(const DrawArgu& arg);
  static int ActivityDrawMultyArgu(int64_t actID);  // what its draws cost, as a multiple
  static int MultipleOf(const DrawArgu& draw);      // 1 for those that no activity of their own prices
  // free ones a day
  static int FreeGoldDrawMaxTime();
  static int FreeGold10DrawMaxTime();
  static int FreeRmbDrawMaxTime();
  static int FreeGoldDrawRemainTime();
  static int FreeRMBDrawRemainTime();

  // Levels, and what can be bought or taken each day
  static std::string CanLevelBattle(int64_t LVID);
  static std::string CanSweep(int64_t instanceId, int time);
  static std::string IsInstanceSetUnlock(int64_t instanceSet);
  static std::string CanBuyGold();
  static std::string CanBuyStamina();
  static bool CanReceiveStamina();  // a meal waits: there is one in the morning, at noon and in the evening
  static std::string CanReceiveVip2Gift();
  static std::string CanReceiveVip5Gift();

  // Others
  static int64_t GetShopSetTimeLeft(int64_t id);
  static int GetWepaonSpellLevel(int64_t weaponId, int weaponLevel);  // -1 when there is none
  static int GetWepaonSpellLevel(int64_t weaponId);                   // at the weapon's present level
  static inline Provided<void(Delegate<void()> allFinishHandler)> RequstFakeMail;

  // From the tables
  static int PlayerMaxLevel();
  static int DRAW_TIMES_GOLD();
  static int DRAW_TIMES_DIAMOND();
  static int DRAW_COST_SINGLE_GOLD();
  static int DRAW_COST_MULTI_GOLD_TEN();
  // in draw items
  static int DRAW_COST_SINGLE_DIAMOND();
  static int DRAW_COST_MULTI_DIAMOND();
  static int64_t DRAW_COST_MULTI_SPECIAL();  // the item that a special draw takes
  static int DRAW_COOLDOWN_GOLD();           // seconds between free ones
  static int ACTIVE_CURRENCY_MAX();          // of each of the four activity currencies

  static void Describe(engine::TypeInfo<UserInfoHelper>& type);

 private:
  static void AddReward(int64_t questid, int type, int64_t id, int value, int num);
  static std::string CheckCanAddSvFashion(int64_t svID, int Serial);

  // Describe, by source
  static void DescribeLoot(engine::TypeInfo<UserInfoHelper>& type);
  static void DescribeGrants(engine::TypeInfo<UserInfoHelper>& type);
  static void DescribeItems(engine::TypeInfo<UserInfoHelper>& type);
  static void DescribeDraws(engine::TypeInfo<UserInfoHelper>& type);
  static void DescribeLevels(engine::TypeInfo<UserInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
