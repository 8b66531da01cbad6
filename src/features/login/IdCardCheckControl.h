// The real-name check of the mainland edition: a reminder before a purchase, and the two forms that it leads to.
#pragma once

#include <vector>

#include "model/bag/DrawResultData.h"
#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane {

class BindCheck;
class ButtonEx;
class UnBindCheck;

class IdCardRemind : public engine::Component {
 public:
  enum class UserType { UnBind, Bind };

  void Init();
  void GoCheck();
  void CheckSuccessfulCallBack();

  Ref<engine::Label> remindText;  // its first child goes when the check has succeeded
  Ref<ButtonEx> GoBindBtn, CannelBtn, ConfirmBtn;
  UserType currentType = UserType::UnBind;

  void Awake() override;
  static void Describe(engine::TypeInfo<IdCardRemind>& type);
};

// Shows one of the three at a time.
class IdCardCheckControl : public Mirel::View::Panel::CommonScenePanel {
 public:
  static constexpr const char* path = "UI/Prefab/UserSetting/IdCardCheckPanel";
  static Ref<IdCardCheckControl> GetInstance();  // makes the panel on first use; null without its template

  void OpenIdCardRemindPanel(Function purchase);  // which goes on if the player puts the check off
  void OpenBindCheckPanel();
  void OpenUnBindCheckPanel();
  void CheckSuccessful();
  using CommonScenePanel::ClosePanel;
  void ClosePanel();
  Function BackAction() override { return {this, &IdCardCheckControl::ClosePanel}; }

  // For the reminder's buttons.
  void PutOff();
  void ShowReward();

  Ref<IdCardRemind> RemindPanel;
  Ref<BindCheck> BindCheckPanel;
  Ref<UnBindCheck> UnBindCheckPanel;
  std::vector<DrawResultData> loot, weapon;  // the reward for the check

  static void Describe(engine::TypeInfo<IdCardCheckControl>& type);

 private:
  void ShowOnly(const engine::Component& part);

  static inline Ref<IdCardCheckControl> instance_;
  Function action_;
};

}  // namespace Tolvane
