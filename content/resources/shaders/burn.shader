{"name": "Look/Burn", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
 "properties": {"_MainTex": "white", "_Color": "#FF8A3DFF", "_Shown": 1, "_Rest": 0}}
---
// Burns a picture in from below as _Shown rises to 1, and away as it falls to 0. Its rim glows in the colour, and
// _Rest of the picture is always seen.
float chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

float grain(vec2 point) {
  vec2 cell = floor(point), inside = fract(point);
  inside *= inside * (3.0 - 2.0 * inside);
  return mix(mix(chance(cell), chance(cell + vec2(1, 0)), inside.x),
             mix(chance(cell + vec2(0, 1)), chance(cell + vec2(1, 1)), inside.x), inside.y);
}

vec4 shade() {
  const float rim = 0.07;
  float height = 0.65 * uv.y + 0.25 * grain(uv * 9.0) + 0.1 * grain(uv * 31.0);
  float inside = _Shown * (1.0 + 2.0 * rim) - rim - height;
  vec4 shown = texture(_MainTex, uv) * color;
  float glow = 1.0 - smoothstep(0.0, rim, inside);
  vec3 lit = mix(shown.rgb, mix(_Color.rgb, vec3(1.0, 0.95, 0.8), glow * glow), glow);
  return inside > 0.0 ? vec4(lit, shown.a) : vec4(shown.rgb, shown.a * _Rest);
}
