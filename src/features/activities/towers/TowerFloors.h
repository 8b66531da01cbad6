// The floors of a tower, which slide so that one of them is in the middle.
#pragma once

#include "features/activities/towers/AGMF_Cells.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

// Only the floor in the middle shows its button.
class TowerFloors : public UIContainerWithSlider {
 public:
  using Floors = std::vector<std::shared_ptr<AGMF_LevelIconData>>;

  void Show(const Floors& floors);      // the lowest first
  Ref<AGMF_LevelIcon> Find(int layer);  // null: there is no such floor
  void Center(int layer);
  void Center(Ref<AGMF_LevelIcon> floor);

  Ref<SceneObject> ground;  // below the lowest floor
  Delegate<void(Ref<AGMF_LevelIcon>)> OnFight;
  Delegate<void(const AGMF_LevelIconData&)> OnMiddle;  // another floor is in the middle, or the same has changed

  void Update() override;
  static void Describe(engine::TypeInfo<TowerFloors>& type);

 private:
  std::shared_ptr<AGMF_LevelIconData> middle_;
};

}  // namespace Tolvane::Mirel::View::Panel
