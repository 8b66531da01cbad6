// The equipment of all ranks of a servant, a row for each.
#pragma once

#include <array>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class RankUpEquipItem;
class UIPanelSingleContainer;

// One rank. Its id is the servant's. Beyond the highest rank it is empty.
struct RankUpEquipData : UIDataBase {
  RankUpEquipData(int64_t servant, int rank);

  int rank;
  int maxRank;
  int color = 0, colorIndex = 0;
  int rankUpLevel = 0;  // that the next rank asks for; 0 at the highest
  std::array<int64_t, 6> equips{};
};

// Opens with a RankUpEquipData for the servant's present rank, or on the way back with a ServantDevelopUIData.
class RankUpEquip : public UIPanelSingle {
 public:
  static inline Ref<RankUpEquip> instace;
  static int SelectedIndex();  // of the selected piece; 0 without one

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &RankUpEquip::Leave}; }
  void Leave();
  void UpdateEquipDatas(Ref<UIPanelSingleContainer> container, const RankUpEquipData& data);
  int SelectItemIndex() { return ++selectItemIndex; }  // numbers the cells as they are made
  void Select(Ref<RankUpEquipItem> item);              // and shows its piece

  std::vector<Ref<UIPanelSingleContainer>> uIPanelSingleContainers;  // the rows, found in the grid
  std::shared_ptr<RankUpEquipData> rData;                            // the present rank
  Ref<engine::Grid> uiGrid;
  Ref<engine::ScrollView> scrollView;
  Ref<SceneObject> EquipDetailPos;
  Ref<ButtonEx> CloseBtn;
  Ref<SceneObject> selectTrs;  // marks the selected piece
  Ref<RankUpEquipItem> selectTrsItem;
  int selectItemIndex = 0;

  void Awake() override;
  void OnDestroy() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<RankUpEquip>& type);

 private:
  void FillRows();
  Ref<RankUpEquipItem> ItemAt(int index) const;
  void ScrollToRank();
};

// On the cell of each piece.
class RankUpEquipItem : public engine::Component {
 public:
  int index = 0;  // from 1, over all rows

  void Awake() override;
};

}  // namespace Tolvane::Mirel::View::Panel
