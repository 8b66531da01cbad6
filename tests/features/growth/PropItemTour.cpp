#include "features/growth/elements/PropItem.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

// The attributes of a servant, as their list makes them.
void ShowPropItems(Player&) {
  Ref<SceneObject> stage = AddStage();
  for (int id = 1; id <= 5; ++id) {
    const auto row = UIPanelBase::Create(std::make_shared<PropItemData>(id, 12.34f * id * id), 1, stage,
                                         AssetsManager::AssetsType::UIPrefab);
    row->Owner()->SetLocalPosition({0, 180.f - 60 * id, 0});
  }
}

const Tour kPropItem(
    {{"Attributes", From::Lobby, {ShowPropItems, Wait(0.5f), Expect("12.3"), Expect("308.5")}, {"PropItem"}, {}}});

}  // namespace
}  // namespace Tolvane::Touring
