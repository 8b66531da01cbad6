#include "features/growth/outfits/FashionSystemManager.h"

#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/WeaponRequests.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::SelectCardsController;

FashionInfo::FashionInfo(int64_t id) : ID_(id) {
  const TypeCsvFashion* row = id != 0 ? NeededRow(&ManagerCsv::GetFashion, id) : nullptr;
  if (!row) return;
  Name_ = row->name;
  Description_ = row->description;
  Serial_ = row->serial;
}

bool FashionSystemManagerViewModel::Owns(int64_t id) const {
  return std::ranges::any_of(Fashions, [id](const FashionPtr& each) { return each->ID() == id; });
}

void FashionSystemManagerController::Wire(ViewModel& vm) {
  using Self = FashionSystemManagerController;
  On(vm.SelectFashion, &Self::SelectFashion);
  On(vm.BuyFashion, &Self::BuyFashion);
}

void FashionSystemManagerController::Initialize(ViewModel& vm) {
  vm.CurrentFashion = std::make_shared<FashionInfo>(CurrentUser().FashionID());
  const auto add = [&vm](const ObservablePlayer::FashionPtr& record) {
    vm.Fashions.Add(std::make_shared<FashionInfo>(record->Id()));
  };
  engine::BindCollection<ObservablePlayer::FashionPtr>(CurrentPlayer().Fashions(), vm, add, {});
  KeepWithPlayer(vm);
}

// An outfit that the player does not own reads back as the default one.
void FashionSystemManagerController::SelectFashion(ViewModel& vm, int64_t id) {
  CurrentUser().SetFashionID(id);
  vm.CurrentFashion = std::make_shared<FashionInfo>(CurrentUser().FashionID());
}

void FashionSystemManagerController::BuyFashion(ViewModel&, int64_t id) {
  if (UserInfoHelper::CanBuyFashion(id) != GlobalErrorCode::kAllowed) return;
  const int price = NeededRow(&ManagerCsv::GetFashion, id)->compose_piece_num;
  CurrentUser().GetPackage().ChangeItemCount(Mirel::GlobalConstant::FASHION_EXCHANGE_CERTIFICATE, -price);
  if (!CurrentPlayer().GetFashionByID(id)) CurrentPlayer().AddFashion(id);
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<Mirel::Data::NetIO::FashionCompose>(id));
}

void FashionForBattleView::Bind(FashionSystemManagerViewModel& vm) {
  if (LeavesAlone(vm.CurrentFashion)) return;
  AddBinding(vm.CurrentFashion.Subscribe([](const FashionSystemManagerViewModel::FashionPtr&) {
    const auto& team = SelectCardsController::current;  // stays after the screen has closed
    if (team && team->Owner()->ActiveInHierarchy()) team->ReSetHpAndFighting();
  }));
}

}  // namespace Tolvane
