#include "net/requests/TimeRequests.h"

#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "net/requests/GameReply.h"
#include "proto/buy_gold.pb.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Time

GetServerTime::GetServerTime() : GameRequest(30902) {}

void GetServerTime::Apply(const timermod::SyncTime& reply) {
  ProtocolConstant::Instance().SetTimestamp(std::to_string(reply.time()));
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  player.SetVittime(reply.staminatime());
  player.SetStamina(reply.stamina());
  player.SetActivityStamina(reply.activitystamina());
  player.SetActivityStaminaTime(reply.activitystaminatime());
  if (reply.has_roletimeinstance()) player.UpdateTime(reply.roletimeinstance());
}

TimerSync::TimerSync(const std::string& UTCTime)
    : GameRequest(30801, NetMsgType::unassign, {{NetMsgField::timepoint, UTCTime}}) {}

void TimerSync::Apply(const timermod::Timer& reply) { DealResult.CallGuarded(reply.second()); }

GetTimeDatas::GetTimeDatas() : GameRequest(30903) {}

void GetTimeDatas::Apply(const timermod::TimeDatas& reply) { Entity::UserInfo::GetInstance().SetTimeDatas(reply); }

// Stamina and gold

GetStamina::GetStamina() : GameRequest(30901) {}
BuyStamina::BuyStamina() : GameRequest(30123, NetMsgType::resource) {}

BuyGold::BuyGold() : GameRequest(30122, NetMsgType::resource) {}

void BuyGold::Apply(const rolemod::BuyGold& reply) { DearResult.CallGuarded(reply.multi()); }

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterTimeRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetServerTime>();
  types.Add<TimerSync>();
  types.Add<GetTimeDatas>();
  types.Add<GetStamina>();
  types.Add<BuyStamina>();
  types.Add<BuyGold>();
}

}  // namespace Tolvane
