{"name": "Kelvarn2/Model/TransparentDoubleSided", "queue": 2550, "blend": "alpha",
 "properties": {"_MainTex": "white", "_TintColor": [0.5, 0.5, 0.5, 0.5], "_Alpha": 1}}
---
// Scenery that stands between the camera and the hero, in the light of Look/Scenery.
vec4 shade() {
  const vec3 toMoon = vec3(-0.48, 0.72, -0.5), shadow = vec3(0.5, 0.47, 0.76), moonlight = vec3(1.06, 1.0, 0.95);
  vec3 light = mix(shadow, moonlight, smoothstep(-0.25, 0.85, dot(normalize(normal), toMoon)));
  return 2.0 * _TintColor * texture(_MainTex, uv) * vec4(color.rgb * light, _Alpha);
}
