// How a surface is drawn: a small program with named properties.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Math.h"

namespace engine {

class Texture;
struct ShaderProgram;
template <class T>
class TypeInfo;

// The interned name of a property. Frequently called code keeps it in a static variable.
struct ShaderId {
  ShaderId(const char* property);
  explicit ShaderId(std::string_view property);
  bool operator==(const ShaderId&) const = default;
  int value;
};

struct ShaderProperty {
  enum Kind { Number, Colour, Picture };
  ShaderId id;
  Kind kind;
  std::string name;
  Vec4 value;  // a number in x
  Asset<Texture> picture;
};

// A .shader file has a head, a line of dashes and one or two functions. The head's defaults are as shown here, except
// for `blend`, which defaults to "none", and the properties:
//
//   {"name": "Sample/Flag", "queue": 2000, "blend": "alpha", "depthTest": true, "depthWrite": true, "cull": false,
//    "stencil": "none", "properties": {"_MainTex": "white", "_Color": "#FFFFFF", "_Wind": 0.2}}
//   ---
//   vec4 place() { return project(vertex + vec3(0, 0, sin(time * 4.0 + vertex.x) * _Wind)); }
//   vec4 shade() { return texture(_MainTex, uv) * _Color * color; }
//
// `blend` may also be add or premultiplied; `stencil` write, clear or test. Without `depthTest` every pixel passes and
// may still write its depth. Both functions see uv, color, normal, position (in the world), eye (the camera's place),
// time and the properties; a picture X has its scale and offset in X_ST, which uv has for _MainTex and uv0 for none.
// shade() also sees screen: 0..1 across the picture that is drawn.
class Shader {
 public:
  // Built-in ones first, then files, loaded or in the folder "shaders". An unknown name gives the plain textured shader
  // under that name and one log line, so that tests of names still hold.
  static Asset<Shader> Find(std::string_view name);

  const std::string& Name() const { return name_; }
  int Queue() const { return queue_; }
  bool Has(ShaderId id) const { return Property(id) != nullptr; }
  const ShaderProperty* Property(ShaderId id) const;
  const std::vector<ShaderProperty>& Properties() const { return properties_; }

  static Asset<Shader> Parse(std::string_view text);  // of a .shader file; null if its head is broken
  ~Shader();

  static void Describe(TypeInfo<Shader>& type);

 private:
  friend class GpuDevice;
  friend class ShaderLibrary;
  Shader();

  std::string name_;
  int queue_ = 2000;
  std::vector<ShaderProperty> properties_;
  std::unique_ptr<ShaderProgram> program_;
};

}  // namespace engine
