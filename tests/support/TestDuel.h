// Two hostile units that stand still, for tests of packs, buffs and triggers.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/packs/DamagePack.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/ActionMngr.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestCombat.h"
#include "support/TestField.h"

namespace Tolvane {

// Notes the skills that it is asked for and the events that it hears.
class Fighter : public TestUnit {
 public:
  struct Cast {
    int64_t skillId;
    Ref<Entity> eventEntity;
    EventValueParam values;
  };

  std::shared_ptr<Skill> ReleaseSkill(int64_t skillId, CLState castState, Ref<Entity> eventEntity,
                                      const EventValueParam* values, Ref<ISkillEndCallBack> callback,
                                      std::shared_ptr<const BuffSourcePropDTO> snapshot) override {
    if (skillId != 0) casts.push_back({skillId, eventEntity, values ? *values : EventValueParam()});
    if (onCast) onCast();
    return Entity::ReleaseSkill(skillId, castState, eventEntity, values, callback, std::move(snapshot));
  }
  void RunDelegate(const BaseEvent& event) override {
    const auto* buff = event.As<BuffEvent>();
    events += buff ? fmt::format("Buff{}:{} ", buff->buffID, buff->type) : std::string(event.name) + " ";
    Entity::RunDelegate(event);
  }
  std::string deathAnim() const override { return vanishes ? "" : Entity::deathAnim(); }

  std::vector<Cast> casts;
  std::string events;  // "HitEvent Buff7:3 "
  std::function<void()> onCast;
  bool vanishes = false;  // is removed the moment it dies
};

// Both have 1000 hit points, 100 of either attack, no defence, and always hit, never critically.
class TestDuel : public testing::Test {
 protected:
  using Arguments = std::map<int, int64_t>;  // by argument number
  static constexpr int kPhysical = 1, kMagical = 2, kTrue = 4;
  static constexpr int kAllEvents = 16 | 32 | 64 | 128;  // a damage tag
  static constexpr int64_t kSkill = 700;                 // a passive skill without a script

  explicit TestDuel(TestFieldOptions options = {}) : field(std::move(options)) {
    UtilLog::SetLogOpen(false);  // every buff that ends writes a line
    engine::TypeRegistry::Instance().Add<Fighter>();
    TestCombat::StoreRows(
        "SpellInfos { ID: 700 SpellType: 3 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 }");
    attacker = AddFighter({0, 0, 0}, TestField::kHeroGroup);
    defender = AddFighter({0, 0, 3}, TestField::kMonsterGroup);
    field.Steps(1);
  }

  Ref<Fighter> AddFighter(Vec3 position, int groupId) {
    const Ref<SceneObject> figure = TestField::MakeFigure("fighter", position);
    figure->Add<ActionMngr>();
    const Ref<Fighter> fighter = figure->Add<Fighter>();
    fighter->groupId = groupId;
    PropertiesVO& p = fighter->property;
    p.BHP.SetBasicValue(p.HP = TestField::kHP);
    p.BPATK.SetBasicValue(100);
    p.BMATK.SetBasicValue(100);
    p.BHR.SetBasicValue(1);
    p.PDM = p.MDM = p.PDEFM = p.MDEFM = p.HM = 1;
    field.Enter(*fighter);
    return fighter;
  }

  // Stores a buff record of level 2 that no immunity or monster type refuses, unless `fields` says otherwise.
  static void Define(int64_t id, int kind, const Arguments& arguments = {}, const std::string& fields = "") {
    std::string rows = fmt::format("EffectArgumentInfos {{ ID: {}", id);
    for (const auto& [number, value] : arguments) rows += fmt::format(" Argument{}: {}", number, value);
    const char* condition = fields.find("AddCondition") == std::string::npos ? "AddCondition: 511" : "";
    TestCombat::StoreRows(rows +
                          fmt::format("}} BuffInfos {{ ID: {0} BuffEffectArgu: {0} Level: 2 BuffType: {1} {2} {3} }}",
                                      id, kind, condition, fields));
  }
  // The buff is cast by `attacker`, and runs from the next step on.
  BuffUtil::Buff Add(int64_t id, Ref<Entity> unit, int layers = 1) {
    return BuffUtil::AddBuffWithAttached(id, unit, attacker, nullptr, layers);
  }
  BuffUtil::Buff Start(int64_t id, Ref<Entity> unit, int layers = 1) {
    const BuffUtil::Buff buff = Add(id, unit, layers);
    field.Steps(1);
    return buff;
  }

  // Throws a sure blow of a fixed amount at `defender`.
  std::shared_ptr<DamagePack> Throw(int amount, int type = kPhysical, int damageTag = kAllEvents) {
    return PackUtil::CreateDamagePack(attacker, defender, {}, {.type = type, .damageTag = damageTag, .damage = amount});
  }
  // Also lets it land, and returns the hit points lost.
  float Strike(int amount, int type = kPhysical, int damageTag = kAllEvents) {
    const float before = defender->property.HP;
    Throw(amount, type, damageTag);
    field.Steps(1);
    return before - defender->property.HP;
  }

  TestField field;
  Ref<Fighter> attacker, defender;
};

}  // namespace Tolvane
