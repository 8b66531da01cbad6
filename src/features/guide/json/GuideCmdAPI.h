// The commands of JSON lessons.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::Mirel::Guide::Content {

class Lesson;

enum class GuideCmd {
#define GUIDE_CMD(name, ...) name,
#include "features/guide/json/GuideCmds.inc"
#undef GUIDE_CMD
};

struct GuideCmdAPI {
  // Runs one by its name, in any letter case. Returns whether the commands after it may run. An unknown name and an
  // argument that cannot be read are logged, and count as run.
  static bool ParseAndRunCmd(Lesson& lesson, const std::string& cmdName, const std::vector<std::string>& cmdArgs);
};

}  // namespace Tolvane::Mirel::Guide::Content
