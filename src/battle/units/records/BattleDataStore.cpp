// The store's life and its look-ups. BattleDataStoring.cpp fills it.
#include "battle/units/records/BattleDataStore.h"

#include <nlohmann/json.hpp>

#include "audio/CharacterVoice.h"
#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/tags/CreateMobPhase.h"
#include "battle/units/HitRandom.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/hero/GuildCache.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MobRelationSelector.h"
#include "battle/units/records/MonsterVO.h"
#include "battle/units/records/ServantVO.h"
#include "battle/units/records/ServerNumbers.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::CharacterVoice;

template <class Record>
std::shared_ptr<Record> RecordIn(const BattleDataStore::Table<Record>& table, int64_t id) {
  const std::shared_ptr<Record>* record = table.Find(id);
  return record ? *record : nullptr;
}

void AskForAtLeast(BattleDataStore::PoolSizes& sizes, const std::string& poolKey, int count) {
  sizes[poolKey] = std::max(sizes[poolKey], count);
}

struct VoiceLine {
  std::string_view event;
  CharacterVoice::CVEventType type;
  std::optional<float> chance;  // none: always
};
constexpr VoiceLine kVoiceLines[] = {
    {"spawn", CharacterVoice::CVEventType::CV_TYPE_ENEMY_BORN, std::nullopt},
    {"dead", CharacterVoice::CVEventType::CV_TYPE_ENEMY_DEAD, std::nullopt},
    {"hit", CharacterVoice::CVEventType::CV_TYPE_ENEMY_HURT, 0.1f},
    {"attack", CharacterVoice::CVEventType::CV_TYPE_ENEMY_ATTACK, 0.5f},
};

// Models that speak with the voice of another number.
constexpr std::pair<std::string_view, std::string_view> kBorrowedVoices[] = {
    {"417", "131"}, {"446", "132"}, {"445", "133"}, {"436", "134"}, {"431", "135"}, {"442", "136"}};

template <class Number>
Number LoggedIfMissing(std::optional<Number> number, const nlohmann::json& value) {
  if (!number)
    UtilLog::LogError("not a usable number: {}", value.dump(-1, ' ', true, nlohmann::json::error_handler_t::replace));
  return number.value_or(0);
}

std::string NumberText(const nlohmann::json& value) {
  if (value.is_string()) return value.get<std::string>();
  return value.is_number() ? value.dump() : "";
}

}  // namespace

// --- Life

BattleDataStore& BattleDataStore::GetInstance() { return engine::Services::Get<BattleDataStore>(); }

BattleDataStore::BattleDataStore()
    : hero(std::make_shared<HeroVO>()),
      creater(std::make_unique<ObjectInstanceCreater>()),
      cache(std::make_unique<GuildCache>()) {}

BattleDataStore::~BattleDataStore() = default;

void BattleDataStore::ClearData() {
  hero = std::make_shared<HeroVO>();
  levelJson.clear();
  monsters.Clear();
  btTreeDic.clear();
  argumentsDic_.Clear();
  buffDic_.Clear();
  triggerDic_.Clear();
  treeDic_.Clear();
  typeDic_.Clear();
  agentDic_.Clear();
  servantsDic_.Clear();
  speedDic_.clear();
  mobToPreload_.clear();
  creater->DestoryAll();
  cache->Clear();

  // What other layers have made of these records
  SkillTPLManager::GetInstance().Clear();
  PoolCollection::ClearPool();
  CreateMobPhase::ClearMobCount();
  BulletFactory::Clear();
}

void BattleDataStore::SpeedUp() {
  creater->CreateAll();
  creater->DestoryAll();
}

// --- Look-ups

std::shared_ptr<const ServantVO> BattleDataStore::GetServant(int64_t cardID) const {
  return RecordIn(servantsDic_, cardID);
}

std::shared_ptr<const ServantVO> BattleDataStore::GetServantByWeaponID(int64_t weaponID) const {
  for (const auto& [cardID, servant] : servantsDic_) {
    if (servant->weaponID() == weaponID) return servant;
  }
  return nullptr;
}

std::shared_ptr<const TriggerVO> BattleDataStore::GetTrigger(int64_t id) const { return RecordIn(triggerDic_, id); }

std::shared_ptr<const BuffProperty> BattleDataStore::GetBuffByID(int64_t id) const {
  auto buff = RecordIn(buffDic_, id);
  if (!buff) UtilLog::LogError("!!!{}", id);
  return buff;
}

std::shared_ptr<AgentVO> BattleDataStore::GetAgent(int64_t id) const {
  auto agent = RecordIn(agentDic_, id);
  if (!agent) UtilLog::LogError("get agent err , agID:{}", id);
  return agent;
}

std::shared_ptr<const BehaviorTreeArgument> BattleDataStore::GetTreeArgu(int64_t id) const {
  auto tree = RecordIn(treeDic_, id);
  if (!tree) UtilLog::LogError("get tree err , agID:{}", id);
  return tree;
}

std::shared_ptr<const MonsterType> BattleDataStore::GetGroupByID(int64_t id) const {
  auto type = RecordIn(typeDic_, id);
  if (!type) engine::Log::Error("ERROR:UNFIND groupID = {}", id);
  return type;
}

std::shared_ptr<MonsterVO> BattleDataStore::GetMonsterByID(std::string_view key, bool useUUID) const {
  if (key.empty()) {
    UtilLog::LogError("严 重错误！传入的怪物id为空");
    return nullptr;
  }
  const auto* stored = monsters.Find(key);
  if (!stored) {
    UtilLog::LogError("严重错误！检索的怪物id为空：{}", key);
    return nullptr;
  }
  auto copy = std::make_shared<MonsterVO>(**stored);
  if (!useUUID) copy->uuid.clear();
  copy->SummonMob1 = copy->SummonMob2 = copy->SummonMob3 = 0;
  copy->SummonNum1 = copy->SummonNum2 = copy->SummonNum3 = 0;
  return copy;
}

std::shared_ptr<const MonsterVO> BattleDataStore::__GetMob__(std::string_view keyPrefix) const {
  for (const auto& [key, monster] : monsters) {
    if (key.starts_with(keyPrefix)) return monster;
  }
  UtilLog::LogError("Can not find target monster,id:{}", keyPrefix);
  return nullptr;
}

std::string BattleDataStore::GetMobUUID(int64_t id, int type, int level) {
  return fmt::format("{}-{}-{}", id, type, level);
}

std::string_view BattleDataStore::GetGroupPropertyName(int type) {
  switch (type) {
    case MonsterVO::MONSTER_TYPE_COMMON:
      return "MobTypeInfoNormal";
    case MonsterVO::MONSTER_TYPE_ELITE:
      return "MobTypeInfoElite";
    case MonsterVO::MONSTER_TYPE_BOSS:
      return "MobTypeInfoBoss";
    default:
      return "";
  }
}

void BattleDataStore::SetCharacterConst(PropertiesVO& property, int type) {
  const ConstTable& table = ConstTable::Instance();
  if (!table.PDMDic.contains(type)) return UtilLog::LogError("常量类型信息不存在 type={}", type);
  property.PDM = ConstTable::At(table.PDMDic, type);
  property.MDM = ConstTable::At(table.MDMDic, type);
  property.PDEFM = ConstTable::At(table.PDEFMDic, type);
  property.MDEFM = ConstTable::At(table.MDEFMDic, type);
  property.HM = ConstTable::At(table.HMDic, type);
}

// --- Pools of behaviour trees

std::optional<std::string> BattleDataStore::TreePath(int64_t treeArgumentID) const {
  const auto tree = GetTreeArgu(treeArgumentID);
  if (!tree) return std::nullopt;
  return "behavior/ext/" + tree->name;
}

std::optional<std::string> BattleDataStore::GetBTPath(std::string_view poolKey) const {
  if (const auto monster = __GetMob__(poolKey)) return TreePath(monster->behaviorTreeID);
  UtilLog::LogError("Can not find mob {}", poolKey);
  return std::nullopt;
}

BattleDataStore::PoolSizes BattleDataStore::GenHeroMobDic() const {
  std::vector<const MonsterVO*> records;
  for (const auto& [key, monster] : monsters) records.push_back(monster.get());
  MobRelationSelector relations;
  relations.InitList(records);
  if (CreateMobPhase::createMobDic().empty()) CreateMobPhase::StatAllMobCount();

  PoolSizes sizes;
  for (const MonsterVO* monster : relations.GetRootItems()) {
    const int* summonedByHero = CreateMobPhase::createMobDic().Find(std::to_string(monster->ID));
    if (summonedByHero) AskForAtLeast(sizes, monster->PoolKey(), *summonedByHero);
  }
  for (const auto& [monster, count] : relations.GetUnRootItems()) AskForAtLeast(sizes, monster->PoolKey(), count);
  return sizes;
}

void BattleDataStore::InitBTTreePool(const PoolSizes& levelMonsters) {
  PoolSizes sizes = GenHeroMobDic();
  for (const auto& [key, count] : levelMonsters) AskForAtLeast(sizes, key, count);
  SaveMobBTPool(sizes);
}

void BattleDataStore::SaveMobBTPool(const PoolSizes& sizes) const {
  for (const auto& [key, count] : sizes) {
    const std::optional<std::string> path = GetBTPath(key);
    if (!path) continue;
    const int prefilled = ServerNumbers::PrefilledCount(count);
    PoolCollection::AddPool(key, SimpleObjectPool::NewBTPool<BehaviourTree>(key, *path, prefilled));
  }
}

// --- Voices

std::string_view BattleDataStore::PatchServantID(std::string_view modelNumber) {
  const auto borrowed = std::ranges::find(kBorrowedVoices, modelNumber, [](const auto& entry) { return entry.first; });
  return borrowed == std::end(kBorrowedVoices) ? modelNumber : borrowed->second;
}

void BattleDataStore::PlaySound(const MonsterVO& monster, std::string_view eventType) {
  if (monster.mob_kind != MonsterVO::MONSTER_KIND_SERVANT) return;
  const std::vector<std::string> parts = engine::Text::Split(monster.model, "_");
  const std::optional<int64_t> speaker =
      parts.size() == 2 ? engine::Text::ToInt64(fmt::format("100{}01", PatchServantID(parts[1]))) : std::nullopt;
  if (!speaker) return UtilLog::LogError("Model info error {}", monster.model);

  const auto line = std::ranges::find(kVoiceLines, eventType, &VoiceLine::event);
  if (line == std::end(kVoiceLines)) return;
  if (line->chance && engine::Random::Shared().Unit() >= *line->chance) return;
  CharacterVoice::GetInstance().PlayCV(*speaker, line->type, -1, -1, false, false);
}

// --- Constants in JSON

int BattleDataStore::ParseInt(const nlohmann::json& value) {
  return LoggedIfMissing(engine::Text::ToInt(NumberText(value)), value);
}

int64_t BattleDataStore::ParseLong(const nlohmann::json& value) {
  return LoggedIfMissing(engine::Text::ToInt64(NumberText(value)), value);
}

float BattleDataStore::ParseFloat(const nlohmann::json& value) {
  return LoggedIfMissing(engine::Text::ToFloat(NumberText(value)), value);
}

void BattleDataStore::StoreRandomConst(const nlohmann::json& rows) {
  constexpr float kWhole = 10000;
  HitRandom::table().clear();
  for (const nlohmann::json& row : rows) {
    if (!row.is_array() || row.size() < 4) continue;
    HitRandom::GenTableRow(ParseInt(row[0]), ParseInt(row[1]), ParseFloat(row[2]) / kWhole,
                           ParseFloat(row[3]) / kWhole);
  }
}

}  // namespace Tolvane
