// The servant list: first who can join, then who is there, then the others.
#pragma once

#include <vector>

#include "features/servants/ServantListManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class ServantListItemView;

// Makes a card for each entry of the list.
class ServantListManagerView : public ServantListManagerViewBase {
 public:
  engine::RowList userServants;

  static void Describe(engine::TypeInfo<ServantListManagerView>& type);

 private:
  void Bind(ServantListManagerViewModel& vm) override;
  Ref<ServantListItemView> CreateUserServantsView(ServantListItemViewModel& entry);
  void UserServantsAdded(Ref<ServantListItemView> card);

  Ref<SceneObject> template_;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ServantListPanelController : public UIPanelSingle {
 public:
  static inline Ref<ServantListPanelController> current;  // stays after the screen has closed

  void OpenPanel(UIDataPtr data) override;
  void Return();

  void FreshGrid();       // sorts the cards anew and scrolls to the first
  void SetNormalState();  // draws them anew

  // What the cards lead to
  void SelectServantPreview(int64_t id);
  void SelectServantDevelop(int64_t id);
  void ComposeWp(int64_t sID, int64_t wID);

  int64_t currentServantID = 0;  // tapped last

  Ref<engine::ScrollView> servant_Scroll;
  Ref<engine::Grid> grid;
  Ref<ButtonEx> returnViewButton;

  void Awake() override;
  void AddConfigItem() override;
  static void Describe(engine::TypeInfo<ServantListPanelController>& type);

 private:
  ServantListManagerView& List() const;
  std::vector<Ref<ServantListItemView>> Cards() const;  // as they are shown
  void KeepOrder() const;
};

// Adds nothing to its base.
class ShowServantListController : public UIPanelSingle {};

}  // namespace Tolvane::Mirel::View::Panel
