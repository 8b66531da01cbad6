#include "ui/widgets/UIImageChooser.h"

#include "assets/AtlasPool.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace Tolvane::Mirel::View::Panel {

void UIImageChooser::SetImage(int index) {
  index = std::max(index, 0);
  const Ref<engine::Sprite> sprite = Target().As<engine::Sprite>();
  if (sprite && index < std::ssize(spriteNameList))
    sprite->SetSpriteName(spriteNameList[index]);
  else if (index < std::ssize(textureList))
    SetImage(textureList[index]);
}

void UIImageChooser::SetImage(const std::string& spriteName) {
  if (const Ref<engine::Sprite> sprite = Target().As<engine::Sprite>()) {
    const bool hasIt = sprite->Sheet() && sprite->Sheet()->Find(spriteName);
    if (!hasIt) sprite->SetSheet(AtlasPool::getInstance().getAtlast(spriteName));
    sprite->SetSpriteName(spriteName);
    return;
  }
  const auto named =
      std::ranges::find_if(textureList, [&](const auto& each) { return each && each->Name() == spriteName; });
  if (named != textureList.end()) SetImage(*named);
}

void UIImageChooser::SetImage(Asset<engine::Texture> texture) {
  if (const auto widget = Target().As<engine::TextureWidget>()) widget->SetPicture(std::move(texture));
}

Ref<engine::Widget> UIImageChooser::Target() const { return target ? target : Owner()->Get<engine::Widget>(); }

void UIImageChooser::Describe(engine::TypeInfo<UIImageChooser>& type) {
  OPTIONALS(target);
  FIELDS(spriteNameList, textureList);
}

}  // namespace Tolvane::Mirel::View::Panel
