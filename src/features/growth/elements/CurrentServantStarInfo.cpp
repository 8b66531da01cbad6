#include "features/growth/elements/CurrentServantStarInfo.h"

#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantStarInfo.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/development/StarPanelController.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "net/requests/ServantRequests.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Servant = ObservableSingleServant;

void CurrentServantStarInfoController::Wire(ViewModel& vm) {
  On(vm.AddStartLv, &CurrentServantStarInfoController::AddStartLv);
}

void CurrentServantStarInfoController::Initialize(ViewModel& vm) {
  using Self = CurrentServantStarInfoController;
  vm.NeedItem = std::make_shared<NeedLoot>();
  vm.AddBinding(SingleServant->ServantCardID.Subscribe({this, &Self::ServantCardIDChange}));
  vm.AddBinding(SingleServant->Star.Subscribe({this, &Self::ServantStarChange}));
  engine::BindCollection<Stack>(CurrentUser().GetPackage().ObservableItems(), vm, {this, &Self::AddItem},
                                {this, &Self::RemoveItem});
  KeepWithPlayer(vm);
}

void CurrentServantStarInfoController::UpdateStarLv() {
  const Servant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(SingleServant->ServantCardID);
  const TypeCsvServantStarInfo* row = servant ? servant->GetStarTD() : nullptr;
  const int64_t item = row ? row->levelup_item_id : 0;  // none after the last star
  ViewModel& vm = *CurrentServantStarInfo;
  vm.StarInfoID = servant && servant->GetSvTD() ? servant->GetSvTD()->star_info : 0;
  vm.StarLevel = servant ? servant->Star() : 0;
  vm.NeedItem = item != 0 ? std::make_shared<NeedLoot>(item, row->levelup_item_num) : std::make_shared<NeedLoot>();
  vm.ItemNum = CurrentUser().GetPackage().GetItemNum(item);
  vm.Cost = row ? row->cost : 0;
}

// The bag

void CurrentServantStarInfoController::AddItem(const Stack& item) {
  ShowHeld(item->ID(), item->Num());
  CurrentServantStarInfo->AddBinding(item->Subscribe({this, &CurrentServantStarInfoController::UpdateItem}));
}

void CurrentServantStarInfoController::UpdateItem(Record& item) {
  const auto& stack = static_cast<const ObservableSingleItem&>(item);
  ShowHeld(stack.ID(), stack.Num());
}

void CurrentServantStarInfoController::RemoveItem(const Stack& item) { ShowHeld(item->ID(), 0); }

void CurrentServantStarInfoController::ShowHeld(int64_t item, int num) {
  ViewModel& vm = *CurrentServantStarInfo;
  if (vm.NeedItem->Item().lootID() == std::to_string(item)) SetIfChanged(vm.ItemNum, num);
}

// The command

void CurrentServantStarInfoController::AddStartLv(ViewModel&) {
  const int64_t id = SingleServant->ServantCardID;
  if (ServantInfoHelper::CanAddServantStar(id) != GlobalErrorCode::kAllowed) return;
  Servant& servant = *CurrentUser().GetServantInfo().GetObservableServantsByID(id);
  const TypeCsvServantStarInfo& price = *servant.GetStarTD();  // of the present star; the rule has asked for that row
  servant.SetStar(servant.Star() + 1);
  CurrentUser().GetPackage().ChangeItemCount(price.levelup_item_id, -price.levelup_item_num);
  CurrentPlayer().SetGold(CurrentPlayer().Gold() - price.cost);
  using namespace Mirel::Data::NetIO;
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<ServantAddStar>(id));
}

void CurrentServantStarInfoView::Bind(CurrentServantStarInfoViewModel& vm) {
  Watch(vm.ItemNum, [](int) {
    if (StarPanelController::current) StarPanelController::current->ShowPiece();
  });
}

}  // namespace Tolvane
