// Shows the hero's model in an outfit.
// Incomplete: loads no model; the template names one.
#pragma once

#include "engine/types/TypeInfo.h"

namespace Tolvane {

class HeroSwitchSkin : public engine::Component {
 public:
  Ref<SceneObject> Model() const { return model; }
  void SetSkin(int64_t fashionID, bool loadAtOnce) { OnSkinChangeEvnt(this); }

  Ref<SceneObject> model;
  Delegate<void(Ref<HeroSwitchSkin>)> OnSkinChangeEvnt;

  static void Describe(engine::TypeInfo<HeroSwitchSkin>& type) { type.Optional("model", &HeroSwitchSkin::model); }
};

// The wind in a model's hair and clothes, which blows while it is enabled.
// Incomplete: moves nothing; the sample models have no loose parts.
class HairWind : public engine::Component {};

}  // namespace Tolvane
