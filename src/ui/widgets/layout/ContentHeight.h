#pragma once

#include <vector>

#include "engine/ui/Widget.h"

namespace Tolvane {

// Gives the widget on its object the height of the tallest of its contents, so that a window with two rows is not drawn
// for ten. They hang on the widget's top edge.
//
//   { "type": "ContentHeight", "content": ["popup/list/view/grid"], "margin": 92, "most": 640 }
class ContentHeight : public engine::Component {
 public:
  std::vector<Ref<SceneObject>> content;
  int margin = 48;  // above and below it, together
  int least = 0, most = 660;
  bool centred = false;  // keeps a widget with the pivot Top in the middle of its parent

  void Awake() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<ContentHeight>& type);

 private:
  Ref<engine::Widget> widget_;
};

}  // namespace Tolvane
