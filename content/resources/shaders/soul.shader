{"name": "Look/Soul", "queue": 3000, "blend": "add", "depthTest": false, "depthWrite": false,
 "properties": {"_MainTex": "white", "_EffectTex": "white"}}
---
// The light of another picture, within the outline of this one.
vec4 shade() {
  vec4 light = texture(_EffectTex, screen);
  return vec4(light.rgb, light.a * texture(_MainTex, uv).a * color.a);
}
