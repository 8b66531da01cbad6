// What takes the battle camera away from its usual place: the boss shot and the moves laid out in a level.
#pragma once

namespace Tolvane {

struct TypeCsvCameraControlMap;

// Glides to a monster, holds there while it makes its entrance, and glides back. The HUD is hidden meanwhile.
class CameraControllBoss : public engine::Component {
 public:
  enum class CameraControllBossType { AnimBegin, AnimStop, End };
  static constexpr float kDefaultSeconds = 0.2f;

  static Ref<CameraControllBoss> instance() { return instance_; }  // null outside a battle
  static bool IsShotRunning() { return instance_ && instance_->IsDone(); }

  // Despite its name, true while a shot is in progress.
  bool IsDone() const { return type_ != CameraControllBossType::End; }
  Vec3 Position() const;
  Vec3 PositionCenter() const;

  // `sID` is the monster's given name. A time of 0 or less means kDefaultSeconds.
  void StartMoveToTarget(const std::string& sID, Vec3 sPosition, float sTime);
  void EndMoveToTarget(const std::string& sID, float sTime);
  void Cancel() { type_ = CameraControllBossType::End; }  // its monster is gone and cannot end it

  void Awake() override { instance_ = this; }
  void Update() override;

 private:
  void Glide(CameraControllBossType phase, float seconds);
  Vec3 Between(Vec3 atMonster, Vec3 atHero) const;

  static inline Ref<CameraControllBoss> instance_;
  float timeTotal_ = 0, time_ = 0;
  Vec3 targetPosition_, beginPosition_;
  CameraControllBossType type_ = CameraControllBossType::End;
  std::string id_;
};

// A trigger box that swings the rig to a new standing offset when the hero walks in.
class CameraControllMapChange : public engine::Component {
 public:
  static constexpr const char* kTemplate = "prefab/3d/triggers/ColliderTrigger_camera";

  // Both begin a run: with the moves of a row of the CameraControlMap table, if there is one, beside those that the
  // level's file has laid out.
  static void CreateByID(const std::string& sID);
  static void CreateByCSV(const TypeCsvCameraControlMap* sCsv);

  Vec3 cameraRotation;               // the new offset; zero for the one that the run began with
  float time = 0;                    // seconds
  bool isTriggerUncareOnce = false;  // the first entry is ignored

  void Start() override;
  void OnTriggerEnter(Ref<engine::Collider> other) override;
  void Update() override;
  static void Describe(engine::TypeInfo<CameraControllMapChange>& type);

 private:
  static void CreateMove(const std::vector<std::string>& fields);

  static inline Ref<CameraControllMapChange> runObject_, runObjectPre_;  // running, and last started
  bool isOfTable_ = false;
  bool ignoresNextEntry_ = false;
  Vec3 runOffsetTrigger_;  // the rig's offset when the move started
  float timeRun_ = 0;
};

}  // namespace Tolvane
