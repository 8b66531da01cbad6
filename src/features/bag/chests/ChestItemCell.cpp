#include "features/bag/chests/ChestItemCell.h"

#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ChestItemCell::BindChildrenNode() {
  if (iconSprite) iconRoom_ = {iconSprite->Width(), iconSprite->Height()};
}

void ChestItemCell::InitConfig() {
  isAutoAjustNumFontSize = false;
  SetNumLabelStyle(NumTextStyle::SimpleCount, NumPosStyle::None);
}

void ChestItemCell::DrawIcon() {
  FitSprite(iconSprite, resData->rawIconAtlas(), resData->rawIconSpriteName);
  if (!iconSprite || iconSprite->Width() == 0 || iconSprite->Height() == 0) return;
  const Vec2 size(iconSprite->Width(), iconSprite->Height());
  const Vec2 fitted = size * std::min(iconRoom_.x / size.x, iconRoom_.y / size.y);
  SetSize(iconSprite, static_cast<int>(std::lround(fitted.x)), static_cast<int>(std::lround(fitted.y)));
}

void ChestItemCell::UpdatePanel() {
  LotteryLoot::UpdatePanel();
  if (!resData) return;
  const int quality = std::clamp(static_cast<int>(resData->rawQuality), 1, 5);
  SetSpriteName(ground, fmt::format("goods_{}", quality));
  SetSpriteName(rim, fmt::format("rim_{}", quality));
  SetText(nameLabel, resData->rawName);
  if (IsShown(numLabel)) return;  // else it can be owned only once
  SetText(numLabel, CountText(1));
  Show(numLabel);
}

void ChestItemCell::Describe(engine::TypeInfo<ChestItemCell>& type) { FIELDS(ground, rim, nameLabel); }

}  // namespace Tolvane::Mirel::View::Panel
