#include "ui/widgets/UIImageChooser.h"

#include "assets/AtlasPool.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace Tolvane::Mirel::View::Panel {

void UIImageChooser::SetImage(int index) {
  index = std::max(index, 0);
  if (Ref<engine::Sprite> sprite = Owner()->Get<engine::Sprite>()) {
    if (index < std::ssize(spriteNameList)) sprite->SetSpriteName(spriteNameList[index]);
  } else if (Ref<engine::TextureWidget> widget = Owner()->Get<engine::TextureWidget>()) {
    if (index < std::ssize(textureList)) widget->SetPicture(textureList[index]);
  }
}

void UIImageChooser::SetImage(const std::string& name) {
  if (Ref<engine::Sprite> sprite = Owner()->Get<engine::Sprite>()) {
    if (!sprite->Sheet() || !sprite->Sheet()->Find(name)) sprite->SetSheet(AtlasPool::getInstance().getAtlast(name));
    sprite->SetSpriteName(name);
  } else if (Ref<engine::TextureWidget> widget = Owner()->Get<engine::TextureWidget>()) {
    const auto named =
        std::ranges::find_if(textureList, [&](const auto& texture) { return texture && texture->Name() == name; });
    if (named != textureList.end()) widget->SetPicture(*named);
  }
}

void UIImageChooser::Describe(engine::TypeInfo<UIImageChooser>& type) {
  type.Field("spriteNameList", &UIImageChooser::spriteNameList).Field("textureList", &UIImageChooser::textureList);
}

}  // namespace Tolvane::Mirel::View::Panel
