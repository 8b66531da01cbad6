// A component that tells which of its hooks have run, and does in one of them what a test wants.
#pragma once

#include <string>
#include <utility>

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

class Teller : public Component {
 public:
  static std::string Told() { return std::exchange(told_, ""); }  // "Awake a, OnEnable a", since the last time
  static void Register() { TypeRegistry::Instance().Add<Teller>("Test.Teller"); }

  std::string name;  // empty: the object's
  std::string when;  // the hook in which it acts
  Delegate<void(Teller&)> act;

  void Awake() override { Tell("Awake"); }
  void OnEnable() override { Tell("OnEnable"); }
  void Start() override { Tell("Start"); }
  void Update() override { Tell("Update"); }
  void LateUpdate() override { Tell("LateUpdate"); }
  void OnDisable() override { Tell("OnDisable"); }
  void OnDestroy() override { Tell("OnDestroy"); }

  static void Describe(TypeInfo<Teller>& type) { FIELDS(name, when, act); }

 private:
  void Tell(const std::string& hook) {
    told_ += (told_.empty() ? "" : ", ") + hook + " " + (name.empty() ? Owner()->Name() : name);
    if (when == hook) act(*this);
  }
  static inline std::string told_;
};

}  // namespace engine
