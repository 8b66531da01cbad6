// The combat records of the battle that is being loaded or played, made from the server's messages.
#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "battle/skills/PropertiesVO.h"

namespace combatmod {
class AgentInfo;
class Basket;
class BehaviorTreeArgumentInfo;
class BuffInfo;
class EffectArgumentInfo;
class MobInfo;
class MobTypeInfo;
class RoleCombatInfoProto;
class ServantCombatInfo;
class SpellInfo;
class TriggerInfo;
}  // namespace combatmod

namespace Tolvane {

class GuildCache;
class ObjectInstanceCreater;
struct AgentVO;
struct BehaviorTreeArgument;
struct BuffProperty;
struct EffectArguments;
struct HeroVO;
struct MonsterType;
struct MonsterVO;
struct ServantVO;
struct TriggerVO;

// A load-in calls ClearData, stores the role and the baskets, then calls SpeedUp and InitBTTreePool. During the battle
// the tables are only read. Records are shared, so a unit that outlives the next ClearData keeps its own.
class BattleDataStore {
 public:
  template <class Record>
  using Table = OrderedMap<int64_t, std::shared_ptr<Record>>;
  using PoolSizes = OrderedMap<std::string, int>;  // by "id-type"

  static BattleDataStore& GetInstance();
  BattleDataStore();
  ~BattleDataStore();

  void ClearData();
  void StoreRoleCombatInfo(const combatmod::RoleCombatInfoProto& info);  // the hero, its servants and its basket
  void StoreBasket(const combatmod::Basket& basket);                     // adds to what is stored
  void SpeedUp();                                                        // warms up the effects that the rows name
  void InitBTTreePool(const PoolSizes& levelMonsters);

  // Single rows. A repeated id keeps the first record, except for servants, where the last one counts.
  void SaveEffArgu(const combatmod::EffectArgumentInfo& row);
  void SaveSpell(const combatmod::SpellInfo& row);
  std::shared_ptr<const BuffProperty> SaveBuff(const combatmod::BuffInfo& row);
  std::shared_ptr<const TriggerVO> SaveTrigger(const combatmod::TriggerInfo& row);
  void SaveTreeArgu(const combatmod::BehaviorTreeArgumentInfo& row);
  void SaveMobType(const combatmod::MobTypeInfo& row);
  void SaveMob(const combatmod::MobInfo& row);
  void SaveAgent(const combatmod::AgentInfo& row);
  void SaveServant(const combatmod::ServantCombatInfo& entry);

  // These return null for an unknown id.
  const std::shared_ptr<HeroVO>& GetHeroVO() const { return hero; }  // never null
  std::shared_ptr<const ServantVO> GetServant(int64_t cardID) const;
  std::shared_ptr<const ServantVO> GetServantByWeaponID(int64_t weaponID) const;
  std::shared_ptr<const TriggerVO> GetTrigger(int64_t id) const;
  // These also log it.
  std::shared_ptr<const BuffProperty> GetBuffByID(int64_t id) const;
  std::shared_ptr<AgentVO> GetAgent(int64_t id) const;
  std::shared_ptr<const BehaviorTreeArgument> GetTreeArgu(int64_t id) const;
  std::shared_ptr<const MonsterType> GetGroupByID(int64_t id) const;
  std::shared_ptr<MonsterVO> GetMonsterByID(std::string_view key, bool useUUID) const;  // a new copy for one unit
  std::shared_ptr<const MonsterVO> __GetMob__(std::string_view keyPrefix) const;        // the first stored match
  std::optional<std::string> GetBTPath(std::string_view poolKey) const;

  const Table<const ServantVO>& GetServatns() const { return servantsDic_; }  // in the order of the role message
  const Table<const BuffProperty>& GetBuffDic() const { return buffDic_; }
  PoolSizes GenHeroMobDic() const;  // the trees needed by the summons of the hero and of monsters

  static std::string GetMobUUID(int64_t id, int type, int level);  // the key of a monster: "id-type-level"
  static std::string_view GetGroupPropertyName(int type);
  static void SetCharacterConst(PropertiesVO& property, int type);  // sets the five moduli of that type

  // Plays the voice line of a monster that is a servant. The events are "spawn", "dead", "hit" and "attack".
  static void PlaySound(const MonsterVO& monster, std::string_view eventType);
  static std::string_view PatchServantID(std::string_view modelNumber);

  // Rebuilds the hit-roll table from rows of [rate, tries, first chance, increase], the chances in ten-thousandths.
  static void StoreRandomConst(const nlohmann::json& rows);
  // These read a number or its text. Anything else, or a number that does not fit, is logged and reads as 0.
  static int ParseInt(const nlohmann::json& value);
  static int64_t ParseLong(const nlohmann::json& value);
  static float ParseFloat(const nlohmann::json& value);
  static bool ParseIntBool(const nlohmann::json& value) { return ParseInt(value) > 0; }

  std::shared_ptr<HeroVO> hero;
  PropertiesVO heroProperty;  // as received; the hero starts each battle with a copy
  float HeroBaseHP = 0;
  int CHARACTER_NORMAL_ATTACK_MAX_NUM = 0;
  float averageServantLevel = 0;  // of their active skills
  float averageMobLevel = 0;      // the level of the monster stored last
  OrderedMap<std::string, std::shared_ptr<const MonsterVO>> monsters;
  std::unordered_map<std::string, int64_t> btTreeDic;  // the id of the tree arguments, by monster key
  std::string levelJson;
  const std::unique_ptr<ObjectInstanceCreater> creater;  // collects the effects to warm up
  const std::unique_ptr<GuildCache> cache;

 private:
  void StoreHero(const combatmod::RoleCombatInfoProto& info);
  void StoreOutfit(int fashionSerial);
  void StoreServants(const combatmod::RoleCombatInfoProto& info);
  void AddHeroTrigger(int64_t id);
  void SaveSingleMob(const combatmod::MobInfo& row, int type, int64_t typeRowID);
  void SaveMobBTPool(const PoolSizes& sizes) const;
  std::optional<std::string> TreePath(int64_t treeArgumentID) const;
  std::shared_ptr<EffectArguments> ArgumentsOf(int64_t id) const;
  void ConvertSpeedConstToDic();
  std::string CollectEffect(int64_t effectID);
  void PreloadingOtherEffects();
  void CachePreloadingMob(const BuffProperty& buff);
  void ProloadingMob() const;

  Table<EffectArguments> argumentsDic_;
  Table<const BuffProperty> buffDic_;
  Table<const TriggerVO> triggerDic_;
  Table<const BehaviorTreeArgument> treeDic_;
  Table<const MonsterType> typeDic_;
  Table<AgentVO> agentDic_;
  Table<const ServantVO> servantsDic_;
  std::unordered_map<int64_t, float> speedDic_;  // the speed of normal attacks, by weapon id
  std::string mobToPreload_;                     // the key of a monster that a buff will summon
  bool isLoadComplete_ = false;                  // the effect shared by all skills has been warmed up
};

}  // namespace Tolvane
