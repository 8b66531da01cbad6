// Shows one of several images on a sprite or a texture widget.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::Mirel::View::Panel {

// A choice that the widget or the lists cannot serve changes nothing.
class UIImageChooser : public engine::Component {
 public:
  void SetImage(int index);                      // into the list that fits the widget; a negative one counts as 0
  void SetImage(const std::string& spriteName);  // a sprite of any known atlas, or the listed texture of that name
  void SetImage(Asset<engine::Texture> texture);

  Ref<engine::Widget> target;  // by default the one on this object
  std::vector<std::string> spriteNameList;
  std::vector<Asset<engine::Texture>> textureList;

  static void Describe(engine::TypeInfo<UIImageChooser>& type);

 private:
  Ref<engine::Widget> Target() const;
};

}  // namespace Tolvane::Mirel::View::Panel
