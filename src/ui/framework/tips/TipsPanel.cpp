#include "ui/framework/tips/TipsPanel.h"

#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using AssetsType = AssetsManager::AssetsType;

// TipsBase

void TipsBase::Awake() {
  constexpr int kBelowAllContent = -9999;
  constexpr int kTinySize = 2;
  container = Owner()->FindChild(CONTAINER);
  if (const Ref<SceneObject> background = Owner()->FindChild(BG)) bg = background->Get<engine::Sprite>();
  if (bg) {
    bg->Owner()->SetActive(true);
    bg->SetDepth(kBelowAllContent);
  }
  // Widgets that draw nothing must not count when the content is measured.
  for (const Ref<engine::Widget>& widget : Owner()->GetAllInChildren<engine::Widget>(true)) {
    if (typeid(*widget) != typeid(engine::Widget)) continue;
    widget->SetWidth(kTinySize);
    widget->SetHeight(kTinySize);
  }
}

void TipsBase::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  this->data = std::move(data);
  this->target = target;
  TipsBase::Update();
}

void TipsBase::Update() {
  ResizeBg();
  RePosition();
}

void TipsBase::ResizeBg() {
  constexpr int kMargin = 20;
  if (!bg || !container) return;
  bg->SetHeight(kMargin);  // it is measured along with the content
  const engine::Bounds content = engine::Widget::Around(container, container);
  bg->SetHeight(2 * static_cast<int>((content.max.y - content.min.y) / 2) + kMargin);
}

// Above the target; below it where the tip would cover a screen's title bar.
void TipsBase::RePosition() {
  constexpr float kTitleBar = 84, kGap = 8;
  const Ref<SceneObject> parent = Owner()->Parent();
  if (!target || !parent) return;
  Vec2 place = Vec2(parent->ToLocal(target->Position())) + offset + Vec2(0, bg ? bg->Height() : 0);
  if (!panelRegion) panelRegion = parent->GetInParents<engine::Panel>();
  if (panelRegion) {
    const Vec3 top = panelRegion->Owner()->ToWorld({0, panelRegion->LocalArea().max.y, 0});
    if (place.y > parent->ToLocal(top).y - kTitleBar) place.y = engine::Widget::Around(target, parent).min.y - kGap;
  }
  Owner()->SetLocalPosition({place, 0});
  if (panelRegion) panelRegion->Constrain(Owner(), true);
}

void TipsBase::Describe(engine::TypeInfo<TipsBase>& type) { FIELDS(offset); }

// TipsPanel

Ref<TipsPanel> TipsPanel::current_;

Ref<TipsPanel> TipsPanel::GetInstance() { return ScreenTools::SharedPopup(current_, "UI/Prefab/TipsPanel"); }

void TipsPanel::Awake() {
  UIPanelSingle::Awake();
  current_ = this;
  if (closeButton) closeButton->onClick.Add({this, &TipsPanel::Close});
}

void TipsPanel::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  UIPanelSingle::OpenPanel(nullptr);
  UITool::DestroyChildren(tipsContainer);
  const Ref<TipsBase> tip = LoadTip(data ? data->GetPrefabPath() : "");
  if (!tip) return;
  tip->Owner()->SetActive(true);
  tip->OpenPanel(std::move(data), target);
  tip->ResizeBg();
  tip->RePosition();
  StopRoutines();
  StartRoutine(SetPanelAlphaDelay());
}

Ref<TipsBase> TipsPanel::LoadTip(const std::string& path) {
  if (path.empty()) {
    UtilLog::LogError("路径为空");
    return nullptr;
  }
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, AssetsType::UIPrefab);
  if (source && source->Get<TipsBase>()) return engine::AddChild(tipsContainer, source->Get<TipsBase>());
  UtilLog::LogError("找不到tips预设:{}", path);
  return nullptr;
}

// The tip stays unseen until its content has been laid out.
engine::Routine TipsPanel::SetPanelAlphaDelay() {
  constexpr float kUnseen = 0.001f;
  const Ref<engine::Panel> panel = engine::Panel::Of(Owner());
  panel->SetAlpha(kUnseen);
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  panel->SetAlpha(1);
}

void TipsPanel::Update() {
  if (!engine::Input::ButtonUp(0)) return;
  StopRoutines();
  StartRoutine(ClosePanelDelay());
}

engine::Routine TipsPanel::ClosePanelDelay() {
  co_await engine::EndOfFrame();
  Close();
}

// The base class's close drops an opening that is still pending, which would show the host again.
void TipsPanel::ClosePanel(Function) {
  const bool wasOpen = isOpen;
  UIPanelSingle::ClosePanel({});
  isOpen = wasOpen;
  Owner()->SetActive(false);
}

void TipsPanel::Describe(engine::TypeInfo<TipsPanel>& type) {
  FIELDS(tipsContainer, closeButton);
  type.Static("GetInstance", &GetInstance);
  type.Method("OpenPanel", static_cast<void (TipsPanel::*)(TipsDataPtr, Ref<SceneObject>)>(&TipsPanel::OpenPanel));
}

// GeneralTips

void GeneralTipsData::Describe(engine::TypeInfo<GeneralTipsData>& type) {
  type.Constructor<std::string>();
  FIELDS(text);
}

void GeneralTips::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  const auto general = std::dynamic_pointer_cast<GeneralTipsData>(data);
  if (!general) {
    engine::Log::Error("a text tip needs a GeneralTipsData");
    return ClosePanel();
  }
  desc->SetText(general->text);
  TipsBase::OpenPanel(std::move(data), target);
}

void GeneralTips::Describe(engine::TypeInfo<GeneralTips>& type) { FIELDS(desc); }

// LoadingTipsPanel

Ref<LoadingTipsPanel> LoadingTipsPanel::current_;

Ref<LoadingTipsPanel> LoadingTipsPanel::GetInstance() {
  return ScreenTools::SharedPopup(current_, "UI/Prefab/LoadingTipsPanel", AssetsType::Temp_LoadingTipsPanel);
}

void LoadingTipsPanel::Awake() {
  UIPanelSingle::Awake();
  current_ = this;
}

void LoadingTipsPanel::OpenPanel() { tipsLabel->SetText(GameTables().GetNameStatic("加载中...")); }

void LoadingTipsPanel::ClosePanel(Function callback) {
  const Ref<SceneObject> object = Owner();
  UIPanelSingle::ClosePanel(std::move(callback));
  engine::Destroy(object);
}

void LoadingTipsPanel::Describe(engine::TypeInfo<LoadingTipsPanel>& type) { FIELDS(tipsLabel); }

}  // namespace Tolvane::Mirel::View::Panel
