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

// On the lobby's main panel, which asks it whether guilds are open to the player.
class GuildUserMainUIView : public GuildUserManagerViewBase {
 public:
  static void Describe(engine::TypeInfo<GuildUserMainUIView>&) {}
};

}  // namespace Tolvane
