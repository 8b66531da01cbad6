#include "features/lobby/PhoneReminderSystemManager.h"

#include "features/lobby/MainScenePanel.h"
#include "features/servants/ServantListManager.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/progress/Achievement.h"
#include "model/progress/Quest.h"
#include "rules/ReminderInfoHelper.h"

namespace Tolvane {

using Mirel::View::Panel::MainScenePanel;
using Mirel::View::Panel::ResBarPanelController;

void PhoneReminderSystemManagerController::InitializePhoneReminderSystemManager(
    PhoneReminderSystemManagerViewModel& vm) {
  using Self = PhoneReminderSystemManagerController;
  auto& user = CurrentUser();
  auto& quests = user.GetQuest();
  vm.AddBinding(user.GetAchievement().Subscribe({this, &Self::UpdatepAchievement}));
  vm.AddBinding(quests.HaveNewDailyQuestReceive.Subscribe({this, &Self::UpdateHaveNewNormalQuest}));
  vm.AddBinding(quests.HaveNewMainStoryQuestReceive.Subscribe({this, &Self::UpdateHaveNewMainStoryQuest}));
  vm.AddBinding(quests.HaveNewFavQuestReceive.Subscribe({this, &Self::UpdateHaveNewFavQuest}));
  vm.AddBinding(user.GetMails().ObservarHaveNewMail().Subscribe({this, &Self::UpdateHaveNewMail}));
  vm.AddBinding(ServantCore->NeedShowRedStar.Subscribe({this, &Self::UpdatServantwRedStar}));
  UpdatePhoneRedPoint();
  KeepWithPlayer(vm);
}

void PhoneReminderSystemManagerController::UpdatePhoneRedPoint() {
  using Waits = Mirel::Data::Entity::ReminderInfoHelper;
  PhoneReminderSystemManager->ShowRedPoint =
      Waits::CanReceiveAchivement() || Waits::HaveNewMail() || Waits::CanReceiveQuest() ||
      Waits::IsNeedToShowSvRedStarOnMainUIOrPhone() || Waits::HaveNewGuildRequest();
}

void PhoneReminderSystemManagerView::Bind(PhoneReminderSystemManagerViewModel& vm) {
  Watch(vm.ShowRedPoint, {this, &PhoneReminderSystemManagerView::ShowRedPointChanged});
}

void PhoneReminderSystemManagerView::ShowRedPointChanged(bool value) {
  if (MainScenePanel::current) MainScenePanel::current->PhoneRemind(value);
}

void PhoneReminderResBarView::Bind(PhoneReminderSystemManagerViewModel& vm) {
  Watch(vm.ShowRedPoint, {this, &PhoneReminderResBarView::ShowRedPointChanged});
}

void PhoneReminderResBarView::ShowRedPointChanged(bool value) {
  if (const auto bar = Owner()->GetInParents<ResBarPanelController>()) bar->PhoneRemind(value);
}

}  // namespace Tolvane
