// The arrows that point the way: to a monster outside the view, and to the next zone.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class Entity;
namespace Mirel::Level::Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
}  // namespace Mirel::Level::Event

// Sits at the screen's edge while its monster is out of view, and closes itself when the monster is gone for good.
class UIMonsterOutScreen : public GUtilUISuper {
 public:
  static void PointAt(Ref<Entity> monster);  // opens a new arrow; does nothing without a HUD

  Ref<Entity> entity;

  void Start() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<UIMonsterOutScreen>& type);

 private:
  void eventPosition();

  Ref<engine::Sprite> _view;
};

// Lies at the hero's feet between fights. Unturned, its model points along -z.
class NextZoneArrow : public engine::Component {
 public:
  static inline Ref<NextZoneArrow> current;

  void AddListener();                                  // at the start of each run; it then points at the first zone
  static float GetWorldAngle(float disX, float disY);  // degrees from +x towards +y, in (-90, 270]

  int zoneIdx = 0;  // the zone to point at, unless its fight is over

  void Awake() override { current = this; }
  void LateUpdate() override;

 private:
  void OnPlayerEnterZone(const Mirel::Level::Event::PlayerEnterZoneEvent& event);
  void OnZoneClear(const Mirel::Level::Event::MonsterInZoneClearEvent& event);
};

}  // namespace Tolvane
