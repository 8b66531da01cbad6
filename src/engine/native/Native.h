// The phone's side of the program. There is none here: named handlers stand in for it, made by code or by the shipped
// `native.json`:
//   { "com.x.Sdk.Version": { "answer": "1.2" },
//     "com.x.Sdk.SignIn": { "answer": true, "send": [ { "object": "Sdk", "method": "OnSignIn", "text": "7", "frames": 2
//     } ] } }
// `send` holds messages that follow a call, after so many frames; a text may also be any JSON, which is sent as
// written.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Value.h"

namespace engine {

struct Native {
  // "com.x.Class.Method", or a field's name in place of the method. An empty handler takes it away.
  static void Handle(std::string name, std::function<Value(const std::vector<Value>&)> handler);

  // Return nullopt without a handler, or if it throws: the caller takes its failure branch.
  static std::optional<Value> Call(std::string_view type, std::string_view method, const std::vector<Value>& args = {});
  static std::optional<Value> Field(std::string_view type, std::string_view name);

  // Any thread: reaches the object of that name in Arrivals, and only its `NativeMethod`s.
  static void Send(std::string object, std::string method, std::string text);
};

}  // namespace engine
