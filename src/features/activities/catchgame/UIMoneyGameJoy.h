// The stick of the coin rain, which knows four directions.
#pragma once

namespace Tolvane {

class UIMoneyGameJoy : public engine::Component {
 public:
  void Begin(int fingerId);  // which holds it
  void Stop();

  Vec3 mousePostionLocal() const;  // of that finger, in interface units
  float mouseAngle() const;        // degrees from straight up, negative to the left

  // One of the four while it is held.
  bool isRun() const { return fingerId_ != kNone; }
  bool isUp() const;
  bool isDown() const;
  bool isLeft() const;
  bool isRight() const;

  Ref<SceneObject> joy;  // the stick, which leans where it is pushed; its first child is the knob

  void Start() override { Stop(); }
  void Update() override;
  static void Describe(engine::TypeInfo<UIMoneyGameJoy>& type);

 private:
  static constexpr int kNone = -1;

  void Point(float angle, Vec3 lean, Vec3 push);
  void Lean(Vec3 degrees, Vec3 push);

  int fingerId_ = kNone;
};

}  // namespace Tolvane
