// Reads the server's messages for scripts, which know the library as `protobuf`.
#pragma once

#include <string>

namespace Tolvane {

//   local list = protobuf.decode("activitymod.ActivityListLua", response.bytes)
//   for _, activity in ipairs(list.ActivityInstanceProtos) do print(activity.BaseID) end
//
// Fields go by their names in the schema. One that was not sent has its default, a message is nil then. A map is a list
// of entries, each with `key` and `value`.
struct LuaMessages {
  using Message = OrderedMap<std::string, Value>;

  static Message decode(const std::string& type,
                        const std::string& bytes);  // throws for bytes that are no such message

  static void Describe(engine::TypeInfo<LuaMessages>& type);
};

}  // namespace Tolvane
