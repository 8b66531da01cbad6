/*
 * Answers native calls from a table of named handlers and carries messages to scene objects. The
 * table starts with the entries of `native.json`, and Handle changes it afterwards. Call and Field
 * both end in Ask, which turns a missing handler or an exception into nullopt. A message goes from
 * Send through Arrivals to Deliver, which looks up the object by name only then, so it may appear
 * or vanish in between.
 */
#include "engine/native/Native.h"

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/Arrivals.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

using Handler = std::function<Value(const std::vector<Value>&)>;

struct Message {
  std::string object, method, text;
};

// Each round through Arrivals takes one off: with 3, two rounds pass here and Send adds the third.
// Zero and negative numbers count as 1.
void SendAfter(int frames, Message message) {
  if (frames <= 1) return Native::Send(std::move(message.object), std::move(message.method), std::move(message.text));
  Arrivals::Add([=] { SendAfter(frames - 1, message); });
}

// A string is taken without its quotes, any other value is written as JSON, and an absent member
// gives an empty text.
std::string TextOf(const Json& json, const char* member) {
  auto found = json.find(member);
  if (found == json.end()) return "";
  return found->is_string() ? found->get<std::string>() : WriteJson(*found);
}

// One entry of `native.json`.
Handler FixedAnswer(const Json& entry) {
  Value answer;
  if (entry.contains("answer")) KindOf<Value>().Read(&answer, entry["answer"], "");
  std::vector<std::pair<int, Message>> messages;
  if (entry.contains("send")) {
    for (const Json& message : entry["send"]) {
      messages.push_back({message.value("frames", 1),
                          {TextOf(message, "object"), TextOf(message, "method"), TextOf(message, "text")}});
    }
  }
  // The handler keeps its own copies, since the parsed file is gone by the time it is called.
  return [=](const std::vector<Value>&) {
    for (const auto& [frames, message] : messages) SendAfter(frames, message);
    return answer;
  };
}

struct Handlers {
  Handlers() {
    std::string file = Files::ShippedPath() + "/native.json";
    if (!Files::Exists(file)) return;
    auto entries = ParseJson(Files::Read(file).value_or(""), file);
    if (!entries) return;
    for (const auto& [name, entry] : entries->items()) {
      // Caught for each entry, so that one with a wrong type, such as a text for `frames`, does
      // not keep the others from loading.
      try {
        byName[name] = FixedAnswer(entry);
      } catch (const Json::exception& error) {
        Log::Error("{}: {}: {}", file, name, error.what());
      }
    }
  }

  std::map<std::string, Handler, std::less<>> byName;
  std::set<std::string> missing;  // those already told
};

std::optional<Value> Ask(const std::string& name, const std::vector<Value>& args) {
  auto& handlers = Services::Get<Handlers>();
  auto found = handlers.byName.find(name);
  if (found == handlers.byName.end()) {
    if (handlers.missing.insert(name).second) Log::Warning("nothing stands in for the native {}", name);
    return std::nullopt;
  }
  // The copy keeps the running function alive if it calls Handle for its own name.
  Handler handler = found->second;  // it may replace itself
  try {
    return handler(args);
  } catch (...) {
    Log::Running running(name.c_str());
    Log::Caught();
    return std::nullopt;
  }
}

void Deliver(const Message& message) {
  bool heard = false;
  if (Ref<SceneObject> object = Find(message.object)) {
    for (const Ref<Component>& component : object->Components()) {
      if (!component) continue;  // an earlier one has destroyed it
      const Component& target = *component;
      // The type comes from the object itself, not from the Component reference, so methods of the
      // derived class are found.
      const Type* type = TypeRegistry::Instance().Of(typeid(target));
      const TypeMember* method = type ? type->FindMethod(message.method, 1) : nullptr;
      if (!method || method->kind != TypeMember::NativeMethod) continue;
      heard = true;
      Guarded(method->name.c_str(), *component, [&](Component& called) { method->Call(&called, {message.text}); });
    }
  }
  if (!heard) Log::Warning("nobody hears the native message {} to {}", message.method, message.object);
}

}  // namespace

void Native::Handle(std::string name, Handler handler) {
  auto& byName = Services::Get<Handlers>().byName;
  if (handler)
    byName[std::move(name)] = std::move(handler);
  else
    byName.erase(name);
}

std::optional<Value> Native::Call(std::string_view type, std::string_view method, const std::vector<Value>& args) {
  return Ask(fmt::format("{}.{}", type, method), args);
}

std::optional<Value> Native::Field(std::string_view type, std::string_view name) { return Call(type, name); }

void Native::Send(std::string object, std::string method, std::string text) {
  Arrivals::Add([message = Message{std::move(object), std::move(method), std::move(text)}] { Deliver(message); });
}

}  // namespace engine
