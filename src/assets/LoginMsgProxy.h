// Runs the login routine across the scene change and reports its progress.
#pragma once

#include <memory>

#include "assets/IPreLoadingData.h"

namespace Tolvane {

class LoginPreloadingData : public IPreLoadingData {
 public:
  static constexpr float netMsgWeight = 0.33f, levelResWeight = 0.67f;

  float netMsgRatio() const { return netMsgRatio_; }  // share of answered requests; clamped to 0..1, like the next
  void SetNetMsgRatio(float ratio) { netMsgRatio_ = std::clamp(ratio, 0.0f, 1.0f); }
  float levelResRatio() const { return levelResRatio_; }  // of the lobby
  void SetLevelResRatio(float ratio) { levelResRatio_ = std::clamp(ratio, 0.0f, 1.0f); }

  float GetProgress() const override { return netMsgWeight * netMsgRatio_ + levelResWeight * levelResRatio_; }

 private:
  float netMsgRatio_ = 0, levelResRatio_ = 0;
};

class LoginMsgProxy : public engine::Component {
 public:
  static Ref<LoginMsgProxy> GetInstance();  // null when no login is running

  const std::shared_ptr<LoginPreloadingData> preloadingData = std::make_shared<LoginPreloadingData>();

  void Awake() override;
};

}  // namespace Tolvane
