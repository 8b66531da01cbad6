// The banners that stand in for skills' cut-ins.
#pragma once

#include <vector>

#include "battle/hud/HudWindow.h"

namespace Tolvane {

// Names the servant whose skill was released, for players who have switched the skill animations off. Banners take
// four places in turn and last a second.
class UIBattleSkillUnAnim : public HudWindow {
 public:
  void showSkill(int64_t servantID);

  void Start() override;

 private:
  Ref<SceneObject> TakeBanner();
  engine::Routine Animate(Ref<SceneObject> banner);

  std::vector<Ref<SceneObject>> skillViewBase_;
  Ref<SceneObject> newest_;
  size_t newestPlace_ = 0;
};

}  // namespace Tolvane
