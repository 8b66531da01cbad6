#include "tools/leveleditor/LevelEditorWindow.h"

#include <imgui/imgui.h>

#include "battle/levels/runtime/InteractiveObject.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/FieldEditor.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/ViewGizmos.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using Config = LevelDesignConfig;
using Node = LevelEditorWindow::Node;

const ImVec4 kGold{1, 0.8f, 0.35f, 1}, kFaint{0.65f, 0.65f, 0.7f, 1};
constexpr float kLabelWidth = 200;

// What a template's copy is made of is no concern of a designer.
bool IsLeaf(const SceneObject& node) {
  return node.ChildCount() == 0 || node.Origin() || node.Get<InteractiveObject>();
}

bool Button(const char* label, bool isEnabled = true) {
  ImGui::BeginDisabled(!isEnabled);
  const bool isPressed = ImGui::Button(label);
  ImGui::EndDisabled();
  return isPressed;
}

}  // namespace

void LevelEditorWindow::Awake() { workshop_ = Owner()->Get<LevelWorkshop>(); }
void LevelEditorWindow::OnEnable() { engine::DevGui::OnDraw() += {this, &LevelEditorWindow::Draw}; }
void LevelEditorWindow::OnDisable() { engine::DevGui::OnDraw() -= {this, &LevelEditorWindow::Draw}; }

// The view of the level has the rest of the screen.
void LevelEditorWindow::Draw() {
  if (!workshop_ || !workshop_->view) return;
  DrawMarkers();
  const float width = float(engine::Screen::Width()), height = float(engine::Screen::Height());
  const float left = width * workshop_->view->Viewport().width;
  ImGui::SetNextWindowPos({left, 0});
  ImGui::SetNextWindowSize({width - left, height});
  ImGui::Begin("Level editor", nullptr,
               ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse);
  ImGui::PushItemWidth(-kLabelWidth);
  DrawLevels();
  if (FileTool::GetIORootNode()) {
    DrawTree();
    ImGui::BeginTabBar("tabs");
    for (const auto& [name, draw] : {std::pair{"Node", &LevelEditorWindow::DrawSelection},
                                     {"Add", &LevelEditorWindow::DrawAdditions},
                                     {"Monsters", &LevelEditorWindow::DrawMonsters},
                                     {"Rules", &LevelEditorWindow::DrawRules}}) {
      if (!ImGui::BeginTabItem(name)) continue;
      ImGui::BeginChild(name);
      ImGui::PushItemWidth(-kLabelWidth);
      (this->*draw)();
      ImGui::PopItemWidth();
      ImGui::EndChild();
      ImGui::EndTabItem();
    }
    ImGui::EndTabBar();
  }
  ImGui::PopItemWidth();
  ImGui::End();
}

void LevelEditorWindow::DrawMarkers() const {
  const Node root = FileTool::GetIORootNode();
  if (!root) return;
  ViewGizmos gizmos(*workshop_->view);
  gizmos.DrawLevel(*root);
  if (selected) gizmos.DrawSelection(*selected);
}

// The level

void LevelEditorWindow::DrawLevels() {
  SelectLevelDataModel& model = SelectLevelDataModel::GetInstance();
  if (ImGui::BeginCombo("Level set", model.getCurrLevelSetName().c_str())) {
    for (int i = 0; i < std::ssize(model.levelSetDataList); ++i) {
      ImGui::PushID(i);
      if (ImGui::Selectable(model.levelSetDataList[i].name.c_str(), i == model.currLevelSetIdx))
        model.currLevelSetIdx = i;
      ImGui::PopID();
    }
    ImGui::EndCombo();
  }
  const std::vector<LevelDetailDataRow>* levels = model.getCurrLevelDetailDataList();
  const LevelDetailDataRow* chosen = model.currLevelDetailDataRow();
  const auto caption = [](const LevelDetailDataRow& level) { return fmt::format("{}  {}", level.id, level.fileName); };
  if (levels && ImGui::BeginCombo("Level", chosen ? caption(*chosen).c_str() : "")) {
    for (int i = 0; i < std::ssize(*levels); ++i) {
      const LevelDetailDataRow& level = (*levels)[i];
      const std::string text = caption(level) + (level.isJsonFileExist ? "" : "  (no file)");
      if (ImGui::Selectable(text.c_str(), i == model.currLevelDetailIdx)) model.currLevelDetailIdx = i;
    }
    ImGui::EndCombo();
  }

  const bool isOpen = workshop_->levelID != 0;
  if (Button("New", chosen)) workshop_->NewLevel();
  ImGui::SameLine();
  if (Button("Open", chosen)) workshop_->OpenLevel();
  ImGui::SameLine();
  if (Button("Save", isOpen)) workshop_->SaveLevel();
  ImGui::SameLine();
  if (Button("Fight", isOpen)) workshop_->FightLevel();
  ImGui::PushStyleColor(ImGuiCol_Text, kGold);
  ImGui::TextWrapped("%s", workshop_->message.c_str());
  ImGui::PopStyleColor();
}

// The tree

void LevelEditorWindow::DrawTree() {
  ImGui::BeginChild("tree", {0, ImGui::GetWindowHeight() * 0.34f}, true);
  DrawNode(FileTool::GetIORootNode());
  ImGui::EndChild();
}

void LevelEditorWindow::DrawNode(const Node& node) {
  const bool isLeaf = IsLeaf(*node);
  ImGuiTreeNodeFlags flags = ImGuiTreeNodeFlags_OpenOnArrow | ImGuiTreeNodeFlags_SpanAvailWidth;
  if (isLeaf) flags |= ImGuiTreeNodeFlags_Leaf;
  if (node == selected) flags |= ImGuiTreeNodeFlags_Selected;
  const Ref<MonsterAttr> monster = MonsterAttr::Of(*node);
  const bool startsOpen = !monster && !node->Get<WaveAttr>() && !node->Get<InteractiveObjectsLayerAttr>();
  if (startsOpen) flags |= ImGuiTreeNodeFlags_DefaultOpen;
  const bool isOpen = ImGui::TreeNodeEx(node.Get(), flags, "%s", node->Name().c_str());
  if (ImGui::IsItemClicked()) Select(node);
  if (monster) {
    ImGui::SameLine();
    ImGui::TextColored(kFaint, "%s  %s", monster->mName.c_str(), monster->statID().c_str());
  }
  if (!isOpen) return;
  if (!isLeaf) {
    for (const Node& child : node->Children()) DrawNode(child);
  }
  ImGui::TreePop();
}

void LevelEditorWindow::Select(const Node& node) {
  if (moving_)
    workshop_->MoveNode(std::exchange(moving_, nullptr), node);
  else
    selected = node;
}

// The selected node

void LevelEditorWindow::DrawSelection() {
  if (!selected) return ImGui::TextDisabled("Choose something in the tree");
  ImGui::TextColored(kGold, "%s", selected->Name().c_str());
  ImGui::SameLine();
  if (ImGui::SmallButton(moving_ ? "Now choose its new parent" : "Move")) moving_ = moving_ ? nullptr : selected;
  ImGui::SameLine();
  if (ImGui::SmallButton("Delete")) return workshop_->DeleteNode(selected);
  DrawPlace();
  if (selected->Get<InteractiveObject>()) {  // by its name the start of a jump finds its landing
    std::string name = selected->Name();
    if (EditField("name", engine::KindOf<std::string>(), &name)) selected->SetName(name);
  }
  for (const Ref<engine::Component>& component : selected->Components()) {
    const engine::Type* type = engine::TypeRegistry::Instance().Of(typeid(*component));
    const bool isOfTheGame = type && type->Name().find('.') != std::string::npos;
    if (!isOfTheGame) continue;
    ImGui::PushID(component.Get());
    EditFields(*type, static_cast<engine::Object*>(component.Get()));
    ImGui::PopID();
  }
}

void LevelEditorWindow::DrawPlace() {
  if (Vec3 place = selected->Position(); ImGui::InputFloat3("position", &place.x, "%.2f")) selected->SetPosition(place);
  if (float heading = selected->EulerAngles().y; ImGui::InputFloat("heading", &heading, 15, 90, "%.2f"))
    selected->SetEulerAngles({0, heading, 0});
  if (!IsLeaf(*selected)) return;
  Vec3 scale = selected->LocalScale();
  if (selected->Get<InteractiveObject>()) {
    if (ImGui::InputFloat3("scale", &scale.x, "%.2f")) selected->SetLocalScale(scale);
  } else if (ImGui::InputFloat("scale", &scale.y, 0.1f, 1, "%.2f")) {
    selected->SetLocalScale(Vec3(scale.y));
  }
}

}  // namespace Tolvane::LevelDesign
