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
  ImGui::SetNextWindowSize({size.x + 16, (size.y + 4) * (float(_hideView.size()) + 1)});
  ImGui::Begin("Scene", &isOpen, ImGuiWindowFlags_NoResize);
  for (int i = 0; i < std::ssize(_hideView); ++i) {
    ImGui::PushStyleColor(ImGuiCol_Button, _hideView[i].isHidden ? kHidden : kShown);
    const bool isClicked = ImGui::Button(_hideView[i].caption.c_str(), size);
    ImGui::PopStyleColor();
    if (isClicked) Toggle(i);
  }
  ImGui::End();
  if (!isOpen) engine::Destroy(Owner());
}

void DebugScene::Toggle(int group) {
  Group& toggled = _hideView.at(group);
  toggled.isHidden = !toggled.isHidden;
  for (const std::string& path : toggled.paths) {
    if (const Ref<SceneObject>& object = Find(path)) object->SetActive(!toggled.isHidden);
  }
}

const Ref<SceneObject>& DebugScene::Find(const std::string& path) {
  const auto [found, isNew] = _hideViewHash.try_emplace(path);
  if (isNew) found->second = engine::Find(path);
  return found->second;
}

}  // namespace Tolvane
