// The windows that list resources: a plain loot list, the question whether to sell all gold cards, and the drop panel.
#pragma once

#include <vector>

#include "core/GlobalEnum.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
struct DrawResultData;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class LootPanel : public UIPanelSingle {
 public:
  using CloseEvent = Delegate<void(Ref<LootPanel>)>;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::vector<UIDataPtr>& dataList, CloseEvent onCloseEvent);
  void ClosePanel(Function action) override;  // runs OnCloseEvent, not the action
  void CloseNow() { ClosePanel({}); }
  Function BackAction() override { return {this, &LootPanel::CloseNow}; }

  Ref<ButtonEx> closeButton;
  Ref<UIPanelSingleContainer> lootContainer;
  CloseEvent OnCloseEvent;

  void Start() override;
  static void Describe(engine::TypeInfo<LootPanel>& type);
};

// Offers to sell, at once, all items in the bag that only turn into gold. Both buttons destroy it.
class SellConfirmPanel : public UIPanelSingle {
 public:
  static Ref<SellConfirmPanel> GetInstance();  // created on first use; null without its template

  void OpenPanel(UIDataPtr data) override;
  void CloseNow() { ClosePanel({}); }
  Function BackAction() override { return {this, &SellConfirmPanel::CloseNow}; }
  void Sell();  // does nothing while a request is pending

  Ref<ButtonEx> cannelBtn;
  Ref<ButtonEx> confirmBtn;
  Ref<SceneObject> items;  // its children are the cells
  Ref<engine::Label> goldValue;
  Ref<engine::Label> titleText;
  Ref<engine::Label> bodyText;

  static void Describe(engine::TypeInfo<SellConfirmPanel>& type);

 private:
  void AddEvent();
  void SetItems();
  void Dismiss();

  static Ref<SellConfirmPanel> current_;
};

// Lists the rewards of a purchase or a chest as a grid of plain cells.
class FallPanelControl : public CommonScenePanel {
 public:
  static Ref<FallPanelControl> current;

  void Init();
  void ShowShopFallItem(const std::vector<DrawResultData>& datas);
  void ShowPayLoot(const std::vector<DrawResultData>& datas) { ShowShopFallItem(datas); }
  void ShowQuastFallItem(int64_t questID, int bLV, int aLV, int bVIT, int aVIT);  // a level-up to present on Close
  void ShowQuastFallItem(int64_t questID) {}
  void ShowSignLoot(int day) {}
  void Close();
  Function BackAction() override { return {this, &FallPanelControl::Close}; }

  static void SetInfo(Ref<SceneObject> cell, const DrawResultData& data);
  static void SetChest(Ref<SceneObject> cell, int type, int64_t id, int64_t value, int num);
  static void SetItemType(int ItemType, int rank, Ref<engine::Sprite> iconFrame, Ref<engine::Sprite> iconRank);

  Ref<SceneObject> item;  // the cells' template
  Ref<SceneObject> grid;
  Ref<ButtonEx> close;
  Ref<SceneObject> specialIcon;

  static void Describe(engine::TypeInfo<FallPanelControl>& type);

 private:
  int beforeLv_ = 0;
  int afterLv_ = 0;
  int beforeStamina_ = 0;
  int afterStamina_ = 0;
  bool isUp_ = false;
};

}  // namespace Tolvane::Mirel::View::Panel
