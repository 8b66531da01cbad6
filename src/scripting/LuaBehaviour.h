// Makes a panel of a script: the global table that is named like its object.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/ui/UiEvents.h"

namespace Lunvale {

// On an object "ShopPanel" it calls ShopPanel.Awake(object), ShopPanel.Start() and ShopPanel.OnClick().
class LuaBehaviour : public engine::Component, public engine::UiHandler {
 public:
  using ObjectRef = engine::Ref<engine::SceneObject>;
  using Click = engine::Delegate<void(ObjectRef)>;

  void OnInit(std::shared_ptr<engine::Bundle> bundle, const std::string& text);  // the bundle closes with it
  ObjectRef LoadAsset(const std::string& name) const;                            // a template of that bundle

  // Handlers are known by the name of their object, and end with this.
  void AddClick(ObjectRef go, Click luafunc);
  void RemoveClick(ObjectRef go);
  void ClearClick() { buttons_.clear(); }

  void OnClick() override;
  void OnClickEvent(ObjectRef go);

  void Awake() override;
  void Start() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<LuaBehaviour>& type);

 private:
  std::string data_;
  std::shared_ptr<engine::Bundle> bundle_;
  std::multimap<std::string, std::shared_ptr<Click>> buttons_;  // their objects hold them weakly
};

}  // namespace Lunvale
