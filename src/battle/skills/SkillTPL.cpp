#include "battle/skills/SkillTPL.h"

#include "battle/skills/CastNesting.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "battle/units/Entity.h"
#include "battle/units/StepOrder.h"
#include "core/GameObjectUtil.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

SkillTPL::SkillTPL(SkillProperty property)
    : ID(property.id), property(std::move(property)), effectTPL_(std::make_unique<SkillEffectTPL>()) {
  effectTPL_->Initialize(this->property.effectTemplateID);
}

SkillTPL::~SkillTPL() = default;

std::shared_ptr<Skill> SkillTPL::CreateSkillInstance(Ref<Entity> unit, Ref<Entity> eventEntity,
                                                     const EventValueParam* valueParam, Ref<ISkillEndCallBack> callback,
                                                     std::shared_ptr<const BuffSourcePropDTO> buffSourceVO) {
  if (!CheckSkillReleaseValid(unit)) return nullptr;
  CastNesting nesting(ID);
  if (!nesting.IsAllowed()) return nullptr;

  auto skill = std::make_shared<Skill>(unit, shared_from_this());
  skill->Initialize(eventEntity, valueParam, callback, std::move(buffSourceVO));
  if (!skill->isDestroy()) unit->skillCache.push_back(skill);
  return skill;
}

bool SkillTPL::CheckSkillReleaseValid(Ref<Entity> entity) const {
  if (!entity) return false;
  if (!property.CanReleaseValid(*entity)) {
    const CharacterStateManager& states = entity->stateMngr;
    Logger::Warn(Logger::kSkill, this, "[Skill: OnDeterminPoint_Check_State]", states.IsStuned(), states.IsSilenced(),
                 states.IsImprisoned());
    return false;
  }
  if (CheckCDValid(entity)) return true;
  Logger::Warn(Logger::kSkill, this, "[Skill: OnDeterminPoint_Check_CD]", GetCDTime(entity));
  return false;
}

bool SkillTPL::CheckStateValid(const Entity& entity) {
  return !entity.stateMngr.IsStuned() && !entity.stateMngr.IsSilenced() && !entity.stateMngr.IsImprisoned();
}

float SkillTPL::GetCDTime(Ref<Entity> entity) const {
  auto found = std::ranges::find(coolDowns_, entity, &CoolDown::entity);
  return found == coolDowns_.end() ? 0 : found->remaining;
}

void SkillTPL::SetCDTime(Ref<Entity> entity, float time) {
  if (auto found = std::ranges::find(coolDowns_, entity, &CoolDown::entity); found != coolDowns_.end()) {
    found->remaining = time;
    return;
  }
  if (coolDowns_.empty()) SkillTPLManager::GetInstance().WatchCoolDowns(shared_from_this());
  coolDowns_.push_back({entity, time});
}

void SkillTPL::CountDown(float seconds) {
  for (CoolDown& coolDown : coolDowns_) {
    if (coolDown.entity && !coolDown.entity->isDead()) coolDown.remaining -= seconds;
  }
  std::erase_if(coolDowns_, [](const CoolDown& coolDown) { return !coolDown.entity || coolDown.remaining <= 0; });
}

SkillTPLManager& SkillTPLManager::GetInstance() {
  static Ref<SkillTPLManager> instance;
  if (!instance) {
    Ref<SceneObject> holder = GameObjectUtil::CreateGameObjectIfNoExists("skillTPLManager");
    holder->KeepAcrossScenes();
    instance = holder->GetOrAdd<SkillTPLManager>();
  }
  return *instance;
}

void SkillTPLManager::AddSkillTPL(std::shared_ptr<SkillTPL> tpl) {
  int64_t id = tpl->ID;
  collection_.try_emplace(id, std::move(tpl));
}

SkillTPL* SkillTPLManager::GetSkillTPL(int64_t ID) const {
  auto found = collection_.find(ID);
  return found == collection_.end() ? nullptr : found->second.get();
}

void SkillTPLManager::ClearCoolDowns() {
  for (const auto& tpl : cooling_) tpl->coolDowns_.clear();
  cooling_.clear();
}

void SkillTPLManager::Clear() {
  ClearCoolDowns();
  collection_.clear();
  ScriptAssets::Clear();
}

void SkillTPLManager::WatchCoolDowns(std::shared_ptr<SkillTPL> tpl) { cooling_.push_back(std::move(tpl)); }

// Cool-downs also run while the battle is paused.
void SkillTPLManager::Update() {
  for (const auto& tpl : cooling_) tpl->CountDown(engine::Time::Delta());
  std::erase_if(cooling_, [](const auto& tpl) { return tpl->coolDowns_.empty(); });
}

void SkillTPLManager::Describe(engine::TypeInfo<SkillTPLManager>& type) { type.Order(StepOrder::kCoolDowns); }

}  // namespace Tolvane
