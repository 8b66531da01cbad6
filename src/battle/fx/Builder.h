// The component at the root of a weapon model: its meshes, its effects and the animations that go with it.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "battle/units/hero/WeaponType.h"

namespace Tolvane {

class EffectBase;
class EffectsBander;
class HeroEntity;

class Builder : public engine::Component {
 public:
  static constexpr int kAttached = 1, kNotAttached = -1;

  // Makes it the weapon of the hero on that object and retires the previous one. Returns kNotAttached if it is that
  // weapon already, or if the hero has no effect binder.
  int Init(Ref<SceneObject> heroObject, WeaponType type);
  void Sucide();  // destroys it with its effects

  // A random positive entry of an attack table's column `currentLine`, or -1 if `lineCount` tries find none.
  int getRandomInt(std::span<const int> table, int lineCount);

  static void Describe(engine::TypeInfo<Builder>& type);

  std::vector<Ref<EffectBase>> effects;  // bound to the hero's bones
  std::string controller;                // the path of the hero's animator controller; set before Init
  WeaponType weaponType = WeaponType::None;
  Ref<SceneObject> father;
  Ref<HeroEntity> hero;

  // Attack tables, with `attackLines` entries in a row
  int attackLines = 0, currentLine = 0;
  int subscript = 0;  // the index that getRandomInt tried last
  std::vector<int> attackStartDash, attackStartStand, attackMid, attackEnd;
  std::vector<std::string> attackStartDashString, attackStartStandString;

 private:
  void HandOverEffects(const Ref<EffectsBander>& binder) const;
  void SwapController() const;
};

}  // namespace Tolvane
