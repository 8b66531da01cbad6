// What the tests and the tour of the item cells put on the screen.
#pragma once

#include <gtest/gtest.h>

#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"
#include "features/bag/PackageItem.h"
#include "features/shop/goods/UIShopItemSpriteEx.h"
#include "model/bag/LotteryLootData.h"
#include "support/Player.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using ResType = GlobalEnum::ResType;

inline Ref<SceneObject> AddPart(Ref<SceneObject> parent, const std::string& path, Vec2 position = {}) {
  Ref<SceneObject> source = path.starts_with("ui/kit/")
                                ? engine::Resources::Load<SceneObject>(path)
                                : AssetsManager::LoadResources(path, AssetsManager::AssetsType::UIPrefab);
  Ref<SceneObject> part = engine::AddChild(parent, source);
  part->SetLocalPosition({position, 0});
  return part;
}

// An empty screen above the lobby, which takes the back key and stays.
inline Ref<SceneObject> AddStage() {
  Ref<SceneObject> stage = AddPart(UITool::GetMainUIRoot()->Owner(), "ui/kit/overlay");
  stage->SetName("Stage");
  const auto panel = stage->Add<UIPanelSingle>();  // for the events of its opening animation
  UIWindowsManager::GetInstance().Open(panel, [] {});
  AddPart(stage, "ui/kit/hall");
  return stage;
}

class ItemStageTest : public testing::Test {
 protected:
  ItemStageTest() {
    player.EnterLobby();
    stage = AddStage();
  }

  Player player;
  Ref<SceneObject> stage;
};

template <class Cell, class Data>
Ref<Cell> AddCell(Ref<SceneObject> parent, Data data) {
  return UIPanelBase::Create(std::make_shared<Data>(std::move(data)), 1, parent, AssetsManager::AssetsType::UIPrefab)
      .template As<Cell>();
}

inline Ref<UIShopItemSpriteEx> AddGoods(Ref<SceneObject> parent, GoodInfo goods, int64_t tab, int64_t shop = 10103,
                                        Vec2 position = {}) {
  const auto data = std::make_shared<UIShopItemData>(goods, shop, 101, tab, 0);
  Ref<UIShopItemSpriteEx> cell =
      AddPart(parent, UIShopItemSpriteEx::TemplateFor(*data), position)->Get<UIShopItemSpriteEx>();
  cell->Bind(data);
  return cell;
}

inline std::shared_ptr<PackageItemViewModel> BagEntry(int64_t id, const std::string& name = "", int quality = 0,
                                                      int cost = 0, bool isEquip = false) {
  PackageItemDetail detail;
  detail.SetItemName(name);
  detail.SetBackGround(quality);
  detail.SetCost(cost);
  detail.SetIsEquip(isEquip);
  auto entry = std::make_shared<PackageItemViewModel>();
  entry->ID = id;
  entry->Num = 12;
  entry->Detail = detail;
  return entry;
}

}  // namespace Tolvane::Mirel::View::Panel
