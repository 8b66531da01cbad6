#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

// Weapons in all their states above servants of growing rank.
void ShowTeamIcons(Player&) {
  const Ref<SceneObject> stage = AddStage();
  const WeaponButtonItemData weapons[] = {{2001, true, false, false, 1, true},
                                          {2202, true, true, false, 2, false},
                                          {2102, false, false, true, 1, false},
                                          {2301, false, false, false, 1, false}};
  const WDP_SvIconData servants[] = {{1001, 42, 1, 1}, {1002, 7, 3, 3}, {1003, 12, 9, 4}, {1004, 60, 15, 5}};
  for (int i = 0; i < 4; ++i) {
    const float x = 180.f * i - 270;
    AddCell<WeaponButtonItem>(stage, weapons[i])->Owner()->SetLocalPosition({x, 110, 0});
    AddCell<WDP_SvIcon>(stage, servants[i])->Owner()->SetLocalPosition({x, -60, 0});
  }
  AddPart(stage, "UI/Prefab/WatchmenGrowUp/Weapon/WeaponButtonItem", {450, 110})
      ->Get<WeaponButtonItem>()
      ->SetData(nullptr);
}

const Tour kTeamIcons(
    {{"TeamIcons", From::Lobby, {ShowTeamIcons, Wait(0.5f), Expect("42")}, {"WeaponButtonItem", "WDP_SvIcon"}, {}}});

}  // namespace
}  // namespace Tolvane::Touring
