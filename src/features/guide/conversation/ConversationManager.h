// The story's dialogue: up to three portraits, a text box and a background.
#pragma once

#include <map>
#include <string>

#include "features/guide/conversation/RolePosSlotMngr.h"
#include "features/guide/lesson/ClaimInfo.h"

namespace Tolvane::Mirel::Guide::Content {

class BgTexCtrl;
class ConversationTextUI;
class StoryRole;
class StorySkipBtn;

// Faults of a lesson are logged; they never stop it.
class ConversationManager : public engine::Component {
 public:
  static constexpr const char* HideNameTag = "N/A";  // the name of a speaker whose name is not shown

  void Begin(const std::string& bgPicName, bool isAllowSkip);
  void End();
  bool IsEndFinished() const { return !isStartEndCmd_; }
  bool GetIsRunning() const { return isRunning_; }  // until its end is over
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  // Slot -1 places the portrait by itself; an empty face stays as it is; speech -1 is silent; an empty name is the
  // role's own.
  void RoleSpeak(const DataModel::ConversationRole& roleData, const std::string& word, int slotIndex,
                 const std::string& faceName, int64_t speechId, const std::string& spRoleName, bool isLanguage);
  void RoleOut(const DataModel::ConversationRole& roleData);
  void SpeakAside(const std::string& word, const std::string& tmpName, bool isHideConversation, int64_t speechId);
  void RemoveStoryRole(const std::string& roleSN) { roleDict_.erase(roleSN); }
  bool isRoleExistedOnAnySlot(const std::string& roleSN) const { return slotMngr_.isRoleExistedOnAnySlot(roleSN); }

  // The text box's further pages
  bool HasRemainingWord() const;
  void ShowRemainingWord();

  // Set by the template
  Ref<ConversationTextUI> textUI;
  Ref<BgTexCtrl> bgUI;
  Ref<StorySkipBtn> skipBtn;
  Ref<SceneObject> controls;  // that it brings along, above the stage's masks

  void OnDisable() override;
  static void Describe(engine::TypeInfo<ConversationManager>& type);

 private:
  Ref<StoryRole> RoleOf(const std::string& roleSN) const;
  Ref<StoryRole> BringIn(const DataModel::ConversationRole& roleData, int slotIndex, const std::string& faceName,
                         float delay, bool isLanguage);
  Ref<StoryRole> LoadStoryRole(const std::string& key);
  void DoSpeakAction(Ref<StoryRole> role, const std::string& word, int64_t speechId, const std::string& name);
  float RecoverFromAside(const std::string& speakerSN);
  engine::Routine DelayRealEnd(float delay);

  std::map<std::string, Ref<StoryRole>> roleDict_;  // who is present
  Ref<StoryRole> lastSpeaker_;
  RolePosSlotMngr slotMngr_;
  bool isRunning_ = false, isStartEndCmd_ = false;
  bool isConversationHidedBySpeakAside_ = false, isConversationDarkenBySpeakAside_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
