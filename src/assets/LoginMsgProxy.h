// Hosts the login's task across the change of scenes, and tells how far it is.
#pragma once

#include <memory>

#include "assets/IPreLoadingData.h"

namespace Tolvane {

class LoginPreloadingData : public IPreLoadingData {
 public:
  static constexpr float netMsgWeight = 0.33f, levelResWeight = 0.67f;

  float netMsgRatio() const { return netMsgRatio_; }  // of the requests that are answered; held to 0..1, as is the next
  void SetNetMsgRatio(float ratio) { netMsgRatio_ = std::clamp(ratio, 0.0f, 1.0f); }
  float levelResRatio() const { return levelResRatio_; }  // of the lobby
  void SetLevelResRatio(float ratio) { levelResRatio_ = std::clamp(ratio, 0.0f, 1.0f); }

  float GetProgress() const override { return netMsgWeight * netMsgRatio_ + levelResWeight * levelResRatio_; }

 private:
  float netMsgRatio_ = 0, levelResRatio_ = 0;
};

class LoginMsgProxy : public engine::Component {
 public:
  static Ref<LoginMsgProxy> GetInstance();  // none outside a login

  const std::shared_ptr<LoginPreloadingData> preloadingData = std::make_shared<LoginPreloadingData>();

  void Awake() override;
};

}  // namespace Tolvane
