#include "battle/skills/BattleEvents.h"

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

constexpr std::pair<EventKind, std::string_view> kNames[] = {
    {EventKind::Attack, "AttackEvent"},
    {EventKind::Hit, "HitEvent"},
    {EventKind::Damage, "DamageEvent"},
    {EventKind::Damage2, "DamageEvent2"},
    {EventKind::Heal, "HealEvent"},
    {EventKind::Skill, "SkillEvent"},
    {EventKind::Buff, "BuffEvent"},
    {EventKind::Weapon, "WeaponEvent"},
    {EventKind::BattleState, "BattleStateEvent"},
    {EventKind::AnegyState, "AnegyStateEvent"},
    {EventKind::BattleArea, "BattleAreaEvent"},
    {EventKind::Power, "PowerEvent"},
    {EventKind::WeaponSharp, "WeaponSharpEvent"},
    {EventKind::WeaponSharpRed, "WeaponSharpRedEvent"},
    {EventKind::WeaponSharpYellow, "WeaponSharpYellowEvent"},
    {EventKind::WeaponSharpGreen, "WeaponSharpGreenEvent"},
    {EventKind::WeaponSharpChange, "WeaponSharpChangeEvent"},
    {EventKind::GlobalSpawn, "GlobalSpawnEvent"},
    {EventKind::GlobalDead, "GlobalDeadEvent"},
    {EventKind::GlobalDeadEnd, "GlobalDeadEndEvent"},
};

}  // namespace

BaseEvent::BaseEvent(EventKind kind) : kind_(kind) {
  auto found = std::ranges::find(kNames, kind, &std::pair<EventKind, std::string_view>::first);
  name = found == std::end(kNames) ? "BaseEvent" : found->second;
}

std::string BaseEvent::ToString() const { return fmt::format("Event Name : {}", name); }

std::string AttackEvent::ToString() const {
  using engine::Text::Of;
  return fmt::format("AttackEvent isHit:{}, isMiss:{}, isCrit:{}, ", Of(isHit), Of(isMiss), Of(isCrit));
}

}  // namespace Tolvane
