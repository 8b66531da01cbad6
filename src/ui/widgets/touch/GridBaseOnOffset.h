// A list that scrolls by a single number, the offset, and glides to the nearest slot when it is let go.
#pragma once

#include <vector>

#include "core/Function.h"
#include "engine/ui/Grid.h"

namespace Tolvane {

// Each child has a slot. The child whose slot is at the offset is in front; the others shrink and fade with their
// distance. A ScrollViewBaseOnOffset on the same object drags it.
class GridBaseOnOffset : public engine::Grid {
 public:
  static constexpr float SPEED_SAMPLING = 0.5f;  // the weight of the last frame in the speed of a drag
  static constexpr float SPEED_EXPACT = 5;       // frames of that speed that a release adds to the offset

  void reset();  // gives the children their slots anew
  virtual float spacing() const;

  float offset() const { return offset_; }
  void SetOffset(float offset);
  virtual void move(Vec3 vec);
  float checkOffset() const;  // what would bring the offset back between the first and the last slot
  void refreshAll();
  virtual void refreshChildAt(int index);
  static void setTargetAlpha(Ref<SceneObject> go, float value);

  bool free() const { return free_; }  // it glides to its target, or rests there
  void SetFree(bool free);
  void refreshTarget();
  virtual void moveToTarget();
  void setTarget(int index);  // a list that is not free ignores the index, and glides as if it had been let go
  int chosenIndex() const;    // the target's slot

  Function onFinished;  // runs once, when the next glide ends
  bool hideInactive = true;
  float moverate = 0.1f;     // the share of the distance by which a frame pulls it towards the target
  float moverate2 = 0.005f;  // a constant pull on top of that

  void Awake() override { reset(); }
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GridBaseOnOffset>& type);

 protected:
  float DistanceTo(int index) const { return offset_ - offsetArray_[index]; }

  std::vector<Ref<SceneObject>> children;

 private:
  int NearestSlot(float offset) const;

  std::vector<float> offsetArray_;
  float offset_ = 0;
  float lastOffset_ = 0;
  float top_ = 0;  // the range of targets
  float bot_ = 0;
  float target_ = 0;
  float speed_ = 0;  // per frame
  bool free_ = false;
};

}  // namespace Tolvane
