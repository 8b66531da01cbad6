// Shows the hero's model in an outfit, in the lobby and on other stages.
#pragma once

#include <string>
#include <vector>

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::View::Panel {
class LoadingTipsPanel;
}

namespace Tolvane {

class HeroSwitchSkin : public engine::Component {
 public:
  static constexpr const char* MODEL_PATH = "UI/Model/";
  static constexpr const char* COLL_PATH = "UI/body_collider";  // the touch regions that all models share
  static constexpr const char* CLOTH_OVERRIDE_CONTROLLER_PATH = "UI/Data/HeroClothAnim";
  static constexpr const char* CLOTH_OVERRIDE_ANIM_PATH = "UI/Model/AnimController/";
  static inline Ref<HeroSwitchSkin> current;  // the latest stage

  Ref<SceneObject> Model();  // before the first outfit, the one that the scene holds
  void SetSkin(int64_t fashionID) { SetSkin(fashionID, false); }
  // The first time that an outfit is shown, it loads behind a tip, unless it has to be there at once.
  void SetSkin(int64_t fashionID, bool loadAtOnce);

  int64_t currentID = 0;
  bool isInUILayer = false;  // for a stage that lies on a panel
  Delegate<void(Ref<HeroSwitchSkin>)> OnSkinChangeEvnt;

  void Awake() override { current = this; }
  void OnEnable() override { current = this; }
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<HeroSwitchSkin>& type);

 private:
  void LoadModel();
  void UseOwnStandby();
  void AddTouchRegions();

  Ref<SceneObject> model_;
  Ref<Mirel::View::Panel::LoadingTipsPanel> loading_;
};

// Which outfit has a standby animation of its own. On a template of its own.
class HeroClothAnimConfig : public engine::Component {
 public:
  struct SingleConfig {
    int64_t id = 0;       // of the outfit
    std::string standby;  // a clip's name; empty for that of the model

    static void Describe(engine::TypeInfo<SingleConfig>& type);
  };

  const SingleConfig& ConfigOf(int64_t fashionID) const;

  SingleConfig defaultConfig;  // of the outfits that the list lacks
  std::vector<SingleConfig> configList;

  static void Describe(engine::TypeInfo<HeroClothAnimConfig>& type);
};

// Marks a model whose hair and clothes are loose. It is switched off while the model stands in the interface.
class HairWind : public engine::Component {};

}  // namespace Tolvane
