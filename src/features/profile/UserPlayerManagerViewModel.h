// The player as the lobby's screens see him, and what he may do with his own record.
#pragma once

#include "engine/viewmodel/Command.h"
#include "engine/viewmodel/Property.h"
#include "engine/viewmodel/ViewModel.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

class UserPlayerManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "UserPlayerManager";
  static constexpr int kSucceeded = 0, kFailed = -1;  // of the results; a failure also while one is pending

  engine::Property<std::string> RoleID{this, "RoleID"};
  engine::Property<int64_t> Gold{this, "Gold"};
  engine::Property<int> Level{this, "Level"};
  engine::Property<int64_t> Exp{this, "Exp"};
  engine::Property<int> Vit{this, "Vit"};  // stamina
  engine::Property<int> Vip{this, "Vip"};
  engine::Property<int64_t> Vittime{this, "Vittime"};
  engine::Property<int> FreeGoldDraw{this, "FreeGoldDraw"};
  engine::Property<int> FreeRMBDraw{this, "FreeRMBDraw"};
  engine::Property<int> BuyVitTime{this, "BuyVitTime"};
  engine::Property<int> BuyGoldTime{this, "BuyGoldTime"};
  engine::Property<int64_t> RMB{this, "RMB"};  // diamonds
  engine::Property<int> ExpdeditionTime{this, "ExpdeditionTime"};
  engine::Property<int> ReceiveStaminaResult{this, "ReceiveStaminaResult"};
  engine::Property<int> Head{this, "Head"};
  engine::Property<int> HeadBox{this, "HeadBox"};
  engine::Property<int> VipExp{this, "VipExp"};
  engine::Property<int> VipPoint{this, "VipPoint"};
  engine::Property<bool> Vip2GiftState{this, "Vip2GiftState"};
  engine::Property<bool> Vip5GiftState{this, "Vip5GiftState"};
  engine::Property<int> StoryCurrency{this, "StoryCurrency"};
  engine::Property<int> ActivityStoryCurrency{this, "ActivityStoryCurrency"};
  engine::Property<int> DrawCurrency{this, "DrawCurrency"};
  engine::Property<bool> SecretShop1State{this, "SecretShop1State"};
  engine::Property<bool> SecretShop2State{this, "SecretShop2State"};
  engine::Property<int> RenameItemNum{this, "RenameItemNum"};
  engine::Property<int> RenameResult{this, "RenameResult"};
  engine::Property<int> RedeemResult{this, "RedeemResult"};
  engine::Property<bool> isSpecialRCode{this, "isSpecialRCode"};  // its reward is not shown
  engine::Property<int> FashionItemNum{this, "FashionItemNum"};
  engine::Property<bool> CanReceiveStamina{this, "CanReceiveStamina"};
  engine::Property<bool> isReceivePhoneReward{this, "isReceivePhoneReward"};
  engine::Property<int> RecycleCurrency{this, "RecycleCurrency"};
  engine::Collection<DrawResultData> DrawLoot{this, "DrawLoot"};        // of the last gift or code
  engine::Collection<DrawResultData> ExtraWeapon{this, "ExtraWeapon"};  // that came with servants in it

  // Those that begin with Finish only notify.
  engine::Command<> ReceiveStamina{this, "ReceiveStamina"};
  engine::Command<> FinishReceiveStamina{this, "FinishReceiveStamina"};
  engine::Command<int> ChangeCurrentHead{this, "ChangeCurrentHead"};
  engine::Command<int> ChangeCurrentHeadBox{this, "ChangeCurrentHeadBox"};
  engine::Command<std::string> ChangeHeadAndBox{this, "ChangeHeadAndBox"};  // "frame|head"
  engine::Command<> ReceiveVip2Gift{this, "ReceiveVip2Gift"};
  engine::Command<> ReceiveVip5Gift{this, "ReceiveVip5Gift"};
  engine::Command<> FinishReceiveGift{this, "FinishReceiveGift"};
  engine::Command<int64_t> ChangeCurrentSvAction{this, "ChangeCurrentSvAction"};
  engine::Command<std::string> ReName{this, "ReName"};
  engine::Command<> FinishReName{this, "FinishReName"};
  engine::Command<int64_t> ChangeTitle{this, "ChangeTitle"};
  engine::Command<std::string> Redeem{this, "Redeem"};
  engine::Command<> FinishRedeem{this, "FinishRedeem"};
  engine::Command<> ReceivePhoneReward{this, "ReceivePhoneReward"};
};

}  // namespace Tolvane
