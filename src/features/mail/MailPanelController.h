// The mailbox: a window over the lobby, with the list of mails and the one that the player reads.
#pragma once

#include "features/mail/MailManagerView.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class MailItemInfo;

class MailPanelController : public UIPanelSingle {
 public:
  static inline Ref<MailPanelController> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &MailPanelController::Leave}; }
  void UpdatePanel() override;

  void Select(MailContentInfoView& row);  // opens its mail, which counts as read from then on
  void Deselect();

  // Ids are joined by "|". While an answer is still to come, these send nothing.
  void GetReward(const std::string& mailIDs);
  void Remove(const std::string& mailIDs);
  void GetRewardAll() { GetReward(CheckExsitGetReward()); }
  void RemoveAll() { Remove(CheckExsitRemove()); }
  std::string CheckExsitGetReward() const { return AllIDs(true); }
  std::string CheckExsitRemove() const { return AllIDs(false); }
  void LeanCloud();  // fetches the mailbox anew

  Ref<MailManagerView> view;
  Ref<MailItemInfo> itemInfo;
  Ref<engine::Grid> grid;
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> remindText;  // shown while there are no mails
  Ref<ButtonEx> returnViewButton;
  Ref<ButtonEx> GetAllBtn, RemoveAllBtn;
  Ref<ButtonEx> unGetAllBtn, unRemoveAllBtn;  // in their places while there is nothing to take or to remove

  void Awake() override;
  void AddConfigItem() override { btnList = {returnViewButton}; }
  static void Describe(engine::TypeInfo<MailPanelController>& type);

 private:
  static int sComparison(Ref<SceneObject> first, Ref<SceneObject> second);
  std::string AllIDs(bool areSpecial) const;
  void AskToGetAll();
  void AskToRemoveAll();
  void Leave();

  Ref<engine::Sprite> selectIcon_;  // on the row of the open mail, with which it goes
};

}  // namespace Tolvane::Mirel::View::Panel
