#include "battle/buffs/BuffEntity.h"

#include "battle/buffs/BuffUtil.h"
#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/buffs/script/BuffTPL.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/GEffectLine.h"
#include "battle/fx/MngrSharderData.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Logger.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/DamagePack.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "core/GMath.h"
#include "core/GameApp.h"
#include "core/UtilLog.h"
#include "engine/core/LogOnce.h"
#include "engine/render/MeshRenderer.h"

namespace Tolvane {
namespace {

bool IsCommonAttackOfHero(const HitEvent& hit) {
  return hit.attacker && hit.attacker->IsHero() && (hit.valueParam.damageTag & DamagePack::kCommonAttack);
}

bool IsDeliberateSkill(int64_t skillID) {
  const SkillTPL* skill = SkillTPLManager::GetInstance().GetSkillTPL(skillID);
  if (!skill) return false;
  const int spellType = skill->property.SpellType;
  return spellType == SkillProperty::TYPE_COMMON || spellType == SkillProperty::TYPE_ACTIVE;
}

}  // namespace

BuffEntity::BuffEntity() = default;
BuffEntity::~BuffEntity() = default;

// --- Life

void BuffEntity::OnInitialize(std::shared_ptr<const BuffProperty> configuration, Entity& unit, int layer,
                              Ref<Entity> caster) {
  property = std::move(configuration);
  entity = &unit;
  source = caster;
  layerCountMax = property->maxStack;
  layerCount_ = Capped(layer);

  const BuffTPL* buffTpl = property->HasScript() ? BuffTPLManager::GetInstance().GetTPL(ID()) : nullptr;
  if (!buffTpl) return;
  script_ = buffTpl->effectTPL.get();
  fileds = std::make_unique<NameSpace>();
}

void BuffEntity::Start() {
  isNewBuff = true;
  if (isDestroy) return;
  startLifeFrame_ = GameApp::curFrame();
  OnStart();
  entityBlood_ = entityBloodLastFrame_ = AttributeOf(entity, PropertiesVO::kIndexHP);
  if (property->HasTimeLimit()) targetLifeFrame_ = GameApp::GetTargetFrame(property->maxDuration);
  targetTriggerFrame_ = GameApp::GetTargetFrame(property->triggerDuration);
  Update();
}

void BuffEntity::OnStart() {
  Trace("[Buff:OnStart]");
  PausePool::AddKey(this, PauseType::SkillAndButton);
  isRunning_ = property->maxDuration != 0;
  AfterInit(0, layerCount_);
  PlayEffect(property->buffPrefabAdd);
  SendBuffEvent(BuffEvent::TYPE_BUFF_START);
  NotifyBehaviorTree();
  RunScript(BuffPoint::Add);
  RunScript(BuffPoint::AddLayer);
}

// Once one rule has finished the buff, the calls of the later ones do nothing.
void BuffEntity::Update() {
  if (!isRunning_ || isPaused_ || isFinishing_) return;
  const BuffProperty& rules = *property;
  const int frame = GameApp::curFrame();

  if (checkHPChange()) return OnInterupt();
  if (rules.triggerDuration != 0) {
    if (tickPause_ || (rules.isBattlestateNotActive && !Mirel::Level::BattleFieldManager::isInBattle())) return;
    if (targetTriggerFrame_ < frame) {
      targetTriggerFrame_ = GameApp::GetTargetFrame(rules.triggerDuration);
      OnTrigger();
    }
  }
  if (rules.IsInterruptedBy(BuffProperty::INTERUPT_STUN) && entity->stateMngr.IsStuned()) OnInterupt();
  if (rules.HasTimeLimit() && targetLifeFrame_ < frame) OnEnd();
  if (rules.IsInterruptedBy(BuffProperty::INTERUPT_LAYER) && layerCount_ >= layerCountMax) OnInterupt();
}

void BuffEntity::OnTrigger() {
  Trace("[Buff:OnTrigger]");
  TriggerSkill(property->triggerTriggerSkillID);
  SignalTick();
}

void BuffEntity::SignalTick() {
  PlayEffect(property->buffPrefabTick);
  SendBuffEvent(BuffEvent::TYPE_BUFF_TRIGGER);
  RunScript(BuffPoint::Tick);
}

// --- The three ways to finish

template <class Visit>
void BuffEntity::ForEachAttached(Visit visit) {
  for (const int64_t id : property->attached_buff)
    if (const BuffUtil::Buff attached = id != 0 ? BuffUtil::GetBuff(id, *entity) : nullptr)
      std::invoke(visit, *attached);
}

void BuffEntity::OnInterupt() {
  if (std::exchange(isFinishing_, true)) return;
  ForEachAttached(&BuffEntity::OnInterupt);
  Logger::Debug(Logger::kBuff, this, "[Buff:OnInterupt]", *property);
  TriggerSkill(property->triggerInteruptSkillID);
  SendBuffEvent(BuffEvent::TYPE_BUFF_INTERUPT);
  RunScript(BuffPoint::Interrupt);
  _OnInterupt();
  Destroy();
}

void BuffEntity::OnEnd() {
  if (std::exchange(isFinishing_, true)) return;
  Trace("[Buff:OnEnd]");
  TriggerSkill(property->triggerEndSkillID);
  if (!property->buffPrefabEnd.empty())  // the unit alone owns this effect, so that it outlives the buff
    EffectCreater::CreateAtTargetEntity(property->buffPrefabEnd, entity, {entity->effectMaster.get()});
  SendBuffEvent(BuffEvent::TYPE_BUFF_END);
  RunScript(BuffPoint::End);
  Destroy();
}

void BuffEntity::OnDestory() {
  if (!std::exchange(isFinishing_, true)) Destroy();
}

void BuffEntity::Destroy() {
  ForEachAttached(&BuffEntity::OnDestory);
  if (effectLine) {
    UtilLog::Log("buff eff end {}", entity->Owner()->Name());
    effectLine->Break();
  }
  UtilLog::Log("ONDestory ............................................. buff{}", ID());
  SharedObjectPool::GetInstance().RemoveSharedObjectMaster(this);
  PausePool::removeKey(this);
  BuffUtil::RemoveBuff(ID(), *entity);
  isDestroy = true;
  RestoreShaders();
  GiveBack();
}

// --- Interrupt rules

// It judges the two previous samples, so it is one step behind the unit.
bool BuffEntity::checkHPChange() {
  if (!property->IsInterruptedBy(BuffProperty::INTERUPT_THERESHOLD_POSITIVE) &&
      !property->IsInterruptedBy(BuffProperty::INTERUPT_THERESHOLD_NAGETIVE))
    return false;
  const auto upper = static_cast<float>(property->interrupted_by_hp_backward_threshold);
  const auto lower = static_cast<float>(property->interrupted_by_hp_forward_threshold);
  if (entityBloodLastFrame_ <= upper && entityBlood_ > upper) return true;
  if (entityBloodLastFrame_ >= lower && entityBlood_ < lower) return true;
  entityBloodLastFrame_ = std::exchange(entityBlood_, AttributeOf(entity, PropertiesVO::kIndexHP));
  return false;
}

// The script still hears the event that interrupts the buff.
void BuffEntity::OnEvent(const BaseEvent& evt) {
  if (CheckInterupt(evt)) OnInterupt();
  if (!script_) return;
  eventTarget = PassiveTrigger::GetEventTarget(evt);
  script_->InvokeEventFunctions(*this, evt);
}

bool BuffEntity::CheckInterupt(const BaseEvent& evt) {
  using enum BuffProperty::Interrupt;
  const BuffProperty& rules = *property;
  const auto reaches = [&rules](BuffProperty::Interrupt cause, bool counts, int& count, int limit) {
    return rules.IsInterruptedBy(cause) && (count += counts) >= limit;
  };

  if (const auto* hit = evt.As<HitEvent>()) {
    const bool wasHit = hit->defencer == entity && hit->isHit && !hit->isMiss;
    return reaches(INTERUPT_HIT, wasHit, hitCount_, rules.interputTypeHitCount) ||
           (IsCommonAttackOfHero(*hit) &&
            reaches(INTERUPT_HERO_COMMON_ATK, true, heroCommonAtkCount_, rules.interrupted_by_player_normal_attack));
  }
  if (const auto* attack = evt.As<AttackEvent>())
    return reaches(INTERUPT_ATTACK, attack->source == entity, attackCount_, rules.interputTypeAttackCount);
  if (const auto* damage = evt.As<DamageEvent>())
    return reaches(INTERUPT_DAMAGE, damage->defencer == entity, damageCount_, rules.interputTypeDamageCount);
  if (const auto* skill = evt.As<SkillEvent>())
    return rules.IsInterruptedBy(INTERUPT_SKILL) && skill->type == SkillEvent::TYPE_SKILL_START &&
           skill->source == entity && IsDeliberateSkill(skill->skillID);
  if (const auto* state = evt.As<BattleStateEvent>())
    return rules.IsInterruptedBy(INTERUPT_COMPLETE_BATTLE) && state->type == BattleStateEvent::TYPE_EXIST;
  if (evt.As<WeaponEvent>()) return rules.IsInterruptedBy(INTERUPT_CHANGE_WEAPON);
  if (evt.As<WeaponSharpEvent>()) return rules.IsInterruptedBy(INTERUPT_WEAPON_SHARP);
  return false;
}

// --- Layers

int BuffEntity::Capped(int layers) const { return layerCountMax != 0 ? std::min(layers, layerCountMax) : layers; }

void BuffEntity::SetLayerCount(int layers) {
  layerCount_ = layers;
  valueParam.buffLayer = layers;
}

std::shared_ptr<BuffEntity> BuffEntity::OverLying(int layerCount, const Snapshot& snapshot) {
  if (property->HasTimeLimit()) startLifeFrame_ = GameApp::curFrame();
  switch (property->overlyingType) {
    case BuffProperty::BUFF_OVERLYING_TYPE_RESET:
      Renew(layerCount);
      return shared_from_this();
    case BuffProperty::BUFF_OVERLYING_TYPE_OVERLY:
      Renew(GMath::Sum(layerCount_, layerCount));
      RunScript(BuffPoint::AddLayer);
      return shared_from_this();
    case BuffProperty::BUFF_OVERLYING_TYPE_NO_IMPACT:
      SharedObjectPool::GetInstance().RemoveSharedObjectMaster(this);
      return BuffUtil::CreateNewBuffComponent(ID(), *entity, layerCount, source, snapshot);
    case BuffProperty::BUFF_OVERLYING_TYPE_NO_OVERLY:
      return shared_from_this();
  }
  return nullptr;
}

void BuffEntity::Renew(int layers) {
  ResetAndOverlay();
  if (property->HasTimeLimit()) targetLifeFrame_ = GameApp::GetTargetFrame(property->maxDuration);
  const int before = layerCount_;
  SetLayerCount(Capped(layers));
  PlayEffect(property->buffPrefabAdd);
  AfterInit(before, layerCount_);
}

std::shared_ptr<BuffEntity> BuffEntity::Replace(const BuffProperty& incoming, int layerCount, Ref<Entity> caster,
                                                const Snapshot& buffSourceVO) {
  if (incoming.replaceLevel < property->replaceLevel) return shared_from_this();
  OnInterupt();
  return BuffUtil::CreateNewBuffComponent(incoming.ID, *entity, layerCount, caster, buffSourceVO);
}

void BuffEntity::SubLayer(int count) {
  if (!TakeLayers(count, &BuffEntity::SubLayer)) return;
  const int64_t skillID = property->triggerSubLayerSkillID;
  UtilLog::Log("skillID::{}", skillID);
  if (skillID != 0 && layerCount_ > 0) ReleaseSkill(skillID);
  RunScript(BuffPoint::SubLayer);
  if (layerCount_ < 1) OnInterupt();
}

void BuffEntity::SubLayerNoInterup(int count) {
  if (TakeLayers(count, &BuffEntity::SubLayerNoInterup) && layerCount_ < 1) OnDestory();
}

// Returns false if the buff has finished. Buffs that name each other as attached lose the layers once.
bool BuffEntity::TakeLayers(int count, void (BuffEntity::*takeFromAttached)(int)) {
  if (isFinishing_ || std::exchange(isLosingLayers_, true)) return false;
  ForEachAttached([&](BuffEntity& attached) { (attached.*takeFromAttached)(count); });
  isLosingLayers_ = false;
  if (isFinishing_) return false;

  UtilLog::Log("layerCount::{}count::{}", layerCount_, count);
  const int after = GMath::Sum(layerCount_, -int64_t{count});
  AfterInit(layerCount_, after);
  SetLayerCount(after);
  return true;
}

// --- What a buff does to the world

void BuffEntity::TriggerSkill(int64_t skillID) {
  if (skillID == 0) return;
  const auto frames = static_cast<float>(GameApp::curFrame() - startLifeFrame_);
  valueParam.buffPassedTime = frames * 1000 / static_cast<float>(engine::Time::TargetRate());
  if (const std::shared_ptr<Skill> skill = ReleaseSkill(skillID)) skill->triggeredBuffLayer = layerCount_;
}

std::shared_ptr<Skill> BuffEntity::ReleaseSkill(int64_t skillID) {
  return entity->ReleaseSkill(skillID, CLState::CastingSkill, nullptr, &valueParam, nullptr, rootSourceVO);
}

void BuffEntity::SendBuffEvent(int type) { Raise(*entity, &Entity::buffDelegate, BuffEvent(ID(), type)); }

void BuffEntity::NotifyBehaviorTree() { SendTreeEvent(*entity, "evtName"); }  // trees wait for this very text

void BuffEntity::RunScript(BuffPoint point) {
  if (script_) script_->InvokeFunction(point, *this);
}

void BuffEntity::PlayEffect(const std::string& url) {
  if (url.empty() || isDestroy) return;
  EffectCreater::CreateAtTargetEntity(url, entity, {entity->effectMaster.get(), this});
}

// Parts with a plain mesh are props, and keep their look.
void BuffEntity::ReplaceShader(const SceneObject& model, const std::string& shader) {
  if (isDestroy) return;
  for (const Ref<SceneObject>& part : model.Children()) {
    if (part->Get<engine::MeshRenderer>()) continue;
    MngrSharderData::instance().Item(part)->addShader(shader);
    shaderUses_.push_back({part, shader});
  }
}

void BuffEntity::RestoreShaders() {
  for (const auto& [part, shader] : std::exchange(shaderUses_, {}))
    if (part) MngrSharderData::instance().Item(part)->subShader(shader);
}

// --- Arguments and texts

int64_t BuffEntity::LongArgument(int number) const {
  if (!property->script.Has(number) && !std::exchange(hasReportedArguments_, true))
    engine::LogOnce("Buff {} has no arguments; they read as 0", ID());
  return property->script.Long(number);
}

float BuffEntity::RateArgument(int number) const { return FloatArgument(number) / kRateUnit; }

float BuffEntity::LeveledArgument(int number) const {
  return FloatArgument(number) + FloatArgument(number + 1) * static_cast<float>(property->level);
}

void BuffEntity::Trace(const char* tag) const { Logger::Debug(Logger::kBuff, this, tag, ID(), entity, layerCount_); }

std::string BuffEntity::ToString() const {
  return Living(entity) ? fmt::format("Buff : {}\n", property->ToString()) : "BuffEntity";
}

}  // namespace Tolvane
