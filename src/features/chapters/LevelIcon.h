// A level's button on the older map: a coloured point tells how far the player is.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::Mirel::View::Panel {

class BossLevelIcon;

class LevelIcon : public engine::Component {
 public:
  enum class LevelTypes { Daily = 0, Normal = 2, Hard = 3 };
  enum class HardPointTypes { Pass, CanBattle, CanNotBattle };
  enum class NormalPointTypes { NoPass, CanBattle, CanNotBattle };
  static constexpr const char *NORMAL_NOPASS_POINT = "WhitePoint", *NORMAL_CANBATTLE_POINT = "YellowPoint",
                              *NORMAL_CANNOTBATTLE_POINT = "DarkPoint";
  static constexpr const char *HARD_PASS_POINT = "YellowPoint", *HARD_CANBATTLE_POINT = "GreenPoint",
                              *HARD_CANNOTBATTLE_POINT = "RedPoint";

  LevelTypes LevelState() const { return levelState_; }
  void SetLevelState(LevelTypes state);  // which of its two levels it shows
  HardPointTypes HardPointType() const { return hardPointType_; }
  void SetHardPointType(HardPointTypes type);
  NormalPointTypes NormalPointType() const { return normalPointType_; }
  void SetNormalPointType(NormalPointTypes type);
  bool Lock() const { return lock_; }
  void SetLock(bool isLocked);
  void OnClick() {}

  int64_t normalId = 0, hardId = 0;  // the levels; 0 without a hard one
  Ref<BossLevelIcon> bossLevel;      // its picture, if it has one

  void Awake() override;
  static void Describe(engine::TypeInfo<LevelIcon>& type);

 private:
  Ref<SceneObject> Points(const char* container) const;
  void ShowPoint(const char* container, const char* point);

  bool lock_ = false;
  LevelTypes levelState_ = LevelTypes::Daily;
  HardPointTypes hardPointType_ = HardPointTypes::Pass;
  NormalPointTypes normalPointType_ = NormalPointTypes::NoPass;
};

}  // namespace Tolvane::Mirel::View::Panel
