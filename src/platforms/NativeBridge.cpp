#include "platforms/NativeBridge.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "engine/native/Native.h"

namespace Tolvane {

bool NativeBridge::Call(std::string_view method, const std::vector<Value>& arguments) {
  return engine::Native::Call(Mirel::GlobalConstant::ANDROID_DIRECT_CALL, method, arguments).has_value();
}

std::string NativeBridge::Join(const Parameters& parameters, char separator) {
  std::string text;
  for (const auto& [name, value] : parameters) text += name + '=' + value + separator;
  text.erase(text.find_last_not_of(separator) + 1);
  return text;
}

std::string NativeBridge::WithoutSeparators(std::string name, char separator) {
  std::ranges::replace_if(name, [=](char c) { return c == separator || c == '=' || c == '\r' || c == '\n'; }, ' ');
  return name;
}

NativeBridge::Parameters NativeBridge::Flatten(const Json& reply) {
  Parameters members;
  if (!reply.is_object()) return members;
  for (const auto& [name, value] : reply.items()) {
    if (!value.is_null()) members[name] = value.is_string() ? value.get<std::string>() : value.dump();
  }
  return members;
}

const std::string& NativeBridge::Member(const Parameters& reply, std::string_view name) {
  if (const std::string* member = reply.Find(name)) return *member;
  throw std::invalid_argument(fmt::format("the native reply has no {}", name));
}

bool NativeBridge::Succeeded(const Parameters& reply) {
  const std::string text = engine::Text::Lower(Member(reply, "succ"));
  if (text != "true" && text != "false") throw std::invalid_argument("the native reply's succ is no boolean");
  return text == "true";
}

}  // namespace Tolvane
