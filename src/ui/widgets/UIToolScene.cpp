// UITool: the interface's root, panels, objects and input.
#include "core/Edition.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/core/Services.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiRoot.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/framework/panels/UIPanelBase.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/UIEffectControl.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

struct InputMask {
  Ref<SceneObject> object;
  engine::RoutineHandle timer;
  double end = 0;  // game time
};
InputMask& Mask() { return engine::Services::Get<InputMask>(); }

// The blocker is anchored to its panel, which covers the screen at every window size.
Ref<SceneObject> CreateInputMask(Ref<SceneObject> root) {
  const Ref<SceneObject> mask = engine::AddChild(root);
  mask->SetName("DisabledInputMask");
  mask->Add<engine::Panel>()->SetDepth(static_cast<int>(UIPanelLayerTypes::System));
  mask->Add<UIPanelLayer>()->SetLayer(UIPanelLayerTypes::System);

  const Ref<SceneObject> blocker = engine::AddChild(mask);
  const engine::UiUnits screen = engine::ScreenUnits();
  blocker->Add<engine::BoxCollider>()->SetSize(Vec3(screen.width, screen.height, 0));
  const Ref<engine::Widget> area = blocker->Add<engine::Widget>();
  area->leftAnchor = area->bottomAnchor = {.target = mask, .relative = 0};
  area->rightAnchor = area->topAnchor = {.target = mask, .relative = 1};
  area->SetResizeCollider(true);
  return mask;
}

}  // namespace

Ref<engine::UiRoot> UITool::GetMainUIRoot() {
  Ref<engine::UiRoot> first;
  for (const Ref<engine::UiRoot>& root : engine::UiRoot::All()) {
    if (root && root->Owner()->Name() == "UI Root (3D)") return root;
    if (!first) first = root;
  }
  return first;
}

Ref<engine::Camera> UITool::GetMainCamera() {
  const Ref<engine::UiRoot> root = GetMainUIRoot();
  return root ? root->Owner()->GetInChildren<engine::Camera>() : nullptr;
}

int UITool::GetUIMainLayer() { return engine::LayerNumber("BattleUI"); }

// Panels

Ref<SceneObject> UITool::GetPanelObject(const std::string& prefabPath, AssetsManager::AssetsType type) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(prefabPath, type);
  if (!source) {
    UtilLog::LogError("路径错误:{}", prefabPath);
    return nullptr;
  }
  const Ref<engine::UiRoot> root = GetMainUIRoot();
  const Ref<SceneObject> instance = root ? engine::AddChild(root->Owner(), source) : engine::Instantiate(source);
  CommonScenePanel::MarkForUnloading(*instance, type);
  return instance;
}

void UITool::Refresh(Ref<engine::Component> component) {
  if (!component) return;
  for (const Ref<UIPanelBase>& panel : component->Owner()->GetAll<UIPanelBase>()) panel->UpdatePanelDelay();
}

void UITool::LoadMissingAtlas(std::initializer_list<Ref<engine::Sprite>> sprites, const char* atlasPath) {
  for (const Ref<engine::Sprite>& sprite : sprites) {
    if (sprite && !sprite->Sheet())
      sprite->SetSheet(AssetsManager::LoadResources<engine::Atlas>(atlasPath, AssetsManager::AssetsType::Atlas));
  }
}

// Objects

void UITool::DestroyChildren(Ref<SceneObject> object) {
  for (int i = object ? object->ChildCount() : 0; i-- > 0;) engine::Destroy(object->Child(i));
}

std::string UITool::GetObjectPath(Ref<SceneObject> node, bool includeSelf) {
  return GetObjectPath(node, nullptr, includeSelf, true);
}

std::string UITool::GetObjectPath(Ref<SceneObject> child, Ref<SceneObject> parent, bool includeSelf,
                                  bool includePrefix) {
  if (!child) return "";
  std::string path = includeSelf ? '/' + child->Name() : "";
  for (Ref<SceneObject> above = child->Parent(); above && above != parent; above = above->Parent())
    path.insert(0, '/' + above->Name());
  if (!includePrefix) path.erase(0, path.find_first_not_of('/'));
  return path;
}

void UITool::TextureFillScreen(Ref<engine::TextureWidget> texture) {
  const Ref<engine::UiRoot> root = GetMainUIRoot();
  if (!texture || !root) return;
  const float aspect = static_cast<float>(engine::Screen::Height()) / static_cast<float>(engine::Screen::Width());
  texture->SetWidth(root->ManualWidth());
  texture->SetHeight(static_cast<int>(aspect * static_cast<float>(root->ManualWidth())));
}

void UITool::Label2ImageLabel(Ref<SceneObject> container, int64_t value, const std::string& prefix) {
  const Ref<SceneObject> first = container ? container->Child(0) : nullptr;
  if (!first) return UtilLog::LogError("确保容器下有可实例化的文字");
  if (!first->Get<engine::Sprite>())
    return UtilLog::LogError("the first child of {} needs a sprite", container->Name());

  const std::string digits = std::to_string(value);
  while (container->GetAllInChildren<engine::Sprite>(true).size() < digits.size())
    engine::Instantiate(first, container);
  size_t position = 0;
  for (const Ref<engine::Sprite>& sprite : container->GetAllInChildren<engine::Sprite>(true)) {
    const bool isUsed = position < digits.size();
    sprite->Owner()->SetActive(isUsed);
    if (!isUsed) continue;
    const std::string digit(1, digits[position++]);
    sprite->SetSpriteName(prefix + digit);
    sprite->Owner()->SetName(digit);
  }
  if (const Ref<engine::Grid> grid = container->Get<engine::Grid>()) grid->Reposition();
}

void UITool::SetHeroInteractiveState(Ref<HeroSwitchSkin> hero, bool isActive) {
  const Ref<SceneObject> model = hero ? hero->Model() : nullptr;
  if (!model) return;
  if (const auto wind = model->GetInChildren<HairWind>()) wind->SetEnabled(!isActive);
  if (const auto animator = model->GetInChildren<engine::Animator>()) animator->Play(isActive ? "Idle" : "standby");
}

Vec2 UITool::GetCirclePos(Vec2 centre, float degrees, float radius) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return centre + Vec2(std::cos(angle), std::sin(angle)) * radius;
}

// Input

void UITool::DisabledInput(float duration) {
  InputMask& mask = Mask();
  const double end = engine::Time::Now() + duration;
  if (mask.object && mask.timer && end <= mask.end) return;
  const Ref<engine::UiRoot> root = GetMainUIRoot();
  if (!root) return;
  if (!mask.object) mask.object = CreateInputMask(root->Owner());
  mask.object->SetActive(true);
  mask.end = end;
  mask.timer.Stop();
  mask.timer = UIEffectControl::GetInstance().StartCoroutineEx(duration, &EnabledInput);
}

void UITool::EnabledInput() {
  InputMask& mask = Mask();
  mask.end = 0;
  if (mask.object) mask.object->SetActive(false);
}

// The edition

Ref<WebView> UITool::OpenWeb(const std::string& url) { return UtilWebViewHelp::ShowWeb(url, true); }

bool UITool::CanShowShare() {
  using enum Edition::SDKPlatform;
  const Edition::SDKPlatform platform = Edition::sdkPlatform();
  return (platform >= android_kr_one && platform <= android_kr_google_test) || platform >= ios_kr;
}

void UITool::DescribeScene(engine::TypeInfo<UITool>& type) {
  using Object = Ref<SceneObject>;
  type.Static("GetMainUIRoot", &GetMainUIRoot)
      .Static("GetMainCamera", &GetMainCamera)
      .Static("GetUIMainLayer", &GetUIMainLayer);
  type.Static("GetPanel", &GetPanelObject).Static("Refresh", &Refresh).Static("DestroyChildren", &DestroyChildren);
  type.Static("GetObjectPath", static_cast<std::string (*)(Object, bool)>(&GetObjectPath));
  type.Static("GetObjectPath", static_cast<std::string (*)(Object, Object, bool, bool)>(&GetObjectPath));
  type.Static("DisabledInput", &DisabledInput).Static("EnabledInput", &EnabledInput);
  type.Static("TextureFillScreen", &TextureFillScreen).Static("Label2ImageLabel", &Label2ImageLabel);
  type.Static("SetHeroInteractiveState", &SetHeroInteractiveState).Static("GetCirclePos", &GetCirclePos);
  type.Static("OpenWeb", &OpenWeb).Static("CanShowShare", &CanShowShare);
}

}  // namespace Tolvane::Mirel::View::Panel
