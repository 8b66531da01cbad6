// Shows one of a list of pictures on the sprite or texture widget of its object.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Widget.h"

namespace Tolvane::Mirel::View::Panel {

class UIImageChooser : public engine::Component {
 public:
  void SetImage(int index);                // below 0 counts as 0; beyond the list nothing changes
  void SetImage(const std::string& name);  // a sprite changes to the atlas that has the name

  std::vector<std::string> spriteNameList;
  std::vector<Asset<engine::Texture>> textureList;

  static void Describe(engine::TypeInfo<UIImageChooser>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
