// Turns rows of the server's combat messages into records, field by field. What needs other rows or the client's tables
// is left to BattleDataStore.
#pragma once

#include "battle/units/records/BattleDataStore.h"

namespace Tolvane {

struct SkillProperty;

EffectArguments RecordOf(const combatmod::EffectArgumentInfo& row);
SkillProperty RecordOf(const combatmod::SpellInfo& row);
BuffProperty RecordOf(const combatmod::BuffInfo& row);
TriggerVO RecordOf(const combatmod::TriggerInfo& row);
BehaviorTreeArgument RecordOf(const combatmod::BehaviorTreeArgumentInfo& row);
MonsterType RecordOf(const combatmod::MobTypeInfo& row);
MonsterVO RecordOf(const combatmod::MobInfo& row, int type, const MonsterType& typeRow);
AgentVO RecordOf(const combatmod::AgentInfo& row);
ServantVO RecordOf(const combatmod::ServantCombatInfo& row);

}  // namespace Tolvane
