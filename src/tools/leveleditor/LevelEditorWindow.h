// The designer's window beside the view of the level, and what is drawn over that view.
#pragma once

#include "tools/leveleditor/LevelWorkshop.h"

namespace Tolvane::LevelDesign {

class LevelEditorWindow : public engine::Component {
 public:
  using Node = Ref<SceneObject>;

  Node selected;  // in the tree

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Draw();
  void DrawMarkers() const;

  void DrawLevels();
  void DrawTree();
  void DrawNode(const Node& node);
  void Select(const Node& node);
  // The tabs below the tree
  void DrawSelection();
  void DrawPlace();
  void DrawAdditions();
  void DrawParts();
  void DrawMonsters();
  void DrawFigures();
  void DrawRules();

  Ref<LevelWorkshop> workshop_;
  Node moving_;  // waits for its new parent
  LevelPart partKind_{};
  std::vector<std::string> templates_;  // of that kind
  std::string partName_, nameToClear_;
  int areas_ = 1, zones_ = 4, waves_ = 3;  // of what is added
};

}  // namespace Tolvane::LevelDesign
