#include "support/DevWindow.h"

#include <gtest/gtest.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

// The library adds an id to the name of a part: "Level editor/Add_0C4F2A11".
const ImGuiWindow* FindWindow(const std::string& name) {
  if (const ImGuiWindow* window = ImGui::FindWindowByName(name.c_str())) return window;
  for (const ImGuiWindow* window : ImGui::GetCurrentContext()->Windows) {
    if (window->WasActive && std::string_view(window->Name).starts_with(name + "_")) return window;
  }
  return nullptr;
}

// A picture in which the press arrives, and two until what it opens is there.
void Draw(Player& player) {
  for (int i = 0; i < 3; ++i) player.world.Step(1 / 30.0, true);
}

}  // namespace

void DevWindow::Press(const std::string& control) {
  if (!ImGui::GetCurrentContext()) Draw(player_);
  const ImGuiWindow* window = FindWindow(name_);
  ASSERT_TRUE(window) << "there is no window \"" << name_ << "\"";
  ImGuiID id = window->ID;
  for (const std::string& part : engine::Text::Split(control, "/")) id = ImHashStr(part.c_str(), 0, id);
  ImGui::GetCurrentContext()->NavNextActivateId = id;  // the function for it has other names in later versions
  Draw(player_);
}

}  // namespace Tolvane
