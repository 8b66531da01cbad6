// The further draws of weapon material that the player may buy after a win.
#pragma once

#include "model/bag/UIRawResData.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

class UIRandomAnim;

// One candidate. The id is its item's.
struct SBIP_ItemData : UIDataBase {
  SBIP_ItemData(int64_t id, int index, std::shared_ptr<UIRawResData> resData, float price, bool isBuy)
      : UIDataBase(id), index(index), resData(std::move(resData)), price(price), isBuy(isBuy) {}

  int index;  // in the panel's rawList
  std::shared_ptr<UIRawResData> resData;
  float price;
  bool isBuy;
};

class SBIP_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetMaskState(bool isActive);  // the highlighted cell loses its shade

  Ref<SceneObject> itemIconContainer;
  Ref<SceneObject> unlockState;
  Ref<SceneObject> lockState;
  Ref<engine::Sprite> lockMask;

  static void Describe(engine::TypeInfo<SBIP_Item>& type);
};

// The server decides each draw; the highlight only presents it. A draw that fails leaves the panel idle again.
class SettlementBuyItemPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;  // opens only in the mode of weapon material
  void UpdatePanel() override;
  void OnBuyButtonClick();
  void GetChooseResult();  // presents the latest draw
  void UpdateBuyState();   // marks it as owned

  Ref<UIRandomAnim> randomSelectItem;
  Ref<UIPanelSingleContainer> itemContainer;
  Ref<ButtonEx> chooseButton;
  Ref<engine::Label> currencyLabel;
  Ref<SceneObject> currentSelectBox;
  Ref<SceneObject> money;

  int64_t currentRandomLootID = 0;
  std::vector<int64_t> rawList;  // the candidates; the battle has won the first
  std::vector<bool> buyStateList;
  bool isSelectRunning = false;
  bool isDebug = false;  // draws from the template's rawList without a request; the space key opens it anew

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<SettlementBuyItemPanel>& type);

 private:
  bool ReadCandidates();
  bool HasRoomForEach() const;
  void Draw();
  void OnDrawn();
  void Highlight(Ref<SceneObject> cell);
  void EndDraw();

  Ref<SceneObject> currentSelectItem_;
};

}  // namespace Tolvane::Mirel::View::Panel
