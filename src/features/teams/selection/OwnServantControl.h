// A place in which the player can lend a servant to his guild.
#pragma once

namespace Tolvane {

class ButtonEx;
class GuildMercenarySv;
class LentServantFace;

// Empty, not open yet, or with a servant, who can be called back after a while.
class OwnServantControl : public engine::Component {
 public:
  void IsExistUI(const GuildMercenarySv& sv);
  void IsNullUI();
  void LockUI();
  void Add();
  void Remove();

  Ref<SceneObject> Inner, addIcon, lockIcon;  // the three faces
  Ref<ButtonEx> addBtn, lockBtn, removeBtn;
  Ref<LentServantFace> face;
  Ref<engine::Label> Name, Fighting;
  Ref<SceneObject> CannotRemove, CanRmove;  // shown until he can be called back, and then
  Ref<engine::Label> Time;
  Ref<engine::Label> RewardValue;
  Ref<engine::ProgressBar> RewardSlider;

  // What he has earned by being hired: a window in a view that covers the screen, and whose ground closes it
  Ref<SceneObject> infoView, infoBox;
  Ref<ButtonEx> lookAtBtn, bgBox;
  Ref<engine::Label> dailyTimeValue, dailyGoldValue, totalTimeValue, totalGoldValue;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<OwnServantControl>& type);

 private:
  static constexpr int64_t kEmpty = 0, kLocked = -1;

  void ShowOnly(const Ref<SceneObject>& shown);
  void ShowEarnings();
  void HideEarnings();
  void FreshTime();
  void IsRemoveType(bool active);

  int64_t servantID_ = kEmpty;
  int64_t addTime_ = 0;
  int profit_ = 0;  // by waiting
};

}  // namespace Tolvane
