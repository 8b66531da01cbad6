// Models and moves that a test writes for itself.
#pragma once

#include <map>
#include <string>

#include "engine/models/ModelScript.h"

namespace engine {

// Finds the texts by their names.
inline ScriptFinder ScriptsOf(std::map<std::string, std::string> texts) {
  return [texts = std::move(texts)](const std::string& name) -> std::shared_ptr<const ModelScript> {
    auto text = texts.find(name);
    return text == texts.end() ? nullptr : std::make_shared<ModelScript>(name + ".part", text->second);
  };
}

// The message with which `build` is refused; empty when it is not.
template <class F>
std::string RefusalOf(const F& build) {
  try {
    build();
  } catch (const std::runtime_error& error) {
    return error.what();
  }
  return "";
}

}  // namespace engine
