// What the bridges to the publishers' platforms share: how they call the native side and read its replies.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

// A reply is a JSON object with a member "type". LeanCloudReceiver hands it to its bridge on the main thread.
struct NativeBridge {
  using Json = nlohmann::ordered_json;
  using Parameters = OrderedMap<std::string, std::string>;

  // Calls the game's native class. Returns false if that has no such method.
  static bool Call(std::string_view method, const std::vector<Value>& arguments = {});

  // Returns "a=1|b=2" for the separator '|'. Nothing is escaped.
  static std::string Join(const Parameters& parameters, char separator);
  // Puts blanks where a name would break such a list: players choose theirs.
  static std::string WithoutSeparators(std::string name, char separator);

  // Returns the members of an object as texts, without those that are null.
  static Parameters Flatten(const Json& reply);
  // Throws if the reply has no such member.
  static const std::string& Member(const Parameters& reply, std::string_view name);
  static bool Succeeded(const Parameters& reply);  // by its "succ"; throws if that is no boolean
};

}  // namespace Tolvane
