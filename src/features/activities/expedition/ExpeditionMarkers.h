// What stands on the expedition's map, and the icons that float above it.
#pragma once

#include "engine/math/Curve.h"
#include "engine/tween/Tween.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class PositionSync;

// In the city

class ExpPoint : public engine::Component {  // the place of a level
 public:
  int64_t id = 0;
  Ref<engine::MeshRenderer> lightPillar;  // shines once the player has come this far

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpPoint>& type);
};

class ExpChestsPoint : public engine::Component {  // the place of a chest
 public:
  int index = 0;
  Ref<SceneObject> chest;  // stands there until its turn has come

  static void Describe(engine::TypeInfo<ExpChestsPoint>& type);
};

// Lets lights run along its renderer, at a speed that rises and falls along the curve again and again.
class ExpRoad : public engine::Component {
 public:
  float maxSpeed = 5;
  float duration = 10;
  engine::Curve animType;

  void Start() override;
  static void Describe(engine::TypeInfo<ExpRoad>& type);

 private:
  void UpdateSpeed(float speed);

  engine::Tween tween_;
  Asset<engine::Material> mat_;
  float offsetY_ = 0;
};

// Above it

class ExpGeneralLevelIcon : public engine::Component {
 public:
  enum class LevelStates { General, Lock, Pass };  // the player's next level, one ahead, one behind him

  int64_t ID() const { return id; }
  void SetID(int64_t level);
  LevelStates LevelState() const { return levelState_; }
  void SetLevelState(LevelStates state);
  void SetLevelIndex(int number);  // from 1
  void OnChildClick();             // opens the level

  int64_t id = 0;
  Ref<engine::Widget> general, lockWeight, pass;  // of which the state shows one
  Ref<PositionSync> pointSync;
  Ref<engine::Label> indexLabel;
  Ref<engine::Sprite> typeIcon, thumb;

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpGeneralLevelIcon>& type);

 private:
  LevelStates levelState_ = LevelStates::General;
};

class ExpChestsIcon : public engine::Component {
 public:
  void OnClick();  // opens the chest

  int index = 0;
  Ref<SceneObject> spot;  // takes the touches, once the player stands there
  Ref<PositionSync> pointSync;

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpChestsIcon>& type);
};

// On the strip that lists all chests; both numbers are points of the road, from 0.

struct ExpeditionRewardsIconData : UIDataBase {
  ExpeditionRewardsIconData(int chestsIndex, int currentChests)
      : UIDataBase(chestsIndex), chestsIndex(chestsIndex), currentChests(currentChests) {}

  int chestsIndex;
  int currentChests;  // where the player stands
};

class ExpeditionRewardsIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OpenChest();  // if the player stands on it

  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<ExpeditionRewardsIcon>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
