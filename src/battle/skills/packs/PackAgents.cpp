// The part of `PackUtil` that puts the agents of a cast into the battle.
#include <ranges>

#include "assets/AssetsManager.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/MngrSharder.h"
#include "battle/skills/Logger.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/EntityPool.h"
#include "battle/units/records/AgentVO.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/UtilLog.h"
#include "engine/render/TrailRenderer.h"

namespace Tolvane {
namespace {

constexpr int kDefaultMaxNum = 999;
constexpr const char* kEmitterTemplate = "prefab/parts/emit";  // has no look of its own

void MakeRoom(int64_t id, int maxNum) {
  AgentEntity::Agents& agents = AgentEntity::dic(id);
  if (agents.empty() || std::ssize(agents) < maxNum) return;
  const Ref<AgentEntity> oldest = agents.front();
  agents.erase(agents.begin());
  if (oldest) oldest->ExecDeath();
}

Ref<AgentEntity> InstantiateAgent(const AgentVO& record) {
  const bool isSeen = PackUtil::IsShowAgent(record.motionId) || record.spawn_type < 1;
  const Ref<SceneObject> object =
      AssetsManager::LoadAndInstantiate(isSeen ? record.prefab : kEmitterTemplate, AssetsManager::AssetsType::Mob);
  if (!object) {
    UtilLog::LogError("Create Agent Error .");
    return nullptr;
  }
  const Ref<AgentEntity> agent = object->GetOrAdd<AgentEntity>();
  EffectConfParser::FullFillEffectsBanderProperties(record.prefab.substr(record.prefab.rfind('/') + 1), agent);
  return agent;
}

void Inherit(AgentEntity& agent, std::shared_ptr<const AgentVO> record, Entity& master, Skill& skill) {
  agent.lifeTime = record->life_time;
  agent.castYY = record->shadow;
  agent.agentVO = std::move(record);
  agent.SetMaster(&master);
  agent.groupId = master.groupId;
  if (const PropertiesVO* attributes = master.GetProperty()) agent.SetProperty(attributes->Clone());
  agent.sourceSkill = skill.shared_from_this();
  agent.level = skill.property.level;
  agent.currentTarget = skill.currentEffectTarget;
  if (!agent.currentTarget) Logger::Warn(Logger::kSkill, &skill, "<CreateAgent:current_target_null");
}

void Place(AgentEntity& agent, const Entity& caster, const AgentOrder& order) {
  const Ref<SceneObject> object = agent.Owner();
  if (order.flashTimeMs > 0) MngrSharder::playFlashWhite(object, static_cast<float>(order.flashTimeMs) / 1000);
  EntityPool::setLayer(caster.Owner(), object, order.layer);
  agent.RotateTo(agent.PositionAt(order.pos), order.faceto);
  // No streak is to be drawn from where the object was made.
  for (const auto& trail : object->GetAllInChildren<engine::TrailRenderer>()) trail->Clear();
}

}  // namespace

void PackUtil::CreateAgent(std::span<const int64_t> ids, Skill& skill, const AgentOrder& order) {
  if (ids.empty() || ids.front() == 0)
    return Logger::Error(Logger::kSkill, &skill, "<CreateAgent:error_no_id", "not given agent id");
  for (const int64_t id : ids | std::views::reverse) {
    if (id == 0) continue;
    if (BattleDataStore::GetInstance().GetAgent(id))
      CreateSingleAgent(id, skill, order);
    else
      Logger::Error(Logger::kSkill, &skill, "<CreateAgent:error_no_agentvo", "not given agentVO id:", id);
  }
}

Ref<AgentEntity> PackUtil::CreateSingleAgent(int64_t id, Skill& sourceSkill, const AgentOrder& order) {
  Entity* caster = Reach(sourceSkill.entity);
  Entity* master = caster ? Principal(*caster) : nullptr;
  if (!master) return nullptr;
  const int maxNum = order.maxNum != 0 ? order.maxNum : kDefaultMaxNum;
  MakeRoom(id, maxNum);

  std::shared_ptr<const AgentVO> record = BattleDataStore::GetInstance().GetAgent(id);
  if (!record) {
    UtilLog::LogError("Not find agent vo. .");
    return nullptr;
  }
  const Ref<AgentEntity> agent = InstantiateAgent(*record);
  if (!agent) return nullptr;
  Inherit(*agent, std::move(record), *master, sourceSkill);
  Place(*agent, *caster, order);
  Logger::Info(Logger::kSkill, &sourceSkill, "<CreateAgent>", maxNum, id, sourceSkill.property.id);
  return agent;
}

bool PackUtil::IsShowAgent(std::string_view motionid) {
  return motionid == AgentEntity::MOVEMENT_TYPE_STAY || motionid == AgentEntity::MOVEMENT_TYPE_STAY3;
}

}  // namespace Tolvane
