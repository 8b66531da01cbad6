// The phone's side of the program. There is none here: named handlers stand in for it, made by code or by the fixed
// answers of `native.json`.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Value;

struct Native {
  // "com.x.Class.Method", or a field's name in place of the method.
  static void Handle(std::string name, std::function<Value(const std::vector<Value>&)> handler);

  // None without a handler: the caller takes its failure branch.
  static std::optional<Value> Call(std::string_view type, std::string_view method);
  static std::optional<Value> Call(std::string_view type, std::string_view method, const std::vector<Value>& args);
  static std::optional<Value> Field(std::string_view type, std::string_view name);

  // Any thread: reaches the object of that name in Arrivals, and only its `NativeMethod`s.
  static void Send(std::string object, std::string method, std::string text);
};

}  // namespace engine
