// The block of the main screen with the player's portrait, name, level and experience.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class UserIconPrefab;
class UserPlayerHeadIconView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class HeroInfoControl : public UIPanelBase {
 public:
  // Takes level and experience from the view's model, or from the player's record if the lobby has no such model.
  void SetHeroInfo(Ref<UserPlayerHeadIconView> view);

  Ref<engine::Sprite> expBar;
  Ref<engine::Label> levelLabel, nameLabel, expPercentLabel;
  Ref<SceneObject> HeroWidget;  // the parent of the portrait

  void Awake() override;
  static void Describe(engine::TypeInfo<HeroInfoControl>& type);

 private:
  void ShowExperience(int level, int64_t exp);

  Ref<UserIconPrefab> headIconPrefab_;
};

}  // namespace Tolvane::Mirel::View::Panel
