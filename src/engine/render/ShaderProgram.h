// The GLSL side of a shader.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Shader;

enum class Blend { None, Alpha, Add, Premultiplied };
enum class Stencil { None, Write, Clear, Test };

// How fragments reach the picture.
struct DrawState {
  Blend blend = Blend::None;
  Stencil stencil = Stencil::None;
  bool depthTest = true;  // without, every pixel passes and may still write its depth
  bool depthWrite = true;
  bool cull = false;
  bool operator==(const DrawState&) const = default;
};

// Plain surfaces; the interface within its clips; pictures drawn into each other with a spread.
enum class Variant { Plain, Clipped, Spread };

struct ShaderProgram {
  struct Uniform {
    int property;        // place in the shader's list
    int value;           // locations; -1: the program does not use it
    int scaleAndOffset;  // of a picture
  };
  struct Built {
    uint32_t id = 0;
    int context = 0;
    uint32_t view = 0;  // the last one that it was told
    int toWorld, toScreen, eye, time, viewport, clips, sharpness, clipCount, spread;
    std::vector<Uniform> uniforms;
  };

  std::string body;  // the functions shade() and place()
  DrawState state;
  Built built[3];  // by variant

  ~ShaderProgram();
  Built& Use(const Shader& shader, Variant variant);  // compiled at the first use
};

}  // namespace engine
