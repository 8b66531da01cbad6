// The bar that fills while a monster charges a skill.
#pragma once

#include <cstdint>

namespace Tolvane {

class Entity;
class UIBattleHp;

// It sits on a host, a widget with the children "scroll", "iconSkill" and "iconSkillLabel", and is used again by later
// casts.
class UIBattleSkillLoading : public engine::Component {
 public:
  // Returns null, and shows nothing, unless the time is positive.
  static Ref<UIBattleSkillLoading> ApplyEnemySkillLoading(Ref<SceneObject> host, Ref<Entity> caster, float seconds,
                                                          int64_t skillID);
  static void RemoveEnemySkillLoading(Ref<SceneObject> host);

  void Update() override;

 private:
  void initView(const Ref<Entity>& caster, int64_t skillID);
  void animHide();

  float time_ = 0;  // seconds left
  float timeTotal_ = 0;
  bool isHide_ = false;
  Ref<engine::Sprite> viewScroll_;
  Ref<UIBattleHp> healthBar_;
};

}  // namespace Tolvane
