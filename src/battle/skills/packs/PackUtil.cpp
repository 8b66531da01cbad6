#include "battle/skills/packs/PackUtil.h"

#include "battle/buffs/BufferPack.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/DamagePack.h"
#include "battle/skills/packs/HealthPack.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

bool CanReceive(const Ref<Entity>& unit) { return unit && !unit->isDead() && !unit->isSpawn(); }

// Any damage at all shows as at least 1.
int64_t Displayed(float amount) { return engine::RoundEven64(amount > 0 ? std::max(amount, 1.0f) : amount); }

}  // namespace

std::shared_ptr<DamagePack> PackUtil::CreateDamagePack(Ref<Entity> attacker, Ref<Entity> defencer,
                                                       const NumericParam& param, const DamageOrder& order) {
  if (!CanReceive(defencer) || !Combatant::Of(attacker, order.dto)) return nullptr;
  auto pack = std::make_shared<DamagePack>(attacker, defencer, order.damageTag, order.typeTag);
  pack->cSound = order.cSound;
  pack->hitSound = order.hitSound;
  pack->isCombine = order.isCombine;

  pack->param = CalulateParam(attacker, defencer, order);
  if (order.isMustHit) pack->param.isHit = true;
  if (order.isNotCrit) pack->param.isPhasicCrit = pack->param.isMagicCrit = false;

  pack->result =
      NumberCalulater::DoDamage(attacker, defencer, param, order.type, order.damageRate, pack->param, order.dto);
  pack->result.Add(order.type, static_cast<float>(order.damage));
  pack->OnInit();
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_DAMAGE_START);
  ThrowToTarget(defencer, pack);
  return pack;
}

std::shared_ptr<HealthPack> PackUtil::CreateHealPack(Ref<Entity> attacker, Ref<Entity> defencer,
                                                     const NumericParam& param, const HealOrder& order) {
  if (!CanReceive(defencer) || !Combatant::Of(attacker, order.buffSourceVO)) return nullptr;
  const float amount =
      NumberCalulater::DoHeal(attacker, defencer, param, order.healRate, order.buffSourceVO) + order.specialValue;
  auto pack = std::make_shared<HealthPack>(attacker, FiniteOrZero(amount), order.healtag, 0);
  pack->param = order.isSkill ? CreatePackParamByNonDamageType(attacker, *defencer, order.packLevel, order.isHit,
                                                               order.buffSourceVO)
                              : CreatePackParamByBuff();
  pack->isSteal = order.issteal;
  pack->isNoshow = order.isnoshow;
  pack->overhealtype = order.overhealtype;
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_HEAL_START);
  ThrowToTarget(defencer, pack);
  return pack;
}

std::shared_ptr<BufferPack> PackUtil::CreateBuffPack(const std::array<int64_t, 3>& ids,
                                                     const std::array<int, 3>& layers, int level, Ref<Entity> target,
                                                     Ref<Entity> source,
                                                     std::shared_ptr<const BuffSourcePropDTO> buffSourceVO,
                                                     int packLevel, bool isHit) {
  if (!CanReceive(target)) return nullptr;
  auto pack = std::make_shared<BufferPack>();
  pack->ids = ids;
  pack->layers = layers;
  pack->level = level;
  pack->source = source;
  pack->target = target;
  pack->param = CreatePackParamByNonDamageType(source, *target, packLevel, isHit, buffSourceVO.get());
  pack->buffSourceVO = std::move(buffSourceVO);
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_BUFF_START, target,
               TraceSpeaker(pack.get()).Hash(), *pack);
  ThrowToTarget(target, pack);
  return pack;
}

std::shared_ptr<DispelPack> PackUtil::CreateDispelPack(const DispelOrder& order, Ref<Entity> source, Ref<Entity> target,
                                                       int packLevel, bool isHit) {
  if (!CanReceive(target)) return nullptr;
  auto pack = std::make_shared<DispelPack>(order);
  pack->param = CreatePackParamByNonDamageType(source, *target, packLevel, isHit);
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_DISPEL_START);
  ThrowToTarget(target, pack);
  return pack;
}

std::shared_ptr<TauntPack> PackUtil::CreateTauntPack(Ref<Entity> entity, Ref<Entity> target, int packLevel,
                                                     bool isHit) {
  if (!CanReceive(target)) return nullptr;
  auto pack = std::make_shared<TauntPack>(target);
  pack->param = CreatePackParamByNonDamageType(target, *target, packLevel, isHit);
  ThrowToTarget(entity, pack);
  return pack;
}

std::shared_ptr<VectorPack> PackUtil::CreateVectorPack(Ref<Entity> target, float maxDuration, Vec3 direction,
                                                       float speed, int packLevel, int stackType, Ref<Skill> skill,
                                                       bool isHit) {
  if (!CanReceive(target)) return nullptr;
  const PackParam outcome = CreatePackParamByNonDamageType(target, *target, packLevel, isHit);
  const bool isForced = stackType == VectorPack::STACK_TYPE_NAGETIVE;
  if (isForced && (!outcome.Lands() || target->GetState().isPassiveShiftImmue > 0)) return nullptr;

  auto pack = std::make_shared<VectorPack>(maxDuration, direction, speed, stackType, skill);
  pack->param = outcome;
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_SHIFT_START);
  ThrowToTarget(target, pack);
  return pack;
}

void PackUtil::ThrowToTarget(Ref<Entity> unit, const std::shared_ptr<BasePack>& pack) {
  if (unit && !unit->isDead()) unit->packCombiner->Collect(pack);
}

// What the hero's side deals counts up to the victim's maximum HP, what the hero takes counts whole.
void PackUtil::StatsDamage(const DamagePack& pack) {
  auto& quests = Mirel::Level::BattleQuestManager::GetInstance();
  const int total = engine::RoundEven(pack.result.Total());
  Entity* defender = Reach(pack.defencer);
  if (defender && defender->IsHero()) return quests.TriggerStats_OnDamagae(false, total);

  const Entity* attacker = Reach(pack.attacker);
  if (!attacker || !(attacker->IsHero() || (attacker->Master() && attacker->Master()->IsHero()))) return;
  quests.TriggerStats_OnDamagae(true, defender ? std::min(total, engine::Truncate(MaxHP(*defender))) : total);
}

void PackUtil::Show(DamageInfo info, Entity& target, Ref<Entity> attacker) {
  info.target = target.Owner();
  if (HeroEntity::instance) info.player = HeroEntity::instance->Owner();
  if (attacker) info.attacker = attacker->Owner();
  Mirel::Level::Battle2DUIManager::GetInstance().ShowNumber(info);
}

void PackUtil::ShowDamageInfo(Entity& unit, const DamagePack& pack, bool isImmue, bool isAbsorb) {
  Show({.isDamage = true,
        .physicValue = Displayed(pack.result.physicBlood),
        .magicValue = Displayed(pack.result.magicBlood),
        .solidValue = Displayed(pack.result.nullBlood),
        .isCombin = pack.isCombine,
        .isHit = pack.param.isHit,
        .isAbsorb = isAbsorb,
        .isCritical = pack.param.IsCrit(),
        .isImmue = isImmue,
        .isDodge = pack.param.isDodge,
        .isBackhit = pack.isBackhit},
       unit, pack.attacker);
}

void PackUtil::ShowNonDamageInfo(const BasePack& pack, Entity& target) { Show({.isHit = pack.param.isHit}, target); }

}  // namespace Tolvane
