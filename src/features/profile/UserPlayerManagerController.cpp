#include "features/profile/UserPlayerManagerController.h"

#include "config/Constants.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProfileRecords.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/RewardEntries.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

using ViewModel = UserPlayerManagerViewModel;
namespace Text = engine::Text;

void Send(const ProtocolManager::Request& request) { ProtocolManager::GetInstance().SendNormalMassage(request); }

void CopyPlayer(ViewModel& vm) {
  const ObservablePlayer& player = CurrentPlayer();
  SetIfChanged(vm.Level, player.Level());
  SetIfChanged(vm.Gold, player.Gold());
  SetIfChanged(vm.DrawCurrency, player.DrawCurrency());
  SetIfChanged(vm.RecycleCurrency, player.RecycleCurrency());
  SetIfChanged(vm.Exp, player.Exp());
  SetIfChanged(vm.Vit, player.Stamina());
  SetIfChanged(vm.Vittime, player.Vittime());
  SetIfChanged(vm.RMB, player.TotalDiamond());
  SetIfChanged(vm.FreeGoldDraw, player.FreeGoldDrawTime());
  SetIfChanged(vm.FreeRMBDraw, player.FreeRMBDrawTime());
  SetIfChanged(vm.BuyVitTime, player.BuyVitTime());
  SetIfChanged(vm.BuyGoldTime, player.BuyGoldTime());
  SetIfChanged(vm.Head, player.CurHead());
  SetIfChanged(vm.HeadBox, player.CurHeadBox());
  SetIfChanged(vm.Vip, player.Vip());
  SetIfChanged(vm.CanReceiveStamina, player.CanReceiveVit());
  SetIfChanged(vm.VipPoint, player.VipPoint());
  SetIfChanged(vm.VipExp, player.VipExp());
  SetIfChanged(vm.Vip2GiftState, player.Vip2GiftState());
  SetIfChanged(vm.Vip5GiftState, player.Vip5GiftState());
  SetIfChanged(vm.StoryCurrency, player.StoryCurrency());
  SetIfChanged(vm.ActivityStoryCurrency, player.ActivityStoryCurrency());
  SetIfChanged(vm.isReceivePhoneReward, player.IsReceivePhoneReward());
}

void CopySecretShops(ViewModel& vm) {
  const ShopAllSets& shops = CurrentUser().GetShopAllSets();
  SetIfChanged(vm.SecretShop1State, shops.ObservarSecretShop1State.Get());
  SetIfChanged(vm.SecretShop2State, shops.ObservarSecretShop2State.Get());
}

// Each daily meal remembers when it was taken.
void NoteMeal() {
  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  const int64_t taken = GUtilTime::toUtcTimestamp();
  ObservablePlayer& player = CurrentPlayer();
  if (now.Hour() >= 8 && now.Hour() <= 10) player.SetStaminaTime8(taken);
  if (now.Hour() >= 12 && now.Hour() <= 14) player.SetStaminaTime12(taken);
  if (now.Hour() >= 18 && now.Hour() <= 20) player.SetStaminaTime18(taken);
}

}  // namespace

void UserPlayerManagerController::Wire(ViewModel& vm) {
  using Self = UserPlayerManagerController;
  On(vm.ReceiveStamina, &Self::ReceiveStamina);
  On(vm.ChangeCurrentHead, &Self::ChangeCurrentHead);
  On(vm.ChangeCurrentHeadBox, &Self::ChangeCurrentHeadBox);
  On(vm.ChangeHeadAndBox, &Self::ChangeHeadAndBox);
  On(vm.ReceiveVip2Gift, &Self::ReceiveVip2Gift);
  On(vm.ReceiveVip5Gift, &Self::ReceiveVip5Gift);
  On(vm.ChangeCurrentSvAction, &Self::ChangeCurrentSvAction);
  On(vm.ReName, &Self::ReName);
  On(vm.ChangeTitle, &Self::ChangeTitle);
  On(vm.Redeem, &Self::Redeem);
  On(vm.ReceivePhoneReward, &Self::ReceivePhoneReward);
}

void UserPlayerManagerController::Initialize(ViewModel& vm) {
  vm.RoleID = std::to_string(CurrentPlayer().RoleID());
  CopyPlayer(vm);
  WatchBag(vm);
  vm.AddBinding(CurrentPlayer().Subscribe([&vm](PropertyChangeedObservable&) { CopyPlayer(vm); }));
  CopySecretShops(vm);
  ShopAllSets& shops = CurrentUser().GetShopAllSets();
  for (engine::Property<bool>* state : {&shops.ObservarSecretShop1State, &shops.ObservarSecretShop2State})
    vm.AddBinding(state->Subscribe([&vm](bool) { CopySecretShops(vm); }));
  KeepWithPlayer(vm);
}

void UserPlayerManagerController::WatchBag(ViewModel& vm) {
  const auto countOf = [&vm](int64_t item) -> engine::Property<int>* {
    if (item == Constants::Id("RENAME_ITEM")) return &vm.RenameItemNum;
    return item == Mirel::GlobalConstant::FASHION_EXCHANGE_CERTIFICATE ? &vm.FashionItemNum : nullptr;
  };
  const auto added = [&vm, countOf](const Package::ItemPtr& item) {
    engine::Property<int>* count = countOf(item->ID());
    if (!count) return;
    *count = item->Num();
    vm.AddBinding(item->Subscribe(
        [count, id = item->ID()](PropertyChangeedObservable&) { *count = CurrentUser().GetPackage().GetItemNum(id); }));
  };
  const auto removed = [countOf](const Package::ItemPtr& item) {
    if (engine::Property<int>* count = countOf(item->ID())) *count = 0;
  };
  engine::BindCollection<Package::ItemPtr>(CurrentUser().GetPackage().ObservableItems(), vm, added, removed);
}

void UserPlayerManagerController::ShowLoot(RewardEntries reward) {
  ViewModel& vm = *UserPlayerManager;
  vm.DrawLoot.Clear();
  vm.ExtraWeapon.Clear();
  for (DrawResultData& entry : reward.loots) vm.DrawLoot.Add(std::move(entry));
  for (DrawResultData& weapon : reward.weapons) vm.ExtraWeapon.Add(std::move(weapon));
}

// Meals

void UserPlayerManagerController::ReceiveStamina(ViewModel& vm) {
  vm.ReceiveStaminaResult = ViewModel::kFailed;
  if (!UserInfoHelper::CanReceiveStamina()) return vm.FinishReceiveStamina();
  const auto request = std::make_shared<GetStamina>();
  request->OnSuccessfulDelegate += {this, &UserPlayerManagerController::SuccessfulReceiveStamina};
  request->OnFailedDelegate += {this, [this](const std::string&) { UserPlayerManager->FinishReceiveStamina(); }};
  Send(request);
}

void UserPlayerManagerController::SuccessfulReceiveStamina() {
  ObservablePlayer& player = CurrentPlayer();
  const int cap = Constants::Number("STAMINA_CAP_INSIDE");
  player.SetStamina(std::min(player.Stamina() + Constants::Number("STAMINA_TIME_GAIN"), cap));
  NoteMeal();
  UserPlayerManager->ReceiveStaminaResult = ViewModel::kSucceeded;
  UserPlayerManager->FinishReceiveStamina();
}

// What he shows of himself

void UserPlayerManagerController::ChangeCurrentHead(ViewModel&, int head) { Send(std::make_shared<ChangeHead>(head)); }

void UserPlayerManagerController::ChangeCurrentHeadBox(ViewModel&, int frame) {
  Send(std::make_shared<ChangeHeadBox>(frame));
}

void UserPlayerManagerController::ChangeHeadAndBox(ViewModel&, std::string frameAndHead) {
  const std::vector<std::string> ids = Text::Split(frameAndHead, "|");
  const std::optional<int> frame = Text::ToInt(ids.front()), head = Text::ToInt(ids.back());
  if (ids.size() != 2 || !frame || !head) return UtilLog::LogError("no frame and head: " + frameAndHead);
  const auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->AddOneStep({std::make_shared<ChangeHeadBox>(*frame), std::make_shared<ChangeHead>(*head)});
  sequence->StartSendMsg();
  CurrentPlayer().SetCurHead(*head);
  CurrentPlayer().SetCurHeadBox(*frame);
}

void UserPlayerManagerController::ChangeCurrentSvAction(ViewModel&, int64_t action) {
  const BordAction* owned = CurrentPlayer().GetBordActionById(action);
  if (!owned || !owned->Unlock) return UtilLog::LogError("Sv Action is Lock {}", action);
  CurrentPlayer().SetCurBoard(static_cast<int>(action));
  Send(std::make_shared<ChangeBordSvAction>(std::to_string(action)));
}

void UserPlayerManagerController::ChangeTitle(ViewModel&, int64_t title) {
  const UserTitle* owned = CurrentPlayer().GetTitleById(title);
  if (!owned || !owned->Unlock) return UtilLog::LogError("title is Lock {}", title);
  CurrentPlayer().SetCurTitle(static_cast<int>(title));
  Send(std::make_shared<Mirel::Data::NetIO::ChangeTitle>(std::to_string(title)));
}

void UserPlayerManagerController::ReName(ViewModel&, std::string name) {
  // With a card in the bag, the server has refused the name itself and says why.
  const auto refuse = [this](const std::string&) {
    if (!UserInfoHelper::CanChangeName())
      NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::RENAME_ITEM_NOT_ENOUGH);
    UserPlayerManager->RenameResult = ViewModel::kFailed;
    UserPlayerManager->FinishReName();
  };
  const std::string nickName = Text::Trim(name);
  const auto accept = [this, nickName] {
    CurrentPlayer().SetRolename(nickName);
    CurrentUser().GetPackage().ChangeItemCount(Constants::Id("RENAME_ITEM"), -1);
    UserPlayerManager->RenameResult = ViewModel::kSucceeded;
    UserPlayerManager->FinishReName();
  };
  const auto request = std::make_shared<RoleRenameLogic>(nickName);
  request->OnFailedDelegate += {this, refuse};
  request->OnSuccessfulDelegate += {this, accept};
  Send(request);
}

// Gifts

void UserPlayerManagerController::ReceiveVip2Gift(ViewModel&) {
  const std::string refusal = UserInfoHelper::CanReceiveVip2Gift();  // only logged: the server decides
  if (refusal != GlobalErrorCode::kAllowed) UtilLog::LogError("CanReceiveVip2Gift : " + refusal);
  SendGift(std::make_shared<Mirel::Data::NetIO::ReceiveVip2Gift>(), &ObservablePlayer::SetVip2GiftState);
}

void UserPlayerManagerController::ReceiveVip5Gift(ViewModel&) {
  const std::string refusal = UserInfoHelper::CanReceiveVip5Gift();
  if (refusal != GlobalErrorCode::kAllowed) UtilLog::LogError("CanReceiveVip5Gift : " + refusal);
  SendGift(std::make_shared<Mirel::Data::NetIO::ReceiveVip5Gift>(), &ObservablePlayer::SetVip5GiftState);
}

void UserPlayerManagerController::SendGift(const std::shared_ptr<VipGift>& request,
                                           void (ObservablePlayer::*setTaken)(bool)) {
  const auto take = [this](int, const LootObjects& reward) {
    UserPlayerManager->isSpecialRCode = false;
    ShowLoot(RewardEntries::Take(reward));
  };
  const auto finish = [this, setTaken] {
    (CurrentPlayer().*setTaken)(true);
    UserPlayerManager->FinishReceiveGift();
  };
  const auto refuse = [this](const std::string&) {
    ShowLoot({});  // or the player would see the last one again
    UserPlayerManager->FinishReceiveGift();
  };
  request->DearResult += {this, take};
  request->OnSuccessfulDelegate += {this, finish};
  request->OnFailedDelegate += {this, refuse};
  Send(request);
}

void UserPlayerManagerController::Redeem(ViewModel& vm, std::string code) {
  vm.RedeemResult = ViewModel::kFailed;
  const auto take = [this](int, bool isSpecial, const LootObjects& reward) {
    UserPlayerManager->isSpecialRCode = isSpecial;
    RewardEntries entries = RewardEntries::Take(reward);
    ShowLoot(isSpecial ? RewardEntries() : std::move(entries));
  };
  const auto finish = [this, level = CurrentPlayer().Level(), stamina = CurrentPlayer().Stamina()] {
    UserPlayerManager->RedeemResult = ViewModel::kSucceeded;
    UserPlayerManager->FinishRedeem();  // shows the reward first
    const ObservablePlayer& player = CurrentPlayer();
    if (player.Level() > level) MainUIRoot::showLevelUp(level, player.Level(), stamina, player.Stamina());
  };
  const auto fail = [this](const std::string& why) {
    UtilLog::Log("兑换失败：" + why);
    UserPlayerManager->FinishRedeem();
  };
  const auto request = std::make_shared<Mirel::Data::NetIO::Redeem>(Text::Trim(code));
  request->DearResult += {this, take};
  request->OnSuccessfulDelegate += {this, finish};
  request->OnFailedDelegate += {this, fail};
  Send(request);
}

void UserPlayerManagerController::ReceivePhoneReward(ViewModel&) {
  const auto request = std::make_shared<ReceiveBindPhoneReward>();
  request->DearResult += [](int, const LootObjects& reward) { ScreenTools::TakeReward(reward); };
  request->OnSuccessfulDelegate += [] { CurrentPlayer().SetIsReceivePhoneReward(true); };
  Send(request);
}

}  // namespace Tolvane
