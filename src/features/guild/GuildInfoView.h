// Through this one view the tabs of the joined guild read it and operate on it, and hear what has come of that.
#pragma once

#include "features/guild/GuildManager.h"

namespace Tolvane {

class GuildInfoView : public GuildManagerViewBase {
 public:
  // Sends an operation, or tells the player why not. Nothing happens while an answer is still to come.
  void Operate(GuildOperateEnum operation, const std::string& argu = "");
  GuildPrivilege Office();  // of the player; one who has just been removed counts as a member

  static void Describe(engine::TypeInfo<GuildInfoView>&) {}

 private:
  void Bind(GuildManagerViewModel& vm) override;
  void FinishOperationExecuted();
  void FinishSyncAfterDismissExecuted();
  void AfterSyncMemberExecuted();
  void AfterSyncRequestExecuted();
  void RequestUserNumChanged(int value);
};

}  // namespace Tolvane
