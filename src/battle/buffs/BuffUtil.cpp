#include "battle/buffs/BuffUtil.h"

#include <ranges>

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffGroup.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/ListCopy.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/records/MonsterVO.h"
#include "core/UtilLog.h"
#include "engine/core/LogOnce.h"

namespace Tolvane {
namespace {

using Buff = BuffUtil::Buff;

// Each obstacle keeps out the buffs that lack its bit.
constexpr std::pair<int, int StateVO::*> kImmunities[] = {
    {ConstantBit::CONDITION_ADD_PHYSIC_IMMUNE, &StateVO::isPhysicDamageImmue},
    {ConstantBit::CONDITION_ADD_MAGIC_IMMUNE, &StateVO::isMagicDamageImmue},
    {ConstantBit::CONDITION_ADD_HEAL_IMMUNE, &StateVO::isHealImmue},
    {ConstantBit::CONDITION_ADD_STUN_IMMUNE, &StateVO::isStunImmue},
    {ConstantBit::CONDITION_ADD_SILENCE_IMMUNE, &StateVO::isSilenceImmue},
    {ConstantBit::CONDITION_ADD_NO_MOVE_IMMUNE, &StateVO::isNoMoveImmue},
};
constexpr std::pair<int, int> kMonsterTypes[] = {
    {ConstantBit::CONDITION_ADD_ELITE, MonsterVO::MONSTER_TYPE_ELITE},
    {ConstantBit::CONDITION_ADD_BOSS, MonsterVO::MONSTER_TYPE_BOSS},
    {ConstantBit::CONDITION_ADD_COMMON, MonsterVO::MONSTER_TYPE_COMMON},
};

struct Application {
  const BuffProperty& property;
  int layers;
  Ref<Entity> source;
  const BuffUtil::Snapshot& snapshot;
};

// The first buff of the same id or family decides. Returns null if there is none.
Buff OverlayOrReplace(const std::vector<Buff>& buffs, const Application& incoming) {
  const int family = incoming.property.replaceType;
  const auto found = std::ranges::find_if(buffs, [&](const Buff& buff) {
    return buff->ID() == incoming.property.ID || (family != 0 && buff->property->replaceType == family);
  });
  if (found == buffs.end()) return nullptr;
  const Buff present = *found;  // it may leave the list
  if (present->ID() == incoming.property.ID) return present->OverLying(incoming.layers, incoming.snapshot);
  return present->Replace(incoming.property, incoming.layers, incoming.source, incoming.snapshot);
}

// A buff that has finished within its own start is not filed: nothing would ever take it out again.
void File(const Buff& buff, Entity& unit) {
  if (!buff || !std::exchange(buff->isNewBuff, false) || buff->isDestroy) return;
  unit.buffCache.push_back(buff);
  unit.buffGroup->AddBuff(buff);
  if (unit.isDead()) buff->OnInterupt();  // its start has killed the unit
}

// One application makes at most one new buff.
Buff AddBuffComponent(Entity& unit, const Application& incoming) {
  Buff buff = OverlayOrReplace(unit.buffs, incoming);
  if (!buff || !buff->isNewBuff) {
    const Buff waiting = OverlayOrReplace(unit.buffCache, incoming);
    File(waiting, unit);
    if (!buff) buff = waiting;
  }
  if (!buff)
    buff = BuffUtil::CreateNewBuffComponent(incoming.property.ID, unit, incoming.layers, incoming.source,
                                            incoming.snapshot);
  File(buff, unit);
  return buff;
}

bool Accepts(Entity& unit, const BuffProperty& property, Ref<Entity> source) {
  if (property.isNagetiveBuff() && unit.GetState().isBuffNagtiveImmue > 0) {
    UtilLog::Log("buff immue.");
    return false;
  }
  if (!BuffUtil::checkAddCondition(property, unit)) {
    BuffUtil::ShowBuffInfo(BuffProperty::BUFF_TEXT_RESIST, unit, source);
    UtilLog::Log("Buff add failed buff id : {}", property.ID);
    return false;
  }
  return true;
}

Buff TakeNewest(std::vector<Buff>& buffs, int64_t id) {
  const auto newest = std::ranges::find(buffs.rbegin(), buffs.rend(), id, &BuffEntity::ID);
  if (newest == buffs.rend()) return nullptr;
  Buff buff = std::move(*newest);
  buffs.erase(std::next(newest).base());
  return buff;
}

}  // namespace

Buff BuffUtil::AddBuff(int64_t buffID, Ref<Entity> unit, Ref<Entity> source, const Snapshot& buffSourceVO, int layer) {
  if (!unit) {
    UtilLog::LogWarning("add buff null.............");
    return nullptr;
  }
  if (unit->isDead()) {
    UtilLog::Log("add buff dead.............");
    return nullptr;
  }
  const std::shared_ptr<const BuffProperty> property = BuffProperty::GetBuffByID(buffID);
  if (!property || !Accepts(*unit, *property, source)) return nullptr;
  return AddBuffComponent(*unit, {*property, layer, source, buffSourceVO});
}

Buff BuffUtil::AddBuffWithAttached(int64_t buffID, Ref<Entity> unit, Ref<Entity> source, const Snapshot& buffSourceVO,
                                   int layer) {
  const Buff buff = AddBuff(buffID, unit, source, buffSourceVO, layer);
  if (!buff || buff->isDestroy) return buff;
  for (const int64_t attached : buff->property->attached_buff)
    if (attached != 0) AddBuff(attached, unit, source, buffSourceVO, layer);
  return buff;
}

bool BuffUtil::checkAddCondition(const BuffProperty& buffVo, Entity& unit) {
  for (const auto& [bit, immunity] : kImmunities)
    if (unit.GetState().*immunity > 0 && !(buffVo.condition & bit)) return false;
  const MonsterVO* monster = MonsterRecord(unit);
  if (!monster) return true;
  for (const auto& [bit, monsterType] : kMonsterTypes)
    if (monster->monsterType == monsterType && !(buffVo.condition & bit)) return false;
  return true;
}

Buff BuffUtil::CreateNewBuffComponent(int64_t buffID, Entity& unit, int layerCount, Ref<Entity> source,
                                      const Snapshot& buffSourceVO) {
  constexpr size_t kMostBuffs = 200;  // a script can make each tick of a buff add another
  if (unit.buffs.size() + unit.buffCache.size() >= kMostBuffs) {
    engine::LogOnce("a unit takes no more than {} buffs", kMostBuffs);
    return nullptr;
  }
  const std::shared_ptr<const BuffProperty> property = BuffProperty::GetBuffByID(buffID);
  const Buff buff = property ? GetBuffByType(property->type) : nullptr;
  if (!buff) return nullptr;
  buff->rootSourceVO = buffSourceVO;
  buff->OnInitialize(property, unit, layerCount, source);
  buff->Start();
  buff->PlayEffect(property->buffPrefabAdd);
  buff->PlayEffect(property->buffPrefabLoop);
  return buff;
}

Buff BuffUtil::GetBuff(int64_t buffId, const Entity& unit) {
  const auto newest = std::ranges::find(unit.buffs.rbegin(), unit.buffs.rend(), buffId, &BuffEntity::ID);
  return newest != unit.buffs.rend() ? *newest : nullptr;
}

std::vector<Buff> BuffUtil::GetAllBuffComponents(const Entity& unit) { return unit.buffs; }
std::vector<Buff> BuffUtil::GetAllBuffComponentsFromCache(const Entity& unit) { return unit.buffCache; }

// A buff that finishes leaves the list at once, and the one that moves into its place sits this step out.
void BuffUtil::UpdateBuffs(Entity& unit) {
  for (size_t i = 0; i < unit.buffs.size(); ++i) Buff(unit.buffs[i])->Update();
  std::ranges::move(unit.buffCache, std::back_inserter(unit.buffs));
  unit.buffCache.clear();
}

void BuffUtil::DeliverEvent(Entity& unit, const BaseEvent& evt) {
  for (const Buff& buff : ListCopy(unit.buffs))
    if (!buff->isDestroy) buff->OnEvent(evt);
}

void BuffUtil::BreakAllBuffs(Entity& unit) {
  const ListCopy running(unit.buffs);
  for (const Buff& buff : running | std::views::reverse) {
    if (buff->property->IsInterruptedBy(BuffProperty::INTERUPT_SELF_DEAD))
      buff->OnInterupt();
    else
      buff->OnOutliveUnit();
  }
  const ListCopy waiting(unit.buffCache);
  for (const Buff& buff : waiting | std::views::reverse) buff->OnInterupt();
}

void BuffUtil::PauseAllBuffs(Entity& unit) {
  for (const Buff& buff : unit.buffs) buff->PauseTick();
}

void BuffUtil::RemoveBuff(int64_t buffId, Entity& unit) {
  for (std::vector<Buff>* list : {&unit.buffs, &unit.buffCache}) {
    while (const Buff buff = TakeNewest(*list, buffId)) {
      unit.buffGroup->RemoveBuff(*buff);
      buff->OnDestory();
    }
  }
}

void BuffUtil::RemoveAllBuffs(Entity& unit) {
  for (std::vector<Buff>* list : {&unit.buffs, &unit.buffCache})
    while (!list->empty()) RemoveBuff(list->back()->ID(), unit);
}

void BuffUtil::ShowBuffInfo(int type, Entity& unit, Ref<Entity> soure) {
  PackUtil::Show({.isDamage = true,
                  .isResist = type == BuffProperty::BUFF_TEXT_RESIST,
                  .isStun = type == BuffProperty::BUFF_TEXT_STUN,
                  .isSlience = type == BuffProperty::BUFF_TEXT_SILENCE,
                  .isNomove = type == BuffProperty::BUFF_TEXT_NOMOVE,
                  .isLinklife = type == BuffProperty::BUFF_TEXT_LINKLIFE},
                 unit, soure);
}

}  // namespace Tolvane
