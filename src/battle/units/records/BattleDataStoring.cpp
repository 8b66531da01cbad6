// How the server's messages get into the store. Whatever a row will instantiate in battle is warmed up here.
#include "assets/AssetsManager.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/BulletTPL.h"
#include "battle/buffs/script/BuffTPL.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/triggers/TriggerVO.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/records/AgentVO.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MonsterVO.h"
#include "battle/units/records/RecordsOfRows.h"
#include "battle/units/records/ServantVO.h"
#include "battle/units/records/ServerNumbers.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvEffect.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/graph/Graph.h"
#include "model/GameState.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

// Added to the serial to get the row's key: serial 12 is looked up as row 70000012.
constexpr int64_t kFirstFashionRow = 70000000;  // plus the outfit's serial
constexpr float kNormalEnergyRate = 10000;
constexpr const char* kSkillLoadingEffect = "characters/effects/skill_loading";

// In the order of a role's CommonAttr.
constexpr std::array kCommonAttributes{
    &PropertiesVO::BHP,  &PropertiesVO::BPATK, &PropertiesVO::BMATK, &PropertiesVO::BPDEF, &PropertiesVO::BMDEF,
    &PropertiesVO::BHR,  &PropertiesVO::BDR,   &PropertiesVO::BIPDR, &PropertiesVO::BIMDR, &PropertiesVO::BPCR,
    &PropertiesVO::BMCR, &PropertiesVO::BPCM,  &PropertiesVO::BMCM};
// These rates don't come from the message. ReadAttributes gives each of them the same
// kNormalEnergyRate.
constexpr std::array kEnergyRates{&PropertiesVO::ERTM, &PropertiesVO::ERKTM, &PropertiesVO::ERAM, &PropertiesVO::ERIM};

// The entries of a role's CombatConst.Char.
enum CharacterConstant { kModulusType, kDashMinDistance, kNormalAttackMaxNum, kCharacterConstantCount };

// An underscore anywhere in the name is enough; whether digits follow it is not checked.
bool HasUnitNumber(const std::string& templateName) { return templateName.find('_') != std::string::npos; }

// The copy is thrown away at once, because only the loading it causes is wanted. A path that
// yields no object is passed over silently.
void WarmUp(const std::string& path, AssetsType type) {
  if (const Ref<SceneObject> copy = AssetsManager::LoadAndInstantiate(path, type)) engine::DestroyNow(copy);
}

// Models without an underscore in their name are not warmed up. The animator's view is requested
// while the copy still exists, since the look-up needs its name, and the model's effect
// configuration is loaded only if the prefab could be instantiated.
void WarmUpMonster(const std::string& model) {
  if (!HasUnitNumber(model)) return;
  const Ref<SceneObject> copy = AssetsManager::LoadAndInstantiate(AssetsUtils::GetMobPrefabURL(model), AssetsType::Mob);
  if (!copy) return;
  if (copy->Get<engine::Animator>()) GameTables().GetViewFI4Animator(copy->Name());
  engine::DestroyNow(copy);
  EffectConfParser::PreLoad(model);
}

// The motion template has to come first, because its CacheCount decides how many bullets the pool
// is filled with. Without a template no pool is made. The pool's key joins motion and prefab, so
// both have to be the agent's own.
void PrepareBullets(const AgentVO& agent) {
  const auto motion = BulletFactory::SaveTPL(agent.motionId);
  if (!motion) return;
  BulletFactory::SaveBullet(BulletFactory::PoolId(agent.motionId, agent.prefab), agent.prefab,
                            ServerNumbers::PrefilledCount(motion->CacheCount));
}

// Each buff gets the layer at its index, or 1.
template <class Ids, class Layers>
void ReadBuffs(const Ids& ids, const Layers& layers, std::vector<int64_t>& toIds, std::vector<int>& toLayers) {
  // Both lists end up equally long, so they can be walked with one index. Buffs 7, 8, 9 with the
  // single layer 3 get the layers 3, 1, 1, and surplus layers are cut off.
  toIds.assign(ids.begin(), ids.end());
  toLayers.assign(layers.begin(), layers.end());
  toLayers.resize(toIds.size(), 1);
}

// Attributes are matched by position only, so kCommonAttributes must keep the message's order. An
// entry that the message lacks is read as 0.
void ReadAttributes(const combatmod::RoleCombatInfoProto& info, PropertiesVO& property) {
  for (int i = 0; i < std::ssize(kCommonAttributes); ++i)
    (property.*kCommonAttributes[i]).SetBasicValue(ServerNumbers::Finite(proto::At(info.commonattr(), i)));
  for (auto rate : kEnergyRates) (property.*rate).SetBasicValue(kNormalEnergyRate);
  // The hero starts with full health. This has to follow the loop above, which sets BHP.
  property.HP = property.BHP.GetValue();
}

// This only reports. The role is stored anyway, with missing entries read as 0 or left at their
// former values. All wrong lists are gathered into one log line.
void LogListsOfWrongLength(const combatmod::RoleCombatInfoProto& info) {
  const combatmod::CombatConstInfo& constants = info.combatconst();
  const auto lacksEnergyRates = [](const combatmod::ServantCombatInfo& entry) { return entry.energycombo_size() < 4; };
  // The first five are checked for being too short, the last three for being too long: extra
  // player attributes or layers have no slot or buff to go to.
  const std::pair<const char*, bool> lists[] = {
      {"CommonAttr", info.commonattr_size() < std::ssize(kCommonAttributes)},
      {"Char", constants.char__size() < kCharacterConstantCount},
      {"WpMDL", constants.wpmdl_size() < 3},
      {"DmgPkgMDL", constants.dmgpkgmdl_size() < 6},
      {"EnergyCombo", std::ranges::any_of(info.svcombatinfo(), lacksEnergyRates)},
      {"PlayerAttr", info.playerattr_size() > static_cast<int>(std::tuple_size_v<decltype(HeroVO::playerAttr)>)},
      {"SpawnBuffLayer", info.spawnbufflayer_size() > info.spawnbuff_size()},
      {"SummonBuffLayer", info.summonbufflayer_size() > info.summonbuff_size()},
  };
  std::vector<std::string> names;
  for (const auto& [name, isWrong] : lists) {
    if (isWrong) names.push_back(name);
  }
  if (!names.empty()) UtilLog::LogError("the role's lists have a wrong length: {}", engine::Text::Join(names, ", "));
}

// A server's reply has one weapon for each servant, the canned one has all that he could bring.
bool IsLeftAtHome(const combatmod::ServantCombatInfo& entry, const combatmod::RoleCombatInfoProto& info) {
  using Team = Mirel::Level::BattlePlayerSettingManager;
  const std::vector<Team::SvUIInfo>& team = Team::GetInstance().GetCurrSvInfoList();
  // An entry is dropped only if the player chose another weapon for this servant and the message
  // has an entry for that weapon too. Say the team has servant 5 with weapon 20: of the entries
  // (5, 10) and (5, 20) the first is dropped, but if (5, 10) stands alone it is kept.
  const auto fighter = std::ranges::find(team, entry.svcardid(), &Team::SvUIInfo::svCardID);
  // Servants outside the current team are kept as well, since there is no choice to compare them
  // with.
  if (fighter == team.end() || fighter->wpID == entry.svweaponcardid()) return false;
  return std::ranges::any_of(info.svcombatinfo(), [&](const combatmod::ServantCombatInfo& other) {
    return other.svcardid() == entry.svcardid() && other.svweaponcardid() == fighter->wpID;
  });
}

// The looks are two look-ups away: the card's row names the client row. If either is missing, the
// servant keeps the looks it already had.
void ReadLooks(ServantVO& servant) {
  const TypeCsvServant* card = GameTables().GetServant(servant.cardID);
  const TypeCsvServantClient* looks = card ? GameTables().GetServantClient(card->client_id) : nullptr;
  if (!looks) return;
  servant.icon = looks->head;
  servant.prefab = looks->prefab;
  servant.unitNumStr = HasUnitNumber(looks->prefab) ? AssetsUtils::GetTailNumStr(looks->prefab) : looks->prefab;
}

}  // namespace

// --- The role

void BattleDataStore::StoreRoleCombatInfo(const combatmod::RoleCombatInfoProto& info) {
  // The order of the steps matters. The speed table must be ready before StoreServants reads it,
  // and the basket must be stored before any trigger or spell is looked up by its id.
  LogListsOfWrongLength(info);
  ConvertSpeedConstToDic();
  ConstTable::Instance().Store(info.combatconst());
  StoreHero(info);
  UtilLog::Log("==处理我方角色信息 basket==");
  StoreBasket(info.unit());
  // Triggers are appended one by one, so those of an earlier message have to go first.
  // StoreServants later adds the servants' triggers behind the role's.
  hero->triggers.clear();
  for (int64_t id : info.triggerlist()) AddHeroTrigger(id);
  StoreServants(info);
  // Every slot is written, so an attribute that the message lacks becomes 0 instead of keeping an
  // older value. Only those received are logged.
  for (int i = 0; i < std::ssize(hero->playerAttr); ++i) {
    hero->playerAttr[i] = proto::At(info.playerattr(), i);
    if (i < info.playerattr_size()) UtilLog::Log("PlayerAttr::{}", hero->playerAttr[i]);
  }
  Mirel::Level::BattleQuestManager::GetInstance().PatchDamage(info.targetdamage(), info.sweepdamage());
}

// "SPEED_CONF" is a list of "weapon:rate", joined by "|".
void BattleDataStore::ConvertSpeedConstToDic() {
  // Cleared before the constant is looked up, so without a "SPEED_CONF" row no servant gets a
  // special rate.
  speedDic_.clear();
  const TypeCsvConstant* constant = GameTables().GetConstant("SPEED_CONF");
  if (!constant) return;
  // "1001:1.2|1002:0.9" gives weapon 1001 the rate 1.2 and weapon 1002 the rate 0.9. An entry
  // without a colon or with an unreadable number is skipped without affecting the rest, and the
  // last entry wins if a weapon is repeated.
  for (const std::string& entry : engine::Text::Split(constant->value1, "|")) {
    const std::vector<std::string> parts = engine::Text::Split(entry, ":");
    if (parts.size() < 2) continue;
    const std::optional<int64_t> weaponID = engine::Text::ToInt64(parts[0]);
    const std::optional<float> rate = engine::Text::ToFloat(parts[1]);
    if (weaponID && rate) speedDic_[*weaponID] = *rate;
  }
}

void BattleDataStore::StoreHero(const combatmod::RoleCombatInfoProto& info) {
  hero->level = info.rolelv();
  StoreOutfit(info.fashionserial());
  ReadBuffs(info.spawnbuff(), info.spawnbufflayer(), hero->spawnBuffs, hero->spawnBuffsLayer);
  ReadBuffs(info.summonbuff(), info.summonbufflayer(), hero->summonBuffs, hero->summonBuffsLayer);

  const auto& constants = info.combatconst().char_();
  // Both globals keep their former values if the list is too short. A list of two entries sets the
  // dash distance but leaves the number of normal attacks alone.
  if (constants.size() > kDashMinDistance)
    Mirel::GlobalVariable::Instance()._hero_dashMinDist = ServerNumbers::Metres(constants[kDashMinDistance]);
  if (constants.size() > kNormalAttackMaxNum) CHARACTER_NORMAL_ATTACK_MAX_NUM = constants[kNormalAttackMaxNum];

  ReadAttributes(info, heroProperty);
  SetCharacterConst(heroProperty, proto::At(constants, kModulusType));
  HeroBaseHP = heroProperty.BHP.GetValue();
  // The clone is taken last so that it includes the attributes and the modulus constants set
  // above. Whatever changes heroProperty later has to be carried over to the hero separately.
  hero->property = heroProperty.Clone();
}

// An outfit imposed by the play mode overrides the role's own. Serial and prefab then both come
// from the imposed row, so they agree. If the role's serial has no row, the serial is kept and the
// prefab is empty.
void BattleDataStore::StoreOutfit(int fashionSerial) {
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const TypeCsvFashion* imposed = mode ? mode->GetImposedFashion() : nullptr;
  const TypeCsvFashion* outfit = imposed ? imposed : GameTables().GetFashion(kFirstFashionRow + fashionSerial);
  hero->fashionSN = imposed ? imposed->serial : fashionSerial;
  hero->fashionPrefab = outfit ? outfit->prefab : "";
}

// An id without a stored trigger is ignored. Repeated ids are not filtered, so a trigger listed by
// both the role and a servant is held twice.
void BattleDataStore::AddHeroTrigger(int64_t id) {
  if (auto trigger = GetTrigger(id)) hero->triggers.push_back(std::move(trigger));
}

// The average is taken over the levels of the servants' active spells. A servant without a spell,
// or whose spell has no template, adds 0 but still counts: levels 10 and 20 plus one servant
// without a spell give 30 / 3 = 10.
void BattleDataStore::StoreServants(const combatmod::RoleCombatInfoProto& info) {
  UtilLog::Log("==处理我方 Vireen角色信息 len={}", info.svcombatinfo_size());
  int count = 0;
  float levels = 0;
  for (const combatmod::ServantCombatInfo& entry : info.svcombatinfo()) {
    // Skipped before counting, so a spare weapon entry neither lowers the average nor adds its
    // triggers to the hero.
    if (IsLeftAtHome(entry, info)) continue;
    ++count;
    SaveServant(entry);
    if (entry.activespellid() == 0) continue;
    if (const SkillTPL* skill = SkillTPLManager::GetInstance().GetSkillTPL(entry.activespellid()))
      levels += static_cast<float>(skill->property.level);
  }
  averageServantLevel = count > 0 ? levels / static_cast<float>(count) : 0;
}

void BattleDataStore::SaveServant(const combatmod::ServantCombatInfo& entry) {
  auto servant = std::make_shared<ServantVO>(RecordOf(entry));
  servant->currWeapon = GameTables().GetServantWeapon(entry.svweaponcardid());
  // A weapon that the speed table doesn't name leaves the record's own rate in place.
  if (const auto rate = speedDic_.find(servant->weaponID()); rate != speedDic_.end())
    servant->normalSpeedRate = rate->second;
  ReadLooks(*servant);
  // Servants have no trigger list of their own here; the hero carries their triggers.
  for (int64_t id : entry.triggerlist()) AddHeroTrigger(id);
  servantsDic_.Set(servant->cardID, servant);
  if (servant->currWeapon) WarmUp(servant->builderPrefabURL(), AssetsType::Effect);
}

// --- Baskets

// Each kind of row looks up only kinds that come before it.
void BattleDataStore::StoreBasket(const combatmod::Basket& basket) {
  for (const auto& row : basket.effectargumentinfos()) SaveEffArgu(row);
  for (const auto& row : basket.spellinfos()) SaveSpell(row);
  for (const auto& row : basket.buffinfos()) SaveBuff(row);
  for (const auto& row : basket.triggerinfos()) SaveTrigger(row);
  for (const auto& row : basket.behaviortreeargumentinfos()) SaveTreeArgu(row);
  for (const auto& row : basket.mobtypeinfos()) SaveMobType(row);
  UtilLog::Log("=============================basket.MobInfos.Count>>{}", basket.mobinfos_size());
  for (const auto& row : basket.mobinfos()) SaveMob(row);
  for (const auto& row : basket.agentinfos()) SaveAgent(row);
  // This has to wait for the mob rows: a buff row only notes which monster it needs, and that
  // monster may arrive in the same basket.
  ProloadingMob();
}

void BattleDataStore::SaveEffArgu(const combatmod::EffectArgumentInfo& row) {
  if (argumentsDic_.Contains(row.id()))
    return UtilLog::Log("[BattleDataStore.SaveEffArgu]Info.ID存在重复{} 跳过", row.id());
  argumentsDic_.Set(row.id(), std::make_shared<EffectArguments>(RecordOf(row)));
}

// Null for an unknown id, which the spell or buff then holds as its paramDic.
std::shared_ptr<EffectArguments> BattleDataStore::ArgumentsOf(int64_t id) const {
  const auto* arguments = argumentsDic_.Find(id);
  return arguments ? *arguments : nullptr;
}

// Returns the effect's path, or an empty text if there is no such effect.
std::string BattleDataStore::CollectEffect(int64_t effectID) {
  const TypeCsvEffect* effect = effectID == 0 ? nullptr : GameTables().GetEffect(effectID, "1");
  if (!effect) return "";
  creater->CollectURL(effect->effect_name);
  return effect->effect_name;
}

// The first template stored under an id stays, and later rows with that id are ignored. The
// arguments are attached before the property is moved into its template, as the local copy is
// spent afterwards.
void BattleDataStore::SaveSpell(const combatmod::SpellInfo& row) {
  SkillTPLManager& templates = SkillTPLManager::GetInstance();
  if (templates.GetSkillTPL(row.id())) return;
  SkillProperty skill = RecordOf(row);
  skill.param.paramDic = ArgumentsOf(row.spelleffectargu());
  CollectEffect(skill.hitEffects);
  templates.AddSkillTPL(std::make_shared<SkillTPL>(std::move(skill)));
  PreloadingOtherEffects();
}

void BattleDataStore::PreloadingOtherEffects() {
  // The exchange returns the old flag and sets it in the same step, so the effect is warmed up
  // with the first new spell and not again.
  if (!std::exchange(isLoadComplete_, true)) WarmUp(kSkillLoadingEffect, AssetsType::Effect);
}

// Returns the stored buff, whether it is new or was there before, so the caller can use the result
// without checking for repeats.
std::shared_ptr<const BuffProperty> BattleDataStore::SaveBuff(const combatmod::BuffInfo& row) {
  if (const auto* stored = buffDic_.Find(row.id())) {
    UtilLog::Log("传输了重复的buffID:{}", row.id());
    return *stored;
  }
  auto buff = std::make_shared<BuffProperty>(RecordOf(row));
  // The arguments must be in place before CachePreloadingMob, which reads the monster's id from
  // the script.
  buff->script.paramDic = ArgumentsOf(row.buffeffectargu());
  // The row names its effects by id, while the buff keeps their paths. Each path is also handed to
  // the creater, and an id without an effect leaves an empty path.
  buff->buffPrefabAdd = CollectEffect(row.buffprefabadd());
  buff->buffPrefabLoop = CollectEffect(row.buffprefabloop());
  buff->buffPrefabTick = CollectEffect(row.buffprefabtick());
  buff->buffPrefabEnd = CollectEffect(row.buffprefabend());
  if (buff->type == BuffProperty::BUFF_TYPE_MODIFY_SPECIAL_DAMAGE_RELIFE) CachePreloadingMob(*buff);
  buffDic_.Set(buff->ID, buff);
  BuffTPLManager::GetInstance().AddTPL(*buff);
  return buff;
}

// Only one monster is remembered: a later buff of this type replaces it, and one whose script
// holds the id 0 clears it. The buff's level serves as the monster's level in the key. The key is
// kept instead of a record because the monster may not be stored yet.
void BattleDataStore::CachePreloadingMob(const BuffProperty& buff) {
  const int64_t monsterID = buff.script.Long(1);
  mobToPreload_ = monsterID == 0 ? "" : GetMobUUID(monsterID, MonsterVO::MONSTER_TYPE_COMMON, buff.level);
}

void BattleDataStore::ProloadingMob() const {
  if (mobToPreload_.empty()) return;
  if (const auto monster = GetMonsterByID(mobToPreload_, false)) WarmUpMonster(monster->model);
}

std::shared_ptr<const TriggerVO> BattleDataStore::SaveTrigger(const combatmod::TriggerInfo& row) {
  if (auto stored = GetTrigger(row.id())) {
    UtilLog::LogError("重复的Trigger:{}", row.id());
    return stored;
  }
  return triggerDic_.Set(row.id(), std::make_shared<TriggerVO>(RecordOf(row)));
}

void BattleDataStore::SaveTreeArgu(const combatmod::BehaviorTreeArgumentInfo& row) {
  if (treeDic_.Contains(row.id())) return UtilLog::Log("[BattleDataStore.SaveTreeArgu] .ID存在重复{} 跳过", row.id());
  treeDic_.Set(row.id(), std::make_shared<BehaviorTreeArgument>(RecordOf(row)));
}

// A repeated row returns before the tree is loaded. The loaded graph isn't kept here, as the
// record only refers to it.
void BattleDataStore::SaveMobType(const combatmod::MobTypeInfo& row) {
  if (typeDic_.Contains(row.id())) return;
  if (const std::optional<std::string> tree = TreePath(row.behaviortreeid()))
    AssetsManager::LoadResources<engine::Graph>(*tree, AssetsType::Mob);  // into the cache
  typeDic_.Set(row.id(), std::make_shared<MonsterType>(RecordOf(row)));
}

// One row can yield up to three monsters. With type 0 it is stored as common, elite and boss, each
// with its own type row; with any other known type only the matching one is stored.
void BattleDataStore::SaveMob(const combatmod::MobInfo& row) {
  constexpr int kEveryType = 0;
  if (row.curtype() < kEveryType || row.curtype() > MonsterVO::MONSTER_TYPE_BOSS) {
    UtilLog::LogError("怪物类型解析 bug");
    return SaveSingleMob(row, row.curtype(), 0);
  }
  const std::pair<int, int64_t> typeRows[] = {{MonsterVO::MONSTER_TYPE_COMMON, row.mobtypeinfonormal()},
                                              {MonsterVO::MONSTER_TYPE_ELITE, row.mobtypeinfoelite()},
                                              {MonsterVO::MONSTER_TYPE_BOSS, row.mobtypeinfoboss()}};
  for (const auto& [type, typeRowID] : typeRows) {
    if (row.curtype() == kEveryType || row.curtype() == type) SaveSingleMob(row, type, typeRowID);
  }
}

// The key is made of id, type and level, so the same mob at two levels gives two records. A mob
// without a type row, or one already stored, is left out and not warmed up again.
void BattleDataStore::SaveSingleMob(const combatmod::MobInfo& row, int type, int64_t typeRowID) {
  const auto typeRow = GetGroupByID(typeRowID);
  if (!typeRow || monsters.Contains(GetMobUUID(row.id(), type, row.level()))) return;
  auto monster = std::make_shared<MonsterVO>(RecordOf(row, type, *typeRow));
  // The row's modulus type must be applied before the record is published in monsters.
  SetCharacterConst(monster->property, row.combatconsttype());
  monsters.Set(monster->uuid, monster);
  btTreeDic.emplace(monster->uuid, monster->behaviorTreeID);
  averageMobLevel = static_cast<float>(monster->level);
  WarmUpMonster(monster->model);
}

void BattleDataStore::SaveAgent(const combatmod::AgentInfo& row) {
  if (agentDic_.Contains(row.id())) return UtilLog::Log("重复的agent：{}", row.id());
  auto agent = std::make_shared<AgentVO>(RecordOf(row));
  SetCharacterConst(agent->property, agent->combat_const_type);
  creater->CollectURL(agent->prefab);
  // Agents without a motion get no bullet pool, though their prefab is still collected above.
  if (!agent->motionId.empty()) PrepareBullets(*agent);
  agentDic_.Set(agent->ID, agent);
}

}  // namespace Tolvane
