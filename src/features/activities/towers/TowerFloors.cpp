#include "features/activities/towers/TowerFloors.h"

#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Grid.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

// The highest floor is the first cell, so that each one is drawn over the roof of the one above it.
void TowerFloors::Show(const Floors& floors) {
  Create(std::vector<UIDataPtr>(floors.rbegin(), floors.rend()));
  for (const auto& cell : Children())  // OnFight may be set later: a panel is filled before it wakes up
    cell.As<AGMF_LevelIcon>()->OnFightingButtonClick = {this, [this](Ref<AGMF_LevelIcon> floor) { OnFight(floor); }};
  if (const auto grid = Owner()->Get<engine::Grid>(); grid && ground)
    ScreenTools::Place(ground, Vec2(Owner()->LocalPosition()) - Vec2(0, grid->cellHeight * std::ssize(floors)));
}

Ref<AGMF_LevelIcon> TowerFloors::Find(int layer) {
  for (const auto& cell : Children()) {
    const auto floor = cell.As<AGMF_LevelIcon>();
    if (floor && floor->data && floor->data->layer == layer) return floor;
  }
  return nullptr;
}

void TowerFloors::Center(int layer) { Center(Find(layer)); }
void TowerFloors::Center(Ref<AGMF_LevelIcon> floor) { CenterChild(floor); }

// Each drawing of the floors gives them new records, so a changed record also tells of changed floors.
void TowerFloors::Update() {
  UIContainerWithSlider::Update();
  const auto selected = GetSelect<AGMF_LevelIcon>();
  if (!selected || selected->data == middle_) return;
  middle_ = selected->data;
  for (const auto& cell : Children()) cell.As<AGMF_LevelIcon>()->SetFightingState(cell == selected);
  if (middle_) OnMiddle(*middle_);
}

void TowerFloors::Describe(engine::TypeInfo<TowerFloors>& type) { OPTIONALS(ground); }

}  // namespace Tolvane::Mirel::View::Panel
