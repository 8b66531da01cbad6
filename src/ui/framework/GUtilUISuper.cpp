#include "ui/framework/GUtilUISuper.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/core/Services.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/SuperUIButton.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;
using Windows = std::vector<Ref<GUtilUISuper>>;

struct State {
  std::unordered_map<const engine::Type*, Windows> hashUI;
  Ref<SceneObject> anchorTopLeft, anchorCenter;
};
State& Shared() { return engine::Services::Get<State>(); }

// In the order of opening.
Windows& WindowsOf(const engine::Type& type) {
  Windows& windows = Shared().hashUI[&type];
  std::erase_if(windows, [](const Ref<GUtilUISuper>& window) { return !window; });
  return windows;
}

// On its parent's layer, since only the camera of that layer shows it.
Ref<SceneObject> NewObject(const std::string& name, Ref<SceneObject> parent) {
  Ref<SceneObject> object = SceneObject::Create(name, parent);
  object->SetLayer(parent ? parent->Layer() : GUtilUISuper::LAYER_UI_DEFAULT);
  return object;
}

Ref<SceneObject> AnchorAt(engine::Side corner, const char* name, Ref<SceneObject>& kept) {
  const Ref<SceneObject> root = MngrUI::uiRoot();
  if (kept && kept->Parent() == root) return kept;
  kept = NewObject(name, root);
  const Ref<engine::Anchor> anchor = kept->Add<engine::Anchor>();
  if (root) anchor->SetView(root->GetInChildren<engine::Camera>());
  anchor->SetCorner(corner);
  anchor->SetUnCareCut(corner == engine::Side::TopLeft);
  return kept;
}

}  // namespace

// Opening and finding

const engine::Type& GUtilUISuper::TypeOf(const std::type_info& type) {
  const engine::Type* registered = engine::TypeRegistry::Instance().Of(type);
  if (!registered) throw std::logic_error(engine::ReadableTypeName(type.name()) + " is not registered");
  return *registered;
}

Ref<GUtilUISuper> GUtilUISuper::show(const engine::Type& sType, const std::string& sName,
                                     const std::vector<std::string>&, bool sIsSign) {
  const Ref<GUtilUISuper> live = sIsSign ? FirstLive(sType) : nullptr;
  if (!live) return showReal(sType, sName, "UI/Prefab/UIPrefab/" + sName);
  live->OnShownAgain();
  return live;
}

Ref<GUtilUISuper> GUtilUISuper::showReal(const engine::Type& sType, const std::string& sName,
                                         const std::string& sPath) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(sPath, AssetsManager::AssetsType::UIPrefab);
  if (!source) return nullptr;
  const Ref<SceneObject> root = MngrUI::uiRoot();
  const Ref<SceneObject> object = root ? engine::AddChild(root, source) : engine::Instantiate(source);
  object->SetName(sName);
  return AddWindow(sType, object);
}

Ref<GUtilUISuper> GUtilUISuper::ShowOnEmptyPanel(const engine::Type& type, const std::string& name) {
  const Ref<SceneObject> object = NewObject(name, anchorTopLeft());
  object->Add<engine::Panel>();
  return AddWindow(type, object);
}

Ref<GUtilUISuper> GUtilUISuper::AddWindow(const engine::Type& type, Ref<SceneObject> object) {
  const Ref<GUtilUISuper> window = object->Add(type).As<GUtilUISuper>();
  if (!window) {
    engine::Log::Error("the class asked for {} is no window", object->Name());
    engine::Destroy(object);
    return nullptr;
  }
  WindowsOf(type).push_back(window);
  return window;
}

Ref<GUtilUISuper> GUtilUISuper::FirstLive(const engine::Type& type) {
  for (const Ref<GUtilUISuper>& window : WindowsOf(type)) {
    if (!window->isDestroy_) return window;
  }
  return nullptr;
}

Windows GUtilUISuper::AllLive(const engine::Type& type) {
  Windows windows = WindowsOf(type);
  std::erase_if(windows, [](const Ref<GUtilUISuper>& window) { return window->isDestroy_; });
  return windows;
}

void GUtilUISuper::CloseAll(const engine::Type& type) {
  for (const Ref<GUtilUISuper>& window : AllLive(type)) {
    if (window) window->animClose();
  }
}

// Building blocks

float GUtilUISuper::screenWidth() { return MngrUI::screenWidth(); }
float GUtilUISuper::screenHeight() { return MngrUI::screenHeight(); }

Ref<SceneObject> GUtilUISuper::anchorTopLeft() {
  return AnchorAt(engine::Side::TopLeft, "_AnchorTopLeft", Shared().anchorTopLeft);
}
Ref<SceneObject> GUtilUISuper::anchorCenter() {
  return AnchorAt(engine::Side::Center, "_AnchorCenter", Shared().anchorCenter);
}

Ref<SceneObject> GUtilUISuper::cloneObject(Ref<SceneObject> sTemplet, const std::string& name) {
  if (!sTemplet) return nullptr;
  const Ref<SceneObject> copy = engine::Instantiate(sTemplet, sTemplet->Parent());
  copy->SetName(name);
  copy->SetActive(true);
  return copy;
}

void GUtilUISuper::setSprite(Ref<SceneObject> sObj, const std::string& sSprite) {
  if (const Ref<engine::Sprite> sprite = sObj ? sObj->Get<engine::Sprite>() : nullptr) sprite->SetSpriteName(sSprite);
}

Ref<engine::Sprite> GUtilUISuper::createSprite(Ref<SceneObject> sParent, const std::string& sAtla,
                                               const std::string& sSprite) {
  constexpr int kDepthOffset = 20;
  if (!sParent) {
    UtilLog::LogError("没有父级对象创建Sprite极其容易出错的");
    return nullptr;
  }
  const auto sprite = NewObject(fmt::format("_createSprite_{}", MngrUI::IDSign()), sParent)->Add<engine::Sprite>();
  sprite->SetKind(engine::FillKind::Sliced);
  sprite->SetSheet(AssetsManager::LoadResources<engine::Atlas>(sAtla, AssetsManager::AssetsType::Atlas));
  sprite->SetSpriteName(sSprite);
  sprite->FitPicture();
  sprite->SetDepth(MngrUI::IDSign() + kDepthOffset);
  return sprite;
}

Ref<engine::Sprite> GUtilUISuper::craeteSprite(Ref<SceneObject> sParent) {
  return NewObject(fmt::format("_New Sprite {}", MngrUI::IDSign()), sParent)->Add<engine::Sprite>();
}

Ref<engine::Label> GUtilUISuper::createLabel(Ref<SceneObject> sParent, const std::string& sText) {
  if (!sParent) return nullptr;
  const auto label = NewObject("Label", sParent)->Add<engine::Label>();
  label->SetPivot(engine::Side::TopLeft);
  label->SetOverflowMethod(engine::Overflow::ResizeFreely);
  label->SetText(sText);
  return label;
}

int GUtilUISuper::getMinDepthPanel() const {
  std::optional<int> least;
  for (const Ref<engine::Panel>& panel : Owner()->GetAllInChildren<engine::Panel>()) {
    if (panel->Owner()->ChildCount() > 0) least = std::min(least.value_or(INT32_MAX), panel->FinalDepth());
  }
  return least.value_or(0);
}

// Controls

void GUtilUISuper::initListener() {
  for (const Ref<engine::Collider>& collider : Owner()->GetAllInChildren<engine::Collider>()) {
    if (IsWired(*collider->Owner())) continue;
    const Ref<SuperUIButton> forwarder = collider->Owner()->Add<SuperUIButton>();
    forwarder->superObject = Owner();
    forwarder->btnEx = collider->Owner()->Get<ButtonEx>();
    myButtons_.push_back(forwarder);
  }
}

// The copy of a wired control is wired too.
bool GUtilUISuper::IsWired(const SceneObject& control) const {
  return std::ranges::any_of(control.GetAll<SuperUIButton>(),
                             [this](const Ref<SuperUIButton>& each) { return each->superObject == Owner(); });
}

Ref<ButtonEx> GUtilUISuper::addButtonEx(Ref<SceneObject> sButton) {
  if (!sButton) return nullptr;
  const Ref<ButtonEx> button = sButton->GetOrAdd<ButtonEx>();
  button->btnType = UIBtnType::Empty;
  button->sndType = UIBtnSoundType::click;
  button->RegisterKeyLater();  // the caller sets its type next, and a button of the kit may have started already
  if (const Ref<SuperUIButton> forwarder = sButton->Get<SuperUIButton>()) forwarder->btnEx = button;
  return button;
}

void GUtilUISuper::doneEventListener(const std::string& sListener) {
  if (isDestroy_) return;
  const size_t separator = sListener.find('_');
  if (separator == sListener.npos) return Owner()->SendMessage(sListener);
  const std::string handler = sListener.substr(0, separator);
  const std::vector<std::string> parts = Text::Split(Text::Replace(sListener, handler + '_', ""), "_");
  const Value arguments = Value::List(parts.begin(), parts.end());
  Owner()->SendMessage(handler, std::vector<Value>(1, arguments));
}

void GUtilUISuper::destroyButton() {
  for (const Ref<SuperUIButton>& forwarder : std::exchange(myButtons_, {})) engine::Destroy(forwarder);
}

// Showing and closing

void GUtilUISuper::Start() {
  isStart_ = true;
  if (Owner()->Name().ends_with("(Clone)")) Owner()->SetName(Text::Replace(Owner()->Name(), "(Clone)", ""));
  if (!isDestroy_) TakeBackKey();
  animShow();
  initListener();
}

void GUtilUISuper::TakeBackKey() { UIWindowsManager::GetInstance().Open(this, BackAction()); }
void GUtilUISuper::LeaveBackKey() { UIWindowsManager::GetInstance().Close(*this); }

void GUtilUISuper::animShow() {
  if (!isDestroy_) animShowAlpha();
}

void GUtilUISuper::animShowAlpha() {
  constexpr float kFirstAlpha = 0.2f;
  constexpr float kSeconds = 0.3f;
  for (const Ref<engine::Panel>& panel : Owner()->GetAllInChildren<engine::Panel>()) {
    panel->SetAlpha(kFirstAlpha);
    engine::TweenAlpha::Begin(panel->Owner(), kSeconds, 1);
  }
}

void GUtilUISuper::animShowScale() {
  constexpr float kFirstScale = 0.1f;
  constexpr float kSeconds = 0.4f;
  Owner()->SetLocalScale(Vec3(kFirstScale));
  const auto tween = engine::TweenScale::Begin(Owner(), kSeconds, Vec3(1));
  tween->curve.keys = {{0, 0, 0, 1}, {0.6f, 1.2f, 1.2f, 0.4f}, {1, 1, 1, 0}};
  tween->method = engine::Ease::OutSine;
}

bool GUtilUISuper::BeginClosing() {
  if (std::exchange(isDestroy_, true)) return false;
  LeaveBackKey();
  destroyButton();
  return true;
}

void GUtilUISuper::animClose() {
  if (BeginClosing()) destroy();
}

// The registry drops the window at its next look-up.
void GUtilUISuper::destroy() {
  if (!Owner()) return;
  isDestroy_ = true;
  LeaveBackKey();
  destroyButton();
  engine::Destroy(Owner());
  if (const Ref<GUtilUISuper> back = std::exchange(back_, nullptr)) back->animClose();
}

void GUtilUISuper::Describe(engine::TypeInfo<GUtilUISuper>& type) {
  type.Static(
      "show",
      +[](const std::string& sType, const std::string& sName, const std::vector<std::string>& sFullUrl, bool sIsSign) {
        const engine::Type* known = engine::TypeRegistry::Instance().Find(sType);
        if (!known) engine::Log::Error("there is no window class {}", sType);
        return known ? show(*known, sName, sFullUrl, sIsSign) : nullptr;
      });
  type.Property("screenWidth", &screenWidth, nullptr).Property("screenHeight", &screenHeight, nullptr);
  type.Property("anchorTopLeft", &anchorTopLeft, nullptr).Property("anchorCenter", &anchorCenter, nullptr);
  type.Static("cloneObject", &cloneObject);
  METHODS(doneEventListener, destroyButton, destroy);
}

}  // namespace Tolvane
