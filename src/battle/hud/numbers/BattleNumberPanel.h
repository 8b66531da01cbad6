// The numbers and words that float over units in a battle.
#pragma once

#include <vector>

#include "battle/skills/packs/DamageInfo.h"
#include "engine/base/Random.h"

namespace Tolvane {

class BattleNumberItem;

// Collects the records of a frame, adds up the combined ones of each unit, and launches a pooled item for each result.
class BattleNumberPanel : public engine::Component {
 public:
  static inline Ref<BattleNumberPanel> current;      // null outside battles
  static constexpr Vec3 roleHeadOffset{0, 2.2f, 0};  // metres above a unit's origin

  // Queues the record for the end of the frame. Does nothing without a panel.
  static void Show(const DamageInfo& damageInfo);
  void Push(Ref<BattleNumberItem> num);  // takes an item back
  void Clear();                          // takes all back, and forgets the queued records

  // Speeds are in the interface camera's world units.
  float gravity = -0.0098f;  // for each physics step
  float speed = 5;           // a second
  float speedRandom = 0;
  float speedDirRandom = 0;
  float speedScaleX = 1.2f;
  float tiltMin = 25, tiltMax = 45;  // degrees above the horizontal
  Ref<BattleNumberItem> cloneSourece;
  Ref<engine::Camera> uiCamera, targetCamera;

  void Awake() override { current = this; }
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<BattleNumberPanel>& type);

 private:
  bool FindCameras();
  void ClearDamageInfo();
  void ShowRecordsOf(Ref<SceneObject> target);
  void CreatNum(const DamageInfo& record);
  Ref<BattleNumberItem> TakeItem();
  Vec3 LaunchDirection(const DamageInfo& record, Vec3 start) const;
  Vec3 RandomVector(float range);
  void ShowSamples();

  std::vector<DamageInfo> queued_;
  std::vector<Ref<BattleNumberItem>> poolList_;  // idle items, oldest first
  int itemDepth_ = 0;
  engine::Random random_{1};  // its own, so that what is shown does not change the fight's dice
};

}  // namespace Tolvane
