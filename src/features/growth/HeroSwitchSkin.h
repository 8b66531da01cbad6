// Shows the hero's model in an outfit, in the lobby and on other stages.
// Incomplete: all outfits share one standby animation, and each model brings its own touch regions.
#pragma once

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::View::Panel {
class LoadingTipsPanel;
}

namespace Tolvane {

class HeroSwitchSkin : public engine::Component {
 public:
  static constexpr const char* MODEL_PATH = "UI/Model/";
  static inline Ref<HeroSwitchSkin> current;  // the latest stage

  Ref<SceneObject> Model();  // before the first outfit, the one that the scene holds
  void SetSkin(int64_t fashionID) { SetSkin(fashionID, false); }
  // The first time that an outfit is shown, it loads behind a tip, unless it has to be there at once.
  void SetSkin(int64_t fashionID, bool loadAtOnce);

  int64_t currentID = 0;
  Delegate<void(Ref<HeroSwitchSkin>)> OnSkinChangeEvnt;

  void Awake() override { current = this; }
  void OnEnable() override { current = this; }
  static void Describe(engine::TypeInfo<HeroSwitchSkin>& type);

 private:
  void LoadModel();

  Ref<SceneObject> m_Model;
  Ref<Mirel::View::Panel::LoadingTipsPanel> loading_;
};

// The wind in a model's hair and clothes, which blows while it is enabled.
// Incomplete: moves nothing; the sample models have no loose parts.
class HairWind : public engine::Component {};

}  // namespace Tolvane
