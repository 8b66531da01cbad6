#include "features/growth/reveals/ServantDisplayGestureControl.h"

#include "assets/AssetsManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvKanban.h"
#include "engine/animation/Animator.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

void ServantDisplayGestureControl::Awake() {
  current = this;
  place_ = Owner()->LocalPosition();
  size_ = Owner()->LocalScale();
  SetGesture(CurrentPlayer().CurBoard());
}

void ServantDisplayGestureControl::SetGesture(int64_t id) {
  if (current && id > 0 && id != current->currentID) current->ShowModel(id);
}

void ServantDisplayGestureControl::ShowModel(int64_t id) {
  const TypeCsvKanban* row = NeededRow(&ManagerCsv::GetKanban, id);
  const Ref<SceneObject> source =
      row ? AssetsManager::LoadResources(MODEL_PATH + row->model, AssetsManager::AssetsType::UIPrefab) : nullptr;
  if (!source) return;
  currentID = id;
  UITool::DestroyChildren(Owner());
  const Ref<SceneObject> model = engine::Instantiate(source, Owner());
  model->SetLocalPosition({});
  model->GetOrAdd<engine::Animator>();
}

void ServantDisplayGestureControl::TakeStage(bool isOnStage) {
  Owner()->SetLocalPosition(isOnStage ? Vec3() : place_);
  Owner()->SetLocalScale(isOnStage ? Vec3(1) : size_);
  ScreenTools::Show(hero, !isOnStage);
}

void ServantDisplayGestureControl::Describe(engine::TypeInfo<ServantDisplayGestureControl>& type) { OPTIONALS(hero); }

}  // namespace Tolvane::Mirel::View::Panel
