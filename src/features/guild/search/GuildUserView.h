// Tells the guild screen whether the player is in a guild.
#pragma once

#include "features/guild/GuildUserManager.h"

namespace Tolvane {

class GuildUserView : public GuildUserManagerViewBase {
 public:
  static void Describe(engine::TypeInfo<GuildUserView>&) {}

 private:
  void Bind(GuildUserManagerViewModel& vm) override;
  void ShowState();
};

}  // namespace Tolvane
