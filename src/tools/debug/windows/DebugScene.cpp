#include "tools/debug/windows/DebugScene.h"

#include <imgui/imgui.h>

#include "engine/devgui/DevGui.h"
#include "engine/math/Shapes.h"

namespace Tolvane {
namespace {

bool Button(const std::string& caption, const engine::Rect& place, ImU32 color) {
  constexpr ImU32 kBlack = IM_COL32(0, 0, 0, 255);
  const ImVec2 size(place.width, place.height);
  ImGui::SetNextWindowPos(ImVec2(place.x, place.y));
  ImGui::SetNextWindowSize(size);
  ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, ImVec2(0, 0));
  ImGui::Begin(("##" + caption).c_str(), nullptr, ImGuiWindowFlags_NoDecoration);
  ImGui::PushStyleColor(ImGuiCol_Button, color);
  ImGui::PushStyleColor(ImGuiCol_Text, kBlack);
  const bool isClicked = ImGui::Button(caption.c_str(), size);
  ImGui::PopStyleColor(2);
  ImGui::End();
  ImGui::PopStyleVar();
  return isClicked;
}

}  // namespace

void DebugScene::Start() { Owner()->KeepAcrossScenes(); }
void DebugScene::OnEnable() { engine::DevGui::OnDraw() += {this, &DebugScene::OnGUI}; }
void DebugScene::OnDisable() { engine::DevGui::OnDraw() -= {this, &DebugScene::OnGUI}; }

void DebugScene::OnGUI() {
  constexpr int kPerColumn = 4;
  constexpr float kWidth = 400, kHeight = 200, kGap = 10;
  constexpr ImU32 kGreen = IM_COL32(0, 255, 0, 255), kRed = IM_COL32(255, 0, 0, 255),
                  kGrey = IM_COL32(160, 160, 160, 255);
  for (int i = 0; i < std::ssize(_hideView); ++i) {
    const auto column = static_cast<float>(i / kPerColumn), row = static_cast<float>(i % kPerColumn);
    const engine::Rect place{column * (kWidth + kGap), row * (kHeight + kGap), kWidth, kHeight};
    if (Button(_hideView[i].caption, place, _hideView[i].isHidden ? kRed : kGreen)) Toggle(i);
  }
  // The buttons lie over whatever has opened them.
  if (Button("关闭", {2 * (kWidth + kGap), 0, 100, 50}, kGrey)) engine::Destroy(Owner());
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
