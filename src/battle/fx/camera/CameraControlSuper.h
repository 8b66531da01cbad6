// The battle camera: a rig that trails the hero from above and behind.
#pragma once

namespace Tolvane {

class CameraControlSuper : public engine::Component {
 public:
  enum class CameraTweenType { LRMove, LRRotation };  // the second also smooths the rotation
  static constexpr float kCenterHeight = 0.5f;        // of a target that is only a point

  // An offset that blends in while it is open, and back out when it is closed.
  class CameraOffset {
   public:
    Vec3 offset() const;
    float fieldOfView() const;  // narrows as it opens
    void eventData();           // advances by one step
    void setOffset(Vec3 offset, float sTime);
    void setOffsetAndePreOffset(Vec3 offset, float sTime);  // blends from the current value

    float Openness() const { return timeTotal_ > 0 ? time_ / timeTotal_ : 0; }  // 0 to 1
    bool isOpen = false;

   private:
    float time_ = 0, timeTotal_ = 0;
    Vec3 offset_, offsetPre_;
  };

  // A displacement in camera space that flips its sign and decays.
  class CameraShake {
   public:
    void setShake(float sTime, int sPeriod, float sX, float sY);
    bool eventData();  // advances by one step; returns whether the shake is over
    Vec3 offset();

   private:
    bool IsFlipDue() const;

    float timeTotal_ = 0, time_ = 0;
    int period_ = 0;
    Vec2 shake_{1, 1};
    Vec3 offset_;
  };

  static Ref<CameraControlSuper> instance() { return instance_; }  // null outside a battle
  Ref<engine::Camera> mainCamera();

  // What the rig follows and looks at: the boss shot, else the hero, else `targetFollower`.
  Vec3 targetPosition() const;
  Vec3 targetPositionCenter() const;

  void reset();  // snaps to the target and drops the offsets
  void resetRotation();
  void setShake(float sTime, int sPeriod, float sX, float sY, float sDecayRate);  // period and decay are fixed
  void setOffsetSkill(Vec3 offset);
  void setOffsetSkillOff() { offsetSkill_.isOpen = false; }
  void setOffsetScene(Vec3 offset);

  Vec3 skillOffset{0, 3, 0};  // for setOffsetSkill while a skill is aimed
  Vec3 skillLook;             // what the rig looks at meanwhile, seen from its target
  Ref<SceneObject> targetFollower;
  CameraTweenType tweenType = CameraTweenType::LRMove;
  float tweenLerp = 0.146f;  // per step
  Vec3 offset{0, 8.5f, -8.5f};
  Vec3 levelOffset;  // the one that a run begins with

  void Awake() override;
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<CameraControlSuper>& type);

 private:
  Quat NextRotation(Vec3 extraOffset) const;

  static inline Ref<CameraControlSuper> instance_;
  CameraShake shake_;
  CameraOffset offsetSkill_, offsetScene_;
  Vec3 position_;  // before shake and offsets
  Quat rotation_{1, 0, 0, 0};
  Ref<engine::Camera> mainCamera_;
};

// Blends linearly along the shorter way and normalizes.
Quat BlendRotation(Quat from, Quat to, float t);

}  // namespace Tolvane
