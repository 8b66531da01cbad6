// The bag screen.
#pragma once

#include <unordered_map>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class PackageManagerView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ChangePanel;
class ItemInfoView;
class UIPkgItemData;
class UIResSpriteExGrid;

// Lists the bag in tabs: five main ones and, below the one for equipment, two shelves, whose numbers follow theirs.
class PackagePanelController : public UIPanelSingle {
 public:
  using ItemPtr = std::shared_ptr<UIPkgItemData>;

  static Ref<PackagePanelController> current;  // the latest that has opened

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &PackagePanelController::Return}; }
  void AddConfigItem() override;
  void OpenTab(int index);

  // The list follows the bag. An entry is known by its id.
  void Add(const ItemPtr& data);  // shown at the end of the open tab, whatever its kind
  void Remove(const ItemPtr& data);
  void Change(const ItemPtr& data);

  // The mark of the chosen cell
  void OnSelected(Ref<SceneObject> cell);
  void DeSelected();
  int64_t selectedID = 0;

  // The dialog for quantities
  void Selling();  // opens it for the chosen item
  void Sell();
  void ReFresh();         // after a sale or a use
  void CloseInfoView();   // and removes the mark
  bool isAction = false;  // opening a tab closes the page of the chosen item

  Ref<PackageManagerView> View() const;

  Ref<UIResSpriteExGrid> uiresprite;
  Ref<SceneObject> scroll;  // around the grid
  Ref<engine::Slider> scroll_bar;
  Ref<ItemInfoView> infoView;
  Ref<SceneObject> SellingPanel;  // carries a ChangePanel
  Ref<SceneObject> go_pitchon;    // the mark
  Ref<SceneObject> m_NullStr;     // stands in an empty tab
  Ref<ButtonEx> returnViewButton;
  std::vector<Ref<ButtonEx>> TabBtns, EquipBtns;
  Ref<SceneObject> equipTab;                        // the shelves' buttons
  Ref<SceneObject> left, top_item, center, bottom;  // parts of the screen; `center` makes room for the shelves
  std::vector<Ref<SceneObject>> grids;              // A template may lay out each main tab in a grid of its own.
  Ref<SceneObject> currentGrid;

  void Awake() override;

  static void Describe(engine::TypeInfo<PackagePanelController>& type);

 private:
  static int Comparison(Ref<SceneObject> a, Ref<SceneObject> b);
  void Prepare();
  void Return();
  std::vector<UIDataPtr> GetCurrentList(int index) const;
  void SetUI(int tab);
  void ChooseFirst();
  void FreshGrid();

  std::vector<ItemPtr> allList_;
  std::unordered_map<int64_t, ItemPtr> itemOf_;
};

}  // namespace Tolvane::Mirel::View::Panel
