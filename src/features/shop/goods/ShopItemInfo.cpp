#include "features/shop/goods/ShopItemInfo.h"

#include "config/TypeCsvGoods.h"
#include "core/GUtilTime.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextureWidget.h"
#include "features/shop/goods/UIShopItemSpriteEx.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/UserInfo.h"
#include "proto/timer.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr int kPageEnd = 132, kPageEndAboveSlider = 228;  // above the window's lower edge

// Goods whose time is not known are not on sale yet.
bool IsOnSale(const TypeCsvGoods& goods) {
  if (goods.time_id == 0) return true;
  const timermod::TimeData* window = Data::Entity::TimeInfoHelper::GetTimeDatas(goods.time_id);
  return window && window->starttime() <= GUtilTime::toUtcTimestamp();
}

}  // namespace

void ShopItemInfo::Awake() {
  for (const Part& source : {Part(text), Part(heading), Part(bagItem)}) Hide(source);
  OnClick(minus, {this, [this] { Step(-1); }});
  OnClick(plus, {this, [this] { Step(1); }});
}

void ShopItemInfo::OnEnable() { UIWindowsManager::GetInstance().Open(this, {this, &ShopItemInfo::Close}); }
void ShopItemInfo::OnDisable() { UIWindowsManager::GetInstance().Close(*this); }

void ShopItemInfo::setID(int64_t _setID, int64_t _shopID, int64_t _itemID) {
  setId = _setID;
  shopId = _shopID;
  itemId = _itemID;
}

void ShopItemInfo::Open() { Show(Owner()); }
void ShopItemInfo::Close() { Hide(Owner()); }

void ShopItemInfo::SetInfo(const GoodInfo& info, int64_t _shopID) {
  itemId = info.ID();
  itemNum_ = info.Num();
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  const auto data = std::make_shared<UIShopItemData>(info, _shopID, setId, shop ? shop->currentBigSetID : 0, 0);
  Show(goods);  // it hides when the sale of what it shows ends
  goods->Bind(data);
  if (!data->rawGoodData) return;
  ShowPortrait(*data);
  const GoodsPage content(*data);
  DrawFacts(content);
  ShowBuyButton(*data);
  SetGoPrice(*data);
  const bool hasSlider = IsOpenSlider() && IsShown(buyBtn);
  Show(sliderWidget, hasSlider);
  pageArea->bottomAnchor.absolute = hasSlider ? kPageEndAboveSlider : kPageEnd;
  pageArea->UpdateAnchors();
  DrawPage(content);
}

void ShopItemInfo::ShowPortrait(const UIShopItemData& data) {
  const bool isPortrait = data.rawType == GlobalEnum::ResType::ServantStandPaint;
  const auto picture = isPortrait ? UITool::GetServantImageBg(data.rawID, static_cast<int>(data.rawValue)) : nullptr;
  Show(img, picture != nullptr);
  if (picture) img->SetPicture(picture);
}

// Only the look of goods to come differs: the shop tells when they are asked for.
void ShopItemInfo::ShowBuyButton(const UIShopItemData& data) {
  Show(buyBtn, !data.IsOwned());
  buyBtn->SetState(IsOnSale(*data.rawGoodData) ? engine::Button::Normal : engine::Button::Disabled, true);
}

void ShopItemInfo::DrawFacts(const GoodsPage& content) {
  for (int i = 0; i < std::ssize(factRows); ++i) {
    const bool isUsed = i < std::ssize(content.facts);
    Show(factRows[i], isUsed);
    if (!isUsed) continue;
    const GoodsPage::Fact& fact = content.facts[i];
    SetText(Child<engine::Label>(factRows[i], "name"), fact.name);
    const Ref<engine::Label> value = Child<engine::Label>(factRows[i], "value");
    SetText(value, fact.value);
    SetTint(value, fact.tint);
  }
}

void ShopItemInfo::DrawPage(const GoodsPage& content) {
  const Ref<SceneObject> list = page->Owner();
  for (int i = list->ChildCount(); i-- > 0;) {
    const Ref<SceneObject> line = list->Child(i);
    if (!line->ActiveSelf()) continue;  // one of the sources
    Hide(line);
    engine::Destroy(line);
  }
  for (const GoodsPage::Line& line : content.lines) AddLine(line);
  page->Reposition();
  if (const auto scroll = list->GetInParents<engine::ScrollView>()) scroll->ResetPosition();
}

void ShopItemInfo::AddLine(const GoodsPage::Line& line) {
  const bool isPlain = !line.loot && line.icon.empty();
  const Ref<SceneObject> source = isPlain ? (line.isHeading ? heading : text)->Owner() : bagItem;
  const Ref<SceneObject> row = engine::AddChild(page->Owner(), source);
  Show(row);
  if (isPlain) return SetText(row->Get<engine::Label>(), line.text);

  SetText(Child<engine::Label>(row, "name"), line.text);
  SetText(Child<engine::Label>(row, "value"), line.value);
  const Ref<engine::Sprite> icon = Child<engine::Sprite>(row, "icon");
  const Ref<UIResSpriteEx> cell = Child<UIResSpriteEx>(row, "cell");
  Show(icon, !line.loot);
  Show(cell, line.loot != nullptr);
  if (!line.loot) return SetSpriteName(icon, line.icon);
  cell->SetData(line.loot);
  Hide(cell->numLabel);
  Hide(cell->superScriptSprite);
}

void ShopItemInfo::Describe(engine::TypeInfo<ShopItemInfo>& type) {
  FIELDS(goods, img, factRows, page, text, heading, bagItem, pageArea, sliderWidget, slider, buyNumber, minus, plus,
         buyBtn, sellGold, goldValue1, goldValue2, realGems);
  METHODS(Close, Drag);
}

}  // namespace Tolvane::Mirel::View::Panel
