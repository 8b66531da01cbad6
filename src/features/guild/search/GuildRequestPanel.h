// What the guild screen shows to a player without a guild.
// Incomplete: neither lists guilds nor founds one.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class GuildRequestPanel : public UIPanelBase {};

}  // namespace Tolvane::Mirel::View::Panel
