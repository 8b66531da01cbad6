// Keeps the player's view model in step with his record, and carries out its commands.
#pragma once

#include "features/lobby/LobbyController.h"
#include "features/profile/UserPlayerManagerViewModel.h"

namespace Tolvane::Mirel::Data {
namespace Entity {
class ObservablePlayer;
struct RewardEntries;
}  // namespace Entity
namespace NetIO {
class VipGift;
}
}  // namespace Tolvane::Mirel::Data

namespace Tolvane {

class UserPlayerManagerController : public LobbyController<UserPlayerManagerViewModel> {
 public:
  using ViewModel = UserPlayerManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void WatchBag(ViewModel& vm);

  void ReceiveStamina(ViewModel& vm);
  void SuccessfulReceiveStamina();
  void ChangeCurrentHead(ViewModel& vm, int head);
  void ChangeCurrentHeadBox(ViewModel& vm, int frame);
  void ChangeHeadAndBox(ViewModel& vm, std::string frameAndHead);
  void ReceiveVip2Gift(ViewModel& vm);
  void ReceiveVip5Gift(ViewModel& vm);
  void ChangeCurrentSvAction(ViewModel& vm, int64_t action);
  void ReName(ViewModel& vm, std::string name);
  void ChangeTitle(ViewModel& vm, int64_t title);
  void Redeem(ViewModel& vm, std::string code);
  void ReceivePhoneReward(ViewModel& vm);

  void SendGift(const std::shared_ptr<Mirel::Data::NetIO::VipGift>& request,
                void (Mirel::Data::Entity::ObservablePlayer::*setTaken)(bool));
  void ShowLoot(Mirel::Data::Entity::RewardEntries reward);  // keeps it for the screens
};

}  // namespace Tolvane
