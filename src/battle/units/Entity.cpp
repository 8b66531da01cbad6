// A battle unit's step, casts, events, hit points and death. EntityMoves.cpp has its AI commands and its walls.
#include "battle/units/Entity.h"

#include <algorithm>
#include <cmath>

#include "assets/AssetsManager.h"
#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/BuffShaderHistory.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorState.h"
#include "battle/fx/GEffectLine.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/core/Services.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

namespace Tolvane {
namespace {

using enum CLState;
using Framework::Event::EventEngine;

// Runs a battle unit through its step, its casts, its events and its death. Update advances buffs,
// triggers and casts, then, unless paused, the AI command and the speeds; LateUpdate resolves the
// packs. The hooks that InitDelegates routes end in RunDelegate, which serves triggers first, then
// buffs, then the unit's own reactions. SetHP limits the hit points and at zero calls ExecDeath,
// which breaks casts, lets the unit fall and takes its summons along. The trigger manager exists
// only from CallSpawn on, so its users test for null.
bool IsInStage(const std::shared_ptr<Skill>& skill, int stage) { return skill && skill->stage == stage; }
bool IsDrivenByAnimation(const std::shared_ptr<Skill>& skill) { return skill && skill->property.isDriveByAnimation; }

// Some pushes take the collider away, and whatever moves the unit then would lead it out through the field's walls.
void StopAtWalls(const Entity& unit) {
  const auto body = unit.body();
  // An enabled collider is left to the physics; this steps in only for a collider that exists but
  // is switched off.
  if (!body || body->velocity == Vec3(0) || !unit.collider() || unit.collider()->Enabled()) return;
  bool isModified = false;
  const Vec3 alongWalls = unit.rayModfiny(unit.feetPosition(), body->velocity, isModified);
  // The wall routine works on the level part alone, so the vertical speed is put back, or a unit
  // thrown upwards would lose its rise.
  body->velocity = WithHeight(alongWalls, body->velocity.y);
}

}  // namespace

// The combiner receives a unit still under construction: members declared after it, such as
// triggerManager, do not exist yet.
Entity::Entity()
    : buffGroup(std::make_unique<BuffGroup>()),
      buffShaderHistory(std::make_unique<BuffShaderHistory>()),
      packCombiner(std::make_unique<PackCombiner>(*this)) {}

// Defined here because the header only forward-declares the types held by unique_ptr, and
// destroying them needs the full types.
Entity::~Entity() = default;

bool& Entity::forUnitTest() {
  struct Switch {
    bool on = false;
  };
  return engine::Services::Get<Switch>().on;
}

// Compares which attribute set is used, not its values: two monsters with equal numbers in
// separate sets are not equal.
bool Entity::IsEquals(Ref<Entity> other) {
  return other && IsMonster() && other->IsMonster() && GetProperty() == other->GetProperty();
}

std::string Entity::ToString() const {
  if (!Alive() || isDead()) return "is dead";
  return fmt::format("EntityName:  {}, Level: {}", Owner()->Name(), GetLevel());
}

// --- The step

void Entity::Awake() {
  if (forUnitTest()) return;
  CharacterBase::Awake();
  InitDelegates();
}

void Entity::BindActionMngr() { ActionMngr::BindUnit(Owner()->Get<ActionMngr>(), this); }

void Entity::Start() {
  if (forUnitTest()) return;
  CharacterBase::Start();
  // Summons keep the layer they came with.
  if (master_ || !(IsHero() || IsMonster())) return;
  const int layer = engine::LayerNumber(IsHero() ? "A0" : "B0");
  if (layer >= 0) Owner()->SetLayer(layer, true);
}

// Buffs, triggers and casts are updated during a pause too: each is paused, or not, by its own registration.
void Entity::Update() {
  if (forUnitTest()) return;
  CharacterBase::Update();
  BuffUtil::UpdateBuffs(*this);
  if (const auto triggers = triggerManager) triggers->OnUpdate();
  UpdateSkills();
  // Set after the casts, to reflect a state they have just changed, and before the pause test, to
  // stay current while paused.
  state->isMoving = stateMngr.IsInMove();
  if (stateMngr.IsPaused()) return;
  UpdateAITree();
  speeds().Update();
}

void Entity::UpdateSkills() {
  // Stepping through a copy keeps the loop valid when RemoveSkill shrinks the list, and keeps each
  // cast alive during its own Update.
  stepping_ = skills;  // a cast that ends leaves the list at once
  for (const auto& skill : stepping_) skill->Update();
  stepping_.clear();

  // Casts that ended while waiting are dropped. The rest join after the loop above, so a cast
  // created by another one's Update first runs in the next step.
  for (auto& skill : skillCache) {
    if (!skill->isDestroy()) skills.push_back(std::move(skill));
  }
  skillCache.clear();
}

void Entity::LateUpdate() {
  // Packs wait only if the unit is paused and AllPaused holds as well; a unit paused on its own
  // still resolves them.
  if (!stateMngr.IsPaused() || !PausePool::AllPaused()) packCombiner->CombinCaculate();
  StopAtWalls(*this);
}

void Entity::Pause() {
  CharacterBase::Pause();
  if (triggerManager) triggerManager->Pause();
}

void Entity::Resume() {
  CharacterBase::Resume();
  if (triggerManager) triggerManager->Resume();
}

void Entity::CallSpawn() {
  // Triggers start before the spawn buffs and the spawn event are added, so that they can react to
  // both.
  InitTriggers();
  if (const auto triggers = triggerManager) {
    triggers->OnStart();
    // A pause that began earlier found no manager to stop, so it is made up for here.
    if (stateMngr.IsPaused()) triggers->Pause();
  }
  AddSpawnBuffs();
  AddSpawnEvent();
}

void Entity::InitTriggers() {
  // Stored before OnInit, so that whatever OnInit calls can already find the manager through the
  // unit.
  triggerManager = std::make_shared<TriggerManager>();
  triggerManager->OnInit(*this);
}

// --- Casts. They may end inside any of these calls, so each is held while it is called.

std::shared_ptr<Skill> Entity::ReleaseSkill(int64_t skillId, CLState, Ref<Entity> eventEntity,
                                            const EventValueParam* valueParam, Ref<ISkillEndCallBack> callback,
                                            std::shared_ptr<const BuffSourcePropDTO> buffSourceVO) {
  SkillTPL* tpl = skillId == 0 ? nullptr : SkillTPLManager::GetInstance().GetSkillTPL(skillId);
  if (!tpl) return nullptr;
  auto skill = tpl->CreateSkillInstance(this, eventEntity, valueParam, callback, std::move(buffSourceVO));
  // A cast that does not occupy the caster leaves activeSkill as it was, and is returned even if
  // it has already ended.
  if (!skill || !skill->property.OccupiesCaster()) return skill;
  // Making an ended cast active would leave it in the slot with nothing left to clear it.
  if (skill->isDestroy()) return nullptr;
  activeSkill = skill;
  return skill;
}

void Entity::ReleaseCommonSpell(int number) { ReleaseSkill(ConstTable::At(ConstTable::Instance().COMSPELL, number)); }

// The pointer is compared, not followed. This may drop the last reference, so a cast that removes
// itself must be held by its caller, as UpdateSkills does with stepping_.
void Entity::RemoveSkill(const Skill* skill) {
  const auto isIt = [skill](const std::shared_ptr<Skill>& each) { return each.get() == skill; };
  std::erase_if(skills, isIt);
  std::erase_if(skillCache, isIt);
  if (isIt(activeSkill)) activeSkill = nullptr;
}

void Entity::ClearActiveSkill() {
  if (const auto skill = activeSkill) skill->DestroyControl();
  // The list is copied because DestroyControl may remove casts from it. Casts still in skillCache
  // are not reached, unless one is the active skill.
  for (const auto& skill : std::vector(skills)) skill->DestroyControl();
}

void Entity::CallCast() {
  if (const auto skill = activeSkill; IsDrivenByAnimation(skill)) skill->OnEffectPoint();
}

void Entity::CallActionEnd() {
  // While a charge has time left, the end of its animation must not end the cast; a pending target
  // also waits for a later call.
  if (isDead() || (IsInStage(activeSkill, Skill::STAGE_CHARGE) && _skillChargeTime > 0)) return;
  if (stateMngr.Is(Forced2Ground, Attacked)) ExecStandByAndGuard();
  if (!stateMngr.IsOffGround()) InsertCoreUpdate();  // or it has to come down first
  if (const auto skill = activeSkill; IsDrivenByAnimation(skill)) skill->OnEndPoint();

  // A change of target requested during the action takes effect at its end, and once only, since
  // the exchange empties the slot.
  const Ref<Entity> pending = std::exchange(_hatredTarget, nullptr);
  if (!pending) return;
  currentTarget = pending;
  if (actionMngr) actionMngr->setTarget(pending->Owner());
}

void Entity::ExecBreakSkill() {
  CharacterBase::ExecBreakSkill();
  if (const auto skill = activeSkill) skill->OnInteruptPoint();
  // Emptied even if the interruption left the cast in place.
  activeSkill = nullptr;
}

void Entity::ExecDashAttack() {
  if (isDead() || stateMngr.IsOffGround()) return;
  SwitchLogicState(CastingDashATk);
  dashTarget = currentTarget;
  // The point is where the target stands now and does not follow it; without a target it is the
  // marker for a missing point.
  dashTargetPos = currentTarget ? currentTarget->Owner()->Position() : ConstData::EMPTY_POSITION;
}

// --- Events

void Entity::InitDelegates() {
  // Each hook's event arrives as a BaseEvent. RunDelegate is virtual, so overrides in subclasses
  // receive them too.
  const auto route = [this](auto&... hooks) { (hooks.Set({this, &Entity::RunDelegate}), ...); };
  route(skillDelegate, buffDelegate, battleStateDelegate, battleAreaDelegate, powerDelegate, anegyDelegate,
        attackDelegate, hitDelegate, damageDelegate, damage2Delegate, healthDelegate, weaponSharpDelegate,
        weaponSharChangepDelegate);
}

void Entity::RunDelegate(const BaseEvent& event) {
  if (const auto triggers = triggerManager) triggers->OnEvent(event);
  BuffUtil::DeliverEvent(*this, event);
  if (const auto* damage = event.As<DamageEvent>()) RunOnHitCallback(*damage);
  if (event.As<WeaponSharpEvent>()) ReleaseCommonSpell(ConstTable::kWeaponBlunt);
  const auto* weapon = event.As<WeaponEvent>();
  if (weapon && (weapon->type == WeaponEvent::TYPE_ON || weapon->type == WeaponEvent::TYPE_INIT)) OnWeaponTaken();
}

void Entity::OnWeaponTaken() {
  // Cast before the slots below are written, so whatever it runs at once still sees the values of
  // the previous weapon.
  ReleaseCommonSpell(ConstTable::kWeaponTakenUp);
  if (const auto hero = HeroEntity::instance)
    factorArr[FACTOR_WEAPON_VALUE] = hero->GetBuildPowerAndSharp().GetCurrentWeaponEnterSharp();
  factorArr[FACTOR_114_BUFF] = 0;
  factorArr[FACTOR_SAVE_WEAPON] = 0;
}

bool Entity::ContainsBuff(int64_t buffId) const {
  return std::ranges::any_of(buffs, [buffId](const auto& buff) { return buff && buff->ID() == buffId; });
}

// --- Hit points

void Entity::SetHP(int64_t value, bool) {
  PropertiesVO* property = GetProperty();
  if (!property) return;
  // Compared with the whole part, before limiting: from 80.6, setting 80 does not flash but 79
  // does.
  if (static_cast<float>(value) < std::trunc(property->HP)) ExecFlashWhite();
  const int64_t most = engine::RoundEven64(property->BHP.GetValue());
  const int64_t least = state->isNoDeath > 0 ? 1 : 0;
  // The lower limit is applied last and so wins: with isNoDeath above zero, -30 becomes 1 and the
  // unit lives; otherwise it becomes 0 and the unit dies.
  property->HP = static_cast<float>(std::max(std::min(value, most), least));
  if (property->HP <= 0) ExecDeath();
}

// Zero without attributes or with no positive maximum. It can slightly exceed 1, as SetHP rounds
// the maximum: 99.6 allows 100 hit points, a rate of about 1.004.
float Entity::GetHPRate() {
  const PropertiesVO* property = GetProperty();
  return property && property->BHP.GetValue() > 0 ? property->HP / property->BHP.GetValue() : 0;
}

void Entity::PlayBeaten() {
  if (isDead()) return;
  // A hit cuts short a spawn that is waiting to finish, but not one in the Spawn state itself.
  if (stateMngr.Is(Wait4SpawnFinish) || (!isSpawnEnd_ && !stateMngr.Is(Spawn))) CallSpawnEnd();
  // A unit busy with an action does not flinch, except a monster that is merely moving.
  if (stateMngr.IsActing() && !(IsMonster() && stateMngr.IsInMove())) return;
  if (!animator() || !animator()->HasState(AnimatorState::S_BE_ATTACKED)) return;
  if (IsInStage(activeSkill, Skill::STAGE_CHARGE) || IsInStage(activeSkill, Skill::STAGE_CHANNEL)) return;
  if (IsHero()) ReleaseCommonSpell(ConstTable::kHeroBeaten);
  ExecAttackedWhenStand();
}

// --- Death

bool Entity::ExecDeath() {
  // This and the break come before the base class is asked, so they happen even when it refuses
  // the death.
  packCombiner->Reset();
  ExecBreakSkill();
  if (!CharacterBase::ExecDeath()) {
    HideView();
    return false;
  }
  // A further call on a dead unit stops here, so events are fired and summons killed once per
  // death.
  if (isDead()) return false;

  // Asked before the buffs are broken and the unit falls, since either could change the answer.
  const bool willRevive = WillRevive();
  FallDead();
  if (IsMonster() && !willRevive) AnnounceDeath();
  BuffUtil::BreakAllBuffs(*this);
  // Back to the normal rate, so that an earlier slowing or hastening does not distort the death
  // animation.
  speeds().SetSpeedAnim(1);
  OnDead();
  // A master that will revive keeps its summons.
  if (!willRevive) KillSummons();
  return true;
}

// Without a death animation the unit is removed at once; one thrown into the air dies there
// instead of on the ground.
void Entity::FallDead() {
  if (deathAnim().empty())
    Remove();
  else if (stateMngr.Is(Forced2Air))
    SwitchLogicState(DeadInAir);
  else
    ExecDeadOnGround();
}

void Entity::AnnounceDeath() {
  EventEngine::FireEvent(Mirel::Level::Event::UnitPerishedEvent(this));
  EventEngine::FireEvent(GlobalDeadEvent(this, camp()));
}

void Entity::KillSummons() {
  for (const Ref<Entity>& summon : EntityPool::GetInstance().GetItemSummon(this)) {
    if (!summon || summon->isNative()) continue;
    const std::string name = summon->Owner()->Name();  // its death may remove it
    // One summon's failure is logged and does not spare the others.
    try {
      if (!summon->IsAgent()) summon->SetHP(0);
      // Needed after SetHP, which skips agents and leaves a unit with isNoDeath at 1. For a summon
      // that has just died it does nothing more.
      if (summon) summon->ExecDeath();
    } catch (...) {
      UtilLog::LogError("ERROR : Remove My Summon({})!!!", name);
      UtilLog::LogCaught();
    }
  }
}

void Entity::CallDeadEnd() {
  const GlobalDeadEndEvent event(this, camp());
  EventEngine::FireEvent(event);
  // No hook carries this event, so it is handed straight to the unit's own triggers and buffs.
  RunDelegate(event);
}

void Entity::Remove() {
  if (isRemoveCalled_) return;
  SharedObjectPool::GetInstance().RemoveSharedObjectMaster(effectMaster.get());
  for (const auto& buff : buffs) {
    if (buff && buff->effectLine) buff->effectLine->Break();  // not every buff has ended with the unit's death
  }
  if (!IsHero()) EntityPool::GetInstance().RemoveEntity(this);
  // The base class comes last, because the steps above still use the unit's effects and buffs.
  CharacterBase::Remove();
}

Ref<EntityDouble> EntityDouble::CreateDouble(const std::string& monsterTemplate) {
  const auto object = AssetsManager::LoadAndInstantiate(monsterTemplate, AssetsManager::AssetsType::Mob);
  return object ? object->Add<EntityDouble>() : nullptr;
}

}  // namespace Tolvane
