#include "tools/debug/tests/ShowFPS.h"

#include <imgui/imgui.h>

#include "engine/devgui/DevGui.h"

namespace Tolvane {

void ShowFPS::OnEnable() { engine::DevGui::OnDraw() += {this, &ShowFPS::Draw}; }
void ShowFPS::OnDisable() { engine::DevGui::OnDraw() -= {this, &ShowFPS::Draw}; }

void ShowFPS::Start() {
  engine::Time::SetTargetRate(FPS);
  f_LastInterval = engine::Time::Real();
  i_Frames = 0;
  RefreshFPS();
  CallEvery("RefreshFPS", f_UpdateInterval, f_UpdateInterval);
}

void ShowFPS::RefreshFPS() {
  const double now = engine::Time::Real();
  if (now < f_LastInterval + f_UpdateInterval) return;
  f_Fps = i_Frames / (now - f_LastInterval);
  i_Frames = 0;
  f_LastInterval = now;
}

std::string ShowFPS::Text() const { return fmt::format("FPS:{:.2f}", f_Fps); }

void ShowFPS::Draw() const {
  const ImVec2 kPlace(600, 7);
  ImGui::GetForegroundDrawList()->AddText(kPlace, IM_COL32_WHITE, Text().c_str());
}

void ShowFPS::Describe(engine::TypeInfo<ShowFPS>& type) {
  FIELDS(f_UpdateInterval, FPS);
  METHODS(RefreshFPS);
}

}  // namespace Tolvane
