#include "ui/framework/UIWindowsManager.h"

#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/scene/Layers.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/PopupList.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/layers/LessonStage.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/items/ChapterLevelUpPanel.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/text/CustomPopList.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using namespace Mirel::View::UIFrame;

Ref<UIPanelLayer> LayerOf(const Ref<engine::Component>& window) {
  return window ? window->Owner()->GetInParents<UIPanelLayer>() : nullptr;
}

bool IsOnStage(const Ref<engine::Component>& window) { return window && window->Owner()->GetInParents<LessonStage>(); }

// What a lesson shows is a window among others, since its stage steps aside for those that open meanwhile.
std::optional<UIPanelLayerTypes> KindOf(const Ref<engine::Component>& window) {
  const Ref<UIPanelLayer> layer = LayerOf(window);
  if (!layer) return {};
  return IsOnStage(window) ? UIPanelLayerTypes::Overlay : layer->layerType;
}

// Below whatever is seen above the window: a notice may have opened while a screen or a story was on its way.
template <class Entries>
auto PlaceOf(const Ref<engine::Component>& window, const Entries& entries) {
  const auto isBelow = [own = KindOf(window), isOnStage = IsOnStage(window)](const auto& entry) {
    const Ref<engine::Component> other = entry.window.value_or(nullptr);
    const auto kind = KindOf(other);
    if (own && kind && kind != own) return kind < own;
    if (isOnStage && UIWindowsManager::OpensByItself(other)) return false;
    return entry.Waits();  // a hidden page of a screen stays above that when it opens again
  };
  return std::find_if(entries.rbegin(), entries.rend(), isBelow).base();
}

}  // namespace

bool UIWindowsManager::Entry::Waits() const {
  return (action || isLocked) && (!window || (*window && (*window)->Owner()->ActiveInHierarchy()));
}

void UIWindowsManager::Open(Ref<engine::Component> window, CloseAction closeAction) {
  if (!closeAction) return;
  const auto own = std::ranges::find_if(closeActions_, [&](const Entry& entry) { return entry.window == window; });
  if (own != closeActions_.end() && own->Waits()) return;
  Close(*window);
  closeActions_.insert(PlaceOf(window, closeActions_), {std::move(closeAction), window});
}

void UIWindowsManager::OpenLocked(Ref<engine::Component> window) {
  Close(*window);
  closeActions_.insert(PlaceOf(window, closeActions_), {{}, window, true});
}

void UIWindowsManager::Close(const engine::Component& window) {
  std::erase_if(closeActions_, [&](const Entry& entry) {
    const bool isGone = (!entry.action && !entry.isLocked) || (entry.window && !*entry.window);
    return isGone || (entry.window && *entry.window == &window);
  });
}

int UIWindowsManager::Count() const { return static_cast<int>(std::ranges::count_if(closeActions_, &Entry::Waits)); }

std::vector<UIWindowsManager::Entry>::const_iterator UIWindowsManager::Top() const {
  const auto top = std::find_if(closeActions_.rbegin(), closeActions_.rend(), std::mem_fn(&Entry::Waits));
  return top == closeActions_.rend() ? closeActions_.end() : std::prev(top.base());
}

Ref<engine::Component> UIWindowsManager::TopWindow() const {
  const auto top = Top();
  return top == closeActions_.end() ? nullptr : top->window.value_or(nullptr);
}

bool UIWindowsManager::OpensByItself(const Ref<engine::Component>& window) {
  return window.As<UIAlert>() || window.As<ConfirmPanel>() || window.As<GetAwardsPanel>() ||
         window.As<ChapterLevelUpPanel>();
}

void UIWindowsManager::RemoveAction() {
  if (const auto top = Top(); top != closeActions_.end()) closeActions_.erase(top);
}

void UIWindowsManager::DoCloseAction() {
  if (currentState == GameState::GameStateInBattle) return;
  const Ref<RunningLesson>& lesson = RunningLesson::executor;
  if (lesson && !lesson->IsEndLessonFinished()) return;  // nor do touches act then
  if (engine::PopupList::Close() || CustomPopList::Close()) return;
  UtilLog::Log("DoCloseAction {}", EnumName(currentState));
  if (IsHeld() || !HasWayBack()) return AskToExit();
  RunTopAction();
}

// By the network box, by a lesson or by a window that must be answered, unless another window lies above these.
bool UIWindowsManager::IsHeld() const {
  if (IsLeaving()) return false;
  const auto top = Top();
  if (NetworkAlertUI::CheckIsBlockIngUser() || (top != closeActions_.end() && top->isLocked)) return true;
  const bool isButton = static_cast<bool>(engine::Button::Current());  // which a lesson has let through
  const RunningLesson* lesson = RunningLesson::Get();
  if (isButton || !lesson) return false;
  const Ref<engine::Component> window = TopWindow();
  const Ref<UIPanelLayer> layer = LayerOf(window);
  const bool isBelowLesson = !layer || layer->layerType < UIPanelLayerTypes::Guide;
  return isBelowLesson && !window.As<UIAlert>() && !(window && lesson->IsOverTriggerObj(window->Owner()));
}

// The main screen's own action leads nowhere, and before the lobby there is no screen to return to.
bool UIWindowsManager::HasWayBack() const {
  if (currentState != GameState::GameStateUI) return Count() > 0;
  return Count() > 1 || UISceneManager::getInstance().GetCurrentUISceneState()->SceneID != UISceneID::MAIN_SCENE_NEW;
}

void UIWindowsManager::PutAboveAll(Ref<SceneObject> window) {
  if (const auto layer = window->Get<UIPanelLayer>()) layer->SetLayer(UIPanelLayerTypes::System);
  const auto box = NetworkAlertUI::GetBox();
  if (!box || window->Parent() == box->Owner()) return;
  window->SetParent(box->Owner(), false);
  engine::MoveToLayer(*window, box->Owner()->Layer());
  std::erase_if(aboveAll_, [](const Ref<SceneObject>& each) { return !each; });
  aboveAll_.push_back(window);
}

// The network box outlasts the scene that is left, and what lies above it would, too.
void UIWindowsManager::ClearActions() {
  closeActions_.clear();
  for (const Ref<SceneObject>& window : std::exchange(aboveAll_, {})) engine::Destroy(window);
}

void UIWindowsManager::CloseAllAndGoBackMain() {
  constexpr int kMostActions = 100;  // actions may open further windows without end
  for (int ran = 0; Count() > 1; ++ran) {
    if (ran == kMostActions) {
      engine::Log::Error("windows are still opening after {} were closed; the rest is dropped", kMostActions);
      while (Count() > 1) RemoveAction();
      return;
    }
    const int before = Count();
    RunTopAction();
    if (Count() == before) RemoveAction();
  }
}

void UIWindowsManager::RunTopAction() {
  const auto top = Top();
  if (top == closeActions_.end()) return;
  const CloseAction action = top->action;  // a copy, since it usually withdraws itself
  try {
    action();
  } catch (...) {
    engine::Log::Caught();
  }
}

void UIWindowsManager::Describe(engine::TypeInfo<UIWindowsManager>& type) {
  using Self = UIWindowsManager;
  type.Static("GetInstance", +[] { return Ref<Self>(&GetInstance()); });
  METHODS(AddCloseAction, RemoveAction, ClearActions, CloseAllAndGoBackMain, DoCloseAction, ChangeGameState);
}

}  // namespace Tolvane
