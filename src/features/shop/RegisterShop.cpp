#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/shop/ShopSystemManager.h"
#include "features/shop/goods/BuyItem.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "features/shop/goods/UIShopItemSpriteEx.h"
#include "features/shop/payment/ActivityBuyView.h"
#include "features/shop/retired/ShopItem.h"
#include "features/shop/retired/ShopTypes.h"
#include "features/shop/retired/Test1.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "features/shop/screen/ShopTabs.h"

namespace Tolvane {

void RegisterShop(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<ShopSystemManagerController>();
  types.Add<NewShopPanelControl>();
  types.Add<ShopSystemManagerView>();
  types.Add<ShopTabs>();
  types.Add<ShopItemInfo>();
  types.Add<BuyItem>();
  types.Add<ShopItem>();
  types.Add<PayPanelController>();
  types.Add<SignPanelController>();
  types.Add<Test1>();
  types.Add<ActivityBuyView>();
  types.Add<UIShopItemSpriteEx>();
}

}  // namespace Tolvane
