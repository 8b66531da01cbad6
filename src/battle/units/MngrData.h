// The player's battle settings, and the speed records that scale each unit's time.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace Tolvane {

// Everything that speeds up, slows or pauses one unit. Its setters drive the animators and particles below the object.
class MngrDataValue {
 public:
  explicit MngrDataValue(Ref<SceneObject> view) : view_(view) {}

  static bool IsMoveLabel(std::string_view animation);  // an animation that plays at the move speed

  // 0 while paused. The slow-down after a hit enters neither.
  float speedAnimReal() const { return Effective(speedAnim_); }
  float speedMoveReal() const { return Effective(speedMove_); }

  float speedAnim() const { return speedAnim_; }
  void SetSpeedAnim(float speed);
  float speedMove() const { return speedMove_; }
  void SetSpeedMove(float speed);
  float speedMoveRate() const { return speedMoveRate_; }  // an extra factor on the move animations only
  void SetSpeedMoveRate(float rate) { speedMoveRate_ = rate; }

  bool speedPause() const { return speedPause_; }  // paused by a buff
  void SetSpeedPause(bool paused);
  bool animPause() const { return animPause_; }  // paused with the unit
  void SetAnimPause(bool paused);

  float still() const { return still_; }  // seconds of slow-down left after a hit
  void SetStill(float seconds);
  float stillReset() const { return stillReset_; }  // seconds of catching up left after that
  void SetStillReset(float seconds);

  void Update();  // once a step

  bool lockFlash = false;  // keeps shader flashes off the unit
  std::string animLabel;   // the animation that was started last

 private:
  float Effective(float speed) const;
  void ApplyPlaybackSpeed();

  Ref<SceneObject> view_;
  float speedAnim_ = 1;
  float speedMove_ = 1;
  float speedMoveRate_ = 1;
  bool speedPause_ = false;
  bool animPause_ = false;
  float still_ = 0;
  float stillReset_ = 0;
};

class MngrData {
 public:
  enum class AutoCombat { None, SemiAutomatic, Automatic };
  enum class UIBattleSkillTypeEnum { Line, Round, Line2 };
  enum class QualityTypeEnum { Fastest = 0, Mid = 2, Good = 3 };
  using MngrDataValue = Tolvane::MngrDataValue;

  static MngrData& instance();

  // Settings of the role that is logged in. Reading them is cheap enough for every step.
  AutoCombat AutoCombatMode() const;
  void SetAutoCombatMode(AutoCombat mode);
  bool IsSkillAnimShow() const;
  void SetIsSkillAnimShow(bool show);
  bool IsLockJoyStick() const;
  void SetIsLockJoyStick(bool lock);
  UIBattleSkillTypeEnum UIBattleSkillType() const;
  void SetUIBattleSkillType(UIBattleSkillTypeEnum layout);

  // Settings of the device.
  QualityTypeEnum Quality() const;
  void SetQuality(QualityTypeEnum level);
  int QualityVSyncCount() const;
  void SetQualityVSyncCount(int count);  // anything but 0 is stored as 2
  void ApplyPictureSettings() const;     // for the start: the engine does not keep them
  bool isMemoryUnloadOnClose() const;
  void SetIsMemoryUnloadOnClose(bool unload);

  // Made on first use and dropped some time after the object is gone; null without an object.
  MngrDataValue* Item(Ref<SceneObject> view);
  void clear() { records_.clear(); }

  // Scales all units' time for a while. A second call replaces the first.
  void slowAllEntity(float seconds, float speed);
  void slowAllEntityReset();
  float speedPublic() const { return speedPublic_; }

 private:
  void SetSpeedPublic(float speed);

  std::unordered_map<Ref<SceneObject>, MngrDataValue> records_;
  float speedPublic_ = 1;
  std::string resetTimer_;
};

}  // namespace Tolvane
