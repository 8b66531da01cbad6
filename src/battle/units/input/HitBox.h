// The battle's touch area: follows the one finger that belongs to the battle rather than to a widget.
#pragma once

namespace Tolvane {

// Any pause, `Lock` and switching it off release the finger at once and keep new ones out.
class HitBox : public engine::Component {
 public:
  static constexpr int _defaultTouchID = -9999;  // no finger

  static Ref<HitBox> GetInstance() { return instance_; }  // null outside battles

  int currentTouchID() const { return currentTouchID_; }
  const engine::Touch* CurrentTouch() const;  // null if that finger is not on the screen

  void Awake() override { instance_ = this; }
  void Start() override;
  void Update() override;
  void OnDisable() override { Release(); }
  static void Describe(engine::TypeInfo<HitBox>& type);

  bool Lock = false;     // set while the HUD hides the battle's controls
  Signal<> onMouseDown;  // the finger has touched down
  Signal<> onPress;      // in every step while it is down, the first one included
  Signal<> onRelease;

 private:
  bool IsBlocked() const;
  void TakeNewFinger();
  void ReleaseLiftedFinger();
  void Release();

  static inline Ref<HitBox> instance_;
  bool isPressed_ = false;
  int currentTouchID_ = _defaultTouchID;
};

}  // namespace Tolvane
