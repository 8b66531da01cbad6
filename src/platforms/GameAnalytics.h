// Reports what players reach to the analytics service of their edition.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

//   GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent("b4xtqn");
class GameAnalytics {
 public:
  enum GA_TYPE : int { CN_Adjust, JP_Adjust };
  static GameAnalytics* GetInstance(GA_TYPE kind);  // null for another kind

  virtual ~GameAnalytics() = default;
  virtual void Init() {}  // once, before all reports
  virtual void TriggerEvent(const std::string& etype) { TriggerEvent(etype, {}); }
  virtual void TriggerEvent(const std::string& etype, const std::vector<std::string>& param) {}
  virtual void TriggerEventPay(int amount) {}
  virtual void TriggerEventLogin() {}
  virtual void TriggerEventRoleLogin() {}
  virtual void TriggerEventLevelUp(int level) {}
  virtual void TriggerEventGuide(int progress) {}
  virtual void TriggerEventUserRegist() {}
};

}  // namespace Tolvane
