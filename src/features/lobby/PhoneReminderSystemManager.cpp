#include "features/lobby/PhoneReminderSystemManager.h"

#include "features/lobby/MainScenePanel.h"
#include "features/servants/ServantListManager.h"
#include "features/shop/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/progress/Achievement.h"
#include "model/progress/Quest.h"
#include "rules/ReminderInfoHelper.h"

namespace Tolvane {

using Mirel::View::Panel::MainScenePanel;
using Mirel::View::Panel::ResBarPanelController;

void PhoneReminderSystemManagerController::Initialize(PhoneReminderSystemManagerViewModel& vm) {
  auto& user = CurrentUser();
  auto& quests = user.GetQuest();
  const Delegate<void()> update(this, &PhoneReminderSystemManagerController::UpdatePhoneRedPoint);
  user.AddBinding(user.GetAchievement().Subscribe([update](auto&) { update(); }));
  for (engine::Property<bool>* flag :
       {&quests.HaveNewDailyQuestReceive, &quests.HaveNewMainStoryQuestReceive, &quests.HaveNewFavQuestReceive,
        &user.GetMails().ObservarHaveNewMail(), &ServantCore->NeedShowRedStar}) {
    user.AddBinding(flag->OnPublish(update));
  }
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

// The bar may be hidden, and must then come back with the right mark.
void PhoneReminderResBarView::ShowRedPointChanged(bool value) {
  if (const auto bar = Owner()->GetInParents<ResBarPanelController>()) bar->PhoneRemind(value);
}

}  // namespace Tolvane
