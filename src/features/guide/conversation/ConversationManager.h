// The story's dialogue: up to three portraits, a text box and a background.
// Incomplete: shows nothing and is over at once.
#pragma once

#include <string>

#include "features/guide/lesson/ClaimInfo.h"

namespace Tolvane::Mirel::Guide::Content {

class ConversationManager : public engine::Component {
 public:
  static constexpr int SlotMax = 5;
  static constexpr const char* HideNameTag = "N/A";  // the name of a speaker whose name is not shown

  void Begin(const std::string& bgPicName, bool isAllowSkip) { isRunning_ = true; }
  void End() { isRunning_ = false; }
  bool IsEndFinished() const { return !isRunning_; }
  bool GetIsRunning() const { return isRunning_; }  // until its end is over
  bool GetIsRunningAnim() const { return false; }
  void LetInstantFinish() {}

  // Slot -1 places the portrait by itself; an empty face stays as it is; speech -1 is silent; an empty name is the
  // role's own.
  void RoleSpeak(const DataModel::ConversationRole& roleData, const std::string& word, int slotIndex,
                 const std::string& faceName, int64_t speechId, const std::string& spRoleName, bool isLanguage) {}
  void RoleOut(const DataModel::ConversationRole& roleData) {}
  void SpeakAside(const std::string& word, const std::string& tmpName, bool isHideConversation, int64_t speechId) {}
  void RemoveStoryRole(const std::string& roleSN) {}
  bool isRoleExistedOnAnySlot(const std::string& roleSN) const { return false; }

  // The text box's further pages
  bool HasRemainingWord() const { return false; }
  void ShowRemainingWord() {}

 private:
  bool isRunning_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
