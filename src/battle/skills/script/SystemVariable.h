// An "@" name of a skill script, resolved when the script is built.
#pragma once

#include <cstdint>
#include <string_view>

#include "battle/skills/script/NameSpace.h"

namespace Tolvane {

class SystemVariable {
 public:
  SystemVariable() = default;                      // reads 0, like every unknown name
  explicit SystemVariable(std::string_view name);  // with its "@"

  ScriptValue Read(const NameSpace& scope) const;  // throws ScriptError in the scope of a buff
  ScriptValue Read(const SkillSystemProperty& system) const;

 private:
  bool ResolveArgumentOrLink(std::string_view name);

  ScriptValue (*reader_)(const SkillSystemProperty&) = nullptr;  // for a fixed name
  int8_t link_ = 0;                                              // the linked skill, from 1; 0: the cast's own
  int8_t argument_ = 0;                                          // from 1; 0: the linked skill's level
};

}  // namespace Tolvane
