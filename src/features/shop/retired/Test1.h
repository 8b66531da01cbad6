// A developer's window that starts a payment without an order. The platform's own screen shows whether it is there.
#pragma once

namespace Tolvane {

class Test1 : public engine::Component {
 public:
  static constexpr int ChannelID_ALIPAY = 101, ChannelID_WEIXIN = 102;

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Draw();
};

}  // namespace Tolvane
