// How far a battle's load-in has come, stage by stage.
#pragma once

#include "assets/IPreLoadingData.h"

namespace Tolvane {

class BattlePreloadingData : public IPreLoadingData {
 public:
  // A number that stays between 0 and 1.
  class Ratio {
   public:
    void operator=(float value) { value_ = std::clamp(value, 0.0f, 1.0f); }
    void operator+=(float more) { *this = value_ + more; }
    operator float() const { return value_; }

   private:
    float value_ = 0;
  };

  // The weights are whole percents, so that a finished load reports exactly 1: the loading screen waits for that.
  float GetProgress() const override {
    const float percent = 5 * netMsgRatio + 10 * levelResRatio + 10 * atlasResRatio + 30 * playerSvResRatio +
                          15 * playerResRatio + 30 * mobResRatio;
    return percent / 100;
  }

  Ratio netMsgRatio;       // requests
  Ratio levelResRatio;     // scenes
  Ratio atlasResRatio;     // sprite atlases
  Ratio playerSvResRatio;  // servants
  Ratio playerResRatio;    // weapons
  Ratio mobResRatio;       // monsters
};

}  // namespace Tolvane
