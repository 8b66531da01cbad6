// A character's head with level, gained experience, stars and rank.
#pragma once

#include <string>

namespace engine {
class ProgressBar;
}

namespace Tolvane {

struct HeroData {
  int id = 0;         // of the picture, 1 to 9
  int colorType = 0;  // of the frame, 1 to 4
  int rank = 0, weapontype = 0, starnum = 0, exp = 0;
  float expPercent = 0;
  int heroLv = 0;
};

class HeroHead : public engine::Component {
 public:
  void SetHeroData(const HeroData& data);
  void SetInfo(const std::string& iconName, int heroLv, int addExp, float silderFromm, float sliderTo, int weaponType,
               int starNum, int rankNum, int color);
  static std::string GetHeroHeadicon(int id);  // empty for an unknown one
  static std::string GetWeaponIcon(int) { return ""; }
  void SetColorFrame(int color);  // an unknown colour changes nothing
  void SetRank(int) {}

  Ref<engine::Sprite> iconSprite, weaponIcon, frame, mask, rank1, rank2, rank3;
  Ref<engine::Label> heroLvText, addExpText;
  Ref<engine::ProgressBar> expSlider;
  Ref<SceneObject> star1, star2, star3, star4, star5;

  static void Describe(engine::TypeInfo<HeroHead>& type);
};

}  // namespace Tolvane
