#include "scripting/LuaBehaviour.h"

#include "core/UtilLog.h"
#include "engine/content/Bundle.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/EventListener.h"
#include "scripting/Util.h"

namespace Lunvale {

void LuaBehaviour::OnInit(std::shared_ptr<engine::Bundle> bundle, const std::string& text) {
  bundle_ = std::move(bundle);
  data_ = text;
  engine::Log::Warning("OnInit---->>>{} text:>{}", Owner()->Name(), text);
}

LuaBehaviour::ObjectRef LuaBehaviour::LoadAsset(const std::string& name) const {
  return bundle_ ? bundle_->Load<engine::SceneObject>(name) : nullptr;
}

void LuaBehaviour::AddClick(ObjectRef go, Click luafunc) {
  if (!go || !luafunc) return;
  std::weak_ptr filed = buttons_.emplace(go->Name(), std::make_shared<Click>(std::move(luafunc)))->second;
  engine::EventListener::Get(go)->onClick += [filed](ObjectRef clicked) {
    if (auto click = filed.lock()) (*click)(clicked);
  };
}

void LuaBehaviour::RemoveClick(ObjectRef go) {
  if (go) buttons_.erase(go->Name());
}

void LuaBehaviour::OnClick() { Util::CallMethod(Owner()->Name(), "OnClick"); }
void LuaBehaviour::OnClickEvent(ObjectRef go) { Util::CallMethod(Owner()->Name(), "OnClick", {go}); }

void LuaBehaviour::Awake() { Util::CallMethod(Owner()->Name(), "Awake", {Owner()}); }
void LuaBehaviour::Start() { Util::CallMethod(Owner()->Name(), "Start"); }

void LuaBehaviour::OnDestroy() {
  ClearClick();
  if (auto bundle = std::exchange(bundle_, {})) bundle->Close(true);
  Util::ClearMemory();
  Tolvane::UtilLog::Log("~{} was destroy!", Owner()->Name());
}

void LuaBehaviour::Describe(engine::TypeInfo<LuaBehaviour>& type) {
  METHODS(OnInit, LoadAsset, AddClick, RemoveClick, ClearClick, OnClick, OnClickEvent);
}

}  // namespace Lunvale
