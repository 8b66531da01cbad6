// The weapon lights that a common attack has switched on, so that it can switch them off when it ends.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {

class EffectBase;
class Skill;

class SkillTurnLightAnimGroup {
 public:
  static std::unique_ptr<SkillTurnLightAnimGroup> GetGroup(const Skill& skill);  // null unless it is a common attack
  explicit SkillTurnLightAnimGroup(const Skill& skill) : skill_(skill) {}

  void AddEff(Ref<EffectBase> eff) { effs_.push_back(eff); }
  void TurnOffAll();  // once the hero has begun its swing, the lights stay behind and fade instead

 private:
  const Skill& skill_;  // owns the group
  std::vector<Ref<EffectBase>> effs_;
};

}  // namespace Tolvane
