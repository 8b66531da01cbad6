/*
 * Turns animation key frames into effects and tells where on a unit an effect attaches. OnEffEvent
 * looks a name up in kKeyFrames and hands any other to PlayExtraEffect, which reads it as a
 * numbered effect; both play through PlayAt, with the unit's effectMaster as owner. They need
 * characterBase, which Awake fills through InitEvents: unless it is an Entity, no effect plays.
 */
#include "battle/fx/EffectsBander.h"

#include "battle/fx/EffectConfParser.h"
#include "battle/fx/EffectCreater.h"
#include "battle/skills/Skill.h"
#include "battle/units/Entity.h"
#include "battle/units/Hierarchy.h"
#include "engine/audio/AudioClip.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kAboveGround = 0.1f;

struct KeyFrame {
  std::string_view name;
  std::string EffectsBander::* path;
  // True for effects that must not outlive the cast during which they were played.
  bool endsWithCast;
};
constexpr KeyFrame kKeyFrames[] = {
    {EffectsBander::EFF_ATTACK, &EffectsBander::effect_attack, true},
    {EffectsBander::EFF_SKILL, &EffectsBander::effect_skill, true},
    {EffectsBander::EFF_DASH, &EffectsBander::effect_dash, true},
    {EffectsBander::EFF_SPAWN, &EffectsBander::effect_spawn, false},
    {EffectsBander::EFF_DRAW, &EffectsBander::effect_draw, false},
    {EffectsBander::EFF_DEAD, &EffectsBander::effect_dead, false},
};

Ref<EffectBase> PlayAt(Entity& unit, const std::string& path) {
  if (path.empty()) return nullptr;
  return EffectCreater::CreateAtTargetEntity(path, &unit, {unit.effectMaster.get()});
}

}  // namespace

void EffectsBander::Awake() {
  InitEvents();
  // The member starts with COUNT slots, so it is empty only if something has replaced it, such as
  // a template that lists none.
  if (extra_effets.empty()) extra_effets.resize(COUNT);
  if (extra_effets_content.empty()) extra_effets_content.resize(COUNT);
}

void EffectsBander::InitEvents() {
  if (!characterBase) characterBase = Owner()->Get<CharacterBase>();
}

EffectsBander::BindPoint EffectsBander::GetBindPoint(int id) const {
  // Looked up by name before BindPoints is indexed, so an entry at index 6 of a longer list is not
  // used.
  if (id == ID_EFFECT_POINT) return {findChild(Owner(), "effect_point")};
  if (id >= 0 && id < std::ssize(BindPoints) && BindPoints[id]) return {BindPoints[id]};
  if (!characterBase) return {Owner()};

  const CharacterBase& unit = *characterBase;
  // Reached by negative ids and by slots that are empty or out of range. ID_WEAPON without a node,
  // for example, ends in the default case at the upper body.
  switch (id) {
    case ID_HEADTOP:
      // A height above the unit's origin: a head top at 2.1 over feet at 0.1 gives 2.0.
      return {unit.Owner(), {0, unit.headTopPosition().y - unit.feetPosition().y, 0}};
    case ID_UPPER_FEET:
      return {Hierarchy::effectLayer(), {0, kAboveGround, 0}};
    case ID_UPPER_CENTER:
      return {Hierarchy::effectLayer(), {0, unit.centerPosition().y, 0}};
    case ID_FEET:
      return {unit.Owner()};
    default:
      return {unit.Owner(), {0, unit.upperBodyCenterOffset().y, 0}};
  }
}

Ref<SceneObject> EffectsBander::findChild(const Ref<SceneObject>& node, std::string_view name) {
  // A start node that itself bears the name gives null, not itself.
  if (!node || node->Name() == name) return nullptr;
  for (int i = 0; i < node->ChildCount(); ++i) {
    if (node->Child(i)->Name() == name) return node->Child(i);
  }
  // Direct children win over deeper nodes. After them the search goes branch by branch, so a deep
  // match in the first branch wins over a shallower one in the second.
  for (int i = 0; i < node->ChildCount(); ++i) {
    if (const Ref<SceneObject> found = findChild(node->Child(i), name)) return found;
  }
  return nullptr;
}

void EffectsBander::OnEffEvent(std::string_view name) {
  const Ref<Entity> unit = characterBase.As<Entity>();
  if (!unit) return;
  const KeyFrame* keyFrame = std::ranges::find(kKeyFrames, name, &KeyFrame::name);
  if (keyFrame == std::end(kKeyFrames)) return PlayExtraEffect(name, *unit);

  const Ref<EffectBase> effect = PlayAt(*unit, this->*keyFrame->path);
  if (keyFrame->endsWithCast) BindMaster(effect, *unit);
}

void EffectsBander::PlayExtraEffect(std::string_view keyFrame, Entity& unit) {
  const std::optional<int> index = EffectConfParser::ExtractIndexOfExtraEffect(keyFrame);
  if (!index || *index >= std::ssize(extra_effets)) return;
  // extra_effets can be replaced by a longer list, as NTR does, without this one growing along.
  // Index 12 with 10 slots makes it 13 long.
  if (*index >= std::ssize(extra_effets_content)) extra_effets_content.resize(*index + 1);
  extra_effets_content[*index] = PlayAt(unit, extra_effets[*index]);
}

void EffectsBander::BindMaster(const Ref<EffectBase>& effect, const Entity& unit) {
  if (effect && unit.activeSkill) effect->AppendMaster(unit.activeSkill.get());
}

void EffectsBander::NTR(EffectsBander& other) const {
  for (size_t i = 0; i < std::min(BindPoints.size(), other.BindPoints.size()); ++i) {
    // Empty slots are skipped, so the unit keeps its own nodes there. The sounds and paths below
    // are overwritten even by empty ones, while effect_draw, effect_skill and effect_heal_hit stay
    // the unit's own.
    if (BindPoints[i]) other.BindPoints[i] = BindPoints[i];
  }
  other.sound_attack = sound_attack;
  other.sound_hit = sound_hit;
  other.extra_effets = extra_effets;
  other.effect_always = effect_always;
  other.effect_spawn = effect_spawn;
  other.effect_attack = effect_attack;
  other.effect_dash = effect_dash;
  other.effect_dead = effect_dead;
  other.effect_hit = effect_hit;
  other.effect_attacked = effect_attacked;
  other.projectile = projectile;
}

void EffectsBander::Describe(engine::TypeInfo<EffectsBander>& type) {
  FIELDS(sound_attack, sound_hit, effect_spawn, effect_attack, effect_draw, effect_skill, effect_dash, effect_dead,
         projectile, effect_hit, effect_heal_hit, effect_attacked, effect_always, extra_effets, BindPoints);
}

}  // namespace Tolvane
