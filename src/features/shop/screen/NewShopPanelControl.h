// The shop screen. It shows one big set at a time, under two rows of tabs.
#pragma once

#include <set>

#include "engine/ui/Grid.h"
#include "features/shop/ShopRecords.h"
#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/ShopData.h"

namespace engine {
class ScrollView;
}  // namespace engine

namespace Tolvane {
class ButtonEx;
class ShopSystemManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ShopItemInfo;
class ShopTabs;
class UIShopItemData;

// Opens on a ShopData. The tabs come from the tables, the goods from the shop's view model, and ShopSystemManagerView
// tells what has become of a command. ShopScreenBars.cpp has what stands around the goods.
class NewShopPanelControl : public UIPanelSingle {
 public:
  static inline Ref<NewShopPanelControl> current;  // while it is open

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &NewShopPanelControl::Return}; }

  void OpenTab(int64_t id);  // the first big set that is shown
  // Shows a big set. Without `_isReSet` the goods stay scrolled as they are, and what was refused is not asked again.
  void OpenShopSet(int64_t id, bool _isReSet);

  // For controls that a template adds
  void SelectShopSet(int64_t id) { currentBigSetID = id; }  // shown when the goods are next drawn
  bool IsOutTime(int64_t id) const;                         // all sales of that big set are over
  void GoWeb(const std::string& address);                   // in the system's browser
  int64_t FirstTabBtn = 0;                                  // theirs to use

  // The details of one goods entry
  void SetSelectGoods(const GoodInfo& goods, int64_t shopSetID, int64_t shopID, int64_t goodID);
  void CloseInfoVIew();

  // Covers that close the details: for new goods, and for a purchase
  void ShowWaitView() { ShowCover(waitBg); }
  void CloseWaitView();
  void ShowBuyWaitView() { ShowCover(buyWaitBg); }
  void CloseBuyWaitView();

  // What the last purchase has brought
  void ShowBuyGoods();
  void ShowPayGoods();  // for money

  // New goods for the player's price
  void OpenConfirmPanel();
  void ManualFresh();

  // How the player pays with money, where the phone's own shop does not ask him
  void PayByZFB();
  void PayByWX();

  // A balance, as the purse shows it
  struct PriceType {
    std::string img, value;
  };
  static PriceType GetType(int type, int64_t id);

  Ref<ShopSystemManagerView> view;
  Ref<ShopItemInfo> ShopItemInfoView;  // hidden until it is used
  Ref<engine::Grid> currentGrid;
  int64_t currentBigSetID = 0;
  int payType = 0;  // one of NetMsgField::paytype_...

  // Set by the template: who keeps the shop, and where its goods lie. Kinds of big sets may share them.
  Ref<SceneObject> DefultView, CurrencyView, MysteryView, VipShopView, RunActivityShopView;
  Ref<engine::Grid> diamondGrid, bagGrid, resouceGrid, itemGrid, currencyGrid, MysteryGrid, RunActivityGrid;
  Ref<engine::ScrollView> scroll;  // around all of these grids
  Ref<SceneObject> emptyNote;      // stands there when all sales are over
  Ref<ShopTabs> tabs;

  // Above the goods
  Ref<engine::Label> titleText;
  std::vector<Ref<engine::Widget>> head;  // the groups at the right, which close up from there when one is hidden
  Ref<SceneObject> FreshView;
  Ref<engine::Label> freshDiamond;  // the price of new goods; its icon lies below it
  Ref<engine::Label> freshNumber;
  Ref<ButtonEx> freshBtn;
  Ref<SceneObject> freshClock;
  Ref<engine::Label> freshTime;
  Ref<SceneObject> closeClock;
  Ref<engine::Label> specialCloseTime;
  Ref<SceneObject> weekendNote;  // the shop comes back each weekend
  Ref<SceneObject> buyWidget;
  Ref<engine::Label> buyCountText, buyCount;
  Ref<SceneObject> payWays;
  Ref<ButtonEx> zhifubao, weixin;

  // Around them
  std::vector<Ref<SceneObject>> prices;  // the purse: each has a label and an icon
  Ref<SceneObject> keepers;              // stand behind the purse
  Ref<SceneObject> ActivityTabText;      // the keeper speaks of the festival
  Ref<SceneObject> waitBg, buyWaitBg;

  // For single editions
  Ref<SceneObject> JpTable;
  Ref<ButtonEx> Abtn, Bbtn, Cbtn, Dbtn, remindBtn;
  Ref<SceneObject> KrMoonthCardsText;

  void Awake() override;
  static void Describe(engine::TypeInfo<NewShopPanelControl>& type);

 private:
  using Goods = std::vector<std::shared_ptr<UIShopItemData>>;
  using Ids = std::vector<int64_t>;

  void WireButtons();
  void Return();
  void ShowCover(Ref<SceneObject> cover);

  // A big set
  void SetCurrentView(int64_t id);
  void ShowPurchaseLimit(int64_t id);
  void ShowNotices(int64_t id);
  void ArrangeHead();
  void InitBigShop();

  // Its goods
  void InitShop(const Ids& sets);
  Goods GoodsOf(const Ids& sets);
  void RememberPrice(int64_t shop);
  void DrawGoods(const Goods& goods);
  void SelectWanted(const Goods& goods);

  // The purse, new goods, and sets that close
  void SetShopPrice();
  int64_t GetFirstShopSetID(const Ids& sets) const;
  void ShowRefreshBar(const Ids& sets);
  void TryRefresh();
  bool AskForNewGoods(const Ids& sets, bool covers);  // Returns false when there is nothing new to ask for.
  void InitFreshTime(const Ids& sets);
  void FreshTime();
  void FreshTimeCloseShopSet(const Ids& sets);
  void CloseShopSet();
  void SpecialShopClose(int64_t id);
  void SetSpecialShopTime();

  // Ways to pay
  void SetPayBtnState();
  void ChoosePay(int type);
  bool CanPay() const;

  std::shared_ptr<ShopArug> arug_;  // what to select, while the screen opens
  bool isReSet_ = false;
  std::set<int64_t> asked_;           // sets whose new goods were asked for since the player last chose a tab
  std::vector<int> types_;            // the prices that the shown shops ask ...
  std::vector<int64_t> currencyIds_;  // ... and the items in which they ask them
  int refreshCount_ = 0, refreshLimit_ = 0;
  Ids ids_;           // the shown sets that get new goods by themselves
  Ids shopSets_;      // the shown sets, which may close
  int64_t time_ = 0;  // when the special shop closes, in seconds since 1970; 0 for never
};

}  // namespace Tolvane::Mirel::View::Panel
