#include "features/activities/LuaNetProxy.h"

#include "config/Constants.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "proto/Reading.h"
#include "proto/loot_info.pb.h"
#include "rules/RewardEntries.h"
#include "rules/UserInfoHelper.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::Data::NetIO::ProtocolManager;
using Mirel::View::Panel::GetAwardsPanel;

// The request

// A script's numbers are doubles, whose own text would round an id.
void LuaNetProxy::AppendKeyValue(const std::string& key, const Value& value) {
  if (argumentDic.Contains(key)) return engine::Log::Warning("Has http param exist: {}", key);
  int64_t whole = engine::RoundEven64(value.As<double>());
  AddArgument(key, value == Value(static_cast<double>(whole)) ? std::to_string(whole) : value.Text());
}

void LuaNetProxy::Send() { ProtocolManager::GetInstance().SendNormalMassage(shared_from_this()); }

void LuaNetProxy::TrySendMsgInBackGround() {
  auto& manager = ProtocolManager::GetInstance();
  if (manager.getNormalMsgCount() == 0) manager.SendNormalMessageWithoutDelegation(shared_from_this());
}

void LuaNetProxy::OnProtoBufData(const engine::Bytes& bytes) {
  Response response{.bytes = bytes, .length = static_cast<int>(bytes.size())};
  UtilLog::Log("<<< Receive net message : " + response.ToString());
  ondata(response);
  OnSuccess();
}

// Rewards

namespace {

std::optional<LootList> LootOf(const std::string& data) try {
  LootList loot;
  loot.Parse(proto::Parse<lootmod::LootResult>(data).lootobjects());
  return loot;
} catch (const proto::ParseError& error) {
  UtilLog::LogError(error);
  return std::nullopt;
}

}  // namespace

void LuaNetProxy::Callback(const std::string& data) {
  auto loot = LootOf(data);
  if (!loot) return;
  RewardEntries reward = RewardEntries::Of(*loot);
  UserInfoHelper::AddLoot(*loot);
  GetAwardsPanel::ShowShopFallItem(std::move(reward.loots), reward.weapons);
}

void LuaNetProxy::CallbackEX(const std::string& data) {
  if (auto loot = LootOf(data)) UserInfoHelper::AddLoot(*loot);
}

// The server has decided: at any hour the stamina counts.
void LuaNetProxy::ShowStamina() {
  using Hours = Mirel::GlobalConstant;
  constexpr struct {
    int begin, end;
    void (ObservablePlayer::*taken)(int64_t);
  } kMeals[] = {{Hours::RECEIVE_STAMINA_1_BEGIN, Hours::RECEIVE_STAMINA_1_END, &ObservablePlayer::SetStaminaTime8},
                {Hours::RECEIVE_STAMINA_2_BEGIN, Hours::RECEIVE_STAMINA_2_END, &ObservablePlayer::SetStaminaTime12},
                {Hours::RECEIVE_STAMINA_3_BEGIN, Hours::RECEIVE_STAMINA_3_END, &ObservablePlayer::SetStaminaTime18}};

  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  int hour = GUtilTime::serverTimeLocalTime().Hour();
  for (const auto& meal : kMeals) {
    if (hour >= meal.begin && hour < meal.end) (player.*meal.taken)(GUtilTime::toUtcTimestamp());
  }
  GetAwardsPanel::ShowStamina();
  player.SetStamina(GMath::Sum(player.Stamina(), Constants::Number("STAMINA_TIME_GAIN")));
}

void LuaNetProxy::Describe(engine::TypeInfo<LuaNetProxy>& type) {
  type.Constructor<>();
  FIELDS(ondata);
  METHODS(AppendKeyValue);
  type.Method("SendMsg", &LuaNetProxy::Send);
  METHODS(TrySendMsgInBackGround, OnProtoBufData, ShowStamina, Callback, CallbackEX);
}

}  // namespace Tolvane
