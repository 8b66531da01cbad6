// The skill cut-in that plays, or has played last. SkillAnimManager shows it.
#pragma once

#include <string>

#include "engine/core/Services.h"

namespace Tolvane {

struct SkillCutIn {
  static SkillCutIn& Current() { return engine::Services::Get<SkillCutIn>(); }

  bool isPlayingAnim = false;
  std::string mob_serial;  // the number of its servant
};

}  // namespace Tolvane
