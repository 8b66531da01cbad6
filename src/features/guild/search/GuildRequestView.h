// Shows the guild search what has come of its requests.
#pragma once

#include "features/guild/GuildUserManager.h"

namespace Tolvane {

class GuildRequestView : public GuildUserManagerViewBase {
 public:
  static void Describe(engine::TypeInfo<GuildRequestView>&) {}

 private:
  void Bind(GuildUserManagerViewModel& vm) override;
  void FinishCreateExecuted();
  void FinishSearchExecuted();
  void FinishRequestExecuted();
  void FinishCancelExecuted();
};

}  // namespace Tolvane
