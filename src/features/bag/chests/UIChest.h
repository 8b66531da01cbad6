// The window that opens chests of the bag.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "model/bag/SellArgument.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIChestChooseItemInfo;

// A chest with a fixed content opens at once. From the others the player chooses first what he takes, then how many
// chests he opens for it.
class UIChest : public engine::Component {
 public:
  static Ref<UIChest> GetInstance();  // made on first use; null without its template
  static Ref<UIChest> instance;

  void Open(int _type, int64_t _id);  // the chest's sub-type and its item
  static std::vector<LotteryLootData> GetChestItemDatas(int64_t _chestID);
  int CountOf(int64_t _targetId) const;  // how many of it one chest brings
  void Select(int64_t _targetId);        // one of them
  void ShowChoice();                     // all of them again
  void SelectChooseChest(int _num) { dataNum = _num; }
  void GetAward();  // asks the server to open
  void Close();

  // The server has opened a chest: shows what was in it. The window may have closed meanwhile, or show another one.
  static void CallBackGetAward(const SellArgument& opened);

  int64_t dataID = 0;
  int dataNum = 1;
  int dataType = 0;
  int64_t dataTargetID = 0;  // what the player takes; 0 while he has not chosen

  Ref<ButtonEx> closeBtn, cannelBtn;
  Ref<ButtonEx> chestItemGetAwardBtn;
  Ref<SceneObject> chooseOneWidget, itemWdiget;  // the two layouts
  Ref<SceneObject> grid;                         // of the contents
  Ref<SceneObject> itemBg;                       // around the only content
  Ref<engine::Label> chestItemText, itemName;
  std::vector<Ref<engine::Label>> titles;  // the chest's name
  Ref<UIChestChooseItemInfo> infoView;

  void Awake() override;
  void OnEnable() override;  // the back key closes it, or leads from the chosen content back to the others
  void OnDisable() override;
  static void Describe(engine::TypeInfo<UIChest>& type);

 private:
  void CreateChestItems(Ref<SceneObject> _grid, const std::vector<LotteryLootData>& _list);
  void CreateItem(const LotteryLootData& _data);
  void GoBack();
};

}  // namespace Tolvane::Mirel::View::Panel
