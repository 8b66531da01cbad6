#include "features/shop/retired/Test1.h"

#include <imgui/imgui.h>

#include "engine/devgui/DevGui.h"
#include "platforms/NativeBridge.h"

namespace Tolvane {

void Test1::OnEnable() { engine::DevGui::OnDraw() += {this, &Test1::Draw}; }
void Test1::OnDisable() { engine::DevGui::OnDraw() -= {this, &Test1::Draw}; }

void Test1::Draw() {
  ImGui::Begin("Payments");
  if (ImGui::Button("Send AliPay")) NativeBridge::Call("doPay", {ChannelID_ALIPAY, ""});
  if (ImGui::Button("Send WXPay")) NativeBridge::Call("doPay", {ChannelID_WEIXIN, ""});
  ImGui::End();
}

}  // namespace Tolvane
