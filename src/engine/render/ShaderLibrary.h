// All shaders by name.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

class Shader;

class ShaderLibrary {
 public:
  static ShaderLibrary& Instance();
  ShaderLibrary();

  Asset<Shader> Find(std::string_view name);
  void Keep(Asset<Shader> shader);  // replaces an older one of that name for later look-ups

 private:
  std::map<std::string, Asset<Shader>, std::less<>> shaders_;
  bool filesRead_ = false;
};

// The texts of the built-in ones, in the form of shader files; the plain textured one first.
extern const char* const kBuiltInShaders[];
extern const int kBuiltInShaderCount;

}  // namespace engine
