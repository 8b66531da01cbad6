// The red dot on the phone button, which shows that something in the main menu waits for the player.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane {

class PhoneReminderSystemManagerViewModelBase : public engine::ViewModel {
 public:
  static constexpr const char* kName = "PhoneReminderSystemManager";
  engine::Property<bool> ShowRedPoint{this, "ShowRedPoint", false};
};

class PhoneReminderSystemManagerViewModel : public PhoneReminderSystemManagerViewModelBase {};

using PhoneReminderSystemManagerControllerBase = LobbyController<PhoneReminderSystemManagerViewModel>;

// Watches achievements, quests, mail and servants. A guild request counts, but shows only with the next change of one
// of those.
class PhoneReminderSystemManagerController : public PhoneReminderSystemManagerControllerBase {
 public:
  void UpdatePhoneRedPoint();

  void UpdatepAchievement(Mirel::Data::Entity::PropertyChangeedObservable&) { UpdatePhoneRedPoint(); }
  void UpdateHaveNewNormalQuest(bool) { UpdatePhoneRedPoint(); }
  void UpdateHaveNewMainStoryQuest(bool) { UpdatePhoneRedPoint(); }
  void UpdateHaveNewFavQuest(bool) { UpdatePhoneRedPoint(); }
  void UpdateHaveNewMail(bool) { UpdatePhoneRedPoint(); }
  void UpdatServantwRedStar(bool) { UpdatePhoneRedPoint(); }

 private:
  void Initialize(PhoneReminderSystemManagerViewModel& vm) override { InitializePhoneReminderSystemManager(vm); }
  void InitializePhoneReminderSystemManager(PhoneReminderSystemManagerViewModel& vm);
};

using PhoneReminderSystemManagerViewBase = engine::View<PhoneReminderSystemManagerViewModel>;

// On the main screen.
class PhoneReminderSystemManagerView : public PhoneReminderSystemManagerViewBase {
 public:
  void ShowRedPointChanged(bool value);

 private:
  void Bind(PhoneReminderSystemManagerViewModel& vm) override;
};

// On the resource bar.
class PhoneReminderResBarView : public PhoneReminderSystemManagerViewBase {
 public:
  void ShowRedPointChanged(bool value);

 private:
  void Bind(PhoneReminderSystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
