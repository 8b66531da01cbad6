// Reports the milestones of the Japanese editions.
// Incomplete: sends no events to the native side.
#pragma once

#include "engine/files/Options.h"
#include "features/analytics/GameAnalytics.h"

namespace Tolvane {

//   GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(AdjustJP::JP_ADJUST_EVENT_ROLE_LOGIN());
class AdjustJP : public GameAnalytics {
 public:
  // An event's token belongs to the edition's account: an installation may set "adjust.ROLE_LOGIN" to another.
#define JP_ADJUST_EVENT(name, token) \
  static std::string JP_ADJUST_EVENT_##name() { return engine::Options::Text("adjust." #name, token); }
#include "features/login/JPAdjustEvents.inc"
#undef JP_ADJUST_EVENT

  using GameAnalytics::TriggerEvent;
  void TriggerEvent(const std::string& etype, const std::vector<std::string>&) override { triggered.push_back(etype); }

  std::vector<std::string> triggered;  // there is no service here to send them to
};

}  // namespace Tolvane
