#include "engine/content/RawAsset.h"
#include "engine/data/Json.h"
#include "engine/render/Files.h"
#include "engine/render/Material.h"
#include "engine/render/ShaderLibrary.h"
#include "engine/render/ShaderProgram.h"
#include "engine/render/ShaderValues.h"

namespace engine {
namespace {

struct ShaderHead {
  std::string name;
  int queue = 2000;
  std::string blend = "none", stencil = "none";
  bool depthTest = true, depthWrite = true, cull = false;
  ShaderValues properties;

  static void Describe(TypeInfo<ShaderHead>& type);
};

struct MaterialFile {
  std::string shader;
  int queue = kNoQueue;
  ShaderValues values;

  static constexpr int kNoQueue = INT32_MIN;
  static void Describe(TypeInfo<MaterialFile>& type);
};

constexpr std::string_view kBlends[] = {"none", "alpha", "add", "premultiplied"};
constexpr std::string_view kStencils[] = {"none", "write", "clear", "test"};

template <class E, size_t N>
bool Choose(const std::string& name, const std::string_view (&names)[N], E& choice) {
  auto found = std::ranges::find(names, std::string_view(name));
  choice = static_cast<E>(found - names);
  return found != std::end(names);
}

void Give(Material& material, const ShaderProperty& value) {
  Vec4 number = value.value;
  switch (value.kind) {
    case ShaderProperty::Number:
      material.SetFloat(value.id, number.x);
      break;
    case ShaderProperty::Colour:
      material.SetColor(value.id, {number.x, number.y, number.z, number.w});
      break;
    case ShaderProperty::Picture:
      if (value.picture) material.SetTexture(value.id, value.picture);
      material.SetScale(value.id, {number.x, number.y});
      material.SetOffset(value.id, {number.z, number.w});
      break;
  }
}

}  // namespace

// A JSON head, a line of three dashes, and the functions in GLSL.
Asset<Shader> Shader::Parse(std::string_view text) {
  size_t dashes = text.find("\n---\n");
  auto head = dashes == text.npos ? std::nullopt : FromText<ShaderHead>(text.substr(0, dashes));
  if (!head || head->name.empty()) return nullptr;
  DrawState state{.depthTest = head->depthTest, .depthWrite = head->depthWrite, .cull = head->cull};
  if (!Choose(head->blend, kBlends, state.blend) || !Choose(head->stencil, kStencils, state.stencil)) return nullptr;

  Asset<Shader> shader(new Shader);
  shader->name_ = std::move(head->name);
  shader->queue_ = head->queue;
  shader->properties_ = std::move(head->properties.list);
  shader->program_->state = state;
  shader->program_->body = text.substr(dashes + 5);
  return shader;
}

Asset<Shader> ReadShader(const AssetSource& file) {
  Asset<Shader> shader = Shader::Parse(file.bytes);
  if (!shader) throw std::runtime_error("a shader needs a head with its name, known modes, a line --- and shade()");
  ShaderLibrary::Instance().Keep(shader);
  return shader;
}

Asset<Material> ReadMaterial(const AssetSource& file) {
  auto read = FromText<MaterialFile>(file.bytes);
  if (!read || read->shader.empty()) throw std::runtime_error("a material needs its shader");
  auto material = std::make_shared<Material>(Shader::Find(read->shader));
  material->SetName(file.name);
  if (read->queue != MaterialFile::kNoQueue) material->SetQueue(read->queue);
  for (const ShaderProperty& each : read->values.list) Give(*material, each);
  return material;
}

void ShaderHead::Describe(TypeInfo<ShaderHead>& type) {
  FIELDS(name, queue, properties, blend, stencil, depthTest, depthWrite, cull);
}

void MaterialFile::Describe(TypeInfo<MaterialFile>& type) { FIELDS(shader, queue, values); }

}  // namespace engine
