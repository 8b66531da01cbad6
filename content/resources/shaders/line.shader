{"name": "Look/Line", "queue": 3000, "blend": "alpha", "depthWrite": false,
 "properties": {"_MainTex": "white", "_Color": "#FF5C9AFF"}}
---
// A beam along u: a white core that weaves inside a colored glow. The scale of _MainTex sets the number of waves.
vec4 shade() {
  float across = uv0.y * 2.0 - 1.0;
  float wave = 0.3 * sin(uv.x * 3.1416 - time * 9.0);
  float core = 1.0 - smoothstep(0.05, 0.22, min(abs(across - wave), abs(across + wave) + 0.08));
  float glow = 1.0 - across * across;
  return vec4(mix(_Color.rgb, vec3(1.0), core), _Color.a * max(core, glow * glow * 0.9));
}
