// The script of one buff: its functions, filed by the moment or the event at which they run.
#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/buffs/BuffEntity.h"
#include "battle/skills/EventCondition.h"
#include "battle/skills/script/Phase.h"

namespace Tolvane {

class ScriptFile;
class TagTable;

class BuffFuncPhase : public FuncDefPhase {
 public:
  static constexpr const char* ATTR_EVENT_TYPE = "EventType";
  static constexpr const char *ATTR_EVENT_ARG1 = "EventArgu1", *ATTR_EVENT_ARG2 = "EventArgu2",
                              *ATTR_EVENT_ARG3 = "EventArgu3";

  // The events that an "OnEventPoint" function answers. Throws ScriptError if an attribute is no number.
  EventCondition GetCondition() const;

 private:
  Param type_{this, ATTR_EVENT_TYPE};
  Param arg1_{this, ATTR_EVENT_ARG1}, arg2_{this, ATTR_EVENT_ARG2}, arg3_{this, ATTR_EVENT_ARG3};
};

// The file and the tags of buff scripts.
struct BuffTagParser {
  static ScriptFile& File();  // Config/xmlConf/buff/Buffs.xml, read on first use
  static const TagTable& Tags();
};

// Read-only once built: all buffs of an id share it, also while their runs are nested.
class BuffEffectTPL {
 public:
  explicit BuffEffectTPL(std::string_view templateID);  // empty if the file has no script of that id

  void InvokeFunction(BuffPoint point, BuffEntity& buff) const;
  void InvokeEventFunctions(BuffEntity& buff, const BaseEvent& evt) const;  // all that match, in document order

 private:
  static constexpr size_t kPointCount = static_cast<size_t>(BuffPoint::End) + 1;
  struct EventFunction {
    EventCondition condition;
    std::unique_ptr<BuffFuncPhase> function;
  };

  void ParseNodeToFunction(const ScriptNode& node);

  std::array<std::unique_ptr<BuffFuncPhase>, kPointCount> phaseDic_;
  std::vector<EventFunction> eventDic_;
};

}  // namespace Tolvane
