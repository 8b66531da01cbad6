#include "features/shop/screen/NewShopPanelControl.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvShop.h"
#include "config/TypeCsvShopSet.h"
#include "core/UtilLog.h"
#include "engine/native/Device.h"
#include "engine/ui/ScrollView.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "features/shop/goods/UIShopItemSpriteEx.h"
#include "features/shop/screen/ShopStock.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "features/shop/screen/ShopTabs.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/ShopAllSets.h"
#include "rules/ShopInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/LootPanels.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ShopInfoHelper;

namespace {

using Shop = NewShopPanelControl;

constexpr int kValuables = 4;  // the sub-type of items that are only there to be sold
constexpr int kFoot = 58;      // the height of the notices

// How the big sets look. `title` is the big set whose title it has.
struct Look {
  int64_t bigSet;
  Ref<SceneObject> Shop::* view;
  Ref<engine::Grid> Shop::* grid;
  int64_t title;
  bool closes = false;  // and tells when
};
constexpr Look kLooks[] = {
    {ShopData::DiamondID, &Shop::DefultView, &Shop::diamondGrid, ShopData::DiamondID},
    {ShopData::BagID, &Shop::DefultView, &Shop::bagGrid, ShopData::BagID},
    {ShopData::FestivalID, &Shop::DefultView, &Shop::bagGrid, ShopData::BagID},
    {ShopData::CardID, &Shop::DefultView, &Shop::bagGrid, ShopData::BagID},
    {ShopData::DefaultID, &Shop::DefultView, &Shop::bagGrid, ShopData::BagID},
    {ShopData::ResouceID, &Shop::DefultView, &Shop::resouceGrid, ShopData::ResouceID},
    {ShopData::ceshiID, &Shop::DefultView, &Shop::resouceGrid, ShopData::ceshiID},
    {ShopData::ItemID, &Shop::DefultView, &Shop::itemGrid, ShopData::ItemID},
    {ShopData::Expedition1ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Expedition1ID},
    {ShopData::Expedition2ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Expedition1ID},
    {ShopData::Guild1ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Guild1ID},
    {ShopData::Guild2ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Guild1ID},
    {ShopData::TaskID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::TaskID},
    {ShopData::LotteryID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::LotteryID},
    {ShopData::Star1ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Star1ID},
    {ShopData::Star2ID, &Shop::CurrencyView, &Shop::currencyGrid, ShopData::Star2ID},
    {ShopData::VipID, &Shop::VipShopView, &Shop::MysteryGrid, ShopData::VipID},
    {ShopData::ActivityID, &Shop::VipShopView, &Shop::MysteryGrid, ShopData::ActivityID, true},
    {ShopData::ActionID, &Shop::VipShopView, &Shop::MysteryGrid, ShopData::ActionID, true},
    {ShopData::Activity3ID, &Shop::VipShopView, &Shop::MysteryGrid, ShopData::Activity3ID, true},
    {ShopData::Activity4ID, &Shop::VipShopView, &Shop::MysteryGrid, ShopData::Activity4ID, true},
    {ShopData::Special1IDItem, &Shop::MysteryView, &Shop::MysteryGrid, ShopData::Special1IDItem, true},
    {ShopData::Special2IDItem, &Shop::MysteryView, &Shop::MysteryGrid, ShopData::Special2IDItem, true},
    {ShopData::Special1IDEquip, &Shop::MysteryView, &Shop::MysteryGrid, ShopData::Special1IDEquip, true},
    {ShopData::Special2IDEquip, &Shop::MysteryView, &Shop::MysteryGrid, ShopData::Special2IDEquip, true},
    {ShopData::RunAcitivtyID, &Shop::RunActivityShopView, &Shop::RunActivityGrid, ShopData::RunAcitivtyID},
};

}  // namespace

// Opening and closing

void NewShopPanelControl::Awake() {
  UIPanelSingle::Awake();
  view = Owner()->Get<ShopSystemManagerView>();
  view->AddBinding(CurrentPlayer().Subscribe({this, [this](auto&) { SetShopPrice(); }}));
  tabs->onChoose = {this, [this](int64_t bigSet) { OpenShopSet(bigSet, true); }};
  WireButtons();
}

void NewShopPanelControl::WireButtons() {
  OnClick(freshBtn, {this, &NewShopPanelControl::TryRefresh});
  OnClick(zhifubao, {this, &NewShopPanelControl::PayByZFB});
  OnClick(weixin, {this, &NewShopPanelControl::PayByWX});

  const auto opensPage = [](Ref<ButtonEx> button, const char* address) {
    OnClick(button, [address] { engine::Device::OpenUrl(GameTables().GetClientPlatformConstant(address)); });
  };
  opensPage(Abtn, "URL_SpecificQuotientDerivationGoogle");
  opensPage(Bbtn, "URL_SpecificQuotientDerivationIOS");
  opensPage(Cbtn, "URL_Funds");
  OnClick(remindBtn, [] {
    if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanelByDesc(StaticText("JpGoogleShopRemindText"));
  });
}

void NewShopPanelControl::OpenPanel(UIDataPtr data) {
  AtlasPool::SetLoadType(AssetsType::Temp_NewShopPanel);
  UIPanelSingle::OpenPanel(data);
  current = this;
  view->Model();  // binds it before the first command
  CloseWaitView();
  CloseBuyWaitView();
  CloseInfoVIew();

  auto shop = std::dynamic_pointer_cast<ShopData>(data);
  if (!data) UtilLog::LogError("mData=null");
  if (!shop || shop->TargetShopArgu <= 0) shop = std::make_shared<ShopData>(false, ShopData::ResouceID);
  arug_ = shop->arug;
  OpenTab(shop->TargetShopArgu);
  arug_ = nullptr;
  tabs->DrawButton(*shop);
}

void NewShopPanelControl::OpenTab(int64_t id) {
  UtilLog::Log("shop_ShopArgument = {}", id);
  OpenShopSet(id > 0 ? id : ShopData::ResouceID, true);
  if (arug_ || CurrentUser().GetPackage().GetItemsBySubType(kValuables).empty()) return;
  if (const Ref<SellConfirmPanel> sale = SellConfirmPanel::GetInstance()) sale->OpenPanel(nullptr);
}

void NewShopPanelControl::ClosePanel(Function action) {
  AtlasPool::SetLoadType(AssetsType::Atlas);
  CloseInfoVIew();
  CancelCalls();
  UtilLog::Log("关闭计时");
  if (current == this) current = nullptr;
  UIPanelSingle::ClosePanel(std::move(action));
}

void NewShopPanelControl::Return() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

// Details, covers and rewards

void NewShopPanelControl::SetSelectGoods(const GoodInfo& goods, int64_t shopSetID, int64_t shopID, int64_t goodID) {
  ShopItemInfoView->setID(shopSetID, shopID, goodID);
  ShopItemInfoView->Open();
  ShopItemInfoView->SetInfo(goods, shopID);
}

void NewShopPanelControl::CloseInfoVIew() { ShopItemInfoView->Close(); }

void NewShopPanelControl::ShowCover(Ref<SceneObject> cover) {
  CloseInfoVIew();
  Show(cover);
}

void NewShopPanelControl::CloseWaitView() { Hide(waitBg); }

void NewShopPanelControl::CloseBuyWaitView() {
  Hide(buyWaitBg);
  UtilLog::Log("关闭等待挡板");
}

void NewShopPanelControl::ShowBuyGoods() {
  const ShopSystemManagerViewModel& shop = view->Model();
  GetAwardsPanel::ShowShopFallItem({shop.BuyLoots.begin(), shop.BuyLoots.end()},
                                   {shop.ExtraWeapon.begin(), shop.ExtraWeapon.end()});
}

void NewShopPanelControl::ShowPayGoods() { view->Model().ShowPaidGoods(); }

bool NewShopPanelControl::IsOutTime(int64_t id) const { return ShopStock::IsOutTime(id); }

void NewShopPanelControl::GoWeb(const std::string& address) { engine::Device::OpenUrl(address); }

// A big set

void NewShopPanelControl::OpenShopSet(int64_t id, bool _isReSet) {
  isReSet_ = _isReSet;
  if (isReSet_) asked_.clear();
  currentBigSetID = id;
  SetCurrentView(id);
  SetPayBtnState();
  InitBigShop();
  ArrangeHead();
}

void NewShopPanelControl::SetCurrentView(int64_t id) {
  const Look* look = std::ranges::find(kLooks, id, &Look::bigSet);
  if (look == std::end(kLooks) && !currentGrid) look = std::ranges::find(kLooks, ShopData::ResouceID, &Look::bigSet);
  if (look != std::end(kLooks)) {
    for (const auto& each : {DefultView, CurrencyView, MysteryView, VipShopView, RunActivityShopView})
      Show(each, each == this->*look->view);
    currentGrid = this->*look->grid;
    for (const auto& each : {diamondGrid, bagGrid, resouceGrid, itemGrid, currencyGrid, MysteryGrid, RunActivityGrid})
      Show(each, each == currentGrid);
    SetText(titleText, id == ShopData::ceshiID ? StaticText("测试商店") : ShopData::GetTitleName(look->title));
    time_ = 0;
    CancelCalls("SetSpecialShopTime");
    if (look->closes) SpecialShopClose(id);
    Show(closeClock, time_ != 0);
  }
  ShowNotices(id);
  ShowPurchaseLimit(id);
}

// The first shop of a big set counts for all of it.
void NewShopPanelControl::ShowPurchaseLimit(int64_t id) {
  Hide(buyWidget);
  const Ids sets = ShopInfoHelper::GetShopSetListInBigSet(id);
  const TypeCsvShopSet* row = sets.empty() ? nullptr : GameTables().GetShopSet(sets.front());
  if (!row) return UtilLog::LogError("未找到商店集数据");
  if (!GameTables().GetShop(row->shop1)) return UtilLog::LogError("未找到商店数据");
  const Data::Entity::ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(sets.front());
  const Data::Entity::Shop* shop = set ? set->GetShopByID(row->shop1) : nullptr;
  if (!shop || shop->RemainShopItemNum < 0) return;
  Show(buyWidget);
  const bool isWeekend = id == ShopData::Special2IDItem;
  SetText(buyCountText, StaticText(isWeekend ? "ShopLimitsOfPurchases2" : "ShopLimitsOfPurchases"));
  SetText(buyCount, fmt::format("{}/{}", shop->RemainShopItemNum, shop->MaxShopItemNum));
  SetTint(buyCount, shop->RemainShopItemNum > 0 ? Kit::kGold : Kit::kRose);
}

void NewShopPanelControl::ShowNotices(int64_t id) {
  Show(ActivityTabText, id == ShopData::FestivalID);
  Show(weekendNote, id == ShopData::Special2IDItem || id == ShopData::Special2IDEquip);

  const bool isJapanese = ManagerCsv::languageDefault() == ManagerCsv::Language::jp;
  Show(JpTable, isJapanese && id == ShopData::DiamondID);
  Show(remindBtn, isJapanese && id == ShopData::DiamondID);
  for (const Ref<ButtonEx>& notice : {Bbtn, Cbtn, Dbtn}) Hide(notice);
  Show(KrMoonthCardsText, id == ShopData::CardID && UITool::IsKrPlatform());

  // A second line of goods would cover what stands at the foot of the page.
  const bool hasFoot = IsShown(JpTable) || IsShown(KrMoonthCardsText);
  const Ref<engine::Widget> goods = scroll->Owner()->Parent()->Get<engine::Widget>();
  goods->bottomAnchor.absolute = hasFoot ? kFoot : 0;
  goods->UpdateAnchors();
}

void NewShopPanelControl::ArrangeHead() {
  float right = 0;
  for (const Ref<engine::Widget>& group : head) {
    if (!IsShown(group)) continue;
    Place(group, {right, 0});
    right -= static_cast<float>(group->Width());
  }
}

void NewShopPanelControl::InitBigShop() {
  Ids sets = ShopInfoHelper::GetShopSetListInBigSet(currentBigSetID);
  ShowRefreshBar(sets);
  std::erase_if(sets, [](int64_t set) { return !ShopInfoHelper::CanShowShopSet(set); });
  InitShop(sets);
  InitFreshTime(sets);
  FreshTimeCloseShopSet(sets);
}

// Goods

// Sets whose time is over show their old goods until the new ones have come.
void NewShopPanelControl::InitShop(const Ids& sets) {
  const Goods goods = GoodsOf(sets);
  DrawGoods(goods);
  Ids outdated;
  for (const int64_t id : sets) {
    const ShopSet* set = view->Model().FindSet(id);
    if (set && set->State() == ShopSetStateEnum::OutOfDate) outdated.push_back(id);
    if (set && set->State() == ShopSetStateEnum::Normal) asked_.erase(id);
  }
  if (!AskForNewGoods(outdated, true) && arug_) SelectWanted(goods);
}

NewShopPanelControl::Goods NewShopPanelControl::GoodsOf(const Ids& sets) {
  Goods goods;
  types_.clear();
  currencyIds_.clear();
  for (const int64_t id : sets) {
    const ShopSet* set = view->Model().FindSet(id);
    if (!set || ShopStock::HasStopped(*set)) continue;
    for (const ShopInfo& shop : set->Shops) {
      if (!ShopInfoHelper::CanShowShop(shop.ID())) continue;
      RememberPrice(shop.ID());
      for (const GoodInfo& each : shop.AllGoods) {
        if (ShopStock::HasEnded(each.ID())) continue;
        goods.push_back(std::make_shared<UIShopItemData>(each, shop.ID(), id, currentBigSetID, set->VipExtra()));
      }
    }
  }
  const auto soldOut = std::ranges::stable_partition(goods, [](const auto& each) { return each->goodCount() != 0; });
  std::ranges::stable_sort(goods.begin(), soldOut.begin(), std::greater(), [](const auto& each) { return each->sort; });
  return goods;
}

void NewShopPanelControl::RememberPrice(int64_t shop) {
  const TypeCsvShop& row = *GameTables().GetShop(shop);
  if (std::ranges::count(types_, row.price_type) > 0 && std::ranges::count(currencyIds_, row.currency_id) > 0) return;
  types_.push_back(row.price_type);
  currencyIds_.push_back(row.currency_id);
}

void NewShopPanelControl::DrawGoods(const Goods& goods) {
  const Ref<SceneObject> grid = currentGrid->Owner();
  if (!goods.empty()) {
    const AssetsType type =
        AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_NewShopPanel : AssetsType::UIPrefab;
    CreatePrefab(grid, static_cast<int>(goods.size()), grid->ChildCount(),
                 AssetsManager::LoadResources(UIShopItemSpriteEx::TemplateFor(*goods.front()), type));
  } else {
    CreatePrefab(grid, 0, grid->ChildCount(), nullptr);
  }
  for (int i = 0; i < std::ssize(goods); ++i) grid->Child(i)->Get<UIShopItemSpriteEx>()->Bind(goods[i]);
  UIResSpriteEx::ClearSelected();
  currentGrid->Reposition();
  if (types_.empty()) UtilLog::LogError("types=null");
  SetShopPrice();
  if (isReSet_) scroll->ResetPosition();
  Show(emptyNote, goods.empty());
}

void NewShopPanelControl::SelectWanted(const Goods& goods) {
  const auto found = std::ranges::find_if(goods, [&](const auto& each) {
    return each->shopSetID == arug_->setID && each->shopID == arug_->shopID && each->goodID() == arug_->goodsID;
  });
  if (found == goods.end()) return;
  SetSelectGoods((*found)->goodInfo(), arug_->setID, arug_->shopID, arug_->goodsID);
  const int count = static_cast<int>(goods.size()), index = static_cast<int>(found - goods.begin());
  scroll->SetDragAmount(0, ShopData::ScrollAmount(count, index, currentGrid->perLine), false);
}

void NewShopPanelControl::Describe(engine::TypeInfo<NewShopPanelControl>& type) {
  FIELDS(ShopItemInfoView, DefultView, CurrencyView, MysteryView, VipShopView, RunActivityShopView, diamondGrid,
         bagGrid, resouceGrid, itemGrid, currencyGrid, MysteryGrid, RunActivityGrid, scroll, emptyNote, tabs, titleText,
         head, FreshView, freshDiamond, freshNumber, freshBtn, freshClock, freshTime, closeClock, specialCloseTime,
         buyWidget, buyCountText, buyCount, payWays, zhifubao, weixin, prices, keepers, waitBg, buyWaitBg);
  OPTIONALS(weekendNote, ActivityTabText, JpTable, Abtn, Bbtn, Cbtn, Dbtn, remindBtn, KrMoonthCardsText);
  FIELDS(FirstTabBtn);
  METHODS(SelectShopSet, IsOutTime, GoWeb, FreshTime, CloseShopSet, SetSpecialShopTime);
}

}  // namespace Tolvane::Mirel::View::Panel
