#include "features/chapters/retired/HeroHead.h"

#include "engine/ui/ProgressBar.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

void HeroHead::SetHeroData(const HeroData& data) {
  SetInfo(GetHeroHeadicon(data.id), data.heroLv, data.exp, 0, data.expPercent, data.weapontype, data.starnum, data.rank,
          data.colorType);
}

std::string HeroHead::GetHeroHeadicon(int id) { return id >= 1 && id <= 9 ? fmt::format("servant{}s", id) : ""; }

void HeroHead::SetInfo(const std::string& iconName, int heroLv, int addExp, float, float sliderTo, int weaponType,
                       int starNum, int rankNum, int color) {
  SetSpriteName(iconSprite, iconName);
  SetSpriteName(weaponIcon, GetWeaponIcon(weaponType));
  SetText(heroLvText, std::to_string(heroLv));
  SetText(addExpText, fmt::format("EXP +{}", addExp));
  if (expSlider) expSlider->SetValue(sliderTo);
  int star = 0, pip = 0;
  for (const Ref<SceneObject>& part : {star1, star2, star3, star4, star5}) Show(part, ++star <= starNum);
  for (const Ref<engine::Sprite>& part : {rank1, rank2, rank3}) Show(part, ++pip <= rankNum);
  SetColorFrame(color);
}

void HeroHead::SetColorFrame(int color) {
  static constexpr const char* kFrames[] = {"frameicon1_0", "frameicon2_0", "frameicon3_0", "frameicoon4_0"};
  if (color < 1 || color > static_cast<int>(std::size(kFrames))) return;
  SetSpriteName(frame, kFrames[color - 1]);
  SetSpriteName(mask, fmt::format("frameicon{}_2", color));
  for (const Ref<engine::Sprite>& pip : {rank1, rank2, rank3}) SetSpriteName(pip, fmt::format("frameicon{}_1", color));
}

void HeroHead::Describe(engine::TypeInfo<HeroHead>& type) {
  OPTIONALS(iconSprite, weaponIcon, frame, mask, rank1, rank2, rank3, heroLvText, addExpText, expSlider, star1, star2,
            star3, star4, star5);
}

}  // namespace Tolvane
