// Reports the milestones of the Japanese editions to their analytics service.
#pragma once

#include <optional>

#include "engine/files/Options.h"
#include "platforms/GameAnalytics.h"

namespace Tolvane {

//   GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(AdjustJP::JP_ADJUST_EVENT_ROLE_LOGIN());
class AdjustJP : public GameAnalytics {
 public:
  static constexpr const char* kKit = "Adjust";  // the native class

  // An event's token belongs to the edition's account: an installation may set "adjust.ROLE_LOGIN" to another.
#define JP_ADJUST_EVENT(name, token) \
  static std::string JP_ADJUST_EVENT_##name() { return engine::Options::Text("adjust." #name, token); }
#include "platforms/JPAdjustEvents.inc"
#undef JP_ADJUST_EVENT

  void Init() override;
  using GameAnalytics::TriggerEvent;
  void TriggerEvent(const std::string& etype, const std::vector<std::string>& param) override;
  void TriggerEventPay(int amount) override;  // diamonds
  void TriggerEventRoleLogin() override { TriggerEvent(JP_ADJUST_EVENT_ROLE_LOGIN()); }
  void TriggerEventGuide(int progress) override;
  // The account has no events for these.
  void TriggerEventLogin() override;
  void TriggerEventLevelUp(int level) override;
  void TriggerEventUserRegist() override;

  static std::string GetNameFromType(const std::string& etype);                  // empty for an unknown token
  static std::optional<std::string> GetRevenueParams(const std::string& etype);  // "120#JPY" for a purchase
};

}  // namespace Tolvane
