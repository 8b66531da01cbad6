// Turns the finger of the touch area into the hero's commands: a drag runs, a tap attacks.
#pragma once

#include <vector>

#include "engine/math/Shapes.h"

namespace Tolvane {

class Entity;
class HeroEntity;

// Listens to the touch area and picks monsters.
class InputReciver : public engine::Component {
 public:
  static constexpr float RELEASE_SEARCH_RANGE = 1.2f;  // metres on the ground by which a tap may miss a monster

  static inline Ref<InputReciver> instance;

  Ref<Entity> SelectMonsterByPos();  // the hostile monster under the finger, or null

  virtual void MouseDown() {}
  virtual void PressMouse() {}
  virtual void ReleaseMouse() {}

  void Start() override;
  static void Describe(engine::TypeInfo<InputReciver>& type);

  Ref<HeroEntity> hero;

 private:
  Ref<Entity> MonsterHitBy(const engine::Ray& ray) const;
  Ref<Entity> MonsterBeside(const engine::Ray& ray) const;

  std::vector<Ref<Entity>> enemies_;  // storage for SelectMonsterByPos
};

// A floating stick: its origin is where the finger came down, and is dragged along once the finger is further away
// than the stick's radius. Positions are pixels from the bottom left.
class InputReciverMkII : public InputReciver {
 public:
  static inline Ref<InputReciverMkII> instance;  // null outside battles
  static bool IsPlayerSliding() { return instance && instance->isSliding; }
  static bool IsFingerResting();  // too long for a tap

  void ResetRect();              // fits the stick to the screen
  Vec2 getCurrentPoint() const;  // zero without a finger
  bool IsCurrPointInSkillBtnRegion(Vec2 point) const;
  void SaveSelectedMonsterOnPress() { unitOnPress_ = SelectMonsterByPos(); }

  // The skill buttons: a strip along the bottom right, or a disc around that corner.
  static int skillCount();
  static float skillWidth();
  static float skillHeight();
  static float skillRadius();

  void MouseDown() override;
  void PressMouse() override;
  void ReleaseMouse() override;

  void Awake() override { instance = this; }
  void Start() override;
  static void Describe(engine::TypeInfo<InputReciverMkII>& type);

  float dragRatio = 0.11f;       // the stick's radius, as a share of the reference screen's height
  float MAX_DRAG_DISTANCE = 55;  // that radius in pixels
  engine::Rect rect;             // where the origin may lie

  // The HUD draws the stick from these.
  Vec2 mouseStartPoint{0};  // the origin; the largest float in both parts after a release
  Vec2 currMousePoint{0};
  bool isSliding = false;
  bool reachRect = false;  // an edge of `rect` or the skill buttons held the origin in this step

 private:
  void Sliding();
  void PushOriginOutOfButtons();
  void DragOrigin(Vec2 drag);
  Vec2 ClampToRect(Vec2 point) const;

  Ref<Entity> unitOnPress_;  // the monster under the finger when it came down
  double pressedAt_ = 0;
};

}  // namespace Tolvane
