// The handicaps that guild battles lay on the hero: no critical hits, slower power gain, faster wear.
#pragma once

#include <cstdint>
#include <optional>

namespace Tolvane {

// Without a hero the operations log a warning and do nothing.
class GuildCache {
 public:
  void OpenNoCrit();
  void CloseNoCrit();
  void OpenReducePower(float rate, int64_t cardID);  // 0: every servant
  void CloseReducePower(int64_t cardID) { OpenReducePower(1, cardID); }
  void OpenReduceSharp(float rate, int64_t cardID);
  void CloseReduceSharp() { OpenReduceSharp(1, 0); }
  void ReachMaxSharp(int64_t cardID);
  void Clear();  // ends all of them

 private:
  struct CriticalRates {
    float critValuePhsic, critValueMagic;
  };
  static void SetCriticalRates(CriticalRates rates);

  std::optional<CriticalRates> saved_;  // the hero's own, while they are switched off
};

}  // namespace Tolvane
