// Two keys of one kind are given for a key of another kind.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ApRule5View;
class ButtonEx;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

struct AP5_KeyData;
class LotteryLoot;
class UIPanelSingleContainer;

struct AP5_ExchangeKeyData : UIDataBase {
  AP5_ExchangeKeyData(int64_t id, int num) : UIDataBase(id), num(num) {}

  int num;  // that the player has
};

class AP5_ExchangeKey : public UIPanelSingle {
 public:
  enum class ItemKinds { Src, Dest };

  void UpdatePanel() override;
  void UpdateNum();  // from the bag
  void SetSelectState(bool isSelect);
  void SetNumState(bool isActive);
  void SetAlpha(float alpha);  // fades

  ItemKinds itemKind = ItemKinds::Src;
  Ref<SceneObject> icon;  // holds the item's picture
  Ref<engine::Label> numLabel;
  Ref<LotteryLoot> lotteryLoot;
  Ref<SceneObject> select;
  Ref<ButtonEx> button;
  Delegate<void(Ref<AP5_ExchangeKey>)> OnClick;

  void Awake() override;
  static void Describe(engine::TypeInfo<AP5_ExchangeKey>& type);
};

// First the player chooses the key that he wants, then the kind that he gives for it.
class AP5_ExchangePanel : public UIPanelSingle {
 public:
  static constexpr int NEED_COUNT = 2;
  using Keys = std::vector<std::shared_ptr<AP5_ExchangeKeyData>>;
  static Keys ConvertData(const std::vector<std::shared_ptr<AP5_KeyData>>& sourceList);

  using UIPanelSingle::OpenPanel;
  void OpenPanel(Function onClose, UIDataPtr data);
  void ClosePanel(Function action) override;
  Function BackAction() override;

  void GotoInitState();
  void OnDestItemClick(Ref<AP5_ExchangeKey> key);
  void OnSrcItemClick(Ref<AP5_ExchangeKey> key);
  void OnChangeFinished();

  Ref<UIPanelSingleContainer> src, dest;
  Ref<SceneObject> step1, step2;
  Ref<engine::Grid> destTable;  // rises to make room for the second step
  Ref<ButtonEx> confirmButton, cancelButton;
  Ref<engine::Label> Activity5Combination1, Activity5Combination2, Activity5Combination3, Activity5Combination4,
      Activity5Combination42;
  Ref<AP5_ExchangeKey> srcKeySelect, destKeySelect;  // null: none chosen
  Function onCloseEvent;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<AP5_ExchangePanel>& type);

 private:
  void Confirm();
  void MoveWanted(float height);
  ApRule5View& View() const;
};

}  // namespace Tolvane::Mirel::View::Panel
