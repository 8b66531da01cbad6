#include "ui/framework/panels/LuaPanelBase.h"

#include "scripting/LuaBehaviour.h"

namespace Tolvane::Mirel::View::Panel {

Ref<LuaPanelBase> LuaPanelBase::GetInstance() {
  if (instance_) return instance_;
  const Ref<SceneObject> object = SceneObject::Create("PanelManager");
  object->KeepAcrossScenes();
  instance_ = object->Add<LuaPanelBase>();
  return instance_;
}

void LuaPanelBase::CreatePanel(const std::string& name, Created luaFunc) {
  const Ref<SceneObject> panel = SceneObject::Create(name, Parent);
  if (!luaBehaviour_) luaBehaviour_ = panel->Add<Lunvale::LuaBehaviour>();
  luaFunc(panel);
}

engine::Routine LuaPanelBase::StartCreatePanel(std::string, Created) { co_await engine::NextFrame(); }

void LuaPanelBase::ClosePanel(const std::string& pName) {
  if (Parent) engine::Destroy(Parent->FindChild(pName + "Panel"));
}

void LuaPanelBase::Describe(engine::TypeInfo<LuaPanelBase>& type) {
  using Self = LuaPanelBase;
  STATICS(GetInstance);
  OPTIONALS(Parent);
  METHODS(Init, CreatePanel);
  type.Method("ClosePanel", static_cast<void (Self::*)(const std::string&)>(&Self::ClosePanel));
}

}  // namespace Tolvane::Mirel::View::Panel
