// The panel in which the player chooses who marches on an expedition.
#pragma once

#include <vector>

#include "features/teams/selection/MercenaryArguments.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {

class ButtonEx;

// The choice starts from the saved team. It is sent as a whole, and lost when the panel is left without that.
class SetTeamPanelControl : public Mirel::View::Panel::UIPanelBase {
 public:
  static constexpr int MyServantMaxCount = 12, MercenaryMaxCount = 3;
  static inline Ref<SetTeamPanelControl> current;

  using UIDataPtr = Mirel::View::Panel::UIDataPtr;

  void OpenPanel(UIDataPtr mData) override;
  Function BackAction() override { return {this, &SetTeamPanelControl::Return}; }

  // The choice. Cards and slots change it, and then have the panel drawn again.
  void ReSetSelected(const SelectedServant& sv);  // adds him, or takes him out
  bool IsExsitServant(int64_t id) const;          // as an own servant
  bool IsExsitMercenray(int64_t id) const;        // as a hired one, whoever owns him
  std::vector<SelectedServant> myServants, mercenaryServants;

  void SetSelectedViewUI();
  void OpenSelectMyView();
  void OpenSelectMercenaryView();
  void FreshView();  // the open one of these two
  bool IsMyServantView() const { return isMyServantView_; }

  bool IsShow() const { return isShow_; }  // the lists have those who are chosen, too
  void SetIsShow(bool value) { isShow_ = value; }
  int MaxCount() const;  // of the slots that are open to the player

  Ref<ButtonEx> myServantTabBtn, mercenaryServantTabBtn, returnBtn;
  Ref<ButtonEx> confirmBtn, disConfirmBtn;                     // the latter is grey
  Ref<engine::Toggle> checkbox;                                // hides whom he has chosen
  Ref<engine::Toggle> sortDefult, sortRid;                     // of the hired ones: by strength, and by servant
  Ref<SceneObject> selectMyServantView, myGrid;                // the own servants
  Ref<SceneObject> selectMercenaryServantView, mercenaryGrid;  // and those for hire
  Ref<engine::ScrollView> myScroll, mercenaryScroll;
  Ref<SceneObject> selectedGrid;  // its children are the slots
  Ref<SceneObject> isGuildTitle, noGuildTitle, TabListBtn, sortCheckboxs;
  Ref<engine::Label> isGuildServantCount, isGuildMercenaryCount, noGuildServantCount, titleName;
  Ref<engine::Label> newsText;  // how many are new
  Ref<SceneObject> nobody;      // says that the open list is empty

  void Awake() override;
  static void Describe(engine::TypeInfo<SetTeamPanelControl>& type);

 private:
  using Mercenary = Mirel::Data::Entity::MercenaryServant;

  void Init();
  void Return();
  void SetConfirmBtnUI();
  void SetTitle();
  void ShowTab(bool isMine);
  void ShowList(engine::ScrollView& list, bool isEmpty);
  std::vector<Mercenary> IsSelectList() const;  // whom the player could still hire
  void Hire(const SelectedServant& servant);
  void OnConfirm();

  bool isShow_ = false;
  bool isMyServantView_ = true;
  Ref<SceneObject> myServant_, mecrenaryServant_;  // the templates of the cards
};

}  // namespace Tolvane
