/*
 * Draws one button per group of scene objects and hides or shows the group on a click. Toggle
 * keeps references to what it hid, and the button's colour follows from whether such an object
 * still lives.
 */
#include "tools/debug/windows/DebugScene.h"

#include <imgui/imgui.h>

#include "engine/devgui/DevGui.h"

namespace Tolvane {

void DebugScene::Start() { Owner()->KeepAcrossScenes(); }
void DebugScene::OnEnable() { engine::DevGui::OnDraw() += {this, &DebugScene::OnGUI}; }
void DebugScene::OnDisable() { engine::DevGui::OnDraw() -= {this, &DebugScene::OnGUI}; }

void DebugScene::OnGUI() {
  constexpr ImU32 kShown = IM_COL32(40, 130, 70, 255), kHidden = IM_COL32(160, 50, 50, 255);
  const ImVec2 size(180, 36);
  bool isOpen = true;
  ImGui::SetNextWindowPos({20, 20}, ImGuiCond_FirstUseEver);
  // Each button takes 40 pixels and the title bar one more share: six groups give a height of 280.
  ImGui::SetNextWindowSize({size.x + 16, (size.y + 4) * (float(hideView_.size()) + 1)});
  ImGui::Begin("Scene", &isOpen, ImGuiWindowFlags_NoResize);
  for (int i = 0; i < std::ssize(hideView_); ++i) {
    ImGui::PushStyleColor(ImGuiCol_Button, hideView_[i].IsHidden() ? kHidden : kShown);
    const bool isClicked = ImGui::Button(hideView_[i].caption.c_str(), size);
    ImGui::PopStyleColor();
    if (isClicked) Toggle(i);
  }
  ImGui::End();
  // Closing the window removes the object that carries this component, after End has completed the
  // frame's window.
  if (!isOpen) engine::Destroy(Owner());
}

bool DebugScene::Group::IsHidden() const {
  // References whose objects are gone do not count, so a group whose hidden objects have vanished
  // turns green and can be hidden anew.
  return std::ranges::any_of(hidden, [](const Ref<SceneObject>& object) { return static_cast<bool>(object); });
}

void DebugScene::Toggle(int group) {
  Group& toggled = hideView_.at(group);
  const bool wasHidden = toggled.IsHidden();
  // Objects are shown again through the kept references, not by path. The exchange empties the
  // list first, which also drops dead references.
  for (const Ref<SceneObject>& object : std::exchange(toggled.hidden, {})) {
    if (object) object->SetActive(true);
  }
  if (wasHidden) return;
  for (const std::string& path : toggled.paths) {
    const Ref<SceneObject> object = engine::Find(path);
    if (!object) continue;
    object->SetActive(false);
    toggled.hidden.push_back(object);
  }
}

}  // namespace Tolvane
