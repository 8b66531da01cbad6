#include "ui/items/GuildImg.h"

#include "assets/AssetsManager.h"
#include "core/GlobalConstant.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "model/guild/GuildInfo.h"
#include "model/guild/GuildSimple.h"

namespace Tolvane {

using Mirel::GlobalConstant;

namespace {

Color Pick(const std::array<Color, 8>& colors, int index) { return colors[std::clamp(index, 0, 7)]; }

}  // namespace

Asset<engine::Texture> GuildImg::Picture(const std::string& name) {
  if (name.empty()) return nullptr;  // the emblem lacks that part
  return AssetsManager::LoadResources<engine::Texture>("UI/UIImage/GuildTabard/" + name,
                                                       AssetsManager::AssetsType::Atlas);
}

void GuildImg::SetView(const std::string& _frameName, const std::string& _shadingName, const std::string& _imgName,
                       int _frameColorIndex, int _shadingColorIndex, int _imgColorIndex) {
  img->SetTint(Pick(GlobalConstant::ImgColor, _imgColorIndex));
  img->SetSpriteName(_imgName);
  texture->SetPicture(Picture(_frameName));
  texture->SetTint(Pick(GlobalConstant::FrameColor, _frameColorIndex));

  // The background is the border's picture, cut out by its own. With neither it would be a square.
  material->SetEnabled(!_frameName.empty() || !_shadingName.empty());
  const auto masked = std::make_shared<engine::Material>(engine::Shader::Find("Engine/Masked"));
  masked->SetMainTexture(texture->Picture());
  masked->SetTexture("_Mask", Picture(_shadingName));
  material->SetTint(Pick(GlobalConstant::ShadingColor, _shadingColorIndex));
  material->SetPicture(texture->Picture());
  material->SetDrawMaterial(masked);
}

void GuildImg::SetView(const Mirel::Data::Entity::GuildInfo& guild) {
  SetView(EmblemIcon(guild.EmblemBorder), EmblemIcon(guild.EmblemBackground), EmblemIcon(guild.Emblem),
          guild.EmblemBorderColor, guild.EmblemBackgroundColor, guild.EmblemColor);
}

void GuildImg::SetView(const GuildSimple& guild) {
  SetView(guild.EmblemBorder, guild.EmblemBackground, guild.Emblem, guild.emblemborderColor,
          guild.emblembackgroundColor, guild.emblemColor);
}

void GuildImg::Describe(engine::TypeInfo<GuildImg>& type) { FIELDS(material, texture, img); }

}  // namespace Tolvane
