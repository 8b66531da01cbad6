#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class Camera;

// On a camera's object: turns touches on what the camera shows into widget events.
class UiCamera : public Component {
 public:
  static const std::vector<Ref<UiCamera>>& All();  // enabled ones, the highest camera first
  // The camera of the object's own root if that sees its layer, else the highest one that does; null for none.
  static Ref<Camera> Showing(const SceneObject& object);
  // What a finger on the middle of a control touches: the control itself, unless something lies over it. Returns null
  // when that lies outside the screen, or scrolled out of its list.
  static Ref<SceneObject> TouchedAt(const SceneObject& control);

  uint32_t EventMask() const { return eventMask_; }  // layers
  void SetEventMask(uint32_t value) { eventMask_ = value; }
  bool UseTouch() const { return useTouch_; }
  void SetUseTouch(bool value) { useTouch_ = value; }
  bool UseMouse() const { return useMouse_; }
  void SetUseMouse(bool value) { useMouse_ = value; }
  bool UseKeys() const { return useKeys_; }
  void SetUseKeys(bool value) { useKeys_ = value; }
  bool UseController() const { return useController_; }
  void SetUseController(bool value) { useController_ = value; }

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<UiCamera>& type);

 private:
  uint32_t eventMask_ = ~0u;
  bool useTouch_ = true, useMouse_ = true, useKeys_ = true, useController_ = true;
};

}  // namespace engine
