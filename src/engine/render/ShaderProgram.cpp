#include "engine/render/ShaderProgram.h"

#include <epoxy/gl.h>

#include "engine/core/Log.h"
#include "engine/render/GpuContext.h"
#include "engine/render/Shader.h"

namespace engine {
namespace {

// Stands in for a body that the driver refuses.
std::string PlainBody(const Shader& shader) {
  auto factor = [&](const char* name, ShaderProperty::Kind kind, const char* text) {
    const ShaderProperty* property = shader.Property(name);
    return property && property->kind == kind ? text : "";
  };
  return fmt::format("vec4 shade() {{ return color{}{}; }}\n", factor("_Color", ShaderProperty::Colour, " * _Color"),
                     factor("_MainTex", ShaderProperty::Picture, " * texture(_MainTex, uv)"));
}

// What shade() and place() see, beside the properties. A picture X has its scale and offset in X_ST.
constexpr const char* kCommon = R"(
uniform vec3 eye;       // the camera's place
uniform float time;     // game seconds
vec2 uv, uv0;           // with and without the main texture's scale and offset
vec4 color;             // of the vertex
vec3 normal, position;  // in the world
)";

constexpr const char* kVertexStart = R"(
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec2 inUv;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec3 inNormal;
uniform mat4 toWorld, toScreen;
out vec2 passUv, passUv0;
out vec4 passColor;
out vec3 passNormal, passPosition;
vec3 vertex;
vec4 project(vec3 point) { return toScreen * (toWorld * vec4(point, 1.0)); }
)";

constexpr const char* kVertexEnd = R"(
void main() {
  vertex = inPosition;
  uv0 = inUv;
  uv = inUv * MAIN_PLACE.xy + MAIN_PLACE.zw;
  color = inColor;
  normal = mat3(toWorld) * inNormal;
  position = (toWorld * vec4(vertex, 1.0)).xyz;
  gl_Position = place();
  passUv = uv;
  passUv0 = uv0;
  passColor = color;
  passNormal = normal;
  passPosition = position;
#ifdef CLIPPED
  for (int i = 0; i < 4; ++i) passClip[i] = (clips[i] * vec4(inPosition, 1.0)).xy;
#endif
}
)";

constexpr const char* kFragmentStart = R"(
in vec2 passUv, passUv0;
in vec4 passColor;
in vec3 passNormal, passPosition;
out vec4 result;
uniform vec4 viewport;
vec2 screen;  // 0..1 in the picture that is drawn
)";

constexpr const char* kFragmentEnd = R"(
vec4 shadeAt(vec2 offset) {
  uv = passUv + offset;
  uv0 = passUv0 + offset;
  color = passColor;
  normal = passNormal;
  position = passPosition;
  screen = (gl_FragCoord.xy - viewport.xy) / viewport.zw;
  return shade();
}
void main() {
#ifdef SPREAD
  result = 0.25 * (shadeAt(spread) + shadeAt(-spread) + shadeAt(vec2(spread.x, -spread.y)) + shadeAt(vec2(-spread.x, spread.y)));
#else
  result = shadeAt(vec2(0));
#endif
#ifdef CLIPPED
  float seen = 1.0;
  for (int i = 0; i < clipCount; ++i) {
    vec2 inside = clamp((1.0 - abs(passClip[i])) * sharpness[i], 0.0, 1.0);
    seen *= inside.x * inside.y;
  }
  if (seen == 0.0) discard;
  WEAKEN *= seen;
#endif
}
)";

constexpr const char* kVariants[][2] = {
    {"", ""},
    {"#define CLIPPED\nuniform mat4 clips[4];\nout vec2 passClip[4];\n",
     "#define CLIPPED\nuniform vec2 sharpness[4];\nuniform int clipCount;\nin vec2 passClip[4];\n"},
    {"", "#define SPREAD\nuniform vec2 spread;\n"},
};

// The text without the function, which the other stage has. `head` is its type and name.
std::string Without(std::string body, std::string_view head) {
  size_t start = body.find(head);
  size_t end = start == std::string::npos ? start : body.find('{', start);
  if (end == std::string::npos) return body;
  int depth = 0;
  do {
    depth += body[end] == '{';
    depth -= body[end] == '}';
  } while (++end < body.size() && depth > 0);
  return body.erase(start, end - start);
}

std::string Declarations(const Shader& shader) {
  std::string text;
  for (const ShaderProperty& each : shader.Properties()) {
    switch (each.kind) {
      case ShaderProperty::Number:
        text += fmt::format("uniform float {};\n", each.name);
        break;
      case ShaderProperty::Colour:
        text += fmt::format("uniform vec4 {};\n", each.name);
        break;
      case ShaderProperty::Picture:
        text += fmt::format("uniform sampler2D {0};\nuniform vec4 {0}_ST;\n", each.name);
        break;
    }
  }
  return text;
}

struct Sources {
  std::string vertex, fragment;
};

Sources Assemble(const Shader& shader, const std::string& body, Blend blend, Variant variant) {
  static const ShaderId mainTexture("_MainTex");
  const auto& [vertexPart, fragmentPart] = kVariants[static_cast<int>(variant)];
  std::string head = "#version 330 core\n" + Declarations(shader) + kCommon;
  std::string vertexBody = Without(body, "vec4 shade()");
  if (vertexBody.find("vec4 place()") == std::string::npos)
    vertexBody += "\nvec4 place() { return project(vertex); }\n";
  return {head + kVertexStart + vertexPart + vertexBody +
              (shader.Has(mainTexture) ? "\n#define MAIN_PLACE _MainTex_ST" : "\n#define MAIN_PLACE vec4(1, 1, 0, 0)") +
              kVertexEnd,
          head + kFragmentStart + fragmentPart + Without(body, "vec4 place()") +
              (blend == Blend::Premultiplied ? "\n#define WEAKEN result" : "\n#define WEAKEN result.a") + kFragmentEnd};
}

// 0 when the driver refuses the text; `complaint` then has its reason.
uint32_t Compile(const Sources& sources, std::string& complaint) {
  uint32_t program = glCreateProgram();
  char text[2000] = "";
  for (auto [kind, source] : {std::pair{GL_VERTEX_SHADER, &sources.vertex}, {GL_FRAGMENT_SHADER, &sources.fragment}}) {
    uint32_t part = glCreateShader(static_cast<GLenum>(kind));
    const char* start = source->c_str();
    glShaderSource(part, 1, &start, nullptr);
    glCompileShader(part);
    glGetShaderInfoLog(part, sizeof text, nullptr, text);
    complaint += text;
    glAttachShader(program, part);
    glDeleteShader(part);
  }
  glLinkProgram(program);
  int linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (linked) return program;
  glGetProgramInfoLog(program, sizeof text, nullptr, text);
  complaint += text;
  glDeleteProgram(program);
  return 0;
}

void FindUniforms(const Shader& shader, ShaderProgram::Built& built) {
  auto at = [&](const std::string& name) { return glGetUniformLocation(built.id, name.c_str()); };
  built.toWorld = at("toWorld");
  built.toScreen = at("toScreen");
  built.eye = at("eye");
  built.time = at("time");
  built.viewport = at("viewport");
  built.clips = at("clips");
  built.sharpness = at("sharpness");
  built.clipCount = at("clipCount");
  built.spread = at("spread");
  built.uniforms.clear();
  int unit = 0;
  for (size_t i = 0; i < shader.Properties().size(); ++i) {
    const ShaderProperty& property = shader.Properties()[i];
    ShaderProgram::Uniform uniform{static_cast<int>(i), at(property.name), -1};
    if (property.kind == ShaderProperty::Picture) {
      uniform.scaleAndOffset = at(property.name + "_ST");
      if (uniform.value >= 0) glUniform1i(uniform.value, unit++);  // pictures take the units in this order
    }
    if (uniform.value >= 0 || uniform.scaleAndOffset >= 0) built.uniforms.push_back(uniform);
  }
}

}  // namespace

ShaderProgram::~ShaderProgram() {
  for (const Built& each : built) {
    if (each.id != 0 && each.context == GpuContext::Current()) glDeleteProgram(each.id);
  }
}

ShaderProgram::Built& ShaderProgram::Use(const Shader& shader, Variant variant) {
  Built& wanted = built[static_cast<int>(variant)];
  if (wanted.id != 0 && wanted.context == GpuContext::Current()) {
    glUseProgram(wanted.id);
    return wanted;
  }

  std::string complaint;
  wanted.id = Compile(Assemble(shader, body, state.blend, variant), complaint);
  if (wanted.id == 0) {
    Log::Error("Shader {}: {}", shader.Name(), complaint);
    wanted.id = Compile(Assemble(shader, PlainBody(shader), state.blend, variant), complaint);
  }
  wanted.context = GpuContext::Current();
  wanted.view = 0;
  glUseProgram(wanted.id);
  FindUniforms(shader, wanted);
  return wanted;
}

}  // namespace engine
