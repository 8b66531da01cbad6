/*
 * Holds the engine's own shaders as text. Each entry is a JSON head, a line with three dashes and
 * a GLSL function shade() that returns the pixel's colour. The head names the shader and gives its
 * queue, its properties with their defaults and, where needed, its blending and use of depth. The
 * bodies use names such as uv, color and eye without declaring them, so whatever builds the full
 * program has to supply these.
 */
#include "engine/render/ShaderLibrary.h"

namespace engine {

// Where _TintColor is doubled, its default of 0.5 is neutral, since 2 * 0.5 = 1, and higher values
// brighten. Engine/Model flips normals that face away, so back sides are lit as well; its shading
// runs from shadow at a light of -0.15 to full at 0.35, so 0.1 lies halfway and scales red by
// 0.81. Its edge colour is complete below a facing of 0.22 and gone above 0.3. Engine/Masked
// samples the mask at uv0 with its own scale and offset, apart from the picture's uv.
const char* const kBuiltInShaders[] = {

    R"({"name": "Engine/Unlit", "queue": 2000, "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() { return texture(_MainTex, uv) * _Color * color; }
)",

    // Two soft tones from a light above the left shoulder, and a dark edge where the surface turns away.
    R"({"name": "Engine/Model", "queue": 2000, "blend": "alpha", "depthWrite": true,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1], "_TintColor": [0.5, 0.5, 0.5, 0.5],
                   "_Outline": 0, "_OutlineColor": [0.1, 0.08, 0.12, 1], "_EffectAmount": 0, "_Brightness": 1}}
---
vec4 shade() {
  vec4 base = 2.0 * texture(_MainTex, uv) * _TintColor * _Color * color;
  if (base.a < 0.01) discard;
  vec3 outwards = normalize(normal);
  vec3 toEye = normalize(eye - position);
  float facing = dot(outwards, toEye);
  if (facing < 0.0) outwards = -outwards;
  float light = dot(outwards, normalize(vec3(-0.4, 0.8, -0.45)));
  vec3 shadow = vec3(0.62, 0.62, 0.74);
  vec3 lit = base.rgb * mix(shadow, vec3(1.0), smoothstep(-0.15, 0.35, light));
  lit = mix(lit, _OutlineColor.rgb, _Outline > 0.0 ? 1.0 - smoothstep(0.22, 0.3, abs(facing)) : 0.0);
  float grey = dot(lit, vec3(0.299, 0.587, 0.114));
  return vec4(mix(lit, vec3(grey), _EffectAmount) * _Brightness, min(base.a, 1.0));
}
)",

    R"({"name": "Engine/Particle", "queue": 3000, "blend": "alpha", "depthWrite": false,
    "properties": {"_MainTex": "white", "_TintColor": [0.5, 0.5, 0.5, 0.5]}}
---
vec4 shade() { return 2.0 * texture(_MainTex, uv) * _TintColor * color; }
)",

    R"({"name": "Engine/Additive", "queue": 3000, "blend": "add", "depthWrite": false,
    "properties": {"_MainTex": "white", "_TintColor": [0.5, 0.5, 0.5, 0.5]}}
---
vec4 shade() { return 2.0 * texture(_MainTex, uv) * _TintColor * color; }
)",

    R"({"name": "Engine/Sprite", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() { return texture(_MainTex, uv) * _Color * color; }
)",

    R"({"name": "Engine/SpritePremultiplied", "queue": 3000, "blend": "premultiplied", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() { return texture(_MainTex, uv) * _Color * color; }
)",

    R"({"name": "Engine/SpriteAdditive", "queue": 3000, "blend": "add", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() { return texture(_MainTex, uv) * _Color * color; }
)",

    R"({"name": "Engine/SpriteDouble", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() {
  vec4 tint = color;
  tint.rgb *= 2.0;
  return texture(_MainTex, uv) * _Color * tint;
}
)",

    R"({"name": "Engine/Masked", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Mask": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() {
  vec4 shown = texture(_MainTex, uv) * _Color * color;
  shown.a *= texture(_Mask, uv0 * _Mask_ST.xy + _Mask_ST.zw).a;
  return shown;
}
)",

    // The letters' shapes stand in the picture's alpha.
    R"({"name": "Engine/Text", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
    "properties": {"_MainTex": "white", "_Color": [1, 1, 1, 1]}}
---
vec4 shade() { return vec4(1, 1, 1, texture(_MainTex, uv).a) * _Color * color; }
)",

    R"({"name": "Engine/Empty", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false, "properties": {}}
---
vec4 shade() { discard; return vec4(0); }
)",

    R"({"name": "Engine/Copy", "queue": 2000, "depthTest": false, "depthWrite": false, "properties": {"_MainTex": "white"}}
---
vec4 shade() { return texture(_MainTex, uv); }
)",

};
// Counted from the array itself, so a new entry needs no change here. std::size needs the complete
// array type, which this definition provides.
const int kBuiltInShaderCount = std::size(kBuiltInShaders);

}  // namespace engine
