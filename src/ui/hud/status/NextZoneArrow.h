// The arrow that points from the hero to the next zone.
// Incomplete: it neither points anywhere nor hides during a zone's fight, and no scene has one.
#pragma once

namespace Tolvane {

class NextZoneArrow : public engine::Component {
 public:
  static inline Ref<NextZoneArrow> instance;

  void AddListener() {}

  int zoneIdx = 0;  // the zone to point at

  void Awake() override { instance = this; }
};

}  // namespace Tolvane
