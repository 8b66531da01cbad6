// The arrow that points the way to the next zone.
#pragma once

namespace Tolvane {

namespace Mirel::Level::Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
}  // namespace Mirel::Level::Event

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
