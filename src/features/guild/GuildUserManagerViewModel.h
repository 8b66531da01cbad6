// What the guild screens show to a player who is in no guild.
// Incomplete: only the list that requests fill; no commands, controller or view.
#pragma once

#include "engine/viewmodel/ViewModel.h"
#include "model/guild/GuildSimple.h"

namespace Tolvane {

class GuildUserManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "GuildUserManager";

  engine::Property<bool> isOpen{this, "isOpen"};                           // guilds are open to the player
  engine::Collection<GuildSimple> CacheGuildList{this, "CacheGuildList"};  // the page of guilds
};

}  // namespace Tolvane
