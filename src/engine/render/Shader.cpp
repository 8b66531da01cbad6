#include "engine/render/Shader.h"

#include <map>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/render/ShaderLibrary.h"
#include "engine/render/ShaderProgram.h"
#include "engine/render/Texture.h"

namespace engine {

ShaderId::ShaderId(const char* property) : ShaderId(std::string_view(property)) {}

ShaderId::ShaderId(std::string_view property) {
  static std::map<std::string, int, std::less<>> numbers;
  auto found = numbers.find(property);
  if (found == numbers.end()) found = numbers.emplace(property, static_cast<int>(numbers.size()) + 1).first;
  value = found->second;
}

Asset<Shader> Shader::Find(std::string_view name) { return ShaderLibrary::Instance().Find(name); }

const ShaderProperty* Shader::Property(ShaderId id) const {
  for (const ShaderProperty& each : properties_) {
    if (each.id == id) return &each;
  }
  return nullptr;
}

Shader::Shader() : program_(std::make_unique<ShaderProgram>()) {}

Shader::~Shader() = default;

ShaderLibrary& ShaderLibrary::Instance() { return Services::Get<ShaderLibrary>(); }

ShaderLibrary::ShaderLibrary() {
  for (int i = 0; i < kBuiltInShaderCount; ++i) Keep(Shader::Parse(kBuiltInShaders[i]));
}

Asset<Shader> ShaderLibrary::Find(std::string_view name) {
  if (auto found = shaders_.find(name); found != shaders_.end()) return found->second;
  if (!filesRead_) {
    filesRead_ = true;
    for (const auto& each : Resources::LoadAll<Shader>("shaders")) Keep(each);
    return Find(name);
  }
  Log::Warning("There is no shader {}", name);
  Asset<Shader> plain = Shader::Parse(kBuiltInShaders[0]);
  plain->name_ = name;
  Keep(plain);
  return plain;
}

void ShaderLibrary::Keep(Asset<Shader> shader) {
  std::string name = shader->Name();
  shaders_[name] = std::move(shader);
}

}  // namespace engine
