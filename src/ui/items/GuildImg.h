// The emblem of a guild: a tinted picture on a tinted background within a tinted border.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::Entity {
class GuildInfo;
}

namespace Tolvane {

struct GuildSimple;

class GuildImg : public engine::Component {
 public:
  // The names are icons of the table Emblem, the colours indexes from 0 to 7.
  void SetView(const std::string& _frameName, const std::string& _shadingName, const std::string& _imgName,
               int _frameColorIndex, int _shadingColorIndex, int _imgColorIndex);
  void SetView(const Mirel::Data::Entity::GuildInfo& guild);
  void SetView(const GuildSimple& guild);
  static Asset<engine::Texture> Picture(const std::string& name);  // of a border or a background; null without a name

  Ref<engine::TextureWidget> material, texture;  // the background and the border
  Ref<engine::Sprite> img;

  static void Describe(engine::TypeInfo<GuildImg>& type);
};

}  // namespace Tolvane
