// The manager through which scripts create and remove their panels.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelBase.h"

namespace Lunvale {
class LuaBehaviour;
}

namespace Tolvane::Mirel::View::Panel {

class LuaPanelBase : public UIPanelBase {
 public:
  using Created = Delegate<void(Ref<SceneObject>)>;

  static Ref<LuaPanelBase> GetInstance();  // created on first use; it outlives the scenes
  void Init() {}

  // Creates an empty object under Parent. It gets a LuaBehaviour only if no earlier panel still has one.
  virtual void CreatePanel(const std::string& name, Created luaFunc);
  engine::Routine StartCreatePanel(std::string name, Created luaFunc);  // only waits a frame
  using UIPanelBase::ClosePanel;
  virtual void ClosePanel(const std::string& pName);  // "Shop" removes "ShopPanel"

  Ref<SceneObject> Parent;

  static void Describe(engine::TypeInfo<LuaPanelBase>& type);

 private:
  static inline Ref<LuaPanelBase> instance_;
  Ref<Lunvale::LuaBehaviour> luaBehaviour_;
};

}  // namespace Tolvane::Mirel::View::Panel
