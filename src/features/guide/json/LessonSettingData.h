// The file of a JSON lesson, Config/lesson/lesson_<suffix>.json: its characters, and rounds of commands.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "features/guide/lesson/ClaimInfo.h"

namespace Tolvane::Mirel::Guide::DataModel {

struct GuideCMD {
  std::string cmdName;               // of GuideCmds.inc, in any letter case
  std::vector<std::string> cmdArgs;  // numbers and booleans too
};

struct RoundInfo {
  int parentIdx = -1;           // the round that leads to it; -1: it is a first one
  std::optional<int> recPoint;  // the state of the lesson's record that is reached with it
  std::string triggerID;        // the key of the awaited button; "combat": an event of the battle; empty: nothing
  std::string evtType;          // the name of an ActionEvent; empty: a click
  std::vector<GuideCMD> b4cmdList, a4cmdList;  // before and after it has come
};

struct LessonSettingData {
  static std::optional<LessonSettingData> Read(const std::string& text);  // nullopt for another form
  const ConversationRole* GetRole(const std::string& roleSN) const;       // null if there is none

  ClaimInfo claim;
  std::vector<RoundInfo> rounds;  // known by their place
};

}  // namespace Tolvane::Mirel::Guide::DataModel
