#include "features/activities/expedition/ExpeditionManager.h"

#include "battle/requests/ExpeditionRequests.h"
#include "core/GUtilTime.h"
#include "features/activities/expedition/DisplayRecords.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "net/ProtocolManager.h"
#include "rules/RewardEntries.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::View::Panel::ExpeditionUI;
using Mirel::View::Panel::UITool;

void ExpeditionManagerController::Wire(ViewModel& vm) {
  using Self = ExpeditionManagerController;
  On(vm.ResetExpedition, &Self::ResetExpedition);
  On(vm.CommitExpeditionServant, &Self::CommitExpeditionServant);
  On(vm.ReceiveChest, &Self::ReceiveChest);
  On(vm.RefreshExpedition, &Self::RefreshExpedition);
  On(vm.GetRank, &Self::GetRank);
}

// What the element follows

void ExpeditionManagerController::Initialize(ViewModel& vm) {
  Expedition& record = CurrentUser().GetExpedition();
  const auto call = [this](auto update) { return Expedition::Action{this, [update](auto&) { update(); }}; };
  record.SubscribeIndexChange(call([&] { vm.CurrentIndex = record.Index(); }), &vm);
  record.SubscribeEnterCountChange(call([&] { vm.EnterCount = record.EnterCount(); }), &vm);
  record.SubscribeIsOpenChange(call([&] { vm.IsOpen = record.IsOpen(); }), &vm);
  record.SubscribeExpeditionServantChange(call([this] { UpdateExpeditionServant(); }), &vm);
  record.SubscribeExpeditionInfoChange(call([this] { UpdateExpeditionInfo(); }), &vm);
  record.SubscribeHPChange(call([&] { vm.hp = record.Hp(); }), &vm);
  vm.AddBinding(CurrentPlayer().Subscribe(call([&] { SetIfChanged(vm.CscCurrency, CurrentPlayer().CscCurrency()); })));
  vm.hp = record.Hp();
  vm.IsOpen = record.IsOpen();
  RefreshExpedition(vm);
  KeepWithPlayer(vm);
}

void ExpeditionManagerController::RefreshExpedition(ViewModel& vm) {
  const Expedition& record = CurrentUser().GetExpedition();
  vm.CurrentIndex = record.Index();
  vm.EnterCount = record.EnterCount();
  vm.Servants.Clear();
  UpdateExpeditionServant();
  UpdateExpeditionInfo();
  vm.CscCurrency = CurrentPlayer().CscCurrency();
}

void ExpeditionManagerController::UpdateExpeditionInfo() {
  auto& road = ExpeditionManager->ExpeditionInfo;
  road.Clear();
  for (const ExpeditionNode& node : CurrentUser().GetExpedition().ExpeditionInfo()) {
    const auto shown = std::make_shared<ExpeditionProgressInfo>();
    shown->SetInstanceID(static_cast<int64_t>(node.InstanceID));
    shown->SetLevel(node.Level);
    road.Add(shown);
  }
}

void ExpeditionManagerController::UpdateExpeditionServant() {
  auto& party = ExpeditionManager->Servants;
  for (const auto& servant : CurrentUser().GetExpedition().ExpeditionServantInfo()) {
    const auto known = std::ranges::find(party, servant.ServantCardID, &Tolvane::ExpeditionServant::ID);
    const auto shown = known != party.end() ? *known : std::make_shared<Tolvane::ExpeditionServant>();
    shown->SetID(servant.ServantCardID);
    shown->SetEnergy(servant.Energy);
    if (known == party.end()) party.Add(shown);
  }
}

// Commands

void ExpeditionManagerController::CommitExpeditionServant(ViewModel& vm,
                                                          const Tolvane::CommitExpeditionServant& chosen) {
  vm.SelectedServants.Clear();
  for (const int64_t servant : chosen.Servants) vm.SelectedServants.Add(servant);
}

// The old road stays until the reply brings the new one.
void ExpeditionManagerController::ResetExpedition(ViewModel& vm) {
  if (vm.EnterCount < 1 || ScreenTools::IsBusy()) return;
  vm.ResetResult = ViewModel::kSucceeded;
  const auto request = std::make_shared<ResetCSC>();
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishReset(); }};
  request->OnFailedDelegate += {&vm, [&vm](const std::string&) { vm.ResetResult = ViewModel::kFailed; }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ExpeditionManagerController::ReceiveChest(ViewModel& vm) {
  vm.ReceiveChestResult = ViewModel::kSucceeded;
  vm.ChestGold = 0;
  vm.ReceiveLoots.Clear();
  const auto request = std::make_shared<CscBonusCommit>();
  request->DealGetCscLootResult += {&vm, [&vm](const LootObjects& reward) {
                                      for (const DrawResultData& loot : RewardEntries::Take(reward).loots)
                                        vm.ReceiveLoots.Add(loot);
                                    }};
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishLoot(); }};
  request->OnFailedDelegate += {&vm, [&vm](const std::string&) {
                                  vm.ReceiveChestResult = ViewModel::kFailed;
                                  vm.FinishLoot();
                                }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ExpeditionManagerController::GetRank(ViewModel& vm, int type) {
  ProtocolManager& server = ProtocolManager::GetInstance();
  const Expedition::RankPtr known = CurrentUser().GetExpedition().GetRankDataByType(type);
  const bool isDue = !known || known->NextRankTime < GUtilTime::toUtcTimestamp();
  if (server.CheckNormalMsg() || !isDue) return vm.FinishGetRank();
  const auto request = std::make_shared<GetCSCRank>();
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishGetRank(); }};
  server.SendNormalMassage(request);
}

// Views

namespace {

// For the map, if there is one.
template <class... A>
Delegate<void(A...)> TellMap(engine::Component& view, void (ExpeditionUI::*hook)(A...)) {
  return {&view, [hook](A... argument) {
            if (const Ref<ExpeditionUI> map = ExpeditionUI::current) (map.operator->()->*hook)(argument...);
          }};
}

}  // namespace

void ExpeditionManagerView::Bind(ExpeditionManagerViewModel& vm) {
  Executed(vm.FinishReset, TellMap(*this, &ExpeditionUI::OnResetSuccessful));
  Executed(vm.FinishLoot, TellMap(*this, &ExpeditionUI::OnChestsSuccessful));
  Watch<int>(vm.CscCurrency, TellMap(*this, &ExpeditionUI::UpdateCscCurrency));
}

void ExpeditionRankView::Bind(ExpeditionManagerViewModel& vm) {
  Executed(vm.FinishGetRank, {this, [this] { UITool::Refresh(this); }});
}

}  // namespace Tolvane
