// Requests that keep the clock and the stamina in step with the server, and buy stamina and gold.
#pragma once

#include "net/requests/GameRequest.h"

namespace rolemod {
class BuyGold;
}
namespace timermod {
class SyncTime;
class TimeDatas;
class Timer;
}  // namespace timermod

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the time, the stamina, and what the role has done today.
class GetServerTime : public GameRequest<timermod::SyncTime> {
 public:
  GetServerTime();

 private:
  void Apply(const timermod::SyncTime& reply) override;
};

// Asks how long it is to a time point; "0" is the next start of a day.
class TimerSync : public GameRequest<timermod::Timer> {
 public:
  explicit TimerSync(const std::string& UTCTime);
  Signal<int64_t> DealResult;  // seconds from now

 private:
  void Apply(const timermod::Timer& reply) override;
};

// Fetches the time windows that table rows name.
class GetTimeDatas : public GameRequest<timermod::TimeDatas> {
 public:
  GetTimeDatas();

 private:
  void Apply(const timermod::TimeDatas& reply) override;
};

// A free meal, and bought stamina: their senders add it.
class GetStamina : public CommonRequest {
 public:
  GetStamina();
};
class BuyStamina : public CommonRequest {
 public:
  BuyStamina();
};

class BuyGold : public GameRequest<rolemod::BuyGold> {
 public:
  BuyGold();
  Signal<int> DearResult;  // the gold is to be multiplied by it

 private:
  void Apply(const rolemod::BuyGold& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
