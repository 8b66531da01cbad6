#include "ui/framework/panels/UIPanelBase.h"

#include "core/GlobalConstant.h"
#include "engine/base/TypeNames.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr const char* kRefreshRoutine = "CallUpdatePanel";

// Without its namespace.
std::string ClassNameOf(const UIDataBase& data) {
  const std::string name = engine::ReadableTypeName(typeid(data).name());
  return name.substr(name.rfind(':') + 1);
}

Ref<UIPanelBase> PanelOn(SceneObject& instance, const std::string& className) {
  if (Ref<UIPanelBase> panel = instance.Get<UIPanelBase>()) return panel;
  const engine::Type* type = engine::TypeRegistry::Instance().Find(className);
  return type ? instance.Add(*type).As<UIPanelBase>() : nullptr;
}

}  // namespace

const UIPanelBaseCfg* UIPanelBase::CellConfigOf(const UIDataBase& data) {
  auto entry = GlobalConstant::UI_SPRITE_CFG.find(ClassNameOf(data));
  return entry == GlobalConstant::UI_SPRITE_CFG.end() ? nullptr : &entry->second;
}

Ref<UIPanelBase> UIPanelBase::Create(UIDataPtr itemData, float scale, Ref<SceneObject> parent,
                                     AssetsManager::AssetsType sType) {
  const UIPanelBaseCfg* config = itemData ? CellConfigOf(*itemData) : nullptr;
  if (!config) {
    engine::Log::Error("there is no cell for a record of the class {}", itemData ? ClassNameOf(*itemData) : "null");
    return nullptr;
  }
  Ref<SceneObject> source = AssetsManager::LoadResources(config->prefabPath, sType);
  if (!source) return nullptr;
  if (!parent && !engine::UiRoot::All().empty()) parent = engine::UiRoot::All().front()->Owner();

  Ref<SceneObject> instance = parent ? engine::AddChild(parent, source) : engine::Instantiate(source);
  instance->SetActive(true);
  Ref<UIPanelBase> panel = PanelOn(*instance, config->type);
  if (!panel) {
    engine::Log::Error("{} has no panel, and {} is no panel class", config->prefabPath, config->type);
    engine::Destroy(instance);
    return nullptr;
  }
  panel->myAssetType = sType;
  instance->SetLocalScale(Vec3(scale));
  panel->SetData(std::move(itemData));
  return panel;
}

void UIPanelBase::CreatePrefab(Ref<SceneObject> parent, int count, int gridChildCount, Ref<SceneObject> source) {
  if (!parent) return;
  const int existing = std::clamp(gridChildCount, 0, parent->ChildCount());
  const bool isShorter = count < existing && parent->Child(count)->ActiveSelf();
  for (int i = 0; i < existing; ++i) parent->Child(i)->SetActive(i < count);
  for (int i = existing; i < count && source; ++i) engine::AddChild(parent, source)->SetActive(true);
  if (Ref<engine::Grid> grid = parent->Get<engine::Grid>()) {
    grid->Reposition();
    grid->RepositionNextUpdate();
  }
  // The list may have been scrolled further than it reaches now.
  const Ref<engine::ScrollView> view = isShorter ? parent->GetInParents<engine::ScrollView>() : nullptr;
  if (view) view->RestrictWithinBounds(true);
}

void UIPanelBase::SetData(UIDataPtr data) {
  mData = std::move(data);
  UpdatePanel();
}

void UIPanelBase::UpdatePanel() { id = mData ? mData->id : 0; }

void UIPanelBase::UpdatePanelDelay() {
  StopRoutine(kRefreshRoutine);
  if (Owner()->ActiveInHierarchy()) StartRoutine(CallUpdatePanel(), kRefreshRoutine);
}

engine::Routine UIPanelBase::CallUpdatePanel() {
  co_await engine::EndOfFrame();
  UpdatePanel();
}

void UIPanelBase::OpenPanel(UIDataPtr data) {
  TakeBackKey();  // first, since what it draws may open a window of its own
  isLock = false;
  isOpen = true;
  SetData(data);
  CommonScenePanel::OpenPanel(std::move(data));
}

void UIPanelBase::ClosePanel(Function callback) {
  LeaveBackKey();
  isLock = false;
  isOpen = false;
  HideOrDestroy();
  callback();
}

void UIPanelBase::ResetPanel() {
  LeaveBackKey();
  isLock = false;
  isOpen = false;
}

void UIPanelBase::GotoPrevStep() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

void UIPanelBase::Describe(engine::TypeInfo<UIPanelBase>& type) {
  using Self = UIPanelBase;
  STATICS(Create, CreatePrefab);
  FIELDS(myAssetType, id);
  type.Field("IsOpen", &Self::isOpen).Field("IsLock", &Self::isLock);
  // Not a property: copying a template would then draw its panel before it is complete.
  type.Method("GetData", &Self::Data);
  METHODS(SetData, Bind, Unbind, UpdatePanel, UpdatePanelDelay, ResetPanel, GotoPrevStep);
}

}  // namespace Tolvane::Mirel::View::Panel
