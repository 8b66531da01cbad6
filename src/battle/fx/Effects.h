// The effect layer of a battle, and its pooled splashes.
#pragma once

#include <string>

#include "core/IPausedComponent.h"

namespace Tolvane {

class Effects : public engine::Component {
 public:
  static void initPools();

  // Stops or restarts the animators below an object and marks its sprites. What lies on the layer "3D_nostop" keeps
  // its colors, and stops only for SkillAndButton.
  void setPauseLevel(PauseType level) { pauseThis(*Owner(), level); }
  static void pauseThis(const SceneObject& node, PauseType level);

  void Awake() override;

  static inline Ref<Effects> effects;  // the last one created
};

// A splash that faces the camera. The last event of its animation calls `sucide`.
class Blooder : public engine::Component {
 public:
  static constexpr const char* TYPE_BLACK = "prefab/parts/battle/blood/blood_black";
  static constexpr const char* TYPE_DEAD = "prefab/parts/battle/blood/blood_dead";
  static constexpr const char* TYPE_DEAD_LARGE = "prefab/parts/battle/blood/blood_dead_large";
  static constexpr const char* TYPE_FX = "prefab/parts/battle/blood/blood_fx";
  static constexpr const char* TYPE_UNDER = "prefab/parts/battle/blood/blood_under";
  static const char* RANDOM();  // one of the last two

  static void initPool();
  // Returns the object that holds the splash, or null if the template is no splash.
  static Ref<SceneObject> getBlooder(const std::string& type, Vec3 localPosition, Ref<SceneObject> parent);
  void sucide();  // returns it to its pool and destroys its holder

  static void Describe(engine::TypeInfo<Blooder>& type);

 private:
  Ref<SceneObject> holder_;
};

}  // namespace Tolvane
